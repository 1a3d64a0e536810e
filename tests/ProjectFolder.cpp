/*
 * Fixes the checkout's path at build time, from the macro PROJECT_FOLDER.
 */
#include "tests/ProjectFolder.h"

const std::string ProjectFolder = PROJECT_FOLDER;

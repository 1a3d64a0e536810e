// Where this checkout lies, for tests and benchmarks that read its files.
#pragma once

#include <string>

extern const std::string ProjectFolder;

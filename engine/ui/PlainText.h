// PlainText: a text that is shown as it stands.
#pragma once

#include "engine/ui/TextGraphic.h"

namespace engine {

class PlainText final : public TextGraphic {};

}  // namespace engine

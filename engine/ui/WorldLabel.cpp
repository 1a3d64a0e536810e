/*
 * Turns the tagged text into runs and lays these out in the given style.
 */
#include "engine/ui/WorldLabel.h"

#include "engine/ui/RichText.h"

namespace engine {

void WorldLabel::LayOut(const TextStyle& style, const Color& opaque, TextLayout& laid) const {
    RichText rich;
    rich.Read(text, opaque);
    laid.Set(style, rich.Runs());
}

}  // namespace engine

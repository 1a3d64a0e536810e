/*
 * Position and scale go through separate curves, so one progress value can find them at different
 * stages.
 */
#include "game/render/motion/TransformLerp.h"

#include "engine/scene/Node.h"

namespace game {

void TransformLerp::DoProgress(float progress) {
    node->SetLocalPosition(Lerp(StartPosition, EndPosition, PositionCurve.At(progress)));
    node->SetLocalScale(Lerp(StartScale, EndScale, ScaleCurve.At(progress)));
}

}  // namespace game

/*
 * Faces the camera in each update and steps through a texture atlas by moving the material's
 * offset. OnStart takes the material only when there is more than one frame, and its absence later
 * switches the animation off.
 */
#include "game/render/BillboardSprite.h"

#include "engine/core/Time.h"
#include "engine/graphics/MeshRenderer.h"
#include "game/app/MainBase.h"

namespace game {

void BillboardSprite::OnEnable() {
    Elapsed = 0;
    Row = Col = Index = 0;
    ResetIndex = 2;
}

void BillboardSprite::OnStart() {
    if (AnimationImages > 1) MyMaterial = Get<MeshRenderer>()->OwnMaterial();
}

void BillboardSprite::OnUpdate() {
    if (ResetIndex > 0 && --ResetIndex == 0) ChooseFrame();
    if (MainBase::ActiveCamera) node->SetForward(node->Position() - MainBase::ActiveCamera->node->Position());
    if (MyMaterial) AdvanceFrame(Time::Delta());
}

void BillboardSprite::ChooseFrame() {
    if (AnimationLengthWorldSpaceZ == 0 || TilingX < 1) return;
    // With a length of 5 and 36 frames, z = 12 leaves 2, a share of 0.4, and so frame 14; with 6
    // columns that is row 2, column 2.
    const float way = std::fmod(node->Position().z, AnimationLengthWorldSpaceZ) / AnimationLengthWorldSpaceZ;
    Index = ToInt(std::floor(way * static_cast<float>(AnimationImages)));
    Row = Index / TilingX;
    Col = Index % TilingX;
}

void BillboardSprite::AdvanceFrame(float seconds) {
    Elapsed += seconds;
    if (Elapsed < AnimDuration) return;
    // Keeps the remainder, so the pace doesn't drift with the frame rate.
    Elapsed -= AnimDuration;
    if (++Col >= TilingX) {
        Col = 0;
        if (++Row >= TilingY) Row = 0;
    }
    if (++Index >= AnimationImages) Index = Row = Col = 0;
    MyMaterial->SetMainTextureOffset(Vector2(Col, Row) / Vector2(std::max(TilingX, 1), std::max(TilingY, 1)));
}

}  // namespace game

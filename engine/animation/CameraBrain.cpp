/*
 * Moves its own node to the view of the virtual camera with the highest priority, and blends when
 * another takes over. `shares` works as a stack: the front is the base, and each later share is
 * laid over the result by its weight. OnLateUpdate drops cameras that are gone, ages the shares,
 * picks the camera, removes what is covered and then mixes. Noise belongs to one camera and blends
 * with it, while impulses are added once to the finished view.
 */
#include "engine/animation/CameraBrain.h"

#include <algorithm>

#include "engine/animation/CameraNoise.h"
#include "engine/animation/ImpulseSource.h"
#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"

namespace engine {

namespace {

struct View {
    Vector3 position;
    Quaternion rotation;
    float fieldOfView;

    // The offset is along the view's own axes, so it is applied before the rotation changes.
    void Add(const Shake& shake) {
        position += rotation * shake.offset;
        rotation = rotation * FromAngles(shake.degrees);
    }
};

View ViewOf(const VirtualCamera& camera) {
    View view{camera.node->Position(), camera.node->Rotation(), camera.fieldOfView};
    if (const auto* placer = camera.Get<CameraPlacer>()) view.position = placer->Place(camera, view.position);
    const auto* noise = camera.Get<CameraNoise>();
    if (noise && noise->IsEnabled() && noise->signal) view.Add(noise->signal->At(Time::Now()) * noise->gain);
    return view;
}

// `narrowing`: how many times narrower than meant the picture is.
float Widen(float fieldOfView, float narrowing) {
    if (narrowing <= 1) return fieldOfView;
    // 60 degrees at a narrowing of 2 become 2 * atan(0.577 * 2), about 98 degrees.
    return 2 * glm::degrees(std::atan(std::tan(glm::radians(fieldOfView / 2)) * narrowing));
}

}  // namespace

float CameraBrain::Share::Weight() const {
    // 0 seconds give weight 1 at once and no division, which makes a cut. A quarter of the time
    // gives 0.156, half of it 0.5.
    float share = elapsed < seconds ? elapsed / seconds : 1;
    return share * share * (3 - 2 * share);
}

bool CameraBrain::IsBlending() const {
    return shares.size() > 1;
}

bool CameraBrain::IsLive(const VirtualCamera* camera) const {
    return camera && std::ranges::any_of(shares, [camera](const Share& share) { return share.camera == camera; });
}

CameraBlends::Blend CameraBrain::FindBlend(std::string_view from, std::string_view to) const {
    const CameraBlends::Blend* blend = blends ? blends->Find(from, to) : nullptr;
    return blend ? *blend : CameraBlends::Blend{.seconds = defaultBlend};
}

void CameraBrain::OnLateUpdate() {
    // Must come first, for the cameras of all remaining shares are dereferenced below.
    std::erase_if(shares, [](const Share& share) { return !share.camera; });
    for (Share& share : shares) share.elapsed += ignoresTimeScale ? Time::UnscaledDelta() : Time::Delta();

    const auto& cameras = VirtualCamera::active;
    // Among equal priorities the camera activated last wins.
    auto highest = std::ranges::max_element(
        cameras, {}, [](const VirtualCamera* camera) { return std::pair(camera->priority, camera->activation); });
    if (highest == cameras.end()) return;
    VirtualCamera* next = *highest;
    // A wanted cut counts only in the first update after the activation. A camera that comes out
    // on top later blends in.
    if (next->wantsCut && next->activation > lastActivation) shares.clear();
    lastActivation = VirtualCamera::lastActivation;
    if (shares.empty()) {
        shares.push_back({next});
    } else if (VirtualCamera* now = shares.back().camera.Get(); now != next) {
        const CameraBlends::Blend blend = FindBlend(now->NodeName(), next->NodeName());
        // Turning back halfway pushes the earlier camera again: A, B, A goes on from the present
        // mix without a jump.
        shares.push_back({next, 0, blend.seconds, blend.rise});
    }

    // Whatever lies below a camera that has come in wholly is out of the picture.
    auto whole = std::ranges::find(shares.rbegin(), shares.rend(), 1.0f, &Share::Weight);
    // The search runs from the top, and base() - 1 is the found share itself, which stays as the
    // new base. With weights 1, 1 and 0.3 only the first is removed.
    if (whole != shares.rend()) shares.erase(shares.begin(), whole.base() - 1);

    View view = ViewOf(*shares.front().camera);
    for (const Share& share : std::span(shares).subspan(1)) {
        View over = ViewOf(*share.camera);
        float weight = share.Weight();
        view = {Lerp(view.position, over.position, weight), Slerp(view.rotation, over.rotation, weight),
                Lerp(view.fieldOfView, over.fieldOfView, weight)};
        // The factor is 0 at both ends of the way and 1 at weight 0.5, where the full rise is
        // added.
        view.position.y += share.rise * 4 * weight * (1 - weight);
    }
    view.Add(ImpulseSource::Now());
    node->SetPlace(view.position, view.rotation);
    if (auto* camera = Get<Camera>())
        camera->fieldOfView = designAspect > 0 ? Widen(view.fieldOfView, designAspect / camera->Aspect()) : view.fieldOfView;
}

}  // namespace engine

/*
 * Fills and plays pooled effects, lists the object pools for debugging, and drives the coin
 * materials. Filling runs as a job on the level's queue, so an effect can be requested before its
 * template has arrived; PlayEffect then returns null. Pooled and unpooled effects differ only in
 * where the instance comes from and meet in PlaceAndPlayEffect. All coins share two materials,
 * whose common clock AnimateCoins must advance.
 */
#include "game/track/level/LevelPools.h"

#include "engine/core/Log.h"
#include "engine/graphics/Renderer.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/jobs/PoolFillJob.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/render/EffectPlayer.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/SuperHeroController.h"
#include "game/runner/modes/WallRunController.h"
#include "game/track/LevelController.h"
#include "game/track/objects/Collectable.h"
#include "game/track/objects/LaneObject.h"

namespace game {

namespace {

constexpr float CoinTurnSeconds = 1.075f;
const PropertyId coinClock{"_AnimationElapsed"};

// Beside the wall on which he runs.
Vector3 AwayFromWall(float x, const Vector3& otherwise) {
    constexpr Vector3 ToTheRight(1.05f, 0.5f, 0), ToTheLeft(-1.05f, 0.5f, 0);
    constexpr float SmallStep = 0.001f;

    // Left of -1 the effect is shifted right, and right of 1 it is shifted left, so x = -1.5 gives
    // 1.05. The positions 0.8 and -0.8 are compared with a tolerance, since computed floats seldom
    // match exactly.
    if (x < -1 || std::abs(x - 0.8f) < SmallStep) return ToTheRight;
    if (x > 1 || std::abs(x + 0.8f) < SmallStep) return ToTheLeft;
    return otherwise;
}

}  // namespace

LevelController& LevelPools::Controller() {
    return static_cast<LevelController&>(*this);
}

// ---------------------------------------------------------------------------------------------------- effects

std::shared_ptr<FrameJob> LevelPools::CreateEffectPool(EffectId effect, int capacity, Node* parent, int fill) {
    // The reference points into EffectPools, so the new pool is stored there at once. A second
    // call for the same effect keeps the existing pool and its capacity, and only adds another
    // fill job.
    std::shared_ptr<ObjectPool>& pool = EffectPools.at(static_cast<size_t>(effect));
    if (!pool) pool = std::make_shared<ObjectPool>(NameOf(effect), capacity);
    auto load = ResLoadBase::LoadBundleAssetAsync(ResLoad::GetEffectTemplatePath(effect), TemplateEnding, 0, 1);
    auto job = std::make_shared<PoolFillJob>("", load, pool, parent, fill, static_cast<int>(effect), 0);
    Controller().MyJobQueue.AddJob(job);
    return job;
}

bool LevelPools::HasPooledEffect(EffectId effect) const {
    const std::shared_ptr<ObjectPool>& pool = EffectPools.at(static_cast<size_t>(effect));
    // True only while an instance is waiting; a pool whose instances are all in use counts as
    // having none.
    return pool && pool->PooledCount() > 0;
}

EffectPlayer* LevelPools::PlayEffect(EffectId effect, const Vector3& position, Node* target, LaneObject* object, float duration,
                                     bool keepOffset) {
    const std::shared_ptr<ObjectPool>& pool = EffectPools.at(static_cast<size_t>(effect));
    // The pool exists from the moment it is requested, but can deliver nothing until its template
    // is set.
    if (!pool || !pool->TemplateSet) return nullptr;
    PooledObjectHandle handle = pool->TakeHandle(false);
    auto item = handle.Get();
    auto* player = item ? item->ObjectTransform->Get<EffectPlayer>() : nullptr;
    if (!player) return nullptr;
    // The player carries its handle, which ties it to the pool item it came from.
    player->MyPoolItem = handle;
    player->SetEnabled(true);
    // The level is tested first, so the full node path is not built for a message nobody will see.
    if (DebugLog::IsLevelEnabled(DebugLevel::DLevel3))
        DebugLog::Log("LevelController", DebugLevel::DLevel3, "play effect {} id {} InstanceId {} {}", NameOf(effect), item->Id,
                      handle.InstanceId, SceneTools::getFullPath(player->node));
    return PlaceAndPlayEffect(*player, position, target, object, duration, keepOffset);
}

// Makes a new instance for each call and sets no pool item on it. Mode offsets always apply here,
// since keepOffset is passed as false.
EffectPlayer* LevelPools::PlayEffectUnpooled(EffectId effect, const Vector3& position, Node* target, LaneObject* object,
                                             float duration) {
    Node* made = Instantiate(ResLoad::instance->LoadEffect(effect));
    auto* player = made ? made->Get<EffectPlayer>() : nullptr;
    if (!player) return nullptr;
    DebugLog::Log("LevelController", DebugLevel::DLevel3, "play effect {}", NameOf(effect));
    return PlaceAndPlayEffect(*player, position, target, object, duration, false);
}

EffectPlayer* LevelPools::PlaceAndPlayEffect(EffectPlayer& effect, const Vector3& position, Node* target, LaneObject* object,
                                             float duration, bool keepOffset) {
    effect.node->SetPosition(position + effect.PositionOffset);
    // The node is placed before it is activated, so it never shows at its previous position, and
    // both come before Play.
    effect.node->SetActive(true);
    MainCharacterController* runner = Controller().MainCharacterController.Get();
    // With keepOffset, or without a runner, the mode is null and tempOffset stays as it was.
    if (MovementController* mode = runner && !keepOffset ? runner->ActiveController.Get() : nullptr) {
        if (As<WallRunController>(mode)) effect.tempOffset = AwayFromWall(runner->node->Position().x, effect.tempOffset);
        // Turns the forward offset round and triples it: a PositionOffset.z of 1 gives -3.
        if (As<SuperHeroController>(mode)) effect.tempOffset.z = -3 * effect.PositionOffset.z;
    }
    effect.Play(target, object, duration);
    return &effect;
}

// ---------------------------------------------------------------------------------------------------- collectables

void LevelPools::DebugObjectPools(LaneObjectType filter) const {
    for (int i = 0; i < DictObjectPools.Count(); i++) {
        const auto type = static_cast<LaneObjectType>(DictObjectPools.KeyAt(i));
        const std::shared_ptr<ObjectPool> pool = DictObjectPools.ValueAt(i);
        // Entries without a pool are skipped, but the printed number still counts them.
        if (!pool || (filter != AllTypes && filter != type)) continue;
        Log::Info("Pool {}/{} key {} type {} name {} prefab name {}", i + 1, DictObjectPools.Count(), DictObjectPools.KeyAt(i),
                  NameOf(type), pool->Name, pool->Template ? pool->Template->root->Name() : "null");
        pool->DebugDump([](const PooledObject& item) {
            const Node* node = item.ObjectTransform.Get();
            const auto* object = node ? node->Get<LaneObject>() : nullptr;
            const auto* collectable = node ? node->Get<Collectable>() : nullptr;
            return (object ? fmt::format("extraCollectable {} ", object->isExtraCollectable) : "laneObject null ") +
                   (collectable ? fmt::format("doubled {}", collectable->Doubled) : "collectable null");
        });
    }
}

// ---------------------------------------------------------------------------------------------------- coins

void LevelPools::SetupCoinMaterials(const std::shared_ptr<Texture>& texture10x) {
    // Needs the coin pool with its template. Otherwise the materials stay as they are, and
    // AnimateCoins only moves its clock until both exist.
    std::shared_ptr<ObjectPool> coins = DictObjectPools.Get(static_cast<int16_t>(LaneObjectType::Collectable_Coin));
    const Node* visible = coins && coins->Template ? coins->Template->root->Child(0) : nullptr;
    auto* renderer = visible ? visible->Get<Renderer>() : nullptr;
    if (!renderer) return;
    // A copy is made so that animating it leaves the template's shared material alone.
    CoinMaterial = ResLoadBase::InstantiateMaterial(*renderer->SharedMaterial());
    DefaultCoinTex = CoinMaterial->MainTexture();
    // Copied from the finished coin material, so the two differ only in their texture.
    CoinMaterial10x = ResLoadBase::InstantiateMaterial(*CoinMaterial);
    CoinMaterial10x->SetMainTexture(texture10x);
}

void LevelPools::AnimateCoins(float seconds) {
    // The remainder keeps the clock below one full turn and carries the excess over: 1.0 plus 0.1
    // becomes 0.025. Both materials get the same value, so their coins turn in step.
    CoinMaterialAnimationElapsed = std::fmod(CoinMaterialAnimationElapsed + seconds, CoinTurnSeconds);
    if (!CoinMaterial || !CoinMaterial10x) return;
    CoinMaterial->SetFloat(coinClock, CoinMaterialAnimationElapsed);
    CoinMaterial10x->SetFloat(coinClock, CoinMaterialAnimationElapsed);
}

}  // namespace game

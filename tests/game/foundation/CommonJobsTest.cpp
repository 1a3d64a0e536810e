/*
 * Runs the small jobs that wait for an asset and then make an object, assign a picture or write a
 * value. Most tests share one load whose state and asset are set by hand, so a job sees first a
 * queued load and then a finished one, without a loader. The test of numbered templates instead
 * goes through the real loading queue and the scheduler. Besides the normal end, the tests cover
 * an asset that is missing, a job without a load, and a parent or image destroyed while the job
 * waits.
 */
#include <gmock/gmock.h>

#include "engine/graphics/Material.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "game/foundation/jobs/AsyncInstantiateJob.h"
#include "game/foundation/jobs/DelegateJob.h"
#include "game/foundation/jobs/NumberedTemplateLoadJob.h"
#include "game/foundation/jobs/SetIntValueJob.h"
#include "game/foundation/jobs/SpriteAssignJob.h"
#include "game/foundation/jobs/TemplateInstantiateJob.h"
#include "game/foundation/jobs/TextureAssignJob.h"
#include "tests/game/foundation/FakeBundle.h"

namespace game {
namespace {

class CommonJobs : public ContentTest {
protected:
    // No loader knows this load, so nothing but the test changes it.
    std::shared_ptr<BundleAssetLoad> load = std::make_shared<BundleAssetLoad>("path", 1);
    std::shared_ptr<Template> crate = std::make_shared<Template>("Crate");
    FrameJobScheduler scheduler;

    // The job waits until the load is done.
    void Run(FrameJob& job, std::shared_ptr<Asset> asset) {
        // One load serves several jobs in a test, so it must go back to Queued, or the next job
        // would find it done at once.
        load->started = BundleAssetLoad::Queued;
        EXPECT_EQ(job.Run(scheduler), JobStatus::AsyncLoad);
        // The asset is put in before the state says Done, since the job takes it on the run that
        // sees Done.
        load->asset = std::move(asset);
        load->started = BundleAssetLoad::Done;
        EXPECT_EQ(job.Run(scheduler), JobStatus::Done);
    }
};

TEST_F(CommonJobs, MakeAnObjectInTheWorldOrBelowItsParent) {
    Node* parent = Node::Make("Parent");
    parent->SetPosition({10, 0, 0});
    parent->SetAngles({0, 90, 0});
    // The scale differs by axis and the parent is turned, so a result that ignored the parent
    // would show below.
    parent->SetLocalScale({2, 4, 2});
    crate->root->SetLocalScale({3, 3, 3});

    TemplateInstantiateJob inWorld(load, nullptr, parent, false, false, {1, 2, 3}, {1, 1, 1}, NoRotation);
    int calls = 0;
    // Counts a call with an instance as 1 and one without as 10, so the sum tells them apart: 1
    // here, 11 after the missing asset, 21 after the lost parent.
    inWorld.onDone = [&](TemplateInstantiateJob& job) { calls += job.instance ? 1 : 10; };
    Run(inWorld, crate);
    EXPECT_LT(glm::distance(inWorld.instance->Position(), Vector3(1, 2, 3)), 1e-5f);
    // The world scale wanted is 1, so the local one is 1 divided by the parent's 2, 4 and 2. The
    // template's own scale of 3 plays no part.
    EXPECT_EQ(inWorld.instance->LocalScale(), Vector3(0.5f, 0.25f, 0.5f));
    EXPECT_EQ(calls, 1);

    // A template that is given directly needs no load, so the first run finishes. With both flags
    // set, the position is taken as local and the template's scale of 3 stays.
    TemplateInstantiateJob local(nullptr, crate, parent, true, true, {1, 2, 3}, {1, 1, 1}, NoRotation);
    EXPECT_EQ(local.Run(scheduler), JobStatus::Done);
    EXPECT_EQ(local.instance->LocalPosition(), Vector3(1, 2, 3));
    EXPECT_EQ(local.instance->LocalScale(), Vector3(3));

    // An axis with scale 0 can't be divided by; the copy gets 0 there instead of infinity.
    parent->SetLocalScale({2, 0, 2});
    TemplateInstantiateJob belowFlat(nullptr, crate, parent, false, false, {1, 2, 3}, {1, 1, 1}, NoRotation);
    EXPECT_EQ(belowFlat.Run(scheduler), JobStatus::Done);
    EXPECT_EQ(belowFlat.instance->LocalScale(), Vector3(0.5f, 0, 0.5f));

    auto missing = TemplateInstantiateJob::Create(load, parent, false, false, {}, NoRotation, Vector3(1));
    missing->onDone = inWorld.onDone;
    Run(*missing, nullptr);
    EXPECT_EQ(calls, 11);

    auto orphan = TemplateInstantiateJob::Create(load, parent, false, false, {}, NoRotation, Vector3(1));
    orphan->onDone = inWorld.onDone;
    // The parent goes while the job still waits. The asset arrives all the same, but no object is
    // made, and the callback is told so. The earlier copies went with the parent, which is why no
    // root is left.
    DestroyNow(parent);
    Run(*orphan, crate);
    EXPECT_EQ(calls, 21);
    EXPECT_TRUE(World::Roots().empty());
}

TEST_F(CommonJobs, HandOverAnObjectUnlessItsParentIsGone) {
    Node* parent = Node::Make("Parent");
    parent->SetPosition({10, 0, 0});
    crate->root->SetLocalPosition({0, 1, 0});
    Node* made = nullptr;
    auto keep = [&](Node* node) { made = node; };
    AsyncInstantiateJob below(load, parent, Vector3(2), keep);
    Run(below, crate);
    EXPECT_EQ(made->Parent(), parent);
    // The template's own offset of (0, 1, 0) is kept below the parent at (10, 0, 0).
    EXPECT_EQ(made->Position(), Vector3(10, 1, 0));
    EXPECT_EQ(made->LocalScale(), Vector3(2));

    // Cleared first, so that a call to keep from one of the next jobs would show.
    made = nullptr;
    AsyncInstantiateJob missing(load, parent, keep), orphan(load, parent, keep), free(load, nullptr, keep);
    Run(missing, nullptr);
    DestroyNow(parent);
    Run(orphan, crate);
    EXPECT_EQ(made, nullptr);
    // A job that never had a parent makes its object in the world, unlike the one whose parent was
    // destroyed.
    Run(free, crate);
    EXPECT_NE(made, nullptr);
}

TEST_F(CommonJobs, AssignPictures) {
    auto texture = std::make_shared<Texture>(Picture());
    auto material = std::make_shared<Material>();
    Node* shown = Node::Make("Shown");
    auto* image = Node::Make("Image")->Add<Image>();
    auto* renderer = Node::Make("Sprite")->Add<SpriteRenderer>();
    // The second round has no texture, and it must replace what the first one assigned rather than
    // leave it.
    for (const auto& asset : {texture, std::shared_ptr<Texture>()}) {
        // Hidden again in each round, so that being active afterwards proves the job's work.
        shown->SetActive(false);
        TextureAssignJob textures(load, material, "_Theme", shown);
        Run(textures, asset);
        EXPECT_EQ(material->GetTexture("_Theme"), asset);
        EXPECT_TRUE(shown->IsActive());

        SpriteAssignJob sprites(load, image, renderer);
        Run(sprites, asset);
        EXPECT_EQ(image->sprite, AssetAs<Sprite>(asset));
        EXPECT_EQ(renderer->sprite, image->sprite);
    }
    shown->SetActive(false);
    TextureAssignJob withoutTexture(nullptr, material, "_Theme", nullptr);
    SpriteAssignJob withoutSprite(nullptr, image, renderer, shown);
    // The callback fails the test when called: without a load there is no object to hand over.
    AsyncInstantiateJob withoutTemplate(nullptr, shown, [](Node*) { FAIL(); });
    for (FrameJob* job : std::initializer_list<FrameJob*>{&withoutTexture, &withoutSprite, &withoutTemplate})
        EXPECT_EQ(job->Run(scheduler), JobStatus::Done);
    EXPECT_TRUE(shown->IsActive());

    SpriteAssignJob late(load, image);
    // The image is destroyed before the load ends, so the job must notice this and still finish.
    DestroyNow(image->node);
    Run(late, texture);
}

TEST_F(CommonJobs, LoadNumberedTemplates) {
    auto results = std::make_shared<NumberedTemplateLoadJob::Templates>(1);
    // P04 is left out on purpose. The result at index 3 is empty, and so is the one at index 4
    // although P05 exists: the gap ends the series.
    for (const char* name : {"P01", "P02", "P03", "P05"}) AddTemplate(name);
    scheduler.AddJob(std::make_shared<NumberedTemplateLoadJob>(2, "P", results));
    scheduler.RunFrame(1);
    EXPECT_EQ(ResLoadBase::asyncLoadQueue->listLoads.size(), 2u);
    for (int i = 0; i < 10; i++) {
        // Reads of this bundle are done when they start, so one round starts and completes a load,
        // and the job sees it in the same round.
        ResLoadBase::asyncLoadQueue->StartLoads();
        ResLoadBase::asyncLoadQueue->CompleteLoads();
        scheduler.RunFrame(1);
    }
    EXPECT_TRUE(scheduler.IsIdle());
    for (int i = 0; i < 3; i++) EXPECT_EQ(results->Get(i)->name, "P0" + std::to_string(i + 1));
    EXPECT_EQ(results->Get(3), nullptr);
    EXPECT_EQ(results->Get(4), nullptr);
    // Indices count from 0 and names from 1, so index 9 belongs to the name with 10.
    EXPECT_EQ(NumberedTemplateLoadJob::NumberText(9), "10");
}

TEST_F(CommonJobs, CallAndWrite) {
    auto number = std::make_shared<IntRef>();
    // Both jobs run in one frame in the order they were added: 7 is written first and then raised
    // to 8. The other order would leave 7.
    scheduler.AddJob(std::make_shared<SetIntValueJob>(number, 7));
    scheduler.AddJob(std::make_shared<DelegateJob>([&](FrameJobScheduler&) {
        number->Value++;
        return JobStatus::Done;
    }));
    scheduler.RunFrame(1);
    EXPECT_EQ(number->Value, 8);
}

}  // namespace
}  // namespace game

/*
 * Exercises an object pool and the job that fills it, using real nodes in a small test world.
 * Items move between the stock in PooledItems and the items in use in AliveObjects: CreateItem
 * stocks one, Take moves it out, and ReturnToPool puts it back or ends it. The fixture's shared
 * pool gives every test a fresh start, and the filling tests replace it with one that has no
 * template yet. Destroying is delayed, so tests run a frame before they look for what is gone.
 */
#include <gmock/gmock.h>

#include "game/foundation/MTRandom.h"
#include "game/foundation/ObjectPool.h"
#include "game/foundation/jobs/PoolFillJob.h"
#include "tests/game/foundation/FakeBundle.h"

namespace game {
namespace {

using testing::ElementsAre;

class Pools : public ContentTest {
protected:
    std::shared_ptr<Template> coin = std::make_shared<Template>("Coin");
    std::shared_ptr<ObjectPool> pool = std::make_shared<ObjectPool>(coin, "Coins", 10);

    // The order of the returned ids is the order of AliveObjects itself, which lets the sorting
    // test compare whole lists.
    std::vector<int> AliveIds() const {
        std::vector<int> ids;
        for (auto& item : pool->AliveObjects) ids.push_back(item->Id);
        return ids;
    }
};

TEST_F(Pools, GiveTheLastOneBackFirst) {
    // An item's resting place is its offset times its id: the first one made has id 1 and rests at
    // (0, 2, 0).
    pool->DefaultPositionOffsetPerItem = {0, 2, 0};
    Node* parent = Node::Make("Parent");
    pool->DefaultParent = parent;
    for (int i = 0; i < 2; i++) pool->CreateItem(true);
    // The item made last comes out first, so `second` has id 2 and `first` has id 1.
    auto second = pool->Take(true), first = pool->Take(true);
    EXPECT_TRUE(first->ObjectTransform->IsActive());
    // Moving the node away from its parent shows that the return puts back parent, position and
    // inactive state.
    first->ObjectTransform->SetParent(nullptr);
    first->ReturnToPool();
    second->ReturnToPool();
    EXPECT_EQ(first->ObjectTransform->Parent(), parent);
    EXPECT_FALSE(first->ObjectTransform->IsActive());
    EXPECT_EQ(first->ObjectTransform->Position(), Vector3(0, 2, 0));
    EXPECT_EQ(pool->Take(true), second);
    EXPECT_EQ(pool->Take(true), first);
    // Four takes from stock: two at the start and two after the returns.
    EXPECT_EQ(pool->CountTakenFromPool, 4);
}

TEST_F(Pools, HandOutObjectsOfTheirOwnSize) {
    coin->root->SetLocalScale({2, 2, 2});
    Node* mirrored = Node::Make("Mirrored");
    // A mirrored and stretched parent, together with the tiny local scale set below, would leave
    // the node misshapen if the return kept either. The next Take must give the template's size of
    // 2 again.
    mirrored->SetLocalScale({-1, 3, 1});
    pool->CreateItem(true);
    Node* node = pool->Take(true)->ObjectTransform.Get();
    node->SetParent(mirrored, Keep::LocalPlace);
    node->SetLocalScale(Vector3(0.1f));
    pool->AliveObjects.front()->ReturnToPool();
    EXPECT_EQ(pool->Take(true)->ObjectTransform, node);
    EXPECT_EQ(node->Scale(), Vector3(2));
}

TEST_F(Pools, MakeTemporaryObjectsWhenTheStockIsEmpty) {
    pool->DefaultPositionOffsetPerItem = {0, 2, 0};
    // With nothing in stock, Take makes the object on the spot. Its argument decides whether the
    // node is active. The second object has id 2, hence 2 * 2 = 4 for its height.
    auto hidden = pool->Take(false), shown = pool->Take(true);
    EXPECT_FALSE(hidden->ObjectTransform->IsActive());
    EXPECT_TRUE(shown->ObjectTransform->IsActive());
    EXPECT_EQ(shown->ObjectTransform->Position(), Vector3(0, 4, 0));
    // Such an object does not join the stock when it comes back: its node is destroyed by the next
    // frame and counted in CountInstantiatedDestroyed.
    shown->ReturnToPool();
    RunFrames();
    EXPECT_FALSE(shown->ObjectTransform);
    EXPECT_EQ(pool->CountInstantiatedDestroyed, 1);
    EXPECT_EQ(pool->PooledCount(), 0);
}

TEST_F(Pools, WithoutATemplateGiveNothing) {
    ObjectPool empty("Empty", 1);
    empty.SetTemplate(nullptr);
    EXPECT_EQ(empty.Take(true), nullptr);
    EXPECT_TRUE(empty.TakeHandle(true).IsEmpty());
    // Take and TakeHandle each log the message once and give an empty result instead of throwing.
    EXPECT_EQ(log.Count("The object pool Empty has no template"), 2);
}

TEST_F(Pools, TakeEachObjectBackOnce) {
    auto stock = pool->CreateItem(true);
    stock->ReturnToPool();  // was never taken
    pool->ReturnToPool(*stock, true);
    EXPECT_EQ(pool->PooledCount(), 1);
    pool->Take(true);
    // The first of these three returns is the real one; the others must not put the same item into
    // stock twice, or two later takes would share one node.
    pool->ReturnToPool(*stock, true);
    pool->ReturnToPool(*stock, true);
    stock->ReturnToPool();
    EXPECT_EQ(pool->PooledCount(), 1);
}

TEST_F(Pools, MakeHandlesStaleWithEachReturn) {
    pool->CreateItem(true);
    PooledObjectHandle handle = pool->TakeHandle(true);
    auto item = handle.Get();
    EXPECT_TRUE(handle.IsValid());
    item->ReturnToPool();
    EXPECT_EQ(handle.Get(), nullptr);
    // The same item is handed out again, yet the old handle stays empty. A handle is therefore
    // bound to one use of an item, not to the item's address.
    EXPECT_EQ(pool->Take(true), item);
    EXPECT_EQ(handle.Get(), nullptr);
    EXPECT_FALSE(PooledObjectHandle().IsValid());
}

TEST_F(Pools, SortWhatIsInUse) {
    std::vector<std::shared_ptr<PooledObject>> items;
    for (float z : {10, 20, 30, 40}) {
        items.push_back(pool->Take(true));
        items.back()->ObjectTransform->SetPosition({0, 0, z});
    }
    // Each row moves the item with id 4 and gives the ids expected afterwards. At 25 it stands
    // between 20 and 30, so the order is 1, 2, 4, 3. At 10 it ties with id 1 and goes behind it.
    struct {
        float z;
        std::vector<int> order;
    } moves[] = {{25, {1, 2, 4, 3}}, {5, {4, 1, 2, 3}}, {5, {4, 1, 2, 3}}, {10, {1, 4, 2, 3}}, {99, {1, 2, 3, 4}}};
    for (auto& [z, order] : moves) {
        items[3]->ObjectTransform->SetPosition({0, 0, z});
        // True means the item is in use, not that it moved: the second row with 5 changes nothing
        // and still gives true.
        EXPECT_TRUE(items[3]->UpdateSortPosition());
        EXPECT_EQ(AliveIds(), order) << z;
    }
    items[3]->ReturnToPool();
    EXPECT_FALSE(items[3]->UpdateSortPosition());
}

TEST_F(Pools, CanBeToldToReuseNothing) {
    int percentage = 100;
    // The hook reads the local variable by reference, so changing `percentage` later changes what
    // the pool does.
    CoreHooks::Get().instantiatePooledItemPercentage = [&] { return percentage; };
    pool->CreateItem(true);
    // At 100 percent the pool makes a new object although one is waiting in stock.
    EXPECT_FALSE(pool->Take(true)->IsPooled);
    percentage = 30;
    int reused = 0;
    for (int i = 0; i < 1000; i++) {
        auto item = pool->Take(true);
        reused += item->IsPooled;
        item->ReturnToPool();
    }
    // At 30 percent about 700 of 1000 takes reuse the stocked item. The spread of such a count is
    // about 14.5, so a tolerance of 60 is some four times that.
    EXPECT_NEAR(reused, 700, 60);
}

TEST_F(Pools, EndTheirObjects) {
    auto waiting = pool->CreateItem(true);
    auto used = pool->Take(true);
    pool->CreateItem(true);
    // This ends objects in use as well as those in stock; a late return of one of them must not
    // bring it back into stock.
    pool->DestroyAllItems();
    RunFrames();
    EXPECT_TRUE(used->Destroyed);
    EXPECT_THAT(World::Roots(), testing::IsEmpty());
    used->ReturnToPool();
    EXPECT_EQ(pool->PooledCount(), 0);

    auto left = pool->Take(true);
    // An item may outlive its pool, so returning it and sorting it must both work without one.
    pool = nullptr;
    left->ReturnToPool();
    EXPECT_FALSE(left->UpdateSortPosition());
}

TEST_F(Pools, SurviveTheEndOfTheirScene) {
    for (int i = 0; i < 2; i++) pool->CreateItem(true);
    auto item = pool->Take(true);
    // One node in use and one in stock vanish behind the pool's back, as when a scene is unloaded.
    DestroyNow(item->ObjectTransform.Get());
    DestroyNow(pool->PooledItems[0]->ObjectTransform.Get());
    item->ReturnToPool();
    // The count is 1 after the return although neither item has a node left. Take must then pass
    // over the dead entry and still deliver a living node.
    EXPECT_EQ(pool->PooledCount(), 1);
    EXPECT_TRUE(pool->Take(true)->ObjectTransform);
}

TEST_F(Pools, DescribeThemselvesInShortBlocks) {
    for (int i = 0; i < 30; i++) pool->CreateItem(true);
    pool->Take(true);
    // Each description has over 50 characters, so the 29 stocked items do not fit one log block.
    // The heading must appear in more than one of them.
    pool->DebugDump([](PooledObject& item) { return "#" + std::to_string(item.Id) + std::string(50, '.'); });
    std::string text = log.Text();
    EXPECT_THAT(text, testing::HasSubstr("active Coins\nindex 0 /Coin (0, 0, 0) #30"));
    EXPECT_GT(log.Count("pooled Coins\n"), 1);
    EXPECT_THAT(text, testing::EndsWith("Coins pooled objects count 29 total Alive&Pooled 30\n"));
}

// ------------------------------------------------------------------------------------------ filling

class PoolFilling : public Pools {
protected:
    PoolFilling() {
        AddTemplate("Coin");
        // Unlike the base fixture's pool, this one starts without a template, so the job has to
        // load it by name.
        pool = std::make_shared<ObjectPool>("Coins", 4);
    }
    // The statuses of one call a frame, as digits.
    std::string Run(FrameJob& job) {
        std::string statuses;
        for (int i = 0; i < 20 && !job.IsDone(); i++) {
            job.LastStatus = job.Run(scheduler);
            statuses += std::to_string(static_cast<int>(job.LastStatus));
            // Loads complete before new ones start. A load asked for in call 1 starts after that
            // call and completes after call 2, so the job can use it in call 3 at the earliest.
            ResLoadBase::asyncLoadQueue->CompleteLoads();
            ResLoadBase::asyncLoadQueue->StartLoads();
        }
        return statuses;
    }
    FrameJobScheduler scheduler;
    Node* parent = Node::Make("Parent");
};

TEST_F(PoolFilling, TakesACallForEachObject) {
    PoolFillJob job("Coin", nullptr, pool, parent, 4, 2, 0);
    // The single 3 is the call that finds the load still pending. The final 1 is Done, given by
    // the same call that makes the last object.
    EXPECT_EQ(Run(job),
              "23222"
              "21");
    EXPECT_EQ(pool->PooledCount(), 4);
    Node* third = pool->PooledItems[2]->ObjectTransform.Get();
    // The height follows from the id and the offset argument: 3 * 2 = 6.
    EXPECT_EQ(third->Position(), Vector3(-60, 6, -30));
    EXPECT_EQ(third->Parent(), parent);
    EXPECT_FALSE(third->IsActive());

    pool->Take(true);
    pool->DefaultPosition = Vector3(7);
    PoolFillJob again("", nullptr, pool, nullptr, 5, 0, 0);
    // The pool already has its template, so no call waits. Three items are in stock and five are
    // wanted, which takes two calls, one object each.
    EXPECT_EQ(Run(again), "21");
    EXPECT_EQ(pool->PooledCount(), 5);
    EXPECT_EQ(pool->DefaultPosition, Vector3(7));
    PoolFillJob enough("", nullptr, pool, nullptr, 5, 0, 0);
    EXPECT_EQ(Run(enough), "1");
}

TEST_F(PoolFilling, EndsWithoutATemplateOrAPool) {
    PoolFillJob missing("None", nullptr, pool, parent, 4, 0, 0);
    Run(missing);
    EXPECT_TRUE(missing.IsDone());
    EXPECT_EQ(pool->PooledCount(), 0);

    PoolFillJob orphan("Coin", nullptr, pool, parent, 4, 0, 0);
    orphan.Run(scheduler);
    // The job must notice between two calls that the pool is gone and end instead of using it.
    pool = nullptr;
    EXPECT_EQ(orphan.Run(scheduler), JobStatus::Done);
}

}  // namespace
}  // namespace game

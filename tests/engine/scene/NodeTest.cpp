/*
 * Builds small trees of nodes and checks the world places that follow from their local ones, as
 * well as the order, the search and the listing of nodes. The fixture's world is emptied after a
 * test, so the nodes made here are left to it. A test changes the same tree step by step and
 * expects results that build on the earlier steps, so the order of its lines matters.
 */
#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "tests/engine/scene/SceneTest.h"

namespace engine {
namespace {

void ExpectNear(Vector3 a, Vector3 b) {
    EXPECT_LT(glm::distance(a, b), 1e-4f) << fmt::format("({} {} {}) and ({} {} {})", a.x, a.y, a.z, b.x, b.y, b.z);
}

class Nodes : public SceneTest {};

TEST_F(Nodes, PlaceFollowsFromAllAncestors) {
    Node* parent = Node::Make("Parent");
    parent->SetLocalPosition({10, 0, 0});
    parent->SetLocalAngles({0, 90, 0});
    parent->SetLocalScale({2, 2, 2});
    Node* child = Node::Make("Child", parent);
    child->SetLocalPosition({0, 0, 1});
    // The child's 1 along z is doubled by the scale, turned to point along x and added to the
    // parent's 10.
    ExpectNear(child->Position(), {12, 0, 0});  // a yaw of 90 degrees turns forward to the right
    ExpectNear(child->Forward(), Right);
    ExpectNear(child->PointToLocal({12, 0, 0}), {0, 0, 0});
    ExpectNear(child->VectorToLocal(child->VectorToWorld({1, 2, 3})), {1, 2, 3});

    Node* grandparent = Node::Make("Grandparent");
    parent->SetParent(grandparent);
    grandparent->SetLocalPosition({0, 5, 0});
    ExpectNear(child->Position(), {12, 5, 0});
    grandparent->SetLocalScale({-1, 1, 1});
    // Mirroring turns 12 into -12, while the 5 is the grandparent's own position and isn't scaled.
    ExpectNear(child->Position(), {-12, 5, 0});
    ExpectNear(child->Forward(), -Right);
    child->SetPlace({1, 2, 3}, FromAngles({0, 30, 0}));
    ExpectNear(child->Position(), {1, 2, 3});
    ExpectNear(child->Forward(), FromAngles({0, 30, 0}) * Forward);
}

TEST_F(Nodes, NewParentKeepsWorldOrLocalPlace) {
    Node* parent = Node::Make("Parent");
    parent->SetLocalPosition({1, 2, 3});
    parent->SetLocalAngles({0, 90, 0});
    parent->SetLocalScale({2, 4, 1});
    Node* world = Node::Make("World");
    world->SetLocalPosition({5, 5, 5});
    world->SetParent(parent);
    ExpectNear(world->Position(), {5, 5, 5});
    ExpectNear(world->Forward(), Forward);
    // The world scale of 1 is divided by the parent's, axis by axis, to 1/2, 1/4 and 1. The turn
    // between the two is left out of account; it would swap x and z.
    ExpectNear(world->LocalScale(), {0.5f, 0.25f, 1});
    Node* local = Node::Make("Local");
    local->SetLocalPosition({0, 1, 0});
    local->SetParent(parent, Keep::LocalPlace);
    // The kept local 1 is scaled by 4 and added to the parent's 2, hence 6.
    ExpectNear(local->Position(), {1, 6, 3});
    EXPECT_EQ(local->Index(), 1);

    LogCapture log;
    // Local lies below parent, so this would close a ring. It is refused with a message, and
    // parent stays a root.
    parent->SetParent(local);
    EXPECT_EQ(parent->Parent(), nullptr);
    EXPECT_EQ(log.Count("below itself"), 1);
}

TEST_F(Nodes, ChildrenAreCountedAndFoundAtOnce) {
    Node* parent = Node::Make("Panel");
    for (const char* name : {"A", "B", "C"}) Node::Make(name, parent);
    Node* close = Node::Make("Close", parent->Child(1));
    close->SetActive(false);
    EXPECT_EQ(parent->Find("B/Close"), close);
    EXPECT_EQ(parent->Find("B/Open"), nullptr);
    EXPECT_EQ(parent->Child(3), nullptr);
    parent->Child(2)->SetIndex(0);
    EXPECT_EQ(parent->Child(0)->Name(), "C");
    EXPECT_EQ(parent->Child(2)->Index(), 2);
    while (parent->ChildCount() > 0) parent->Child(0)->SetParent(nullptr);
    // Panel, A, B and C. Close is still below B, and is found there although it is inactive.
    EXPECT_EQ(World::Roots().size(), 4u);
    EXPECT_EQ(World::Find("Close"), close);
}

TEST_F(Nodes, DeepTreesHold) {
    Node* last = Node::Make("0");
    Node* top = last;
    for (int i = 1; i < 1500; i++) {
        last = Node::Make("n", last);
        last->SetLocalPosition({1, 0, 0});
    }
    EXPECT_EQ(last->Position().x, 1499);
    top->SetLocalPosition({1, 0, 0});
    EXPECT_EQ(last->Position().x, 1500);
    EXPECT_EQ(last->Root(), top);
}

TEST_F(Nodes, WatchedOnesAreListedWhenTheyMove) {
    Node* parent = Node::Make("Parent");
    Node* child = Node::Make("Child", parent);
    child->WatchMoves(true);
    // The place is read and the list emptied first, so that just the two moves below count.
    // Together they list the child once.
    child->Position();
    World::ClearMoved();
    parent->SetLocalPosition({1, 0, 0});
    parent->SetLocalPosition({2, 0, 0});
    ASSERT_EQ(World::Moved().size(), 1u);
    EXPECT_EQ(World::Moved()[0], child);
    child->Position();
    World::ClearMoved();
    parent->SetActive(false);
    // Switching an ancestor off lists the child too, though its place stays the same.
    EXPECT_EQ(World::Moved().size(), 1u);
}

}  // namespace
}  // namespace engine

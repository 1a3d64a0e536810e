/*
 * Answers ray, cast and overlap queries from linked lists of colliders sorted into cells by z.
 * Place stores a collider's shape, bounds and layer in it and links it into a list; Refresh does
 * so again for what has moved, and runs before each search. EachIn picks candidates by layer and
 * bounds, the stored Solid decides whether they are hit, and Nearest keeps as many of the closest
 * as the caller's span holds.
 */
#include "engine/physics/Physics.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/scene/Frame.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

// The track runs along z, so colliders stand in lists by their z: a cell holds all those whose centre lies in it. The
// cells repeat, and those too long for one have a list of their own.
constexpr float CellLength = 8;
// Must divide 2 to the 32nd: negative cells are cast to unsigned, and only then do they go on
// evenly, with cell -1 in list 255.
constexpr int CellCount = 256;
std::array<Collider*, CellCount> cells{};
Collider* longOnes = nullptr;

constexpr float Farthest = 1e6f;  // longer rays end here

// Rounds down, not towards zero, so z -1 is in cell -1 and not in 0. The clamp keeps the quotient
// within an int.
int CellAt(float z) {
    return ToInt(std::floor(std::clamp(z, -1e9f, 1e9f) / CellLength));
}
Collider*& ListFor(const Bounds& bounds) {
    if (bounds.Size().z > CellLength) return longOnes;
    return cells[static_cast<uint32_t>(CellAt(bounds.Center().z)) % CellCount];
}

bool Meet(const Bounds& a, const Bounds& b) {
    return a.min.z <= b.max.z && b.min.z <= a.max.z && a.min.x <= b.max.x && b.min.x <= a.max.x && a.min.y <= b.max.y &&
           b.min.y <= a.max.y;
}

// A straight way; zero without a direction.
struct Path {
    Vector3 direction;
    float length;

    // Without a direction the division is skipped and the length is 0, so the path stays at its
    // start.
    Path(const Vector3& towards, float length) : direction(towards), length(std::min(length, Farthest)) {
        float size = glm::length(towards);
        if (size > 0)
            direction /= size;
        else
            this->length = 0;
    }
    // All that something passes on its way.
    Bounds Around(const Bounds& moving) const {
        Vector3 way = direction * length;
        return {glm::min(moving.min, moving.min + way) - Solid::Skin, glm::max(moving.max, moving.max + way) + Solid::Skin};
    }
};

// The hits so far, as a heap with the last one on top: it makes room for nearer ones.
class Nearest {
public:
    Nearest(std::span<Hit> places, const Vector3& center) : places(places), before{center} {}

    // When full, a new hit must come before the top one to replace it. With two places, hits at 5,
    // 3 and 4 leave 3 and 4. An empty span takes nothing.
    void Add(Collider& collider, const Solid::Contact& contact) {
        Hit hit{&collider, contact.point, contact.normal, contact.distance};
        if (count == places.size()) {
            if (count == 0 || !before(hit, places[0])) return;
            std::pop_heap(places.begin(), places.end(), before);
            count--;
        }
        places[count++] = hit;
        std::push_heap(places.begin(), places.begin() + count, before);
    }
    // Call it last: sorting puts the nearest first and ends the heap that Add relies on.
    int Sorted() {
        std::sort_heap(places.begin(), places.begin() + count, before);
        return static_cast<int>(count);
    }

private:
    struct Before {
        Vector3 center;
        // Equal distances, as for all that is touched at the start, are decided by how near the
        // point is to the centre, then by Id, so the order doesn't depend on the lists.
        bool operator()(const Hit& a, const Hit& b) const {
            if (a.distance != b.distance) return a.distance < b.distance;
            Vector3 toA = a.point - center, toB = b.point - center;
            float squareA = glm::dot(toA, toA), squareB = glm::dot(toB, toB);
            return squareA != squareB ? squareA < squareB : a.collider->Id() < b.collider->Id();
        }
    };

    std::span<Hit> places;
    size_t count = 0;
    Before before;
};

}  // namespace

// Can be called again at any time, as it first takes the collider out of its old list. `link`
// holds the address of the pointer that leads to this collider, either the list's head or the
// previous one's `next`, so Remove needs no search.
void Physics::Place(Collider& collider) {
    Remove(collider);
    collider.solid = collider.InWorld();
    collider.bounds = collider.solid.Around();
    collider.layerBit = 1u << collider.node->Layer();
    collider.movesSeen = collider.node->Moves();

    Collider*& first = ListFor(collider.bounds);
    collider.next = first;
    collider.link = &first;
    // The former first is now reached through the new collider's `next`.
    if (first) first->link = &collider.next;
    first = &collider;
}

void Physics::Remove(Collider& collider) {
    // Not in a list: removing twice does no harm.
    if (!collider.link) return;
    *collider.link = collider.next;
    if (collider.next) collider.next->link = collider.link;
    collider.link = nullptr;
}

// The layer is read anew for each listed node, but the shape only if the move counter differs from
// the one Place saw. The list is cleared at the end, so a second query without moves in between
// has nothing to do here.
void Physics::Refresh() {
    for (const Ref<Node>& node : World::Moved()) {
        if (!node) continue;
        for (Component* component : node->Components()) {
            auto* collider = As<Collider>(component);
            if (!collider || !collider->link) continue;
            collider->layerBit = 1u << node->Layer();
            if (collider->movesSeen != node->Moves()) Place(*collider);
        }
    }
    World::ClearMoved();
}

void Physics::JoinFrame() {
    // Also runs once a frame, so that the list of moved nodes is cleared when nobody queries.
    Frame::Join(Phase::End, Refresh);
}

// `visit` must not place or remove colliders, since the lists are being walked.
template <class Visit>
void Physics::EachIn(const Bounds& area, int mask, Visit&& visit) {
    Refresh();
    auto visitList = [&](Collider* collider) {
        for (; collider; collider = collider->next)
            if ((collider->layerBit & static_cast<uint32_t>(mask)) && Meet(collider->bounds, area)) visit(*collider);
    };
    // Colliders stand by their centre and reach at most half a cell from it, so the search is
    // widened by that much. An area from z 10 to 14 looks from 6 to 18, cells 0 to 2.
    int first = CellAt(area.min.z - CellLength / 2), last = CellAt(area.max.z + CellLength / 2);
    // After CellCount cells the lists repeat, and a collider would be visited twice.
    last = std::min(last, first + CellCount - 1);
    for (int cell = first; cell <= last; cell++) visitList(cells[static_cast<uint32_t>(cell) % CellCount]);
    visitList(longOnes);
}

int Physics::Ray(const Vector3& origin, const Vector3& direction, float length, int mask, std::span<Hit> hits) {
    Path path(direction, length);
    Nearest nearest(hits, origin);
    EachIn(path.Around({origin, origin}), mask, [&](Collider& collider) {
        if (auto contact = collider.solid.Enter(origin, path.direction, path.length)) nearest.Add(collider, *contact);
    });
    return nearest.Sorted();
}

// A span of one place makes Ray keep just the nearest hit. Equal ends give a ray of length 0.
std::optional<Hit> Physics::Line(const Vector3& from, const Vector3& to, int mask) {
    Hit first;
    if (Ray(from, to - from, glm::distance(from, to), mask, {&first, 1}) == 0) return std::nullopt;
    return first;
}

std::optional<Hit> Physics::Ray(Collider& collider, const Vector3& origin, const Vector3& direction, float length) {
    // Brings the stored shape up to date before it is tested; a collider that is in no list is
    // never hit.
    Refresh();
    if (!collider.link) return std::nullopt;
    Path path(direction, length);
    auto contact = collider.solid.Enter(origin, path.direction, path.length);
    if (!contact) return std::nullopt;
    return Hit{&collider, contact->point, contact->normal, contact->distance};
}

int Physics::Cast(const Solid& solid, const Vector3& direction, float length, int mask, std::span<Hit> hits,
                  const Collider* self) {
    Path path(direction, length);
    Nearest nearest(hits, solid.center);
    EachIn(path.Around(solid.Around()), mask, [&](Collider& collider) {
        if (&collider == self) return;
        if (auto contact = collider.solid.Meet(solid, path.direction, path.length)) nearest.Add(collider, *contact);
    });
    return nearest.Sorted();
}

int Physics::BoxCast(const Vector3& center, const Vector3& halfSize, const Vector3& direction, float length, int mask,
                     std::span<Hit> hits) {
    return Cast({.center = center, .half = glm::abs(halfSize)}, direction, length, mask, hits);
}

int Physics::Sweep(const Collider& collider, const Vector3& movement, int mask, std::span<Hit> hits) {
    // Takes the shape from InWorld, not the stored one, so the swept collider may be off. It is
    // passed as `self` so as not to hit itself.
    return Cast(collider.InWorld(), movement, glm::length(movement), mask, hits, &collider);
}

int Physics::Overlap(const Collider& collider, int mask, std::span<Hit> hits) {
    // Without movement the path has length 0, which leaves only what the shape meets where it
    // stands.
    return Sweep(collider, Vector3(0), mask, hits);
}

}  // namespace engine

/*
 * Packs the child nodes onto shelves from top to bottom and fits the wall and the boards to them.
 * Fill does the grouping for both PreferredSize and Place, so the height asked for agrees with the
 * height used. Place runs once per axis, and the wall and the boards wait for the vertical one.
 */
#include "game/ui/menu/shop/ShelfLayout.h"

namespace game {

int ShelfLayout::PlacesOnShelf() const {
    // At least one, so a room narrower than a place still gets its shelves. A room of 1500 with
    // places of 480 gives 3.
    return std::max(1, static_cast<int>(Room() / std::max(PlaceWidth, 1.0f)));
}

std::vector<ShelfLayout::Shelf> ShelfLayout::Fill() const {
    const auto places = static_cast<size_t>(PlacesOnShelf());
    std::vector<Shelf> shelves;
    bool isFull = true;
    for (const Node* child : node->Children()) {
        if (!Counts(child)) continue;
        const bool isBroad = SizeOf(child, 0) > LargestPlace;
        if (isFull || isBroad) shelves.emplace_back();
        Shelf& shelf = shelves.back();
        shelf.things.push_back(child);
        shelf.height = std::max(shelf.height, SizeOf(child, 1));
        // A broad thing fills its shelf at once, so whatever follows it begins another.
        isFull = isBroad || shelf.things.size() == places;
    }
    return shelves;
}

float ShelfLayout::PreferredSize(int axis) {
    if (axis == 0) return -1;
    float height = Padding(1);
    for (const Shelf& shelf : Fill()) height += shelf.height;
    return height;
}

void ShelfLayout::Place(int axis) {
    const std::vector<Shelf> shelves = Fill();
    size_t most = 1;
    for (const Shelf& shelf : shelves) most = std::max(most, shelf.things.size());
    // The fullest shelf sets the place for all, which keeps things in columns. In a room of 1800
    // with 3 abreast, 600 is cut to 520, and left gets half of the 240 that remain.
    const float place = std::min(Room() / static_cast<float>(most), LargestPlace);
    const float left = PaddingBefore(0) + (Room() - place * static_cast<float>(most)) / 2;
    float top = PaddingBefore(1);
    for (const Shelf& shelf : shelves) {
        for (size_t i = 0; i < shelf.things.size(); i++) {
            const Node* thing = shelf.things[i];
            const float width = SizeOf(thing, 0);
            const float middle =
                width > LargestPlace ? PaddingBefore(0) + Room() / 2 : left + place * (static_cast<float>(i) + 0.5f);
            Put(thing, axis, axis == 0 ? middle - width / 2 : top, axis == 0 ? width : shelf.height);
        }
        top += shelf.height;
    }
    if (axis == 0) return;
    // top already holds the padding before, so this comes to the same as PreferredSize(1).
    if (Wall) Wall->SetHeight(top + Padding(1) - PaddingBefore(1));
    PlaceBoards(shelves);
}

void ShelfLayout::PlaceBoards(const std::vector<Shelf>& shelves) const {
    if (!Boards) return;
    float bottom = PaddingBefore(1);
    for (int i = 0; i < Boards->node->ChildCount(); i++) {
        bottom += i < static_cast<int>(shelves.size()) ? shelves[i].height : EmptyHeight;
        Boards->node->Child(i)->Get<Rectangle>()->SetAnchoredPosition({0, BoardHeight - bottom});
    }
}

}  // namespace game

// ShelfLayout: things on shelves, as many side by side as fit. A thing that is broader than its place has a shelf to itself.
#pragma once

#include "engine/ui/Layout.h"
#include "game/foundation/Namespace.h"

namespace game {

class ShelfLayout final : public Layout {
public:
    float PlaceWidth = 480;    // that a thing needs at least
    float LargestPlace = 520;  // that it gets where there is more room
    Ref<Rectangle> Wall;       // gets as high as all of them
    Ref<Rectangle> Boards;     // whose children are the shelves; those without things follow below
    float BoardHeight = 276;   // of their upper edges over the lower end of what stands on them
    float EmptyHeight = 510;   // from one to the next where there are no things
    FIELDS_OF(Layout, PlaceWidth, LargestPlace, Wall, Boards, BoardHeight, EmptyHeight)

    float PreferredSize(int axis) override;

private:
    struct Shelf {
        std::vector<const Node*> things;
        float height = 0;
    };
    float Room() const { return Get<Rectangle>()->Width() - Padding(0); }
    int PlacesOnShelf() const;
    std::vector<Shelf> Fill() const;
    void Place(int axis) override;
    void PlaceBoards(const std::vector<Shelf>& shelves) const;
};

}  // namespace game

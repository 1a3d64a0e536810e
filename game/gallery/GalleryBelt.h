// GalleryBelt: a street without end.
//
// Its children are pieces of one length that lie one behind the other. Those that the runner has left behind rest, and come
// again in front, in another order and with all that was taken from them.
#pragma once

#include <vector>

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class GalleryBelt final : public Component {
public:
    float length = 24;  // of a piece
    float start = 0;    // z of the first one
    Ref<Node> runner;
    float ahead = 170, behind = 6;  // how far from him pieces lie
    FIELDS(length, start, runner, ahead, behind)

    // All pieces, along the street.
    void Move(float way);

    void OnStart() override;
    void OnUpdate() override;

private:
    std::vector<Node*> lying, resting;  // they live as long as the belt
    float end = 0;                      // of the last one that lies
    bool isFull = false;
};

}  // namespace game

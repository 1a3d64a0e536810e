// Other games that the publisher recommends.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/foundation/Namespace.h"

namespace game {

// Carries the answers about recommended games. A request for items nests its contents inside
// result, while a click brings only success and err. Success begins as false, so a record nobody
// has filled reads as a failure.
struct MPushContent {
    std::string name, icon;
    int64_t content_id = 0;
    FIELDS(name, icon, content_id)
};

struct MPushReqItemsData {
    std::vector<MPushContent> contents;
    FIELDS(contents)
};

struct MPushReqItemsRsp {
    bool success = false;
    MPushReqItemsData result;
    std::string err;
    FIELDS(success, result, err)
};

struct MPushClickItemRsp {
    bool success = false;
    std::string err;
    FIELDS(success, err)
};

}  // namespace game

// A player as the publisher's platform knows him.
#pragma once

#include <cstdint>
#include <string>

#include "engine/core/FieldTypes.h"

namespace game::ZUR::Model {

struct User {
    int64_t last_login_time = 0, user_id = 0;
    std::string name, token;
    FIELDS(last_login_time, user_id, name, token)
};

struct Account {};

}  // namespace game::ZUR::Model

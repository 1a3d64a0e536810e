// OrbRsp: how the publisher's services answer. OrbRsp<T> brings a result.
#pragma once

#include <string>

#include "engine/core/FieldTypes.h"
#include "game/foundation/Namespace.h"

namespace game {

template <class T = void>
struct OrbRsp;

template <>
struct OrbRsp<void> {
    std::string ret, error;
    FIELDS(ret, error)

    bool IsOK() const { return ret == "ok"; }
};

template <class T>
struct OrbRsp : OrbRsp<> {
    T result;
    FIELDS_OF(OrbRsp<>, result)
};

struct OrvaneEmptyResponse : OrbRsp<> {};

}  // namespace game

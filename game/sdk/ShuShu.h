// ShuShu: hands events on to a service that tracks them, when there is one.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "engine/core/JsonValue.h"
#include "game/foundation/Namespace.h"
#include "game/sdk/EventLevel.h"

namespace game {

// Hands events to a tracking service behind an interface with one overload for each kind of value:
// text, float, int, or a list of keys and values. ShuShu picks the overload by the argument's type
// and passes event and level on. Without a Caller the event is dropped silently.
class IShuShuDotEventCaller {
public:
    virtual ~IShuShuDotEventCaller() = default;
    virtual void ShuShuDotEvent(const std::string& event, const std::string& field, const std::optional<std::string>& text,
                                EventLevel level) = 0;
    virtual void ShuShuDotEvent(const std::string& event, const std::string& field, float value, EventLevel level) = 0;
    virtual void ShuShuDotEvent(const std::string& event, const std::string& field, int value, EventLevel level) = 0;
    virtual void ShuShuDotEvent(const std::string& event, const JsonList& keysAndValues, EventLevel level) = 0;
};

class ShuShu {
public:
    explicit ShuShu(std::shared_ptr<IShuShuDotEventCaller> caller) : Caller(std::move(caller)) {}

    // Shared with whoever made it, and may be null. It can be replaced at any time, as each
    // DotEvent tests it anew.
    std::shared_ptr<IShuShuDotEventCaller> Caller;

    // An empty text counts as a plain 1.
    void DotEvent(const std::string& event, const std::string& field, const std::optional<std::string>& text,
                  EventLevel level) const {
        // The literal 1 picks the int overload, and the given level gives way to Level_0. No text
        // at all (nullopt) is something else and goes on as it is.
        if (text && text->empty()) return DotEvent(event, field, 1, EventLevel::Level_0);
        if (Caller) Caller->ShuShuDotEvent(event, field, text, level);
    }
    // A double argument is ambiguous between this and the int overload, so callers must pass a
    // real float, such as 0.5f.
    void DotEvent(const std::string& event, const std::string& field, float value, EventLevel level) const {
        if (Caller) Caller->ShuShuDotEvent(event, field, value, level);
    }
    void DotEvent(const std::string& event, const std::string& field, int value, EventLevel level) const {
        if (Caller) Caller->ShuShuDotEvent(event, field, value, level);
    }
    void DotEvent(const std::string& event, const JsonList& keysAndValues, EventLevel level) const {
        if (Caller) Caller->ShuShuDotEvent(event, keysAndValues, level);
    }
};

}  // namespace game

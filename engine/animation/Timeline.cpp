/*
 * Builds the list of parts that is played from the fields as read, and fills in missing lengths.
 */
#include "engine/animation/Timeline.h"

#include <algorithm>

namespace engine {

void Timeline::OnRead() {
    for (const Part& part : clips)
        if (part.clip) parts.push_back(part);
    for (Part& part : parts)
        if (part.length <= 0) part.length = part.clip->length;
    std::ranges::stable_sort(parts, {}, &Part::start);

    auto own = std::make_shared<AnimationClip>();
    own->name = name;
    own->tracks = tracks;
    own->events = events;
    own->OnRead();
    parts.push_back({.clip = own, .length = own->length});

    if (duration > 0) return;
    // Clips ending at 3 and 5.5 beside an own clip of length 4 give 5.5.
    for (const Part& part : parts) duration = std::max(duration, part.start + part.length);
}

}  // namespace engine

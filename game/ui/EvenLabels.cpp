#include "game/ui/EvenLabels.h"

#include "engine/scene/Node.h"
#include "engine/ui/SizeFitter.h"

namespace game {

namespace {

// Of its size, that the label can have in its room.
float ShareThatFits(Label& label, float size) {
    const float width = label.PreferredSize(0) * size / label.fontSize, room = label.Get<Rectangle>()->Width();
    return width > room ? std::max(room / width, label.smallest) : 1;
}

// Its room is as wide as its text, so it never has to shrink.
bool MakesItsRoom(const Label& label) {
    auto* fitter = label.Get<SizeFitter>();
    return fitter && fitter->Fits(0);
}

}  // namespace

void EvenLabels::OnStart() {
    for (Label* label : node->GetAllBelow<Label>(true))
        if (label->smallest < 1 && !MakesItsRoom(*label)) entries.push_back({label, label->fontSize});
    std::ranges::stable_sort(entries, {}, &Entry::size);
}

void EvenLabels::OnLateUpdate() {
    for (auto begin = entries.begin(); begin != entries.end();) {
        auto end = std::find_if(begin, entries.end(), [&](const Entry& entry) { return entry.size != begin->size; });
        float share = 1;
        for (auto entry = begin; entry != end; entry++)
            if (entry->label && entry->label->IsActiveAndEnabled())
                share = std::min(share, ShareThatFits(*entry->label, entry->size));
        for (auto entry = begin; entry != end; entry++)
            if (entry->label) entry->label->fontSize = entry->size * share;
        begin = end;
    }
}

}  // namespace game

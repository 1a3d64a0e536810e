/*
 * Shows a text for a time that grows with its length: showProtoDev_Info sets the time left and
 * turns the parent node on, and OnUpdate counts down and turns it off.
 */
#include "game/debug/ProtoDev_Info.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/ui/Label.h"

namespace game {

void ProtoDev_Info::OnCreate() {
    instance = this;
    panel = node->Parent();
}

void ProtoDev_Info::OnUpdate() {
    visibleTime -= Time::Delta();
    if (visibleTime < 0 && panel) panel->SetActive(false);
}

void ProtoDev_Info::showProtoDev_Info(const std::string& text, float extraSeconds) {
    constexpr float SecondsForALetter = 0.05f;
    // Counts code points, not bytes, so accented letters don't count twice. 40 of them give 2
    // seconds, and an empty text still gets 1.
    visibleTime = std::clamp(static_cast<float>(ToCodePoints(text).size()) * SecondsForALetter + extraSeconds, 1.0f, 6.0f);
    if (auto* label = node->Get<Label>()) label->text = text;
    if (panel) panel->SetActive(true);
}

}  // namespace game

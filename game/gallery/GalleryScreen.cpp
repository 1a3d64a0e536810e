/*
 * Each frame copies the runner's state to the home pieces, the camera and the distance label. The
 * buttons don't touch those; they change only the runner or the sound, and OnUpdate shows the
 * rest.
 */
#include "game/gallery/GalleryScreen.h"

#include <charconv>

#include "engine/input/Input.h"

namespace game {

void GalleryScreen::OnUpdate() {
    bool isHome = !runner->IsSteered();
    pieces->SetBool("Home", isHome);
    homeView->priority = isHome ? 1 : -1;

    int now = static_cast<int>(runner->Distance());
    // The text is rebuilt only when the whole number changes.
    if (now == shownDistance) return;
    shownDistance = now;
    distance->text.clear();
    fmt::format_to(std::back_inserter(distance->text), "{} m", now);
}

void GalleryScreen::Run() {
    runner->SetSteered(true);
}

void GalleryScreen::GoHome() {
    runner->SetSteered(false);
}

void GalleryScreen::ToggleSound() {
    isSilent = !isSilent;
    for (AudioMixer::Group& group : mixer->groups) group.volume = isSilent ? 0.0f : 1.0f;
    soundButton->color.a = isSilent ? 0.35f : 1;
}

void GalleryScreen::TouchHint() {
    std::string link = hint->LinkAt(Input::PointerPosition());
    // Stays -1 if the link doesn't begin with a number.
    int number = -1;
    std::from_chars(link.data(), link.data() + link.size(), number);
    runner->Stunt(number);
}

}  // namespace game

/*
 * Shows a mission's field, with its stamp in place or still to come.
 */
#include "game/ui/menu/missions/StampTemplate.h"

#include "game/app/AudioSystem.h"

namespace game {

void StampTemplate::SetupStamp(int mission, bool helpsWithFixes, bool stamped) {
    StampNumberText->text = std::to_string(mission + 1);
    // Missions that help with fixes have their own background and no number.
    StampNumberText->node->SetActive(!helpsWithFixes);
    BGNormal->SetActive(!helpsWithFixes);
    BGFixes->SetActive(helpsWithFixes);
    StampAnimation->node->SetActive(stamped);
}

void StampTemplate::ClaimStamp(Node* above) {
    // The stamp leaves its field for good and now belongs to `above`.
    StampAnimation->node->SetParent(above);
    StampAnimation->node->SetActive(true);
    StampAnimation->Play();
    AudioSystem::Play(SoundEffectId::Press);
}

}  // namespace game

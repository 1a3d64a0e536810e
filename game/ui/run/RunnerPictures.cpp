/*
 * Picks pictures for the character that is selected at the moment of the call: two moods are
 * loaded by file name, the face by a table of sprite ids.
 */
#include "game/ui/run/RunnerPictures.h"

#include "game/config/enums/SpriteId.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"

namespace game {

namespace {

// Indexed by CharacterType, so the order must follow that enum; the assertion below checks only
// the length.
constexpr SpriteId Faces[] = {SpriteId::None,       SpriteId::Mini_DoVrIn, SpriteId::Mini_Kelpa,
                              SpriteId::Mini_Brova, SpriteId::Mini_Tamsk,  SpriteId::Mini_Wumbel};  // by character
static_assert(std::size(Faces) == static_cast<size_t>(CharacterType::COUNT));

// The character's name ends the file name, so a new character needs pictures named after it.
std::shared_ptr<Sprite> Load(const char* mood) {
    return ResLoad::LoadBundleAsset<Sprite>(mood + NameOf(DataHandler::instance->GetSelectedCharacter()), ".png", 1);
}

}  // namespace

std::shared_ptr<Sprite> RunnerPictures::Glad() {
    return Load("Sprites/Won_");
}

std::shared_ptr<Sprite> RunnerPictures::Dazed() {
    return Load("Sprites/Lost_");
}

std::shared_ptr<Sprite> RunnerPictures::Face() {
    return ResLoad::instance->GetImage(Faces[static_cast<size_t>(DataHandler::instance->GetSelectedCharacter())]);
}

}  // namespace game

/*
 * Gives screens the two shared instances and setters that accept a missing part; Panels and Data
 * don't check, so both instances must exist before.
 */
#include "game/ui/panels/ScreenTools.h"

#include "game/data/DataHandler.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

GUIPanels& ScreenTools::Panels() {
    return *GUIPanels::instance;
}

DataHandler& ScreenTools::Data() {
    return *DataHandler::instance;
}

void ScreenTools::Write(const Ref<Label>& label, std::string text) {
    if (label) label->text = std::move(text);
}

void ScreenTools::Show(Node* part, bool visible) {
    if (part) part->SetActive(visible);
}

}  // namespace game

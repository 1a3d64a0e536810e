/*
 * Wears a badge for the note it received last. The listener registers with the notification
 * system, which hands it fitting notes through ReceiveNotification; that keeps the note and builds
 * the badge anew from it. Taking the badge away forgets the note too, so that an equal one can be
 * shown later.
 */
#include "game/ui/notifications/NotificationListener.h"

#include "engine/ui/Label.h"
#include "game/app/EventArguments.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/foundation/tools/UiTools.h"
#include "game/resources/ResLoad.h"

namespace game {

void NotificationListener::OnCreate() {
    if (!targetObject) targetObject = Get<Rectangle>();
}

// The system may come to life after its listeners.
void NotificationListener::Register() {
    // Runs on enable and again on start. The system turns away a listener that it already has, so
    // the second call changes nothing then.
    if (NotificationSystem::instance) NotificationSystem::instance->registerNotificationListener(*this);
}

void NotificationListener::OnDisable() {
    if (NotificationSystem::instance) NotificationSystem::instance->removeNotificationListener(*this);
    if (destroyNotificationOnDisable) removeNotificationObject();
}

void NotificationListener::ReceiveNotification(const std::shared_ptr<NotificationRecord>& record) {
    if (!IsActiveAndEnabled()) return;
    // An equal note builds nothing anew, while a count that goes from "3" to "4" does.
    if (currentNotification && currentNotification->arg == record->arg && currentNotification->arg2 == record->arg2) return;
    currentNotification = record;
    CreateNotificationObject();
}

void NotificationListener::CreateNotificationObject() {
    // The old badge goes first, so a count of "0" leaves the button without one.
    if (notificationObject) SceneTools::Destroy(notificationObject.Get());
    notificationObject = {};
    const std::string content = currentNotification->arg2;
    LoadedImageId image = notificationImage != LoadedImageId::None ? notificationImage : LoadedImageId::GreenIndicator;
    if (notificationType == NotificationType::EXCLAMATION_MARK) return MakeBadge(image, "");
    if (notificationType != NotificationType::AVAILABLE_COUNT) return;
    if (content == "!") return MakeBadge(LoadedImageId::YellowIndicator, content);
    std::optional<int> count = ToNumber(content);
    if (!count) return;
    if (*count >= 1) return MakeBadge(image, content);
    // Without the flag the note is kept, and Content still answers "0".
    if (destroyNotificationOnClick) currentNotification = nullptr;
}

void NotificationListener::MakeBadge(LoadedImageId image, const std::string& text) {
    std::shared_ptr<Sprite> sprite = ResLoad::instance ? ResLoad::instance->GetLoadedImage(image) : nullptr;
    notificationObject =
        UiTools::addNotificationObject("Prefabs/GUI/NotificationObject", targetObject.Get(), TextAnchor::UpperRight, sprite);
    // A badge without text ends here and keeps the scale and label of its template.
    if (!notificationObject || text.empty()) return;
    notificationObject->SetLocalScale(notificationObject->LocalScale() + notificationScaleDiff);
    Node* first = notificationObject->Child(0);
    if (auto* label = first ? first->Get<Label>() : nullptr) label->text = text;
}

void NotificationListener::parentObjectClicked() {
    if (destroyNotificationOnClick && notificationObject) removeNotificationObject();
}

void NotificationListener::removeNotificationObject() {
    if (notificationObject) SceneTools::Destroy(notificationObject.Get());
    notificationObject = {};
    currentNotification = nullptr;
}

void NotificationListener::ShowBadge(bool visible) const {
    if (notificationObject) notificationObject->SetActive(visible);
}

}  // namespace game

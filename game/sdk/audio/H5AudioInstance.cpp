/*
 * Plays one sound through an AudioSource on the same node. Play, Stop, Pause and Seek pass
 * DoWhenReady, which runs them at once or keeps them in AcQueue until BindClip brings the clip;
 * volume and loop go straight to Do, as the source holds them without a clip.
 */
#include "game/sdk/audio/H5AudioInstance.h"

#include <utility>

#include "engine/scene/World.h"

namespace game {

H5AudioInstance* H5AudioInstance::CreateInstance(const std::string& url, Node* parent) {
    // Without a slash rfind gives npos, and npos + 1 is 0, so the whole address goes into the
    // name.
    auto* made = Node::Make("H5AudioInstance-" + url.substr(url.rfind('/') + 1), parent)->Add<H5AudioInstance>();
    made->AudioSource = made->node->Add<engine::AudioSource>();
    return made;
}

void H5AudioInstance::DoWhenReady(const H5AudioActionData& action) {
    if (IsReady())
        Do(action);
    else
        AcQueue.push_back(action);
}

void H5AudioInstance::Do(const H5AudioActionData& action) {
    switch (action.ActionType) {
        case H5AudioActionType::Play:
            if (_isPause) AudioSource->Resume();
            if (!_isPause || !IsPlaying()) AudioSource->Play();  // what has ended before the pause can't go on
            _isPause = false;
            break;
        case H5AudioActionType::Stop:
            AudioSource->Stop();
            _isPause = false;
            break;
        case H5AudioActionType::Pause:
            AudioSource->Pause();
            _isPause = true;
            break;
        case H5AudioActionType::Seek:
            // A queued Play, then Seek(30) goes on at 30; in the other order the Seek does nothing
            // and Play begins at the start.
            if (IsPlaying()) AudioSource->PlayFrom(action.Param);
            break;
        case H5AudioActionType::SetVolume:
            AudioSource->volume = action.Param;
            break;
        case H5AudioActionType::SetLoop:
            AudioSource->loop = action.Param != 0;
            break;
    }
}

void H5AudioInstance::ForgetToPlay() {
    std::erase_if(AcQueue, [](const H5AudioActionData& action) { return action.ActionType == H5AudioActionType::Play; });
}

void H5AudioInstance::BindClip(std::shared_ptr<AudioClip> clip) {
    AudioSource->clip = std::move(clip);
    // The clip has to be set by now, since Do plays it; the queue is emptied before its actions
    // run.
    for (const H5AudioActionData& action : std::exchange(AcQueue, {})) Do(action);
}

void H5AudioInstance::DestroyInstance() {
    Destroy(node);
}

}  // namespace game

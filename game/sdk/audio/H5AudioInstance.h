// H5AudioInstance: one sound of the web. What is asked of it before it has come happens, in order, as soon as it is there.
#pragma once

#include <deque>
#include <string>

#include "engine/audio/AudioSource.h"
#include "engine/core/Enum.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

ENGINE_ENUM(H5AudioActionType, int32_t, Play = 1, Stop, Pause, Seek, SetVolume, SetLoop)

struct H5AudioActionData {
    H5AudioActionType ActionType;
    float Param = 0;  // the place in seconds, the volume, or 1 to loop
};

class H5AudioInstance final : public Component {
public:
    static H5AudioInstance* CreateInstance(const std::string& url, Node* parent);

    Ref<engine::AudioSource> AudioSource;
    std::deque<H5AudioActionData> AcQueue;

    void Play() { DoWhenReady({H5AudioActionType::Play}); }  // goes on after a pause, else from the start
    void Stop() { DoWhenReady({H5AudioActionType::Stop}); }
    void Pause() { DoWhenReady({H5AudioActionType::Pause}); }
    void Seek(float seconds) { DoWhenReady({H5AudioActionType::Seek, seconds}); }  // only while it plays
    void SetVolume(float volume) { Do({H5AudioActionType::SetVolume, volume}); }
    void SetLoop(bool loop) { Do({H5AudioActionType::SetLoop, loop ? 1.0f : 0.0f}); }
    // It won't start to play by itself when it comes.
    void ForgetToPlay();

    bool IsReady() const { return AudioSource && AudioSource->clip; }
    bool IsPlaying() const { return AudioSource->IsPlaying(); }
    float GetVolume() const { return AudioSource->volume; }
    // Seconds; -1 until it is ready.
    float GetCurrentTime() const { return IsReady() ? AudioSource->PlayedTo() : -1; }
    float GetClipLength() const { return IsReady() ? AudioSource->clip->Length() : -1; }

    void BindClip(std::shared_ptr<AudioClip> clip);
    void DestroyInstance();

private:
    void DoWhenReady(const H5AudioActionData& action);
    void Do(const H5AudioActionData& action);

    bool _isPause = false;  // since it last played or stopped
};

}  // namespace game

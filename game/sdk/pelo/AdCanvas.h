// AdCanvas: a placeholder for an advertisement, or another screen of the second publisher that client events open and hide.
//
// It hides itself when it comes to life and keeps listening, so templates have it active. Its way out is the button at
// "Panel/AD/Close".
#pragma once

#include "engine/ui/Button.h"
#include "game/sdk/pelo/ClientEventDispatcher.h"

namespace game {

class AdCanvas : public Component, public IClientEventListener {
public:
    void OnCreate() override;
    void OnDestroy() override;
    void OnClientEventHandler(ClientEventId id, const JsonList& args) override;

protected:
    explicit AdCanvas(std::vector<ClientEventId> events) : events(std::move(events)) {}

    virtual Button& CloseButton() const;
    virtual void Show(const JsonList& /*args*/) { node->SetActive(true); }
    virtual void OnClickClose() { node->SetActive(false); }

private:
    const std::vector<ClientEventId> events;  // the first one opens it, the others hide it
};

// One that covers the whole game. The keys that close it do nothing below it, nor does anything else.
class CoveringAdCanvas : public AdCanvas {
public:
    void OnEnable() override;
    void OnUpdate() override;

protected:
    using AdCanvas::AdCanvas;
};

}  // namespace game

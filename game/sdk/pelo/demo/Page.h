// Page and BtnPage: the tabs of the demo's last panel. A button shows the page of its number and hides the others.
#pragma once

#include "engine/ui/Button.h"
#include "game/sdk/pelo/ClientEventDispatcher.h"

namespace game::PeloSDK {

class TabPart : public Component, public IClientEventListener {
public:
    int Index = 0;
    FIELDS(Index)

    void OnCreate() override { ClientEventDispatcher::Instance().AddListener(ClientEventId::ShowPagePanel, this); }
    void OnDestroy() override { ClientEventDispatcher::Instance().RemoveListener(ClientEventId::ShowPagePanel, this); }
    void OnClientEventHandler(ClientEventId, const JsonList& args) final { Show(!args.empty() && args[0] == JsonValue(Index)); }

protected:
    virtual void Show(bool isSelected) = 0;
};

class Page final : public TabPart {
public:
    void OnCreate() override {
        TabPart::OnCreate();
        node->SetActive(false);
    }

private:
    void Show(bool isSelected) override { node->SetActive(isSelected); }
};

class BtnPage final : public TabPart {
public:
    Ref<Node> ObjSelected;  // seen while its page is
    FIELDS_OF(TabPart, ObjSelected)

    void OnCreate() override {
        TabPart::OnCreate();
        Get<Button>()->onClick.Add(
            [this] { ClientEventDispatcher::Instance().DispatchEvent(ClientEventId::ShowPagePanel, {Index}); });
    }

private:
    void Show(bool isSelected) override { ObjSelected->SetActive(isSelected); }
};

}  // namespace game::PeloSDK

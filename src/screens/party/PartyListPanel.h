#pragma once

#include "screens/party/PartyPopup.h"
#include "ui/panels/base/TSBasePanel.h"

// Lets the player choose a party for whatever asks for one.
class PartyListPanel : public TSBasePanel {
    COMPONENT(PartyListPanel, TSBasePanel)

    struct UIData : PartyPopup::Terms {
        static constexpr UI_PANEL PANEL = UI_PANEL::PARTY_SELECT_PANEL;
        std::function<void(const std::vector<int>& party)> onConfirm;  // not when it is closed without
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void OnCreate() override;
    void OnClickConfirmBtn();

    Ref<PartyPopup> choice;
    Ref<Node> buttonClose;
    UIData uiData;
};

#pragma once

#include "screens/party/PartyPopup.h"
#include "ui/panels/base/TSBasePanel.h"

// Lets the player choose a party for whatever asks for one: PARTY_SELECT_PANEL, with a UIData.
class PartyListPanel : public TSBasePanel {
    COMPONENT(PartyListPanel, TSBasePanel)

    struct UIData : PartyPopup::Terms {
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

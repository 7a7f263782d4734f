#pragma once

#include "screens/party/PartyListPanel.h"

// The party of the capsule tower, as a popup. Heroes whom the floor does not admit are not on the list.
class CKPartyListPanel : public PartyListPanel {
    COMPONENT(CKPartyListPanel, PartyListPanel)
    void Init(UI_PANEL id, const Args& arguments) override;
};

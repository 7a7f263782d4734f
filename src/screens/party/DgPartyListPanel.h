#pragma once

#include "screens/party/PartyListPanel.h"

// The host of a scene in which the party stands about derives from this, and hears when its popup has changed it.
class PartyStage {
public:
    virtual ~PartyStage() = default;
    virtual void CreateCharacter() = 0;
};

// The party of the dungeon being played, as a popup. Gribble comes along anyway.
class DgPartyListPanel : public PartyListPanel {
    COMPONENT(DgPartyListPanel, PartyListPanel)
    void Init(UI_PANEL id, const Args& arguments) override;
    bool ActionAndroidBackButton() override;
};

#pragma once

#include "screens/lobbies/BossFightPanel.h"

// The screen over a fight in the capsule tower.
class CKMainPanel : public BossFightPanel {
    COMPONENT(CKMainPanel, BossFightPanel)

    void Init(UI_PANEL id, const Args& arguments) override;

protected:
    void Refresh() override;
};

#pragma once

#include "ui/panels/base/TSBasePanel.h"

class DonationForm;
class DonationGrp;

// A weapon is given to the guild. Arguments: the page that asks (Ref<DonationGrp>), the weapon.
class GuildDonationGroup : public TSBasePanel {
    COMPONENT(GuildDonationGroup, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void OnDisable() override;
    void OnClickDetailBtn();

    Ref<Node> buttonClose, buttonDetail;
    Ref<DonationForm> form;
    Lease<DonationGrp> parentPanel;
};

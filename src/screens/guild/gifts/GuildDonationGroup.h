/*
 * Declares the popup around DonationForm, opened with a page and a weapon. It holds the page by a
 * Lease, to be tested before use, because the page may go first.
 */
#pragma once

#include "ui/panels/base/TSBasePanel.h"

class DonationForm;
class DonationGrp;

// A weapon is given to the guild.
class GuildDonationGroup : public TSBasePanel {
    COMPONENT(GuildDonationGroup, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::GUILD_DONATION_PANEL;
        Ref<DonationGrp> page;  // that asks
        int weapon = 0;
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void OnDisable() override;
    void OnClickDetailBtn();

    Ref<Node> buttonClose, buttonDetail;
    Ref<DonationForm> form;
    Lease<DonationGrp> parentPanel;
};

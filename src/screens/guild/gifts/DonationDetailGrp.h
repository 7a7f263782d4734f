#pragma once

#include "engine/scene/Node.h"

class DonationForm;
class DonationGrp;
class Label;
class Sprite;

// A gift (DonationForm) without a popup, as a part of the page.
class DonationDetailGrp : public Component {
    COMPONENT(DonationDetailGrp, Component)

    void Init(const Ref<DonationGrp>& page, int weaponIdx);

private:
    void OnClickClose();

    Ref<Label> LBTitle;
    Ref<Node> GOCloseBtn, GOHolySeasonGrp;
    Ref<Sprite> SPHolySeasonBG, SPHolySeason;
    Ref<DonationForm> form;
    Lease<DonationGrp> donationGrp;
};

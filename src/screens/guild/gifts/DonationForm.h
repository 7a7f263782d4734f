#pragma once

#include "engine/scene/Node.h"
#include "net/operations/Guilds.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CGuildGold.h"
#include "ui/widgets/HeldStep.h"

class DonationGrp;
class Label;
class Slider;
class Sprite;
class WeaponTile;

// How many copies of a weapon to give to the guild, and what comes of it. The popup and the page itself show it.
class DonationForm : public Component {
    COMPONENT(DonationForm, Component)

    // `given` runs once the guild has them.
    void Init(const Ref<DonationGrp>& page, int weapon, Action given);
    int WeaponIdx() const { return weaponIdx; }

    bool namesWeapon = false;  // before the amount

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { held.End(); }

    void SetDonationValue(int value, bool isChangeEvent);
    void SetReward();
    void OnChangeDonationProgress();
    void OnClickWeaponCountBtn(bool isUp) { SetDonationValue(currentWeaponCount + (isUp ? 1 : -1), false); }
    void OnClickDonationBtn();
    void Give(const Ref<App::Net::GuildArmDonation::Req>& request);

    Ref<WeaponTile> tile;
    Ref<Slider> sliderDonation;
    Ref<Node> buttonPlus, buttonMinus, buttonDonation, GOCoverDesable;
    Ref<Sprite> signPlus, signMinus;
    Ref<Label> LBMax, LBNumMin, LBNumMax, LBDonationNum, LBGuildPointValue, LBSStoneValue, LBGuildCoinValue;

    Lease<DonationGrp> parentPanel;
    int weaponIdx = 0;
    TBL::Data::CGuildGold worth;  // of one copy
    int currentWeaponCount = 0, maxWeaponCount = 0;
    bool isClickEvent = false;  // the form itself moves the slider
    HeldStep held;
    Action onGiven;
};

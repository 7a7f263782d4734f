/*
 * Lets the player choose how many of one weapon to give and sends the gift. The slider and the
 * held buttons both end in SetDonationValue, which keeps the count, the texts and the preview of
 * the reward in step. Giving leads through a question to Give, and its answer is entered in the
 * player's data before the page and the owner hear of it. Init must come first, as it sets the
 * weapon, the limit and the callback.
 */
#include "screens/guild/gifts/DonationForm.h"

#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/Slider.h"
#include "model/social/GuildTreasury.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/guild/gifts/DonationGrp.h"
#include "screens/weapons/list/WeaponTile.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/panels/Panel.h"

DESCRIBE(DonationForm) {
    FIELD(tile, sliderDonation, buttonPlus, buttonMinus, signPlus, signMinus, buttonDonation, GOCoverDesable, LBMax,
          LBNumMin, LBNumMax);
    FIELD(LBDonationNum, LBGuildPointValue, LBSStoneValue, LBGuildCoinValue);
    OPTIONAL_FIELD(namesWeapon);
    CLICK(buttonDonation, OnClickDonationBtn);
}

using App::Net::GuildArmDonation;
using Global::Data::User;

void DonationForm::OnCreate() {
    sliderDonation->onChange.Add(On(this, &Self::OnChangeDonationProgress));
    for (const bool isUp : {true, false}) {
        const Ref<Node>& button = isUp ? buttonPlus : buttonMinus;
        Util::Clicks(button).Add(this, [this, isUp] { OnClickWeaponCountBtn(isUp); });
        // Both press and release are passed on; OnFrame turns the time in between into steps.
        Listener::Of(button)->onPress = {this, [this, isUp](const Ref<Node>&, bool on) { held.Press(isUp, on); }};
    }
}

void DonationForm::Init(const Ref<DonationGrp>& page, int weapon, Action given) {
    parentPanel = page;
    weaponIdx = weapon;
    onGiven = std::move(given);
    // A button still held for the former weapon must not go on counting for this one.
    held.End();
    worth = App::Data::WorthOfGift(weapon);
    maxWeaponCount = App::Data::GetWeaponMaxCount(weapon);

    const App::UI::WeaponLook look(weapon, App::UI::WeaponPlace::LIST);
    tile->Show(look);
    tile->ShowWorn(false);
    tile->ShowLevel(!look.isMax);
    LBMax->GetNode()->SetActive(look.isMax);
    LBNumMin->SetText("0");
    LBNumMax->SetText(Text::Of(maxWeaponCount));
    // The form opens with the whole stock chosen.
    SetDonationValue(maxWeaponCount, false);
}

void DonationForm::SetDonationValue(int value, bool isChangeEvent) {
    // A count out of range is ignored, not clamped, so callers that add steps must clamp first.
    if (value < 0 || value > maxWeaponCount) return;
    currentWeaponCount = value;
    if (!isChangeEvent) {
        // While the slider is set from here, its change event is ignored. Otherwise it would come
        // back through OnChangeDonationProgress, where rounding down could lose one.
        isClickEvent = true;
        sliderDonation->SetValue(maxWeaponCount > 0 ? static_cast<float>(value) / maxWeaponCount : 0);
        isClickEvent = false;
    }
    const std::string name = Table::Reader().Arms[weaponIdx].Name();
    LBDonationNum->SetText(namesWeapon ? Text::Format(Util::UIText("UI_GUILD_DONTAION_01"), name, value)
                                       : Text::Of(value));
    signMinus->grey = value == 0;
    signPlus->grey = value == maxWeaponCount;
    GOCoverDesable->SetActive(value < 1);
    SetReward();
}

void DonationForm::SetReward() {
    // At 15 points for one weapon, a count of 4 gives 60. Without a worth the reward is 0.
    const int points = worth ? worth.GuildGoldValue() * currentWeaponCount : 0;
    LBGuildPointValue->SetText(Text::Of(points) + Util::UIText(points == 1 ? "UI_GUILD_ONE_POINT" : "UI_GUILD_167"));
    LBGuildCoinValue->SetText(Text::Of(points));
    LBSStoneValue->SetText(Text::Of(worth ? worth.StoneValue() * currentWeaponCount : 0, "N0"));
    if (parentPanel) parentPanel->SetDonationProgress2(points);
}

void DonationForm::OnChangeDonationProgress() {
    // The fraction is cut off: 0.58 of 10 weapons gives 5, and the full count is reached only at
    // the very end.
    if (!isClickEvent) SetDonationValue(static_cast<int>(sliderDonation->Value() * maxWeaponCount), true);
}

void DonationForm::OnFrame() {
    // At 9 of 10, five steps become 10; unclamped, SetDonationValue would drop them all.
    if (const int steps = held.Due(Time::Delta()))
        SetDonationValue(std::clamp(currentWeaponCount + steps, 0, maxWeaponCount), false);
}

void DonationForm::OnClickDonationBtn() {
    if (currentWeaponCount < 1) return;
    // Weapon and count are fixed before the question is asked, so the gift matches its words even
    // if the form changes meanwhile.
    const auto request = Make<GuildArmDonation::Req>();
    request->armIdx = weaponIdx;
    request->count = currentWeaponCount;
    const std::string question =
        Text::Format(Util::UIText("UI_ETC_277"), Table::Reader().Arms[weaponIdx].Name(), currentWeaponCount);
    const Action give = [self = Lease(this), request] {
        if (self) self->Give(request);
    };
    Global::UI::Panel().ShowQuestion(question, give);
}

void DonationForm::Give(const Ref<GuildArmDonation::Req>& request) {
    // The page is held apart from the form, so it still hears of the gift when the form is gone.
    // Take depends on neither.
    const auto take = [self = Lease(this), page = parentPanel, request](const GuildArmDonation::Ack& ack) {
        App::Data::Take(*request, ack);
        if (page) page->OnGiven();
        if (self) self->onGiven();
    };
    Ask<GuildArmDonation>(request, take, {.covered = true});
}

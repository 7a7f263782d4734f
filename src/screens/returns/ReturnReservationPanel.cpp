/*
 * Lets the player plan a return that runs by itself: a slider with plus and minus picks the stage,
 * map cards pick where play goes on, and a confirming tap stores the plan in the user model. The
 * stage controls meet in SetStageValue, which checks the limits and then brings label, price and
 * slider into line. SetData reads the model anew, with a full reset on opening and without one on
 * later refreshes. Because the battle continues while the panel is open, the limits are worked out
 * at each use and OnFrame keeps the stage within them.
 */
#include "screens/returns/ReturnReservationPanel.h"

#include "battle/managers/Battle.h"
#include "core/enums/STORY_MAP.h"
#include "core/links/Refusal.h"
#include "core/pools/GlobalPool.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/system/Prefs.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/Slider.h"
#include "model/rules/DoublingPrice.h"
#include "model/rules/ReturnRules.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "screens/map/MapEntry.h"
#include "screens/returns/ReturnReservationPanelMapGroup.h"
#include "screens/returns/ReturnTerms.h"
#include "tables/rows/CMapData.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/helpers/StartStage.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE(ReturnReservationPanel) {
    FIELD(mapItemGroup, mainGroup, groupSale, groupSaleIcon, disableGroup, expBonusGroup, expBonusTweenGroup,
          labelOriginPrice, labelSalePrice, labelDiaCost, labelExpBonus, buttonReservation, buttonBonusReservation,
          labelTicket, labelFuel, expTicketIcons, buttonGroup, warpGroup, dragonFoodGroup, dragonFoodAssetGrp,
          labelDragonFoodAsset, buttonUseDragon, buttonSetUseDragon, iconCheckUseDragon);
    FIELD(GOCloseBtn, GOReservationStageBarBG, GOPlusBtn, GOMinusBtn, signPlus, signMinus, LBReservationStageCount,
          LBNowStageCount, LBRewardCostInfo, LBBonusRewardCostInfo);
    METHOD(OnClickWeaponCountBtn);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(buttonUseDragon, OnClickButtonUseDragon);
}

namespace {

using App::Enum::ASSET;
using App::Enum::STORY_MAP;
using Global::Data::User;
using ReturnTerms::Grouped;
using ReturnTerms::HasWayToGo;
using ReturnTerms::LastToPlan;
using State = UIButtonSet::ButtonState;

// Coupons needed to light the first, second and third icon: with 5 coupons the first two show,
// with 7 or more all three.
constexpr int COUPONS_FOR_ICON[] = {1, 4, 7};

// The map's id is part of the key, so each map remembers its own last planned stage.
std::string StageKey() {
    return Text::Format("LATEST_RETURN_SCHEDULED_STAGE_MAP_{0}", User().CurrentPlayingMapId());
}

const BigInteger& Owned(ASSET asset) {
    return User().Assets()[asset]->Value();
}

}  // namespace

void ReturnReservationPanel::OnCreate() {
    GOReservationStageBarBG->onChange.Add(On(this, &ReturnReservationPanel::OnChange));
    mapItemGroup->onChosen = On(this, &ReturnReservationPanel::Refresh);
    Util::Clicks(buttonReservation).Add(this, [this] {
        if (buttonReservation->Get<UIButtonSet>()->GetState() == State::Enabled) OnClickReservation(false);
    });
    Util::Clicks(buttonBonusReservation).Add(this, [this] {
        // Doubling has its own bar, the overlay set by SetReservationBtn, because it depends on
        // diamonds as well as on a stage being left to plan.
        if (!disableGroup->IsActive()) OnClickReservation(true);
    });
    for (const bool isUp : {true, false}) {
        const Ref<Node>& button = isUp ? GOPlusBtn : GOMinusBtn;
        Util::Clicks(button).Add(this, [this, isUp] { OnClickWeaponCountBtn(isUp); });
        // A click moves the stage by one; holding is passed to held, whose steps OnFrame adds
        // frame by frame.
        Listener::Of(button)->onPress = {this, [this, isUp](const Ref<Node>&, bool on) { held.Press(isUp, on); }};
    }
}

void ReturnReservationPanel::Init(UI_PANEL id, const Args& arguments) {
    // A hold left from an earlier opening must not go on moving the stage.
    held.End();
    // The cards come first because SetData asks the group for its focused map, which is 0 until
    // the group's first Init.
    mapItemGroup->Init();
    SetData(false);
    UpdateWarpState();
    // The bonus tweens wait at their start while the panel opens; OpenAniEndEvent sets them off.
    for (const Ref<Tween>& tween : expBonusTweenGroup->GetAll<Tween>()) tween->ResetToBeginning();
    TSBasePanel::Init(id, arguments);
}

void ReturnReservationPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    if (!expBonusGroup->IsActive()) return;
    for (const Ref<Tween>& tween : expBonusTweenGroup->GetAll<Tween>()) tween->Restart();
}

void ReturnReservationPanel::UpdateWarpState() {
    warpGroup->SetActive(ReturnTerms::IsWarping());
    buttonGroup->SetActive(!warpGroup->IsActive());
    Refresh();
}

void ReturnReservationPanel::Refresh() {
    SetData(true);
}

void ReturnReservationPanel::SetData(bool isRefresh) {
    // FirstStage reads nowStage, so this must be fresh before the slider and buttons are worked
    // out below.
    nowStage = User().NowMax();
    if (!isRefresh) {
        reservationStage = LastToPlan();
        MoveSlider(1);
        // A stored stage replaces the default only while it is still ahead. With 120 cleared, a
        // stored 90 is ignored; with a limit of 299, a stored 350 becomes 299, since SetStageValue
        // would turn down the larger number.
        if (const int stored = Prefs::GetInt(StageKey()); stored > nowStage)
            SetStageValue(std::min(stored, LastToPlan()), false);
        // SetStageValue may have been skipped or have turned its value down, so the label is
        // written here in either case.
        LBReservationStageCount->SetText(std::to_string(reservationStage));
        dragonFood = 0;
    }
    labelTicket->SetText(Grouped(Owned(ASSET::REBORN_TICKET)));
    labelFuel->SetText(MapEntry::Fuel());
    labelDragonFoodAsset->SetText(Grouped(Owned(ASSET::DRAGON_FOOD_1)));
    LBNowStageCount->SetText(std::to_string(nowStage));
    SetReservationBtn();
    SetExpBonusItemsGroup();

    const bool hasRider = User().CharacterInven().Contains(Global::Pool::GetBramwickIndex());
    dragonFoodAssetGrp->SetActive(hasRider);
    dragonFoodGroup->SetActive(hasRider);
    if (hasRider) SetUseDragonInfo();
    buttonGroup->SetLocalPosition({hasRider ? 112.f : 0.f, -212, 0});
}

// Where the slider begins: no return is planned for a stage that the party has passed.
int ReturnReservationPanel::FirstStage() const {
    // With 120 cleared, Stage() at 125 and a minimum of 100, the slider begins at 125.
    return std::max({nowStage, User().Stage(), Global::Notifier().RebornMinStage()});
}

// A value outside the limits is dropped, not cut to the nearest one. The lower limit here is only
// the general minimum; a stage below FirstStage passes and is lifted by the next OnFrame.
// isChangeEvent says that the slider is the source, which is then left where the player has
// dragged it.
void ReturnReservationPanel::SetStageValue(int stageValue, bool isChangeEvent) {
    if (stageValue < Global::Notifier().RebornMinStage() || stageValue > LastToPlan()) return;
    reservationStage = stageValue;
    LBReservationStageCount->SetText(std::to_string(stageValue));
    SetReservationBtn();
    const int range = LastToPlan() - FirstStage();
    // From 100 to 300, stage 150 gives a share of 0.25. Without a range the slider rests at its
    // end, which also avoids dividing by zero.
    if (!isChangeEvent) MoveSlider(range > 0 ? static_cast<float>(stageValue - FirstStage()) / range : 1);
}

// The stage must not be read back from the share: cut off, that is often one less.
void ReturnReservationPanel::MoveSlider(float share) {
    // While the flag is up, OnChange returns at once, so a move made by code does not set the
    // stage a second time.
    isClickEvent = true;
    GOReservationStageBarBG->SetValue(share);
    isClickEvent = false;
}

void ReturnReservationPanel::OnChange() {
    if (isClickEvent) return;
    const int range = LastToPlan() - FirstStage();
    // The fraction is cut off: from 100 to 300, a value of 0.333 gives 66.6 and so stage 166.
    if (range > 0) SetStageValue(FirstStage() + static_cast<int>(GOReservationStageBarBG->Value() * range), true);
    SetReservationBtn();
}

// The party fights on meanwhile.
void ReturnReservationPanel::OnFrame() {
    // Even with no button held, a plan for 130 becomes 131 once the party stands there. The inner
    // max keeps the upper bound from falling below the lower one, which std::clamp does not allow.
    const int wanted = reservationStage + held.Due(Time::Delta()), first = FirstStage();
    const int stage = std::clamp(wanted, first, std::max(first, LastToPlan()));
    if (stage != reservationStage) SetStageValue(stage, false);
}

void ReturnReservationPanel::SetReservationBtn() {
    signMinus->grey = reservationStage <= FirstStage();
    signPlus->grey = reservationStage >= LastToPlan();
    // The price of doubling follows from the planned stage's karma before any coupon, so it has to
    // be worked out again whenever the stage changes.
    const BigInteger karma = Global::Manager::Battle().Now()->RebornReward(reservationStage, false);
    const App::Data::DoublingPrice price = App::Data::PriceOfDoubling(karma, User().CurrentPlayingMapId());
    groupSale->SetActive(price.onSale != 0);
    groupSaleIcon->SetActive(price.onSale != 0);
    // Kept so that OnClickReservation books the price that was on display.
    shownPrice = price.Now();
    labelDiaCost->GetNode()->SetActive(price.onSale == 0);
    labelDiaCost->SetText(std::to_string(price.usual));
    labelOriginPrice->SetText(Grouped(price.usual));
    labelSalePrice->SetText(Grouped(price.onSale));

    // The factor applies once, however many coupons are usable; the bonus line then doubles the
    // result.
    const BigInteger withCoupon = karma * (ReturnTerms::UsableCoupons() > 0 ? App::Data::COUPON_FACTOR : 1);
    LBRewardCostInfo->SetText(" + " + ReturnTerms::Short(withCoupon));
    LBBonusRewardCostInfo->SetText(" + " + ReturnTerms::Short(withCoupon * 2));

    const bool hasWayToGo = HasWayToGo();
    buttonReservation->Get<UIButtonSet>()->SetData(hasWayToGo ? State::Enabled : State::Disabled);
    // A lack of diamonds bars only the doubled plan.
    disableGroup->SetActive(!hasWayToGo || Owned(ASSET::DIAMOND) < price.Now());
}

void ReturnReservationPanel::SetExpBonusItemsGroup() {
    const int coupons = ReturnTerms::UsableCoupons();
    expBonusGroup->SetActive(coupons > 0);
    for (size_t i = 0; i < std::size(COUPONS_FOR_ICON); ++i)
        expTicketIcons.at(i)->SetActive(coupons >= COUPONS_FOR_ICON[i]);
    labelExpBonus->SetText(Text::Format(Util::UIText("UI_KARMA_TEN_TIMES_TEXT"), coupons));
    // The tween serves here as a store of two resting places: the group jumps to its end when the
    // bonus row needs room and to its start otherwise, without playing.
    const Ref<MoveTween> room = mainGroup->Get<MoveTween>();
    mainGroup->SetLocalPosition(coupons > 0 ? room->to : room->from);
}

// Head start and planet exclude each other: whichever is tapped last counts.
void ReturnReservationPanel::SetUseDragonInfo() {
    // Where the focused map bars a head start, the button shows the terms of the story map
    // instead, and a head start chosen earlier is dropped.
    const bool canFlyThere = !GameStatUtil::WhyNoStartStage(mapItemGroup->FocusedMapId(), true);
    GameStatUtil::ShowPlannedStartStage(*buttonSetUseDragon, canFlyThere ? mapItemGroup->FocusedMapId() : STORY_MAP);
    if (!canFlyThere || buttonSetUseDragon->GetState() != State::Enabled) dragonFood = 0;
    iconCheckUseDragon->SetActive(dragonFood > 0);
}

void ReturnReservationPanel::OnClickButtonUseDragon() {
    if (buttonSetUseDragon->GetState() != State::Enabled) return;
    // Choose leads through onChosen to Refresh, so the button is up to date before the toggle
    // below. dragonFood was cleared when the barred map came into focus, so that toggle switches
    // it on.
    if (GameStatUtil::WhyNoStartStage(mapItemGroup->FocusedMapId(), true)) {
        mapItemGroup->Choose(STORY_MAP);
        Global::UI::Panel().ShowToast(
            Text::Format(Util::UIText("UI_HEAD_START_ROAD"), Table::Reader().MapData[STORY_MAP].Name()));
    }
    dragonFood = dragonFood > 0 ? 0 : static_cast<int>(ASSET::DRAGON_FOOD_1);
    iconCheckUseDragon->SetActive(dragonFood > 0);
}

void ReturnReservationPanel::OnClickReservation(bool isBonus) {
    // A second tap while the panel closes must not book again.
    if (IsClosing()) return;
    if (!HasWayToGo()) Core::Refuse(Util::UIText("UI_HOME_PLAN_AT_BEST"));
    // The party may have passed the chosen stage by now; the panel then returns to its opening
    // values and nothing is booked. A stage equal to the current one still counts.
    if (!HasWayToGo() || reservationStage < User().Stage()) return SetData(false);

    // The model takes the plan before the main and menu panels are told to update; each of them is
    // told only if it is found.
    User().SetReturnReservation(reservationStage, mapItemGroup->FocusedMapId(), isBonus, shownPrice);
    User().SetDragonInScheduledReturnInfo(dragonFood > 0);
    App::UI::Panel& panels = Global::UI::Panel();
    if (auto* main = panels.As<App::UI::IMainPanel>(UI_PANEL::MAIN_PANEL)) main->SetScheduledReturnInfo();
    if (auto* menu = panels.As<App::Game::SideMenuScreen>(UI_PANEL::OPEN_MENU_PANEL)) menu->ResetReturnButton();
    EndPanel();
    Prefs::SetInt(StageKey(), reservationStage);
}

/*
 * Runs the day's attendance page: it shows the presents, spins the reels anew and hands the
 * presents over. The page and its window share one `attendInfo`; answers are written into it, and
 * the SetXxx methods redraw from it. A draw goes from Draw through PlaySlot to FinishSlotAni,
 * which counts `turning` down to 0. Taking goes from OnClickRewardGet through ShowTaken to
 * SetAttendList, which swaps the reels for the list of days.
 */
#include "screens/events/attendance/OneDayEventGrp.h"

#include "core/settings/GameOption.h"
#include "engine/audio/Sound.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Arranger.h"
#include "model/rules/AdRolls.h"
#include "model/rules/EventGifts.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/chances/CommonPercentInfoPanel.h"
#include "screens/common/WatchVideo.h"
#include "screens/events/EventPanel.h"
#include "screens/events/attendance/DayPresents.h"
#include "screens/events/attendance/OneDayInfoPanel.h"
#include "screens/events/attendance/SlotMachineItem.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"
#include "ui/widgets/Rows.h"

DESCRIBE(OneDayEventGrp) {
    FIELD(gridReward, gridSlot, labelRewardResetCost, goResetDisAble, buttonResetAble, goGetDisAble, buttonGet,
          buttonPercent, goList, goSlot, goBubble, goBefore, goAfter, goEventRewardPanelList, goEventRewardTextList,
          buttonAds, objAdsDisable, labelAdsCount);
    CLICK(buttonResetAble, OnClickRewardResetBtn);
    CLICK(buttonAds, OnClickADRollBtn);
    CLICK(buttonPercent, OnClickRewardPercent);
    CLICK(buttonGet, OnClickRewardGet);
    METHOD(RefreshGrp, CloseEvent);
}

using App::Enum::ASSET;
using App::Net::AttendJoin;
using App::Net::AttendReset;
using App::Net::EventJoin;
using Global::Data::User;

namespace {

constexpr int LOOPS[] = {5, 6, 7};  // of each reel, so that they stop from left to right

}  // namespace

void OneDayEventGrp::OnCreate() {
    slots =
        Rows<SlotMachineItem>(gridSlot->GetNode(), Template::Find("UI/CapsuleKingdom/CKSlotItem2"), std::size(LOOPS));
    for (size_t i = 0; i < slots.size(); ++i) {
        slots[i]->SetColor(static_cast<int>(i));
        slots[i]->slotPlayCount = LOOPS[i];
        // All reels report to the same method, which counts them and does not ask which one
        // stopped.
        slots[i]->AniFinish = On(this, &OneDayEventGrp::FinishSlotAni);
    }
}

void OneDayEventGrp::Init(const Ref<EventJoin::Attend>& info) {
    // A spin still running is ended first, with its sound and busy panel, before the reels are set
    // to new numbers.
    CloseEvent();
    MAX_AD_ROLL_COUNT = Table::ConstInt("LuckyMan_ADRoll_Count");
    attendInfo = info;
    SetPanel();
    SetData();
}

void OneDayEventGrp::SetAttendEventNotify(bool isReward) {
    if (isReward) App::Data::NoteAttended();
    Global::UI::Panel().NotifyUI(App::Enum::UI_NOTIFY::EVENT);
}

void OneDayEventGrp::SetPanel() {
    goSlot->SetActive(!IsTaken());
    goList->SetActive(IsTaken());
    goBefore->SetActive(!IsTaken());
    goAfter->SetActive(IsTaken());
    const auto days = goList->Get<OneDayInfoPanel>();
    if (IsTaken()) days->Init(attendInfo);
    // Needed in both states, since the bubble also stands beside the reels; the list itself is
    // filled only once the presents are taken.
    days->SetBubble(attendInfo->group);
    goBubble->Get<Tween>()->Restart();
}

void OneDayEventGrp::SetData() {
    attendRewards = DayPresents::Of(attendInfo->group, attendInfo->dayNum);
    DayPresents::Show(attendRewards, goEventRewardPanelList);
    for (size_t i = 0; i < goEventRewardTextList.size(); ++i)
        goEventRewardTextList[i]->SetActive(i < attendRewards.size());
    gridReward->Reposition();
    SetSlot();
    SetSlotBtn();
    SetAdsBtn();
    goGetDisAble->SetActive(IsTaken());
}

void OneDayEventGrp::SetSlot() {
    // A reel without a number rests on 1, as the reels have no 0.
    for (size_t i = 0; i < slots.size(); ++i)
        slots[i]->SetSlotNum(i < attendInfo->rewards.size() ? attendInfo->rewards[i] : 1);
}

void OneDayEventGrp::SetSlotBtn() {
    const int price = App::Data::PriceOfPresents(attendInfo->reset);
    labelRewardResetCost->SetText(Text::Of(price));
    // More than a picture: OnClickRewardResetBtn reads this node to decide whether a click counts,
    // so it must be refreshed when the diamonds change. UpdateAsset does that.
    goResetDisAble->SetActive(IsTaken() || !User().Assets()[ASSET::DIAMOND]->CheckCost(price));
}

void OneDayEventGrp::SetAdsBtn() {
    const auto rolls = App::Data::AdRolls(App::Data::ATTEND_AD_ROLLS, MAX_AD_ROLL_COUNT);
    // Without a record of rolls none are left: the label reads 0/5 for a maximum of 5, and the
    // button is off.
    const int left = rolls ? rolls->count : 0;
    labelAdsCount->SetText(Text::Format("{0}/{1}", left, MAX_AD_ROLL_COUNT));
    objAdsDisable->SetActive(left <= 0);
}

void OneDayEventGrp::UpdateAsset(ASSET type) {
    if (type == ASSET::DIAMOND) SetSlotBtn();
}

void OneDayEventGrp::OnClickRewardResetBtn() {
    if (!goResetDisAble->IsActive()) Draw(false);
}

void OneDayEventGrp::OnClickADRollBtn() {
    if (objAdsDisable->IsActive()) return;
    WatchVideo(App::Enum::ADS_ZONE::ATTEND, {this, [this] { Draw(true); }});
}

void OneDayEventGrp::Draw(bool useAds) {
    const auto request = Make<AttendReset::Req>();
    request->useAds = useAds;
    // The user's data takes the answer even if this page is gone by then. It comes first because
    // the price check and the ad count below read that data.
    const auto take = [self = Lease(this)](const AttendReset::Ack& ack) {
        App::Data::Take(ack);
        if (!self || !ack.attend) return;
        *self->attendInfo = *ack.attend;  // the window shows it again after another page
        self->SetSlotBtn();
        self->SetAdsBtn();
        // On a hidden page OnDisable has already run, so nothing there would end the spin early
        // and its busy panel would lie over another page.
        if (self->GetNode()->IsActiveInHierarchy()) self->PlaySlot();
    };
    Ask<AttendReset>(request, take, {.busySign = true});
}

// The busy panel lies over it all until the last reel stands.
void OneDayEventGrp::PlaySlot() {
    // With two numbers for three reels only the first two turn, and `turning` is 2. Counting all
    // three would leave the busy panel waiting for a reel that never stops.
    const size_t reels = std::min(slots.size(), attendInfo->rewards.size());
    for (size_t i = 0; i < reels; ++i) {
        slots[i]->stopPos = attendInfo->rewards[i];
        slots[i]->PlaySlot();
    }
    turning = static_cast<int>(reels);
    if (turning == 0) return;
    Global::UI::Panel().ShowSmallConnectingPanel();
    if (GameOption::EffectSound()) gridSlot->GetNode()->Get<Sound>()->Play();
}

void OneDayEventGrp::FinishSlotAni() {
    // With three reels the first two calls leave 2 and 1 and return; the third reaches 0 and
    // clears up. A call at 0 is ignored, so the busy panel is not ended twice.
    if (turning == 0 || --turning > 0) return;
    gridSlot->GetNode()->Get<Sound>()->Stop();
    Global::UI::Panel().EndSmallConnectingPanel();
}

void OneDayEventGrp::CloseEvent() {
    if (turning == 0) return;
    for (const Ref<SlotMachineItem>& slot : slots) slot->StopSlot();
    // However many reels were left, the next call now counts as the last one and clears up.
    turning = 1;
    FinishSlotAni();
}

void OneDayEventGrp::OnDisable() {
    CloseEvent();
}

void OneDayEventGrp::OnClickRewardPercent() {
    using Chances = CommonPercentInfoPanel;
    if (!IsTaken())
        Global::UI::Panel().ShowPanel(Chances::Opening{.type = Chances::RATE_INFO_TYPE::ATTEND, .attend = attendInfo});
}

void OneDayEventGrp::OnClickRewardGet() {
    if (IsTaken()) return;
    const auto take = [self = Lease(this)](const AttendJoin::Ack& ack) {
        App::Data::Take(ack);
        // Static, and called before the check of `self`, so the notice goes out even when the page
        // is gone.
        SetAttendEventNotify(true);
        if (self) self->ShowTaken(ack.rewards);
    };
    Ask<AttendJoin>(Make<AttendJoin::Req>(), take, {.covered = true});
}

void OneDayEventGrp::ShowTaken(const App::Net::RewardList& rewards) {
    // Marked here without waiting for new data, so that SetData shuts the buttons at once. The
    // reels stay in view behind the rewards until that window is closed.
    attendInfo->isReward = 1;
    SetData();
    const Action closed = [self = Lease(this)] {
        if (self) self->SetAttendList();
    };
    Global::UI::Panel().ShowPanel(App::UI::RewardsOpening{.rewards = {rewards}, .onClose = closed});
}

void OneDayEventGrp::SetAttendList() {
    SetPanel();
    const auto window = GetNode()->GetAbove<EventPanel>();
    if (!window->IsShown()) return;
    window->SetNoti(EventPanel::OneDayEvent, true);
    window->RefreshJoinGet(false);
}

/*
 * Shows the lucky coins of the player, or tosses one and lets the player keep the boost or pay for
 * another toss. Which of the two is on is read from whether `objPlayCoins` is active. A toss goes
 * from Toss to BeginSpin, then OnFrame ends the spin and counts the time down; at 0 OnClickChoose
 * confirms the boost by itself. `toss` holds the last answer, and `retries` sets the next price.
 */
#include "screens/events/coins/MainLuckyCoinPanel.h"

#include "battle/managers/Battle.h"
#include "battle/mode/GameMode.h"
#include "battle/units/GameUnit.h"
#include "core/enums/SHOP_EVENT.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Progress.h"
#include "model/rules/EventGifts.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "net/operations/Progress.h"
#include "screens/chances/CommonPercentInfoPanel.h"
#include "screens/chances/LuckyCoinRows.h"
#include "screens/main/MainPanel.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

DESCRIBE_RECORD(MainLuckyCoinPanel::Coin) {
    FIELD(go, objLight, objBuff, objReady, objLocked, iconCoin, labelOrder, labelBuff, labelValue, labelLocked);
}

DESCRIBE(MainLuckyCoinPanel) {
    FIELD(buttonClose, objShowCoins, objPlayCoins, buttonRetry, objRetryDisable, buttonChoose, buttonPercent, coins,
          iconToss, labelTossBuff, labelTossValue, labelTimer, labelRetryCost, progressTimer);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonRetry, OnClickRetry);
    CLICK(buttonChoose, OnClickChoose);
    CLICK(buttonPercent, OnClickPercent);
}

using namespace App::Net;
using App::Enum::ASSET;
using Global::Data::User;
using Util::UIText;

namespace {

enum TossTweens { TURNING = 1, FALLING = 2 };  // groups
constexpr float SECONDS_OF_A_TOSS = 1;

LuckyBoost BoostOf(int passiveId) {
    const auto passive = Table::Reader().Passive.Find(passiveId);
    // An id that the table lacks gives an empty LuckyBoost instead of an error.
    return passive ? LuckyBoostOf(passive) : LuckyBoost();
}

// The main screen, the battle and the day's quests learn of a boost that was chosen.
void Spread() {
    User().ModifyStats();
    App::UI::Panel& panels = Global::UI::Panel();
    if (auto* main = panels.As<MainPanel>(App::Enum::UI_PANEL::MAIN_PANEL)) {
        main->SetGameBuffData(true, false);
        main->SetLuckyCoinData();
    }
    for (const auto& hero : Global::Manager::Battle().Now()->UnitsOf(App::Enum::UNIT_GROUP::PLAYER))
        hero->PlayLuckyCoinFx();
    panels.RequestDailyQuests();
}

}  // namespace

// `place` counts from 0, the level table and the label from 1. With two boosts on record places 0
// and 1 are tossed, and place 2 is ready or locked by party level. Just one of the three states
// shows, and a tossed coin is never shown as locked.
void MainLuckyCoinPanel::Coin::SetData(int place) const {
    const auto record = User().GetLuckyCoin();
    const bool isTossed = record && place < std::ssize(record->passiveIdList);
    const int level = LuckyCoinLevel(User().CurrentPlayingMapId(), place + 1);
    const bool isOpen = User().PartyLv() >= level;
    labelOrder->SetText(Text::Format(UIText("UI_ChancePopup_LuckyCoinOrder"), place + 1));
    iconCoin->SetSpriteName(isTossed ? "icon_luckycoin_03" : "icon_luckycoin_05");
    objLight->SetActive(isTossed);
    objBuff->SetActive(isTossed);
    objReady->SetActive(!isTossed && isOpen);
    objLocked->SetActive(!isTossed && !isOpen);
    labelLocked->SetText(Text::Format(UIText("UI_PARTY_LV_NEED_TEXT"), level));
    // The check of `isTossed` also guards the index, as the list ends before a place not yet
    // tossed.
    const LuckyBoost boost = isTossed ? BoostOf(record->passiveIdList[place]) : LuckyBoost();
    labelBuff->SetText(boost.name);
    labelValue->SetText(boost.value);
}

void MainLuckyCoinPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const bool isToss = data.Get<Opening>(0, {}).isToss;
    objShowCoins->SetActive(!isToss);
    objPlayCoins->SetActive(isToss);
    // Must follow the two lines above, because Reload asks `objPlayCoins` which view to fill.
    Reload();
}

// When the answer to a toss was lost, another boost may lie there than the one shown.
void MainLuckyCoinPanel::Reload() {
    toss = nullptr;
    secondsOfSpin = 0;
    retries = 0;
    objPlayCoins->IsActive() ? Toss(false) : ShowCoins();
}

void MainLuckyCoinPanel::ShowCoins() {
    for (int i = 0; i < std::ssize(coins); ++i) {
        // Places beyond the user's number of slots are hidden, though still filled.
        coins[i].go->SetActive(i < User().CurrentLuckyCoinSlotNums);
        coins[i].SetData(i);
    }
}

// The first toss costs nothing. The timer stands still until the coin has come down.
void MainLuckyCoinPanel::Toss(bool retry) {
    const auto request = Make<UseLuckyCoin::Req>();
    request->retry = retry;
    const auto take = [self = Lease(this), retry](const UseLuckyCoin::Ack& ack) {
        App::Data::Take(ack);
        if (!self) return;
        // Kept because ShowToss reads the boost only after the spin, long after this call has
        // returned.
        self->toss = Ref(&ack);
        // Adds 1 for a paid toss and 0 for the first one, and only when the toss was granted;
        // BeginSpin then shows the next price.
        self->retries += retry;
        self->BeginSpin();
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        ShowRefusal(result);
        // A refused retry brings back the boost whose texts were cleared below. If the first toss
        // is refused there is nothing to choose, and the panel closes.
        if (self) self->toss ? self->ShowToss() : self->EndPanel();
    };
    // Every toss, paid or not, begins with the full time.
    secondsLeft = Table::Const("LuckySelTimer");
    labelTossBuff->SetText("");
    labelTossValue->SetText("");
    ShowTimer();
    ShowRetryPrice();
    Ask<UseLuckyCoin>(request, take, refused, {.covered = true, .gate = &asking});
}

void MainLuckyCoinPanel::BeginSpin() {
    secondsOfSpin = SECONDS_OF_A_TOSS;
    GameOption::PlayEffect(Audio::Clip("Sound/coin"));
    ShowRetryPrice();
    Tween::PlayGroup(iconToss->GetNode(), TURNING);
    Tween::PlayGroup(iconToss->GetNode(), FALLING);
}

void MainLuckyCoinPanel::EndSpin() {
    secondsOfSpin = 0;
    // The turning is put to its end and switched off, so the coin lies still even when the spin is
    // cut short.
    for (const Ref<Tween>& turning : Tween::OfGroup(iconToss->GetNode(), TURNING)) {
        turning->ResetToEnd();
        turning->SetEnabled(false);
    }
    ShowToss();
}

void MainLuckyCoinPanel::ShowToss() {
    GameOption::PlayEffect(Audio::Clip("Sound/star"));
    // The newest boost is the last in the list. Needs `toss` to be set.
    const LuckyBoost boost = BoostOf(toss->luckyCoin->passiveIdList.back());
    labelTossBuff->SetText(boost.name);
    labelTossValue->SetText(boost.value);
}

int MainLuckyCoinPanel::RetryPrice() const {
    // With a default of 10, 5 added and a maximum of 20, the retries cost 10, 15, 20 and then 20
    // again.
    const int price = std::min(Table::ConstInt("LuckyCostDefault") + retries * Table::ConstInt("LuckyCostAdded"),
                               Table::ConstInt("LuckyCostMax"));
    const auto& events = Global::Events();
    const int onSale =
        events ? events->GetLuckyCoinPrice(App::Enum::SHOP_EVENT::EVENT_LUCKY_COIN, 0, price) : EventMap::None;
    // Only a negative answer means no sale; 0 is a real price and makes the retry free.
    return onSale < 0 ? price : onSale;
}

void MainLuckyCoinPanel::ShowRetryPrice() {
    const int price = RetryPrice();
    labelRetryCost->SetText(price == 0 ? UIText("UI_NICK_NAME_TEXT_02") : Text::Of(price));
    objRetryDisable->SetActive(!User().Assets()[ASSET::DIAMOND]->CheckCost(price));
}

void MainLuckyCoinPanel::UpdateAsset(ASSET type) {
    if (type == ASSET::DIAMOND) ShowRetryPrice();
}

void MainLuckyCoinPanel::ShowTimer() {
    // Rounded up, so 4.2 seconds read as 5 and 0 appears only when the time is over.
    labelTimer->SetText(Text::Format(UIText("UI_LUCKY_COIN_TEXT_01"), static_cast<int>(std::ceil(secondsLeft))));
    progressTimer->SetValue(secondsLeft / Table::Const("LuckySelTimer"));
}

void MainLuckyCoinPanel::OnFrame() {
    const auto passed = static_cast<float>(Time::Delta());
    // EndSpin sets the seconds back to 0, so the first test fails from then on and the spin ends
    // once.
    if (secondsOfSpin > 0 && (secondsOfSpin -= passed) <= 0) EndSpin();
    // The time also stands still while the player reads the chances.
    if (!IsChoosing() || Global::UI::Panel().IsOpen(UI_PANEL::RATE_INFO_PANEL)) return;
    // Held at 0 so that the test for equality below is met: 0.01 left and 0.02 passed give 0, not
    // -0.01.
    secondsLeft = std::max(0.f, secondsLeft - passed);
    ShowTimer();
    ShowRetryPrice();  // a sale may end meanwhile
    if (secondsLeft == 0) OnClickChoose();
}

void MainLuckyCoinPanel::OnClickRetry() {
    // The node that greys the button out is also the test for enough diamonds.
    if (IsChoosing() && !objRetryDisable->IsActive()) Toss(true);
}

// A coin that is refused waits on the main screen, with the same toss.
void MainLuckyCoinPanel::OnClickChoose() {
    if (!IsChoosing()) return;
    const auto take = [self = Lease(this)](const ConfirmLuckyCoin::Ack& ack) {
        App::Data::Take(ack);
        if (self) self->EndPanel();
        // Outside the check of `self`: the boost counts even if this panel has gone.
        Spread();
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        ShowRefusal(result);
        if (self) self->EndPanel();
    };
    Ask<ConfirmLuckyCoin>(Make<ConfirmLuckyCoin::Req>(), take, refused, {.covered = true, .gate = &asking});
}

void MainLuckyCoinPanel::OnClickPercent() {
    using Chances = CommonPercentInfoPanel;
    Global::UI::Panel().ShowPanel(Chances::Opening{.type = Chances::RATE_INFO_TYPE::LUCKY_COIN});
}

// To leave is to take what lies there.
void MainLuckyCoinPanel::ClickCloseBtn(const Ref<Node>& go) {
    if (!objPlayCoins->IsActive()) return TSBasePanel::ClickCloseBtn(go);
    // Cuts the spin short first, so the boost is shown before it is confirmed. The panel is not
    // closed here; the answer to the confirmation does that, granted or refused.
    if (secondsOfSpin > 0) EndSpin();
    OnClickChoose();
}

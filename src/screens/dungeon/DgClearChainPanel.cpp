/*
 * Shows the pooled rewards of several runs and lets the player pay diamonds to redraw the weapons
 * that are not held. SetData reads the chosen record and fills the lists; a touch on a weapon card
 * goes to AddHoldItems, which changes holdItems and with it the price of the redraw. Leaving and
 * retrying both pass through Claim, so their next step runs only when no rewards are left to take.
 */
#include "screens/dungeon/DgClearChainPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/rules/Dungeons.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/dungeon/DgClearBoxItem.h"
#include "screens/dungeon/DgClearWeaponItem.h"
#include "screens/dungeon/DgRewardResetPanel.h"
#include "screens/dungeon/DungeonLooks.h"
#include "screens/dungeon/DungeonRuns.h"
#include "tables/Tables.h"
#include "tables/rows/CDungeonHold.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"
#include "ui/widgets/Rows.h"

DESCRIBE(DgClearChainPanel) {
    FIELD(GOQuitBtnGrp, GORetryBtnGrp, GOResetBtn, GOInfoBtn, GORetryBtnCover, GOResetBtnCover, GOBoxGrid,
          GOWeaponItemGrid, LBClearDgInfo, LBClearCount, LBResetDiaCost, LBRetryCost);
    CLICK(GOQuitBtnGrp, OnClickCloseBtn);
    CLICK(GORetryBtnGrp, OnClickRetryBtn);
    CLICK(GOResetBtn, OnClickRewardResetBtn);
    CLICK(GOInfoBtn, OnClickInfoBtn);
    METHOD(Refresh);
}

using App::Net::DungeonResetReward, App::Net::DungeonRewardGet;

namespace {

// The rewards of the chain; none once they are taken.
Ref<App::Net::Dungeon::ContinueReward> Rewards() {
    return ChosenDungeon().GetDungeon()->continueRwd;
}

}  // namespace

void DgClearChainPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    CallRepeating("Refresh", 1, 1);
    SetData();
}

void DgClearChainPanel::SetData() {
    const App::Net::Dungeon& record = *ChosenDungeon().GetDungeon();
    runs = record.continueCnt;
    // Cleared before the lists are built, since both the marks on the cards and the redraw price
    // are worked out from it.
    holdItems.clear();
    LBClearDgInfo->SetText(DungeonLooks::DoneTitle(record.Index(), record.NowLevel()));
    LBClearCount->SetText(Text::Format(Util::UIText("UI_Dungeon_046"), runs));
    SetBoxItemList();
    SetWeaponItemList();
    SetRewardResetBtn();
    Refresh();
}

void DgClearChainPanel::Refresh() {
    const int keys = ChosenDungeon().ticket();
    LBRetryCost->SetText(Text::Format("{0}/{1}", keys, runs));
    // At least one key is needed even when runs is 0; OnClickRetryBtn makes the same test.
    GORetryBtnCover->SetActive(keys < std::max(runs, 1));
}

void DgClearChainPanel::SetBoxItemList() {
    const auto& boxes = Rewards()->box;
    const auto boxItems = Rows<DgClearBoxItem>(GOBoxGrid, Template::Find("UI/Dungeon/DGClearBoxItem"), boxes.Size());
    auto card = boxItems.begin();
    for (const auto& [box, count] : boxes) (*card++)->Init(static_cast<int>(box), count);
}

void DgClearChainPanel::SetWeaponItemList() {
    const App::Net::Dungeon::ContinueReward& rewards = *Rewards();
    const auto cards =
        Rows<DgClearWeaponItem>(GOWeaponItemGrid, Template::Find("UI/Dungeon/DGClearWeaponItem"), rewards.arms.size());
    for (int i = 0; i < std::ssize(cards); ++i) {
        cards[i]->Init(rewards.arms[i], rewards.count, i, On(this, &DgClearChainPanel::AddHoldItems));
        // The places held before a redraw are still in holdItems, so their cards get the mark back
        // here.
        cards[i]->SetHeld(std::ranges::count(holdItems, i) > 0);
    }
}

void DgClearChainPanel::AddHoldItems(DgClearWeaponItem& card) {
    // The erase returns how many entries it removed. 0 means the place was not held and is added
    // now; otherwise the touch has let it go. With 0 and 2 held, a touch on 2 leaves only 0.
    const bool isHeld = std::erase(holdItems, card.RewardOrder()) == 0;
    if (isHeld) holdItems.push_back(card.RewardOrder());
    card.SetHeld(isHeld);
    SetRewardResetBtn();
}

int DgClearChainPanel::GetRewardResetCost() const {
    // The price row is the number of held weapons plus one: none held reads row 1, two held read
    // row 3. Without such a row the price is 0.
    const auto row = Table::Reader().DungeonHold.Find(static_cast<int>(holdItems.size()) + 1);
    return row ? row.Price() : 0;
}

bool DgClearChainPanel::CheckRewardReset() const {
    // Three things must hold: enough diamonds, rewards still there, and at least one weapon not
    // held, or there would be nothing to redraw. The test for rewards has to come before their
    // size is read.
    return Global::Data::User().Assets()[App::Enum::ASSET::DIAMOND]->CheckCost(GetRewardResetCost()) && Rewards() &&
           holdItems.size() < Rewards()->arms.size();
}

void DgClearChainPanel::SetRewardResetBtn() {
    LBResetDiaCost->SetText(Text::Of(GetRewardResetCost()));
    GOResetBtnCover->SetActive(!CheckRewardReset());
}

void DgClearChainPanel::OnClickRewardResetBtn() {
    if (!CheckRewardReset()) return;
    const auto request = Make<DungeonResetReward::Req>();
    request->idx = ChosenDungeon().idx;
    request->locks = holdItems;
    // The reply may come after the panel is gone. The data is taken in either case, under the idx
    // that was asked for, and only the redrawing needs the panel.
    const auto take = [self = Lease(this), idx = request->idx](const DungeonResetReward::Ack& ack) {
        App::Data::Take(idx, ack);
        if (!self) return;
        self->SetWeaponItemList();
        self->SetRewardResetBtn();
    };
    Ask<DungeonResetReward>(request, take, {.covered = true});
}

void DgClearChainPanel::OnClickInfoBtn() {
    Global::UI::Panel().ShowPanel(DgRewardResetPanel::Opening{DgRewardResetPanel::PANEL_TYPE::DG_CLEAR_SELECTE});
}

// When the server refuses, the player may try again, or leave without: the dungeon keeps the rewards.
void DgClearChainPanel::Claim(Action then) {
    // With nothing left to take, the next step runs at once and no request is sent.
    if (!Rewards()) return then();
    const auto request = Make<DungeonRewardGet::Req>();
    request->idx = ChosenDungeon().idx;
    const auto take = [self = Lease(this), then](const DungeonRewardGet::Ack& ack) {
        App::Data::Take(ack);
        ChosenDungeon().level = ack.dungeon->NowLevel();
        // The next step may use this panel, as the retry does, so it runs only while the panel is
        // still there.
        if (self) then();
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        App::Net::ShowRefusal(result);
        if (self && result != App::Net::Result::EXPIRED) Global::UI::Panel().ShowPanel(UI_PANEL::DUNGEON_QUIT_PANEL);
    };
    Ask<DungeonRewardGet>(request, take, refused, {.covered = true});
}

void DgClearChainPanel::OnClickCloseBtn() {
    Claim([] { Global::UI::Panel().LoadStageScene(false); });
}

void DgClearChainPanel::OnClickRetryBtn() {
    // Tested before the claim, so that the rewards are not taken for a retry that lacks the keys.
    if (ChosenDungeon().ticket() < std::max(runs, 1)) return;
    Claim({this, [this] { BeginDungeonRuns(runs); }});
}

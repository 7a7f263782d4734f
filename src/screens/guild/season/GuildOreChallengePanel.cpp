/*
 * Lists the goals above the player's best ore, lets one be marked and sends its index to the
 * server. Init builds the rows first, because both the mark and the record line work on what
 * SetListItems has left in items and targetList. The button follows the diamonds through
 * UpdateAsset. An accepted challenge closes the panel.
 */
#include "screens/guild/season/GuildOreChallengePanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/widgets/ScrollView.h"
#include "model/rules/GuildUtil.h"
#include "model/social/GuildTreasury.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/guild/GuildPanel.h"
#include "screens/guild/season/GuildOreChallengeListItem.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/Rows.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE(GuildOreChallengePanel) {
    FIELD(itemGrid, buttonClose, buttonChallenge, buttonSetChallenge, labelHint, labelRecordTitle, labelMyRecord);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonChallenge, OnClickButtonChallenge);
}

using App::Enum::ASSET;
using App::Net::OreChallengeSet;
using Global::Data::User;

static bool CanPay() {
    return User().Assets()[ASSET::DIAMOND]->Value() >= Table::ConstInt("OreChallenge_EntryFee");
}

// The most that was ever brought, also in a season that still runs.
static int BestOre() {
    // With a record of 300 and 450 brought in a season that is still collecting, the best is 450;
    // in any other season state it is 300.
    const bool isCollecting = GuildUtil::IsSeasonState(App::Enum::GUILD_SEASON_STATE::COLLECT);
    return std::max(User().BestCandyRecord(), isCollecting ? GuildUtil::GetUserCandyForChallenge() : 0);
}

void GuildOreChallengePanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    SetListItems();
    SetChallangeIndex(0);
    SetRecord();
    SetButton();
}

void GuildOreChallengePanel::UpdateAsset(ASSET type) {
    if (type == ASSET::DIAMOND) SetButton();
}

void GuildOreChallengePanel::SetListItems() {
    constexpr size_t MOST_GOALS = 15;
    const int best = BestOre();
    targetList.clear();
    // A goal equal to the best is left out: at 300, a goal of 300 is skipped and one of 310 kept.
    // Goals are taken in table order, and SetRecord relies on the first being the next one to
    // reach.
    for (const auto& [index, goal] : Table::Reader().CandyReward)
        if (goal.Artifact() > best && targetList.size() < MOST_GOALS) targetList.push_back(goal);
    items = Rows<GuildOreChallengeListItem>(itemGrid, Template::Find("UI/Guild/GuildOreChallengeListItem"),
                                            targetList.size());
    for (size_t i = 0; i < items.size(); ++i) items[i]->Init(targetList[i]);
    itemGrid->GetAbove<ScrollView>()->ResetPosition();
    labelHint->GetNode()->SetActive(!targetList.empty());
}

// A player with a record sees the first goal beyond it.
void GuildOreChallengePanel::SetRecord() {
    const int best = User().BestCandyRecord();
    // A record of 0 counts only if the player holds a challenge; a negative one never counts.
    const bool hasRecord = best > 0 || (best == 0 && User().OreChallenge());
    const bool hasNext = hasRecord && !targetList.empty();
    labelRecordTitle->SetText(Util::UIText(hasNext ? "UI_GUILD_MY_RECORD" : "UI_RANK_COM_9"));
    labelMyRecord->SetText(Text::Of(hasNext ? targetList[0].Artifact() : best));
}

void GuildOreChallengePanel::SetButton() {
    using enum UIButtonSet::ButtonState;
    buttonSetChallenge->SetData(CanPay() ? Enabled : Disabled, Text::Of(Table::Const("OreChallenge_EntryFee")));
}

void GuildOreChallengePanel::SetChallangeIndex(int idx) {
    targetIndex = idx;
    // Compares with the goal's table index, not its place in the list, so 0 clears the mark as
    // long as no goal has that index.
    for (const auto& item : items) item->SetFocus(item->Idx() == idx);
}

// After a refusal the mark stays, and a goal has to be tapped anew.
void GuildOreChallengePanel::OnClickButtonChallenge() {
    // The click is bound to buttonChallenge itself, so fee and choice are checked here as well as
    // in the look of the button.
    if (!CanPay() || targetIndex == 0) return;
    const auto request = Make<OreChallengeSet::Req>();
    request->goalIndex = targetIndex;
    const auto take = [self = Lease(this)](const OreChallengeSet::Ack& ack) {
        App::Data::Take(ack);
        // The answer is stored and the hub refreshed even if this panel has gone meanwhile; only
        // closing it needs the lease.
        if (auto* hub = Global::UI::Panel().As<GuildPanel>(UI_PANEL::GUILD_PANEL)) hub->RefreshGuildInfoGroup();
        if (self) self->EndPanel();
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        if (self) self->targetIndex = 0;
        App::Net::ShowRefusal(result);
    };
    Ask<OreChallengeSet>(request, take, refused, {.covered = true});
}

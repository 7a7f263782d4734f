/*
 * Shows the season's rewards on one tab and the rule pages on the other. Opening the reward tab
 * lays out the steps dimmed, highlights the highest one reached, then fills in the player's own
 * ore and the challenge. Follow repeats this every second while that tab is open. The dimming has
 * to come before the highlight, since it also wipes the highlight of the round before.
 */
#include "screens/guild/season/GuildRewardInfoPanel.h"

#include "engine/draw/Label.h"
#include "model/rules/GuildUtil.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "screens/common/RulePages.h"
#include "screens/guild/season/SeasonWeapon.h"
#include "tables/Tables.h"
#include "tables/rows/CCandy_Sum_Reward.h"

DESCRIBE(GuildRewardInfoPanel) {
    FIELD(tabInfo, tabHelp, tabPanelInfo, tabPanelHelp, closeButton, oreChallengeSet, pages, LBGuildAllStone);
    FIELD(labelOreChallengeInfo, LabelCntList, LabelRewardList, GOCheckList, GOArrowList, LBStoneList, LBWeaponList);
    FIELD(LBNextCntList, oreChallengeRewardSet1, oreChallengeRewardSet2);
    METHOD(Follow);
    CLICK(closeButton, ClickCloseBtn);
}
DESCRIBE_RECORD(GuildRewardInfoPanel::OreChallengeRewardSet) {
    FIELD(go, plusObj, failObj, labelAmount);
}

namespace {

using Global::Data::Guild;
using enum App::Enum::UI_TAB_TYPE;

constexpr int RULES_OF_SEASONS = 2;  // of the table RuleBook
constexpr Color WHITE{1, 1, 1, 1}, GREY{0.5f, 0.5f, 0.5f, 1}, MISSED = Color::Bytes(150, 150, 150);

}  // namespace

void GuildRewardInfoPanel::OnCreate() {
    tabs.Bind({tabInfo, tabHelp}, {{TAB_GUILD_REWARD_INFO, {tabPanelInfo}}, {TAB_GUILD_REWARD_HELP, {tabPanelHelp}}},
              On(this, &Self::OnTab));
}

void GuildRewardInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // Stays on the help tab if that was the last one open; any other state leads to the rewards.
    tabs.Open(tabs.Now() == TAB_GUILD_REWARD_HELP ? TAB_GUILD_REWARD_HELP : TAB_GUILD_REWARD_INFO);
    CallRepeating("Follow", 1, 1);
}

// The road brings more ore behind the window.
void GuildRewardInfoPanel::Follow() {
    // Calls OnTab directly, which redraws the figures without a change of tab.
    if (!IsClosing() && tabs.Now() == TAB_GUILD_REWARD_INFO) OnTab(TAB_GUILD_REWARD_INFO);
}

void GuildRewardInfoPanel::OnTab(Tabs::Type tab) {
    if (tab == TAB_GUILD_REWARD_HELP) return pages->ShowIn(*this, RULES_OF_SEASONS);
    SetGroupRewardInfo();
    SetSelectGroupReward();
    SetOreTotal();
    SetChallenge();
}

void GuildRewardInfoPanel::SetGroupRewardInfo() {
    const auto steps = Table::Reader().Candy_Sum_Reward.Values();
    // Stops at the shorter of table and labels, so surplus steps are not shown. The lists read
    // with at() must be as long as this range, or at() throws.
    for (size_t i = 0; i < std::min(steps.size(), LabelCntList.size()); ++i) {
        LabelCntList[i]->SetText(Text::Format("x{0}", steps[i].CandySum()));
        LabelCntList[i]->tint = GREY;
        GOCheckList.at(i)->SetActive(false);
        GOArrowList.at(i)->SetLocalScale({0.8f, 0.8f, 0.8f});
        GOArrowList.at(i)->alpha = 100 / 255.f;

        const SeasonWeapon best = SeasonWeapon::In(steps[i]);
        // A best weapon of another grade, or none at all, leaves the reward label as it was; the
        // dimming above is already done by then.
        if (best.grade != SeasonWeapon::HERO && best.grade != SeasonWeapon::GUILD) continue;
        const char* colour = best.grade == SeasonWeapon::HERO ? "8B74E5" : "FF883A";
        // Only the grade name is coloured, as [-] ends the colour. Two hero weapons as the best
        // give the name in 8B74E5 and then x2, with a further line from Besides for each other
        // kind.
        LabelRewardList.at(i)->SetText(
            Text::Format("[{0}]{1}[-] x{2}{3}", colour, best.GradeName(), best.count, SeasonWeapon::Besides(steps[i])));
    }
}

// The highest step that the guild has reached stands out.
void GuildRewardInfoPanel::SetSelectGroupReward() {
    const App::Net::StringMap<int>& pot = Guild().Data()->candy;
    // Starting at -1 makes reached an index into the labels. If the steps share one candy and ask
    // for 100, 300 and 600, a pot of 450 passes two of them and ends at 1, the second label. The
    // walk stops at the first step missed, so the rows must rise.
    int all = 0, reached = -1;
    for (const auto& step : Table::Reader().Candy_Sum_Reward.Values()) {
        // A candy that is not in the pot ends the walk; the total then shows the last amount read,
        // or 0 if there was none.
        if (!pot.Contains(step.CandyID())) break;
        all = pot.GetOr(step.CandyID());
        if (all < step.CandySum()) break;
        ++reached;
    }
    LBGuildAllStone->SetText(Text::Of(all, "n0"));
    // No highlight if no step is reached, or if the one reached has no label.
    if (reached < 0 || reached >= std::ssize(LabelCntList)) return;
    LabelCntList[reached]->tint = WHITE;
    GOCheckList[reached]->SetActive(true);
    GOArrowList[reached]->SetLocalScale({1, 1, 1});
    GOArrowList[reached]->alpha = 1;
}

void GuildRewardInfoPanel::SetOreTotal() {
    using enum App::Enum::ASSET;
    constexpr App::Enum::ASSET ORES[] = {GUILD_CANDY1, GUILD_CANDY2, GUILD_CANDY3};
    const auto self = Guild().Self();
    // The three label lists must follow the order of ORES. A player without an entry of their own
    // in the guild sees counts of 0.
    for (size_t i = 0; i < std::size(ORES); ++i) {
        const int count = self ? self->candy.GetOr(static_cast<int>(ORES[i])) : 0;
        LBStoneList.at(i)->SetText(Text::Of(count, "n0"));
        LBWeaponList.at(i)->SetText(Text::Of(GuildUtil::GetOreRewardCnt(ORES[i], count), "n0"));
        LBNextCntList.at(i)->SetText(Text::Format("{0}\n{1:n0} {2}", Util::UIText("UI_GUILD_125"),
                                                  GuildUtil::GetNextOreRewardCnt(ORES[i], count),
                                                  Util::UIText("UI_GUILD_045")));
    }
}

void GuildRewardInfoPanel::SetChallenge() {
    oreChallengeSet->SetActive(GuildUtil::IsInSeasonChallenge());
    if (!oreChallengeSet->IsActive()) return;
    const bool isFail = GuildUtil::IsFailChallenge();
    // Success is asked first, then failure; whatever is neither gets the third text.
    const char* news = GuildUtil::IsSuccessChallenge() ? "UI_GUILD_192" : isFail ? "UI_GUILD_193" : "UI_GUILD_191";
    labelOreChallengeInfo->SetText(Text::Format(Util::UIText(news), GuildUtil::GetAmountSeasonGoal()));

    // Followed without a test on the strength of the return above: being in a season challenge has
    // to mean that the player holds an OreChallenge.
    const App::Net::Account::OreChallenge& own = *Global::Data::User().OreChallenge();
    const int goal = own.goalIndex, record = own.previousBestCandyRecord;
    // The bonus is worked out from the record kept in the challenge, not from the present best,
    // which may have grown since.
    oreChallengeRewardSet1.SetData(GuildUtil::GetBonusRewardAmountWeapon(goal, record), isFail);
    oreChallengeRewardSet2.SetData(GuildUtil::GetBonusRewardAmountGem(goal, record), isFail);
}

void GuildRewardInfoPanel::OreChallengeRewardSet::SetData(int amount, bool is_fail) {
    plusObj->SetActive(!is_fail);
    failObj->SetActive(is_fail);
    labelAmount->SetText(Text::Of(amount));
    labelAmount->tint = is_fail ? MISSED : WHITE;
}

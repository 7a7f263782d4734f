/*
 * Ranks the fights of up to two raids by damage. Init picks the two rounds out of the user's raid
 * record and then opens a tab; SetData, the tabs' callback, rebuilds rankList from those rounds
 * and hands its length to the scrolling list, which gets its rows filled by OnInitializeItem. So
 * the rounds must be set before a tab opens, and rankList must keep the length last given to the
 * list, because places index straight into it.
 */
#include "screens/raid/RaidDamageRankPanel.h"

#include "engine/base/Text.h"
#include "model/rules/Raids.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/operations/Raids.h"
#include "screens/raid/RaidDamageRankItem.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(RaidDamageRankPanel) {
    FIELD(raidOnSet, raidOffSet, raidLeftSet, buttonClose, wrapContents, tabAllRound, tabRound1, tabRound2);
    CLICK(buttonClose, ClickCloseBtn);
}

using App::Enum::UI_TAB_TYPE;

namespace {

constexpr int ROWS = 8;  // reused while the list scrolls

}  // namespace

void RaidDamageRankPanel::OnCreate() {
    tabs.Bind({tabAllRound, tabRound1, tabRound2}, {}, On(this, &Self::SetData), &TabContainer::Init2);
}

// Opens on the tab where the player left it.
void RaidDamageRankPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    MakeRounds();
    tabs.Open(tabs.Now() == UI_TAB_TYPE::Invalid ? UI_TAB_TYPE::TAB_RAID_DAMAGE_RANK_TOTAL : tabs.Now());
    SetTabLabel(tabRound1, 1, round1);
    SetTabLabel(tabRound2, 2, round2);
}

void RaidDamageRankPanel::MakeRounds() {
    std::vector<Round> rounds;
    if (const auto& info = Global::Data::User().RaidInfo) {
        rounds = info->history;
        // The current raid is the latest round, so at most one earlier round stays in front of it.
        if (info->raid) rounds.resize(std::min<size_t>(rounds.size(), 1)), rounds.push_back(info->raid);
    }
    // Pads with null rounds or cuts a longer history, so that both indexes below exist.
    rounds.resize(2);
    round1 = rounds[0];
    round2 = rounds[1];
}

// Those who are still in the guild.
std::vector<RaidDamageRankPanel::RaidRankListItem> RaidDamageRankPanel::ListOf(const Round& round) const {
    std::vector<RaidRankListItem> list;
    // A null round stands for a raid that wasn't held and simply adds no rows.
    if (!round) return list;
    for (const auto& join : round->joins)
        if (Global::Data::Guild().FindMember(join->uuid)) list.push_back({round->grade, join});
    return list;
}

void RaidDamageRankPanel::SetData(Tabs::Type tab) {
    const auto first = ListOf(round1), second = ListOf(round2);
    const bool isEmpty = first.empty() && second.empty(), isSecond = tab == UI_TAB_TYPE::TAB_RAID_DAMAGE_RANK_2;
    raidOffSet->SetActive(isEmpty);
    raidOnSet->SetActive(!isEmpty);
    raidLeftSet->SetActive(isSecond && !first.empty() && second.empty());

    rankList.clear();
    // The total tab takes both lists. Nothing is summed, so a member who fought in both rounds
    // gets a row for each fight.
    if (!isSecond) rankList = first;
    if (tab != UI_TAB_TYPE::TAB_RAID_DAMAGE_RANK_1) rankList.insert(rankList.end(), second.begin(), second.end());
    // Compares damage as big numbers, highest first. Equal fights keep their list order, so round
    // one comes before round two.
    std::ranges::stable_sort(rankList, std::greater(),
                             [](const RaidRankListItem& item) { return BigInteger(item.join->damage); });
    wrapContents->Show<RaidDamageRankItem>(Template::Find("UI/Raid/RaidDamageRankItem"), ROWS,
                                           static_cast<int>(rankList.size()), On(this, &Self::OnInitializeItem));
}

void RaidDamageRankPanel::SetTabLabel(const Ref<TabContainer>& tab, int number, const Round& round) {
    // If nightmare began at grade 11, grade 12 would give 2 and be labelled nightmare 2, while
    // grade 10 would give 0 and stay plain grade 10. A null round counts as grade 0 and gets the
    // NONE text.
    const int grade = round ? round->grade : 0, nightmare = grade - Table::ConstInt("Raid_NightmareLv") + 1;
    const char* kind = grade < 1 ? "NONE" : nightmare < 1 ? "GRADE" : "GRADE_NIGHTMARE";
    const std::string key = Text::Format("UI_TODAY_RAID_{0}_TURN_{1}_TEXT", number, kind);
    tab->SetSubLabel(Text::Format(Util::UIText(key), nightmare < 1 ? grade : nightmare));
}

void RaidDamageRankPanel::OnInitializeItem(RaidDamageRankItem& row, int place) {
    row.Init(rankList[place].grade, rankList[place].join, place);
}

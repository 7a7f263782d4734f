// Achievements and daily quests count what happens anyway.
#include "engine/base/Numbers.h"
#include "practice/account/Player.h"
#include "tables/Tables.h"
#include "tables/rows/CAchievement.h"
#include "tables/rows/CDailyQuest.h"
#include "tables/rows/CDailyQuestBoard.h"

namespace Practice {
namespace {

constexpr int QUEST_OPEN = 1, QUEST_REWARDED = 0;
constexpr int OWN_TARGET = 1;  // ReqValueType: the goal stands in the player's record

struct GoalNotes {
    static constexpr const char* PAGE = "goals";
    StringMap<int> news;  // achievement -> its progress, for the next reply
    FIELDS(news);
};

// A target of the player's own is read from value2, which DealDailyQuests fills when it deals the
// quest; other goals come straight from the table.
int GoalOf(const TBL::Data::CDailyQuest& row, const DailyQuestInfo& quest) {
    return row.ReqValueType() == OWN_TARGET ? quest.value2 : row.ReqValue();
}

// RETURN wants exactly the map in Type2, with STORY_MAP as the lowest it can name. For other deeds
// Type2 is a minimum: with 3 there, subjects 3 and 5 count and 2 does not.
bool Counts(const TBL::Data::CDailyQuest& row, Deed deed, int subject) {
    if (row.Type() != static_cast<int>(deed)) return false;
    return deed == Deed::RETURN ? subject == std::max(STORY_MAP, row.Type2()) : subject >= row.Type2();
}

}  // namespace

void Player::Achieve(ACHIEVE_TYPE type, int amount, int subject, int mapId) {
    if (amount < 1) return;
    for (const auto& row : Table::GenData().Achievement.GetOr(type)) {
        // A zero in either column matches everything; otherwise subject and map must be equal to
        // it.
        if ((row.Type2() != 0 && row.Type2() != subject) || (row.MapID() != 0 && row.MapID() != mapId)) continue;

        if (!account->achieves.Contains(row.ID())) account->achieves.Add(row.ID(), Make<Achievement>());
        Achievement& progress = *account->achieves[row.ID()];
        progress.idx = row.ID();
        progress.mapID = row.MapID();
        // Added as doubles, so the sum cannot overflow an int before ToInt converts it.
        progress.value = ToInt(static_cast<double>(progress.value) + amount);
        notes.Page<GoalNotes>().news.Add(row.ID(), progress.value);
    }
}

std::optional<StringMap<int>> Player::TakeAchieved() {
    // Looks with Read first, since Page would mark the notes as written even when there is no
    // news.
    if (notes.Read<GoalNotes>().news.IsEmpty()) return std::nullopt;
    return std::exchange(notes.Page<GoalNotes>().news, {});
}

void Player::Did(Deed deed, int amount, int subject) {
    for (const auto& [index, quest] : account->dailyQuest) {
        const auto row = Table::Reader().DailyQuest.Find(static_cast<int>(index));
        if (!row || !Counts(row, deed, subject)) continue;

        const int goal = GoalOf(row, *quest);
        if (amount < 1 || quest->value1 >= goal) continue;
        // Stops at the goal: with 3 of 5 done, an amount of 4 adds 2.
        quest->value1 += std::min(amount, goal - quest->value1);
        // Each quest gets here once, as the check above skips those at their goal. The test of the
        // deed ends the recursion, and the nested call changes values but neither adds nor removes
        // quests, so this loop stays valid.
        if (quest->value1 == goal && deed != Deed::DAILY_QUEST_COMPLETE_COUNT) Did(Deed::DAILY_QUEST_COMPLETE_COUNT);
    }
}

RewardList Player::TakeQuestReward(int index) {
    const Ref<DailyQuestInfo> quest = account->dailyQuest.GetOr(index);
    Require(quest && quest->state == QUEST_OPEN, "__not_existed_reward");
    const auto row = Table::Reader().DailyQuest[index];
    // A quest short of its goal is paid only if its row can be cleared by a video. It is filled up
    // before Did runs, so it cannot count its own completion.
    if (const int goal = GoalOf(row, *quest); quest->value1 < goal) {
        Require(row.ClearableByAD() == 1);
        quest->value1 = goal;
        Did(Deed::DAILY_QUEST_COMPLETE_COUNT);
    }
    quest->state = QUEST_REWARDED;
    return {GrantBox(row.RewardBoxID(), row.RewardBoxCount())};
}

// The boards of the party's level take turns, day by day.
void Player::DealDailyQuests() {
    auto boards = Table::Reader().DailyQuestBoard.Values();
    std::erase_if(boards, [&](auto row) { return PartyLv() < row.ReqLevelMin() || PartyLv() > row.ReqLevelMax(); });
    account->dailyQuest.Clear();
    if (boards.empty()) return;

    // The number of the local day picks the board: with 3 boards, day 10 takes the one at position
    // 1.
    const int64_t day = Global::Utils().ToLocalTime().Seconds() / LocalTime::secondsPerDay;
    std::vector<int> quests = boards[day % boards.size()].QuestList();
    std::ranges::sort(quests);
    for (const int index : quests) {
        const auto quest = Make<DailyQuestInfo>();
        quest->state = QUEST_OPEN;
        // At least 1, because Did would skip a goal of 0 and TakeQuestReward would pay it at once.
        quest->value2 = std::max(1, Table::Reader().DailyQuest[index].ReqValue());
        account->dailyQuest.Add(index, quest);
    }
}

}  // namespace Practice

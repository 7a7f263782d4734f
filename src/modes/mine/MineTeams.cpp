/*
 * Rates characters against a mine wave and works out from that who should swap places and how the
 * fighters rank. Both list functions split the teams by isStandBy, rate the members with Rate and
 * compare those of equal rating by Merit. They change nothing themselves: the results point into
 * the caller's Teams vector, so they hold only until it is resized or reordered.
 */
#include "modes/mine/MineTeams.h"

#include <array>
#include <deque>
#include <map>

#include "battle/kinds/PC.h"

namespace App::Game {
namespace {

constexpr std::array BEST_FIRST{RECOMMEND_TYPE::SUITABLE, RECOMMEND_TYPE::NORMAL, RECOMMEND_TYPE::UNSUITABLE};

// Pairs compare from left to right, so grade outweighs level: grade 5 at level 1 beats grade 4 at
// level 90.
std::pair<int, int> Merit(const BattleUnit* member) {
    return {member->Grade(), member->level};
}

std::vector<BattleUnit*> Team(Teams& teams, bool isStandBy) {
    std::vector<BattleUnit*> team;
    for (BattleUnit& member : teams)
        if (member.isStandBy == isStandBy) team.push_back(&member);
    return team;
}

}  // namespace

bool BattleUnit::IsAlive() const {
    return unit && !unit->IsDead();
}

int BattleUnit::Grade() const {
    return data ? data->Grade() : 0;
}

int BattleUnit::Kills() const {
    return earlierKills + (unit ? unit->KillCount() : 0);
}

RECOMMEND_TYPE Rate(TBL::Data::CMineLevelInfo wave, int charIdx) {
    if (!wave || charIdx == 0) return RECOMMEND_TYPE::INVAILD;
    const auto names = [charIdx](const std::vector<int>& list) { return std::ranges::count(list, charIdx) > 0; };
    if (names(wave.SuitableChar())) return RECOMMEND_TYPE::SUITABLE;
    return names(wave.UnsuitableChar()) ? RECOMMEND_TYPE::UNSUITABLE : RECOMMEND_TYPE::NORMAL;
}

std::vector<Change> ChooseChanges(Teams& teams, TBL::Data::CMineLevelInfo wave) {
    std::map<RECOMMEND_TYPE, std::deque<BattleUnit*>> waiting;
    for (BattleUnit* member : Team(teams, true))
        if (member->IsAlive() && member->coolTime <= 0) waiting[Rate(wave, member->charIdx)].push_back(member);
    for (auto& [rating, list] : waiting) std::ranges::stable_sort(list, std::greater(), Merit);

    std::vector<BattleUnit*> fighters = Team(teams, false);
    // False sorts before true, so places without data come first, then rising grade and level;
    // charIdx settles ties.
    std::ranges::sort(fighters, {}, [](const BattleUnit* member) {
        return std::tuple(!member->IsVacant(), Merit(member), member->charIdx);
    });

    std::vector<Change> changes;
    for (BattleUnit* fighter : fighters) {
        const bool isFit = fighter->IsAlive();
        const RECOMMEND_TYPE own = Rate(wave, fighter->charIdx);
        if (isFit && own == RECOMMEND_TYPE::INVAILD) continue;
        for (const RECOMMEND_TYPE rating : BEST_FIRST) {
            std::deque<BattleUnit*>& list = waiting[rating];
            // Only a living fighter can be equal. If their own rating is NORMAL, a waiting
            // SUITABLE one replaces them outright, a NORMAL one needs higher merit, and the break
            // below keeps UNSUITABLE ones out. A fallen or missing fighter gives way to the best
            // one waiting.
            const bool isEqual = isFit && rating == own;
            if (!list.empty() && (!isEqual || Merit(list.front()) > Merit(fighter))) {
                changes.push_back({fighter, list.front()});
                list.pop_front();
                break;
            }
            if (isEqual) break;
        }
    }
    return changes;
}

std::vector<BattleUnit*> InLevelOrder(Teams& teams, TBL::Data::CMineLevelInfo wave) {
    std::vector<BattleUnit*> order;
    std::vector<BattleUnit*> fighters = Team(teams, false);
    std::ranges::stable_sort(fighters, std::greater(), Merit);
    // Fighters rated INVAILD match none of these and drop out, so a missing wave gives an empty
    // order.
    for (const RECOMMEND_TYPE rating : BEST_FIRST)
        std::ranges::copy_if(fighters, std::back_inserter(order),
                             [&](const BattleUnit* member) { return Rate(wave, member->charIdx) == rating; });
    return order;
}

}  // namespace App::Game

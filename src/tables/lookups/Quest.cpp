#include "tables/lookups/Quest.h"

#include "tables/rows/CQuest.h"

namespace Table::Ganerate {

Quest::Quest(const TBL::Quest& pQuest) {
    int highest = 0;
    for (auto [id, row] : pQuest) highest = std::max(highest, row.JumpLvl());

    // The first curve starts at level 1; each further one takes over, in turn, at its own JumpLvl.
    TBL::Data::CQuest curve = pQuest[1];
    BigInteger plus = 1;
    int next = 1;
    for (int lvl = 1; lvl <= highest; ++lvl) {
        const bool isJump = next == 1 || (pQuest.Contains(next) && pQuest[next].JumpLvl() == lvl);
        if (isJump) curve = pQuest[next++];
        plus = SetItem(plus, lvl, curve, isJump);
    }
}

BigInteger Quest::SetItem(const BigInteger& prevPlusCost, int lvl, TBL::Data::CQuest quest, bool isJump) {
    Item item{.lvl = lvl, .coolTime = quest.QuestCooltime()};
    BigInteger plus;
    if (isJump) {
        item.questCost = quest.CurrentLevelCost();
        plus = item.questCost * quest.Par1() * (quest.Par2() + 1);
    } else {
        plus = prevPlusCost + prevPlusCost * quest.Par2();
        item.questCost = Items.GetOr(lvl - 1).questCost + plus.Round();
    }
    item.lvlUpCost = (item.questCost * quest.CharCostRatio()).Round();
    item.questReward = (plus * quest.Reward()).Round();
    Items.Add(lvl, item);

    // A level shows what leaving it costs; only the first keeps its own costs.
    if (Item* before = Items.Find(lvl - 1); before && lvl != 2) {
        before->questCost = item.questCost;
        before->lvlUpCost = item.lvlUpCost;
    }
    return plus;
}

}  // namespace Table::Ganerate

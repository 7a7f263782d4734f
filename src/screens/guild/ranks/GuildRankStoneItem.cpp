/*
 * Fills a row with a member's place and ore, and for the season also with their goal.
 */
#include "screens/guild/ranks/GuildRankStoneItem.h"

#include "engine/draw/Label.h"
#include "model/rules/GuildUtil.h"
#include "screens/ranks/Ores.h"

DESCRIBE(GuildRankStoneItem) {
    FIELD(LBStoneList, labelChallenge);
}

void GuildRankStoneItem::Init(const Ref<App::Net::Guild::Join>& member, STONE_TYPE type, int index) {
    const bool isSeason = type == STONE_TYPE::SEASON;
    SetUserInfo(member, index + 1);
    ShowOresByKind(LBStoneList, OreOf(*member, !isSeason));
    labelChallenge->GetNode()->SetActive(isSeason);
    // A goal index of 0 means a dash instead of an amount. The text is set for TOTAL too, where
    // the label is hidden.
    labelChallenge->SetText(member->oreChallengeGoalIdx != 0 ? Text::Of(GuildUtil::GetAmountSeasonGoal(member->uuid))
                                                             : "-");
}

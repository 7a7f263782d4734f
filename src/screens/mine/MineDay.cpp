/*
 * Draws one row of the mine's weekly table into a day's widgets and tells whether that row is
 * today's. The row's codes choose which of two rewards are lit, and its hero list fills the icons.
 */
#include "screens/mine/MineDay.h"

#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "model/rules/Places.h"
#include "model/user/User.h"
#include "screens/party/HeroFaces.h"

DESCRIBE_RECORD(MineDay) {
    FIELD(go, labelDay, labelAllChar, sprIcon, lvbonusRewards, sealRewards);
    OPTIONAL_FIELD(selectObj);
}

namespace {

// Of two rewards a day brings both (0), the first (1) or the second (2).
void ShowEither(const std::vector<Ref<Node>>& rewards, int which) {
    // With which = 2 only rewards[1] is lit; -1 matches neither test and hides them all.
    for (int i = 0; i < std::ssize(rewards); ++i) rewards[i]->SetActive(which == 0 || which == i + 1);
}

}  // namespace

void MineDay::Show(const TBL::Data::CMineRewardInfo& day) const {
    labelDay->SetText(day.WhatDay());
    ShowEither(sealRewards, day.RewardTransSeal());
    ShowEither(lvbonusRewards, Global::Data::User().PartyLv() < App::Data::MINE_KARMA_LEVEL ? -1 : day.RewardKarma());

    std::vector<int> heroes = day.RewardChar();
    // Zeros are unused entries: {5, 0, 7} becomes {5, 7}, which fills the first two icons without
    // a gap.
    std::erase(heroes, 0);
    for (size_t i = 0; i < sprIcon.size(); ++i) {
        sprIcon[i]->GetNode()->SetActive(i < heroes.size());
        if (i < heroes.size()) HeroFaces::ShowSmall(*sprIcon[i], Util::GetCharacterIconOnly(heroes[i]));
    }
    labelAllChar->GetNode()->SetActive(heroes.empty());
}

bool MineDay::IsToday(const TBL::Data::CMineRewardInfo& day) {
    return day.WhatDayCode() == Global::Utils().ToLocalTime().DayOfWeek();
}

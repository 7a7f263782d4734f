/*
 * Shows one place in the damage ranking of a guild raid: the rank, the guild member and the damage
 * dealt to the boss. Init combines three sources: the join record for damage and boss, the guild's
 * member list for name and level, and the raid table for the boss's full health. The record is
 * kept, so that the info button can open the party details for it.
 */
#include "screens/raid/RaidDamageRankItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Progress.h"
#include "model/rules/Raids.h"
#include "model/social/Guild.h"
#include "model/social/Ranking.h"
#include "screens/account/seals/SealPicture.h"
#include "screens/lobbies/BossFightPanel.h"
#include "screens/raid/RaidDamageRankPartyDetailPanel.h"
#include "tables/Tables.h"
#include "tables/rows/CGuild_Raid.h"
#include "tables/rows/CMonster.h"
#include "tables/texts/Seals.h"
#include "ui/helpers/RanksAndRegions.h"
#include "ui/panels/Panel.h"

DESCRIBE(RaidDamageRankItem) {
    FIELD(buttonInfo, sliderMonsterHp, iconRank, iconProfile, iconMonster, sprFrame, rankBgs, labelRank, labelLevel,
          labelUserName, labelMonsterName, labelDamage, labelDamagePercent);
    CLICK(buttonInfo, OnClickButtonInfo);
}

void RaidDamageRankItem::Init(int grade, const Ref<App::Net::RaidBoss::Join>& join, int place) {
    // SetBoss reads the boss and the damage from here, so this comes before it.
    nowJoin = join;
    // Places count from 0, ranks from 1.
    SetRank(place + 1);
    SetBoss(grade);
    // If the guild has no member with this uuid, the member's labels are not touched.
    if (const auto member = Global::Data::Guild().FindMember(join->uuid)) SetMember(*member);
}

void RaidDamageRankItem::SetRank(int rank) {
    // The number of backgrounds sets how many ranks are honoured. With three, rank 2 gets the icon
    // "frame_ranking_02" and the second background, while rank 4 gets neither.
    const bool isHonoured = rank <= std::ssize(rankBgs);
    labelRank->SetText(Text::Of(rank));
    iconRank->GetNode()->SetActive(isHonoured);
    if (isHonoured) iconRank->SetSpriteName(Text::Format("frame_ranking_{0:00}", rank));
    for (int i = 0; i < std::ssize(rankBgs); ++i) rankBgs[i]->SetActive(rank == i + 1);
}

void RaidDamageRankItem::SetMember(const App::Net::Guild::Join& member) {
    labelLevel->SetText(Text::Of(member.partyLv));
    labelUserName->SetText(member.nick);
    ShowSeal(*iconProfile, Util::GetSealIcon(member.sealId));
    const std::string frame = Util::GetCaveRankFrameIconName(Global::Data::Ranking().GetCaveRank(member.nick));
    // An empty name means no frame for this cave rank, and the sprite is hidden.
    sprFrame->GetNode()->SetActive(!frame.empty());
    if (!frame.empty()) sprFrame->SetSpriteName(frame);
}

void RaidDamageRankItem::SetBoss(int grade) {
    for (const auto [index, row] : Table::Reader().Guild_Raid) {
        // A boss appears in the table by grade, so both must match; the grade decides the full
        // health that the share is measured against.
        if (row.BossID() != nowJoin->boss || row.RaidGrade() != grade) continue;
        const BigInteger damage = nowJoin->damage;
        // Damage can exceed the full health, so the share stops at 1. A share of 0.256 reads
        // "25.60%" and fills the bar to the same point.
        const double share = std::min(BossFightPanel::Share(damage, App::Data::FullHp(row)), 1.0);
        labelMonsterName->SetText(Table::Reader().Monster[row.BossID()].Name());
        iconMonster->SetSpriteName(row.CharacterIcon());
        labelDamage->SetText(damage.ToDisplay(false, true));
        labelDamagePercent->SetText(Text::Format("{0:0.00}%", share * 100));
        sliderMonsterHp->SetValue(static_cast<float>(share));
        return;
    }
}

void RaidDamageRankItem::OnClickButtonInfo() {
    Global::UI::Panel().ShowPanel(RaidDamageRankPartyDetailPanel::Opening{nowJoin});
}

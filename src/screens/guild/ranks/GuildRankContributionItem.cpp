/*
 * Fills a contribution row for a member with points by kind and their sum. The daily view shows
 * missions where the other shows ores.
 */
#include "screens/guild/ranks/GuildRankContributionItem.h"

#include "core/numbers/BigInteger.h"
#include "engine/draw/Label.h"

DESCRIBE(GuildRankContributionItem) {
    FIELD(LBCandy, LBRaid, LBReturn, LBWeapon, LBMission, LBTotal);
}

void GuildRankContributionItem::Init(const Ref<App::Net::Guild::Join>& member, const Points& points, int index,
                                     bool isDay) {
    enum Kind { ORE = 1, RAID = 2, RETURN = 3, WEAPON = 4, MISSION = 7 };
    // The index counts from 0, the place from 1.
    SetUserInfo(member, index + 1);
    LBCandy->GetNode()->SetActive(!isDay);
    LBMission->GetNode()->SetActive(isDay);
    int64_t total = 0;
    for (const auto& [kind, label] : {std::pair(isDay ? MISSION : ORE, isDay ? LBMission : LBCandy),
                                      {RAID, LBRaid},
                                      {RETURN, LBReturn},
                                      {WEAPON, LBWeapon}}) {
        const int given = points.GetOr(kind);
        label->SetText(BigInteger(given).ToDisplay());
        // Only the four kinds shown are summed, so the total agrees with the visible figures.
        total += given;
    }
    LBTotal->SetText(Text::Of(total));
}

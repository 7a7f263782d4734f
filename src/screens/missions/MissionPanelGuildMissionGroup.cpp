/*
 * Fills the guild mission's page in a single pass: title and reward from the mission's place in
 * the tables, progress against a needed total, and a row for each contributor, highest
 * contribution first.
 */
#include "screens/missions/MissionPanelGuildMissionGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Progress.h"
#include "model/user/User.h"
#include "net/records/GuildMission.h"
#include "screens/missions/MissionPanelParticipatedMemberListItem.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CExplore.h"
#include "ui/widgets/Rows.h"

DESCRIBE(MissionPanelGuildMissionGroup) {
    FIELD(progressBar, memberItemGrid, emptyGroup, labelGuildMissionTitle, labelProgress, rewardIcon);
}

void MissionPanelGuildMissionGroup::Init() {
    const auto mission = Global::Data::User().GetGuildMission();
    if (!mission) return;
    const auto place = Table::Reader().Explore[mission->dataIdx];
    const float needed = Table::Const("Mission_ReqContribution");
    labelGuildMissionTitle->SetText(Text::Format("<{0}>", place.Name()));
    labelProgress->SetText(Text::Format("{0}/{1}", mission->curProgress, needed));
    // As needed is a float, 250 of 1000 gives 0.25 for the bar, while the label reads "250/1000".
    progressBar->SetValue(static_cast<float>(mission->curProgress) / needed);
    if (const auto box = Table::GenData().ArmsBoxDesc[place.RewardBox()]) rewardIcon->SetSpriteName(box.IconSprite());

    // A reference, so the sorting below reorders the mission's own list. Equal contributions keep
    // their order: 30, 50, 30 becomes 50, then the first 30, then the second.
    auto& members = mission->memberInfo;
    std::ranges::stable_sort(members, std::greater(), [](const auto& member) { return member->contribution; });
    const auto rows = Rows<MissionPanelParticipatedMemberListItem>(
        memberItemGrid, Template::Find("UI/Mission/MissionParticipatedMemeberItem"), members.size());
    for (size_t i = 0; i < rows.size(); ++i)
        rows[i]->Init(members[i]->uuid, members[i]->contribution, i + 1 == rows.size());
    emptyGroup->SetActive(members.empty());
}

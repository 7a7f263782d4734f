#pragma once

#include <optional>

#include "net/operations/Guilds.h"
#include "screens/guild/GuildPage.h"

class DropDownMenu;
class GuildRankContributionItem;
class GuildRankStoneItem;
class ZYUIWrapContent;

// The members of the player's guild, by what they did for it. It opens on today's contributions.
class GuildRankGrp : public GuildPage {
    COMPONENT(GuildRankGrp, GuildPage)
    NESTED_NAMED_ENUM(RankType, None, StoneWeekRank, AllStoneRank, ContributionRank, ContributionLastWeekRank,
                      ContributionDayRank);

    void Init() override;
    void Refresh() override;

private:
    using Points = App::Net::GuildContribution::Ack::Data;
    using Contributions = OrderedMap<std::string, Points>;  // by member

    void GetContributions();
    void OnRecvContributionList(RankType type, const Ref<App::Net::AckBase>& ack);

    void OnClickDropdownList(int choice);
    void OnClickRefreshBtn();
    void SetRefreshBtn();
    void SetList(RankType type);
    void SortMembers();
    Points PointsOf(const App::Net::Guild::Join& member) const;
    void FillStone(GuildRankStoneItem& row, int index);
    void FillContribution(GuildRankContributionItem& row, int index);

    bool IsStoneList() const { return nowRankType == RankType::StoneWeekRank || nowRankType == RankType::AllStoneRank; }
    const Ref<ZYUIWrapContent>& NowWrap() const { return IsStoneList() ? memberWrap : contributionWrap; }

    Ref<Node> GOStageRankGrp, GOContributionRankGrp, GORefreshBtn, LBRankPeriod;
    std::vector<Ref<Node>> titleGrps;  // above the columns; by RankType, from 1
    Ref<ZYUIWrapContent> memberWrap, contributionWrap;
    Ref<DropDownMenu> rankMenu;

    RankType nowRankType = RankType::None;
    std::map<RankType, Contributions> contributions;   // those that have arrived
    std::vector<Ref<App::Net::Guild::Join>> nowItems;  // as shown, the first on top
};

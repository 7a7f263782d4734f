/*
 * Shows the guild's own members in one of five orders, picked from a drop-down menu. A choice ends
 * in SetList, which stores it in nowRankType, switches the widgets, sorts the members into
 * nowItems and gives a wrap list a callback that fills a row by its index in nowItems. The two ore
 * orders read the members' own records; the three contribution orders need answers from the
 * server, which are kept in contributions as they arrive. The type must be set before the sort,
 * and the sort must come before the rows are filled.
 */
#include "screens/guild/ranks/GuildRankGrp.h"

#include "core/enums/ASSET.h"
#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Button.h"
#include "model/social/Guild.h"
#include "screens/guild/ranks/GuildRankContributionItem.h"
#include "screens/guild/ranks/GuildRankStoneItem.h"
#include "screens/ranks/Badges.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/ShowOnly.h"
#include "ui/widgets/DropDownMenu.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(GuildRankGrp) {
    FIELD(GOStageRankGrp, GOContributionRankGrp, GORefreshBtn, LBRankPeriod, titleGrps, memberWrap, contributionWrap);
    FIELD(rankMenu);
    CLICK(GORefreshBtn, OnClickRefreshBtn);
    // CallLater and CancelCall find the method by this name.
    METHOD(SetRefreshBtn);
}

namespace {

using App::Net::Guild;

constexpr int LIST_ITEM_COUNT_MAX = 8;
constexpr double REFRESH_SECONDS = 60;

App::Data::Guild& OwnGuild() {
    return Global::Data::Guild();
}

// The seconds until the lists may be asked for again.
double SecondsToRefresh() {
    // With a start at 1000 and the clock at 1045, 15 seconds are left. From 1060 on the result is
    // 0 or negative, which the callers take as free.
    return OwnGuild().guildRefreshBtnTime + REFRESH_SECONDS - static_cast<double>(Global::Utils().Secs());
}

// The start is kept in the guild's data, not in this page, so a new Init finds a cooldown that is
// still running.
void StartCooldown() {
    OwnGuild().guildRefreshBtnTime = static_cast<double>(Global::Utils().Secs());
}

// The rarer the ore, the more it counts.
auto OreOrder(const Guild::Join& member, bool ever) {
    using enum App::Enum::ASSET;
    const auto ore = OreOf(member, ever);
    // Negated, since the sort is ascending: 3 pieces become -3 and stand before -1. The tuple
    // looks at GUILD_CANDY2 only when GUILD_CANDY3 is equal, and at GUILD_CANDY1 last.
    const auto of = [&](App::Enum::ASSET kind) { return -ore.GetOr(static_cast<int>(kind)); };
    return std::tuple(of(GUILD_CANDY3), of(GUILD_CANDY2), of(GUILD_CANDY1));
}

// The kinds weigh the same here. Adding in 64 bits keeps several large int amounts from
// overflowing.
int64_t Sum(const App::Net::StringMap<int>& points) {
    int64_t sum = 0;
    for (const auto& [kind, amount] : points) sum += amount;
    return sum;
}

}  // namespace

void GuildRankGrp::Init() {
    std::vector<std::string> names;
    // The text keys count from 01, as the rank types do after None, so the menu's entry 0 stands
    // for type 1.
    for (int i = 1; i <= std::ssize(titleGrps); ++i)
        names.push_back(Util::UIText(Text::Format("UI_GUILD_RANK_TEXT_{0:00}", i)));
    rankMenu->isOpen = false;
    rankMenu->Init(names, On(this, &Self::OnClickDropdownList));
    // Init asks for the lists itself, so it starts the cooldown as a click would. One that is
    // still running is not prolonged.
    if (SecondsToRefresh() <= 0) StartCooldown();
    SetRefreshBtn();
    // None is no entry of the menu, so the choice made below cannot be taken for the list already
    // on show, for which OnClickDropdownList would merely close the menu.
    nowRankType = RankType::None;
    rankMenu->OnClickButtonItem(static_cast<int>(RankType::ContributionDayRank) - 1);
    GetContributions();
}

// The lists are asked for one after the other, today's first.
void GuildRankGrp::GetContributions() {
    using enum RankType;
    // Makes the handler for one answer: it stores the list and then starts the next request. Once
    // the page is gone the lease is empty, and the chain ends there.
    const auto take = [self = Lease(this)](RankType type, Action then = {}) {
        return [=](const std::exception*, const Ref<App::Net::AckBase>& ack) {
            if (!self) return;
            self->OnRecvContributionList(type, ack);
            then();
        };
    };
    // Built from the last link to the first, because a handler captures the request that follows
    // it.
    const Action lastWeek = [=] { OwnGuild().GetContributionLastWeekRank(take(ContributionLastWeekRank)); };
    const Action thisWeek = [=] { OwnGuild().GetNowContribution(take(ContributionRank, lastWeek)); };
    OwnGuild().GetDayContribution(take(ContributionDayRank, thisWeek));
    FetchBadges({this, [this] { Refresh(); }});
}

void GuildRankGrp::OnRecvContributionList(RankType type, const Ref<App::Net::AckBase>& ack) {
    // An answer for another list than the one on show is only stored; SetList finds it when the
    // player turns to it. A later answer replaces the earlier one.
    contributions[type] = ack.As<App::Net::GuildContribution::Ack>()->data;
    if (type == nowRankType) SetList(type);
}

void GuildRankGrp::OnClickDropdownList(int choice) {
    // Menu entries count from 0 and types from 1: entry 4 is type 5, ContributionDayRank.
    const auto type = static_cast<RankType>(choice + 1);
    type == nowRankType ? rankMenu->Open(false) : SetList(type);
}

void GuildRankGrp::OnClickRefreshBtn() {
    if (SecondsToRefresh() > 0) return;
    StartCooldown();
    SetRefreshBtn();
    OwnGuild().SetContributionRefresh(true);
    GetContributions();
}

// The button is grey until the lists may be asked for again.
void GuildRankGrp::SetRefreshBtn() {
    const double left = SecondsToRefresh();
    GORefreshBtn->Get<Button>()->SetEnabled(left <= 0);
    // A call that is still pending is dropped first, so that no two timers run side by side. With
    // 15 seconds left the method comes back after 15 seconds and either frees the button or waits
    // for what remains.
    CancelCall("SetRefreshBtn");
    if (left > 0) CallLater("SetRefreshBtn", static_cast<float>(left));
}

void GuildRankGrp::SetList(RankType type) {
    // Comes first, because IsStoneList, SortMembers and the fill callbacks read it.
    nowRankType = type;
    rankMenu->Open(false);
    Util::ShowOnly(titleGrps, static_cast<int>(type) - 1);
    LBRankPeriod->SetActive(type == RankType::ContributionLastWeekRank);
    GORefreshBtn->SetActive(!IsStoneList());
    GOStageRankGrp->SetActive(IsStoneList());
    GOContributionRankGrp->SetActive(!IsStoneList());

    SortMembers();
    // Taken after the sort, which rebuilds nowItems. For contributions that have not arrived it is
    // 0, and OnRecvContributionList calls SetList again when they do.
    const int count = static_cast<int>(nowItems.size());
    if (IsStoneList())
        memberWrap->Show<GuildRankStoneItem>(Template::Find("UI/Guild/GuildRankStoneItem"), LIST_ITEM_COUNT_MAX, count,
                                             On(this, &Self::FillStone));
    else
        contributionWrap->Show<GuildRankContributionItem>(Template::Find("UI/Guild/GuildRankContributionItem"),
                                                          LIST_ITEM_COUNT_MAX, count,
                                                          On(this, &Self::FillContribution));
}

// The members have changed: the list stays where it is, unless one came or left.
void GuildRankGrp::Refresh() {
    const size_t before = nowItems.size();
    SortMembers();
    // Only the number is compared. If one member left and another came, it is equal, and the rows
    // are updated in place from the newly sorted nowItems.
    nowItems.size() == before ? NowWrap()->UpdateChildren() : SetList(nowRankType);
}

// Members who are equal keep the guild's own order. A list that has not arrived is empty.
void GuildRankGrp::SortMembers() {
    nowItems.clear();
    // This also guards PointsOf, whose at would throw for a type that has no entry in
    // contributions.
    if (!OwnGuild().Data() || (!IsStoneList() && !contributions.contains(nowRankType))) return;
    nowItems.assign(OwnGuild().Data()->joins.begin(), OwnGuild().Data()->joins.end());
    const bool ever = nowRankType == RankType::AllStoneRank;
    if (IsStoneList())
        std::ranges::stable_sort(nowItems, {}, [&](const auto& member) { return OreOrder(*member, ever); });
    else
        std::ranges::stable_sort(nowItems, std::greater(), [&](const auto& member) { return Sum(PointsOf(*member)); });
}

GuildRankGrp::Points GuildRankGrp::PointsOf(const Guild::Join& member) const {
    // A member who is missing from the list gets empty points and thus a sum of 0, but still has a
    // row.
    const Points* points = contributions.at(nowRankType).Find(member.uuid);
    return points ? *points : Points();
}

void GuildRankGrp::FillStone(GuildRankStoneItem& row, int index) {
    using enum GuildRankStoneItem::STONE_TYPE;
    row.Init(nowItems.at(index), nowRankType == RankType::StoneWeekRank ? SEASON : TOTAL, index);
}

void GuildRankGrp::FillContribution(GuildRankContributionItem& row, int index) {
    const auto& member = nowItems.at(index);
    row.Init(member, PointsOf(*member), index, nowRankType == RankType::ContributionDayRank);
}

/*
 * Runs the guild's season rewards, contribution ranks, golden bell and daily shop counts. A
 * request's reply is first written into Guild, User or their assets, and only then is onRecv
 * called, so the caller already reads the new state. This week's and last week's ranks and the
 * join count are reused while they still fit the season or the members; onRecv then runs before
 * the method returns.
 */
#include "core/enums/GUILD_SEASON_STATE.h"
#include "core/time/CUtils.h"
#include "model/social/Guild.h"
#include "model/user/TellError.h"
#include "model/user/User.h"

namespace App::Data {
namespace {

using Enum::ASSET;
using Enum::GUILD_SEASON_STATE;
using ContributionAck = Net::GuildContribution::Ack;

constexpr int THIS_PERIOD = 0, LAST_PERIOD = 1;
constexpr int BY_WEEK = 1, BY_DAY = 2;
constexpr int CONTRIBUTION_SECONDS = 600;  // for which this week's ranks are reused

bool IsIn(const Ref<Net::Guild::Season>& season, GUILD_SEASON_STATE state) {
    return season && season->state == static_cast<int>(state);
}

// The contributions can be asked for before the season is known.
int NumberOf(const Ref<Net::Guild::Season>& season) {
    // The 0 differs from a real season's number, so ranks fetched before the season was known are
    // fetched again once it is.
    return season ? season->idx : 0;
}

}  // namespace

bool Guild::IsEnableMimic(int stageNo) {
    User& user = Global::Data::User();
    // With NowMax at 50, stage 51 can pass and stage 50 cannot.
    if (!Season || !data || !user.IsLoaded() || user.Guild() == 0 || user.NowMax() >= stageNo) return false;
    const auto reward = user.StageReward().GetOr(stageNo);
    if (!reward || reward->MimicCandy() == 0) return false;

    const int64_t now = Global::Utils().Secs();
    if (IsIn(Season, GUILD_SEASON_STATE::COLLECT)) return now < Season->end && user.Mimic() == user.Guild();
    // Collecting ends before the second Season->end and the reward phase starts after it, so in
    // that very second both answer false. A yes in the reward phase also writes the player's guild
    // into User, so this is more than a question.
    if (!IsIn(Season, GUILD_SEASON_STATE::REWARD) || Season->end >= now) return false;
    user.SetMimic(user.Guild());
    return true;
}

bool Guild::EnableMimicReward() const {
    const auto self = Self();
    return !IsMimicReward && self && !self->candy.IsEmpty();
}

void Guild::MimicCandy(OnRecv onRecv) {
    const auto take = [guild = Lease(this), onRecv](Net::GuildMimicCandy::Ack& ack) {
        const bool granted = ack.result == Net::Result::SUCCESS;
        // Refusals arrive here too, because of takesRefusals. This one is passed on with a null
        // error, since its season is still worth taking; the caller has to read ack.result to tell
        // it from a grant.
        if (!granted && ack.result != "__guild_not_reward_period") return TellMember(onRecv)(ack.result);
        if (ack.season) guild->Season = ack.season;
        if (granted) guild->TakeCandy(ack);
        onRecv(nullptr, &ack);
    };
    Ask<Net::GuildMimicCandy>(Make<Net::GuildMimicCandy::Req>(), take, TellMember(onRecv),
                              {.mayGetLost = true, .takesRefusals = true});
}

void Guild::TakeCandy(const Net::GuildMimicCandy::Ack& ack) {
    if (data) data->candy = ack.candy;
    // The member's candy and the player's assets take the same amounts, and the assets are set
    // even when there is no member entry.
    if (const auto self = Self()) self->candy = ack.join;
    auto& assets = Global::Data::User().Assets();
    for (const auto& [kind, amount] : ack.join) assets[static_cast<int>(kind)]->SetCost(std::to_string(amount));
}

void Guild::MimicReward(OnRecv onRecv) {
    const auto take = [guild = Lease(this), onRecv](Net::GuildMimicReward::Ack& ack) {
        auto& user = Global::Data::User();
        // Weapons come as gains to add, diamonds as the amount that remains.
        for (const auto& [weapon, count] : ack.gains) user.AddWeaponInven(static_cast<int>(weapon), count);
        if (ack.remain) user.Assets()[ASSET::DIAMOND]->SetCost(ack.remain->value);
        user.SetBestCandyRecord(ack.bestCandyRecord);
        // Set before onRecv, so that EnableMimicReward already says no when the caller redraws.
        guild->IsMimicReward = true;
        onRecv(nullptr, &ack);
    };
    Ask<Net::GuildMimicReward>(Make<Net::GuildMimicReward::Req>(), take, TellMember(onRecv), {.covered = true});
}

void Guild::MimicJoins(OnRecv onRecv) {
    const bool counted = IsIn(Season, GUILD_SEASON_STATE::CALCULATING);
    // Outside CALCULATING the answer is 0 without a request. The order of the tests matters:
    // Season is known to exist only once counted is true, and data is known to exist when the
    // stored count is read below.
    if (!counted || (data && data->mimicJoinsSeason == Season->idx)) {
        const auto known = Make<Net::GuildMimicJoins::Ack>();
        known->count = counted ? data->mimicJoins : 0;
        return onRecv(nullptr, known);
    }
    const auto take = [guild = Lease(this), onRecv](Net::GuildMimicJoins::Ack& ack) {
        if (guild->data) {
            guild->data->mimicJoins = ack.count;
            guild->data->mimicJoinsSeason = guild->Season->idx;
        }
        onRecv(nullptr, &ack);
    };
    Ask<Net::GuildMimicJoins>(Make<Net::GuildMimicJoins::Req>(), take, TellError(onRecv),
                              {.covered = true, .mayGetLost = true});
}

void Guild::MimicCandyClear() {
    if (!data) return;
    for (const auto& member : data->joins) member->candy.Clear();
}

void Guild::GoldenBell(int idx, int asset, OnRecv onRecv) {
    const auto take = [guild = Lease(this), idx, asset, onRecv](const Net::GuildGoldenBell::Ack& ack) {
        if (asset == static_cast<int>(ASSET::GUILD_GOLD)) guild->GuildGold()->SetCost(ack.remain->value);
        if (asset == static_cast<int>(ASSET::DIAMOND))
            Global::Data::User().Assets()[ack.remain->idx]->SetCost(ack.remain->value);
        // Get may answer without fetching while the record is fresh, so the ring is entered here
        // by hand.
        if (guild->data) guild->data->bell.Add(idx, ack.bell);
        guild->Get([onRecv](auto&&...) { onRecv(nullptr, nullptr); });  // it rang, whatever becomes of this
    };
    Ask<Net::GuildGoldenBell>(Make<Net::GuildGoldenBell::Req>(idx, asset), take, TellMember(onRecv), {.covered = true});
}

bool Guild::CoversMembers(const Contributions& ranks) const {
    // Equal sizes and every member found mean the same set of people. Ranks of A and B do not
    // cover members A and C, though both have two entries, so somebody joining or leaving forces a
    // fetch.
    return ranks && data && ranks->Size() == data->joins.size() &&
           std::ranges::all_of(data->joins, [&](const auto& member) { return ranks->Contains(member->uuid); });
}

void Guild::AnswerContribution(const OnRecv& onRecv, int season, const Contributions& ranks) {
    // Needs ranks that are set, which CoversMembers has checked for both callers. The season is
    // the caller's, 0 for this week's ranks.
    const auto ack = Make<ContributionAck>();
    ack->season = season;
    ack->data = *ranks;
    onRecv(nullptr, ack);
}

void Guild::AskContribution(int prevIdx, int type, std::function<void(const Ref<ContributionAck>&)> take) {
    const auto req = Make<Net::GuildContribution::Req>();
    req->prevIdx = prevIdx;
    req->type = type;
    // No handler for refusals is passed, so take, and with it onRecv, stays silent on failure.
    Ask<Net::GuildContribution>(req, [take = std::move(take)](ContributionAck& ack) { take(&ack); },
                                {.covered = true, .mayGetLost = true});
}

void Guild::GetNowContribution(OnRecv onRecv) {
    const int64_t now = Global::Utils().Secs();
    // Ranks asked for at second 1000 are reused up to 1599 and fetched again from 1600, or sooner
    // after SetContributionRefresh(true) or a change of season.
    const bool isFresh = !guildContributionListRefresh && nowSeason == NumberOf(Season) &&
                         now - guildContributionRefreshTime < CONTRIBUTION_SECONDS;
    if (isFresh && CoversMembers(contributionNowRanks)) return AnswerContribution(onRecv, 0, contributionNowRanks);

    guildContributionListRefresh = false;
    nowSeason = NumberOf(Season);
    guildContributionRefreshTime = now;
    contributionNowRanks.reset();  // or a failed fetch would leave the old ranks looking fresh
    AskContribution(THIS_PERIOD, BY_WEEK, [this, onRecv](const Ref<ContributionAck>& ack) {
        contributionNowRanks = ack->data;
        onRecv(nullptr, ack);
    });
}

void Guild::GetContributionLastWeekRank(OnRecv onRecv) {
    // These ranks have no time limit, only a season. Fetched in season 12 they are kept as 11; in
    // season 13 the test 13 == 11 + 1 fails and they are fetched anew.
    if (CoversMembers(contributionLastWeekRanks) && NumberOf(Season) == contributionRankSeason + 1)
        return AnswerContribution(onRecv, contributionRankSeason, contributionLastWeekRanks);
    AskContribution(LAST_PERIOD, BY_WEEK, [this, onRecv](const Ref<ContributionAck>& ack) {
        contributionRankSeason = NumberOf(Season) - 1;
        contributionLastWeekRanks = ack->data;
        onRecv(nullptr, ack);
    });
}

void Guild::GetDayContribution(OnRecv onRecv) {
    AskContribution(THIS_PERIOD, BY_DAY, [this, onRecv](const Ref<ContributionAck>& ack) {
        contributionDayRanks = ack->data;
        onRecv(nullptr, ack);
    });
}

const Ref<Asset>& Guild::GuildGold() {
    if (!guildGold) guildGold = Make<Asset>(ASSET::GUILD_GOLD, 0);
    return guildGold;
}

void Guild::SetGuildShopInfo(const ShopCounts& list) {
    guildShopInfo = list;
    guildShopTime = Global::Utils().Secs();
}

int Guild::GetGuildShopCount(int idx) const {
    // Counts of an earlier day read as 0 but stay stored until the next write.
    if (!guildShopInfo || !Global::Utils().IsToday(guildShopTime)) return 0;
    for (const auto& item : *guildShopInfo)
        if (item->idx == idx) return item->count;
    return 0;
}

void Guild::SetGuildShopCount(int idx, int count) {
    if (!guildShopInfo) return;
    // Drops the old day's counts and stamps the list with today. Without it the new count would
    // keep the old time and read as 0.
    if (!Global::Utils().IsToday(guildShopTime)) SetGuildShopInfo({});
    ShopCounts& items = *guildShopInfo;
    auto item = std::ranges::find_if(items, [idx](const auto& other) { return other->idx == idx; });
    // The insert may move the vector's storage, so the iterator is replaced by the one it returns.
    if (item == items.end()) item = items.insert(item, Make<Net::GuildShopInfo::Ack::Item>());
    (*item)->idx = idx;
    (*item)->count = count;
}

}  // namespace App::Data

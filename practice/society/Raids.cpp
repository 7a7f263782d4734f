#include "practice/society/Raids.h"

#include "core/enums/SHOP_EVENT.h"
#include "model/rules/DailyClose.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/society/Standings.h"
#include "tables/rows/CGuild_Raid.h"
#include "tables/rows/CRaidReward.h"

namespace Practice {

FIELDS_OF(GuildRaids, gid, openDate, openNum, maxLv, raid, history, battles, day, fights);
FIELDS_OF(Raids, guilds);

namespace {

// The kinds of mail whose words the client knows.
enum Letter { OPENED = 8, WON = 9, OVER = 13 };

struct Words {
    std::string opener, nick, grade, idx, battleCount;
    FIELDS(opener, nick, grade, idx, battleCount);
};

void Post(const GuildHall& hall, GuildMember& member, Letter kind, const Words& words, const std::vector<int>& boxes) {
    if (!member.IsIn() || member.uid >= Standing::FIRST_RIVAL) return;
    const auto mail = member.post.emplace_back(Make<InBox>());
    mail->category = kind;
    mail->name = hall.name;
    mail->body = Json::Encode(words);
    for (const int box : boxes)
        mail->items.push_back(Make<RewardItem>(static_cast<int>(REWARD_TYPE::ARMS_BOX), 1, box));
}

App::Data::DailyClose Closing() {
    return App::Data::DailyClose::At(Global::Utils().ToLocalTime());
}

std::vector<int> BoxesBetween(size_t before, size_t after) {
    std::vector<int> boxes;
    for (const auto [id, row] : Table::Reader().RaidReward)
        if (std::cmp_less(before, row.JoinCount()) && std::cmp_less_equal(row.JoinCount(), after))
            boxes.push_back(row.RewardBox());
    return boxes;
}

struct RaidEnds {
    static constexpr const char* NAME = "raid_ends";
    int64_t gid = 0, opened = 0;
    FIELDS(gid, opened);
};

WHEN_DUE(RaidEnds) {
    for (GuildHall& hall : Guilds::In(player).halls)
        if (hall.gid == due.gid) GuildRaids::Of(player, hall).EndOnTime(player, hall, due.opened);
}

}  // namespace

GuildRaids& GuildRaids::Of(Player& player, const GuildHall& hall) {
    auto& guilds = player.world.Page<Raids>().guilds;
    const auto found = std::ranges::find(guilds, hall.gid, &GuildRaids::gid);
    GuildRaids& raids = found != guilds.end() ? *found : guilds.emplace_back(GuildRaids{.gid = hall.gid});
    raids.BeginDay();
    return raids;
}

void GuildRaids::BeginDay() {
    if (day == Today() || IsRunning()) return;
    day = Today();
    openNum = 0;
    raid = nullptr;
    history.clear();
    fights.Clear();
}

bool GuildRaids::MayOpen() const {
    return !IsRunning() && openNum < Table::ConstInt("Raid_Open_Count") &&
           !Closing().Covers(Global::Utils().ToLocalTime());
}

void GuildRaids::Open(Player& player, GuildHall& hall, const GuildMember& opener, int grade) {
    Require(MayOpen(), App::Data::RAID_CLOSED);
    Require(grade <= maxLv + 1 && Table::GenData().GuildRaid.Contains(grade));
    if (raid) history.push_back(raid);
    const Standing& standing = player.world.Page<Standings>().Of(opener.uid);
    raid = Make<RaidBoss>();
    raid->grade = grade;
    raid->state = static_cast<int>(RAID_STATE::RUNNING);
    raid->openDate = Now();
    raid->opener = standing.nick;
    for (const auto& [level, row] : Table::GenData().GuildRaid[grade])
        raid->boss.Add(row.BossID(), App::Data::FullHp(row).ToNet());
    openDate = Now();
    ++openNum;
    battles.clear();

    hall.Write(player, opener, GUILD_MSG_TYPE::RAID_OPEN, {std::to_string(grade)});
    for (GuildMember& member : hall.members)
        if (member.uid != opener.uid)
            Post(hall, member, OPENED, {.opener = standing.nick, .grade = std::to_string(grade)}, {});
    player.Plan(Global::CUtils::ToSecs(Closing().begin), RaidEnds{hall.gid, openDate});
}

void GuildRaids::EndOnTime(Player& player, GuildHall& hall, int64_t opened) {
    if (!IsRunning() || raid->openDate != opened) return;
    End(hall, RAID_STATE::ENDED);
    Tell(player, hall, true);
}

void GuildRaids::End(GuildHall& hall, RAID_STATE how) {
    raid->state = static_cast<int>(how);
    battles.clear();
    size_t before = 0;
    for (const auto& earlier : history) before += earlier->joins.size();
    const std::vector<int> boxes = BoxesBetween(before, before + raid->joins.size());
    if (boxes.empty()) return;
    const Words words{.grade = std::to_string(raid->grade), .battleCount = std::to_string(raid->joins.size())};
    for (GuildMember& member : hall.members) Post(hall, member, OVER, words, boxes);
}

void GuildRaids::EndBattleOf(const Player& player) {
    std::erase_if(battles, [&](const auto& battle) { return battle->nick == player.Name(); });
}

void GuildRaids::GiveFightBack(Player& player) {
    for (GuildRaids& raids : player.world.Page<Raids>().guilds) {
        const int fights = raids.fights.GetOr(player.Id());
        if (fights == 0 || raids.day != Today()) continue;
        raids.fights.Set(player.Id(), fights - 1);
        raids.EndBattleOf(player);
    }
}

void GuildRaids::ForgetOldBattles() {
    const int64_t oldest = Now() - Table::ConstInt("Raid_Time");
    std::erase_if(battles, [oldest](const auto& battle) { return battle->ttl <= oldest; });
}

void GuildRaids::Beat(Player& player, GuildHall& hall, const TBL::Data::CGuild_Raid& boss) {
    std::vector<int> boxes{boss.ClearRewardBox()};
    if (player.world.Page<EventNotes>().events->IsActiveEvent(SHOP_EVENT::RAID_HOLY_UP, 0)) boxes.push_back(boxes[0]);
    for (GuildMember& member : hall.members) {
        const auto helped = [&](const auto& join) { return join->uuid == member.uuid && join->boss == boss.BossID(); };
        if (std::ranges::any_of(raid->joins, helped))
            Post(hall, member, WON, {.nick = player.Name(), .idx = std::to_string(boss.Index())}, boxes);
    }
    hall.Earn(GuildDeed::BOSS);
    hall.Write(player, *hall.Find(player.Id()), GUILD_MSG_TYPE::RAID_KILL, {std::to_string(boss.BossID())});

    if (std::ranges::any_of(raid->boss, [](const auto& left) { return left.second != "0"; })) return;
    maxLv = std::max(maxLv, raid->grade);
    if (IsRunning()) End(hall, RAID_STATE::ENDED);
}

void GuildRaids::Describe(RaidBossInfoAck& ack) {
    ForgetOldBattles();
    ack.openDate = openDate;
    ack.openNum = openNum;
    ack.maxLv = maxLv;
    ack.raid = raid;
    ack.history = history;
    ack.nowList = battles;
}

void GuildRaids::Tell(Player& player, const GuildHall& hall, bool all) {
    RaidBossInfoAck news;
    Describe(news);
    for (const GuildMember& member : hall.members)
        if (member.IsIn() && (all || member.uid != player.Id()) && member.uid < Standing::FIRST_RIVAL)
            player.Notify(member.uid, "_raid_info_notify", news);
}

}  // namespace Practice

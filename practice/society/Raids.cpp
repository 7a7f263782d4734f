/*
 * Runs the guilds' raids from opening to the last chest. Open starts a raid and plans a RaidEnds
 * for closing time; Add takes a fight's damage off a boss and calls Beat when he falls, and Beat
 * ends the raid after the last boss. End pays the chests through Reward, which may be called again
 * at will because paidChests remembers what has been given. The raids of the guilds and the
 * players' fights of the day share one page of the world's notebook.
 */
#include "practice/society/Raids.h"

#include "core/enums/SHOP_EVENT.h"
#include "model/rules/DailyClose.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/society/Standings.h"
#include "tables/rows/CGuild_Raid.h"
#include "tables/rows/CRaidReward.h"

namespace Practice {

FIELDS_OF(GuildRaids, gid, openDate, openNum, maxLv, raid, history, battles, paidChests);
FIELDS_OF(Raids, guilds, day, fights);

namespace {

// The kinds of mail whose words the client knows.
enum Letter { OPENED = 8, WON = 9, OVER = 13 };

struct Words {
    std::string opener, nick, grade, idx, battleCount;
    FIELDS(opener, nick, grade, idx, battleCount);
};

// The words travel as JSON in the mail's body. Without boxes the mail has no items.
void Post(const GuildHall& hall, GuildMember& member, Letter kind, const Words& words, const std::vector<int>& boxes) {
    const auto mail = Make<InBox>();
    mail->category = kind;
    mail->name = hall.name;
    mail->body = Json::Encode(words);
    for (const int box : boxes)
        mail->items.push_back(Make<RewardItem>(static_cast<int>(REWARD_TYPE::ARMS_BOX), 1, box));
    member.Send(mail);
}

App::Data::DailyClose Closing() {
    return App::Data::DailyClose::At(Global::Utils().ToLocalTime());
}

// The mail for a member who helped against a boss.
void SendTreasure(Player& player, const GuildHall& hall, GuildMember& member, const TBL::Data::CGuild_Raid& boss,
                  const std::string& killer) {
    std::vector<int> boxes{boss.ClearRewardBox()};
    // During the event the same box is simply given twice.
    if (player.world.Read<EventNotes>().events->IsActiveEvent(SHOP_EVENT::RAID_HOLY_UP, 0)) boxes.push_back(boxes[0]);
    const auto by = std::ranges::find(hall.members, killer, &GuildMember::uuid);
    const Standing* known = player.world.Read<Standings>().Find(by->uid);
    Post(hall, member, WON, {.nick = known ? known->nick : "", .idx = std::to_string(boss.Index())}, boxes);
}

// A bit for each chest that so many fights have reached.
int ChestsFor(size_t fights) {
    // Chests add up: if chest 1 needs 10 fights and chest 2 needs 30, then 12 fights give 2 (bit
    // 1) and 30 give 6 (bits 1 and 2). The comparison is the mixed-sign one because the row's
    // count is signed and the number of fights is not.
    int chests = 0;
    for (const auto [id, row] : Table::Reader().RaidReward)
        if (std::cmp_less_equal(row.JoinCount(), fights)) chests |= 1 << id;
    return chests;
}

// The reverse of ChestsFor: turns the bits back into the boxes of their rows. The shift binds
// tighter than the &, so each bit is tested by itself.
std::vector<int> BoxesOf(int chests) {
    std::vector<int> boxes;
    for (const auto [id, row] : Table::Reader().RaidReward)
        if (chests & 1 << id) boxes.push_back(row.RewardBox());
    return boxes;
}

// Names the guild by its id and the raid by its opening time, so that it can tell when it comes
// due whether that raid is still the one going on.
struct RaidEnds {
    static constexpr const char* NAME = "raid_ends";
    int64_t gid = 0, opened = 0;
    FIELDS(gid, opened);
};

// A guild that is gone by then is passed over.
WHEN_DUE(RaidEnds) {
    if (GuildHall* hall = Guilds::In(player).Find(due.gid))
        GuildRaids::Of(player, *hall).EndOnTime(player, *hall, due.opened);
}

}  // namespace

Raids& Raids::OfToday(Player& player) {
    Raids& all = player.world.Page<Raids>();
    // The exchange stores today and gives the day before the call, so the first call on a new day
    // clears the counts and later ones leave them.
    if (std::exchange(all.day, Today()) != Today()) all.fights.Clear();
    return all;
}

GuildRaids& GuildRaids::Of(Player& player, const GuildHall& hall) {
    auto& guilds = player.world.Page<Raids>().guilds;
    const auto found = std::ranges::find(guilds, hall.gid, &GuildRaids::gid);
    // A guild gets its entry on first use. That may move the other entries of the vector, so a
    // reference from an earlier call must not be kept across a call for a new guild.
    return found != guilds.end() ? *found : guilds.emplace_back(GuildRaids{.gid = hall.gid});
}

bool GuildRaids::MayOpen() const {
    // openNum belongs to the day of openDate, so it limits only when that is today; an old count
    // does not block a new day.
    return !IsRunning() && (!IsOfToday() || openNum < Table::ConstInt("Raid_Open_Count")) &&
           !Closing().Covers(Global::Utils().ToLocalTime());
}

void GuildRaids::Open(Player& player, GuildHall& hall, const GuildMember& opener, int grade) {
    Require(MayOpen(), App::Data::RAID_CLOSED);
    // With a best grade of 4, grade 5 is the highest allowed. The table check refuses grades that
    // do not exist, such as 0.
    Require(grade <= maxLv + 1 && Table::GenData().GuildRaid.Contains(grade));
    // This has to come before openDate is set below, because IsOfToday reads it. On the same day
    // the former raid joins the history and its fights go on counting for the chests; on a new day
    // history, count and paid chests start over.
    if (IsOfToday()) {
        history.push_back(raid);
    } else {
        history.clear();
        openNum = paidChests = 0;
    }
    const Standing& standing = player.world.Read<Standings>().Of(opener.uid);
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
        if (member.IsIn() && member.uid != opener.uid && !standing.IsRival())
            Post(hall, member, OPENED, {.opener = standing.nick, .grade = std::to_string(grade)}, {});
    player.Plan(Global::CUtils::ToSecs(Closing().begin), RaidEnds{hall.gid, openDate});
}

void GuildRaids::OpenByMadeUpMaster(Player& player, GuildHall& hall) {
    const GuildMember* master = hall.MadeUpMaster();
    if (!master || !MayOpen()) return;
    const int next = std::min(maxLv + 1, Table::GenData().GuildRaid.Count());
    // Too hard means that somebody fought and not one boss fell. With maxLv 4 and at least five
    // grades in the table next is 5, or 4 after such a raid.
    const bool wasTooHard = raid && raid->grade > 1 && !raid->joins.empty() &&
                            std::ranges::all_of(raid->boss, [](const auto& left) { return left.second != "0"; });
    Open(player, hall, *master, wasTooHard ? next - 1 : next);
    Tell(player, hall);
}

void GuildRaids::EndOnTime(Player& player, GuildHall& hall, int64_t opened) {
    // If the raid was beaten and another opened since, the opening time differs and the later raid
    // is left alone.
    if (!IsRunning() || raid->openDate != opened) return;
    End(hall, RAID_STATE::ENDED);
    Tell(player, hall, true);
}

void GuildRaids::End(GuildHall& hall, RAID_STATE how) {
    raid->state = static_cast<int>(how);
    battles.clear();
    Reward(hall);
}

void GuildRaids::Reward(GuildHall& hall) {
    std::vector<Ref<RaidBoss::Join>> fights = raid->joins;
    // Chests count the fights of all the day's raids, not just of this one; the battleCount in the
    // mail tells of this raid only.
    for (const auto& earlier : history) fights.insert(fights.end(), earlier->joins.begin(), earlier->joins.end());
    // Only newly reached chests are due, and they are marked as paid at once: with reached 3 and
    // paid 1, due is 2. A second call with no more fights gives 0 and sends nothing.
    const int reached = ChestsFor(fights.size()), due = reached & ~std::exchange(paidChests, reached);
    if (due == 0) return;
    const Words words{.grade = std::to_string(raid->grade), .battleCount = std::to_string(raid->joins.size())};
    for (GuildMember& member : hall.members) {
        const auto isOwn = [&](const auto& fight) { return fight->uuid == member.uuid; };
        if (member.IsIn() || std::ranges::any_of(fights, isOwn)) Post(hall, member, OVER, words, BoxesOf(due));
    }
}

void GuildRaids::EndBattleOf(const Player& player) {
    std::erase_if(battles, [&](const auto& battle) { return battle->nick == player.Name(); });
}

void GuildRaids::CountFight(Player& player) {
    StringMap<int>& today = Raids::OfToday(player).fights;
    // Checked before counting, so a refused fight leaves the count as it is. With a limit of 3,
    // counts 0 to 2 pass and 3 is refused.
    Require(today.GetOr(player.Id()) < Table::ConstInt("Raid_Battle_Count"), "__raid_no_fights");
    today.Set(player.Id(), today.GetOr(player.Id()) + 1);
}

void GuildRaids::ForgetOldBattles() {
    // The ttl is compared as a starting time: with Raid_Time 180 and the clock at 1000, battles
    // from 820 or before are dropped.
    const int64_t oldest = Now() - Table::ConstInt("Raid_Time");
    std::erase_if(battles, [oldest](const auto& battle) { return battle->ttl <= oldest; });
}

// Looks in the history too, so that a fight reported after the next raid has opened still finds
// its own. Gives null when no raid has that time.
Ref<RaidBoss> GuildRaids::OpenedAt(int64_t time) const {
    if (raid && raid->openDate == time) return raid;
    const auto earlier = std::ranges::find(history, time, [](const auto& each) { return each->openDate; });
    return earlier == history.end() ? nullptr : *earlier;
}

bool GuildRaids::Add(Player& player, GuildHall& hall, RaidBoss& to, const TBL::Data::CGuild_Raid& boss,
                     const Ref<RaidBoss::Join>& fight, const BigInteger& damage) {
    // Negative damage counts as none and health stops at 0: 500 less 800 leaves 0.
    const BigInteger had = to.boss[boss.BossID()], left = (had - damage.max(0)).max(0);
    to.boss.Set(boss.BossID(), left.ToNet());
    Ref<RaidBoss::Join> last;
    bool hasHelped = false;
    for (const auto& join : to.joins) {
        if (join->boss != fight->boss) continue;
        // Strictly later, so among equals the first in the list stays. Helpers after the kill copy
        // the time of the one who beat the boss, and must not take his place.
        if (!last || join->lastJoin > last->lastJoin) last = join;
        hasHelped = hasHelped || join->uuid == fight->uuid;
    }
    // Added after the search, which must see only earlier fights, and before Beat, which goes
    // through the joins and so finds the winner too.
    to.joins.push_back(fight);
    if (!had.IsZero()) {
        // Clocks may disagree, so a fight on a living boss is moved past the last one: after 1000,
        // a reported 990 becomes 1001.
        if (last) fight->lastJoin = std::max(fight->lastJoin, last->lastJoin + 1);
        if (left.IsZero()) Beat(player, hall, to, boss);
    } else if (last) {
        fight->lastJoin = last->lastJoin;
        // Whoever fought this boss before has had the treasure already, from Beat or from an
        // earlier late fight.
        if (!hasHelped) SendTreasure(player, hall, *hall.Find(player.Id()), boss, last->uuid);
    }
    // A late fight can still reach another chest after the raid is over. If Beat has just ended
    // the raid, this second call finds nothing due.
    if (!IsRunning()) Reward(hall);
    return left.IsZero();
}

void GuildRaids::Beat(Player& player, GuildHall& hall, const RaidBoss& in, const TBL::Data::CGuild_Raid& boss) {
    const GuildMember& self = *hall.Find(player.Id());
    for (GuildMember& member : hall.members) {
        const auto helped = [&](const auto& fight) {
            return fight->uuid == member.uuid && fight->boss == boss.BossID();
        };
        // One treasure for each member who helped, however many fights they had against him.
        if (std::ranges::any_of(in.joins, helped)) SendTreasure(player, hall, member, boss, self.uuid);
    }
    hall.Earn(GuildDeed::BOSS);
    hall.Write(player, self, GUILD_MSG_TYPE::RAID_KILL, {std::to_string(boss.BossID())});

    // A beaten boss has the text "0"; while another has something left, the raid goes on.
    if (std::ranges::any_of(in.boss, [](const auto& left) { return left.second != "0"; })) return;
    maxLv = std::max(maxLv, in.grade);
    // A late win in an earlier raid raises maxLv but must not end the one that is running now.
    if (IsRunning() && &in == raid.Get()) End(hall, RAID_STATE::ENDED);
}

void GuildRaids::Describe(RaidBossInfoAck& ack) {
    ForgetOldBattles();
    ack.openDate = openDate;
    ack.openNum = openNum;
    ack.maxLv = maxLv;
    ack.nowList = battles;
    // Raids of an earlier day are not shown, though their date and count are still sent.
    if (!IsOfToday()) return;
    ack.raid = raid;
    ack.history = history;
}

void GuildRaids::Tell(Player& player, const GuildHall& hall, bool all) {
    RaidBossInfoAck news;
    Describe(news);
    for (const GuildMember& member : hall.members)
        if (member.IsIn() && (all || member.uid != player.Id()) && member.uid < Standing::FIRST_RIVAL)
            player.Notify(member.uid, "_raid_info_notify", news);
}

void GuildRaids::TellOnly(Player& player) {
    RaidBossInfoAck news;
    Describe(news);
    player.Notify("_raid_info_notify", news);
}

}  // namespace Practice

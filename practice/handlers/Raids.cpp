// The guild's raid: opened, fought and called off.
#include "practice/society/Raids.h"

#include "core/enums/SHOP_EVENT.h"
#include "net/operations/Raids.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/account/Fight.h"
#include "practice/society/Standings.h"
#include "tables/rows/CGuild_Raid.h"

namespace Practice {
namespace {

using TBL::Data::CGuild_Raid;

// Holds for the fighters and for those standing by, each on their own.
constexpr int PARTY_SIZE = 4;

// The fight that is still to be reported: which raid it belongs to, what the boss had left, and how many times its
// reward was promised.
struct RaidRun {
    static constexpr const char* PAGE = "raid_run";
    // Together they name one raid, as a guild can open another before the report comes.
    int64_t gid = 0, opened = 0;
    // Kept as text, and turned into a BigInteger when the fight is reported.
    std::string hp;
    int times = 1;
    FIELDS(gid, opened, hp, times);
};

CGuild_Raid BossOf(int grade, int monster) {
    for (const auto [index, row] : Table::Reader().Guild_Raid)
        if (row.RaidGrade() == grade && row.BossID() == monster) return row;
    throw Refusal(INVALID);
}

// Stored for this boss, as the editor shows it next time.
void SaveTeam(Player& player, const CGuild_Raid& boss, const Ref<Account::RaidJoin>& team) {
    // The team may be null, so that is asked first. Standing by is optional, but somebody has to
    // fight.
    Require(team && std::ssize(team->join) <= PARTY_SIZE && std::ssize(team->standBy) <= PARTY_SIZE);
    Require(!team->join.empty());
    std::vector<int> all = team->join;
    all.insert(all.end(), team->standBy.begin(), team->standBy.end());
    player.CheckParty(all, 2 * PARTY_SIZE);
    // The three Speech columns are compared as hero numbers: if one reads "12", hero 12 may
    // neither fight nor stand by against this boss.
    for (const int idx : all)
        for (const std::string& banned : {boss.Speech1(), boss.Speech2(), boss.Speech3()})
            Require(banned != std::to_string(idx));
    player.account->raids.Add(boss.Index(), team);
}

// Grades are copied as they are now, so the record does not change when a hero is upgraded later.
StringMap<int> GradesOf(const Player& player, const std::vector<int>& party) {
    StringMap<int> grades;
    for (const int idx : party) grades.Add(idx, player.Hero(idx)->grade.ToInt());
    return grades;
}

// The last blow is often stronger than what the boss had left; only that counts.
Ref<RaidBoss::Join> Remember(const Player& player, const std::string& uuid, const CGuild_Raid& boss,
                             const StringMap<std::string>& damage, const BigInteger& left) {
    // The team is the one that SaveTeam stored under the same boss index when the fight began.
    const Account::RaidJoin& team = *player.account->raids[boss.Index()];
    auto join = Make<RaidBoss::Join>();
    join->uuid = uuid;
    join->boss = boss.BossID();
    join->lastJoin = Now();
    BigInteger total;
    for (const auto& [idx, amount] : damage) total += amount;
    // Blows of 500 and 300 against a boss with 600 left count as 600. The detail by hero below
    // keeps the full 500 and 300.
    join->damage = total.min(left).ToNet();
    join->damageDetail = damage;
    join->joins = GradesOf(player, team.join);
    join->standBy = GradesOf(player, team.standBy);
    return join;
}

}  // namespace

HANDLE(RaidBossInfo) {
    const auto [hall, self] = Membership(player);
    GuildRaids& raids = GuildRaids::Of(player, hall);
    // Comes before the check, as this may be what opens the raid.
    raids.OpenByMadeUpMaster(player, hall);
    Require(raids.openDate > 0, App::Data::RAID_CLOSED);
    raids.EndBattleOf(player);  // whoever looks in here has left it, if only because the game has ended
    raids.Describe(ack);
}

HANDLE(RaidBossOpen) {
    const auto [hall, self] = Membership(player, GUILD_MEM_GRD::ADMIN);
    GuildRaids& raids = GuildRaids::Of(player, hall);
    raids.Open(player, hall, self, req.idx);
    raids.Describe(ack);
    raids.Tell(player, hall);
}

HANDLE(RaidBossNow) {
    GuildRaids& raids = GuildRaids::Of(player, Membership(player).hall);
    raids.ForgetOldBattles();
    ack.nowList = raids.battles;
}

HANDLE(RaidBossCancel) {
    const auto [hall, self] = Membership(player, GUILD_MEM_GRD::ADMIN);
    GuildRaids& raids = GuildRaids::Of(player, hall);
    // Battles that were never reported must go first, or they would keep the raid busy and it
    // could not be called off.
    raids.ForgetOldBattles();
    Require(raids.IsRunning() && raids.battles.empty(), "__raid_busy");
    raids.End(hall, RAID_STATE::CALLED_OFF);
    hall.Write(player, self, GUILD_MSG_TYPE::RAID_CANCEL);
    raids.Describe(ack);
    raids.Tell(player, hall);
}

HANDLE(RaidBossTeam) {
    // Made only for what its constructor does with the player, and dropped at once.
    Membership{player};
    SaveTeam(player, BossOf(req.idx, req.boss), req.team);
}

HANDLE(RaidBossBegin) {
    const auto [hall, self] = Membership(player);
    GuildRaids& raids = GuildRaids::Of(player, hall);
    Require(raids.IsRunning() && raids.raid->grade == req.idx, "__raid_over");
    const CGuild_Raid boss = BossOf(req.idx, req.bossId);
    const std::string left = raids.raid->boss[req.bossId];
    Require(left != "0", "__raid_over");

    raids.ForgetOldBattles();
    // The player's own battle goes before the search below, or someone who starts again would be
    // held up by themselves.
    raids.EndBattleOf(player);
    const auto other = std::ranges::find(raids.battles, req.bossId, [](const auto& battle) { return battle->bossId; });
    if (other != raids.battles.end()) {
        // Somebody else is at this boss. The reply names their battle and carries no gameKey; no
        // team is saved and no fight begins.
        ack.battle = *other;
        return;
    }
    SaveTeam(player, boss, req.team);
    const auto battle = raids.battles.emplace_back(Make<RaidBoss::Battle>());
    battle->bossId = req.bossId;
    battle->nick = player.Name();
    // The start of the battle, whereas ttl in the reply is the time at which it ends.
    battle->ttl = Now();
    if (!Fight::GiveUp(player, GAME_MODE::RAID)) GuildRaids::CountFight(player);
    ack.gameKey = Fight::Begin(player, GAME_MODE::RAID, boss.Index());
    const bool isFeast = player.world.Read<EventNotes>().events->IsActiveEvent(SHOP_EVENT::RAID_REWARD_UP, 0);
    // The boss's health and the doubled reward are fixed here, so the report is settled by what
    // held at the start, even if the event ends meanwhile.
    player.notes.Page<RaidRun>() = {hall.gid, raids.raid->openDate, left, isFeast ? 2 : 1};
    ack.ttl = Now() + Table::ConstInt("Raid_Time");
    ack.boss = req.bossId;
    ack.hp = left;
    raids.Tell(player, hall);
}

// Fights overlap, as a report comes a little after its time: each takes off what it dealt itself. One that comes when
// the raid is over, or the player has left the guild meanwhile, still pays.
HANDLE(RaidBossEnd) {
    // The subject is the boss index that RaidBossBegin handed to Fight::Begin.
    const CGuild_Raid boss =
        Table::Reader().Guild_Raid[static_cast<int>(Fight::End(player, GAME_MODE::RAID, req.gameKey).subject)];
    const RaidRun run = player.notes.Read<RaidRun>();
    const BigInteger before = run.hp, after = req.hp;
    Require(req.boss == boss.BossID() && after >= 0);

    // Looks for the guild that the fight was for, which need not be the player's present one. If
    // it is gone, or the player is not in it, only the part for the guild is left out.
    GuildHall* hall = Guilds::In(player).Find(run.gid);
    if (GuildMember* self = hall ? hall->Find(player.Id()) : nullptr) {
        self->Contribute(Contribution::RAID, boss.BattleRewardRP());
        GuildRaids& raids = GuildRaids::Of(player, *hall);
        raids.EndBattleOf(player);
        // Finds the raid by its opening, so a late report is not booked on a newer one.
        if (const auto raid = raids.OpenedAt(run.opened)) {
            const auto fight = Remember(player, self->uuid, boss, req.damage, before);
            fight->joinRaidNum = Raids::OfToday(player).fights.GetOr(player.Id());
            // Takes off a difference, not the reported health: from 1000 down to 400 is 600, even
            // if others have hit the boss since.
            ack.killed = raids.Add(player, *hall, *raid, boss, fight, before - after);
            raids.Tell(player, *hall);
        }
    }

    // An event doubles points, diamonds and speed; the box below and the contribution above stay
    // single.
    ack.point = player.Give(ASSET::RAID_POINT, boss.BattleRewardRP() * run.times);
    ack.diamond = player.Give(ASSET::DIAMOND, boss.BattleRewardGem() * run.times);
    ack.buff = player.GiveSpeed(boss.BattleRewardSpeedx3() * run.times);
    ack.boxID = boss.BattleRewardBox();
    player.GrantBox(ack.boxID);
    player.Did(Deed::RAID_PARTICIPATION);
}

}  // namespace Practice

#pragma once

#include "model/rules/Raids.h"
#include "practice/society/Guilds.h"

namespace Practice {

using App::Data::RAID_STATE;

// A guild's raids of the last day on which it opened any. A late fight counts until the next day's raid opens.
struct GuildRaids {
    int64_t gid = 0;
    int64_t openDate = 0;
    int openNum = 0;     // on that day
    int maxLv = 0;       // the highest grade that was beaten
    Ref<RaidBoss> raid;  // the running one, or the last
    std::vector<Ref<RaidBoss>> history;
    std::vector<Ref<RaidBoss::Battle>> battles;
    int paidChests = 0;  // a bit for each
    HAS_FIELDS;

    static GuildRaids& Of(Player& player, const GuildHall& hall);

    bool IsRunning() const { return App::Data::IsRunning(raid.Get()); }
    // Refuses a grade that the guild has not reached, a third raid of the day, and one at closing time.
    void Open(Player& player, GuildHall& hall, const GuildMember& opener, int grade);
    bool MayOpen() const;
    // The masters of the made-up guilds open theirs as soon as a member is there, and an easier one after one that was
    // too hard.
    void OpenByMadeUpMaster(Player& player, GuildHall& hall);
    void End(GuildHall& hall, RAID_STATE how);
    // Everybody gets the chests that the guild's fights have reached, whoever has left it after one, too.
    void Reward(GuildHall& hall);
    // Ends a raid by the clock, unless it is over already.
    void EndOnTime(Player& player, GuildHall& hall, int64_t opened);

    void EndBattleOf(const Player& player);
    // Refuses a player's fourth fight of the day, in whatever guild.
    static void CountFight(Player& player);
    // Fights longer ago than one lasts are over, reported or not.
    void ForgetOldBattles();
    Ref<RaidBoss> OpenedAt(int64_t time) const;
    // Adds a fight, which takes off its boss what it has dealt, and says whether he has nothing left. Whoever beats him
    // stands in the list as the last who fought him; later ones only helped. With the last boss the raid ends.
    bool Add(Player& player, GuildHall& hall, RaidBoss& to, const TBL::Data::CGuild_Raid& boss,
             const Ref<RaidBoss::Join>& fight, const BigInteger& damage);

    void Describe(RaidBossInfoAck& ack);
    // Tells the guild of its raid; the player has the reply, and hears of it only with `all`.
    void Tell(Player& player, const GuildHall& hall, bool all = false);
    void TellOnly(Player& player);

private:
    bool IsOfToday() const { return Global::Utils().IsToday(openDate); }
    void Beat(Player& player, GuildHall& hall, const RaidBoss& in, const TBL::Data::CGuild_Raid& boss);
};

// The raids of all guilds; a page of the world's notebook.
struct Raids {
    static constexpr const char* PAGE = "raids";

    std::vector<GuildRaids> guilds;
    int day = 0;
    StringMap<int> fights;  // of that day, by player
    HAS_FIELDS;

    static Raids& OfToday(Player& player);
};

}  // namespace Practice

#pragma once

#include <string>
#include <vector>

#include "core/enums/GUILD_MEM_GRD.h"
#include "core/enums/GUILD_MSG_TYPE.h"
#include "net/operations/GuildChat.h"
#include "net/operations/Guilds.h"
#include "net/records/InBox.h"
#include "practice/account/Player.h"

namespace Practice {

int Total(const StringMap<int>& amounts);

// What somebody does for their guild, by its number in GuildContribution.
enum class Contribution { ORE = 1, RAID = 2, RETURN = 3, WEAPON = 4, MISSION = 7 };

// One player's place in a guild, or their application for one. Whoever leaves keeps it: their ore stays in the pot,
// what they have earned still reaches them, and all is as it was when they come back.
struct GuildMember {
    int64_t uid = 0;  // 0 once the account is gone
    std::string uuid;
    GUILD_MEM_GRD grade = GUILD_MEM_GRD::NORMAL;
    int64_t lastAccess = 0;
    int64_t voted = 0;                // against the master
    int rewardedSeason = 0;           // whose pot was taken last, in whatever guild
    StringMap<StringMap<int>> candy;  // by season and kind
    StringMap<int> goals;             // of the ore challenge, by season
    // What they did for the guild, by kind: in this week and the last, and today.
    StringMap<StringMap<int>> weeks, days;
    std::vector<Ref<InBox>> post;  // delivered with their next request
    HAS_FIELDS;

    bool IsIn() const { return grade <= GUILD_MEM_GRD::NORMAL; }
    void Contribute(Contribution kind, int amount);
    Ref<Asset> AddCandy(int season, int kind, int count);  // gives the new amount
    void Send(const Ref<InBox>& mail);                     // also to those who have left
};
Ref<InBox> MailWithBox(const std::string& sender, const std::string& title, int boxId);

// What earns a guild gold besides gifts: the column GuildGoldType.
enum class GuildDeed { BOSS = 1, EXPEDITION = 2, GOAL = 3 };

// One guild as the server keeps it.
struct GuildHall {
    int64_t gid = 0;
    std::string name, notice, countryCode;
    int joinType = 0, minLv = 0;
    Ref<Guild::Emblem> emblem;
    std::vector<GuildMember> members;
    int64_t joinings = 0;
    int64_t golds = 0;
    GuildChatList::ChatList chat;
    int64_t lines = 0;  // ever written
    int bellSeason = 0;
    StringMap<Ref<Guild::Bell>> bells;
    StringMap<std::vector<int>> formerBells;  // by season
    int shopDay = 0;
    StringMap<int> bought;
    int64_t expeditions = 0;                  // begun
    std::vector<Ref<GuildMission>> missions;  // the current one first
    HAS_FIELDS;

    int MemberCount() const;
    bool IsAtHomeIn(int zone) const;  // the made-up ones are in all
    const std::string& CountryFor(const Player& asker) const;
    GuildMember* Find(int64_t uid);
    const GuildMember* MadeUpMaster() const;  // if the master is one: then nobody else opens raids or buys
    GuildMember& Admit(int64_t uid, GUILD_MEM_GRD grade);
    void Remove(int64_t uid);
    void HandOver(Player& player, GuildMember& heir);
    void Earn(GuildDeed deed);
    Ref<Asset> Spend(int price);             // of the guild's gold
    StringMap<int> Candy(int season) const;  // with that of those who have left
    std::vector<int> BellsOf(int season) const;
    int64_t Points(Player& asker) const;  // the best stages of all members
    Ref<Guild> Record(Player& asker) const;

    // Adds a line about a member to the chat, and tells everybody's client.
    void Write(Player& player, const GuildMember& about, GUILD_MSG_TYPE type, std::vector<std::string> argv = {},
               std::string msg = {});
    void TellAll(Player& player, const std::string& api, const AckBase& notice) const;
};

// All guilds, three made-up ones among them; a page of the world's notebook. It is the truth about who belongs where:
// an account learns of what others did to it with its next request.
struct Guilds {
    static constexpr const char* PAGE = "guilds";

    int64_t lastGid = 0;
    std::vector<GuildHall> halls;
    std::vector<GuildHall> closed;  // without members; former ones may still get something
    HAS_FIELDS;

    static Guilds& In(Player& player);
    static void Arrive(Player& player);

    GuildHall& Found(std::string name);
    GuildHall& ById(int64_t gid);  // refuses
    GuildHall* Of(int64_t uid);
    GuildHall* Find(int64_t gid);                // also one that has closed
    std::vector<GuildHall*> Known(int64_t uid);  // where they are, were or wait
    // Takes somebody whose account ends out of every guild. A master's place goes to the next in rank.
    void Forget(Player& player);
    void CloseEmpty();
    StringMap<int> CandyOf(int64_t uid, int season);  // in whatever guild
    std::vector<const GuildHall*> RankedByCandy(int zone, int season) const;
};

// What ranks by ore: golden counts most, then violet, then blue.
double OreScore(const StringMap<int>& ore);

// The asking player's guild and place in it. Refuses who has none, or a lower grade than that.
struct Membership {
    explicit Membership(Player& player, GUILD_MEM_GRD lowest = GUILD_MEM_GRD::NORMAL);

    GuildHall& hall;
    GuildMember& self;
};

}  // namespace Practice

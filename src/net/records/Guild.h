#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/json/Record.h"
#include "engine/base/OrderedMap.h"
#include "net/protocol/StringMap.h"

namespace App::Net {

// A guild with its members and the state of its season.
struct Guild : Core::Record {
    // One member.
    struct Join : Core::Record {
        int rank = 0;  // by best stage
        std::string uuid;
        std::string nick;
        int lastAccess = 0;
        int grade = 0;  // a GUILD_MEM_GRD
        int partyLv = 0;
        int sealId = 0;
        int maxLv = 0;
        int stageRank = 0;
        StringMap<int> candy;
        StringMap<int> accum;
        int raidNum = 0;  // raid entries on the day of `raidDate`
        int64_t raidDate = 0;
        StringMap<int> kingdomSeasons;
        int64_t accumSoloMissionContribution = 0;
        int oreChallengeGoalIdx = 0;
        HAS_FIELDS;

        // Raid entries made today.
        int RaidNum() const;
    };

    struct Joins : std::vector<Ref<Join>> {
        using vector::vector;

        // Sorts and ranks the members by best stage, and hands each its share of the guild's per-member maps.
        void SortByLv(const Guild& guild);
    };

    struct Emblem : Core::Record {
        int flagcolor = 1;
        int mark = 1;
        int pattern = 1;
        HAS_FIELDS;
    };

    // A golden bell that was rung.
    struct Bell : Core::Record {
        std::string uuid;
        int asset = 0;  // what was paid: guild gold or diamonds
        HAS_FIELDS;
    };

    // The times are server seconds.
    struct Season : Core::Record {
        int idx = 0;
        int64_t begin = 0;
        int64_t end = 0;
        int64_t mimic = 0;
        int64_t next = 0;
        int state = 0;  // a GUILD_SEASON_STATE
        HAS_FIELDS;
    };

    struct OreChallenge : Core::Record {
        std::string uuid;
        int goalIndex = 0;
        HAS_FIELDS;
    };

    // By member uuid.
    using MemberMap = OrderedMap<std::string, StringMap<int>>;

    int64_t gid = 0;
    std::string name;
    int joinType = 0;  // a GUILD_JOIN_TYPE
    int minLv = 0;     // party level needed to join
    int level = 0;
    std::string notice;
    std::string countryCode;
    Joins joins;
    StringMap<int> candy;
    StringMap<Ref<Bell>> bell;
    Ref<Emblem> emblem;
    std::string lastMid;  // the newest chat line
    int64_t points = 0;
    std::optional<MemberMap> candyMap;  // comes together with the next two, or not at all
    MemberMap accumMap;
    MemberMap kingdomSeasonMap;
    OrderedMap<std::string, Ref<OreChallenge>> oreChallenge;
    int mimicJoinsSeason = 0;  // the season for which the client has cached `mimicJoins`
    int mimicJoins = 0;
    HAS_FIELDS;
};

}  // namespace App::Net

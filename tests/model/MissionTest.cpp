/*
 * Checks what a solo mission is worth: the points of a stat, the performance and chances of a
 * party, and the finds handed out after a number of chances. The first two read their numbers from
 * case tables, the last builds a small world of its own. For a party, the test fills the user's
 * heroes and passes MissionPower a function that supplies their bonuses, so these come from the
 * case and not from the heroes' gear.
 */
#include <gtest/gtest.h>

#include "model/rules/MissionFinds.h"
#include "model/rules/MissionPower.h"
#include "model/rules/MissionUtil.h"
#include "tests/support/Cases.h"
#include "tests/support/UserTest.h"

namespace {

using namespace App;
using Enum::STAT_TARGET;
using Enum::STATS;
using MissionTest = UserTest;

TEST_F(MissionTest, AStatIsWorthItsPoints) {
    Cases::UseTables({"CONST"});
    for (const Cases::Case& c : Cases::Read("mission-points.tsv"))
        EXPECT_EQ(MissionUtil::CalculateStat(static_cast<STATS>(c.Int("stat")), ParseFloat(c["value"])),
                  ParseFloat(c["points"]))
            << c["case"];
}

struct Member {
    int id = 0, grade = 0;
    Net::Stats stats;
    FIELDS(id, grade, stats);
};

TEST_F(MissionTest, APartyBringsWhatItsHeroesCan) {
    for (const auto& [id, record] : account->characters) record->SetTag(nullptr);  // they are about to go
    for (const Cases::Case& c : Cases::Read("mission-party.tsv")) {
        SCOPED_TRACE(c["case"]);
        Cases::UseTables({"CONST", "Character", "Mission", "MissionCharBonus"});
        std::vector<Member> members;
        std::vector<float> forAll;
        Json::DecodeInto(c["members"], members);
        Json::DecodeInto(c["party_power"], forAll);

        // One hero for each of the party's bonuses, the members first.
        Net::CharacterMap& heroes = user.CharacterInven();
        // Heroes of the case before would otherwise shift the places by which the bonuses are
        // looked up.
        heroes.Clear();
        std::vector<int> party;
        for (const Member& member : members) {
            party.push_back(member.id);
            heroes.Add(member.id, Make<Net::Character>());
            heroes[member.id]->grade.SetValue(member.grade);
        }
        // Adds heroes who stay at home until there is one for each party bonus. With two members
        // and three bonuses, hero 1 takes the third place; with no more bonuses than members, none
        // is added.
        for (int other = 1; heroes.Size() < forAll.size(); ++other) heroes.Add(other, Make<Net::Character>());
        // A hero's place among the keys picks the bonus, which relies on the map keeping the order
        // of adding. A bonus for the group may come from any hero, and one without an entry gives
        // 0. Other targets are looked up among the members, where at() throws if a hero who is not
        // in the party is asked for.
        const auto bonusOf = [&](int hero, STAT_TARGET target, STATS type) -> float {
            const std::vector<int64_t> keys = heroes.Keys();
            const size_t place = std::ranges::find(keys, hero) - keys.begin();
            if (target == STAT_TARGET::GROUP) return place < forAll.size() ? forAll[place] : 0;
            return members.at(place).stats.Get(type);
        };
        user.ShopBuff().Set(Enum::SHOP_BUFF::MISSION_POWER_UP, ParseDouble(c["shop_power"]));

        Net::SoloMission mission;
        mission.missionTableIndex = c.Int("mission");
        mission.maximumCharacterParticipation = c.Int("places");
        mission.characterIndex = c.Int("bonus_hero");
        mission.charBonusTableIndex = c.Int("bonus_row");
        const Data::MissionPower power(mission, bonusOf);
        const auto sum = power.Of(party);
        EXPECT_EQ(sum.perMinute, ParseFloat(c["performance"]));
        EXPECT_EQ(Json::Encode(sum.Parts()), c["parts"]);
        EXPECT_EQ(power.ChancesWith(sum.perMinute), c.Int("chances"));
        // Coins and guild points are set per hero in the mission's row, so the case's totals are
        // for the whole party.
        const int count = static_cast<int>(party.size());
        EXPECT_EQ(std::tuple(power.row.MissionCoin() * count, power.row.Contribution() * count),
                  std::tuple(c.Int("coins"), c.Int("guild_points")));
    }
}

// A group with stones, boxes of one kind, weapons of the grade 3 and a hero; the party has found more than that.
TEST_F(MissionTest, FindsAreSummedUpAsFarAsTheMissionMayGiveThem) {
    TestTables::UseWorld(
        {{"Mission", R"([{"Index": 1, "MissionRewardID": 7}])"},
         {"Arms", R"([{"ID": 31, "RealGrade": 3}, {"ID": 32, "RealGrade": 3}, {"ID": 41, "RealGrade": 4}])"},
         {"MissionReward", R"([{"Index": 1, "RewardID": 7, "RewardType": 99, "RewardValue": 411},
                                                {"Index": 2, "RewardID": 7, "RewardType": 1},
                                                {"Index": 3, "RewardID": 7, "RewardType": 2, "RewardValue": 3},
                                                {"Index": 4, "RewardID": 7, "RewardType": 6, "RewardValue": 1003},
                                                {"Index": 5, "RewardID": 8, "RewardType": 5}])"}});
    Net::SoloMission mission;
    Json::DecodeInto(R"({"missionTableIndex": 1, "missionInfo": {"rewardList": [
        {"type": 1, "count": 30}, null, {"type": 2, "count": 1, "value": 31}, {"type": 5, "count": 9},
        {"type": 99, "count": 1, "value": 411}, {"type": 99, "count": 1, "value": 412}, {"type": 1, "count": 30},
        {"type": 6, "count": 1, "value": 1003}, {"type": 2, "count": 1, "value": 41}, {"type": 6, "count": 1, "value": 1003},
        {"type": 2, "count": 1, "value": 32}, {"type": 1, "count": 500}]}})",
                     mission);
    // Writes each find as type/value and count, so one comparison covers kinds, amounts and order.
    const auto after = [&](int chances) {
        std::string found;
        for (const auto& item : Data::FindsAfter(mission, chances))
            found += Text::Format("{0}/{1} x{2}; ", item->type, item->value, item->count);
        return found;
    };
    EXPECT_EQ(after(-1), "");
    // The null entry uses up a chance as well: the three are 30 stones, nothing, and weapon 31,
    // which is listed under its grade 3.
    EXPECT_EQ(after(3), "1/0 x30; 2/3 x1; ");
    // The stones add up to 60 and the weapons 31 and 32 to two of grade 3, while the hero found
    // twice keeps two entries. The order is that of the group's rows. Type 5, item 412 and weapon
    // 41 are not in the group and drop out, and the 500 stones are the twelfth entry, beyond the
    // eleven chances.
    EXPECT_EQ(after(11), "99/411 x1; 1/0 x60; 2/3 x2; 6/1003 x1; 6/1003 x1; ");
}

}  // namespace

/*
 * Replays the calculations of the mine from tables of cases and compares every result with the
 * columns of the row. Each test reads one table, puts the inputs of a row into the tables, the
 * constants or the fields of the mine, and calls the code under test directly. Lists are written
 * out as text such as "[1,2]" so that they can be compared with a column as a whole. One mine
 * serves all rows of a test, which is why each row first sets or clears what it depends on.
 */
#include "battle/kinds/PC.h"
#include "model/units/PC.h"
#include "net/records/Mine.h"
#include "tables/rows/CMine.h"
#include "tests/support/Cases.h"
#include "tests/support/FieldTest.h"
#include "tests/support/MineShift.h"

// The calculations of the mine against their tables of cases.
namespace {
using namespace App;
using namespace App::Game;
using Ints = std::vector<int>;

constexpr int WAVE = 1;

template <class T>
T Decoded(const std::string& json) {
    // Numbers start at zero here, so that nothing is left undefined if the text does not set them.
    T value{};
    Json::DecodeInto(json, value);
    return value;
}

template <class Each>
std::string Joined(const auto& list, Each each) {
    std::string text;
    // A comma goes in front of each entry but the first, so no entries give "[]" and 1001 with 3
    // gives "[1001,3]".
    for (const auto& entry : list) text += (text.empty() ? "" : ",") + each(entry);
    return "[" + text + "]";
}
std::string Text(const Ints& list) {
    return Joined(list, [](int value) { return std::to_string(value); });
}

// The whole part exactly, the fraction to a thousandth.
void ExpectGold(const BigInteger& gold, const std::string& expected) {
    const BigInteger wanted(expected);
    EXPECT_EQ(gold, wanted);
    // The fraction is kept apart from the whole part, so it needs a comparison of its own.
    EXPECT_NEAR(gold.minority, wanted.minority, 0.001);
}

struct MineCases : FieldTest {
    // A wave that suits and does not suit these; "null" is a wave that does not exist.
    void SetWave(const std::string& suitable, const std::string& unsuitable, const std::string& consts = "{}") {
        Cases::UseTables({},
                         R"({"MineLevelInfo": [{"Idx": 1, "SuitableChar": )" + suitable + R"(, "UnsuitableChar": )" +
                             unsuitable + "}]}",
                         consts);
        mine->waveDataList.clear();
        if (suitable != "null") mine->waveDataList[WAVE] = {Table::Reader().MineLevelInfo[1]};
    }
    // Character, grade, level, and whether it lives (-1: the account has lost it).
    void Join(const Ints& member, bool isStandBy) {
        BattleUnit& place = mine->battleUnitList.emplace_back();
        place.primaryKey =
            static_cast<int>(std::ranges::count(mine->battleUnitList, isStandBy, &BattleUnit::isStandBy)) - 1;
        place.isStandBy = isStandBy;
        place.charIdx = member[0];
        place.level = member[2];
        // An empty place (character 0) and a lost character keep their place in the list, but get
        // neither data nor a unit.
        if (member[0] == 0 || member[3] == -1) return;
        place.data = Field::NewCharacter(member[0], 1, member[1]);
        place.unit = mine->AddCharacter(place.data);
    }

    const Ref<MineShift> mine = Open<MineShift>();
};

TEST_F(MineCases, AnnouncedWavesStayAndTheOthersAreDrawn) {
    for (const auto& c : Cases::Read("mine-waves.tsv")) {
        SCOPED_TRACE(c["case"]);
        Net::MineData run;
        // This is the last wave already reached; DrawWaves goes on from the record that is put
        // together here.
        run.idx = c.Int("last_wave");
        for (const Ints& stored : Decoded<std::vector<Ints>>(c["stored"])) {
            const auto wave = run.mapList.emplace_back(Make<Net::MineWave>());
            wave->idx = stored[0];
            wave->isRandom = stored[1];
            wave->isBonus = stored[2];
        }
        const auto waves = DrawWaves(run);
        // One entry for each wave: the level, whether it is random and whether it is a bonus. A
        // missing entry stands for a wave that must be drawn, and a missing level within an entry
        // for any bonus level.
        const auto expected = Decoded<std::vector<std::optional<std::vector<std::optional<int>>>>>(c["levels"]);
        for (int i = 0; i < c.Int("count"); ++i) {
            const int number = c.Int("first") + i;
            const auto wave = waves.find(number);
            // Past the end of the table no wave may be made up.
            if (!Table::Reader().Mine.Find(number)) {
                EXPECT_EQ(wave, waves.end());
                continue;
            }
            ASSERT_NE(wave, waves.end()) << number;
            const auto& [info, isRandom, isBonus] = wave->second;
            if (expected[i]) {
                EXPECT_EQ(std::pair(isRandom, isBonus), std::pair(*expected[i]->at(1) == 1, *expected[i]->at(2) == 1));
                if (expected[i]->at(0))
                    EXPECT_EQ(info.Idx(), expected[i]->at(0));
                else
                    EXPECT_NE(info.IsBonusLevel(), 0);
            } else {
                EXPECT_TRUE(isRandom) << number;
                // Which level was drawn is left to chance, but it has to come from the group that
                // the row of this wave names.
                EXPECT_EQ(info.LevelGroupID(), Table::Reader().Mine[number].LevelID());
            }
        }
    }
}

TEST_F(MineCases, MonstersComeInGroupsOnTheTimeLine) {
    for (const auto& c : Cases::Read("mine-spawns.tsv")) {
        SCOPED_TRACE(c["case"]);
        const auto level = Table::Reader().MineLevelInfo[c.Int("level")];
        const float limit = ParseFloat(c["time_limit"]);
        WaveSpawns spawns(level.LevelID(), limit);
        // The gold of a wave is divided evenly among its monsters: with 40 of them each has a
        // share of 0.025.
        EXPECT_FLOAT_EQ(spawns.Share(), 1 / ParseFloat(c["monsters"]));
        // Nothing has been stepped yet, so all monsters of the wave are still waiting.
        EXPECT_EQ(spawns.Waiting(), c.Int("left_if_none_dies"));
        EXPECT_EQ(c.Int("wave") + Table::Reader().Mine[c.Int("wave")].MobEnhance(), c.Int("monster_level"));

        std::vector<std::string> come;
        // The time line runs in game time, so at double speed a frame covers twice its real
        // seconds.
        const float frame = ParseFloat(c["frame_seconds"]) * ParseFloat(c["game_speed"]);
        // The loop goes one second past the limit, so that monsters which come too late would show
        // up in the list.
        for (int number = 1; number * frame < limit + 1; ++number)
            for (const auto& [row, index, pos, seqNo, sum] : spawns.Step(frame)) {
                const std::string buffs = row.IsBuffTarget() == 1 ? Text(level.MobBuff()) : "[]";
                std::string line = Text({number, row.MonsterID(), pos, seqNo, sum});
                // The buffs are slipped in before the closing bracket: "[3,2013,1,5,7]" becomes
                // "[3,2013,1,5,7,[]]".
                come.push_back(line.insert(line.size() - 1, "," + buffs));
            }
        EXPECT_EQ(Joined(come, [](const std::string& line) { return line; }), c["spawns"]);
    }
}

TEST_F(MineCases, WhatPaysHowMuch) {
    for (const auto& c : Cases::Read("mine-gold.tsv")) {
        SCOPED_TRACE(c["case"]);
        const std::string& kind = c["kind"];
        const float by = ParseFloat(c["by"]);
        // The share paid for a revival is a constant and not an argument, so here the column goes
        // into the constants.
        if (kind == "revival") Cases::UseTables({}, {}, R"({"Mine_MemRevivalGoldRatio": )" + c["by"] + "}");
        mine->bGold = BigInteger(c["wave_gold"]);
        mine->goldBonus = ParseFloat(c["bonus"]);
        mine->isBonusMode = kind == "stone";
        // For a monster the column holds the number of monsters, so 40 is turned into a share of
        // 0.025, and 0 gives a share of 0 instead of a division by zero.
        const BigInteger gold = kind == "monster" || kind == "stone" ? mine->MonsterGold(by > 0 ? 1 / by : 0)
                                : kind == "touch"                    ? mine->TouchGold(BigInteger(c["by"]))
                                : kind == "capsule"                  ? mine->CapsuleGold(by)
                                                                     : mine->RevivalGold();
        ExpectGold(gold, c["gold"]);
        BigInteger sum;
        // Adding up the gold of all monsters, or three payments of another kind, shows whether the
        // fractions carry over into whole gold.
        for (int i = 0; i < (kind == "monster" ? static_cast<int>(by) : 3); ++i) sum += gold;
        ExpectGold(sum, c["sum"]);
    }
}

TEST_F(MineCases, AnEarlyClearRaisesTheBonus) {
    for (const auto& c : Cases::Read("mine-early-clear.tsv")) {
        SCOPED_TRACE(c["case"]);
        Cases::UseTables({}, {},
                         R"({"Mine_GoldBonus_RatioPerSec": )" + c["bonus_per_second"] +
                             R"(, "Mine_WaveClearInitTime": )" + c["rest_seconds"] + R"(, "Mine_GoldBonus_Max": )" +
                             c["bonus_max"] + "}");
        // Bonus and gold are set once for a row and not between its clears, so each clear builds
        // on the one before.
        mine->goldBonus = ParseFloat(c["bonus"]);
        mine->remainGoldCount = BigInteger(c["gold_before"]);
        const auto clears = Decoded<std::vector<std::vector<float>>>(c["clears"]);
        const auto left = Decoded<std::vector<float>>(c["seconds_left"]);
        for (size_t i = 0; i < left.size(); ++i) {
            mine->battleTimer = left[i];
            const bool isEarly = mine->ClearEarly();
            // A clear that was not early gains nothing; the field is not asked then, as it may
            // still hold the gain of an earlier clear.
            EXPECT_FLOAT_EQ(isEarly ? mine->gainGoldBonus : 0, clears[i][0]);
            EXPECT_FLOAT_EQ(mine->goldBonus, clears[i][1]);
            EXPECT_FLOAT_EQ(mine->battleTimer, clears[i][2]);
            // The last column is the time that the clear took off the clock.
            EXPECT_NEAR(left[i] - mine->battleTimer, clears[i][3], 0.0001);
        }
        ExpectGold(mine->remainGoldCount, c["gold"]);
    }
}

TEST_F(MineCases, TheTeamsAreChosenForAWave) {
    constexpr int FALLEN = 2, COOLING = 3;
    for (const auto& c : Cases::Read("mine-lineup.tsv")) {
        SCOPED_TRACE(c["case"]);
        // The units of the row before are taken off the field before the list that refers to them
        // is emptied.
        mine->RemoveAll();
        mine->battleUnitList.clear();
        SetWave(c["suitable"], c["unsuitable"]);
        for (const Ints& member : Decoded<std::vector<Ints>>(c["team"])) {
            Join(member, false);
            // A fallen member keeps its data and its place in the team and lacks only the unit.
            if (member[3] == 0) mine->battleUnitList.back().unit = nullptr;
        }
        for (const Ints& member : Decoded<std::vector<Ints>>(c["waiting"])) {
            Join(member, true);
            if (member[3] == FALLEN) mine->battleUnitList.back().unit = nullptr;
            if (member[3] == COOLING) mine->battleUnitList.back().coolTime = 5;
        }

        Ints ratings;
        // The ratings follow the order of joining: first the team, then those waiting.
        for (const BattleUnit& member : mine->battleUnitList)
            ratings.push_back(static_cast<int>(mine->CharacterRecommended(WAVE, member.charIdx)));
        EXPECT_EQ(Text(ratings), c["ratings"]);
        const WaveInfo* wave = mine->GetLevelInfobyWaveNum(WAVE);
        // A wave that does not exist is passed on as an empty row, which suits nobody and hinders
        // nobody.
        const auto changes = ChooseChanges(mine->battleUnitList, wave ? wave->info : TBL::Data::CMineLevelInfo());
        EXPECT_EQ(Joined(changes,
                         [](const Change& change) {
                             return Text({change.out->charIdx, change.in->charIdx});
                         }),
                  c["changes"]);
    }
}

TEST_F(MineCases, AutomaticLevelsGoToThoseWhomTheWaveSuits) {
    for (const auto& c : Cases::Read("mine-levels.tsv")) {
        SCOPED_TRACE(c["case"]);
        mine->RemoveAll();
        mine->battleUnitList.clear();
        SetWave(c["suitable"], c["unsuitable"], R"({"Mine_MaxLevel": )" + c["level_max"] + "}");
        for (const Ints& member : Decoded<std::vector<Ints>>(c["team"])) {
            Join(member, false);
            if (member[3] == 0) mine->battleUnitList.back().unit = nullptr;
        }
        mine->changeCharacterWaveNum = WAVE;
        mine->remainGoldCount = BigInteger(c["gold_before"]);

        std::vector<std::string> bought;
        for (int step = 0; step < c.Int("steps"); ++step) {
            // The copy taken before each step shows whose level has risen. It is compared place by
            // place, so it relies on the order of the team staying the same.
            const Teams before = mine->battleUnitList;
            mine->PlayAutoLevelUp();
            for (size_t i = 0; i < before.size(); ++i)
                if (const BattleUnit& now = mine->battleUnitList[i]; now.level != before[i].level)
                    bought.push_back(Text({now.charIdx, now.level}));
        }
        EXPECT_EQ(Joined(bought, [](const std::string& line) { return line; }), c["bought"]);
        // What is left over must match too, which proves that each level was paid for and at the
        // right price.
        ExpectGold(mine->remainGoldCount, c["gold"]);
    }
}

}  // namespace

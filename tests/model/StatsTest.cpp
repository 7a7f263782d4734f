/*
 * Loads small made-up accounts into the global user, over a handful of table rows, and checks
 * which bonuses reach the first hero, the second hero and the account. The account tests call
 * Load, which replaces the account, and then read the result through Hit, GetPlayerReadStats or
 * the GameStats object. The accounts are pieces of JSON glued together, and the expected sums
 * follow from the rows in the fixture's constructor, so the two have to be changed together. The
 * last two tests call the helpers for shop values, joining and weapon sets directly.
 */
#include "core/json/NJson.h"
#include "model/rules/GameStats.h"
#include "model/rules/WeaponUtil.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CShop.h"
#include "tests/support/EngineTest.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/TestTables.h"

namespace {

using namespace App;
using namespace App::Enum;
using Lock = BATTLE_PET_LOCK_WEAPON_TYPE;

// Every source gives another power of two of the stat HIT, so a sum says which of them were counted.
struct Bonuses : EngineTest {
    // Type 6 is HIT in these rows. Target 1 reaches only the heroes a source belongs to, Target 2
    // reaches both heroes and the account. For a hero's weapon, EquipPossess 1 counts while it is
    // held and 2 as soon as it is owned. Passives 7 and 8 name a weapon that Arms does not have,
    // so it is the set's ActivateArmsPassive that leads to them.
    Bonuses() {
        TestTables::UseWorld({
            {"Character", R"([{"ID":1,"UnitType":1,"Ani":1001},{"ID":2,"UnitType":2,"Ani":1001},
                              {"ID":9990,"UnitType":98,"Ani":1001}])"},
            {"Arms", R"([{"ID":10,"Type":1,"Grade":1},{"ID":11,"Type":1,"Grade":1},{"ID":100001,"Type":98,"Grade":1},
                         {"ID":100002,"Type":98,"Grade":1},{"ID":99001,"Type":98,"Grade":9}])"},
            {"ArmsPassive", R"([
                {"ID":1,"ArmIdx":10,"Type":6,"Target":1,"EquipPossess":1,"BaseValue":[1]},
                {"ID":2,"ArmIdx":10,"Type":6,"Target":2,"EquipPossess":2,"BaseValue":[2]},
                {"ID":3,"ArmIdx":11,"Type":6,"Target":2,"EquipPossess":1,"BaseValue":[4]},
                {"ID":4,"ArmIdx":11,"Type":6,"Target":1,"EquipPossess":2,"BaseValue":[8],"OpenLevel":2},
                {"ID":5,"ArmIdx":100001,"Type":6,"Target":2,"EquipPossess":2,"BaseValue":[16]},
                {"ID":6,"ArmIdx":100002,"Type":7,"Target":2,"EquipPossess":2},
                {"ID":7,"ArmIdx":9999999,"Type":6,"Target":2,"BaseValue":[32]},
                {"ID":8,"ArmIdx":9999999,"Type":6,"Target":2,"BaseValue":[64]}])"},
            {"ArmsTranscendence", R"([{"Grade":1,"Type":[6,6,6],"Target":[2,2,2],"Parameter":[128,256,99]}])"},
            {"PetArmsSet", R"([{"Index":7,"SetArmsHead":100001,"SetArmsFace":100002,"SetArmsBody":100003,
                                "SetArmsArm":100004,"ActivateLevel":[1,5,50,50],"ActivateArmsPassive":[7,8,8,8]},
                               {"Index":8,"SetArmsHead":100001}])"},
            {"parts", R"([{"Idx":1,"ArmsID":100001,"Parts":1},{"Idx":2,"ArmsID":100002,"Parts":2}])"},
            {"Passive", R"([{"ID":1,"CharIdx":2,"OpenGrade":9,"Type":6,"Target":1,"Parameter":[512,1024]},
                            {"ID":2,"OpenGrade":9,"Type":6,"Target":2,"Parameter":[2048]},
                            {"ID":3,"OpenGrade":9,"Type":2,"Target":2,"Parameter":[3,100]},
                            {"ID":4,"OpenGrade":9,"Type":14,"Target":2,"Parameter":[1]}])"},
            {"Costume",
             R"([{"CostumeID":1,"CostumeGID":5,"Character":1},{"CostumeID":2,"CostumeGID":5,"Character":1}])"},
            {"Costume_Ability", R"([{"Index":1,"CostumeID":5,"Type":6,"Target":1,"Parameter":4096}])"},
            {"Shop", R"([{"ID":1,"Type":1,"RewardInit":10,"RewardLevel":[1,11],"RewardInc":[2,5]},
                         {"ID":2,"Type":7,"Lifetime":60,"RewardInit":0.5}])"},
        });
    }

    // Two heroes, of whom the first holds weapon 10; `more` are further members of the account.
    void Load(const std::string& more, const std::string& passives = "") {
        // Both heroes get the same grade and level, so a difference between their sums comes from
        // the bonuses alone.
        const std::string unit = R"("grade":{"value":"MA=="},"level":{"value":"MQ=="})";
        // A comma stands before `more`, so it must hold at least one whole JSON member. An empty
        // string would leave the comma dangling, which is why an account with nothing to add
        // passes a member such as stage.
        user.Init(NJson::Decode<Net::Account>(R"({"partyLv":1,"characters":{"1":{"idx":1,"weapon":10,)" + unit +
                                              R"(},"2":{"idx":2,"passive":{)" + passives + "}," + unit + "}}," + more +
                                              "}"));
    }
    // Of the first hero, the second, and the account.
    std::vector<float> Hit(int deck = 0) const {
        const auto stats = user.GetGameStats(deck);
        return {stats->chars.At(1)->stats.Get(STATS::HIT), stats->chars.At(2)->stats.Get(STATS::HIT),
                stats->account.Get(STATS::HIT)};
    }

    Data::User& user = Global::Data::User();
    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
};

// In the case "held and owned", weapon 10 gives 1 to its holder and 2 to everybody, and weapon 11
// at level 2 gives 8 to the first hero, whose type it has: 11, 2, 2. Under the saved deck 1001 the
// hero holds 11 instead. The 1 goes and 4 for everybody comes, so the hero has 2 + 8 + 4 = 14 and
// the others have 6.
TEST_F(Bonuses, EachSourceCountsForWhomItIsMeant) {
    // These two pieces stop in the middle of the JSON. Each case supplies the missing number, the
    // weapon of the fourth part or the level of 100002, and then the closing braces.
    const std::string outfit = R"("battlepets":{"9990":{"idx":9990,"weapons":{"1":100001,"2":100002,"3":100003,"4":)";
    const std::string parts = R"("weaponInven":{"100001":{"_i":100001,"_l":9},"100002":{"_i":100002,"_l":)";
    const std::string both = R"("weaponInven":{"10":{"_i":10,"_l":1},"11":{"_i":11,"_l":2}})";
    const std::string deck = R"(,"decks":{"1001":{"items":{"1":{"weaponIdx":11}}}})";
    // Transcendence adds up the steps reached: weapon 10 at 2 gives 128 + 256 and weapon 11 at 1
    // gives 128, together 512 for everybody, while 99 waits for a third step. The set goes by the
    // lowest level among its owned parts. With 9 and 4 only the first order opens, 16 + 32 = 48;
    // with 9 and 5 the second opens too, 16 + 32 + 64 = 112.
    const struct {
        const char* name;
        std::string account;
        std::vector<float> hit;
        // A deck that was never saved, or that has no entry for a hero or the pet, falls back on
        // what they hold now.
        int deck = 0;
    } cases[] = {
        {"no weapon of anybody's type", R"("stage":1)", {0, 0, 0}},
        {"level 0 and unknown", R"("weaponInven":{"10":{"_i":10,"_g":1},"5":{"_i":5,"_l":1}})", {0, 0, 0}},
        {"held and owned", both, {11, 2, 2}},
        {"not yet open", R"("weaponInven":{"11":{"_i":11,"_l":1}})", {0, 0, 0}},
        {"a saved deck", both + deck, {14, 6, 6}, 1001},
        {"a deck from before the hero came", both + R"(,"decks":{"1001":{"items":{"2":{}}}})", {11, 2, 2}, 1001},
        {"a deck from before the pet came",
         parts + "9}}," + outfit + R"(99004}}},"decks":{"1001":{"items":{}}})",
         {16, 16, 16},
         1001},
        {"a deck never saved", both + deck, {11, 2, 2}, 3001},
        {"transcended",
         R"("weaponInven":{"10":{"_i":10,"_l":1,"_g":2},"11":{"_i":11,"_l":1,"_g":1}})",
         {515, 514, 514}},
        {"parts not worn", parts + "9}}", {0, 0, 0}},
        {"three of a set", parts + "9}}," + outfit + "99004}}}", {16, 16, 16}},
        {"a set at its lowest level", parts + "4}}," + outfit + "100004}}}", {48, 48, 48}},
        {"a set one order higher", parts + "5}}," + outfit + "100004}}}", {112, 112, 112}},
        {"two costumes of a group",
         R"("costumeMap":{"1":{"idx":1,"ttl":4102444800},"2":{"idx":2,"ttl":4102444800}})",
         {4096, 0, 0}},
        {"an expired costume", R"("costumeMap":{"1":{"idx":1,"ttl":-1}})", {0, 0, 0}},
        {"lucky coins", R"("luckyCoin":{"passiveIdList":[1,2,77]})", {2048, 2560, 2048}},
    };
    for (const auto& c : cases) {
        Load(c.account);
        EXPECT_EQ(Hit(c.deck), c.hit) << c.name;
    }
    // The account is still that of the last case, the one with the lucky coins, so that case has
    // to stay at the end of the table.
    battle.mode = GAME_MODE::NONE;
    EXPECT_EQ(Hit(1), (std::vector<float>{0, 0, 0})) << "coins count on the road only";
}

TEST_F(Bonuses, PassivesReturnsAndShopItemsCount) {
    const std::string bought = R"("reborn":{"count":100000},"shops":{"1":{"_i":1,"_l":5},"2":{"_i":2,"_l":1,"_t":)";
    Load(bought + "0}}", R"("1":{"idx":1,"level":3},"2":{"idx":2},"3":{"idx":3,"level":4})");
    // Passive 1 at level 3 gives the second hero 512 + 2 * 1024 = 2560. Passive 2 has no level and
    // adds nothing, otherwise its 2048 would show in all three sums.
    EXPECT_EQ(Hit(), (std::vector<float>{0, 2560, 0}));
    const auto total = [&](STATS stat) { return user.GetPlayerReadStats()[stat]; };
    // ATK does not grow by equal steps as HIT does: the first parameter, 3, is multiplied by a
    // power of the level, 4, and the second parameter, 100, plays no part.
    EXPECT_FLOAT_EQ(total(STATS::ATK), 3 * std::pow(4.0f, Table::Const("ADH_par")));
    // So many returns run into the ceiling that the table sets.
    EXPECT_EQ(total(STATS::QUEST_TIME), Table::Const("REBORN_QUEST_COOLTIME_REWARD_MAX"));
    // Shop item 2 has a Lifetime and counts for nothing while its _t is 0. The second load gives
    // it 9, and it is worth its RewardInit of 0.5.
    EXPECT_EQ(total(STATS::MOVSPD), 0);
    EXPECT_EQ(total(STATS::REBIRTH_REWARD), 0) << "the karma buff needs another source";

    // Passive 4 is that other source: once it is there, the total rises from 0 to far more than
    // its own parameter of 1.
    Load(bought + "9}}", R"("4":{"idx":4,"level":1})");
    EXPECT_EQ(total(STATS::MOVSPD), 0.5f);
    EXPECT_GE(total(STATS::REBIRTH_REWARD), 21);
}

TEST_F(Bonuses, StaleStatsAreWorkedOutOnceAndSurviveAFailure) {
    Load(R"("weaponInven":{"10":{"_i":10,"_l":1}})");
    // The objects themselves are compared, not their numbers: another object means that the stats
    // were worked out anew.
    const auto first = user.GameStats;
    // This only marks the stats as stale. They are renewed about three seconds later: after 2.9
    // the old object is still in place, after 3.1 it has been replaced, and seven more seconds
    // bring no other.
    user.ModifyStats();
    Loop::Run(2.9);
    EXPECT_EQ(user.GameStats, first);
    Loop::Run(0.2);
    const auto second = user.GameStats;
    EXPECT_NE(second, first);
    Loop::Run(7);
    EXPECT_EQ(user.GameStats, second);

    user.WeaponInven()[10]->_i = 99001;  // a weapon without passives
    user.ModifyStats();
    // Does the work at once instead of waiting for the delay.
    user.ApplyGameStats();
    const auto third = user.GameStats;
    EXPECT_NE(third, second);

    user.CharacterInven().Add(3, user.CharacterInven()[2]);  // one id twice
    user.ModifyStats();
    user.ApplyGameStats();
    // The repeated id makes the attempt fail. It reports one error and leaves the last good stats
    // in place.
    EXPECT_EQ(TakeErrors().size(), 1u);
    EXPECT_EQ(user.GameStats, third);
}

TEST_F(Bonuses, ShopValuesGrowInBandsAndCoinsJoinByKind) {
    using namespace Game::GameStats;
    // Level 0 is worth nothing, not even RewardInit. Level 5 gives 10 + 5 * 2 = 20. From level 11
    // on each level adds 5, so level 15 gives 10 + 10 * 2 + 5 * 5 = 55.
    for (const auto& [level, value] : {std::pair{0, 0}, {5, 20}, {15, 55}})
        EXPECT_EQ(GetShopBuffValue(level, Table::Reader().Shop[1]), value);
    // The kind of stat decides how 2 and 0.5 are joined: QUEST_REWARD multiplies, 2 * 1.5 = 3, ATK
    // adds up to 2.5, and MOVSPD keeps the 2 and lets the smaller value go.
    for (const auto& [stat, value] : {std::pair{STATS::QUEST_REWARD, 3.0f}, {STATS::ATK, 2.5f}, {STATS::MOVSPD, 2.0f}})
        EXPECT_EQ(AccumStatValue(stat, 2, 0.5f), value);
}

TEST_F(Bonuses, SetsAreFoundAndLocked) {
    using namespace WeaponUtil;
    // The keys are the parts of the outfit, 1 to 4, given out of order here. In mixed the fourth
    // part breaks the set.
    const Net::BattleWeapons whole = {{4, 100004}, {1, 100001}, {2, 100002}, {3, 100003}};
    const Net::BattleWeapons mixed = {{1, 100001}, {2, 100002}, {3, 100003}, {4, 99004}};
    const Net::BattleWeapons bare = {{1, 99001}, {2, 99002}, {3, 99003}, {4, 99004}};
    // 100001 is the head of both row 7 and row 8. This lookup settles on 7 and the next one on 8,
    // so one cannot stand in for the other.
    EXPECT_EQ(GetBattlePetWeaponSetIndex(100001), 7);
    EXPECT_EQ(GetBattlePetWeaponSet(100001).Index(), 8);
    EXPECT_TRUE(GetBattlePetSetWeaponList(10).empty());
    EXPECT_EQ(GetFullWeaponSetIdBattlePetWeapons(whole), 7);
    EXPECT_FALSE(IsFullSetBattlePetWeapons(whole, 8) || IsFullSetBattlePetWeapons(mixed));
    // Index 0 means the outfit of default weapons, so bare is a full set under it.
    EXPECT_TRUE(IsFullSetBattlePetWeapons(bare, 0));
    EXPECT_TRUE(IsDefaultBattlePetWeapon(99001) && !IsDefaultBattlePetWeapon(5));

    const auto set = GetBattlePetArmsSet(100002);
    Load(R"("stage":1)");
    // Wearing the whole set is not enough: none of its weapons is in the inventory, so no level
    // can open an order. One owned part, as in the next load, is enough for the first.
    EXPECT_EQ(IsActiveBattlePetSetPassive(set, 1, whole), Lock::NEED_WEAPON_LEVEL);
    Load(R"("weaponInven":{"100001":{"_i":100001,"_l":1000}})");
    EXPECT_EQ(IsActiveBattlePetSetPassive(set, 1, whole), Lock::NONE);
    Load(R"("weaponInven":{"100001":{"_i":100001,"_l":60},"100002":{"_i":100002,"_l":5}})");
    EXPECT_EQ(IsActiveBattlePetSetPassive(set, 1, mixed), Lock::NEED_SET);
    EXPECT_EQ(IsActiveBattlePetSetPassive({}, 1, whole), Lock::NEED_SET);
    // The lower level, 5, decides, though the other part has 60. ActivateLevel is 1, 5, 50, 50, so
    // orders 1 and 2 are open and 3 is not. Orders 0 and 5 lie outside the four and get the same
    // answer as one whose level is too low.
    for (const int order : {0, 1, 2, 3, 5})
        EXPECT_EQ(IsActiveBattlePetSetPassive(set, order, whole),
                  order == 1 || order == 2 ? Lock::NONE : Lock::NEED_SET_LEVEL);
}

}  // namespace

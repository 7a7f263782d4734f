/*
 * Builds heroes, monsters and rivals from a few table rows and checks what they make of them: the
 * skills that open, the description, the hits and the stats they fight with. The heroes share one
 * account record, which they change as they rise, so a test can read the effect from the record or
 * from the unit. Units borrow their descriptions and skills from global pools, and one test counts
 * what is still lent out after failures and after an early Free.
 */
#include "core/json/NJson.h"
#include "model/units/ModePC.h"
#include "model/units/NPC.h"
#include "model/user/User.h"
#include "net/operations/PvPMatches.h"
#include "tables/Tables.h"
#include "tables/rows/CBuff.h"
#include "tables/rows/CProjectile.h"
#include "tests/support/EngineTest.h"
#include "tests/support/ErrorOf.h"
#include "tests/support/TestTables.h"

namespace {

using namespace App;
using namespace App::Enum;
using Ids = std::vector<int>;

struct Units : EngineTest {
    Units() {
        TestTables::UseWorld({
            {"Character", R"([{"ID":1,"UnitType":1,"Ani":1001,"Width":3,"SkillSeq":[1,2,0,3]}])"},
            {"Monster", R"([{"ID":50,"Ani":1001,"Type1":200,"Type2":2,"AirGround":1,"SkillSeq":[5,7,5,0,9]},
                            {"ID":51,"Ani":1001,"Type2":3,"AirGround":2},{"ID":52,"Ani":-4},
                            {"ID":53,"Ani":1001,"SkillSeq":[1]}])"},
            {"Active", R"([{"ID":13,"CharIdx":1,"SeqNo":3,"OpenGrade":3},{"ID":12,"CharIdx":1,"SeqNo":2,"OpenGrade":1},
                           {"ID":11,"CharIdx":1,"SeqNo":1},{"ID":57,"CharIdx":50,"SeqNo":7,"AirGround":1},
                           {"ID":55,"CharIdx":50,"SeqNo":5,"AirGround":3,"Target":[201,0,305],"Buff":2,"BuffPar":[7],
                            "Property":2,"DamagedEffect":4}])"},
            {"Passive", R"([{"ID":21,"CharIdx":1,"OpenGrade":2},{"ID":22,"CharIdx":1}])"},
            {"Standby", R"([{"Index":31,"CharIdx":1,"OpenGrade":3}])"},
            {"Buff", R"([{"SeqNo":1,"Index":7,"FillAlpha":0.5,"FillColor":"1, 0.25,0"},{"SeqNo":2,"Index":7}])"},
            {"Projectile", R"([{"Idx":9,"DamagedEffect":8,"DamagedSound":"thud","Buff":2,"BuffPar":[8]}])"},
        });
        // The hero starts at grade 2, so the rows with OpenGrade 3 are still shut when a test
        // creates it.
        record->idx = 1;
        record->grade.SetValue(2);
    }

    // Writes the skills in the order of the map, so comparing the text checks the order as well as
    // the levels. Each entry ends with a space, the last one too.
    static std::string Levels(const Net::SkillMap& skills) {
        std::string text;
        for (const auto& [id, skill] : skills) text += Text::Format("{0}:{1} ", id, skill->level);
        return text;
    }
    static Ref<Data::NPC> Monster(int id) { return Make<Data::NPC>(id, 4, UNIT_GROUP::ENEMY); }

    const Ref<Net::Character> record = Make<Net::Character>();
};

TEST_F(Units, SkillsOpenInTheOrderOfTheirGrades) {
    const auto hero = Data::PC::Create(record);
    // Active skills are keyed by SeqNo, passive ones by ID. A row without an OpenGrade starts at
    // level 1, the others at 0. Passive 22 needs no grade and so comes before 21, which needs
    // grade 2, although the table lists them the other way round.
    EXPECT_EQ(Levels(record->active) + Levels(record->passive) + Levels(record->standby), "1:1 2:0 22:1 21:0 ");
    EXPECT_EQ(hero->Desc->Width, 1.5f);
    // A 0 ends the sequence: of 1, 2, 0, 3 only the first two remain.
    EXPECT_EQ(hero->Desc->SkillSeq2.size(), 2u);

    hero->SkillUp(2, 6, SKILL_KIND::ACTIVE);
    // Skill 3 is not open yet, so this has no effect: after GradeUp it stands at 0, not at 6.
    hero->SkillUp(3, 6, SKILL_KIND::ACTIVE);
    hero->SkillUp(21, 4, SKILL_KIND::PASSIVE);
    hero->GradeUp(3);
    EXPECT_EQ(Levels(record->active) + Levels(record->passive) + Levels(record->standby),
              "1:1 2:6 3:0 22:1 21:4 31:0 ");
    EXPECT_EQ(hero->Active.At(2)->Level(), 6);
    const float step = Table::Const("CHAR_GRADEUP_INC_PAR1");
    // The parameter is the step to the power of the grade.
    EXPECT_FLOAT_EQ(hero->GetGradeParam(3), step * step * step);
    EXPECT_FLOAT_EQ(hero->GetGradeParam(1), step);
}

TEST_F(Units, AMonsterIsDescribedByItsRow) {
    const auto walker = Monster(50), flyer = Monster(51);
    // The sequence names skill 5 twice, but the monster has it once. Skill 9 comes after the 0 and
    // is never looked up, or its missing row would be an error as with monster 53.
    EXPECT_EQ(walker->Active.Keys(), (Ids{5, 7}));
    // The level is the 4 that the helper passes in, and the type is Type1 + Type2, 200 + 2.
    EXPECT_EQ((Ids{walker->Level(), walker->Grade(), walker->Desc->Type, walker->Desc->Pos}), (Ids{4, 1, 202, -1}));
    EXPECT_EQ(walker->Desc->Skin, "default");
    EXPECT_EQ(walker->Desc->AchieveType, ACHIEVE_KILL_MON::MIDIUM);
    // Being in the air decides here, whatever Type2 says.
    EXPECT_EQ(flyer->Desc->AchieveType, ACHIEVE_KILL_MON::AIR);
    EXPECT_EQ(flyer->UUID, walker->UUID + 1);
}

TEST_F(Units, WhatIsPooledGoesBackOnceAlsoAfterAFailure) {
    // These creations fail at different depths: no row for the monster, no row for its Ani, no row
    // for its skill, and last a record with a skill unknown to the hero. What was borrowed before
    // the failure has to go back, which the counts below show.
    EXPECT_EQ(ErrorOf([] { Monster(49); }), "idx:49. not_existed_npc_data");
    EXPECT_EQ(ErrorOf([] { Monster(52); }), "idx:-4. not_existed_ani_data");
    EXPECT_THROW(Monster(53), GameError);
    record->active.Add(8, Make<Net::Skill>(8, 1));
    EXPECT_EQ(ErrorOf([&] { Data::PC::Create(record); }), "idx:1, skill:8. ex:__not_existed_skill");

    auto freed = Monster(50);
    freed->Free();
    const auto heir = Monster(50);
    // The unit was freed by hand, and now its destructor runs while the heir is using the pools. A
    // second return would take the heir's things away.
    freed = nullptr;
    EXPECT_EQ(Global::Pool::UnitDesc().InUseCount(), 1u);
    // Skills 5 and 7 of the heir, each with one hit.
    EXPECT_EQ(Global::Pool::ActiveSkill().InUseCount(), 2u);
    EXPECT_EQ(Global::Pool::ApplySkill().InUseCount(), 2u);
    EXPECT_EQ(heir->Desc->SkillSeq2.size(), 3u);
}

TEST_F(Units, AHitTakesItsThreeForms) {
    const auto monster = Monster(50);
    const auto skill = monster->Active.At(5);
    const ApplySkill& hit = *skill->apply;
    // AirGround 3 stands for both kinds. In Target a 0 ends the list, so 305 is left out.
    EXPECT_EQ(hit.AirGround, (std::vector{UNIT_TYPE_AIRGROUND::AIR, UNIT_TYPE_AIRGROUND::GROUD}));
    EXPECT_EQ(hit.Target, Ids{201});
    // Buff index 7 has two rows, and both belong to the hit.
    EXPECT_EQ(hit.BuffList->size(), 2u);
    EXPECT_EQ(hit.Parent, skill);

    ApplySkill other;
    other.Init(Table::Reader().Projectile[9], skill->Desc, skill);
    // The projectile gives the ID and its own DamagedEffect, 8 instead of the skill's 4. SeqNo and
    // Property still come from the skill's row.
    EXPECT_EQ((Ids{other.ID, other.SeqNo, other.DamagedEffect}), (Ids{9, 5, 8}));
    EXPECT_EQ(other.Property, DamageType::MAGICAL);
    // No buff row has index 8, so there is no list at all, not an empty one.
    EXPECT_EQ(other.BuffList, nullptr);

    other.CleanUp();
    other.Init(hit.BuffList->at(1));
    // The second buff row has no fill, so nothing may be left over from an earlier use of the
    // object.
    EXPECT_EQ(other.FillAlpha, 0);
    other.Init(hit.BuffList->at(0));
    // The numbers in FillColor may have spaces between them: the second of "1, 0.25,0" is read as
    // 0.25.
    EXPECT_EQ((std::vector{other.FillAlpha, other.FillColor.g}), (std::vector{0.5f, 0.25f}));
    EXPECT_EQ(other.DamagedSound, "");
}

TEST_F(Units, ARivalAndItsSummonFightWithTheRivalsStats) {
    const auto stats = Make<Game::GameStatsResult>();
    // The result holds no entry for hero 1 yet, and without one the unit cannot be made.
    EXPECT_THROW(Data::PC::Create<Data::Raid>(record, stats, 0, 0), GameError);
    stats->chars.Set(1, Make<Game::GameStatsResult::Character>())->stats[STATS::ATK] = 3;
    const auto rival = Data::PC::Create<Data::PvP>(record, UNIT_GROUP::ENEMY, stats, 77, 0);
    // A rival does not rise: its grade stays at 2. The weapon is the 77 passed to Create.
    rival->GradeUp(9);
    EXPECT_EQ((Ids{rival->Grade(), rival->Weapon()}), (Ids{2, 77}));
    EXPECT_EQ(rival->GENERIC, UNIT_GENERIC::NPC_UNIT);

    const auto summon = Monster(50);
    // Without a parent a monster has no bonus; after SetParent it answers with the rival's 3.
    EXPECT_EQ(summon->GameStats()[STATS::ATK], 0);
    summon->SetParent(rival, rival);
    EXPECT_EQ(summon->GameStats()[STATS::ATK], 3);

    Global::Data::User().pvpInfo =
        NJson::Decode<Net::PvPGameStart::Ack>(R"({"account":{"costumeMap":{"6":{"idx":6,"ttl":4102444800}}}})");
    // The record gets the costume after the rival was made, so Costume has to read it at the call.
    record->costume = 6;
    EXPECT_EQ(rival->Costume(), 6);
}

}  // namespace

/*
 * Tests how single fighters are made, placed, aimed and removed, on a field without an account.
 * Begin opens a field already in battle, and helpers put frozen characters and monsters at chosen
 * places, so that distances are known. Tests that need a whole stage fill the field's party and
 * monsters and call Load instead. Skill uses are counted through the battle log, which is started
 * afresh where counts from an earlier round would mix in.
 */
#include "battle/kinds/Corvane.h"
#include "battle/kinds/DwarfUnit.h"
#include "battle/kinds/KessuUnit.h"
#include "battle/kinds/Mimic.h"
#include "battle/kinds/Shaman.h"
#include "battle/kinds/SummonBearUnit.h"
#include "battle/kinds/UnitPools.h"
#include "core/enums/ASSET.h"
#include "engine/base/Numbers.h"
#include "engine/motion/figure/Figure.h"
#include "model/units/NPC.h"
#include "tests/battle/kinds/Staging.h"
#include "tests/support/FieldTest.h"

using namespace App::Enum;
using namespace App::Unit;
using namespace Staging;

namespace {

constexpr int BEAR = SummonBearUnit::MONSTER_ID;

// A field that also takes characters of classes that no pool makes.
struct OpenField : App::Game::Field {
    using Field::Field;

    // The class comes from the caller and not from the character's index, so a KessuUnit can be
    // tried with the data of character 1001.
    template <class Kind>
    Ref<Kind> Enlist(const Ref<App::Data::PC>& data) {
        const auto unit = Make<Kind>();
        unit->Init(data, this);
        ctrlList.AddUnit(unit);
        return unit;
    }
};

class FighterTest : public FieldTest {
protected:
    void Begin(GAME_MODE kind = GAME_MODE::SCENARIO) {
        field = Open<OpenField>(kind);
        field->SetState(STAGE_STATE::BATTLE);
        field->ResetGameTTL();
    }

    Ref<PC> Character(int idx, float x) { return Freeze(field->AddCharacter(Field::NewCharacter(idx, 1, 7)), x); }
    Ref<NPC> Monster(float x) { return Freeze(field->AddMonster({2011, 200}), x); }

    // Needs an owner who has skill 6, as that is set as the summon's active skill. The lifetime is
    // set last and in seconds.
    Ref<Summon> Call(const Ref<PC>& owner, int monId, float seconds, int place = -1) {
        const Ref<Summon> summon = field->AddSummon(*owner, monId, 0, place);
        summon->Data().As<App::Data::NPC>()->ActiveSkill = owner->Data()->Active.At(6);
        summon->InitSummonTimer(seconds);
        return summon;
    }

    Ref<OpenField> field;
};

TEST_F(FighterTest, PoolsChooseTheClassByTheIndexAndEmptyWithTheScene) {
    using namespace Global::Pool;
    const Ref<PC> jumper = AllocPC(1004);
    const Ref<Summon> bear = AllocSummon(BEAR);
    EXPECT_TRUE(jumper.As<Corvane>() && AllocPC(1008).As<Shaman>() && bear.As<SummonBearUnit>());
    ReleasePC(jumper);
    ReleaseSummon(bear);
    EXPECT_FALSE(AllocPC(1001).As<GaugeCharacter>() || AllocSummon(10021).As<SummonBearUnit>());
    // A released unit is handed out again: this is the same object, not merely the same class.
    EXPECT_EQ(AllocPC(1004), jumper);

    ReleasePC(jumper);
    Reset();
    // The test still holds the old jumper, so a new object cannot by chance take its address and
    // the comparison means something.
    EXPECT_NE(AllocPC(1004), jumper);
    // The bear was released before the reset as well, yet it is expected back.
    EXPECT_EQ(AllocSummon(BEAR), bear);
}

TEST_F(FighterTest, MonstersWhoShareAPlaceStandInASlant) {
    Begin();
    const Vec3 alone = field->AddMonster({2011})->Position();
    // For three on one place, each step goes 0.2 to the right, 0.4 down and 1 lower in z, starting
    // 0.4 above where a lone monster stands.
    const Vec3 offsets[] = {{0, 0.4f, 0}, {0.2f, 0, -1}, {0.4f, -0.4f, -2}};
    for (int i = 0; i < 3; ++i)
        EXPECT_LT(Distance(field->AddMonster({2011}, i, 3)->Position(), alone + offsets[i]), 1e-4f);
}

TEST_F(FighterTest, TheImmuneMarkerLeavesWithItsMonster) {
    Begin();
    const auto markers = [](const Ref<Node>& view) {
        return std::ranges::count_if(view->Children(),
                                     [](auto& node) { return node->Name().starts_with("eff_Immune"); });
    };
    EXPECT_EQ(markers(field->AddMonster({2011})->Viewer()), 0);
    // Keeps the view itself, so its children can still be counted after the monster has left the
    // field.
    const Ref<Node> view = field->AddMonster({2331})->Viewer();
    EXPECT_EQ(markers(view), 1);
    field->RemoveAll();
    EXPECT_EQ(markers(view), 0);
}

TEST_F(FighterTest, OnlyInTheCaveAMonsterTumblesAwayAndDies) {
    for (const GAME_MODE kind : {GAME_MODE::SCENARIO, GAME_MODE::CAVE}) {
        Begin(kind);
        Character(1001, -9);
        const auto monster = Monster(4);
        monster->StartTumble();
        Loop::Run(1.6);
        EXPECT_EQ(monster->IsDead(), kind == GAME_MODE::CAVE);
        // In the cave the tumble ends at (20, 8); elsewhere the monster must not have moved from
        // its place at 4.
        EXPECT_EQ(monster->Position().XY(), kind == GAME_MODE::CAVE ? Vec2(20, 8) : Vec2(4, 0));
        field->RemoveAll();
    }
}

TEST_F(FighterTest, AnOpponentStandsMirroredAndShowsAWeaponThatThePlayerLacks) {
    Begin(GAME_MODE::PVP);
    const auto data = Field::NewCharacter(1001);
    // The data is turned into an enemy before the unit is made from it, since side and weapon are
    // read from there.
    data->Group = UNIT_GROUP::ENEMY;
    data->GENERIC = UNIT_GENERIC::NPC_UNIT;
    data->pWeapon = 1001;
    const auto own = field->AddCharacter(Field::NewCharacter(1001)), opponent = field->AddCharacter(data);
    EXPECT_EQ(opponent->Position(), own->Position().WithX(-own->Position().x));

    const auto figure = opponent->Viewer()->GetBelow<Figure>();
    ASSERT_TRUE(opponent->GetWeaponSprite());
    EXPECT_EQ(figure->SlotPicture("weapon"), opponent->GetWeaponSprite());
    // Taking the weapon away must also change the picture in the slot, not only the unit's own
    // record.
    opponent->EquipWeapon(0);
    EXPECT_NE(figure->SlotPicture("weapon"), opponent->GetWeaponSprite());
}

TEST_F(FighterTest, AStandByCharacterComesInUsesItsSkillOnceAndIsParked) {
    // A hero with the skill; one without it; and the shaman, whose gauge is empty.
    for (const auto& [idx, grade, uses] : {std::tuple{1001, 7, 1}, {1001, 0, 0}, {1008, 7, 0}}) {
        Begin();
        // The first two cases use the same hero, so without a fresh log the skill use of the first
        // would be counted again in the second.
        BattleLog::Start();
        Character(1002, -9);
        Monster(8);
        const auto data = Field::NewCharacter(idx, 1, grade);
        data->IsStandBy = true;
        const auto guest = field->AddCharacter(data);
        guest->SpawnStandby();
        ASSERT_TRUE(RunUntil([&] { return guest->State() == UNIT_STATE::STAND_BY_END; }, 30)) << idx;
        // Parked far to the left of the fight, and not taken off the field.
        EXPECT_EQ(guest->Position(), Vec3(-100, 0, 0));
        EXPECT_EQ(BattleLog::Count("skill", {BattleLog::Word(*guest)}), uses) << idx << " " << grade;
        field->RemoveAll();
    }
}

TEST_F(FighterTest, ASummonCreditsItsOwnerAndFollowsUntilItsTimeIsOver) {
    Begin();
    const auto owner = Character(1002, -2);
    Monster(2);
    // Held by a Lease, so the test can watch the summon go: it turns false once the unit is gone.
    const Lease<Summon> summon = Call(owner, 10021, 30);
    // The damage is read from the owner's meter although the summon does the fighting.
    ASSERT_TRUE(RunUntil([&] { return owner->DamageMeter() > 0; }, 25));

    field->party = {owner->Data().As<App::Data::PC>()};
    field->monsters = {{2011, 200}};
    // Moves on as a stage change does: the player's characters stay, the rest is cleared and
    // loaded anew. The new monsters are stopped so they cannot hurt the summon.
    const auto nextStage = [&] {
        field->ClearWithoutPC(false);
        field->Load();
        for (const auto& monster : field->UnitsOf(UNIT_GROUP::ENEMY)) monster->SetTimeScale(0);
    };
    nextStage();
    EXPECT_FLOAT_EQ(summon->Position().x, owner->Position().x + 1.6f);
    EXPECT_EQ(summon->NowHP(), summon->MaxHP());

    // When its time is over the summon is only marked as ended; it leaves with the change to the
    // next stage.
    ASSERT_TRUE(RunUntil([&] { return summon->IsSummonEnded(); }, 30));
    nextStage();
    EXPECT_TRUE(RunUntil([&] { return !summon; }, 1));
}

TEST_F(FighterTest, ASummonEndsAtTheNextStageWhenItsOwnerIsGone) {
    Begin();
    Character(1001, -4);
    Monster(9);
    const auto owner = Character(1002, -2);
    const Lease<Summon> summon = Call(owner, 10021, 30);
    owner->Viewer()->Destroy();
    Loop::Run(0.2);
    // Losing the owner does not end the summon by itself. InitSummonUnits, which runs for a new
    // stage, finds the owner missing and ends it.
    ASSERT_TRUE(summon);
    field->InitSummonUnits();
    Loop::Step();
    EXPECT_FALSE(summon);
}

TEST_F(FighterTest, TheBearIsEnragedWhileItIsBadlyHurt) {
    Begin();
    const auto owner = Freeze(field->AddCharacter(Field::NewCharacter(1007, 200, 7)), 0);
    const auto bear = Call(owner, BEAR, 30);
    const int rate = ToInt(bear->Data()->Active.At(2)->Desc.SkillCastHPRate());
    // Sets the health half a percent above the given one, so rounding cannot decide the case: 30
    // becomes 305 / 1000, or 30.5%. NextSkill then picks the skill and also switches the rage.
    const auto skillAt = [&](int percent) {
        bear->SetHP((bear->MaxHP() * (percent * 10 + 5) / 1000).ToNet());
        return bear->NextSkill()->Idx();
    };
    EXPECT_EQ(skillAt(rate + 1), 1);
    // Half a percent above the rate still counts as the rate, so the comparison is made in whole
    // percents.
    EXPECT_EQ(skillAt(rate), 2);
    EXPECT_GT(bear->Viewer()->LocalScale().x, 1);
    EXPECT_EQ(skillAt(rate + 1), 1);
    EXPECT_EQ(bear->Viewer()->LocalScale(), Vec3::One());
}

TEST_F(FighterTest, KessuHoldsOnToTheSecondNearest) {
    Begin();
    const auto kessu = Freeze(field->Enlist<KessuUnit>(Field::NewCharacter(1001)), -9);
    const Ref<NPC> monsters[] = {Monster(2), Monster(4), Monster(6)};
    Loop::Run(2);
    // From -9 the monsters at 2, 4 and 6 are nearest in that order, so the second is the one at 4.
    // Once it dies, 2 and 6 are left and the second is the one at 6.
    EXPECT_EQ(kessu->Target(), monsters[1]);
    monsters[1]->ForceDie(false);
    Loop::Run(0.1);
    EXPECT_EQ(kessu->Target(), monsters[2]);
}

TEST_F(FighterTest, EveryCharacterFightsThroughItsSkillsInThePartyAndOnStandBy) {
    Begin();
    for (int idx = 1001; idx <= 1014; ++idx) {
        // The guest is the next character in the row, and the last one is joined by the first.
        const auto guest = Field::NewCharacter(idx == 1014 ? 1001 : idx + 1, 1, 7);
        guest->IsStandBy = true;
        field->party = {Field::NewCharacter(idx, 1, 7), guest};
        field->monsters = {{2011, 200, 1}, {2011, 200, 4}};
        field->RemoveAll();
        field->Load();
        for (const auto& monster : field->UnitsOf(UNIT_GROUP::ENEMY)) monster->SetTimeScale(0);
        const auto fighter = field->GetUnit(idx), visitor = field->GetUnit(guest->Idx());
        const std::string name = BattleLog::Word(*fighter);
        // Each use has its own time limit, so a fighter that gets stuck fails at that use and not
        // after the whole fight.
        for (int uses = 1; uses <= 8; ++uses)
            ASSERT_TRUE(RunUntil([&] { return BattleLog::Count("skill", {name}) >= uses; }, 8)) << idx;
        EXPECT_GT(fighter.As<PC>()->DamageMeter(), 0) << idx;
        EXPECT_TRUE(RunUntil([&] { return visitor->State() == UNIT_STATE::STAND_BY_END; }, 10)) << guest->Idx();
        // The guest of this round is the fighter of the next, so its uses on stand-by must not
        // count there.
        BattleLog::Start();
    }
}

TEST_F(FighterTest, KessuRunsPastItsTargetBeforeItStrikes) {
    // Set before any unit is made. The fifth entries, with the looped "dash", belong to skill 5,
    // which the sequence below makes the only one used.
    TestTables::UseWorld({{"Ani", R"([{"Idx": 2011, "Prefab": "Monster/snuffer", "Scale": 1},
        {"Idx": 1001, "Prefab": "PC/PC1001", "Scale": 1, "Skills": ["", "", "", "", "spin2"],
         "Loops": ["", "", "", "", "dash"], "LoopCount": [0, 0, 0, 0, 100]}])"}});
    Begin();
    const auto data = Field::NewCharacter(1001, 1, 7);
    data->Desc->SkillSeq2 = {{5, 0}};
    const auto kessu = field->Enlist<KessuUnit>(data);
    const auto monster = Monster(2);
    ASSERT_TRUE(RunUntil([&] { return Struck(monster) > 0; }, 15));
    // The strike comes from beyond the monster at 2. With a distance of 3 and a width of 1, for
    // example, Kessu would stand at 2 + 3 + 1 - 1 = 5.
    EXPECT_NEAR(kessu->Position().x, 2 + data->Active.At(5)->Desc.Distance() + data->Desc->Width - 1, 0.15f);
}

TEST_F(FighterTest, TheDwarfEntersWithItsSummon) {
    Begin();
    Monster(9);
    const auto data = Field::NewCharacter(1002, 1, 7);
    // Skill 5 is given the description of the summoning skill 6, so entering with skill 5 must
    // bring a summon.
    data->Active.At(5)->Desc = data->Active.At(6)->Desc;
    field->Enlist<DwarfUnit>(data);
    Loop::Run(0.1);
    ASSERT_EQ(AllOf<Summon>(*field).size(), 1u);
    EXPECT_EQ(AllOf<Summon>(*field)[0]->Data()->Idx(), 10021);
}

TEST_F(FighterTest, TheDwarfBuffsTheWeakestAllyWhoLacksTheBuff) {
    Begin();
    const auto data = Field::NewCharacter(1001, 200, 7);
    // Without skill 5 no summon joins the allies.
    data->Active.Remove(5);
    data->Desc->BeginSkill = 4;
    const auto dwarf = Freeze(field->Enlist<DwarfUnit>(data), -9);
    const Ref<PC> allies[] = {Character(1002, -3), Character(1003, -4), Character(1005, -5)};
    allies[0]->SetHP("30");
    allies[1]->SetHP("10");
    allies[2]->SetHP("50");
    // The ally with 10 is the weakest but now has the buff, so the choice falls on the one with
    // 30.
    allies[1]->ApplySkillBuff(data->Active.At(4)->ApplySkill()->BuffList->front());

    dwarf->FindTarget(false);
    EXPECT_EQ(dwarf->Target(), allies[0]);
    // The search for the weakest must not reorder the field's own list.
    EXPECT_EQ(field->UnitsOf(UNIT_GROUP::PLAYER).front(), dwarf) << "the mode's list keeps its order";
}

TEST_F(FighterTest, TheCandyBoxOpensOnceAlsoOnTwoQuickStages) {
    Begin();
    const auto walker = Character(1001, 0);
    Monster(20);
    const auto shows = [](const char* name) {
        return std::ranges::any_of(Node::Roots(),
                                   [&](auto& node) { return node->Name().starts_with(name) && node->IsActive(); });
    };
    // The second round begins while the effect of the first may still be showing, and must start
    // from the idle box all the same.
    for (const int stage : {1, 2}) {
        Freeze(walker, 0);
        Mimic::Inst().Show(static_cast<int>(ASSET::GUILD_CANDY2), field);
        Loop::Run(1);
        EXPECT_TRUE(shows("eff_GetCandy_Idle") && !shows("eff_GetCandy_Get"));
        // Stepping up to 3.6 is what opens the box.
        Freeze(walker, 3.6f);
        Loop::Run(1);
        EXPECT_TRUE(!shows("eff_GetCandy_Idle") && shows("eff_GetCandy_Get"));
        EXPECT_EQ(BattleLog::Count("mimic"), stage);
        Mimic::Inst().Close(false);
        Loop::Run(0.3);
        // Closing does not cut the opening effect short: it is still there after 0.3 seconds and
        // gone after 0.6.
        EXPECT_TRUE(shows("eff_GetCandy_Get"));
    }
    Loop::Run(0.3);
    EXPECT_FALSE(shows("eff_GetCandy_Get"));
}

}  // namespace

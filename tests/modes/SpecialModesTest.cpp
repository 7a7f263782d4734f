#include "battle/kinds/NPC.h"
#include "battle/kinds/PC.h"
#include "model/units/PC.h"
#include "modes/cave/Cave.h"
#include "modes/mine/MineDefence.h"
#include "modes/mine/MineScreen.h"
#include "modes/raid/Raid.h"
#include "tables/rows/CSkillMove.h"
#include "tests/support/FieldTest.h"
#include "tests/support/RecordedPanels.h"

// What the battle asks of the special modes. The test itself steps the units.
namespace {
using namespace App;
using Enum::STAGE_STATE;
using Enum::UNIT_GROUP;
using Enum::UNIT_STATE;
using Game::Field;
using Unit::GameUnit;

constexpr float FRAME = 0.5f;

template <class Mode>
struct Bare : Mode {
    Bare() {
        this->SetState(STAGE_STATE::BATTLE);
        this->deltaTime = FRAME;
    }
    void NextTick() override {}
    float HIT(const Data::Unit&, const BuffList*) override { return 1; }
    void OnBattleEnd(bool pcWin) override { results.push_back(pcWin); }

    std::vector<bool> results;
};

struct BareCave : Bare<Game::Cave> {
    bool IsDashing() const override { return dashes; }
    float MOVETOPOSSPD() const override { return 4; }
    using Cave::Works;

    bool dashes = false;
};

struct CaveTest : FieldTest {
    const Ref<BareCave> cave = Open<BareCave>();
    const Ref<Unit::PC> hero = cave->AddCharacter(Field::NewCharacter(1001));
    const Ref<Unit::NPC> monster = cave->AddMonster(2011, 1, 1);
};

TEST_F(CaveTest, TheGroundTakesTheDeadAlongAndInADashAllEnemies) {
    constexpr float WAY = 4 * FRAME;
    const Ref<Unit::NPC> fallen = cave->AddMonster(2011, 1, 1);
    hero->Spawn({0, 0, 0});
    fallen->ForceDie(false);
    const struct {
        GameUnit& unit;
        bool dashes;
        float way;
    } cases[] = {
        {*hero, false, 0},     {*hero, true, 0},      {*monster, false, 0},
        {*monster, true, WAY}, {*fallen, false, WAY}, {*fallen, true, 2 * WAY},
    };
    for (const auto& test : cases) {
        cave->dashes = test.dashes;
        const float x = test.unit.Position().x;
        cave->OnUnitStepped(test.unit);
        EXPECT_EQ(x - test.unit.Position().x, test.way) << &test - cases;
    }
}

TEST_F(CaveTest, OnTheRunEachKeepsItsPlaceAndADashKnocksMonstersAway) {
    const Ref<Unit::NPC> far = cave->AddMonster(2011, 1, 1);
    hero->SetOriginalPos({1, 0, 0});
    hero->Spawn({-5, 0, 0});
    monster->Spawn({-4, 0, 0});
    far->Spawn({4, 0, 0});
    hero->SetState(UNIT_STATE::MOVE_NO_TARGET);
    cave->OnUnitStepped(*hero);
    EXPECT_EQ(hero->Position().x, -3);
    EXPECT_NE(monster->State(), UNIT_STATE::TUMBLE);

    hero->PlayDashFx();
    cave->OnUnitStepped(*hero);
    EXPECT_EQ(monster->State(), UNIT_STATE::TUMBLE);
    EXPECT_NE(far->State(), UNIT_STATE::TUMBLE);
    Loop::Run(1.6);
    EXPECT_TRUE(monster->IsDead());
    EXPECT_EQ(monster->Position().XY(), Vec2(20, 8));
}

TEST_F(CaveTest, ItsBattlesAreNotDecidedByWhoIsLeft) {
    cave->ClearWithoutPC(true);
    cave->Works();
    EXPECT_TRUE(cave->results.empty());
}

struct BareMine : Bare<Game::MineDefence> {
    void StoneTouch() override { ++touches; }
    using MineDefence::isBonusMode, MineDefence::life, MineDefence::waveEnd, MineDefence::Works;
    using MineDefence::remainGoldCount, MineDefence::remainMonsterCount;

    int touches = 0;
};

struct MineTest : FieldTest {
    MineTest() { mine->life = 3; }

    const Ref<BareMine> mine = Open<BareMine>();
    const Ref<Unit::PC> hero = mine->AddCharacter(Field::NewCharacter(1001));
    const Ref<Unit::NPC> monster = mine->AddMonster(2011, 1, 1);
};

TEST_F(MineTest, AKillPaysTheMonstersGoldAndCountsForTheKiller) {
    struct Screen : Component, Game::MineScreen {
        void SetText(bool all) override { texts += !all; }
        void SetRemainMonster(int count) override { remaining = count; }
        int texts = 0, remaining = -1;
    };
    auto& panels = Core::Panels::Use<RecordedPanels>();
    const Ref<Screen> screen = Node::Create("screen")->Add<Screen>();
    panels.screens[Enum::UI_PANEL::MINE_DEFENCE_MAIN_PANEL] = screen;
    panels.open.insert(Enum::UI_PANEL::MINE_DEFENCE_MAIN_PANEL);

    mine->remainMonsterCount = 1;
    monster->SetMineType(101, 1, 30);
    monster->SetHP("0");
    monster->DoIfDead(false, hero.Get());
    EXPECT_EQ(mine->remainGoldCount, 30);
    EXPECT_EQ(hero->KillCount(), 1);
    EXPECT_EQ(screen->texts, 1);
    EXPECT_EQ(screen->remaining, 0);

    // One that the count no longer holds pays nothing.
    const Ref<Unit::NPC> late = mine->AddMonster(2011, 1, 1);
    late->SetMineType(102, 1, 30);
    late->SetHP("0");
    late->DoIfDead(false, hero.Get());
    EXPECT_EQ(mine->remainGoldCount, 30);
    EXPECT_EQ(hero->KillCount(), 1);
}

TEST_F(MineTest, AStoneIsTouchedByEachBlowAndHardlyHurt) {
    const BigInteger blow = mine->BlowDamage(*hero, 1);
    hero->AddDamageValue(1);
    EXPECT_EQ(mine->touches, 0);

    mine->isBonusMode = true;
    EXPECT_LT(mine->BlowDamage(*hero, 1), blow);
    EXPECT_LT(mine->BlowDamage(*hero, 1), 1);
    EXPECT_GT(mine->BlowDamage(*monster, 1), 1);
    hero->AddDamageValue(1);
    EXPECT_EQ(mine->touches, 1);
}

TEST_F(MineTest, WhatDecidesTheRun) {
    const struct {
        const char* name;
        int life, remaining;
        bool lastWave;
        std::vector<bool> results;
    } cases[] = {
        {"a wave is cleared", 3, 0, false, {}},
        {"the last wave comes", 3, 4, true, {}},
        {"the last wave is cleared", 1, 0, true, {true}},
        {"no life is left", 0, 0, true, {false}},
    };
    for (const auto& test : cases) {
        mine->results.clear();
        mine->life = test.life;
        mine->remainMonsterCount = test.remaining;
        mine->waveEnd = test.lastWave;
        mine->Works();
        EXPECT_EQ(mine->results, test.results) << test.name;
    }
    mine->life = 3;
    hero->Data()->IsStandBy = true;
    mine->results.clear();
    mine->Works();
    EXPECT_EQ(mine->results, std::vector{false}) << "only the bench is left";
}

TEST_F(FieldTest, InARaidOnlySomeDashesOfTheParty) {
    TestTables::UseWorld({{"SkillMove", R"([{"Index": 1}, {"Index": 2, "EnableInRaid": 1}])"}});
    const auto raid = Open<Bare<Game::Raid>>();
    const auto hero = raid->AddCharacter(Field::NewCharacter(1001));
    const auto monster = raid->AddMonster(2011, 1, 1);
    const auto& moves = Table::Reader().SkillMove;
    EXPECT_TRUE(raid->BreaksDash(*hero, moves[1]));
    EXPECT_FALSE(raid->BreaksDash(*hero, moves[2]));
    EXPECT_FALSE(raid->BreaksDash(*monster, moves[1]));
}

}  // namespace

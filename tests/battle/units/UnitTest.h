/*
 * Builds a small, predictable battle for tests. The constructor fills the buff and dispel tables,
 * then Stage opens an Arena, loads one hero and one monster into it and waits until the monster
 * moves. The helpers that strike or add units work on what Stage has put in place, so Stage has to
 * run before them. A test steers the outcome by changing the public numbers of the arena, which
 * its overrides read anew on each call.
 */
#pragma once

#include "battle/kinds/NPC.h"
#include "battle/kinds/PC.h"
#include "battle/show/HpBar.h"
#include "engine/motion/figure/Figure.h"
#include "tables/Tables.h"
#include "tests/support/FieldTest.h"

// A field whose numbers the test sets: every blow lands, is never critical and meets no defence.
class Arena : public App::Game::Field {
public:
    using Buffs = const App::BuffList*;
    using UnitData = const App::Data::Unit&;

    explicit Arena(App::Enum::GAME_MODE kind = App::Enum::GAME_MODE::NONE) : Field(kind) {}

    // Maximum HP and attack pass through the unit's buffs, so a buff row that raises them shows in
    // the result. The other overrides ignore the buffs and return the bare number. The list is
    // dereferenced here and must not be null.
    BigInteger MaxHP(UnitData, Buffs buffs) override { return buffs->ApplyBuff(hp, App::Enum::STATS::HP); }
    BigInteger ATK(UnitData, Buffs buffs) override { return buffs->ApplyBuff(atk, App::Enum::STATS::ATK); }
    BigInteger DEF(UnitData, Buffs) override { return def; }
    BigInteger MDEF(UnitData, Buffs) override { return mdef; }
    float HIT(UnitData, Buffs) override { return hit; }
    float DOD(UnitData, Buffs) override { return 0; }
    float CRIT(UnitData, Buffs, float) override { return critical; }
    float CPOW(UnitData, int, Buffs) override { return power; }
    float CPOW_DEF(UnitData, int, Buffs) override { return 0; }
    float MOVSPD(UnitData, Buffs, int) override { return speed; }
    // Only counts, so that a test can see that a flight was asked for while the battle stays as it
    // is.
    void RunAway() override { ++flights; }
    void Add(Ref<App::Unit::GameUnit> unit) { ctrlList.AddUnit(std::move(unit)); }
    using Field::ATK, Field::CPOW_DEF, Field::CRIT, Field::DEF, Field::MaxHP, Field::MDEF;

    BigInteger hp = 1000, atk = 100, def, mdef;
    float hit = 1, critical = 0, power = 2, speed = 0;
    int flights = 0;
};

// A hero at x = -5 and a monster at x = 5, out of each other's reach until the arena is given a speed.
class UnitTest : public FieldTest {
protected:
    using GameUnit = App::Unit::GameUnit;
    using State = App::Enum::UNIT_STATE;

    // The rows of the Buff table below; each is a group of its own.
    enum Row { STUN = 1, MORE_HP, TIMES, PLUS, AURA, POISON, GIANT, TAUNT, WEAK, STACKS, WARD, FOR_SKILL, AFTER_AURA };

    UnitTest() {
        // SeqNo and Index both run from 1 to 13 in the order of Row, so an enumerator serves
        // directly as the row number in Give and Blow. A row put in the middle shifts all later
        // ones and needs the same change in the enum.
        TestTables::UseWorld({{"Buff", R"([
{"SeqNo":1,"Index":1,"Type":3,"When":3,"Target":4,"ApplyTime":30,"RateDefault":-1,"Dispellable":1,"AttributeMain":2},
{"SeqNo":2,"Index":2,"Type":1,"StatType":1,"ApplyCalc":1,"ApplyValue":2,"ApplyTime":2,"Dispellable":1,"AttributeMain":1},
{"SeqNo":3,"Index":3,"Type":1,"StatType":2,"ApplyCalc":1,"ApplyValue":1.5,"ApplyTime":-2,"FloatingText":"B_Stronger"},
{"SeqNo":4,"Index":4,"Type":1,"StatType":2,"ApplyCalc":2,"ApplyValue":100,"ApplyTime":-2,"FloatingText":"D_Heavier"},
{"SeqNo":5,"Index":5,"Type":1,"ApplyTime":1,"Effect":201,"Dispellable":1,"AttributeMain":1,"BuffGroup":7},
{"SeqNo":6,"Index":6,"Type":2,"When":3,"Target":4,"ApplyValue":0.5,"ApplyTime":3.2,"Period":1,"RateDefault":-1},
{"SeqNo":7,"Index":7,"Type":4,"ApplyValue":2,"ApplyTime":-2,"Dispellable":1,"AttributeMain":1},
{"SeqNo":8,"Index":8,"Type":5,"ApplyTime":-2},
{"SeqNo":9,"Index":9,"Type":1,"StatType":2,"ApplyCalc":1,"ApplyValue":-0.3,"ApplyTime":-2},
{"SeqNo":10,"Index":10,"Type":1,"ApplyTime":1,"Effect":201,"Overlap":1},
{"SeqNo":11,"Index":11,"Type":1,"Immune":10,"ApplyTime":-2},
{"SeqNo":12,"Index":12,"Type":1,"When":1,"Target":1,"ApplyTime":-1,"RateDefault":-1},
{"SeqNo":13,"Index":13,"Type":1,"ApplyTime":-2,"Trigger":1,"TriggerValue":7}])"},
                              {"Dispell", R"([
{"Index":1,"GroupID":1,"When":3,"Target":4,"DispelledMain":1,"RateDefault":-1,"Dodgeable":1},
{"Index":2,"GroupID":2,"When":3,"Target":4,"DispelledMain":9}])"}});
    }

    // The ASSERT at the end leaves only this helper, not the test that called it, so a test goes
    // on after a failed start unless it checks for the failure itself.
    void Stage(int heroId = 1001, int monsterId = 2011, App::Enum::GAME_MODE kind = App::Enum::GAME_MODE::NONE) {
        arena = Open<Arena>(kind);
        arena->party = {Field::NewCharacter(heroId, 1, 3)};
        arena->monsters = {{monsterId}};
        // Party and monsters must be set before this, because the lookups below expect to find
        // their units by id and by group.
        arena->Load();
        arena->MinX = -20;
        arena->MaxX = 20;
        hero = arena->GetUnit(heroId);
        monster = arena->UnitsOf(App::Enum::UNIT_GROUP::ENEMY).front();
        hero->Spawn({-5, 0, 0});
        monster->Spawn({5, 0, 0});
        ASSERT_TRUE(RunUntil([&] { return monster->State() == State::MOVE; }, 2));
    }

    // Needs a staged arena. Unlike Stage it does not wait, so the new monster need not have
    // reached the MOVE state when this returns.
    Ref<GameUnit> AddMonster(float x, int id = 2011) {
        const Ref<GameUnit> added = arena->AddMonster({id});
        added->Spawn({x, 0, 0});
        return added;
    }

    // From now on it uses these skills, in this order.
    static void Teach(GameUnit& unit, std::vector<App::UnitValues::CSeqNo> order) {
        // The list alone would not touch the skill already chosen; NextSkill makes the unit choose
        // again from the new order.
        unit.Data()->Desc->SkillSeq2 = std::move(order);
        unit.NextSkill();
    }

    // Rows are numbered from 1, so the default 0 matches none of the rows above.
    static App::ApplySkill Blow(int buffRow = 0) {
        App::ApplySkill blow;
        blow.RangeType = App::Enum::SKILL_RANGE::SINGLE;
        blow.Property = App::Enum::DamageType::PHYSICAL;
        blow.BuffList = Table::GenData().Buff.Find(buffRow);
        return blow;
    }

    // The same blow as Blow gives, with a push added whose only parameter is the length.
    static App::ApplySkill Push(float length, App::Enum::SKILL_BUFF kind = App::Enum::SKILL_BUFF::KNOCK_BACK_MOTION) {
        App::ApplySkill blow = Blow();
        blow.Buff = kind;
        blow.Buff_Par = {length};
        return blow;
    }

    // The victim decides who strikes: the hero is struck by the monster, and every other unit,
    // including one from AddMonster, by the hero. The comparison is by address, so a victim must
    // be the unit itself.
    void Strike(GameUnit& victim, const App::ApplySkill& blow = Blow(), float rate = 1) {
        victim.OnDamaged(&victim == hero.Get() ? *monster : *hero, blow, rate, true);
    }

    // Applies the buff straight to the unit, without a blow or a striker.
    static void Give(GameUnit& unit, Row row) { unit.ApplySkillBuff(Table::Reader().Buff[row]); }

    Ref<Arena> arena;
    Ref<GameUnit> hero, monster;
};

/*
 * Checks what a player sees of the party: health bars and buff icons, facing, framing, the start
 * house and the soul orb. PartyShowTest places three characters in an open field and drives single
 * displays by hand. FightShowTest runs whole fights instead and measures drawn positions, which
 * are the rule position plus the offset from Spread. Most of its limits are shares or tolerances,
 * since units are often still moving.
 */
#include "battle/kinds/NPC.h"
#include "battle/kinds/PC.h"
#include "battle/mode/Spread.h"
#include "battle/show/HouseAnimation.h"
#include "battle/show/HpBar.h"
#include "battle/show/ObjectOption.h"
#include "core/scene/Resource.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "tables/Tables.h"
#include "tests/support/FieldTest.h"

namespace {

using App::Unit::GameUnit;

class PartyShowTest : public FieldTest {
protected:
    PartyShowTest() {
        for (const int idx : {1001, 1002, 1008}) party.push_back(field->AddCharacter(Field::NewCharacter(idx)));
    }

    Ref<Field> field = Open();
    std::vector<Ref<GameUnit>> party;
};

TEST_F(PartyShowTest, ABarShowsFromTheFirstChangeAndCentresItsIcons) {
    const Ref<HpBar> bar = field->AddMonster({2011})->HpBar();
    // An untouched bar stays hidden; the first MoveBar brings it out.
    EXPECT_FALSE(bar->OwnNode().IsActive());
    // The fill is held between 0 and 1, so 1.2 shows a full bar and -3 an empty one.
    for (const auto& [share, fill] : {std::pair{0.5, 0.5f}, {1.2, 1}, {-3, 0}}) {
        bar->MoveBar(share);
        EXPECT_EQ(bar->hpFront->OwnNode().LocalScale().x, fill);
    }
    EXPECT_TRUE(bar->OwnNode().IsActive());
    EXPECT_EQ(bar->hpFront->tint, Color::Bytes(255, 0, 0, 225));

    const Ref<HpBar> own = party[0]->HpBar();
    // The middle icon has no picture and must not leave a gap.
    for (const char* icon : {"buff_attack_up", "no_such_icon", "buff_stun"}) {
        const Ref<App::Buff> buff = Global::Pool::Buff().GetObject();
        buff->Init(Table::Reader().Buff.ValueAt(0), 0);
        buff->Icon = icon;
        party[0]->Buffs().Add(buff);
    }
    own->ApplyBuffIcon();
    const Ref<Node> attack = own->OwnNode().FindChild("buff_attack_up"), stun = own->OwnNode().FindChild("buff_stun");
    // Two icons 0.25 apart around the centre sit at -0.125 and 0.125.
    EXPECT_EQ(attack->LocalPosition().x, -0.125f);
    EXPECT_EQ(stun->LocalPosition().x, 0.125f);
    // Taking a buff away updates the bar by itself: its icon disappears and the remaining one
    // moves to the centre.
    party[0]->Buffs().RemoveAt(0);
    EXPECT_FALSE(attack->IsActive());
    EXPECT_EQ(stun->LocalPosition().x, 0);
}

// How many of the frames in which heroes strike look wrong.
struct FightShowTest : FieldTest {
    // Runs a fight for a minute and returns the share of samples the given test calls wrong. A
    // sample is one hero in one frame, attacking a living target, so a single attack can count
    // many times.
    double Wrong(const std::function<bool(const GameUnit& hero, float heroX, float foeX)>& isWrong) {
        const auto field = Open();
        for (const int id : {1001, 1002, 1003}) field->party.push_back(Field::NewCharacter(id, 30));
        field->monsters = {{2011, 30, 1}, {2021, 30, 2}, {2031, 30, 3}, {2011, 30, 4}, {2021, 30, 5}};
        field->Load();
        int blows = 0, wrong = 0;
        const auto seenAt = [](const GameUnit& unit) { return unit.Position().x + App::Game::Spread::Of(unit).x; };
        RunUntil(
            [&] {
                for (const Ref<GameUnit>& hero : field->UnitsOf(App::Enum::UNIT_GROUP::PLAYER)) {
                    const Ref<GameUnit> foe = hero->Target();
                    if (hero->State() != App::Enum::UNIT_STATE::ATTACK_ING || !foe || foe->IsDead()) continue;
                    ++blows;
                    wrong += isWrong(*hero, seenAt(*hero), seenAt(*foe));
                }
                // Returning false keeps the fight going for the whole minute.
                return false;
            },
            60);
        // Too few samples would make the share meaningless, and none would divide by zero.
        EXPECT_GT(blows, 300);
        return 1.0 * wrong / blows;
    }
};

TEST_F(FightShowTest, WhoeverStrikesFacesTheFoeThatIsSeen) {
    const auto looksAway = [](const GameUnit& hero, float heroX, float foeX) {
        // A picture may be drawn facing left, and turning it round reverses that, so the two flags
        // together give the side it looks to. With the hero at 0 and the foe at 2, looking left is
        // wrong. Closer than 0.8 the side is not judged.
        const bool looksLeft = hero.LookAtOpt()->FacesLeft != hero.LookAtOpt()->IsReverse();
        return std::abs(foeX - heroX) > 0.8f && looksLeft == (foeX > heroX);
    };
    EXPECT_LT(Wrong(looksAway), 0.02);
}

TEST_F(FightShowTest, ATallWindowShowsWhomThePartyFights) {
    // Set before Wrong opens its field, so the whole fight is seen through the narrow window.
    Screen::SetSize(720, 1280);
    const auto isBeside = [](const GameUnit&, float, float foeX) {
        return std::abs(foeX - Camera::Main()->ViewCentre().x) > Camera::Main()->HalfWidth();
    };
    EXPECT_LT(Wrong(isBeside), 0.125);  // some are still on their way
}

// Master Reed steps back for a cup of tea, again and again, and the boss leaps after him, behind the party.
TEST_F(FightShowTest, ALongRaidStaysInThePictureWithTheBossBeforeTheParty) {
    const auto raid = Open<Field>(App::Enum::GAME_MODE::RAID);
    raid->party = {Field::NewCharacter(1010, 30), Field::NewCharacter(1006, 30)};
    raid->monsters = {{2301, 1, 1}};
    raid->Load();
    Loop::Run(1);
    const Ref<GameUnit> boss = raid->UnitsOf(App::Enum::UNIT_GROUP::ENEMY).front();
    // Neither side may die during the run: the boss gets huge health and no attack. The changed
    // numbers take effect through ApplyGameStats.
    boss->Data()->Desc->HP = 1e12f;
    boss->Data()->Desc->ATK = 0;
    boss->ApplyGameStats();
    const auto shift = [&](float way) {
        for (const Ref<GameUnit>& unit : raid->Ctrls().Units()) unit->Viewer()->Translate({way, 0, 0});
    };
    // The whole fight moves 20 to the left, then the boss 4 more, as if he had leapt past the
    // party.
    shift(-20);
    boss->Viewer()->Translate({-4, 0, 0});
    Loop::Run(10);
    const Camera& camera = *Camera::Main();
    for (const Ref<GameUnit>& unit : raid->Ctrls().Units()) {
        const float x = unit->Position().x + App::Game::Spread::Of(*unit).x - camera.ViewCentre().x;
        // The fight has to go on where it was moved to, not run back to where it began.
        EXPECT_LT(unit->Position().x, -12);
        // The picture must follow it there, keeping everyone at least one unit inside either edge.
        EXPECT_LT(std::abs(x), camera.HalfWidth() - 1) << unit->Data()->Idx();
        const float bossX = boss->Position().x + App::Game::Spread::Of(*boss).x - camera.ViewCentre().x;
        // The boss must be seen more than 1.5 to the right of each other unit; he is not compared
        // with himself.
        EXPECT_TRUE(unit == boss || bossX - x > 1.5f) << unit->Data()->Idx();
    }

    // A boss that has leapt over the party comes back alone: nobody makes way for him.
    const Ref<GameUnit> hero = raid->UnitsOf(App::Enum::UNIT_GROUP::PLAYER).front();
    const auto seenAt = [&] { return hero->Position().x + App::Game::Spread::Of(*hero).x; };
    const float before = seenAt();
    boss->Viewer()->Translate({-8, 0, 0});
    Loop::Run(0.3);
    // The hero's drawn place is compared, since a change in Spread could push him aside while his
    // rule position stays.
    EXPECT_NEAR(seenAt(), before, 0.7f);
}

TEST_F(PartyShowTest, ThePartyRunsOutOfItsHouseAndThenTheStageStarts) {
    const float y = party[1]->Position().y;
    field->PlayStartHouseAnimation();
    EXPECT_FALSE(party[0]->Viewer()->IsActiveInHierarchy());
    // The field is paused while the house plays, so the end of the pause marks the start of the
    // stage.
    ASSERT_TRUE(RunUntil([&] { return !field->IsPause(); }, 2.5));
    // The places lie 1.5 apart behind the first: 0.3, -1.2 and -2.7.
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(party[i]->Position().x, 0.3f - 1.5f * i, 1e-3);
    EXPECT_NEAR(party[1]->Position().y, y, 1e-3);
}

TEST_F(PartyShowTest, AHouseThatGoesEarlyLeavesThePartyAtItsPlaces) {
    const Vec3 place = party[2]->Position();
    // The house is taken away at three different moments of its animation. Rounds share one field,
    // so each also starts from what the last one left behind.
    for (const double seconds : {0.2, 1.15, 1.4}) {
        field->PlayStartHouseAnimation();
        RunUntil([] { return false; }, seconds);
        field->DestroyStartHouse();
        // A second passes first, so a leftover motion that still moved or hid the character would
        // show.
        RunUntil([] { return false; }, 1);
        EXPECT_FALSE(field->IsPause());
        ASSERT_TRUE(party[2]->Viewer()->IsActiveInHierarchy()) << seconds;
        EXPECT_LT(Distance(party[2]->Position(), place), 1e-3) << seconds;
    }
}

TEST_F(PartyShowTest, ASoulFliesToTheShamanAndBackToItsPool) {
    field->InitSoulAnimation({4, 0, 0});
    // The orb hangs below the third character, so its height is measured from there. The lease
    // turns empty when the orb goes back to the pool, which is how the end of the flight is seen.
    const Lease<Node> orb = party[2]->Viewer()->FindChild("eff_GetSoul");
    ASSERT_TRUE(orb);
    RunUntil([] { return false; }, 0.3);
    EXPECT_GT(orb->LocalPosition().y, 3);
    EXPECT_TRUE(RunUntil([&] { return !orb; }, 0.8));
}

}  // namespace

#include "battle/kinds/NPC.h"
#include "battle/kinds/PC.h"
#include "battle/show/HouseAnimation.h"
#include "battle/show/HpBar.h"
#include "core/scene/Resource.h"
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
    EXPECT_FALSE(bar->OwnNode().IsActive());
    for (const auto& [share, fill] : {std::pair{0.5, 0.5f}, {1.2, 1}, {-3, 0}}) {
        bar->MoveBar(share);
        EXPECT_EQ(bar->hpFront->OwnNode().LocalScale().x, fill);
    }
    EXPECT_TRUE(bar->OwnNode().IsActive());
    EXPECT_EQ(bar->hpFront->tint, Color::Bytes(255, 0, 0, 225));

    const Ref<HpBar> own = party[0]->HpBar();
    for (const char* icon : {"buff_attack_up", "no_such_icon", "buff_stun"}) {
        const Ref<App::Buff> buff = Global::Pool::Buff().GetObject();
        buff->Init(Table::Reader().Buff.ValueAt(0), 0);
        buff->Icon = icon;
        party[0]->Buffs().Add(buff);
    }
    own->ApplyBuffIcon();
    const Ref<Node> attack = own->OwnNode().FindChild("buff_attack_up"), stun = own->OwnNode().FindChild("buff_stun");
    EXPECT_EQ(attack->LocalPosition().x, -0.125f);
    EXPECT_EQ(stun->LocalPosition().x, 0.125f);
    party[0]->Buffs().RemoveAt(0);
    own->ApplyBuffIcon();
    EXPECT_FALSE(attack->IsActive());
    EXPECT_EQ(stun->LocalPosition().x, 0);
}

TEST_F(PartyShowTest, ThePartyRunsOutOfItsHouseAndThenTheStageStarts) {
    const float y = party[1]->Position().y;
    field->PlayStartHouseAnimation();
    EXPECT_FALSE(party[0]->Viewer()->IsActiveInHierarchy());
    ASSERT_TRUE(RunUntil([&] { return !field->IsPause(); }, 2.5));
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(party[i]->Position().x, 0.3f - 1.5f * i, 1e-3);
    EXPECT_NEAR(party[1]->Position().y, y, 1e-3);
}

TEST_F(PartyShowTest, AHouseThatGoesEarlyLeavesThePartyAtItsPlaces) {
    const Vec3 place = party[2]->Position();
    for (const double seconds : {0.2, 1.15, 1.4}) {
        field->PlayStartHouseAnimation();
        RunUntil([] { return false; }, seconds);
        field->DestroyStartHouse();
        RunUntil([] { return false; }, 1);
        EXPECT_FALSE(field->IsPause());
        ASSERT_TRUE(party[2]->Viewer()->IsActiveInHierarchy()) << seconds;
        EXPECT_LT(Distance(party[2]->Position(), place), 1e-3) << seconds;
    }
}

TEST_F(PartyShowTest, ASoulFliesToTheShamanAndBackToItsPool) {
    field->InitSoulAnimation({4, 0, 0});
    const Lease<Node> orb = party[2]->Viewer()->FindChild("eff_GetSoul");
    ASSERT_TRUE(orb);
    RunUntil([] { return false; }, 0.3);
    EXPECT_GT(orb->LocalPosition().y, 3);
    EXPECT_TRUE(RunUntil([&] { return !orb; }, 0.8));
}

}  // namespace

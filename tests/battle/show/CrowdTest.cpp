/*
 * Checks how a crowd standing on one spot is made readable on screen. The foes share a single rule
 * position, and Spread adds the offset at which each is drawn. Their floating words carry an
 * offset of their own through Aside. The tests compare these drawn places with one another and
 * with the camera's view, while the rule position must stay put.
 */
#include "battle/mode/Spread.h"
#include "battle/show/FloatingValue.h"
#include "battle/show/text/SpriteText.h"
#include "engine/draw/Aside.h"
#include "engine/draw/Camera.h"
#include "tests/battle/units/UnitTest.h"

namespace {

// Twelve foes at one and the same spot before a hero.
class CrowdTest : public UnitTest {
protected:
    CrowdTest() {
        Stage();
        arena->atk = 1;
        hero->Spawn({4, 0, 0});
        foes = {monster};
        while (foes.size() < 12) foes.push_back(AddMonster(5));
        // The crowd gets two seconds to spread before a test measures it.
        Loop::Run(2);
    }

    // Rules use Position alone; the offset matters only for what is seen.
    static Vec3 Drawn(const GameUnit& unit) { return unit.Position() + App::Game::Spread::Of(unit); }

    // The words over a unit, as drawn: where they are, and about how large.
    static std::vector<Rect> Words(const GameUnit& unit) {
        std::vector<Rect> boxes;
        for (const Ref<FloatingValue>& text : unit.Viewer()->GetAllBelow<FloatingValue>()) {
            const Node& node = text->spriteText->OwnNode();
            // The Aside offset is not part of the node's world position, so it is added here to
            // find where the word really appears.
            boxes.push_back(Rect::Around(node.WorldPosition().XY() + Aside::Of(node), {0.7f, 0.3f}));
        }
        return boxes;
    }

    std::vector<Ref<GameUnit>> foes;
};

TEST_F(CrowdTest, IsDrawnInRowsWithinThePictureWhileTheRulesKeepItsSpot) {
    std::vector<Vec3> places;
    for (const Ref<GameUnit>& foe : foes) {
        EXPECT_EQ(foe->Position(), Vec3(5, 0, 0));
        places.push_back(Drawn(*foe));
    }
    // Sorted by x, so the checks below compare neighbours in the picture.
    std::ranges::sort(places, {}, &Vec3::x);
    for (size_t i = 1; i < places.size(); ++i) {
        const Vec3 apart = places[i] - places[i - 1];
        EXPECT_GT(apart.x, 0.5f) << i;
        EXPECT_GT(std::abs(apart.y), 0.4f) << i;
        // Height and depth must change in the same direction, so their product is positive.
        EXPECT_GT(apart.y * apart.z, 0) << "who stands higher is drawn behind";
    }
    EXPECT_LT(places.back().x, Camera::Main()->ViewCentre().x + Camera::Main()->HalfWidth() - 1);
}

TEST_F(CrowdTest, NumbersOfOneMomentDoNotCoverEachOther) {
    for (const Ref<GameUnit>& foe : foes) Strike(*foe);
    Loop::Run(0.3);
    std::vector<Rect> all;
    for (const Ref<GameUnit>& foe : foes)
        for (const Rect& box : Words(*foe)) all.push_back(box);
    // Guards the comparison below, which would pass with no words at all.
    ASSERT_GE(all.size(), foes.size());
    for (size_t i = 0; i < all.size(); ++i)
        for (size_t k = 0; k < i; ++k) EXPECT_TRUE(all[i].Intersection(all[k]).IsEmpty()) << i << " covers " << k;
}

TEST_F(CrowdTest, ANumberStaysWhereTheBlowFell) {
    GameUnit& foe = *foes.front();
    Strike(foe);
    Loop::Run(0.1);
    const float x = Words(foe).front().Centre().x;
    // The foe's picture moves by one, but its number must stay within 0.01 of where it was.
    foe.Viewer()->Get<Aside>()->shift.x += 1;
    Loop::Run(0.1);
    EXPECT_NEAR(Words(foe).front().Centre().x, x, 0.01);
}

TEST_F(CrowdTest, NeighboursShareAWord) {
    std::ranges::sort(foes, {}, [](const Ref<GameUnit>& foe) { return Drawn(*foe).x; });
    size_t said = 0;
    for (const Ref<GameUnit>& foe : foes) {
        const size_t before = Words(*foe).size();
        foe->DisplayBuff("D_Dizzy");
        // Counts only words this call added, as earlier ones may still hang there. With twelve
        // foes, two to six may speak.
        said += Words(*foe).size() - before;
    }
    EXPECT_GE(said, 2);
    EXPECT_LE(said, foes.size() / 2);
}

}  // namespace

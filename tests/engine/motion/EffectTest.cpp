/*
 * Plays effects and trails in front of a black camera and checks which colour is seen, which
 * pieces live and what is reported. The first group writes its own small effects of plain red and
 * blue squares, so that one pixel tells which piece lies on top. The second runs over the real
 * content: it loads every listed effect and compares pieces at given moments with stored samples.
 */
#include <sstream>

#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/effect/Trail.h"
#include "engine/motion/figure/Figure.h"
#include "tests/engine/motion/MotionFixture.h"

namespace {

constexpr Pixel RED{255, 0, 0, 255}, BLUE{0, 0, 255, 255}, GROUND{0, 0, 0, 255};

class EffectTest : public OwnContentTest {
protected:
    EffectTest() {
        auto square = [](std::string colour) {
            return R"(<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40" viewBox="0 0 40 40">)"
                   R"(<rect width="40" height="40" fill=")" +
                   colour + R"("/></svg>)";
        };
        UseFiles({{"art/fx/red.svg", square("#FF0000")},
                  {"art/fx/blue.svg", square("#0000FF")},
                  {"art/fx/drip.txt", "ms 300 loop view 0 0 9 9\nred 0 250 n=3 every=100"},
                  {"art/fx/pool.txt", "ms 500\nred 0 500 y=189 under\nfigure 250 250 x=100"},
                  {"art/fx/wall.txt", "ms 500 loop backdrop\nred 0 500 y=189 under"},
                  {"art/fx/dart.txt", "ms 1000 flight\nred 0 1000 x=0>200 lin"},
                  {"art/fx/typo.txt", "ms 100 # a remark\n\nred 0 100 sise=2"},
                  {"figures/Block.xml", R"(<figure size="40 40" feet="20 20" art="../art/fx" wear="base">
                 <bone name="body" at="20 20"/> <slot name="body" order="1"/>
                 <skin name="base"><picture slot="body" file="blue.svg"/></skin></figure>)"}});
        Ref<Camera> camera = Camera::CreateMain();
        camera->background = Color::Black();
    }

    static Pixel SeenAt(float worldX) {
        // Turns a place on the world's x axis into a column of the screen and reads it in row 360,
        // the height of the middle.
        return Display::Capture().At(int(Camera::Main()->WorldToScreen({worldX, 0}).x), 360);
    }
};

TEST_F(EffectTest, StoppedItsPiecesLiveOutTheirTimeAndClearedTheyAreGone) {
    Ref<Effect> effect = Effect::Create("fx/drip")->Get<Effect>();
    int finished = 0;
    effect->onFinished.Add([&] { finished++; });
    Loop::Step(0.92f);
    // A piece starts every 100 ms and lives 250 ms, also across the end of a pass. At 920 ms those
    // from 700, 800 and 900 are alive.
    EXPECT_EQ(effect->Pieces().size(), 3u);
    effect->Stop();
    Loop::Step(0.2f);
    // At 1120 ms only the piece from 900 is left, until 1150. Stopping prevents new pieces but
    // does not cut off old ones.
    EXPECT_EQ(effect->Pieces().size(), 1u);
    Loop::Step(0.1f);
    EXPECT_FALSE(effect->IsPlaying());
    effect->Play();
    // Clearing removes the pieces at once and does not report an end, so the count stays at 1.
    Effect::ClearAll(effect->GetNode());
    Loop::Step(1);
    EXPECT_TRUE(effect->Pieces().empty());
    EXPECT_EQ(finished, 1);
}

TEST_F(EffectTest, LiesUnderItsFigureAndMovesItOnlyWhileItPlays) {
    Ref<Figure> figure = Figure::Create("Block")->Get<Figure>();
    // Without the shadow only the block and the effect decide the colour.
    figure->GetNode()->FindBelow("shadow")->Destroy();
    Ref<Effect> effect = Effect::Create("fx/pool")->Get<Effect>();
    effect->ActOn(figure);
    EXPECT_EQ(SeenAt(0), BLUE);
    Loop::Step(0.3f);
    // From 250 ms on the effect holds the figure 100 to the side, which uncovers the red square
    // beneath. At 500 ms it ends and the figure is back over the middle.
    EXPECT_EQ(SeenAt(0), RED);
    EXPECT_EQ(SeenAt(100 * Figure::WORLD_UNIT), BLUE);
    Loop::Step(0.2f);
    EXPECT_EQ(SeenAt(0), BLUE);
}

TEST_F(EffectTest, ABackdropPassesBehindThoseWhoStandFartherBackToo) {
    const Ref<Node> other = Figure::Create("Block");
    other->FindBelow("shadow")->Destroy();
    other->SetWorldPosition({0, 0, 5});
    Effect::Create("fx/wall")->SetWorldPosition({0, 0, -4});
    Loop::Step();
    EXPECT_EQ(SeenAt(0), BLUE);
    // With the block gone the red shows, which proves that the wall was there all the time and
    // only lay behind.
    other->Destroy();
    Loop::Step();
    EXPECT_EQ(SeenAt(0), RED);
}

TEST_F(EffectTest, AFlightIsCarriedByItsNode) {
    Effect::Create("fx/dart");
    Loop::Step(0.5f);
    // By its own line the square would be at 100 by now, and being 40 wide it would not cover 0.
    // In a flight that way is left to whoever moves the node.
    EXPECT_EQ(SeenAt(0), RED);
}

TEST_F(EffectTest, AMistakeNamesItsLine) {
    // Empty lines and remarks count too, so the number is the one an editor shows.
    EXPECT_THAT([] { EffectData::Find("fx/typo"); },
                testing::ThrowsMessage<GameError>(testing::HasSubstr("typo.txt:3: \"sise=2\"")));
}

TEST_F(EffectTest, ATrailKeepsTheLatestWayAndATimeOfZeroClearsIt) {
    Ref<Node> node = Node::Create("Spark");
    Ref<Trail> trail = node->Add<Trail>();
    trail->time = 0.35f;
    trail->tint = {1, 0, 0};
    trail->endTint = {};
    for (int x = -9; x <= 0; x++) {
        node->SetLocalPosition({float(x), 0});
        Loop::Step(0.1f);
    }
    // The node moves one unit in 0.1 seconds, so 0.35 seconds keep the points back to -3: -2.5 is
    // covered and -3.5 is not.
    EXPECT_EQ(SeenAt(-1.5f), RED);
    EXPECT_EQ(SeenAt(-2.5f), RED);
    EXPECT_EQ(SeenAt(-3.5f), GROUND);
    trail->time = 0;
    // The points are dropped in this step; setting the time to 0.35 again does not bring them
    // back.
    Loop::Step();
    trail->time = 0.35f;
    EXPECT_EQ(SeenAt(-1.5f), GROUND);
}

using EffectContentTest = EngineTest;

TEST_F(EffectContentTest, EveryEffectLoadsAndShowsSomething) {
    auto files = Resources::List(ResourceKind::EFFECT, "fx");
    // Keeps the loop from passing over an empty or shortened list.
    EXPECT_GE(files.size(), 72u);
    for (const ResourceFile* file : files) {
        Ref<Effect> effect = Effect::Create(file->name)->Get<Effect>();
        effect->Seek(effect->Duration() / 3);
        EXPECT_FALSE(effect->Pieces().empty()) << file->name;
    }
}

// For each piece in drawing order: under, x, y, degrees, the two scales, alpha.
TEST_F(EffectContentTest, PiecesAreThoseThatTheArtistsPlayerShows) {
    for (auto& [what, values] : Samples("pieces.txt")) {
        std::string name;
        double ms = 0;
        std::istringstream(what) >> name >> ms;
        Ref<EffectData> effect = EffectData::Find(name);
        std::vector<EffectPiece> pieces;
        // Asks the data for one moment directly, without a node or the loop.
        effect->PiecesAt({.ms = ms, .loop = effect->loop}, pieces);

        std::vector<float> seen, expected;
        for (const EffectPiece& piece : pieces)
            seen.insert(seen.end(), {float(piece.under), piece.place.x, piece.place.y, piece.degrees, piece.scale.x,
                                     piece.scale.y, piece.alpha});
        std::istringstream numbers(values);
        for (float number; numbers >> number;) expected.push_back(number);
        // Pointwise also compares the lengths, so a piece too many or too few fails as well as a
        // wrong number.
        EXPECT_THAT(seen, testing::Pointwise(testing::FloatNear(0.06f), expected)) << what;
    }
}

}  // namespace

/*
 * Renders sprites and meshes and checks them either by reading pixels or by looking into the draw
 * list and the atlas. A test makes a box under the fixture's root, shows a picture on it, changes
 * the sprite and renders. Look renders for the pixel checks, so Is has to come after a Look that
 * follows the change, while tests about atlas sizes call DrawList::Render. Points are counted from
 * the middle of the screen with y upwards.
 */
#include <thread>

#include "engine/base/Service.h"
#include "engine/base/Time.h"
#include "engine/content/Resources.h"
#include "engine/draw/BitmapFont.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/atlas/Atlas.h"
#include "tests/engine/draw/DrawTest.h"

namespace {

using SpriteTest = DrawTest;
using From = Sprite::FillFrom;

constexpr Color NOTHING = Camera::INK;

TEST_F(SpriteTest, WaysToLayAPictureOnItsBox) {
    struct Case {
        const char* name;
        std::function<void(Sprite&)> set;
        std::array<Color, 4> quarters;  // upper left, upper right, lower left, lower right
    };
    const auto filled = [](From from, float share) {
        return [=](Sprite& sprite) {
            sprite.from = from;
            sprite.SetFill(share);
        };
    };
    // Halves is red on the left and blue on the right, as the plain case shows. Three quarters of
    // a round leave just the upper left quarter empty, as a clockwise sweep from the top does, and
    // a share that is no number draws nothing.
    const Case cases[] = {
        {"plain", [](Sprite&) {}, {RED, BLUE, RED, BLUE}},
        {"flipped", [](Sprite& s) { s.flip = Sprite::Flip::X; }, {BLUE, RED, BLUE, RED}},
        {"from the right", filled(From::RIGHT, 0.5f), {NOTHING, BLUE, NOTHING, BLUE}},
        {"from the top", filled(From::TOP, 0.5f), {RED, BLUE, NOTHING, NOTHING}},
        {"round", filled(From::ROUND, 0.75f), {NOTHING, BLUE, RED, BLUE}},
        {"no number", filled(From::LEFT, std::nanf("")), {NOTHING, NOTHING, NOTHING, NOTHING}},
        {"tiled", [](Sprite& s) { s.tiled = true; }, {RED, RED, RED, RED}},
        {"shifted",
         [](Sprite& s) {
             // Whole pictures drop out of an offset: -7.5 leaves a shift of one half, so the
             // colours swap. The 0.3 cannot be seen, because the picture does not change from top
             // to bottom.
             s.textureOffset = {-7.5f, 0.3f};
         },
         {BLUE, RED, BLUE, RED}},
        {"tinted", [](Sprite& s) { s.tint = RED; }, {RED, Color::Black(), RED, Color::Black()}},
        {"filled",
         [](Sprite& s) { s.SetFillColour(GREEN, 0.5f); },
         {{{.5, .5, 0}, {0, .5, .5}, {.5, .5, 0}, {0, .5, .5}}}},
        {"lit",
         [](Sprite& s) {
             // The fill is mixed in before colours are limited to 1: green gets 200 * 0.0025 =
             // 0.5, while red and blue lose only 0.0025 of themselves. A strong colour at a tiny
             // share thus works as added light.
             s.SetFillColour({0, 200, 0}, 0.0025f);
         },
         {{{1, .5, 0}, {0, .5, 1}, {1, .5, 0}, {0, .5, 1}}}},
    };
    for (const Case& each : cases) {
        const Ref<Node> node = Box(root, {200, 200});
        each.set(*Show(node, Halves()));
        Look();
        const Vec2 places[] = {{-70, 40}, {30, 40}, {-70, -40}, {30, -40}};
        for (size_t i = 0; i < 4; ++i) EXPECT_TRUE(Is(places[i], each.quarters[i])) << each.name << " " << i;
        // Otherwise the next case's box would lie on the same spot as this one.
        node->Destroy();
    }
}

TEST_F(SpriteTest, ASlicedPictureKeepsItsCorners) {
    const Picture& window = *Pictures::Find("ui/window");
    const Ref<Node> node = Box(root, window.Size());
    const Ref<Sprite> sprite = Show(node, window);
    const auto corner = [&] {
        Look();
        // The size is read anew at every call, so the 60 by 60 patch moves with the sprite's
        // corner when it grows to 900 by 500.
        const Vec2 start = Vec2(640, 360) - sprite->Size() / 2;
        return seen.Part({int(start.x), int(start.y), 60, 60}).pixels;
    };
    const std::vector<Pixel> natural = corner();
    sprite->SetSize({900, 500});
    EXPECT_TRUE(corner() == natural);
}

TEST_F(SpriteTest, NamesAndAtlasesAreSetApartAndUnknownOnesDrawNothing) {
    const Ref<Sprite> sprite = Box(root, {})->Add<Sprite>();
    sprite->SetSpriteName("icon_lock");
    sprite->SetAtlas("icons");
    EXPECT_EQ(sprite->GetPicture(), Pictures::Find("Icons/Icon_Lock"));
    EXPECT_TRUE(sprite->AtlasHolds("icon_lock"));
    sprite->MakePixelPerfect();
    EXPECT_EQ(sprite->Size(), Vec2(64, 64));
    // Finding a picture and asking for its size puts nothing in the atlas; only rendering does,
    // and nothing has been rendered yet.
    EXPECT_TRUE(Service<Atlas>().Sheets().empty());

    sprite->SetSpriteName("no such thing");
    EXPECT_EQ(sprite->SpriteName(), "no such thing");
    EXPECT_TRUE(DrawList::Render().batches.vertices.empty());

    // The variant is added to the path when the picture is looked up and does not become part of
    // the sprite's own name.
    sprite->SetVariant("_down");
    sprite->SetArt("ui/btn_gold");
    EXPECT_EQ(sprite->ShownPicture()->Path(), "ui/btn_gold_down");
    EXPECT_EQ(sprite->SpriteName(), "btn_gold");
}

TEST_F(SpriteTest, DyesExchangeColoursOnceAndGreyKeepsLightness) {
    const ResourceFile* file = Resources::Find(ResourceKind::PICTURE, "icons/icon_lock");
    const std::string plain = Pictures::Of(file)->Source();
    // Both exchanges must happen in one pass. One after the other, the second would turn the fresh
    // FFC145 back to 2B1638 and leave no FFC145 at all.
    const std::string dyed = Pictures::Of(file, "2B1638>FFC145 FFC145>2B1638")->Source();
    EXPECT_EQ(dyed.find("#FFC145"), plain.find("#2B1638"));
    EXPECT_EQ(dyed.find("#2B1638"), plain.find("#FFC145"));

    Show(Box(root, {200, 200}), Halves())->grey = true;
    Look();
    EXPECT_TRUE(Is({-50, 0}, Color::Bytes(0x73, 0x63, 0x84)));
}

TEST_F(SpriteTest, ATrimmedPictureKeepsItsPlace) {
    Show(Box(root, {200, 200}),
         Pictures::FromSvg("dot",
                           R"(<svg width="100" height="100"><path d="M70 10h20v10h-20Z" fill="#00FF00"/></svg>)"));
    Look();
    // The dot spans 70 to 90 across and 10 to 20 down in a picture of 100. On a box of 200 around
    // the middle this is x from 40 to 80 and y from 80 down to 60, so two points lie just inside
    // and two just outside.
    EXPECT_TRUE(Is({41, 79}, GREEN));
    EXPECT_TRUE(Is({78, 62}, GREEN));
    EXPECT_TRUE(Is({38, 70}, NOTHING));
    EXPECT_TRUE(Is({60, 58}, NOTHING));
}

TEST_F(SpriteTest, AGrowingSpriteDoesNotFillTheAtlas) {
    const Ref<Node> node = Box(root, {100, 100});
    Show(node, Halves());
    for (float scale = 0.01f; scale < 2; scale += 0.01f) {
        node->SetLocalScale(Vec3::All(scale));
        DrawList::Render();
    }
    // About 200 scales were rendered, yet neighbouring ones must share a bitmap. From 0.01 to 2
    // the size doubles fewer than eight times.
    EXPECT_LE(Service<Atlas>().Sheets().at(0).pending.size(), 8u);
}

TEST_F(SpriteTest, ARowOfRepeatsIsCutInTheSizeOfOne) {
    const Ref<Node> node = Box(root, {100, 100});
    Show(node, Halves());
    node->SetLocalScale({8, 1, 1});
    node->Get<Sprite>()->textureScale = {8, 1};
    DrawList::Render(DrawList::STILL);
    // The box is 800 wide on the screen but shows eight repeats, so a bitmap of about 100 is sharp
    // enough.
    EXPECT_NEAR(Service<Atlas>().Sheets().at(0).pending.back().bitmap.width, 100, 4);
}

TEST_F(SpriteTest, LargePicturesGoWhenUnusedAndComeBack) {
    const Ref<Node> node = Box(root, {700, 700});
    Show(node, Halves());
    Look();
    Pictures::UnloadUnused();
    EXPECT_EQ(Service<Atlas>().Sheets().size(), 1u);

    // The node still stands there. A picture counts as unused once it has not been drawn for a
    // while, which is why the first unloading, right after a Look, keeps the sheet.
    Loop::Run(0.1);
    Pictures::UnloadUnused();
    EXPECT_TRUE(Service<Atlas>().Sheets().empty());
    Screen::SetSize(1920, 1080);
    Look();
    EXPECT_TRUE(Is({300, 0}, BLUE));
}

TEST_F(SpriteTest, ARunningFrameSketchesALargePictureAndALaterOneHasItSharp) {
    DrawList::Render();  // the very first takes its time
    Show(Box(root, {700, 700}), Halves());
    // Each call renders a frame of its own, finds the sheet of the first run by its id and gives
    // the width of the bitmap added there last.
    const auto widthDrawn = [] {
        const int sheet = DrawList::Render().batches.runs.at(0).sheet;
        return std::ranges::find(Service<Atlas>().Sheets(), sheet, &Atlas::Sheet::id)->pending.back().bitmap.width;
    };
    EXPECT_LT(widthDrawn(), 300);
    // The deadline turns a sharp picture that does not arrive into a failed check instead of an
    // endless wait.
    const double deadline = Time::Machine() + 20;
    while (widthDrawn() < 700 && Time::Machine() < deadline) std::this_thread::yield();
    EXPECT_GE(widthDrawn(), 700);
}

TEST_F(SpriteTest, AMeshShowsTheSignsOfABitmapFont) {
    const BitmapFont font = BitmapFont::Make("big", 128, "0123456789I.K");
    const BitmapFont::Glyph& glyph = *font.Find(U'I');
    const Vec2 page = font.page->Size(), size(glyph.width, glyph.height);
    // Glyphs are measured down from the top of the page but uv runs up from the bottom, so the
    // lower edge is one minus the glyph's end. With y 10 and height 100 on a page of 200 it is 1 -
    // 110 / 200 = 0.45.
    const Vec2 uv(glyph.x / page.x, 1 - (glyph.y + size.y) / page.y);
    const Ref<Mesh> mesh = Box(root, {})->Add<Mesh>();
    mesh->AddQuad(0, Rect::Around({}, size), {uv, uv + Vec2(size.x / page.x, size.y / page.y)}, GREEN, GREEN);
    mesh->parts[0].picture = font.page;
    mesh->AddQuad(1, Rect::Around({200, 0}, {20, 20}), {}, RED, RED);
    // Index 99 lies far beyond the corners of the two quads; such a part must not spoil the ones
    // before it.
    mesh->parts.push_back({nullptr, {0, 1, 99}});
    Look();
    EXPECT_TRUE(Is({0, 0}, GREEN));
    EXPECT_TRUE(Is({0, 70}, NOTHING));
    EXPECT_TRUE(Is({200, 0}, RED));
}

}  // namespace

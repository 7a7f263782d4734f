/*
 * Packs bitmaps into an atlas and checks where they land and when their room is used again. The
 * first test reads the pending bitmaps of full pages; the second steps through frames, since large
 * pictures give up their room according to when they were last used.
 */
#include "engine/draw/atlas/Atlas.h"

#include <gtest/gtest.h>

#include <deque>
#include <random>
#include <span>

#include "engine/scene/Engine.h"
#include "engine/scene/Loop.h"

namespace {

TEST(Atlas, FillsAPageWellAndLaysNothingOnAnother) {
    constexpr int SIDE = 512;
    Atlas atlas;
    atlas.Clear(SIDE);
    // The default seed gives the same sizes on each run.
    std::minstd_rand sizes;
    // A third sheet means that the first two could take no more, so those two are measured.
    while (atlas.Sheets().size() < 3) {
        const int width = 1 + sizes() % 60, height = 1 + sizes() % 60;
        atlas.Add(Bitmap(width, height), {0, 0, width, height});
    }

    for (const Atlas::Sheet& page : std::span(atlas.Sheets()).first(2)) {
        const int width = page.area.width, height = page.area.height;
        // Counts how many bitmaps cover each pixel: a 2 would be an overlap, and more than 70
        // percent must be 1.
        std::vector<int> layers(width * height);
        for (const auto& [left, top, bitmap] : page.pending) {
            ASSERT_TRUE(left >= 0 && top >= 0 && left + bitmap.width <= width && top + bitmap.height <= height);
            for (int y = top; y < top + bitmap.height; ++y)
                for (int x = left; x < left + bitmap.width; ++x) ++layers[y * width + x];
        }
        EXPECT_EQ(std::ranges::max(layers), 1);
        EXPECT_GT(std::ranges::count(layers, 1), width * height * 7 / 10);
    }
}

// Both fill half of a texture, and a screen has two of them in view.
TEST(Atlas, LargePicturesMakeRoomOnceTheyAreNotDrawnAndLeaveThePagesAlone) {
    Engine engine;
    constexpr int SIDE = 512;
    Atlas atlas;
    atlas.Clear(SIDE);
    const Spot small = atlas.Add(Bitmap(9, 9), {0, 0, 9, 9});
    const size_t textures = atlas.Textures().size();
    std::deque<Spot> shown;
    for (int i = 0; i < 100; ++i) {
        Loop::Step();
        shown.push_back(atlas.Add(Bitmap(SIDE - 2, SIDE / 4 - 2), {0, 0, SIDE - 2, SIDE / 4 - 2}));
        if (shown.size() > 2) shown.pop_front();
        for (const Spot& spot : shown) {
            EXPECT_TRUE(atlas.Holds(spot));
            // Marks the picture as drawn in this frame; the older ones it leaves out may make
            // room.
            atlas.Use(spot);
        }
    }
    EXPECT_TRUE(atlas.Holds(small));
    EXPECT_EQ(atlas.Textures().size(), textures);

    // Wider than a page, so it gets a texture of its own, which goes with its sheet.
    const Spot huge = atlas.Add(Bitmap(2 * SIDE, SIDE), {0, 0, 2 * SIDE, SIDE});
    EXPECT_EQ(atlas.Textures().size(), textures + 1);
    atlas.Drop(huge.sheet);
    EXPECT_EQ(atlas.Textures().size(), textures);
}

}  // namespace

#include "engine/draw/atlas/Atlas.h"

#include <gtest/gtest.h>

#include <random>
#include <span>

namespace {

TEST(Atlas, FillsAPageWellAndLaysNothingOnAnother) {
    constexpr int SIDE = 512;
    Atlas atlas;
    atlas.Clear(SIDE);
    std::minstd_rand sizes;
    while (atlas.Sheets().size() < 3) {
        const int width = 1 + sizes() % 60, height = 1 + sizes() % 60;
        atlas.Add(Bitmap(width, height), {0, 0, width, height});
    }

    for (const Atlas::Sheet& page : std::span(atlas.Sheets()).first(2)) {
        std::vector<int> layers(SIDE * SIDE);
        for (const auto& [left, top, bitmap] : page.pending) {
            ASSERT_TRUE(left >= 0 && top >= 0 && left + bitmap.width <= SIDE && top + bitmap.height <= SIDE);
            for (int y = top; y < top + bitmap.height; ++y)
                for (int x = left; x < left + bitmap.width; ++x) ++layers[y * SIDE + x];
        }
        EXPECT_EQ(std::ranges::max(layers), 1);
        EXPECT_GT(std::ranges::count(layers, 1), SIDE * SIDE * 7 / 10);
    }
}

}  // namespace

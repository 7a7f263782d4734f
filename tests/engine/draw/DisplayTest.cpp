/*
 * Draws through the real display and checks that it copes with a missing driver, a texture that
 * cannot be made and a file that cannot be written. Pictures are put up, captured and read back
 * pixel by pixel.
 */
#include <SDL.h>

#include "engine/base/Service.h"
#include "engine/draw/atlas/Atlas.h"
#include "engine/draw/atlas/Batches.h"
#include "tests/engine/draw/DrawTest.h"

namespace {

using DisplayTest = DrawTest;

// SDL's software renderer reads beside the texture, and may crash, where a triangle is large.
TEST_F(DisplayTest, WithoutAGraphicsDriverAPictureFillsTheScreen) {
    SDL_setenv("SDL_RENDER_DRIVER", "software", 1);
    // Asks for the renderer while the variable is set; it is cleared afterwards so that later
    // renderers choose freely.
    Display::RawRenderer();
    unsetenv("SDL_RENDER_DRIVER");
    ASSERT_EQ(Display::DriverName(), "software");

    Show(Box(root, {1280, 720}), Halves());
    Look();
    for (const float y : {-350.0f, 0.0f, 350.0f}) {
        for (const float x : {-630.0f, -5.0f}) EXPECT_TRUE(Is({x, y}, RED));
        for (const float x : {5.0f, 630.0f}) EXPECT_TRUE(Is({x, y}, BLUE));
    }

    Batches endless;
    endless.Clear(Screen::Size());
    // Submitting corners this far out, even infinite ones, must not crash.
    for (const float far : {1e30f, INFINITY})
        endless.Add(Service<Atlas>().White().sheet,
                    std::vector<Polygon::Corner>{{{}, {}, {}}, {{far, 0}, {}, {}}, {{0, far}, {}, {}}});
    Display::Submit(endless);
}

TEST_F(DisplayTest, WhereTheDriverMakesNoTextureAheadOrOnNeedTheGameGoesOnWithoutThePicture) {
    Show(Box(root, {100, 100}), Halves());
    Look();
    EXPECT_TRUE(Is({-25, 0}, RED));

    // Over a million pixels wide, so making the texture fails. The first look reports that, and
    // the next shows the background where the picture was.
    constexpr int TOO_WIDE = 1 << 20;
    Service<Atlas>().Clear(TOO_WIDE);
    EXPECT_FALSE(Display::MakeTextureAhead());
    EXPECT_THROW(Look(), GameError);
    Look();
    EXPECT_TRUE(Is({-25, 0}, Camera::INK));
}

TEST_F(DisplayTest, APictureThatCannotBeWrittenIsAnError) {
    EXPECT_THROW(Display::SavePng("no such folder/shot.png"), GameError);
}

}  // namespace

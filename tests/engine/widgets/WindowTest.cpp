/*
 * Runs the game against a real SDL window without a visible desktop. Events are pushed into SDL's
 * own queue, picked up by PollWindowEvents and acted on in Loop::Step, so the tests cover the way
 * from the window system to listeners, text fields, focus and sound. SDL counts from the upper
 * left with y downwards, the interface from the middle with y upwards, and the expected numbers
 * convert between the two.
 */
#include <SDL.h>

#include "engine/audio/Audio.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/WindowEvents.h"
#include "tests/engine/draw/DrawTest.h"

namespace {

// The game's window, 1280 by 720 on a desktop that nobody sees, and what the window system reports of it.
class WindowTest : public DrawTest {
protected:
    // SDL reads the variable when its video starts, so it has to be set before the window opens.
    // It is removed afterwards so that nothing started later inherits it.
    WindowTest() {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        EXPECT_TRUE(Display::OpenWindow("test"));
        unsetenv("SDL_VIDEODRIVER");
    }

    // SDL copies the event into its queue, so the address of a parameter will do.
    static void Report(SDL_Event event) {
        SDL_PushEvent(&event);
        PollWindowEvents();
        Loop::Step();
    }
    static void Report(SDL_WindowEventID what) {
        Report({.window = {.type = SDL_WINDOWEVENT, .event = static_cast<uint8_t>(what)}});
    }
    // In the window's own measure, from its upper left.
    static void Click(int x, int y) {
        // Press and release are reported one by one, each with its own step, so the game sees the
        // button down for a frame.
        for (const uint8_t state : {SDL_PRESSED, SDL_RELEASED})
            Report({.button = {.type = state ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEBUTTONUP,
                               .button = SDL_BUTTON_LEFT,
                               .state = state,
                               .x = x,
                               .y = y}});
    }
    static void Press(SDL_Keycode key, uint16_t with = KMOD_NONE) {
        for (const uint8_t state : {SDL_PRESSED, SDL_RELEASED})
            Report({.key = {
                        .type = state ? SDL_KEYDOWN : SDL_KEYUP, .state = state, .keysym = {.sym = key, .mod = with}}});
    }
    static void Resize(int width, int height) {
        SDL_SetWindowSize(SDL_RenderGetWindow(Display::RawRenderer()), width, height);
        Loop::Step();
    }
};

TEST_F(WindowTest, EveryStepIsDrawnAndTheScreenFollowsItsSize) {
    Paint(Box(root, {100, 100}), GREEN);
    Loop::Step();
    const SDL_Rect middle{640, 360, 1, 1};
    Pixel pixel;
    // RGBA32 names the order of the bytes in memory on every platform, which is what Pixel holds.
    // For a single pixel the pitch is its size.
    SDL_RenderReadPixels(Display::RawRenderer(), &middle, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
    EXPECT_EQ(pixel, (Pixel{0, 255, 0, 255}));

    Resize(960, 720);
    // At 960 by 720 a unit is 0.75 pixels and the interface grows to 960 units in height.
    // FromWindow stays in pixels and turns y round: the top edge, 0, becomes 720.
    EXPECT_EQ(root->size, Vec2(1280, 960));
    EXPECT_EQ(Display::FromWindow({240, 0}), Vec2(240, 720));
}

TEST_F(WindowTest, ClicksKeysAndItsOwnChangesReachTheGame) {
    // Writes down pauses alone; the other calls have to exist but say nothing.
    struct Ear : Speaker {
        explicit Ear(std::string& heard) : heard(heard) {}
        void Play(int, const AudioClip&, float, float, bool) override {}
        void SetVolume(int, float) override {}
        void Stop(int) override {}
        void Pause(bool on) override { heard += on ? "silent " : "loud "; }
        std::string& heard;
    };
    std::string heard;
    Audio::Use(std::make_unique<Ear>(heard));
    Loop::FocusChanged().Add([&](bool gained) { heard += gained ? "back " : "away "; });
    Listener::Of(Box(root, {100, 100}, {300, 200}))->onClick = [&](const Ref<Node>&) { heard += "click "; };

    const Ref<Node> box = Box(root, {200, 50}, {-300, -200});
    Box(box, {200, 50}, {}, "Text")->Add<Label>();
    const Ref<TextInput> field = box->Add<TextInput>();
    field->onChange.Add([&] { heard += field->Value() + " "; });
    SDL_SetClipboardText("moth");

    // The cases build on each other: the field stays selected after its click and keeps its text,
    // so "a " becomes "a moth" and then "a mot". The handler adds a space of its own, hence the
    // two after the first a. The box at (300, 200) is at 640 + 300 = 940 and 360 - 200 = 160 in
    // the window. At 640 by 1280 a unit is half a pixel, which puts it at 320 + 150 = 470 and 640
    // - 100 = 540.
    const struct {
        const char* what;
        std::function<void()> happens;
        const char* expected;
    } cases[] = {
        {"a click", [] { Click(940, 160); }, "click "},
        {"a click into a field, and letters",
         [] {
             Click(340, 560), Report({.text = {SDL_TEXTINPUT, 0, 0, "a "}});
         },
         "a  "},
        {"pasted", [] { Press(SDLK_v, KMOD_LCTRL); }, "a moth "},
        {"a key", [] { Press(SDLK_BACKSPACE); }, "a mot "},
        {"another window in front", [] { Report(SDL_WINDOWEVENT_FOCUS_LOST); }, "away "},
        {"in front again", [] { Report(SDL_WINDOWEVENT_FOCUS_GAINED); }, "back "},
        {"minimised", [] { Report(SDL_WINDOWEVENT_MINIMIZED); }, "silent "},
        {"restored", [] { Report(SDL_WINDOWEVENT_RESTORED); }, "loud "},
        {"a click in a tall window", [] { Resize(640, 1280), Click(470, 540); }, "click "},
    };
    for (const auto& [what, happens, expected] : cases) {
        heard.clear();
        happens();
        EXPECT_EQ(heard, expected) << what;
    }
    EXPECT_FALSE(Loop::IsQuitting());
    Report({.type = SDL_QUIT});
    EXPECT_TRUE(Loop::IsQuitting());
}

}  // namespace

/*
 * Runs the window and renderer that the Display functions share, kept in one Stage service.
 * OpenWindow puts it on the desktop and hooks it into the loop: the input phase takes over the
 * window's size, and the draw phase renders, paints and presents. Capture, Submit, Upload and
 * RawRenderer go through Ready, which starts a hidden offscreen stage if nothing is open. Close
 * takes everything down, before a desktop window is opened, after a failure and at the end.
 */
#include "engine/draw/Display.h"

#include <SDL.h>
#include <dlfcn.h>
#include <link.h>

#include "engine/base/Service.h"
#include "engine/content/Resources.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Screen.h"
#include "engine/draw/atlas/Painter.h"
#include "engine/scene/Loop.h"

namespace {

// A graphics driver that is unloaded loses what it has set up, each time anew; the leak checker rightly objects.
void KeepLibrariesLoaded() {
    std::vector<std::string> files;
    dl_iterate_phdr(
        [](dl_phdr_info* library, size_t, void* list) {
            static_cast<std::vector<std::string>*>(list)->emplace_back(library->dlpi_name);
            return 0;
        },
        &files);
    // NOLOAD touches only what is loaded already, and NODELETE pins it for the rest of the
    // process. The handles are therefore not kept.
    for (const std::string& file : files) dlopen(file.c_str(), RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
}

// An SDL window, on the desktop or in SDL's offscreen driver, and what draws into it.
class Stage : public Object {
public:
    ~Stage() override { Close(); }

    bool OpenOnDesktop(const std::string& title) {
        // Ready may have started an offscreen stage before, which has to make way.
        Close();
        if (!StartVideo()) return false;
        const std::string_view driver = SDL_GetCurrentVideoDriver();
        // Without a desktop SDL can fall back on a driver that shows nothing. That counts as
        // failure, unless the environment names a driver itself.
        const bool unseen = (driver == "offscreen" || driver == "dummy") && !SDL_getenv("SDL_VIDEODRIVER");
        if (unseen || !Open(title, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI, SDL_RENDERER_PRESENTVSYNC)) {
            Close();
            return false;
        }
        onDesktop = true;
        SDL_SetWindowMinimumSize(window, 320, 180);
        SetIcon();
        // Once at once, so that the screen has the true size before the loop's next input phase.
        FollowWindow();
        Loop::At(Loop::Phase::INPUT).Add(On(this, &Stage::FollowWindow));
        Loop::At(Loop::Phase::DRAW).Add(On(this, &Stage::Present));
        return true;
    }

    // Without a window the offscreen driver is started, on first need.
    Painter& Ready() {
        if (painter) return *painter;
        // The override beats a driver named in the environment. The hint is reset below whether or
        // not opening worked, so that a later desktop window is free to choose.
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // nobody reads the events
        const bool opened = StartVideo() && Open("", SDL_WINDOW_HIDDEN, 0);
        SDL_ResetHint(SDL_HINT_VIDEODRIVER);
        if (opened) return *painter;
        // Copied before Close, whose own SDL calls could replace the message.
        const std::string reason = SDL_GetError();
        Close();
        throw GameError("can't draw without a display: " + reason);
    }

    // Unlike Ready this starts nothing: without a painter there is no work to do ahead.
    bool MakeTextureAhead() { return painter && painter->MakeTextureAhead(); }

    void Hide() {
        if (onDesktop) SDL_HideWindow(window);
    }

    Vec2 WindowSize() const {
        int width = Screen::Width(), height = Screen::Height();
        if (onDesktop) SDL_GetWindowSize(window, &width, &height);
        // At least 1 each way, since FromWindow divides by it.
        return Vec2(std::max(width, 1), std::max(height, 1));
    }

    std::optional<SDL_RendererInfo> Info() const {
        SDL_RendererInfo info;
        return renderer && SDL_GetRendererInfo(renderer, &info) == 0 ? std::optional(info) : std::nullopt;
    }

    bool onDesktop = false;
    SDL_Renderer* renderer = nullptr;

private:
    bool StartVideo() {
        SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
        // SDL counts the starts of a subsystem. The flag makes Close give back exactly the one
        // that succeeded.
        return hasVideo = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    }

    bool Open(const std::string& title, Uint32 windowFlags, Uint32 rendererFlags) {
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // the draw list does the sorting
        window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, Screen::Width(),
                                  Screen::Height(), windowFlags);
        // If this fails the window stays open, and the callers clean up with Close.
        if (window) renderer = SDL_CreateRenderer(window, -1, rendererFlags | SDL_RENDERER_TARGETTEXTURE);
        if (!renderer) return false;
        // Only now, since creating the renderer is what loads the graphics driver.
        KeepLibrariesLoaded();
        painter.emplace(renderer);
        return true;
    }

    void SetIcon() {
        constexpr int SIDE = 128;
        const ResourceFile* file = Resources::Find(ResourceKind::PICTURE, "icons/icon_game");
        if (!file) return;
        Bitmap icon = Bitmap::FromSvg(file->Read(), SIDE, SIDE);
        // The surface borrows the bitmap's pixels, so the bitmap must outlive it. SDL copies them
        // for the window, and both may go afterwards.
        SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.pixels.data(), icon.width, icon.height, 32,
                                                                  icon.width * 4, SDL_PIXELFORMAT_RGBA32);
        SDL_SetWindowIcon(window, surface);
        SDL_FreeSurface(surface);
    }

    void Close() {
        // The pixels that were handed over go with their textures.
        Atlas* atlas = ServiceIfMade<Atlas>();
        if (painter && atlas) atlas->Clear(atlas->PageSize());
        // The painter goes before the renderer it draws with, and that before its window. Each is
        // left empty, so a second Close does nothing.
        painter.reset();
        if (renderer) SDL_DestroyRenderer(std::exchange(renderer, nullptr));
        if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
        if (std::exchange(hasVideo, false)) SDL_QuitSubSystem(SDL_INIT_VIDEO);
        onDesktop = false;
    }

    void FollowWindow() {
        int width = 0, height = 0;
        // Asks for the renderer's pixels, which on a dense display are more than the window's
        // units. Offscreen the screen keeps the size it was given.
        if (onDesktop && SDL_GetRendererOutputSize(renderer, &width, &height) == 0) Screen::SetSize(width, height);
    }

    void Present() {
        if (!onDesktop || (SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED)) return;
        const DrawList::Frame frame = DrawList::Render();
        painter->Paint(frame.batches, frame.ground, frame.blurInterval);
        SDL_RenderPresent(renderer);
        // Comes after the frame is shown, so that work for later frames does not hold this one up.
        Pictures::DrawAhead();
    }

    bool hasVideo = false;
    SDL_Window* window = nullptr;
    std::optional<Painter> painter;
};

}  // namespace

bool Display::OpenWindow(const std::string& title) {
    return Service<Stage>().OpenOnDesktop(title);
}

void Display::HideWindow() {
    Service<Stage>().Hide();
}

bool Display::WaitsForMonitor() {
    const auto info = Service<Stage>().Info();
    // Asks what the renderer really got, which can differ from what was requested. False while
    // there is none.
    return info && (info->flags & SDL_RENDERER_PRESENTVSYNC);
}

Vec2 Display::FromWindow(Vec2 place) {
    const Vec2 window = Service<Stage>().WindowSize();
    // Goes by shares, because window units need not be pixels: 200 from the top of a window 800
    // high, on a screen of 1600 pixels, is 0.75 of the way up, so 1200.
    return Vec2(place.x / window.x, 1 - place.y / window.y) * Screen::Size();
}

Vec2 Display::ToWindow(Vec2 screenPoint) {
    const Vec2 screen = Screen::Size();
    return Vec2(screenPoint.x / screen.x, 1 - screenPoint.y / screen.y) * Service<Stage>().WindowSize();
}

std::string Display::DriverName() {
    const auto info = Service<Stage>().Info();
    return info ? info->name : "";
}

Bitmap Display::Capture() {
    // Comes first, so that a missing display throws before a frame is rendered.
    Painter& painter = Service<Stage>().Ready();
    const DrawList::Frame frame = DrawList::Render(DrawList::STILL);
    return painter.Capture(frame.batches, frame.ground);
}

void Display::SavePng(const std::string& file) {
    Capture().SavePng(file);
}

bool Display::MakeTextureAhead() {
    return Service<Stage>().MakeTextureAhead();
}

void Display::Submit(const Batches& batches) {
    Service<Stage>().Ready().Paint(batches, {}, 0);
}

void Display::Upload() {
    Service<Stage>().Ready().Upload();
}

SDL_Renderer* Display::RawRenderer() {
    // Makes sure of a renderer first. It still belongs to the stage, and the pointer is good until
    // the stage closes.
    Service<Stage>().Ready();
    return Service<Stage>().renderer;
}

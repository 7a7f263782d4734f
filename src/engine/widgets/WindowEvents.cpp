/*
 * Drains the SDL event queue and passes each event on: pointer, keys and text to Input, focus and
 * quitting to Loop, minimizing to Audio. Before that, each poll compares the selected node with
 * SDL's text input and switches the latter on or off to match. Window coordinates go through
 * Display in both directions.
 */
#include "engine/widgets/WindowEvents.h"

#include <SDL.h>

#include <csignal>

#include "engine/audio/Audio.h"
#include "engine/draw/Display.h"
#include "engine/draw/DrawList.h"
#include "engine/scene/Loop.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Touch.h"

namespace {
constexpr std::pair<SDL_Keycode, Key> KEYS[] = {
    {SDLK_ESCAPE, Key::ESCAPE},  {SDLK_AC_BACK, Key::ESCAPE}, {SDLK_RETURN, Key::ENTER},
    {SDLK_KP_ENTER, Key::ENTER}, {SDLK_TAB, Key::TAB},        {SDLK_BACKSPACE, Key::BACKSPACE},
    {SDLK_SPACE, Key::SPACE},    {SDLK_LEFT, Key::LEFT},      {SDLK_RIGHT, Key::RIGHT},
    {SDLK_UP, Key::UP},          {SDLK_DOWN, Key::DOWN},      {SDLK_c, Key::C},
    {SDLK_HOME, Key::HOME},      {SDLK_END, Key::END},        {SDLK_DELETE, Key::DELETE}};

void MoveTo(int x, int y) {
    Input::MovePointer(Display::FromWindow(Vec2(x, y)));
}

void HandleButton(const SDL_MouseButtonEvent& event) {
    if (event.button > SDL_BUTTON_RIGHT) return;
    // SDL counts left, middle, right as 1, 2, 3; Input gets them as 0, 2, 1. Further buttons are
    // dropped above.
    const int button = event.button == SDL_BUTTON_LEFT ? 0 : event.button == SDL_BUTTON_RIGHT ? 1 : 2;
    // The pointer goes first, so that the press lands where the event happened even if no motion
    // came before it.
    MoveTo(event.x, event.y);
    Input::SetButton(button, event.state == SDL_PRESSED);
}

void HandleKey(const SDL_KeyboardEvent& event) {
    const bool down = event.state == SDL_PRESSED;
    for (const auto& [code, key] : KEYS)
        if (code == event.keysym.sym) Input::SetKey(key, down);

    if (down && event.keysym.sym == SDLK_v && event.keysym.mod & KMOD_CTRL) {
        // SDL allocates this text, so SDL_free has to release it.
        const std::unique_ptr<char, void (*)(void*)> pasted(SDL_GetClipboardText(), SDL_free);
        if (pasted) Input::Type(pasted.get());
    }
}

void HandleWindow(uint8_t event) {
    switch (event) {
        case SDL_WINDOWEVENT_FOCUS_GAINED: return Loop::SetFocus(true);
        case SDL_WINDOWEVENT_FOCUS_LOST: return Loop::SetFocus(false);
        case SDL_WINDOWEVENT_MINIMIZED: return Audio::Pause(true);
        case SDL_WINDOWEVENT_RESTORED: return Audio::Pause(false);
    }
}

void Handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT: return Loop::Quit();
        case SDL_MOUSEMOTION: return MoveTo(event.motion.x, event.motion.y);
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: return HandleButton(event.button);
        // Turning sideways counts too, with its sign reversed: one step to the right gives -1.
        case SDL_MOUSEWHEEL: return Input::TurnWheel(event.wheel.preciseY - event.wheel.preciseX);
        case SDL_KEYDOWN:
        case SDL_KEYUP: return HandleKey(event.key);
        case SDL_TEXTINPUT: return Input::Type(event.text.text);
        case SDL_TEXTEDITING: return Input::Compose(event.edit.text);
        case SDL_WINDOWEVENT: return HandleWindow(event.window.event);
    }
}

// The input method, or the keyboard on the screen, is up while a field is selected.
void OfferKeyboard() {
    const Ref<Node> selected = Touch::Selected();
    const auto box = selected && selected->Get<TextInput>() ? DrawList::ShownBox(*selected) : std::nullopt;
    // SDL is called only on a change, so the rectangle below is set once, when the input opens. A
    // selected field that is not shown closes it.
    if (box.has_value() == static_cast<bool>(SDL_IsTextInputActive())) return;
    if (!box) return SDL_StopTextInput();

    // Window y grows downward, so the box's largest y gives the top edge.
    const Vec2 from = Display::ToWindow({box->min.x, box->max.y}), to = Display::ToWindow({box->max.x, box->min.y});
    SDL_Rect place{int(from.x), int(from.y), int(to.x - from.x), int(to.y - from.y)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

// A closed terminal ends the game as the window's cross does; of the other signals the window system tells.
volatile std::sig_atomic_t hungUp = 0;
}  // namespace

void PollWindowEvents() {
    // Being static, it installs the handler on the first call only.
    [[maybe_unused]] static const auto before = std::signal(SIGHUP, [](int) { hungUp = 1; });
    if (hungUp) Loop::Quit();
    OfferKeyboard();
    for (SDL_Event event; SDL_PollEvent(&event);) Handle(event);
}

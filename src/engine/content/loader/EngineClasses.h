#pragma once

#include <algorithm>
#include <string_view>

// The components of docs/templates.md, as against the classes of the game.
inline bool IsEngineClass(std::string_view name) {
    static constexpr std::string_view NAMES[] = {
        "Button", "Listener", "Progress", "Slider", "ScrollBar", "TextInput", "Typewriter", "Looks", "Move",
        "Scale",  "Turn",     "Tint",     "Fade",   "Animator",  "Sound",     "Camera",     "Blur",  "Sky",
    };
    return std::ranges::count(NAMES, name) > 0;
}

// The attributes by which those components name a method of the game.
inline bool NamesMethod(std::string_view attribute) {
    static constexpr std::string_view NAMES[] = {"click",  "press",  "drag",   "hover",
                                                 "change", "submit", "finish", "call"};
    return std::ranges::count(NAMES, attribute) > 0;
}

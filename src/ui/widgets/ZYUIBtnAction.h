#pragma once

#include <string>

#include "engine/scene/Component.h"

class Button;
class FadeTween;
class Sprite;

// Flashes a fading copy of its button's background at each click, once SetEvent was called.
class ZYUIBtnAction : public Component {
    COMPONENT(ZYUIBtnAction, Component)

    // The background is the child named `SpriteName`, or `buttonBg`.
    NESTED_NAMED_ENUM(BG_TYPE, NAME, UI_SPRITE);

    void SetEvent();
    void DelEvent();
    void Init();  // the flash itself

    BG_TYPE bgSelectType = BG_TYPE::NAME;
    std::string SpriteName = "Bg";
    Ref<Sprite> buttonBg;

private:
    void OnCreate() override;

    Ref<FadeTween> ta;
    Ref<Button> button;
};

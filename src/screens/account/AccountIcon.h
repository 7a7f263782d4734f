#pragma once

#include "engine/scene/Node.h"
#include "ui/panels/links/MainScreenParts.h"

class Label;
class Sprite;

// The team's picture and level on the main screen, framed after a good place among yesterday's cave runners.
class AccountIcon : public Component, public App::UI::IAccountIcon {
    COMPONENT(AccountIcon, Component)

    void Init() override;
    void SetFrame() override;

private:
    void ShowFrame(int rank);

    Ref<Sprite> icon, frame;
    Ref<Label> labelLevel;
};

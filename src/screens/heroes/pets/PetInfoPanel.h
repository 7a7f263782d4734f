#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;
class Sprite;

// Two pages about the pets beside the heroes. It opens where it was left.
class PetInfoPanel : public TSBasePanel {
    COMPONENT(PetInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void ShowPage();
    void ClickNextBtn();

    Ref<Node> buttonNext, buttonClose;
    Ref<Sprite> icon;
    Ref<Label> labelTitle, labelDesc;
    size_t page = 0;
};

#pragma once

#include "core/enums/STORY_MAP.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class ScaleTween;

// Puts the party to bed on a map, or says why it cannot sleep yet.
class GoodnightShopPanel : public TSBasePanel {
    COMPONENT(GoodnightShopPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::GOODNIGHT_SHOP_PANEL;
        int mapId = App::Enum::STORY_MAP;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void OpenAniEndEvent() override;
    void ClickCloseBtn(const Ref<Node>& button) override;

private:
    void SetData();
    std::string WhyNot(int minutesLeft) const;
    void OnClickInfoBtn();
    void OnClickGoodNightStart();

    int selectedMapId = 1;
    Ref<Label> labelKarma, labelWhy;  // the first shows the time left for today
    Ref<Node> buttonInfo, buttonConfirm, buttonClose, goDisableConfirm, goBubble1, goBubble2;
    Ref<ScaleTween> bubbleTween1, bubbleTween2;
};

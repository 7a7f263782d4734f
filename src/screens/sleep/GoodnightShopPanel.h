#pragma once

#include "net/connection/Ask.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class ScaleTween;

// Puts the party to bed on a map, or says why it cannot sleep yet. Argument: the map; none or 0 is the story map.
class GoodnightShopPanel : public TSBasePanel {
    COMPONENT(GoodnightShopPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void OpenAniEndEvent() override;
    void ClickCloseBtn(const Ref<Node>& button) override;

private:
    void OnFrame() override;
    void SetData();
    std::string WhyNot(int minutesLeft) const;
    void OnClickInfoBtn();
    void OnClickGoodNightStart();

    int selectedMapId = 1;
    Ref<Label> labelKarma, labelWhy;  // the first shows the time left for today
    Ref<Node> buttonInfo, buttonConfirm, buttonClose, goDisableConfirm, goBubble1, goBubble2;
    Ref<ScaleTween> bubbleTween1, bubbleTween2;
    App::Net::Gate starting;
};

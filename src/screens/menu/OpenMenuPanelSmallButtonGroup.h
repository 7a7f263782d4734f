#pragma once

#include "engine/scene/Node.h"

// The side menu's row of what is seldom needed: ranks, achievements, news and power saving.
class OpenMenuPanelSmallButtonGroup : public Component {
    COMPONENT(OpenMenuPanelSmallButtonGroup, Component)

    void SetNoticeDot(bool on) { notiNotice->SetActive(on); }

private:
    void OnClickButtonRank();
    void OnClickButtonBlackout();
    void OnClickButtonAchievement();
    void OnClickButtonNotice();

    Ref<Node> buttonRank, buttonAchievement, buttonNotice, notiNotice, buttonBlackout;
};

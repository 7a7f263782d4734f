#pragma once

#include "engine/widgets/Button.h"

// Opens a window of the showcase with its tweens, and closes it by its button, the ground behind it or the back key.
class ShowcaseWindow : public Component {
    COMPONENT(ShowcaseWindow, Component)

    void Open();
    void Close();

private:
    void OnCreate() override;
    void OnFrame() override;
    void Hide() { GetNode()->SetActive(false); }

    Ref<Node> mainPanel;
    Ref<Button> close;
};

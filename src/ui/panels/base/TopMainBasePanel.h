#pragma once

#include "ui/panels/base/BasePanel.h"

class Sprite;

// A panel with a strip along the top of the screen.
class TopMainBasePanel : public BasePanel {
    COMPONENT(TopMainBasePanel, BasePanel)

    Ref<Sprite> topBg;

protected:
    // Makes the strip as wide as the screen.
    void ConvertTopBg();
};

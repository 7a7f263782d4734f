#pragma once

#include "ui/panels/base/TSBasePanel.h"

// The raid in four short pages. Nothing opens it; the lobby has the rule book.
class RaidInfoPanel : public TSBasePanel {
    COMPONENT(RaidInfoPanel, TSBasePanel)

private:
    Ref<Node> buttonClose;
};

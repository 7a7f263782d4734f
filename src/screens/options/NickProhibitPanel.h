#pragma once

#include "screens/options/NickNamePanel.h"

// Opens with a stage scene while the player's name holds a banned word, and stays until there is a new one. Who cannot
// pay for that may go on until the next stage scene.
class NickProhibitPanel : public NickNamePanel {
    COMPONENT(NickProhibitPanel, NickNamePanel)

    void Reload() override;
    void ClickCloseBtn(const Ref<Node>& go) override;

private:
    void SetSubmitBtn() override;
    void SetDesc() override {}  // the template says it
    std::string BannedText(const std::string& word) const override;
};

/*
 * Declares the guild notice window and the Opening that selects its use.
 */
#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// Asks before somebody leaves the guild.
class GuildCommonPanel : public TSBasePanel {
    COMPONENT(GuildCommonPanel, TSBasePanel)
    enum class PANEL_TYPE { JOIN, WITHDRAW };  // the first only tells something
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::GUILD_COMMON_PANEL;
        PANEL_TYPE type = PANEL_TYPE::JOIN;
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void OnClickConfirm();

    Ref<Label> labelTitle, labelDesc, labelConfirmBtn;
    Ref<Node> buttonClose, buttonConfrim;
    // Kept from Init because OnClickConfirm has to tell a notice from a real departure.
    PANEL_TYPE type = PANEL_TYPE::JOIN;
};

/*
 * A form with a title, a message and a letter count; one of its two send buttons shows once both
 * texts are filled, the other until then.
 */
#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;
class TextInput;

// A letter to every member of the guild.
class GuildMsgPanel : public TSBasePanel {
    COMPONENT(GuildMsgPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void OnCreate() override;
    void OnChange();
    void ClickSendBtn();

    Ref<Node> GOCloseBtn, GOSendAble, GOSendDisable;
    Ref<TextInput> InputTitle, InputMessage;
    Ref<Label> LBCountLabel;
};

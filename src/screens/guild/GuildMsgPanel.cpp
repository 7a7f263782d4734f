/*
 * Collects a title and a message and hands them to the guild's SendInbox. Each edit runs OnChange,
 * which recounts the letters and swaps the live send button with the dead one. A successful answer
 * closes the panel, while an error leaves it open with its text.
 */
#include "screens/guild/GuildMsgPanel.h"

#include "engine/draw/Label.h"
#include "engine/widgets/TextInput.h"
#include "model/rules/BannedWords.h"
#include "model/social/Guild.h"
#include "model/user/ErrorPopup.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

DESCRIBE(GuildMsgPanel) {
    FIELD(GOCloseBtn, GOSendAble, GOSendDisable, InputTitle, InputMessage, LBCountLabel);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(GOSendAble, ClickSendBtn);
}

void GuildMsgPanel::OnCreate() {
    InputTitle->onChange.Add(On(this, &Self::OnChange));
    InputMessage->onChange.Add(On(this, &Self::OnChange));
}

void GuildMsgPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    InputTitle->SetValue("");
    InputMessage->SetValue("");
    // Brings the count and the buttons in line with the emptied fields.
    OnChange();
}

void GuildMsgPanel::OnChange() {
    // Counted in code points, not bytes, so é as a single code point is one letter though UTF-8
    // needs two bytes.
    const size_t letters = Text::ToCodePoints(InputMessage->Value()).size();
    LBCountLabel->SetText(Text::Format(Util::UIText("UI_GUILD_MSG_TEXT_03"), letters));
    const bool isWritten = letters > 0 && !InputTitle->Value().empty();
    GOSendAble->SetActive(isWritten);
    GOSendDisable->SetActive(!isWritten);
}

void GuildMsgPanel::ClickSendBtn() {
    const std::string title = Util::CheckProhibitTextChange(InputTitle->Value());
    const std::string body = Util::CheckProhibitTextChange(InputMessage->Value());
    Global::Data::Guild().SendInbox(title, body, [self = Lease(this)](const std::exception* error, const auto&) {
        if (error) return App::Data::ShowErrorPopup(error->what());
        Global::UI::Panel().ShowToast(Util::UIText("UI_GUILD_MSG_TEXT_04"));
        // The panel may have gone while the answer was on its way; the toast is shown either way.
        if (self) self->EndPanel();
    });
}

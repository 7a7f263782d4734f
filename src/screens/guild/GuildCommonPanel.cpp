/*
 * One window with two uses, chosen by the type in its Opening. For JOIN it shows a notice that the
 * confirm button closes; for WITHDRAW the same button sends the request to leave. Init picks all
 * the texts from that type.
 */
#include "screens/guild/GuildCommonPanel.h"

#include "engine/draw/Label.h"
#include "model/social/Guild.h"
#include "model/user/ErrorPopup.h"
#include "ui/panels/Panel.h"

DESCRIBE(GuildCommonPanel) {
    FIELD(labelTitle, labelDesc, labelConfirmBtn, buttonClose, buttonConfrim);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonConfrim, OnClickConfirm);
}

void GuildCommonPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    type = data.Get<Opening>(0).type;
    const bool isLeaving = type == PANEL_TYPE::WITHDRAW;
    labelTitle->SetKey(isLeaving ? "UI_GUILD_057" : "UI_GUILD_005");
    const auto& guild = Global::Data::Guild().Data();
    // A missing guild counts as not last, so the usual text for leaving is shown.
    const bool isLast = guild && guild->joins.size() == 1;
    labelDesc->SetKey(!isLeaving ? "UI_GUILD_056" : isLast ? "UI_GUILD_LAST_LEAVES" : "UI_GUILD_058");
    labelConfirmBtn->SetKey(isLeaving ? "UI_GUILD_011" : "UI_ETC_011");
}

// The panel manager hears of the end of a membership, and takes away all that goes with it.
void GuildCommonPanel::OnClickConfirm() {
    if (type == PANEL_TYPE::JOIN) return EndPanel();
    Global::Data::Guild().Out([self = Lease(this)](const std::exception* error, const auto&) {
        // After an error the window stays open and the player can confirm again.
        if (error) return App::Data::ShowErrorPopup(error->what());
        if (self) self->EndPanel();
    });
}

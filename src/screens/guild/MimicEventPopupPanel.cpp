/*
 * Picks a title and a text by the state of the guild season, counts its time down in OnFrame and
 * then ends its own panel. The same frame step shows or hides the contents by what the panel
 * manager reports, and the back key goes by that visibility.
 */
#include "screens/guild/MimicEventPopupPanel.h"

#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "model/rules/GuildUtil.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"

DESCRIBE(MimicEventPopupPanel) {
    FIELD(place, labelTitle, labelDesc, buttonClose);
    CLICK(buttonClose, ClickCloseBtn);
}

void MimicEventPopupPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    popupShowTime = Table::Const("Event_Notify_LifeTime");
    const auto show = [this](const char* title, const char* words) {
        labelTitle->SetKey(title);
        labelDesc->SetKey(words);
    };
    switch (GuildUtil::GetSeasonState()) {
        using enum App::Enum::GUILD_SEASON_STATE;
        case COLLECT: return show("UI_GUILD_128", "UI_GUILD_130");
        case CALCULATING: return show("UI_GUILD_131", "UI_GUILD_133");
        case REWARD: return show("UI_GUILD_134", "UI_GUILD_136");
        // Without a season the labels keep the texts they had.
        case NONE: return;
    }
}

void MimicEventPopupPanel::OnFrame() {
    place->SetActive(Global::UI::Panel().IsNoneControl());
    // The time runs on while the contents are hidden, so the popup may end unseen.
    if ((popupShowTime -= Time::Delta()) <= 0) EndPanel();
}

bool MimicEventPopupPanel::ActionAndroidBackButton() {
    if (place->IsActive()) return false;
    EndPanelImmediately();
    Global::UI::Panel().BackBtnCtrl();
    return true;
}

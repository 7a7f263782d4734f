#include "screens/guild/MimicEventPopupPanel.h"

#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "model/rules/GuildUtil.h"
#include "modes/stage/BeginChores.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"

DESCRIBE(MimicEventPopupPanel) {
    FIELD(labelTitle, labelDesc, buttonClose);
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
        case NONE: return;
    }
}

// It gives way to a window, and comes back if nobody can have read it.
void MimicEventPopupPanel::OnFrame() {
    if (popupShowTime <= 0 || IsClosing()) return;
    popupShowTime -= Time::Delta();
    const bool isInTheWay = !Global::UI::Panel().IsNoneControl();
    if (popupShowTime > 0 && !isInTheWay) return;
    if (popupShowTime > Table::Const("Event_Notify_LifeTime") / 2) App::Game::BeginChores::DelayEventAlarm(1);
    popupShowTime = 0;
    EndPanel();
}

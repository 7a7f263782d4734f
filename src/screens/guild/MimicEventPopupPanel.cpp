#include "screens/guild/MimicEventPopupPanel.h"

#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/Tweens.h"
#include "model/rules/GuildUtil.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"

DESCRIBE(MimicEventPopupPanel) {
    FIELD(place, labelTitle, labelDesc, buttonClose);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

// The player may have left it while the news was waiting. At the title nobody knows.
bool MayHaveGuild() {
    return !Global::Data::User().IsLoaded() || Global::Data::User().Guild() != 0;
}

bool IsWayFree() {
    const auto& panels = Global::UI::Panel();
    return panels.IsStageScene() && panels.IsNoneControl() && !panels.IsActivePowerSavingMode();
}

void TellOnceFree(App::Enum::UI_PANEL id) {
    constexpr float LOOK_AGAIN_SECONDS = 1;
    Tweens::Later(LOOK_AGAIN_SECONDS, [id] {
        if (MayHaveGuild()) IsWayFree() ? Global::UI::Panel().ShowPanel(id) : TellOnceFree(id);
    });
}

}  // namespace

void MimicEventPopupPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    popupShowTime = Table::Const("Event_Notify_LifeTime");
    place->SetActive(IsWayFree());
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

// Under a window it waits unseen, and comes back later.
void MimicEventPopupPanel::OnFrame() {
    if (popupShowTime <= 0 || IsClosing()) return;
    if (!MayHaveGuild()) return EndPanel();
    const bool wasSeen = place->IsActive();
    place->SetActive(IsWayFree());
    if (!wasSeen && place->IsActive()) popupShowTime = Table::Const("Event_Notify_LifeTime");
    if ((popupShowTime -= Time::Delta()) > 0) return;
    if (!place->IsActive()) TellOnceFree(panel);
    EndPanel();
}

bool MimicEventPopupPanel::ActionAndroidBackButton() {
    if (place->IsActive()) return false;
    TellOnceFree(panel);
    EndPanel();
    Global::UI::Panel().BackBtnCtrl();
    return true;
}

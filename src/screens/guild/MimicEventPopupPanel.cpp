#include "screens/guild/MimicEventPopupPanel.h"

#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Layout.h"
#include "model/rules/GuildUtil.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"

DESCRIBE(MimicEventPopupPanel) {
    FIELD(place, words, strip, labelTitle, labelDesc, labelStrip, buttonClose);
    CLICK(buttonClose, ClickCloseBtn);
}

void MimicEventPopupPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    popupShowTime = Table::Const("Event_Notify_LifeTime");
    Fit();
    const auto show = [this](const char* title, const char* words) {
        for (const Ref<Label>& label : {labelTitle, labelStrip}) label->SetKey(title);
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

void MimicEventPopupPanel::OnFrame() {
    Fit();
    if (popupShowTime > 0 && (popupShowTime -= Time::Delta()) <= 0) EndPanel();
}

// Beside the notices of the road; over a window a strip on the lower edge of the screen, where nothing is read or tapped.
void MimicEventPopupPanel::Fit() {
    const bool isOverWindow = !Global::UI::Panel().IsNoneControl();
    if (strip->IsActive() == isOverWindow) return;
    strip->SetActive(isOverWindow);
    words->SetActive(!isOverWindow);
    Placement& at = place->placement;
    at.top = isOverWindow ? std::nullopt : std::optional(112.f);
    at.x = isOverWindow ? -240 : 146;  // clear of the side menu
    at.bottom = isOverWindow ? std::optional(0.f) : std::nullopt;
    buttonClose->placement.top = isOverWindow ? -3 : -14;
    Layout::SetSize(*place, isOverWindow ? Vec2(440, 46) : Vec2(640, 112));
}

/*
 * Leads from a bar of buttons to other screens, the mail box or a web page. One handler looks the
 * pressed button's name up in a table, then tries two special names; an unknown name does nothing.
 */
#include "screens/main/AssetPanel.h"

#include "core/settings/CInfo.h"
#include "engine/system/Device.h"
#include "screens/mail/MailEntry.h"
#include "tables/Tables.h"
#include "tables/rows/CLanguage.h"
#include "ui/panels/Panel.h"

DESCRIBE(AssetPanel) {
    METHOD(EventController, AchiBtnClick);
}

namespace {

using enum App::Enum::UI_PANEL;

constexpr std::pair<std::string_view, App::Enum::UI_PANEL> SCREENS[] = {
    {"GoogleBtnGrp", CHAET_PANEL}, {"PlanetIconGrp", ACCOUNT_INFO_PANEL}, {"OptionBtnGrp", OPTION_PANEL},
    {"RankBtnGrp", RANK_PANEL},    {"EventBtnGrp", EVENT_PANEL},
};

}  // namespace

void AssetPanel::Init(UI_PANEL id, const Args& arguments) {
    BasePanel::Init(id, arguments);
    // Comes after the base Init, so a panel that has a type by then keeps it.
    if (panelType == App::Enum::PANEL_TYPE::NONE) panelType = App::Enum::PANEL_TYPE::SUB_PAGE;
}

void AssetPanel::EventController(const Ref<Node>& button) {
    const std::string& name = button->Name();
    for (const auto& [owner, screen] : SCREENS)
        if (owner == name) return Global::UI::Panel().ShowPanel(screen);
    if (name == "PostBtnGrp") OpenMailBox();
    if (name == "CommunityBtnGrp")
        Device::Inst().OpenUrl(Table::Reader().Language[Global::Info().Language].Community());
}

void AssetPanel::AchiBtnClick() {
    Global::UI::Panel().ShowPanel(ACHI_PANEL);
}

/*
 * Shows a title and one row for the player's latest season, and opens the panel with all seasons
 * on a click. Without a season yet, the title is hidden and no row is asked for.
 */
#include "screens/account/seasons/AccountCKSeasonGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "screens/account/seasons/AccountCKSeasonItem.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/Rows.h"

DESCRIBE(AccountCKSeasonGroup) {
    FIELD(Pref, kingdomTitle, grid, buttonDetail, labelKingdomTitle);
    CLICK(buttonDetail, OnClickDetailBtn);
}

void AccountCKSeasonGroup::CheckData() {
    const int latest = Global::Data::User().MaxKingdomSeasonCount();
    kingdomTitle->SetActive(latest > 0);
    labelKingdomTitle->SetText(Text::Format(Util::UIText("UI_GAME_MODE_RECORD_TEXT"), Util::UIText("UI_Menu_2")));
    // The comparison serves as the number of rows: true is 1 and false is 0.
    for (const auto& row : Rows<AccountCKSeasonItem>(grid, Pref, latest > 0)) row->SetData(latest);
}

void AccountCKSeasonGroup::OnClickDetailBtn() {
    Global::UI::Panel().ShowPanel(App::Enum::UI_PANEL::ACCOUNT_CK_SEASON_DETAIL_PANEL);
}

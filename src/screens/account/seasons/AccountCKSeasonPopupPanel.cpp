/*
 * Lists the player's seasons, one row each, when the panel opens.
 */
#include "screens/account/seasons/AccountCKSeasonPopupPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "screens/account/seasons/AccountCKSeasonItem.h"
#include "tables/texts/UIText.h"
#include "ui/widgets/Rows.h"

DESCRIBE(AccountCKSeasonPopupPanel) {
    FIELD(Pref, buttonClose, grid, labelTitle);
    CLICK(buttonClose, ClickCloseBtn);
}

void AccountCKSeasonPopupPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    labelTitle->SetText(Text::Format(Util::UIText("UI_GAME_MODE_RECORD_TEXT"), Util::UIText("UI_Menu_2")));
    int season = Global::Data::User().MaxKingdomSeasonCount();
    // Rows reads season once, before the first pass, so counting it down in the body does not
    // change the number of rows. With 3 seasons the rows get 3, 2 and 1.
    for (const auto& row : Rows<AccountCKSeasonItem>(grid, Pref, season)) row->SetData(season--);
}

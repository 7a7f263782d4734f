/*
 * Writes one season's name and floor; the short SetData takes the floor from the user data and
 * passes it to the long one.
 */
#include "screens/account/seasons/AccountCKSeasonItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"

DESCRIBE(AccountCKSeasonItem) {
    FIELD(labelName, labelNumber);
}

using Global::Data::User;
using Util::UIText;

void AccountCKSeasonItem::SetData(int season, int floor, bool isLatest) {
    labelName->SetText(Text::Format(UIText(isLatest ? "UI_ACCOUNT_INFO_CK_02" : "UI_ACCOUNT_INFO_CK_03"), season));
    labelNumber->SetText(floor == 0 ? UIText("UI_ACCOUNT_INFO_CK_01")
                                    : Text::Format(UIText("UI_ACCOUNT_INFO_CK_04"), floor));
}

void AccountCKSeasonItem::SetData(int season) {
    // The highest season number marks the latest: when it is 7, season 7 gets the text for the
    // latest and season 6 the other.
    SetData(season, User().KingdomSeasons().GetOr(season), season == User().MaxKingdomSeasonCount());
}

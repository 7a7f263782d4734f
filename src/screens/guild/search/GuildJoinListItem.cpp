/*
 * Fills one row of the guild search and keeps the guild's gid, with which a tap opens that guild.
 */
#include "screens/guild/search/GuildJoinListItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "screens/common/VisitGuild.h"
#include "tables/Tables.h"
#include "ui/helpers/GuildEmblem.h"

DESCRIBE(GuildJoinListItem) {
    FIELD(SPFlagBg, SPPattern, SPMark, LBGulidName, LBLevelType, LBLockType, LBCapacity, LBTotalStage);
    METHOD(CallDetailInfo);
}

void GuildJoinListItem::CallDetailInfo() {
    VisitGuild(gid);
}

void GuildJoinListItem::Init(const App::Net::GuildList::Item& item) {
    // Kept because the tap comes after the entry has been read. Filling the row again replaces it,
    // so the tap follows the guild on show.
    gid = item.gid;
    // An entry without an emblem gets a default one.
    Util::ShowGuildEmblem(item.emblem ? *item.emblem : App::Net::Guild::Emblem(), SPFlagBg, SPPattern, SPMark);
    LBGulidName->SetText(item.name);
    LBLockType->SetText(Util::GuildJoinTypeText(item.joinType, item.countryCode));
    LBLevelType->SetText(Util::GuildMinLevelText(item.minLv));
    LBCapacity->SetText(Text::Format("{0}/{1}", item.joinNum, Table::ConstInt("Guild_Max_Member")));
    LBTotalStage->SetText(Text::Of(item.points, "N0"));
}

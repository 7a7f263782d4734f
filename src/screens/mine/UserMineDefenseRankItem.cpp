/*
 * Fills one line of the mine's top list from a ranking record and opens the party detail for it on
 * a tap. The base class setters draw rank, player and guild, while wave and time are set here.
 */
#include "screens/mine/UserMineDefenseRankItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "screens/mine/MineDefenseRankPartyDetailPanel.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"

DESCRIBE(UserMineDefenseRankItem) {
    FIELD(lbWaveNumber, lbWaveTime);
    METHOD(OnClickedInfo);
}

void UserMineDefenseRankItem::Init(const Ref<App::Net::MineRanking>& record) {
    // Kept because the tap comes later and hands the whole record to the detail panel.
    item = record;
    const App::Net::MineRanking::Context& player = *record->context;
    SetRank(record->ranking);
    SetUserInfo(player.nick, player.partyLv, player.sealId);
    SetGuildInfo(player.guildName, DrawnEmblem(player.guildName, player.emblem));
    lbWaveNumber->SetText(Text::Of(player.idx, "n0"));
    lbWaveTime->SetText(Util::ConvertSecToTimeString(player.playTime, Util::MINUTES_SECONDS));
}

void UserMineDefenseRankItem::OnClickedInfo() {
    Global::UI::Panel().ShowPanel(MineDefenseRankPartyDetailPanel::Opening{item});
}

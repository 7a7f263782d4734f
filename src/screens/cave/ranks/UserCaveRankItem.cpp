/*
 * Fills a row of the list from one ranking record and keeps that record, so that a tap can open
 * the party popup with it. Init has to come before a tap, and the record needs a context, from
 * which all but the place is read.
 */
#include "screens/cave/ranks/UserCaveRankItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "screens/cave/ranks/CaveRankPartyDetailPanel.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"

DESCRIBE(UserCaveRankItem) {
    FIELD(lbDistanceNumber, lbReachTime);
    METHOD(OnClickedInfo);
}

void UserCaveRankItem::Init(const Ref<App::Net::CaveRanking>& ranking) {
    item = ranking;
    const App::Net::CaveRanking::Context& context = *item->context;
    SetRank(item->ranking);
    SetUserInfo(context.nick, context.partyLv, context.sealId);
    SetGuildInfo(context.guildName, DrawnEmblem(context.guildName, context.emblem));
    lbDistanceNumber->SetText(Text::Format("{0:n0}", context.distance));
    lbReachTime->SetText(Util::ConvertSecToTimeString(context.playTime, Util::MINUTES_SECONDS));
}

void UserCaveRankItem::OnClickedInfo() {
    Global::UI::Panel().ShowPanel(CaveRankPartyDetailPanel::Opening{item});
}

/*
 * Loads the duel ranking in two steps: DuelRank brings the player's own rank with the league and
 * group, and these are needed to ask for the top list. Both parts stay hidden until ShowTop has
 * the list. The connecting sign spans both requests, and whichever callback ends the chain takes
 * it down.
 */
#include "screens/pvp/PvPRankGroup.h"

#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/rules/DailyClose.h"
#include "model/rules/Duels.h"
#include "model/social/Ranking.h"
#include "screens/pvp/PvPRankItem.h"
#include "screens/ranks/Badges.h"
#include "screens/ranks/OwnLine.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(PvPRankGroup) {
    FIELD(labelTitleDesc, rankWrap, myRank);
}

using App::Data::DuelRank;
using App::Net::RankTopList;

// Without the list there is nothing to see, not even the player's own place.
void PvPRankGroup::Init() {
    rankWrap->GetNode()->SetActive(false);
    myRank->GetNode()->SetActive(false);
    Global::UI::Panel().ShowSmallConnectingPanel();
    const auto show = [self = Lease(this)](const std::exception* error, const Ref<App::Net::AckBase>& reply) {
        // Comes before the lease is checked, so the sign also goes when the group no longer
        // exists.
        Global::UI::Panel().EndSmallConnectingPanel();
        if (error) return Global::UI::Panel().ShowErrorPanel(*error);
        if (self) self->ShowTop(reply.As<RankTopList::PvPAck>()->ranker);
    };
    const auto take = [self = Lease(this), show](const DuelRank::Ack& ack) {
        if (self) self->SetMyRankData(ack.ranking);
        // Asked for even if the group is gone, since it is show that ends the connecting sign.
        Global::Data::Ranking().GetPvPTop(ack.league, ack.group, show);
    };
    const auto refused = [](const std::string& result) {
        Global::UI::Panel().EndSmallConnectingPanel();
        App::Net::ShowRefusal(result);
    };
    Ask<DuelRank>(DuelRank::Request(), take, refused, {.mayGetLost = true});
    // Badges come on their own, before or after the list, so rows already drawn are updated when
    // they arrive.
    FetchBadges({this, [this] { rankWrap->UpdateChildren(); }});
}

void PvPRankGroup::SetPvPEndTimer() {
    const LocalTime now = Global::Utils().ToLocalTime();
    const auto close = App::Data::DailyClose::At(now);
    // During the daily close a fixed text stands here; at other times it tells how long it is
    // until the next close begins.
    labelTitleDesc->SetText(close.Covers(now)
                                ? Util::UIText("UI_PVP_011")
                                : Text::Format(Util::UIText("UI_PVP_010"),
                                               Text::Trim(Util::ConvertTimeToLang(close.begin, now, false, false))));
}

void PvPRankGroup::SetMyRankData(int ranking) {
    // The reply gives only the rank; points and the record of wins, ties and losses come from the
    // user's own data.
    const auto own = Introduce<RankTopList::PvPAck::Summary>(ranking);
    const App::Net::PvP& pvp = *Global::Data::User().PvP();
    own->points = pvp.points;
    own->win = pvp.win;
    own->tie = pvp.tie;
    own->lose = pvp.lose;
    myRank->Init(*own);
}

void PvPRankGroup::ShowTop(const std::vector<Ref<RankTopList::PvPAck::Summary>>& ranker) {
    constexpr int ROWS = 9;
    rankWrap->GetNode()->SetActive(true);
    myRank->GetNode()->SetActive(true);
    // Keeps its own copy of the list, since rows can be filled after this method has returned.
    // place counts from 0.
    const Handler<PvPRankItem&, int> fill = [ranker](PvPRankItem& row, int place) { row.Init(*ranker[place]); };
    rankWrap->Show<PvPRankItem>(Template::Find("UI/PvP/PvPRankItem"), ROWS, static_cast<int>(ranker.size()), fill);
}

/*
 * Runs the ranking screen in two steps: it fetches the top list of the chosen tab, zone and map,
 * and once that list stands it asks for the player's own place and draws it below. SetData is the
 * entry to this path; tabs, zone buttons, map menu, reload and a new season end there. It writes
 * the view to `shown`, and each answer carries a copy of that view, so one that comes after the
 * player has moved on is dropped. TYPE is the index for tabs, lists, row templates and own rows
 * alike.
 */
#include "screens/ranks/RankInfoPanel.h"

#include "core/enums/STORY_MAP.h"
#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Button.h"
#include "model/social/Guild.h"
#include "model/social/Ranking.h"
#include "model/user/User.h"
#include "model/user/Zone.h"
#include "net/connection/Ask.h"
#include "screens/ranks/Badges.h"
#include "screens/ranks/GuildCandyRankItem.h"
#include "screens/ranks/OwnLine.h"
#include "screens/ranks/UserCandyRankItem.h"
#include "screens/ranks/UserStageRankItem.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/DropDownMenu.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(RankInfoPanel) {
    FIELD(tabButtonList, tabPanelList, goMyRankList, gridList, rowPrefs, goZoneButtonList, goZoneSelectList);
    FIELD(goCloseButton, emptyGroup, objMyRankNothingPref, rankDescLabel, rankDetailDescLabel, labelMyRankNothing);
    FIELD(mapMenu);
    CLICK(goCloseButton, ClickCloseBtn);
    CLICK(goZoneButtonList, OnClickZone);
}

namespace {

using App::Data::Ranking;
using App::Enum::LAST_MAP;
using App::Net::OwnPlace;
using App::Net::RankDataGet;
using App::Net::RankTopList;
using Global::Data::User;
using TabType = App::Enum::UI_TAB_TYPE;

constexpr int ROWS = 9;  // of each list, reused while it scrolls

// Stands in the order of TYPE, since SetData turns the position found here back into a TYPE:
// position 1 is GUILD_ORE.
constexpr TabType TABS[] = {TabType::TAB_RANK_USER_ORE, TabType::TAB_RANK_GUILD_ORE, TabType::TAB_RANK_USER_STAGE};

std::string MapName(int mapId) {
    return Util::UIText(Text::Format("Map_Name_0{0}", mapId));
}

// The lists still name guilds that are no more.
template <class Entry>
bool IsListed(const Ref<Entry>& entry) {
    // Only guild entries are sifted, and a missing name or a missing emblem alone drops one;
    // entries of players pass as they are.
    if constexpr (std::same_as<Entry, RankTopList::CandyGuildAck::Summary>)
        return !entry->guildName.empty() && entry->guildEmblem;
    return true;
}

}  // namespace

void RankInfoPanel::OnCreate() {
    const auto page = [this](TYPE type) { return Tabs::Page{TABS[type], {tabPanelList.at(type)}}; };
    Tabs::Page stages = page(USER_STAGE);
    // The map menu belongs to the stages tab alone, as the ore lists are not kept by map.
    stages.shown.push_back(mapMenu->GetNode());
    tabs.Bind(tabButtonList, {page(USER_ORE), page(GUILD_ORE), stages}, On(this, &Self::SetData));

    const int played = User().CurrentPlayingMapId();
    // The menu ends at LAST_MAP, so a player on a map beyond it starts with map 1.
    shown.mapId = played <= LAST_MAP ? played : 1;
    std::vector<std::string> maps;
    for (int mapId = 1; mapId <= LAST_MAP; ++mapId) maps.push_back(MapName(mapId));
    // Places in the menu count from 0 and maps from 1: map 3 is place 2.
    mapMenu->selected = shown.mapId - 1;
    mapMenu->labelSelected->SetText(MapName(shown.mapId));
    mapMenu->Init(maps, On(this, &Self::OnClickMap));
}

void RankInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    PrefetchStages();
    mapMenu->Open(false);
    // Without an opening in the arguments the type seen last is taken again, which at first is the
    // default of View, the stages.
    tabs.Open(TABS[data.Get<Opening>(0, {shown.type}).type]);
}

void RankInfoPanel::OnFrame() {
    const auto now = Global::Data::Guild().Season;  // comes somewhat after the week's first midnight
    // The number is exchanged only while the panel is shown and a season is known, so a change
    // that happens while it is hidden is still noticed once it is back.
    if (IsShown() && now && std::exchange(season, now->idx) != now->idx) SetData();
}

void RankInfoPanel::Reload() {
    PrefetchStages();
    SetData();
}

// Fetches the stages' lists ahead, since they change at midnight.
void RankInfoPanel::PrefetchStages() {
    const LocalTime today = Global::Utils().ToLocalTime().Date();
    // The date is exchanged and compared in one go, so a second call on the same day returns here.
    // The requests have no receiver and go for the zone chosen at this moment.
    if (std::exchange(prefetchedOn, today) == today) return;
    for (int mapId = 1; mapId <= LAST_MAP; ++mapId) Global::Data::Ranking().GetMapTop(GetZoneID(), mapId, nullptr);
}

int RankInfoPanel::GetZoneID() const {
    return curZoneType == GLOBAL_ZONE ? Ranking::GLOBAL_ZONE_NAME : Util::GetGlobalZoneID();
}

void RankInfoPanel::SetData() {
    // `shown` must be complete before Receiver runs below, because Receiver copies it to recognise
    // its own answer.
    shown.type = static_cast<TYPE>(std::ranges::find(TABS, tabs.Now()) - TABS);
    shown.zoneID = GetZoneID();
    // The rows of all types are hidden, since the last view may have been of another type; the
    // answers switch on what applies.
    for (const Ref<Node>& row : goMyRankList) row->SetActive(false);
    objMyRankNothingPref->SetActive(false);
    emptyGroup->SetActive(false);
    for (int zone : {LOCAL_ZONE, GLOBAL_ZONE}) goZoneSelectList.at(zone)->SetActive(zone == curZoneType);
    SetLabel();
    // The type is read when the badges arrive, not now, so the grid that is updated is the one
    // then in view.
    FetchBadges({this, [this] { gridList.at(shown.type)->UpdateChildren(); }});

    Ranking& ranking = Global::Data::Ranking();
    switch (shown.type) {
        case USER_ORE:
            return ranking.GetUserOreTop(shown.zoneID, Receiver<RankTopList::CandyUserAck, UserCandyRankItem>());
        case GUILD_ORE:
            return ranking.GetGuildOreTop(shown.zoneID, Receiver<RankTopList::CandyGuildAck, GuildCandyRankItem>());
        case USER_STAGE:
            return ranking.GetMapTop(shown.zoneID, shown.mapId,
                                     Receiver<RankTopList::DailyStageAck, UserStageRankItem>());
    }
}

void RankInfoPanel::SetLabel() {
    const bool isStages = shown.type == USER_STAGE;
    rankDescLabel->SetText(Util::UIText(isStages ? "UI_RANKING_13" : "UI_RANKING_05"));
    rankDetailDescLabel->SetText(Util::UIText(isStages ? "UI_MAP_STAGE_RANK_DESC_TEXT" : "UI_ORE_RANK_DESC_TEXT"));
}

void RankInfoPanel::OnClickZone(const Ref<Node>& button) {
    const ZONE_TYPE zone = button == goZoneButtonList.at(GLOBAL_ZONE) ? GLOBAL_ZONE : LOCAL_ZONE;
    if (zone == curZoneType) return;
    const int level = Table::ConstInt("GlobalRank_ReqAccountLevel");
    // With a needed level of 20, a player at 19 gets the message and keeps the zone, and one at 20
    // passes. SetZoneList itself does not ask for the level.
    if (zone == GLOBAL_ZONE && User().PartyLv() < level)
        return Global::UI::Panel().ShowError(Text::Format(Util::UIText("UI_RANKING_17"), level));
    SetZoneList(zone);
}

void RankInfoPanel::SetZoneList(ZONE_TYPE zone) {
    curZoneType = zone;
    SetData();
}

void RankInfoPanel::OnClickMap(int place) {
    mapMenu->Open(false);
    // Choosing the map already in view only closes the menu. Otherwise the new map is stored
    // first, so that SetData asks for it.
    if (std::exchange(shown.mapId, place + 1) != place + 1) SetData();
}

// A list that cannot be read leaves none, since the rows may still be those of another zone or map.
template <class List, class Row>
RankInfoPanel::OnList RankInfoPanel::Receiver() {
    using Entry = std::decay_t<decltype(*List::ranker[0])>;
    // Opened with the request and ended first thing in the answer, ahead of the returns there, so
    // that failed and late answers close it too.
    Global::UI::Panel().ShowPanel(UI_PANEL::SMALL_CONNECTING_PANEL);
    return [self = Lease(this), view = shown](const std::exception* error, const Ref<App::Net::AckBase>& reply) {
        Global::UI::Panel().End(UI_PANEL::SMALL_CONNECTING_PANEL);
        if (error) Global::UI::Panel().ShowErrorPanel(*error);
        // The panel may be gone by now, or the player looks at another view, which has a request
        // of its own.
        if (!self || self->shown != view) return;
        decltype(List::ranker) entries;
        if (!error) std::ranges::copy_if(reply.As<List>()->ranker, std::back_inserter(entries), &IsListed<Entry>);
        self->template ShowList<Row>(entries);
        // Only a list that was read and holds nothing gets the text for empty lists; a failure has
        // already shown its message. This must be set before AskOwnPlace, whose answer looks at
        // it.
        self->emptyGroup->SetActive(!error && entries.empty());
        if (!error) self->AskOwnPlace();
    };
}

template <class Row, class Entry>
void RankInfoPanel::ShowList(const std::vector<Ref<Entry>>& entries) {
    // The handler keeps its own copy of the entries, because rows are filled again while the list
    // scrolls, long after this call has ended.
    const Handler<Row&, int> fill = [entries](Row& row, int place) { row.Init(*entries[place]); };
    gridList.at(shown.type)->Show<Row>(rowPrefs.at(shown.type), ROWS, static_cast<int>(entries.size()), fill);
}

void RankInfoPanel::AskOwnPlace() {
    using enum RankDataGet::Req::Type;
    switch (shown.type) {
        case USER_ORE: return AskRank(ORE_OF_PLAYERS, &Self::SetMyUserOreData);
        case GUILD_ORE:
            // Without a guild there is nothing to ask the server, so the text appears at once.
            return Global::Data::Guild().Data() ? AskRank(ORE_OF_GUILDS, &Self::SetMyGuildOreData) : ShowNoRank();
        case USER_STAGE: return AskRank(STAGES, &Self::SetMyMapData);
    }
}

template <class Reply>
void RankInfoPanel::AskRank(int rankType, void (RankInfoPanel::*show)(const Reply&)) {
    const auto take = [show, self = Lease(this), view = shown](const Reply& reply) {
        if (!self || self->shown != view) return;
        // Below an empty list no own place is drawn, whatever the reply says.
        self->emptyGroup->IsActive() ? self->ShowNoRank() : std::invoke(show, *self, reply);
    };
    Ask<OwnPlace<Reply>>(Make<RankDataGet::Req>(rankType), take, {.mayGetLost = true});
}

int RankInfoPanel::RankIn(const RankDataGet::CandyAck& reply) const {
    const Ref<RankDataGet::Ranking>& place = curZoneType == GLOBAL_ZONE ? reply.global : reply.zone;
    // 0 means no place. SetMyUserOreData turns it into a text, while SetMyGuildOreData passes it
    // on and the row shows a dash.
    return place ? place->ranking : 0;
}

void RankInfoPanel::SetMyUserOreData(const RankDataGet::CandyAck& reply) {
    if (RankIn(reply) == 0) return ShowNoRank();
    // The reply gives only place and ore; Introduce adds nick, level, seal and guild from the data
    // held here.
    const auto own = Introduce<RankTopList::CandyUserAck::Summary>(RankIn(reply));
    own->candy = reply.candy;
    ShowOwnRow<UserCandyRankItem>().Init(*own);
}

// A guild without a place still sees its ore.
void RankInfoPanel::SetMyGuildOreData(const RankDataGet::CandyAck& reply) {
    const Ref<App::Net::Guild>& guild = Global::Data::Guild().Data();
    // Checked again, since the player may have left the guild while the reply was on its way.
    if (!guild) return ShowNoRank();
    const auto own = Make<RankTopList::CandyGuildAck::Summary>();
    own->ranking = RankIn(reply);
    own->gid = guild->gid;
    own->guildName = guild->name;
    own->guildEmblem = guild->emblem;
    own->joinNum = static_cast<int>(guild->joins.size());
    own->candy = reply.candy;
    ShowOwnRow<GuildCandyRankItem>().Init(*own);
}

void RankInfoPanel::SetMyMapData(const RankDataGet::MapStageAck& reply) {
    // The reply can hold entries for several maps and zones, so both must match the view; an entry
    // for the same map in the other zone does not count.
    const auto own = std::ranges::find_if(reply.stageRankInfoList, [this](const auto& info) {
        return info->mapID == shown.mapId && info->zoneID == shown.zoneID;
    });
    if (own == reply.stageRankInfoList.end()) return ShowNoRank();
    const auto summary = Introduce<RankTopList::DailyStageAck::Summary>((*own)->ranking);
    summary->maxLv = (*own)->maxStage;
    summary->dailyReborn = (*own)->rebornCount;
    ShowOwnRow<UserStageRankItem>().Init(*summary);
}

template <class Row>
Row& RankInfoPanel::ShowOwnRow() {
    // SetData has hidden the own rows before asking, so the one switched on here stands alone.
    const Ref<Node>& row = goMyRankList.at(shown.type);
    row->SetActive(true);
    return *row->Get<Row>();
}

void RankInfoPanel::ShowNoRank() {
    // In the order of TYPE, as `shown.type` picks the text.
    constexpr const char* WHY[] = {"UI_PERSON_ORE_NOT_RANK_TEXT", "UI_GUILD_ORE_NOT_RANK_TEXT",
                                   "UI_MAP_STAGE_NOT_RANK_TEXT"};
    objMyRankNothingPref->SetActive(true);
    labelMyRankNothing->SetText(Text::Format(Util::UIText(WHY[shown.type]), MapName(shown.mapId)));
}

/*
 * Draws the tiles of the places to fight and of the guild, and leads into them. UpdateUI works out
 * for each tile a reason why it is closed, where an empty reason means open, and stores the result
 * in the tile's lock object. The click handlers and the PvP dot read the lock from there, so
 * UpdateUI has to run before them. A click on an open tile closes the menu and then either shows a
 * panel directly or first asks the server for the place's state.
 */
#include "screens/menu/OpenMenuPanelContentsGroup.h"

#include "core/links/Player.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/system/Prefs.h"
#include "model/rules/Duels.h"
#include "model/rules/Places.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/AccountState.h"
#include "net/operations/Caves.h"
#include "net/operations/MineDefence.h"
#include "screens/cave/setup/CaveSettingPanel.h"
#include "screens/common/CheckNickname.h"
#include "screens/guild/GuildEntry.h"
#include "screens/menu/MenuButtons.h"
#include "screens/mine/MineDefensePanel.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/panels/Panel.h"

DESCRIBE_RECORD(OpenMenuPanelContentsGroup::Place) {
    FIELD(go, notiObj, newObj, lockedObj, labelTicket, labelLocked);
}

DESCRIBE(OpenMenuPanelContentsGroup) {
    FIELD(mine, cave, kingdom, pvp, dungeon, guild);
    CLICK(mine, OnClickButtonMine);
    CLICK(cave, OnClickButtonCave);
    CLICK(pvp, OnClickButtonPvP);
    CLICK(guild, OnClickButtonGuild);
}

namespace {

using namespace App::Net;
using App::Enum::CONTENT_PRICE_TYPE;
using App::Enum::UI_PANEL;
using Global::Data::User;

// Gives the reason for a lock, or an empty text once the level is reached. With a required level
// of 30, level 29 yields the text and level 30 yields none.
std::string BelowLevel(const char* constant) {
    const int level = Table::ConstInt(constant);
    return User().PartyLv() < level ? Text::Format(Util::UIText("UI_MENU_PARTY_LEVEL"), level) : "";
}

std::string BeforeReturns(int returns) {
    return User().ScenarioReborn()->count < returns ? Util::UIText("UI_MENU_FIRST_RETURN") : "";
}

// The duels open with a league, not with a level: a missing record or league 0 keeps them locked.
// The level from the table appears in the text but is not compared here.
std::string WithoutLeague() {
    const Ref<PvP>& duels = User().PvP();
    if (duels && duels->league != 0) return {};
    return Text::Format(Util::UIText("UI_MENU_PARTY_LEVEL"), Table::ConstInt("PvP_StartLevel"));
}

void Enter(UI_PANEL screen) {
    MenuButtons::CloseMenu();
    Global::UI::Panel().ShowPanel(screen);
}

// Closes the menu and asks for the state of a place.
template <class Operation>
void Fetch(std::type_identity_t<std::function<void(const typename Operation::Ack&)>> take) {
    MenuButtons::CloseMenu();
    Ask<Operation>(Make<typename Operation::Req>(), take, {.covered = true, .mayGetLost = true});
}

}  // namespace

// The lock object's active state is the only record of the lock, and IsLocked reads it back. The
// reason and the tickets take turns, so the tickets' parent is hidden while a reason is shown.
void OpenMenuPanelContentsGroup::Place::SetLocked(const std::string& why) {
    lockedObj->SetActive(!why.empty());
    labelLocked->SetText(why);
    labelTicket->GetNode()->Parent()->SetActive(why.empty());
}

void OpenMenuPanelContentsGroup::Place::SetTickets(const Ref<TicketBase>& tickets, CONTENT_PRICE_TYPE kind) {
    const int most = Table::Reader().ContentPrice[static_cast<int>(kind)].Max();
    // Without a ticket record the count reads 0, so a maximum of 5 gives "0/5".
    labelTicket->SetText(Text::Format("{0}/{1}", tickets ? tickets->Count() : 0, most));
}

void OpenMenuPanelContentsGroup::OnCreate() {
    const auto enter = [this](const Place& place, UI_PANEL screen) {
        // The lock is checked at the click, not when the handler is set. The handler keeps a
        // reference to the tile, so this must be given members of the group and not a temporary
        // Place.
        Util::Clicks(place.go).Set(Action(this, [&place, screen] {
            if (!place.IsLocked()) Enter(screen);
        }));
    };
    // These two need neither a nickname nor an answer from the server before their panel opens, so
    // they share one handler.
    enter(kingdom, UI_PANEL::CK_PANEL);
    enter(dungeon, UI_PANEL::DUNGEON_PANEL);
}

void OpenMenuPanelContentsGroup::UpdateUI() {
    using enum CONTENT_PRICE_TYPE;
    mine.SetLocked(BelowLevel("Mine_EnterForReqLv"));
    mine.SetTickets(User().MineTicket(), MINE);
    cave.SetLocked(BelowLevel("Cave_EnterForReqLv"));
    cave.SetTickets(User().CaveTicket(), CAVE_TICKET);
    kingdom.SetLocked(BelowLevel("KingdomOpenLevel"));
    kingdom.SetTickets(User().DungeonTicket(), DUNGEON);
    pvp.SetLocked(WithoutLeague());
    pvp.SetTickets(User().PvPTicket(), PVP);
    dungeon.SetLocked(BeforeReturns(1));
    // The same tickets as the kingdom's, so both tiles show the same count.
    dungeon.SetTickets(User().DungeonTicket(), DUNGEON);

    using App::Data::SpecialPlace;
    const std::pair<Ref<Node>, SpecialPlace> tiles[] = {{dungeon.newObj, SpecialPlace::DUNGEON},
                                                        {kingdom.newObj, SpecialPlace::TOWER},
                                                        {pvp.newObj, SpecialPlace::DUELS},
                                                        {mine.newObj, SpecialPlace::MINE},
                                                        {cave.newObj, SpecialPlace::CAVES}};
    for (const auto& [ribbon, place] : tiles) ribbon->SetActive(App::Data::IsNew(place));

    const std::string tooLow = BelowLevel("Guild_Limit");
    // The level is the first hurdle; the number of returns is named once the level is reached.
    guild.SetLocked(tooLow.empty() ? BeforeReturns(Table::ConstInt("Guild_Button_Reborn")) : tooLow);
}

int OpenMenuPanelContentsGroup::ShownPlaces() const {
    // Counts the active children of this node, which FitSheet turns into rows. Any other child
    // placed under the node would make the sheet higher.
    return static_cast<int>(
        std::ranges::count_if(GetNode()->ChildrenView(), [](auto& tile) { return tile->IsActive(); }));
}

// The duels' lobby puts the dot out until a ticket was used, also over the game's end.
bool OpenMenuPanelContentsGroup::UpdatePvPDot() {
    // Before the account is loaded nothing can be judged, so the last answer stands.
    if (!User().IsLoaded()) return isPvPDotLit;
    const auto& tickets = User().PvPTicket();
    const bool allWait = tickets && tickets->Count() > 0 && tickets->Remain() == 0;
    // The user's id is part of the key, so accounts on one device keep separate marks.
    const std::string key = "PvPDotSeen" + Core::Player::Inst().Uid();
    const bool wasSeen = Prefs::GetInt(key) != 0;
    // The dot's node can be switched off from outside through PvPDot. If isPvPDotLit is still true
    // while the node is inactive, the dot was seen, and that is stored as 1. As soon as allWait
    // turns false, isSeen does too, the stored mark goes back to 0, and the dot may light again
    // with the next full set of tickets.
    const bool isSeen = allWait && (wasSeen || (isPvPDotLit && !pvp.notiObj->IsActive()));
    // This runs with every update of the dots, so the settings are written only when the mark
    // changes.
    if (isSeen != wasSeen) {
        Prefs::SetInt(key, isSeen);
        Prefs::Save();
    }
    isPvPDotLit = allWait && !isSeen && pvp.go->IsActive() && !pvp.IsLocked() && !App::Data::AreDuelsCounted();
    pvp.notiObj->SetActive(isPvPDotLit);
    return isPvPDotLit;
}

void OpenMenuPanelContentsGroup::OnClickButtonMine() {
    if (mine.IsLocked() || !CheckNickname()) return;
    Fetch<MineWaveGet>([](const MineWaveGet::Ack& ack) {
        // The answer has to be in the model before the panel opens; only the ranking reward is
        // handed over directly.
        App::Data::Take(ack);
        Global::UI::Panel().ShowPanel(MineDefensePanel::Opening{ack.rankingReward});
    });
}

void OpenMenuPanelContentsGroup::OnClickButtonCave() {
    if (cave.IsLocked() || !CheckNickname()) return;
    Fetch<CaveGetData>([](const CaveGetData::Ack& ack) {
        App::Data::Take(ack);
        Global::UI::Panel().ShowPanel(CaveSettingPanel::Opening{ack.caveBanCharacter, ack.rankingReward});
    });
}

void OpenMenuPanelContentsGroup::OnClickButtonPvP() {
    if (pvp.IsLocked()) return;
    const auto req = Make<OptionSet::Req>();
    req->option = User().Option();
    // The options are sent along without waiting: there is no handler for the answer, a lost
    // request is accepted, and the panel opens right away.
    Ask<OptionSet>(req, nullptr, SILENTLY, {.mayGetLost = true});
    Enter(UI_PANEL::PVP_PANEL);
}

void OpenMenuPanelContentsGroup::OnClickButtonGuild() {
    if (guild.IsLocked() || !CheckNickname()) return;
    MenuButtons::CloseMenu();
    EnterGuild();
}

#include "screens/menu/OpenMenuPanelContentsGroup.h"

#include "core/json/NJson.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "net/connection/ApiTrans.h"
#include "net/operations/AccountState.h"
#include "net/operations/Caves.h"
#include "net/operations/MineDefence.h"
#include "screens/menu/MenuButtons.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

DESCRIBE_RECORD(OpenMenuPanelContentsGroup::Place) {
    FIELD(go, notiObj, lockedObj, labelTicket, labelLocked);
}

DESCRIBE(OpenMenuPanelContentsGroup) {
    FIELD(mine, cave, kingdom, pvp, dungeon, guild);
}

namespace {

using namespace App::Net;
using App::Enum::UI_PANEL;
using Global::Data::User;

template <class Ticket>
std::optional<int> CountOf(const Ref<Ticket>& ticket) {
    return ticket ? std::optional(ticket->Count()) : std::nullopt;
}

void Enter(UI_PANEL screen) {
    MenuButtons::CloseMenu();
    Global::UI::Panel().ShowPanel(screen);
}

// Closes the menu, asks for the state of a place, and hands a successful reply on.
template <class Operation, class Take>
void Fetch(Take take) {
    MenuButtons::CloseMenu();
    ApiTrans::Inst().PushSync(Make<typename Operation::Req>(),
                              [take](const std::string& result, const std::string& reply, const auto&) {
                                  if (result != Result::SUCCESS) return;
                                  if (const auto ack = NJson::Decode<typename Operation::Ack>(reply)) take(*ack);
                              });
}

}  // namespace

void OpenMenuPanelContentsGroup::Place::SetData(int level, std::optional<int> tickets) {
    lockedObj->SetActive(User().PartyLv() < level);
    labelLocked->SetText(Text::Format(Util::UIText("UI_MENU_PARTY_LEVEL"), level));
    labelTicket->SetText(std::to_string(tickets.value_or(0)));
    labelTicket->GetNode()->Parent()->SetActive(tickets && !IsLocked());
}

void OpenMenuPanelContentsGroup::OnCreate() {
    MenuButtons::Bind(mine.go, UI_PANEL::MINE_DEFENCE_SETTING_PANEL, On(this, &Self::OnClickButtonMine));
    MenuButtons::Bind(cave.go, UI_PANEL::CAVE_SETTING_PANEL, On(this, &Self::OnClickButtonCave));
    MenuButtons::Bind(kingdom.go, UI_PANEL::CK_PANEL, Action(this, [this] {
                          if (!kingdom.IsLocked()) Enter(UI_PANEL::CK_PANEL);
                      }));
    MenuButtons::Bind(pvp.go, UI_PANEL::PVP_PANEL, On(this, &Self::OnClickButtonPvP));
    MenuButtons::Bind(dungeon.go, UI_PANEL::DUNGEON_PANEL);
    MenuButtons::Bind(guild.go, UI_PANEL::GUILD_PANEL, [] {
        if (MenuButtons::CheckNickname()) Enter(UI_PANEL::GUILD_PANEL);
    });
}

void OpenMenuPanelContentsGroup::UpdateUI() {
    mine.SetData(Table::ConstInt("Mine_EnterForReqLv"), CountOf(User().MineTicket()));
    cave.SetData(Table::ConstInt("Cave_EnterForReqLv"), CountOf(User().CaveTicket()));
    kingdom.SetData(Table::ConstInt("KingdomOpenLevel"), std::nullopt);
    pvp.SetData(Table::ConstInt("PvP_StartLevel"), CountOf(User().PvPTicket()));
    dungeon.SetData(0, CountOf(User().DungeonTicket()));
    guild.SetData(0, std::nullopt);
}

int OpenMenuPanelContentsGroup::ShownPlaces() const {
    return static_cast<int>(
        std::ranges::count_if(GetNode()->ChildrenView(), [](auto& tile) { return tile->IsActive(); }));
}

bool OpenMenuPanelContentsGroup::UpdatePvPDot() {
    const auto& tickets = User().PvPTicket();
    const bool on = pvp.go->IsActive() && !pvp.IsLocked() && tickets && tickets->Count() > 0 && tickets->Remain() == 0;
    pvp.notiObj->SetActive(on);
    return on;
}

void OpenMenuPanelContentsGroup::OnClickButtonMine() {
    if (mine.IsLocked() || !MenuButtons::CheckNickname()) return;
    Fetch<MineWaveGet>([](const MineWaveGet::Ack& ack) {
        User().MineDefenceInfo = ack.data;
        User().MineDefenceLifeCount = ack.life;
        User().MineDefenceRevivalCount = ack.revival;
        Global::UI::Panel().ShowPanel(UI_PANEL::MINE_DEFENCE_SETTING_PANEL, {ack.rankingReward});
    });
}

void OpenMenuPanelContentsGroup::OnClickButtonCave() {
    if (cave.IsLocked() || !MenuButtons::CheckNickname()) return;
    Fetch<CaveGetData>([](const CaveGetData::Ack& ack) {
        User().CaveInfo = ack.caveInfo;
        User().SetCaveRecord(ack.record);
        Global::UI::Panel().ShowPanel(UI_PANEL::CAVE_SETTING_PANEL, {ack.caveBanCharacter, ack.rankingReward});
    });
}

void OpenMenuPanelContentsGroup::OnClickButtonPvP() {
    if (pvp.IsLocked()) return;
    const auto req = Make<OptionSet::Req>();
    req->option = User().Option();
    ApiTrans::Inst().Push(req);
    Enter(UI_PANEL::PVP_PANEL);
}

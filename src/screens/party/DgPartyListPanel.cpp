/*
 * Sets up the general party popup for the current dungeon: its members, size and tip go into the
 * terms, and the confirmed party comes back through `onConfirm`.
 */
#include "screens/party/DgPartyListPanel.h"

#include "model/user/User.h"
#include "net/records/Dungeon.h"
#include "tables/Tables.h"
#include "tables/lookups/Dungeon.h"
#include "tables/rows/CDungeonData.h"

DESCRIBE(DgPartyListPanel) {}

void DgPartyListPanel::Init(UI_PANEL id, const Args&) {
    const Ref<App::Net::Dungeon> dungeon = Global::Data::User().GetDungeon(Global::Data::User().CurrentDungeon);
    UIData terms;
    terms.members = dungeon->Joins();
    terms.size = Table::ConstInt("Char_Slot_Dungeon");
    terms.showsHelper = true;
    terms.tip = Table::GenData().Dungeon.Get(dungeon->Index(), dungeon->NowLevel()).DungeonTip();
    // Keeps the dungeon found at opening, even if CurrentDungeon changes meanwhile. It receives
    // the party before the stage is told, and without a stage nothing more happens.
    terms.onConfirm = [dungeon](const std::vector<int>& party) {
        dungeon->_j = party;
        const Ref<Node> host = Node::FindAnywhere("Game");
        if (const auto stage = host ? host->Get<PartyStage>() : nullptr) stage->CreateCharacter();
    };
    PartyListPanel::Init(id, {terms});
}

bool DgPartyListPanel::ActionAndroidBackButton() {
    EndPanel();
    return true;
}

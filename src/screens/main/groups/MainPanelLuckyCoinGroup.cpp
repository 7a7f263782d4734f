/*
 * Shows the lucky coins of the current map and opens their panel. The number of slots is counted
 * from the tables once and kept with the user, while the coins' states are read from the user's
 * record at each refresh and each click. SetData has to be called again after the record changes,
 * since nothing here watches it.
 */
#include "screens/main/groups/MainPanelLuckyCoinGroup.h"

#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "net/records/LuckyCoin.h"
#include "tables/Tables.h"
#include "tables/rows/CLuckyCoin.h"
#include "tables/rows/CMapData.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/EventScreens.h"

DESCRIBE(MainPanelLuckyCoinGroup) {
    FIELD(coinItems, button, buttonReady);
    CLICK(button, OnClickButton);
    CLICK(buttonReady, OnClickButton);
}

DESCRIBE_RECORD(MainPanelLuckyCoinGroup::CoinItem) {
    FIELD(go, iconCoin);
}

namespace {

using App::Enum::LuckyCoinState;

int CountSlots() {
    const int kind = Table::Reader().MapData[Global::Data::User().CurrentPlayingMapId()].ContentsType();
    int count = 0;
    // Each row of the map's own contents type adds one; the table's constant caps the sum.
    for (const auto [id, row] : Table::Reader().LuckyCoin) count += row.ContentsType() == kind;
    return std::min(count, Table::ConstInt("LuckyMaxCoinsInBattle"));
}

std::vector<LuckyCoinState> Coins() {
    std::vector<LuckyCoinState> states;
    // Without a record the list is empty, and the slots then show as inactive.
    if (const auto record = Global::Data::User().GetLuckyCoin())
        for (const int coin : record->coins) states.push_back(static_cast<LuckyCoinState>(coin));
    return states;
}

}  // namespace

void MainPanelLuckyCoinGroup::CoinItem::SetData(LuckyCoinState state) const {
    // Any other state keeps the sprite that is already there.
    if (state == LuckyCoinState::Inactive) iconCoin->SetSpriteName("icon_luckycoin_05");
    if (state == LuckyCoinState::active) iconCoin->SetSpriteName("icon_luckycoin_04");
    if (state == LuckyCoinState::used) iconCoin->SetSpriteName("icon_luckycoin_03");
}

void MainPanelLuckyCoinGroup::Init() {
    auto& user = Global::Data::User();
    // A negative number means not counted yet. Later calls keep the stored one, even on another
    // map, until it is negative again.
    if (user.CurrentLuckyCoinSlotNums < 0) user.SetLuckyCoinSlotNums(CountSlots());
    SetData();
}

void MainPanelLuckyCoinGroup::SetData() {
    const auto& user = Global::Data::User();
    const bool unlocked = user.Reborn()->count >= Table::Const("LuckyReqRebornCount");
    GetNode()->SetActive(unlocked);
    // Hidden first; a single active coin below brings it back.
    buttonReady->SetActive(false);
    if (!unlocked) return;

    const std::vector<LuckyCoinState> coins = Coins();
    for (int i = 0; i < std::ssize(coinItems); ++i) {
        // With 3 slots and 2 recorded coins, the first two items show their states, the third
        // shows as inactive and the rest are hidden.
        coinItems[i].SetActive(i < user.CurrentLuckyCoinSlotNums);
        if (!coinItems[i].IsActive()) continue;
        const LuckyCoinState state = i < std::ssize(coins) ? coins[i] : LuckyCoinState::Inactive;
        coinItems[i].SetData(state);
        if (state == LuckyCoinState::active) buttonReady->SetActive(true);
    }
}

void MainPanelLuckyCoinGroup::OnClickButton() {
    // Without a visible slot there is nothing to open.
    if (std::ranges::none_of(coinItems, &CoinItem::IsActive)) return;
    // Any active coin opens the panel for a toss. The record is read afresh, so the choice does
    // not hang on what was last drawn.
    const bool ready = std::ranges::count(Coins(), LuckyCoinState::active) > 0;
    Global::UI::Panel().ShowPanel(App::UI::LuckyCoinOpening{.isToss = ready});
}

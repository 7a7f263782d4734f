/*
 * Shows the inventory window and sends the requests to open or change boxes. A tab makes one of
 * three containers visible, and Refresh fills that one, so the other pages are drawn when they are
 * turned to. Answers from the server go into the model first, then the dots are updated, and then
 * Rest redraws the window and holds off further requests for a moment. The answers may arrive
 * after the window is gone, so they reach it through a lease.
 */
#include "screens/menu/OpenMenuPanelInventoryGroup.h"

#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Touch.h"
#include "model/user/Takings.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/connection/RunningEvents.h"
#include "net/operations/Progress.h"
#include "net/operations/Shops.h"
#include "net/records/EventMap.h"
#include "screens/menu/Boxes.h"
#include "screens/menu/OpenMenuInventoryRows.h"
#include "screens/rewards/RewardTotals.h"
#include "tables/rows/CChangeableBox.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/RewardNames.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/widgets/Rows.h"

DESCRIBE(OpenMenuPanelInventoryGroup) {
    FIELD(itemPref, lockedItemPref, walletItemPref, buttonClose, tabGrid, tabs, scrollView, itemTable, lockedTable,
          walletGrid, labelEmpty);
    CLICK(buttonClose, Close);
}

namespace {

using App::Enum::ASSET;
using App::Enum::REWARD_TYPE;
using App::Enum::UI_PANEL;
using App::Net::OpenBox;
using App::Net::RewardList;
using Global::Data::User;
using enum App::Enum::UI_TAB_TYPE;

// Assets that the wallet always shows; the other kinds once the player has some.
constexpr ASSET EVERYDAY[] = {ASSET::GOLD, ASSET::KARMA, ASSET::DIAMOND, ASSET::FREE_DIAMOND, ASSET::STONE};

// Most assets are called what the reward of their name is called.
std::string NameOf(ASSET asset) {
    if (asset == ASSET::KARMA) return Util::UIText("UI_ETC_010");
    if (asset == ASSET::FREE_DIAMOND) return Util::UIText("UI_WALLET_FREE_DIAMONDS");
    // Looks for the reward whose enum name equals the asset's. The search ends at CAVE_STONE, so a
    // reward type added behind it is not found. Without a match the name is empty, and ShowWallet
    // leaves such an asset out unless it is an everyday one or the event's coin.
    for (int id = 1; id <= static_cast<int>(REWARD_TYPE::CAVE_STONE); ++id)
        if (const auto type = static_cast<REWARD_TYPE>(id); EnumName(type) == EnumName(asset))
            return Util::GetRewardNameUIText(type);
    return {};
}

// Picks the page to open with: normal boxes before pet boxes before sealed ones. With no normal
// boxes and 2 of the pet kind it is the pet page. The wallet is not a candidate, and with nothing
// held the normal page opens empty.
Tabs::Type FirstFilledPage() {
    constexpr std::pair<Boxes::Kind, Tabs::Type> PAGES[] = {{Boxes::Kind::NORMAL, TAB_INVENTORY_NORMAL},
                                                            {Boxes::Kind::PET, TAB_INVENTORY_PET},
                                                            {Boxes::Kind::LOCKED, TAB_INVENTORY_LOCKED_BOX}};
    for (const auto& [kind, page] : PAGES)
        if (Boxes::Count(kind) > 0) return page;
    return TAB_INVENTORY_NORMAL;
}

void RefreshDots() {
    if (auto* menu = Global::UI::Panel().As<App::UI::IOpenMenuPanel>(UI_PANEL::OPEN_MENU_PANEL))
        menu->UpdateNotifiedWeaponGet();
}

}  // namespace

void OpenMenuPanelInventoryGroup::OnCreate() {
    // The normal and the pet page share one table, so the table alone does not tell which is open;
    // ShowBoxes and the empty text ask pages.Now() for that.
    pages.Bind(tabs,
               {{TAB_INVENTORY_NORMAL, {itemTable}},
                {TAB_INVENTORY_PET, {itemTable}},
                {TAB_WALLET, {walletGrid}},
                {TAB_INVENTORY_LOCKED_BOX, {lockedTable}}},
               On(this, &Self::OnTab));
}

void OpenMenuPanelInventoryGroup::Open() {
    // The node has to be active before a page is opened, since Refresh returns early while the
    // window is closed.
    GetNode()->SetActive(true);
    pages.Open(FirstFilledPage());
}

void OpenMenuPanelInventoryGroup::OnTab() {
    // The new rows come first, so that the scroll position is reset for the content of the new
    // page.
    Refresh();
    scrollView->ResetPosition();
    if (pages.Now() == TAB_WALLET) AskFreeDiamonds();
}

void OpenMenuPanelInventoryGroup::Refresh() {
    if (!IsOpen()) return;
    // Each of the three methods fills its container and returns the number of rows, which decides
    // whether the text for an empty page appears.
    const int shown = itemTable->IsActive() ? ShowBoxes() : walletGrid->IsActive() ? ShowWallet() : ShowLockedBoxes();
    labelEmpty->SetKey(pages.Now() == TAB_INVENTORY_PET ? "UI_BOXES_NO_EGGS" : "UI_BOXES_EMPTY");
    labelEmpty->GetNode()->SetActive(shown == 0);
    pages.At(TAB_INVENTORY_NORMAL)->SetAlarm(Boxes::Count(Boxes::Kind::NORMAL) > 0);
    pages.At(TAB_INVENTORY_PET)->SetAlarm(Boxes::Count(Boxes::Kind::PET) > 0);
    pages.At(TAB_INVENTORY_LOCKED_BOX)->SetAlarm(Boxes::CanUnseal());
}

int OpenMenuPanelInventoryGroup::ShowBoxes() {
    const std::vector<int> ids = Boxes::Held(pages.Now() == TAB_INVENTORY_PET ? Boxes::Kind::PET : Boxes::Kind::NORMAL);
    const auto rows = Rows<OpenMenuInventoryItem>(itemTable, itemPref, ids.size());
    for (size_t i = 0; i < ids.size(); ++i) rows[i]->SetData(ids[i]);
    return std::ssize(ids);
}

int OpenMenuPanelInventoryGroup::ShowLockedBoxes() {
    std::vector<TBL::Data::CChangeableBox> changes;
    // Lists the possible changes, not the boxes held: each row of the table whose source is a
    // sealed box gets an entry. The returned count is therefore 0 only when the table has no such
    // row.
    for (const auto [index, row] : Table::Reader().ChangeableBox)
        if (Boxes::KindOf(row.BoxDefault()) == Boxes::Kind::LOCKED) changes.push_back(row);
    const auto rows = Rows<OpenMenuInventoryLockedItem>(lockedTable, lockedItemPref, changes.size());
    for (size_t i = 0; i < changes.size(); ++i) rows[i]->SetData(changes[i]);
    return std::ssize(changes);
}

int OpenMenuPanelInventoryGroup::ShowWallet() {
    // Keyed by asset, so one that is both everyday and owned, such as gold, gets a single row.
    OrderedMap<ASSET, std::string> names;
    for (const ASSET asset : EVERYDAY) names.Set(asset, NameOf(asset));
    for (const auto& [asset, balance] : User().Assets())
        if (balance->Value() > 0 && !NameOf(asset).empty()) names.Set(asset, NameOf(asset));
    if (const Ref<App::Net::EventMap> events = Global::Events()) {
        const int coin = events->GetStoreOptTypeEvent(App::Enum::SHOP_EVENT::EVENT_SHOP_OPEN);
        // While the event's shop is open its coin is listed even at a balance of 0, unlike the
        // other assets that are not everyday ones.
        if (coin != App::Net::EventMap::None)
            names.Set(static_cast<ASSET>(coin), Util::GetEventCoinNameUIText(coin).value_or(""));
    }

    const auto rows = Rows<OpenMenuWalletItem>(walletGrid, walletItemPref, names.Size());
    auto row = rows.begin();
    for (const auto& [asset, name] : names) {
        // Free diamonds borrow the picture of diamonds; the name and the balance remain their own.
        const ASSET pictured = asset == ASSET::FREE_DIAMOND ? ASSET::DIAMOND : asset;
        (*row++)->SetData(Util::GetAssetTypeIconName(pictured), name, User().Assets()[asset]->Value());
    }
    return std::ssize(rows);
}

// The model keeps only the sum of both kinds up to date.
void OpenMenuPanelInventoryGroup::AskFreeDiamonds() {
    const auto req = Make<App::Net::AssetGet::Req>();
    req->idx = static_cast<int>(ASSET::FREE_DIAMOND);
    const auto take = [](const App::Net::AssetGet::Ack& ack) {
        User().Assets()[ASSET::FREE_DIAMOND]->SetCost(ack.asset->value);
    };
    Ask<App::Net::AssetGet>(req, take, App::Net::SILENTLY, {.mayGetLost = true});
}

void OpenMenuPanelInventoryGroup::OpenBoxes(int boxId, int count) {
    if (count < 1 || IsResting()) return;
    // The box id is copied and the window is leased, because both are used when the answer
    // arrives. Taking the boxes and updating the dots do not depend on the window, so they happen
    // even if it is gone.
    const auto take = [boxId, self = Lease(this)](const OpenBox::Ack& ack) {
        // Opening many boxes at once can yield the same reward several times; the sum is passed on
        // as a single list.
        const std::vector<RewardList> found = {RewardTotals::Sum(App::Data::TakeBoxes(boxId, ack))};
        RefreshDots();
        if (self) self->Rest();
        Global::UI::Panel().ShowPanel(App::UI::RewardsOpening{.rewards = found});
    };
    Ask<OpenBox>(Make<OpenBox::Req>(boxId, count), take, {.covered = true});
}

void OpenMenuPanelInventoryGroup::ChangeBox(int index, int count) {
    if (IsResting()) return;
    const auto request = Make<App::Net::ChangeBox::Req>();
    request->changebleBoxTableIndex = index;
    request->count = count;
    const auto take = [index, self = Lease(this)](const App::Net::ChangeBox::Ack& ack) {
        App::Data::TakeChangedBoxes(index, ack);
        GameOption::PlayEffect(Audio::Clip("Sound/box_open"));
        Touch::Rest();
        RefreshDots();
        // The model and the dots are up to date by now; what follows needs the window.
        if (!self) return;
        // Has to come before the effect, since it redraws the rows and may assign them anew. The
        // loop then finds the row by its table index and not by its former place.
        self->Rest();
        for (const auto& row : self->lockedTable->GetAllBelow<OpenMenuInventoryLockedItem>(Node::SHOWN_ONLY))
            if (row->Index() == index) row->PlayChanged();
    };
    Ask<App::Net::ChangeBox>(request, take, {.covered = true});
}

bool OpenMenuPanelInventoryGroup::IsResting() const {
    return Time::Game() < restsUntil;
}

void OpenMenuPanelInventoryGroup::Rest() {
    // With a latency of 0.5 and a game time of 10 the rest lasts until 10.5; IsResting is false
    // again at exactly 10.5.
    restsUntil = Time::Game() + Table::Const("BoxOpen_Latency");
    Refresh();
    // A kind that is used up loses its row, so the list may have become shorter than the place it
    // was scrolled to.
    scrollView->RestrictWithinBounds(false);
}

/*
 * Lets the player pick a map and then a party for it. A tap on a card checks lock and fuel, opens
 * the card's window, and at its end shows the party page; going back runs the window in reverse.
 * Where a return was reserved, Init skips the choice and sends the party off by itself. The flags
 * isShowNextStep and scheduledMapId keep taps out while either is under way, and `index` remembers
 * the card for the title and the way back.
 */
#include "screens/map/MapSelectionPanel.h"

#include "core/enums/REWARD_TYPE.h"
#include "core/links/Refusal.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/rules/MapRules.h"
#include "model/user/User.h"
#include "screens/mail/MailEntry.h"
#include "screens/map/MapEntry.h"
#include "screens/map/MapItem.h"
#include "screens/map/MapSelectionAnimation.h"
#include "screens/map/MapSelectionPartyEditGroup.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/helpers/StartStage.h"
#include "ui/helpers/TallPlace.h"
#include "ui/panels/Panel.h"

DESCRIBE(MapSelectionPanel) {
    FIELD(partyEditGroup, mapSelectionGroup, mapButtons, anims, mapItems, buttonBuyTicket, buttonBuyGem, buttonBuyFood,
          buttonMail, labelTitle, labelInfo, labelTicket);
    METHOD(SetAnimationComplete, ToggleUseDragonFood, ShowFuel);
    CLICK(mapButtons, OnClickMapButton);
    CLICK(buttonBuyTicket, OnClickButtonBuyMapTicket);
    CLICK(buttonBuyGem, OnClickButtonBuyGem);
    CLICK(buttonBuyFood, OnClickButtonBuyFood);
}

namespace {

using App::Enum::ASSET;
using App::Enum::SHOP_PANEL_TYPE;

// Positions in the list of cards, not map ids.
constexpr size_t STORY_CARD = 0, LAST_CARD = 3;

// In a tall window the map lies upright: the road below, the far places above it.
void StandUpright(const Node& panel, const Node& places, const std::vector<Ref<Node>>& buttons) {
    // The order must be that of mapButtons, since the loop pairs each place with the button of the
    // same position.
    constexpr std::array<std::pair<const char*, Vec2>, 4> PLACES = {
        {{"Road", {40, -600}}, {"Moon", {-190, -110}}, {"Star", {150, 330}}, {"Ice", {-210, 720}}}};
    constexpr float SCALE = 1.4f;
    TallPlace::Give(panel.FindChild("texture"), {}, 1, "places/worldmap_tall");
    for (size_t i = 0; i < PLACES.size(); ++i) {
        const auto [name, at] = PLACES[i];
        TallPlace::Give(places.FindChild(name), at, SCALE);
        TallPlace::Give(buttons[i], at - Vec2(0, 40), SCALE);
    }
}

}  // namespace

void MapSelectionPanel::OnCreate() {
    StandUpright(OwnNode(), *mapSelectionGroup, mapButtons);
    Util::Clicks(buttonMail).Add(this, [] { OpenMailBox(); });  // where a purchase lies
}

void MapSelectionPanel::Init(UI_PANEL id, const Args& arguments) {
    BasePanel::Init(id, arguments);
    App::Data::User& user = Global::Data::User();
    user.MapStartStage = 0;
    isShowNextStep = false;
    scheduledMapId = -1;
    dragonFood = 0;
    mapSelectionGroup->SetActive(false);
    partyEditGroup->GetNode()->SetActive(false);

    mapDataList.clear();
    for (const auto [mapId, row] : Table::Reader().MapData) mapDataList.push_back(row);
    // Card, button, animation and row share one position, so the order of the table rows decides
    // which map a card shows.
    for (size_t i = 0; i < std::min(mapDataList.size(), mapItems.size()); ++i) mapItems[i]->SetData(mapDataList[i]);
    // Comes after SetData, because it shows the card's lock or its info by what SetData found.
    for (const auto& animation : anims) animation->Init();
    OnChangeAsset();
    CallRepeating("ShowFuel", 1, 1);
    SetTitle();

    const App::Data::ReturnReservation reservation = user.GetReturnReservation();
    // Without a reservation both groups stay hidden until StartPanel is called.
    if (!reservation.isReturnReservation) return;
    StartPanel();
    scheduledMapId = reservation.targetMapId;
    dragonFood = reservation.dragonFood;
    // Taken out of the account before the start, so that opening the panel again doesn't repeat
    // it. The map and the food have been copied by now.
    user.CancelReturnReservation();
    StartScheduledMap();
}

void MapSelectionPanel::StartPanel() {
    mapSelectionGroup->SetActive(true);
    partyEditGroup->GetNode()->SetActive(false);
}

void MapSelectionPanel::StartScheduledMap() {
    if (scheduledMapId < 0) return;
    // A reserved id below the story map's counts as the story map.
    const TBL::Data::CMapData row = Table::Reader().MapData[std::max(scheduledMapId, App::Enum::STORY_MAP)];
    const bool isOpen = App::Data::MapRules::IsOpen(*Global::Data::User().data, row) && MapEntry::CanPay(row);
    // A map that is still locked or costs more fuel than there is gives way to the story map, so
    // the automatic start has somewhere to go.
    scheduledMapId = isOpen ? row.MapID() : App::Enum::STORY_MAP;
    const std::vector<int>* party = Global::Data::User().GetSlots(scheduledMapId);
    // Without saved slots an empty party is sent. The food counts only if it was chosen and the
    // map allows a later start stage. Until a refusal sets it to -1, scheduledMapId keeps the
    // cards from answering.
    MapEntry::Send(scheduledMapId, party ? *party : std::vector<int>(),
                   dragonFood > 0 && GameStatUtil::CanUseStartStage(scheduledMapId),
                   Action(this, [this] { scheduledMapId = -1; }));  // the player chooses
}

bool MapSelectionPanel::IsEditingParty() const {
    return partyEditGroup->GetNode()->IsActiveInHierarchy();
}

void MapSelectionPanel::SetTitle() {
    // The page itself is the state, so callers switch the party group first and set the title
    // afterwards.
    if (IsEditingParty())
        labelTitle->SetText(Text::Format(Util::UIText("UI_MAP_SELECTION_UI_03"), mapDataList[index].Name()));
    else
        labelTitle->SetKey("UI_MAP_SELECTION_UI_01");
    labelInfo->SetKey(IsEditingParty() ? "UI_MAP_SELECTION_UI_04" : "UI_MAP_SELECTION_UI_02");
}

void MapSelectionPanel::OnClickMapButton(const Ref<Node>& go) {
    if (IsEditingParty() || isShowNextStep || scheduledMapId >= 0) return;
    const size_t card = std::ranges::find(mapButtons, go) - mapButtons.begin();
    // A button that isn't found gets the position after the last one. A window still closing has
    // to finish before its card opens again.
    if (card >= mapDataList.size() || anims[card]->IsPlaying()) return;
    if (!mapItems[card]->IsUnlocked()) return mapItems[card]->ShowLock();
    index = card;

    // The story card is let through without a look at the fuel. Lacking it, the last card offers
    // tickets for sale, while the others just refuse.
    if (card != STORY_CARD && !MapEntry::CanPay(mapDataList[card])) {
        if (card == LAST_CARD) return OnClickButtonBuyMapTicket();
        return Core::Refuse(Util::UIText("UI_ETC_304"));
    }
    // Food chosen for another map must not carry over to this one.
    if (card == LAST_CARD) dragonFood = 0;
    isShowNextStep = true;
    anims[card]->Play(true, On(this, &MapSelectionPanel::OnCompleteAnimation));
}

void MapSelectionPanel::OnCompleteAnimation() {
    // Init clears the flag, and an opening called off that way must not bring up the party page.
    if (!isShowNextStep) return;
    partyEditGroup->GetNode()->SetActive(true);
    // The story card hands over an empty row, which turns into map id 0 below.
    const TBL::Data::CMapData row = index == STORY_CARD ? TBL::Data::CMapData() : mapDataList[index];
    partyEditGroup->Init(row ? row.MapID() : 0, row, On(this, &MapSelectionPanel::BackToMapSelection));
    SetTitle();
}

void MapSelectionPanel::BackToMapSelection() {
    // Safe to call from the party page as well as from the clean-up panel, as it does nothing once
    // the map is back.
    if (!IsEditingParty()) return;
    isShowNextStep = false;
    anims[index]->Play(false, nullptr);
    partyEditGroup->GetNode()->SetActive(false);
    SetTitle();
}

bool MapSelectionPanel::ActionAndroidBackButton() {
    if (!IsEditingParty()) return false;
    // Handed to the party page, which gets back here through the callback given to its Init.
    partyEditGroup->Back();
    return true;
}

void MapSelectionPanel::SetUseDragonFood(bool use) {
    // Holds the food's asset id or 0, and StartScheduledMap asks only whether it is above 0.
    dragonFood = use ? static_cast<int>(ASSET::DRAGON_FOOD_1) : 0;
}

void MapSelectionPanel::UpdateAsset(ASSET type) {
    BasePanel::UpdateAsset(type);
    if (type == ASSET::MAP_TICKET) ShowFuel();
    // The party page shows the food too, but needs the news only while it is open.
    if (type == ASSET::DRAGON_FOOD_1 && IsEditingParty()) partyEditGroup->SetUseDragonInfo();
}

void MapSelectionPanel::ShowFuel() {
    labelTicket->SetText(MapEntry::Fuel());
}

void MapSelectionPanel::MapSelectionRefresh(bool isRefreshData) {
    UpdateAsset(ASSET::MAP_TICKET);
    // The ticket label is renewed either way; the party page only on request and while it is open.
    if (isRefreshData && IsEditingParty()) partyEditGroup->SetData();
}

void MapSelectionPanel::OnChangeAsset() {
    UpdateAsset(ASSET::MAP_TICKET);
    // The clean-up panel may lie open above this one with its own ticket count, so a purchase has
    // to reach it too.
    if (auto* cleanUp = Global::UI::Panel().As<MapCleanUpScreen>(UI_PANEL::MAP_CLEAN_UP_PANEL)) cleanUp->RefreshData();
}

void MapSelectionPanel::OnClickButtonBuyMapTicket() {
    Global::UI::Panel().SellTickets(App::Enum::REWARD_TYPE::MAP_TICKET, On(this, &Self::OnChangeAsset));
}

void MapSelectionPanel::OnClickButtonBuyGem() {
    OpenShop(SHOP_PANEL_TYPE::CASH);
}

void MapSelectionPanel::OnClickButtonBuyFood() {
    OpenShop(SHOP_PANEL_TYPE::PACKAGE);
}

void MapSelectionPanel::OpenShop(SHOP_PANEL_TYPE page) {
    App::UI::Panel& panels = Global::UI::Panel();
    const Action comeBack(this, [this] {
        // Undoes the hiding below, then catches up with what the shop may have changed.
        GetNode()->SetActive(true);
        MapSelectionRefresh(true);
    });
    panels.GoToShop({.tab = page, .onClose = comeBack});
    // Hides only behind a shop that really opened. Otherwise nothing would close later, and the
    // panel would stay hidden.
    if (panels.IsOpen(UI_PANEL::SHOP_PANEL)) GetNode()->SetActive(false);
}

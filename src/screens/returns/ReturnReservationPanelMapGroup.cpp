/*
 * Fills the map cards from the map table and keeps one of them in focus as the place where play
 * goes on. Init renews names, locks and costs, then focuses the earlier choice if it is still
 * open. Taps and Choose both pass through OnSelected, which turns down locked cards and reports a
 * change through onChosen; Init sets the focus directly and reports nothing. Cards, buttons and
 * table rows are matched by position, so their order must agree.
 */
#include "screens/returns/ReturnReservationPanelMapGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/TableLayout.h"
#include "model/rules/MapRules.h"
#include "model/user/User.h"
#include "screens/map/MapEntry.h"
#include "screens/returns/ReturnTerms.h"
#include "tables/rows/CMapData.h"
#include "tables/texts/UIText.h"

DESCRIBE_RECORD(ReturnReservationPanelMapGroup::MapItem) {
    FIELD(go, lockedObj, checkMarkerObj, playerMarkerObj, mapImage, labelName);
    // A layout may leave these out, but one with costObj needs labelCost too, since SetData tests
    // only the first.
    OPTIONAL_FIELD(labelCondition, table, costObj, labelCost);
}

DESCRIBE(ReturnReservationPanelMapGroup) {
    FIELD(mapItems, buttons);
    CLICK(buttons, OnClickButton);
}

namespace {

constexpr int LOSING_FOCUS = 1, GAINING_FOCUS = 2;  // tween groups
constexpr Color FOCUSED_NAME{1, 166 / 255.f, 21 / 255.f, 1}, PLAIN_NAME{1, 1, 1, 1};
const Color LACKING = Color::Bytes(255, 128, 118);

// What still bars the way to that map; empty when the party may be sent there.
std::string ConditionOf(const TBL::Data::CMapData& row) {
    const App::Data::User& user = Global::Data::User();
    // The first bar found is the one shown: a party at level 42 reads about a required level 50
    // even if the map is closed for another reason as well.
    if (user.PartyLv() < row.ReqPartyLv())
        return Text::Format(Util::UIText("UI_PARTY_LV_NEED_TEXT"), ReturnTerms::Grouped(row.ReqPartyLv()));
    if (!App::Data::MapRules::IsOpen(*user.data, row))
        return Text::Format(Util::UIText("UI_MAP_SELECTION_DESC_TEXT_02"),
                            Table::Reader().MapData[row.ReqRebornMap()].Name(), row.ReqRebornCount());
    return row.Reservable() == 0 ? Util::UIText("UI_AREA_RESERVATION_NO_TEXT") : "";
}

}  // namespace

void ReturnReservationPanelMapGroup::MapItem::SetData(const TBL::Data::CMapData& row, int curMapId) {
    mapId = row.MapID();
    labelName->SetText(row.Name());

    const std::string condition = ConditionOf(row);
    isLocked = !condition.empty();
    lockedObj->SetActive(isLocked);
    playerMarkerObj->SetActive(!isLocked && mapId == curMapId);
    // isFocused still holds the state from before this refresh; the Focus call at the end of Init
    // settles the marker.
    checkMarkerObj->SetActive(!isLocked && isFocused);
    if (labelCondition) {
        labelCondition->GetNode()->SetActive(isLocked);
        labelCondition->SetText(condition);
    }
    if (costObj) {
        costObj->SetActive(!isLocked && row.EnterCost() > 0);
        labelCost->SetText(Text::Of(row.EnterCost()));
        labelCost->tint = MapEntry::CanPay(row) ? PLAIN_NAME : LACKING;
    }
    // Comes last, after the condition and cost have been shown or hidden, so that the layout fits
    // what is visible.
    if (table) table->Reposition();
}

void ReturnReservationPanelMapGroup::MapItem::OnFocus(bool focused) {
    labelName->tint = focused ? FOCUSED_NAME : PLAIN_NAME;
    checkMarkerObj->SetActive(!isLocked && focused);
    // std::exchange stores the new state and yields the old one. A card that was and stays out of
    // focus plays nothing, while one already in focus plays its gaining tweens again, as on a new
    // opening with the same choice.
    if (!std::exchange(isFocused, focused) && !focused) return;
    for (const Ref<Tween>& tween : go->GetAllBelow<Tween>()) {
        // The opposite group is switched off so that it does not work against the tweens being
        // restarted.
        if (tween->group == (focused ? LOSING_FOCUS : GAINING_FOCUS)) tween->SetEnabled(false);
        if (tween->group == (focused ? GAINING_FOCUS : LOSING_FOCUS)) tween->Restart();
    }
}

void ReturnReservationPanelMapGroup::Init() {
    const int current = Global::Data::User().CurrentPlayingMapId();
    // 0 stands for no choice yet; later openings keep the last one.
    if (focusedMapId == 0) focusedMapId = current;

    // In place of a map that cannot be reserved, the story map is chosen.
    int chosen = 0;
    const auto& maps = Table::Reader().MapData;
    // The smaller count is the bound: with 6 rows and 4 cards, only the first 4 maps appear.
    for (int i = 0; i < std::min<int>(maps.Count(), std::ssize(mapItems)); ++i) {
        mapItems[i].SetData(maps.ValueAt(i), current);
        if (mapItems[i].MapId() == focusedMapId && !mapItems[i].IsLocked()) chosen = i;
    }
    Focus(chosen);
}

void ReturnReservationPanelMapGroup::OnClickButton(const Ref<Node>& button) {
    OnSelected(static_cast<int>(std::ranges::find(buttons, button) - buttons.begin()));
}

void ReturnReservationPanelMapGroup::OnSelected(int index) {
    if (index == focusedItemIndex || mapItems.at(index).IsLocked()) return;
    // The focus moves before the report because the panel's handler reads FocusedMapId.
    Focus(index);
    onChosen();
}

void ReturnReservationPanelMapGroup::Choose(int mapId) {
    // Cards know their ids only after Init. An id on no card gives an index past the end, and at()
    // in OnSelected throws.
    OnSelected(static_cast<int>(std::ranges::find(mapItems, mapId, &MapItem::mapId) - mapItems.begin()));
}

void ReturnReservationPanelMapGroup::Focus(int index) {
    focusedItemIndex = index;
    focusedMapId = mapItems.at(index).MapId();
    for (int i = 0; i < std::ssize(mapItems); ++i) mapItems[i].OnFocus(i == index);
}

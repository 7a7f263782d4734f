/*
 * Lists the dungeons that can be shown now, with the key count and the time until the next key.
 * ListedNow filters and sorts the table rows into nowItems, and the wrap widget calls
 * OnInitializeItem to fill a card from them by index. The rows must therefore stay as they are
 * until SetList gives the widget a new count. A repeating call keeps the key labels fresh.
 */
#include "screens/dungeon/DgPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "screens/dungeon/DgSelecterItem.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(DgPanel) {
    FIELD(dungeonListGroup, GOCloseBtn, GODgkeyBuyBtn, LBDgKeyCount, LBDgKeyTimer, wrap);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(GODgkeyBuyBtn, ClickDgkeyBuyBtn);
    METHOD(SetTimeCounter);
}

namespace {

constexpr int ROWS = 6;

std::vector<TBL::Data::CDungeonData> ListedNow() {
    std::vector<TBL::Data::CDungeonData> rows;
    for (const auto [id, row] : Table::Reader().DungeonData)
        if (DgSelecterItem::IsListed(row)) rows.push_back(row);
    // Stable, so rows with the same Sorting keep the order of the table.
    std::ranges::stable_sort(rows, {}, &TBL::Data::CDungeonData::Sorting);
    return rows;
}

}  // namespace

void DgPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // OpenDungeonPartyPanel hides this group, so it is shown again at each Init.
    dungeonListGroup->SetActive(true);
    CallRepeating("SetTimeCounter", 0.5f, 0.5f);
    SetData();
}

void DgPanel::SetData() {
    SetList();
    SetTimeCounter();
}

void DgPanel::SetList() {
    nowItems = ListedNow();
    // The cards of many dungeons stand closer, so that the one without room is seen at the edge.
    constexpr float ROOMY = 314, CLOSE = 299;
    // Four cards need 4 * 314 = 1256. In a group 1200 wide that is too much, so they take 299
    // each, 1196 in all.
    const bool areMore = ROOMY * static_cast<float>(nowItems.size()) > dungeonListGroup->size.x;
    wrap->cellWidth = areMore ? CLOSE : ROOMY;
    wrap->Show<DgSelecterItem>(Template::Find("UI/Dungeon/DgSelecterItem"), ROWS, static_cast<int>(nowItems.size()),
                               On(this, &DgPanel::OnInitializeItem));

    // A few cards stand in the middle, and there is nothing to scroll.
    const float length = wrap->cellWidth * static_cast<float>(nowItems.size());
    // The left edge of the first card in the group's own coordinates: half a card left of the wrap
    // node.
    const float first = dungeonListGroup->ToLocal(wrap->GetNode()->WorldPosition()).x - wrap->cellWidth / 2;
    const bool isShort = length < dungeonListGroup->size.x;
    // Moves the middle of a short row to where the group's zero was. With the first edge at -600
    // and two cards, 628 long, the shift is 600 - 314 = 286. It never goes below 0, and a long row
    // stays at 0.
    dungeonListGroup->SetLocalPosition({isShort ? std::max(-first - length / 2, 0.0f) : 0, 0});
}

void DgPanel::OnInitializeItem(DgSelecterItem& item, int index) {
    item.Init(nowItems[index]);
}

void DgPanel::SetTimeCounter() {
    const auto& keys = Global::UI::Data().Dungeon();
    const int remain = keys.TicketRemain();
    // With less than a second to wait, a fixed coloured text takes the place of the time.
    LBDgKeyTimer->SetText(remain < 1 ? Text::Format("[FFC300FF]  {0}[-]", Util::UIText("UI_ETC_067"))
                                     : Util::ConvertSecToTimeString(remain, Util::HOURS_MINUTES_SECONDS) + " " +
                                           Util::UIText("UI_Dungeon_002"));
    LBDgKeyCount->SetText(Text::Format("{0}/{1}", keys.ticket(), Table::Const("Dungeon_Ticket_Max")));
}

void DgPanel::ClickDgkeyBuyBtn() {
    // The sale gets the same refresh as its callback, so the labels need not wait for the next
    // half second.
    Global::UI::Panel().SellTickets(App::Enum::REWARD_TYPE::DUNGEON_TICKET, On(this, &DgPanel::SetTimeCounter));
}

void DgPanel::OpenDungeonPartyPanel() {
    dungeonListGroup->SetActive(false);
    Global::UI::Panel().LoadScene("DungeonJoin", false);
}

void DgPanel::ClickCloseBtn(const Ref<Node>& go) {
    TSBasePanel::ClickCloseBtn(go);
    Global::UI::Panel().NotifyUI(App::Enum::UI_NOTIFY::DUNGOUN_TICKET);
}

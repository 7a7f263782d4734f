/*
 * Fills one row of the dungeon list and handles its buttons. SetData starts the depth at the level
 * in the player's record and draws the whole row, while SetLevel redraws only what depends on
 * nowLevel, which the arrows then move. A running event or a run under way can open a row that the
 * weekday table would close. The chosen depth is handed to the reward panel or, on entering, to
 * the shared dungeon data.
 */
#include "screens/dungeon/DgSelecterItem.h"

#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/Dungeons.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "net/records/EventMap.h"
#include "screens/dungeon/DgPanel.h"
#include "screens/dungeon/DgRewardInfoPanel.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"
#include "ui/widgets/ZYUISoundPlay.h"

DESCRIBE(DgSelecterItem) {
    FIELD(LBLevelInfo, LBTitle, LBRewardTitle, LBDgInfoOpen, LBDgInfoOpenWeek, LBCoverOpenWeek, LBDgEnterInfo,
          SPInfoIcon, downBg, downSign, upBg, upSign, SPRewardIcon, GODownBtn, GOUpBtn, GOCoverGrp, GOEventIcon,
          GOEnterBtn);
    CLICK(SPRewardIcon, ClickInfoBtn);
    CLICK(GODownBtn, ClickLevelSwitch);
    CLICK(GOUpBtn, ClickLevelSwitch);
    CLICK(GOEnterBtn, ClickEnterClick);
}

using App::Enum::SHOP_EVENT;
using App::Enum::UI_PANEL;
using TBL::Data::CDungeonData;
using Util::UIText;

namespace {

constexpr int ANY_DUNGEON = 0;
constexpr Color BRIGHT = Color::Bytes(93, 128, 187), DARK = Color::Bytes(23, 35, 57);

// Null when the player has no record of this dungeon, so callers test it before use.
Ref<App::Net::Dungeon> RecordOf(const CDungeonData& row) {
    return Global::Data::User().Dungeons().GetOr(row.DungeonID());
}

bool HasRun(const CDungeonData& row) {
    const auto record = RecordOf(row);
    return record && App::Data::IsUnderWay(*record);
}

bool HasEvent(const CDungeonData& row) {
    const auto& events = Global::Events();
    // An event counts if it is set for this row or, under ANY_DUNGEON, for all of them at once.
    return events && (events->IsActiveEvent(SHOP_EVENT::DUNGEON, row.ID()) ||
                      events->IsActiveEvent(SHOP_EVENT::DUNGEON, ANY_DUNGEON));
}

std::string DaysOf(const CDungeonData& row) {
    std::vector<std::string> days;
    // The same index, from 0, picks the flag in the row and the name of the day. If all seven are
    // open, one text stands in for the whole list.
    for (int day = 0; day < row.OpendayLength(); ++day)
        if (row.Openday(day) == 1) days.push_back(UIText(Global::UI::Data().WeekText().at(day)));
    return days.size() == 7 ? UIText("UI_ETC_081") : Text::Join(days, ", ");
}

bool IsOpenToday(const CDungeonData& row) {
    const int today = Global::Utils().ToLocalTime().DayOfWeek();
    // The length test comes first so that a row with fewer days is never read past its end: with a
    // length of 5, days 5 and 6 count as closed.
    return HasEvent(row) || (today < row.OpendayLength() && row.Openday(today) == 1);
}

}  // namespace

bool DgSelecterItem::IsListed(const CDungeonData& row) {
    return row.Visible() != 0 || HasEvent(row) || HasRun(row);
}

void DgSelecterItem::Init(const CDungeonData& row) {
    item = row;
    SetData();
}

void DgSelecterItem::SetData() {
    const auto record = RecordOf(item);
    // SetLevel below reads nowLevel, so it has to be set first. Without a record the depth starts
    // at 1.
    nowLevel = record ? record->NowLevel() : 1;
    LBTitle->SetText(item.DungeonName());
    SPInfoIcon->SetSpriteName(item.DungeonThumbnail());
    LBRewardTitle->SetText(item.DungeonRewardText());
    SetOpenDays();
    SetLevel();
    GOEventIcon->SetActive(HasEvent(item));
}

// An event may end while the list is open.
void DgSelecterItem::OnFrame() {
    // The icon remembers the event state last drawn, so the row is redrawn only when that state
    // changes, whether an event ends or begins. The redraw also puts a depth picked with the
    // arrows back to the record's level.
    if (GOEventIcon->IsActive() != HasEvent(item)) SetData();
}

// A run that was paid for is not shut away with the day.
void DgSelecterItem::SetOpenDays() {
    const std::string days = HasEvent(item) ? UIText("UI_ETC_120") : DaysOf(item);
    LBDgInfoOpenWeek->SetText(days);
    LBCoverOpenWeek->SetText(days);
    const bool isOpen = IsOpenToday(item) || HasRun(item);
    // The cover and the two open labels are opposites. The days are written to both, so they can
    // be read either way.
    GOCoverGrp->SetActive(!isOpen);
    LBDgInfoOpen->GetNode()->SetActive(isOpen);
    LBDgInfoOpenWeek->GetNode()->SetActive(isOpen);
}

void DgSelecterItem::SetLevel() {
    const auto record = RecordOf(item);
    LBLevelInfo->SetText(Text::Of(nowLevel));
    LBDgEnterInfo->SetKey(record && App::Data::GoesOn(*record, nowLevel) ? "UI_Dungeon_019" : "UI_Dungeon_018");
    // Without a record there is no higher level. With a MaxLevel of 5, the up arrow is bright at 4
    // and dark at 5.
    const bool hasLower = nowLevel > 1, hasHigher = record && nowLevel < record->MaxLevel();
    downBg->tint = hasLower ? BRIGHT : DARK;
    downSign->grey = !hasLower;
    upBg->tint = hasHigher ? BRIGHT : DARK;
    upSign->grey = !hasHigher;
}

// On a closed day the run that is under way is all there is.
void DgSelecterItem::ClickLevelSwitch(const Ref<Node>& button) {
    if (!IsOpenToday(item)) return;
    const auto record = RecordOf(item);
    // A dark arrow is only coloured differently and still gets here when clicked, so the limits
    // are tested again: down at level 1 and up at MaxLevel change nothing.
    if (button == GODownBtn && nowLevel >= 2) --nowLevel;
    if (button == GOUpBtn && record && nowLevel + 1 <= record->MaxLevel()) ++nowLevel;
    SetLevel();
}

void DgSelecterItem::ClickInfoBtn() {
    Global::UI::Panel().ShowPanel(DgRewardInfoPanel::Opening{item, nowLevel});
}

void DgSelecterItem::ClickEnterClick() {
    // The choice is stored before the party panel opens, because BeginDungeonRuns takes the
    // dungeon from this shared data and not from the row.
    Global::UI::Data().Dungeon().SetDungeon(item.DungeonID(), nowLevel);
    GOEnterBtn->OnApply();
    if (auto* lobby = Global::UI::Panel().As<DgPanel>(UI_PANEL::DUNGEON_PANEL)) lobby->OpenDungeonPartyPanel();
}

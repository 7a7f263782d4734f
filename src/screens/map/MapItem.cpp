/*
 * Fills a map's card from its table row and the user's progress, and switches between the stage
 * info and the lock. SetData settles isUnlocked; UpdateDisplayContents later hides and restores
 * the card by it, so the data has to be set first.
 */
#include "screens/map/MapItem.h"

#include "core/links/Refusal.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/widgets/TableLayout.h"
#include "model/rules/MapRules.h"
#include "model/user/User.h"
#include "screens/map/MapEntry.h"
#include "tables/rows/CMapData.h"
#include "tables/texts/UIText.h"

DESCRIBE(MapItem) {
    FIELD(titleBackgroundGroup, mapInfoGroup, labelMapName, labelMax, tableMaxStage, tableDropInfo);
    // These may be missing from a card, so they are checked or lie behind a check of
    // unlockInfoGroup.
    OPTIONAL_FIELD(unlockInfoGroup, labelCondition, labelCost);
}

namespace {

std::string ConditionText(const TBL::Data::CMapData& row) {
    std::vector<std::string> needs;
    // Level 1 is no condition worth naming. A row with level 30 and 2 returns from another map
    // gives two lines.
    if (row.ReqPartyLv() > 1)
        needs.push_back(Text::Format(Util::UIText("UI_MAP_SELECTION_DESC_TEXT_01"), row.ReqPartyLv()));
    if (row.ReqRebornMap() > 0 && row.ReqRebornCount() > 0)
        needs.push_back(Text::Format(Util::UIText("UI_MAP_SELECTION_DESC_TEXT_02"),
                                     Table::Reader().MapData[row.ReqRebornMap()].Name(), row.ReqRebornCount()));
    return "[05BFFF]" + Text::Join(needs, "\n") + "[-]\n" + Util::UIText("UI_MAP_SELECTION_DESC_TEXT_03");
}

}  // namespace

void MapItem::OnCreate() {
    // The table is laid out again once the card has come to rest, if it moves at all.
    if (const auto tweenPos = GetNode()->Get<MoveTween>())
        tweenPos->onFinished.Add(this, [this] { tableMaxStage->Reposition(); });
}

void MapItem::SetData(const TBL::Data::CMapData& row) {
    labelMapName->SetText(MapEntry::FramedName(row));
    // The story map counts as entered from the start. Elsewhere a dash tells "not yet there" from
    // a best stage of 0.
    const bool entered = row.MapID() == App::Enum::STORY_MAP || Global::Data::User().GetMapData(row.MapID());
    labelMax->SetText(entered ? Text::Of(MapEntry::BestStageOn(row.MapID())) : "-");

    isUnlocked = !unlockInfoGroup || App::Data::MapRules::IsOpen(*Global::Data::User().data, row);
    // Without a lock there is nothing to switch, and the labels below may not exist.
    if (!unlockInfoGroup) return;
    if (labelCost) labelCost->SetText(Text::Of(row.EnterCost()));
    if (!isUnlocked) labelCondition->SetText(ConditionText(row));
    unlockInfoGroup->SetActive(!isUnlocked);
    mapInfoGroup->SetActive(isUnlocked);
}

void MapItem::ShowLock() {
    // Needs the lock group, which a locked card has: without one, SetData leaves the card
    // unlocked.
    Tweens::PunchScale(unlockInfoGroup, Vec3::All(0.12f), 0.4f, 5);
    Core::PlayRefusal();
}

void MapItem::UpdateDisplayContents(bool isShow) {
    labelMapName->GetNode()->SetActive(isShow);
    titleBackgroundGroup->SetActive(isShow);
    // Showing the card again brings back one of the two groups, not both.
    mapInfoGroup->SetActive(isShow && isUnlocked);
    if (unlockInfoGroup) unlockInfoGroup->SetActive(isShow && !isUnlocked);
}

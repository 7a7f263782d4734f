/*
 * Fills the detail view of one floor: its title, its boss, and the grades and owners of the
 * weapons in its capsules. SetData gathers each grade and owner once from the capsule pool, then
 * fills the grade icons and the hero faces. It also keeps the floor, which the detail button needs
 * later to open the full weapon pool.
 */
#include "screens/kingdom/CKInfoPanelDetailGroup.h"

#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "model/rules/CapsulePool.h"
#include "screens/kingdom/CKDisplayItem.h"
#include "screens/kingdom/CKWeaponPoolPanel.h"
#include "tables/Tables.h"
#include "tables/rows/CCapsuleKingdom.h"
#include "tables/rows/CMonster.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

DESCRIBE(CKInfoPanelDetailGroup) {
    FIELD(openTweens, labelTitle, labelName, labelMonsterInfo, monsterPivot, buttonDetail, faceScrollView,
          faceThumbnailGrid, gradeIconGrid, gradeIcons);
    CLICK(buttonDetail, OnClickButtonDetail);
}

namespace {

constexpr BossFigure::Sizes FIGURE{.big = 70, .boss = 50, .other = 90, .most = 2};

}  // namespace

void CKInfoPanelDetailGroup::SetData(int floor) {
    stage = floor;
    // Restarted each time, so that choosing another floor plays the opening motion again.
    for (const Ref<Tween>& tween : openTweens) tween->Restart();
    const auto row = Table::Reader().CapsuleKingdom[stage];
    labelTitle->SetText(Text::Format(Util::UIText("UI_CK_INFO_DETAIL_FLOOR"), stage));
    labelName->SetText(Table::Reader().Monster[row.BossID()].Name());
    BossFigure::ShowDefence(*labelMonsterInfo, row.BossTag());
    boss.Show(monsterPivot, BossFigure::Of(row), FIGURE);

    const App::Data::CapsulePrizes pool = App::Data::CapsulePool(stage);
    std::vector<int> grades, owners;
    for (const auto& prize : pool) {
        // Each new grade goes to the front, so the order of first sight is reversed: a pool of 3,
        // 3, 4, 5 is shown as 5, 4, 3.
        if (!std::ranges::count(grades, prize.grade)) grades.insert(grades.begin(), prize.grade);
        if (!std::ranges::count(owners, prize.owner)) owners.push_back(prize.owner);
    }
    // The number of icons is fixed. Spare ones are hidden, and grades beyond the last icon are not
    // shown.
    for (size_t i = 0; i < gradeIcons.size(); ++i) {
        gradeIcons[i]->GetNode()->SetActive(i < grades.size());
        if (i < grades.size()) gradeIcons[i]->SetSpriteName(Text::Format("weapon_grade_{0:00}", grades[i]));
    }
    gradeIconGrid->Reposition();

    // An empty list makes ShowFaces draw all heroes. With owners 0 and 12 left in place, it would
    // drop the 0 and show hero 12 alone.
    if (std::ranges::count(owners, 0)) owners.clear();  // everybody
    CKDisplayItem::ShowFaces(faceThumbnailGrid->GetNode(), Template::Find("UI/CapsuleKingdom/CKDisplayFace"), owners);
    // The grid is laid out before the scroll position is reset, so that the reset works with the
    // new content.
    faceThumbnailGrid->Reposition();
    faceScrollView->ResetPosition();
}

void CKInfoPanelDetailGroup::OnClickButtonDetail() {
    Global::UI::Panel().ShowPanel(CKWeaponPoolPanel::Opening{stage});
}

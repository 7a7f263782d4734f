/*
 * Shows two weapon grades and a box that a dungeon can give, each with its chance at a given
 * depth. Init copies the dungeon row and the level out of the opening argument before anything
 * else, because SetArm, SetBox and the ratio methods all read them from the members.
 */
#include "screens/dungeon/DgRewardInfoPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/texts/UIText.h"

DESCRIBE(DgRewardInfoPanel) {
    FIELD(GOCloseBtn, SPBossIcon, SPRewardIcon_1, SPRewardIcon_2, SPRewardIcon_3, LBRewardDesc_1, LBRewardDesc_2,
          LBRewardDesc_3);
    CLICK(GOCloseBtn, ClickCloseBtn);
}

namespace {

std::string Chance(const std::string& name, const std::string& percent) {
    return Text::Format("{0}\n{1} %", name, percent);
}

}  // namespace

void DgRewardInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto opening = data.Get<Opening>(0);
    item = opening.dungeon;
    level = opening.level;
    SPBossIcon->SetSpriteName(item.DungeonThumbnail());
    SetArm(0, *SPRewardIcon_1, *LBRewardDesc_1);
    SetArm(1, *SPRewardIcon_2, *LBRewardDesc_2);
    SetBox();
}

void DgRewardInfoPanel::SetArm(int slot, Sprite& picture, Label& text) {
    const int grade = item.RewardArmInfo(slot);
    picture.SetSpriteName(Text::Format("weapon_grade_{0:00}", grade));
    text.SetText(Chance(Util::UIText(Text::Format("UI_ArmGradeName_{0:000}_02", grade)), ArmRatio(grade)));
}

void DgRewardInfoPanel::SetBox() {
    const int grade = item.RewardBoxInfo();
    // Grades count from 1 and the table's columns from 0, so grade 1 reads column 0. The ratio
    // methods shift the same way.
    const auto box = Table::GenData().ArmsBoxDesc[item.FinalRewardBoxID(grade - 1)];
    SPRewardIcon_3->SetSpriteName(box.SmallIconSprite());
    LBRewardDesc_3->SetText(Chance(box.Name(), BoxRatio(grade)));
}

std::string DgRewardInfoPanel::ArmRatio(int grade) const {
    // The base rate holds at level 1 and the increment is added once for each level after it: 1500
    // with an increment of 50 at level 8 gives 1500 + 50 * 7 = 1850.
    return parcent(item.RewardArmRatio(grade - 1) + item.RewardArmRatioInc(grade - 1) * (level - 1));
}

std::string DgRewardInfoPanel::BoxRatio(int grade) const {
    return parcent(item.FinalRewardRatio(grade - 1) + item.FinalRewardRatioInc(grade - 1) * (level - 1));
}

std::string DgRewardInfoPanel::parcent(int rate) {
    // Dividing by 100.0 rather than 100 keeps the decimals: 1850 becomes 18.5, and 1800 becomes
    // 18.
    return Text::Format("{0:0.##}", rate / 100.0);
}

/*
 * Shows the boss beside the party editor with name, defence, health and figure. Init sets up all
 * of it, while SetHp redraws the health alone, so a changed record can be shown without restarting
 * the tweens or the figure.
 */
#include "screens/raid/RaidPanelPartyEditMonsterGroup.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Progress.h"
#include "model/rules/Raids.h"
#include "model/user/User.h"
#include "screens/raid/RaidPanelMonsterSlot.h"
#include "tables/Tables.h"
#include "tables/rows/CMonster.h"

DESCRIBE(RaidPanelPartyEditMonsterGroup) {
    FIELD(monsterPivot, sliderHp, labelMonsterProperty, labelMonsterName, labelMonsterHp);
}

namespace {

constexpr BossFigure::Sizes FIGURE{.big = 80, .boss = 50, .other = 90, .most = 1.5f};

}  // namespace

void RaidPanelPartyEditMonsterGroup::Init(const TBL::Data::CGuild_Raid& raid) {
    // Each Init plays the motion from its start again, also when the group is reused for another
    // boss.
    for (const Ref<Tween>& tween : GetNode()->GetAll<Tween>()) tween->Restart();
    labelMonsterName->SetText(Table::Reader().Monster[raid.BossID()].Name());
    BossFigure::ShowDefence(*labelMonsterProperty, TryParseInt(raid.LevelDesc2()).value_or(-1));
    SetHp(raid);
    figure.Show(monsterPivot, BossFigure::Of(raid, raid.MobTransformParty()), FIGURE);
}

void RaidPanelPartyEditMonsterGroup::SetHp(const TBL::Data::CGuild_Raid& raid) {
    const auto& record = Global::Data::User().RaidInfo;
    // With no record, or no health known for this boss, the full health from the table is shown.
    const auto known = record && record->raid ? App::Data::HpLeft(*record->raid, raid) : std::nullopt;
    RaidPanelMonsterSlot::ShowHp(raid, known.value_or(App::Data::FullHp(raid)), *labelMonsterHp, *sliderHp);
}

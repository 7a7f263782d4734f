/*
 * Fills one boss entry of the raid panel from a Guild_Raid row and from the raid record that the
 * enclosing RaidPanel holds. Init stores the row first, because BossIdx and the helpers read it,
 * then sets name, defence, health, rewards and look in one pass. The slot does not follow later
 * changes of the record by itself; another Init draws them. ShowHp is static and keeps no state,
 * so the party page draws its health through it as well.
 */
#include "screens/raid/RaidPanelMonsterSlot.h"

#include "core/enums/REWARD_TYPE.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Progress.h"
#include "model/rules/Raids.h"
#include "model/social/Guild.h"
#include "screens/lobbies/BossFightPanel.h"
#include "screens/lobbies/BossFigure.h"
#include "screens/raid/RaidPanel.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/rows/CArmsBox.h"
#include "tables/rows/CMonster.h"
#include "tables/texts/UIText.h"

DESCRIBE(RaidPanelMonsterSlot) {
    FIELD(killMarkGroup, buttonSelect, grpHolyStone, objNightMareFrame, labelRecommanded, labelRewards,
          labelMonsterName, labelMonsterProperty, labelMonsterHp, labelKiller, labelHolyStone, sliderHp, iconMonster,
          sprProgressBar, bossIcon, gridInfo);
    CLICK(buttonSelect, OnClickButtonSelect);
}

namespace {

// Turns channels of 0 to 255 into the 0 to 1 range at full opacity: 255 becomes 1, 90 about 0.35.
constexpr Color Bright(int red, int green, int blue) {
    return {static_cast<float>(red) / 255, static_cast<float>(green) / 255, static_cast<float>(blue) / 255, 1};
}

// Leaving out the second colour clears tint2, so a slot that showed a nightmare boss before loses
// its gradient.
void Paint(Widget& widget, Color tint, std::optional<Color> lower = std::nullopt) {
    widget.tint = tint;
    widget.tint2 = lower;
}

}  // namespace

Ref<RaidPanel> RaidPanelMonsterSlot::Lobby() const {
    return GetNode()->GetAbove<RaidPanel>();
}

void RaidPanelMonsterSlot::Init(TBL::Data::CGuild_Raid raid_data) {
    raidData = raid_data;
    labelMonsterName->SetText(Table::Reader().Monster[BossIdx()].Name());
    // A LevelDesc2 that is no number is passed on as -1.
    BossFigure::ShowDefence(*labelMonsterProperty, TryParseInt(raidData.LevelDesc2()).value_or(-1));

    const auto& record = Lobby()->RaidBossInfo();
    // A raid that was called off is handled like a missing record: the boss stands at full health
    // and has no kill mark.
    const bool isCalledOff =
        record && record->raid && record->raid->state == static_cast<int>(App::Data::RAID_STATE::CALLED_OFF);
    const auto known =
        record && record->raid && !isCalledOff ? App::Data::HpLeft(*record->raid, raidData) : std::nullopt;
    const BigInteger left = known.value_or(App::Data::FullHp(raidData));
    ShowHp(raidData, left, *labelMonsterHp, *sliderHp);
    killMarkGroup->SetActive(left <= 0);
    if (left <= 0) labelKiller->SetText(Text::Format("[{0}]", KillerName()));

    labelRecommanded->SetText(raidData.DescNeedStar());
    iconMonster->SetSpriteName(raidData.CharacterIcon());
    ShowRewards();
    ShowStyle();
    // Runs after ShowRewards has switched the holy stone group on or off, so the layout starts
    // from the final state.
    gridInfo->Reposition();
}

void RaidPanelMonsterSlot::ShowHp(const TBL::Data::CGuild_Raid& boss, const BigInteger& left, Label& label,
                                  Progress& bar) {
    // The cap keeps bar and percentage at 100% if more health is left than the table gives. With
    // 250 left of 1000 the share is 0.25 and the label ends in (25.00%).
    const double share = std::min(BossFightPanel::Share(left, App::Data::FullHp(boss)), 1.0);
    label.SetText(Text::Format("{0}({1:0.00}%)", left.ToDisplay(false, true), share * 100));
    bar.SetValue(static_cast<float>(share));
}

// The member of the guild who fought him last.
std::string RaidPanelMonsterSlot::KillerName() const {
    Ref<App::Net::RaidBoss::Join> last;
    // The greatest lastJoin wins, and on a tie the earlier entry stays. Record and raid are read
    // unchecked here, so both must exist before this is called.
    for (const auto& join : Lobby()->RaidBossInfo()->raid->joins)
        if (join->boss == BossIdx() && (!last || join->lastJoin > last->lastJoin)) last = join;
    // Nobody found in the joins and a fighter who is no longer a member both end in the
    // Raid_LeftMember text.
    const auto killer = last ? Global::Data::Guild().FindMember(last->uuid) : nullptr;
    return killer ? killer->nick : Util::UIText("Raid_LeftMember");
}

void RaidPanelMonsterSlot::ShowRewards() {
    int chance = 0;
    // The rates count hundredths of a percent: 2500 and 1250 add up to 3750, shown as 37.50%.
    for (const int each : raidData.ClearRewardRateHoly()) chance += each;
    labelRewards->SetText(Text::Format("{0:0.00}%", chance / 100.0));

    // Stays empty until the first holy stone row of the box is met; later ones are passed over. If
    // it is still empty, the group is hidden.
    TBL::Data::CArmsBox stones;
    if (const auto* box = Table::GenData().ArmBox.GetBox(raidData.ClearRewardBox()))
        for (const auto& row : *box)
            if (!stones && row.EventType() == static_cast<int>(App::Enum::REWARD_TYPE::HOLY_STONE)) stones = row;
    grpHolyStone->SetActive(static_cast<bool>(stones));
    if (stones) labelHolyStone->SetText(Text::Format("{0}~{1}", stones.RewardCountMin(), stones.RewardCountMax()));
}

void RaidPanelMonsterSlot::ShowStyle() {
    const bool isNightmare = raidData.RaidGrade() >= Table::ConstInt("Raid_NightmareLv");
    objNightMareFrame->SetActive(isNightmare);
    bossIcon->SetSpriteName(isNightmare ? "icon_boss_03" : "icon_boss_02");
    if (isNightmare) {
        Paint(*labelMonsterName, Bright(255, 176, 168), Bright(212, 190, 255));
        Paint(*sprProgressBar, Bright(255, 255, 255), Bright(130, 90, 255));
    } else {
        Paint(*labelMonsterName, Bright(255, 176, 168));
        Paint(*sprProgressBar, Bright(255, 255, 255));
    }
}

void RaidPanelMonsterSlot::OnClickButtonSelect() {
    Lobby()->OnClickMonsterSelect(BossIdx());
}

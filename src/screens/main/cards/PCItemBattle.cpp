/*
 * Runs the rage skill of one battle slot. Each frame it compares the battle's count of charges
 * with what the slot shows and lights or dims the skill; a tap then asks the battle to begin the
 * rage, and the slot counts its time down. Two flags carry this: isCharing says that a tap would
 * be accepted, isRageMode that a rage begun here is still on. Init can bind the slot to another
 * character, and death stops the frame updates until it does.
 */
#include "screens/main/cards/PCItemBattle.h"

#include "battle/managers/Battle.h"
#include "battle/units/GameUnit.h"
#include "core/links/Refusal.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Listener.h"
#include "screens/main/cards/PCItem.h"
#include "tables/Tables.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/views/Unit.h"

DESCRIBE(PCItemBattle) {
    FIELD(baseItem, gradeLabel, skillReadySet, skillActiveSet, icon, skillIcon, skillIconGray, labelSkillTimer,
          objAutoLevelGrp);
}

void PCItemBattle::Init(const Ref<App::UI::Unit>& shown, App::Enum::GAME_MODE game_mode, bool is_main, int sub_order) {
    // The slot may be set up many times, but the click is hooked up once.
    if (!std::exchange(isInit, true)) Listener::Of(GetNode())->onClick = {this, [this](auto&) { UseRageMode(); }};
    curGameMode = game_mode;
    objAutoLevelGrp->SetActive(false);
    unit = shown;
    // Can be empty for a character who is not in the battle yet; UseRageMode looks it up again.
    pc = Global::Manager::Battle().Now()->GetUnit(unit->idx);
    isDead = isRageMode = false;
    labelSkillTimer->SetText("");
    baseItem->SetMode(curGameMode);
    // After SetMode, which hides this group.
    if (baseItem->infoRageGrp) baseItem->infoRageGrp->SetActive(true);
    baseItem->SetAlive();
    SetData();
    skillIconGray->grey = true;
    subOrder = sub_order;
    isMain = is_main;
}

void PCItemBattle::SetData() {
    SetIcon();
    SetGrade();
    SetSkillSet();
}

void PCItemBattle::SetIcon() {
    const std::string face = Util::GetCharacterIconOnly(unit->idx);
    icon->SetSprite(Util::GetCharacterAtlas(face), face);
    const std::string skill = Util::GetRageSkillIcon(unit->idx);
    for (const Ref<Sprite>& sprite : {skillIcon, skillIconGray}) sprite->SetSpriteName(skill);
}

void PCItemBattle::SetGrade() {
    gradeLabel->SetText(std::to_string(unit->Grade()));
}

bool PCItemBattle::IsRaging() const {
    return pc && pc->RageMode();
}

void PCItemBattle::SetSkillSet() {
    // The coloured icon covers both cases, a charge to spend and a rage that is running.
    const bool lit = IsRaging() || isCharing;
    skillIcon->GetNode()->SetActive(lit);
    if (lit) skillIcon->SetFill(1);
    skillReadySet->SetActive(isCharing);
}

void PCItemBattle::SetCharing(bool charged) {
    isCharing = charged;
    SetSkillSet();
}

void PCItemBattle::OnFrame() {
    if (!isInit || isDead) return;
    const auto& mode = Global::Manager::Battle().Now();
    // While the battle is in another mode than the one the slot was set up for, its counts are not
    // for this slot.
    if (mode->Mode() != curGameMode) return;
    if (pc && isRageMode) ShowRageTime();
    SetRageInfo(mode->RageCount());
}

void PCItemBattle::ShowRageTime() {
    const float left = std::max(pc->RageTime(), 0.f);
    labelSkillTimer->SetText(Text::Format("{0:0}", left));
    skillIcon->SetFill(left / Table::Const("RAGEMODE_DURATION"));
    if (left > 0) return;
    // The unit decides whether the rage is over; while it still says no, this runs again next
    // frame.
    isRageMode = pc->RageMode();
    // SetRageInfo follows in the same frame. If another charge is left, it sees a change and plays
    // the animation again.
    isCharing = false;
}

void PCItemBattle::SetRageInfo(int count) {
    // Acts only on a change, or the animation would restart each frame. A character on the bench
    // counts as uncharged, so entering the battle lights the skill at the next frame.
    if (const bool charged = count >= 1 && !Waits(); charged != isCharing) {
        SetCharing(charged);
        if (charged) PlaySkillAnimation();
    }
    skillActiveSet->SetActive(IsRaging());
}

void PCItemBattle::PlaySkillAnimation() {
    if (baseItem->infoRageGrp) baseItem->infoRageGrp->Get<ScaleTween>()->Restart();
}

bool PCItemBattle::Waits() const {
    return curGameMode == App::Enum::GAME_MODE::RAID && !isMain;
}

void PCItemBattle::UseRageMode() {
    if (!isCharing || isRageMode || Waits()) return Core::PlayRefusal();
    const auto& mode = Global::Manager::Battle().Now();
    // A stand-by character had no unit when the slot was set up.
    pc = mode->GetUnit(unit->idx);
    if (!pc) return;
    // Set before the battle has agreed. After a refusal, ShowRageTime takes the flag from the unit
    // once no time is left.
    isRageMode = true;
    PlaySkillAnimation();
    if (!mode->BeginRageMode(*pc)) Core::PlayRefusal();
}

void PCItemBattle::DeadPc() {
    if (std::exchange(isDead, true)) return;
    // OnFrame no longer runs for the dead, so the charge is put out here.
    SetRageInfo(0);
    baseItem->SetDead();
}

void PCItemBattle::DeadPc(int charIdx) {
    // A slot that was never set up has no unit and ignores the call.
    if (unit && unit->idx == charIdx) DeadPc();
}

void PCItemBattle::BattleEnterPC(int charIdx) {
    if (unit && unit->idx == charIdx) SetEnterBattle();
}

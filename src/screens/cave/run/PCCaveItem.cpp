/*
 * Draws one party member of a cave run and lets the player set off that hero's rage skill. Init
 * binds the slot to a unit of the running mode, and ShowHealth derives the slot's state from that
 * unit's health. While the state is IDLE, OnFrame redraws the rage icon from the unit and the
 * mode's rage count; in the other states SetState has hidden those parts, and nothing turns them
 * on again until the slot is IDLE.
 */
#include "screens/cave/run/PCCaveItem.h"

#include "battle/managers/Battle.h"
#include "battle/units/GameUnit.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Progress.h"
#include "tables/Tables.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(PCCaveItem) {
    FIELD(skillGrp, skillReadySet, skillActiveSet, objEmptySlot, objExistSlot, objRetired, buttonRage, reviveEffectGrid,
          skillIcon, skillIconGray, iconChar, hpForeground, labelSkillTimer, labelGrade, hpBar);
    CLICK(buttonRage, OnClickRage);
}

namespace {

using enum PCCaveItem::ITEM_STATE;

constexpr Color PALE = Color::Bytes(120, 120, 120), HEALTHY = Color::Bytes(11, 214, 29),
                HURT = Color::Bytes(255, 55, 55);

const Ref<App::Game::GameMode>& Run() {
    return Global::Manager::Battle().Now();
}

}  // namespace

void PCCaveItem::OnCreate() {
    skillIconGray->grey = true;
}

void PCCaveItem::Init(int idx) {
    charIdx = idx;
    pc = Run()->GetUnit(idx);
    // Forgotten on purpose, so that a skill that is ready after a revival counts as newly ready
    // and jumps again.
    isCharing = false;
    if (idx != 0) ShowFace();
    ShowHealth();
}

void PCCaveItem::ShowFace() {
    const std::string face = Util::GetCharacterIconOnly(charIdx);
    iconChar->SetSprite(Util::GetCharacterAtlas(face), face);
    const std::string skill = Util::GetRageSkillIcon(charIdx);
    for (const Ref<Sprite>& icon : {skillIcon, skillIconGray}) icon->SetSpriteName(skill);
    const auto unit = Global::UI::Data().Unit()[charIdx];
    labelGrade->SetText(std::to_string(unit->Grade()));
}

void PCCaveItem::ShowHealth() {
    const bool stands = pc && pc->NowHP() > 0;
    // The order matters: index 0 is EMPTY before the unit is looked at, and a hero whose unit is
    // missing counts as DEAD.
    SetState(charIdx == 0 ? EMPTY : stands ? IDLE : DEAD);
    hpBar->GetNode()->SetActive(static_cast<bool>(pc));
    if (!pc) return;
    const float share = pc->PercentHP();
    hpBar->SetValue(share);
    // The share runs from 0 to 1: 0.09 gives the red bar, while 0.1 and above stay green.
    hpForeground->tint = share < 0.1f ? HURT : HEALTHY;
}

void PCCaveItem::SetState(ITEM_STATE state) {
    currentState = state;
    objEmptySlot->SetActive(state == EMPTY);
    objExistSlot->SetActive(state != EMPTY);
    objRetired->SetActive(state == DEAD);
    buttonRage->SetActive(state == IDLE);
    iconChar->tint = state == DEAD ? PALE : Color::White();
    // The rage parts are left alone in IDLE because ShowRage sets them every frame; in other
    // states it no longer runs, so they must be cleared here.
    if (state == IDLE) return;
    for (const Ref<Node>& part : {skillIcon->GetNode(), skillReadySet, skillActiveSet}) part->SetActive(false);
    labelSkillTimer->SetText("");
}

void PCCaveItem::OnFrame() {
    // Relies on the order of STAGE_STATE: states after BATTLE freeze the rage display.
    if (currentState == IDLE && pc && Run()->State() <= App::Enum::STAGE_STATE::BATTLE) ShowRage();
}

void PCCaveItem::ShowRage() {
    const bool isRaging = pc->RageMode();
    // Must come before the icon is switched on below, which reads the `isCharing` set here.
    SetCharing(!isRaging && Run()->RageCount() > 0);
    skillActiveSet->SetActive(isRaging);
    skillIcon->GetNode()->SetActive(isCharing || isRaging);
    // While raging the icon drains with the time left: 3 of 12 seconds fill a quarter. Otherwise
    // it is full.
    skillIcon->SetFill(isRaging ? pc->RageTime() / Table::Const("Mine_Rage_Charge") : 1);
    labelSkillTimer->SetText(isRaging ? Text::Format("{0:0}", pc->RageTime()) : "");
}

void PCCaveItem::SetCharing(bool isAble) {
    // The exchange stores the new value and yields the old one, so the jump plays on the change
    // from false to true and not on each frame.
    if (!std::exchange(isCharing, isAble) && isAble) skillGrp->Get<ScaleTween>()->Restart();
    skillReadySet->SetActive(isAble);
}

void PCCaveItem::OnClickRage() {
    // BeginRageMode stands last because it starts the rage; the cheaper checks must pass first,
    // and the tween plays only if the mode agrees.
    if (currentState != IDLE || !pc || pc->RageMode() || !Run()->BeginRageMode(*pc)) return;
    skillGrp->Get<ScaleTween>()->Restart();
}

void PCCaveItem::SetRevive() {
    // Built on the first revival and reused for later ones.
    if (!particlePlayRevive)
        particlePlayRevive = Make<ZYUIPartclePlay>(reviveEffectGrid, "Effects/Common/UI/eff_Mine_RevivalPortrait");
    particlePlayRevive->Play();
}

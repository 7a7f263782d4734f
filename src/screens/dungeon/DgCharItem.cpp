/*
 * Shows one party member during a dungeon fight, with portrait, grade and a row of rage flames,
 * and turns a touch into rage mode. Init binds the unit; after that OnFrame copies the mode's rage
 * into the flames, until DeadPc sets isDead and that polling stops.
 */
#include "screens/dungeon/DgCharItem.h"

#include "battle/managers/Battle.h"
#include "battle/units/GameUnit.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/views/Unit.h"

DESCRIBE(DgCharItem) {
    FIELD(faceGrp, labelGrade, icon, rageGauge);
}

void DgCharItem::OnCreate() {
    Util::Clicks(GetNode()).Add(On(this, &DgCharItem::UseRageMode));
}

void DgCharItem::Init(const Ref<App::UI::Unit>& shown) {
    unit = shown;
    isDead = false;
    SetData();
}

void DgCharItem::SetData() {
    const std::string face = Util::GetCharcterIcon(unit->idx);
    icon->SetSprite(Util::GetCharacterAtlas(face), face);
    icon->grey = isDead;
    labelGrade->SetText(Text::Of(unit->Grade()));
}

void DgCharItem::OnFrame() {
    const auto& mode = Global::Manager::Battle().Now();
    if (unit && !isDead && mode->Mode() == App::Enum::GAME_MODE::DUNGEON)
        SetRageInfo(mode->RageCount(), mode->RageGuage());
}

// The flame after the last full one is filling.
void DgCharItem::SetRageInfo(int count, float rage) {
    // Count 1 and rage 40 give fills of 1, 0.4 and 0: rage is a share of 100 for the flame at
    // place count.
    for (int k = 0; k < std::ssize(rageGauge); ++k) rageGauge[k]->SetFill(k < count ? 1 : k == count ? rage / 100 : 0);
    // Only a change gets through, so the tween is not started again on each frame.
    if (isCharing != (count >= 1)) SetCharing(count >= 1);
}

void DgCharItem::SetCharing(bool isAble) {
    isCharing = isAble;
    faceGrp->Play(isAble);
}

void DgCharItem::UseRageMode() {
    if (!isCharing) return;
    const auto& mode = Global::Manager::Battle().Now();
    if (const auto fighter = mode->GetUnit(unit->idx)) mode->BeginRageMode(*fighter);
}

void DgCharItem::DeadPc() {
    isDead = true;
    SetData();
    // OnFrame skips a dead character, so the gauge is emptied here; this also clears isCharing,
    // and UseRageMode then ignores touches.
    SetRageInfo(0, 0);
}

void DgCharItem::DeadPc(int charIdx) {
    if (unit && unit->idx == charIdx) DeadPc();
}

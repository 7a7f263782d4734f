/*
 * Fills a dungeon fighter's card with face and grade, and moves the face along with the charge.
 * The rage itself is RageCard's; the overrides here add the look and tell it whether a dungeon is
 * being fought.
 */
#include "screens/lobbies/DgCharItem.h"

#include "battle/managers/Battle.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "screens/main/cards/PCItem.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/views/Unit.h"

DESCRIBE(DgCharItem) {
    FIELD(faceGrp, gradeLabel, icon);
}

void DgCharItem::ShowUnit() {
    // The node may lack a PCItem; where it has one, that is switched to dungeon mode.
    if (const auto card = GetNode()->Get<PCItem>()) card->SetMode(App::Enum::GAME_MODE::DUNGEON);
    const std::string face = Util::GetCharcterIcon(unit->idx);
    icon->SetSprite(Util::GetCharacterAtlas(face), face);
    gradeLabel->SetText(Text::Of(unit->Grade()));
}

// False while another mode runs. Now() is used unchecked, so some mode has to be there.
bool DgCharItem::IsFighting() const {
    return Global::Manager::Battle().Now()->Mode() == App::Enum::GAME_MODE::DUNGEON;
}

void DgCharItem::SetCharing(bool isAble) {
    RageCard::SetCharing(isAble);
    faceGrp->Get<MoveTween>()->Play(isAble);
}

void DgCharItem::DeadPc() {
    Die();
    SetRageInfo(0, 0);
}

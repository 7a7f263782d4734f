/*
 * Shows a raid fighter either in battle or waiting with a place in the line. isMain decides
 * between the two; ShowPlace applies it, and BattleEnterPC turns a waiting card into a fighting
 * one.
 */
#include "screens/raid/RaidCharItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "ui/views/Unit.h"

DESCRIBE(RaidCharItem) {
    FIELD(battleGrp, subCharGrp, subFaceIconGrp, subGradeGrp, orderGrp, subIcon, labelSubGrade, labelOrder,
          labelSubIconOrder);
}

void RaidCharItem::Init(const Ref<App::UI::Unit>& shown, bool fights, int subOrder) {
    // IsFighting() answers from this, so it is set before the base class can ask.
    isMain = fights;
    FighterCard::Init(shown);
    subIcon->SetSpriteName(IconOf(false));
    subGradeGrp->SetActive(unit->Grade() != 0);
    labelSubGrade->SetText(Text::Of(unit->Grade()));
    for (const Ref<Label>& label : {labelOrder, labelSubIconOrder}) label->SetText(Text::Of(subOrder));
    ShowPlace();
}

void RaidCharItem::ShowPlace() {
    battleGrp->SetActive(isMain);
    subCharGrp->SetActive(!isMain);
    orderGrp->SetActive(!isMain);
    if (!isMain) SetCharing(false);
}

void RaidCharItem::BattleEnterPC(int charIdx) {
    // Cards of other fighters leave at the first test with isMain untouched; one already fighting
    // leaves at the second, so the face moves just once.
    if (!Shows(charIdx) || std::exchange(isMain, true)) return;
    ShowPlace();
    MoveFace(subFaceIconGrp->LocalPosition().y, FaceHeight());
}

/*
 * Draws one slot: both Init overloads first hide every group that a former unit may have left on,
 * then Show turns on what the new one needs. They differ in where the icon and the grade come
 * from.
 */
#include "screens/heroes/CharIconItem.h"

#include "engine/draw/Label.h"
#include "screens/party/HeroFaces.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

DESCRIBE(CharIconItem) {
    FIELD(itemOrder, GOFaceIconGrp, GOGradeGrp, GOOrderGrp, GOSelectAniGrp, GOButtonGrp, SPCharterIcon);
    FIELD(LBGrade, LBOrder);
}

void CharIconItem::SetEmpty() {
    for (const Ref<Node>& group : {GOFaceIconGrp, GOGradeGrp, GOOrderGrp, GOSelectAniGrp}) group->SetActive(false);
}

void CharIconItem::Init(int charIdx) {
    SetEmpty();
    if (charIdx == 0) return;
    const auto unit = Global::UI::Data().Unit()[charIdx];
    // A unit the player does not have counts as grade 0, which hides the grade group in Show.
    Show(Util::GetCharcterIcon(charIdx), unit->isHave ? unit->Grade() : 0);
}

void CharIconItem::Init(int charIdx, int charGrade) {
    SetEmpty();
    if (charIdx != 0) Show(HeroFaces::IconOf(charIdx), charGrade);
}

void CharIconItem::Show(const std::string& icon, int grade) {
    GOFaceIconGrp->SetActive(true);
    HeroFaces::ShowCommon(*SPCharterIcon, icon);
    GOGradeGrp->SetActive(grade >= 1);
    LBGrade->SetText(Text::Of(grade));
    // Read at this moment only, so itemOrder has to be set before Init.
    GOOrderGrp->SetActive(itemOrder != -1);
    LBOrder->SetText(Text::Of(itemOrder));
}

void CharIconItem::RemoveCollider() {
    GOButtonGrp->touchable = false;
}

/*
 * Fills a hero's entry from the unit view and sorts taps: an unmet hero leads to a hint on how to
 * meet them, the helper does nothing, and others go to `onTouch`.
 */
#include "screens/party/DgPartyListItem.h"

#include "core/links/Refusal.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/helpers/Sales.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

DESCRIBE(DgPartyListItem) {
    FIELD(charIcon, charGrade, gradeGrp, checkOn, penguin, unOwned);
    METHOD(ClickInPartyBtn);
}

// The index must have a unit view, as it is read without a test.
void DgPartyListItem::Init(int charIdx, bool isInParty) {
    nowIdx = charIdx;
    const Ref<App::UI::Unit> unit = Global::UI::Data().Unit()[charIdx];
    charIcon->SetSpriteName(Util::GetCharcterIcon(charIdx, !unit->isHave));
    charIcon->grey = !unit->isHave;
    charGrade->SetText(Text::Of(unit->Grade()));
    gradeGrp->SetActive(unit->isHave && unit->Grade() > 0);
    unOwned->SetActive(!unit->isHave);
    penguin->SetActive(unit->isHave && unit->isHelper);
    SetInParty(isInParty);
}

// A tap does not change the tick by itself, so whoever handles `onTouch` has to call this.
void DgPartyListItem::SetInParty(bool on) {
    checkOn->SetActive(on);
}

void DgPartyListItem::ClickInPartyBtn() {
    const Ref<App::UI::Unit> unit = Global::UI::Data().Unit()[nowIdx];
    if (!unit->isHave) return Core::Refuse(Util::HowToMeet(nowIdx));
    if (!unit->isHelper) onTouch(*this);
}

/*
 * Shows one place of a party and turns touches into requests. characterIndex holds the member,
 * with -1 for none, and ShowOccupied switches the looks to match. The slot does not change the
 * party itself: a touch goes to the owner's callback, and the slot then asks whether its member is
 * still in.
 */
#include "screens/party/PartyListSlot.h"

#include "core/enums/HELPER.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Touch.h"
#include "screens/party/HeroFaces.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

using App::Enum::HELPER;

DESCRIBE(PartyListSlot) {
    FIELD(isHelperFixed, slotIndex, emptyObj, levelObj, characterImage, characterBackground, labelLevel);
    OPTIONAL_FIELD(focusedObj, emptyInfoObj);
    METHOD(OnClickSlot);
}

void PartyListSlot::SetSlot(int idx) {
    if (idx == 0) return SetEmpty();
    // A helper slot ignores the index it is given and draws the helper's face; characterIndex is
    // left for SetHelper to fill.
    if (isHelperFixed) return HeroFaces::ShowLarge(*characterImage, HeroFaces::IconOf(+HELPER::CHAR_INDEX));

    // Has to be read before ShowMember, which switches the image on. The tween thus plays only
    // when an empty place fills, not when one member replaces another.
    const bool wasVisible = characterImage->GetNode()->IsActive();
    ShowMember(idx);
    if (const auto appear = characterImage->GetNode()->Get<Tween>(); appear && !wasVisible) appear->Restart();
}

void PartyListSlot::SetEmpty() {
    if (isHelperFixed) return;
    characterIndex = -1;
    labelLevel->SetText("");
    ShowOccupied(false);
}

void PartyListSlot::SetHelper() {
    if (isHelperFixed && IsEmpty()) ShowMember(+HELPER::CHAR_INDEX);
}

void PartyListSlot::ShowMember(int idx) {
    characterIndex = idx;
    const std::string icon = HeroFaces::IconOf(idx);
    HeroFaces::ShowLarge(*characterImage, icon);
    HeroFaces::ShowGround(*characterBackground, icon);
    labelLevel->SetText(Text::Of(Global::UI::Data().Unit()[idx]->Grade()));
    ShowOccupied(true);
}

void PartyListSlot::ShowOccupied(bool occupied) {
    characterImage->GetNode()->SetActive(occupied);
    characterBackground->GetNode()->SetActive(occupied);
    levelObj->SetActive(occupied);
    emptyObj->SetActive(!occupied);
    if (emptyInfoObj) emptyInfoObj->SetActive(!occupied && !isNoTouch);
    // Each redraw takes the focus mark away, so an owner that wants to keep it calls SetFocus
    // afterwards.
    if (focusedObj) focusedObj->SetActive(false);
}

void PartyListSlot::SetFocus(bool focused) {
    if (!focusedObj) return;
    focusedObj->SetActive(focused);
    if (emptyInfoObj) emptyInfoObj->SetActive(!focused && IsEmpty() && !isNoTouch);
}

void PartyListSlot::OnClickSlot() {
    if (isNoTouch || isHelperFixed) return;
    if (!IsEmpty()) {
        Touch::Rest();  // the next hero moves up into this very place
        RemovePartyList(characterIndex);
        // The owner may have refused, or have drawn the row anew.
        if (isSelectItem && !isSelectItem(characterIndex)) SetEmpty();
    } else if (focusedObj) {
        if (const auto owner = GetNode()->GetAbove<PartyFocusOwner>()) owner->SetFocus(slotIndex);
    }
}

/*
 * Shows the player's own decks as selectors in a fold-out list. Init decides whether the group
 * shows at all and folds the list; opening it reads the name and state of each deck afresh, so
 * nothing is kept between openings. A selector is tied to its deck only by its place in the
 * vector, through SlotAt.
 */
#include "screens/weapons/decks/WeaponSetGroup.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tween.h"
#include "model/user/User.h"
#include "screens/weapons/decks/Loadouts.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"

DESCRIBE(WeaponSetGroup) {
    FIELD(mainContainer, weaponSelectorContainer, buttonOpen, buttonGuide, buttonClose, selectors);
    CLICK(buttonOpen, ClickWPSelectOpen);
    CLICK(buttonGuide, SetClose);
    CLICK(buttonClose, SetClose);
}

DESCRIBE_RECORD(WeaponSetGroup::Selector) {
    FIELD(go, deckIcon, labelName);
}

namespace {

using App::Enum::DECK_SLOT;

constexpr Color FAINT = Color::Bytes(189, 176, 201);

using Loadouts::SlotAt;

}  // namespace

void WeaponSetGroup::OnCreate() {
    for (size_t i = 0; i < selectors.size(); ++i)
        Util::Clicks(selectors[i].go).Add(this, [this, i] { ClickWPSelectBtn(i); });
}

void WeaponSetGroup::Init() {
    GetNode()->SetActive(Global::Data::User().Decks().Contains(static_cast<int>(DECK_SLOT::PVP)));
    SetClose();
}

bool WeaponSetGroup::Close() {
    // Read before SetClose hides the container, as the caller is told whether anything was open.
    const bool wasOpen = mainContainer->IsActive();
    SetClose();
    return wasOpen;
}

void WeaponSetGroup::ClickWPSelectOpen() {
    mainContainer->SetActive(true);
    mainContainer->Get<Tween>()->Restart();
    const bool hasDecks = Loadouts::CanPutOn(DECK_SLOT::FIRST);
    weaponSelectorContainer->SetActive(hasDecks);
    buttonGuide->SetActive(!hasDecks);
    for (size_t i = 0; i < selectors.size(); ++i)
        selectors[i].SetData(Loadouts::NameOf(SlotAt(i)), !Loadouts::CanPutOn(SlotAt(i)));
}

void WeaponSetGroup::Selector::SetData(const std::string& name, bool is_no_data) {
    deckIcon->tint = labelName->tint = is_no_data ? FAINT : Color{1, 1, 1, 1};
    // A deck that can be put on but has no name shows a dash.
    labelName->SetText(is_no_data ? Util::UIText("UI_NOT_ORGANIZATION_TEXT") : name.empty() ? "-" : name);
}

void WeaponSetGroup::ClickWPSelectBtn(size_t place) {
    // A faint selector still takes clicks; such a click ends here and leaves the list open.
    if (!Loadouts::CanPutOn(SlotAt(place))) return;
    Loadouts::PutOn(SlotAt(place));
    SetClose();
}

#include "screens/weapons/decks/WeaponSavePanel.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/TextInput.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"

DESCRIBE(WeaponSavePanel) {
    FIELD(slotItems, inputNames, buttonClose, deckGroup, helpGroup, tabDeck, tabHelp);
    CLICK(buttonClose, ClickCloseBtn);
}

DESCRIBE_RECORD(WeaponSavePanel::SlotItem) {
    FIELD(buttonUse, buttonSave, loadAbleObj, loadDisabledObj, iconDeck, labelName);
    OPTIONAL_FIELD(disabledObj);
}

namespace {

using App::Enum::DECK_SLOT;
using enum App::Enum::UI_TAB_TYPE;

constexpr Color BRIGHT = Color::Bytes(227, 219, 177), UNNAMED = Color::Bytes(189, 176, 201);
constexpr Color IN_FULL{1, 1, 1, 1}, LOCKED = Color::Bytes(100, 100, 100, 150);

using Loadouts::SlotAt;

// The player's second and third deck wait for the one before.
bool IsLocked(DECK_SLOT slot) {
    return Loadouts::IsOwn(slot) && slot != DECK_SLOT::FIRST &&
           !Global::Data::User().IsAbleUseDeck(static_cast<int>(slot) - 1);
}

}  // namespace

void WeaponSavePanel::OnCreate() {
    pages.Bind({tabDeck, tabHelp}, {{TAB_WEAPON_DECK, {deckGroup}}, {TAB_WEAPON_DECK_HELP, {helpGroup}}},
               On(this, &WeaponSavePanel::SetData));
    for (size_t i = 0; i < slotItems.size(); ++i) {
        Util::Clicks(slotItems[i].buttonSave).Add(this, [this, i] {
            Loadouts::Save(SlotAt(i), On(this, &WeaponSavePanel::SetData));
        });
        Util::Clicks(slotItems[i].buttonUse).Add(this, [i] { Loadouts::PutOn(SlotAt(i)); });
    }
    for (size_t i = 0; i < inputNames.size(); ++i) inputNames[i]->onSubmit.Add(this, [this, i] { SaveDeckName(i); });
}

void WeaponSavePanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    for (const Ref<TextInput>& input : inputNames) input->SetValue("");
    pages.Open(TAB_WEAPON_DECK);
}

void WeaponSavePanel::SetData() {
    for (size_t i = 0; i < slotItems.size(); ++i) slotItems[i].SetData(SlotAt(i));
}

void WeaponSavePanel::SlotItem::SetData(DECK_SLOT slot) {
    if (Loadouts::IsOwn(slot)) {
        const std::string name = Loadouts::NameOf(slot);
        labelName->SetText(name.empty() ? Util::UIText("UI_SaveDeck_003") : name);
        labelName->tint = name.empty() ? UNNAMED : BRIGHT;
    }
    if (disabledObj) {
        const bool isLocked = IsLocked(slot);
        disabledObj->SetActive(isLocked);
        buttonUse->SetActive(!isLocked);
        buttonSave->SetActive(!isLocked);
        iconDeck->tint = isLocked ? LOCKED : IN_FULL;
    }
    const bool canPutOn = Loadouts::CanPutOn(slot);
    loadAbleObj->SetActive(canPutOn);
    loadDisabledObj->SetActive(!canPutOn);
}

void WeaponSavePanel::SaveDeckName(size_t place) {
    const std::string name = inputNames[place]->Value();
    if (name.empty()) return;
    inputNames[place]->SetValue("");
    Loadouts::Rename(SlotAt(place), name, On(this, &WeaponSavePanel::SetData));
}

#pragma once

#include "screens/weapons/decks/Loadouts.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/tabs/Tabs.h"

class Label;
class Sprite;
class TextInput;

// The saved decks: what everybody wears is kept under a name or for a place, and put on again.
class WeaponSavePanel : public TSBasePanel {
    COMPONENT(WeaponSavePanel, TSBasePanel)
    using DECK_SLOT = App::Enum::DECK_SLOT;

    struct SlotItem {
        RECORD(SlotItem)
        void SetData(DECK_SLOT slot);

        Ref<Node> buttonUse, buttonSave;
        Ref<Node> loadAbleObj, loadDisabledObj;
        Ref<Node> disabledObj;  // only of those that wait for the one before
        Ref<Sprite> iconDeck;
        Ref<Label> labelName;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override { SetData(); }

private:
    void OnCreate() override;
    void SetData();
    void SaveDeckName(size_t place);

    std::vector<SlotItem> slotItems;  // in the order of DECK_SLOT
    std::vector<Ref<TextInput>> inputNames;
    Ref<Node> buttonClose, deckGroup, helpGroup;
    Ref<TabContainer> tabDeck, tabHelp;
    Tabs pages;
};

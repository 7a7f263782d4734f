#pragma once

#include "engine/scene/Node.h"
#include "ui/panels/links/MainScreenParts.h"

class Label;
class Sprite;

// Puts on one of the player's own decks with one tap. It unfolds from a badge, and appears with the first duel deck.
class WeaponSetGroup : public Component, public App::UI::IWeaponSetGroup {
    COMPONENT(WeaponSetGroup, Component)

    struct Selector {
        RECORD(Selector)
        void SetData(const std::string& name, bool is_no_data);

        Ref<Node> go;
        Ref<Sprite> deckIcon;
        Ref<Label> labelName;
    };

    void Init() override;
    bool Close() override;

private:
    void OnCreate() override;
    void ClickWPSelectOpen();
    void SetClose() { mainContainer->SetActive(false); }
    void ClickWPSelectBtn(size_t place);

    Ref<Node> mainContainer, weaponSelectorContainer, buttonOpen, buttonGuide, buttonClose;
    std::vector<Selector> selectors;  // of the decks 1 to 3
};

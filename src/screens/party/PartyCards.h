#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Routine.h"

class CharacterPartyListItem;
class Component;
class DrawPanel;
class Grid;
class Node;
class ScrollView;

// The cards of all heroes below the row of a party editor, made one a frame. A member of the editor.
class PartyCards {
public:
    // Gives a card its callbacks and calls the Init of the editor's mode; `layer` is the one above the cards.
    using SetUp = std::function<void(CharacterPartyListItem& card, int hero, const DrawPanel& layer)>;
    struct Tray {
        Ref<Grid> grid;
        Ref<ScrollView> view;
        Ref<Node> group;  // its tweens play once all are there
    };

    // Lays out the cards anew; those of an earlier deal go first.
    void Deal(Component& editor, const Tray& tray, SetUp setUp);
    // The cards that are there by now.
    const std::vector<Ref<CharacterPartyListItem>>& All() const { return cards; }

private:
    Routine MakeAll(Tray tray, SetUp setUp);

    std::vector<Ref<CharacterPartyListItem>> cards;
    Routine making;
};

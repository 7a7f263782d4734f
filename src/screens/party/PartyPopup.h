#pragma once

#include <vector>

#include "engine/content/Template.h"

class DgPartyListItem;
class Label;
class Sprite;

// A member in the row of a party popup.
class DgPartyItem : public Component {
    COMPONENT(DgPartyItem, Component)
    void Init(int charIdx);

    Ref<Sprite> charIcon;
    Ref<Label> charGrade;
    Ref<Node> gradeGrp;
};

// Where a party is chosen out of all heroes; it stands in every party popup. It holds the list while it is edited: the
// screen gives it what it begins with, and takes what is left when the player confirms.
class PartyPopup : public Component {
    COMPONENT(PartyPopup, Component)

    struct Terms {
        std::vector<int> members;  // none: the player's front-most heroes
        std::vector<int> banned;   // they are not even listed
        int size = 0;
        bool showsHelper = false;  // he comes along anyway
        std::string tip;           // a text key
    };

    void Show(const Terms& wanted);
    const std::vector<int>& Chosen() const { return members; }

    Event<> onConfirm;

private:
    void ClickConfirm() { onConfirm(); }
    void ClickHero(DgPartyListItem& hero);
    void ShowParty();

    Ref<Node> partyGrid, charListGrid, helper, buttonConfirm;
    Ref<DgPartyItem> penguinPartyItem;
    Ref<Label> partyCountLabel, tipLabel;
    Template memberItem, heroItem;
    Terms terms;
    std::vector<int> members;
};

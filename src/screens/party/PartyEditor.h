#pragma once

#include "engine/scene/Node.h"
#include "screens/party/PartyCards.h"

class Grid;
class PartyList;
class ScrollView;

// A party's row above the cards of all heroes, for parties that keep the order in which their members came. It stands
// beside the component whose party that is: `GetNode()->Get<PartyEditor>()->Show({...})`.
class PartyEditor : public Component {
    COMPONENT(PartyEditor, Component)

    struct Terms {
        std::function<std::vector<int>&()> party;  // the list that it changes
        int size = 0;
        int mapId = 0;  // whose suitable heroes are marked
        Handler<> edited = {};
    };

    void Show(Terms wanted);
    void Clear();  // the row; the party stays

private:
    bool IsSelectItem(int idx) const;
    std::function<bool(int)> AskSelection();
    void AddTeamList(int idx);
    void RemoveTeamList(int idx);
    void RemoveTeamListFromTeams(int idx);
    void OnEdited();

    Ref<PartyList> teamList;
    Ref<ScrollView> scrollView;
    Ref<Grid> characterPartyItemGrid;
    Ref<Node> scrollGroup;

    Terms terms;
    PartyCards cards;
};

#pragma once

#include "engine/scene/Node.h"

// The party for duels. It counts once it is saved; until then the changes last as long as the screen is open.
class PvPPartyGroup : public Component {
    COMPONENT(PvPPartyGroup, Component)

    void Revert();  // to the saved party
    void Show();
    // Before the screen closes: whoever has changes left is asked whether to save them, and goes on with either answer.
    void AskToSave(Action goOn);

private:
    void SetChanged(bool isChanged);
    void ClickDeckSaveBtn() { Save({}); }
    void Save(Action saved);

    Ref<Node> buttonSave, partyNotChangedObj;
};

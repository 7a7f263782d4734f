#pragma once

#include "engine/scene/Node.h"
#include "net/connection/Ask.h"

// The party for duels. It counts once it is saved; whatever is not is gone when the player comes back to this page.
class PvPPartyGroup : public Component {
    COMPONENT(PvPPartyGroup, Component)

    void Init();

private:
    void SetChanged(bool isChanged);
    void ClickDeckSaveBtn();

    Ref<Node> buttonSave, partyNotChangedObj;
    App::Net::Gate saving;
};

#pragma once

#include "engine/scene/Node.h"

class Label;

// The side menu's tiles of the other places to fight: each shows its tickets, or the party level at which it opens.
class OpenMenuPanelContentsGroup : public Component {
    COMPONENT(OpenMenuPanelContentsGroup, Component)

    struct Place {
        RECORD(Place)
        // Locked below that party level.
        void SetData(int level, std::optional<int> tickets);
        bool IsLocked() const { return lockedObj->IsActive(); }

        Ref<Node> go, notiObj, lockedObj;
        Ref<Label> labelTicket, labelLocked;
    };

    void OnCreate() override;
    void UpdateUI();
    int ShownPlaces() const;
    const Ref<Node>& PvPDot() const { return pvp.notiObj; }
    // Lights it while the duels are open and all their tickets wait.
    bool UpdatePvPDot();

private:
    void OnClickButtonMine();
    void OnClickButtonCave();
    void OnClickButtonPvP();

    Place mine, cave, kingdom, pvp, dungeon, guild;
};

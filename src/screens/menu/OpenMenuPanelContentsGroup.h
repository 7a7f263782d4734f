#pragma once

#include "core/enums/CONTENT_PRICE_TYPE.h"
#include "engine/scene/Node.h"

class Label;
namespace App::Net {
struct TicketBase;
}

// The side menu's tiles of the other places to fight: each shows its tickets, or what opens it.
class OpenMenuPanelContentsGroup : public Component {
    COMPONENT(OpenMenuPanelContentsGroup, Component)

    struct Place {
        RECORD(Place)
        // Open when there is nothing against it.
        void SetLocked(const std::string& why);
        void SetTickets(const Ref<App::Net::TicketBase>& tickets, App::Enum::CONTENT_PRICE_TYPE kind);
        bool IsLocked() const { return lockedObj->IsActive(); }

        Ref<Node> go, notiObj, newObj, lockedObj;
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
    void OnClickButtonGuild();

    Place mine, cave, kingdom, pvp, dungeon, guild;
    bool isPvPDotLit = false;
};

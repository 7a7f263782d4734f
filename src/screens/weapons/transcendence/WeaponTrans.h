#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;
class UIButtonSet;
class WeaponTransCard;
class WeaponTransPanel;
namespace App::Enum {
enum class ASSET;
}

// The daily draw of the transcendence screen: some of the player's weapons lie on cards, and one of them may rise.
// The server deals; what lies on the table stands in the account.
class WeaponTrans : public Component {
    COMPONENT(WeaponTrans, Component)

    // Lays the table anew from the account; nothing goes on from before.
    void Init();
    bool IsChooseState() const { return state == State::CHOOSING; }
    void SetWeaponTransItemRefresh();
    void ResetTransPanel();

private:
    // Each button acts in its own state only.
    enum class State { FREE_DRAW, PAID_DRAW, NO_DRAW, TURNING, CHOOSING };

    void OnFrame() override;

    void SetTransReady();
    void ShowCounter();
    void SetTicketCost();
    void SetTransWeaponDiaCostBtn();
    void SetTransEventIcon();

    void LayCards();
    void SetTransItemBtn(size_t place);
    void TurnOver();
    void OnCompleteCardAnimation();
    void ShowOffer();
    void SetRefreshBtn();

    void OnClickTransGetBtn(const Ref<Node>& button);
    void ClickRefreshItemList();
    void OnClickTransItemBtn(const Ref<Node>& button);
    void OnAnswer(const std::exception* error);

    std::vector<Ref<WeaponTransCard>> CardsInUse() const;
    Ref<WeaponTransPanel> Screen() const;

    Ref<Node> transReadyGrp, transChooseGrp, transButtonGroup, transDescObj, iconEvent;
    std::vector<Ref<WeaponTransCard>> weaponCards;
    std::vector<Ref<Node>> lights;  // behind each card
    Ref<UIButtonSet> buttonReadyFree, buttonReadyByTicket, buttonReadyByDiamond, transRefreshButton;
    Ref<Label> labelReadyButtonDesc;
    std::vector<Ref<Node>> transButtons;  // one below each card
    std::vector<Ref<Sprite>> transButtonIcons;
    std::vector<Ref<Label>> transButtonLabels;

    State state = State::NO_DRAW;
    std::vector<int> offer;    // the weapons on the cards
    int64_t eventEndTime = 0;  // of the running sale; 0: none
};

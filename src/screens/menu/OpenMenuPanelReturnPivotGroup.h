#pragma once

#include "core/numbers/BigInteger.h"
#include "engine/scene/Node.h"

class Label;
class UIButtonSet;

// The side menu's return window: what going home brings, plain or doubled, and the way to plan it.
class OpenMenuPanelReturnPivotGroup : public Component {
    COMPONENT(OpenMenuPanelReturnPivotGroup, Component)

    void OnCreate() override;
    void Open();
    void Close();
    bool IsOpen() const { return GetNode()->IsActive(); }
    // Draws the window anew; does nothing while it is closed.
    void Refresh();

    void OnClickButtonReservation();

private:
    void ShowEventMark();
    bool CheckReturn(bool isDouble) const;
    void AskToReturn(bool isDouble);
    void Question(bool isDouble);
    void SendReturn(bool isDouble, const BigInteger& agreedPrice);

    Ref<Node> buttonClose, couponObj, eventObj, buttonReservation, planObj, cancelObj;
    Ref<Label> labelStage, labelKarma, labelCoupon, labelEventTime, labelDoubleKarma, labelReserved;
    Ref<UIButtonSet> buttonReturn, buttonDouble;
};

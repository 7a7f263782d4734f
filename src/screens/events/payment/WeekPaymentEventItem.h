#pragma once

#include "engine/scene/Node.h"
#include "net/operations/Events.h"

class Label;
class Sprite;

// A mark of the payment bar, and whether its present was sent.
class WeekPaymentEventItem : public Component {
    COMPONENT(WeekPaymentEventItem, Component)

    // The picture of a mark, also in the popup of its present.
    static std::string IconOf(const App::Net::EventItem& event);

    void Init(const Ref<App::Net::EventItem>& event, bool isRewarded);

private:
    void OnClickInfo();

    Ref<Node> buttonInfo, goActive, goDeActive;
    Ref<Label> labelPayment;
    Ref<Sprite> spriteIcon;
    Ref<App::Net::EventItem> eventItem;
};

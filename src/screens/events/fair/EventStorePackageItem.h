#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CBilling.h"

class Label;
class Sprite;

// A parcel of the fair, for real money. One that is paid but not delivered is fetched by the same road.
class EventStorePackageItem : public Component {
    COMPONENT(EventStorePackageItem, Component)

    void Init(const TBL::Data::CBilling& cbi);

private:
    void OnClickedPurchase();
    void OnClickedDetail();

    Ref<Label> labelTitle, labelSubTitle, labelCost, labelCurrency;
    Ref<Sprite> imgIcon, iconCurrency;
    Ref<Node> buttonPurchase, buttonDetail, buttonReceiveSet, goCostGrp;
    TBL::Data::CBilling CBi;
};

#pragma once

#include "engine/content/Template.h"
#include "engine/scene/Node.h"
#include "screens/events/EventGroup.h"

class AssetLabel;
class Label;
class ScrollView;
class Sprite;

// The fair: things for its own coins on one page, parcels for money on the other.
class EventStoreGrp : public Component, public EventGroup {
    COMPONENT(EventStoreGrp, Component)

    void Init();
    void Refresh(bool isPackage);  // one of the lists, where it stands
    void SetPosition() override;

private:
    void OnClickNormal() { Turn(false); }
    void OnClickPackage() { Turn(true); }
    void Turn(bool toPackages);
    void ShowThings();
    void ShowPackages();
    void ShowCoin();
    void ShowPeriods();

    Ref<Node> buttonNormal, buttonPackage, objNormalOn, objPackageOn, objPackageNoti, grid, gridPackage;
    Ref<Sprite> imgCoin;
    Ref<AssetLabel> purse;
    Ref<Label> labelOpenPeriod, labelDropPeriod;
    Ref<ScrollView> mPanel;
    Template itemPref, packagePref;
};

#pragma once

#include "engine/scene/Node.h"
#include "screens/heroes/costumes/CostumeOffer.h"

class Grid;
class Label;
class Sprite;

// A costume on its hanger: how it looks, and the one thing that can be done with it now.
class CostumeItem : public Component {
    COMPONENT(CostumeItem, Component)

    void Init(int costume);

private:
    TBL::Data::CCostume Row() const;
    void ShowButtons(const CostumeOffer& offer);
    void ShowSaleText(const CostumeOffer& offer);
    void ClickInfo();
    void ClickWear();
    void ClickTakeOff();
    void ClickClaim();

    Ref<Node> costumeEquippedGroup, costumeOffGroup, costumeUnavailableGroup, costumeAvailableGroup, buttonInfo,
        buttonReward, bgRed, bgGrey, buyBtn, wearBtn, wearingBtn;
    Ref<Grid> gridAvailableText;
    Ref<Sprite> costumeImage;
    Ref<Label> labelUnavailable, labelTitle, useTimeDesc;
    App::Net::Gate wearing;
    int currentCostumeIdx = 0;
};

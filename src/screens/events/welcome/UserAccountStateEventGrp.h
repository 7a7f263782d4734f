#pragma once

#include "engine/scene/Node.h"
#include "net/operations/AccountState.h"
#include "screens/events/EventGroup.h"
#include "tables/rows/CBilling.h"

class Label;
class Sprite;
struct PresentFace;

// The welcome of players who are new or back: first a present, and once that is taken a basket to buy.
class UserAccountStateEventGrp : public Component, public EventGroup {
    COMPONENT(UserAccountStateEventGrp, Component)
    struct Item {
        RECORD(Item)
        Ref<Node> go;
        Ref<Sprite> iconItem;
        Ref<Label> labelName, labelAmount;
    };

    // The basket, which may be none; the karma of the present; whether the present waits.
    void Init(const TBL::Data::CBilling& package, int64_t exp, bool isGiftWaiting);

private:
    void SetData();
    void ShowGift();
    void ShowPackage();
    void ShowItems(const std::vector<PresentFace>& faces);
    void ShowPrice();
    void ShowTexts();
    void RefreshEventPanel();
    void OnClickGetGift();
    void OnClickPurchase();
    void OnClickInfo();
    void ShowTaken(const App::Net::GetRewardForAccountState::Ack& ack);

    std::vector<Item> items;
    Ref<Node> titleGroupGift, titleGroupPackage, btnGetGift, btnPurchaseItem, btnClaimItem, btnInfo;
    std::vector<Ref<Sprite>> titlesGift, titlesPackage;  // by account state, from 1 on
    Ref<Sprite> bannerImage, iconCurrency;
    Ref<Label> labelSubTilte, labelDesc, labelTimeLeft, labelPrice, labelCurrency;

    TBL::Data::CBilling item;
    bool isGift = false;
    int64_t rewardExp = 0;
};

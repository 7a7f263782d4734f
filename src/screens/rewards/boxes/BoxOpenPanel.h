#pragma once

#include <vector>

#include "net/records/RewardList.h"
#include "screens/rewards/boxes/BoxGoods.h"
#include "tables/rows/CArmsShop.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/RewardScreens.h"

class Animator;
class AssetLabel;
class CheeringParty;
class Figure;
class Label;
class MoveTween;
class OpenBoxGoodsItem;
class ScaleTween;
class Sprite;
class UnitFigure;
class ZYUIWrapContent;

// Opens a box that the player has just got: it comes down, trembles and bursts, and what was in it jumps out one by
// one. A new hero runs in first.
class BoxOpenPanel : public TSBasePanel {
    COMPONENT(BoxOpenPanel, TSBasePanel)
    using Opening = App::UI::BoxOpening;
    static constexpr int JAR = Opening::JAR;

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    bool ActionAndroidBackButton() override;
    void ClickCloseBtn(const Ref<Node>& go) override;
    // Sends the new hero off after a while, unless the player is quicker.
    Routine ConfirmGetCharacter();
    // The goods stand over a box or the jar; without one they fill the stage.
    bool IsBox() const;

private:
    void OnCreate() override;
    void SetData(const App::Net::RewardList& rewards);
    void Reset();
    void MarkFirstOnes();
    void SetRewardGoodsList(const App::Net::RewardList& rewards);
    void SetRows();
    void MakeRoom(int newest);
    void OnInitializeItem(const Ref<Node>& row, int place, int index);
    void SetBox();
    void SetAsset();

    void Play(Routine scene);
    Routine ActionGetCharacter();
    void OnClickButtonConfirmCharacter();
    Routine ActionBoxMotion();
    Routine ActionJarMotions();
    Routine RevealGoods();
    Ref<OpenBoxGoodsItem> RowOf(int index) const;
    void OnCompleteJarSkeletonAnimation();

    void SetReBuyBtn();
    void BuyBox();
    void ShowBought(const App::Net::RewardList& rewards);

    Ref<Node> characterGroup, buttonConfirmCharacter;
    Ref<MoveTween> characterContainer;
    Ref<ScaleTween> characterWelcome;
    Ref<UnitFigure> character;

    Ref<Node> buttonOpen, buttonClose, buttonDisabled, buttonLimit, buttonOpenCostGroup, assetInfoGroup;
    Ref<Animator> coinTween;
    Ref<Sprite> iconAsset, iconCost;
    Ref<AssetLabel> labelAsset;
    Ref<Label> labelCost;

    Ref<Node> goodsContainer, boxShadow, shining, normalShining;
    Ref<ZYUIWrapContent> wrap;
    Ref<MoveTween> boxTween, itemGroupPositionTween;
    Ref<ScaleTween> itemGroupScaleTween;
    Ref<Sprite> closedBox, openedBox;
    Ref<Animator> aniShining;
    Ref<Figure> jar;
    Ref<CheeringParty> party;

    int boxIdx = 0;
    int charIdx = 0;  // the new hero who is on stage; 0: none
    std::vector<BoxGoods> nowList;
    int revealed = 0;  // how many of them have jumped out
    TBL::Data::CArmsShop shopItem;
    Routine scene;
};

#pragma once

#include "modes/cave/CaveScreen.h"
#include "net/connection/Ask.h"
#include "platform/Screens.h"
#include "screens/cave/run/CaveCountdown.h"
#include "ui/panels/base/TSBasePanel.h"

class Animator;
class Effect;
class Sprite;
namespace App::Game {
class Cave;
}

// Somebody stands in the cave: Glimmick with three lucky coins, of which the player takes one, or a stall with three
// boxes. Both wait a few seconds. Opened with a CaveOffer.
class CaveGoodsPanel : public TSBasePanel, public Platform::PausedForAdScreen {
    COMPONENT(CaveGoodsPanel, TSBasePanel)

    struct LuckyCoinItem {
        RECORD(LuckyCoinItem)
        void SetActive(bool isShown) { pivot->SetActive(isShown); }
        bool IsActive() const { return pivot->IsActive(); }
        void Spin();
        void Reveal(TBL::Data::CCaveBuffInfo row, int pcIdx);

        Ref<Node> pivot, infoGroup, partyApplyGroup, button;
        Ref<Sprite> iconParty;
        Ref<Label> labelParty, labelInfo;
        Ref<Node> drawFx;  // made at the first draw
    };

    struct GoodsItem {
        RECORD(GoodsItem)
        void SetActive(bool isShown);
        bool IsActive() const;
        void SetData(TBL::Data::CCaveShop row, bool isSold);

        Ref<Node> infoGroup, complete, button, activatedBtnState, deactivatedBtnState;
        Ref<Animator> pivot;
        Ref<Sprite> icon;
        Ref<Label> labelInfo, labelCost;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void SetData();  // shows the offer anew
    void ClickCloseBtn(const Ref<Node>&) override { OnClickedClose(); }
    // A video is over, or could not be shown.
    void Resume() override;

private:
    void OnCreate() override;
    bool Finish();
    void OnClickedClose();

    void ShowCoins();
    void HideChoices();
    Routine DrawCoins();
    void ShowChoices();
    void OnClickedGetBuff(int choice);
    void OnClickedRetryByAds();
    void OnClickedRetryByDiamond();
    void Redraw(bool isDiamond);

    void ShowGoods();
    int Segment() const;
    std::vector<int> BoughtHere() const;
    void OnClickedGoodsBuy(int place);
    void ShowSold(int place);

    std::vector<LuckyCoinItem> coins;
    std::vector<GoodsItem> goods;
    Ref<Node> buttonGrp, luckyCoinGrp, goodsGrp, buttonRetryByAds, buttonRetryByDiamond, buttonClose,
        buttonCloseLuckyCoin, retryDisableBtn, labelLuckyCoinMaxDesc;
    Ref<Label> labelRetryPrice, labelWaitingTimeLC, labelWaitingTimeS;

    Ref<App::Game::Cave> run;
    App::Game::CaveOffer offer;
    bool isOpen = false;      // the party still waits for the player
    bool isRevealed = false;  // the coins show what they do
    CaveCountdown countdown;
    App::Net::Gate asking;
};

#pragma once

#include "net/records/RewardList.h"
#include "screens/map/MapSelectionPanel.h"
#include "ui/panels/base/TSBasePanel.h"

class Animator;
class Figure;
class ScrollView;
class Slider;
class UISkeletonCharactersManager;
namespace App::Net {
struct MapGameRebornImmediatelyAck;
}

// Quick trips to the last map, a ticket each: choose how many, watch somebody run there while the server reckons, and
// see what came out of the boxes.
class MapCleanUpPanel : public TSBasePanel, public MapCleanUpScreen {
    COMPONENT(MapCleanUpPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::MAP_CLEAN_UP_PANEL;
        std::vector<int> party;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    bool ActionAndroidBackButton() override;
    // The tickets may have become more or fewer.
    void RefreshData() override;

    // The box tells of its opening.
    void BoxAniOpen();
    void BoxAniEnd();

private:
    enum class Page { TICKETS, RUN, RESULT };

    void OnCreate() override;
    void ShowTickets();
    void SetDepth(Page page);
    void FollowFuel();  // it comes back while one waits
    void SetTicketValue(int value);
    void OnChangeTicketProgress();
    void OnClickedClear();
    void OnClickedConfirm();
    void GameRebornImmediatelyResp(const App::Net::MapGameRebornImmediatelyAck& ack);

    void CreateCharacter();
    void CharacterMove() { run = Start(Run()); }
    Routine Run();

    Ref<Node> buttonClose, buttonGo, buttonConfirm, buttonPlus, buttonMinus;
    Ref<Sprite> signPlus, signMinus;
    Ref<Node> objAble, objDisAble, Depth01, Depth02, DepthEffect;
    Ref<Label> labelGetStage, labelGetKarma, labelGetBox, labelGetTicket, labelMax, labelResultKarma, labelResultBox;
    Ref<Slider> sliderTicket;
    Ref<Tween> openEffectTween, openDepth02Tween;
    Ref<Node> mapObj, imageBox, itemTable;
    Ref<UISkeletonCharactersManager> charPivot;
    Ref<Animator> boxAnimation;
    Ref<ScrollView> scrollView;
    std::string resultSound, boxOpenSound, boxOpenSoundHidden;

    std::vector<int> deckList;
    int currentTicketCount = 0;
    int progressStage = 0, gainBox = 0;  // of one trip
    BigInteger gainKarma;

    Routine run;
    int charIdx = 0;
    Ref<Figure> runner;
    bool hasAnswer = false;
    App::Net::RewardList totalRewards;
    bool isHidden = false;  // a guild weapon is among them
};

#pragma once

#include <optional>

#include "model/rules/SleepWatch.h"
#include "net/operations/Sleeping.h"
#include "screens/sleep/GoodnightOutPanel.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class Sprite;
class TableLayout;
class Tween;

// The sleeping party, the road of its dream, and what it has found there so far.
class GoodnightPanel : public TSBasePanel {
    COMPONENT(GoodnightPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::GOODNIGHT_PANEL;
        Ref<const App::Net::SleepGet::Ack> promise;  // until it is there, the scene stays dark
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void SetActive(bool shown) { mainPanel->SetActive(shown); }
    // Back from the shop, where tickets and diamonds were bought for the waking.
    void SetRefreshGoodNightOutPanel();

private:
    enum SleepTimeMode { Sleeping = 0, MaxSleeping = 9 };

    // Who talks in his sleep.
    struct TipItem {
        RECORD(TipItem)
        void Speech(const std::string& key) const;
        void Rest() const;

        Ref<Node> bubble;
        Ref<Label> speech;
        Ref<Sprite> charSpr;  // the Z above him
        Ref<Tween> tween;
    };

    void OnFrame() override;
    void OnFocus(bool gained) override;

    void Reckon();
    void CheckSeason();
    void SetInfo();
    void SetOreInfo();
    void SetTimeInfo();
    void SetMapSprite(int mapId);
    void MoveBackGround();
    Routine TalkInSleep();
    void ClickGoodnightInfoBtn();
    GoodnightOutPanel::Opening Tonight() const;
    void ClickGoodnightOutBtn();

    std::optional<App::Game::SleepWatch> watch;
    SleepTimeMode currentMode = Sleeping;
    int64_t shownSecond = 0;
    int64_t nextSeasonCheck = 0;
    Routine talk;

    Ref<Label> labelWhere, labelProcess, labelTimer, labelKarma, labelStage, labelReborn, labelRemainTimer,
        labelAllTime, labelExpState, labelItemState;
    std::vector<Ref<Label>> labelBoxCountList, labelOreCountList;
    Ref<Node> oreSeasonEndEmpty, oreSeasonEndTitle, oreFarming, buttonConfirm, buttonInfo;
    std::vector<TipItem> tipList;
    Ref<TableLayout> contentGrid;

    float moveSpeed = 0.2f;                                     // of the dream, in the world's units
    std::vector<std::string> mapBackGroundList, mapGroundList;  // pictures, one for each map
    std::vector<Ref<Sprite>> mapBackGround, mapGround;          // two of each, one after the other
};

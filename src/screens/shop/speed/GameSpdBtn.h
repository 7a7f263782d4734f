#pragma once

#include "screens/main/icons/BubbleIcon.h"

class Label;
class Sprite;

// The speed of the fight and, beside it, the boots for the way there, each with the time it still lasts. A touch on the
// speed turns it off and on, or leads to its sale. For battle screens without the icons of the main screen.
class GameSpdBtn : public BubbleIcon {
    COMPONENT(GameSpdBtn, BubbleIcon)

    void SetGameSpdData();
    void SetRunBuffData();
    // Turns a speed that was switched off on again.
    void ResetGameSpeed();
    void GameSpeendBtnClick();
    void GameRunBuffBtnClick();

private:
    void OnCreate() override;
    void OnFrame() override;
    void ProcessGameSpdTimer();
    void ProcessRunBuffTimer();

    Ref<Node> GOGameSpd, GORunSpd, SPGameSpdRoll, GOBubble;
    Ref<Sprite> SPGameSpdIcon;
    Ref<Label> LBGameSpdTimer, LBGameRunTimer;
    int nowGameSpd = 1;
    bool prevIgnoreSpd = false;
    bool isRunBuff = false;
};

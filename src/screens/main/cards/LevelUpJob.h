#pragma once

#include <deque>

#include "engine/scene/Node.h"

class BaseCharItem;
class UpAndFadeNum;
class ZYUISoundPlay;

// Makes a card a level-up button. A tap buys one level; held, it buys again every 0.2 s, more levels the longer it is
// held. All buttons of a screen put themselves into one queue, which the screen works off one at a time.
class LevelUpJob : public Component {
    COMPONENT(LevelUpJob, Component)
    struct Queue : Object, std::deque<Lease<LevelUpJob>> {};

    void Init(int unitIdx, const Ref<Queue>& queue);
    void LvlUpBtnClick(const Ref<Node>& sender);
    void LvlUpBtnPress(const Ref<Node>& sender, bool pressed);
    // Presses or releases it without a finger.
    void SetPressed(bool pressed);
    // The same for the automatic level-up, which lets go only of what it holds itself.
    void SetHeldByItself(bool held);

    // One job. The callback always runs, and hears whether a level was gained.
    Routine LevelUp(Handler<bool> callback);
    Routine ProcessAutoLevelUp(Handler<bool> callback);

    float timeAutoLevelUp = 0;

private:
    struct Search;

    void OnFrame() override;
    void OnDisable() override { SetPressed(false); }
    int LevelsAsked();
    void Commit(int levels);
    void SetUnitLevelUp();
    void ActionEffect(int levels);

    int idx = 0;
    Ref<Queue> jobs;
    Lease<ZYUISoundPlay> soundPlay;
    Lease<BaseCharItem> item;
    Lease<UpAndFadeNum> gained;  // the number over the card
    bool nowPress = false;
    bool isAutoLevelUp = false;  // the press is not the player's
    bool hasRisen = false;       // since the press began
    float time = 0;              // since the last repeat
    float totalTime = 0;         // since the press
    int pMax = -1;               // the most levels that a job asks for
};

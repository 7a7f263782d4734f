#pragma once

#include <string>

#include "engine/base/Event.h"

// What single kinds of unit ask of modes and screens that stand on higher floors.
namespace App::Unit {

// The story mode and the planet mode derive from it.
class StageBeginSender {
public:
    virtual ~StageBeginSender() = default;
    // Sends the mode's begin request; `onSuccess` runs once a good reply is applied, else `onRefused` hears the result.
    virtual void SendBegin(int forReborn, Action onSuccess, Handler<const std::string&> onRefused = nullptr) = 0;
};

// MAIN_PANEL
class SkillGaugeScreen {
public:
    virtual ~SkillGaugeScreen() = default;
    // Nothing when no slot shows that character.
    virtual void SetSkillGauge(int charIdx, int gauge) = 0;
};

// The class that is the Core::Panels implements it.
class HelperProgressBar {
public:
    virtual ~HelperProgressBar() = default;
    virtual void UpdateProcessBar(float process, float CoolTime, bool isReward) = 0;
    // The progress last shown; 0 when it was shown for another cool time.
    virtual float GetHelperProcess(float CoolTime) = 0;
};

}  // namespace App::Unit

#pragma once
#include <string>

#include "engine/system/Replaceable.h"

namespace Core {

// The game manager as the floors below it see it; its header explains each call. Without one nothing happens.
class Application : public Replaceable<Application> {
public:
    static constexpr int USUAL_END_DELAY = 3;

    static std::shared_ptr<Application> MakeDefault() { return std::make_shared<Application>(); }

    virtual void Reload() {}
    virtual bool IsReloading() const { return false; }
    virtual int ScenarioEndDelay() { return USUAL_END_DELAY; }
    virtual void CompleteGoogleAchievement(int /*partyLv*/) {}

    virtual void OnSkillLvUp(int /*idx*/, int /*skill*/, int /*kind*/, int /*level*/) {}
    virtual void OnPcLevelUp() {}
    virtual void TellAll() {}  // that has gathered, ahead of a request whose answer depends on it

    virtual void StartBGM() {}
    virtual void StopBGM() {}

    virtual std::string GetLogMessage() const { return {}; }
    virtual void ShowLog() {}
};

}  // namespace Core

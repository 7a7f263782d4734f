#pragma once
#include "core/enums/GAME_MODE.h"
#include "core/numbers/BigInteger.h"
#include "engine/base/NamedEnum.h"
#include "engine/system/Replaceable.h"

namespace Core {

// Who can hold the battle. Each lets go only of its own pause, so the battle goes on once all have.
NAMED_ENUM(Pauser, GAME, SCREENS, REPORT, RETURN, START_HOUSE, FREEZE);

// What the floors below the battle ask of the game mode that is running. Without one nothing happens.
class RunningBattle : public Replaceable<RunningBattle> {
public:
    static std::shared_ptr<RunningBattle> MakeDefault() { return std::make_shared<RunningBattle>(); }

    virtual App::Enum::GAME_MODE Mode() const { return App::Enum::GAME_MODE::NONE; }
    virtual int StageNo() const { return 0; }
    virtual void Pause(Pauser) {}
    virtual void Resume(Pauser) {}
    virtual void LoadForce(int /*stageNo*/, bool /*bOffMove*/) {}

    virtual BigInteger RebornReward(bool /*isDouble*/) { return 0; }  // for the highest stage cleared
    virtual BigInteger RebornBaseReward(int /*stage*/) { return 0; }
    virtual void OnRecvMapGameReturn() {}  // plays the return in place
    virtual void OnOffReward() {}          // opens the offline reward
    virtual void OnSystemPopup(int /*type*/, int /*param*/) {}
};

}  // namespace Core

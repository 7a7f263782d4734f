#pragma once

#include "core/numbers/BigInteger.h"
#include "engine/system/Replaceable.h"

// What units ask of modes and screens that stand on higher floors. A mode derives from the one that is its own.
namespace App::Unit {

// The story and the planets time the rage of the whole party.
class PartyRage {
public:
    virtual ~PartyRage() = default;
    virtual float RemainRageTime() const = 0;
};

class CaveField {
public:
    virtual ~CaveField() = default;
    virtual bool IsDashing() const = 0;
    // World units a second at which the cave scrolls by.
    virtual float MOVETOPOSSPD() const = 0;
};

class MineField {
public:
    virtual ~MineField() = default;
    virtual bool IsBonusMode() const = 0;
    virtual bool IsBattleEnd() const = 0;
    virtual bool IsWaveEnd() const = 0;
    virtual int Life() const = 0;
    virtual void StoneTouch() = 0;

    int remainMonsterCount = 0;
    BigInteger remainGoldCount;
};

// The main screen of the mine defence.
class MineScreen {
public:
    virtual ~MineScreen() = default;
    virtual void SetText(bool all) = 0;
    virtual void SetRemainMonster(int count) = 0;
};

// The level of game speed that the player has bought: 1 to 3.
class SpeedLevel : public Replaceable<SpeedLevel> {
public:
    static std::shared_ptr<SpeedLevel> MakeDefault() { return std::make_shared<SpeedLevel>(); }

    virtual int GetSpeed() { return 1; }
};

}  // namespace App::Unit

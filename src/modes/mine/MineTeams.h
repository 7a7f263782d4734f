#pragma once

#include <vector>

#include "core/numbers/BigInteger.h"
#include "engine/base/Ref.h"
#include "tables/rows/CMineLevelInfo.h"

namespace App::Data {
class Unit;
}
namespace App::Unit {
class PC;
}

namespace App::Game {

// How well a character suits a wave.
enum class RECOMMEND_TYPE { INVAILD, NORMAL, UNSUITABLE, SUITABLE };

// One place of the two teams, those who fight and those who wait, and whoever has it.
struct BattleUnit {
    bool IsVacant() const { return !data; }
    bool IsAlive() const;
    int Grade() const;
    int Kills() const;

    int primaryKey = 0;  // the place in its team, from 0
    bool isStandBy = false;
    int charIdx = 0;       // 0: nobody
    int level = 1;         // in this run; screens show one less
    Ref<Data::Unit> data;  // none also for a character that the account no longer has
    Lease<Unit::PC> unit;  // none once it has fallen
    float coolTime = 0;    // until it may fight again
    int earlierKills = 0;  // before it fell and was revived
};

using Teams = std::vector<BattleUnit>;

// INVAILD for nobody, and for everybody in a wave that does not exist.
RECOMMEND_TYPE Rate(TBL::Data::CMineLevelInfo wave, int charIdx);

struct Change {
    BattleUnit *out, *in;
};
// Who makes room for whom in that wave: the places of the fallen and empty ones first, then the weakest. Among
// characters of the same rating only a better one comes in.
std::vector<Change> ChooseChanges(Teams& teams, TBL::Data::CMineLevelInfo wave);

// The fighters whom that wave suits first, and of those the best.
std::vector<BattleUnit*> InLevelOrder(Teams& teams, TBL::Data::CMineLevelInfo wave);

}  // namespace App::Game

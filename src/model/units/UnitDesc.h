#pragma once

#include <string>
#include <vector>

#include "core/enums/ACHIEVE_KILL_MON.h"
#include "core/enums/UNIT_TYPE_AIRGROUND.h"
#include "core/enums/UNIT_TYPE_ATK.h"
#include "core/enums/UNIT_TYPE_SIZE.h"
#include "core/pools/Pool.h"
#include "engine/base/OrderedMap.h"

namespace TBL::Data {
struct CCharacter;
struct CHelper;
struct CMonster;
struct CPets;
}  // namespace TBL::Data

namespace App {

// The values of a UnitDesc. What a kind of row does not have keeps the value written here.
struct UnitValues {
    struct CSeqNo {
        int idx;
        int grade;  // at which the skill opens
    };

    int ID = 0;
    std::string Name;
    std::string CharacterIcon;
    std::string Weapon;  // the folder of a character's weapon pictures
    std::string Skin;
    std::string RunSound;
    float Height = 0;
    float Width = 0;  // to each side of the unit's position
    Enum::UNIT_TYPE_AIRGROUND AirGround{};
    int Type = 0;  // Type1 + Type2
    Enum::UNIT_TYPE_ATK Type1{};
    Enum::UNIT_TYPE_SIZE Type2{};
    Enum::ACHIEVE_KILL_MON AchieveType{};
    int Pos = 0;  // place in the line-up; -1: none
    float Immune = 0;

    float HP = 0, ATK = 0, DEF = 0, MDEF = 0, CRIT = 0, CPOW = 0, HIT = 0, DOD = 0, ATTDELAY = 0, MOVSPD = 0;
    float HP_inc = 0, ATT_inc = 0, DEF_inc = 0, HIT_inc = 0, DOD_inc = 0;  // for each level
    int HIT_inc_start_Lv = 0;
    float Max_ATTDELAY = 0.01f;
    float Max_MOVSPD = 14;

    std::vector<int> SkillSeq;
    std::vector<CSeqNo> SkillSeq2;   // SkillSeq up to its first 0: the rotation
    OrderedMap<int, int> SkillOpen;  // SeqNo to the grade at which it opens
    int RageSkill = 0, MineSkill = 0, BeginSkill = 0;
};

// As what a beaten monster counts for the honours.
Enum::ACHIEVE_KILL_MON KindOfKill(TBL::Data::CMonster row);

// What the tables say of one unit, whichever table it stands in. Filled once, then only read.
class UnitDesc : public Core::PooledObject, public UnitValues {
public:
    // The first two throw when the rotation names a skill without an Active row.
    void Init(TBL::Data::CCharacter row);
    void Init(TBL::Data::CMonster row);
    void Init(TBL::Data::CHelper row);
    void Init(TBL::Data::CPets row);

    void CleanUp() override;
};

}  // namespace App

namespace Global::Pool {
inline Core::Pool<App::UnitDesc>& UnitDesc() {
    return Service<Core::Pool<App::UnitDesc>>();
}
}  // namespace Global::Pool

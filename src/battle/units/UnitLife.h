#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/enums/SKILL_MOVE.h"
#include "core/enums/UNIT_ANI.h"
#include "core/enums/UNIT_STATE.h"
#include "core/numbers/BigInteger.h"
#include "core/pools/WaitTimer.h"
#include "engine/base/Geometry.h"
#include "engine/motion/tween/TweenHandle.h"
#include "engine/scene/Routine.h"

class Figure;
class HpBar;
class Node;

namespace App::Data {
class CActive;
}

namespace App::Unit {

class GameUnit;

// Where a unit stands in the order of its skills.
struct SkillRotation {
    size_t place = 0;
    bool found = false;  // in this pass
    bool ended = false;  // a whole pass found nothing: it gives `last` for good
    Lease<Data::CActive> last;
};

// The nodes that a unit shows.
struct UnitBody {
    Ref<Node> goViewer;  // the root of all; this is what moves
    Ref<Node> goUnit;    // the body
    Ref<Node> goHp, goShadow;
    Ref<Node> tpRoot, tpHead;
    Lease<::HpBar> hpBar;
    Ref<Figure> aniMgr;
};

// All that a GameUnit is during one life. The next life begins with the values written here, so a new field needs
// nothing else. Each part belongs to the file of GameUnit that is named above it, which forgets it by `part = {}`.
struct UnitLife : UnitBody {
    // Copied, not moved: so the lists keep their memory from life to life.
    UnitLife& operator=(const UnitLife&) = default;

    // States
    Enum::UNIT_STATE loggedState{};
    bool isClearStage = false;  // no enemy is left: it walks to the goal
    Routine pDance, pJump;

    // Targets, Walking
    Lease<GameUnit> target;
    struct Search {
        Lease<GameUnit> moveTarget;  // in rage: whom it walks to while it has no target
        int failures = 0;
    } search;
    double lastFindTime = -1;
    bool LastLookAt = false;  // the body is mirrored
    Vec3 originalPosition;    // its place in a line-up that it keeps to

    // Animation
    Enum::UNIT_ANI aniNow{};
    std::string aniName;
    bool ignoreKeyEvent = false;
    // Chooses between the idle and run animations of a figure made of parts.
    enum class UNIT_FORM { DEFAULT, SKIN_NEAR, SKIN_FAR };
    UNIT_FORM unitForm = UNIT_FORM::DEFAULT;

    // Skills
    SkillRotation iSkill;
    Lease<Data::CActive> pSkill;
    int lastSkillIdx = 0;
    bool isSkillUsed = false;  // pSkill is under way, or the fight ended over it

    // Damage
    struct Health {
        BigInteger max;  // 0 until it is worked out
        BigInteger now;
        int quarters = 4;  // of the maximum, at the lowest so far
    } hp;
    bool deadBySkill = false;

    // Buffs
    float stunTime = 0;
    struct Words {
        std::vector<std::string_view> queue;
        float wait = 1;
    } words;
    TweenHandle scaleTween;

    // Motions
    struct Push {
        float time = 0;
        float groundY = 0;  // from which it took off
        Routine motion;
    } push;
    struct Dash {
        Enum::SKILL_MOVE state = Enum::SKILL_MOVE::READY;
        Lease<Data::CActive> skill;
        bool isReverse = false;
        float aniStart = 0;  // where it begins within the skill's animation
        float aniRest = 0;   // what is left of the animation after it
        Routine motion;
    } dash;
    bool ignoreCamFocus = false;

    // Scripts
    struct Rage {
        bool isOn = false;
        float time = 0;
        Lease<Node> effect;
    } rage;
    struct Flash {
        float alpha = 0;
        Color color;
        int steps = 0;
        float remaining = 0;
        bool over = false;
    };
    std::optional<Flash> flash;  // of a hit, as far as it has come
    struct Speech {
        Routine motion;
        Lease<Node> bubble;
        float time = 0;
    } speech;
    struct LevelUp {
        Lease<Node> effect;
        Lease<Core::WaitTimer> timer;
    } levelUp;
    struct CaveDash {
        bool isOn = false;
        Lease<Node> effect;
    } caveDash;
    struct Summoned {
        float total = 0, left = 0;
        bool isOver = false;
    } summoned;
    bool bMineMode = false;
    Routine runningAway;

    // Effects, Display
    std::vector<Lease<Node>> effects;
    struct Costume {
        int idx = 0;
        Lease<Node> plainFx, fastFx;
    } costume;
    Lease<Node> poisonImage;

    // For the modes
    bool IsCamFocus = false;
    int minePrimaryKey = 0;  // of a monster in the mine defence, as these two
    int waveNum = 0;
    BigInteger gainGold;
};

}  // namespace App::Unit

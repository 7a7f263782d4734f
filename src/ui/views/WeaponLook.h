#pragma once

#include <string>
#include <string_view>

#include "core/enums/WeaponEnhanceState.h"

namespace App::UI {

struct GradeItem;

// Where a weapon is drawn. It looks a little different in each place: see PLACES in the .cpp.
enum class WeaponPlace { LIST, BOX, CARD, UPGRADE, SALE, DRAW };

// How a weapon looks at this moment, owned or not. Whatever draws one asks here and decides nothing itself.
// Throws for a weapon without an Arms row.
struct WeaponLook {
    enum class Icon { WEAPON, HOLY, TREASURE };  // which of a widget's three icons shows it

    WeaponLook(int weaponIdx, WeaponPlace place);

    Icon icon = Icon::WEAPON;
    bool isGuild;
    std::string atlas, sprite;  // of the icon
    int grade;                  // 1 to 9; of a battle pet's part without its 90
    std::string gradeSprite;
    const GradeItem* colours;  // none for the grade of an empty part

    bool owned;
    int level = 0;               // 0 when not owned
    int step = 0;                // how often it was transcended
    int count = 0;               // copies held
    int need = 0, cost = 0;      // copies and stones for the next level; 0 at the cap of its step
    std::string levelText;       // empty when not owned
    std::string frame, gemSlot;  // around it and below its gems; empty at step 0

    // The copies.
    std::string progress;  // "3/5"; at the cap the copies alone
    float bar = 0;         // 0 to 1
    bool isMax = false;    // the bar takes its other colour
    bool isRipe = false;   // enough for the next level: the small arrow

    // The buttons below it.
    Enum::WeaponEnhanceState state;
    bool isFinished = false;  // at its cap with no step left to take: "fully upgraded"
    bool showsLack = false;   // what is missing stands there
    std::string_view lack;    // the key of its text
};

}  // namespace App::UI

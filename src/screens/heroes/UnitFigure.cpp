/*
 * Shows one unit as an animated figure in the costume and weapon it has equipped. Show turns the
 * index into art, skins, an idle animation, a scale and a weapon, in that order, each step
 * replacing what the last unit left on the same body. OnCreate has to run first, because Show
 * scales from the size saved there.
 */
#include "screens/heroes/UnitFigure.h"

#include "battle/kinds/WeaponSlots.h"
#include "engine/base/Text.h"
#include "engine/motion/figure/Figure.h"
#include "tables/Tables.h"
#include "tables/rows/CAni.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/Cparts.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

DESCRIBE(UnitFigure) {
    FIELD(body);
}

namespace {

// Collects one skin for a costume above 0, then the skin of each parts row whose arms ID matches
// an equipped weapon. A unit without a base or bpbase adds nothing for it, so the list may be
// empty.
std::vector<std::string> SkinsOf(const App::UI::Unit& unit) {
    std::vector<std::string> skins;
    if (const int costume = unit.Base() ? unit.Base()->Costume() : 0; costume > 0)
        skins.push_back(Table::Reader().Costume[costume].SkinName());
    if (unit.Bpbase())
        for (const auto& [part, weapon] : unit.Bpbase()->Weapon())
            for (const auto [idx, row] : Table::Reader().parts)
                if (row.ArmsID() == weapon) skins.push_back(row.Skin());
    return skins;
}

}  // namespace

void UnitFigure::OnCreate() {
    // Show multiplies this saved scale afresh, so that shrinking one tall unit doesn't carry over
    // to the next.
    scale = body->GetNode()->LocalScale();
}

void UnitFigure::Show(int idx) {
    const auto& tables = Table::Reader();
    const auto unit = Global::UI::Data().Unit()[idx];
    const TBL::Data::CAni moves = tables.Ani[idx];
    // A figure that stands there already goes on moving.
    if (std::exchange(shown, idx) != idx) body->SetArt("heroes/" + Text::Of(idx));
    body->SetSkins(SkinsOf(*unit));
    body->SetAnimation(moves.Idle(), true);

    App::Unit::WeaponSlots::Disarm(*body);
    const auto row = tables.Character.Find(idx);
    constexpr float MOST_HEROES = 2.5f, WITH_A_BIRD_ON_TOP = 2.2f;
    const bool isTall = row && row.Height() > MOST_HEROES;
    // A height of 4.4 gives 2.2 / 4.4, so half the saved scale; a height of 2.5 or less, or a
    // missing row, keeps it whole.
    body->GetNode()->SetLocalScale(scale * (isTall ? WITH_A_BIRD_ON_TOP / row.Height() : 1));
    // The unit's own weapon comes first, then the default of its table row, then 0 when there is
    // neither.
    const int weapon = unit->Base() ? unit->Base()->Weapon() : row ? row.DefaultArmsID() : 0;
    if (const auto arms = tables.Arms.Find(weapon); row && arms)
        App::Unit::WeaponSlots::Arm(*body, row.Weapon(), arms.Sprite());
}

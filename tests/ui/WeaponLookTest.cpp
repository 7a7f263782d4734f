/*
 * Checks what a WeaponLook says of a weapon at different places of the interface. The fixture
 * writes small tables of costs and level caps. The one test then walks a list of cases: it clears
 * the weapon from the inventory, adds the item a case asks for, builds the look and compares it,
 * flattened to one string, with the expected text.
 */
#include "tests/support/KnownRows.h"
#include "tests/support/UserTest.h"
#include "ui/views/Data.h"
#include "ui/views/WeaponLook.h"

namespace {

using App::UI::WeaponLook;
using enum App::UI::WeaponPlace;

constexpr int TREASURE = 2001001;

class WeaponLooks : public UserTest {
protected:
    // The second level takes 4 copies, the third 6, later ones none. The caps are 2, 5, 6 and 7. The holy one is sold.
    WeaponLooks() {
        std::string rows;
        // The grades share the same costs and caps, so where two grades differ in the cases, these
        // rows are not the cause.
        for (const int grade : {1, 6, 7, 8, 93})
            rows +=
                Text::Format(R"({0}{{"Grade": {1}, "LvCap": [2, 5, 6, 7], "ArmsCost": [4, 6, 0], "StoneCost": [1]}})",
                             rows.empty() ? "" : ", ", grade);
        TestTables::UseWorld(
            {{"ArmsLvUp", "[" + rows + "]"}, {"ArmsShop", R"([{"Index": 1, "ShopType": 3, "BoxID": 1006}])"}});
    }
    void Own(int weapon, int level, int copies, int step) {
        const auto item = Make<App::Net::WeaponItem>(weapon, level, copies);
        item->_g = step;
        user.WeaponInven().Set(weapon, item);
    }
    // Each flag brings its own leading space, so an unset one leaves no trace. An empty levelText
    // still leaves the space before it, which is why some expected strings end in one.
    static std::string Told(const WeaponLook& look) {
        return Text::Format("{0} {1}{2}{3}{4}{5} {6} {7}", look.progress, look.bar, look.isRipe ? " ripe" : "",
                            look.isMax ? " max" : "", look.isFinished ? " finished" : "",
                            look.showsLack ? " lacks" : "", look.gradeSprite, look.levelText);
    }
};

TEST_F(WeaponLooks, EachPlaceTellsOfTheCopiesInItsWay) {
    // The step picks the cap: level 2 at step 0 has reached the cap of 2 and is max, while level 7
    // at step 3 has reached the last cap of 7 and is finished too. SALE looks past the cap, so the
    // same level 2 shows 9/6 there. The bar stops at 1, as with 5 of 4 copies.
    const struct {
        int weapon, level, copies, step;  // level 0: not owned
        App::UI::WeaponPlace place;
        const char* told;
    } CASES[] = {
        {SWORD, 1, 1, 0, LIST, "1/4 0.25 lacks weapon_grade_01 +1"},
        {SWORD, 1, 5, 0, LIST, "5/4 1 ripe lacks weapon_grade_01 +1"},
        {SWORD, 2, 9, 0, LIST, "9 1 max weapon_grade_01 +2"},
        {SWORD, 7, 9, 3, CARD, "9 1 max finished weapon_grade_01 +7"},
        {SWORD, 2, 9, 0, SALE, "9/6 1 ripe weapon_grade_01 "},
        {SWORD, 1, 1, 0, DRAW, "1/4 0.25 lacks weapon_grade_01 1"},
        // free of copies
        {SWORD, 3, 0, 1, LIST, "0/0 0 ripe weapon_grade_01 +3"},
        {SWORD, 3, 0, 1, CARD, "0 1 ripe weapon_grade_01 +3"},
        {SWORD, 3, 0, 1, SALE, "0/0 1 ripe weapon_grade_01 "},
        // not owned
        {SWORD, 0, 0, 0, LIST, "0/0 0 lacks weapon_grade_01 "},
        {SWORD, 0, 0, 0, BOX, "0/6 0 lacks weapon_grade_01 "},
        {SWORD, 0, 0, 0, UPGRADE, "0/4 0 lacks weapon_grade_01 "},
        {SWORD, 0, 0, 0, SALE, "0/1 0 lacks weapon_grade_01 "},
        // grades of their own
        {HOLY, 1, 0, 0, CARD, "0/4 0 weapon_grade_06 +1"},
        {HOLY, 1, 0, 0, UPGRADE, "0/4 0 lacks weapon_grade_06 +1"},
        {HOLY, 2, 0, 0, CARD, "0 1 max finished weapon_grade_06 +2"},
        {TREASURE, 2, 0, 0, CARD, "0 1 max weapon_grade_07 +2"},
        {TREASURE, 2, 0, 0, UPGRADE, "0 1 max finished weapon_grade_07 +2"},
        {MYTHIC, 1, 0, 0, LIST, "0/4 0 lacks weapon_grade_08 +1"},
        {MYTHIC, 1, 0, 0, CARD, "0/4 0 lacks weapon_grade_18 +1"},
        {HAT, 1, 0, 0, CARD, "0/4 0 lacks weapon_grade_03 +1"},
    };
    for (const auto& [weapon, level, copies, step, place, told] : CASES) {
        // The cases share one user, so the item of the case before has to go first. Without this a
        // case of level 0 would find the weapon still owned.
        user.WeaponInven().Remove(weapon);
        Global::UI::Data().WeaponClear();
        if (level > 0) Own(weapon, level, copies, step);
        EXPECT_EQ(Told({weapon, place}), told)
            << weapon << " level " << level << " in place " << static_cast<int>(place);
    }
}

}  // namespace

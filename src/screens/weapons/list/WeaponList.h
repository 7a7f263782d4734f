#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "engine/scene/Node.h"

class WeaponItem;
class ZYUIWrapContent;
namespace TBL::Data {
struct CArms;
}

// The weapons of one unit, owned or not, in the order of their table. A tap on an owned one raises it.
class WeaponList : public Component {
    COMPONENT(WeaponList, Component)

    void Init(int charIdx, bool isHoly, bool isHelper);
    // Lists what can be given away, the common ones first. A tap on an owned one goes to the action.
    void Init(int charIdx, Handler<int> itemSelectAction);

    bool IsEmpty() const { return curWeaponList.empty(); }
    void UnselectWeapon();
    // The marks follow what the unit wears now.
    void EqiupWeapon();
    // Draws that weapon anew, or all by force.
    void RefreshWeapon(int weaponIdx, bool isForce);
    // The owned neighbour in the list; -1 at its ends.
    int GetPrevNextIdx(int nowIdx, bool isPrev) const { return OwnedNeighbour(curWeaponList, nowIdx, isPrev); }
    static int OwnedNeighbour(const std::vector<int>& weapons, int nowIdx, bool isPrev);

    // The type of the weapons that a unit can wear, and those weapons: the plain ones, the holy ones, or the helper's
    // treasures.
    static int UnitTypeOf(int unit);
    static std::vector<int> WeaponsOf(int unit, bool isHoly, bool isHelper);

private:
    void Show(std::vector<int> weapons);
    void FillRow(WeaponItem& row, int index);
    std::vector<Ref<WeaponItem>> Rows() const;

    Ref<ZYUIWrapContent> weaponWrap;
    int nowCharIdx = 0;
    std::vector<int> curWeaponList;
    Handler<int> itemSelectAction;
};

#pragma once

#include <map>
#include <utility>

#include "ui/views/WeaponItem.h"

namespace App::UI {

// How many owned weapons of each grade have reached each step of transcendence.
class TransCount {
public:
    TransCount();  // from the inventory

    // After a successful transcendence; the step is read from the weapon. Throws for one that is not owned.
    void PlusTransCount(int idx, int transGrade);
    int GetCount(int wpGrade, int transGrade) const;

private:
    std::map<std::pair<int, int>, int> counts;
};

// The views of the owned weapons, each made when it is first asked for.
class UIWeapon : public Object {
public:
    Ref<WeaponItem> operator[](int idx);  // throws for a weapon that was never owned
    void Set(int idx, Ref<WeaponItem> view) { items.Set(idx, std::move(view)); }
    bool ContainsKey(int idx);
    void SetKey(int idx);
    void Refreash(int idx) { SetKey(idx); }

    // The owned kinds that are not holy.
    int GetWeaponTotalCount() const;

    TransCount transCount;

private:
    OrderedMap<int, Ref<WeaponItem>> items;
};

}  // namespace App::UI

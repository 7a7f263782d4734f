#pragma once

#include "engine/system/Replaceable.h"

namespace App::UI {

// The cached view data, as far as scene changes and the game's events make it stale.
class ViewCache : public Replaceable<ViewCache> {
public:
    static std::shared_ptr<ViewCache> MakeDefault() { return std::make_shared<ViewCache>(); }

    virtual void UnitClear() {}
    virtual void WeaponClear() {}
    virtual void SetUnitInfo(bool /*onlyUnitMap*/) {}
    virtual void InitWeapon() {}
    // ResetBase of that character's view.
    virtual void ResetUnit(int /*charIdx*/) {}

    // False when there was no line.
    virtual bool ClearGuildChat() { return false; }
    virtual void FillGuildChat(int /*lettersPerLine*/) {}
};

}  // namespace App::UI

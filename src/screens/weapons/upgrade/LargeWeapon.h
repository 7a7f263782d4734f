#pragma once

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Texture.h"
#include "model/rules/WeaponUtil.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"

// A weapon shown large on its thread, and the note that tells its story.
namespace LargeWeapon {

inline void ShowPicture(Texture& picture, TBL::Data::CArms weapon) {
    picture.SetArt(Text::Format("weapons/{0}_large", weapon.Sprite()));
}

// The parts of an outfit share a story. Without one there is no note: the label stands on it.
inline void TellStory(Label& label, TBL::Data::CArms weapon) {
    const int outfit = WeaponUtil::GetBattlePetWeaponSetIndex(weapon.ID());
    const std::string key = outfit > 0 ? Text::Format("LORE_SET_{0}", outfit) : Text::Format("LORE_{0}", weapon.ID());
    label.SetKey(key);
    label.GetNode()->Parent()->SetActive(Table::Reader().UIText.Contains(key));
}

}  // namespace LargeWeapon

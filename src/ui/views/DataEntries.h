#pragma once

#include "model/units/BattlePet.h"
#include "ui/views/Achievement.h"
#include "ui/views/BuffShopMap.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"
#include "ui/views/GameSpeed.h"
#include "ui/views/GuildChat.h"
#include "ui/views/HotDeal.h"
#include "ui/views/IAPInfo.h"
#include "ui/views/PvP.h"
#include "ui/views/TexturePool.h"
#include "ui/views/UIDatabase.h"
#include "ui/views/UIWeapon.h"
#include "ui/views/Unit.h"

namespace App::UI {

// What the cache holds, kept out of its header; only its own bodies include this.
struct Data::Entries {
    std::optional<UnitMap> unitMap;
    std::optional<std::vector<int>> sortedPC, sortedCharInven;
    OrderedMap<int, Ref<Net::BattlePet>> battlePetWeaponMap;  // the live records, so that later changes show
    Ref<UIWeapon> weaponMap;
    Ref<BuffShopMap> buffShopMap;
    Ref<UI::IAPInfo> iapInfo;
    std::optional<UI::GameSpeed> gameSpeed;
    std::optional<UI::GuildChat> guildChat;
    UI::HotDeal hotDeal;
    UI::Achievement achievement;
    Ref<UI::UIDatabase> uiDatabase;
    UI::Dungeon dungeon;
    UI::PvP pvp;
    UI::TexturePool texturePool;
};

}  // namespace App::UI

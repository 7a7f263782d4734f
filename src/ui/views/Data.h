#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/time/LocalTime.h"
#include "engine/base/Ref.h"
#include "net/records/Stats.h"
#include "ui/helpers/AtlasPool.h"
#include "ui/views/DisplayTables.h"

namespace TBL::Data {
class CCostume_Ability;
}

namespace App::UI {

class Achievement;
class BuffShopMap;
class Dungeon;
class GameSpeed;
class GuildChat;
class HotDeal;
class IAPInfo;
class PvP;
class TexturePool;
class UIDatabase;
class UIWeapon;
class Unit;

// The cache of view models: each is built on first use and kept, until the panel manager says that it is stale
// (docs/views.md). Include the header of the entry you read. Inside App::UI the model is `App::Data`, in full.
class Data : public DisplayTables {
public:
    // By row id; throws for any other.
    struct UnitMap : OrderedMap<int, Ref<UI::Unit>> {
        Ref<UI::Unit> operator[](int idx) const;
    };
    static constexpr int NO_PET = -100;

    Data();
    ~Data();

    // Units: DataUnits.cpp.
    const UnitMap& Unit();
    void UnitClear();
    // Binds the views to the account anew; unless for a battle pet, also makes both orders anew.
    void SetUnitInfo(bool isBattlePet);
    // The party, and all owned characters, the front-most first.
    std::vector<int> SortedPC();
    std::vector<int> SortedCharInven();
    void SetSortedPC();
    void SetSortedCharacterInven();

    // The weapons that battle pets wear: DataUnits.cpp.
    bool IsEquipedBattlePetWeapon(int weaponIdx);
    bool IsEquipedBattlePetWeapon(int weaponIdx, int& charIdx);
    void UnSetBattlePetWeapon(int weaponIdx);
    // That pet's icon and colour if it wears the weapon; else "-" and white.
    std::string WembSpriteName(int charidx, int weaponidx, Color& flagColor);

    UIWeapon& Weapon();
    void InitWeapon() { Weapon(); }
    void WeaponClear();
    static int GetTransNum();
    static std::string GetTransGradeFrameName(int transGrade);

    // What a unit gains from all owned weapons of its type, whoever wields them, and from its costumes:
    // DataCollections.cpp.
    using CollectionStats = OrderedMap<Enum::STAT_TARGET, Net::Stats>;
    static CollectionStats GetWeaponColletionStats(int idx);
    static CollectionStats GetColletionStats(int idx);
    static float GetCollectionStat(int idx, Enum::STAT_TARGET target, Enum::STATS type);

    // Costumes; a group holds the same costume for a limited time and for good.
    static std::vector<TBL::Data::CCostume_Ability> GetCostumeAbilitys(int group);
    static std::vector<int> GetCharCostumeList(int charIdx);  // those to show, in order
    static bool IsAllCostumeBuy(int charIdx);                 // nothing on offer is left to buy
    static bool IsAllCostumeBuy();                            // for any owned character
    static bool IsHaveGroupCostume(int group);

    // The badge of a party level; without one, of the player's.
    static std::string GetAccountIcon(int level);
    static std::string GetAccountIcon();
    static std::string GetAccountBg(int level);
    static std::string GetAccountBg();

    BuffShopMap& BuffShop();
    UI::HotDeal& HotDeal();
    UI::Achievement& Achievement();
    UI::GuildChat& GuildChat();
    const UI::UIDatabase& UIDatabaseInst();
    UI::GameSpeed& GameSpeed();
    UI::Dungeon& Dungeon();
    UI::PvP& PvP();
    UI::IAPInfo& IAPInfo();
    UI::TexturePool& TexturePool();
    static UI::AtlasPool& AtlasPool() { return Global::UI::AtlasPool(); }

    // Kept on the device, for each account.
    static void SaveDonationNotifyDate();
    static LocalTime GetDonationNotifyDate();  // yesterday when there is none
    static void SaveStartDashRebornCount(const std::string& id, const std::string& val);
    static std::string GetStartDashRebornCount(const std::string& id);

private:
    void InitUnit();
    void SetBattlePetWeaponMap();

    struct Entries;
    std::unique_ptr<Entries> entries;
};

}  // namespace App::UI

namespace Global::UI {
App::UI::Data& Data();
Ref<App::UI::Unit> ViewOf(int unit);  // a hero, the helper or a battle pet
}  // namespace Global::UI

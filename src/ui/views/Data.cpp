#include "ui/views/Data.h"

#include "battle/units/SpeedLevel.h"
#include "core/time/CUtils.h"
#include "engine/system/Prefs.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CArmsTranscendence.h"
#include "ui/views/DataEntries.h"

namespace App::UI {

namespace {

// Tells the battle what the speed view knows.
class BoughtSpeed : public App::Unit::SpeedLevel {
    int GetSpeed() override { return Global::Data::User().IsLoaded() ? Global::UI::Data().GameSpeed().GetSpeed() : 1; }
};

template <class T>
T& MadeOnce(Ref<T>& entry) {
    if (!entry) entry = Make<T>();
    return *entry;
}

std::string DonationKey() {
    return "Donation_Notify" + Global::Data::User().Uid();
}

std::string StartDashKey(const std::string& id) {
    return Text::Format("{0}_{1}_{2}", "start_dash_reborn_cnt_", Global::Data::User().Uid(), id);
}

}  // namespace

Data::Data() : entries(std::make_unique<Entries>()) {
    App::Unit::SpeedLevel::Use<BoughtSpeed>();
}

Data::~Data() = default;

UIWeapon& Data::Weapon() {
    return MadeOnce(entries->weaponMap);
}

void Data::WeaponClear() {
    entries->weaponMap = nullptr;
}

int Data::GetTransNum() {
    return Table::Reader().ArmsTranscendence[1].PriceLength();
}

std::string Data::GetTransGradeFrameName(int transGrade) {
    return Text::Format("weapon_border_trans_{0:00}", transGrade);
}

BuffShopMap& Data::BuffShop() {
    return MadeOnce(entries->buffShopMap);
}

GameSpeed& Data::GameSpeed() {
    return entries->gameSpeed ? *entries->gameSpeed : entries->gameSpeed.emplace();
}

Dungeon& Data::Dungeon() {
    return entries->dungeon;
}

PvP& Data::PvP() {
    return entries->pvp;
}

IAPInfo& Data::IAPInfo() {
    return MadeOnce(entries->iapInfo);
}

TexturePool& Data::TexturePool() {
    return entries->texturePool;
}

void Data::SaveDonationNotifyDate() {
    Prefs::SetString(DonationKey(), Global::Utils().ToLocalTime().ToString());
}

LocalTime Data::GetDonationNotifyDate() {
    return LocalTime::TryParse(Prefs::GetString(DonationKey())).value_or(LocalTime::DeviceNow().Date().AddDays(-1));
}

void Data::SaveStartDashRebornCount(const std::string& id, const std::string& val) {
    Prefs::SetString(StartDashKey(id), val);
    Prefs::Save();
}

std::string Data::GetStartDashRebornCount(const std::string& id) {
    return Prefs::GetString(StartDashKey(id));
}

}  // namespace App::UI

App::UI::Data& Global::UI::Data() {
    return Service<App::UI::Data>();
}

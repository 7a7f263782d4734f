/*
 * Hands out the view models held in Entries, and makes several of them only when they are first
 * asked for. The constructor registers two adapters, through which other code reads the bought
 * speed and clears or refills the guild chat. Getters return references into the entries, so one
 * from Weapon() should not be kept across WeaponClear. The last methods store small notes in
 * Prefs.
 */
#include "ui/views/Data.h"

#include "battle/units/SpeedLevel.h"
#include "core/scene/Resource.h"
#include "core/time/CUtils.h"
#include "engine/system/Prefs.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CArmsTranscendence.h"
#include "ui/panels/links/GuildChatLines.h"
#include "ui/views/DataEntries.h"

namespace App::UI {

namespace {

// Tells the battle what the speed view knows.
class BoughtSpeed : public App::Unit::SpeedLevel {
    // Answers 1 until the account is loaded, and doesn't make the speed view before then.
    int GetSpeed() override { return Global::Data::User().IsLoaded() ? Global::UI::Data().GameSpeed().GetSpeed() : 1; }
};

// Tells the panel manager which of the guild's talk is shown.
class ShownTalk : public GuildChatLines {
public:
    // Refers to the optional and not to a chat, so it can be registered before GuildChat() has
    // made one.
    explicit ShownTalk(std::optional<GuildChat>& lines) : lines(lines) {}

private:
    // True only when there were lines to drop.
    bool Clear() override {
        if (!lines || lines->chatList.empty()) return false;
        lines->chatList.clear();
        return true;
    }
    // Unlike Clear, this needs a chat that exists; a Clear that returned true proves it.
    void Fill(int lettersPerLine) override { lines->SetData(lettersPerLine); }

    std::optional<GuildChat>& lines;
};

template <class T>
T& MadeOnce(Ref<T>& entry) {
    // An entry set to null, as WeaponClear does, is built anew on the next call.
    if (!entry) entry = Make<T>();
    return *entry;
}

std::string DonationKey() {
    return "Donation_Notify" + Global::Data::User().Uid();
}

std::string StartDashKey(const std::string& id) {
    // The first part brings its own underscore: uid 5 and id 7 give start_dash_reborn_cnt__5_7.
    // Dropping the double underscore would lose the counts already stored.
    return Text::Format("{0}_{1}_{2}", "start_dash_reborn_cnt_", Global::Data::User().Uid(), id);
}

}  // namespace

Data::Data() : entries(std::make_unique<Entries>()) {
    App::Unit::SpeedLevel::Use<BoughtSpeed>();
    GuildChatLines::Use<ShownTalk>(entries->guildChat);
}

// Defined here because unique_ptr needs the complete type of Entries to delete it.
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

HotDeal& Data::HotDeal() {
    return entries->hotDeal;
}

Achievement& Data::Achievement() {
    return entries->achievement;
}

GuildChat& Data::GuildChat() {
    if (!entries->guildChat) entries->guildChat.emplace().SetData(UI::GuildChat::LETTERS_PER_LINE);
    return *entries->guildChat;
}

const UIDatabase& Data::UIDatabaseInst() {
    if (!entries->uiDatabase)
        entries->uiDatabase = Global::Manager::Resource().LoadUiResource("UI/UIDatadase", true)->Get<UIDatabase>();
    return *entries->uiDatabase;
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
    // Missing and unreadable text are treated alike. On the 10th at 15:00 by the device clock, the
    // answer is the start of the 9th.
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

Ref<App::UI::Unit> Global::UI::ViewOf(int unit) {
    return Data().Unit()[unit];
}

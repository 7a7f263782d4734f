#include "screens/weapons/decks/Loadouts.h"

#include "engine/base/Text.h"
#include "model/rules/WeaponUtil.h"
#include "model/units/BattlePet.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Weapons.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"

namespace Loadouts {
namespace {

using enum App::Enum::UI_PANEL;
using App::Net::Deck;
using App::Net::DeckSave;
using Global::Data::User;

Ref<Deck> Saved(DECK_SLOT slot) {
    return User().Decks().GetOr(static_cast<int>(slot));
}

// What messages call the deck.
std::string TitleOf(DECK_SLOT slot) {
    switch (slot) {
        case DECK_SLOT::PVP: return Util::UIText("UI_SaveDeck_009");
        case DECK_SLOT::RETURN: return Util::UIText("UI_SaveDeck_013");
        case DECK_SLOT::RAID: return Util::UIText("UI_SaveDeck_015");
        case DECK_SLOT::MINE: return Util::UIText("UI_SaveDeck_018");
        case DECK_SLOT::CAVE: return Util::UIText("UI_SaveDeck_020");
        default: break;
    }
    const std::string name = NameOf(slot);
    return name.empty() ? Util::UIText("UI_WEAPON_SAVE_TEXT_03") : name;
}

// Puts the weapons of a deck on and gathers the names of those that are gone or fit no more.
class Fitting {
public:
    void Dress(int unit, const Deck::EquipInfo& gear) {
        const Ref<App::Data::PC> hero = User().FindPC(unit);
        if (gear.holyWeaponIdx > 0)
            TryOn(gear.holyWeaponIdx, [&] {
                if (hero->HolyWeapon() != gear.holyWeaponIdx) hero->SetHolyWeapon(gear.holyWeaponIdx);
            });
        if (gear.weaponIdx > 0)
            TryOn(gear.weaponIdx, [&] {
                if (hero->Weapon() != gear.weaponIdx) hero->SetWeapon(gear.weaponIdx);
            });
    }

    // A part that the deck leaves out becomes bare. One that another pet wears is taken from it.
    void Dress(int unit, const Deck::EquipBattlePetInfo& gear) {
        const Ref<App::Data::BattlePet> pet = User().BattlePets().GetOr(unit);
        if (!pet) return;
        for (int part = 1; part <= WeaponUtil::maxNumInSet; ++part) {
            const int saved = gear.weapons.GetOr(part);
            const int weapon = saved != 0 ? saved : WeaponUtil::BareWeapon(part);
            TryOn(weapon, [&] {
                if (pet->Weapon().GetOr(part) == weapon) return;
                if (!WeaponUtil::IsBareWeapon(weapon)) Global::UI::Data().UnSetBattlePetWeapon(weapon);
                pet->SetWeapon(weapon);
            });
        }
    }

    const std::string& Missing() const { return missing; }

private:
    template <class F>
    void TryOn(int weapon, F wear) {
        try {
            wear();
        } catch (const std::exception&) {
            const auto row = Table::Reader().Arms.Find(weapon);
            missing += (missing.empty() ? "" : ", ") + (row ? row.Name() : Text::Of(weapon));
        }
    }

    std::string missing;
};

void Send(const Ref<DeckSave::Req>& request, const Action& saved) {
    const auto take = [=](const DeckSave::Ack&) {
        User().AddDeck(request->idx, request->ToDeck());
        saved();
    };
    Ask<DeckSave>(request, take, {.covered = true});
}

}  // namespace

DECK_SLOT SlotAt(size_t place) {
    return EnumValues<DECK_SLOT>().at(place);
}

std::string NameOf(DECK_SLOT slot) {
    const Ref<Deck> deck = Saved(slot);
    return deck ? deck->name : "";
}

bool CanPutOn(DECK_SLOT slot) {
    return IsOwn(slot) ? User().IsAbleUseDeck(static_cast<int>(slot)) : static_cast<bool>(Saved(slot));
}

void PutOn(DECK_SLOT slot) {
    if (!CanPutOn(slot)) return;
    const Ref<Deck> deck = Saved(slot);
    Fitting fitting;
    for (const auto& [unit, gear] : deck->items) fitting.Dress(unit, *gear);
    for (const auto& [unit, gear] : deck->battlePets) fitting.Dress(unit, *gear);

    App::UI::Panel& panels = Global::UI::Panel();
    if (const Ref<BasePanel> heroes = panels.GetActiveBasePanel(GAME_INFO_PANEL)) heroes->Reload();
    const std::string told = Text::Format(Util::UIText("UI_SaveDeck_011"), TitleOf(slot));
    if (fitting.Missing().empty()) return panels.ShowToast(told);
    panels.ShowMessage(told + "\n" + Text::Format(Util::UIText("UI_DECK_GONE"), fitting.Missing()));
}

void Save(DECK_SLOT slot, const Action& saved) {
    const auto request = Make<DeckSave::Req>();
    request->idx = static_cast<int>(slot);
    request->name = NameOf(slot);
    const auto note = [&](const auto& units) {
        for (const auto& [idx, unit] : units) {
            const auto gear = Make<Deck::EquipInfo>();
            gear->weaponIdx = unit->weapon;
            gear->holyWeaponIdx = unit->equipHolyWeapon;
            request->items.Add(idx, gear);
        }
    };
    note(User().CharacterInven());
    note(User().HelperInven());
    for (const auto& [idx, pet] : User().BattlePetInven()) {
        if (pet->weapons.IsEmpty()) continue;
        const auto gear = Make<Deck::EquipBattlePetInfo>();
        gear->weapons = pet->weapons;
        request->battlePets.Add(idx, gear);
    }
    Send(request, [=] {
        Global::UI::Panel().ShowToast(Text::Format(Util::UIText("UI_SaveDeck_007"), TitleOf(slot)));
        Global::UI::Panel().RefreshWeaponInfo();
        saved();
    });
}

void Rename(DECK_SLOT slot, const std::string& name, const Action& saved) {
    const auto request = Make<DeckSave::Req>();
    request->idx = static_cast<int>(slot);
    request->name = name;
    if (const Ref<Deck> deck = Saved(slot)) {
        request->items = deck->items;
        request->battlePets = deck->battlePets;
    }
    Send(request, saved);
}

}  // namespace Loadouts

// Heroes, weapons and the other things of an account. New ones are set up as the client sets up its own copy of them.
#include "core/enums/SHOP_BUFF.h"
#include "core/enums/WEAPON_GRADE.h"
#include "engine/base/Numbers.h"
#include "model/units/Wardrobe.h"
#include "practice/account/Player.h"
#include "tables/Tables.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/CHelper.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CShop.h"
#include "tables/rows/CStandby.h"

namespace Practice {
namespace {

// The grade must be set before OpenSkills, which compares it with the grade at which each skill
// opens.
template <class T>
Ref<T> MakeUnit(int idx) {
    auto unit = Make<T>();
    unit->idx = idx;
    unit->level.SetValue(1);
    unit->grade.SetValue(0);
    return unit;
}

// A skill that is already there is left alone, so its progress survives another call. One that is
// open from grade 0 is made with 1, one that opens later with 0.
void Learn(SkillMap& skills, int key, int openGrade, int grade) {
    if (openGrade <= grade && !skills.Contains(key)) skills.Add(key, Make<Skill>(key, openGrade == 0));
}

// Takes the first match in the order of the inventory. Without a match the hero stays as it was.
void EquipOwnedHolyWeapon(Character& hero, int unitType, WeaponInven& weapons) {
    for (const auto& [idx, weapon] : weapons) {
        const auto row = Table::Reader().Arms.Find(weapon->_i);
        if (!row || row.Type() != unitType || row.RealGrade() != WEAPON_GRADE::Holy) continue;
        hero.equipHolyWeapon = weapon->_i;
        weapon->_e = 1;
        return;
    }
}

}  // namespace

// Helpers come first: an idx found in both maps gives the helper.
Ref<Character> Player::Hero(int idx) const {
    if (account->helpers.Contains(idx)) return account->helpers[idx];
    Require(account->characters.Contains(idx), NOT_OWNED);
    return account->characters[idx];
}

// The item is shared with the inventory, so callers change the account through it.
Ref<WeaponItem> Player::Weapon(int idx) const {
    Require(account->weaponInven.Contains(idx), NOT_OWNED);
    return account->weaponInven[idx];
}

// The entry stays even at 0 copies, so the weapon still counts as owned. Negative copies are
// refused, since taking them would add some.
Ref<WeaponItem> Player::TakeWeapon(int idx, int copies) {
    const Ref<WeaponItem> weapon = Weapon(idx);
    Require(copies >= 0);
    Require(copies <= weapon->_c, NOT_ENOUGH);
    weapon->_c -= copies;
    return weapon;
}

// Returns what is left. Of 3 boxes, taking 3 removes the entry and returns 0; taking 4 fails
// before anything changes.
int Player::TakeBox(int boxId, int count) {
    Require(count > 0);
    const int left = account->boxInven.GetOr(boxId) - count;
    Require(left >= 0, NOT_ENOUGH);
    if (left > 0)
        account->boxInven.Set(boxId, left);
    else
        account->boxInven.Remove(boxId);
    return left;
}

// Accepts from one to largest heroes, each owned and named once. Helpers do not pass, though Hero
// would find them.
void Player::CheckParty(const std::vector<int>& party, int largest) const {
    Require(!party.empty() && std::ssize(party) <= largest);
    for (const int idx : party) {
        Require(account->characters.Contains(idx), NOT_OWNED);
        Require(std::ranges::count(party, idx) == 1);
    }
}

// Can be called again when the grade has risen: it adds what has opened since and keeps the rest.
void Player::OpenSkills(Character& hero) {
    const int grade = hero.grade.ToInt();
    for (const auto& row : Table::GenData().Active.GetOr(hero.idx))
        Learn(hero.active, row.SeqNo(), row.OpenGrade(), grade);
    for (const auto& row : Table::GenData().Passive.GetOr(hero.idx))
        Learn(hero.passive, row.ID(), row.OpenGrade(), grade);
    for (const auto [id, row] : Table::Reader().Standby) {
        if (row.CharIdx() != hero.idx) continue;
        Learn(hero.standby, id, row.OpenGrade(), grade);
        // A hero who starts over goes on to use this skill from the wings.
        const auto used = Table::Reader().Active.Find(row.SkillID());
        // The standby map is keyed by the row's id, the active map by SeqNo. The active skill is
        // added only if Learn has put the standby skill there, now or earlier.
        if (used && hero.standby.Contains(id) && !hero.active.Contains(used.SeqNo()))
            hero.active.Add(used.SeqNo(), Make<Skill>(used.SeqNo(), 0));
    }
}

// A hero who is already owned is left unchanged, with no second weapon or costume.
void Player::AddHero(int idx) {
    const auto row = Table::Reader().Character[idx];
    if (account->characters.Contains(idx)) return;

    const auto hero = MakeUnit<Character>(idx);
    hero->costume = row.DefaultCostume();
    hero->param = "{}";
    OpenSkills(*hero);
    account->characters.Add(idx, hero);

    // The hero is already in the account, but the object is shared, so what is set from here on
    // still reaches it.
    if (row.DefaultArmsID() > 0) {
        hero->weapon = row.DefaultArmsID();
        AddWeapon(hero->weapon, 1);
        // Weapon insists on ownership, so AddWeapon has to come first.
        Weapon(hero->weapon)->_e = 1;
        // Looked for only when the hero has a default weapon.
        EquipOwnedHolyWeapon(*hero, row.UnitType(), account->weaponInven);
    }
    if (hero->costume > 0) AddCostume(hero->costume);
    // Joins the party while there is a free slot. The count keeps a hero from standing in it
    // twice, which CheckParty would refuse.
    const bool hasRoom = std::ssize(Party()) < Table::ConstInt("Char_Slot_Travel");
    if (hasRoom && !std::ranges::count(Party(), idx)) Party().push_back(idx);
}

// Unlike AddHero, this gives no default weapon or costume and leaves the party alone. The first
// helper becomes the chosen one, as 0 stands for none.
void Player::AddHelper(int idx) {
    const auto row = Table::Reader().Helper[idx];
    if (account->helpers.Contains(idx)) return;

    const auto helper = MakeUnit<Helper>(idx);
    OpenSkills(*helper);
    EquipOwnedHolyWeapon(*helper, row.UnitType(), account->weaponInven);
    account->helpers.Add(idx, helper);
    if (account->helper == 0) account->helper = idx;
}

void Player::AddBattlePet(int idx) {
    const auto row = Table::Reader().Character[idx];
    if (account->battlepets.Contains(idx)) return;

    const auto pet = MakeUnit<BattlePet>(idx);
    pet->costume = row.DefaultCostume();
    // Slots count from 1, and each holds its own placeholder: slot 2 gets BARE_PARTS + 2.
    for (int slot = 1; slot <= PART_SLOTS; ++slot) pet->weapons.Add(slot, BARE_PARTS + slot);
    account->battlepets.Add(idx, pet);
}

void Player::AddWeapon(int idx, int copies) {
    const int grade = Table::Reader().Arms[idx].Grade();
    // An entry that TakeWeapon has emptied is used again, with the rest of its state.
    if (!account->weaponInven.Contains(idx)) account->weaponInven.Set(idx, Make<WeaponItem>(idx, 1, 0));
    int& held = Weapon(idx)->_c;
    // Added up as double, because the sum of two ints could overflow.
    held = ToInt(static_cast<double>(held) + copies);
    Achieve(ACHIEVE_TYPE::GAIN_WEAPON, copies);
    Did(Deed::WEAPON_ACQUISITION, copies, grade);
}

// Buying an owned costume again replaces its record. Time left is kept: at 1000, an old end of
// 1500 is extended from 1500, one of 800 from 1000.
Ref<Costume> Player::AddCostume(int idx) {
    const auto row = Table::Reader().Costume[idx];
    const Ref<Costume> owned = account->costumeMap.GetOr(idx);

    const auto costume = Make<Costume>();
    costume->idx = idx;
    costume->buyDate = Now();
    costume->ttl = App::Data::EndOfUse(row, std::max(Now(), owned ? owned->ttl : 0));

    account->costumeMap.Set(costume);
    Achieve(ACHIEVE_TYPE::BUY_COSTUME, 1, row.CostumeGID());
    return costume;
}

// A timed item stays at level 1 and gains time; a lasting one gains levels.
Ref<ShopReward> Player::AddShopItem(int idx, int count) {
    const auto row = Table::Reader().Shop[idx];
    const auto item = Make<ShopReward>();
    // Starts from the owned item's level and times, so the additions below build on them.
    if (const Ref<Shop> owned = account->shops.GetOr(idx)) static_cast<Shop&>(*item) = *owned;
    item->_i = idx;

    const auto kind = static_cast<SHOP_BUFF>(row.Type());
    // These kinds keep the moment of their end in _c; other timed kinds only add to the time in
    // _t.
    const bool endsByTheClock =
        kind == SHOP_BUFF::GOLD_BUY || kind == SHOP_BUFF::AUTO_LEVEL_UP || kind == SHOP_BUFF::REBORN_TICKET;
    if (row.Lifetime() == 0) {
        // A MaxLevel of 0 sets no limit. Level 4 plus 3 with a maximum of 5 gives 5.
        item->_l = row.MaxLevel() > 0 ? std::min(item->_l + count, row.MaxLevel()) : item->_l + count;
    } else if (endsByTheClock) {
        item->_l = 1;
        // At 1000, with an end of 1600, two items of 300 seconds move the end to 2200, and _t
        // becomes 1200. An end that has passed counts from now instead.
        item->_c = std::max<double>(item->_c, Now()) + row.Lifetime() * count;
        item->_t = static_cast<float>(item->_c - Now());
    } else {
        item->_l = 1;
        item->_t += row.Lifetime() * count;
    }
    // The account gets its own copy of the Shop part, so later changes to the returned reward do
    // not reach it.
    account->shops.Add(idx, Make<Shop>(static_cast<const Shop&>(*item)));
    return item;
}

}  // namespace Practice

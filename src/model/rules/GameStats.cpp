/*
 * Adds up the bonuses of an account into one Result. Calculate drives a Calculation through its
 * steps in a fixed order: Weapons and Passive collect the sources, Account sums their common share
 * and adds costumes and shop items, then Character and Helper build each unit's stats on those
 * totals. In stage mode LuckyCoin comes last, because it alters finished sums. The split between
 * OWN and COMMON keeps a bonus from being counted twice. The shop and set functions further down
 * also serve callers that need a single figure.
 */
#include "model/rules/GameStats.h"

#include <unordered_set>

#include "core/links/Player.h"
#include "core/links/RunningBattle.h"
#include "core/log/AppLogger.h"
#include "core/time/CUtils.h"
#include "engine/base/Log.h"
#include "model/rules/WeaponUtil.h"
#include "model/units/BattlePet.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/lookups/AccountLvMap.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsTranscendence.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/CCostume_Ability.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CShop.h"

namespace App::Game::GameStats {
namespace {

using Enum::SHOP_BUFF;
using Enum::STAT_TARGET;
using Enum::STATS;

constexpr int WHILE_EQUIPPED = 1;  // ArmsPassive.EquipPossess

// The tables of bonuses all name their columns alike.
template <class Row>
CStat StatOf(Row row, float value) {
    // The value is passed in because the tables differ in how they derive it from level or grade.
    return {static_cast<STATS>(row.Type()), static_cast<STAT_TARGET>(row.Target()), value};
}

void Add(Result::TargetGroup& group, const CStat& stat) {
    group[stat.Target][stat.Type] += stat.Value;
}

void Add(Net::Stats& total, const Net::Stats& more) {
    for (const auto& [kind, value] : more) total[kind] += value;
}

// Whom a sum is for: one unit takes the target UNIT, the account all other targets.
enum class Share { OWN, COMMON };

bool IsFor(Share share, STAT_TARGET target) {
    // True when both sides agree, so a target belongs to exactly one share.
    return (target == STAT_TARGET::UNIT) == (share == Share::OWN);
}

void Add(Net::Stats& total, const Result::TargetGroup& group, Share share) {
    for (const auto& [target, stats] : group)
        if (IsFor(share, target)) Add(total, stats);
}

void Add(Net::Stats& total, const Result::Weapon& weapon, Share share) {
    // Bonuses of possession are already grouped by target, while those of worn weapons are kept as
    // a list of single stats.
    Add(total, weapon.collection, share);
    for (const CStat& stat : weapon.equip)
        if (IsFor(share, stat.Target)) total[stat.Type] += stat.Value;
}

Ref<Net::Deck> SavedDeck(const Net::Account& account, int deck) {
    // A slot of 0 or less, or one that the account has not saved, gives null, and what is worn now
    // applies.
    return deck > 0 ? account.decks.GetOr(deck) : nullptr;
}

// The set's bonuses that the levels of the owned weapons have opened.
std::vector<TBL::Data::CArmsPassive> OpenSetPassives(TBL::Data::CPetArmsSet set, const Net::WeaponInven& owned) {
    std::vector<TBL::Data::CArmsPassive> passives;
    // The order counts from 1, the table's array from 0.
    for (int order = 1; order <= WeaponUtil::maxNumInSet; ++order)
        if (WeaponUtil::LockByLevel(set, order, owned) == Enum::BATTLE_PET_LOCK_WEAPON_TYPE::NONE)
            passives.push_back(Table::Reader().ArmsPassive[set.ActivateArmsPassive(order - 1)]);
    return passives;
}

// What each battle pet wears, in the saved deck or else now. Those of the deck come first: they keep a part that
// another one wears by now.
using PetGear = OrderedMap<int, const Net::BattleWeapons*>;

// The map points into the account and the deck without owning them, so both must outlive it.
PetGear GearOf(const Net::Account& account, const Ref<Net::Deck>& deck) {
    PetGear gear;
    if (deck)
        for (const auto& [id, pet] : deck->battlePets)
            if (pet) gear.Set(static_cast<int>(id), &pet->weapons);
    // A pet that the deck already covers keeps its saved gear.
    for (const auto& [id, pet] : account.battlepets)
        if (!gear.Contains(pet->idx)) gear.Set(pet->idx, &pet->weapons);
    return gear;
}

// The first wearer found wins, so the order in which GearOf fills the map decides when two pets
// list the same part. A result of 0 means that nobody wears it.
int WearerOf(const PetGear& gear, int weapon) {
    for (const auto& [pet, parts] : gear)
        for (const auto& [part, worn] : *parts)
            if (worn == weapon) return pet;
    return 0;
}

float PassiveValue(TBL::Data::CPassive row, int level) {
    // Most kinds grow in a straight line from level 1: parameters 10 and 2 give 10 + 2 * 4 = 18 at
    // level 5.
    if (!IsADH(static_cast<STATS>(row.Type())))
        return row.Parameter(0) + row.Parameter(1) * static_cast<float>(level - 1);
    // ADH kinds grow by a power of the level. With a first parameter of 10 and an exponent of 0.5,
    // level 4 gives 20; levels below 2 give the plain 10.
    return row.Parameter(0) * (level < 2 ? 1 : std::pow(static_cast<float>(level), Table::Const("ADH_par")));
}

// One run over an account. The steps go from the sources of bonuses to the account's totals, and from there to each
// unit's.
class Calculation {
public:
    // The parameter deck hides the member, hence this->deck. The member must stay declared before
    // gear, which is built from it.
    Calculation(const Net::Account& account, int deck, Result& result)
        : account(account), deck(SavedDeck(account, deck)), gear(GearOf(account, this->deck)), result(result) {}

    void Weapons();
    void Passive();
    void Account();
    void Character();
    void Helper();
    void LuckyCoin();

private:
    void FindEquipped();
    void Weapon(const Net::WeaponItem& item, TBL::Data::CArms arms);
    void SetBonus(int weapon, int pet);
    void Transcendence(int weaponGrade, int step, int weapons);
    void Passive(const Net::Character& unit);
    void Costumes();
    void ShopItems();
    void Total(int id, const Result::Weapon* weapons);
    Result::Character& Unit(int id);

    // Held by reference: the account and the result must outlive the run, and the result is filled
    // in place.
    const Net::Account& account;
    const Ref<Net::Deck> deck;
    const PetGear gear;
    Result& result;
    // Weapon indices worn by heroes, helpers or battle pets. FindEquipped fills it before any
    // weapon is valued.
    std::unordered_set<int> equipped;
};

void Calculation::FindEquipped() {
    const auto hold = [this](const Net::Character& unit) {
        const Gear worn = GearIn(deck, unit);
        // The saved deck takes precedence over what the unit wears now. An index of 0 or less is
        // an empty place.
        for (const int weapon : {worn.weapon, worn.holyWeapon})
            if (weapon > 0) equipped.insert(weapon);
    };
    for (const auto& [id, unit] : account.characters) hold(*unit);
    for (const auto& [id, unit] : account.helpers) hold(*unit);
    // Indices up to the last bare weapon stand for an empty part and must not count as equipped.
    for (const auto& [pet, parts] : gear)
        for (const auto& [part, weapon] : *parts)
            if (weapon > WeaponUtil::BareWeapon(WeaponUtil::maxNumInSet)) equipped.insert(weapon);
}

void Calculation::Weapons() {
    FindEquipped();
    OrderedMap<int, OrderedMap<int, int>> transcended;  // how many, by weapon grade and step
    for (const auto& [id, item] : account.weaponInven) {
        // Weapons below level 1 give nothing and do not count towards transcendence either.
        if (item->Level() < 1) continue;
        const auto arms = Table::Reader().Arms.Find(item->Idx());
        // An unknown weapon is logged and skipped, so the rest of the account is still summed.
        if (!arms) {
            AppLogger::Warn(">>> GameStats.weapon. idx:{0}. not_existed", item->Idx());
            continue;
        }
        Weapon(*item, arms);
        // The outer key is the weapon's grade in the table, the inner one the step that the item
        // has reached. Two grade 5 weapons at step 2 and one at step 3 lead to the calls (5, 2, 2)
        // and (5, 3, 1). Pet gear that nobody wears is counted here too.
        if (item->Grade() >= 1) ++transcended[arms.Grade()][item->Grade()];
    }
    for (const auto& [weaponGrade, steps] : transcended)
        for (const auto& [step, weapons] : steps) Transcendence(weaponGrade, step, weapons);
}

void Calculation::Weapon(const Net::WeaponItem& item, TBL::Data::CArms arms) {
    // A weapon without rows was logged when the account was loaded, and must not take all other bonuses with it.
    const auto* passives = Table::GenData().ArmsPassive.Find(item.Idx());
    if (!passives) return;
    const bool isPetGear = arms.Type() == Enum::BATTLE_PET::UNIT_TYPE;
    // Pet gear is filed under the pet that wears it, other weapons under their unit type;
    // Character() looks them up by the same rule. Pet gear without a wearer gives no passives, not
    // even those for possession.
    const int key = isPetGear ? WearerOf(gear, item.Idx()) : arms.Type();
    if (isPetGear && key <= 0) return;

    const bool isEquipped = equipped.contains(item.Idx());
    for (const auto row : *passives) {
        const bool whileEquipped = row.EquipPossess() == WHILE_EQUIPPED;
        // A row needs its opening level, and one that works while equipped also needs the weapon
        // to be worn.
        if (item.Level() < row.OpenLevel() || (whileEquipped && !isEquipped)) continue;
        const CStat stat =
            StatOf(row, GetWeaponValue(item.Grade(), item.Level(), Table::Reader().ArmsLvUp[arms.Grade()], row));
        if (whileEquipped)
            result.weapon[key].equip.push_back(stat);
        else
            Add(result.weapon[key].collection, stat);
        // Once for each open row of the head piece.
        if (isPetGear) SetBonus(item.Idx(), key);
    }
}

void Calculation::SetBonus(int weapon, int pet) {
    // Reacting to the head alone keeps the other parts from adding the set's bonuses again.
    if (WeaponUtil::GetBattlePetArmorPartsType(weapon) != Enum::BATTLE_PET_ARMOR_PARTS_TYPE::Head) return;
    const auto set = WeaponUtil::GetBattlePetArmsSet(weapon);
    // At() relies on the pet being in gear, which holds because the key came from WearerOf over
    // the same map.
    if (!WeaponUtil::WearsWholeSet(set, *gear.At(pet))) return;
    if (!std::ranges::all_of(WeaponUtil::WeaponsOf(set), [this](int part) { return equipped.contains(part); })) return;
    // Grade 1, level 1 and an empty growth row: the levels of the parts open set bonuses but do
    // not raise them.
    for (const auto row : OpenSetPassives(set, account.weaponInven))
        result.weapon[pet].equip.push_back(StatOf(row, GetWeaponValue(1, 1, {}, row)));
}

void Calculation::Transcendence(int weaponGrade, int step, int weapons) {
    const auto row = Table::Reader().ArmsTranscendence[weaponGrade];
    // A step includes those before it. For 4 weapons at step 3 with parameters 1, 2 and 5, the
    // sums grow by 4, 8 and 20. Steps beyond the row's length add nothing.
    for (int i = 0; i < std::min(step, row.TypeLength()); ++i)
        Add(result.weapon[TranscendenceKey].collection,
            {static_cast<STATS>(row.Type(i)), static_cast<STAT_TARGET>(row.Target(i)),
             row.Parameter(i) * static_cast<float>(weapons)});
}

void Calculation::Passive() {
    for (const auto& [id, unit] : account.characters) Passive(*unit);
    for (const auto& [id, unit] : account.helpers) Passive(*unit);
}

void Calculation::Passive(const Net::Character& unit) {
    // Gives the unit a fresh record, so this must run before costumes write into the unit's stats.
    const auto own = result.chars.Add(unit.idx, Make<Result::Character>());
    for (const auto& [id, skill] : unit.passive) {
        const auto row = Table::Reader().Passive.Find(skill->idx);
        // Passives at level 0 are not learned yet and add nothing.
        if (row && skill->level >= 1) Add(own->passive, StatOf(row, PassiveValue(row, skill->level)));
    }
}

void Calculation::Account() {
    const Table::Ganerate::AccountLvMap& level = Table::GenData().AccountLv;
    Net::Stats& total = result.account;
    // Assigned, not added, so it must come before the sums below; bonuses to the level cap then go
    // on top.
    total[STATS::MAX_CHAR_LV] = static_cast<float>(level.CharLvMax());
    // Just the common share goes into the account. Total() adds the own share to the unit
    // concerned.
    for (const auto& [key, weapon] : result.weapon) Add(total, weapon, Share::COMMON);
    for (const auto& [id, unit] : result.chars) Add(total, unit->passive, Share::COMMON);
    Costumes();
    ShopItems();

    // Grows with the number of returns up to a cap: 30 returns at 0.1 would give 3, but a maximum
    // of 2 leaves 2.
    total[STATS::QUEST_TIME] +=
        std::min(static_cast<float>(Core::Player::Inst().RebornCount()) * Table::Const("REBORN_QUEST_COOLTIME_REWARD"),
                 Table::Const("REBORN_QUEST_COOLTIME_REWARD_MAX"));
    // Works only on an entry that some bonus has already created. ShopItems() must have run, since
    // its KARMA_UP sum is read here.
    if (float* karma = total.Find(STATS::REBIRTH_REWARD))
        *karma += static_cast<float>(result.shops[SHOP_BUFF::KARMA_UP]) + level.SoulIncrease();
}

void Calculation::Costumes() {
    const int64_t now = Global::Utils().Secs();
    std::unordered_set<int> groups;  // of each only the first costume counts
    for (const auto& [id, costume] : account.costumeMap) {
        const auto row = Table::Reader().Costume.Find(costume->idx);
        if (!row || costume->ttl < now) continue;
        const auto* abilities = Table::GenData().CostumeAblility.Find(row.CostumeGID());
        // The group is claimed last, so a costume that has expired or has no abilities does not
        // block a valid one of the same group.
        if (!abilities || !groups.insert(row.CostumeGID()).second) continue;
        for (const auto ability : *abilities) {
            const CStat stat = StatOf(ability, ability.Parameter());
            // A bonus for the unit alone goes straight into its stats, before Total() adds the
            // rest. Others go to the account and reach the units from there.
            Net::Stats& total = IsFor(Share::OWN, stat.Target) ? Unit(row.Character()).stats : result.account;
            total[stat.Type] += stat.Value;
            // Keeps the costume bonuses of both shares by character, beside the totals.
            Add(result.costume[row.Character()], stat);
        }
    }
}

void Calculation::ShopItems() {
    for (const auto& [id, item] : account.shops) {
        const auto row = Table::Reader().Shop.Find(item->Index());
        if (!row || HasRunOut(*item, row)) continue;
        // Movement speed is kept as an account stat, not as a shop buff.
        if (static_cast<SHOP_BUFF>(row.Type()) == SHOP_BUFF::MOV_SPD_MOVE_UP)
            result.account[STATS::MOVSPD] += static_cast<float>(GetShopBuffValue(item->Level(), row));
        else
            AddShopBuff(result.shops, item->Level(), row);
    }
}

void Calculation::Character() {
    for (const auto& [key, unit] : account.characters) {
        const int id = static_cast<int>(key);
        const auto row = Table::Reader().Character.Find(id);
        // Battle pets find their gear by their own id, other units by type. A unit without a row
        // still gets the account's totals and its passives.
        Total(id,
              row ? result.weapon.Find(row.UnitType() == Enum::BATTLE_PET::UNIT_TYPE ? id : row.UnitType()) : nullptr);
    }
}

void Calculation::Helper() {
    // Helpers get no weapon share of their own, but common bonuses of their weapons reach them
    // through the account.
    for (const auto& [key, unit] : account.helpers) Total(static_cast<int>(key), nullptr);
}

void Calculation::Total(int id, const Result::Weapon* weapons) {
    Result::Character& unit = Unit(id);
    // Adds to what costumes have already put there, so a second call for the same unit would count
    // everything twice.
    Add(unit.stats, result.account);
    if (weapons) Add(unit.stats, *weapons, Share::OWN);
    Add(unit.stats, unit.passive, Share::OWN);
}

void Calculation::LuckyCoin() {
    if (!account.luckyCoin) return;
    OrderedMap<int, Net::Stats> own;
    Net::Stats common;
    for (const int id : account.luckyCoin->passiveIdList) {
        const auto row = Table::Reader().Passive.Find(id);
        if (!row) continue;
        // The bare first parameter is used, since a coin's passives have no level.
        const CStat stat = StatOf(row, row.Parameter(0));
        (IsFor(Share::OWN, stat.Target) ? own[row.CharIdx()] : common)[stat.Type] += stat.Value;
    }

    const auto join = [](Net::Stats& total, const Net::Stats& luck) {
        // The coin's sum meets the finished total here: a QUEST_REWARD of 2 with luck of 0.5
        // becomes 3, an HP of 100 with luck of 10 becomes 110.
        for (const auto& [kind, value] : luck) total.Set(kind, AccumStatValue(kind, total.Get(kind), value));
    };
    for (const auto& [id, unit] : result.chars) {
        // Own and common luck are added up before they join. For a multiplied stat, 0.2 and 0.3
        // thus give a factor of 1.5, not 1.2 * 1.3 = 1.56.
        Net::Stats luck = own.GetOr(id);
        Add(luck, common);
        join(unit->stats, luck);
    }
    // The account takes the common luck alone. The units got it above, as their stats were copied
    // from the account earlier.
    join(result.account, common);
}

Result::Character& Calculation::Unit(int id) {
    // Creates the record on first use, so costumes may write to a character that Passive() has not
    // met.
    Ref<Result::Character>& unit = result.chars[id];
    if (!unit) unit = Make<Result::Character>();
    return *unit;
}

}  // namespace

Ref<Result> Calculate(const Ref<Net::Account>& account, int deck) {
    const auto result = Make<Result>();
    Calculation calculation(*account, deck, *result);
    calculation.Weapons();
    calculation.Passive();
    calculation.Account();
    calculation.Character();
    calculation.Helper();
    // Must stay last: units summed after it would take over the luck in the account's totals and
    // then miss their own.
    if (IsStageMode()) calculation.LuckyCoin();
    return result;
}

Gear GearIn(const Ref<Net::Deck>& deck, const Net::Character& unit) {
    const Ref<Net::Deck::EquipInfo> saved = deck ? deck->items.GetOr(unit.idx) : nullptr;
    // Both places are decided separately, so a deck may supply the weapon while the holy weapon is
    // the one worn now.
    return {saved && saved->weaponIdx > 0 ? saved->weaponIdx : unit.weapon,
            saved && saved->holyWeaponIdx > 0 ? saved->holyWeaponIdx : unit.equipHolyWeapon};
}

bool IsStageMode() {
    const Enum::GAME_MODE mode = Core::RunningBattle::Inst().Mode();
    return mode == Enum::GAME_MODE::SCENARIO || mode == Enum::GAME_MODE::PLANET;
}

double GetShopBuffValue(int iLv, TBL::Data::CShop desc) {
    constexpr int lastLevel = 999;
    // An item not bought yet is worth 0, not RewardInit.
    if (iLv == 0) return 0;
    if (!desc) {
        Log::Error("GetShopBuffValue: no Shop row");
        return 0;
    }
    double value = desc.RewardInit();
    // A band starts at its RewardLevel and ends before the next one; a start of 0 ends the list.
    // With RewardInit 10, bands from level 1 at 2 and from level 11 at 5, level 13 gives 10 + 10 *
    // 2 + 3 * 5 = 45.
    for (int band = 0; desc.RewardLevel(band) != 0 && iLv >= desc.RewardLevel(band); ++band) {
        const int next = desc.RewardLevel(band + 1);
        // The last band has no successor and is counted up to level 999.
        const int levels = std::min(next != 0 ? next - 1 : lastLevel, iLv) - desc.RewardLevel(band) + 1;
        value += desc.RewardInc(band) * static_cast<float>(levels);
    }
    return value;
}

bool HasRunOut(const Net::Shop& item, TBL::Data::CShop desc) {
    // An item with a Lifetime below 1 is permanent, whatever its TTL says.
    return desc.Lifetime() >= 1 && item.TTL() == 0;
}

void AddShopBuff(Net::ShopBuff& buffs, int iLv, TBL::Data::CShop desc) {
    const auto add = [&](SHOP_BUFF kind, double value) { buffs.Set(kind, buffs[kind] + value); };
    const auto growth = [&](int steps) { return desc.Rewardpar(0) + desc.Rewardpar(1) * static_cast<float>(steps); };
    const double value = GetShopBuffValue(iLv, desc);
    switch (const auto kind = static_cast<SHOP_BUFF>(desc.Type())) {
        case SHOP_BUFF::RAGE_TIME_UP:
            add(kind, value);
            // One item feeds two buffs. The scenario value counts steps above level 1, so level 1
            // gives the bare Rewardpar(0).
            add(SHOP_BUFF::RAGE_TIME_UP_SCENARIO, growth(iLv - 1));
            break;
        case SHOP_BUFF::DANCE_RATE_UP:
            add(SHOP_BUFF::DANCE_MAX_JEM, value);
            // The rate is set, not added, and capped by Rewardpar(2). With parameters 1, 0.5 and
            // 5, level 4 gives 3, while level 10 gives 5 instead of 6. The summed value goes to
            // DANCE_MAX_JEM.
            buffs.Set(kind, std::min(growth(iLv), desc.Rewardpar(2)));
            break;
        case SHOP_BUFF::TIME_SCALE_UP:
            // Time scales do not add up; the largest one stands.
            if (desc.ShopPar() > buffs[kind]) buffs.Set(kind, desc.ShopPar());
            break;
        default: add(kind, value);
    }
}

float AccumStatValue(STATS stat, float accumStatValue, float statValue) {
    using enum Enum::STATS;
    static constexpr STATS multiplied[] = {QUEST_REWARD, QUEST_PRICE, HERO_PRICE};
    // clang-format off
    static constexpr STATS added[] = {
        HP, ATK, DEF, MDEF, CRIT, CPOW, HIT, DOD, EVD_CRIT, CPOW_DEF,
        QUEST_TIME, REBIRTH_REWARD, LEVEL_UP, LEVEL_DOWN, MAX_CHAR_LV, MOV_SPD_OFFLINE_UP,
        CORVANE_GAUGE_UP, CORVANE_GAUGE_RATE, CORVANE_MOVE_MIN, CORVANE_MOVE_MAX};
    // clang-format on
    if (std::ranges::count(added, stat)) return accumStatValue + statValue;
    // A value of 0.5 means half as much again, and 0 leaves the stat as it is.
    if (std::ranges::count(multiplied, stat)) return accumStatValue * (1 + statValue);
    // Kinds in neither list, such as MOVSPD, are not changed by a coin.
    return accumStatValue;
}

int GetEquipedBattlePetId(const Ref<Net::Account>& account, int weaponIdx, int deck) {
    // Both temporaries live until the end of this expression, which keeps the pointers in the gear
    // map valid during the search.
    return WearerOf(GearOf(*account, SavedDeck(*account, deck)), weaponIdx);
}

bool IsActiveBattlePetSetPassive(TBL::Data::CPetArmsSet armsSet, int order) {
    return WeaponUtil::LockByLevel(armsSet, order, Global::Data::User().WeaponInven()) ==
           Enum::BATTLE_PET_LOCK_WEAPON_TYPE::NONE;
}

std::vector<TBL::Data::CArmsPassive> GetBattlePetSetArmsPassives(TBL::Data::CPetArmsSet armsSet) {
    // Reads the local player's inventory, whereas a Calculation passes that of its own account.
    return OpenSetPassives(armsSet, Global::Data::User().WeaponInven());
}

}  // namespace App::Game::GameStats

/*
 * Changes what the player owns and fields: characters, helpers, pets, weapons, boxes and the
 * party. A new unit gets a record, a model object as its tag, and a place in the account, in that
 * order, since later steps find the unit through the account and the tag. The party is held twice,
 * as indexes in Slots() and as units in pcMap, and both have to change together. Stats are worked
 * out again after such a change.
 */
#include "core/enums/HELPER.h"
#include "core/enums/WEAPON_GRADE.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "model/rules/WeaponUtil.h"
#include "model/rules/Weapons.h"
#include "model/units/BattlePet.h"
#include "model/units/Helper.h"
#include "model/units/Pet.h"
#include "model/units/Wardrobe.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/CHelper.h"

namespace App::Data {
namespace {

template <class Record>
Ref<Record> NewUnitRecord(int idx) {
    Ref<Record> record = Make<Record>();
    record->idx = idx;
    record->level.SetValue(1);
    record->grade.SetValue(0);
    return record;
}

Ref<Net::Costume> NewCostume(int idx) {
    const auto row = Table::Reader().Costume[idx];
    const auto costume = Make<Net::Costume>();
    costume->idx = idx;
    costume->ttl = EndOfUse(row, Global::Utils().Secs());
    return costume;
}

int UnitTypeOf(int idx) {
    // An idx that its table lacks gives type 0.
    const auto typeOf = [](auto row) { return row ? row.UnitType() : 0; };
    return idx == Enum::HELPER::CHAR_INDEX ? typeOf(Table::Reader().Helper.Find(idx))
                                           : typeOf(Table::Reader().Character.Find(idx));
}

// Makes the battle look at these units' stats again.
template <class Units>
void RefreshStats(User& user, const Units& units) {
    for (const auto& unit : units.Values()) user.OnGradeUp(unit->Idx(), unit->Grade());
}

// A first holy weapon goes straight into its owner's hand.
void OfferHolyWeapon(const User& user, TBL::Data::CArms weapon) {
    const Ref<PC> owner = user.FindPC(OwnerOf(weapon));
    // A hand that already holds a holy weapon is left as it is, and an owner the player does not
    // have is passed over.
    if (owner && owner->HolyWeapon() == 0) owner->SetHolyWeapon(weapon.ID());
}

}  // namespace

bool User::AddPartyUnit(int idx) {
    std::vector<int>& party = Slots();
    // With a limit of 4, a party of 3 takes one more and a party of 4 refuses. `party` is a
    // reference, so the push below changes the played map's own list.
    if (std::ranges::count(party, idx) || static_cast<float>(party.size()) >= Table::Const("Char_Slot_Travel"))
        return false;
    // FindPC would find a helper as well; this test keeps helpers out of the party.
    if (!data->characters.Contains(idx)) return false;

    party.push_back(idx);
    pcMap.Set(idx, FindPC(idx));
    ModifyStats();
    ApplyGameStats();
    return true;
}

bool User::DelPartyUnit(int idx) {
    // The last member cannot leave, so the party does not become empty this way. The order
    // matters: the size is tested before anything is erased.
    if (Slots().size() == 1 || std::erase(Slots(), idx) == 0) return false;
    pcMap.Remove(idx);
    ModifyStats();
    ApplyGameStats();
    return true;
}

bool User::SetPartyHelper(int idx) {
    // 0 stands for no helper. An idx the player does not own changes nothing and returns false.
    if (idx != 0 && !data->helpers.Contains(idx)) return false;
    data->helper = idx;
    helper = idx == 0 ? nullptr : data->helpers[idx]->Tag().As<Data::Helper>();
    return true;
}

void User::ResetPC() {
    // InitPC only adds, so members of the former party have to be cleared out first.
    pcMap.Clear();
    InitPC();
}

Ref<PC> User::FindPC(int idx) const {
    Ref<Net::Character> record = data->characters.GetOr(idx);
    // Helper records can be held as Net::Character, so one look-up serves both kinds. A character
    // wins over a helper with the same idx.
    if (!record) record = data->helpers.GetOr(idx);
    return record ? record->Tag().As<Data::PC>() : nullptr;
}

void User::AddPC(int idx) {
    const auto row = Table::Reader().Character.Find(idx);
    // Thrown before anything is changed. A character already owned is no error and simply ends the
    // call.
    if (!row) throw GameError(Text::Format("__not_existed_pc({0})", idx));
    if (data->characters.Contains(idx)) return;

    const auto record = NewUnitRecord<Net::Character>(idx);
    record->costume = row.DefaultCostume();
    record->param = "{}";
    // Skills that open at a later grade are left out. Those with open grade 0 start with 1, and
    // those below 0 start with 0.
    if (const auto* skills = Table::GenData().Active.Find(idx))
        for (const auto skill : *skills)
            if (skill.OpenGrade() <= 0)
                record->active.Add(skill.SeqNo(), Make<Net::Skill>(skill.SeqNo(), skill.OpenGrade() == 0 ? 1 : 0));
    const auto pc = Make<Data::PC>(record);
    record->SetTag(pc);
    // In the account with its tag set before the weapon steps: AddWeaponInven may look for the
    // weapon's owner through FindPC, and AddPartyUnit below needs both.
    data->characters.Add(idx, record);
    pc->AnnounceGrade();

    if (row.DefaultArmsID() > 0) {
        record->weapon = row.DefaultArmsID();
        // Comes before the next line, which expects the weapon to be in the inventory.
        AddWeaponInven(record->weapon, 1);
        WeaponInven()[record->weapon]->SetEquip(true);
        CheckHolyWeaponInvenIdx(idx, *record);
    }
    if (row.DefaultCostume() > 0) CostumeMap().Set(NewCostume(row.DefaultCostume()));
    // May refuse when the party is full; the character is then owned but not fielded.
    AddPartyUnit(idx);
    OnAddUnit(idx, KindCharacter);
}

void User::AddHelper(int idx) {
    if (!Table::Reader().Helper.Contains(idx)) throw GameError(Text::Format("__not_existed_helper({0})", idx));
    if (data->helpers.Contains(idx)) return;

    const auto record = NewUnitRecord<Net::Helper>(idx);
    const auto unit = Make<Data::Helper>(record);
    record->SetTag(unit);
    // Has to come before SetPartyHelper, which refuses an idx that data->helpers does not contain.
    data->helpers.Add(idx, record);
    CheckHolyWeaponInvenIdx(idx, *record);
    unit->AnnounceGrade();

    if (data->helper != 0) return;
    SetPartyHelper(idx);
    OnAddUnit(idx, KindHelper);
}

void User::AddBattlePet(int idx) {
    const auto row = Table::Reader().Character.Find(idx);
    if (!row) throw GameError(Text::Format("__not_existed_battle_pet({0})", idx));
    if (data->battlepets.Contains(idx)) return;

    const auto record = NewUnitRecord<Net::BattlePet>(idx);
    record->costume = row.DefaultCostume();
    // Part numbers start at 1, and each part gets its bare weapon, so none is without an entry.
    for (int part = 1; part <= WeaponUtil::maxNumInSet; ++part) record->weapons.Add(part, WeaponUtil::BareWeapon(part));
    const auto pet = Make<BattlePet>(record);
    record->SetTag(pet);
    data->battlepets.Add(idx, record);
    battlePetMap.Set(idx, pet);
    OnAddUnit(idx, KindBattlePet);
}

void User::CheckHolyWeaponInvenIdx(int charcterIndex, Net::Character& record) {
    const int type = UnitTypeOf(charcterIndex);
    for (const auto& [id, item] : WeaponInven()) {
        const auto weapon = Table::Reader().Arms.Find(item->Idx());
        // The first holy weapon of the unit's type in the inventory's order wins. The link is
        // written on both sides, on the record and on the item; without a match the record stays
        // unchanged.
        if (!weapon || weapon.Type() != type || weapon.RealGrade() != Enum::WEAPON_GRADE::Holy) continue;
        record.equipHolyWeapon = item->Idx();
        item->SetEquip(true);
        return;
    }
}

void User::AddWeaponInven(int idx, int count) {
    if (const Ref<Net::WeaponItem> owned = WeaponInven().GetOr(idx)) {
        // Further copies of a weapon just raise its count. The stats refresh and the offer to an
        // owner below are for the first copy.
        owned->AddCount(count);
    } else {
        const auto weapon = Table::Reader().Arms[idx];
        // Put into the inventory before the refresh, so the units' stats are worked out with the
        // weapon already owned.
        WeaponInven().Set(idx, Make<Net::WeaponItem>(idx, 1, count));
        if (weapon.Type() == BattlePet::unitType)
            RefreshStats(*this, battlePetMap);
        else
            RefreshStats(*this, pcMap);
        if (weapon.Grade() == Enum::WEAPON_GRADE::Holy) OfferHolyWeapon(*this, weapon);
    }
    OnAddWeapon(idx, count);
}

void User::AddBoxInven(int idx, int count, int total) {
    if (!Table::GenData().ArmBox.Contains(idx)) return;
    // A positive total replaces the count, otherwise `count` is added. Holding 3, a count of 2
    // with total 0 gives 5, and with total 9 it gives 9.
    BoxInven().Add(idx, total > 0 ? total : BoxInven().GetOr(idx) + count);
    OnAddBox(idx, count);
    if (Table::Reader().Pet_EggUpgrade.Contains(idx)) eggIdxLatest = idx;
}

bool User::IsAbleUseDeck(int idx) const {
    const Ref<Net::Deck> deck = Decks().GetOr(idx);
    return deck && !deck->items.IsEmpty();
}

void User::WeaponLevelUp() {
    RefreshStats(*this, pcMap);
    ModifyStats();
}

void User::AddPet(const Ref<Net::Pet>& pet) {
    if (!Table::Reader().Pets.Contains(pet->idx)) throw GameError(Text::Format("__not_existed_pet({0})", pet->idx));
    // Pets are told apart by petId, so the player can own several with the same idx.
    if (data->pets.Contains(pet->petId)) return;

    const auto unit = Make<Pet>(pet);
    pet->SetTag(unit);
    data->pets.Add(pet->petId, pet);
    petMap.Set(pet->petId, unit);
    // Comes last, as EquipPet receives just the petId and the pet has to be registered under it.
    // The dealer must already be owned.
    if (pet->equip) FindPC(pet->preferredDealer)->EquipPet(pet->petId, false);
}

void User::RemovePet(int64_t petId) {
    const Ref<Net::Pet> pet = data->pets.GetOr(petId);
    if (!pet) return;
    // Parts the record from its model object, since the two hold each other. The local Ref keeps
    // the record alive through the removals below.
    pet->SetTag(nullptr);
    data->pets.Remove(petId);
    petMap.Remove(petId);
}

Ref<Pet> User::GetLeaderPet() const {
    for (const auto& [id, pet] : data->pets)
        if (pet->leader) return pet->Tag().As<Pet>();
    return nullptr;
}

Ref<Pet> User::GetPet(int64_t petId) const {
    const Ref<Net::Pet> pet = data->pets.GetOr(petId);
    return pet ? pet->Tag().As<Pet>() : nullptr;
}

}  // namespace App::Data

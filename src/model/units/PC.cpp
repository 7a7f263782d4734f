/*
 * Keeps a character or the helper in step with its server record. Construction loads the skills of
 * the record and then opens what the tables allow at the current grade; GradeUp later takes the
 * same path through OpenSkills. Changes of weapon or pet are checked first, then written to the
 * record and inventory, and lead to a stats update or an event for the user's listeners. Those
 * made here by the player are also sent to the server.
 */
#include "model/units/PC.h"

#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Characters.h"
#include "net/operations/Pets.h"
#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CStandby.h"

namespace App::Data {
namespace {

// The table is not grouped by character, so its rows are filtered here.
std::vector<TBL::Data::CStandby> StandbyRowsOf(int charIdx) {
    auto rows = Table::Reader().Standby.Values();
    std::erase_if(rows, [&](auto row) { return row.CharIdx() != charIdx; });
    return rows;
}

// The rows that are open at a grade, in the order in which they opened.
template <class Row>
std::vector<Row> OpenAt(int grade, std::vector<Row> rows) {
    // A negative open grade counts as 0. At grade 2, rows that open at 3, -1, 2 and 0 come out as
    // -1, 0, 2. NewSkill sees the raw number, though, so the row with -1 is open but starts at
    // level 0.
    const auto opening = [](Row row) { return std::max(row.OpenGrade(), 0); };
    std::erase_if(rows, [&](Row row) { return opening(row) > grade; });
    std::ranges::stable_sort(rows, {}, opening);
    return rows;
}

// Only what a character starts with is learned already.
Ref<Net::Skill> NewSkill(int idx, int openGrade) {
    return Make<Net::Skill>(idx, openGrade == 0 ? 1 : 0);
}

// Gives false when the character lacks the skill, which spares SkillUp a needless stats update.
bool SetSkillLevel(const Net::SkillMap& skills, int idx, int level) {
    const Ref<Net::Skill> skill = skills.GetOr(idx);
    if (skill) skill->level = level;
    return static_cast<bool>(skill);
}

[[noreturn]] void ThrowNoPet(int64_t petId) {
    throw GameError(Text::Format("__not_has_pet. petId:{0}", petId));
}

}  // namespace

PC::PC(const Ref<Net::Character>& record)
    : Unit(record, Enum::UNIT_GENERIC::PC_UNIT, Enum::UNIT_GROUP::PLAYER), character(record) {
    const auto row = Table::Reader().Character.Find(Idx());
    Describe(row, "pc");
    Type = row.UnitType();
    // The record's skills go in first, so that the loop below can tell which rows are still
    // inactive and OpenSkills does not add them again.
    AddSkillsOfRecord();
    for (const auto skill : Table::GenData().Active.GetOr(Idx()))
        if (!Active.Contains(skill.SeqNo())) InActive.Set(skill.SeqNo(), skill);
    OpenSkills(Grade());
}

PC::PC(const Ref<Net::Helper>& record)
    : Unit(record, Enum::UNIT_GENERIC::HELP_UNIT, Enum::UNIT_GROUP::HELPER),
      character(record),
      unitType(User::KindHelper) {
    const auto row = Table::Reader().Helper.Find(Idx());
    Describe(row, "pc");
    Type = row.UnitType();
    AddSkillsOfRecord();
    OpenSkills(Grade());
}

// May run again for a grade already reached: skills that are present are skipped, so their learned
// levels survive.
void PC::OpenSkills(int grade) {
    for (const auto row : OpenAt(grade, Table::GenData().Active.GetOr(Idx()))) {
        if (Active.Contains(row.SeqNo())) continue;
        const Ref<Net::Skill> skill = NewSkill(row.SeqNo(), row.OpenGrade());
        // The record and the unit share this one skill object.
        character->active.Add(row.SeqNo(), skill);
        AddSkill(skill);
    }
    for (const auto row : OpenAt(grade, Table::GenData().Passive.GetOr(Idx())))
        if (!Passive().Contains(row.ID())) Passive().Add(row.ID(), NewSkill(row.ID(), row.OpenGrade()));
    for (const auto row : OpenAt(grade, StandbyRowsOf(Idx())))
        if (!Standby().Contains(row.Index())) Standby().Add(row.Index(), NewSkill(row.Index(), row.OpenGrade()));
    SetGrade(grade);
}

void PC::AnnounceGrade() const {
    Global::Data::User().OnGradeUp(Idx(), Grade());
}

void PC::ModifyStats() {
    Global::Data::User().ModifyStats();
}

void PC::LevelUp(int level) {
    character->level.SetValue(level);
    // The kind tells listeners whether a character or the helper has risen.
    Global::Data::User().OnLevelUp(Idx(), level, unitType);
}

void PC::GradeUp(int grade) {
    // Skills and grade are in place before the announcement, so listeners find the new state.
    OpenSkills(grade);
    AnnounceGrade();
}

// An unknown skill is ignored without an error. An active one raises an event, a passive one
// changes the stats, and a standby one does neither.
void PC::SkillUp(int idx, int lvl, Enum::SKILL_KIND skillType) {
    switch (skillType) {
        case Enum::SKILL_KIND::ACTIVE:
            if (!Active.Contains(idx)) return;
            Active.At(idx)->SetLevel(lvl);
            SetSkillLevel(character->active, idx, lvl);
            Global::Data::User().OnSkillUp(Idx(), idx);
            return;
        case Enum::SKILL_KIND::PASSIVE:
            if (SetSkillLevel(Passive(), idx, lvl)) ModifyStats();
            return;
        case Enum::SKILL_KIND::STANDBY: SetSkillLevel(Standby(), idx, lvl); return;
    }
}

// `slot` is a field of the record itself, so writing it changes what the character wears.
void PC::Equip(int& slot, int idx) {
    const Net::WeaponInven& owned = Global::Data::User().WeaponInven();
    CheckWeapon(idx, owned.Contains(idx));
    // The old weapon is released before the new one is marked. When both are the same, the mark is
    // cleared and set again; the other order would leave it unequipped.
    if (const Ref<Net::WeaponItem> before = owned.GetOr(slot)) before->SetEquip(false);
    slot = idx;
    owned[idx]->SetEquip(true);
}

// The request is parked before the listeners hear, so that one who throws cannot keep the change from the server.
void PC::SetWeapon(int idx) {
    Equip(character->weapon, idx);
    Ask<Net::PcEquipWeapon>(Make<Net::PcEquipWeapon::Req>(Idx(), idx), nullptr, Net::TakeBack, {.batched = true});
    Global::Data::User().OnWeaponSwap(Idx(), idx);
}

void PC::SetHolyWeapon(int idx) {
    Equip(character->equipHolyWeapon, idx);
    Ask<Net::PcEquipHolyWeapon>(Make<Net::PcEquipHolyWeapon::Req>(Idx(), idx), nullptr, Net::TakeBack,
                                {.batched = true});
    ModifyStats();
}

int PC::WeaponLevel(int idx) const {
    const User& user = Global::Data::User();
    // Before the user's data is loaded, the level is 0, as for a weapon that is not owned.
    const auto weapon = user.IsLoaded() ? user.WeaponInven().GetOr(idx) : nullptr;
    return weapon ? weapon->Level() : 0;
}

bool PC::HasLeaderPet() const {
    for (const auto& [id, pet] : Global::Data::User().PetInven())
        if (pet->leader && pet->preferredDealer == Idx()) return true;
    return false;
}

// An id of 0 or less just takes the lead away. Both checks stand before the first change, so a
// refused pet leaves the old leader in place.
void PC::SetLeaderPet(int64_t petId, bool syncToServer) {
    const Net::PetMap& pets = Global::Data::User().PetInven();
    if (petId > 0 && !pets.Contains(petId)) ThrowNoPet(petId);
    if (petId > 0 && !pets[petId]->equip) throw GameError("동행중인 펫만 리더펫으로 설정할 수 있음");

    const auto leader = std::ranges::find_if(pets, [](const auto& entry) { return entry.second->leader; });
    // The lead is one for the whole inventory, not one per character, so the former leader steps
    // down first. This order also keeps the mark when the same pet is chosen again.
    if (leader != pets.end()) leader->second->SetLeader(false);
    if (petId > 0) pets[petId]->SetLeader(true);
    ModifyStats();
    if (syncToServer) Ask<Net::PetChangeLeader>(Make<Net::PetChangeLeader::Req>(petId), nullptr, Net::TakeBack);
}

void PC::EquipPet(int64_t petId, bool syncToServer) {
    User& user = Global::Data::User();
    if (!user.Pets().Contains(petId)) ThrowNoPet(petId);

    // No pet was worn when the id is not in the inventory, and then nothing is released.
    if (const Ref<Net::Pet> before = user.PetInven().GetOr(character->equipPetId)) before->SetEquip(false);
    character->equipPetId = petId;
    user.PetInven()[petId]->SetEquip(true);
    // The lead passes to the new pet if this character's pet held it. The pet must be marked as
    // equipped by now, or SetLeaderPet would throw. With false, no separate leader request goes
    // out.
    if (HasLeaderPet()) SetLeaderPet(petId, false);
    ModifyStats();
    if (syncToServer) Ask<Net::PetEquip>(Make<Net::PetEquip::Req>(petId), nullptr, Net::TakeBack);
}

}  // namespace App::Data

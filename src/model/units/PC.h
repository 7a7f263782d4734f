#pragma once

#include "core/enums/SKILL_KIND.h"
#include "model/units/Unit.h"
#include "net/records/Character.h"
#include "net/records/Helper.h"

namespace App::Data {

// A character of the player. It applies what the server confirmed, reports changes of equipment, and raises the
// events of User. Those of the account are made by User: `User().PC()`, `User().FindPC(idx)`.
class PC : public Unit {
public:
    // Completes the record's skills for its grade, and tells nobody.
    explicit PC(const Ref<Net::Character>& record);

    // Makes a T and then raises User::GradeUpEvt, so that no listener sees it half made.
    template <class T = PC, class... A>
    static Ref<T> Create(A&&... arguments) {
        Ref<T> unit = Make<T>(std::forward<A>(arguments)...);
        unit->AnnounceGrade();
        return unit;
    }
    void AnnounceGrade() const;

    int Weapon() const { return pWeapon != 0 ? pWeapon : character->weapon; }
    int HolyWeapon() const { return pHolyWeapon != 0 ? pHolyWeapon : character->equipHolyWeapon; }
    Net::SkillMap& Passive() const { return character->passive; }
    Net::SkillMap& Standby() const { return character->standby; }
    const std::string& Param() const { return character->param; }
    void SetParam(std::string param) { character->param = std::move(param); }
    int64_t EquippedPetId() const { return character->equipPetId; }
    bool HasLeaderPet() const;
    virtual int WeaponLevel(int idx) const;  // 0 when its owner lacks that weapon

    void LevelUp(int level);
    void GradeUp(int grade);  // opens the skills of that grade
    void SkillUp(int idx, int lvl, Enum::SKILL_KIND skillType);

    // These throw, before any change, for a weapon or pet that is not owned or does not fit.
    void SetWeapon(int idx);
    void SetHolyWeapon(int idx);
    void SetLeaderPet(int64_t petId, bool syncToServer);  // 0: none
    void EquipPet(int64_t petId, bool syncToServer);

    void ModifyStats();
    void ApplyGameStats() { ModifyStats(); }

    Ref<Net::Character> character;
    int unitType = 1;  // User::KindCharacter or KindHelper
    int pWeapon = 0;   // while not 0, these stand in for the record's
    int pHolyWeapon = 0;

protected:
    explicit PC(const Ref<Net::Helper>& record);

private:
    void OpenSkills(int grade);
    void Equip(int& slot, int idx);
};

}  // namespace App::Data

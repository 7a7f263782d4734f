/*
 * Builds a large account and the tables to go with it from the game's own rows. UseTables writes
 * Arms and ArmsPassive anew as JSON text, with copies of the weapons under shifted ids. Fill walks
 * whatever tables are in use to make heroes, pets and weapons, so the tables have to be in place
 * before it is called. MakeUnit gives the different kinds of unit the same level and grade.
 */
#pragma once

#include <string>

#include "net/records/Account.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsPassive.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CPetArmsSet.h"
#include "tests/support/TestTables.h"

// The account of somebody who has played for years: every hero, 400 weapons, three planets, pets and a guild.
namespace OldAccount {

constexpr int WEAPONS = 400;
constexpr int64_t GUILD = 1;  // one of the practice server's own

// The game's tables, with so many copies of the heroes' weapons, or of those of one type.
inline void UseTables(int copies = 2, int type = 0) {
    // Puts the tables in use that the loops below read their rows from.
    TestTables::UseWorld();
    std::string arms, passives;
    // Appends one row as a JSON object with a comma in front. ID and ArmIdx move by the same
    // shift, so that a copied passive belongs to the copied weapon and not to the original.
    const auto addPassive = [&](TBL::Data::CArmsPassive row, int shift) {
        const auto list = [](const std::vector<float>& values) { return Json::Encode(values); };
        passives += Text::Format(R"(,{{"ID":{0},"ArmIdx":{1},"OpenLevel":{2},"Type":{3},"Target":{4},)",
                                 row.ID() + shift, row.ArmIdx() + shift, row.OpenLevel(), row.Type(), row.Target()) +
                    Text::Format(R"("EquipPossess":{0},"BaseValue":{1},"UpgradeValue":{2}}})", row.EquipPossess(),
                                 list(row.BaseValue()), list(row.UpgradeValue()));
    };
    for (const auto [id, row] : Table::Reader().ArmsPassive) addPassive(row, 0);
    const auto text = [](const std::string& words) { return Json::Encode(words); };
    // Copy 0 takes over each original row whatever its type, because the new text replaces the
    // whole table. The later copies leave out types from 98 up and, if `type` is not 0, those of
    // other types.
    for (int copy = 0; copy <= copies; ++copy)
        for (const auto [id, row] : Table::Reader().Arms) {
            if (copy > 0 && (row.Type() >= 98 || (type != 0 && row.Type() != type))) continue;
            // Each copy gets a range of ids of its own: 1001 becomes 101001001 in copy 1 and
            // 102001001 in copy 2.
            const int shift = copy == 0 ? 0 : 100'000'000 + copy * 1'000'000;
            arms += Text::Format(R"(,{{"ID":{0},"Type":{1},"Grade":{2},"RealGrade":{3},"Guild":{4},)", id + shift,
                                 row.Type(), row.Grade(), row.RealGrade(), row.Guild()) +
                    Text::Format(R"("Name":{0},"AtlasName":{1},"ArmIcon":{2}}})", text(row.Name()),
                                 text(row.AtlasName()), text(row.ArmIcon()));
            // The passives of the originals were all added before this loop; adding them again for
            // copy 0 would double them.
            if (shift > 0)
                for (const auto passive : Table::GenData().ArmsPassive[id]) addPassive(passive, shift);
        }
    // Every row was written with a leading comma, so the first character is cut off before the
    // brackets go around the list. This needs at least one row in each text.
    TestTables::UseWorld({{"Arms", "[" + arms.substr(1) + "]"}, {"ArmsPassive", "[" + passives.substr(1) + "]"}});
}

template <class Record>
Ref<Record> MakeUnit(int idx) {
    const auto unit = Make<Record>();
    unit->idx = idx;
    unit->level.SetValue(300);
    unit->grade.SetValue(12);
    return unit;
}

// The story map's party is 1005, 1001 and 1003. Planet 3 is being played, with 1002 and 1014.
inline void Fill(App::Net::Account& account) {
    using namespace App::Net;
    account.partyLv = 20;
    account.stage = 1500;
    account.maxLv = 2000;
    account.reborn->count = 90;
    account.slots = {1005, 1001, 1003};
    account.guild->gid = GUILD;
    account._assets = {{"1", "123456789012345678901234567890"}, {"2", "100"}, {"3", "5000"}, {"40", "30"}};

    for (const auto [id, row] : Table::Reader().Character) {
        // Rows of this unit type become battle pets and skip the hero part below.
        if (row.UnitType() == 98) {
            const auto pet = MakeUnit<BattlePet>(id);
            // The size before adding serves as the position of the arms set: the first pet takes
            // the one at 0, the next the one at 1.
            const auto set = Table::Reader().PetArmsSet.ValueAt(static_cast<int>(account.battlepets.Size()));
            pet->weapons = {
                {1, set.SetArmsHead()}, {2, set.SetArmsFace()}, {3, set.SetArmsBody()}, {4, set.SetArmsArm()}};
            account.battlepets.Add(id, pet);
            continue;
        }
        const auto hero = MakeUnit<Character>(id);
        hero->weapon = row.DefaultArmsID();
        for (const auto skill : Table::GenData().Passive.GetOr(id))
            hero->passive.Add(skill.ID(), Make<Skill>(skill.ID(), 5));
        account.characters.Add(id, hero);
    }
    account.helper = 3001;
    account.helpers.Add(3001, MakeUnit<Helper>(3001));

    for (const auto [id, row] : Table::Reader().Arms) {
        // Weapons whose grade has no row in ArmsTranscendence are passed over. The inventory
        // reaches WEAPONS only if the tables hold that many fitting rows, which is what the copies
        // of UseTables help with.
        if (account.weaponInven.Size() == WEAPONS || !Table::Reader().ArmsTranscendence.Contains(row.Grade())) continue;
        const auto weapon = Make<App::Net::WeaponItem>(id, 10, 7);
        weapon->_g = id % 3;
        account.weaponInven.Set(id, weapon);
    }
    for (const int id : {1, 2, 3}) {
        const auto pet = MakeUnit<Pet>(8000 + id);
        pet->petId = id;
        pet->preferredDealer = 1001;
        // Pet 1 alone is equipped and leads; hero 1001 is given the same pet below, so that both
        // sides agree.
        pet->equip = pet->leader = id == 1;
        account.pets.Add(id, pet);
    }
    account.characters[1001]->equipPetId = 1;

    // The numbers grow with the id, so that the planets can be told apart: planet 3 has 3 reborns,
    // stage 30 and maxLv 300.
    for (const int id : {2, 3, 4}) {
        const auto planet = Make<Account::Map>();
        planet->mapID = id;
        planet->state = id == 3 ? App::Enum::MAP_STATE_TYPE::PLAY : App::Enum::MAP_STATE_TYPE::STOP;
        planet->reborn = Make<Account::Reborn>();
        planet->reborn->count = id;
        planet->rage = Make<Rage>();
        planet->stage = 10 * id;
        planet->maxLv = 100 * id;
        planet->slots = {1014, 1002};
        account.maps.push_back(planet);
    }
}

}  // namespace OldAccount

/*
 * Works out which weapons the capsules of a tower floor can hold. A floor leads to its reward
 * rows, each row to its entries, and each entry to one weapon or to all of a grade. The pool joins
 * these, drops repeats and sorts by grade.
 */
#include "model/rules/CapsulePool.h"

#include "core/enums/BATTLE_PET.h"
#include "model/rules/Weapons.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCapsuleKingdom.h"
#include "tables/rows/CCapsuleKingdomReward.h"

namespace App::Data {

using Row = TBL::Data::CCapsuleKingdomReward;

namespace {

constexpr size_t CAPSULES = 3;
enum DataType { WEAPONS_OF_GRADE = 2, ONE_WEAPON = 13 };

void AddWeapons(CapsulePrizes& prizes, int owner, int category, int grade) {
    for (const auto [id, arms] : Table::Reader().Arms) {
        // Owner 0 takes the weapons of all types but the battle pets'; another owner takes only
        // its own.
        const bool fits = owner == 0 ? arms.Type() != Enum::BATTLE_PET::UNIT_TYPE : OwnerOf(arms) == owner;
        if (arms.RealGrade() == grade && fits) prizes.push_back({owner, category, arms.ID(), grade});
    }
}

}  // namespace

std::vector<Row> CapsuleRows(int floor) {
    const auto tower = Table::Reader().CapsuleKingdom.Find(floor);
    std::vector<Row> rows;
    if (tower) rows = Table::GenData().CKReward.GetOr(tower.Reward());
    // Rows beyond the third are cut off, and a floor with fewer keeps what it has.
    if (rows.size() > CAPSULES) rows.erase(rows.begin() + CAPSULES, rows.end());
    return rows;
}

CapsulePrizes PrizesOf(const Row& row, int j) {
    const int value = row.RewardDataValue(j), category = row.RewardCategory(j);
    CapsulePrizes prizes;
    // A single weapon brings its own owner and grade, and an id missing from the table gives no
    // prize. An entry of a type other than these two gives none either.
    if (row.RewardDataType(j) == ONE_WEAPON) {
        if (const auto arms = Table::Reader().Arms.Find(value))
            prizes.push_back({OwnerOf(arms), category, value, arms.RealGrade()});
    } else if (row.RewardDataType(j) == WEAPONS_OF_GRADE) {
        std::vector<int> owners = row.WhoseWeapon();
        // A 0 counts only when no hero is named: {0, 3} gives the weapons of hero 3 alone, while
        // {0, 0} or an empty list gives those of all heroes.
        std::erase(owners, 0);
        if (owners.empty()) owners = {0};
        for (const int owner : owners) AddWeapons(prizes, owner, category, value);
    }
    return prizes;
}

CapsulePrizes CapsulePool(int floor) {
    CapsulePrizes pool;
    // A weapon that several entries hold keeps the owner and category of the first one.
    for (const Row& row : CapsuleRows(floor))
        for (int j = 0; j < row.RewardCategoryLength(); ++j)
            for (const CapsulePrize& prize : PrizesOf(row, j))
                if (!std::ranges::count(pool, prize.weapon, &CapsulePrize::weapon)) pool.push_back(prize);
    // The sort is stable, so weapons of equal grade stay in the order of the rows.
    std::ranges::stable_sort(pool, std::greater(), &CapsulePrize::grade);
    return pool;
}

}  // namespace App::Data

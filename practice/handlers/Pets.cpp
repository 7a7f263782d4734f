// The pets that walk along: hatched, fed, rolled anew and let go.
#include "net/operations/Pets.h"

#include "practice/Handler.h"
#include "tables/rows/CPetReleaseReward.h"
#include "tables/rows/CPet_EggUpgrade.h"
#include "tables/rows/CPet_Grade.h"
#include "tables/rows/CPet_GradeRatio.h"
#include "tables/rows/CPet_Inven.h"
#include "tables/rows/CPet_LookRatio.h"
#include "tables/rows/CPets.h"
#include "tables/rows/CPetsLvUp.h"
#include "tables/rows/CPetsPassive.h"

namespace Practice {
namespace {

// What UpgradeEggs charges for each egg, so a batch of 5 costs 5 potions.
constexpr int POTIONS_PER_EGG = 1;

// A pet takes up a slot of the hero whose idx stands in its preferredDealer, worn or not. With 2
// slots by default, 1 unlocked and 3 pets, nothing is left.
int SlotsLeft(const Account& account, const Character& hero) {
    const auto own = std::ranges::count_if(
        account.pets, [&](const auto& entry) { return entry.second->preferredDealer == hero.idx; });
    return Table::ConstInt("DefaultPetSlotCount") + hero.petSlotUnlockCount - static_cast<int>(own);
}

// A hero who has room for one more pet; 0 when nobody has.
int DrawDealer(Player& player) {
    std::vector<int> heroes;
    for (const auto& [idx, hero] : player.account->characters)
        if (SlotsLeft(*player.account, *hero) > 0) heroes.push_back(hero->idx);
    // Each hero with room is equally likely, however many slots are free. No hero may have idx 0,
    // as MoveIn takes 0 to mean that there is no room.
    return heroes.empty() ? 0 : heroes[player.dice.Below(0, static_cast<int>(heroes.size()))];
}

// Ratios are parts of 10000, taken off the roll one after another until it falls below zero. With
// 7000, 2500 and 500, a roll of 7200 leaves 200 after the first and ends at grade 2. The last
// grade gets whatever remains, so its own ratio is never decisive. Grades count from 1, the
// columns from 0.
int DrawGrade(Player& player, int egg) {
    const auto row = Table::Reader().Pet_GradeRatio.Find(egg);
    Require(static_cast<bool>(row), NOT_OWNED);
    int roll = player.dice.Below(0, 10000);
    int grade = 1;
    while (grade < row.RatioLength() && (roll -= row.Ratio(grade - 1)) >= 0) ++grade;
    return grade;
}

// The ratios of one egg need not add up to a fixed sum: the roll is drawn below their total. With
// ratios 30 and 10, rolls 0 to 29 give the first pet and 30 to 39 the second.
int DrawKind(Player& player, int egg) {
    std::vector<TBL::Data::CPet_LookRatio> rows;
    int total = 0;
    for (const auto [id, row] : Table::Reader().Pet_LookRatio)
        if (row.BoxID() == egg) total += rows.emplace_back(row).Ratio();
    int roll = player.dice.Below(0, total);
    for (const auto row : rows)
        if ((roll -= row.Ratio()) < 0) return row.PetID();
    throw Refusal(NOT_OWNED);
}

// An effect is as strong as the pet's grade and level make it.
Ref<PetPassive> MakeEffect(Player& player, const Pet& pet, int id, bool isInborn) {
    const auto row = Table::Reader().PetsPassive[id];
    // A pet's grade counts from 1, the table's columns from 0.
    const int grade = pet.grade.ToInt() - 1;
    const auto effect = Make<PetPassive>();
    effect->id = id;
    effect->baseSkill = isInborn;
    // The drawn base is what the effect is worth at level 1, and each level above adds one step. A
    // base of 5 with steps of 0.5 is worth 6 at level 3. PetLevelUp adds the same step to effects
    // that exist already, so both must keep to this formula.
    effect->value = player.dice.Between(row.BaseMinValue(grade), row.BaseMaxValue(grade)) +
                    row.UpgradeValue(grade) * static_cast<float>(pet.level.ToInt() - 1);
    return effect;
}

// Round levels bring a further effect each, never one that the pet has.
void AddEffects(Player& player, Pet& pet) {
    // The number of effects due is that of the inborn ones plus one for each threshold reached.
    // With 1 inborn and thresholds 10, 20 and 30, a pet of level 20 should have 3. Only the
    // shortfall is drawn, so calling this again without a change adds nothing.
    size_t wanted = Table::Reader().Pets[pet.idx].BasePassiveIDLength();
    for (const int level : Table::Reader().Pet_Grade[pet.grade.ToInt()].AddEffectNeedLevel())
        wanted += pet.level.ToInt() >= level;
    while (pet.passiveList.size() < wanted) {
        std::vector<int> ids = Table::Reader().PetsPassive.Keys();
        std::erase_if(ids, [&](int id) {
            return std::ranges::any_of(pet.passiveList, [id](const auto& effect) { return effect->id == id; });
        });
        const int id = ids.at(player.dice.Below(0, static_cast<int>(ids.size())));
        pet.passiveList.push_back(MakeEffect(player, pet, id, false));
    }
}

// The pet belongs to nobody yet and has no petId; MoveIn sees to both. Grade and level must be set
// before the effects are made, as MakeEffect reads them.
Ref<Pet> Hatch(Player& player, int egg) {
    const auto pet = Make<Pet>();
    pet->idx = DrawKind(player, egg);
    pet->grade.SetValue(DrawGrade(player, egg));
    pet->level.SetValue(1);
    for (const int id : Table::Reader().Pets[pet->idx].BasePassiveID())
        pet->passiveList.push_back(MakeEffect(player, *pet, id, true));
    return pet;
}

// On false the account is unchanged, and the caller decides what becomes of the pet. The new id is
// one above the highest in use: after 1, 2 and 5 comes 6. Once the pet with the highest id is
// gone, its number can be given again.
bool MoveIn(Player& player, const Ref<Pet>& pet) {
    pet->preferredDealer = DrawDealer(player);
    if (pet->preferredDealer == 0) return false;
    const std::vector<int64_t> ids = player.account->pets.Keys();
    pet->petId = ids.empty() ? 1 : std::ranges::max(ids) + 1;
    player.account->pets.Add(pet->petId, pet);
    return true;
}

// Grants the rewards at once and returns them for the reply, so call it once for each pet. The
// level picks the row, the grade the amount of the drug.
RewardList RewardForRelease(Player& player, const Pet& pet) {
    const auto row = Table::Reader().PetReleaseReward[pet.level.ToInt()];
    return {player.GrantBox(row.BoxID()),
            player.Grant(REWARD_TYPE::CHANGE_DRUG, row.ChangeDrugReward(pet.grade.ToInt() - 1))};
}

Ref<Pet> OwnPet(const Player& player, int64_t id) {
    const Ref<Pet> pet = player.account->pets.GetOr(id);
    Require(static_cast<bool>(pet), NOT_OWNED);
    return pet;
}

// Gives the better egg of each.
Ref<RewardItem> UpgradeEggs(Player& player, int egg, int count) {
    const auto row = Table::Reader().Pet_EggUpgrade.Find(egg);
    // An egg whose row names itself has nothing better above it and is refused before anything is
    // taken.
    Require(row && row.BoxID(0) != egg, NOT_OWNED);
    player.TakeBox(egg, count);
    player.Pay(ASSET::PET_EGG_POTION, POTIONS_PER_EGG * count);
    return player.GrantBox(row.BoxID(0), count);
}

}  // namespace

HANDLE(PetSlotUnlock) {
    const Ref<Character> hero = player.Hero(req.characterIdx);
    // Rows are numbered by the slot to be opened: with 2 unlocked, row 3 holds the price. When
    // there is no such row, all slots are open.
    const auto row = Table::Reader().Pet_Inven.Find(hero->petSlotUnlockCount + 1);
    Require(static_cast<bool>(row));
    ack.diamond = player.Pay(ASSET::DIAMOND, row.OpenDiamondCost());
    ack.unlockCount = ++hero->petSlotUnlockCount;
}

// Without room the egg stays whole.
HANDLE(EggHatching) {
    Require(req.count == 1);
    // The pet is drawn before anybody knows whether there is room; without it, the drawn pet is
    // simply dropped.
    const Ref<Pet> pet = Hatch(player, req.boxID);
    if (MoveIn(player, pet)) {
        player.TakeBox(req.boxID, 1);
        ack.pet = pet;
    } else {
        ack.hatchingResult = EggHatchingResult::PET_SLOT_FULL;
    }
    ack.count = player.account->boxInven.GetOr(req.boxID);
}

// Of many eggs, those pets for which there is no room leave at once.
HANDLE(EggHatchingMulti) {
    Require(!req.eggList.empty());
    for (const auto& eggs : req.eggList) {
        // All eggs of a kind are taken up front, since each is used up whether its pet stays or
        // leaves.
        player.TakeBox(eggs->boxID, eggs->count);
        const auto result = ack.resultList.emplace_back(Make<EggHatchingMulti::Ack::EggHatchingResult>());
        for (int i = 0; i < eggs->count; ++i) {
            const Ref<Pet> pet = Hatch(player, eggs->boxID);
            if (MoveIn(player, pet)) {
                result->petList.push_back(pet);
                continue;
            }
            const auto released =
                result->releasedPetInfoList.emplace_back(Make<EggHatchingMulti::Ack::ReleasedPetInfo>());
            released->tablePetId = pet->idx;
            std::ranges::move(RewardForRelease(player, *pet), std::back_inserter(result->releasedRewardList));
        }
    }
}

HANDLE(PetRelease) {
    const Ref<Pet> pet = OwnPet(player, req.petId);
    // The wearer must forget the pet before it goes, or equipPetId would point to a pet that no
    // longer exists. The local Ref keeps it alive for the reward below.
    if (pet->equip) player.Hero(pet->preferredDealer)->equipPetId = 0;
    player.account->pets.Remove(req.petId);
    ack.rewardList = RewardForRelease(player, *pet);
}

HANDLE(PetLevelUp) {
    const Ref<Pet> pet = OwnPet(player, req.petId);
    const int level = pet->level.ToInt(), grade = pet->grade.ToInt();
    Require(level < Table::Reader().Pet_Grade[grade].LvCap());
    ack.petFood = player.Pay(ASSET::PET_FOOD, Table::Reader().PetsLvUp[grade].FoodCost(level - 1));

    pet->level.SetValue(ack.petLevel = level + 1);
    // Old effects grow before AddEffects runs. New ones are made at the new level and have this
    // step in them already, so the other order would count it twice.
    for (const auto& effect : pet->passiveList)
        effect->value += Table::Reader().PetsPassive[effect->id].UpgradeValue(grade - 1);
    AddEffects(player, *pet);
    ack.petPassives = pet->passiveList;
}

HANDLE(PetChangePassiveSkills) {
    const Ref<Pet> pet = OwnPet(player, req.petId);
    const int cost = Table::Reader().PetsLvUp[pet->grade.ToInt()].PassiveChangeCost(pet->level.ToInt() - 1);
    Require(cost >= 1);
    ack.changeDrug = player.Pay(ASSET::CHANGE_DRUG, cost);
    // Inborn effects stay as they are. Those removed are drawn again by AddEffects, to the number
    // that the level allows, and an old one may come back with another value.
    std::erase_if(pet->passiveList, [](const auto& effect) { return !effect->baseSkill; });
    AddEffects(player, *pet);
    ack.petPassives = pet->passiveList;
}

HANDLE(PetEggGradeUp) {
    ack.rewardList = {UpgradeEggs(player, req.boxID, 1)};
    ack.count = player.account->boxInven.GetOr(req.boxID);
    ack.petEggPotion = player.Holding(ASSET::PET_EGG_POTION);
}

// The reply has room for one kind of egg: the last.
HANDLE(PetEggGradeUpAll) {
    Require(!req.eggUpgradeInfoList.empty());
    for (const auto& eggs : req.eggUpgradeInfoList) {
        ack.rewardList.push_back(UpgradeEggs(player, eggs->eggArmBoxID, eggs->count));
        // Made anew in each round, so only the last kind remains here, while rewardList keeps them
        // all.
        ack.resultEggArmBoxInfoList = Make<PetEggGradeUpAll::ResultEgg>();
        ack.resultEggArmBoxInfoList->eggArmBoxID = ack.rewardList.back()->value;
        ack.resultEggArmBoxInfoList->count = eggs->count;
    }
    ack.petEggPotion = player.Holding(ASSET::PET_EGG_POTION);
}

}  // namespace Practice

/*
 * Hatches, raises, rolls, releases and improves pets through requests to the practice server. Each
 * test first gives the player the eggs, food or potions it needs, in amounts that run out at a
 * planned moment, so that a refusal can be told from a success by the counts alone. What an answer
 * says is then compared with the account as the server keeps it.
 */
#include "net/operations/Pets.h"

#include <gtest/gtest.h>

#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;

class PetsTest : public ServerTest {
protected:
    // Doubled braces stand for single ones in the format, so ById(7) gives {"petId": 7}.
    static std::string ById(int64_t id) { return Text::Format(R"({{"petId": {0}}})", id); }
};

TEST_F(PetsTest, EggsHatchWhereThereIsRoom) {
    // Seven eggs carry the whole test: one hatched leaves 6, four more leave 2, and the attempt
    // without room leaves those 2 untouched.
    Arrange([](Player& player) { player.GrantBox(311, 7); });
    EXPECT_EQ(Result<EggHatching>(R"({"boxID": 312, "count": 1})"), NOT_ENOUGH);
    EXPECT_EQ(Result<EggHatching>(R"({"boxID": 101, "count": 1})"), NOT_OWNED);
    const auto first = Ask<EggHatching>(R"({"boxID": 311, "count": 1})");
    EXPECT_EQ(std::tuple(first->hatchingResult, first->count, first->pet->preferredDealer),
              std::tuple(EggHatchingResult::SUCCESS, 6, 1001));

    // There is room for three pets and one place is taken. Of four eggs two pets stay and two are
    // released at once, with two rewards for each of these.
    const auto many = Ask<EggHatchingMulti>(R"({"eggList": [{"boxID": 311, "count": 4}]})")->resultList.at(0);
    EXPECT_EQ(std::tuple(many->petList.size(), many->releasedPetInfoList.size()), std::tuple(2u, 2u));
    EXPECT_EQ(many->releasedRewardList.size(), 4u);
    const auto full = Ask<EggHatching>(R"({"boxID": 311, "count": 1})");
    EXPECT_EQ(std::tuple(full->hatchingResult, full->count), std::tuple(EggHatchingResult::PET_SLOT_FULL, 2));

    const std::string more = R"({"characterIdx": 1001})";
    EXPECT_EQ(Ask<PetSlotUnlock>(more)->unlockCount, 1);
    EXPECT_EQ(Result<PetSlotUnlock>(more), NOT_ENOUGH);
    // The unlocked place takes one more pet, which makes the four in the account.
    EXPECT_TRUE(Ask<EggHatching>(R"({"boxID": 311, "count": 1})")->pet);
    EXPECT_EQ(FetchAccount()->pets.Size(), 4u);
}

TEST_F(PetsTest, EggsOfAKindHoldPetsOfSeveralGrades) {
    // Thirty eggs get thirty extra places, so that no pet is released for want of room and missing
    // from the list whose grades are collected.
    Arrange([](Player& player) {
        player.GrantBox(315, 30);
        player.Hero(1001)->petSlotUnlockCount = 30;
    });
    const auto hatched = Ask<EggHatchingMulti>(R"({"eggList": [{"boxID": 315, "count": 30}]})")->resultList.at(0);
    std::set<int> grades;
    for (const auto& pet : hatched->petList) grades.insert(pet->grade.ToInt());
    EXPECT_GT(grades.size(), 1u);
}

TEST_F(PetsTest, APetGrowsToItsLimitIsRolledAnewAndLetGo) {
    Arrange([](Player& player) {
        player.GrantBox(315);
        player.Give(ASSET::PET_FOOD, 1000000);
        player.Give(ASSET::CHANGE_DRUG, 8);
    });
    const auto egg = Ask<EggHatching>(R"({"boxID": 315, "count": 1})")->pet;
    const std::string it = ById(egg->petId);
    EXPECT_EQ(egg->passiveList.size(), 2u);
    EXPECT_EQ(Result<PetChangePassiveSkills>(it), INVALID) << "it has nothing to roll yet";

    // Levels make the passive skills stronger, and by level 5 a third has joined the two the pet
    // was born with. That third one is what a roll can change.
    auto grown = Ask<PetLevelUp>(it);
    EXPECT_GT(grown->petPassives[0]->value, egg->passiveList[0]->value);
    while (grown->petLevel < 5) grown = Ask<PetLevelUp>(it);
    EXPECT_EQ(grown->petPassives.size(), 3u);
    const auto rolled = Ask<PetChangePassiveSkills>(it);
    ASSERT_EQ(rolled->result, "success");
    EXPECT_EQ(rolled->petPassives.at(1)->id, egg->passiveList[1]->id) << "what it was born with stays";
    EXPECT_FALSE(rolled->petPassives.at(2)->baseSkill);

    while (grown->result == "success") grown = Ask<PetLevelUp>(it);
    // The answer is INVALID and not NOT_ENOUGH, which tells the pet's limit from a lack of food.
    // The food given above must last until then for this to hold.
    EXPECT_EQ(grown->result, INVALID);
    // The pet is equipped before it is released so that the last check means something: the
    // release must also clear it from its hero.
    EXPECT_EQ(Ask<PetEquip>(it)->result, "success");
    EXPECT_EQ(Ask<PetRelease>(it)->rewardList.size(), 2u);
    EXPECT_EQ(Result<PetRelease>(it), NOT_OWNED);
    account = FetchAccount();
    EXPECT_EQ(std::tuple(account->pets.Size(), account->characters[1001]->equipPetId), std::tuple(0u, 0));
}

TEST_F(PetsTest, APotionMakesABetterEggButNoneBetterThanTheBest) {
    Arrange([](Player& player) {
        player.GrantBox(311, 3);
        player.GrantBox(315);
        player.Give(ASSET::PET_EGG_POTION, 3);
    });
    // Refused while all three potions are still there, so it's the egg that stands in the way.
    EXPECT_EQ(Result<PetEggGradeUp>(R"({"boxID": 315})"), NOT_OWNED);
    EXPECT_EQ(Ask<PetEggGradeUp>(R"({"boxID": 311})")->count, 2);
    const std::string all = R"({"eggUpgradeInfoList": [{"eggArmBoxID": 311, "count": 2}]})";
    // One potion went into the first egg and two go into the rest, which uses up all three. The
    // next request therefore fails for want of a potion, and three eggs of 312 remain.
    EXPECT_EQ(Ask<PetEggGradeUpAll>(all)->resultEggArmBoxInfoList->eggArmBoxID, 312);
    EXPECT_EQ(Result<PetEggGradeUp>(R"({"boxID": 312})"), NOT_ENOUGH);
    EXPECT_EQ(FetchAccount()->boxInven[312], 3);
}

}  // namespace

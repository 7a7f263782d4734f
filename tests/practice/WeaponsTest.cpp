#include "net/operations/Weapons.h"

#include <gmock/gmock.h>

#include "engine/base/Numbers.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;
using testing::AnyOf;

class WeaponsTest : public ServerTest {};

TEST_F(WeaponsTest, SpareWeaponsBecomeTheDustOfTheirHero) {
    Arrange([](Player& player) {
        for (const auto& [weapon, copies] : {std::pair(1001, 4), {1002, 3}, {1004, 2}, {1007, 1}, {3002, 5}})
            player.Grant(REWARD_TYPE::ARMS, copies, weapon);
    });
    Check({
        {Result<ObtainMagicDust>(R"({"weaponIdx": 1002, "weaponCount": 4, "characterIdx": 1001})"), NOT_ENOUGH},
        {Result<ObtainMagicDust>(R"({"weaponIdx": 1002, "weaponCount": 0, "characterIdx": 1001})"), INVALID},
        {Result<ObtainMagicDust>(R"({"weaponIdx": 3002, "weaponCount": 1, "characterIdx": 1001})"), INVALID},
        {Result<ObtainMagicDust>(R"({"weaponIdx": 1007, "weaponCount": 1, "characterIdx": 1001})"), INVALID},
        {Result<ObtainMagicDust>(R"({"weaponIdx": 3002, "weaponCount": 1, "characterIdx": 1003})"), NOT_OWNED},
        {Result<ObtainMagicDustAll>(R"({"weaponGrades": [3], "characterIdx": 1001})"), NOT_ENOUGH},
    });
    const auto some = Ask<ObtainMagicDust>(R"({"weaponIdx": 1002, "weaponCount": 2, "characterIdx": 1001})");
    EXPECT_EQ(std::tuple(some->remainDust, some->weapon->_c), std::tuple(8, 1));
    const auto all = Ask<ObtainMagicDustAll>(R"({"weaponGrades": [1, 4], "characterIdx": 1001})");
    EXPECT_EQ(std::tuple(all->remainDust, all->weapons.size()), std::tuple(8 + 5 + 120, 2u));
    EXPECT_EQ(FetchAccount()->weaponInven[1004]->Count(), 0);
}

TEST_F(WeaponsTest, TheForgeMakesMythicWeaponsOfItsHero) {
    const auto forge = [](int count) {
        return Ask<ObtainMythWeapon>(Text::Format(R"({{"obtainCount": {0}, "characterIdx": 1001}})", count));
    };
    Arrange([](Player& player) {
        player.Hero(1001)->magicDust = 700;
        player.Give(ASSET::RED_KARMA, 250);
    });
    EXPECT_EQ(forge(1)->result, INVALID) << "the party is too young";
    Arrange([](Player& player) { player.account->partyLv = 7; });
    Check({{forge(0)->result, INVALID}, {forge(3)->result, NOT_ENOUGH}});

    const auto ack = forge(2);
    EXPECT_EQ(std::tuple(ack->remainDust, ack->remainKarma->value), std::tuple(100, "50"));
    ASSERT_EQ(ack->rewardList.size(), 2u);
    for (const auto& reward : ack->rewardList) EXPECT_THAT(reward->value, AnyOf(1007, 1008));
    EXPECT_GE(ParseInt(ack->remainKarmaPiece->cost), 40);
    account = FetchAccount();
    EXPECT_EQ(account->characters[1001]->magicDust, 100);
    EXPECT_TRUE(account->weaponInven.Contains(ack->rewardList[0]->value));
}

TEST_F(WeaponsTest, ADeckHoldsWhatTheAccountHas) {
    const auto save = [](int deck, const char* name, const char* items, const char* pets = "{}") {
        return Result<DeckSave>(
            Text::Format(R"({{"idx": {0}, "name": "{1}", "items": {2}, "battlePets": {3}}})", deck, name, items, pets));
    };
    Arrange([](Player& player) { player.Grant(REWARD_TYPE::CHARACTER, 1, 9990); });
    const char* worn = R"({"1001": {"weaponIdx": 1001, "holyWeaponIdx": 0}})";
    Check({
        {save(2, "later", "{}"), "success"},
        {save(2, "later", worn), INVALID},
        {save(4, "", worn), INVALID},
        {save(1, "", R"({"1001": {"weaponIdx": 1002}})"), NOT_OWNED},
        {save(1, "", R"({"1002": {"weaponIdx": 0}})"), NOT_OWNED},
        {save(1, "", worn, R"({"9990": {"weapons": {"1": 8990011}}})"), NOT_OWNED},
        {save(1, "등불", worn, R"({"9990": {"weapons": {"1": 99001}}})"), "success"},
        {save(2, "now", worn), "success"},
        {save(1001, "", worn), "success"},
    });
    account = FetchAccount();
    EXPECT_EQ(account->decks.Size(), 3u);
    EXPECT_EQ(std::tuple(account->decks[1]->name, account->decks[1]->items[1001]->weaponIdx), std::tuple("등불", 1001));
}

TEST_F(WeaponsTest, OneDrawAtATimeAndOneWeaponOfIt) {
    Arrange([](Player& player) {
        player.account->partyLv = Table::ConstInt("Transcendence_Need_Lv");
        player.Give(ASSET::STONE, 100000);
        player.Give(ASSET::DIAMOND, 1000);
        for (const int weapon : {1002, 1003, 1004}) player.Grant(REWARD_TYPE::ARMS, 1, weapon);
    });
    const std::vector<int> cards = Ask<WeaponTransGet>(R"({"reset": 0})")->trans->items;
    EXPECT_EQ(cards.size(), 3u);
    const int other = 1001 + 1002 + 1003 + 1004 - cards[0] - cards[1] - cards[2];
    Check({
        {Result<WeaponTransGet>(R"({"reset": 1})"), INVALID},
        {Result<WeaponTransBuy>(Text::Format(R"({{"idx": {0}}})", other)), INVALID},
        {Result<WeaponTransBuy>(Text::Format(R"({{"idx": {0}}})", cards[1])), "success"},
        {Result<WeaponTransBuy>(Text::Format(R"({{"idx": {0}}})", cards[0])), INVALID},
        {Result<WeaponTransRefresh>("{}"), INVALID},
    });
    EXPECT_EQ(FetchAccount()->weaponInven[cards[1]]->Grade(), 1);
}

}  // namespace

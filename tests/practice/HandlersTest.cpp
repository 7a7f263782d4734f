/*
 * Sends requests to the practice server and checks both the reply and the account that is stored
 * afterwards. A test first shapes the player with Arrange, then sends typed or JSON requests with
 * Ask, and reads the result back with FetchAccount. The fixture's `account` is a copy that goes
 * stale as requests are served, so tests either compare it with a fresh one or assign it anew
 * before looking. Time passes when a test moves the server's clock, which is how tickets, absences
 * and nights are tried without waiting.
 */
#include <gmock/gmock.h>

#include "model/rules/Fevers.h"
#include "model/rules/ReturnKarma.h"
#include "net/operations/Characters.h"
#include "net/operations/Events.h"
#include "net/operations/Mail.h"
#include "net/operations/Progress.h"
#include "net/operations/Reports.h"
#include "net/operations/Returns.h"
#include "net/operations/Shops.h"
#include "net/operations/Sleeping.h"
#include "net/operations/Stages.h"
#include "net/operations/Weapons.h"
#include "practice/account/Mailbox.h"
#include "practice/account/MineNotes.h"
#include "practice/account/Road.h"
#include "practice/account/Sales.h"
#include "practice/server/Handlers.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CArmsBox.h"
#include "tables/rows/CPassive.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

class HandlersTest : public ServerTest {
protected:
    // Balances are stored as text under the asset's number, and one that was never touched has no
    // entry, so it reads as "0".
    static std::string Wallet(ASSET asset) {
        return FetchAccount()->_assets.GetOr(std::to_string(static_cast<int>(asset)), "0");
    }
    // `more` is pasted in before the closing brace and must therefore start with a comma, as in
    // `Begin(2, R"(, "gainStone": -5)")`.
    static Ref<ScenarioBegin::Ack> Begin(int stage, const std::string& more = "") {
        return Ask<ScenarioBegin>(
            Text::Format(R"({{"stageNo": {0}, "slots": [1001], "golds": "50"{1}}})", stage, more));
    }
    static Ref<ScenarioEnd::Ack> Clear(int stage) {
        return Ask<ScenarioEnd>(Text::Format(R"({{"stageNo": {0}, "bClear": 1}})", stage));
    }
    // Leaves the same relation between the three numbers as a won fight does: after stage 5 is
    // cleared, stage and maxLv are 6 and nowMax is 5.
    void ReachStage(int stage) {
        Arrange([=](Player& player) {
            player.account->stage = player.account->maxLv = stage;
            player.account->nowMax = stage - 1;
        });
    }
};

TEST_F(HandlersTest, ANewAccountIsReadyToFight) {
    EXPECT_THAT(account->slots, ElementsAre(1001));
    EXPECT_EQ(account->characters[1001]->level.ToInt(), 1);
    EXPECT_EQ(account->characters[1001]->active[1]->level, 1);
    EXPECT_TRUE(account->weaponInven[account->characters[1001]->weapon]->Equipped());
    EXPECT_EQ(account->helper, 3001);
    EXPECT_EQ(account->stageReward[3]->BoxID(), 101);
    EXPECT_EQ(account->dungeonTicket->Count(), 5);
    // These parts are pointers, so the check is that a new account already has them and nobody
    // meets a null one.
    EXPECT_TRUE(account->caveTicket && account->transcendence && account->luckyCoin && account->guild->donation);
    EXPECT_TRUE(account->achieves.IsEmpty());
    EXPECT_EQ(Ask<EventGet>()->version, 1);
    EXPECT_EQ(Ask<InBoxList>()->result, "success");
}

TEST_F(HandlersTest, WhatIsRefusedChangesNothing) {
    Arrange([](Player& player) {
        player.GrantBox(101);
        player.Give(ASSET::STONE, 25);  // enough for a level, but the second copy is missing
        // One karma short of grade 1, so that request fails for its price, while the one for grade
        // 2 fails because it skips a grade.
        player.Give(ASSET::KARMA, Table::Manager::Inst().GetGradeCost(1) - 1);
    });
    // Taken after Arrange and before the first request. The comparison at the end can hold only if
    // `account` already shows the arranged goods here.
    const std::string before = Json::Encode(account);
    // A braced list is evaluated from left to right, so the requests are sent one after the other
    // while the array is built. The first half of a pair is a std::string, which keeps the result
    // after its reply is gone.
    const std::pair<std::string, const char*> refusals[] = {
        {Ask<WeaponLevelUp>(R"({"idx": 1001, "level": 1})")->result, NOT_ENOUGH},
        {Ask<WeaponLevelUp>(R"({"idx": 1002, "level": 1})")->result, NOT_OWNED},
        {Ask<WeaponLevelUp>(R"({"idx": 1001, "level": 2})")->result, INVALID},
        {Ask<OpenBox>(R"({"boxID": 101, "count": 2})")->result, NOT_ENOUGH},
        {Ask<OpenBox>(R"({"boxID": 101, "count": -1})")->result, INVALID},
        {Ask<PcGradeUp>(R"({"idx": 1001, "grade": 1})")->result, NOT_ENOUGH},
        {Ask<PcGradeUp>(R"({"idx": 1001, "grade": 2})")->result, INVALID},
        {Ask<PcGradeUp>(R"({"idx": 1002, "grade": 1})")->result, NOT_OWNED},
        {Ask<PcSkillLevelUp>(R"({"idx": 1001, "skill": 1, "kind": 1, "before": 1, "after": 2})")->result, INVALID},
        {Ask<CostumeSet>(R"({"charIdx": 1001, "idx": 100102})")->result, NOT_OWNED},
        {Ask<GameReborn>(R"({"reward": "1"})")->result, "__invalid_stage"},
        {Begin(50)->result, "__invalid_stage"},
        {Begin(1, R"(, "reborn": 1)")->result, "__invalid_reborn"},
        {Begin(2, R"(, "gainStone": -5)")->result, INVALID},
        {Ask<ScenarioBegin>(R"({"stageNo": 2, "slots": [1001, 1002]})")->result, NOT_OWNED},
        {Ask<AssetApplyGold>(R"({"golds": "0", "actions": [{"type": 4, "idx": 1001, "param": 9, "value": "-900"}]})")
             ->result,
         NOT_ENOUGH},
        {Ask<HelperDanceReward>(R"({"asset": 3, "count": 5})")->result, INVALID},
        {Ask<OptionSet>(R"({"option": {"_l": "../EN"}})")->result, INVALID},
    };
    for (size_t i = 0; i < std::size(refusals); ++i) EXPECT_EQ(refusals[i].first, refusals[i].second) << "case " << i;
    // One comparison serves for all the cases: it shows that some refusal changed the account, not
    // which one.
    EXPECT_EQ(Json::Encode(FetchAccount()), before);
}

TEST_F(HandlersTest, StagesAreStoredAndPayTheirBoxOnce) {
    EXPECT_EQ(Begin(3, R"(, "gainStone": 2, "totalHp": "1234", "param": {"1001": "kept"})")->stone->value, "2");
    const auto wooden = Clear(3);
    EXPECT_EQ(wooden->boxID, 101);
    EXPECT_EQ(wooden->rewardList.at(0)->_result, R"({"idx":101,"count":1,"total":1})");
    // The second win on the same stage reports box 0, so repeating a stage does not pay its box
    // again.
    EXPECT_EQ(Clear(3)->boxID, 0);

    // The hero of this stage comes as a reward with value 1003, and the slots below show that 1003
    // also joins the party without a request for it.
    const auto hero = Clear(5);
    EXPECT_EQ(hero->isOpen, 1);
    EXPECT_EQ(hero->rewardList.at(0)->value, 1003);
    EXPECT_EQ(hero->_achieve.value()[201], 5);

    account = FetchAccount();
    EXPECT_EQ(std::tie(account->stage, account->nowMax, account->maxLv), std::tuple(6, 5, 6));
    EXPECT_THAT(account->slots, ElementsAre(1001, 1003));
    EXPECT_EQ(account->totalHp, "1234");
    EXPECT_EQ(account->characters[1001]->param, "kept");
}

TEST_F(HandlersTest, GoldSyncsStoreGoldAndLevels) {
    // The sums fit together: 100 earned, less 60 and 35 spent, leaves the 5 in `golds`. For type
    // 4, `param` is the level reached and not the number of levels bought.
    const char* sync = R"({"golds": "5", "actions": [{"type": 2, "idx": 1, "value": "100"},
        {"type": 4, "idx": 1001, "param": 3, "value": "-60"}, {"type": 4, "idx": 3001, "param": 2, "value": "-35"}]})";
    EXPECT_EQ(Ask<ScenarioEnd>(Text::Format(R"({{"stageNo": 1, "goldSync": {0}}})", sync))->result, "success");

    account = FetchAccount();
    EXPECT_EQ(account->_assets.At("1"), "5");
    EXPECT_EQ(account->characters[1001]->level.ToInt(), 3);
    EXPECT_EQ(account->helpers[3001]->level.ToInt(), 2);
    EXPECT_EQ(account->nowMax, 0) << "the battle was lost";
    // Counts levels and not actions: 1001 went from 1 to 3, which is two, and 3001 gained one, so
    // the quest stands at 3.
    EXPECT_EQ(Ask<DailyQuestList>()->dailyQuestList[101]->value1, 3);
}

TEST_F(HandlersTest, MidnightFillsTicketsUpAndLeavesWhatIsMore) {
    // Pays first, then lets a whole day pass, so the number returned is what the midnight between
    // them made of the rest.
    const auto heldAfter = [this](int paid) {
        Arrange([=](Player& player) { player.PayTickets(CONTENT_PRICE_TYPE::MINE, paid); });
        server.MoveClock(86'400);
        return FetchAccount()->mineTicket->_c;
    };
    EXPECT_EQ(heldAfter(1), 2);
    // Three more on top of 2 make 5. Paying 1 leaves 4, which is above the daily 2 and stays;
    // paying 3 of those leaves 1, which is filled up to 2.
    Arrange([](Player& player) { player.Grant(REWARD_TYPE::MINE_TICKET, 3); });
    EXPECT_EQ(heldAfter(1), 4);
    EXPECT_EQ(heldAfter(3), 2);
}

TEST_F(HandlersTest, NoNumberOfThingsGrowsBeyondItsEnd) {
    constexpr int MOST = std::numeric_limits<int>::max();
    Arrange([](Player& player) {
        // The second round adds to counts that are already at or near the end of int, where a
        // plain sum would overflow, and that is undefined for signed numbers.
        for (int i = 0; i < 2; ++i) {
            player.Grant(REWARD_TYPE::MINE_TICKET, MOST);
            player.Grant(REWARD_TYPE::ARMS_BOX, MOST, 101);
            player.Grant(REWARD_TYPE::ARMS, MOST, 1002);
        }
    });
    account = FetchAccount();
    EXPECT_EQ(std::tuple(account->mineTicket->_c, account->boxInven[101], account->weaponInven[1002]->_c),
              std::tuple(MOST, MOST, MOST));
}

TEST_F(HandlersTest, GradesAndSkillsCostKarmaAndSeals) {
    const Table::Manager& prices = Table::Manager::Inst();
    const BigInteger skillCost = prices.GetActiveUpCost(100101, 1);
    // Enough for the grade, then the skill, then 7 left over. Each reply below must show what
    // remains of this sum, so a wrong price shows at once.
    Arrange([&](Player& player) { player.Give(ASSET::KARMA, prices.GetGradeCost(1) + skillCost + 7); });
    EXPECT_EQ(Ask<PcGradeUp>(R"({"idx": 1001, "grade": 1})")->karmaRemain->value, (skillCost + 7).ToNet());
    // `account` still holds the hero from before the request, so a larger number of skills means
    // that the grade itself brought one.
    EXPECT_GT(FetchAccount()->characters[1001]->active.Size(), account->characters[1001]->active.Size());

    // The last number is the level wanted, 2, not the present one.
    const auto skill = Ask<PcSkillLevelUp>(Make<PcSkillLevelUp::Req>(1001, 1, 1, 2));
    EXPECT_EQ(skill->remain->value, "7");
    EXPECT_EQ(FetchAccount()->characters[1001]->active[1]->level, 2);

    // Up to here karma was enough. For grade 31 it is not, though the balance is exactly its karma
    // price, because red seals are asked for as well.
    Arrange([&](Player& player) {
        player.Hero(1001)->grade.SetValue(30);
        player.SetBalance(ASSET::KARMA, prices.GetGradeCost(31));
    });
    EXPECT_EQ(Ask<PcGradeUp>(R"({"idx": 1001, "grade": 31})")->result, NOT_ENOUGH);
    // The refused try must have left the karma alone, since the next one pays with the same
    // balance. One seal above the price is given, and one remains.
    Arrange([&](Player& player) { player.Give(ASSET::RED_TRANSSEAL, prices.GetOverGradeCost(31) + 1); });
    EXPECT_EQ(Ask<PcGradeUp>(R"({"idx": 1001, "grade": 31})")->redTransSeal->value, "1");
}

// Standby skills stay, and so does their price.
TEST_F(HandlersTest, KarmaAndSealsOfAGrownHeroComeBackToTheLastOne) {
    // Beyond 30, so that seals are spent too and not karma alone.
    constexpr int GRADE = 33;
    // Far more than 64 bits can hold, so the balances pass through the big numbers on their way
    // out and back.
    const BigInteger plenty("1000000000000000000000000000000");
    // Also renews `account`, which the last check of the loop relies on to see the hero after the
    // reset.
    const auto purse = [&] {
        account = FetchAccount();
        const auto& assets = account->_assets;
        return std::tuple(assets.At("3"), assets.At("34"), assets.At("35"));
    };
    for (const int idx : {1001, 1002, 1013, 3001}) {
        SCOPED_TRACE(idx);
        Arrange([&](Player& player) {
            if (idx < 3000) player.Grant(REWARD_TYPE::CHARACTER, 1, idx);
            player.account->partyLv = 100;
            for (const ASSET asset : {ASSET::KARMA, ASSET::RED_TRANSSEAL, ASSET::BLUE_TRANSSEAL, ASSET::DIAMOND})
                player.SetBalance(asset, plenty);
        });
        const auto before = purse();
        // Grades have to be raised one by one, as a skipped one is refused. A failure ends the
        // test here, because the sums after it would mean nothing.
        for (int grade = 1; grade <= GRADE; ++grade)
            ASSERT_EQ(Ask<PcGradeUp>(Make<PcGradeUp::Req>(idx, grade, 0))->result, "success");
        std::vector<std::pair<int, int>> skills;  // kind and number; plain blows are not raised
        for (const auto& row : Table::GenData().Active.GetOr(idx))
            if (row.IsSkill() != 0) skills.emplace_back(1, row.SeqNo());
        for (const auto& row : Table::GenData().Passive.GetOr(idx)) skills.emplace_back(2, row.ID());
        // Each skill is raised from its second level on until the server refuses, so the tables
        // and not this test decide where it ends.
        int levels = 0;
        for (const auto& [kind, skill] : skills)
            for (int level = 2;
                 Ask<PcSkillLevelUp>(Make<PcSkillLevelUp::Req>(idx, skill, kind, level))->result == "success"; ++level)
                ++levels;
        // Without this and the next check the test could pass with nothing raised and nothing
        // paid, for then the purse would be unchanged anyway.
        EXPECT_GT(levels, 10);
        EXPECT_NE(purse(), before);
        Ask<KarmaInit>(Make<KarmaInit::Req>(idx));
        EXPECT_EQ(purse(), before);
        if (idx != 1001) continue;
        EXPECT_TRUE(account->characters[idx]->active.Contains(4)) << "the one from the wings";
    }
}

TEST_F(HandlersTest, AWeaponLevelCostsStonesAndCopies) {
    Arrange([](Player& player) {
        player.Weapon(1001)->_l = 4;
        player.Grant(REWARD_TYPE::ARMS, 3, 1001);
        player.Give(ASSET::STONE, 50);
    });
    // `level` is the one the weapon has now, 4, unlike the `grade` of PcGradeUp, which is the one
    // to be reached. Of 50 stones 49 are spent.
    const auto ack = Ask<WeaponLevelUp>(R"({"idx": 1001, "level": 4})");
    EXPECT_EQ(std::tie(ack->weapon->_l, ack->weapon->_c, ack->stone->value), std::tuple(5, 1, "1"));
    EXPECT_EQ(ack->remainKaramPiece->value, "1");
    EXPECT_EQ(FetchAccount()->weaponInven[1001]->Level(), 5);
}

TEST_F(HandlersTest, BoxesOpenByTheirOddsAndTheAccountGetsWhatTheReplySays) {
    Arrange([](Player& player) { player.GrantBox(101, 2001); });
    const auto ack = Ask<OpenBox>(R"({"boxID": 101, "count": 2000})");
    EXPECT_EQ(ack->count, 1);

    // `held` starts at -1 to leave out the weapon that a new account already carries, so that it
    // can be compared with the copies drawn.
    int stoneDraws = 0, stones = 0, copies = 0, held = -1;
    for (const auto& reward : ack->rewardList) {
        if (reward->type == static_cast<int>(REWARD_TYPE::STONE)) ++stoneDraws, stones += reward->count;
        if (reward->type == static_cast<int>(REWARD_TYPE::ARMS)) copies += reward->count;
    }
    // The new account is assigned before the loop takes its weapons, which keeps it alive: a range
    // over a member of a temporary would outlive its owner.
    for (const auto& [idx, weapon] : (account = FetchAccount())->weaponInven) held += weapon->Count();
    // About 1450 are expected. For independent draws the standard deviation is near 20, so 70 on
    // either side is some three and a half of them and chance rarely fails the test.
    EXPECT_NEAR(stoneDraws, 2000 * 0.725, 70);
    EXPECT_EQ(Wallet(ASSET::STONE), std::to_string(stones));
    EXPECT_EQ(held, copies);
}

TEST_F(HandlersTest, APromisedGradeComesInTime) {
    // Two rows of its own make the outcome certain: draws give the first row, whose reward has
    // value 0, until StressMax 3 brings the second, with weapon 3004.
    TestTables::UseWorld(
        {{"ArmsBoxStress", R"([{"Index": 1, "BoxID": 7, "OpenSequence": 4, "StressMax": 3}])"},
         {"ArmsBox", R"([{"EventID": 1, "BoxID": 7, "BoxLv": 1, "EventType": 1, "Ratio": 9999, "RewardCountMin": 1,
                          "RewardCountMax": 1},
                         {"EventID": 2, "BoxID": 7, "BoxLv": 1, "EventType": 2, "Rarity": 4, "ClassType": [3],
                          "RewardCountMin": 1, "RewardCountMax": 1}])"}});
    Arrange([](Player& player) { player.GrantBox(7, 6); });
    std::vector<int> weapons;
    // The boxes are opened by separate requests, so the count of draws without the grade must be
    // kept between them. That box six pays like box three shows that it starts anew after paying.
    for (int i = 0; i < 6; ++i) weapons.push_back(Ask<OpenBox>(Make<OpenBox::Req>(7, 1))->rewardList.at(0)->value);
    EXPECT_THAT(weapons, ElementsAre(0, 0, 3004, 0, 0, 3004));
}

TEST_F(HandlersTest, EveryBoxOfTheGameCanBeOpened) {
    server.Edit([](Player& player) {
        // Opens through the player directly, without granting the boxes first. Rows may share a
        // box, as the two in the test above do, so some boxes can be opened more than once.
        for (const auto [id, row] : Table::Reader().ArmsBox) EXPECT_FALSE(player.OpenBox(row.BoxID()).empty()) << id;
    });
}

TEST_F(HandlersTest, AReturnPaysKarmaAndStartsOver) {
    ReachStage(150);
    Arrange([](Player& player) {
        player.Hero(1001)->level.SetValue(140);
        player.Give(ASSET::GOLD, 999);
        player.Give(ASSET::FREE_DIAMOND, 15);
        player.Give(ASSET::REBORN_KARMA_X10_BUFF_ITEM, 1);
    });
    // A reward beyond what the stage can yield is refused as invalid, while a fitting one with a
    // ticket that is not owned fails for the ticket. So the amount is no longer in doubt when the
    // second answer comes.
    EXPECT_EQ(Ask<GameReborn>(R"({"reward": "100000"})")->result, INVALID);
    EXPECT_EQ(Ask<GameReborn>(R"({"reward": "960", "bTicket": 1})")->result, NOT_ENOUGH);
    EXPECT_EQ(Ask<GameReborn>(R"({"reward": "2400", "bDouble": 1, "price": "1"})")->result, INVALID);

    // The price claimed by the client is judged before the ticket is: 4 is turned down as a price,
    // 5 passes and only then fails for the missing ticket.
    const auto planned = [](int price) {
        return Result<GameReborn>(
            Text::Format(R"({{"reward": "2400", "bDouble": 1, "bTicket": 1, "price": "{0}"}})", price));
    };
    EXPECT_EQ(planned(4), INVALID) << "no plan was ever so cheap";
    EXPECT_EQ(planned(5), NOT_ENOUGH) << "a step in a sale, but the ticket is missing";

    const auto ack = Ask<GameReborn>(R"({"reward": "2400", "bDouble": 1, "price": "20"})");
    // The item that was given is used up and makes 2400 into 24000.
    EXPECT_EQ(ack->karma->cost, "24000");
    EXPECT_EQ(ack->karma10xBuffItem->cost, "1");
    // The price of 20 takes the 15 free diamonds first and the other 5 from the 100 paid ones,
    // which leaves 95 and 0.
    EXPECT_EQ(std::tie(ack->remain.at(0)->value, ack->remain.at(1)->value), std::tuple("95", "0"));
    EXPECT_EQ(ack->stageReward.value()[50]->BoxID(), 805);

    // A report of the old run may come late.
    Ask<AssetApplyGold>(
        R"({"reborn": 0, "golds": "7", "actions": [{"type": 4, "idx": 1001, "param": 141, "value": "-5"}]})");
    account = FetchAccount();
    // The stage starts over, but maxLv keeps the 150 of the run before.
    EXPECT_EQ(std::tie(account->stage, account->maxLv, account->partyLv, account->reborn->count),
              std::tuple(1, 150, 2, 1));
    EXPECT_EQ(account->characters[1001]->level.ToInt(), 1);
    EXPECT_EQ(account->_assets.At("1"), "0");
    EXPECT_EQ(Ask<GameReborn>(R"({"reward": "1"})")->result, "__invalid_reborn");
}

TEST_F(HandlersTest, APlanCostsWhatItsButtonSaidAndItsDoubleDoesNotCountForTheNight) {
    ReachStage(400);
    Arrange([](Player& player) { player.Give(ASSET::REBORN_TICKET, 1); });
    // 399 is the nowMax that ReachStage(400) sets, the last stage that was won.
    const double own = App::Game::ReturnKarma::Base(App::Enum::STORY_MAP, 399);
    const auto ack = Ask<GameReborn>(
        Text::Format(R"({{"reward": "{0}", "bDouble": 1, "bTicket": 1, "price": "10"}})", std::round(2 * own)));
    EXPECT_EQ(ack->remain.at(0)->value, "90");
    // The reward sent was twice `own`, yet the recorded pace stays within one percent of `own`.
    EXPECT_NEAR(ack->reborn->karmaPerMin, own, own / 100);
}

TEST_F(HandlersTest, BoughtTimeRunsWhileTheGameIsOpenAndWaitingTimeAlways) {
    static constexpr int FASTER = 11;
    // 50 seconds of effect and 100 of waiting, put straight into the shop so that no purchase has
    // to be made.
    Arrange([](Player& player) {
        const auto item = Make<App::Net::Shop>(FASTER);
        item->SetTTL(50);
        item->SetCoolTime(100);
        player.account->shops.Add(FASTER, item);
    });
    const auto leftAfter = [this](double seconds) {
        server.MoveClock(seconds);
        const auto item = FetchAccount()->shops[FASTER];
        return std::tuple(item->TTL(), item->CoolTime());
    };
    // A gap of 60 seconds counts as the game being closed: the effect keeps its 50 while the
    // waiting falls to 40. The gaps of 10 and 15 that follow are short enough to count as open, so
    // both run down.
    EXPECT_EQ(leftAfter(60), std::tuple(50, 40));
    EXPECT_EQ(leftAfter(10), std::tuple(40, 30));
    EXPECT_EQ(leftAfter(15), std::tuple(25, 15));
}

TEST_F(HandlersTest, GoldThatTheClientNeverHeardOfWaitsForIt) {
    // `total` is what the client believes it has, `earned` what it gained since its last report.
    const auto report = [](int total, int earned) {
        Ask<AssetApplyGold>(
            Text::Format(R"({{"golds": "{0}", "actions": [{{"type": 2, "value": "{1}"}}]}})", total, earned));
        return FetchAccount()->_assets.At("1");
    };
    EXPECT_EQ(report(100, 100), "100");
    EXPECT_EQ(Ask<ShopBuyGoods>(R"({"idx": 14, "golds": "10"})")->shop->golds->cost, "4500");
    // The client still knows nothing of the 4500 it bought, so they are added to its total: 107
    // makes 4607, and 110 makes 4610.
    EXPECT_EQ(report(107, 7), "4607");
    EXPECT_EQ(report(110, 3), "4610");
    // This total is the stored 4610 and the 5 just earned, so the client must know of the
    // purchase, and nothing is added from here on.
    EXPECT_EQ(report(4615, 5), "4615") << "it has loaded the account";
    EXPECT_EQ(report(4000, 5), "4000") << "and knows better from then on";
}

TEST_F(HandlersTest, AFlyerCountsAsOneWhateverItsSize) {
    Ask<AssetApplyGold>(R"({"golds": "7", "actions": [{"type": 1, "idx": 2041, "value": "7"}]})");
    // Exactly one entry is allowed, so the action may not touch a second achievement.
    EXPECT_THAT(FetchAccount()->achieves.Keys(), ElementsAre(104));
}

TEST_F(HandlersTest, AnAbsenceIsPaidOnceAndOnlyAfterAReturn) {
    const std::string report = R"(, "maxLv": 14, "quest": "7", "coolTime": 4)";
    server.MoveClock(600);
    // The account has not returned yet, so the ten minutes before this request pay nothing.
    EXPECT_FALSE(Begin(2, report)->offs);

    Arrange([](Player& player) {
        player.account->reborn->count = 2;
        // An absence is counted from this moment, which keeps the first ten minutes out of the sum
        // below.
        player.notes.Page<Road::Notes>().lastOnRoad = Now();
    });
    server.MoveClock(600);
    const auto offs = Begin(2, report + R"(, "reborn": 2)")->offs;
    EXPECT_EQ(std::tie(offs->stageNo, offs->rewards->doubleJump), std::tuple(12, 14));
    // The second part is the quest's: 600 seconds at a coolTime of 4 are 150 rounds of 7, or 1050,
    // and with the first part 1550.
    EXPECT_EQ(offs->rewards->golds, std::to_string(10 * 50 + 150 * 7));
    EXPECT_EQ(offs->rewards->box[101], 1);
    // The party was moved to 12 by the answer above. A late report of stage 3 must not pull it
    // back, whereas one of stage 11, just below, is believed.
    Ask<ScenarioEnd>(R"({"reborn": 2, "stageNo": 3})");
    EXPECT_EQ(FetchAccount()->stage, 12) << "a report from before the answer";
    Ask<ScenarioEnd>(R"({"reborn": 2, "stageNo": 11})");
    EXPECT_EQ(FetchAccount()->stage, 11) << "a fight that was lost there";
    // No time has passed since the last payment, so the same report earns nothing now.
    EXPECT_FALSE(Begin(12, report + R"(, "reborn": 2)")->offs);
    const auto won = Ask<ScenarioEnd>(R"({"reborn": 2, "stageNo": 12, "bClear": 1})");
    EXPECT_EQ(std::tie(won->boxID, won->isOpen), std::tuple(801, 1)) << "a friend from stage 5 catches up";

    server.MoveClock(600);
    const auto next = Begin(13, R"(, "maxLv": 60, "reborn": 2)")->offs->rewards;
    // The double moves the party on to the stage promised with the rewards, and is gone after
    // that, so the second request finds none.
    EXPECT_EQ(Ask<DoubleOffReward>()->stageNo, next->doubleJump);
    EXPECT_EQ(Ask<DoubleOffReward>()->result, "__not_existed_reward");
}

TEST_F(HandlersTest, AnAbsenceIsTheTimeSinceTheRoadWasHeardOfLessTheNight) {
    Arrange([](Player& player) {
        player.account->reborn->count = 2;
        player.account->reborn->stagePerMin = player.account->reborn->karmaPerMin = 5;
        player.account->maxLv = 200;
    });
    const auto stayElsewhere = [this](int seconds) {  // with the game open
        // An empty edit every ten seconds is enough contact for the server to count the game as
        // open, though no stage is reported.
        for (int passed = 0; passed < seconds; passed += 10) {
            server.MoveClock(10);
            server.Edit([](Player&) {});
        }
    };
    stayElsewhere(3600);
    EXPECT_EQ(Result<SleepBegin>(R"({"mapID": 1})"), "success");
    server.MoveClock(8 * 3600);
    EXPECT_EQ(Ask<SleepEnd>()->result, "success");
    stayElsewhere(600);
    // One hour before the night and ten minutes after it make 4200 seconds; the eight hours asleep
    // are left out, as SleepEnd has dealt with them.
    EXPECT_EQ(Begin(2, R"(, "reborn": 2, "maxLv": 60)")->offs->rewards->offTime, 4200);
    stayElsewhere(200);
    // 200 seconds are too short to be an absence, while the 600 of the test above were paid.
    EXPECT_FALSE(Begin(2, R"(, "reborn": 2, "maxLv": 60)")->offs);
}

// On the first one the client would not tell of it.
TEST_F(HandlersTest, TheFirstNightAfterTheFirstReturnIsPaidOnTheSecondStage) {
    Arrange([](Player& player) { player.account->reborn->count = 1; });
    server.MoveClock(36000);
    const std::string report = R"(, "maxLv": 60, "reborn": 1)";
    // The empty answer must not use the absence up, or the next request would have nothing left to
    // pay.
    EXPECT_FALSE(Begin(1, report)->offs);
    // Ten hours would carry the party further, but it stops at the maxLv of the report.
    EXPECT_EQ(Begin(2, report)->offs->stageNo, 60);
    EXPECT_FALSE(Begin(60, report)->offs);
}

// By it the next night is paid.
TEST_F(HandlersTest, WhateverInterruptsARunItsPaceIsThatOfThePlayedMinutes) {
    const std::string report = R"(, "reborn": 3, "maxLv": 150)";
    const auto stay = [&](int seconds) {
        for (int passed = 0; passed < seconds; passed += 10) {
            server.MoveClock(10);
            server.Edit([](Player&) {});
        }
    };
    // A step is 25 stages in 290 seconds, or about 5.17 a minute, which is the pace expected in
    // the end.
    const auto play = [&](int from, int to) {
        for (int stage = from; stage <= to; stage += 25) {
            stay(290);
            Begin(stage, report + R"(, "playTime": 11)");  // of its last fight
        }
    };
    const std::pair<const char*, std::function<void()>> breaks[] = {
        {"none", [&] { play(100, 150); }},
        {"an hour at a wall",
         [&] {
             play(100, 150);
             // Twelve more steps without a new stage, 58 minutes in all, which must not slow the
             // recorded pace.
             for (int minute = 0; minute < 60; minute += 5) play(150, 150);
         }},
        {"an hour in the mine, and the phone locked there",
         [&] {
             stay(3600);
             server.MoveClock(240);
             Begin(75, report);
             play(100, 150);
         }},
        {"the phone locked now and then",
         [&] {
             for (const int stage : {100, 125, 150}) {
                 // The clock jumps without any contact, so these four minutes must not count as
                 // played, unlike the ten-second steps of `stay`.
                 server.MoveClock(240);
                 play(stage, stage);
             }
         }},
        {"the game closed, while the party walks on",
         [&] {
             server.MoveClock(8 * 3600);
             EXPECT_EQ(Begin(75, report)->offs->stageNo, 150);
         }},
        {"asleep",
         [&] {
             Ask<SleepBegin>(R"({"mapID": 1})");
             server.MoveClock(8 * 3600);
             EXPECT_EQ(Ask<SleepEnd>()->result, "success");
             play(100, 150);
         }},
    };
    for (const auto& [name, rest] : breaks) {
        // The same account serves for all the breaks, so what the last round changed is put back,
        // the count of returns too, as the reports carry a fixed 3. Each break then begins at
        // stage 75.
        Arrange([](Player& player) {
            Account& story = *player.account;
            story.reborn->count = 3;
            story.reborn->karmaPerMin = story.reborn->stagePerMin = 5;
            story.stage = 1;
            story.nowMax = story.sleep->useTime = 0;
            story.maxLv = 200;
        });
        play(25, 75);
        rest();
        const auto record = Ask<GameReborn>(R"({"reborn": 3, "reward": "1000"})")->reborn;
        // Six steps make 29 minutes: 150 stages are 5.17 a minute and 1000 karma are 34.5. Both
        // started at 5, so the second value can only come from this run.
        EXPECT_NEAR(record->stagePerMin, 5.2, 0.2) << name;
        EXPECT_NEAR(record->karmaPerMin, 34.5, 1.5) << name;
    }
}

TEST_F(HandlersTest, DanceDiamondsEndAtTheDailyLimit) {
    const auto dance = [] { return Ask<HelperDanceReward>(R"({"asset": 2, "count": 20})"); };
    EXPECT_EQ(dance()->daily->_c, 20);
    // Twenty more were asked for but only ten paid, as the day ends at 30. The next day pays the
    // full 20 again, which makes 50.
    EXPECT_EQ(dance()->remain.at(1)->value, "30");
    server.MoveClock(86400);
    EXPECT_EQ(dance()->daily->_d, "2027-1-2");
    EXPECT_EQ(Wallet(ASSET::FREE_DIAMOND), "50");
}

TEST_F(HandlersTest, OptionsAreStoredAndChooseTheLanguageOfTheNextLogin) {
    EXPECT_EQ(Ask<OptionSet>(R"({"option": {"_l": "KO", "_b": 0, "_e": 1}})")->result, "success");
    // A new client has to sign in and read the options back, so what is checked comes from the
    // server and not from memory left in the game.
    RestartClient();
    EXPECT_EQ(SignIn()->option->BackMusic(), 0);
    EXPECT_EQ(Global::Info().Language, "KO");
}

TEST_F(HandlersTest, AnOperationWithoutAHandlerIsRefusedAndListed) {
    // The client still gets a proper answer, so it does not wait in vain for an operation nobody
    // handles.
    EXPECT_EQ(Ask<LastAccessInc>()->result, "__not_supported");
    EXPECT_THAT(Handlers::Missing(), Contains("_last_access_inc"));
    EXPECT_THAT(Handlers::Missing(), Not(Contains("_open_box")));
}

}  // namespace

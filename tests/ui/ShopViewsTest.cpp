/*
 * Follows the shop from the player's state to what is offered, bought and shown, using a practice
 * server beside the client's own user data. Tests of sale rules write small Billing tables with
 * Sell and add purchases with Bought, then ask the helpers directly. Tests of buying prepare the
 * player on the server, send a request and call Settle so that the answer has arrived before
 * anything is compared. The views read the shared user data, so a purchase or weapon put there
 * must show in the next call.
 */
#include <gmock/gmock.h>

#include "platform/sdk/IAPRecords.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsShop.h"
#include "tables/rows/CHotDeal.h"
#include "tests/support/KnownRows.h"
#include "tests/support/UserTest.h"
#include "ui/helpers/Sales.h"
#include "ui/views/Achievement.h"
#include "ui/views/Data.h"
#include "ui/views/HotDeal.h"
#include "ui/views/IAPInfo.h"
#include "ui/views/UIApiList.h"
#include "ui/views/UIDatabase.h"

namespace {

using namespace App::Enum;
using Practice::Player;
using Practice::Trick;
using Table::Reader;
using testing::ElementsAre;

class ShopViews : public UserTest {
protected:
    void Own(int weapon, int level) { user.WeaponInven().Set(weapon, Make<App::Net::WeaponItem>(weapon, level, 1)); }
    // Bought so many days ago; a period package names its end.
    void Bought(int product, int state, int days) {
        const auto purchase = Make<App::Net::IAP>(product);
        purchase->_s = state;
        purchase->_b = 1;
        // A negative number of days gives a date still to come, which is how a running period
        // package is set up.
        purchase->_d = LocalTime::FromSeconds(Global::Utils().Secs()).AddDays(-days);
        user.IAPHistory().Add(product, purchase);
        // The purchase goes into both the user's history and the view made from it, so that the
        // two agree without a reload.
        data.IAPInfo().Add(purchase);
    }
    // The only products, with these columns beside their ids.
    static void Sell(const std::vector<std::pair<int, std::string>>& products) {
        std::string rows;
        // The caller's columns are pasted in as they stand and must be valid JSON members. The
        // market id becomes g plus the product id, which a receipt has to match.
        for (const auto& [id, columns] : products)
            rows += Text::Format(R"({0}{{"ProductID": {1}, "Google": "g{1}", "ProductCode": "c{1}", {2}}})",
                                 rows.empty() ? "" : ",", id, columns);
        TestTables::UseWorld({{"Billing", "[" + rows + "]"}});
    }
    static TBL::Data::CBilling Product(int id) { return Reader().Billing[id]; }

    App::UI::Data& data = Global::UI::Data();
};

TEST_F(ShopViews, AProductIsForThoseWhoMeetItsConditions) {
    // The player set up below has party level 3, stage 50, country KR and one costume. Both level
    // limits are inclusive, so 3 to 3 is met while a minimum of 4 or a maximum of 2 is not.
    // ConditionNoneChar and ConditionNonCostume are met by not owning the thing they name.
    const std::pair<const char*, bool> cases[] = {
        {R"("Sorting": 1)", true},
        {R"("ConditionNoneChar": 1001)", false},
        {R"("ConditionNoneChar": 1002)", true},
        {R"("ConditionChar": 1002)", false},
        {R"("ConditionChar": 77)", true},
        {R"("ConditionNonCostume": 100101)", false},
        {R"("ConditionNonCostume": 100102)", true},
        {R"("ConditionAccLvMin": 4)", false},
        {R"("ConditionAccLvMin": 3, "ConditionAccLvMax": 3)", true},
        {R"("ConditionAccLvMax": 2)", false},
        {R"("ConditionReborn": 1)", false},
        {R"("ConditionStage": 51)", false},
        {R"("ConditionExclusiveCountry": "KR,JP")", true},
        {R"("ConditionExclusiveCountry": "KOR")", false},
    };
    std::vector<std::pair<int, std::string>> products;
    // Ids count from 1 in the order of the cases, which is how the loop at the end finds its
    // product again.
    for (const auto& [condition, isMet] : cases)
        products.emplace_back(products.size() + 1, std::string(R"("ConditionExceptForZone": -1, )") + condition);
    Sell(products);
    Prepare([](Player& player) {
        player.Grant(REWARD_TYPE::COSTUME, 1, 100101);
        player.account->partyLv = 3;
        player.account->maxLv = 50;
        player.account->countryCode = "KR";
    });
    for (size_t i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(Util::CheckSaleCondition(Product(static_cast<int>(i) + 1)), cases[i].second) << cases[i].first;
}

TEST_F(ShopViews, WhatIsPaidStaysOfferedUntilItIsCollected) {
    Sell(
        {{1,
          R"("SaleType": 1, "Saleperiod": 2, "SaleStart": "2026-01-01", "SaleEnd": "2026-02-01", "ConditionLimit": 1)"},
         {2, R"("SaleType": 1, "Saleperiod": 1, "ConditionGroup": 7, "ConditionCount": 1, "ConditionLimit": 1)"},
         {3, R"("SaleType": 1, "Saleperiod": 1, "ConditionGroup": 7, "ConditionCount": 1, "ConditionLimit": 2)"}});
    // Product 1 is outside its sale window, so it is refused until something has been paid for it.
    EXPECT_FALSE(Util::IsForSale(Product(1)));
    EXPECT_TRUE(Util::IsForSale(Product(2)));
    user.restoreList.push_back(Make<vrel::IAPV4::IAPV4Receipt>());
    // A receipt waiting to be restored is matched by market id and opens the product again, so
    // that the purchase can be completed.
    user.restoreList.back()->product.marketPid = "g1";
    EXPECT_TRUE(Util::IsForSale(Product(1))) << "the server has not heard of it yet";
    user.restoreList.clear();
    // State 2 means paid but not collected, and keeps the product on offer despite the closed
    // window and the limit of one.
    Bought(1, 2, 400);
    Bought(2, 3, 1);
    EXPECT_TRUE(Util::IsForSale(Product(1)));
    EXPECT_FALSE(Util::IsForSale(Product(2)));
    // Products 2 and 3 count together as group 7. One purchase in the group is still below the
    // limit of 2 here, though it has already used up product 2's limit of 1.
    EXPECT_TRUE(Util::IsForSale(Product(3)));
    // Product 3 has been bought just once itself; the purchase of product 2 brings the group to
    // two and closes it.
    Bought(3, 3, 1);
    EXPECT_FALSE(Util::IsForSale(Product(3)));
}

// Two packages for a month, and the upgrade of one that has just begun.
TEST_F(ShopViews, ASeriesIsSoldOneMemberAtATime) {
    Sell({{1, R"("SaleType": 5, "Saleperiod": 5, "SeriesID": 1, "GoodsOption": [43200, 0])"},
          {2, R"("SaleType": 5, "Saleperiod": 5, "SeriesID": 1, "GoodsOption": [43200, 1])"},
          {132, R"("SaleType": 5, "Saleperiod": 5, "SeriesID": 1, "GoodsOption": [43200, 1])"},
          {4, R"("SaleType": 1, "Saleperiod": 5, "SeriesCondition": 1)"},
          {5, R"("SaleType": 1, "Saleperiod": 5, "SeriesCondition": 9)"}});
    const auto offered = [] {
        std::vector<int> ids;
        for (const int id : {1, 2, 132})
            if (Util::CheckUnionBuy(Product(id))) ids.push_back(id);
        return ids;
    };
    EXPECT_THAT(offered(), ElementsAre(1, 2));
    // With 29 days left the package can be renewed or upgraded, so 132 takes the place of 2.
    Bought(1, 3, -29);  // bought yesterday
    EXPECT_THAT(offered(), ElementsAre(1, 132));
    // With 20 days left the time for the upgrade has passed and just the renewal remains.
    Bought(1, 3, -20);
    EXPECT_THAT(offered(), ElementsAre(1));
    // Package 1 ended yesterday, so the running package 2 alone decides what is offered.
    Bought(1, 3, 1);
    Bought(2, 3, -20);
    EXPECT_THAT(offered(), ElementsAre(2));
    // Product 4 is tied to series 1, which has a running package, and is refused; nothing of
    // series 9 was bought, so product 5 is free.
    EXPECT_FALSE(Util::CheckPrecedBuy(Product(4)));
    EXPECT_TRUE(Util::CheckPrecedBuy(Product(5)));
}

TEST_F(ShopViews, EveryProductHasAPrice) {
    for (const auto [id, product] : Reader().Billing) EXPECT_NE(Util::GetGoodsCountryPrice(id), "Unknown") << id;
    EXPECT_EQ(Util::GetGoodsCountryPrice(987654), "Unknown");
    // The unknown id must report exactly one error, which also shows that none of the real
    // products reported any.
    EXPECT_THAT(TakeErrors(), testing::SizeIs(1));
}

TEST_F(ShopViews, OwnedWeaponsOfItsTypeAndCostumesStrengthenAHero) {
    TestTables::UseWorld(
        {{"Costume_Ability", R"([{"Index": 1, "CostumeID": 100101, "Type": 1, "Target": 1, "Parameter": 0.5},
                                                  {"Index": 2, "CostumeID": 100201, "Type": 1, "Target": 1, "Parameter": 9}])"}});
    Prepare([](Player& player) { player.Grant(REWARD_TYPE::COSTUME, 1, 100101); });
    // Weapons the player starts with would add to the sum, so the inventory is emptied before the
    // two known ones go in.
    user.WeaponInven().Clear();
    Own(SWORD, 30);
    Own(2001, 30);
    float expected = 0;
    const auto& owned = user.WeaponInven()[SWORD]->GetStatList(WEAPON_APPLY::HAVE);
    ASSERT_FALSE(owned.empty());
    const auto target = owned[0]->Target();
    const auto type = owned[0]->Type();
    // One weapon can carry several stats of the same target and type, and they add up. Weapon 2001
    // is of another type and must not count for this hero.
    for (const auto& stat : owned)
        if (stat->Target() == target && stat->Type() == type) expected += stat->GetValue(30, 0);
    EXPECT_FLOAT_EQ(data.GetWeaponColletionStats(HERO)[target].Get(type), expected);
    EXPECT_FLOAT_EQ(data.GetCollectionStat(HERO, target, type), expected);
    // The owned costume gives 0.5; the 9 belongs to a costume the player lacks and must stay out.
    EXPECT_FLOAT_EQ(data.GetCollectionStat(HERO, STAT_TARGET::UNIT, static_cast<STATS>(1)), 0.5f);
    EXPECT_TRUE(data.GetColletionStats(3001).IsEmpty());
}

TEST_F(ShopViews, ACostumeListHidesOtherCutsOfWhatIsOwned) {
    TestTables::UseWorld({{"Costume", R"([
        {"CostumeID": 1, "CostumeGID": 1, "Character": 1001, "CostumeIndex": 5, "Saleperiod": 1},
        {"CostumeID": 2, "CostumeGID": 1, "Character": 1001, "CostumeIndex": 4, "Saleperiod": 1},
        {"CostumeID": 3, "CostumeGID": 3, "Character": 1001, "CostumeIndex": 3, "Saleperiod": 2, "SaleStart": "2026-01-01", "SaleEnd": "2026-02-01"},
        {"CostumeID": 4, "CostumeGID": 4, "Character": 1001, "CostumeIndex": 2, "Saleperiod": 3},
        {"CostumeID": 5, "CostumeGID": 5, "Character": 1001, "CostumeIndex": 1},
        {"CostumeID": 6, "CostumeGID": 6, "Character": 1002, "CostumeIndex": 1, "Saleperiod": 1}])"}});
    // Sorted by CostumeIndex, 3, 4, 5 for costumes 3, 2 and 1. Costume 3 is listed although its
    // window is closed, while 4 and 5 are left out by their Saleperiod.
    EXPECT_THAT(data.GetCharCostumeList(HERO), ElementsAre(3, 2, 1));
    EXPECT_FALSE(data.IsAllCostumeBuy());
    const auto costume = Make<App::Net::Costume>();
    costume->idx = 1;
    costume->ttl = START + 99;
    user.CostumeMap().Set(costume);
    // Costume 2 shares its group with the owned one and disappears. Costume 6 belongs to another
    // character and does not keep the next answer from turning true.
    EXPECT_THAT(data.GetCharCostumeList(HERO), ElementsAre(3, 1));
    EXPECT_TRUE(data.IsAllCostumeBuy()) << "what is not on sale today is not missing";
    EXPECT_TRUE(data.IsHaveGroupCostume(1) && !data.IsHaveGroupCostume(3));
}

TEST_F(ShopViews, BadgesFollowThePartyLevel) {
    TestTables::UseWorld({{"AccountLv", R"([{"AccountLevel": 1, "Use": 1, "IconName": "a", "BGStyle": "x"},
        {"AccountLevel": 3, "IconName": "b", "BGStyle": "y"}, {"AccountLevel": 5, "Use": 1, "IconName": "c", "BGStyle": "z"}])"}});
    // Level 0 lies below the first row and gives an empty icon. Level 4 skips the row of level 3,
    // which lacks Use, and falls back to a; the background does not need Use and takes y from that
    // same row.
    EXPECT_EQ(data.GetAccountIcon(0) + data.GetAccountIcon() + data.GetAccountIcon(4) + data.GetAccountIcon(9), "aac");
    EXPECT_EQ(data.GetAccountBg() + data.GetAccountBg(4) + data.GetAccountBg(9), "xyz");
}

TEST_F(ShopViews, AHotDealIsBoughtWhileItLasts) {
    App::UI::HotDeal& deal = data.HotDeal();
    const int price = Reader().HotDeal[2].PricePerCount();
    Prepare([&](Player& player) {
        player.account->hotDeal->Set(2, SWORD, 2, 600);
        // The money covers exactly two purchases, so a balance of 0 at the end shows that the
        // refused attempt cost nothing.
        player.SetBalance(ASSET::DIAMOND, 2 * price);
    });
    int bought = 0;
    std::vector<std::string> refusals;
    const auto buy = [&](int weapon) {
        // The return value is the client's own verdict, the weapon id when a request was sent and
        // a code otherwise; the server's verdict arrives through the callbacks during Settle.
        const int answer = deal.BuyGoods(
            weapon, [&] { ++bought; }, [&](const std::string& result) { refusals.push_back(result); });
        Settle();
        return answer;
    };
    const int before = user.WeaponInven()[SWORD]->Count();
    EXPECT_EQ(buy(1002), deal.OTHER_WEAPON);
    EXPECT_EQ(buy(SWORD), SWORD);
    // The deal lasts 600 seconds. The client still sends the request, and it is the server that
    // turns it down.
    server.MoveClock(700);
    EXPECT_EQ(buy(SWORD), SWORD);
    EXPECT_THAT(refusals, ElementsAre("__expired_hot_deal"));
    server.Edit([](Player& player) { player.account->hotDeal->Set(2, SWORD, 1, 600); });
    EXPECT_EQ(buy(SWORD), SWORD);
    // The purse is empty by now too, so this answer shows that the remaining count is checked
    // before the money.
    EXPECT_EQ(buy(SWORD), deal.SOLD_OUT);
    EXPECT_EQ(std::tuple(bought, user.WeaponInven()[SWORD]->Count(), Balance(ASSET::DIAMOND)),
              std::tuple(2, before + 2, "0"));
    // Set on the client alone: the purchase must fail for lack of money before a request is sent.
    user.HotDeal()->Set(2, 1002, 1, 600);
    EXPECT_EQ(buy(1002), deal.TOO_POOR);

    const auto rows = Table::GenData().ArmsPassive[1002].size();
    // The two groups together must cover the weapon's passive rows, so that none is lost between
    // them or counted twice.
    EXPECT_EQ(deal.GetWeaponStats(WEAPON_APPLY::EQUIP).size() + deal.GetWeaponStats(WEAPON_APPLY::HAVE).size(), rows);
    user.HotDeal()->Set(2, SWORD, 1, 600);
    // The stats follow the weapon now on offer, and at level -1 the first of them is worth
    // nothing.
    EXPECT_EQ(deal.GetWeaponStats(WEAPON_APPLY::EQUIP)[0]->GetValue(-1, 0), 0);
    EXPECT_EQ(deal.GetWeaponStats(WEAPON_APPLY::EQUIP).size() + deal.GetWeaponStats(WEAPON_APPLY::HAVE).size(),
              Table::GenData().ArmsPassive[SWORD].size());
}

TEST_F(ShopViews, AnAchievementIsClaimedOnceForEachLevel) {
    TestTables::UseWorld(
        {{"Achievement",
          R"([{"ID": 1, "MaxLevel": 2, "Type": 1, "RewardType": 4, "AchLevel": [5, 9], "Reward": [30, 40]}])"}});
    Prepare([](Player& player) {
        const auto progress = Make<App::Net::Achievement>();
        progress->idx = 1;
        // 7 passes the first goal of 5 but not the second of 9, so just the reward of 30 can be
        // won.
        progress->value = 7;
        player.account->achieves.Add(1, progress);
        player.SetBalance(ASSET::DIAMOND, 0);
    });
    int claimed = 0;
    server.mischief.Plan("_achieve_reward", Trick{.kind = Trick::IGNORE}, 99);
    for (int round = 0; round < 4; ++round) {  // lost, granted, not reached yet, refused for another reason
        if (round == 1) server.mischief.Clear();
        if (round == 3) server.mischief.Plan("_achieve_reward", Trick::Refuse("__busy"));
        // The second tap comes while the first request is still under way and must not send
        // another.
        for (int tap = 0; tap < 2; ++tap)
            data.Achievement().GetAchiReward(1, [&](const App::Net::RewardList& won) { claimed += won[0]->count; });
        Settle();
    }
    EXPECT_EQ(claimed, 30);
    EXPECT_EQ(std::tuple(user.Achievements()[1]->level, Balance(ASSET::DIAMOND)), std::tuple(1, "30"));
    // Rounds 1 to 3 get one answer each, although there were two taps in each; the lost request of
    // round 0 has none. It must also not block the later rounds.
    EXPECT_EQ(server.journal.Answered("_achieve_reward").size(), 3u);
}

TEST_F(ShopViews, ABoxIsPaidCountedAndFilledBeforeItsBuyerHears) {
    const int FIRST_BOX = Reader().ArmsShop.ValueAt(0).Index();
    Prepare([](Player& player) { player.SetBalance(ASSET::DIAMOND, 100'000); });
    std::vector<size_t> won;
    const auto buy = [&] {
        // The reply is null when the server refuses, which is recorded as 0 rewards so that both
        // outcomes end up in one list.
        App::UI::UIApiList::ShopBuyBox(FIRST_BOX,
                                       [&](const auto& reply) { won.push_back(reply ? reply->rewardList.size() : 0); });
        Settle();
    };
    buy();
    server.mischief.Plan("_shop_buy_box", Trick::Refuse("__busy"));
    buy();
    EXPECT_THAT(won, ElementsAre(testing::Gt(0u), 0u));
    // The refused purchase must not raise the count.
    EXPECT_EQ(user.ShopBoxMap()[FIRST_BOX]->BuyCount(), 1);
    const std::string shown = Balance(ASSET::DIAMOND);
    Reload();
    // After a reload the balance comes from the server, so an equal text shows that the client had
    // already deducted the price correctly. The next check rules out that nothing was paid at all.
    EXPECT_EQ(shown, Balance(ASSET::DIAMOND));
    EXPECT_NE(shown, "100000");
}

TEST_F(ShopViews, EachHolySeasonHasAColour) {
    for (const auto [id, weapon] : Reader().Arms)
        EXPECT_LE(weapon.HolySeason(), std::ssize(data.UIDatabaseInst().holySeasonColor)) << id;
}

}  // namespace

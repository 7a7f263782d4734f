/*
 * Covers what the player buys and how long it lasts: drawn weapons, store purchases, allowances,
 * package bonuses and shop buffs. Tell makes callbacks that write "done" or the error's text into
 * told. The draws go through the practice server and need a Settle before their result can be
 * read, whereas Bought and Own put purchases and items straight into the client's data. From there
 * time does the rest, moved by UpdateTime for buffs that run down and by SetServerTime for those
 * tied to the clock.
 */
#include "model/rules/ShopTime.h"
#include "model/user/Links.h"
#include "tests/support/UserTest.h"

namespace {

using namespace App;
using namespace App::Enum;
using Practice::Trick;

struct Shopping : UserTest {
    Shopping() {
        Prepare([](Practice::Player& player) {
            player.account->partyLv = 5;
            // The diamonds are spread over two entries, 100 and 30, which together read as a
            // balance of 130. The stones are the 150.
            player.account->_assets = {{"2", "100"}, {"40", "30"}, {"4", "150"}};
        });
    }
    Data::User::OnRecv Tell() {
        return [this](const std::exception* error) { told.push_back(error ? error->what() : "done"); };
    }
    // The date is given in local time and stored nine hours earlier, so the tests can reckon from
    // now without minding the difference.
    void Bought(int product, int times, LocalTime date, int state = 2) {
        const auto purchase = Make<Net::IAP>(product);
        purchase->_b = times;
        purchase->_s = state;
        purchase->_d = date.AddHours(-9);
        user.IAPHistory().Add(product, purchase);
    }
    void Own(int idx, int level, float seconds = 0) {
        const auto item = Make<Net::Shop>(idx);
        item->SetLevel(level);
        item->SetTTL(seconds);
        user.Shops().Add(idx, item);
        // The buffs are summed up ahead of time, so an item added by hand has no effect until they
        // are reckoned again.
        user.ResetShopBuff();
    }

    Lines told;
    const LocalTime now = Global::Utils().ToLocalTime();  // Friday, 1 January 2027
};

TEST_F(Shopping, ADrawnWeaponIsTranscended) {
    user.WeaponTransGet(0, 0, Tell());
    Settle();
    EXPECT_EQ(user.Transcendence()->items, std::vector{1001});
    // The weapon is granted on the server alone. The client learns of it through the refresh,
    // where it stands in front of the older one.
    server.Edit([](Practice::Player& player) { player.Grant(App::Enum::REWARD_TYPE::ARMS, 1, 1002); });
    Listen();
    user.WeaponTransRefresh(Tell());
    Settle();
    EXPECT_EQ(user.Transcendence()->items, (std::vector{1002, 1001}));
    user.WeaponTransBuy(1001, Tell());
    Settle();
    user.WeaponTransGet(1, 0, Tell());
    Settle();
    EXPECT_EQ(told, Lines(4, "done"));
    auto heard = Heard();
    // How often and where these notices come is not the matter of this test, so they are taken out
    // before comparing.
    std::erase(heard, "Claim");
    // The first draw was free. The refresh takes 20 of the 130 diamonds, the purchase 100 of the
    // 150 stones, and the second draw another 50 diamonds.
    EXPECT_EQ(heard, (Lines{"DIAMOND 110", "STONE 50", "Grade 1001 0", "DIAMOND 60"}));
    EXPECT_EQ(user.WeaponInven()[1001]->Grade(), 1);

    Loop::Run(3.1);
    EXPECT_TRUE(user.GameStats->weapon.Contains(9999)) << "the stats follow by themselves";
    Reload();
    EXPECT_EQ(user.WeaponInven()[1001]->Grade(), 1);
    EXPECT_EQ(Balance(ASSET::DIAMOND), "60");
}

TEST_F(Shopping, EveryFailedDrawIsToldOnce) {
    user.WeaponTransGet(0, 0, Tell());
    // This comes while the first draw is still waiting, so it is refused on the spot and its
    // message precedes the "done".
    user.WeaponTransGet(0, 0, Tell());
    Settle();
    user.WeaponTransGet(1, 1, Tell());
    Settle();
    // The server never answers the refresh, so the client gives up by itself. No charge may
    // remain: the diamonds stay at 130.
    server.mischief.Plan("_weapon_trans_refresh", Trick::IGNORE, Practice::Mischief::ALWAYS);
    user.WeaponTransRefresh(Tell());
    StepUntil([&] { return told.size() == 4; }, 60);
    EXPECT_EQ(told, (Lines{"__waiting_message", "done", "__not_enough_item_count", "__expire_api_time"}));
    EXPECT_EQ(user.Transcendence()->reset, 1);
    EXPECT_EQ(Balance(ASSET::DIAMOND), "130");
}

TEST_F(Shopping, APurchaseTellsItsResultUnlessAPopupDoes) {
    struct Store : Data::StoreLink {
        void BuyGoods(int product, Net::OnNetRecv recv) override {
            // Answers within the call, so there is nothing to settle. The first product's result
            // is shown in a popup and does not reach the caller; the second one's reaches the
            // caller without a popup.
            recv(product == 1 ? "__iap_already_receive" : "success", "", nullptr);
        }
    };
    Data::StoreLink::Use<Store>();
    for (const int product : {1, 2})
        user.Purchase(product, [&](const std::string& result, const auto&, const auto&) { told.push_back(result); });
    EXPECT_EQ(told, Lines{"success"});
    EXPECT_EQ(panels.TimesShown(UI_PANEL::POPUP_PANEL), 1u);
}

TEST_F(Shopping, AllowancesCountWithinTheirPeriod) {
    const struct {
        int saleType;
        LocalTime bought;
        int used;
        const char* saleEnd = "2027-01-02";
    } cases[] = {
        {1, now.AddDays(-900), 10}, {2, now.AddHours(-11), 10}, {2, now.AddHours(-13), 0},  {3, now.AddDays(20), 10},
        {3, now.AddMonths(-12), 0}, {4, now.AddDays(-900), 10}, {4, now, 0, "2027-01-01"},  {5, now, 0},
        {6, now.AddHours(-1), 10},  {6, now.AddDays(7), 0},     {6, now.AddMonths(-12), 0},
    };
    for (const auto& c : cases) {
        TestTables::UseWorld(
            {{"Billing", Text::Format(R"([{{"ProductID":1,"Google":"a","ConditionGroup":3,"ConditionCount":5,
            "SaleType":{0},"SaleStart":"2026-12-30","SaleEnd":"{1}"}}])",
                                      c.saleType, c.saleEnd)}});
        // The record takes the place of the last round's under the same product. If they piled up,
        // the amounts would pass 10.
        Bought(1, 2, c.bought);
        EXPECT_EQ(user.GetIAPLimit(3), c.used) << c.saleType << " " << c.bought;
        // No product belongs to group 4, which gives 0 and no error.
        EXPECT_EQ(user.GetIAPLimit(4), 0);
    }
}

TEST_F(Shopping, AFeverBonusFollowsItsPackage) {
    TestTables::UseWorld({{"Billing", R"([{"ProductID":66,"Google":"a"},{"ProductID":132,"Google":"b"},
                                          {"ProductID":562,"Google":"c"}])"}});
    // The gold bonus still has 100 seconds to run, while the mine bonus ended 100 seconds ago. A
    // package alone is thus not enough for 562 until its date is moved on.
    user.SetGoldFeverBonusDate(START + 100);
    Bought(68, 1, now.AddDays(-1));  // no longer sold
    user.SetMineBonusDate(START - 100);
    EXPECT_FALSE(user.IsPeriodBonusActive(67));
    Bought(66, 1, now.AddDays(-1));
    Bought(562, 1, now.AddDays(-1));
    EXPECT_TRUE(user.IsPeriodBonusActive(67));
    EXPECT_FALSE(user.IsPeriodBonusActive(562));
    user.SetMineBonusDate(START + 100);
    EXPECT_TRUE(user.IsPeriodBonusActive(562));
    // This one is dated after 66, and 67 stops although the gold date is still ahead: the latest
    // package decides.
    Bought(132, 1, now.AddDays(1));
    EXPECT_FALSE(user.IsPeriodBonusActive(67));
}

TEST_F(Shopping, BuffsAddUpByTheirKind) {
    // The reference is held over several resets, so ResetShopBuff has to fill the same object and
    // not put another in its place.
    const Net::ShopBuff& buffs = user.ShopBuff();
    Own(3, 1);
    Own(5, 30);
    Own(10, 2);
    // One half is exact in binary and can be compared as it is; 0.2 is not, hence the comparison
    // with tolerance below.
    EXPECT_EQ(buffs[SHOP_BUFF::RAGE_TIME_UP_SCENARIO], 0.5);
    EXPECT_FLOAT_EQ(buffs[SHOP_BUFF::DANCE_RATE_UP], 0.2f);
    EXPECT_EQ(user.DanceMaxReward(), Table::ConstInt("STAGE_BOX_CASH_LIMIT") + 60);
    EXPECT_EQ(buffs[SHOP_BUFF::CHAR_LVL_UP], 10);
    battle.mode = GAME_MODE::NONE;
    // The level bonus depends on the game mode, and a change of mode is not felt until the buffs
    // are reckoned again.
    user.ResetShopBuff();
    EXPECT_EQ(buffs[SHOP_BUFF::CHAR_LVL_UP], 0);
}

TEST_F(Shopping, ABuffIsFeltFromItsPurchaseToItsEnd) {
    const auto walk = [&] {
        // The stats are a result worked out earlier, so they are applied anew before the speed is
        // read.
        user.ApplyGameStats();
        return user.GameStats->account[STATS::MOVSPD];
    };
    const float before = walk();
    Own(15, 1, 1);
    EXPECT_FLOAT_EQ(walk(), before + 0.5f);
    user.UpdateTime(1);
    EXPECT_FLOAT_EQ(walk(), before);
}

TEST_F(Shopping, TimedBuffsRunOutUnlessThePlayerSleeps) {
    const auto speed = [&] { return user.ShopBuff()[SHOP_BUFF::TIME_SCALE_UP]; };
    Own(11, 1, 2);
    Own(12, 1, 1);
    user.Sleep()->state = 1;
    // Five seconds would end both buffs, but asleep the player loses none of their time.
    user.UpdateTime(5);
    EXPECT_EQ(speed(), 3);
    user.Sleep()->state = 0;
    user.UpdateTime(1);
    // The speeds do not add up: 12 gives 3 and 11 gives 2, and while both run the faster one
    // counts. With neither it is 1.
    EXPECT_EQ(speed(), 2);
    EXPECT_FALSE(user.Shops().Contains(12));
    user.UpdateTime(1);
    EXPECT_EQ(speed(), 1);

    Own(22, 1, 1);
    user.Shops()[22]->SetCoolTime(3);
    // The buff itself ends with the first second. The item must stay among the shops all the same,
    // since its cooldown runs on from 3 to 0.
    for (const double left : {2, 1, 0}) {
        user.UpdateTime(1);
        EXPECT_EQ(App::ShopTime::CoolDownLeft(*user.Shops()[22]), left) << "it cools down after its end, too";
    }

    Own(17, 1, 1);
    // For this item the value is a point in time, not a length as for 22. The five seconds below
    // therefore do not end it, though it was given just one.
    user.Shops()[17]->SetCoolTime(START + 60);
    user.UpdateTime(5);
    EXPECT_EQ(user.ShopTimeBuff().size(), 1u) << "this one goes by the server's clock";
    EXPECT_NEAR(App::ShopTime::SecondsLeft(*user.Shops()[17]), 60, 1);
    Global::Utils().SetServerTime(START + 61);
    EXPECT_EQ(App::ShopTime::SecondsLeft(*user.Shops()[17]), 0);
    // The time is up already, but the buff leaves the list at the next update, even at one of no
    // length.
    user.UpdateTime(0);
    EXPECT_TRUE(user.ShopTimeBuff().empty());
}

}  // namespace

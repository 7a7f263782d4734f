/*
 * Checks the weapon panel in its different types, and the panel that sells a single weapon,
 * against a practice server. Prepare or Set edits the server's account and loads it into the user,
 * Open builds the panel from that, clicks send requests, and Settle waits for the answers before
 * labels, balances and the journal are compared. Edits pile up on one account, so a later Prepare
 * keeps what an earlier one set. Several tests tap twice and expect one request, since a button
 * must do nothing more while its answer is under way.
 */
#include <gmock/gmock.h>

#include "core/enums/CHAR_INFO_PANEL_TYPE.h"
#include "core/enums/SHOP_EVENT.h"
#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "engine/motion/Animator.h"
#include "net/connection/RunningEvents.h"
#include "practice/account/Calendar.h"
#include "screens/heroes/GameInfoPanel.h"
#include "screens/weapons/upgrade/SingleWeaponBuyPanel.h"
#include "screens/weapons/upgrade/WeaponUpPanel.h"
#include "screens/weapons/upgrade/WeaponUpStatItem.h"
#include "tests/support/KnownRows.h"
#include "tests/support/ScreenTest.h"
#include "ui/views/Data.h"

namespace {

using namespace App::Enum;
using enum UI_PANEL;
using Practice::Player;
using Practice::Trick;
using testing::ElementsAre;
using Type = WeaponUpPanel::PanelType;
using Lines = std::vector<std::string>;

constexpr int TREASURE = 2001003;

// A player with some weapons, and the game's own templates.
class Upgrade : public ScreenTest {
protected:
    Upgrade() {
        Prepare([](Player& player) {
            player.account->partyLv = 10;
            for (const ASSET asset : {ASSET::STONE, ASSET::CAVE_STONE, ASSET::DIAMOND, ASSET::PVP_COIN})
                player.SetBalance(asset, 100'000);
            player.Grant(REWARD_TYPE::CHARACTER, 1, 9990);
            for (const int weapon : {SWORD, HOLY, MYTHIC, TREASURE, HAT}) player.Grant(REWARD_TYPE::ARMS, 1, weapon);
        });
    }
    // The order matters: the user is loaded from the edited account, then the cached views of
    // units and weapons are dropped so that no panel shows the earlier state, and the journal is
    // emptied last so that counts start at zero here.
    void Prepare(std::function<void(Player&)> edit) {
        Arrange(std::move(edit));
        user.Init(account);
        Global::UI::Data().UnitClear();
        Global::UI::Data().WeaponClear();
        server.journal.Clear();
    }
    // Copies default to 0, so a test that levels up through the button has to pass some.
    void Set(int weapon, int level, int step, int copies = 0) {
        Prepare([=](Player& player) {
            const auto mine = player.Weapon(weapon);
            mine->_l = level;
            mine->_g = step;
            mine->_c = copies;
        });
    }
    void Open(int weapon, Type type) {
        panels.CloseAllSubPanel();
        panels.ShowPanel(WeaponUpPanel::Opening{weapon, type});
        Loop::Run(0.6);
    }
    // Arrived also counts requests that the server refuses, so a test that wants only the later
    // ones clears the journal after a planned refusal.
    size_t Sent(const std::string& api) const { return server.journal.Arrived(api).size(); }
    // The powers in a block: name, now, next, and what opens a locked one.
    static Lines Powers(const std::string& block) {
        Lines lines;
        for (const auto& row : NodePath(block).Single()->GetAllBelow<WeaponUpStatItem>(Node::SHOWN_ONLY)) {
            const auto read = [&](const char* label) {
                return row->GetNode()->FindBelow(label)->Get<Label>()->GetText();
            };
            // Gives lines like "Party attack 0.3% > 0.67%". A locked power gets a comma and then
            // its lock text as it stands, leading blanks included.
            lines.push_back(read("labelStatName") + " " + read("labelBeforeStat") + " > " + read("labelAfterStat"));
            if (row->GetNode()->FindBelow("lockObj")->IsActive()) lines.back() += "," + read("labellock");
        }
        return lines;
    }
};

TEST_F(Upgrade, TwoQuickTapsAreOneLevelAndARefusedOneIsNone) {
    Prepare([](Player& player) {
        // 2 copies and 25 stones pay for exactly one level, so both end at 0 once the level is
        // granted.
        player.Weapon(SWORD)->_c = 2;
        player.SetBalance(ASSET::STONE, 25);
    });
    Open(SWORD, Type::WeaponUpgrade);
    EXPECT_THAT(Powers("Owned"), ElementsAre("Party attack 0.3% > 0.67%", "Return karma 0.5% > 0.6%"));
    // The refused tap must leave level and copies as they were. It also puts up a popup, which is
    // closed before the button is tapped again.
    server.mischief.Plan("_weapon_level_up", Trick::Refuse("__not_enough_item_count"));
    Click("WeaponUpPanel/buttonEnchant");
    Settle();
    EXPECT_EQ(Read("labelPower"), "+1");
    EXPECT_EQ(Read("labelProgress"), "2/2");

    panels.End(POPUP_PANEL);
    server.journal.Clear();
    Click("WeaponUpPanel/buttonEnchant");
    Click("WeaponUpPanel/buttonEnchant");
    EXPECT_EQ(Read("labelPower"), "+1") << "before the answer";
    Settle();
    EXPECT_EQ(Sent("_weapon_level_up"), 1);
    EXPECT_EQ(Read("labelPower"), "+2");
    EXPECT_EQ(Read("labelProgress"), "0/2");
    EXPECT_THAT(Powers("Owned"), ElementsAre("Party attack 0.67% > 1.06%", "Return karma 0.6% > 0.7%"));
    EXPECT_EQ(user.Assets()[ASSET::STONE]->Value(), 0);
}

TEST_F(Upgrade, EachPowerTellsWhatTheNextStepMakesOfIt) {
    // Level 0 leaves the weapon as it is, so 1002, which isn't granted, shows "-" as its present
    // value. A "-" after the arrow means there is nothing further to tell: WeaponInfo names no
    // next value for an owned weapon, and step 3 is the last. HAT alone doesn't make the outfit,
    // so the powers of its set are listed but stay locked.
    const struct {
        int weapon, level, step;
        Type type;
        const char* block;
        Lines powers;
    } CASES[] = {
        {HOLY,
         3,
         0,
         Type::WeaponUpgrade,
         "HolyOwned",
         {"Party attack 31.84% > 44.32%", "Return karma 2.8% > 3.2%", "Party raid attack - > 19.1%,   Opens at level 5",
          "Party extra levels - > +2,Opens at level 10"}},
        {TREASURE,
         5,
         1,
         Type::WeaponUpgrade,
         "TreasureOwned",
         {"Errand gold 64% > 70%", "Karma of short sleeps 11% > 12%"}},
        {SWORD,
         10,
         0,
         Type::WeaponTranscendence,
         "Worn",
         {"Attack 49.44% > 56.44%", "Health 49.44% > 56.44%", "Defence 39.55% > 45.15%"}},
        {SWORD, 25, 3, Type::WeaponTranscendence, "Owned", {"Party attack 15.5% > -", "Return karma 4.4% > -"}},
        {SWORD, 10, 0, Type::WeaponInfo, "Owned", {"Party attack 4.24% > -", "Return karma 1.4% > -"}},
        {1002, 0, 0, Type::WeaponInfo, "Owned", {"Party attack - > 0.6%", "Errand gold - > 2%"}},
        {HAT,
         1,
         0,
         Type::WeaponUpgrade,
         "PetSet",
         {"Party health 4% > 4%,Needs the whole outfit", "Party defence - > 4%,Needs the whole outfit",
          "Return karma - > 3%,Needs the whole outfit", "Party health - > 8%,Needs the whole outfit"}},
    };
    for (const auto& one : CASES) {
        if (one.level > 0) Set(one.weapon, one.level, one.step);
        Open(one.weapon, one.type);
        EXPECT_EQ(Powers(one.block), one.powers) << one.weapon << " as " << Text::Of(one.type);
    }
}

TEST_F(Upgrade, APowerThatOpensWithTheNewLevelLightsUp) {
    // HOLY's third power opens at level 5 and its fourth at 10. From level 4 the first click opens
    // the third, which shows its blue clip; at level 6 it is an open power like the second and
    // rests on default, while the fourth has no clip yet.
    Set(HOLY, 4, 0, 9);
    Open(HOLY, Type::WeaponUpgrade);
    const auto lights = [] {
        Lines clips;
        for (const auto& row : NodePath("HolyOwned").Single()->GetAllBelow<WeaponUpStatItem>(Node::SHOWN_ONLY)) {
            // Keeps what follows the last underscore. Without one, rfind gives npos, and npos + 1
            // wraps to 0, so the whole name is kept and an empty one stays empty.
            const std::string_view clip = row->GetNode()->GetBelow<Animator>()->CurrentClip();
            clips.emplace_back(clip.substr(clip.rfind('_') + 1));
        }
        return clips;
    };
    EXPECT_THAT(lights(), ElementsAre("", "default", "", ""));
    for (const char* light : {"blue", "default"}) {  // at level 5 and 6
        Click("WeaponUpPanel/buttonEnchant");
        Settle();
        EXPECT_THAT(lights(), ElementsAre("", "default", light, ""));
    }
}

TEST_F(Upgrade, TheArrowsWalkOwnedWeaponsAndEndAtBothEnds) {
    panels.ShowPanel(GameInfoPanel::Opening{CHAR_INFO_PANEL_TYPE::WEAPON});
    Loop::Run(1);
    // Granted after the hero screen is up, 1004 still has to be on the walk, as "Knock Once".
    Prepare([](Player& player) { player.Grant(REWARD_TYPE::WEAPON, 1, 1004); });
    Open(SWORD, Type::WeaponUpgrade);
    const auto walk = [](const char* arrow) {
        Lines names{Read("WeaponUpPanel/labelName")};
        // The loop ends only when the arrow disappears, so arrows that went round in a circle
        // would never let it finish. The second walk starts where the first one stopped.
        while (Shows(arrow)) {
            Click(arrow);
            names.push_back(Read("WeaponUpPanel/labelName"));
        }
        return names;
    };
    EXPECT_THAT(walk("buttonNext"), ElementsAre("Gatepost", "Knock Once", Table::Reader().Arms[MYTHIC].Name()));
    EXPECT_THAT(walk("buttonPrev"), ElementsAre(Table::Reader().Arms[MYTHIC].Name(), "Knock Once", "Gatepost"));
}

TEST_F(Upgrade, ADealRunsOutOnTheScreenAndTheNextOneTakesItsPlace) {
    constexpr int64_t MANY = 5'000'000'000;  // more diamonds than 32 bits hold
    Prepare([](Player& player) {
        // Two pieces for 30 seconds, as the labels show; the pair of clicks below buys one of them
        // for 12 diamonds.
        player.account->hotDeal->Set(1, SWORD, 2, 30);
        player.SetBalance(ASSET::DIAMOND, MANY);
    });
    Open(SWORD, Type::HotDeal);
    EXPECT_EQ(Read("labelTimeLeft"), "HOT DEAL 00:00:30 left");
    EXPECT_EQ(Read("labelRemains"), "x2");
    Click("WeaponUpPanel/buttonBuyWeapon");
    Click("WeaponUpPanel/buttonBuyWeapon");
    Loop::Run(2);
    EXPECT_EQ(Sent("_hot_deal_buy"), 1);
    EXPECT_EQ(Read("labelRemains"), "x1");
    EXPECT_EQ(user.Assets()[ASSET::DIAMOND]->Value(), MANY - 12);

    // By now 2 of the 30 seconds are gone, so the deal ends within the next 30. The request for
    // its successor is refused twice, and the panel has to keep asking by itself: two refusals and
    // one success make 3 requests.
    server.mischief.Plan("_hot_deal_get", Trick::Refuse("__not_saved"), 2);
    Loop::Run(30);
    EXPECT_EQ(Read("labelTimeLeft"), "HOT DEAL 00:00:00 left");
    Loop::Run(20);
    EXPECT_EQ(Sent("_hot_deal_get"), 3);
    EXPECT_EQ(Read("labelName"), Table::Reader().Arms[user.HotDeal()->Weapon()].Name());
    EXPECT_EQ(Read("labelRemains"), Text::Format("x{0}", user.HotDeal()->Count()));
}

TEST_F(Upgrade, AFairThatBeginsWhileTheGameRunsSellsUpToItsLimit) {
    // One offer at 60 coins with a limit of 2. Without a running event it isn't for sale, so
    // neither button group shows.
    TestTables::UseWorld({{"ArmsShop", R"([{"Index": 7, "ShopType": 91, "Type": 1, "BoxID": 1002, "SellType": 54,
        "Price": 60, "MaxPrice": 60, "PriceDelay": 1, "DayLimit": 2}])"}});
    Open(1002, Type::EventShop);
    EXPECT_FALSE(Shows("WeaponUpPanel/buyButtonGroup") || Shows("WeaponUpPanel/buyButtonDisabledGroup"));

    Prepare([](Player& player) {
        player.SetBalance(ASSET::EVENT_COIN_4, 130);
        const auto fair = Make<App::Net::EventItem>();
        fair->idx = 1;
        fair->category = 3;
        fair->value = 21;
        fair->end = Practice::Now() + 86400;
        player.world.Page<Practice::EventNotes>().Announce(fair);
        // The screens are given the server's list of running events here, so that the fair just
        // announced is known when the panel opens again.
        Global::Events() = player.world.Page<Practice::EventNotes>().events;
    });
    Open(1002, Type::EventShop);
    // 130 - 60 leaves 70 and 70 - 60 leaves 10, one purchase for each pair of clicks. After the
    // second the limit is used up, and being sold out hides the disabled button as well.
    for (const char* left : {"70", "10"}) {
        Click("WeaponUpPanel/buttonBuyWeapon");
        Click("WeaponUpPanel/buttonBuyWeapon");
        Settle();
        EXPECT_EQ(user.Assets()[ASSET::EVENT_COIN_4]->Value().ToNet(), left);
    }
    EXPECT_EQ(Read("labelMaxLevel"), "Sold out");
    EXPECT_FALSE(Shows("WeaponUpPanel/buyButtonGroup") || Shows("WeaponUpPanel/buyButtonDisabledGroup"));
}

TEST_F(Upgrade, ATranscendenceIsPaidOnceAndLeavesNoButton) {
    Set(SWORD, 10, 0);
    Prepare([](Player& player) {
        const auto draw = player.account->transcendence = Make<App::Net::Transcendence>();
        draw->date = Practice::Now();
        draw->items = {SWORD};
    });
    Open(SWORD, Type::WeaponTranscendence);
    EXPECT_EQ(Read("labelTransCollectionEffectTitle"), "Party health: Normal weapons at step 1, 0 of 1");
    server.mischief.Plan("_weapon_trans_buy", Trick::Refuse("__not_enough_item_count"));
    Click("WeaponUpPanel/buttonTransAble");
    Settle();
    panels.End(POPUP_PANEL);
    server.journal.Clear();
    Click("WeaponUpPanel/buttonTransAble");
    Click("WeaponUpPanel/buttonTransAble");
    Settle();
    EXPECT_EQ(Sent("_weapon_trans_buy"), 1);
    EXPECT_FALSE(Shows("WeaponUpPanel/buttonTrans"));
    EXPECT_EQ(Read("labelTransCollectionEffectTitle"), "Party health: Normal weapons at step 1, 1 of 1");
    EXPECT_EQ(Read("labelTransGradeEffectNow") + " > " + Read("labelTransGradeEffectNext"), "15 > 20");
    EXPECT_EQ(Read("labelCollectionEffectNow") + " > " + Read("labelCollectionEffectNext"), "0.4% > 0.8%");

    Set(SWORD, 25, Table::ConstInt("Transcendence_Max"));
    Open(SWORD, Type::WeaponTranscendence);
    EXPECT_FALSE(Shows("WeaponUpPanel/buttonTrans")) << "there is no further step, and so no price";
}

TEST_F(Upgrade, AWeaponOnSaleGetsDearerAndTellsWhatIsMissing) {
    const auto offer = Table::Reader().ArmsShop[4001];
    // Enough for two purchases at 3,500 and one coin short of the third, which costs 4,000. The
    // progress goes from 1/1 to 3/1, one copy for each purchase.
    Prepare([](Player& player) { player.SetBalance(ASSET::PVP_COIN, 3500 + 3500 + 3999); });
    panels.ShowPanel(SingleWeaponBuyPanel::Opening{offer});
    Loop::Run(0.6);
    EXPECT_EQ(Read("LBProcess"), "1/1");
    for (const char* price : {"3,500", "3,500"}) {
        EXPECT_EQ(Read("BuyBtn/Label"), price);
        Click("BuyBtn");
        Click("BuyBtn");
        Settle();
    }
    EXPECT_EQ(Sent("_shop_buy_box"), 2);
    EXPECT_EQ(Read("LBProcess"), "3/1");
    EXPECT_EQ(Read("CantBuyBtn/Title") + " " + Read("CantBuyBtn/Label"), "Need more duel coins 4,000");
    EXPECT_EQ(Read("LBAssetCost"), "3,999");
}

TEST_F(Upgrade, EverySingleWeaponOnSaleIsShown) {
    for (const auto [id, offer] : Table::Reader().ArmsShop) {
        // An offer whose BoxID isn't in Arms sells something other than a single weapon, so it is
        // no case for this panel.
        if (!Table::Reader().Arms.Contains(offer.BoxID())) continue;
        panels.ShowPanel(SingleWeaponBuyPanel::Opening{offer});
        EXPECT_TRUE(panels.IsOpen(SINGLE_WEAPON_BUY_PANEL)) << id;
        panels.CloseAllSubPanel();
    }
}

TEST_F(Upgrade, AWeaponThatTheTablesLackOpensNothing) {
    // Offer 7 sells weapon 555, which Arms doesn't have. Both panels have to stay shut instead of
    // opening without a row to show.
    TestTables::UseWorld({{"ArmsShop", R"([{"Index": 7, "ShopType": 3, "Type": 1, "BoxID": 555}])"}});
    panels.ShowPanel(WeaponUpPanel::Opening{555, Type::WeaponInfo});
    panels.ShowPanel(SingleWeaponBuyPanel::Opening{Table::Reader().ArmsShop[7]});
    Loop::Run(0.6);
    EXPECT_FALSE(panels.IsOpen(WEAPON_UPGRADE_PANEL) || panels.IsOpen(SINGLE_WEAPON_BUY_PANEL));
}

TEST_F(Upgrade, AMythicWeaponTellsOfItsSkillAlsoWithoutTheHero) {
    Open(2008, Type::WeaponInfo);
    // Only the number in front is compared; the text after the comma is left open.
    EXPECT_THAT(Read("labelDescBefore"), testing::StartsWith("220%, "));
    EXPECT_THAT(Read("labelDescAfter"), testing::StartsWith("1,062%, "));
}

}  // namespace

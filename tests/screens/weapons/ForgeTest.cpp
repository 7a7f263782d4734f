/*
 * Plays the screens around mythic weapons against a practice server: forging from dust and karma,
 * salvaging copies into dust, the collection's bonuses and the paged rule book. The fixture
 * arranges one account, and a typical test opens a panel through its Opening, clicks nodes by name
 * and waits for the replies. It then compares the labels with the client's user data and the
 * server's journal. Account edits have to come before User().Init, and panels after it, since the
 * screens draw from that user.
 */
#include <gmock/gmock.h>

#include "engine/base/Numbers.h"
#include "engine/content/Template.h"
#include "engine/widgets/Slider.h"
#include "model/rules/Forge.h"
#include "screens/common/RuleBookGroupPanel.h"
#include "screens/weapons/collection/ColletionPanel.h"
#include "screens/weapons/forge/WeaponMythicGetDustsPanel.h"
#include "screens/weapons/forge/WeaponMythicPanel.h"
#include "tests/support/KnownRows.h"
#include "tests/support/ScreenTest.h"
#include "ui/widgets/UIButtonSet.h"

namespace {

using namespace App::Enum;
using enum UI_PANEL;
using App::Data::ForgeStock;
using Global::Data::User;
using Practice::Trick;
using testing::ElementsAre;

class Forge : public ScreenTest {
protected:
    Forge() {
        Arrange([](Practice::Player& player) {
            player.Grant(REWARD_TYPE::CHARACTER, 1, FRIEND);
            player.account->partyLv = 7;
            player.Hero(HERO)->magicDust = 700;
            player.Hero(FRIEND)->magicDust = 5;
            for (const ASSET karma : {ASSET::RED_KARMA, ASSET::BLUE_KARMA}) player.SetBalance(karma, 250);
            for (const auto& [weapon, copies] : {std::pair(1001, 22), {1002, 3}, {1004, 2}, {2001, 9}})
                player.Grant(REWARD_TYPE::ARMS, copies, weapon);
        });
        User().Init(account);
        server.journal.Clear();
    }

    static int Copies(int weapon) { return User().WeaponInven().GetOr(weapon)->Count(); }
    // Screen must be named at the call, because a nested type such as Screen::Opening can't be
    // deduced. The 0.6 seconds let the panel open before anyone clicks in it.
    template <class Screen>
    Ref<Screen> Open(typename Screen::Opening opening) {
        panels.ShowPanel(opening);
        Loop::Run(0.6);
        return panels.GetActiveBasePanel(opening.PANEL).template As<Screen>();
    }
};

TEST_F(Forge, AStockLastsForItsScarcerPart) {
    // Expected is the smaller of dust / dustForOne and karma / karmaForOne, rounded down: 900 /
    // 300 is 3 but 250 / 100 is 2, hence 2. A dust price of 0 sets no limit. Karma is text because
    // a balance may exceed the built-in integers, and a result too large for int stops at its
    // maximum.
    const struct {
        int dust, dustForOne;
        const char* karma;
        int karmaForOne, forges;
    } cases[] = {{299, 300, "900", 100, 0},
                 {900, 300, "250", 100, 2},
                 {700, 0, "250", 100, 2},
                 {700, 300, "123456789012345678901234567890", 100, 2},
                 {700, 0, "99999999999", 1, std::numeric_limits<int>::max()}};
    for (const auto& each : cases) {
        ForgeStock stock(HERO);
        stock.dust = each.dust;
        stock.dustForOne = each.dustForOne;
        stock.karma = each.karma;
        stock.karmaForOne = each.karmaForOne;
        EXPECT_EQ(stock.Forges(), each.forges) << each.dust << " dust, " << each.karma << " karma";
    }
}

TEST_F(Forge, ALateReplyIsForTheHeroWhoAsked) {
    const auto forge = Open<WeaponMythicPanel>({HERO});
    EXPECT_EQ(Read("buttonGetAll/enabledSet/labelCost").find('2') != std::string::npos, true);
    // The reply is held back for 2 seconds, and meanwhile the panel turns to another hero. The 300
    // dust must still come off the hero who asked, 700 to 400, while the label shows the other
    // one's 5. The second click falls into the wait and must not become a second request.
    server.mischief.Plan("_myth_weapon_obtain", Trick::Delay(2));
    Click("buttonGetOne");
    Click("buttonGetOne");
    Loop::Run(1);
    forge->Refresh(FRIEND);
    Settle();
    EXPECT_EQ(server.journal.Answered("_myth_weapon_obtain").size(), 1u);
    EXPECT_EQ(User().GetDustAmount(HERO), 400);
    EXPECT_EQ(User().GetDustAmount(FRIEND), 5);
    EXPECT_EQ(Read("labelDustAmount"), "5 / 300");
    EXPECT_TRUE(panels.IsOpen(BOX_OPEN_PANEL));
}

TEST_F(Forge, WhoeverHasNoMythicWeaponLeadsToTheFirstHeroAndAYoungPartyWaits) {
    Arrange([](Practice::Player& player) { player.account->partyLv = 1; });
    // The fixture has already loaded a party at level 7, so the lower level needs another Init to
    // reach the screen.
    User().Init(account);
    Open<WeaponMythicPanel>({9990});
    EXPECT_EQ(Read("labelDustAmount"), "700 / 300");
    EXPECT_TRUE(Shows("bottomGuideGroup") && !Shows("bottomButtonGroup"));
}

TEST_F(Forge, SomeCopiesOfOneWeaponBecomeDust) {
    ASSERT_EQ(Copies(HERO), 23);
    const auto salvage = Open<WeaponMythicGetDustsPanel>({HERO});
    const auto chosen = [] { return ParseInt(Read("labelDustsExpected")); };
    // All 23 copies are chosen at the start. The check runs before each click, so the loop ends
    // with 0 chosen, and one more click must not go below that.
    for (int copies = 23; copies > 0; Click("buttonDecrease")) EXPECT_EQ(chosen(), copies--);
    Click("buttonDecrease");
    EXPECT_EQ(chosen(), 0);
    const auto button = NodePath("buttonGetDusts").Single()->Get<UIButtonSet>();
    EXPECT_EQ(button->GetState(), UIButtonSet::ButtonState::Disabled);
    for (int copies = 0; copies < 23; Click("buttonIncrease")) EXPECT_EQ(chosen(), copies++);
    // 0.15 of 23 copies is 3.45, which counts as 3 whole ones.
    NodePath("slider").Single()->Get<Slider>()->SetValue(0.15f);
    EXPECT_EQ(chosen(), 3);

    Click("buttonGetDusts");
    Click("buttonGetDusts");
    Settle();
    EXPECT_EQ(Copies(HERO), 20);
    EXPECT_EQ(User().GetDustAmount(HERO), 703);
    EXPECT_EQ(Read("labelMax"), "20");
    // Nothing is chosen anew before this click, yet it takes the remaining 20, so a finished
    // salvage has to set the choice back to all that is left.
    Click("buttonGetDusts");
    Settle();
    EXPECT_EQ(Copies(HERO), 0);
    EXPECT_EQ(button->GetState(), UIButtonSet::ButtonState::Disabled);
}

TEST_F(Forge, TickedGradesGoInOneRequestAndOnlyThoseOfTheirHero) {
    Open<WeaponMythicGetDustsPanel>({HERO});
    Click("tabByGrade");
    for (const char* grade : {"Grade4", "Grade1", "Grade5"}) Click(grade);
    // 23 copies of 1001 at 1 dust each and 2 of 1004 at 60 make 143. Grade 5 is ticked too but
    // adds nothing, so the request names only 1 and 4, in rising order although 4 was ticked
    // first.
    EXPECT_EQ(Read("labelValue"), "143");
    Click("buttonGetDusts");
    Settle();
    EXPECT_EQ(server.journal.Answered("_magic_dust_obtain_all").at(0).Field("weaponGrades"), "[1,4]");
    EXPECT_EQ((std::array{Copies(1001), Copies(1002), Copies(1004), Copies(2001)}), (std::array{0, 3, 0, 10}));
    EXPECT_EQ(User().GetDustAmount(HERO), 843);

    // This tick is never sent, and it must not follow to the next hero's panel.
    Click("Grade2");
    panels.BackBtnCtrl();
    Loop::Run(0.6);
    Open<WeaponMythicGetDustsPanel>({2001});
    EXPECT_EQ(Read("labelValue"), "0") << "ticked for another hero";
}

TEST_F(Forge, TheCollectionGrowsByExactlyWhatAWeaponGives) {
    const auto lines = [] {
        std::vector<std::string> texts;
        for (const Ref<Node>& row : NodePath("ColletionItem").Shown()) {
            const auto read = [&](const char* label) { return row->FindBelow(label)->Get<Label>()->GetText(); };
            // Rows without a value are skipped: 30 rows are shown in the end, but at most three
            // have one.
            if (const std::string value = read("labelInfo"); !value.empty())
                texts.push_back(read("labelTitle") + " " + value);
        }
        return texts;
    };
    Open<ColletionPanel>({FRIEND});
    EXPECT_THAT(lines(), ElementsAre("Party attack 0.3%", "Return karma 0.5%"));
    // The cases build on each other in one open panel. Weapon 2004 at level 1 lifts party attack
    // by 3.3, from 0.3% to 3.6%; its level 5 entry then replaces the first in the inventory.
    const struct {
        int weapon, level;
        std::vector<std::string> told;
    } WINS[] = {
        {2004, 1, {"Party attack 3.6%", "Return karma 0.5%", "Dodge 1.35%"}},
        {2004, 5, {"Party attack 21.31%", "Return karma 0.5%", "Dodge 1.71%"}},
        {1004, 1, {"Party attack 21.31%", "Return karma 0.5%", "Dodge 1.71%"}},  // somebody else's
    };
    for (const auto& [weapon, level, told] : WINS) {
        User().WeaponInven().Set(weapon, Make<App::Net::WeaponItem>(weapon, level, 1));
        Click("characterThumbnailGrid/*[3]");
        EXPECT_EQ(lines(), told) << weapon << " at level " << level;
    }
    EXPECT_EQ(NodePath("ColletionItem").Shown().size(), 30u);
    panels.BackBtnCtrl();
}

TEST_F(Forge, RulesTurnPageByPageInTheirOrder) {
    std::string rows;
    // The rows arrive out of page order, so the book has to sort by PageNo. Doubled braces print
    // as one, and {2} puts a comma before each row but the first, which keeps the text valid JSON.
    for (const int page : {3, 1, 2, 6, 5, 4})
        rows += Text::Format(R"({2}{{"Index": {0}, "GroupID": 7, "PageNo": {0}, "SubTopic": "page {0}"}})", page, 0,
                             rows.empty() ? "" : ",");
    TestTables::UseWorld({{"RuleBook", "[" + rows + "]"}});
    const Ref<Node> root = Instantiate("UI/Common/RuleBookGroupPanel", panels.UIRoot());
    const auto book = root->Get<RuleBookGroupPanel>();
    book->Init(7, root);
    book->ShowRuleBook();
    EXPECT_EQ(NodePath("nextButton").Single()->LocalPosition().x, 180);
    for (const char* page : {"page 1", "page 2", "page 3", "page 4", "page 5", "page 6"}) {
        EXPECT_EQ(Read("subText"), page);
        if (Shows("nextButton")) Click("nextButton");
    }
    EXPECT_TRUE(Shows("prevButton") && !Shows("nextButton"));

    // The book was left on page 6. Group 8 has no rows, and opening it must neither fail nor make
    // group 7 resume at the old page.
    book->Init(8, root);
    book->ShowRuleBook();
    book->Init(7, root);
    book->ShowRuleBook();
    EXPECT_EQ(Read("subText"), "page 1") << "a group without pages came in between";
}

}  // namespace

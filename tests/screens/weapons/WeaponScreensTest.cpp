/*
 * Covers the screens around weapons: a hero's long weapon list, the daily transcendence draw, and
 * the decks that save and restore what everybody wears. WeaponScreens supplies the common path,
 * where Prepare loads an edited account into the user and Open shows a panel built from it; the
 * derived fixtures add their own tables, draw states or slots. The tests tap, drag or call the
 * user directly, then compare labels, balances and the requests the server answered. Where a test
 * buys through the user and not through the panel, it has to tell the panel to refresh.
 */
#include <gmock/gmock.h>

#include "core/enums/CHAR_INFO_PANEL_TYPE.h"
#include "core/enums/DECK_SLOT.h"
#include "engine/draw/DrawPanel.h"
#include "engine/widgets/Bounds.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Touch.h"
#include "model/rules/WeaponUtil.h"
#include "model/units/BattlePet.h"
#include "model/units/PC.h"
#include "net/connection/RunningEvents.h"
#include "net/operations/Weapons.h"
#include "screens/heroes/GameInfoPanel.h"
#include "screens/weapons/list/WeaponItem.h"
#include "screens/weapons/list/WeaponList.h"
#include "screens/weapons/transcendence/WeaponTransPanel.h"
#include "tables/rows/CArmsLvUp.h"
#include "tests/support/KnownRows.h"
#include "tests/support/OldAccount.h"
#include "tests/support/ScreenTest.h"
#include "ui/views/Data.h"
#include "ui/views/UIWeapon.h"
#include "ui/widgets/UIButtonSet.h"
#include "ui/widgets/ZYUIWrapContent.h"

namespace {

using namespace App::Enum;
using enum UI_PANEL;
using Practice::Player;
using Practice::Trick;
using testing::ElementsAre;

constexpr int PLAIN = 1001, RARE = 1002, LEGENDARY = 1004;
constexpr int MAGNET = 2001003, PIGGY_BANK = 2001004;

// The screens around weapons over an empty field.
class WeaponScreens : public ScreenTest {
protected:
    void Prepare(std::function<void(Player&)> edit) {
        Arrange([&](Player& player) {
            // The level is set before edit runs, so transcendence is open by default and a test
            // can still change that.
            player.account->partyLv = Table::ConstInt("Transcendence_Need_Lv");
            edit(player);
        });
        user.Init(account);
        Global::UI::Data().UnitClear();
        Global::UI::Data().WeaponClear();
        Global::UI::Data().Unit();
        server.journal.Clear();
    }
    void Open(UI_PANEL screen) {
        panels.CloseAllSubPanel();
        panels.ShowPanel(screen);
        Loop::Run(1);
    }
    static size_t Count(const std::string& path) { return NodePath(path).Shown().size(); }
    size_t Sent(const char* api) const { return server.journal.Answered(api).size(); }
};

// The list of a hero for whom there are hundreds of weapons; every second one is owned.
class LongList : public WeaponScreens {
protected:
    void Open(int copiesOfHerSeven) {
        // Each unit of the argument stands for seven weapons: 88 gives 616. The tables have to be
        // swapped before WeaponsOf makes the list from them and before Prepare puts weapons into
        // the account. Stepping by two leaves places 0, 2, 4 and so on owned and the odd ones not.
        OldAccount::UseTables(copiesOfHerSeven - 1, 1);
        weapons = WeaponList::WeaponsOf(HERO, false, false);
        Prepare([this](Player& player) {
            for (size_t i = 0; i < weapons.size(); i += 2)
                player.account->weaponInven.Set(weapons[i], Make<App::Net::WeaponItem>(weapons[i], 3, 5));
        });
        panels.ShowPanel(GameInfoPanel::Opening{CHAR_INFO_PANEL_TYPE::WEAPON});
        Loop::Run(1);
        list = NodePath("weaponWrap").Single()->Get<ZYUIWrapContent>();
        view = list->GetUIScrollView();
    }
    std::vector<int> weapons;
    Ref<ZYUIWrapContent> list;
    Ref<ScrollView> view;
};

// A finger flings it again and again until it is at its end.
TEST_F(LongList, SixHundredWeaponsPassALineAtATimeAndEachIsDrawnOnce) {
    constexpr int IN_A_LINE = 4;
    Open(88);
    ASSERT_EQ(weapons.size(), 616u);
    const std::vector<Ref<Node>> rows = list->GetNode()->Children();
    int drawn = 0, mostInAFrame = 0;
    // Counts the draws while still drawing: the capture copies the old handler before the
    // assignment replaces it. Rows filled during Open came earlier and aren't counted.
    list->onInitializeItem = [&, draw = list->onInitializeItem](const Ref<Node>& row, int place, int index) {
        ++drawn;
        draw(row, place, index);
    };
    const auto step = [&] {
        const int before = drawn;
        Loop::Step();
        mostInAFrame = std::max(mostInAFrame, drawn - before);
    };
    const Vec2 start = *Touch::ToScreen(*rows.at(5), {});
    // Gives up after 100 flings, so a list that never reaches its end fails the check below
    // instead of hanging.
    for (int flings = 0; view->Amount() < 1 && flings < 100; ++flings) {
        Input::MovePointer(start);
        Input::SetButton(0, true);
        // The finger moves, then the frame runs: five frames, each 60 pixels further than the
        // last. After the release the list has 60 frames to coast.
        for (int frame = 0; frame < 5; ++frame, step()) Input::MovePointer(start + Vec2(0, 60 * frame));
        Input::SetButton(0, false);
        for (int frame = 0; frame < 60; ++frame) step();
    }
    EXPECT_EQ(view->Amount(), 1);
    EXPECT_LE(mostInAFrame, IN_A_LINE);
    // The rows present at the start are already drawn, so exactly one draw remains for each other
    // weapon. The nodes must stay the same ones in the same order, only given new weapons.
    EXPECT_EQ(drawn, std::ssize(weapons) - std::ssize(rows));
    EXPECT_EQ(list->GetNode()->Children(), rows);
    for (const Ref<Node>& row : rows)
        EXPECT_EQ(row->Get<WeaponItem>()->WeaponIndex(), weapons[list->GetRealindex(row)]);
}

TEST_F(LongList, ATappedWeaponRisesAloneToTheTopAndLiesDownOnceItIsOutOfSight) {
    Open(6);
    const auto row = [&](size_t place) { return NodePath("weaponWrap/" + std::to_string(weapons.at(place))).Single(); };
    // How far the row's top edge lies below the top of the visible area, with y pointing up. The
    // first row at rest gives the distance a raised row should have.
    const auto gapAbove = [&](size_t place) {
        return view->Panel()->VisibleBox().max.y - Bounds::OfBox(*row(place), *view->GetNode()).max.y;
    };
    const auto raised = [&] {
        std::vector<Ref<Node>> rows;
        for (const Ref<Node>& each : list->GetNode()->ChildrenView())
            if (each->FindChild("goActiveEffect")->IsActive()) rows.push_back(each);
        return rows;
    };
    const float gap = gapAbove(0);
    for (const size_t place : {8, 10}) {
        row(place)->Send("OnClick");
        Loop::Run(1);
        EXPECT_THAT(raised(), ElementsAre(row(place)));
        EXPECT_GT(row(place)->Get<DrawPanel>()->Depth(), view->Panel()->Depth());
        EXPECT_NEAR(gapAbove(place), gap, 11);
        EXPECT_TRUE(Shows("weaponWrap/" + row(place)->Name() + "/buttonEquip"));
    }
    row(9)->Send("OnClick");  // somebody who lacks it can do nothing with it
    EXPECT_THAT(raised(), ElementsAre(row(10)));
    // To the end and back to the top: the raised row passes out of sight, and scrolling back must
    // not raise it again.
    for (const float amount : {1, 0}) {
        view->SetAmount(amount);
        Loop::Step();
    }
    EXPECT_THAT(raised(), ElementsAre());
}

class Transcendence : public WeaponScreens {
protected:
    // A state of the draw; the last is from today or from yesterday.
    static std::function<void(Player&)> Drawn(int draws, std::vector<int> offer, bool today = true) {
        // Captured by value, because the function runs after Drawn has returned. Its 120 diamonds
        // pay for a draw at 50 or 100 but not at 150.
        return [=](Player& player) {
            const auto draw = player.account->transcendence = Make<App::Net::Transcendence>();
            draw->date = Practice::Now() - (today ? 0 : LocalTime::secondsPerDay);
            draw->reset = draws;
            draw->items = offer;
            player.SetBalance(ASSET::DIAMOND, 120);
            player.SetBalance(ASSET::WEAPON_TRANS_TICKET, 1);
            for (const int weapon : {RARE, LEGENDARY}) player.Grant(REWARD_TYPE::WEAPON, 1, weapon);
        };
    }
    // The counter and the ways to draw; those out of reach in brackets.
    static std::string Ways() {
        // Gives, for example, "Draw (3/5), 1, (150)": the ticket can be used, while the diamond
        // button is shown but not enabled. Hidden buttons are left out.
        std::string told = Read("labelReadyButtonDesc");
        for (const char* way : {"buttonReadyFree", "buttonReadyByTicket", "buttonReadyByDiamond"}) {
            if (!Shows(way)) continue;
            const auto state = NodePath(way).Single()->Get<UIButtonSet>()->GetState();
            const std::string price = Read(std::string(way) + "/labelCost");
            told += state == UIButtonSet::ButtonState::Enabled ? ", " + price : ", (" + price + ")";
        }
        return told;
    }
};

TEST_F(Transcendence, EachDayHasOneFreeDrawAndSomeAtARisingPrice) {
    // The price rises by 50 with each draw made today: 50, 100, 150, the last beyond the 120 at
    // hand. Three draws from yesterday count as none, so the first case stands at 0/5 with a free
    // draw.
    const struct {
        int draws;
        bool today;
        const char* ways;
    } CASES[] = {
        {3, false, "Draw (0/5), Free draw"},
        {1, true, "Draw (1/5), 1, 50"},
        {2, true, "Draw (2/5), 1, 100"},
        {3, true, "Draw (3/5), 1, (150)"},
        {5, true, "Draw (5/5), (No draws left today)"},
    };
    for (const auto& [draws, today, ways] : CASES) {
        Prepare(Drawn(draws, {}, today));
        Open(WEAPONTRANS_PANEL);
        EXPECT_EQ(Ways(), ways);
    }
}

TEST_F(Transcendence, ASaleTakesItsMarkAndPriceAlongWhenItEnds) {
    Prepare(Drawn(1, {}));
    const auto sale = Make<App::Net::EventItem>();
    sale->category = 3;
    sale->value = 5;
    // The sale halves the price from 50 to 25 and shows the old one beside it. It ends after 10
    // seconds with the panel still open, and one step later both the mark and the reduction must
    // be gone.
    sale->end = Global::Utils().Secs() + 10;
    Global::Events()->Set(1, sale);
    Open(WEAPONTRANS_PANEL);
    EXPECT_EQ(Ways(), "Draw (1/5), 1, 25");
    EXPECT_EQ(Read("buttonReadyByDiamond/labelExtra"), "50");
    EXPECT_TRUE(StepUntil([&] { return Global::Utils().Secs() > sale->end; }));
    Loop::Step();
    EXPECT_EQ(Ways(), "Draw (1/5), 1, 50");
    EXPECT_FALSE(Shows("iconEvent") || Shows("buttonReadyByDiamond/labelExtra"));
}

TEST_F(Transcendence, WildTapsAndAScreenOpenedAnewCostOneDraw) {
    Prepare([](Player& player) {
        Drawn(1, {})(player);
        player.Grant(App::Enum::REWARD_TYPE::ARMS, 1, 1003);  // another than those that are drawn
    });
    Open(WEAPONTRANS_PANEL);
    server.mischief.Plan("_weapon_trans_get", Trick::Delay(2));
    // Only the first of these taps may count. The panel is then opened anew before the delayed
    // answer arrives, and a tap there must not start a second draw either.
    for (const char* way : {"buttonReadyByDiamond", "buttonReadyByDiamond", "buttonReadyByTicket"}) Click(way);
    Loop::Run(0.5);
    Open(WEAPONTRANS_PANEL);
    Click("buttonReadyByTicket");
    Settle();
    Loop::Run(0.1);
    Click("buttonReadyByDiamond");  // the cards turn over
    EXPECT_EQ(Count("cardContainer"), 0u);

    Open(WEAPONTRANS_PANEL);
    EXPECT_EQ(Count("cardContainer"), 3u) << "the offer lies face up";
    Click("transRefreshButton");
    Click("transRefreshButton");
    Loop::Run(3);
    EXPECT_EQ(Count("cardContainer"), 3u);
    EXPECT_EQ(std::pair(Sent("_weapon_trans_get"), Sent("_weapon_trans_refresh")), std::pair(size_t{1}, size_t{1}));
    EXPECT_EQ(user.Assets()[ASSET::DIAMOND]->Value(), 120 - 50 - 20);
}

TEST_F(Transcendence, FewerWeaponsThanCardsAndNoneAtAll) {
    Prepare([](Player& player) {
        Drawn(0, {}, false)(player);
        // Step 3 is the last, so PLAIN can't be drawn, and RARE and LEGENDARY fill only two of the
        // three places.
        player.Weapon(PLAIN)->_g = 3;
    });
    Open(WEAPONTRANS_PANEL);
    EXPECT_EQ(Count("cardBack"), 3u);
    Click("buttonReadyFree");
    Loop::Run(3);
    EXPECT_EQ(Count("cardContainer"), 2u);
    EXPECT_TRUE(Shows("Choose2") && !Shows("Choose3"));
    EXPECT_EQ(Count("lights"), 2u);

    Prepare([](Player& player) {
        Drawn(1, {}, true)(player);
        // Now nothing is left to draw. The tap brings a message, and the counter stays at 1/5 with
        // the same price, so no draw is used up.
        for (const auto& [id, weapon] : player.account->weaponInven) weapon->_g = 3;
    });
    Open(WEAPONTRANS_PANEL);
    Click("buttonReadyByDiamond");
    Settle();
    Loop::Run(1);
    EXPECT_THAT(Read("LBMsg"), testing::StartsWith("All your weapons"));
    EXPECT_EQ(Ways(), "Draw (1/5), 1, 50");
}

TEST_F(Transcendence, YesterdaysCardsStayUntilOneIsTakenOrTodaysFreeDrawDealsOthers) {
    Prepare(Drawn(2, {RARE, LEGENDARY}, false));
    Open(WEAPONTRANS_PANEL);
    EXPECT_TRUE(Shows("Choose2"));
    EXPECT_EQ(Read("transRefreshButton/labelCost"), "Free");
    // This buys past the panel, so RepositWeaponTrans has to bring the panel up to date. With
    // yesterday's cards gone, the new day's free draw is on offer.
    user.WeaponTransBuy(LEGENDARY, nullptr);
    Settle();
    panels.Loaded(WEAPONTRANS_PANEL).As<WeaponTransPanel>()->RepositWeaponTrans();
    EXPECT_EQ(Ways(), "Draw (0/5), Free draw");

    Prepare(Drawn(2, {RARE, LEGENDARY}, false));
    Open(WEAPONTRANS_PANEL);
    Loop::Run(1);
    // Here the refresh is today's first draw: the count starts anew at 1 instead of going on from
    // 2, and it costs no diamonds.
    Click("transRefreshButton");
    Settle();
    EXPECT_EQ(user.Transcendence()->reset, 1);
    EXPECT_EQ(user.Assets()[ASSET::DIAMOND]->Value(), 120);
}

TEST_F(Transcendence, AWeaponThatRoseClearsTheTableAndIsStronger) {
    Prepare([](Player& player) {
        Drawn(1, {LEGENDARY, PLAIN})(player);
        player.Weapon(LEGENDARY)->_l = 5;
    });
    Open(WEAPONTRANS_PANEL);
    EXPECT_EQ(Read("Choose1/transButtonLabels"), "60");
    App::UI::WeaponItem& weapon = *Global::UI::Data().Weapon()[LEGENDARY];
    // The level cap before any step. Level 5 reaches it, and after the step the same level no
    // longer counts as the highest. The reference above points into the view data, which Prepare
    // clears, so no Prepare may come in between.
    const int cap = Table::Reader().ArmsLvUp[weapon.GetGrade()].LvCap(0);
    ASSERT_TRUE(weapon.isMaxLv(cap));
    const float attack = user.GetPlayerStats()[STATS::ATK];

    user.WeaponTransBuy(LEGENDARY, nullptr);
    Settle();
    Global::UI::Data().Weapon().transCount.PlusTransCount(LEGENDARY, 1);
    panels.Loaded(WEAPONTRANS_PANEL).As<WeaponTransPanel>()->RepositWeaponTrans();
    EXPECT_EQ(Ways(), "Draw (1/5), 1, 50");
    EXPECT_EQ(user.Assets()[ASSET::DIAMOND]->Value(), 120 - 60);
    EXPECT_FALSE(weapon.isMaxLv(cap));
    user.ApplyGameStats();
    EXPECT_GT(user.GetPlayerStats()[STATS::ATK], attack);
    Click("GOTabTransTotal");
    EXPECT_EQ(Read("Grade4/labelEffect"), "2%");
}

TEST_F(Transcendence, TheEffectsAddUpByGradeAndStep) {
    Prepare([](Player& player) {
        // Grade 4 holds LEGENDARY at three steps, 2004 at one and 3004 at none. Step 1 is
        // therefore reached by two of three, steps 2 and 3 by one of three each. PLAIN isn't
        // granted because the account starts with it.
        for (const auto& [weapon, steps] : {std::pair(PLAIN, 1), {LEGENDARY, 3}, {2004, 1}, {HAT, 1}}) {
            if (weapon != PLAIN) player.Grant(REWARD_TYPE::WEAPON, 1, weapon);
            player.Weapon(weapon)->_g = steps;
        }
        player.Grant(REWARD_TYPE::WEAPON, 1, 3004);
    });
    Open(WEAPONTRANS_PANEL);
    Click("GOTabTransTotal");
    const auto row = [](const std::string& name) {
        std::string told = Read(name + "/labelEffect");
        for (const Ref<Node>& count : NodePath(name + "/labelsTransCount").Shown())
            told += " " + count->Get<Label>()->GetText();
        return told;
    };
    EXPECT_EQ(row("Grade1"), "0.4% 1/1 0/1 0/1");
    EXPECT_EQ(row("Grade4"), "12% 2/3 1/3 1/3");
    EXPECT_EQ(row("Grade8"), "0% 0/0 0/0 0/0");
}

class Decks : public WeaponScreens {
protected:
    static constexpr int FIRST = static_cast<int>(DECK_SLOT::FIRST);
};

TEST_F(Decks, WhatIsGoneIsNamedAndAllElseIsPutOn) {
    Prepare([](Player& player) {
        for (const int unit : {FRIEND, PET, PET_2}) player.Grant(REWARD_TYPE::CHARACTER, 1, unit);
        for (const int weapon : {LEGENDARY, HOLY, 2004, MAGNET, PIGGY_BANK, HAT, OTHER_HAT})
            player.Grant(REWARD_TYPE::WEAPON, 1, weapon);
    });
    // Lists weapons in a fixed order: the hero's two, the friend's, the helper's, and slot 1 of
    // both pets. Taking the account as an argument lets it read the client's data and a freshly
    // fetched account alike.
    const auto wornBy = [](const App::Net::Account& all) {
        const auto head = [&](int pet) { return all.battlepets[pet]->weapons.GetOr(1); };
        return std::vector{all.characters[HERO]->weapon,
                           all.characters[HERO]->equipHolyWeapon,
                           all.characters[FRIEND]->weapon,
                           all.helpers[HELPER_IDX]->weapon,
                           head(PET),
                           head(PET_2)};
    };
    const auto wear = [&](int hero, int friends, int helpers) {
        user.FindPC(HERO)->SetWeapon(hero);
        user.FindPC(FRIEND)->SetWeapon(friends);
        user.FindPC(HELPER_IDX)->SetWeapon(helpers);
    };
    wear(LEGENDARY, 2004, MAGNET);
    user.FindPC(HERO)->SetHolyWeapon(HOLY);
    user.BattlePets()[PET]->SetWeapon(HAT);
    Open(WEAPON_SAVE_PANEL);
    Click("GOSlot1SaveBtn");
    Settle();
    const auto saved = wornBy(*user.data);
    ASSERT_THAT(saved, ElementsAre(LEGENDARY, HOLY, 2004, MAGNET, HAT, WeaponUtil::BareWeapon(1)));

    wear(PLAIN, 2001, PIGGY_BANK);
    user.data->characters[HERO]->equipHolyWeapon = 0;
    user.BattlePets()[PET]->SetWeapon(OTHER_HAT);
    // The saved HAT now sits on the other pet. Loading has to move it back to PET and leave PET_2
    // bare, as it was when saved.
    user.BattlePets()[PET_2]->SetWeapon(HAT);
    Loop::Run(2);
    Click("GOSlot1LoadBtn");
    // Checked before Settle: the client changes at once, and the fetched account shows afterwards
    // that the server has kept it too.
    EXPECT_EQ(wornBy(*user.data), saved);
    Settle();
    EXPECT_EQ(wornBy(*FetchAccount()), saved) << "after a restart";

    wear(PLAIN, 2001, PIGGY_BANK);
    // The saved deck still names LEGENDARY. The hero keeps PLAIN in its place, everything else is
    // put on as saved, and the message names the weapon that is gone.
    user.WeaponInven().Remove(LEGENDARY);
    Click("GOSlot1LoadBtn");
    Loop::Run(1);
    EXPECT_THAT(wornBy(*user.data), ElementsAre(PLAIN, HOLY, 2004, MAGNET, HAT, WeaponUtil::BareWeapon(1)));
    EXPECT_THAT(Read("LBMsg"), testing::HasSubstr("Knock Once"));
}

TEST_F(Decks, ANameAloneOpensNoFurtherDeck) {
    Prepare([](auto&) {});
    Open(WEAPON_SAVE_PANEL);
    const auto name = NodePath("Slot1/inputNames").Single()->Get<TextInput>();
    name->SetValue("Wicks");
    // Called by hand, as if the name had been entered. The name is stored, but a slot without
    // saved weapons isn't a usable deck, so the second stays closed until the first is saved.
    name->onSubmit();
    Settle();
    EXPECT_EQ(Read("Slot1/labelName"), "Wicks");
    EXPECT_FALSE(Shows("GOSlot2SaveBtn") || user.IsAbleUseDeck(FIRST));
    Click("GOSlot1SaveBtn");
    Settle();
    EXPECT_TRUE(Shows("GOSlot2SaveBtn"));
    EXPECT_EQ(Read("Slot1/labelName"), "Wicks");
}

}  // namespace

/*
 * Boots the client against an offline server, enters the battle through the start button, pauses
 * it, and then works the main screen as a finger would. The tests press level-up buttons, set the
 * purse or the user's records, let time pass, and compare levels, gold, labels and open panels.
 * Client and server keep their own copy of the player: the constructor edits the server's before
 * the client loads, while later changes mostly go to the client's through User. The pause matters
 * throughout, as a running battle would earn gold and move the stage.
 */
#include "battle/kinds/Helper.h"
#include "battle/managers/Battle.h"
#include "core/enums/HELPER.h"
#include "engine/content/Scenes.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/system/RecordedDevice.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "net/records/Shop.h"
#include "screens/main/BlackoutPanel.h"
#include "screens/main/MainPanel.h"
#include "screens/main/cards/PCItem.h"
#include "screens/main/cards/PCItemBattle.h"
#include "screens/main/groups/MainPanelLuckyCoinGroup.h"
#include "screens/main/groups/MainPanelStageInfoGroup.h"
#include "screens/main/icons/UIEventIconSet.h"
#include "tables/texts/UIText.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/CoroutineManager.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/widgets/UIButtonSet.h"
#include "ui/widgets/UISwipe.h"

namespace {

using App::Enum::ASSET;
using App::Enum::GAME_MODE;
using App::Enum::UI_PANEL;
using Global::Data::User;
using Global::UI::Panel;

// The booted client on the road, with two heroes and a deep purse. The battle stands still and earns nothing.
class MainScreen : public OfflineServerTest {
protected:
    MainScreen() {
        // The edit comes before the scene loads, so that the client starts with these heroes and
        // this gold. The best stage of 100 and the present stage 2 are what the tests of the
        // ribbon and of the planned return count from.
        server.Edit([](Practice::Player& player) {
            player.account->maxLv = 100;
            player.account->stage = 2;
            player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, 1002);
            player.account->slots = {1001, 1002};
            player.SetBalance(ASSET::GOLD, BigInteger("1" + std::string(60, '0')));
        });
        stepsConnection = false;
        Scenes::Load("Logo");
        const auto start = [] { return Node::FindAnywhere("goStart"); };
        EXPECT_TRUE(StepUntil([&] { return start() && start()->IsActiveInHierarchy(); }));
        start()->Get<Button>()->OnClick();
        EXPECT_TRUE(StepUntil([] { return Mode().State() == App::Enum::STAGE_STATE::BATTLE; }));
        main = Panel().GetActiveBasePanel(UI_PANEL::MAIN_PANEL).As<MainPanel>();
        Mode().Pause();
        Mode().Helper()->SwitchQuest(true);
    }
    ~MainScreen() override { main = nullptr; }

    static App::Game::GameMode& Mode() { return *Global::Manager::Battle().Now(); }
    static void Pass(double seconds) {
        // The condition is never met, so the full time is played out.
        StepUntil([] { return false; }, seconds);
    }
    static int Level(int idx) { return User().FindPC(idx)->Level(); }
    static App::Data::Asset& Gold() { return *User().Assets()[ASSET::GOLD]; }
    static BigInteger Cost(int idx) { return Global::UI::Data().Unit()[idx]->GetLevelUpCost(); }
    static void SetGold(const BigInteger& gold) { Gold().SetCost(gold.ToNet()); }

    Ref<Node> Card(int idx) const { return main->charInfoBtnGrp->GetNode()->FindChild(std::to_string(idx)); }
    Ref<LevelUpJob> Job(int idx) const { return Card(idx)->Get<LevelUpJob>(); }

    // What each job of a hold has bought.
    std::vector<int> Hold(int idx, double seconds) {
        std::vector<int> gains;
        int level = Level(idx);
        Job(idx)->SetPressed(true);
        StepUntil(
            [&] {
                // The exchange stores the new level and yields the old one, so a rise from 24 to
                // 34 is noted as 10. Jobs are told apart by the change between two checks.
                if (Level(idx) != level) gains.push_back(Level(idx) - std::exchange(level, Level(idx)));
                return false;
            },
            seconds);
        // A button stays pressed until it is told otherwise, and would go on buying during the
        // rest of the test.
        Job(idx)->SetPressed(false);
        return gains;
    }

    Ref<MainPanel> main;
};

TEST_F(MainScreen, AHoldGrowsByOnesThenByTensUpToTheLimitOfAJob) {
    const std::vector<int> gains = Hold(1001, 3.9);
    // A job comes every fifth of a second, at 0.2, 0.4 and so on up to 3.8, which makes 19. The
    // odd tenth in 3.9 keeps the end of the hold away from a job.
    ASSERT_EQ(gains.size(), 19u);
    EXPECT_EQ(std::vector(gains.begin(), gains.begin() + 4), (std::vector{1, 1, 1, 1}));
    EXPECT_EQ(std::vector(gains.end() - 5, gains.end()), (std::vector{10, 20, 20, 20, 20}));
    EXPECT_TRUE(std::ranges::is_sorted(gains));

    // The purse is empty for eleven seconds of a hold: the first job after that would ask for more than 120.
    const BigInteger gold = Gold().Value();
    SetGold(0);
    Job(1002)->SetPressed(true);
    // The hold goes on counting while nothing can be bought, so the size of its jobs still grows.
    // Between 11.1 and 11.3 seconds lies a single job, the one at 11.2, and its gain is the limit
    // itself.
    Pass(11.1);
    SetGold(gold);
    Pass(0.2);
    EXPECT_EQ(Level(1002), 1 + Table::ConstInt("Char_Max_GoldLevelup"));
}

TEST_F(MainScreen, AJobWhoseGoldEndsAfterTenLevelsBuysThoseTen) {
    BigInteger ten;
    // The price is asked for each level from 1 to 10, the ten steps that lead from level 1 to 11.
    for (int level = 1; level <= 10; ++level) ten += Global::UI::Data().Unit()[1001]->GetLevelUpCost(level);
    SetGold(0);
    Job(1001)->SetPressed(true);
    // After four seconds a job asks for more than ten levels, so with this gold it can't be paid
    // in full. It has to fall back to what the purse covers, down to the last coin.
    Pass(4.1);
    SetGold(ten);
    Pass(0.5);
    EXPECT_EQ(Level(1001), 11);
    EXPECT_EQ(Gold().Value(), 0);
}

TEST_F(MainScreen, TwoHeldButtonsTakeTurnsAndTheServerEndsWithTheSameTotal) {
    std::vector<int> turns;
    User().LevelUpEvt.Add(main.Get(), [&](int idx, int, int) { turns.push_back(idx); });
    server.journal.Clear();
    Job(1001)->SetPressed(true);
    Hold(1002, 2.1);
    Job(1001)->SetPressed(false);
    // Two buttons with ten jobs each in 2.1 seconds. No two neighbours in the list are equal, so
    // the turns alternate strictly.
    ASSERT_EQ(turns.size(), 20u);
    EXPECT_EQ(std::ranges::adjacent_find(turns), turns.end());

    // The purchases are gathered and sent together: nothing has arrived 1.7 seconds after the
    // release, and one request has after 2.3. It must carry the whole sum, since the server's gold
    // and levels are compared with the client's next.
    Pass(1.7);
    EXPECT_TRUE(server.journal.Arrived("_asset_apply_gold").empty());
    Pass(0.6);
    EXPECT_EQ(server.journal.Arrived("_asset_apply_gold").size(), 1u);
    server.Edit([](Practice::Player& player) {
        EXPECT_EQ(player.Balance(ASSET::GOLD), Gold().Value());
        for (const int idx : {1001, 1002}) EXPECT_EQ(player.Hero(idx)->level.ToInt(), Level(idx));
    });
}

TEST_F(MainScreen, ClosingItLeavesNoButtonHeldAndNoLevelUpPending) {
    Job(1001)->SetPressed(true);
    Pass(0.5);
    // Leaves a level-up under way at the moment the panel ends. Half a second of holding has
    // bought two levels, at 0.2 and 0.4, so 1001 stands at 3 and must still do so at the end.
    Global::UI::Data().Unit()[1001]->LevelUpCheck(1001, Level(1001) + 1);
    Panel().End(UI_PANEL::MAIN_PANEL);
    Panel().ShowPanel(UI_PANEL::MAIN_PANEL);
    // A single click on the other hero shows that the reopened screen still buys, and buys one
    // level.
    Job(1002)->LvlUpBtnClick(nullptr);
    Pass(1);
    EXPECT_EQ(Level(1001), 3);
    EXPECT_EQ(Level(1002), 2);
}

TEST_F(MainScreen, GribbleSpendsTheGoldOnHimselfAndThenOnThoseBelowHim) {
    constexpr int ITEM = 17, GRIBBLE = +App::Enum::HELPER::CHAR_INDEX;
    const auto levels = [] { return std::array{Level(GRIBBLE), Level(1001), Level(1002)}; };
    // Without the item nobody levels up, however full the purse.
    Pass(2);
    EXPECT_EQ(levels(), (std::array{1, 1, 1}));
    const auto item = Make<App::Net::Shop>(ITEM);
    // The item works as long as its time lies ahead, here for an hour; setting it to 0 further
    // down ends it.
    item->SetCoolTime(Global::Utils().Secs() + 3600);
    User().Shops().Add(ITEM, item);
    Pass(3);
    const int own = Level(GRIBBLE);
    EXPECT_GT(own, 10);
    EXPECT_EQ(levels(), (std::array{own, 1, 1}));

    // His next level is a coin too dear now. The others get their turn some seconds later.
    SetGold(Cost(GRIBBLE) - 1);
    // Stops half a second before the latency is over, when the others must still be waiting. The
    // three seconds after it lead well past that point.
    Pass(Table::Const("CharAutoEnh_Latency") - 0.5);
    EXPECT_EQ(levels(), (std::array{own, 1, 1}));
    Pass(3);
    EXPECT_GT(Level(1001) + Level(1002), 2);
    EXPECT_EQ(Level(GRIBBLE), own);

    // Its end lets go of every button, also of one that a finger holds.
    SetGold(BigInteger("1" + std::string(60, '0')));
    Job(1002)->SetPressed(true);
    item->SetCoolTime(0);
    // Gives the end time to be noticed. The levels are taken after that, so whatever was bought in
    // between does not count.
    Pass(1.5);
    const auto before = levels();
    Pass(2);
    EXPECT_EQ(levels(), before);
}

TEST_F(MainScreen, ACardShowsHowNearThePurseIsToTheNextLevel) {
    const auto card = Card(1001)->Get<PCItem>();
    const auto bar = card->infoProgressGrp->FindChild("Front")->Get<Sprite>();
    // Exactly the price is enough: the bar is full and the charged group shows. The card follows
    // the change of gold at once, without a step of the loop.
    SetGold(Cost(1001));
    EXPECT_TRUE(card->ChargedGrp->IsActive());
    EXPECT_EQ(bar->Fill(), 1);
    SetGold(Cost(1001) / 2);
    EXPECT_FALSE(card->ChargedGrp->IsActive());
    EXPECT_NEAR(bar->Fill(), 0.5, 0.03);

    const std::string face = card->charIcon->SpriteName();
    card->SetFace(true);
    // Setting the card up again must not take away the face it shows. The face lasts two seconds,
    // seen here at 1.9 and gone at 2.0 and a little.
    card->Init(1001);
    Pass(1.9);
    EXPECT_EQ(card->charIcon->SpriteName(), face + "_enhance");
    Pass(0.2);
    EXPECT_EQ(card->charIcon->SpriteName(), face);
}

TEST_F(MainScreen, AllThatTakesATouchLeadsSomewhere) {
    const std::map<std::string, UI_PANEL> ways = {{"AccountIconGrp", UI_PANEL::ACCOUNT_INFO_PANEL},
                                                  {"DiaPlusBtnGrp", UI_PANEL::SHOP_PANEL},
                                                  {"ShopInfoBtn", UI_PANEL::SHOP_PANEL},
                                                  {"charPanelBtn", UI_PANEL::GAME_INFO_PANEL},
                                                  {"weaponPanelBtn", UI_PANEL::GAME_INFO_PANEL},
                                                  {"questPanelBtn", UI_PANEL::DAILY_QUEST_PANEL}};
    for (const auto& [name, screen] : ways) {
        SCOPED_TRACE(name);
        const Ref<Node> button = main->GetNode()->FindBelow(name);
        ASSERT_TRUE(button->IsActiveInHierarchy());
        button->Get<Button>()->OnClick();
        EXPECT_TRUE(StepUntil([&] { return Panel().IsOpen(screen); }, 2));
        // Each way starts from the bare main screen; a screen left open would let the next button
        // that leads to it pass without doing anything.
        Panel().CloseAllSubPanel();
    }
    for (const Ref<Button>& button : main->GetNode()->GetAllBelow<Button>(Node::SHOWN_ONLY)) {
        const Ref<Node> lock = button->GetNode()->FindChild("GODesableGrp");
        // Either the button has something to call or an active lock lies on it, but not both and
        // not neither.
        EXPECT_NE(button->onClick.IsEmpty(), !lock || !lock->IsActive()) << button->GetNode()->Path();
    }
}

TEST_F(MainScreen, RageShowsItsChargesAndDoesNotBeginInAPause) {
    main->SetRageInfo(1, 50);
    // One charge and 50 percent of the next fill the three bars with 1, 0.5 and 0.
    for (int i = 0; i < 3; ++i) EXPECT_FLOAT_EQ(main->rageFills[i]->Fill(), 1 - i * 0.5f);
    main->OnClickRageButton();
    // The battle is still paused by the fixture, so the click costs nothing. After Resume the same
    // click takes one of the three charges.
    EXPECT_EQ(Mode().RageCount(), 3);
    Mode().Resume();
    main->OnClickRageButton();
    EXPECT_EQ(Mode().RageCount(), 2);
    EXPECT_FALSE(Panel().IsOpen(UI_PANEL::SHORT_TIME_PANEL));
    User().Rage()->count = 0;
    main->OnClickRageButton();
    EXPECT_TRUE(Panel().IsOpen(UI_PANEL::SHORT_TIME_PANEL));
}

TEST_F(MainScreen, TheRibbonTellsOfTheRecordAndCountsAWarp) {
    const auto& ribbon = *main->stageInfoGroup;
    // Stage 120 is 20 beyond the record of 100, so the title tells the lead and the record itself
    // is left out. At 90 the record is shown.
    main->SetStageInfo(120, false);
    EXPECT_TRUE(ribbon.labelMaxRecordTitle->GetText().find("20") != std::string::npos);
    EXPECT_EQ(ribbon.labelMaxRecord->GetText(), "");
    main->SetStageInfo(90, false);
    EXPECT_EQ(ribbon.labelMaxRecord->GetText(), "100");

    // Whoever is beaten is told of the flames there, and of the way home once they are spent; whoever goes on, or
    // stands far below the best stage, looks ahead.
    User().ScenarioReborn()->count = 1;
    const std::string home = Util::UIText("UI_GOAL_HOME_OPEN"), rage = Util::UIText("UI_GOAL_RAGE");
    const auto meet = [&](int stage) {
        main->SetStageInfo(stage, false);
        const std::string goal = ribbon.labelGoal->GetText();
        // Any text other than these two counts as looking ahead.
        return goal == home ? "home" : goal == rage ? "rage" : "ahead";
    };
    // Going from 97 back to 96 is a defeat at 97, and the hint waits until 97 is met again. With
    // the flames spent, home is named at 96 and 97 until 98 gets past the place. The fall from 98
    // to 70 counts for nothing, being 30 below the best stage.
    EXPECT_STREQ(meet(97), "ahead");
    EXPECT_STREQ(meet(96), "ahead");
    EXPECT_STREQ(meet(97), "rage");
    User().Rage()->count = 0;
    // The goal changes by itself within a second, without a new stage being set.
    Pass(1);
    EXPECT_EQ(ribbon.labelGoal->GetText(), home);
    EXPECT_STREQ(meet(96), "home");
    EXPECT_STREQ(meet(97), "home");
    EXPECT_STREQ(meet(98), "ahead");
    EXPECT_STREQ(meet(70), "ahead");

    main->SetRushStageInfo(40);
    Pass(1.8);
    // The count is about halfway after 1.8 seconds, with some room for the length of a step, and
    // has reached 40 a second later.
    EXPECT_NEAR(std::stoi(ribbon.labelJumpStage->GetText()), 20, 3);
    Pass(1);
    EXPECT_EQ(ribbon.labelJumpStage->GetText(), "40");

    // A jump that ends before its count leaves nothing behind.
    main->SetRushStageInfo(7);
    main->OnEndWarpProcess();
    Pass(1);
    EXPECT_FALSE(ribbon.warpSet->IsActive());
    EXPECT_EQ(ribbon.mainContainer->LocalPosition().y, 0);
}

TEST_F(MainScreen, APlannedReturnCountsDownAndOffersDragonFood) {
    auto& note = *main->scheduledReturnGroup;
    EXPECT_FALSE(note.go->IsActive());
    User().Assets()[ASSET::REBORN_TICKET]->SetCost("1");
    User().SetReturnReservation(22, 1, true);
    main->SetScheduledReturnInfo();
    // The return is planned for stage 22, which is 20 beyond the present stage 2.
    EXPECT_TRUE(note.labelText->GetText().find("20") != std::string::npos);
    // The button appears once the party has a dragon, here 1012.
    EXPECT_FALSE(note.buttonUseDragon->IsActive());

    User().AddPC(1012);
    for (const bool enough : {false, true}) {
        User().Assets()[ASSET::DRAGON_FOOD_1]->SetCost(enough ? "9999" : "0");
        note.Update();
        note.buttonUseDragon->Get<Button>()->OnClick();
        // Without enough food the click books nothing and sets no check mark. With plenty it books
        // 31, not the whole 9999.
        EXPECT_EQ(User().GetReturnReservation().dragonFood, enough ? 31 : 0);
        EXPECT_EQ(note.iconCheckUseDragon->GetNode()->IsActive(), enough);
    }
}

TEST_F(MainScreen, LuckyCoinsComeWithTheFirstReturn) {
    auto& group = *main->luckyCoinGroup;
    group.Init();
    EXPECT_FALSE(group.GetNode()->IsActive());
    User().Reborn()->count = 1;
    User().GetLuckyCoin()->coins = {2, 0, 1};
    for (const int slots : {2, 3}) {
        User().SetLuckyCoinSlotNums(slots);
        group.Init();
        EXPECT_TRUE(group.GetNode()->IsActive());
        // The coins are counted from 0 and the pictures from 1, so the coin 2 shows picture 03.
        EXPECT_EQ(group.coinItems[0].iconCoin->SpriteName(), "icon_luckycoin_03");
        // With two slots open the third coin is hidden and the ready button with it, though the
        // user holds three coins.
        EXPECT_EQ(group.coinItems[2].IsActive(), slots == 3);
        EXPECT_EQ(group.buttonReady->IsActive(), slots == 3);
    }
}

TEST_F(MainScreen, ABubbleIsPutBackHoweverItEnds) {
    const auto make = [&] { return Instantiate("UI/Common/EventIconSet", main->GetNode())->Get<UIEventIconSet>(); };
    const Ref<UIEventIconSet> icon = make(), other = make();
    // A bubble ends by its time or because its icon is switched off. Both must restore the depths
    // and leave it free to open again.
    const std::function<void()> ends[] = {[] { Pass(2); }, [&] { icon->GetNode()->SetActive(false); }};
    for (const auto& end : ends) {
        other->GetNode()->SetActive(true);
        icon->OnClickButton();
        other->OnClickButton();
        // While one bubble is open another icon can't open its own, and switching that other icon
        // off must not close the open one.
        EXPECT_FALSE(other->textObj->IsActive());
        other->GetNode()->SetActive(false);
        Pass(0.1);
        EXPECT_TRUE(icon->textObj->IsActive());
        EXPECT_EQ(icon->iconObj->depth, 6);
        end();
        Pass(0.1);
        EXPECT_FALSE(icon->textObj->IsActive());
        EXPECT_EQ(icon->iconObj->depth, 0);
        EXPECT_EQ(icon->textObj->depth, 1);
    }
}

TEST_F(MainScreen, ABattleSlotRagesOnlyForACharacterInTheFight) {
    const auto slot = Instantiate("UI/Character/PCItem", main->GetNode())->Get<PCItemBattle>();
    const auto view = Global::UI::Data().Unit()[1001];
    slot->Init(view, GAME_MODE::RAID, false, 1);
    EXPECT_TRUE(slot->baseItem->infoRageGrp->IsActive());
    EXPECT_FALSE(slot->baseItem->infoGoldGrp->IsActive());
    EXPECT_TRUE(slot->skillIcon->GetPicture());

    Mode().Resume();
    slot->SetCharing(true);
    slot->UseRageMode();
    // Being charged is not enough: until 1001 has entered the battle, the slot spends no charge.
    EXPECT_EQ(Mode().RageCount(), 3);
    slot->BattleEnterPC(1001);
    slot->UseRageMode();
    EXPECT_EQ(Mode().RageCount(), 2);

    // The slot hears of the death of others too and must turn grey for its own character alone.
    slot->DeadPc(1002);
    EXPECT_FALSE(slot->icon->grey);
    slot->DeadPc(1001);
    EXPECT_TRUE(slot->icon->grey);
    EXPECT_FALSE(slot->baseItem->infoRageGrp->IsActive());
}

TEST_F(MainScreen, PowerSavingWarnsOfALowBatteryAndUnlocksBeyondTwoFifths) {
    // The cast by reference throws if the device is not the recorded one, so the test can't go on
    // with a battery that nobody reads.
    auto& battery = dynamic_cast<RecordedDevice&>(Device::Inst()).battery;
    battery.level = 0.16f;
    Panel().ShowBlackoutPanel();
    const auto dark = Panel().BlackoutPanel().As<BlackoutPanel>();
    Pass(1);
    battery.level = 0.15f;
    Pass(8);
    // The battery is looked at from time to time, not at each step. Nine seconds after the opening
    // the label still tells 16 percent, though the level has been 15 for eight of them; by 10.5
    // seconds the colour has changed.
    EXPECT_EQ(dark->labelBattery->GetText(), "16%");
    EXPECT_LT(dark->batterySprite->tint.r, 1);
    Pass(1.5);
    EXPECT_EQ(dark->batterySprite->tint.r, 1);

    // Exactly 0.4 still keeps the screen locked and 0.41 opens it. The order matters, as the
    // second release ends the mode.
    for (const float released : {0.4f, 0.41f}) {
        dark->swipe->SetValue(released);
        dark->swipe->onDragFinished();
        Pass(1);
        EXPECT_EQ(Panel().IsActivePowerSavingMode(), released == 0.4f);
    }
}

}  // namespace

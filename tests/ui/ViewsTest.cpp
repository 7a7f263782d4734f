/*
 * Drives the view objects behind the screens (units, weapons, shop, dungeons, PvP, game speed) and
 * the helpers that decide on alarm dots and prices. A test gives the user assets and items, calls
 * a view as a tap would, and checks its answer, the wallet and the notifications heard. Hold and
 * Own change only the user's own records, while Prepare works on the player's account, which is
 * what requests are judged by. After a request the test must call Settle, or step the loop, before
 * it reads the result.
 */
#include <gmock/gmock.h>

#include "battle/managers/Battle.h"
#include "battle/mode/GameMode.h"
#include "battle/units/SpeedLevel.h"
#include "core/links/Application.h"
#include "engine/system/Prefs.h"
#include "model/units/Growth.h"
#include "net/connection/RunningEvents.h"
#include "net/operations/AssetApplyGold.h"
#include "net/operations/Dungeons.h"
#include "net/records/EventMap.h"
#include "platform/CPlatform.h"
#include "platform/ads/Ads.h"
#include "platform/manager/VRELManager.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CEvent.h"
#include "tables/rows/CStandby.h"
#include "tests/support/KnownRows.h"
#include "tests/support/OldAccount.h"
#include "tests/support/UserTest.h"
#include "ui/helpers/Alarms.h"
#include "ui/helpers/BuffUtil.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/helpers/MythicWeaponUtil.h"
#include "ui/helpers/StartStage.h"
#include "ui/helpers/WeaponStats.h"
#include "ui/views/DataEntries.h"
#include "ui/views/Skill.h"

namespace {

using namespace App::Enum;
using App::UI::Skill;
using Practice::Player;
using Table::Reader;
using testing::ElementsAre;

class Views : public UserTest {
protected:
    // Stands in for the application and notes each level-up it is told of, so that tests can check
    // both the number and the order of these calls.
    struct Game : Core::Application {
        void OnPcLevelUp() override { told.push_back("level"); }
        void OnSkillLvUp(int idx, int skill, int kind, int level) override {
            told.push_back(Text::Format("{0} {1} {2} {3}", idx, skill, kind, level));
        }
        Lines told;
    };

    void Hold(ASSET asset, const BigInteger& amount) { user.Assets()[asset]->SetCost(amount.ToNet()); }
    // Replaces whatever record the weapon had, so calling it again with other numbers restates the
    // level and the copies instead of adding to them.
    void Own(int weapon, int level, int copies, int step = 0) {
        const auto item = Make<App::Net::WeaponItem>(weapon, level, copies);
        item->_g = step;
        user.WeaponInven().Set(weapon, item);
    }
    void BecomeVeteran() {
        Prepare([](Player& player) {
            OldAccount::Fill(*player.account);
            player.account->guild->gid = 0;
        });
    }
    // The returned callback appends to outcomes, so answers are listed in the order in which they
    // arrive, not in the order of the taps.
    App::UI::ActionIsSuccess Outcome() {
        return [this](bool bought) { outcomes.push_back(bought); };
    }

    App::UI::Data& data = Global::UI::Data();
    Game& game = Core::Application::Use<Game>();
    std::vector<bool> outcomes;
};

// LevelUpCheck does more than answer: a successful probe reserves the level, and LevelUp later
// buys all reserved levels at once. The gold covers the steps from level 1 to 4 with 30 left over,
// so probing 5 fails. While the hero's probes are pending, the helper's are refused.
TEST_F(Views, ProbedLevelsAreBoughtTogetherAndBlockOthersMeanwhile) {
    const auto hero = data.Unit()[HERO], helper = data.Unit()[HELPER_IDX];
    const BigInteger three = hero->GetLevelUpCost() + hero->GetLevelUpCost(2) + hero->GetLevelUpCost(3);
    Hold(ASSET::GOLD, three + 30);
    ASSERT_TRUE(hero->LevelUpCheck(HERO, 2));
    EXPECT_FALSE(helper->LevelUpCheck(HELPER_IDX, 2));
    EXPECT_TRUE(hero->LevelUpCheck(HERO, 3) && hero->LevelUpCheck(HERO, 4));
    EXPECT_FALSE(hero->LevelUpCheck(HERO, 5));

    Listen();
    hero->LevelUp();
    // The second call finds nothing left to buy: there is one notice, one call to the application
    // and one action, which carries the target level 4 and the sum of all three prices.
    hero->LevelUp();
    EXPECT_THAT(Heard(), ElementsAre("Level 1001 4 1", "GOLD 30"));
    EXPECT_THAT(game.told, ElementsAre("level"));
    const auto& actions = App::Net::AssetApplyGold::Inst().actions;
    ASSERT_EQ(actions.size(), 1u);
    EXPECT_EQ(std::tuple(actions[0]->type, actions[0]->idx, actions[0]->param, actions[0]->value),
              std::tuple(4, HERO, 4, "-" + three.ToNet()));

    // The helper's probe succeeds now that the hero's purchase is done. It is then left unbought
    // on purpose, and UnitClear has to drop it so that the hero can probe again.
    ASSERT_TRUE(helper->LevelUpCheck(HELPER_IDX, 2));
    data.UnitClear();
    Hold(ASSET::GOLD, 1000);
    EXPECT_TRUE(data.Unit()[HERO]->LevelUpCheck(HERO, 5)) << "an abandoned level-up must not block";
}

TEST_F(Views, LevelPricesAndCaps) {
    TestTables::UseWorld({{"QuestRef", R"([{"Lvl":1,"LvlUpCost":"1000","QuestCost":"500","QuestReward":"1"},
        {"Lvl":2,"LvlUpCost":"1","QuestCost":"1","QuestReward":"1"}, {"Lvl":999,"LvlUpCost":"1","QuestCost":"1","QuestReward":"1"},
        {"Lvl":1000,"LvlUpCost":"1","QuestCost":"1","QuestReward":"1"}])"}});
    Reload();
    const auto hero = data.Unit()[HERO];
    // A price bonus divides instead of subtracting: 1000 / 1.1 gives 909, and the helper's 500 /
    // (1 + 1) gives 250. A price of 1 stays 1 and does not fall to 0.
    user.GameStats->chars.At(HERO)->stats[STATS::HERO_PRICE] = 0.1f;
    user.GameStats->chars.At(HELPER_IDX)->stats[STATS::QUEST_PRICE] = 1;
    EXPECT_EQ(hero->GetLevelUpCost().ToString(), BigInteger(909).ToString());
    EXPECT_EQ(hero->GetLevelUpCost(2).ToString(), BigInteger(1).ToString());
    EXPECT_EQ(data.Unit()[HELPER_IDX]->GetLevelUpCost(), 250);
    EXPECT_EQ(data.Unit()[9990]->GetLevelUpCost(), 0);

    Hold(ASSET::GOLD, 10);
    // Level 1000 is the cap, and a MAX_CHAR_LV of 1 moves it up by one, so 1001 is refused first
    // and allowed afterwards.
    EXPECT_TRUE(hero->LevelUpCheck(HERO, 1000));
    EXPECT_FALSE(hero->LevelUpCheck(HERO, 1001));
    user.GameStats->account[STATS::MAX_CHAR_LV] = 1;
    EXPECT_TRUE(hero->LevelUpCheck(HERO, 1001));

    // The karma held is exactly the price of grade 1. It is spent by the first call, so grade 2 is
    // refused, as is the far too high 9999.
    Hold(ASSET::KARMA, Table::Manager::Inst().GetGradeCost(1));
    EXPECT_TRUE(hero->GradeUp(HERO, 1));
    EXPECT_FALSE(hero->GradeUp(HERO, 2) || hero->GradeUp(HERO, 9999));
}

TEST_F(Views, ANewHeroIsBoundToItsViewAndSortedByItsPlace) {
    // The view is fetched before the hero is owned and kept. SetUnitInfo must later fill this same
    // object, since a screen may still be holding it.
    const auto newcomer = data.Unit()[1006];
    EXPECT_FALSE(newcomer->isHave);
    EXPECT_THAT(data.SortedPC(), ElementsAre(HERO));
    user.AddPC(1003);
    user.AddPC(1006);
    data.SetUnitInfo(true);
    EXPECT_TRUE(newcomer->isHave && newcomer == data.Unit()[1006]);
    EXPECT_THAT(data.SortedPC(), ElementsAre(HERO));

    // Owning a hero does not place it: only the party flags decide who is in SortedPC.
    // SortedCharInven lists the same heroes first and then those outside the party, here 1003.
    newcomer->SetInPatry();
    data.Unit()[1003]->SetOutPatry();
    data.SetUnitInfo(false);
    EXPECT_THAT(data.SortedPC(), ElementsAre(1006, HERO));
    EXPECT_THAT(data.SortedCharInven(), ElementsAre(1006, HERO, 1003));
    // An unknown number throws instead of creating an empty view.
    EXPECT_THROW(data.Unit()[77], GameError);

    EXPECT_EQ(Util::GetUnitByWeapon(6001), newcomer);
    EXPECT_EQ(Util::GetCharcterIcon(HERO), "hero_01_01");
    Prepare([](Player& player) {
        player.Grant(REWARD_TYPE::COSTUME, 1, 100101);
        player.Hero(HERO)->costume = 100101;
    });
    // The account now has the hero in costume 100101, and the icon follows it from hero_01_01 to
    // hero_01_02. The second argument chooses the variant ending in _close.
    data.SetUnitInfo(false);
    EXPECT_EQ(Util::GetCharcterIcon(HERO, true), "hero_01_02_close");
}

TEST_F(Views, APetsWeaponIsFoundAndTakenOff) {
    BecomeVeteran();
    data.Unit();
    const int helmet = user.BattlePetInven()[9991]->weapons[1];
    // This is an output argument: it receives the pet that wears the weapon, or -100 when none
    // does.
    int wearer = 0;
    Color flag;
    EXPECT_TRUE(data.IsEquipedBattlePetWeapon(helmet, wearer));
    EXPECT_EQ(wearer, 9991);
    // The badge belongs to the wearer alone. For pet 9990 the name is "-", while for 9991 there is
    // an icon, and flag receives its colour.
    EXPECT_EQ(data.WembSpriteName(9990, helmet, flag), "-");
    EXPECT_EQ(data.WembSpriteName(9991, helmet, flag), "icon_tabmenu_0138");
    EXPECT_FLOAT_EQ(flag.g, 120 / 255.f);

    Listen();
    data.UnSetBattlePetWeapon(helmet);
    EXPECT_THAT(Heard(), ElementsAre("Swap 9991 " + std::to_string(helmet)));
    EXPECT_FALSE(data.IsEquipedBattlePetWeapon(helmet, wearer));
    EXPECT_EQ(wearer, -100);
}

TEST_F(Views, SkillLevelsWaitForGradesKarmaAndSeals) {
    const auto hero = data.Unit()[HERO];
    Skill late(Reader().Active[100104], 0), trans(Reader().Passive[100155]), standby(Reader().Standby[100161], 0);
    // Level -1 means that the skill is not open yet, and openGrade tells which grade it waits for:
    // 3 for the active skill, 10 for the transcendence skill.
    EXPECT_EQ(std::tuple(late.level(), late.openGrade(), trans.openGrade()), std::tuple(-1, 3, 10));
    hero->SetGrade(5);
    EXPECT_EQ(standby.level(), 0);
    // At grade 5, level 2 reports the starting grade 3, while level 3 reports 6, the grade that
    // must be reached before the next rise.
    for (const auto& [level, opensAt] : {std::pair{2, 3}, {3, 6}}) {
        hero->SkillUp(late.seqNo, level, SKILL_KIND::ACTIVE);
        EXPECT_EQ(late.openGrade(), opensAt);
    }

    hero->SetGrade(10);
    // Once grade 10 is reached, the transcendence skill no longer names a grade to wait for; from
    // here on only karma and seals hold it back.
    EXPECT_EQ(std::tuple(trans.isTrans, trans.startGrade(), trans.openGrade()), std::tuple(true, 0, 0));
    Hold(ASSET::KARMA, trans.cost());
    // One seal too few must refuse the rise although the karma suffices. With the exact number
    // both are spent completely, and the two balances joined together read "00".
    Hold(ASSET::RED_TRANSSEAL, trans.transSeal() - 1);
    EXPECT_FALSE(trans.SkillUpOver(ASSET::RED_TRANSSEAL));
    Hold(ASSET::RED_TRANSSEAL, trans.transSeal());
    EXPECT_TRUE(trans.SkillUpOver(ASSET::RED_TRANSSEAL));
    EXPECT_EQ(Balance(ASSET::KARMA) + Balance(ASSET::RED_TRANSSEAL), "00");
    EXPECT_EQ(trans.level(), 1);
    // The transcendence skill used up the karma, so this one is refused until its own price is
    // held. The application hears of the two successful rises only, the second from level 3 to 4.
    EXPECT_FALSE(late.SkillUp());
    Hold(ASSET::KARMA, late.cost());
    EXPECT_TRUE(late.SkillUp());
    EXPECT_THAT(game.told, ElementsAre("1001 100155 2 1", "1001 4 1 4"));

    // At level 58 there is no further price and cost gives -1. Compared as a plain number, -1
    // would be covered by any balance, so SkillUp has to refuse it separately.
    hero->SkillUp(late.seqNo, 58, SKILL_KIND::ACTIVE);
    EXPECT_EQ(late.cost(), -1);
    EXPECT_FALSE(late.SkillUp()) << "a price of -1 is no gift";
}

TEST_F(Views, TheSkillDotNeedsOneSkillThatCanRise) {
    const auto hero = data.Unit()[HERO];
    hero->SetGrade(10);
    EXPECT_FALSE(Util::CheckSkillEnabledAlarm(HERO));
    // This much karma pays for any skill here, so from now on only grades, level limits and seals
    // can keep the dot away. Hero 1002 has none even so.
    Hold(ASSET::KARMA, BigInteger("1" + std::string(40, '0')));
    EXPECT_TRUE(Util::CheckSkillEnabledAlarm(HERO));
    EXPECT_FALSE(Util::CheckSkillEnabledAlarm(1002));

    // All but the transcendence skill stand where the grade or the table holds them.
    const auto raise = [&](const Skill& skill) {
        if (skill.level() >= 0 && !skill.isTrans)
            hero->SkillUp(skill.seqNo, skill.startGrade() < 0 ? 61 : 10 - skill.startGrade(), skill.skillType);
    };
    for (const auto& row : Table::GenData().Active[HERO]) raise(Skill(row, 0));
    for (const auto& row : Table::GenData().Passive[HERO]) raise(Skill(row));
    raise(Skill(Table::GenData().Standby[HERO], 0));
    // Only the transcendence skill can still rise, and it asks for red seals. A pile of blue ones
    // must not light the dot.
    Hold(ASSET::BLUE_TRANSSEAL, 9999);
    EXPECT_FALSE(Util::CheckSkillEnabledAlarm(HERO));
    Hold(ASSET::RED_TRANSSEAL, 9999);
    EXPECT_TRUE(Util::CheckSkillEnabledAlarm(HERO));
}

TEST_F(Views, AWeaponLevelIsPaidAtTheServerAndThenShown) {
    Prepare([](Player& player) {
        player.Weapon(SWORD)->_c = 4;
        player.SetBalance(ASSET::STONE, 60);
    });
    const auto sword = data.Weapon()[SWORD];
    int followed = 0;
    // The weapon views are cleared between sending and answering, as if the screen had been
    // closed. The caller still holds the sword, and the answer must reach the record all the same.
    // The return value tells only whether a request was sent, not whether it succeeded.
    const auto levelUp = [&](bool isPetWeapon) {
        const bool sent = sword->levelUp(
            SWORD, [&] { ++followed; }, isPetWeapon);
        data.WeaponClear();
        Settle();
        return sent;
    };
    // The sword is no pet weapon, so nothing is sent.
    EXPECT_FALSE(levelUp(true));
    // The request goes out and returns true, but after the refusal the follow-up is not called,
    // and followed stays 0.
    server.mischief.Plan("_weapon_level_up", Practice::Trick::Refuse("no"));
    EXPECT_TRUE(levelUp(false));
    EXPECT_EQ(followed, 0);

    // Two rises bring the sword to level 3, use up all 4 copies and take 56 of the 60 stones. The
    // next attempt is not sent, as no copies are left.
    EXPECT_TRUE(levelUp(false) && levelUp(false));
    EXPECT_FALSE(levelUp(false));
    EXPECT_EQ(std::tuple(followed, sword->Base()->Level(), sword->Base()->Count(), Balance(ASSET::STONE)),
              std::tuple(2, 3, 0, "4"));
    EXPECT_EQ(FetchAccount()->weaponInven[SWORD]->Level(), 3);
}

TEST_F(Views, WeaponStatesAndDots) {
    using enum WeaponEnhanceState;
    constexpr int PET_PART = 8990023;
    Own(SWORD, 9, 8);
    Own(1002, Reader().ArmsLvUp[2].LvCap(0), 999);
    Own(HOLY, 1, 0);
    Own(PET_PART, 1, 999);
    Hold(ASSET::STONE, 149);
    // Each row gives weapon, copies needed, price and expected state. With 149 stones held, a
    // price of 149 passes and 150 does not. The last row lacks stones at a price of 1, so STONE is
    // not what a pet part is paid with.
    const std::tuple<int, int, int, WeaponEnhanceState> cases[] = {
        {SWORD, 2, 149, Enable}, {SWORD, 2, 150, LackOfStone},      {SWORD, 1, 0, LackOfWeapon},
        {1002, 2, 0, MaxLevel},  {HOLY, 1, 0, LackOfWeaponAndSale}, {PET_PART, 2, 1, LackOfStone},
    };
    for (const auto& [weapon, count, cost, state] : cases)
        EXPECT_EQ(Util::GetWeaponEnhanceState(weapon, count, 0, 2, cost), state) << weapon << " " << cost;
    // The second function does not stop at the level cap: weapon 1002, MaxLevel above, is Enable
    // here. A weapon that is not owned gives None.
    EXPECT_EQ(Util::GetWeaponEnhanceState2(1002, 2, 0, 2, 0), Enable);
    EXPECT_EQ(Util::GetWeaponEnhanceState2(77, 2, 0, 2, 0), None);

    EXPECT_FALSE(Util::CheckWeaponUpgradableAlarm(HERO));
    // One more stone lights the dot, and the unit's overall dot with it. The helper and the holy
    // weapon remain without one.
    Hold(ASSET::STONE, 150);
    EXPECT_TRUE(Util::CheckWeaponUpgradableAlarm(HERO) && Util::CheckUnitAlarm(HERO));
    EXPECT_FALSE(Util::CheckWeaponUpgradableAlarm(HELPER_IDX) || Util::CheckHolyWeaponUpgradableAlarm(HERO));

    // With 7 copies instead of 8 the sword drops out even though stones abound, which leaves the
    // holy weapon as the only one with a dot.
    Own(SWORD, 9, 7);
    Own(HOLY, 1, 999);
    Hold(ASSET::STONE, 999'999);
    Hold(ASSET::CAVE_STONE, 999'999);
    EXPECT_TRUE(Util::CheckHolyWeaponUpgradableAlarm(HERO));
    EXPECT_FALSE(Util::CheckWeaponUpgradableAlarm(HERO) || Util::CheckWemblissWeaponUpgradableAlarm());
    // The pet part has had copies and stones enough since above; its dot was missing only because
    // no pet was owned.
    user.AddBattlePet(9990);
    EXPECT_TRUE(Util::CheckWemblissWeaponUpgradableAlarm());

    App::StatsList worn, owned;
    Util::SeparateHolyStat(HOLY, worn, owned);
    // Every passive of the weapon must land in exactly one of the two lists, so their sizes add up
    // to the table's count.
    EXPECT_EQ(worn.size() + owned.size(), Table::GenData().ArmsPassive[HOLY].size());
    for (const auto& stat : owned) EXPECT_EQ(stat->EquipPossess(), 2);
    EXPECT_EQ(Util::GetBattlePetSetStatList(Reader().PetArmsSet.ValueAt(0).Index()).size(), 4u);
}

TEST_F(Views, TheNextGradeHasADotWhileKarmaAndSealsAreThere) {
    const int grade = Table::ConstInt("CHAR_OVERGRADE");
    // The hero stands one grade below CHAR_OVERGRADE, so the next step needs seals besides karma.
    // Karma alone gives no dot.
    data.Unit()[HERO]->SetGrade(grade - 1);
    Hold(ASSET::KARMA, Table::Manager::Inst().GetGradeCost(grade));
    EXPECT_FALSE(Util::CheckNextGradeAlarm(HERO));
    Hold(App::Data::SealOf(HERO), 9999);
    EXPECT_TRUE(Util::CheckNextGradeAlarm(HERO));
}

TEST_F(Views, TheTranscendenceDotGoesWhenAllAreAtTheTopOrTodayIsUsed) {
    user.WeaponInven().Clear();
    Own(SWORD, 1, 1, 3);
    Own(1004, 1, 1, 2);
    Own(1006, 1, 1);
    App::UI::TransCount& counts = data.Weapon().transCount;
    // A weapon is counted for every step it has reached: 1004 at step 2 counts under 1 and 2 but
    // not under 3. The sword at step 3 does not show up here, since the first argument is 4.
    EXPECT_EQ(std::tuple(counts.GetCount(4, 1), counts.GetCount(4, 2), counts.GetCount(4, 3)), std::tuple(1, 1, 0));
    EXPECT_FALSE(Util::CheckWeaponTransAlarm());
    // The party level opens transcendence as a whole; below Transcendence_Need_Lv there is no dot
    // even with weapons that could rise.
    user.data->partyLv = Table::ConstInt("Transcendence_Need_Lv");
    EXPECT_TRUE(Util::CheckWeaponTransAlarm());

    // The weapons are brought to step 3 one by one, and the dot may go only with the last of them.
    // A new weapon at step 0 brings it back, and a transcendence dated now removes it again for
    // the day.
    user.WeaponInven()[1004]->_g = 3;
    EXPECT_TRUE(Util::CheckWeaponTransAlarm()) << "holy ones rise, too";
    user.WeaponInven()[1006]->_g = 3;
    EXPECT_FALSE(Util::CheckWeaponTransAlarm());
    Own(1002, 1, 1);
    EXPECT_TRUE(Util::CheckWeaponTransAlarm());
    user.Transcendence()->date = Global::Utils().Secs();
    EXPECT_FALSE(Util::CheckWeaponTransAlarm());
}

TEST_F(Views, BuffPricesClimbALadder) {
    TestTables::UseWorld({{"Shop", R"([{"ID":1,"MaxLevel":7,"PriceInit":100,"PriceInc":50,"MaxPrice":300}])"}});
    const auto view = data.BuffShop()[1];
    // Without a shop record the price is PriceInit. After that each level adds 50: level 1 costs
    // 150 and level 4 costs 300, level 6 would be 400 but is held at MaxPrice, and at MaxLevel 7
    // the price is -1, meaning not for sale.
    EXPECT_EQ(view->GetPrice(), 100);
    user.Shops().Add(1, Make<App::Net::Shop>(1));
    for (const auto& [level, price] : {std::pair{1, 150}, {4, 300}, {6, 300}, {7, -1}}) {
        view->BuffShopItem()->SetLevel(level);
        EXPECT_EQ(view->GetPrice(), price) << level;
    }
}

TEST_F(Views, ARunningEventLowersItsOwnPricesOnly) {
    const auto rows = Reader().Event.Values();
    const auto row = std::ranges::find(rows, static_cast<int>(SHOP_EVENT::GOODS), &TBL::Data::CEvent::TypeID);
    ASSERT_NE(row, rows.end());
    const auto sale = Make<App::Net::EventItem>();
    // The doubled braces are literal ones for Text::Format; only {0} and {1} are replaced, by an
    // end still ahead and by the number of the event's row.
    Json::DecodeInto(Text::Format(R"({{"category":3,"end":{0},"value":{1}}})", START + 999, row->Index()), *sale);
    Global::Events()->Add(1, sale);
    // The reduced price may differ from the full one for the item named by the row's SubTypeID and
    // for no other, so both directions are checked over the whole shop.
    for (const auto& [id, view] : data.BuffShop())
        EXPECT_EQ(view->GetPrice(false) < view->GetPrice(true), id == row->SubTypeID()) << id;
    // Prices must also work with no event list at all. Ten tickets then cost 20 to 90 in steps of
    // 10, which is 440, and twice 100, together 640.
    Global::Events() = nullptr;
    EXPECT_EQ(data.Dungeon().multibuyTicketCost(), 640);
}

TEST_F(Views, TwoQuickTapsBuyTheSpeedOnceAndTheBattleFollows) {
    Prepare([](Player& player) { player.SetBalance(ASSET::DIAMOND, 15); });
    App::UI::BuffShopMap& shop = data.BuffShop();
    server.mischief.Plan("_shop_buy_goods", Practice::Trick::Refuse("no"));
    // The second tap comes while the first is still under way and is turned down at once, which is
    // why false stands before true in the bought round. The third round sends nothing, as 5
    // diamonds remain, so only two requests arrive.
    for (int round = 0; round < 3; ++round) {  // refused, bought, too poor
        shop.BuyGoodsByAsset(12, Outcome());
        shop.BuyGoodsByAsset(12, Outcome());
        Settle();
    }
    EXPECT_THAT(outcomes, ElementsAre(false, false, false, true, false, false)) << "each tap hears what became of it";
    EXPECT_EQ(server.journal.Arrived("_shop_buy_goods").size(), 2u);
    EXPECT_EQ(Balance(ASSET::DIAMOND), "5");
    // The purchase has to reach the running battle and the stored speed level as well as the
    // shop's own countdown of one hour. Time under 11 stays 0, because the speed came from item
    // 12.
    EXPECT_EQ(Global::Manager::Battle().Now()->TimeScale(), 3);
    EXPECT_EQ(App::Unit::SpeedLevel::Inst().GetSpeed(), 3);
    EXPECT_NEAR(data.GameSpeed().GetTime(0), 3600, 2);
    EXPECT_EQ(data.GameSpeed().GetTime(11), 0);
}

TEST_F(Views, GoldAndReturnTicketsFromTheShopReachTheWallet) {
    constexpr int GOLD_ITEM = 14, TICKET_ITEM = 18;
    Prepare([](Player& player) { player.SetBalance(ASSET::DIAMOND, 100); });
    const BigInteger gold = user.Assets()[ASSET::GOLD]->Value(), tickets = user.Assets()[ASSET::REBORN_TICKET]->Value();
    const BigInteger stageGold(Global::Manager::Battle().Now()->StageGainGolds().ToNet());
    // A stage without gold would make the expected gain of 450 times zero pass without proving
    // anything.
    ASSERT_GT(stageGold, 0);
    for (const int item : {GOLD_ITEM, TICKET_ITEM}) {
        data.BuffShop().BuyGoodsByAsset(item, Outcome());
        Settle();
    }
    EXPECT_THAT(outcomes, ElementsAre(true, true));
    EXPECT_EQ(Balance(ASSET::GOLD), (gold + stageGold * 450).ToNet());
    EXPECT_GT(user.Assets()[ASSET::REBORN_TICKET]->Value(), tickets);

    // The balances are noted before the reload and compared with those loaded afterwards, which
    // shows that the wallet had not run ahead of the account. The two purchases cost 20 diamonds
    // together.
    const Lines shown{Balance(ASSET::GOLD), Balance(ASSET::REBORN_TICKET), Balance(ASSET::DIAMOND)};
    Reload();
    EXPECT_THAT(shown, ElementsAre(Balance(ASSET::GOLD), Balance(ASSET::REBORN_TICKET), "80"));
}

TEST_F(Views, EachShopItemAsksForTheVideoOfItsZone) {
    // Records the zone and answers at once that the video was skipped, so no purchase follows and
    // each outcome is false.
    struct Provider : Platform::AdsBase {
        void Request(ADS_ZONE zone) override {
            zones.push_back(zone);
            Answer(ADS_RESULT::SKIPPED);
        }
        std::vector<ADS_ZONE> zones;
    };
    const Ref<Node> node = Node::Create("GameManager");
    const auto provider = node->Add<Provider>();
    // The provider must carry this name and be the only one in the list, so that each request for
    // a video ends up here.
    provider->Name = Platform::Ads::PROVIDER;
    Global::Platform().Ads = node->Add<Platform::Ads>();
    Global::Platform().Ads->adsList = {provider};

    for (const int item : {11, 13, 12}) data.BuffShop().BuyGoodByAD(item, Outcome());
    using enum ADS_ZONE;
    EXPECT_THAT(provider->zones, ElementsAre(BUFFSHOP_2X, BUFFSHOP_GOLD, BUFFSHOP_LEVELUP));
    EXPECT_THAT(outcomes, ElementsAre(false, false, false));
}

TEST_F(Views, AMythicWeaponReplacesOneSkillOfItsWearer) {
    const int standby = 100161, skill = Reader().Standby[standby].SkillID();
    // Written with doubled braces for Text::Format, the row says that weapon 5 on hero 1001 turns
    // the standby's skill into 77.
    TestTables::UseWorld({{"MythArmsSkill", Text::Format(R"([{{"Index": 1, "CharID": 1001, "ArmsID": 5,
                                                             "ActiveIDBefore": {0}, "ActiveIDAfter": 77}}])",
                                                         skill)}});
    using namespace MythicWeaponUtil;
    EXPECT_EQ(GetMythicSkill(HERO, skill, 5).ActiveIDAfter(), 77);
    // With the last argument true, the number is taken as that of a standby row, and the skill is
    // found through it.
    EXPECT_TRUE(GetMythicSkill(HERO, standby, 5, true));
    // Weapon, hero and skill must all match. The replacing skill 77 is not itself replaced again,
    // though IsMythicSkill knows only it and not the one before.
    EXPECT_FALSE(GetMythicSkill(HERO, skill, 6) || GetMythicSkill(1002, skill, 5) || GetMythicSkill(HERO, 77, 5));
    EXPECT_TRUE(IsMythicSkill(77) && !IsMythicSkill(skill));
}

TEST_F(Views, AVideoBuysOnlyWhenItWasWatched) {
    Global::Platform().Ads = Node::Create("GameManager")->Add<Platform::Ads>();
    VRELManager::shared()->setup([](bool, const std::string&) {});
    Loop::Run(1);
    // The plan decides how the next video ends. The number of outcomes is noted before the tap,
    // and the loop steps until a new one arrives; the 5 s after that let the rest play out.
    const auto watch = [&](const char* outcome) {
        outside.Plan("Ads.show", outcome);
        const size_t before = outcomes.size();
        data.BuffShop().BuyGoodByAD(11, Outcome());
        EXPECT_TRUE(StepUntil([&] { return outcomes.size() > before; }));
        Loop::Run(5);
    };
    watch("early");
    EXPECT_THAT(panels.calls,
                testing::IsSupersetOf({"Show CONNECTING_PANEL", "End CONNECTING_PANEL", "Show SHORT_TIME_PANEL"}));
    watch("watch");
    EXPECT_THAT(outcomes, ElementsAre(false, true));
    // One request for two videos: the one broken off early asked for no purchase. Item 11 then
    // gives speed 2.
    EXPECT_EQ(server.journal.Arrived("_shop_buy_goods").size(), 1u);
    EXPECT_EQ(data.GameSpeed().GetSpeed(), 2);
}

TEST_F(Views, APeriodPackageGivesSpeedUnlessAFasterOneWasBought) {
    App::UI::GameSpeed& speed = data.GameSpeed();
    // The package runs out 5 s from now, which the times below and the closing run of 6 s depend
    // on.
    const auto buyPackage = [&](int product) {
        const auto purchase = Make<App::Net::IAP>(product);
        purchase->_s = 3;
        purchase->_d = LocalTime::FromSeconds(Global::Utils().Secs() + 5);
        user.IAPHistory().Add(product, purchase);
    };
    // Product 562 has no effect on the speed, so the package is recognised by its product number
    // and not by its mere presence.
    buyPackage(562);
    EXPECT_EQ(std::tuple(speed.GetSpeed(), speed.IsPeriodSpd()), std::tuple(1, false));
    buyPackage(67);
    // Both sources are active here, and the faster one from the shop wins. Once the shop buff is
    // reset, the package's speed 2 takes over with what is left of its 5 s.
    user.ShopBuff().Set(SHOP_BUFF::TIME_SCALE_UP, 3);
    EXPECT_EQ(speed.GetSpeed(), 3);
    EXPECT_EQ(speed.type, speed.FROM_SHOP);

    user.ResetShopBuff();
    EXPECT_EQ(speed.GetSpeed(), 2);
    EXPECT_TRUE(speed.type == speed.FROM_PACKAGE && speed.diaBonus && speed.IsPeriodSpd());
    EXPECT_EQ(std::tuple(speed.GetTime(0), speed.GetTime(11), speed.GetTime(12)), std::tuple(5, 5, 0));
    Loop::Run(6);
    EXPECT_EQ(speed.GetTime(0), 0);
    EXPECT_EQ(speed.speed, 1);
}

TEST_F(Views, TicketPricesAndTheTeam) {
    user.DungeonTicket()->_b = user.PvPTicket()->_b = 3;
    EXPECT_EQ(data.Dungeon().ticketCost(), 50);
    // Ten tickets are priced one after another from the fourth on: 50 to 90 make 350, and five at
    // the top price of 100 bring it to 850.
    EXPECT_EQ(data.Dungeon().multibuyTicketCost(), 50 + 60 + 70 + 80 + 90 + 5 * 100);
    App::UI::PvP& pvp = data.PvP();
    EXPECT_EQ(std::pair(pvp.ticketCost(), pvp.multibuyTicketCost()), std::pair(50, 850));
    // Moving the record back by a day makes the count of 3 stale, so the price starts again at 20.
    user.PvPTicket()->_g -= LocalTime::secondsPerDay;
    EXPECT_EQ(pvp.ticketCost(), 20);

    user.SetPvPTeam({1});
    pvp.ClearTeam();
    // Member 1 cannot be taken out here and is still in the saved list. With it the team is full
    // at five, so adding 2 to 5 works and 6 is refused.
    EXPECT_FALSE(pvp.RemoveTeam(1));
    for (int member = 2; member <= 6; ++member) EXPECT_EQ(pvp.AddTeam(member), member <= 5);
    EXPECT_TRUE(pvp.RemoveTeam(3));
    EXPECT_THAT(pvp.SaveTeam(), ElementsAre(1, 2, 4, 5));
    // SaveTeam returns the edited list, but the user's own record still holds the old team.
    EXPECT_THAT(user.PvP()->team, ElementsAre(1));
}

TEST_F(Views, ADungeonsRoutesAndTheirPaidRedraw) {
    App::UI::Dungeon& view = data.Dungeon();
    view.SetDungeon(1, 1);
    EXPECT_EQ(std::tuple(view.MaxStage, view.GetIdxToStageId(123), view.GetIdxToStageId(213)), std::tuple(4, 3, 1));
    EXPECT_THAT(view.RouteStartIdx.Values(), ElementsAre(112, 122, 132));

    int changes = 0;
    const auto reset = [&] {
        view.RewardReset([&] { ++changes; });
        Settle();
    };
    reset();  // no route is open
    Prepare([](Player& player) {
        // A redraw costs 30, so 59 pays for one and is a single diamond short of the second.
        player.SetBalance(ASSET::DIAMOND, 59);
        player.account->dungeons.Add(1, Make<App::Net::Dungeon>(1));
        player.account->dungeons[1]->SetReward(2, 2001);
        player.account->dungeons[1]->_t = 1;
    });
    user.CurrentDungeon = 1;
    reset();
    reset();  // too poor
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(Balance(ASSET::DIAMOND), "29");
    // Read from the account and not from the view: route 2 is still the only one with a reward,
    // and the newly drawn weapon is of type 1.
    const auto stored = FetchAccount()->dungeons[1]->RouteReward();
    EXPECT_THAT(stored.Keys(), ElementsAre(2));
    EXPECT_EQ(Reader().Arms[stored[2]].Type(), 1);
}

TEST_F(Views, StartStageBonusesAndTheKarmaCoupon) {
    EXPECT_EQ(GameStatUtil::StartStageMin(), 30);
    BecomeVeteran();
    App::Net::Stats& keeper = user.GameStats->chars.At(1012)->stats;
    // Fractions are dropped: 30 and 2.5 give a lowest start stage of 32.
    keeper[STATS::START_STAGE_MIN] = 2.5f;
    keeper[STATS::START_STAGE_MAX] = 7;
    EXPECT_EQ(std::pair(GameStatUtil::StartStageMin(), GameStatUtil::StartStageMax()), std::pair(32, 67));
    // A reduction that is greater by 6 lowers the cost only by 5, from 8 to 3, so near the lower
    // end this is no plain subtraction.
    for (const auto& [reduction, food] : {std::pair{2.9f, 8}, {8.9f, 3}}) {
        keeper[STATS::FOOD_COST_REDUCTION] = reduction;
        EXPECT_EQ(GameStatUtil::CalculateStartStageFoodCost(), food);
    }

    // Without coupons karma passes through unchanged; with some left it is multiplied by ten, and
    // the text must name the 4 that remain.
    EXPECT_EQ(BuffUtil::KarmaX10::GetAppliedKarma(7), 7);
    const auto coupons = Make<App::Net::Asset>();
    coupons->value = "4";
    BuffUtil::KarmaX10::ResetRemainCount(coupons);
    EXPECT_EQ(BuffUtil::KarmaX10::GetAppliedKarma(7), 70);
    EXPECT_THAT(BuffUtil::KarmaX10::LocalizedTextOnApply(), testing::HasSubstr("4"));
}

TEST_F(Views, WhatTheDeviceKeepsCountsAsAbsentWhenUnreadable) {
    data.SaveDonationNotifyDate();
    UILocalSaveUtil::SetUserUseRecordAssetStartStage(true);
    EXPECT_EQ(data.GetDonationNotifyDate(), Global::Utils().ToLocalTime());
    EXPECT_TRUE(UILocalSaveUtil::GetUserUseRecordAssetStartStage());

    // The date is stored per user, with the uid as part of the key. A text that cannot be read as
    // a date yields yesterday by the device's clock, and "maybe" counts as false; neither throws.
    Prefs::SetString("Donation_Notify" + user.Uid(), "1. 1. 2027 오후");
    Prefs::SetString("USER_USE_RECORD_DRAGON_FOOD", "maybe");
    EXPECT_EQ(data.GetDonationNotifyDate(), LocalTime::DeviceNow().Date().AddDays(-1));
    EXPECT_FALSE(UILocalSaveUtil::GetUserUseRecordAssetStartStage());
}

}  // namespace

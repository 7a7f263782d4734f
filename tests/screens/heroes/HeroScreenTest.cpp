/*
 * Walks through the hero screen and checks that what it shows belongs to the unit chosen, and that
 * its numbers are those of the battle. In the first fixture Prepare builds the account and drops
 * the cached views, Open shows the screen on a page, and Click lets the loop run on so that the
 * result can be read at once. The second fixture plays real stages, compares the labels with what
 * the battle mode computes, and looks at the weapon in the fighter's hand. Where a change has to
 * reach the server, Settle comes before the server's side is read.
 */
#include <gmock/gmock.h>

#include "core/enums/CHAR_INFO_PANEL_TYPE.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Pictures.h"
#include "engine/journey/NodePath.h"
#include "engine/motion/figure/Figure.h"
#include "engine/widgets/ScrollView.h"
#include "model/units/BattlePet.h"
#include "model/user/User.h"
#include "screens/heroes/CharConditionGroup.h"
#include "screens/heroes/GameInfoPanel.h"
#include "screens/heroes/HeroStats.h"
#include "screens/heroes/StatLine.h"
#include "screens/party/CharacterListItem.h"
#include "screens/party/CharacterThumbnailItem.h"
#include "screens/weapons/list/WeaponItem.h"
#include "screens/weapons/list/WeaponList.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tests/support/KnownRows.h"
#include "tests/support/StageTest.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

namespace {

using namespace App::Enum;
using enum UI_PANEL;
using Page = CHAR_INFO_PANEL_TYPE;

constexpr int STRANGER = 1005;
constexpr int TREASURE = 2001001;

// The hero screen over an empty field, with two heroes, the helper and two of the three battle pets.
class HeroScreen : public ServerTest {
protected:
    void Prepare(std::function<void(Practice::Player&)> edit = [](auto&) {}) {
        Arrange([&](Practice::Player& player) {
            player.Grant(REWARD_TYPE::CHARACTER, 1, FRIEND);
            for (const int pet : {PET, PET_2}) player.Grant(REWARD_TYPE::CHARACTER, 1, pet);
            for (const int weapon : {HOLY, TREASURE, HAT, OTHER_HAT}) player.Grant(REWARD_TYPE::WEAPON, 1, weapon);
            edit(player);
        });
        user.Init(account);
        // Units and weapons are kept as views apart from the user. Both have to go, since some
        // tests arrange a new account in each round.
        Global::UI::Data().UnitClear();
        Global::UI::Data().WeaponClear();
        server.journal.Clear();
    }
    void Open(Page page) {
        panels.CloseAllSubPanel();
        panels.ShowPanel(GameInfoPanel::Opening{page});
        Loop::Run(0.8);
    }
    // Runs on after the click, so that what it opens can be read in the next line.
    static void Click(const std::string& path) {
        NodePath(path).Single()->Send("OnClick");
        Loop::Run(0.3);
    }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    static std::string Read(const std::string& path) { return NodePath(path).Single()->Get<Label>()->GetText(); }

    App::Data::User& user = Global::Data::User();
    App::UI::Panel& panels = Global::UI::Panel();
};

TEST_F(HeroScreen, EachTabOfEachUnitShowsItsOwnAndNothingOfTheLast) {
    // Sums up the screen in one string, "title: pages | purses | tabs". Whatever shows among the
    // names asked for is added, so a page left over from the tab before makes the string differ,
    // and a failure prints what was there.
    const auto told = [&] {
        std::string all;
        for (const char* title : {"LBCharName", "labelWeaponName", "labelHolyEmptyChar", "labelTreasureEmptyChar"})
            if (Shows(title)) all += Read(title);
        all += ":";
        for (const char* page :
             {"skillList", "weaponList", "statusInfoList", "costumList", "petWeaponList", "petStatsinfoList"})
            if (Shows(std::string("GameInfoPanel/") + page)) all += std::string(" ") + page;
        all += " |";
        for (const Ref<Node>& purse : NodePath("GameInfoPanel/mainPanel/grid").Single()->ChildrenView())
            if (purse->IsActive()) all += " " + Text::Replace(Text::Replace(purse->Name(), "Grp", ""), "Cost", "");
        all += " |";
        // tab + 3 skips the letters "Tab", and "!" stands for a dot: TabWeapon with its dot reads
        // "Weapon!".
        for (const char* tab : {"TabSkill", "TabWeapon", "TabHoly", "TabStatus", "TabCostume", "TabParts", "TabPowers"})
            if (Shows(tab)) all += std::string(" ") + (tab + 3) + (Shows(std::string(tab) + "/Dot") ? "!" : "");
        return all;
    };
    // {0} is the unit's name, {1} that of its plain weapon, {2} of its holy one.
    enum Kind { OWNED, STRANGER, GRIBBLE, PET_AT_HOME, PET_AWAY };
    // Inside this test STRANGER is a kind of unit and hides the hero id of the same name. A string
    // that begins with a colon means that none of the four titles is on show.
    const struct {
        Kind kind;
        const char *tab, *told;
    } PAGES[] = {
        {OWNED, "TabSkill", "{0}: skillList | Karma redTrans blueTrans Dia | Skill Weapon! Holy! Status Costume"},
        {OWNED, "TabWeapon", "{1}: weaponList | Stone pureKarma dust PvpCoin Dia | Skill Weapon! Holy! Status Costume"},
        {OWNED, "TabHoly", "{2}: weaponList | Stone RaidCoin Dia | Skill Weapon! Holy! Status Costume"},
        {OWNED, "TabStatus", "{0}: statusInfoList | Karma Dia | Skill Weapon! Holy! Status Costume"},
        {OWNED, "TabCostume", "{0}: costumList | Dia | Skill Weapon! Holy! Status Costume"},
        {STRANGER, "TabSkill", "{0}: skillList | Karma redTrans blueTrans Dia | Skill Status Costume"},
        {STRANGER, "TabStatus", "{0}: statusInfoList | Karma Dia | Skill Status Costume"},
        {STRANGER, "TabCostume", "{0}: costumList | Dia | Skill Status Costume"},
        {GRIBBLE, "TabSkill", "{0}: skillList | Karma Dia | Skill! Weapon! Status Costume"},
        {GRIBBLE, "TabWeapon", "Odd Sock: weaponList | Stone medal PvpCoin Dia | Skill! Weapon! Status Costume"},
        {GRIBBLE, "TabStatus", "{0}: statusInfoList | Karma Dia | Skill! Weapon! Status Costume"},
        {GRIBBLE, "TabCostume", "{0}: costumList | Dia | Skill! Weapon! Status Costume"},
        {PET_AT_HOME, "TabPowers", "{0}: petStatsinfoList | Dia | Parts! Powers"},
        {PET_AT_HOME, "TabParts", ": petWeaponList | PvpCoin cavePiece caveStone Dia | Parts! Powers"},
        {PET_AWAY, "TabParts", "{0}: petStatsinfoList | Dia | Parts Powers"},  // it is locked
        {PET_AWAY, "TabPowers", "{0}: petStatsinfoList | Dia | Parts Powers"},
    };
    const auto& tables = Table::Reader();
    // The pets share one face in the strip, that of PET, and are told apart by a second click: PET
    // + 1 is under TabPet2. Heroes and the helper have a face each and need only the first.
    const auto visit = [&](int unit, const auto& page) {
        const bool isPet = unit >= PET;
        Click("charterSelecterGrp/" + std::to_string(isPet ? PET : unit));
        if (isPet) Click("TabPet" + std::to_string(unit - PET + 1));
        Click(page.tab);
        // Weapon ids follow from the unit's: 1003 gives 3000, so the plain weapon is 3001 and the
        // holy one 3006. Where Arms has no such row the name is empty, and Find asks before the
        // row is read.
        const int weapons = 1000 * (unit - 1000);
        const auto name = [&](int weapon) { return tables.Arms.Find(weapon) ? tables.Arms[weapon].Name() : ""; };
        EXPECT_EQ(told(), Text::Format(page.told, Global::UI::Data().Unit()[unit]->Desc().Name, name(weapons + 1),
                                       name(weapons + 6)))
            << unit << " " << page.tab;
        const std::vector<Ref<Node>> chosen = NodePath("charterSelecterGrp/selectedGroup").Shown();
        // Guards chosen[0] below. It leaves only visit and not the test, so the walk goes on with
        // the next page.
        ASSERT_EQ(chosen.size(), 1u);
        EXPECT_EQ(chosen[0]->GetAbove<CharacterListItem>()->idx, isPet ? PET : unit) << "one face is for all pets";
        // No weapon of another type may hang in the list, such as one left from the unit before.
        for (const auto& item : NodePath("GameInfoPanel").Single()->GetAllBelow<WeaponItem>(Node::SHOWN_ONLY))
            EXPECT_EQ(tables.Arms[item->WeaponIndex()].Type(), WeaponList::UnitTypeOf(unit)) << unit << " " << page.tab;
    };

    std::vector<int> units{HELPER_IDX};
    for (const auto [id, row] : tables.Character) units.push_back(id);
    // First some, then all are at home, and the way back goes through all of it in turn.
    for (const bool all : {false, true}) {
        // In the first round the heroes whose ids divide by 4, such as 1004, are strangers, and of
        // the pets only PET_3 is away. In the second all are at home.
        const auto isAtHome = [=](int unit) { return all || (unit >= PET ? unit != PET_3 : unit % 4 != 0); };
        Prepare([&](Practice::Player& player) {
            // Plenty of goods here and nine of each weapon below, as the table expects the same
            // dots for each hero at home. The weapons granted are numbers 1 and 6, those whose
            // names visit looks up.
            for (const ASSET asset : {ASSET::KARMA, ASSET::STONE, ASSET::CAVE_STONE}) player.SetBalance(asset, 100'000);
            player.Grant(REWARD_TYPE::WEAPON, 9, TREASURE);
            for (const int unit : units) {
                if (unit == HELPER_IDX || !isAtHome(unit)) continue;
                player.Grant(REWARD_TYPE::CHARACTER, 1, unit);
                if (unit >= PET) continue;
                for (const int weapon : {1, 6}) player.Grant(REWARD_TYPE::WEAPON, 9, 1000 * (unit - 1000) + weapon);
            }
        });
        // One opening for the whole round: the units follow each other on the same screen, where
        // leftovers have a chance to show.
        Open(Page::CHAR);
        for (const int unit : units) {
            const Kind kind = unit == HELPER_IDX ? GRIBBLE
                              : unit >= PET      ? (isAtHome(unit) ? PET_AT_HOME : PET_AWAY)
                                                 : (isAtHome(unit) ? OWNED : STRANGER);
            for (const auto& page : PAGES)
                if (page.kind == kind) visit(unit, page);
        }
        // The second round starts with the unit at which the first one ended and goes back to the
        // helper.
        std::ranges::reverse(units);
    }
}

TEST_F(HeroScreen, EachOpeningFollowsItsButton) {
    Prepare();
    // Opens a page and names what came of it, the unit first and then the page: "1001 WEAPON".
    const auto opened = [&](Page page) {
        Open(page);
        const auto screen = panels.GetActiveBasePanel(GAME_INFO_PANEL);
        return std::to_string(screen.As<CharacterStripScreen>()->NowIdx()) + " " +
               EnumName(screen.As<App::UI::IGameInfoPanel>()->CurrentPanelType());
    };
    EXPECT_EQ(opened(Page::PET), "9990 BATTLE_PET_WEAPON");
    EXPECT_EQ(opened(Page::WEAPON), "1001 WEAPON");
    // The stranger is kept for the next CHAR, but WEAPON goes to 1001, who has weapons. That
    // choice outlasts the visit to the pets, so the last CHAR shows 1001 again.
    Click("charterSelecterGrp/1005");
    EXPECT_EQ(opened(Page::CHAR), "1005 CHAR");
    EXPECT_EQ(opened(Page::WEAPON), "1001 WEAPON") << "a stranger has none";
    EXPECT_EQ(opened(Page::PET), "9990 BATTLE_PET_WEAPON");
    EXPECT_EQ(opened(Page::CHAR), "1001 CHAR");

    // With PET not owned its parts are locked, and the same button leads to its stats instead.
    Prepare([](Practice::Player& player) { player.account->battlepets.Remove(PET); });
    EXPECT_EQ(opened(Page::PET), "9990 BATTLE_PET_STAT");
}

TEST_F(HeroScreen, ThePartyButtonSaysWhatItDoes) {
    // In turn: one of two leaves, the last one cannot, a free seat is taken, a party of five is
    // full, and for the helper and a pet the click changes nothing.
    const struct {
        std::vector<int> party;
        int unit;
        const char* word;
        std::vector<int> after;
    } CASES[] = {
        {{HERO, FRIEND}, FRIEND, "In the party", {HERO}},
        {{HERO}, HERO, "In the party", {HERO}},  // the last one stays
        {{HERO}, FRIEND, "Join the party", {HERO, FRIEND}},
        {{HERO, 1003, 1004, 1005, 1006}, FRIEND, "Party is full", {HERO, 1003, 1004, 1005, 1006}},
        {{HERO}, HELPER_IDX, "Always with you", {HERO}},
        {{HERO}, PET, "Always with you", {HERO}},
    };
    for (const auto& [party, unit, word, after] : CASES) {
        Prepare([&](Practice::Player& player) {
            // Grants only who is missing, since Prepare has already given FRIEND.
            for (const int hero : party)
                if (!player.account->characters.Contains(hero)) player.Grant(REWARD_TYPE::CHARACTER, 1, hero);
            player.account->slots = party;
        });
        Open(Page::CHAR);
        Click("charterSelecterGrp/" + std::to_string(unit));
        if (unit == PET) Click("TabPowers");
        EXPECT_EQ(Read("LBPartyInfo"), word);
        Click("GOPartyBtnGrp");
        EXPECT_EQ(user.Slots(), after) << unit;
    }
}

TEST_F(HeroScreen, AnEquippedWeaponTakesMarkCardAndStatsAlongWithOneRequest) {
    // 1005 is a weapon here, one of hero 1001's own, and not the stranger with the same number.
    Prepare([](Practice::Player& player) { player.Grant(REWARD_TYPE::WEAPON, 1, 1005); });
    Open(Page::CHAR);
    const std::string attack = Read("LBAtkInfo");
    Click("TabWeapon");
    Click("weaponWrap/1005");
    Click("weaponWrap/1005/buttonEquip");
    EXPECT_TRUE(Shows("weaponWrap/1005/goEquipGrp") && !Shows("weaponWrap/1001/goEquipGrp"));
    EXPECT_TRUE(Shows("weaponInfo/equipedGroup") && !Shows("goActiveEffect"));
    Settle();
    EXPECT_EQ(server.journal.Arrived("_pc_equip_weapon").size(), 1u);
    Click("TabSkill");
    EXPECT_NE(Read("LBAtkInfo"), attack);

    Click("TabWeapon");
    // 2001 belongs to hero 1002. Equipping it while 1001 is on show must not change the weapon in
    // view.
    panels.EquipWeapon(2001);  // somebody else's
    EXPECT_EQ(Read("labelWeaponName"), "Lamplighter");
}

TEST_F(HeroScreen, APartLeavesThePetThatWoreIt) {
    const auto worn = [&](int pet) { return user.BattlePetInven()[pet]->weapons.GetOr(1); };
    // The two pets trade: PET_2 gives up the hat and gets what PET had on, be it the plain 99001
    // or the other hat. That is why before and after are equal in both rows.
    const struct {
        int before, after;  // on the head of the pet that takes the hat; on that of the other one afterwards
    } CASES[] = {{99001, 99001}, {OTHER_HAT, OTHER_HAT}};
    for (const auto& [before, after] : CASES) {
        Prepare([&](Practice::Player& player) {
            player.account->battlepets[PET]->weapons.Add(1, before);
            player.account->battlepets[PET_2]->weapons.Add(1, HAT);
        });
        Open(Page::PET);
        // The card is found by the weapon it shows, so its place in the list does not matter.
        for (const auto& item : NodePath("petWeaponList").Single()->GetAllBelow<WeaponItem>(Node::SHOWN_ONLY))
            if (item->WeaponIndex() == HAT) item->SelectItem(item->GetNode());
        Click("buttonChange");
        EXPECT_EQ(worn(PET), HAT);
        EXPECT_EQ(worn(PET_2), after);
        Settle();
        // Reads the same two heads at the server, to see that it has traded as the game did.
        server.Edit([&](Practice::Player& player) {
            EXPECT_EQ(player.account->battlepets[PET]->weapons[1], HAT);
            EXPECT_EQ(player.account->battlepets[PET_2]->weapons[1], after);
        });
    }
}

// The shop lies over the screen, and the last part of an outfit comes out of a box.
TEST_F(HeroScreen, AnOutfitMadeWholeByABoxIsForThePetOnShow) {
    Prepare([](Practice::Player& player) {
        // Together with HAT from Prepare this makes three of the four parts. HAT + 3 is still
        // missing, so the button must not show yet.
        for (const int part : {1, 2}) player.Grant(REWARD_TYPE::WEAPON, 1, HAT + part);
    });
    Open(Page::PET);
    Click("TabPet2");
    EXPECT_FALSE(Shows("setAllEquipBtn"));
    // What a box would bring is given to both sides by hand: to the server, which has to know the
    // part when it is put on, and to the game, whose screen is then told to look again.
    server.Edit([](Practice::Player& player) { player.Grant(REWARD_TYPE::WEAPON, 1, HAT + 3); });
    user.AddWeaponInven(HAT + 3, 1);
    panels.ForceRefrashWeapon();
    const auto list = NodePath("petWeaponList").Single()->GetBelow<ScrollView>();
    // To the end of the list and back again, after which the button must still mean PET_2, the pet
    // on show, and not PET.
    for (const float amount : {1, 0}) {
        list->SetAmount(amount);
        Loop::Run(0.1);
    }
    Click("setAllEquipBtn");
    Settle();
    const auto stored = FetchAccount()->battlepets;
    EXPECT_EQ(stored[PET_2]->weapons[4], HAT + 3);
    EXPECT_EQ(stored[PET]->weapons.GetOr(4), 99004);
}

// A screen around a face.
struct Host : Component, ThumbnailHost {
    void OnClickCharListItem(int idx) override { told.push_back(idx); }
    std::vector<int> told;
};

TEST_F(HeroScreen, TheFaceOfAStrangerTellsOnlyItsScreenAndWhenHeJoins) {
    Prepare();
    // Init gives the face no host, so it has to find one above it in the tree; hence it is made
    // below this node.
    const Ref<Host> host = panels.UIRoot()->Add<Host>();
    const auto face = Instantiate("UI/Kit2/HeroThumb", host->GetNode())->Get<CharacterThumbnailItem>();
    std::vector<int> chosen;
    for (const int unit : {HERO, STRANGER, HELPER_IDX}) {
        // The host hears of all three clicks, the callback only of the two units that the player
        // has.
        face->Init(unit, [&](int idx) { chosen.push_back(idx); });
        face->GetNode()->Send("OnClick");
    }
    EXPECT_THAT(host->told, testing::ElementsAre(HERO, STRANGER, HELPER_IDX));
    EXPECT_THAT(chosen, testing::ElementsAre(HERO, HELPER_IDX));

    const auto terms = Instantiate("UI/Kit2/HeroMeets", host->GetNode())->Get<CharConditionGroup>();
    terms->SetData(1003);
    EXPECT_EQ(Read("labelCondition"), "Joins from stage 6");

    const auto prize = Instantiate("UI/Weapon/WeaponItem", host->GetNode())->Get<WeaponItem>();
    // Rounded to three places, with no zeros at the end: 12.3456 becomes 12.346, and 100 stays
    // 100.
    for (const auto& [rate, text] : {std::pair(0.5f, "0.5%"), {12.3456f, "12.346%"}, {100.0f, "100%"}}) {
        prize->SetBoxOpenInfo(1005, true, rate);
        EXPECT_EQ(Read("labelmainRate"), text);
    }
}

// With a stage that takes a tenth of the critical chance and half of the speed.
class HeroNumbers : public StageTest {};

TEST_F(HeroNumbers, AreThoseThatTheBattleCounts) {
    // Has to stand before Start. Only stage 2 has the cuts, so a screen that left them out would
    // pass on stage 1 and fail on stage 2.
    tables["StageData_1"] =
        "[{Stage: 1, LevelID: 1, MapID: 1}, {Stage: 2, LevelID: 2, MapID: 1, DecCRIT: 0.1, DecATTDELAY: 0.5}]";
    for (const int stage : {1, 2}) {
        Start(stage, 2, [](Practice::Player& player) {
            player.Grant(REWARD_TYPE::WEAPON, 1, HOLY);
            player.Hero(HERO)->level.SetValue(70);
            player.Hero(HERO)->grade.SetValue(12);
        });
        panels.ShowPanel(GameInfoPanel::Opening{Page::STAT});
        ASSERT_TRUE(Reaches(STAGE_STATE::BATTLE));
        Loop::Run(1);

        // Kept by name, as the place of a line does not matter. A line that is missing reads as an
        // empty text below and so fails the comparison.
        std::map<std::string, std::string> lines;
        for (const auto& line : NodePath("statusInfoList").Single()->GetAllBelow<StatLine>(Node::SHOWN_ONLY))
            lines[line->LBStatName->GetText()] = line->LBStatValue->GetText();
        // The battle's numbers go through the same formatting as the screen's, so that texts are
        // compared and rounding makes no difference.
        const auto text = [](STATS stat, const BigInteger& value) { return HeroStats::Text(HERO, stat, value); };
        const App::Data::PC& hero = *Hero();
        const std::string here = " on stage " + std::to_string(stage);
        EXPECT_EQ(NodePath("LBAtkInfo").Single()->Get<Label>()->GetText(), text(STATS::ATK, mode->ATK(hero, nullptr)));
        EXPECT_EQ(NodePath("LBHpInfo").Single()->Get<Label>()->GetText(), text(STATS::HP, mode->MaxHP(hero, nullptr)));
        EXPECT_EQ(lines["Critical chance" + here], text(STATS::CRIT, mode->CRIT(hero, nullptr, 0)));
        EXPECT_EQ(lines["Attack delay" + here], text(STATS::ATTDELAY, mode->ATTDELAY(hero, nullptr, 0)));
        panels.CloseAllSubPanel();
    }
}

// Her body comes back from the pool with the last stage's weapon in its hand.
TEST_F(HeroNumbers, TheNextStageShowsTheNewWeaponAndFightsWithIt) {
    Start(1, 1, [](Practice::Player& player) { player.Grant(REWARD_TYPE::WEAPON, 1, 1004); });
    const auto fighter = [this] {
        const auto unit = mode->GetUnit(HERO);
        return std::pair(unit->Viewer()->GetBelow<Figure>()->SlotPicture("weapon"), mode->ATK(*unit->Data(), nullptr));
    };
    const auto pictureOf = [](int weapon) {
        return Pictures::FindInAtlas("Weapon/PC1001", Table::Reader().Arms[weapon].Sprite());
    };
    ASSERT_TRUE(Reaches(STAGE_STATE::BATTLE));
    const auto [before, attack] = fighter();
    EXPECT_EQ(before, pictureOf(1001));
    // Changed in the middle of a battle, but looked at only on the next stage, when the body has
    // been taken out anew.
    Hero()->SetWeapon(1004);
    Win();
    ASSERT_TRUE(Reaches(STAGE_STATE::BATTLE));
    EXPECT_EQ(fighter().first, pictureOf(1004));
    // The picture could change while the battle still counted with the old weapon, so the attack
    // is compared too.
    EXPECT_GT(fighter().second, attack);
}

}  // namespace

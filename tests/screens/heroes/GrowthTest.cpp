/*
 * Takes heroes and pets through what makes them stronger: grades and their return, skills,
 * outfits, places for pets, and the choice of a party. Prepare arranges an account at the server,
 * loads it into the game and empties the journal, and has to come before a panel or list is made.
 * A test then clicks, calls Settle so that the requests are answered, and compares three things as
 * needed: what the labels say, what the user's data hold, and what the server has stored or been
 * asked.
 */
#include <gmock/gmock.h>

#include "core/enums/HELPER.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "model/units/BattlePet.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "screens/heroes/growth/GradeUpPanel.h"
#include "screens/heroes/growth/ReturnKarmaPanel.h"
#include "screens/heroes/growth/SkillItem.h"
#include "screens/heroes/growth/SkillList.h"
#include "screens/heroes/pets/PetList.h"
#include "screens/heroes/pets/PetWeaponsItem.h"
#include "screens/party/PartyListPanel.h"
#include "tests/support/KnownRows.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"

namespace {

using namespace App::Enum;
using enum UI_PANEL;
using testing::ElementsAre;
using Lines = std::vector<std::string>;

constexpr int PUPIL = 1003;

// A player with three heroes of whom one travels, and the game's own templates.
class Growth : public ServerTest {
protected:
    void Prepare(std::function<void(Practice::Player&)> edit) {
        Arrange([&](Practice::Player& player) {
            for (const int hero : {PUPIL, 1006}) player.Grant(REWARD_TYPE::CHARACTER, 1, hero);
            player.account->slots = {1001};
            player.account->partyLv = 5;
            for (const ASSET asset : {ASSET::RED_TRANSSEAL, ASSET::BLUE_TRANSSEAL}) player.SetBalance(asset, 1000);
            player.SetBalance(ASSET::KARMA, "1000000000");
            player.SetBalance(ASSET::DIAMOND, 2000);
            // Runs last, so that a test can overrule the balances set above.
            edit(player);
        });
        user.Init(account);
        // A test may call Prepare twice, and views built from the account before must not outlive
        // it.
        Global::UI::Data().UnitClear();
        server.journal.Clear();
    }
    void Open(UI_PANEL id, Args arguments = {}) {
        panels.CloseAllSubPanel();
        panels.ShowPanel(id, std::move(arguments));
        Loop::Run(0.6);
    }
    template <class Opening>
    void Open(Opening opening) {
        // The panel's id comes from the type of the opening, so the two cannot disagree. Two
        // arguments lead to the overload above, not back into this one.
        Open(Opening::PANEL, {std::move(opening)});
    }
    static void Click(const std::string& path) { NodePath(path).Single()->Send("OnClick"); }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    static std::string Read(const std::string& path) { return NodePath(path).Single()->Get<Label>()->GetText(); }
    // At the server.
    std::string Stored(ASSET asset) {
        std::string amount;
        // Reads the server's own record, where Balance reads the game's copy; equal texts show
        // that both have counted the same.
        server.Edit([&](Practice::Player& player) { amount = player.Balance(asset).ToNet(); });
        return amount;
    }
    std::string Balance(ASSET asset) { return user.Assets()[asset]->Value().ToNet(); }

    App::Data::User& user = Global::Data::User();
    App::UI::Panel& panels = Global::UI::Panel();
};

TEST_F(Growth, AReturnShowsWhatTheServerPaysAndIsPaidForOnce) {
    Prepare([](Practice::Player& player) {
        const auto hero = player.Hero(PUPIL);
        hero->grade.SetValue(33);
        Practice::Player::OpenSkills(*hero);
        // The braces copy the two maps but not the skills they refer to, so the levels change in
        // the hero himself.
        for (const auto& skills : {hero->active, hero->passive})
            for (const auto& [idx, skill] : skills) skill->level = 7;
        // From nothing, so that the balance afterwards is exactly the sum paid and can be compared
        // with what the panel promised.
        player.SetBalance(ASSET::KARMA, 0);
        player.SetBalance(ASSET::BLUE_TRANSSEAL, 0);
    });
    Open(ReturnKarmaPanel::Opening{PUPIL});
    const std::string karma = Read("labelExp"), seals = Read("labelSealExp");
    Click("buttonReset");
    Click("buttonReset");
    Settle();
    Loop::Run(1);

    EXPECT_EQ(user.Assets()[ASSET::KARMA]->Value().ToDisplay(false), karma);
    EXPECT_EQ(Balance(ASSET::BLUE_TRANSSEAL), seals);
    EXPECT_EQ(user.FindPC(PUPIL)->Grade(), 0);
    EXPECT_EQ(server.journal.Arrived("_karma_init").size(), 1u);
    EXPECT_FALSE(panels.IsOpen(RETURN_KARMA_PANEL));

    Open(ReturnKarmaPanel::Opening{1001});
    EXPECT_FALSE(Shows("buttonReset")) << "who travels keeps his grades";
}

TEST_F(Growth, EachSkillCardSaysWhatItsNextLevelTakes) {
    constexpr int MYTHIC = 1007;
    Prepare([](Practice::Player& player) {
        const auto hero = player.Hero(1001);
        hero->grade.SetValue(10);
        Practice::Player::OpenSkills(*hero);
        hero->passive[100151]->level = 60;  // the last one
        hero->active[5]->level = 11;        // as far as the grade goes
        player.Grant(REWARD_TYPE::WEAPON, 1, MYTHIC);
        player.Weapon(MYTHIC)->_l = 4;
        hero->weapon = MYTHIC;
        // Enough for Fire Wheel but not for Encore; and with no red seals, Heart of the Flame is
        // short of those.
        player.SetBalance(ASSET::KARMA, 160);
        player.SetBalance(ASSET::RED_TRANSSEAL, 0);
    });
    // One card takes all the skills in turn, so a part left over from the one before would turn up
    // in the next line.
    const auto card = Instantiate("UI/Character/SkillCard", panels.UIRoot())->Get<SkillItem>();
    Lines told;
    auto skills = App::UI::Skill::Of(1001);
    for (const auto& skill : App::UI::Skill::Of(PUPIL)) skills.push_back(skill);
    for (const auto& skill : skills) {
        card->Init(skill);
        // A line is the name, then the parts that show, then the text of the labels that show,
        // each closed with a dot. A level and a hint give "The Whole Wick: Lv. 11. Can grow from
        // grade 11."
        std::string all = Read("labelSkillName") + ":";
        for (const char* part : {"goWeaponDetail", "grpMaster", "grpActiveState", "grpActiveStateOver"})
            if (Shows(part)) all += std::string(" ") + part;
        for (const char* label : {"labelActive", "labelPassive", "labelStand", "labelNeedState", "labelNeedStateOver",
                                  "labelLackLv", "labelLackLvOver"})
            if (Shows(label)) all += " " + Read(label) + ".";
        told.push_back(all);
    }
    EXPECT_EQ(told.at(0), "Mythic: Boot First: goWeaponDetail Lv. 4.");
    EXPECT_THAT(
        told, testing::IsSupersetOf(
                  {"The Whole Wick: Lv. 11. Can grow from grade 11.", "Not Nervous: grpMaster Lv. 60.",
                   "Fire Wheel: grpActiveState Not yet.", "Encore: The Whole Wick: Not yet. Need more karma.",
                   "Heart of the Flame: Not yet. Need more seals.", "Skipping Shot: Not open yet. Opens at grade 1."}));
}

TEST_F(Growth, GradesRiseThroughTheSealsToTheHighestAndARefusalIsNoEnd) {
    Prepare([](Practice::Player& player) { player.Hero(PUPIL)->grade.SetValue(28); });
    Open(GradeUpPanel::Opening{PUPIL});
    EXPECT_FALSE(Shows("buttonUpgrade_Over"));
    server.mischief.Plan("_pc_grade_up", Practice::Trick::Refuse("__not_enough_item_count"));
    Click("buttonUpgrade");
    Settle();
    EXPECT_EQ(user.FindPC(PUPIL)->Grade(), 28);
    panels.End(POPUP_PANEL);

    // From 28 to 29 with the plain button, then to 30 with the other. The extra click comes while
    // the light still shows and must not count, or four clicks would lead to 32. The run of 4 lets
    // the light go out before the next round.
    for (const char* button : {"buttonUpgrade", "buttonUpgrade_Over"}) {
        Click(button);
        Settle();
        Click("buttonUpgrade_Over");  // the moment of light still shows
        Settle();
        Loop::Run(4);
    }
    EXPECT_EQ(user.FindPC(PUPIL)->Grade(), 30);
    EXPECT_EQ(Read("labelPrevLevel"), "30");
    EXPECT_EQ(Balance(ASSET::BLUE_TRANSSEAL), Stored(ASSET::BLUE_TRANSSEAL));

    Prepare([](Practice::Player& player) {
        // At the highest grade the two heroes get different buttons, and a click on either must
        // send nothing: the journal, emptied by Prepare, stays empty.
        for (const int idx : {PUPIL, HELPER_IDX}) player.Hero(idx)->grade.SetValue(Table::ConstInt("CHAR_MAX_GRADE"));
    });
    for (const auto& [idx, button] :
         {std::pair(PUPIL, "buttonUpgradeDisabled_Over"), {HELPER_IDX, "buttonUpgradeDisabled"}}) {
        Open(GradeUpPanel::Opening{idx});
        ASSERT_TRUE(Shows(button));
        Click(button);
        Settle();
    }
    EXPECT_TRUE(server.journal.entries.empty());
}

TEST_F(Growth, AnOutfitIsTakenOffWhoeverWearsAPartOfIt) {
    constexpr int OTHER = 9990, PET = 9991, HAT = 8990011;
    Prepare([](Practice::Player& player) {
        for (const int pet : {OTHER, PET}) player.Grant(REWARD_TYPE::CHARACTER, 1, pet);
        for (int part = 0; part < 4; ++part) player.Grant(REWARD_TYPE::WEAPON, 1, HAT + part);
    });
    const auto row = Instantiate("UI/Pet/BattlePetWeaponSetListItem", panels.UIRoot())->Get<PetWeaponsItem>();
    const auto set = Table::Reader().PetArmsSet[1];
    // The hat starts on the other pet. This is settled and cleared from the journal, so that the
    // list below holds only what the row asks for.
    user.BattlePets()[OTHER]->SetWeapon(HAT);
    Settle();
    server.journal.Clear();

    // The sum is 9992, which Prepare has not granted: there is to be no button, not even a
    // disabled one.
    row->Init(1001 + 8991, set);  // a pet that the player has not met
    EXPECT_FALSE(Shows("setAllEquipBtn") || Shows("disableButton") || Shows("setOnSprite"));
    row->Init(PET, set);
    Click("setAllEquipBtn");
    EXPECT_TRUE(Shows("setOnSprite"));
    Settle();

    // The hat first leaves 9990, which gets the plain piece 99001 instead, and only then do the
    // four parts go to 9991: five requests, in this order.
    Lines asked;
    for (const auto& entry : server.journal.Answered("_battle_pet_equip_weapon"))
        asked.push_back(*entry.Field("idx") + " " + *entry.Field("weapon") + " " + entry.result);
    EXPECT_THAT(asked, ElementsAre("9990 99001 success", "9991 8990011 success", "9991 8990012 success",
                                   "9991 8990013 success", "9991 8990014 success"));
    const auto stored = FetchAccount()->battlepets;
    EXPECT_EQ(stored[OTHER]->weapons.GetOr(1), 99001);
    EXPECT_EQ(stored[PET]->weapons.GetOr(1), HAT);
    EXPECT_EQ(user.BattlePets()[PET]->fullWeaponSetIdx, 1);
}

TEST_F(Growth, PlacesForPetsAreOpenedOneAfterTheOther) {
    Prepare([](Practice::Player& player) {
        player.Hero(PUPIL)->petSlotUnlockCount = 1;
        for (const int id : {1, 2}) {
            const auto pet = Make<App::Net::Pet>();
            pet->petId = id;
            pet->idx = 8001;
            pet->level.SetValue(1);
            pet->grade.SetValue(2);
            pet->preferredDealer = PUPIL;
            player.account->pets.Add(id, pet);
        }
    });
    const auto list = Instantiate("UI/Pet/PetList", panels.UIRoot())->Get<PetList>();
    // Counts the nodes of each look. At first two places are empty, one is locked and three wait
    // behind it. The double click opens one, for 200 of the 2000 diamonds; then three are empty,
    // one is locked again, now for 400, and two wait.
    const auto places = [] {
        Lines shown;
        for (const char* look : {"existState", "emptyState", "lockState", "reserveState"})
            shown.push_back(std::to_string(NodePath(look).Shown().size()));
        return Text::Join(shown, " ") + ", next for " + Read("labelCost");
    };
    list->Init(PUPIL);
    EXPECT_EQ(places(), "2 2 1 3, next for 200");
    Click("buttonUnlock");
    Click("buttonUnlock");
    Settle();
    EXPECT_EQ(places(), "2 3 1 2, next for 400");
    EXPECT_EQ(Balance(ASSET::DIAMOND), "1800");

    Click("grid/*[2]/buttonEquip");
    Settle();
    EXPECT_TRUE(Shows("grid/*[1]/equipGroup") && Shows("grid/*[2]/unequipGroup"));
    EXPECT_TRUE(FetchAccount()->pets[2]->equip);
}

TEST_F(Growth, APartyIsChosenWithinItsTerms) {
    Prepare([](auto&) {});
    // Taken by value, as the callback is set on the copy. If nothing is confirmed, the result
    // stays empty.
    const auto choose = [this](PartyListPanel::UIData terms, const Lines& taps) {
        std::vector<int> chosen;
        terms.onConfirm = [&](const std::vector<int>& party) { chosen = party; };
        Open(terms);
        for (const std::string& place : taps) NodePath("charListGrid/*[" + place + "]").Single()->Send("OnClick");
        Click("buttonConfirm");
        Loop::Run(1);
        return chosen;
    };
    const std::vector<int> all = Global::UI::Data().SortedCharInven();
    // With nobody given and nobody tapped, the first who is not banned is proposed.
    EXPECT_EQ(choose({{.banned = {all[0]}, .size = 1}}, {}), std::vector{all[1]});
    // Place 1 is 1001, alone in the party and so not to be removed; 3 adds 1003; 6 finds both
    // seats taken. In the next choice 3 comes first, so 1001 can leave, and 15 adds nobody.
    EXPECT_EQ(choose({{.members = {1001}, .size = 2}}, {"1", "3", "6"}), (std::vector{1001, PUPIL}))
        << "the last one stays";
    EXPECT_EQ(choose({{.members = {1001}, .size = 2, .showsHelper = true}}, {"3", "1", "15"}), std::vector{PUPIL});
}

}  // namespace

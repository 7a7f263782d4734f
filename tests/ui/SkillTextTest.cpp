/*
 * Compares the texts built for active, passive and standby skills with stored cases, then scans
 * the texts of the whole game for gaps. The fixture arranges an account with the heroes needed,
 * and for a case the test sets the hero's stats, ownership and tables before it asks for the text.
 * The user object is shared by all cases of a run, so what one case changes must be undone or
 * overwritten for the next.
 */
#include <gtest/gtest.h>

#include "tables/rows/CActive.h"
#include "tests/support/Cases.h"
#include "tests/support/UserTest.h"
#include "ui/helpers/MythicWeaponUtil.h"
#include "ui/helpers/SkillText.h"

namespace {

// A player with every hero whose texts are asked for.
class SkillTexts : public UserTest {
protected:
    SkillTexts() {
        Arrange([](Practice::Player& player) {
            for (const int hero : {1002, 1003, 1004, 1008}) player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, hero);
        });
        // The user is reset and initialised last, once the heroes are granted and the Character
        // table is in place.
        Cases::UseTables({"Character"});
        user.Reset();
        user.Init(account);
    }

    // A passive skill ignores replaced_by, a standby skill receives it as an argument, and any
    // other kind is taken as active, where a positive replaced_by is looked up instead of the
    // skill itself.
    static std::string TextOf(const Cases::Case& c) {
        const int id = c.Int("skill"), mythic = c.Int("replaced_by"), level = c.Int("level");
        const auto& tables = Table::Reader();
        if (c["kind"] == "passive") return SkillText::OfPassive(tables.Passive[id], level);
        if (c["kind"] == "standby") return SkillText::OfStandby(tables.Standby[id], level, mythic);
        return SkillText::OfActive(tables.Active[mythic > 0 ? mythic : id], level);
    }
};

TEST_F(SkillTexts, SayWhatTheSkillDoesAtItsLevel) {
    App::Net::CharacterMap& heroes = user.CharacterInven();
    for (const Cases::Case& c : Cases::Read("skill-texts.tsv")) {
        SCOPED_TRACE(c["case"]);
        // Dropping the last two digits of a skill's number gives its hero: 100204 / 100 is 1002.
        const int hero = c.Int("skill") / 100;
        App::Net::Stats stats;
        Json::DecodeInto(c["stats"], stats);
        user.GameStats->chars[hero] = Make<App::Game::GameStatsResult::Character>();
        user.GameStats->chars[hero]->stats = stats;
        // The record is kept aside because a case with owned 0 takes the hero away; it is put back
        // after the check, or later cases would find the hero missing.
        const auto record = heroes.GetOr(hero);
        if (c.Int("owned") == 0) heroes.Remove(hero);

        Cases::UseTables({"Active", "Buff", "CONST", "Passive", "Projectile", "SkillMove", "Standby"}, c["tables"]);
        EXPECT_EQ(TextOf(c), c["text"]);
        if (record) heroes.Add(hero, record);
    }
}

// A placeholder that is not defined for the skill's type would read 0.
TEST_F(SkillTexts, OfTheGameHaveAllTheirNumbers) {
    TestTables::UseWorld();
    const auto check = [](int id, const std::string& text) {
        // An opening brace left in the text means that a placeholder was not filled.
        EXPECT_EQ(text.find('{'), text.npos) << id << ": " << text;
        // Whole words are compared, so "10%" passes although it contains "0%".
        for (const std::string& word : Text::Words(text))
            EXPECT_FALSE(word == "0%" || word == "+0%") << id << ": " << text;
    };
    for (const auto [id, row] : Table::Reader().Active) check(id, SkillText::OfActive(row, 1));
    for (const auto [id, row] : Table::Reader().Passive) check(id, SkillText::OfPassive(row, 1));
    for (const auto [id, row] : Table::Reader().Standby) check(id, SkillText::OfStandby(row, 1));
}

}  // namespace

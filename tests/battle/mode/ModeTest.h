/*
 * Sets up a battle for the mode tests: an open field, a small decoded account and a recording
 * panel manager. A test fills the account if it needs to, then calls Begin, which loads the stage
 * and waits for the battle state. Hero and Enemy then read units from whatever field points to, so
 * a derived fixture can put its own mode there first.
 */
#pragma once

#include "battle/kinds/Helper.h"
#include "battle/kinds/NPC.h"
#include "battle/kinds/PC.h"
#include "battle/kinds/UnitPools.h"
#include "core/json/NJson.h"
#include "model/units/Helper.h"
#include "model/units/NPC.h"
#include "model/user/User.h"
#include "tests/support/ErrorOf.h"
#include "tests/support/FieldTest.h"
#include "tests/support/RecordedPanels.h"

// A field that notes what it is told and lets a test reach what only modes may.
struct OpenField : App::Game::Field {
    using Field::Field;
    using GameMode::BeginDialogue, GameMode::pDialogue, GameMode::pDialogueList, GameMode::isRandomDialogue;
    using GameMode::CheckEnablePC, GameMode::ctrlList, GameMode::gameTTL, GameMode::RemoveUnit, GameMode::Works;

    // The result is noted before the base acts on it, so it is there even if the base changes the
    // field's state.
    void OnBattleEnd(bool pcWin) override {
        results.push_back(pcWin);
        Field::OnBattleEnd(pcWin);
    }
    // The handler replaces the base's reaction; Field's own version is not called.
    void OnUnitDead(App::Unit::GameUnit& unit) override { onUnitDead(unit); }

    std::vector<bool> results;
    Handler<App::Unit::GameUnit&> onUnitDead;
};

// An open field with an account of a few numbers behind it, and a panel manager that records.
class ModeTest : public FieldTest {
protected:
    using GameUnit = App::Unit::GameUnit;
    using STAGE_STATE = App::Enum::STAGE_STATE;
    using UNIT_GROUP = App::Enum::UNIT_GROUP;

    static constexpr int WALKER = 2011, BIG_WALKER = 2013, FLYER = 2041, THROWER = 2051, SUMMON = 10021;

    ModeTest() : field(Open<OpenField>()) { UseAccount(""); }

    // The members are pasted in front of uid, so a non-empty text must end with a comma. Each call
    // replaces the whole account data.
    static void UseAccount(const std::string& members) {
        Global::Data::User().data = NJson::Decode<App::Net::Account>("{" + members + R"("uid": "1"})");
    }

    static void HireHelper() {
        const auto record = Make<App::Net::Helper>();
        record->idx = 3001;
        record->level.SetValue(1);
        record->grade.SetValue(0);
        Global::Data::User().helper = Make<App::Data::Helper>(record);
    }

    // Loads stage 5 and runs until the battle has begun.
    void Begin(std::initializer_list<int> party, std::vector<Field::Monster> monsters, int level = 30) {
        field->party.clear();
        for (const int idx : party) field->party.push_back(Field::NewCharacter(idx, level));
        field->monsters = std::move(monsters);
        field->Load(5);
        // A failed assertion leaves only this method, so the calling test runs on.
        ASSERT_TRUE(RunUntil([&] { return field->State() == STAGE_STATE::BATTLE; }, 1));
    }

    Ref<GameUnit> Hero(int place = 0) const { return field->UnitsOf(UNIT_GROUP::PLAYER).at(place); }
    Ref<GameUnit> Enemy(int place = 0) const { return field->UnitsOf(UNIT_GROUP::ENEMY).at(place); }

    // Declared before field, so the recorder is in use by the time the field is opened.
    RecordedPanels& panels = Core::Panels::Use<RecordedPanels>();
    Ref<OpenField> field;
};

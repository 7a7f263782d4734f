/*
 * Plays real stage modes against the practice server and lets a test win or lose by killing one
 * side. LoadAccount installs the tables, edits the account at the server and only then signs in,
 * so the client starts from the edited state. Play hooks the mode's load event to fill `loads`,
 * which LoadsNext watches.
 */
#include "tests/support/StageTest.h"

StageTest::StageTest() {
    for (const auto [name, row] : Table::Reader().CONST) consts[row.Const()] = row.Value();
    consts["STAGE_BOX_SPAWN_RATIO"] = consts["Rand_Dialogue_Rate"] = 0;
    user.IsViewComic = true;
    StageMode::SaveStillImageView(1);
}

void StageTest::Start(int stage, int best, const Edit& edit) {
    LoadAccount([=](Practice::Player& player) {
        player.account->stage = stage;
        // Start(5, 12) gives stage 5, nowMax 4 and maxLv 12; with the default `best`, maxLv is 5.
        // The test's edit runs after this and can override it.
        player.account->nowMax = stage - 1;
        player.account->maxLv = std::max(stage, best);
        if (edit) edit(player);
    });
    Play(Make<App::Game::Scenario>());
}

void StageTest::StartPlanet(int mapId) {
    LoadAccount(OnPlanet(mapId));
    Play(Make<App::Game::Planet>());
}

StageTest::Edit StageTest::OnPlanet(int mapId) {
    return [mapId](Practice::Player& player) {
        const auto planet = player.account->maps.emplace_back(Make<App::Net::Account::Map>());
        Json::DecodeInto(R"({"reborn": {}, "stage": 1, "maxLv": 1, "rage": {}, "slots": [1001]})", *planet);
        planet->mapID = mapId;
        planet->state = App::Enum::MAP_STATE_TYPE::PLAY;
    };
}

void StageTest::LoadAccount(const Edit& edit) {
    UseTables();
    server.Edit(edit);
    user.Init(SignIn());
    server.journal.Clear();
}

void StageTest::Play(Ref<StageMode> next) {
    if (!scene) scene = FieldScene::Create();
    mode = next;
    scene->Play(mode);
    // Added before Load, so that an event raised during the first load is noted too.
    mode->LoadEvent.Add([this](int stage) { loads.push_back(stage); });
    mode->Load(user.Stage(), false);
}

bool StageTest::Reaches(STAGE_STATE state, double seconds) {
    return StepUntil([&] { return mode->State() == state; }, seconds);
}

void StageTest::LoadsNext(double seconds) {
    // The count is taken when the wait begins: stages loaded earlier do not end it.
    EXPECT_TRUE(StepUntil([&, count = loads.size()] { return loads.size() > count; }, seconds)) << "no next stage";
}

void StageTest::Kill(UNIT_GROUP side) {
    EXPECT_TRUE(Reaches(STAGE_STATE::BATTLE));
    // Goes through a list of its own, so that deaths which change the mode's list cannot upset the
    // loop.
    for (const auto& unit : App::Game::UnitList(mode->UnitsOf(side))) unit->ForceDie(false);
}

void StageTest::Win(int stages) {
    for (int i = 0; i < stages; ++i) Kill(UNIT_GROUP::ENEMY), LoadsNext();
}

void StageTest::Lose() {
    Kill(UNIT_GROUP::PLAYER), LoadsNext();
}

StageTest::Lines StageTest::Sent(const char* api, const std::string& field) {
    // Requests still under way would be missing from the journal.
    Settle();
    Lines values;
    for (const auto& entry : server.journal.Answered(api)) values.push_back(entry.Field(field).value_or("none"));
    return values;
}

void StageTest::UseTables() {
    std::string rows;
    for (const auto& [name, value] : consts)
        rows += (rows.empty() ? "[" : ",") + ("{Const:\"" + name + "\",Value:" + Json::Encode(value) + "}");
    // Replaces whatever a test put under "CONST"; constants are to be changed in `consts`, before
    // the account is loaded.
    tables["CONST"] = rows + "]";

    // A copy, so the shared world tables stay as they are for other tests.
    TBL::Version set = TestTables::World();
    for (const auto& [name, json] : tables) TestTables::Replace(set, name, json);
    Table::Manager::Inst().Use(set);
}

#pragma once

#include <gmock/gmock.h>

#include "battle/tools/FieldScene.h"
#include "battle/units/GameUnit.h"
#include "engine/base/Numbers.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "modes/Planet.h"
#include "modes/Scenario.h"
#include "tables/rows/CCONST.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"
#include "ui/panels/UI.h"

// A stage mode on an account of the practice server, without the scene's screens. The road is plain: no boxes, dances,
// dialogues or pictures until a test puts them into the tables, which it does before Start.
class StageTest : public OfflineServerTest {
protected:
    using StageMode = App::Game::StageMode;
    using STAGE_STATE = App::Enum::STAGE_STATE;
    using UNIT_GROUP = App::Enum::UNIT_GROUP;
    using ASSET = App::Enum::ASSET;
    using Edit = std::function<void(Practice::Player&)>;
    using Lines = std::vector<std::string>;

    static constexpr char BEGIN[] = "_scenario_begin", END[] = "_scenario_end";
    static constexpr int HERO = 1001;

    StageTest() {
        for (const auto [name, row] : Table::Reader().CONST) consts[row.Const()] = row.Value();
        consts["STAGE_BOX_SPAWN_RATIO"] = consts["Rand_Dialogue_Rate"] = 0;
        user.IsViewComic = true;
        StageMode::SaveStillImageView(1);
    }

    // The story at a stage; `best` is the best one so far.
    void Start(
        int stage = 1, int best = 0, Edit edit = [](auto&) {}) {
        LoadAccount([=](Practice::Player& player) {
            player.account->stage = stage;
            player.account->nowMax = stage - 1;
            player.account->maxLv = std::max(stage, best);
            edit(player);
        });
        Play(Make<App::Game::Scenario>());
    }

    void StartPlanet(int mapId) {
        LoadAccount(OnPlanet(mapId));
        Play(Make<App::Game::Planet>());
    }
    static Edit OnPlanet(int mapId) {
        return [mapId](Practice::Player& player) {
            const auto planet = player.account->maps.emplace_back(Make<App::Net::Account::Map>());
            Json::DecodeInto(R"({"reborn": {}, "stage": 1, "maxLv": 1, "rage": {}, "slots": [1001]})", *planet);
            planet->mapID = mapId;
            planet->state = App::Enum::MAP_STATE_TYPE::PLAY;
        };
    }

    void LoadAccount(Edit edit) {
        UseTables();
        server.Edit(edit);
        user.Init(SignIn());
        server.journal.Clear();
    }

    void Play(Ref<StageMode> next) {
        if (!scene) scene = FieldScene::Create();
        mode = next;
        scene->Play(mode);
        mode->LoadEvent.Add([this](int stage) { loads.push_back(stage); });
        mode->Load(user.Stage(), false);
    }

    bool Reaches(STAGE_STATE state, double seconds = 30) {
        return StepUntil([&] { return mode->State() == state; }, seconds);
    }
    void LoadsNext(double seconds = 30) {
        EXPECT_TRUE(StepUntil([&, count = loads.size()] { return loads.size() > count; }, seconds)) << "no next stage";
    }
    void Kill(UNIT_GROUP side) {
        EXPECT_TRUE(Reaches(STAGE_STATE::BATTLE));
        for (const auto& unit : App::Game::UnitList(mode->UnitsOf(side))) unit->ForceDie(false);
    }
    // These end in the frame of the next load.
    void Win(int stages = 1) {
        for (int i = 0; i < stages; ++i) Kill(UNIT_GROUP::ENEMY), LoadsNext();
    }
    void Lose() { Kill(UNIT_GROUP::PLAYER), LoadsNext(); }

    // That member of each such request which the server has answered, with whatever result.
    Lines Sent(const char* api, const std::string& field = "stageNo") {
        Settle();
        Lines values;
        for (const auto& entry : server.journal.Answered(api)) values.push_back(entry.Field(field).value_or("none"));
        return values;
    }
    BigInteger Balance(ASSET asset) { return user.Assets()[asset]->Value(); }
    Ref<App::Data::PC> Hero() { return user.PC().At(HERO); }

    std::map<std::string, float> consts;
    std::map<std::string, std::string> tables{{"MapReward", "[]"}, {"MapReward2", "[]"}};  // rows as JSON

    App::UI::Panel& panels = Global::UI::Panel();
    App::Data::User& user = Global::Data::User();
    Ref<FieldScene> scene;
    Ref<StageMode> mode;
    std::vector<int> loads;

private:
    void UseTables() {
        std::string rows;
        for (const auto& [name, value] : consts)
            rows += (rows.empty() ? "[" : ",") + ("{Const:\"" + name + "\",Value:" + Json::Encode(value) + "}");
        tables["CONST"] = rows + "]";

        static const TBL::Version world = Table::ReadBuiltTableSet();
        TBL::Version set = world;
        for (const auto& [name, json] : tables) Table::ReplaceTable(set, name, "{\"Rows\":" + json + "}");
        Table::Manager::Inst().Use(set);
    }
};

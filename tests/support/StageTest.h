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

    StageTest();

    // The story at a stage; `best` is the best one so far.
    void Start(int stage = 1, int best = 0, const Edit& edit = {});
    void StartPlanet(int mapId);
    static Edit OnPlanet(int mapId);
    void LoadAccount(const Edit& edit);
    void Play(Ref<StageMode> next);

    bool Reaches(STAGE_STATE state, double seconds = 30);
    void LoadsNext(double seconds = 30);
    void Kill(UNIT_GROUP side);
    // These end in the frame of the next load.
    void Win(int stages = 1);
    void Lose();

    // That member of each such request which the server has answered, with whatever result.
    Lines Sent(const char* api, const std::string& field = "stageNo");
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
    void UseTables();
};

/*
 * Runs a battle mode in a scene of its own. OnCreate sets up the roots, OnStart builds a field
 * from the described fields, and Play makes a mode the current one and starts Run, which steps it.
 * A mode handed to Play before OnStart takes precedence over the fields.
 */
#include "battle/tools/FieldScene.h"

#include "battle/managers/Battle.h"
#include "battle/tools/BattleLog.h"
#include "core/scene/Scene.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/Camera.h"
#include "model/units/PC.h"
#include "tables/Manager.h"
#include "tables/store/TableSet.h"

using App::Game::Field;

DESCRIBE(FieldScene) {
    FIELD(party);
    FIELD(monsters);
    FIELD(level);
    FIELD(grade);
    FIELD(monsterLevel);
    FIELD(mapID);
    FIELD(printsLog);
}

Ref<FieldScene> FieldScene::Create() {
    return Node::Create("Field")->Add<FieldScene>();
}

void FieldScene::OnCreate() {
    App::Manager::Scene& scene = Global::Manager::Scene();
    if (!Node::FindAnywhere("GameManager")) Node::Create("GameManager");
    // A pool root that is already set is kept; the local root and the one for the UI are made
    // anew.
    if (!scene.GoPool) scene.GoPool = Node::Create("__go_pool");
    scene.GoLocal = Node::Create("__go_local");
    scene.UiPool = Node::Create("__ui_pool");
}

void FieldScene::OnStart() {
    if (mode || party.empty()) return;
    Table::Manager& tables = Table::Manager::Inst();
    if (tables.State() != App::Enum::TABLE_LOAD::END) tables.Use(Table::ReadBuiltTableSet());
    // The log starts before the field is lined up and loaded, so what these steps write is kept.
    BattleLog::Start(printsLog);

    const Ref<Field> field = LineUp();
    Play(field);
    field->Load();
}

Ref<Field> FieldScene::LineUp() const {
    const auto field = Make<Field>();
    field->mapID = mapID;
    for (const std::string& id : Text::Words(party))
        field->party.push_back(Field::NewCharacter(ParseInt(id), level, grade));
    int pos = 0;
    // Places count from 1 in the order of the ids, and an id may be repeated: "7 7 9" fills places
    // 1, 2 and 3.
    for (const std::string& id : Text::Words(monsters)) field->monsters.push_back({ParseInt(id), monsterLevel, ++pos});
    return field;
}

void FieldScene::Play(Ref<App::Game::GameMode> playing) {
    // The old routine must end first, or two of them would step the new mode in each frame.
    StopRoutines();
    if (mode) mode->RemoveAll();
    mode = std::move(playing);
    Global::Manager::Battle().SetMode(mode);
    mode->SetCamera((Camera::Main() ? Camera::Main() : Camera::CreateMain())->GetNode());
    Start(Run());
}

Routine FieldScene::Run() {
    for (;;) {
        co_await Wait::Frame();
        Guard("FieldScene", [&] { mode->Next(Time::Delta()); });
    }
}

void FieldScene::OnDisable() {
    if (mode) mode->RemoveAll();
}

#pragma once

#include "battle/mode/Field.h"
#include "battle/tools/BattleLog.h"
#include "battle/tools/FieldScene.h"
#include "model/units/PC.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TestTables.h"

// The game's tables and a battle scene whose mode steps with every frame. The battle log is on.
//     const auto field = Open();
//     field->party = {Field::NewCharacter(1001, 20)};
//     field->monsters = {{2011}, {2021, 5, 2}};
//     field->Load();
//     ASSERT_TRUE(RunUntil([&] { return field->IsEnd(); }));
class FieldTest : public EngineTest {
protected:
    using Field = App::Game::Field;

    FieldTest() {
        TestTables::UseWorld();
        BattleLog::Start();
    }

    template <class Mode = Field, class... A>
    Ref<Mode> Open(A... arguments) {
        if (!scene) scene = FieldScene::Create();
        const Ref<Mode> mode = Make<Mode>(arguments...);
        scene->Play(mode);
        return mode;
    }

    // False when the condition still does not hold after so many seconds.
    static bool RunUntil(const std::function<bool()>& condition, double seconds = 60) {
        for (double run = 0; !condition(); run += Loop::FRAME_SECONDS) {
            if (run >= seconds) return false;
            Loop::Step();
        }
        return true;
    }

    Ref<FieldScene> scene;
};

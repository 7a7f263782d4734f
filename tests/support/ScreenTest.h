#pragma once

#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "model/user/User.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

// A player before the game's own screens, over a battle that only listens. Paths are those of journeys.
class ScreenTest : public ServerTest {
protected:
    static void Click(const std::string& path) { NodePath(path).Shown().at(0)->Send("OnClick"); }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    static std::string Read(const std::string& path) {
        return NodePath(path).Shown().at(0)->GetBelow<Label>()->GetText();
    }

    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::Data::User& user = Global::Data::User();
    App::UI::Panel& panels = Global::UI::Panel();
};

/*
 * Gives each test a throwaway copy of the game's resources in which most screens are small stubs,
 * and the means to work the panels as a player would. The constructor fills the scratch folder,
 * makes it the resource root, sets up the user and loads the first scene, in that order. Tests
 * then touch points or nodes, let the loop run, and look at node texts or at the notes that their
 * actions leave.
 */
#pragma once

#include <fstream>

#include "engine/content/Resources.h"
#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/Touch.h"
#include "model/user/User.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ScratchFolder.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

// A new player in an empty "Scenario" scene, with the game's common popups and, in place of its screens, probes.
class PanelTest : public ServerTest {
protected:
    using Lines = std::vector<std::string>;
    using enum App::Enum::UI_PANEL;

    using Templates = std::map<std::string, std::string>;  // text by path

    explicit PanelTest(const Templates& more = {}) {
        UseOwnTemplates(more);
        Global::Data::User().Init(account);
        GoTo("Scenario");
    }

    void GoTo(std::string_view scene) {
        panels.LoadScene(scene, false);
        Loop::Step();
    }
    static void TouchAt(Vec2 point) {
        Input::MovePointer(point);
        Input::SetButton(0, true);
        Input::SetButton(0, false);
        Loop::Step();
    }
    // Touches the middle of that node, whatever lies over it.
    static void Tap(const std::string& path) { TouchAt(*Touch::ToScreen(*NodePath(path).Single(), {})); }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    static std::string TextOf(const std::string& path) { return NodePath(path).Single()->Get<Label>()->GetText(); }
    // Long enough for any opening or closing.
    static void Rest() { Loop::Run(0.6); }
    // The action holds this fixture by pointer, so it must not run after the test ends. Each run
    // adds a line, which is how a test notices an action that ran twice.
    Action Note(std::string what) {
        return [this, what] { notes.push_back(what); };
    }

    ScratchFolder content;
    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::UI::Panel& panels = Global::UI::Panel();
    Lines notes;

private:
    void UseOwnTemplates(const Templates& more) {
        namespace fs = std::filesystem;
        const fs::path game = Resources::Root(), own = content.path;
        // Linked, not copied: a write beneath these would land in the game's own folders.
        for (const char* part : {"art", "figures", "sounds"}) fs::create_directory_symlink(game / part, own / part);
        for (const char* part : {"templates/UI/Common", "templates/UI/Kit", "templates/UI/Dungeon", "templates/scenes"})
            fs::create_directories(own / part);
        // Without the recursive option fs::copy takes a folder's own files but not its subfolders,
        // so Common and Kit are listed beside UI.
        for (const char* part : {"look.xml", "settings.json", "names", "templates/UI", "templates/UI/Common",
                                 "templates/UI/Kit", "templates/UI/Dungeon/InfoPopupPanel.xml"})
            fs::copy(game / part, own / part);

        // Replaces a file that is already there, so a stub may take the place of a copied
        // template.
        const auto write = [&](const std::string& path, const std::string& text) {
            fs::create_directories((own / "templates" / path).parent_path());
            std::ofstream(own / "templates" / (path + ".xml")) << text;
        };
        for (const char* scene : {"scenes/Scenario", "scenes/Map"}) write(scene, "<node/>");
        write("UI/MainPanel", R"(<panel><ProbeMain/><node name="Field" touch="yes"/></panel>)");
        write("UI/DgPanel", "<panel><NobodyWroteThis/></panel>");
        write("UI/ShopPanel", R"(<panel depth="40"><ProbeScreen openType="FullScreen"/><node name="Frames"/>
            <node id="mainPanel"><node name="Close" size="80 80"><Button click="ClickCloseBtn"/></node></node></panel>)");
        for (const char* dialog : {"UI/GameInfoPanel", "UI/Common/GameQuitPanel", "UI/Event/EventPanel"})
            write(dialog, R"(<panel depth="60"><ProbeScreen openType="BigPopupNormal"/>
                <include template="UI/Kit/Window" id="mainPanel"/></panel>)");
        // Comes after the stubs, so a test's own text wins where both name the same path.
        for (const auto& [path, text] : more) write(path, text);
        Resources::SetRoot(own);
    }
};

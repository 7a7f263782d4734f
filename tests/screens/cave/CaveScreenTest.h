/*
 * Common ground for the cave tests, which run the whole client against the practice server. SignUp
 * edits the player on the server, goes from the logo to the main panel and fetches the cave data.
 * EnterAt does the same with a run already noted on the server, then loads the cave and waits
 * until the party is ready. Tests call one of the two first, because user.CaveInfo is filled by
 * SignUp and run is set by EnterAt. Afterwards they use Open, Tap, Shows and Read on the screens
 * and Granted on the journal.
 */
#pragma once

#include "battle/managers/Battle.h"
#include "engine/content/Scenes.h"
#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "model/rules/Places.h"
#include "model/user/User.h"
#include "modes/cave/Cave.h"
#include "practice/account/CaveNotes.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

// The caves in the whole client.
class CaveScreenTest : public OfflineServerTest {
protected:
    CaveScreenTest() { stepsConnection = false; }

    using enum App::Enum::UI_PANEL;
    // Ids of cave events: EnterAt writes them into the saved run, and they are also keys of the
    // CaveEvent table.
    static constexpr int COIN = 610, STALL = 712, FIGHT = 2010, EMBER = 405;

    // A player with four heroes, and no run.
    void SignUp(const std::function<void(Practice::Player&)>& change = {}) {
        server.Edit([&](Practice::Player& player) {
            // With 1001, whom a new player already has, these make the four heroes.
            for (const int idx : {1004, 1006, 1007}) player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, idx);
            player.SetBalance(App::Enum::ASSET::DIAMOND, 100);
            // The caller's change comes last, so it can replace the heroes and the balance set
            // here.
            if (change) change(player);
        });
        Scenes::Load("Logo");
        ASSERT_TRUE(StepUntil([] { return Shows("goStart"); }));
        Tap("goStart");
        // An open main panel is not enough: requests may still be under way, so the connection has
        // to be idle too.
        ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(MAIN_PANEL) && ApiTrans::Inst().IsIdle(); }));
        App::Data::Take(*Ask<App::Net::CaveGetData>());
    }

    // A run beyond the place where that event lies: it is met as soon as the party is ready.
    void EnterAt(int event, float distance = 57, const std::function<void(App::Net::CaveData&)>& change = {}) {
        SignUp([&](Practice::Player& player) {
            const auto data = Make<App::Net::CaveData>();
            // Fixed seeds make each run draw the same things.
            data->seed = 5;
            data->seedIndex = data->trackId = 1;
            data->eventId = event;
            data->distance = distance;
            // 0 leaves the third place empty, so the tests also cover a party with a gap.
            for (const int idx : {1001, 1004, 0, 1007}) {
                data->pcList.push_back(Make<App::Net::CaveMember>()->Init());
                data->pcList.back()->idx = idx;
            }
            if (change) change(*data);
            Practice::CaveNotes& notes = player.notes.Page<Practice::CaveNotes>();
            notes.info->data = data;
            // Marks the run as begun, so that loading the cave goes on with it.
            notes.isRunning = true;
        });
        panels.LoadScene("Cave", false);
        ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(CAVE_MAIN_PANEL); }));
        run = Global::Manager::Battle().Now().As<App::Game::Cave>();
        ASSERT_TRUE(StepUntil([&] { return run->State() == App::Enum::STAGE_STATE::BATTLE; }));
        Settle();
        // Forgets the requests made on the way here, so a test finds only its own in the journal.
        server.journal.Clear();
    }

    // An id or an opening.
    void Open(auto screen) {
        panels.ShowPanel(std::move(screen));
        // Gives the panel time to finish opening before anything is tapped.
        Loop::Run(0.6);
    }
    // Clicks the first shown node for the path and fails the test when there is none. The short
    // run afterwards lets the click take effect.
    static void Tap(const std::string& path) {
        const auto shown = NodePath(path).Shown();
        ASSERT_FALSE(shown.empty()) << path;
        shown[0]->Send("OnClick");
        Loop::Run(0.1);
    }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    static std::string Read(const std::string& path) { return NodePath(path).Single()->Get<Label>()->GetText(); }
    // Counts only the answers that succeeded, so a refused request adds nothing.
    size_t Granted(const std::string& api) const {
        return std::ranges::count(server.journal.Answered(api), "success", &Practice::Journal::Entry::result);
    }

    App::Data::User& user = Global::Data::User();
    App::UI::Panel& panels = Global::UI::Panel();
    // Empty until EnterAt has loaded the cave.
    Ref<App::Game::Cave> run;
};

#pragma once

#include "model/user/User.h"
#include "tests/support/ErrorOf.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/RecordedPanels.h"
#include "tests/support/ServerTest.h"

// A signed-in client whose model stands on a new account of the practice server.
class UserTest : public ServerTest {
protected:
    using Lines = std::vector<std::string>;

    UserTest();

    // Fetches the account as the game manager does it, after all requests were answered.
    void Reload();
    // Changes the account at the server and reloads.
    void Prepare(std::function<void(Practice::Player&)> edit);

    std::string Balance(App::Enum::ASSET asset);

    // From now on the model's events are noted for Heard().
    void Listen();
    Lines Heard() { return std::exchange(heard, {}); }

    App::Data::User& user = Global::Data::User();
    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    RecordedPanels& panels = Core::Panels::Use<RecordedPanels>();

private:
    template <class... A>
    void Note(std::string name, Event<A...>& event);

    Lines heard;
};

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

    UserTest() { user.Init(account); }

    // As the game manager does it, after all requests were answered.
    void Reload() {
        Settle();
        account = FetchAccount();
        user.Reset();
        user.Init(account);
    }
    // Changes the account at the server and reloads.
    void Prepare(std::function<void(Practice::Player&)> edit) {
        server.Edit(std::move(edit));
        Reload();
    }

    std::string Balance(App::Enum::ASSET asset) { return user.Assets()[asset]->Value().ToNet(); }

    // From now on the model's events are noted for Heard().
    void Listen() {
        Note("Level", user.LevelUpEvt);
        Note("Grade", user.GradeUpEvt);
        Note("Skill", user.SkillUpEvt);
        Note("Swap", user.WeaponSwapEvt);
        Note("Unit", user.AddUnitEvt);
        Note("Weapon", user.AddWeaponEvt);
        Note("Box", user.AddBoxEvt);
        Note("Claim", user.AddAchiEvt);
        user.AssetEvt.Add([this](App::Enum::ASSET asset, const BigInteger& value) {
            heard.push_back(EnumName(asset) + " " + value.ToNet());
        });
    }
    Lines Heard() { return std::exchange(heard, {}); }

    App::Data::User& user = Global::Data::User();
    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    RecordedPanels& panels = Core::Panels::Use<RecordedPanels>();

private:
    template <class... A>
    void Note(std::string name, Event<A...>& event) {
        event.Add([this, name](A... values) { heard.push_back((name + ... + (" " + std::to_string(values)))); });
    }

    Lines heard;
};

/*
 * Gives the mission tests a prepared account, a way to write its missions, and short helpers to
 * open, click and read screens. Changes go to the server's account first and are then loaded into
 * the client's user data, so both sides agree before a panel opens.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "model/user/User.h"
#include "practice/society/Guilds.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

// A member of a guild with four heroes, whose missions a test writes down.
class MissionScreens : public ServerTest {
protected:
    using Player = Practice::Player;
    using Mission = App::Net::SoloMission;
    using Lines = std::vector<std::string>;
    using UI_PANEL = App::Enum::UI_PANEL;

    MissionScreens() {
        Prepare([](Player& player) {
            // Three are granted here; the fourth, 1001, is already there.
            for (const int hero : {1002, 1003, 1006}) player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, hero);
            Practice::Guilds::In(player).ById(1).Admit(player.Id(), App::Enum::GUILD_MEM_GRD::NORMAL);
            player.account->guild->gid = 1;
        });
    }

    void Prepare(std::function<void(Player&)> edit) {
        Arrange(std::move(edit));
        // The client's data is built anew from the edited account; without this the screens would
        // go on showing the old state.
        user.Init(account);
        Settle();
    }
    // By their JSON, without index and state: the first has the index 1, and all are on offer.
    void Post(const std::vector<std::string>& missions) {
        Prepare([&](Player& player) {
            player.account->soloMissions.clear();
            for (const std::string& json : missions) {
                const auto mission = player.account->soloMissions.emplace_back(Make<Mission>());
                mission->index = std::ssize(player.account->soloMissions);
                // Set before decoding, so the JSON of a mission can still override either value.
                mission->state = mission->worldPointIndex = 1;
                Json::DecodeInto(json, *mission);
            }
        });
    }
    // An id or an opening.
    void Open(auto screen) {
        panels.ShowPanel(std::move(screen));
        Loop::Run(1);
    }
    static void Click(const std::string& path) {
        // With nothing shown, at() throws, so a missing button ends the test here.
        NodePath(path).Shown().at(0)->Send("OnClick");
        Loop::Run(0.1);
    }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    static Lines Read(const std::string& path) {
        Lines texts;
        for (const Ref<Node>& node : NodePath(path).Shown()) texts.push_back(node->GetBelow<Label>()->GetText());
        return texts;
    }

    // These three are initialised before the constructor's body runs, which is why Prepare can
    // already use the user there.
    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::Data::User& user = Global::Data::User();
    App::UI::Panel& panels = Global::UI::Panel();
};

#pragma once

#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "model/user/User.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

// The party's page over a battle that only listens.
class AccountPage : public ServerTest {
protected:
    using Lines = std::vector<std::string>;
    using Player = Practice::Player;

    // On that tab, or on the one that the page chooses.
    void Open(const std::string& tab = {}) {
        user.Init(account);
        panels.CloseAllSubPanel();
        panels.ShowPanel(App::Enum::UI_PANEL::ACCOUNT_INFO_PANEL);
        Loop::Run(1);
        if (!tab.empty()) Click(tab);
    }
    static void Click(const std::string& path) {
        NodePath(path).Shown().at(0)->Send("OnClick");
        Loop::Run(0.1);
    }
    static Lines Read(const std::string& path) {
        Lines texts;
        for (const Ref<Node>& node : NodePath(path).Shown()) texts.push_back(node->GetBelow<Label>()->GetText());
        return texts;
    }
    static void Progress(Player& player, int achievement, int value) {
        const auto progress = Make<App::Net::Achievement>();
        progress->idx = achievement;
        progress->value = value;
        player.account->achieves.Add(achievement, progress);
    }
    // On a planet, with so many returns and that best stage.
    static void Play(Player& player, int planet, int returns, int stage) {
        player.account->maps = {Make<App::Net::Account::Map>()};
        App::Net::Account::Map& map = *player.account->maps[0];
        map.mapID = planet;
        map.state = App::Enum::MAP_STATE_TYPE::PLAY;
        map.reborn = Make<App::Net::Account::Reborn>();
        map.reborn->count = returns;
        map.stage = map.maxLv = stage;
    }

    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::Data::User& user = Global::Data::User();
    App::UI::Panel& panels = Global::UI::Panel();
};

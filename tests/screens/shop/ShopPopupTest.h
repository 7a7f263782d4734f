/*
 * Readies a player, a store and ads for tests that open popups, and gives them short steps to
 * drive the screens. The constructor starts the session and closes the panels that came up
 * meanwhile. After that a test changes the player with Prepare, opens a panel, taps nodes by their
 * path and reads labels back. The steps work on the global user and panels, so what one step
 * leaves open is still there for the next.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/base/Numbers.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/journey/JourneyLine.h"
#include "engine/journey/NodePath.h"
#include "model/user/User.h"
#include "platform/CPlatform.h"
#include "platform/manager/VRELManager.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

// A player before the game's own popups, with a store that has told its prices.
class ShopPopupTest : public ServerTest {
protected:
    using Lines = std::vector<std::string>;
    using ASSET = App::Enum::ASSET;
    using UI_PANEL = App::Enum::UI_PANEL;

    ShopPopupTest() {
        user.Init(account);
        const Ref<Node> host = Node::Create("GameManager");
        Global::Platform().IAP = Platform::IAPBase::CreateForMarket(host);
        Global::Platform().Ads = host->Add<Platform::Ads>();
        // The calls are nested so that sign-in waits for the answer of setup, and the shop for
        // that of sign-in.
        VRELManager::shared()->setup([](bool, const std::string&) {
            VRELManager::shared()->signIn([](bool, const std::string&) { VRELManager::shared()->shopSetup(nullptr); });
        });
        Loop::Run(1);
        panels.CloseAllSubPanel();
    }

    // Init runs again because the constructor has already loaded the user, before the edit was
    // made.
    void Prepare(std::function<void(Practice::Player&)> edit) {
        Arrange(std::move(edit));
        user.Init(account);
    }
    void Open(UI_PANEL id, Args arguments = {}) {
        panels.CloseAllSubPanel();
        panels.ShowPanel(id, std::move(arguments));
        Loop::Run(0.6);
    }
    template <class Opening>
    void Open(Opening opening) {
        Open(Opening::PANEL, {std::move(opening)});
    }
    static void Tap(const std::string& path) { NodePath(path).Single()->Send("OnClick"); }
    static void Rest() {
        Settle();
        Loop::Run(0.6);
    }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    static std::string Read(const std::string& path) { return NodePath(path).Single()->Get<Label>()->GetText(); }
    int Diamonds() { return user.Assets()[ASSET::DIAMOND]->Value().IntValue(); }

    App::Data::User& user = Global::Data::User();
    App::UI::Panel& panels = Global::UI::Panel();
};

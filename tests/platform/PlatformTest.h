#pragma once

#include <gmock/gmock.h>

#include "core/enums/POPUP_STATE.h"
#include "engine/scene/Node.h"
#include "model/user/User.h"
#include "net/operations/Mail.h"
#include "platform/CPlatform.h"
#include "platform/manager/VRELManager.h"
#include "tables/texts/UIText.h"
#include "tests/support/RecordedPanels.h"
#include "tests/support/ServerTest.h"

using App::Enum::UI_PANEL;
using testing::ElementsAre;
using testing::IsEmpty;

// A client with its account, on the title screen; the outside services are not set up yet.
class PlatformTest : public OfflineServerTest {
protected:
    PlatformTest() { Boot(); }

    static Ref<VRELManager> Manager() { return VRELManager::shared(); }
    static RecordedPanels& Panels() { return static_cast<RecordedPanels&>(Core::Panels::Inst()); }
    static bool IsBusy() { return Panels().IsOpen(UI_PANEL::CONNECTING_PANEL); }

    // A listener that notes "yes" or "no" in `heard`.
    auto Hear() {
        return [this](bool success, const std::string&, const auto&...) { heard.push_back(success ? "yes" : "no"); };
    }
    std::vector<std::string> Heard(double seconds = 1) {
        Loop::Run(seconds);
        return std::exchange(heard, {});
    }

    // The message of the open popup, or nothing.
    static std::string Popup() {
        if (!Panels().IsOpen(UI_PANEL::POPUP_PANEL)) return {};
        return LastPopup().text;
    }
    // As the real one, the popup runs its action first and closes some frames later.
    static void PressPopup() {
        LastPopup().action();
        Loop::Run(0.3);
        Panels().End(UI_PANEL::POPUP_PANEL);
        Loop::Run(0.3);
    }

    // What the start-up does with the services.
    void StartServices(int market = 1) {
        Global::Settings().market = market;
        const Ref<Node> host = Node::Create("GameManager");
        Global::Platform().IAP = Platform::IAPBase::CreateForMarket(host);
        Global::Platform().Ads = host->Add<Platform::Ads>();
        Manager()->setup([](bool, const std::string&) {
            Manager()->signIn([](bool, const std::string&) { Manager()->shopSetup(nullptr); });
        });
        Loop::Run(1);
    }

    void Restart(int market = 1) {
        RestartClient();
        Boot();
        StartServices(market);
    }

    // As a shop card does it; the result goes to `heard`.
    void Buy(int product) {
        Panels().Show(UI_PANEL::CONNECTING_PANEL);
        Global::Data::User().Purchase(product, [this](const std::string& result, const auto&, const auto&) {
            heard.push_back(result);
            Panels().End(UI_PANEL::CONNECTING_PANEL);
        });
    }

    // The boxes that the package mails at the server name.
    static std::vector<std::string> Packages() {
        std::vector<std::string> boxes;
        const auto list = Ask<App::Net::InBoxList>();
        for (const auto& mail : list->iList)
            if (mail->category == 17 && !mail->items.empty()) boxes.push_back(mail->body);
        return boxes;
    }

    std::vector<std::string> heard;

private:
    static void Boot() {
        Core::Panels::Use<RecordedPanels>().scene = "AppMain";
        Global::Data::User().Init(SignIn());
    }

    static Core::MessageOpening LastPopup() {
        const auto& shown = Panels().shown;
        return std::find_if(shown.rbegin(), shown.rend(),
                            [](const auto& each) { return each.id == UI_PANEL::POPUP_PANEL; })
            ->args.Get<Core::MessageOpening>(0);
    }
};

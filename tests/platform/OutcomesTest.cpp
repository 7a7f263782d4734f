/*
 * Goes through the outcomes that the practice outside offers for its topics and checks how each
 * one ends for the game. Call turns a topic's name into the real call, and ChooseEach walks over
 * topics and outcomes and compares what came back. Two tests share that walk: one plans the
 * outcome before the call, the other picks it in a dialog afterwards. The remaining tests cover
 * notices, the folder the outside remembers in, and how the manager reacts.
 */
#include "engine/content/Template.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/UIRoot.h"
#include "engine/widgets/Input.h"
#include "platform/GamePlatform.h"
#include "platform/Screens.h"
#include "platform/bridge/VRELVantorPlugin.h"
#include "platform/outside/AdNetwork.h"
#include "platform/outside/GameServices.h"
#include "platform/sdk/AuthV4Helper.h"
#include "platform/sdk/IAPV4.h"
#include "platform/sdk/Promotion.h"
#include "platform/sdk/Social.h"
#include "platform/store/OneStore.h"
#include "tests/platform/PlatformTest.h"
#include "tests/support/ScratchFolder.h"

using namespace vrel;
using Practice::Outcome;
using Practice::Outside;
using Practice::Topic;

namespace {

class StandIns : public PlatformTest {
protected:
    // Makes the call of a topic. What comes back goes to `heard`: of the publisher's services, the code.
    void Call(const std::string& topic) {
        // Takes whatever follows the result, so one listener fits calls with quite different
        // arguments.
        const auto code = [this](const ResultAPI& result, const auto&...) { heard.push_back(EnumName(result.code)); };
        // A view can report OPEN before its end. Passing on only the end leaves the single code
        // that ChooseEach expects.
        const auto view = [=](const ResultAPI& result, PromotionEventType event) {
            if (event != PromotionEventType::OPEN) code(result);
        };
        const auto store = Global::Platform().IAP.As<Platform::OneStore>();
        // Rebuilt on each Call, because the entries refer to the locals above; the chosen one runs
        // before Call returns. IAPV4.purchase takes the number of charges so far as its product,
        // so another one is bought after each charge. Ads.show needs the video that an earlier
        // Ads.load has left.
        const std::map<std::string, std::function<void()>> calls{
            {"AuthV4.setup", [&] { AuthV4::setup(code); }},
            {"AuthV4.checkMaintenance", [&] { AuthV4::checkMaintenance(true, code); }},
            {"AuthV4.showSignIn", [&] { AuthV4::showSignIn(code); }},
            {"AuthV4.getProfile", [&] { AuthV4::getProfile({1}, code); }},
            {"AuthV4.showProfile", [&] { AuthV4::showProfile(1, code); }},
            {"AuthV4.showInquiry", [&] { AuthV4::showInquiry(code); }},
            {"AuthV4.showCafe", [&] { AuthV4::showCafe(code); }},
            {"AuthV4.showTerms", [&] { AuthV4::showTerms(code); }},
            {"AuthV4Helper.signIn", [&] { AuthV4::Helper::signIn(code); }},
            {"AuthV4Helper.connect", [&] { AuthV4::Helper::connect(AuthV4::ProviderType::VREL, code); }},
            {"AuthV4Helper.disconnect", [&] { AuthV4::Helper::disconnect(AuthV4::ProviderType::VREL, code); }},
            {"AuthV4Helper.showConflict", [&] { AuthV4::Helper::showConflict(code); }},
            {"AuthV4Helper.showAchievements", [&] { AuthV4::Helper::showAchievements(code); }},
            {"AuthV4Helper.showLeaderboard", [&] { AuthV4::Helper::showLeaderboard(code); }},
            {"ProviderGoogle.getGooglePlayerId", [&] { ProviderGoogle::getGooglePlayerId(code); }},
            {"IAPV4.marketConnect", [&] { IAPV4::marketConnect(code); }},
            {"IAPV4.getProductInfo", [&] { IAPV4::getProductInfo(code); }},
            {"IAPV4.purchase", [&] { IAPV4::purchase(std::to_string(outside.Charges()), "", code); }},
            {"IAPV4.restore", [&] { IAPV4::restore(code); }},
            {"IAPV4.transactionFinish", [&] { IAPV4::transactionFinish("0", code); }},
            {"Promotion.showPromotion", [&] { Promotion::showPromotion({}, true, view); }},
            {"Promotion.showCustomContents", [&] { Promotion::showCustomContents({}, "terms", view); }},
            {"Promotion.showOfferwall", [&] { Promotion::showOfferwall(view); }},
            {"Promotion.showExit", [&] { Promotion::showExit(view); }},
            {"Promotion.showUAShare", [&] { Promotion::showUAShare("", "", code); }},
            {"Promotion.getBadgeInfo", [&] { Promotion::getBadgeInfo(code); }},
            {"Push.getRemotePush", [&] { Push::getRemotePush(code); }},
            {"Push.setRemotePush", [&] { Push::setRemotePush({}, code); }},
            {"OneStore.requestProductInfo", [&] { store->RequestProductInfo(); }},
            {"OneStore.requestPayment",
             [&] { store->RequestPayment("LF00001", "", std::to_string(outside.Charges())); }},
            {"Ads.load", [&] { (video = Platform::AdNetwork::Inst().CreateRewardedAd("x"))->LoadAd({}); }},
            {"Ads.show", [&] { video->Show(); }},
            {"GameServices.signIn", [&] { Platform::GameServices::Inst().Authenticate(nullptr); }},
            {"GameServices.achievements", [&] { Platform::GameServices::Inst().ShowAchievementsUI(); }},
            {"GameServices.leaderboard", [&] { Platform::GameServices::Inst().ShowLeaderboardUI(); }},
        };
        calls.at(topic)();
    }

    void LoadVideo() {
        // Planned, so that no button is needed even when the outside asks for every outcome.
        outside.Plan("Ads.load", "ok");
        Call("Ads.load");
        Loop::Run(1);
        video->OnUserEarnedReward.Add([this] { heard.push_back("reward"); });
        video->OnAdClosed.Add([this] { heard.push_back("closed"); });
        video->OnAdFailedToShow.Add([this] { heard.push_back("failed"); });
    }

    static void Tap(const std::string& button) {
        Loop::Run(0.4);
        const Ref<Node> dialog = Node::FindAnywhere("Outside");
        // Aims at where the button is drawn. If it has no shown box, value() throws and the test
        // fails here instead of tapping beside it.
        Input::MovePointer(DrawList::ShownBox(*dialog->FindBelow(button)).value().Centre());
        // Press and release get a step each, so that the input sees both changes.
        for (const bool down : {true, false}) {
            Input::SetButton(0, down);
            Loop::Step();
        }
    }

    void ChooseEach(const std::function<void(const Topic&, const Outcome&)>& choose) {
        using Lines = std::vector<std::string>;
        // What a video reports, in order: the reward may come after the closing, and a silent one
        // reports nothing.
        static const std::map<std::string, Lines> VIDEOS{
            {"watch", {"reward", "closed"}}, {"late-reward", {"closed", "reward"}},
            {"early", {"closed"}},           {"fail", {"failed"}},
            {"long", {"reward", "closed"}},  {"silent", {}}};
        for (const Topic& topic : Topic::All()) {
            for (const Outcome& outcome : topic.outcomes) {
                SCOPED_TRACE(topic.name + " " + outcome.name);
                const int charges = outside.Charges();
                // The product check below asks whether this is empty, so what an earlier outcome
                // filled in has to go.
                Platform::IAPBase::Meta().Clear();
                // Has to come before choose, which shows this video.
                if (topic.name == "Ads.show") LoadVideo();
                choose(topic, outcome);
                // One second is enough for an answer. Silence has to outlast PATIENCE before the
                // call is failed, and videos get the same time because some of them run long.
                const Lines got =
                    Heard(outcome.Is("silent") || topic.name == "Ads.show" ? VRELVantorPlugin::PATIENCE + 2 : 1);

                EXPECT_FALSE(Node::FindAnywhere("Outside"));
                // The bool counts as 0 or 1: pay, later and slow charge exactly once, the other
                // outcomes not at all.
                EXPECT_EQ(outside.Charges() - charges, outcome.Is("pay") || outcome.Is("later") || outcome.Is("slow"));
                if (topic.name == "Ads.show") {
                    EXPECT_EQ(got, VIDEOS.at(outcome.name));
                } else if (topic.name == "Ads.load") {
                    EXPECT_EQ(video->IsLoaded(), outcome.Is("ok"));
                } else if (topic.name == "OneStore.requestProductInfo") {
                    EXPECT_EQ(Platform::IAPBase::Meta().IsEmpty(), outcome.Is("error"));
                } else if (topic.name == "GameServices.signIn") {
                    EXPECT_EQ(Platform::GameServices::Inst().User().authenticated, outcome.Is("ok"));
                } else if (!topic.name.starts_with("OneStore") && !topic.name.starts_with("GameServices")) {
                    // These topics bring exactly one code, and for silence it is that of a network
                    // error. The OneStore payment and the two GameServices screens have no
                    // listener here, so only the dialog and the charges are checked for them.
                    EXPECT_THAT(got,
                                ElementsAre(outcome.Is("silent") ? "CommonHTTPNetworkError" : EnumName(outcome.code)));
                }
            }
        }
    }

    // Shared between topics: Ads.load sets it and Ads.show plays it.
    Ref<Platform::RewardedAd> video;
};

TEST_F(StandIns, EveryOutcomeCanBePlanned) {
    StartServices(3);
    ChooseEach([&](const Topic& topic, const Outcome& outcome) {
        // The plan has to be there before the call that uses it up.
        outside.Plan(topic.name, outcome.name);
        Call(topic.name);
    });
    EXPECT_THROW(outside.Plan("IAPV4.purchase", "steal"), GameError);
}

TEST_F(StandIns, EveryOutcomeHasItsButton) {
    StartServices(3);
    outside.asks = Outside::Asks::ALWAYS;
    Instantiate("UI/UIBackground", UIRoot::Create());  // a screen of the game that takes every touch
    ChooseEach([&](const Topic& topic, const Outcome& outcome) {
        // Here the call goes first, since it opens the dialog whose buttons bear the outcomes'
        // names.
        Call(topic.name);
        Tap(outcome.name);
    });
}

TEST_F(StandIns, AVideoPausesTheGameAndItsCloseButtonForfeitsTheReward) {
    outside.asks = Outside::Asks::SCREENS;
    LoadVideo();
    Loop::FocusChanged().Add([this](bool gained) { heard.push_back(gained ? "resume" : "pause"); });
    video->Show();
    Tap("Close");
    // No reward is among them, and the game resumes only after the video has reported its closing.
    EXPECT_THAT(Heard(10), ElementsAre("pause", "closed", "resume"));
}

TEST_F(StandIns, AnUnknownCallIsRefusedAndASlowAnswerIsOvertaken) {
    Manager();
    // The delay is taken when a call is made: the first keeps its 2 seconds although the value is
    // set back at once, so the second answer overtakes it.
    outside.delay = 2;
    IAPV4::showCharge([this](const ResultAPI& result, int) { heard.push_back(EnumName(result.errorCode)); });
    outside.delay = 0;
    Call("AuthV4.setup");
    EXPECT_THAT(Heard(3), ElementsAre("Success", "NOT_SUPPORTED"));
}

TEST_F(StandIns, NoticesFireWhenDueAlsoAfterARestartUnlessCancelled) {
    Manager()->registerLocalPush("cancelled", "", 1);
    // Drops what has been registered so far; the two notices that follow are not touched.
    Manager()->unregisterLocalPushAll();
    Manager()->registerLocalPush("soon", "", 2);
    Manager()->registerLocalPush("tomorrow", "", 86400, Hear());
    EXPECT_THAT(Heard(3), ElementsAre("yes"));
    EXPECT_THAT(outside.shownNotices, ElementsAre("soon"));

    // Read before the restart and then moved on by 90000 seconds, past the 86400 of "tomorrow".
    // "soon" has been shown already and must not appear again.
    const double now = Time::DeviceNow();
    Restart();
    Time::SetDeviceNow(now + 90000);
    Loop::Step();
    EXPECT_THAT(outside.shownNotices, ElementsAre("soon", "tomorrow"));
}

TEST_F(StandIns, TheyRememberInTheirFolder) {
    const ScratchFolder folder;
    Outside first(folder.path);
    first.Attach(&server);
    Manager()->setRemotePush(false, true, nullptr);
    Call("IAPV4.purchase");
    Loop::Run(1);
    engine.reset();

    // Is given nothing but the folder, so the charge and the two consents must have been written
    // there by the first.
    const Outside second(folder.path);
    EXPECT_EQ(second.Charges(), 1);
    EXPECT_TRUE(!second.saved.isAgreeNotice && second.saved.isAgreeNight);
}

TEST_F(StandIns, TheManagerActsOnBadgesExitsSharesAndEngagements) {
    struct Menu : Object, Platform::NoticeBadgeScreen {
        void UpdateNoticeNotifiedInfo(bool isNew) override { marked = isNew; }
        bool marked = false;
    };
    const auto menu = Make<Menu>();
    Panels().screens[UI_PANEL::OPEN_MENU_PANEL] = menu;
    Panels().Show(UI_PANEL::OPEN_MENU_PANEL);
    // The plain outcome goes first, so that the mark can only come from "notice".
    for (const char* outcome : {"ok", "notice"}) {
        outside.Plan("Promotion.getBadgeInfo", outcome);
        Manager()->getBadgeInfo();
        Loop::Run(1);
        EXPECT_EQ(menu->marked, outcome == std::string("notice"));
    }

    outside.Plan("Promotion.showExit", "exit");
    Manager()->showExit(Hear());
    // One listener hears "no" and then "yes"; after that none may be left on the manager's event.
    EXPECT_THAT(Heard(), ElementsAre("no", "yes"));
    EXPECT_TRUE(Manager()->onVRELManagerShowExit.IsEmpty());

    Manager()->showUAShare("a", "b", Hear());
    // Begun before the first share is answered, and both listeners still get their answer.
    Manager()->showUAShare("a", "b", Hear());
    EXPECT_THAT(Heard(), ElementsAre("yes", "yes"));

    for (const char* state : {"START", "END"}) {
        outside.Engage("IAP_PURCHASE", state);
        Loop::Run(1);
        // At START the manager reports that it is not ready for engagements, at END that it is
        // again.
        EXPECT_EQ(outside.CallsOf("Promotion.setEngagementReady").back()["isReady"].Flag(),
                  state == std::string("END"));
    }

    // A sign-out from this screen does not answer the listener; the player gets a popup instead.
    outside.Plan("AuthV4Helper.showAchievements", "sign-out");
    Manager()->showAchievements(Hear());
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(Popup(), Util::UIText("UI_GOOGLEPLAY_LOGOUT"));
}

TEST_F(StandIns, ASecondSignInToTheGameServicesHearsFalse) {
    // The same call twice with no sign-out between them: only the first hears true.
    for (const char* answer : {"yes", "no"}) {
        GamePlatform::Inst()->SignIn([this](bool success) { heard.push_back(success ? "yes" : "no"); });
        EXPECT_THAT(Heard(), ElementsAre(answer));
    }
}

}  // namespace

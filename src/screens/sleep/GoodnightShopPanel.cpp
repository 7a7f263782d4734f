/*
 * Offers to send the party to sleep on one map. SetData shows the sleeping time left and asks
 * WhyNot whether anything stands in the way, on opening and then every second, so the start button
 * follows the state of the game. A start sends the map to the server, and the answer loads the
 * sleeping scene.
 */
#include "screens/sleep/GoodnightShopPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/TweenKinds.h"
#include "model/rules/Runs.h"
#include "model/rules/SleepWatch.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/sleep/GoodnightInfoPanel.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"

DESCRIBE(GoodnightShopPanel) {
    FIELD(labelKarma, labelWhy, buttonInfo, buttonConfirm, buttonClose, goDisableConfirm, goBubble1, goBubble2,
          bubbleTween1, bubbleTween2);
    // Registers the method under the name by which CallRepeating finds it in Init, so both must be
    // renamed together.
    METHOD(SetData);
    CLICK(buttonInfo, OnClickInfoBtn);
    CLICK(buttonConfirm, OnClickGoodNightStart);
    CLICK(buttonClose, ClickCloseBtn);
}

using App::Net::SleepBegin;

void GoodnightShopPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // The id is read back from SleepMap, so that WhyNot, the info window and the request all speak
    // of the same map.
    selectedMapId = App::Game::SleepMap(data.Get<Opening>(0, {}).mapId).mapId;
    SetData();
    CallRepeating("SetData", 1, 1);  // the party goes on behind the window
}

void GoodnightShopPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    // The bubbles appear only after the opening animation, and ClickCloseBtn hides them before the
    // closing begins.
    goBubble1->SetActive(true);
    goBubble2->SetActive(true);
    bubbleTween1->Restart();
    bubbleTween2->Restart();
}

void GoodnightShopPanel::ClickCloseBtn(const Ref<Node>& button) {
    goBubble1->SetActive(false);
    goBubble2->SetActive(false);
    TSBasePanel::ClickCloseBtn(button);
}

void GoodnightShopPanel::SetData() {
    constexpr int SECONDS = 60;
    const int minutesLeft = App::Game::SleepMinutesLeft();
    // The formatter takes seconds, so 90 minutes are passed on as 5400.
    labelKarma->SetText(Util::ConvertSecToTimeString(minutesLeft * SECONDS, Util::HOURS_MINUTES_SECONDS));

    const std::string why = WhyNot(minutesLeft);
    labelWhy->SetText(why);
    labelWhy->GetNode()->SetActive(!why.empty());
    // The reason, the disabled button and the real one hang on the same string, so exactly one of
    // the two buttons is active.
    goDisableConfirm->SetActive(!why.empty());
    buttonConfirm->SetActive(why.empty());
}

// Why the party may not sleep now; empty when it may.
std::string GoodnightShopPanel::WhyNot(int minutesLeft) const {
    const App::Game::SleepMap map(selectedMapId);
    const int neededStage = Table::ConstInt("SleepMode_MaxStage_Limit");
    // The first reason found is the one shown, so a lack of sleeping time is named only when the
    // map itself qualifies.
    if (map.bestStage < neededStage) return Text::Format(Util::UIText("UI_SLEEPMODE_MAX_STAGE_LACK"), neededStage);
    // Both rates of the last run must be above 0.
    if (!(map.lastRun->stagePerMin > 0)) return Util::UIText("UI_SLEEPMODE_NO_STAGES");
    if (!(map.lastRun->karmaPerMin > 0)) return Util::UIText("UI_SLEEPMODE_NO_KARMA");
    return minutesLeft < 1 ? Util::UIText("UI_SLEEPMODE_42") : "";
}

void GoodnightShopPanel::OnClickInfoBtn() {
    Global::UI::Panel().ShowPanel(GoodnightInfoPanel::Opening{selectedMapId});
}

void GoodnightShopPanel::OnClickGoodNightStart() {
    const auto request = Make<SleepBegin::Req>(0);
    request->mapID = selectedMapId;
    const auto take = [](const SleepBegin::Ack& ack) {
        // The answer is taken in before the scene is loaded, so that the scene finds the sleep
        // already begun.
        App::Data::Take(ack);
        Global::UI::Panel().LoadScene("Goodnight", false);
    };
    // Covered, as a planned return waits until then.
    Ask<SleepBegin>(request, take, {.covered = true});
}

/*
 * Counts down on a label and then loads the Dungeon scene; ClickNextBtn does the same at once.
 * NextAutoTime picks the text and starts the countdown.
 */
#include "screens/dungeon/DgForkNextItemBase.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "ui/panels/Panel.h"

DESCRIBE(DgForkNextItemBase) {
    FIELD(GOCounterGrp, labelNext, LBNumber, SPBg);
    METHOD(ClickNextBtn);
}

void DgForkNextItemBase::NextAutoTime(bool isLost) {
    labelNext->SetKey(isLost ? "UI_Dungeon_050" : "UI_NEXT_STAGE");
    // Ends a countdown that is still running, so that two never count side by side and load the
    // scene twice.
    counting.Stop();
    counting = Start(NextTime());
}

// A player who is asked about leaving is not drawn into the next fight.
Routine DgForkNextItemBase::NextTime() {
    constexpr int SECONDS = 5;
    constexpr float BEAT = 0.5f;
    GOCounterGrp->SetActive(true);
    // Each turn is two beats of half a second. The wait for the quit panel ends every turn, the
    // last one too, so the scene is not loaded while that panel is open.
    for (int time = SECONDS; time > 0; --time) {
        LBNumber->SetText(Text::Of(time));
        ShowPulse(true);
        co_await Wait::Seconds(BEAT);
        ShowPulse(false);
        co_await Wait::Seconds(BEAT);
        while (Global::UI::Panel().IsOpen(App::Enum::UI_PANEL::DUNGEON_QUIT_PANEL)) co_await Wait::Frame();
    }
    GOCounterGrp->SetActive(false);
    ClickNextBtn();
}

void DgForkNextItemBase::ShowPulse(bool isStrong) {
    LBNumber->SetFontSize(isStrong ? 72 : 60);
    SPBg->tint = Color::Bytes(255, 255, 255, isStrong ? 180 : 0);
}

void DgForkNextItemBase::ClickNextBtn() {
    Global::UI::Panel().LoadScene("Dungeon", false);
}

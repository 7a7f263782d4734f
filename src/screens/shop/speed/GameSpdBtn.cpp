/*
 * Runs the battle's speed button and the run buff's icon, each with a countdown. The two Set
 * methods read the current state and cache it in nowGameSpd and isRunBuff, and OnFrame polls just
 * the timers these call for. A click opens the speed shop while there is no speed-up, and
 * otherwise switches the effect off and on for the current battle.
 */
#include "screens/shop/speed/GameSpdBtn.h"

#include "battle/managers/Battle.h"
#include "battle/mode/GameMode.h"
#include "core/log/AppLogger.h"
#include "core/settings/CInfo.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"
#include "ui/views/BuffShopMap.h"
#include "ui/views/Data.h"
#include "ui/views/GameSpeed.h"

DESCRIBE(GameSpdBtn) {
    FIELD(GOGameSpd, SPGameSpdIcon, SPGameSpdRoll, LBGameSpdTimer, GORunSpd, LBGameRunTimer, GOBubble);
    CLICK(GOGameSpd, GameSpeendBtnClick);
    CLICK(GORunSpd, GameRunBuffBtnClick);
}

namespace {

bool IsSpeedIgnored() {
    return Global::Manager::Battle().Now()->IgnoreTimeBuff();
}

}  // namespace

void GameSpdBtn::OnCreate() {
    GOBubble->SetActive(false);
    SetGameSpdData();
    SetRunBuffData();
}

void GameSpdBtn::SetGameSpdData() {
    nowGameSpd = Global::UI::Data().GameSpeed().GetSpeed();
    const bool isFaster = nowGameSpd > 1;
    SPGameSpdRoll->SetActive(isFaster);
    LBGameSpdTimer->GetNode()->SetActive(isFaster);
    // An ignored speed-up gets the plain icon, while its timer and roll stay visible because its
    // time still counts.
    const bool isPlain = !isFaster || IsSpeedIgnored();
    SPGameSpdIcon->SetSpriteName(isPlain ? "icon_speed_01" : nowGameSpd == 2 ? "icon_speed_02" : "icon_speed_03");
}

void GameSpdBtn::SetRunBuffData() {
    isRunBuff = Global::UI::Data().BuffShop().RunSeconds() > 0;
    GORunSpd->SetActive(isRunBuff);
}

void GameSpdBtn::ResetGameSpeed() {
    Global::Info().Local.oriGameSpd = false;
    // The flag must be cleared before SetGameSpdData, which picks the icon by it.
    Global::Manager::Battle().Now()->SetIgnoreTimeBuff(false);
    SetGameSpdData();
    SetRunBuffData();
}

void GameSpdBtn::GameSpeendBtnClick() {
    if (nowGameSpd < 2) {
        // Outside a stage, a click without a speed-up does nothing.
        if (Global::UI::Panel().IsStageScene())
            Global::UI::Panel().ShowPanel(App::Enum::UI_PANEL::GAMESPEED_SHOP_PANEL);
        return;
    }
    Global::Manager::Battle().Now()->SetIgnoreTimeBuff(!IsSpeedIgnored());
    SetGameSpdData();
}

void GameSpdBtn::GameRunBuffBtnClick() {
    Explain("GameSpdBtn_RunBuffDesc", nullptr, GOBubble);
}

void GameSpdBtn::OnFrame() {
    // A speed-up that begins while none is running is not noticed here; it takes a call of
    // SetGameSpdData.
    if (nowGameSpd > 1) ProcessGameSpdTimer();
    if (isRunBuff) ProcessRunBuffTimer();
}

void GameSpdBtn::ProcessGameSpdTimer() {
    auto& speed = Global::UI::Data().GameSpeed();
    const int64_t left = ToInt64(speed.GetTime(0));
    const bool ignored = IsSpeedIgnored();
    // The exchange stands first so that the flag is stored on every call, even when the speed has
    // changed too. When the speed drops to 1, the refresh hides the timer and ends the polling.
    if (std::exchange(prevIgnoreSpd, ignored) != ignored || speed.speed != nowGameSpd) SetGameSpdData();
    LBGameSpdTimer->SetText(Util::ConvertSecToTimeUnitString(left));
}

void GameSpdBtn::ProcessRunBuffTimer() try {
    const int64_t left = Global::UI::Data().BuffShop().RunSeconds();
    // The refresh finds no seconds left, hides the icon and clears isRunBuff, which stops these
    // calls.
    if (left < 1) return SetRunBuffData();
    LBGameRunTimer->SetText(Util::ConvertSecToTimeUnitString(left));
} catch (const std::exception& error) {
    AppLogger::Error("ProcessRunBuffTimer : {0}", error.what());
}

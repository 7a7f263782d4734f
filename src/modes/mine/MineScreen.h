#pragma once

#include <functional>
#include <string>

#include "core/links/Panels.h"

namespace App::Game {

// What the mine tells MINE_DEFENCE_MAIN_PANEL. It plays as well without that screen.
class MineScreen {
public:
    virtual ~MineScreen() = default;

    // `isChange`: the wave follows another one of this visit.
    virtual void SetWaveInfo(int currentWave, bool isChange) = 0;
    virtual void SetWaveInfoAlone(float currentWave) = 0;
    virtual void SetRemainMonster(int monsterCount) = 0;
    // Marks whom that wave suits.
    virtual void SetAdvantage(int wave) = 0;

    virtual void BeginReadyEffect() = 0;
    virtual void BeginClearEffect(const std::string& gain) = 0;
    virtual void SetTimeState(bool isEmergency) = 0;
    virtual void SetBloodScreen(bool isPlay) = 0;

    virtual void SetGoldBonusText(const std::string& text, bool isActive) = 0;
    virtual void SetText(bool isOnlyGold) = 0;
    virtual void SetLevelMotion(bool isPlay, int key, int levels) = 0;
    virtual void SetLife(int remain, bool isMinus, bool isGet) = 0;
    virtual void SetRevival(int remain) = 0;
    virtual void SetRevive(bool isPlay, int key) = 0;

    // Two characters have changed places.
    virtual void ShowChange(int playKey, int holdKey) = 0;
    virtual void SetChangeModefalse() = 0;
    // The result is about to open.
    virtual void ReleasePrefab() = 0;
};

// TellScreen(&MineScreen::SetLife, 2, true, false): nothing when the screen is not open.
template <class... P, class... A>
void TellScreen(void (MineScreen::*what)(P...), A&&... arguments) {
    if (auto* screen = Core::Panels::Inst().As<MineScreen>(Enum::UI_PANEL::MINE_DEFENCE_MAIN_PANEL))
        std::invoke(what, *screen, std::forward<A>(arguments)...);
}

}  // namespace App::Game

#pragma once

// What a game mode asks of single screens. It finds them with Core::Panels::Inst().As<Interface>(id).
namespace App::Game {

// OPEN_MENU_PANEL
class SideMenuScreen {
public:
    virtual ~SideMenuScreen() = default;
    virtual void ResetReturnButton() = 0;
    virtual void UpdateWarpState(bool isJumping) = 0;
    virtual void SetClose() = 0;
};

// RETURN_RESERVATION_PANEL
class ReturnReservationScreen {
public:
    virtual ~ReturnReservationScreen() = default;
    virtual void UpdateWarpState() = 0;
};

// MAIN_PANEL
class RushScreen {
public:
    virtual ~RushScreen() = default;
    virtual void SetRushStageInfo(int stages) = 0;
    virtual void OnEndWarpProcess() = 0;
};

// BLACKOUT_PANEL, the power-saving screen
class PowerSavingScreen {
public:
    virtual ~PowerSavingScreen() = default;
    virtual void UpdateGameState(bool isStuck) = 0;
};

}  // namespace App::Game

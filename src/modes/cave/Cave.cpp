/*
 * Starts a cave run and drives it step by step. Init takes the saved state from the account's
 * record, sets up cave, party and screen, and leaves the mode in READY; NextTick then counts down,
 * enters BATTLE and from there moves the run on in short slices. Each slice settles the battle
 * first, then time, ground, dash gauge and poison. The pause and the end of the run are flags that
 * NextTick checks before doing anything.
 */
#include "modes/cave/Cave.h"

#include "battle/show/Background.h"
#include "battle/units/GameUnit.h"
#include "core/links/Panels.h"
#include "core/settings/CInfo.h"
#include "engine/draw/Camera.h"
#include "model/user/User.h"
#include "modes/cave/CaveScreen.h"
#include "modes/common/Countdown.h"
#include "tables/Tables.h"
#include "tables/rows/CCave.h"

namespace App::Game {

using Enum::CAVE_EVENT_TYPE;
using Enum::STAGE_STATE;
using Enum::UNIT_GROUP;

namespace {

constexpr float HALF_WIDTH = 14;
constexpr float ZOOM = 7.5f;
constexpr int SCENERY = 26;
constexpr int ENTRY_SECONDS = 3;
constexpr float METRES_PER_UNIT = 0.33333334f;
// So many metres behind the start of a slot the party has picked up what lay there.
constexpr float METRES_TO_PICK_UP = 3;
constexpr float LONGEST_STEP = 1 / 32.f;  // in a dash a coin is left behind within a tenth of a second

}  // namespace

Cave::Cave() : GameMode(Enum::GAME_MODE::CAVE) {
    fenceX = HALF_WIDTH;
}

CaveScreen* Cave::Screen() {
    return Core::Panels::Inst().As<CaveScreen>(Enum::UI_PANEL::CAVE_MAIN_PANEL);
}

void Cave::Init() {
    OnLoad(0);
    distanceMultiplier = TimeScale() * METRES_PER_UNIT;
    SetUpCamera();
    ReadRecord();
    const bool hasCave = LoadCave();
    InitParty();
    LoadLuckyCoinBuffs();
    CalculateCaveMovSpd();
    const UnitList party = Party();
    // Needs the cave's poison, the party and its coin buffs, so it comes after all three are
    // loaded. The first member's resistance sets the value, hence the check for an empty party.
    poisonNet = party.empty() ? 0 : poisonDmg / POISONREDUCE(*party[0]->Data(), &party[0]->Buffs());

    Core::Panels::Inst().Show(Enum::UI_PANEL::CAVE_MAIN_PANEL);
    if (CaveScreen* screen = Screen()) {
        screen->InitMiniMap(ceManager.RewardDistList(), totalDistanceTraveled);
        screen->SetBloodScreen(isWarningRedOn);
        screen->DisplayBoxCount(record->GetRewardCount(), false);
    }
    isGameStatePlay = true;
    SetModePause();
    SetState(STAGE_STATE::READY);
    // Checked only now, so that the screen is already open when a run beyond the last cave ends.
    if (!hasCave) return OnCaveBattleLose();
    if (party.empty()) return;  // the first step ends the run
    PCEntry();
    StartCaveEntryCountdown();
}

void Cave::SetUpCamera() {
    if (bg) bg->Load(SCENERY, Camera());
    Global::Info().Zoom = ZOOM;
    if (!Camera()) return;
    Camera()->SetOrthographicSize(ZOOM);
    BoundByCamera();
}

void Cave::ReadRecord() {
    record = Global::Data::User().CaveInfo->data;
    // A missing rage is created inside the record itself, so both names share one object.
    rage = record->rage ? record->rage : record->rage = Make<Net::Rage>();
    totalTimeTaken = static_cast<float>(record->playTime);
    dashGauge = record->dashGauge;
    totalDistanceTraveled = record->distance;
    currentCaveId = Data::CaveEventManager::CaveAt(record->distance);
    currentSlot = Data::CaveEventManager::SlotAt(record->distance);
    ceManager.InitFromSaveData(*record, currentCaveId);
    hasSavedData = record->eventId >= 1;
    currentEvent = hasSavedData ? Table::Reader().CaveEvent[record->eventId] : ceManager.GetCaveEvent(currentSlot);
}

// False beyond the last cave: there the run is over.
bool Cave::LoadCave() {
    const auto cave = Table::Reader().Cave.Find(currentCaveId);
    if (!cave) return false;
    poisonDmg = cave.PoisonDMG();
    monsterLevel = cave.MonsterLevel();
    bossLevel = cave.BossLevel();
    return true;
}

void Cave::StartCaveEntryCountdown() {
    isPanelCountdown = true;
    countdown = ENTRY_SECONDS;
    PlayCountdown(Camera());
    if (CaveScreen* screen = Screen()) screen->BeginReadyEffect();
}

void Cave::PanelCountdown() {
    if (!isPanelCountdown || (countdown -= DeltaTime()) > 0) return;
    isPanelCountdown = false;
    BeginFirstEvent();
}

void Cave::BeginFirstEvent() {
    SetState(STAGE_STATE::BATTLE);
    if (record->isEnd) return SetModeRun();
    // Metres into the current slot. With slots of ten metres, a run resumed at 47 is 7 in, beyond
    // the 3 for picking up, so its event happens at once; at 42 it does not.
    const float way = std::fmod(totalDistanceTraveled, static_cast<float>(Data::CaveEventManager::SLOT_METRES));
    SetCaveEvent(hasSavedData ? currentEvent : ceManager.GetCaveEvent(currentSlot), way > METRES_TO_PICK_UP,
                 hasSavedData);
}

void Cave::RemoveItems() {
    for (const Ref<Unit::CaveItem>& item : caveItemList) item->Destroy();
}

// `isPanelCountdown` is left as it is, which lets SetGameResume start an interrupted countdown
// again from its full length.
void Cave::SetGamePause() {
    Freeze();
    EndCountdown(Camera());
    isGameStatePlay = false;
}

void Cave::SetGameResume() {
    if (isCaveEnded) return;
    isGameStatePlay = true;
    Thaw();
    if (isPanelCountdown) StartCaveEntryCountdown();  // its numbers have run on behind what was open
}

void Cave::NextTick() {
    // The first call only sets `hasBegun` and returns; the living are counted from the second on.
    if (!std::exchange(hasBegun, true) || isCaveEnded || IsPause()) return;
    const int living = GetUnitCount(UNIT_GROUP::PLAYER, true);
    if (living == 0) return OnCaveBattleLose();
    // Speed is recalculated only when the number of living members changes. The count starts at 0,
    // so the first comparison triggers it too.
    if (std::exchange(partyAliveCount, living) != living) CalculateCaveMovSpd();

    if (State() == STAGE_STATE::READY) return PanelCountdown();
    if (State() != STAGE_STATE::BATTLE) return;
    // A long frame goes by in short steps, or the party would leap over what lies on its way.
    const float frame = deltaTime;
    // A frame of 0.1 s becomes three steps of 0.03125 and one of 0.00625. `deltaTime` holds the
    // current step meanwhile and gets the whole frame back afterwards.
    float left = frame;
    do {
        left -= deltaTime = std::min(left, LONGEST_STEP);
        CheckBattle();
        MainTick();
    } while (left > 0 && !isCaveEnded && !IsPause());
    deltaTime = frame;
}

// A dash through a normal fight kills whoever is left and wins at once, while a boss has to be
// beaten. Otherwise the win waits until no enemy lives and the party has stopped travelling.
// `isBattleWon` keeps one battle from being won twice.
void Cave::CheckBattle() {
    const bool isFight = caveEventType == CAVE_EVENT_TYPE::BATTLE_NORMAL;
    if (isBattleWon || !(isFight || caveEventType == CAVE_EVENT_TYPE::BATTLE_BOSS)) return;
    const bool areLeft = GetEnemyCount() > 0;
    if (isFight && IsDashing() && areLeft) {
        DashKill();
        OnCaveBattleWin();
    } else if (!IsTraveling() && !areLeft) {
        OnCaveBattleWin();
    }
}

void Cave::PlayTimeUpdate() {
    if (IsTimePassing()) totalTimeTaken += DeltaTime();
}

void Cave::MainTick() {
    PlayTimeUpdate();
    MoveBg();
    // Moving the ground can end the run, and then gauge and poison must not change any more.
    if (isCaveEnded) return;
    UpdateDashGauge();
    UpdatePoison();
    Works();
}

}  // namespace App::Game

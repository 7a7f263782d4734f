/*
 * Runs the stages of the endless road: Load builds the field for a stage and reports it, LoadForce
 * breaks a stage off and lets the ordinary end of a stage bring the wanted one, and Leave settles
 * what is still open. Load follows a fixed order, since units, level reach and report each use
 * what earlier steps have set. The flag isSendBegin gathers reasons for a report until one is
 * sent. Once hasLeft is set, LoadForce does nothing and IsRunning is false.
 */
#include "modes/stage/StageMode.h"

#include "battle/kinds/Mimic.h"
#include "battle/managers/Battle.h"
#include "battle/mode/Spread.h"
#include "battle/show/Background.h"
#include "core/links/Application.h"
#include "core/settings/CInfo.h"
#include "engine/base/Numbers.h"
#include "model/user/User.h"
#include "modes/maps/PlanetUtil.h"
#include "net/operations/PvPMatches.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/GuildScreens.h"
#include "ui/panels/links/StageScreens.h"

namespace App::Game {

using Enum::STAGE_STATE;
using Enum::UI_PANEL;

namespace {

constexpr float READY_SECONDS = 0.2f;
constexpr int COINS_SOUND = 10034;
constexpr float USUAL_RAGE_LEVELS = 50;

// The load goes on; the change of scene takes it away afterwards.
void JoinPendingPvP() {
    const Ref<Net::PvPNextGetAck> match = Global::Data::User().pvpNext;
    UI::Panel& panel = Global::UI::Panel();
    // A match is joined once, as isUse is set below, and only when no window is waiting in the
    // back stack. Otherwise the next load tries again.
    if (!match || match->isUse || !panel.IsBackStackEmpty()) return;

    if (auto* menu = panel.As<UI::IOpenMenuPanel>(UI_PANEL::OPEN_MENU_PANEL)) menu->SetClose();
    if (auto* chat = panel.As<UI::IGuildChatingPanel>(UI_PANEL::GUILD_CHATING_PANEL)) chat->SetClose();
    Data::DeviceLink::Inst().SendEvent("PvP_join");
    match->isUse = true;
    panel.LoadScene("PvP", false);
}

// Tells of a return once somebody can see it.
void TellReturn() {
    Data::User& user = Global::Data::User();
    // In power saving mode the reward is kept, since the reset at the end is not reached; a later
    // load tells of it.
    if (user.CurExpReward <= 0 || Global::UI::Panel().IsActivePowerSavingMode()) return;
    std::string news =
        Text::Format(Util::UIText("UI_SHORT_POPUP_GAIN_KARMA_TEXT", ""), user.CurExpReward.ToDisplay(false, true));
    // After a planned return nothing else tells.
    if (const auto home = user.GetLatestReturnInfo(); home && !home->isTold) {
        if (user.PartyLv() > home->teamLv) news += " " + Text::Format(Util::UIText("UI_RETURN_LEVEL"), user.PartyLv());
        Table::PlaySound(COINS_SOUND);
    }
    Global::UI::Panel().ShowToast(news);
    user.ResetCurExpReward();
}

}  // namespace

StageMode::StageMode(const StageRules& rules) : StageFormulas(rules.kind), rules(rules), beginReport(rules.beginApi) {
    destX = 10;
}

// Replies and delayed calls outlive the scene: what they do to the field must ask this first.
bool StageMode::IsRunning() const {
    // The second test catches a mode that another has replaced in the battle manager.
    return !hasLeft && Global::Manager::Battle().Now().Get() == this;
}

int StageMode::MapId() const {
    return rules.followsMapRow ? Global::Data::User().CurrentPlayingMapId() : PlanetUtil::STORY_MAP;
}

void StageMode::Load(int no, bool anim) {
    Data::User& user = Global::Data::User();
    UI::Panel& panel = Global::UI::Panel();
    user.ResetShopBuff();
    JoinPendingPvP();
    // 0 means not read yet, so the table is asked at the first load and the value then stays for
    // later rages.
    if (rageModeLevelUp == 0) rageModeLevelUp = RoundToInt(Table::ConstOr("RAGEMODE_LEVEL_UP", USUAL_RAGE_LEVELS));

    stageNo = stageId = no;
    isDanceStage = false;
    // The formulas read their handicaps from pDesc, so it must be the new stage's before
    // BuildField sets up the units.
    pDesc = PlanetUtil::GetStageData(MapId(), no);
    BuildField(anim);
    bEnd = false;

    // Compared before SetStage passes the new stage on to the user. A stage beyond the highest so
    // far is reported even if nothing else has changed.
    if (user.MaxLv() < no) isSendBegin = true;
    user.SetStage(no);
    panel.SetStageInfo(no);
    user.ApplyGameStats();

    CheckLoadStage();
    CheckRandDialogue();
    OnLoad(no);
    timers.AddTimer(READY_SECONDS, readyEvt);
    if (MapId() == PlanetUtil::STORY_MAP && user.MaxLv() == 1 && !user.IsViewComic && !panel.IsComicOpen())
        Guard("StageMode.Load", [&] { panel.ShowComic(false); });

    // A rage would overstate what the party can reach, so the last value from outside a rage
    // stays. This must precede ReportBegin, which copies the value into the record and compares
    // the stage with it.
    if (remainRageTime == 0) Global::Info().MaxEnableLv = MaxEnableLv();
    ShowMimic();
    InitStandBy();
    ResetGameTTL();
    ReportBegin();

    panel.RefreshMainPanelAlarm();
    TellReturn();
    if (user.Stage() == 1) Core::Application::Inst().CompleteGoogleAchievement(user.PartyLv());
}

void StageMode::BuildField(bool anim) {
    if (bg) bg->Load(pDesc.MapID(), Camera());
    MoveCamera(startPosition, true);
    RemoveAllProjectiles();
    InitNPC();
    InitPC();
    InitHelper();
    InitSummonUnits();
    InitBattlePet();
    Spread::Return(*this);
    if (anim) PlayStartHouseAnimation();
    // Closes the box of the stage before. It relies on the old isMimic, which ShowMimic overwrites
    // later in Load.
    CloseMimic(true);
}

int StageMode::MaxEnableLv() {
    const int bought = ToInt(Global::Data::User().ShopBuff().Get(Enum::SHOP_BUFF::CHAR_LVL_UP));
    // With 3 levels taken off the monsters and 5 bought, the reach is worked out with 8; rules
    // that do not count bought levels leave 3.
    return reach.MaxEnableLv(passiveLevelDown + (rules.countsBoughtLevels ? bought : 0));
}

// Nothing of the stage is left that could move the state on: no timer, no picture, no monster.
void StageMode::StopStage() {
    if (IsShowStill) CloseImage();
    // Set after CloseImage, because a closing picture moves the state on to the one it was shown
    // for.
    SetState(STAGE_STATE::IDLE);
    timers.CancelAllTimer(true);
    ClearWithoutPC(true);
}

void StageMode::LoadForce(int no, bool) {
    if (hasLeft) return;
    Global::Data::User().SetStage(no);
    StopStage();
    After(rules.forceDelay, [this] {
        // The mode pretends that the stage before has just ended, so that going on leads to the
        // wanted one: for stage 7, stageNo becomes 6. The number is read from the user again, so a
        // stage set during the delay counts.
        stageNo = Global::Data::User().Stage() - 1;
        SetState(STAGE_STATE::END);
        InitPC();
        if (isWarpArrival) ShowWarpArrival();
    });
    if (const Ref<::Background>& shown = Global::Manager::Battle().Now()->Bg()) shown->UpdateShowMapFx(true);
}

void StageMode::RunAway() {
    // From stage 12 this goes to 11; stage 1 is started again, as there is none before it.
    LoadForce(std::max(stageNo - 1, 1), false);
}

// An argument comes from the jump skill, which has moved the stage on the server.
void StageMode::OnPcSkill(const Ref<Unit::GameUnit>& sender, const Arg& argv) {
    GameMode::OnPcSkill(sender, argv);
    // The record still names the stage from before the jump, so the next load has to report.
    if (!argv.IsEmpty()) isSendBegin = true;
}

void StageMode::Leave() {
    // Setting the flag first makes a second call harmless and lets late replies see through
    // IsRunning that the field is gone.
    if (std::exchange(hasLeft, true)) return;
    Guard("StageMode.Leave", [this] { ReportGold(); });  // first, since it speaks of the helper
    ApplyClearRewards();                                 // perhaps somebody joins
    // Comes after the rewards, so that the slots it compares include whoever has just joined.
    Guard("StageMode.Leave", [this] { ReportParty(); });
    if (IsShowStill) CloseImage();
    RemoveAll();
    Unit::Mimic::Inst().Close(true);
}

}  // namespace App::Game

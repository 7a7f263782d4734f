/*
 * Receives events from the battle, the player's units and the guild, and turns them into updates
 * of open screens or into new ones. Many handlers stop early outside a stage scene, because the
 * main screen's buttons matter only there; work on shared view data is done before that check
 * where it must happen in other scenes too. The end of a fight is sorted by scene name, and
 * joining or leaving a guild also decides which screens may stay open.
 */
#include "battle/kinds/Corvane.h"
#include "battle/mode/SceneRules.h"
#include "core/enums/GUILD_MEM_GRD.h"
#include "core/pools/GlobalPool.h"
#include "core/settings/CInfo.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "model/social/Guild.h"
#include "model/user/Links.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/panels/links/FightResults.h"
#include "ui/panels/links/GuildScreens.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

namespace App::UI {

namespace {

using enum Enum::UI_PANEL;

// Screens that end with the player's membership.
constexpr Enum::UI_PANEL MEMBERS_ONLY[] = {GUILD_PANEL,
                                           GUILD_USER_INFO_PANEL,
                                           GUILD_MSG_PANEL,
                                           GUILD_CREATE_PANEL,
                                           GUILD_COMMON_PANEL,
                                           GUILD_REWARD_INFO_PANEL,
                                           GOLDEN_BELL_BUY_PANEL,
                                           GUILD_ORE_CHALLENGE_PANEL,
                                           GUILD_DONATION_PANEL,
                                           MISSION_PANEL,
                                           MISSION_RESET_PANEL,
                                           MISSION_IN_PROGRESS_PANEL,
                                           MISSION_PELLORAN_PANEL,
                                           RAID_PANEL,
                                           RAID_INFO_PANEL,
                                           RAID_DAMAGE_RANK_PANEL,
                                           RAID_DAMAGE_RANK_PARTY_PANEL,
                                           GOLDEN_BELL_SHOP_PANEL};

// Screens that end as the player becomes a member.
constexpr Enum::UI_PANEL STRANGERS_ONLY[] = {GUILD_INFO_PANEL, GUILD_JOIN_PANEL, GUILD_CREATE_PANEL};

}  // namespace

// The amount is not used; open panels learn which asset changed, and only in scenes whose rules
// show the wallet.
void Panel::AssetEvt(Enum::ASSET type, const BigInteger&) {
    if (!Game::SceneRules::Of(SceneName()).showsWallet) return;
    ForEachOpen([type](BasePanel& control) { control.UpdateAsset(type); });
}

void Panel::PCLevelUpEvt(int charIdx, int, int) {
    if (!IsStageScene()) return;
    if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->SetBtnLevelUp(charIdx);
    RefreshCharInfo(charIdx, false);
}

// The parameter is the new grade, or -1 when the unit's record was replaced.
void Panel::PCGradeUpEvent(int charIdx, int param) {
    // A grade of 0 changes nothing.
    if (param == 0) return;
    // Done before the scene check, so the unit's view is also reset when its record is replaced
    // outside a stage.
    if (param == -1) Global::UI::Data().Unit()[charIdx]->ResetBase();
    if (!IsStageScene()) return;
    if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->SetBtnGradeUp(charIdx);
    RefreshCharInfo(charIdx, true);
}

// The unit data and the map selection are refreshed in any scene; the rest belongs to the stage. A
// battle pet leaves the party buttons alone, so just the icon follows.
void Panel::PCUpdate(int charIdx, int unitType) {
    const bool isBattlePet = unitType == App::Data::User::KindBattlePet;
    Global::UI::Data().SetUnitInfo(isBattlePet);
    if (auto* maps = As<App::Data::MapTicketScreen>(MAP_SELECTION_PANEL)) maps->MapSelectionRefresh(true);
    if (!IsStageScene()) return;
    if (!isBattlePet) UpdateCharBtn();
    UpdateUnit(charIdx);
}

void Panel::AddWeapon(int idx, int) {
    if (IsStageScene()) RefrashWeapon(idx);
}

void Panel::SetBattleBoxIcon(int idx, int count) {
    if (auto* menu = As<IOpenMenuPanel>(OPEN_MENU_PANEL)) menu->InsertReward(idx, count);
}

void Panel::StageLoadEvt(int) {
    if (!IsStageScene()) return;
    // Comes before the main screen is looked up, so a pending rebuild of the party's views is used
    // up even when that screen is missing.
    RebuildPartyViews();
    auto* main = As<IMainPanel>(MAIN_PANEL);
    if (!main) return;
    main->SetLuckyCoinData();
    RefreshHelperButton();
    if (Global::Info().PvPAuto == 1) main->StartNextPvP();
}

void Panel::StageClearEvt(int) {
    if (IsStageScene()) SetNextStage(true);
}

// In a stage the next-stage button is hidden and the speed buff refreshed; a duel and a dungeon go
// on to their results. Other scenes are ignored. For PvP the argument must hold the PvPGameEnd
// answer, as it is unpacked without a check here.
void Panel::StageEndEvt(int stage, bool isClear, const Arg& argv) {
    if (IsStageScene()) {
        SetNextStage(false);
        UpdateGameSpdBuff();
    } else if (SceneName() == "PvP") {
        CloseAllSubPanel();
        ShowPanel(DuelResultOpening{argv.As<Ref<const Net::PvPGameEnd::Ack>>()});
    } else if (SceneName() == "Dungeon") {
        DungeonClear(stage, isClear, argv);
    }
}

// The open panels are closed before the reward is shown, since the other order could close the
// reward too.
void Panel::OpenOfflineReward() {
    if (!IsStageScene()) return;
    EndSmallConnectingPanel();
    CloseAllSubPanel();
    ShowPanel(OFFLINE_REWARD_PANEL);
}

// The scene's rules name the fight screen, so one handler serves the different fights; a scene
// whose screen is no IFightPanel is passed over.
void Panel::DeadPcEvt(int idx) {
    if (auto* fight = As<IFightPanel>(Game::SceneRules::Of(SceneName()).screen)) fight->SetDeadPC(idx);
}

// Both the raid screen and the Raid scene are required.
void Panel::BattleEnterPcEvt(int idx) {
    if (auto* raid = As<IFightPanel>(RAID_MAIN_PANEL); raid && SceneName() == "Raid") raid->SetBattleEnterPc(idx);
}

// There is an argument once the warp was used.
void Panel::SkillEvt(const Ref<App::Unit::GameUnit>& sender, const Arg& argv) {
    auto* main = As<IMainPanel>(MAIN_PANEL);
    if (!main || !IsStageScene()) return;
    // In a stage with its main screen open, the sender must be a Corvane, for its gauge is read
    // right away.
    const auto caster = sender.As<App::Unit::Corvane>();
    if (auto* cards = As<App::Unit::SkillGaugeScreen>(MAIN_PANEL))
        cards->SetSkillGauge(Global::Pool::GetTavikooIndex(), caster->Gauge());
    // Shows how far the warp went: from stage 120 to stage 150 gives 30.
    if (!argv.IsEmpty()) main->SetRushStageInfo(Global::Data::User().Stage() - caster->StageNoBeforeWarp());
}

// An open popup takes the notice into its own queue. Otherwise the notice opens the popup and
// travels along as its data, so it must not be inserted again.
void Panel::SystemPopupEvt(Enum::SYSTEMPOPUP_TYPE type, int param) {
    const SystemPopup notice{type, param};
    auto* queue = As<ISystemPopupPanel>(SYSTEM_POPUP_PANEL);
    queue ? queue->InsertSystemPopup(notice) : ShowPanel(notice);
}

void Panel::GuildChatEvt() {
    const auto& guild = Global::Data::Guild();
    if (!guild.Data() || guild.ChatList().empty()) return;
    // Loaded is asked here, so the guild screen's list stays current even while that screen is
    // closed.
    if (const auto hub = Loaded(GUILD_PANEL).As<IGuildPanel>()) hub->RefreshChatList();

    auto* chat = As<IGuildChatingPanel>(GUILD_CHATING_PANEL);
    if (!chat) return;
    chat->RefreshChatList();
    // The mark for new chat is set only if the player can see the lines nowhere: neither in the
    // guild screen nor in the opened chat.
    chat->SetChatNotify(!IsOpen(GUILD_PANEL) && !chat->IsOpen());
}

// Does nothing without guild data, so screens are not told to fill themselves from an absent
// guild.
void Panel::GuildDataUpdateEvt() {
    if (!Global::Data::Guild().Data()) return;
    for (const Id id : {GUILD_PANEL, GUILD_USER_INFO_PANEL})
        if (auto* screen = As<IGuildPanel>(id)) screen->SetData();
    if (auto* chat = As<IGuildChatingPanel>(GUILD_CHATING_PANEL)) chat->SetData();
}

// Any grade but QUIT counts as membership: the strangers' screens end and the welcome follows.
// QUIT ends the members' screens and drops what belonged to the guild.
void Panel::GuildInOutEvt(int grade) {
    // The old lines are cleared without a refill, for they belong to the membership that has just
    // changed.
    ResetChating(false);
    if (auto* chat = As<IGuildChatingPanel>(GUILD_CHATING_PANEL)) chat->SetGuildInOutEvt(grade);
    if (grade != static_cast<int>(Enum::GUILD_MEM_GRD::QUIT)) {
        for (const Id id : STRANGERS_ONLY) End(id);
        // The guild's data must have been stored before this event, since its name is read here.
        // Returning keeps the clean-up below for a player who has left.
        return WelcomeTo(Global::Data::Guild().Data()->name);
    }
    // The screens end before the missions and the raid are removed, so none of them stays open
    // over data that is gone.
    for (const Id id : MEMBERS_ONLY) End(id);
    Global::Data::User().RemoveGuildMissions();
    Global::Data::User().RemoveMissions();
    Global::Data::User().SetRaidInfo(nullptr);
}

void Panel::WelcomeTo(const std::string& guild) {
    ShowToast(Text::Format(Util::UIText("UI_GUILD_INFO_TEXT_05"), guild));
    GameOption::PlayEffect(Audio::Clip("Sound/grade_up"), 0.3f);
}

// Called when the server's raid information has been stored; the chat, the guild screen and the
// raid screen are refreshed independently, whichever are open.
void Panel::RefreshRaidInfo() {
    if (auto* chat = As<IGuildChatingPanel>(GUILD_CHATING_PANEL)) chat->SetData();
    if (auto* guild = As<IGuildPanel>(GUILD_PANEL)) guild->RefreshRaidInfo();
    if (auto* raid = As<IRaidPanel>(RAID_PANEL)) raid->Refresh();
}

void Panel::RefreshGuildMissionInfo() {
    if (auto* missions = As<IMissionPanel>(MISSION_PANEL)) missions->RefreshGuildMissionInfo();
}

}  // namespace App::UI

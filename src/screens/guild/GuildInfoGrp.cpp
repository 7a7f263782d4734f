/*
 * Draws the guild's front page and keeps its season up to date. Init draws the page and starts two
 * repeating calls that run until EndPanel, also while another page is in front. FollowSeason
 * compares season and phase with those last seen, redraws on a change, and turns to RefreshSeason
 * once a phase has run out; RefreshCandy asks for the ore. Answers come later, so the callbacks
 * that touch the page hold a Lease and test it first.
 */
#include "screens/guild/GuildInfoGrp.h"

#include "core/enums/MissionState.h"
#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/GuildUtil.h"
#include "model/rules/MissionUtil.h"
#include "model/rules/Raids.h"
#include "model/social/Guild.h"
#include "model/user/ErrorPopup.h"
#include "model/user/User.h"
#include "screens/guild/GuildEntry.h"
#include "screens/guild/GuildPanel.h"
#include "screens/ranks/Ores.h"
#include "tables/Tables.h"
#include "tables/rows/CGoldenbell.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/GuildEmblem.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/helpers/RanksAndRegions.h"
#include "ui/helpers/ShowOnly.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"

DESCRIBE(GuildInfoGrp) {
    FIELD(SPFlagBg, SPPattern, SPMark, spPotIcon, LBGuildLimitLevel, LBGuildType, LBGuildCapacity, LBTotalMaxStage);
    FIELD(LBGulidDesc, labelGuildCountryCode, potDescList, lbOreTimeLeft, lbGodGiftTimeLeft, lbOpenTimeLeft);
    FIELD(lbCoolTimeLeft, GOMimicOpenBtn, potOpen, potClose, potChallegneStart, potChallengeOn, labelChallenge);
    FIELD(GOGuildRewardInfoBtn, LBCandyInfo, LBCandyInfoMy, objGoldenBell, goGoldenbellAvailable, GODescGrp);
    FIELD(buttonEnterRaid, buttonEnterMission, raidNotiObj, missionNotiObj, lbGoldBellCnt, LBNumOpenTicket);
    FIELD(LBNumRaidTicket, labelNumOfState);
    CLICK(GOMimicOpenBtn, OnClickMimicOpenBtn);
    CLICK(potOpen, OnClickMimicOpenBtn);
    CLICK(potChallegneStart, OnClickButtonChallenge);
    CLICK(objGoldenBell, OnClickGoldenbellBtn);
    METHOD(FollowSeason, RefreshCandy, HideGoldenDesc);
}

namespace {

using App::Enum::MissionState;
using App::Enum::UI_PANEL;
using Global::Data::Guild;
using Global::Data::User;
using enum App::Enum::GUILD_SEASON_STATE;

constexpr float SEASON_SECONDS = 0.5f, CANDY_SECONDS = 10, SPEECH_SECONDS = 3;
constexpr int LATE = 3;  // seconds after which a phase counts as missed, and between two questions for the next one

// Asks how many take part in the season, then does what needs to know it.
void WithJoins(Action then) {
    Guild().MimicJoins([then = std::move(then)](const std::exception* error, const auto&) {
        error ? App::Data::ShowErrorPopup(error->what()) : then();
    });
}

// What the members have found, and whether the pot was opened, is that of the season before.
void BeginSeason() {
    Guild().MimicCandyClear();
    Guild().SetVisible(true);
}

// With a limit of 3 and 1 used this gives 2/3: what is left, then the limit.
std::string LeftOf(int used, const char* most) {
    return Text::Format("{0}/{1}", Table::ConstInt(most) - used, Table::ConstInt(most));
}

}  // namespace

void GuildInfoGrp::ShowOwnOre(const std::vector<Ref<Label>>& labels) {
    // A player who is not in the pot, or has no member record, is shown an empty set of ore,
    // whatever the record may still hold.
    const auto self = Guild().Self();
    ShowOresByKind(labels, self && GuildUtil::IsInPot() ? self->candy : App::Net::StringMap<int>());
}

void GuildInfoGrp::OpenSeasonRewards() {
    WithJoins([] { Global::UI::Panel().ShowPanel(UI_PANEL::GUILD_REWARD_INFO_PANEL); });
}

void GuildInfoGrp::OnCreate() {
    Util::Clicks(GOGuildRewardInfoBtn).Add(OpenSeasonRewards);
    Util::Clicks(buttonEnterRaid).Add(EnterRaid);
    Util::Clicks(buttonEnterMission).Add(EnterMissions);
}

void GuildInfoGrp::Init() {
    HideGoldenDesc();
    SetData();
    if (User().GetNumOfMission(+MissionState::UnVailed, false) == 0) GetMissions();
    // The calls outlive a change of tab, so coming back to this page only redraws it. What follows
    // belongs to a fresh opening of the hub.
    if (IsCallPending("FollowSeason")) return;
    watchedSince = Global::Utils().Secs();
    isUpdateSeasonTime = isCandyUpdating = false;
    nextRefresh = 0;
    // Only the noting counts here: without it the first FollowSeason could take the running season
    // for a new one and clear its ore.
    HasNewSeason();
    CallRepeating("FollowSeason", 0, SEASON_SECONDS);
    CallRepeating("RefreshCandy", 0, CANDY_SECONDS);
}

void GuildInfoGrp::EndPanel() {
    CancelCalls();
}

void GuildInfoGrp::SetData() {
    SetGuildTitle();
    SetMimicInfo();
    SetRaid();
}

void GuildInfoGrp::SetGuildTitle() {
    const App::Net::Guild& guild = *Guild().Data();
    Util::ShowGuildEmblem(guild.emblem ? *guild.emblem : App::Net::Guild::Emblem(), SPFlagBg, SPPattern, SPMark);
    LBGuildLimitLevel->SetText(Text::Of(guild.minLv));
    LBGuildType->SetText(Util::GuildJoinTypeText(guild.joinType, guild.countryCode));
    LBGuildCapacity->SetText(Text::Format("{0}/{1}", guild.joins.size(), Table::ConstInt("Guild_Max_Member")));
    LBTotalMaxStage->SetText(Text::Of(guild.points, "N0"));
    LBGulidDesc->SetText(guild.notice);
    labelGuildCountryCode->SetText(Util::GetGlobalZoneName(guild.countryCode));
}

void GuildInfoGrp::SetMimicInfo() {
    if (!Guild().Data()) return;
    // Noted together with the drawing. If it lagged behind, FollowSeason would see a change and
    // redraw everything every half second.
    curSeasonState = static_cast<int>(GuildUtil::GetSeasonState());
    SetMimicSeason();
    SetCandyCost();
    SetGoldenBellBtn();
    SetMimic();
}

// The battle's reports may hear of it first.
bool GuildInfoGrp::HasNewSeason() {
    // Asking uses the news up: going from season 4 to 5, the first call stores 5 and returns true,
    // the next returns false. No season counts as 0.
    const int now = Guild().Season ? Guild().Season->idx : 0;
    return std::exchange(curSeason, now) != now;
}

void GuildInfoGrp::FollowSeason() {
    const bool isNew = HasNewSeason();
    // The old ore is cleared before ShowNewPhase draws, or the new season would open with last
    // season's numbers.
    if (isNew) BeginSeason();
    if (isNew || static_cast<int>(GuildUtil::GetSeasonState()) != curSeasonState) ShowNewPhase();
    SetMimicSeason();
    SetRaid();  // its gate closes before midnight, and missions end at any time
    // An end of 0 starts no request. One that has passed does, on this tick and on later ones,
    // until a later end is known; RefreshSeason keeps the pace down.
    const int64_t end = GuildUtil::PhaseEnd();
    if (end > 0 && end <= Global::Utils().Secs()) RefreshSeason(end);
}

// Whichever page is in front may depend on it.
void GuildInfoGrp::ShowNewPhase() {
    SetMimicInfo();
    Hub().SetData();
}

void GuildInfoGrp::SetMimicSeason() {
    // These are places in potDescList, so the order must match it. In the reward phase DONE stands
    // for a pot still to be opened and for a player who took no part; RESTING is for one who took
    // part and has nothing left to open.
    enum { HUNGRY, SIMMERING, DONE, RESTING };
    switch (GuildUtil::GetSeasonState()) {
        case NONE: return;
        case COLLECT: return ShowPhase(HUNGRY, lbOreTimeLeft, "UI_GUILD_087");
        case CALCULATING: return ShowPhase(SIMMERING, lbGodGiftTimeLeft, "UI_GUILD_087");
        case REWARD: break;
    }
    if (GuildUtil::HasPotToOpen() || !GuildUtil::IsInPot()) return ShowPhase(DONE, lbOpenTimeLeft, "UI_GUILD_087");
    ShowPhase(RESTING, lbCoolTimeLeft, GuildUtil::IsInSeasonChallenge() ? "UI_GUILD_086" : "UI_GUILD_190");
}

// Once the phase is over the time is empty until the next one is known.
void GuildInfoGrp::ShowPhase(int saying, const Ref<Label>& countdown, const char* words) {
    Util::ShowOnly(potDescList, saying);
    const LocalTime now = Global::Utils().ToLocalTime(), end = Global::CUtils::ToLocalTime(GuildUtil::PhaseEnd());
    const std::string left = now < end ? Util::ConvertLaterTimeToLang(now, end, false) : "";
    countdown->SetText(left.empty() ? "" : Text::Format(Util::UIText(words), Text::Trim(left)));
}

// A hub that has slept through the end of a phase closes with all other screens, once. One that was opened later waits.
void GuildInfoGrp::RefreshSeason(int64_t phaseEnd) {
    const int64_t now = Global::Utils().Secs();
    // One question at a time, and LATE seconds from one to the next. The time test also stops the
    // callback below, whose FollowSeason comes back here while the phase still looks over.
    if (isUpdateSeasonTime || now < nextRefresh) return;
    isUpdateSeasonTime = true;
    nextRefresh = now + LATE;
    Guild().MimicCandy([self = Lease(this)](auto&&...) {
        if (!self) return;
        self->isUpdateSeasonTime = false;
        if (self->IsCallPending("FollowSeason")) self->FollowSeason();  // else the hub has closed
    });
    // Take a phase that ended at 1000. A hub open since 900 asks at 1000 and stays; if it has its
    // answer by 1003 and the end is still the same, it asks again and closes all screens. One
    // opened at 1001 stays open. The exchange stands last so that closedFor changes only when the
    // screens do close.
    if (now - phaseEnd < LATE || watchedSince > phaseEnd || std::exchange(closedFor, phaseEnd) == phaseEnd) return;
    Global::UI::Panel().CloseAllSubPanel();
}

void GuildInfoGrp::RefreshCandy() {
    // While an answer is outstanding the exchange returns true and this round is skipped, so slow
    // answers do not pile up requests.
    if (std::exchange(isCandyUpdating, true)) return;
    Guild().MimicCandy([self = Lease(this)](auto&&...) {
        if (!self) return;
        self->isCandyUpdating = false;
        self->SetCandyCost();
    });
}

void GuildInfoGrp::SetCandyCost() {
    if (Guild().Data()) ShowOresByKind(LBCandyInfo, Guild().Data()->candy);
    ShowOwnOre(LBCandyInfoMy);
}

void GuildInfoGrp::SetGoldenBellBtn() {
    const size_t all = Table::Reader().Goldenbell.Values().size(), rung = Guild().Data()->bell.Size();
    // The counts are unsigned, so the number rung is capped before the subtraction: 5 rows and 7
    // rung show 0/5 and do not wrap round.
    lbGoldBellCnt->SetText(Text::Format("{0}/{1}", all - std::min(all, rung), all));
    goGoldenbellAvailable->SetActive(GuildUtil::HasBellToRing());
}

void GuildInfoGrp::SetMimic() {
    switch (GuildUtil::GetSeasonState()) {
        case NONE: return;
        case COLLECT: return spPotIcon->SetSpriteName("icon_wbox_f01");
        case CALCULATING: return spPotIcon->SetSpriteName("icon_wbox_f02");
        case REWARD: break;
    }
    const bool canOpen = GuildUtil::HasPotToOpen();
    spPotIcon->SetSpriteName(canOpen ? "icon_wbox_f03" : "icon_wbox_f04");
    SetPotButton(canOpen);
}

void GuildInfoGrp::SetPotButton(bool canOpen) {
    // The challenge's start button and its running mark exclude each other, and both wait until
    // there is no pot to open. A player in the pot with nothing to open and no challenge yet sees
    // the start button alone.
    const bool isInPot = GuildUtil::IsInPot(), isInChallenge = GuildUtil::IsInSeasonChallenge();
    GOMimicOpenBtn->SetActive(canOpen);
    potClose->SetActive(!isInPot);
    potChallegneStart->SetActive(!canOpen && isInPot && !isInChallenge);
    potChallengeOn->SetActive(!canOpen && isInPot && isInChallenge);
    labelChallenge->SetText(Text::Format(Util::UIText("UI_GUILD_191"), GuildUtil::GetAmountSeasonGoal()));
}

void GuildInfoGrp::OnClickMimicOpenBtn() {
    using App::Enum::REWARD_TYPE;
    using App::Net::RewardItem;
    Guild().MimicReward([self = Lease(this)](const std::exception* error, const Ref<App::Net::AckBase>& ack) {
        if (error) return App::Data::ShowErrorPopup(error->what());
        if (self) self->SetMimicInfo();
        const auto& pot = *ack.As<App::Net::GuildMimicReward::Ack>();
        App::Net::RewardList won;
        // A missing remainder counts as no diamonds. A cost of 50 and 3 pieces of weapon 12 give
        // two entries, 50 free diamonds and 3 arms of index 12; with neither, a message takes the
        // place of the box.
        if (const int diamonds = pot.remain ? BigInteger(pot.remain->cost).IntValue() : 0; diamonds > 0)
            won.push_back(Make<RewardItem>(static_cast<int>(REWARD_TYPE::FREE_DIAMOND), diamonds, 0));
        for (const auto& [weapon, count] : pot.gains)
            won.push_back(Make<RewardItem>(static_cast<int>(REWARD_TYPE::ARMS), count, weapon));
        if (won.empty()) return Global::UI::Panel().ShowMessage(Util::UIText("__guild_mimic_empty_box"));
        Global::UI::Panel().ShowPanel(App::UI::BoxOpening{.rewards = won});
    });
}

void GuildInfoGrp::OnClickButtonChallenge() {
    Global::UI::Panel().ShowPanel(UI_PANEL::GUILD_ORE_CHALLENGE_PANEL);
}

// Out of season the board only explains itself.
void GuildInfoGrp::OnClickGoldenbellBtn() {
    if (GuildUtil::IsSeasonState(CALCULATING))
        return WithJoins([] {
            // The hub is looked up when the answer comes, since it may have closed in the
            // meantime; then nothing happens.
            if (auto* hub = Global::UI::Panel().As<GuildPanel>(UI_PANEL::GUILD_PANEL))
                hub->ClickTab(App::Enum::UI_TAB_TYPE::TAB_GUILD_BELL_SHOP);
        });
    GODescGrp->SetActive(true);
    CallLater("HideGoldenDesc", SPEECH_SECONDS);
}

void GuildInfoGrp::HideGoldenDesc() {
    GODescGrp->SetActive(false);
}

void GuildInfoGrp::SetRaid() {
    SetRaidInfo();
    SetMissionInfo();
}

// A raid may have been opened since the hub was.
int GuildInfoGrp::GetRaidOpenNum() const {
    // The user's own raid record wins. Without it the count the hub was opened with serves, but
    // only if it dates from today: a 2 from yesterday reads as 0.
    if (User().RaidInfo) return User().RaidInfo->RaidOpenNum();
    return Global::Utils().IsToday(Hub().Info().openDate) ? Hub().Info().openNum : 0;
}

void GuildInfoGrp::SetRaidInfo() {
    const auto self = Guild().Self();
    const int fights = self ? self->RaidNum() : 0;
    raidNotiObj->SetActive(App::Data::IsRaidDue());
    LBNumOpenTicket->SetText(LeftOf(GetRaidOpenNum(), "Raid_Open_Count"));
    LBNumRaidTicket->SetText(LeftOf(fights, "Raid_Battle_Count"));
}

// The server deals them when somebody asks.
void GuildInfoGrp::GetMissions() {
    using App::Net::GuildMissionList;
    const auto take = [self = Lease(this)](const GuildMissionList::Ack& ack) {
        // Take comes first because SetMissionInfo counts from the user's data, and it runs even if
        // the page has gone.
        App::Data::Take(ack);
        if (self) self->SetMissionInfo();
    };
    App::Net::Ask<GuildMissionList>(Make<GuildMissionList::Req>(), take, App::Net::SILENTLY, {.mayGetLost = true});
}

void GuildInfoGrp::SetMissionInfo() {
    const auto count = [](MissionState state, bool isFull) {
        return User().GetNumOfMission(static_cast<int>(state), isFull);
    };
    // In the order of labelNumOfState, which needs at least three labels, as at() throws for a
    // missing one. The third count also lights the notice.
    const int counts[] = {count(MissionState::UnVailed, false), count(MissionState::Started, false),
                          count(MissionState::Started, true)};
    for (size_t i = 0; i < std::size(counts); ++i) labelNumOfState.at(i)->SetText(Text::Format("{0:n0}", counts[i]));
    missionNotiObj->SetActive(counts[2] > 0);
}

/*
 * Runs the guild's raid screen. A new raid record goes through TakeRecord, which stores it, picks
 * the grade to show, updates the reward count and ends in Tick. Tick, which also repeats on a
 * timer, derives raidState and redraws animation, buttons, time and event badges. SetDepth
 * switches between the boss list and the party editor. Requests hold a lease on the panel, so an
 * answer can still update the user's data when the panel has gone.
 */
#include "screens/raid/RaidPanel.h"

#include "core/links/Popups.h"
#include "core/settings/GameOption.h"
#include "core/time/CUtils.h"
#include "engine/audio/Audio.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Button.h"
#include "model/rules/DailyClose.h"
#include "model/rules/Raids.h"
#include "model/social/Guild.h"
#include "model/social/GuildTreasury.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "net/records/EventMap.h"
#include "screens/help/HelpInfoPanel.h"
#include "screens/main/OldFights.h"
#include "screens/raid/RaidPanelDailyRewardGroup.h"
#include "screens/raid/RaidPanelMonsterSlot.h"
#include "screens/raid/RaidPartyEditGroup.h"
#include "tables/Tables.h"
#include "tables/rows/CGuild_Raid.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE(RaidPanel) {
    FIELD(partyEditGroup, dailyRewardGroup, monsterSlots, mainAnimator, monsterListDepthGroup, eventGroup1, eventGroup2,
          btnStartUnqualifiedSet, objNightmareOn, objNightmareOff, buttonClose, buttonQuit, buttonStart,
          buttonPrevLevel, buttonNextLevel, buttonRaidInfo, buttonHelp, buttonGoBack, buttonNightmare, arrowPrev,
          arrowNext, iconGrade, labelGrade, labelGradeShadow, labelTime, labelEvent1, labelEvent2);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonQuit, OnClickButtonQuit);
    CLICK(buttonStart, OnClickButtonStart);
    CLICK(buttonPrevLevel, OnClickButtonPrevLevel);
    CLICK(buttonNextLevel, OnClickButtonNextLevel);
    CLICK(buttonRaidInfo, OnClickButtonRaidInfo);
    CLICK(buttonHelp, OnClickButtonHelp);
    CLICK(buttonGoBack, OnClickButtonGoBack);
    CLICK(buttonNightmare, OnClickButtonNightMare);
    // CallRepeating looks Tick up by its name, so it has to be registered here.
    METHOD(OnAnimEventCompleteOpening, Tick);
}

using App::Data::RAID_STATE;
using ButtonState = UIButtonSet::ButtonState;
using App::Net::RaidBossCancel, App::Net::RaidBossNow, App::Net::RaidBossOpen;
using Global::Data::User;
using Util::UIText;

namespace {

using enum GuildRaidState;

constexpr float BETWEEN_TICKS = 0.5f;
constexpr int RAID_RULES = 5;  // a group of the rule book
constexpr Color VIOLET{85 / 255.f, 45 / 255.f, 1, 1};

bool HasGrade(int grade) {
    return Table::GenData().GuildRaid.Contains(grade);
}

int FirstNightmare() {
    return Table::ConstInt("Raid_NightmareLv");
}

// The grade of the raid that runs, else the next that the guild may open.
int GradeOf(const App::Net::RaidBossInfo::Ack* record) {
    // Without a record the screen starts at the lowest grade, 1.
    if (!record) return 1;
    if (const auto& raid = record->raid) {
        // A raid in another state, or with a grade that the table lacks, falls back to grade 1.
        const bool isKnown =
            raid->state == static_cast<int>(RAID_STATE::RUNNING) || raid->state == static_cast<int>(RAID_STATE::ENDED);
        return isKnown && HasGrade(raid->grade) ? raid->grade : 1;
    }
    // With maxLv 4 this offers grade 5 if the table has it, and otherwise stays at 4.
    return HasGrade(record->maxLv + 1) ? record->maxLv + 1 : record->maxLv;
}

// Counts fights, not members: two in the current raid and three in the history give five, the
// number that the reward bar shows.
size_t JoinsOf(const App::Net::RaidBossInfo::Ack* record) {
    if (!record) return 0;
    size_t joins = record->raid ? record->raid->joins.size() : 0;
    for (const auto& earlier : record->history) joins += earlier->joins.size();
    return joins;
}

}  // namespace

void RaidPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    Global::Data::Guild().SetVisible(true);
    isOpeningRaidAnimation = false;
    // SetDepth returns early when the depth is unchanged. Going back to Invalid makes the call
    // below lay out the list even if the panel was last left on it.
    currentDepth = DepthType::Invalid;
    // A null record is allowed here: it shows grade 1 and a closed raid.
    TakeRecord(data.Get<Opening>(0, {}).record);
    SetDepth(DepthType::MonsterList);
    CallRepeating("Tick", BETWEEN_TICKS, BETWEEN_TICKS);
    TellOldFights();
}

// The user's data takes the new record even if the panel has closed meanwhile; only the redraw
// depends on the lease.
void RaidPanel::AskAnew() {
    const auto take = [self = Lease(this)](const App::Net::RaidBossInfo::Ack& ack) {
        User().SetRaidInfo(Make<App::Net::RaidBossInfo::Ack>(ack));
        if (self) self->Refresh();
    };
    Ask<App::Net::RaidBossInfo>(Make<App::Net::RaidBossInfo::Req>(), take, App::Net::SILENTLY, {.mayGetLost = true});
}

void RaidPanel::Refresh() {
    if (!User().RaidInfo) return;
    // Cleared before TakeRecord, so that its Tick plays the steady animation for the new state at
    // once.
    isOpeningRaidAnimation = false;
    TakeRecord(User().RaidInfo);
    if (currentDepth == DepthType::TeamList) partyEditGroup->Refresh();
}

void RaidPanel::TakeRecord(const RaidRecord& record) {
    raidBossInfo = record;
    // Zero gets past the early return of SetRaidGrade, so bosses and labels are redrawn even when
    // the new record has the same grade.
    curRaidGrade = 0;
    SetRaidGrade(GradeOf(record.Get()));
    dailyRewardGroup->UpdateCount(static_cast<int>(JoinsOf(record.Get())));
    // Setting the grade has drawn the buttons with the previous raidState. Tick derives the new
    // state from the stored record and draws them again, so it must come last.
    Tick();
}

void RaidPanel::SetRaidGrade(int grade) {
    // Grades outside the table are ignored, so callers may step past either end without checking.
    if (grade == curRaidGrade || !HasGrade(grade)) return;
    curRaidGrade = grade;
    const int nightmare = FirstNightmare();
    // Each arrow has the colour of the grade it leads to. If nightmare began at 11, grade 10 would
    // tint only the next arrow, grade 11 likewise, and grade 12 both.
    arrowPrev->tint = grade > nightmare ? VIOLET : Color();
    arrowNext->tint = grade >= nightmare - 1 ? VIOLET : Color();
    for (const Ref<Label>& label : {labelGrade, labelGradeShadow}) label->SetText(App::Data::RaidTierName(grade));
    iconGrade->SetSpriteName(Text::Format("icon_raid_level_{0:00}", grade));
    objNightmareOff->SetActive(grade >= nightmare);
    objNightmareOn->SetActive(grade < nightmare);
    ShowBosses();
    SetButtonState();
}

// Fills the slots in table order; rows of this grade beyond the last slot are left out.
void RaidPanel::ShowBosses() {
    auto slot = monsterSlots.begin();
    for (const auto [index, row] : Table::Reader().Guild_Raid)
        if (row.RaidGrade() == curRaidGrade && slot != monsterSlots.end()) (*slot++)->Init(row);
}

GuildRaidState RaidPanel::GetGuildRaidState() const {
    if (!raidBossInfo || !raidBossInfo->raid) return Raid_Closed;
    const int state = raidBossInfo->raid->state;
    // An unknown state becomes Invalid, for which neither the start nor the quit button is shown.
    if (state < 0 || state > static_cast<int>(RAID_STATE::ENDED)) return Invalid;
    // An ended raid is cleared only when the openings are used up. Until then it counts as closed,
    // which lets officers start the next one.
    if (state == static_cast<int>(RAID_STATE::ENDED))
        return raidBossInfo->RaidOpenNum() >= Table::ConstInt("Raid_Open_Count") ? Raid_Cleared : Raid_Closed;
    if (state != static_cast<int>(RAID_STATE::RUNNING)) return Raid_Closed;
    // A fight counts while its ttl is no older than Raid_Time. With Raid_Time 180 and the clock at
    // 1000, a ttl of 820 still means a battle and 819 doesn't.
    const int64_t oldest = Global::Utils().Secs() - Table::ConstInt("Raid_Time");
    const bool isFought =
        std::ranges::any_of(raidBossInfo->nowList, [=](const auto& now) { return now->ttl >= oldest; });
    return isFought ? Raid_In_Battle : Raid_Opened;
}

void RaidPanel::Tick() {
    // Must come first, because the animation and the buttons are chosen from raidState.
    raidState = GetGuildRaidState();
    SetAnimationState();
    SetButtonState();
    SetRaidElapsedTime();
    SetEventIcon();
    if (currentDepth == DepthType::TeamList) partyEditGroup->ShowButtons();
}

void RaidPanel::SetButtonState() {
    const bool isClosed = raidState == Raid_Closed;
    buttonStart->SetActive(isClosed);
    buttonPrevLevel->SetActive(isClosed);
    buttonNextLevel->SetActive(isClosed);
    buttonNightmare->SetActive(isClosed);
    // At the ends of the table an arrow stays visible but can't be pressed.
    buttonPrevLevel->Get<Button>()->SetEnabled(HasGrade(curRaidGrade - 1));
    buttonNextLevel->Get<Button>()->SetEnabled(HasGrade(curRaidGrade + 1));
    // Officers alone see this button, and only while a raid runs. During the opening animation it
    // is visible but disabled.
    buttonQuit->SetActive(App::Data::IsOfficer() && (raidState == Raid_Opened || raidState == Raid_In_Battle));
    buttonQuit->Get<UIButtonSet>()->SetData(isOpeningRaidAnimation ? ButtonState::Disabled : ButtonState::Enabled);

    const bool isQualified = curRaidGrade <= App::Data::HighestGrade(raidBossInfo.Get());
    btnStartUnqualifiedSet->SetActive(!isQualified);
    // Leaves before the counter text is built, so a grade out of reach shows the disabled button
    // without the openings left.
    if (!isQualified) return buttonStart->Get<UIButtonSet>()->SetData(ButtonState::Disabled);
    const int most = Table::ConstInt("Raid_Open_Count"), used = raidBossInfo ? raidBossInfo->RaidOpenNum() : 0;
    // Shows openings left out of the limit: one used of two gives 1/2. The lower bound of zero
    // keeps the text sensible if more were used than the limit allows.
    buttonStart->Get<UIButtonSet>()->SetData(
        IsPossibleOpenRaid() ? ButtonState::Enabled : ButtonState::Disabled,
        Text::Format("{0}{1}/{2}", UIText("UI_RAID_START_ENTER_TEXT"), std::max(most - used, 0), most));
}

void RaidPanel::SetAnimationState() {
    // The opening clip plays through until its end clears the flag; otherwise the next Tick, at
    // most half a second later, would replace it.
    if (isOpeningRaidAnimation) return;
    const bool isOpen = raidState == Raid_Opened || raidState == Raid_In_Battle;
    mainAnimator->Play(isOpen ? "UI_raid_main_opened" : "UI_raid_main_closed");
}

void RaidPanel::OnAnimEventCompleteOpening() {
    // Cleared before Tick, which would otherwise skip the change to the opened animation.
    isOpeningRaidAnimation = false;
    Tick();
}

void RaidPanel::SetRaidElapsedTime() {
    const LocalTime now = Global::Utils().ToLocalTime();
    // Inside the closing period a fixed text is shown, and before it the time left until it
    // begins.
    const auto closing = App::Data::DailyClose::At(now);
    labelTime->SetText(closing.Covers(now) ? UIText("UI_RAID_TODAY_CLOSE_TEXT")
                                           : Text::Format(UIText("UI_RAID_28"),
                                                          Util::ConvertTimeToLang(closing.begin, now, false, false)));
}

void RaidPanel::SetEventIcon() {
    using enum App::Enum::SHOP_EVENT;
    const auto show = [](App::Enum::SHOP_EVENT kind, const Ref<Node>& badge, const Ref<Label>& label) {
        const auto row = Global::Events()->GetEvent(kind, 0);
        badge->SetActive(static_cast<bool>(row));
        // The label is written only when there is an event row to read; otherwise its badge is
        // hidden.
        if (row) label->SetText(row.IngameNotify());
    };
    show(RAID_REWARD_UP, eventGroup1, labelEvent1);
    show(RAID_HOLY_UP, eventGroup2, labelEvent2);
}

void RaidPanel::SetDepth(DepthType depth) {
    const bool isList = depth == DepthType::MonsterList;
    // Stores the new depth and compares the old one in a single step. A repeated call changes
    // nothing, so the reward group's tweens don't start over.
    if (std::exchange(currentDepth, depth) == depth) return;
    monsterListDepthGroup->SetActive(isList);
    buttonClose->SetActive(isList);
    partyEditGroup->GetNode()->SetActive(!isList);
    buttonGoBack->SetActive(!isList);
    if (isList) dailyRewardGroup->Init();
}

// Decides both how the start button looks and whether a press counts, so the two follow the same
// conditions. A press checks again because the state may have changed since the button was drawn.
bool RaidPanel::IsPossibleOpenRaid() const {
    return App::Data::MayOpenRaid() && raidState == Raid_Closed && !isOpeningRaidAnimation &&
           curRaidGrade <= App::Data::HighestGrade(raidBossInfo.Get());
}

void RaidPanel::OnClickButtonStart() {
    if (!IsPossibleOpenRaid()) return;
    const auto request = Make<RaidBossOpen::Req>();
    request->idx = curRaidGrade;
    const auto take = [self = Lease(this)](const RaidBossOpen::Ack& ack) {
        // Stored before the lease is checked, so the opened raid is known to the user even if this
        // panel has closed.
        User().SetRaidInfo(Make<App::Net::RaidBossInfo::Ack>(ack));
        if (!self) return;
        GameOption::PlayEffect(Audio::Clip("Sound/trumpet"), 0.6f);
        // Set before TakeRecord, whose Tick would otherwise replace the opening clip. If the clip
        // can't start, the flag stays false and the opened animation follows at once.
        self->isOpeningRaidAnimation = self->mainAnimator->Restart("UI_raid_main_opening");
        self->TakeRecord(User().RaidInfo);
    };
    Ask<RaidBossOpen>(request, take, {.covered = true});
}

// The raid can't be called off while somebody fights, which the server knows best.
void RaidPanel::OnClickButtonQuit() {
    // A fight already known on a boss in view is announced without a request. Otherwise the server
    // is asked who fights now, and the question to call off appears only if that answer raises no
    // alarm either.
    if (isOpeningRaidAnimation || (raidState == Raid_In_Battle && SetRaidAlarm())) return;
    const auto take = [self = Lease(this)](const RaidBossNow::Ack& ack) {
        if (!self || !self->raidBossInfo) return;
        self->raidBossInfo->nowList = ack.nowList;
        if (!self->SetRaidAlarm()) self->AskToCallOff();
    };
    Ask<RaidBossNow>(Make<RaidBossNow::Req>(), take, {.covered = true, .mayGetLost = true});
}

void RaidPanel::AskToCallOff() {
    Global::UI::Panel().ShowPanel(
        App::UI::QuestionOpening{.title = "UI_ETC_223", .text = "UI_ETC_224", .yes = On(this, &Self::CallOff)});
}

// Runs after the player's yes. The answer is taken as a full raid record, so the screen can be
// redrawn without asking for one.
void RaidPanel::CallOff() {
    const auto take = [self = Lease(this)](const RaidBossCancel::Ack& ack) {
        User().SetRaidInfo(Make<App::Net::RaidBossInfo::Ack>(ack));
        if (self) self->TakeRecord(User().RaidInfo);
    };
    Ask<RaidBossCancel>(Make<RaidBossCancel::Req>(), take, {.covered = true});
}

// Fetches a fresh record before the party editor opens, since the boss may have fallen or been
// engaged by another member meanwhile. EditParty repeats the checks against that record.
void RaidPanel::OnClickMonsterSelect(int boss_idx) {
    if (currentDepth == DepthType::TeamList || (raidState != Raid_Opened && raidState != Raid_In_Battle)) return;
    if (raidBossInfo->raid->boss.GetOr(boss_idx) == "0") return;
    const auto take = [self = Lease(this), boss_idx](const App::Net::RaidBossInfo::Ack& ack) {
        User().SetRaidInfo(Make<App::Net::RaidBossInfo::Ack>(ack));
        if (!self) return;
        self->TakeRecord(User().RaidInfo);
        self->EditParty(boss_idx);
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        // A closed raid is an expected refusal: the null record shows the raid as closed and the
        // panel stays. Other refusals are shown to the player and end the panel.
        if (self && result == App::Data::RAID_CLOSED) return self->TakeRecord(nullptr);
        App::Net::ShowRefusal(result);
        if (self) self->EndPanel();
    };
    Ask<App::Net::RaidBossInfo>(Make<App::Net::RaidBossInfo::Req>(), take, refused,
                                {.covered = true, .mayGetLost = true});
}

void RaidPanel::EditParty(int boss) {
    const auto& raid = raidBossInfo->raid;
    if (!App::Data::IsRunning(raid.Get()) || raid->boss.GetOr(boss) == "0") return;
    if (SetRaidAlarm(boss)) return;
    // The fresh record may have changed the grade and refilled the slots, so the boss is looked up
    // again; if it is no longer in view, the list stays.
    const auto slot = std::ranges::find(monsterSlots, boss, [](const auto& each) { return each->BossIdx(); });
    if (slot == monsterSlots.end()) return;
    SetDepth(DepthType::TeamList);
    partyEditGroup->Init((*slot)->RaidIdx());
}

// Tells who fights that boss, or any of those in view. False when nobody does.
bool RaidPanel::SetRaidAlarm(int boss) const {
    if (!raidBossInfo) return false;
    for (const auto& now : raidBossInfo->nowList) {
        const bool isShown =
            std::ranges::count(monsterSlots, now->bossId, [](const auto& slot) { return slot->BossIdx(); });
        // Zero stands for any boss in view. Fights against bosses without a slot are passed over,
        // and the first match is enough.
        if (!isShown || (boss != 0 && now->bossId != boss)) continue;
        Global::UI::Panel().ShowPanel(Core::MessageOpening{
            .text = Text::Format(UIText("UI_RAID_GUILD_MEM_BATTIE_ING_TEXT"), now->nick), .hasFairy = true});
        return true;
    }
    return false;
}

void RaidPanel::ResetRaidScene(const Ref<App::Net::RaidBoss::Battle>& now) {
    if (!raidBossInfo) return;
    // Drops the boss's earlier entry first, so the list holds one fight for it. Entries for other
    // bosses stay.
    std::erase_if(raidBossInfo->nowList, [&](const auto& other) { return other->bossId == now->bossId; });
    raidBossInfo->nowList.push_back(now);
    SetRaidAlarm(now->bossId);
    Tick();
}

void RaidPanel::OnClickButtonNightMare() {
    // From a nightmare grade this goes back to 1, from a plain one to the first nightmare grade.
    SetRaidGrade(curRaidGrade >= FirstNightmare() ? 1 : FirstNightmare());
}

void RaidPanel::OnClickButtonRaidInfo() {
    Global::UI::Panel().ShowPanel(UI_PANEL::RAID_DAMAGE_RANK_PANEL);
}

void RaidPanel::OnClickButtonHelp() {
    Global::UI::Panel().ShowPanel(HelpInfoPanel::Opening{.rules = RAID_RULES});
}

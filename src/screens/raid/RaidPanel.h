/*
 * Holds what the raid screen knows: the raid record, the state derived from it, the depth and the
 * grade in view. The public methods bring in news, such as a new record, a chosen boss or another
 * member's fight, and the private ones turn it into what is seen. Because raidState is a stored
 * result, a change inside the record shows only after the next Tick.
 */
#pragma once

#include "net/operations/Raids.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/GuildOpenings.h"
#include "ui/panels/links/GuildScreens.h"

class Animator;
class Label;
class RaidPanelDailyRewardGroup;
class RaidPanelMonsterSlot;
class RaidPartyEditGroup;
class Sprite;
class UIButtonSet;

// Worked out by GetGuildRaidState and distinct from the state number in the record: an ended raid
// may be either closed or cleared.
enum class GuildRaidState { Invalid, Raid_Closed, Raid_Opened, Raid_In_Battle, Raid_Cleared };

// The guild's raid: officers choose a grade and open the gate, then every member chooses a boss and a party.
class RaidPanel : public TSBasePanel, public App::UI::IRaidPanel {
    COMPONENT(RaidPanel, TSBasePanel)
    using Opening = App::UI::RaidOpening;

    void Init(UI_PANEL id, const Args& arguments) override;
    // Redraws nothing by itself; the screen changes when the server's answer arrives.
    void Reload() override { AskAnew(); }
    void Refresh() override;  // the record has changed
    void AskAnew() override;

    // May be null, and so may the raid inside it.
    const Ref<App::Net::RaidBossInfo::Ack>& RaidBossInfo() const { return raidBossInfo; }
    void OnClickMonsterSelect(int boss_idx);
    // Somebody else's fight, which the server has named.
    void ResetRaidScene(const Ref<App::Net::RaidBoss::Battle>& now);

private:
    using RaidRecord = Ref<App::Net::RaidBossInfo::Ack>;
    enum class DepthType { Invalid, MonsterList, TeamList };

    void TakeRecord(const RaidRecord& record);
    void SetRaidGrade(int grade);
    void ShowBosses();
    GuildRaidState GetGuildRaidState() const;

    void Tick();
    void SetButtonState();
    void SetAnimationState();
    void SetRaidElapsedTime();
    void SetEventIcon();
    void SetDepth(DepthType depth);
    void OnAnimEventCompleteOpening();

    bool IsPossibleOpenRaid() const;
    bool SetRaidAlarm(int boss = 0) const;
    void OnClickButtonStart();
    void OnClickButtonQuit();
    void AskToCallOff();
    void CallOff();
    void EditParty(int boss);
    void OnClickButtonPrevLevel() { SetRaidGrade(curRaidGrade - 1); }
    void OnClickButtonNextLevel() { SetRaidGrade(curRaidGrade + 1); }
    void OnClickButtonNightMare();
    void OnClickButtonRaidInfo();
    void OnClickButtonHelp();
    void OnClickButtonGoBack() { SetDepth(DepthType::MonsterList); }

    Ref<RaidPartyEditGroup> partyEditGroup;
    Ref<RaidPanelDailyRewardGroup> dailyRewardGroup;
    // Their number limits how many bosses of a grade are shown, and alarms and the party editor
    // find bosses through them.
    std::vector<Ref<RaidPanelMonsterSlot>> monsterSlots;
    Ref<Animator> mainAnimator;
    Ref<Node> monsterListDepthGroup, eventGroup1, eventGroup2, btnStartUnqualifiedSet, objNightmareOn, objNightmareOff;
    Ref<Node> buttonClose, buttonQuit, buttonStart, buttonPrevLevel, buttonNextLevel, buttonRaidInfo, buttonHelp,
        buttonGoBack, buttonNightmare;
    Ref<Sprite> arrowPrev, arrowNext, iconGrade;
    Ref<Label> labelGrade, labelGradeShadow, labelTime, labelEvent1, labelEvent2;

    RaidRecord raidBossInfo;
    // Can lag behind by one tick, since a battle also ends by age, without any change to the
    // record.
    GuildRaidState raidState = GuildRaidState::Invalid;
    DepthType currentDepth = DepthType::Invalid;
    // The grade in view, which a press on start sends as the one to open.
    int curRaidGrade = 1;
    // Set when the server has granted an opening and the clip starts; cleared by the clip's end,
    // Refresh or Init. While it is set, the raid can be neither started nor called off.
    bool isOpeningRaidAnimation = false;
};

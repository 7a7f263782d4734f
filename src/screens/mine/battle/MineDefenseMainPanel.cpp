/*
 * Drives the mine's battle screen. Init ties it to the current mine battle, builds the party's
 * slots and fills the displays once. After that a routine refreshes rage and clock every tenth of
 * a second, while wave, gold, life and effects change through the setters. Slots are addressed by
 * side and seat number, which is their index in playItems or holdItems. Popups go through HoldFor,
 * which stops the battle until GoOn is called; a video has a hold of its own, released by Resume.
 */
#include "screens/mine/battle/MineDefenseMainPanel.h"

#include "battle/managers/Battle.h"
#include "core/scene/Resource.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/TableLayout.h"
#include "model/user/User.h"
#include "modes/mine/MineDefence.h"
#include "tables/rows/CMine.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/helpers/RageFlames.h"
#include "ui/panels/CoroutineManager.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/GameSpeed.h"
#include "ui/widgets/AnimationComponent.h"
#include "ui/widgets/Rows.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE_RECORD(MineDefenseMainPanel::ItemSlot) {
    FIELD(buttonItem, pref, tooltipPref, icon, aniMgr, animation, tooltip);
}

DESCRIBE(MineDefenseMainPanel) {
    FIELD(buttonReturn, buttonAuto, buttonChangeBegin, buttonChangeCancel, buttonConfirm, playerAccountIcon,
          labelTeamLevel, labelTimer, labelGold, labelRemainMonsterCount, labelWaveNumbers, labelWaveTypes, waveTables,
          frontRage, backRage, playGrid, holdGrid, playCheckList, holdCheckList, timerEffect, timerScale);
    FIELD(objReadyEffect, objClearEffect, objChangeMode, objLifeLost, warnningPanel, objAutoPlay, objGoldBonus,
          objNeedOneMore, objNeedToChoose, buffSetContanier, lifeEffectGrid, curGoldBonus, labelLife, labelRevival,
          labelAutoPlay, labelGoldBonus, labelNeedOneMore, animatorChange, waveInfoAni, buttonItemList);
    CLICK(buttonReturn, OnClickReturnButton);
    CLICK(buttonAuto, OnClickAutoButton);
    CLICK(buttonChangeBegin, OnClickBeginChangeButton);
    CLICK(buttonChangeCancel, SetChangeModefalse);
    CLICK(buttonConfirm, OnClickChangeConfirm);
}

namespace {

using App::Enum::STAGE_STATE;
using HOLD = App::Game::MineDefence::HOLD;

constexpr char STATUS_ROUTINE[] = "corMineDefenceMainPanel";
constexpr Color CALM = Color::White(), ALARMED = Color::Bytes(255, 100, 100);

std::string TagsOf(const App::Game::WaveInfo& wave) {
    std::string tags;
    // The texts are joined without a separator, and a wave without tags gives an empty string.
    for (const std::string& key : wave.info.LevelTag()) tags += Util::UIText(key);
    return tags;
}

void PlayShown(const Ref<Node>& effect, std::string_view clip) {
    // Init leaves these effects inactive, so the node is switched on before its clip starts.
    effect->SetActive(true);
    effect->Get<Animator>()->Restart(clip);
}

}  // namespace

void MineDefenseMainPanel::Init(UI_PANEL id, const Args& arguments) {
    BasePanel::Init(id, arguments);
    mineMgr = Global::Manager::Battle().Now().As<App::Game::MineDefence>();
    // Everything below uses mineMgr unchecked, so a current battle of another kind has to stop the
    // opening here.
    if (!mineMgr) throw GameError("The mine's screen needs its battle");

    // Must come before SetPartyPrefabItem, whose ShowChoices depends on the selection state.
    bubbleState = BUBBLE_STATE::NONE;
    for (const Ref<Node>& part : {objChangeMode, objReadyEffect, objClearEffect, objLifeLost, warnningPanel})
        part->SetActive(false);
    playerAccountIcon->SetSpriteName(Global::Data::User().CurrentSealIcon());
    labelTeamLevel->SetText(std::to_string(Global::Data::User().PartyLv()));
    SetGameSpeedBuffSet();
    SetItemSlots();
    SetPartyPrefabItem();
    // Needs the slots that SetPartyPrefabItem has just made, as it updates every one of them.
    SetText(false);
    SetLife(mineMgr->Life(), false, false);
    SetRevival(mineMgr->Revival());
    SetGoldBonusText("", false);
    // The routine waits before its first refresh, so the clock is drawn once right away.
    ShowStatus();
    // Under the fixed name a further Init replaces the running routine instead of adding a second
    // one.
    Global::UI::Panel().CoroutineManager().Replace(STATUS_ROUTINE, corMineDefence(this));
}

Ref<App::Game::MineDefence> MineDefenseMainPanel::Mine() const {
    return mineMgr;
}

bool MineDefenseMainPanel::IsPlaying() const {
    return mineMgr && !mineMgr->IsBattleEnd();
}

void MineDefenseMainPanel::SetPartyPrefabItem() {
    const auto fill = [this](Slots& slots, const std::vector<Ref<Node>>& seats, bool isPlay) {
        slots.clear();
        for (const Ref<Node>& seat : seats) {
            const auto slot = Rows<PCMineItem>(seat, Template::Find("UI/MineDefense/PCMineItem"), 1).front();
            // The size before the push is the new slot's index, which keeps the slot's own number
            // equal to its place in the list.
            slot->Init(static_cast<int>(slots.size()), isPlay, this);
            slots.push_back(slot);
        }
    };
    fill(playItems, playGrid, true);
    fill(holdItems, holdGrid, false);
    // Waits until both sides are filled, since whether a seat may be chosen can depend on the
    // other side.
    ShowChoices();
}

void MineDefenseMainPanel::ForEachSlot(const std::function<void(PCMineItem&)>& act) const {
    for (const Slots* slots : {&playItems, &holdItems})
        for (const Ref<PCMineItem>& slot : *slots) act(*slot);
}

void MineDefenseMainPanel::SetGameSpeedBuffSet() {
    // The buff set is loaded only once; later calls just update its speed.
    if (!gameSpeed)
        gameSpeed =
            Util::SetChild(buffSetContanier, Global::Manager::Resource().LoadUiResource("UI/Common/BuffSet", true))
                ->Get<UIBuffSet>();
    gameSpeed->SetData(UIBuffSet::BuffType::GameSpeed, Global::UI::Data().GameSpeed().GetSpeed());
}

void MineDefenseMainPanel::GameSpeendBtnClick() {
    // Below double speed there is nothing to switch, so the tap is ignored.
    if (!mineMgr || Global::UI::Data().GameSpeed().GetSpeed() < 2) return;
    mineMgr->SetIgnoreTimeBuff(!mineMgr->IgnoreTimeBuff());
    SetGameSpeedBuffSet();
}

Routine MineDefenseMainPanel::corMineDefence(Ref<MineDefenseMainPanel> screen) {
    while (screen) {
        co_await Wait::Seconds(0.1);
        // The screen can go away during the wait, hence the second test before it is used.
        if (screen) Guard("the mine's clock", [&] { screen->ShowStatus(); });
    }
}

void MineDefenseMainPanel::ShowStatus() {
    if (!mineMgr) return;
    SetRageInfo(mineMgr->RageCount(), mineMgr->RageGuage());
    // A timer that has run below zero is shown as zero, and fractions are cut off, so 59.9 appears
    // as 59 seconds.
    const auto seconds = static_cast<int64_t>(std::max(mineMgr->BattleTimer(), 0.0f));
    labelTimer->SetText(mineMgr->IsSkip() ? Util::UIText("UI_MINE_CLOCK_CLEAR")
                                          : Util::ConvertSecToTimeString(seconds, Util::MINUTES_SECONDS));
}

void MineDefenseMainPanel::SetRageInfo(int count, float gauge) {
    Util::ShowFlames(frontRage, count, gauge, backRage);
}

void MineDefenseMainPanel::SetWaveInfo(int currentWave, bool isChange) {
    if (isChange) waveInfoAni->Restart("UI_minedefense_nextstage");
    for (int row = 0; row < std::ssize(labelWaveNumbers); ++row) {
        // The first row is the current wave and the following ones count up: at wave 12 they show
        // 12, 13, 14 and so on.
        const int number = currentWave + row;
        const App::Game::WaveInfo* wave = mineMgr->GetLevelInfobyWaveNum(number);
        // A random wave stays hidden only while it is still to come. Once it reaches the first row
        // its tags are shown, unless bonus mode puts its own text there.
        const bool isStone = row == 0 && mineMgr->IsBonusMode(), isSecret = row > 0 && wave && wave->isRandom;
        labelWaveNumbers[row]->SetText(wave ? std::to_string(number) : "");
        // The missing wave has to be handled first, because TagsOf needs an existing one.
        labelWaveTypes[row]->SetText(!wave      ? ""
                                     : isSecret ? "????"
                                     : isStone  ? Util::UIText("Mine_WaveID_9001")
                                                : TagsOf(*wave));
        // The layout is renewed after both texts are set, as their widths may have changed.
        waveTables[row]->Reposition();
    }
}

void MineDefenseMainPanel::SetWaveInfoAlone(float currentWave) {
    // Only the number of the first row changes and its type text stays. The fraction is dropped,
    // so 12.7 shows as 12.
    labelWaveNumbers.at(0)->SetText(std::to_string(static_cast<int>(currentWave)));
    waveTables.at(0)->Reposition();
}

void MineDefenseMainPanel::SetRemainMonster(int monsterCount) {
    labelRemainMonsterCount->SetText(Text::Format("{0:n0}", monsterCount));
}

void MineDefenseMainPanel::SetAdvantage(int wave) {
    for (const App::Game::BattleUnit& member : mineMgr->BattleUnitList()) {
        const bool isSuited =
            mineMgr->CharacterRecommended(wave, member.charIdx) == App::Game::RECOMMEND_TYPE::SUITABLE;
        // The standby flag decides which side the seat number refers to; a member whose number
        // lies beyond that side's slots is skipped.
        const Slots& slots = member.isStandBy ? holdItems : playItems;
        if (member.primaryKey < std::ssize(slots)) slots[member.primaryKey]->SetAdvantage(isSuited);
    }
}

void MineDefenseMainPanel::BeginReadyEffect() {
    PlayShown(objReadyEffect, "UI_minedefense_321start");
}

void MineDefenseMainPanel::BeginClearEffect(const std::string& gain) {
    curGoldBonus->SetText(Text::Format(Util::UIText("UI_MINE_WAVECLEAR_BONUS"), gain));
    PlayShown(objClearEffect, "UI_minedefense_waveclear");
}

void MineDefenseMainPanel::SetTimeState(bool isEmergency) {
    labelTimer->tint = isEmergency ? ALARMED : CALM;
    timerEffect->SetEnabled(isEmergency);
    timerScale->SetEnabled(isEmergency);
    if (isEmergency) return;
    // Switching the effects off leaves the label turned and scaled as it was at that moment, so
    // both are set back by hand.
    timerEffect->GetNode()->SetLocalRotation({});
    timerScale->GetNode()->SetLocalScale(Vec3::One());
}

void MineDefenseMainPanel::SetBloodScreen(bool isPlay) {
    warnningPanel->SetActive(isPlay);
}

void MineDefenseMainPanel::SetGoldBonusText(const std::string& text, bool isActive) {
    objGoldBonus->SetActive(isActive);
    labelGoldBonus->SetText(text);
}

void MineDefenseMainPanel::SetText(bool isOnlyGold) {
    labelGold->SetText(mineMgr->Gold().ToDisplay(false));
    // More or less gold can change what is affordable, so the upgrade state is renewed even when
    // only the gold has changed. The auto mode display and the slots' general display are left
    // alone in that case.
    ForEachSlot([](PCMineItem& slot) { slot.SetUpgradeState(); });
    if (isOnlyGold) return;
    const bool isAuto = mineMgr->IsAutoMode();
    objAutoPlay->SetActive(isAuto);
    labelAutoPlay->tint = isAuto ? Color::Bytes(125, 255, 85) : ALARMED;
    ForEachSlot([](PCMineItem& slot) { slot.SetDisplay(); });
}

void MineDefenseMainPanel::SetLevelMotion(bool isPlay, int key, int levels) {
    // A number without a slot is ignored, which also covers calls that come after ReleasePrefab
    // has emptied the lists.
    if (key >= std::ssize(isPlay ? playItems : holdItems)) return;
    PCMineItem& slot = *Slot(isPlay, key);
    slot.SetLevelUpEffect(levels);
    slot.SetText();
    slot.SetUpgradeState();
}

// The two flags only add effects to the new number. Init passes false for both, so opening the
// screen plays neither.
void MineDefenseMainPanel::SetLife(int remain, bool isMinus, bool isGet) {
    if (isGet) {
        if (!partclePlayLifeGet)
            partclePlayLifeGet = Make<ZYUIPartclePlay>(lifeEffectGrid, "Effects/Common/UI/eff_Mine_LifeGet");
        partclePlayLifeGet->Play();
    }
    labelLife->SetText(Text::Format("x{0}", remain));
    if (isMinus) objLifeLost->SetActive(true);
}

void MineDefenseMainPanel::SetRevival(int remain) {
    labelRevival->SetText(Text::Format("x{0}", remain));
}

void MineDefenseMainPanel::SetRevive(bool isPlay, int key) {
    // As in SetLevelMotion, a seat number without a slot does nothing.
    if (key < std::ssize(isPlay ? playItems : holdItems)) Slot(isPlay, key)->SetRevive();
}

void MineDefenseMainPanel::ReleasePrefab() {
    SetBloodScreen(false);
    for (const auto* seats : {&playGrid, &holdGrid})
        for (const Ref<Node>& seat : *seats) ShowRows(seat, {});
    playItems.clear();
    holdItems.clear();
}

void MineDefenseMainPanel::HoldFor(UI_PANEL popup, Args arguments) {
    App::UI::Panel& panels = Global::UI::Panel();
    // The battle is held before the popup opens, so it does not run on behind it.
    mineMgr->Hold(HOLD::POPUP);
    panels.ShowPanel(popup, std::move(arguments));
    // A popup that did not open can give no answer, and without this the hold would never be
    // released.
    if (!panels.IsOpen(popup)) GoOn();
}

void MineDefenseMainPanel::GoOn() {
    // Releases only the popup's hold; one taken for a video remains.
    if (mineMgr) mineMgr->Release(HOLD::POPUP);
}

// Videos are loaded all the time: one that fails says nothing about the popup that holds the battle now.
void MineDefenseMainPanel::Resume() {
    if (mineMgr) mineMgr->Release(HOLD::VIDEO);
}

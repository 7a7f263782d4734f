#pragma once

#include <optional>

#include "core/links/Panels.h"
#include "modes/mine/MineScreen.h"
#include "platform/Screens.h"
#include "screens/main/icons/UIBuffSet.h"
#include "screens/mine/battle/MineGoblin.h"
#include "screens/mine/battle/PCMineItem.h"
#include "ui/panels/base/BasePanel.h"

class AnimationComponent;
class Animator;
class ScaleTween;
class TableLayout;
class TurnTween;
namespace App::Game {
class MineDefence;
}

// The battle in the mine: the run's gold, lives and rage, the waves that come, both teams and three capsules. The mode
// tells it what changes; it takes the player's commands. Each section names the file of its bodies.
class MineDefenseMainPanel : public BasePanel,
                             public App::Game::MineScreen,
                             public Platform::PausedForAdScreen,
                             public GameSpeedScreen {
    COMPONENT(MineDefenseMainPanel, BasePanel)
    // The side from which a change still needs somebody.
    enum class BUBBLE_STATE { NONE, BOTH, PLAY, HOLD };

    void Init(UI_PANEL id, const Args& arguments) override;
    bool ActionAndroidBackButton() override;

    Ref<App::Game::MineDefence> Mine() const;
    bool IsPlaying() const;  // the run has not ended

    // What the mode tells: MineDefenseMainPanel.cpp.

    void SetWaveInfo(int currentWave, bool isChange) override;
    void SetWaveInfoAlone(float currentWave) override;
    void SetRemainMonster(int monsterCount) override;
    void SetAdvantage(int wave) override;
    void BeginReadyEffect() override;
    void BeginClearEffect(const std::string& gain) override;
    void SetTimeState(bool isEmergency) override;
    void SetBloodScreen(bool isPlay) override;
    void SetGoldBonusText(const std::string& text, bool isActive) override;
    void SetText(bool isOnlyGold) override;
    void SetLevelMotion(bool isPlay, int key, int levels) override;
    void SetLife(int remain, bool isMinus, bool isGet) override;
    void SetRevival(int remain) override;
    void SetRevive(bool isPlay, int key) override;
    void ReleasePrefab() override;
    void GameSpeendBtnClick() override;

    // The battle stands while such a popup is open, and its answers let it go on.
    void HoldFor(UI_PANEL popup, Args arguments);
    template <Core::ScreenOpening T>
    void HoldFor(T opening) {
        HoldFor(T::PANEL, {std::move(opening)});
    }
    void GoOn();
    // A video has ended, or could not be shown.
    void Resume() override;

    // Changes by hand, and the buttons: MineChanges.cpp.

    void SetAutoMode(bool on);
    bool IsSelectMode() const { return bubbleState != BUBBLE_STATE::NONE; }
    // Chooses somebody for the change; once more takes it back. The second side's choice makes the change.
    void Choose(bool isPlay, int key);
    void ShowChoices();
    void ShowChange(int playKey, int holdKey) override;
    void SetChangeModefalse() override;

private:
    struct ItemSlot {
        RECORD(ItemSlot)
        Ref<Node> buttonItem, pref, tooltipPref;
        Ref<Sprite> icon;
        Ref<AnimationComponent> aniMgr;
        Ref<Animator> animation;
        Ref<Label> tooltip;
        TweenHandle slide, nextTooltip;
    };
    using Slots = std::vector<Ref<PCMineItem>>;

    void OnCreate() override;
    static Routine corMineDefence(Ref<MineDefenseMainPanel> screen);
    void ShowStatus();
    void SetRageInfo(int count, float gauge);
    void SetPartyPrefabItem();
    void SetGameSpeedBuffSet();

    const Ref<PCMineItem>& Slot(bool isPlay, int key) const { return (isPlay ? playItems : holdItems).at(key); }
    void ForEachSlot(const std::function<void(PCMineItem&)>& act) const;

    void OnClickBeginChangeButton();
    void OnClickChangeConfirm();
    void SetConfirmButton(bool isConfirm, bool isCancel);
    void MoveSeats();
    bool MayChoose(bool isPlay, int key) const;
    PCMineItem::ITEM_STATE ChosenState(bool isPlay) const;
    void SetDisplayBubble(BUBBLE_STATE state);
    void OnClickAutoButton();
    void OnClickReturnButton();
    void OnClickRewardButton();
    void OnClickWaveStopButton();

    // Capsules: MineCapsules.cpp.
    void SetItemSlots();
    void PlaceItemSlots(bool slides);
    void OnClickItemButton(int slot);
    void OnPressItemTootip(int slot, bool isDown);
    void OfferCapsule(int slot);
    void ReqBuySlot(int slot, bool useDiamond);
    void OpenSlot(int slot);

    Ref<Node> buttonReturn, buttonAuto, buttonChangeBegin, buttonChangeCancel, buttonConfirm;
    Ref<Sprite> playerAccountIcon;
    Ref<Label> labelTeamLevel, labelTimer, labelGold, labelRemainMonsterCount;
    std::vector<Ref<Label>> labelWaveNumbers, labelWaveTypes;
    std::vector<Ref<TableLayout>> waveTables;
    std::vector<Ref<Sprite>> frontRage;
    std::vector<Ref<Node>> backRage, playGrid, holdGrid, playCheckList, holdCheckList;
    Ref<TurnTween> timerEffect;
    Ref<ScaleTween> timerScale;
    Ref<Node> objReadyEffect, objClearEffect, objChangeMode, objLifeLost, warnningPanel, objAutoPlay, objGoldBonus;
    Ref<Node> objNeedOneMore, objNeedToChoose, buffSetContanier, lifeEffectGrid;
    Ref<Label> curGoldBonus, labelLife, labelRevival, labelAutoPlay, labelGoldBonus, labelNeedOneMore;
    Ref<Animator> animatorChange, waveInfoAni;
    std::vector<ItemSlot> buttonItemList;

    Lease<App::Game::MineDefence> mineMgr;
    Slots playItems, holdItems;
    BUBBLE_STATE bubbleState = BUBBLE_STATE::NONE;
    std::optional<int> chosenFighter, chosenWaiter;
    Ref<UIBuffSet> gameSpeed;
    Ref<ZYUIPartclePlay> partclePlayLifeGet;
    MineGoblin goblin;
};

/*
 * Shows one seat of the mine's two teams and turns touches on it into commands for the mode. The
 * seat looks its unit up by side and key and remembers just what it last showed. OnFrame compares
 * the two: a new state or occupant redraws the whole seat through SetData, while cooldown, health
 * and rage are refreshed as they run. Init has to come first, because most methods use the panel
 * without a check.
 */
#include "screens/mine/battle/PCMineItem.h"

#include "battle/kinds/PC.h"
#include "battle/show/UpAndFadeNum.h"
#include "engine/base/Time.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/Progress.h"
#include "modes/mine/MineDefence.h"
#include "screens/main/cards/BaseCharItem.h"
#include "screens/mine/battle/MineDefenseMainPanel.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/helpers/WordStyle.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(PCMineItem) {
    FIELD(buttonLevelUP, buttonLevelUpAll, buttonRage, buttonSelect, labelGrade, labelLevel, labelCoolTime, labelGold,
          labelSkillTimer, iconChar, hpForeground, skillIcon, skillIconGray, goldProgress, hpBar, objAutoLevel,
          objRetired, objCoolTime, objEmptySlot, objExistSlot, objRetiredBubble, objAdvantage, skillGrp, skillReadySet,
          skillActiveSet, fxBackPivot, fxFrontPivot, faceGrp, gfxPanel, reviveEffectGrid, goldReady);
    CLICK(buttonLevelUP, OnClickLevelUP);
    CLICK(buttonLevelUpAll, OnClickLevelUP);
    CLICK(buttonSelect, OnClickSelect);
    CLICK(buttonRage, OnClickRage);
}

namespace {

using App::Enum::STAGE_STATE;
using App::Game::BattleUnit;
using enum PCMineItem::ITEM_STATE;

constexpr int LEVEL_UP_SOUND = 10041, REVIVE_SOUND = 10042;
constexpr float FIRST_HOLD = 0.2f, NEXT_HOLD = 0.1f;
constexpr Color PALE = Color::Bytes(120, 120, 120), HEALTHY = Color::Bytes(11, 214, 29),
                HURT = Color::Bytes(255, 55, 55);

}  // namespace

void PCMineItem::OnCreate() {
    for (const Ref<Node>& button : {buttonLevelUP, buttonLevelUpAll}) {
        const Ref<Listener> listener = Listener::Of(button);
        listener->onPress = {this, [this](const Ref<Node>&, bool isDown) { OnPressLevelUP(isDown); }};
        // A finger that slides off the button ends the hold, so no more levels are bought from
        // outside it.
        listener->onDragOut = {this, [this](const Ref<Node>&) { isPress = false; }};
    }
    skillIconGray->grey = true;
    fxListUpgrade = BaseCharItem::AddLevelUpEffects(faceGrp, fxBackPivot, fxFrontPivot);
    fxUpgradeBack = BaseCharItem::AddReadyEffect(fxBackPivot, 1);
    fxUpgradeFront = BaseCharItem::AddReadyEffect(fxFrontPivot, 2);
}

void PCMineItem::Init(int key, bool isFighter, const Ref<MineDefenseMainPanel>& screen) {
    primaryKey = key;
    isPlay = isFighter;
    mdmPanel = screen;
    isAdvantage = isCharing = isPress = false;
    SetData();
}

// Null without a panel, or when the panel has no run. The pointer is fetched anew on each call, so
// a change of seats cannot leave an old unit here.
BattleUnit* PCMineItem::Member() const {
    const auto mine = mdmPanel ? mdmPanel->Mine() : nullptr;
    return mine ? mine->GetBattleUnit(isPlay, primaryKey) : nullptr;
}

// The order decides: a vacant seat is not asked whether it lives, and a fallen unit counts as DEAD
// even with cooldown left.
PCMineItem::ITEM_STATE PCMineItem::CurState() const {
    const BattleUnit* member = Member();
    if (!member || member->IsVacant()) return EMPTY;
    if (!member->IsAlive()) return DEAD;
    return member->coolTime > 0 ? COOLTIME : LEVELUP;
}

void PCMineItem::OnFrame() {
    const BattleUnit* member = Member();
    if (!member) return;
    // The state alone would miss one healthy unit taking the place of another, so the character is
    // compared too.
    if (CurState() != shownState || member->charIdx != shownIdx) {
        SetData();
        mdmPanel->ShowChoices();
    }
    if (shownState == EMPTY || shownState == DEAD) return;
    // Rounded up, so that 0.2 s left still reads 1 and not 0.
    if (shownState == COOLTIME) labelCoolTime->SetText(Text::Format("{0:n0}", std::ceil(member->coolTime)));
    isPlay ? ShowRage() : ShowHealth();
    if (isPress) StepHold();
}

// The order matters: the state and character shown are set first because the steps below read
// them, and SetText stores the price that SetUpgradeState compares with the gold.
void PCMineItem::SetData() {
    const BattleUnit* member = Member();
    shownState = CurState();
    shownIdx = member ? member->charIdx : 0;
    if (shownState != EMPTY) SetIcon();
    SetText();
    SetDisplay();
    SetUpgradeState();
}

void PCMineItem::SetIcon() {
    face = Util::GetCharacterIconOnly(shownIdx);
    iconChar->SetSprite(Util::GetCharacterAtlas(face), face);
    const std::string skill = Util::GetRageSkillIcon(shownIdx);
    for (const Ref<Sprite>& icon : {skillIcon, skillIconGray}) icon->SetSpriteName(skill);
}

void PCMineItem::SetText() {
    const BattleUnit* member = Member();
    if (!member || shownState == EMPTY) return;
    currentGold = mdmPanel->Mine()->GetNeedGold(isPlay, primaryKey);
    labelGrade->SetText(std::to_string(member->Grade()));
    // Levels are shown from zero: a unit of level 1 reads 0.
    labelLevel->SetText(std::to_string(member->level - 1));
    labelGold->SetText(currentGold.ToDisplay(false));
}

void PCMineItem::SetDisplay() {
    const auto mine = mdmPanel->Mine();
    const bool selects = mdmPanel->IsSelectMode(), isDead = shownState == DEAD, isFit = shownState == LEVELUP;
    objExistSlot->SetActive(shownState != EMPTY);
    objEmptySlot->SetActive(shownState == EMPTY);
    objRetired->SetActive(isDead);
    objRetiredBubble->SetActive(isDead && mine->Revival() > 0);
    objCoolTime->SetActive(shownState == COOLTIME);
    objAutoLevel->SetActive(isPlay && !isDead && mine->IsAutoMode());
    objAdvantage->SetActive(isAdvantage && !isDead);
    iconChar->tint = isDead ? PALE : Color();
    hpBar->GetNode()->SetActive(!isPlay && !isDead);

    skillGrp->SetActive(isPlay && isFit);
    buttonRage->SetActive(isPlay && isFit && !selects);
    buttonLevelUP->SetActive(isPlay && isFit && !selects);
    // This button serves the waiting team, cooling down or not, and the fallen of both teams, for
    // whom the click asks about a revival. A fighter who is cooling down has neither button.
    buttonLevelUpAll->SetActive((!isPlay || isDead) && shownState != EMPTY && !selects);
    buttonSelect->SetActive(selects);
    // Once both buttons are gone the hold ends here too, without waiting for the finger's release.
    if (!buttonLevelUP->IsActive() && !buttonLevelUpAll->IsActive()) isPress = false;
}

void PCMineItem::SetUpgradeState() {
    const BigInteger& gold = mdmPanel->Mine()->Gold();
    // A price of zero counts as no price, so it does not make the seat look ready.
    const bool isReady = !currentGold.IsZero() && gold >= currentGold;
    goldReady->SetActive(isReady);
    Util::ChangeStyle(labelGold, isReady ? "price" : "price-off");
    // Gold above the price fills the bar outright; otherwise the price is tested for zero before
    // it divides.
    goldProgress->SetFill(gold > currentGold ? 1 : currentGold.IsZero() ? 0 : (gold / currentGold).ToFloat());
    for (const Lease<Node>& glow : {fxUpgradeBack, fxUpgradeFront})
        if (glow) glow->SetActive(isReady && shownState != DEAD);
}

// The flag is kept even when the mark stays hidden, so SetDisplay can bring the mark back once the
// fallen unit is revived.
void PCMineItem::SetAdvantage(bool isActive) {
    isAdvantage = isActive;
    objAdvantage->SetActive(isActive && shownState != EMPTY && shownState != DEAD);
}

void PCMineItem::ShowHealth() {
    // Member is not checked here or in ShowRage: OnFrame has already turned away a missing, vacant
    // or fallen unit.
    const float share = Member()->unit->PercentHP();
    hpBar->SetValue(share);
    hpForeground->tint = share < 0.1f ? HURT : HEALTHY;
}

void PCMineItem::ShowRage() {
    const Lease<App::Unit::PC>& unit = Member()->unit;
    const bool isCharged = mdmPanel->Mine()->RageCount() > 0, isRaging = unit->RageMode();
    // The exchange stores the new value and returns the old one, so the tween restarts on the step
    // from no charge to a charge and not in each frame that has one.
    if (std::exchange(isCharing, isCharged) != isCharged && isCharged) skillGrp->Get<ScaleTween>()->Restart();
    skillReadySet->SetActive(isCharing && !isRaging);
    skillActiveSet->SetActive(isRaging);
    skillIcon->GetNode()->SetActive(isCharing || isRaging);
    // During a rage the icon's fill follows the time left; a waiting charge shows it whole.
    skillIcon->SetFill(isRaging ? unit->RageTime() / Table::Const("Mine_Rage_Charge") : 1);
    labelSkillTimer->SetText(isRaging ? Text::Format("{0:0}", unit->RageTime()) : "");
}

void PCMineItem::SetLevelUpEffect(int levels) {
    for (const Lease<Effect>& effect : fxListUpgrade)
        if (effect) effect->Play();
    // Levels gained while the number is still rising are added to it, so quick purchases do not
    // pile up numbers over the face.
    if (gained && gained->IsPlaying()) {
        gained->Grow(levels);
    } else {
        gained = Instantiate("UI/Common/UpAndFadeNum", gfxPanel)->Get<UpAndFadeNum>();
        gained->Play(levels);
    }
    pop.Kill();
    // A killed pop may leave the face anywhere between 0.9 and full size, and the next one would
    // take that for its start.
    faceGrp->SetLocalScale(Vec3::One());
    pop = Tweens::Scale(faceGrp, 0.9f, 0.1f).With(Ease::LINEAR).Loops(2, true);
    SetFace(true);
    // The wait starts over with each level gained, so during a quick series the face changes back
    // 0.3 s after the last one.
    faceBack.Kill();
    faceBack = Tweens::Later(this, 0.3f, Action(this, [this] { SetFace(false); }));
}

void PCMineItem::SetFace(bool isLevelling) {
    // Not every atlas need hold the "_enhance" picture; without it the usual face stays.
    const std::string levelling = face + "_enhance";
    iconChar->SetSpriteName(isLevelling && iconChar->AtlasHolds(levelling) ? levelling : face);
}

void PCMineItem::SetRevive() {
    // The effect is made at the first revival and played again at later ones.
    if (!partclePlayRevive)
        partclePlayRevive = Make<ZYUIPartclePlay>(reviveEffectGrid, "Effects/Common/UI/eff_Mine_RevivalPortrait");
    partclePlayRevive->Play();
    SetData();
}

void PCMineItem::SetAnimation(std::string_view move) {
    // The animator sits two nodes above the slot, so the prefab's nesting must stay as it is; a
    // seat without an animator is left still.
    const Ref<Node> seat = GetNode()->Parent()->Parent();
    if (const Ref<Animator> animator = seat->Get<Animator>())
        animator->Restart("UI_minedefense_characte_slotitem_" + std::string(move));
}

void PCMineItem::StepHold() {
    timePress += Time::Delta();
    if (timePress < FIRST_HOLD) return;
    // Set back to 0.1 s and not to zero: the first purchase comes after 0.2 s of holding, and each
    // further one after another 0.1 s.
    timePress = FIRST_HOLD - NEXT_HOLD;
    const int before = Member()->level;
    mdmPanel->Mine()->LevelUpCharacter(isPlay, primaryKey, true);
    // The purchase may fail, for instance for want of gold, so the sound depends on the level
    // having really risen.
    if (Member()->level > before) Table::PlaySound(LEVEL_UP_SOUND);
}

// Called for press and release alike. Both turn auto mode off, but a hold begins just on a press,
// and not on a fallen or empty seat.
void PCMineItem::OnPressLevelUP(bool isDown) {
    if (!mdmPanel->IsPlaying()) return;
    mdmPanel->SetAutoMode(false);
    isPress = isDown && (shownState == LEVELUP || shownState == COOLTIME);
    timePress = 0;
}

void PCMineItem::OnClickLevelUP() {
    if (!mdmPanel->IsPlaying()) return;
    isPress = false;
    if (shownState == DEAD) return AskToRevive();
    Table::PlaySound(LEVEL_UP_SOUND);
    mdmPanel->Mine()->LevelUpCharacter(isPlay, primaryKey, false);
}

void PCMineItem::AskToRevive() {
    const auto mine = mdmPanel->Mine();
    // Without a revival left there is no question, and the battle is not held.
    if (mine->Revival() < 1) return;
    const Action revive(this, [this] {
        mdmPanel->GoOn();
        Table::PlaySound(REVIVE_SOUND);
        mdmPanel->Mine()->ReviveCharacter(isPlay, primaryKey);
    });
    // HoldFor stops the battle, so no and close must also lead to GoOn, or it would stay stopped
    // after the popup.
    const Action goOn(this, [this] { mdmPanel->GoOn(); });
    mdmPanel->HoldFor(App::UI::QuestionOpening{
        .title = "UI_MINE_POPUP_REVIVAL_TITLE",
        .text = Text::Format(Util::UIText("UI_MINE_POPUP_REVIVAL_DESC"), Table::ConstInt("Mine_Rage_Duration"),
                             mine->RevivalGold().ToDisplay(false)),
        .yes = revive,
        .no = goOn,
        .close = goOn});
}

void PCMineItem::OnClickSelect() {
    mdmPanel->Choose(isPlay, primaryKey);
}

void PCMineItem::OnClickRage() {
    const BattleUnit* member = Member();
    // ShowRage refreshes isCharing just for living units, so it can be out of date here; life and
    // a running rage are checked again.
    if (!isCharing || !member || !member->IsAlive() || member->unit->RageMode()) return;
    skillGrp->Get<ScaleTween>()->Restart();
    mdmPanel->Mine()->BeginRageMode(*member->unit);
}

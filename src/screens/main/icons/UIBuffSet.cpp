/*
 * Fills one pooled icon according to the kind of boost it stands for. The setters all pass through
 * SetKind, which switches the parts when the kind changes, and then add what is special to that
 * kind: a speed, a sum, or the symbol of a coin or booster. The row indexes they store are read
 * again on a tap, when the bubble's text is built. ResetInfo clears this state so that the icon
 * can be given another kind.
 */
#include "screens/main/icons/UIBuffSet.h"

#include "battle/managers/Battle.h"
#include "core/settings/CInfo.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/tween/Tween.h"
#include "model/rules/GameStats.h"
#include "tables/Tables.h"
#include "tables/rows/CCaveBuffInfo.h"
#include "tables/rows/CPassive.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/CaveBuffs.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"
#include "ui/views/BuffShopMap.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

DESCRIBE(UIBuffSet) {
    FIELD(runSpeedSet, gameSpeedSet, powerBuffSet, foodBuffSet, LuckyCoinBuffSet, animSet, normalAnimObj,
          luckyCoinAnimObj, buttonSet, luckyCoinIconContainer, luckyCoinFxContainer, labelTime, labelPowerBuff,
          iconGameSpeed, usualSpeed, iconLuckyCoinBuff, backgroundObj, luckyCoinBackgroundObj, speechBubbleObj,
          labelSpeechBubble);
    METHOD(OnCompleteLuckyCoinBuffAnimation);
    CLICK(buttonSet, OnClickButton);
}

namespace {

using App::Enum::STATS;
using enum UIBuffSet::BuffType;

// Stats of the account, whatever target their row names.
bool IsPriceStat(STATS stat) {
    // The first test relies on the order of the enum: a stat inserted between these two becomes a
    // price stat as well.
    return (stat >= STATS::QUEST_REWARD && stat <= STATS::MOVSPD_NON) || stat == STATS::OFF_LIMIT ||
           stat == STATS::SLEEP_KARMA;
}

// False in the caves, where a run keeps its speed.
bool PassOnSpeedTap() {
    bool isHeard = false;
    for (const auto id : Global::UI::Panel().OpenIds()) {
        auto* screen = Global::UI::Panel().As<GameSpeedScreen>(id);
        if (!screen) continue;
        screen->GameSpeendBtnClick();
        isHeard = true;
    }
    return isHeard;
}

}  // namespace

void UIBuffSet::OnCreate() {
    labelTime->SetFont(Global::Info().Language == "TH" ? "Font/NotoSansThaiBold" : "Font/Headline");
}

// An item that is missing from the shop data, has no purchase or has run out adds nothing. If the
// two are worth 20 and 30, the sum is 50, and 30 once the first has ended.
float UIBuffSet::PowerValue() {
    using namespace App::Game::GameStats;
    float sum = 0;
    const auto& shop = Global::UI::Data().BuffShop();
    for (const int id : POWER_ITEMS) {
        const auto item = shop.Contains(id) ? shop[id]->BuffShopItem() : nullptr;
        if (item && !HasRunOut(*item, shop[id]->Info()))
            sum += static_cast<float>(GetShopBuffValue(item->Level(), shop[id]->Info()));
    }
    return sum;
}

// Each new stage sets all icons again: the time left and the words that somebody reads stay.
void UIBuffSet::SetKind(BuffType kind) {
    if (type == kind) return;
    type = kind;
    labelTime->SetText("");
    labelTime->GetNode()->SetActive(true);
    usualSpeed->SetActive(false);
    CloseBubble();

    runSpeedSet->SetActive(type == RunSpeed);
    gameSpeedSet->SetActive(type == GameSpeed);
    powerBuffSet->SetActive(type == Power);
    foodBuffSet->SetActive(type == Food);
    LuckyCoinBuffSet->SetActive(type == LuckyCoin || type == Booster);
    // A booster shares the coin's set but shows both backgrounds, while a lucky coin shows just
    // its own.
    luckyCoinBackgroundObj->SetActive(type == LuckyCoin || type == Booster);
    backgroundObj->SetActive(type != LuckyCoin);
}

// Which of the two animations is chosen depends on the type, so SetKind must have run before.
void UIBuffSet::ToggleActivation(bool on) {
    animSet->SetActive(on);
    luckyCoinAnimObj->SetActive(type == LuckyCoin);
    normalAnimObj->SetActive(type != LuckyCoin);
}

void UIBuffSet::SetData(BuffType t, int speed) {
    SetKind(t);
    // The game speed leaves early because ShowSpeed decides about the animation itself: at normal
    // speed it has to be off.
    if (t == GameSpeed) return ShowSpeed(speed);
    if (t == Power) labelPowerBuff->SetText(Text::Format("+{0}", PowerValue()));
    if (t != None && t != Booster) ToggleActivation(true);
}

void UIBuffSet::ShowSpeed(int speed) {
    // A mode that ignores the time buff looks like normal speed even at 2 or 3: first icon, no
    // remaining time.
    const bool boosted = speed > 1 && !Global::Manager::Battle().Now()->IgnoreTimeBuff();
    ToggleActivation(boosted);
    iconGameSpeed->SetSpriteName(!boosted ? "icon_speed_01" : speed == 2 ? "icon_speed_02" : "icon_speed_03");
    labelTime->GetNode()->SetActive(boosted);
    usualSpeed->SetActive(!boosted);
}

void UIBuffSet::SetCoinKind(BuffType kind, int order) {
    buffOrder = order;
    SetKind(kind);
    ToggleActivation(true);
    // The effect is made once and outlives ResetInfo, so a reused icon does not pile up copies.
    if (!arrivalEffect) arrivalEffect = Instantiate("Effects/UI/eff_UI_skillup", luckyCoinFxContainer);
}

void UIBuffSet::SetLuckyCoinData(int order, int idx, bool is_new) {
    SetCoinKind(LuckyCoin, order);
    const auto row = Table::Reader().Passive.Find(idx);
    if (!row) return;
    // SetKind closes the bubble when the kind changes; here the kind may be the same but the coin
    // another, and an open bubble would describe the old one.
    if (luckyCoinBuffIdx != idx) CloseBubble();
    luckyCoinBuffIdx = idx;
    ShowSymbol(row.SkillIcon(), is_new);
}

void UIBuffSet::SetBoosterData(int order, int buffIdx, int charIdx, bool isEffect) {
    // This is kept for later, because the effect is played when the symbol's animation completes
    // and not here.
    isLuckyCointEffect = isEffect;
    SetCoinKind(Booster, order);
    const auto row = Table::Reader().CaveBuffInfo.Find(buffIdx);
    if (!row) return;
    if (boosterBuffIdx != buffIdx) CloseBubble();
    boosterBuffIdx = buffIdx;
    boosterCharIdx = charIdx;
    ShowSymbol(row.BuffIcon(), isEffect);
}

void UIBuffSet::ShowSymbol(const std::string& name, bool arrives) {
    iconLuckyCoinBuff->SetSpriteName(name);
    if (!arrives) return;
    for (const Ref<Tween>& tween : luckyCoinIconContainer->GetAllBelow<Tween>()) tween->Restart();
}

// Both conditions matter: ResetInfo sets the flag to true, but the effect exists only after
// SetCoinKind has run.
void UIBuffSet::OnCompleteLuckyCoinBuffAnimation() {
    if (isLuckyCointEffect && arrivalEffect) Effect::PlayAll(arrivalEffect);
}

void UIBuffSet::UpdateInfo(int64_t ttl) {
    labelTime->SetText(ttl < 1 ? "" : Util::ConvertSecToTimeUnitString(ttl));
}

void UIBuffSet::ResetInfo() {
    // With the type at None, the next real kind passes the early return in SetKind and sets up all
    // parts afresh, even if it is the same kind as before.
    type = None;
    labelTime->SetText("");
    boosterCharIdx = luckyCoinBuffIdx = boosterBuffIdx = 0;
    isLuckyCointEffect = true;
}

void UIBuffSet::OnClickButton() {
    // The tap goes to the open screens first, and the bubble explains the speed only if none of
    // them takes it.
    if (type == GameSpeed && !PassOnSpeedTap()) Say(Util::UIText("UI_Cave_Main_Speed_Text"), gameSpeedSet);
    if (type == RunSpeed) Say(Util::UIText("UI_ETC_203"), runSpeedSet);
    if (type == LuckyCoin && luckyCoinBuffIdx != 0) Say(LuckyCoinText(), LuckyCoinBuffSet);
    // An index of 0 means no row has been set, so there is nothing to explain. The booster passes
    // no icon, so just its bubble is raised.
    if (type == Booster && boosterBuffIdx != 0) Say(BoosterText(), nullptr);
}

void UIBuffSet::Say(const std::string& text, const Ref<Node>& part) {
    labelSpeechBubble->SetText(text);
    Explain("MainPanel_RunBuffDesc", part, speechBubbleObj);
}

std::string UIBuffSet::LuckyCoinText() const {
    using App::Enum::STAT_TARGET;
    const auto row = Table::Reader().Passive[luckyCoinBuffIdx];
    const auto stat = static_cast<STATS>(row.Type());
    // The names and values are looked up by target and stat together, so account stats must be
    // filed under PRICE whatever their row says.
    const auto target = IsPriceStat(stat) ? STAT_TARGET::PRICE : static_cast<STAT_TARGET>(row.Target());
    auto& views = Global::UI::Data();
    return Text::Format("+{0} {1}", Util::UIText(views.StatsName().At(target).At(stat)),
                        views.GetStatsString(target, stat, App::UI::STATS_UNIT_TYPE::CHAR, row.Parameter(0)));
}

std::string UIBuffSet::BoosterText() const {
    const auto& units = Global::UI::Data().Unit();
    std::string prefix;
    // A known unit gives its name as prefix and WHOLE_PARTY the text for all; any other index,
    // such as the 0 left by ResetInfo when no unit has it, gives no prefix.
    if (units.Contains(boosterCharIdx))
        prefix = Text::Format("[{0}] ", units[boosterCharIdx]->Desc().Name);
    else if (boosterCharIdx == WHOLE_PARTY)
        prefix = Text::Format("[{0}] ", Util::UIText("UI_Cave_LuckyCoin_All", "파티 전체 전용"));
    return prefix + Util::GetCaveBuffText(boosterBuffIdx);
}

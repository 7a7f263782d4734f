/*
 * Draws one character's card: icon, level, grade, cost and the effects that show whether a
 * level-up is possible. Init binds the card to a character and may be called again for a refresh;
 * IsAbleLevelUp then sets the look from gold, cost and level cap. The helper has a further look
 * while the bought automatic level-up runs. ScaleParticle plays the pop of a level-up, and SetFace
 * with CheckIconName shows the levelling face for a while.
 */
#include "screens/main/cards/BaseCharItem.h"

#include "core/enums/HELPER.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/tween/TweenKinds.h"
#include "model/rules/GameStats.h"
#include "model/rules/ShopTime.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/helpers/WordStyle.h"
#include "ui/views/BuffShopMap.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

DESCRIBE(BaseCharItem) {
    // These may be missing on a card and are tested before use; the fields below are used without
    // a test and have to be set.
    OPTIONAL_FIELD(fxBackPivot, fxFrontPivot, nameLabel, autoLevelUpObj);
    FIELD(levelMaxGroup, charIcon, levelLabel, gradeLabel, NormalGrp, ChargedGrp, AutoPenguinGrp, faceGrp, levGrp,
          gradeGrp, infoGrp, gfxPanelGroup, levelUpCostInfo, levelUpCostInfoGraph);
}

using App::Enum::HELPER;

namespace {

constexpr int AUTO_LEVEL_UP_ITEM = 17;
constexpr int READY_TWEEN_GROUP = 1;
constexpr float FACE_SECONDS = 2;
constexpr std::string_view LEVELLING_FACE = "_enhance";

Ref<App::UI::Unit> ViewOf(int idx) {
    return Global::UI::Data().Unit()[idx];
}

const BigInteger& Gold() {
    return Global::Data::User().Assets()[App::Enum::ASSET::GOLD]->Value();
}

// The stat raises the constant: 100 and a stat of 20 give 120, so level 119 can still rise and 120
// cannot.
int LevelCap() {
    const App::Net::Stats& stats = Global::Data::User().GetPlayerReadStats();
    return Table::ConstInt("CHAR_MAX_LEVEL") + ToInt(stats[App::Enum::STATS::MAX_CHAR_LV]);
}

}  // namespace

void BaseCharItem::Init(int charIdx) {
    idx = charIdx;
    iconName = idx == HELPER::CHAR_INDEX ? Util::GetHelperIconOnly(idx) : Util::GetCharacterIconOnly(idx);
    charIcon->SetAtlas(Util::GetCharacterAtlas(iconName));
    // A refresh during a level-up leaves the levelling face alone; CheckIconName takes it back
    // when its time is over.
    if (charIcon->SpriteName() != iconName + std::string(LEVELLING_FACE)) charIcon->SetSpriteName(iconName);
    if (nameLabel) nameLabel->SetText(ViewOf(idx)->Desc().Name);

    // Init runs on each refresh, so the effects are made only while the list is empty and do not
    // pile up.
    if (fxListUpgrade.empty()) SetFx();

    SetDisplay();
    IsAbleLevelUp();
    SetAutoLevelUpObj(App::Game::GameStats::IsStageMode());
}

// The effect is smaller on screens narrower than 16:9.
Ref<Node> BaseCharItem::AddReadyEffect(const Ref<Node>& pivot, int number) {
    if (!pivot) return nullptr;
    // Units of 1600 by 1200 give 900 / 1200 = 0.75; at 16:9 the result is 1, and wider screens are
    // capped there.
    const float k = std::min(Screen::Units().x * 0.5625f / Screen::Units().y, 1.f);
    const Ref<Node> effect =
        Instantiate(Text::Format("Effects/Common/UI/eff_Char_powerup_ready_{0:00}", number), pivot);
    for (const Ref<Node>& child : effect->Children()) child->SetLocalScale(child->LocalScale() * k);
    return effect;
}

std::vector<Lease<Effect>> BaseCharItem::AddLevelUpEffects(const Ref<Node>& face, const Ref<Node>& back,
                                                           const Ref<Node>& front) {
    const Ref<Node> levelUp = Instantiate("Effects/Common/UI/eff_Char_Enhance", face);
    levelUp->SetName("LevelUpEffect");
    levelUp->SetLocalPosition({0, -20, 0});
    std::vector<Lease<Effect>> effects;
    for (const Ref<Node>& node : {levelUp, AddReadyEffect(back, 5), AddReadyEffect(front, 6)}) {
        // A card without a pivot yields no effect for it.
        if (!node) continue;
        for (const Ref<Effect>& effect : node->GetAllBelow<Effect>()) effects.push_back(effect);
    }
    return effects;
}

void BaseCharItem::SetFx() {
    fxListUpgrade = AddLevelUpEffects(faceGrp, fxBackPivot, fxFrontPivot);
    fxUpgradeBack = AddReadyEffect(fxBackPivot, 1);
    fxUpgradeFront = AddReadyEffect(fxFrontPivot, 2);
    // Only the helper gets the automatic pair. On other cards those leases stay empty, and
    // ShowReadyEffects passes over them.
    if (idx != HELPER::CHAR_INDEX) return;
    fxUpgradeBackAutoUp = AddReadyEffect(fxBackPivot, 3);
    fxUpgradeFrontAutoUp = AddReadyEffect(fxFrontPivot, 4);
}

void BaseCharItem::SetDisplay() {
    SetLevelText();
    SetGradeText();
}

void BaseCharItem::SetLevelText() {
    levelLabel->SetText(Text::Format("+{0}", ViewOf(idx)->Base()->Level()));
}

void BaseCharItem::SetGradeText() {
    const int grade = ViewOf(idx)->Grade();
    gradeLabel->SetText(std::to_string(grade));
    gradeGrp->SetActive(grade > 0 && idx != HELPER::CHAR_INDEX);
}

bool BaseCharItem::CanLevelUp() const {
    const Ref<App::UI::Unit> unit = ViewOf(idx);
    return unit->Base()->Level() < LevelCap() && Gold() >= unit->GetLevelUpCost();
}

void BaseCharItem::IsAbleLevelUp() {
    const Ref<App::UI::Unit> unit = ViewOf(idx);
    // The & belongs to gold alone: gold refers to the user's asset, while cost is a value of its
    // own.
    const BigInteger &gold = Gold(), cost = unit->GetLevelUpCost();
    const bool atCap = unit->Base()->Level() >= LevelCap();
    const bool ready = CanLevelUp();
    const bool byItself = AutoLevelUpMode();
    // At the cap the automatic look gives way to the normal one, so that the maximum is visible.
    const bool autoLook = byItself && !atCap;

    levelUpCostInfo->SetText(atCap ? Util::UIText("UI_ETC_067") : cost.ToDisplay(false));
    Util::ChangeStyle(levelUpCostInfo, ready || autoLook ? "price" : "price-off");
    // The comparison comes first, so the division is reached only when gold falls short of the
    // cost; the bar then shows the share already saved.
    levelUpCostInfoGraph->SetFill(gold >= cost ? 1 : (gold / cost).ToFloat());
    levelMaxGroup->SetActive(atCap);
    // Exactly one of these three groups is shown: autoLook picks AutoPenguinGrp, and otherwise
    // ready decides between the other two.
    ChargedGrp->SetActive(ready && !autoLook);
    NormalGrp->SetActive(!ready && !autoLook);
    AutoPenguinGrp->SetActive(autoLook);
    GetTweenUpgradable()->Play(ready);
    ShowReadyEffects(ready && !byItself, ready && byItself);
}

void BaseCharItem::ShowReadyEffects(bool byHand, bool byItself) {
    const auto show = [](const Lease<Node>& effect, bool shown) {
        if (effect) effect->SetActive(shown);
    };
    show(fxUpgradeBack, byHand);
    show(fxUpgradeFront, byHand);
    show(fxUpgradeBackAutoUp, byItself);
    show(fxUpgradeFrontAutoUp, byItself);
}

Ref<Tween> BaseCharItem::GetTweenUpgradable() {
    // Looked up on first use and kept; faceGrp needs a tween of group 1, as the first one found is
    // taken.
    if (!tweenUpgradable) tweenUpgradable = Tween::OfGroup(faceGrp, READY_TWEEN_GROUP).at(0);
    return tweenUpgradable;
}

bool BaseCharItem::AutoLevelUpMode() const {
    return idx == HELPER::CHAR_INDEX && IsAutoLevelUpRunning();
}

bool BaseCharItem::IsAutoLevelUpRunning() {
    const auto& shop = Global::UI::Data().BuffShop();
    // An item that is missing from the shop counts as not running.
    const auto item = shop.Contains(AUTO_LEVEL_UP_ITEM) ? shop[AUTO_LEVEL_UP_ITEM]->BuffShopItem() : nullptr;
    return item && App::ShopTime::SecondsLeft(*item) > 0;
}

void BaseCharItem::SetAutoLevelUpObj(bool b) {
    if (autoLevelUpObj) autoLevelUpObj->SetActive(b && IsAutoLevelUpRunning());
}

void BaseCharItem::PlayParticle() {
    // The helper levelling by itself would otherwise set off the burst again and again.
    if (AutoLevelUpMode()) return;
    for (const Lease<Effect>& effect : fxListUpgrade) effect->Play();
}

void BaseCharItem::ScaleParticle(Action action) {
    const Ref<ScaleTween> pop = faceGrp->Get<ScaleTween>();
    // The pop may still be running from the level-up before. Its callback is raised now, because
    // Set replaces it and the earlier action would be lost.
    if (pop->IsEnabled()) pop->onFinished.RaiseGuarded("a pop cut short");
    pop->onFinished.Set(Action(this, [this, action] {
        PlayParticle();
        action();
    }));
    pop->Restart();
}

void BaseCharItem::SetFace(bool is_enhancing) {
    const std::string levelling = iconName + std::string(LEVELLING_FACE);
    // An atlas without the levelling face keeps the plain icon, so no missing sprite is asked for.
    charIcon->SetSpriteName(is_enhancing && charIcon->AtlasHolds(levelling) ? levelling : iconName);
    iconTime = 0;
}

void BaseCharItem::SetCharIconGrayScale(bool b) {
    charIcon->grey = b;
}

// Counts down by the frame's time and so has to be called each frame. The first call that finds
// another sprite starts 2 seconds, and the plain icon returns when they are used up. SetFace
// zeroes the timer, so a further level-up starts the full time again.
void BaseCharItem::CheckIconName() {
    if (iconName.empty() || charIcon->SpriteName() == iconName) {
        iconTime = 0;
        return;
    }
    if (iconTime <= 0) iconTime = FACE_SECONDS;
    iconTime -= Time::Delta();
    if (iconTime <= 0) SetFace(false);
}

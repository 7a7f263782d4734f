/*
 * Shows the helper's quest on his card and runs the bubble beside it. ProcessBar is fed from
 * outside with the progress of the quest: it fills the bar and, on a reward, renews the text and
 * plays the coins. The bubble runs on its own clock from OnFrame, once the user's data is loaded.
 * The coin effect may live outside the card's own node, so this class places it and destroys it.
 */
#include "screens/main/cards/HelperItem.h"

#include "battle/kinds/Helper.h"
#include "battle/managers/Battle.h"
#include "engine/base/Time.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/effect/Effect.h"
#include "engine/widgets/ScrollView.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"

DESCRIBE(HelperItem) {
    FIELD(front, boxLabel, coinCoolTimeObject, coinPivot, tipObject, tipLable);
}

namespace {

using App::Unit::Helper;

constexpr float COIN_EFFECT_SCALE = 80;
// The bubble's steps; it is hidden in the first.
constexpr std::array<std::string_view, 3> TIPS = {"", "UI_ETC_232", "UI_ETC_233"};

bool IsHelperOnTheRoad() {
    return static_cast<bool>(Global::Manager::Battle().Now()->Helper());
}

}  // namespace

void HelperItem::Init(int charIdx) {
    BaseCharItem::Init(charIdx);
    // Init may run again for the same card; the effect is made once.
    if (!coinEffect) AllocateCoinEffect();
}

void HelperItem::AllocateCoinEffect() {
    // Beside the view that cuts the cards off, so that the coins may fly over its edge.
    const Ref<ScrollView> view = GetNode()->GetAbove<ScrollView>();
    coinEffect = Instantiate("Effects/Common/UI/eff_Helper_GetGold", view ? view->GetNode()->Parent() : coinPivot);
    coinEffect->SetLocalScale(Vec3::One() * COIN_EFFECT_SCALE);
}

void HelperItem::SetDisplay() {
    BaseCharItem::SetDisplay();
    // Without a helper there is no quest to describe. isDisplay then stays false, so ProcessBar
    // tries again at its next call.
    if (!IsHelperOnTheRoad()) return;
    boxLabel->SetText(Text::Format("{0} / {1:0.#}{2}", Helper::GetQuestReward().ToDisplay(false),
                                   Helper::GetQuestCoolTime(), Util::UIText("UI_Character_024")));
    isDisplay = true;
}

void HelperItem::ProcessBar(float process, float CoolTime, bool isReward) {
    if (!isDisplay || isReward) SetDisplay();
    // A cooldown of zero shows an empty bar instead of dividing by it.
    front->SetFill(CoolTime > 0 ? process / CoolTime : 0);
    if (!isReward) return;
    // The effect does not move with the card when it hangs beside the scroll view, so it is
    // brought to the coin just before it plays.
    coinEffect->SetWorldPosition(coinPivot->WorldPosition());
    Effect::PlayAll(coinEffect);
}

void HelperItem::OnDestroy() {
    if (coinEffect) coinEffect->Destroy();
    BaseCharItem::OnDestroy();
}

void HelperItem::OnFrame() {
    BaseCharItem::OnFrame();
    if (Global::Data::User().IsLoaded()) SetHelperBubble();
}

void HelperItem::SetHelperBubble() {
    // The bubble steps only for a beginner whose helper is on the road and whose cooldown is
    // longer than Penguin_Notify. Otherwise the tip is hidden, except that a beginner without a
    // helper leaves everything as it stands.
    const bool isBeginner = Global::Data::User().PartyLv() <= Table::Const("Penguin_Notify_Level");
    if (isBeginner && !IsHelperOnTheRoad()) return;
    if (!isBeginner || Helper::GetQuestCoolTime() <= Table::Const("Penguin_Notify")) {
        coinCoolTimeObject->SetActive(true);
        tipObject->SetActive(false);
        return;
    }
    HelperBubbleDeltaTime -= Time::Delta();
    if (HelperBubbleDeltaTime <= 0) StepBubble();
}

void HelperItem::StepBubble() {
    // The same constant is the length of each step. The steps go round as 0, 1, 2, 0: hidden,
    // first text, second text.
    HelperBubbleDeltaTime = Table::Const("Penguin_Notify");
    const std::string_view tip = TIPS.at(tipLabelNum);
    tipObject->SetActive(!tip.empty());
    if (!tip.empty()) tipLable->SetText(Util::UIText(tip));
    tipLabelNum = (tipLabelNum + 1) % std::ssize(TIPS);
}

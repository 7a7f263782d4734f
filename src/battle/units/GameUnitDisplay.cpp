/*
 * Shows the passing signs of blows and buffs on a unit: loss numbers, miss and immune words, buff
 * words and the poison image. The damage and buff methods fill in a Floating and hand it to Float,
 * which loads a prefab and starts its FloatingValue. The poison image goes another way: one node
 * is loaded on first use, kept in poisonImage and replayed with tweens. Without goViewer, the
 * parent of these signs, none of them appears.
 */
#include "battle/mode/Spread.h"
#include "battle/show/FloatingValue.h"
#include "battle/units/GameUnit.h"
#include "core/scene/Resource.h"
#include "engine/base/Dice.h"
#include "engine/motion/tween/Tweens.h"
#include "tables/texts/UIText.h"

namespace App::Unit {

using Enum::DamageType;
using DIRECT = FloatingValue::DIRECT;

// A number or a word that floats away.
struct GameUnit::Floating {
    std::string text;
    Color color;
    Vec3 place;  // within the view
    float size = 1;
    float travel = 0.5f;
    DIRECT direction = DIRECT::UP;
    bool inWorld = false;  // `place` is a point of the world instead
};

namespace {

constexpr Color blueColor = Color::Bytes(109, 205, 255), redColor = Color::Bytes(255, 109, 109),
                yellowColor = Color::Bytes(255, 224, 78), greenColor = Color::Bytes(20, 246, 17);
constexpr Vec3 NUMBER_PLACE{0, 2, -2}, WORD_PLACE{0, 1, -2}, IMAGE_PLACE{0, 1.5f, -2};
constexpr float SECONDS = 0.7f;

// A loss is a negative change: -1500 gives the text of 1500, while zero or a gain gives the miss
// text.
std::string LossText(const BigInteger& change) {
    return change < 0 ? change.abs().ToDisplay(false, true) : Util::UIText("UI_FIGHT_MISS_TEXT");
}

}  // namespace

// A text that cannot be shown must not get in the way of the hit.
void GameUnit::Float(const Floating& floating) try {
    if (!goViewer) return;
    const Ref<Node> node = Global::Manager::Resource().LoadResource(floating.color == Color::White()
                                                                        ? "Effects/Common/eff_floating_value 2"
                                                                        : "Effects/Common/eff_floating_value 1",
                                                                    true);
    // The body goes too soon for the number of the last blow, which stays behind.
    const bool outlivesBody = hp.now <= 0 && !floating.inWorld;
    // Without a parent the local position set next is a world position. That is why the unit's
    // position and spread are added for a body about to go, and why txtList is withheld from its
    // number.
    node->SetParent(floating.inWorld || outlivesBody ? nullptr : goViewer);
    node->SetLocalPosition(floating.place + (outlivesBody ? Position() + Game::Spread::Of(*this) : Vec3()));
    node->SetLocalScale(Vec3::All(floating.inWorld ? 1 : 1.2f));
    node->Get<FloatingValue>()->DisplayValue(
        floating.text, floating.color, node->WorldPosition(), outlivesBody ? nullptr : txtList, floating.size, SECONDS,
        floating.travel, floating.direction, Ease::OUT_CUBIC, 0.9f, 0.5f, Ease::LINEAR, 0.7f, Ease::LINEAR);
} catch (const std::exception& error) {
    ReportException("GameUnit.Float", error);
}

void GameUnit::DisplayDamage(const ApplySkill& apply, const BigInteger& value, bool bCritical, bool isImmune,
                             int immuneType) {
    Floating number{isImmune ? Util::UIText("UI_FIGHT_IMMUNE_TEXT") : LossText(value), Color::White(), NUMBER_PLACE,
                    bCritical ? 2 : 1.2f, Dice::Looks().Between(0.5f, 0.7f)};

    // The order decides: a magical skill is blue, not yellow, and red is left to plain,
    // non-magical blows on the player's side. Whatever stays white also gets the other prefab in
    // Float.
    if (apply.Property == DamageType::MAGICAL || apply.Property == DamageType::MAGICAL_DISTANCE)
        number.color = blueColor;
    else if (apply.IsSkill)
        number.color = yellowColor;
    else if (unit->Group == Enum::UNIT_GROUP::PLAYER)
        number.color = redColor;

    const auto type = static_cast<DamageType>(immuneType);
    // This relies on the order of the DamageType values. The smaller size replaces the critical
    // one too, as it is set later.
    if (isImmune && type >= DamageType::DISTANCE && type <= DamageType::MAGICAL_DISTANCE) {
        number.text = Util::UIText("UI_FIGHT_RANGE_IMMUNE_TEXT");
        number.size = 0.9f;
    }
    Float(number);
}

// The number stands at a fixed point of the world instead of following the unit, so Float treats
// it the same whether or not the unit has hp left.
void GameUnit::DisplayDamage(const BigInteger& value) {
    Float({LossText(value), Color::White(), NUMBER_PLACE, 2.2f, 0.8f, DIRECT::UP, true});
}

// The key is a prefix, a word and an optional tail: "D_SLOW_2" is cut at the first underscore into
// "D" and "SLOW_2", then shows "SLOW" in red, moving down. A key without an underscore shows
// nothing.
void GameUnit::DisplayBuff(std::string_view key) {
    const size_t gap = key.find('_');
    if (gap == std::string_view::npos) return;
    const std::string_view prefix = key.substr(0, gap), rest = key.substr(gap + 1);

    Floating word{{}, Color::White(), WORD_PLACE, 1, 0.5f, prefix == "B" ? DIRECT::UP : DIRECT::DOWN};
    if (prefix == "S" || prefix == "B" || prefix == "D") word.text = rest.substr(0, rest.find('_'));
    if (prefix == "B") word.color = greenColor;
    if (prefix == "D") word.color = redColor;
    if (!FloatingValue::IsSaidNear(word.text, Position().x + Game::Spread::Of(*this).x)) Float(word);
}

void GameUnit::DisplayImage(std::string_view key) {
    if (key != "POISON" || !goViewer) return;
    if (!poisonImage) {
        poisonImage = Global::Manager::Resource().LoadResource("Effects/Common/eff_Poison", true);
        poisonImage->SetParent(goViewer);
    }

    const Ref<Node> image = poisonImage;
    // The node is shared by successive showings, so tweens of the last one must stop before place,
    // scale and alpha are set back, or they would go on changing them.
    Tweens::KillAll(image);
    image->SetLocalPosition(IMAGE_PLACE);
    image->SetLocalScale(Vec3::All(0.5f));
    image->alpha = 1;
    image->SetActive(true);

    Tweens::Scale(image, 1.1f, SECONDS).With(Ease::OUT_CUBIC);
    // The wait of 0.3 and the fade of 0.4 add up to SECONDS, so the image is gone just as its
    // growth and movement end.
    Tweens::Fade(image, 0, 0.4f).With(Ease::LINEAR).After(0.3f);
    // The callback holds its own handle to the image, not the unit, and checks it because the node
    // may be gone by then.
    Tweens::MoveY(image, Position().y, SECONDS).With(Ease::LINEAR).OnComplete([shown = poisonImage] {
        if (shown) shown->SetActive(false);
    });
}

}  // namespace App::Unit

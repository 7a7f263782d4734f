#include "battle/show/FloatingValue.h"

#include "battle/show/text/SpriteText.h"
#include "core/scene/Resource.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"

DESCRIBE(FloatingValue) {
    OPTIONAL_FIELD(spriteText);
    FIELD(scatter);
}

namespace {

constexpr int PLAIN_FONT_SIZE = 40;
constexpr float PLAIN_UNIT = 0.01f;  // world units to a unit of the plain label, at size 1
constexpr Vec2 PLACES[] = {{0, 0}, {-1, 0.7f}, {1, 0.7f}, {0, -0.75f}};  // times `scatter`
constexpr float OVER_THE_FEET = -0.2f, FLATTER = 0.35f;  // of what falls, so that it leaves the face free

bool IsShare(float ratio) {
    return ratio > 0 && ratio < 1;
}

}  // namespace

void FloatingValue::OnCreate() {
    if (spriteText)
        textPlace = spriteText->OwnNode().LocalPosition();
    else
        OwnNode().SetLocalScale({0.3f, 0.3f, 1});
}

Label& FloatingValue::PlainLabel() {
    if (pText) return *pText;
    pText = Node::Create("Text", GetNode())->Add<Label>();
    if (spriteText) {
        pText->SetStyle("damage");
        pText->order = spriteText->order;
    } else {
        pText->SetFont("Font/Headline");
        pText->fontStyle = Label::FontStyle::BOLD_ITALIC;
    }
    pText->SetFontSize(PLAIN_FONT_SIZE);
    pText->SetMaxLines(0);
    return *pText;
}

void FloatingValue::DisplayValue(std::string_view value, Color color, Vec3 pos,
                                 const std::shared_ptr<FloatingValueList>& list, float size, float time, float endY,
                                 DIRECT dir, Ease moveEase, float scaleValue, float scaleRatio, Ease scaleEase,
                                 float fadeRatio, Ease fadeEase) {
    const Ref<Node> go = GetNode();
    if (const auto former = std::exchange(pList, list).lock()) former->Remove(go);
    if (dir == DIRECT::NONE) return Finish();

    Write(value, color, size);
    StepAside(list ? list->NextTurn() : 0, dir == DIRECT::DOWN);
    if (list) list->Add(go);
    go->alpha = 1;
    go->SetWorldPosition(pos);
    const float toY = pos.y + (dir == DIRECT::DOWN ? -endY : endY);
    const Vec3 scale = go->LocalScale(), toScale = scaleValue > 0 ? Vec3::All(scaleValue) : scale;
    motion = {time, pos.y, toY, moveEase, scale, toScale, scaleRatio, scaleEase, fadeRatio, fadeEase};
}

void FloatingValue::OnAnimate() {
    if (!motion) return;
    Motion& m = *motion;
    m.elapsed += Time::Delta();
    if (m.elapsed >= m.time) return Finish();

    Node& go = OwnNode();
    const float share = m.elapsed / m.time;
    go.SetWorldPosition(go.WorldPosition().WithY(Between(m.fromY, m.toY, Curve(m.moveEase).At(share))));
    if (IsShare(m.scaleRatio))
        go.SetLocalScale(Between(m.fromScale, m.toScale, Curve(m.scaleEase).At(share / m.scaleRatio)));
    if (IsShare(m.fadeRatio)) go.alpha = 1 - Curve(m.fadeEase).At((share - m.fadeRatio) / (1 - m.fadeRatio));
}

void FloatingValue::Write(std::string_view value, Color color, float size) {
    const bool inFont = spriteText && std::ranges::all_of(value, [](unsigned char byte) { return byte < 0x80; });
    if (spriteText) spriteText->SetText(inFont ? value : "");
    if (pText) pText->SetEnabled(!inFont);
    if (inFont) {
        spriteText->SetColor1(color);
        spriteText->SetScale(size);
    } else {
        Label& label = PlainLabel();
        label.SetText(value);
        label.tint = color;
        label.OwnNode().SetLocalScale(Vec3::All(size * PLAIN_UNIT));
    }
}

void FloatingValue::StepAside(int turn, bool falls) {
    if (!spriteText || &spriteText->OwnNode() == &OwnNode()) return;
    const Vec2 aside = PLACES[turn % std::ssize(PLACES)] * scatter;
    const Vec3 place = falls ? textPlace.WithY(OVER_THE_FEET) + Vec2(aside.x, aside.y * FLATTER) : textPlace + aside;
    spriteText->OwnNode().SetLocalPosition(place);
    if (pText) pText->OwnNode().SetLocalPosition(place);
}

void FloatingValue::Disable() {
    if (IsDisplaying()) Finish();
}

void FloatingValue::Finish() {
    const Ref<Node> go = GetNode();
    motion.reset();
    if (const auto list = std::exchange(pList, {}).lock()) list->Remove(go);
    Global::Manager::Resource().ReleaseOrDestroy(go);
}

/*
 * Shows a number or word, moves it along a curve and releases it when its time is up. DisplayValue
 * writes the text, lets FindFreePlace choose where it will come to rest, and fills in the motion
 * that OnAnimate then steps; Finish is the common end of all ways out. The texts know of each
 * other through the shared Air list, which FindFreePlace uses to avoid them and IsSaidNear to spot
 * repeated words. Objects are reused, so each display has to overwrite what the last one left.
 */
#include "battle/show/FloatingValue.h"

#include "battle/show/text/SpriteText.h"
#include "core/scene/Resource.h"
#include "engine/base/Service.h"
#include "engine/base/Time.h"
#include "engine/draw/Aside.h"
#include "engine/draw/Label.h"

DESCRIBE(FloatingValue) {
    OPTIONAL_FIELD(spriteText);
}

namespace {

constexpr int PLAIN_FONT_SIZE = 40;
constexpr float PLAIN_UNIT = 0.01f;     // world units to a unit of the plain label, at size 1
constexpr float OVER_THE_FEET = -0.2f;  // of what falls, so that it leaves the face free
// Where words step aside to: x times their own width, y in lines.
constexpr Vec2 FAN_UP[] = {{0, 0},    {0, 1},     {0.5f, 1}, {-0.5f, 1}, {0, 2},
                           {0.5f, 2}, {-0.5f, 2}, {0, 3},    {1, 0},     {-1, 0}};
constexpr Vec2 FAN_DOWN[] = {{0, 0}, {0.5f, -0.6f}, {-0.5f, -0.6f}, {1, 0}, {-1, 0}, {0, 1}};
constexpr float LINE = 0.55f, FLAT = 0.8f;  // the signs are lower than their line
constexpr Vec2 WORD_GAP{0.15f, 0};
constexpr float ONE_WORD_FOR = 2.2f;  // units of the world

// All that float, the newest last. Of a crowd only the last ones count: nobody reads what lies below them.
struct Air {
    static constexpr size_t MOST_READ = 60;

    std::span<const Lease<FloatingValue>> Read() const {
        return std::span(texts).last(std::min(texts.size(), MOST_READ));
    }
    void Clear() {
        // Tidies once a frame at most. Texts that end later in the same frame stay listed, so
        // readers of the list check for them.
        if (std::exchange(clearedAt, Time::FrameCount()) == Time::FrameCount()) return;
        std::erase_if(texts, [](const Lease<FloatingValue>& text) { return !text || !text->IsDisplaying(); });
    }

    std::vector<Lease<FloatingValue>> texts;
    int64_t clearedAt = -1;
};

// Both ends are left out because OnAnimate divides by scaleRatio and by 1 - fadeRatio.
bool IsShare(float ratio) {
    return ratio > 0 && ratio < 1;
}

float Area(const Rect& box) {
    return box.IsEmpty() ? 0 : box.Size().x * box.Size().y;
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
    // A reused text may still be listed for its former unit, whose ClearAll would then end the new
    // display.
    if (const auto former = std::exchange(pList, list).lock()) former->Remove(go);
    if (dir == DIRECT::NONE) return Finish();

    // Written and positioned before FindFreePlace, which measures the text and reads the node's
    // position.
    Write(value, color, size);
    if (list) list->Add(go);
    go->alpha = 1;
    go->SetWorldPosition(pos);
    const float travel = dir == DIRECT::DOWN ? -endY : endY;
    const Vec3 scale = go->LocalScale(), toScale = scaleValue > 0 ? Vec3::All(scaleValue) : scale;
    // Searches with the final scale, since the words should be clear of others where they come to
    // rest.
    FindFreePlace(travel, toScale.x);
    // The present aside is added here and the one of each frame is subtracted in OnAnimate, so the
    // drawn place holds when the aside changes.
    motion = {time,    pos + Vec3(Aside::Of(*go)), travel, moveEase, scale, toScale, scaleRatio, scaleEase, fadeRatio,
              fadeEase};
}

void FloatingValue::OnAnimate() {
    if (!motion) return;
    Motion& m = *motion;
    m.elapsed += Time::Delta();
    // A time of 0 ends here, before the division. It must return, because Finish resets the motion
    // that m refers to.
    if (m.elapsed >= m.time) return Finish();

    Node& go = OwnNode();
    const float share = m.elapsed / m.time;
    go.SetWorldPosition(m.from + Vec3(0, m.travel * Curve(m.moveEase).At(share)) - Vec3(Aside::Of(go)));
    // With scaleRatio 0.2, a tenth of the time gives the curve 0.5. Later the argument exceeds 1,
    // so this relies on the curve holding its end value.
    if (IsShare(m.scaleRatio))
        go.SetLocalScale(Between(m.fromScale, m.toScale, Curve(m.scaleEase).At(share / m.scaleRatio)));
    // With fadeRatio 0.6, a share of 0.8 gives the curve 0.5.
    if (IsShare(m.fadeRatio)) go.alpha = 1 - Curve(m.fadeEase).At((share - m.fadeRatio) / (1 - m.fadeRatio));
}

void FloatingValue::Write(std::string_view value, Color color, float size) {
    // The cast matters where char is signed: bytes from 0x80 up would be negative and pass as
    // ASCII.
    const bool inFont = spriteText && std::ranges::all_of(value, [](unsigned char byte) { return byte < 0x80; });
    // The writer not in use is emptied or disabled, as it may still show an earlier value.
    // TextSize also tells by the empty sprite text that the label is in use.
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

Vec2 FloatingValue::TextSize() const {
    if (spriteText->GetText().empty()) return pText->TextSize() * pText->OwnNode().LocalScale().x;
    const SpriteFont& font = *spriteText->Font();
    float width = 0;
    for (const char sign : spriteText->GetText()) width += font.Advance(sign);
    // An estimate for several lines: the advances are summed over all of them and divided by their
    // count, so lines of 30 and 50 count as 40.
    const auto lines = static_cast<float>(1 + std::ranges::count(spriteText->GetText(), '\n'));
    return Vec2(width / lines, font.LineAdvance() * FLAT * lines) * (spriteText->Scale() / font.PixelToUnits()) +
           WORD_GAP;
}

void FloatingValue::FindFreePlace(float travel, float scale) {
    // If the text sits on this very node, shifting it would clash with the movement, which sets
    // the same node's position. Such a text does not enter Air either.
    if (!spriteText || &spriteText->OwnNode() == &OwnNode()) return;
    Air& air = Service<Air>();
    air.Clear();

    const bool falls = travel < 0;
    const Vec3 written = falls ? textPlace.WithY(OVER_THE_FEET) : textPlace;
    const Vec2 size = TextSize();
    // The middle of the words at the end of their way, as drawn and without a step aside.
    const Vec2 middle = OwnNode().WorldPosition().XY() + Aside::Of(OwnNode()) + Vec2(0, travel) + written.XY() * scale;
    const auto boxAt = [&](Vec2 aside) { return Rect::Around(middle + aside * scale, size * scale); };
    const auto covered = [&](Vec2 step) {
        const Rect box = boxAt(step * Vec2(size.x, LINE));
        float sum = 0;
        for (const Lease<FloatingValue>& text : air.Read())
            if (text && text.Get() != this && text->motion)
                sum += Area(box.Intersection(text->rest)) * text->rest.Size().y *
                       (text->motion->time - text->motion->elapsed);
        return sum;
    };
    const std::span<const Vec2> fan = falls ? std::span<const Vec2>(FAN_DOWN) : FAN_UP;
    // The first of equal costs wins, so a text with free space stays in the middle. At width 2,
    // the step {0.5, 1} means 1 to the right and 0.55 up.
    const Vec2 aside = *std::ranges::min_element(fan, {}, covered) * Vec2(size.x, LINE);

    rest = boxAt(aside);
    for (const Lease<FloatingValue>& text : air.Read())  // half a number tells nothing
        if (text && text.Get() != this && !rest.Intersection(text->rest).IsEmpty()) text->Disable();
    // Added after the loop, because push_back may reallocate the storage that the span from Read
    // looks into.
    air.texts.push_back(this);
    spriteText->OwnNode().SetLocalPosition(written + aside);
    if (pText) pText->OwnNode().SetLocalPosition(written + aside);
}

bool FloatingValue::IsSaidNear(std::string_view word, float x) {
    return std::ranges::any_of(Service<Air>().Read(), [&](const Lease<FloatingValue>& text) {
        if (!text || !text->IsDisplaying() || std::abs(text->rest.Centre().x - x) > ONE_WORD_FOR) return false;
        // The sprite text needs no check, as FindFreePlace lists no text without one.
        return word == text->spriteText->GetText() || (text->pText && word == text->pText->GetText());
    });
}

void FloatingValue::Disable() {
    if (IsDisplaying()) Finish();
}

void FloatingValue::Finish() {
    const Ref<Node> go = GetNode();
    // From here on IsDisplaying is false, so a further Disable does nothing. The release comes
    // last, since it may destroy this object.
    motion.reset();
    if (const auto list = std::exchange(pList, {}).lock()) list->Remove(go);
    Global::Manager::Resource().ReleaseOrDestroy(go);
}

/*
 * Plays an effect by keeping a clock in milliseconds and asking the shared EffectData what is to
 * be seen at that moment. SetArt chooses the data, Play starts the clock, OnAnimate moves it on
 * and ends the playing, and the draw methods compute the pieces afresh from it. Since nothing is
 * simulated from frame to frame, Seek only has to set the clock. Playing implies that there is
 * data, which is why the methods test playing before they use it.
 */
#include "engine/motion/effect/Effect.h"

#include "engine/base/Time.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/figure/Figure.h"
#include "engine/scene/Node.h"

namespace {

// Far enough back to pass behind a figure that the effect stands a little in front of.
constexpr float UNDER_Z = 0.6f;
constexpr float BACKDROP_Z = 9;  // between the scenery and all who stand before it

}  // namespace

DESCRIBE(Effect) {
    FIELD(art, play, loop, world, timeScale);
}

Ref<Node> Effect::Create(std::string_view art, const Ref<Node>& parent) {
    Ref<EffectData> data = EffectData::Find(art);
    if (!data) return nullptr;
    // Without a slash rfind gives npos, and adding 1 wraps to 0, so the whole name is kept;
    // "fx/blade" gives "blade".
    Ref<Node> node = Node::Create(std::string(art.substr(art.rfind('/') + 1)), parent);
    Ref<Effect> effect = Build<Effect>();
    // The fields are filled in before the node is attached and woken, because OnCreate and
    // OnEnable read them.
    effect->art = art;
    effect->world = effect->play = true;
    effect->loop = data->flight;
    node->Attach(effect);
    node->Wake();
    return node;
}

void Effect::PlayAll(const Ref<Node>& node) {
    for (const Ref<Effect>& effect : node->GetAllBelow<Effect>()) effect->Play();
}

void Effect::ClearAll(const Ref<Node>& node) {
    for (const Ref<Effect>& effect : node->GetAllBelow<Effect>()) effect->Clear();
}

void Effect::OnCreate() {
    // SetArt overwrites loop with what the text says, so the value set beforehand is kept aside;
    // either one is enough to make the effect loop.
    bool writtenLoop = loop;
    if (!art.empty()) SetArt(art);
    loop |= writtenLoop;
}

void Effect::SetArt(std::string_view name) {
    Ref<EffectData> found = EffectData::Find(name);
    if (!found) throw GameError("There is no effect \"" + std::string(name) + "\"");
    // Comes after the lookup, so an unknown name throws and leaves the present effect playing.
    Clear();
    art = std::string(name);
    data = found;
    loop = data->loop;
    behind = world && data->hasUnder ? std::optional(UNDER_Z) : std::nullopt;
    // The pieces' picture numbers index the data's own list, so pictures of the former effect must
    // go. DrawPieces fills the list again.
    pictures.clear();
}

void Effect::Play() {
    Clear();
    playing = bool(data);
}

void Effect::Stop() {
    // Only the first call counts; a later one would let more copies be born and put off the end.
    if (playing && !stoppedAt) stoppedAt = ms;
}

void Effect::Clear() {
    playing = false;
    ms = 0;
    stoppedAt.reset();
}

float Effect::Duration() const {
    return data ? data->length / 1000 : 0;
}

void Effect::OnEnable() {
    if (play) Play();
}

void Effect::OnAnimate() {
    if (!playing) return;
    // Taken anew each frame so that the sum with the node's own z stays at BACKDROP_Z: a node at z
    // 3 gets 6.
    if (data->backdrop && behind) behind = BACKDROP_Z - OwnNode().WorldPosition().z;
    ms += 1000.0 * Time::Delta() * timeScale;
    // After a stop no copy is born, so once the longest life has passed nothing can be left, even
    // in a loop.
    bool over =
        (!loop && ms + 1000 * Playhead::HAIR >= data->length) || (stoppedAt && ms >= *stoppedAt + data->longestLife);
    if (!over) return;
    // Cleared before the event is raised, so that a listener may call Play again without having it
    // undone here.
    Clear();
    onFinished.RaiseGuarded("end of an effect");
}

void Effect::OnDisable() {
    figure = nullptr;
}

void Effect::OnDestroy() {
    onFinished.Clear();
}

void Effect::ActOn(const Ref<Figure>& target) {
    figure = target;
    if (target) target->effect = this;
}

FigureInfluence Effect::InfluenceOn(const Figure& asking) const {
    return playing && figure == &asking ? data->InfluenceAt(Now()) : FigureInfluence();
}

EffectData::Moment Effect::Now() const {
    return {ms, loop, stoppedAt.value_or(EffectData::Moment().lastBirth), startSpeed, gravityModifier};
}

// Refills one shared buffer, so the returned list holds only until the next call or the next
// drawing.
const std::vector<EffectPiece>& Effect::Pieces() {
    pieces.clear();
    if (playing) data->PiecesAt(Now(), pieces);
    return pieces;
}

// The box is that of the effect's still: the picture of its name, else its first piece.
std::optional<Vec2> Effect::NaturalSize(Vec2) const {
    if (world) return Vec2();
    Ref<EffectData> effect = EffectData::Find(art);
    if (!effect || effect->pictures.empty()) return std::nullopt;
    const Picture* still = Pictures::Find(art);
    return (still ? still : Pictures::Of(effect->pictures.front()))->Size();
}

// The text wants the figure before all pieces.
bool Effect::GivesWay() const {
    return data->hasUnder && data->InfluenceAt(Now()).inFront;
}

void Effect::Draw(Canvas& canvas) {
    if (!playing) return;
    Pieces();
    if (!behind) DrawPieces(canvas, true);
    // With behind set, the under pieces are left to DrawBehind, and while the figure is to be in
    // front of everything so are the others.
    if (!behind || !GivesWay()) DrawPieces(canvas, false);
}

void Effect::DrawBehind(Canvas& canvas) {
    if (!playing) return;
    Pieces();
    DrawPieces(canvas, true);
    if (GivesWay()) DrawPieces(canvas, false);
}

void Effect::DrawPieces(Canvas& canvas, bool under) {
    if (pictures.empty())
        for (const ResourceFile* file : data->pictures) pictures.push_back(Pictures::Of(file));

    float unit = world ? Figure::WORLD_UNIT : 1;
    Vec2 origin = world ? EffectData::FEET : EffectData::MIDDLE;
    // A flight is drawn relative to its head, which keeps the flying thing on the node while its
    // trail lies behind.
    if (data->flight && world) origin = {data->HeadAt(Now()), EffectData::MIDDLE.y};
    // The negative y turns the text's downward axis into the node's upward one.
    Affine toNode = Affine::Shift(world ? Vec2() : OwnNode().Box().Centre()) * Affine::Stretch({unit, -unit});

    for (const EffectPiece& piece : pieces) {
        if (piece.under != under) continue;
        const Picture& picture = *pictures[piece.picture];
        // Works from right to left: the pin is brought to the origin first, so that scaling and
        // turning happen about it, and only then is the piece moved to its place.
        Affine place = Affine::Shift(piece.place - origin) * Affine::Rotation(piece.degrees) *
                       Affine::Stretch(piece.scale * startSize) * Affine::Shift(-piece.pin * picture.Size());
        canvas.Draw(picture, toNode * place, Color().WithAlpha(piece.alpha));
    }
}

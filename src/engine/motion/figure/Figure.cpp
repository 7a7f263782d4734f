/*
 * Plays one animation at a time on a jointed paper figure and draws it. OnAnimate moves the
 * current entry's playhead, tells handlers of events and completed passes, and may hand over to
 * the front of the queue. The stance is worked out lazily: what changes it lowers `posed`, and the
 * next Pose() samples, mixes and assembles. The current entry changes only in Replace, which saves
 * the bones to mix from. Handlers may replace the entry or destroy the figure, so the code checks
 * again after them.
 */
#include "engine/motion/figure/Figure.h"

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/draw/Canvas.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/figure/FigureShadow.h"
#include "engine/scene/Node.h"
#include "engine/widgets/Layout.h"

namespace {

// A hero's box in the interface has room for the weapon; the feet are measured from its lower left corner.
constexpr Vec2 HERO_BOX{300, 240}, HERO_FEET{120, 21};

// A blow or a death must show at once, and who has vanished comes back from nowhere.
bool Mixes(std::string_view from, std::string_view to) {
    return from != "vanish" && to != "hit" && to != "die" && to != "vanish";
}

}  // namespace

DESCRIBE(Figure) {
    FIELD(art, play, skin, world);
    FIELD_AS(writtenLoop, "loop");
    FIELD_AS(castsShadow, "shadow");
}

void Figure::OnCreate() {
    if (art.empty()) return;
    SetArt(art);
    if (Node& own = OwnNode(); !world && !own.placement.pivot && !own.Box().IsEmpty() && own.pivot != FeetInBox()) {
        own.pivot = FeetInBox();
        Layout::Refresh(own);
    }
    SetSkin(skin);
    std::string first = play.empty() && HasAnimation("idle") ? "idle" : play;
    const FigureAnimation* animation = data->FindAnimation(first);
    SetAnimation(first, writtenLoop.value_or(animation && animation->loop));
    if (world) SetUpRig();
}

// The name is looked up first, so a throw leaves the figure as it was. The animation is cleared
// while `data` is still the old figure, because Replace poses it once more with those bones.
// Followers go too, as their bone indices belong to the old figure.
void Figure::SetArt(std::string_view name) {
    Ref<FigureData> found = FigureData::Find(name);
    if (!found) throw GameError("There is no figure \"" + std::string(name) + "\"");
    ClearAnimation();
    art = std::string(name);
    data = found;
    dress = {};
    SetSkins({});
    followers.clear();
    head = {};
    pose.Sample(*data, nullptr, 0);
    posed = moved = isWhole = false;
}

// What is shown anew is cut off from its past: the first animation does not mix, and Draw waits
// again until the pictures are there.
void Figure::OnEnable() {
    moved = false;
    mixedFrom.clear();
    posed = isWhole = false;
}

void Figure::OnDestroy() {
    queued.clear();
    if (current) current->onComplete.Clear();
    onEvent.Clear();
    onComplete.Clear();
    onEnd.Clear();
    followers.clear();
    head = {};
    shadow = nullptr;
}

Ref<TrackEntry> Figure::SetAnimation(std::string_view name) {
    if (name.empty()) {
        ClearAnimation();
        return nullptr;
    }
    // An entry that has ended does not count as running, so asking for its name again plays it
    // from the start.
    bool goesOn = current && current->Name() == name && current->loop == loop && !current->head.ended;
    return goesOn ? current : Play(0, name, loop);
}

Ref<TrackEntry> Figure::SetAnimation(std::string_view name, bool looping) {
    loop = looping;
    return SetAnimation(name);
}

Ref<TrackEntry> Figure::Play(int track, std::string_view name, bool looping) {
    // Made before the queue is cleared, so that an unknown name leaves everything as it is.
    Ref<TrackEntry> entry = NewEntry(track, name, looping);
    if (!entry) return nullptr;
    queued.clear();
    Replace(entry);
    return entry;
}

Ref<TrackEntry> Figure::Queue(int track, std::string_view name, bool looping, float delay) {
    // Without a current entry there is no end to wait for, so it starts at once and the delay is
    // dropped.
    if (!current) return Play(track, name, looping);
    Ref<TrackEntry> entry = NewEntry(track, name, looping);
    if (!entry) return nullptr;
    entry->delay = delay;
    queued.push_back(entry);
    return entry;
}

void Figure::ClearAnimation() {
    queued.clear();
    if (current) Replace(nullptr);
}

Ref<TrackEntry> Figure::NewEntry(int track, std::string_view name, bool looping) const {
    if (track != 0) throw GameError("A figure has the track 0 alone");
    const FigureAnimation* animation = data ? data->FindAnimation(name) : nullptr;
    if (data && !animation) animation = data->FindPose(name);
    if (animation) return Make<TrackEntry>(*animation, looping);
    Log::Warning("The figure " + art + " has no animation \"" + std::string(name) + "\"");
    return nullptr;
}

// The pose is brought up to now before the entry goes, to mix from it or, when clearing, to leave
// the figure standing so: without an entry Pose() only assembles the values it finds. These may be
// mixed themselves, so a mix cut short goes on from what was seen.
void Figure::Replace(Ref<TrackEntry> entry) {
    bool mixes = entry && moved && Mixes(AnimationName(), entry->Name());
    if (mixes || !entry) Pose();
    mixedFrom.assign(pose.values.begin(), mixes ? pose.values.end() : pose.values.begin());
    posed = false;
    // The new entry is in place before onEnd is raised, so a handler finds it as the current one
    // and may replace it in turn.
    if (Ref<TrackEntry> ended = std::exchange(current, std::move(entry))) {
        ended->onComplete.Clear();
        onEnd.RaiseGuarded("end of an animation", ended);
    }
}

std::string_view Figure::AnimationName() const {
    return current ? std::string_view(current->Name()) : "";
}

bool Figure::HasAnimation(std::string_view name) const {
    return data && data->FindAnimation(name);
}

float Figure::Length(std::string_view name) const {
    return HasAnimation(name) ? data->FindAnimation(name)->length : 0;
}

void Figure::OnAnimate() {
    if (!data) return;
    moved = true;
    if (current) Advance(Time::Delta() * timeScale * current->timeScale);
    if (IsDestroyed()) return;
    for (const Follower& follower : followers) Place(follower, true);
    if (head.node && head.node->ChildCount() > 0) Place(head, false);
}

void Figure::Advance(float step) {
    if (!(step > 0)) return;
    const Ref<TrackEntry> entry = current;
    const FigureAnimation& animation = entry->animation;
    if (!entry->head.ended) posed = false;

    bool handsOver = entry->head.ended;
    auto goesOn = [&] { return current == entry && IsLive(); };
    auto tellEvent = [&](const FigureAnimation::Cue& event) {
        onEvent.RaiseGuarded("event of an animation", entry, event.name);
        return goesOn();
    };
    // Answers false, to stop at the end of this pass, when a handler changed the entry or the
    // front of the queue follows without delay.
    auto tellComplete = [&] {
        entry->onComplete.RaiseGuarded("completed animation", entry);
        if (!IsDestroyed()) onComplete.RaiseGuarded("completed animation", entry);
        handsOver = true;
        return goesOn() && (queued.empty() || queued.front()->delay > 0);
    };
    entry->head.Advance(step, animation.length, entry->loop, animation.events, tellEvent, tellComplete);
    if (!goesOn()) return;

    // An animation shorter than its mixTime would otherwise be held at its end with the earlier
    // stance still mixed in.
    if (entry->head.ended && !mixedFrom.empty()) {
        mixedFrom.clear();
        posed = false;
    }
    if (queued.empty()) return;
    TrackEntry& next = *queued.front();
    // The delay runs from the step after the one that made the entry due: with a delay of 1 and
    // steps of .5, it takes over in the second step after that.
    if (next.due) next.delay -= step;
    next.due |= handsOver;
    if (!next.due || next.delay > Playhead::HAIR) return;
    // Holds the entry, since erasing it drops the queue's own reference.
    Ref<TrackEntry> following = &next;
    queued.erase(queued.begin());
    Replace(following);
}

const FigurePose& Figure::Pose() {
    if (std::exchange(posed, true)) return pose;
    if (current) {
        const Playhead& clock = current->head;
        const FigureAnimation& animation = current->animation;
        pose.Sample(*data, &animation, animation.loop ? clock.seconds : clock.InPass(animation.length));
        // The share of the new animation grows evenly: .05 seconds into a mixTime of .2 it is a
        // quarter.
        if (!mixedFrom.empty() && clock.seconds < current->mixTime)
            pose.MixFrom(mixedFrom, float(clock.seconds / current->mixTime));
    }
    pose.Assemble(*data);
    return pose;
}

void Figure::SetSkin(std::string_view name) {
    SetSkins({std::string(name)});
}

void Figure::SetSkins(std::vector<std::string> names) {
    std::erase_if(names, [](const std::string& name) { return name.empty() || name == "default"; });
    dress.Wear(*data, names);
    skins = std::move(names);
}

bool Figure::SetSlotPicture(std::string_view slot, const Picture* picture) {
    int index = data ? data->FindSlot(slot) : -1;
    if (index >= 0) dress.Put(index, picture);
    return index >= 0;
}

const Picture* Figure::SlotPicture(std::string_view slot) const {
    int index = data ? data->FindSlot(slot) : -1;
    return index >= 0 ? dress.PutInto(index) : nullptr;
}

bool Figure::HasHeroBox() const {
    return art.starts_with("heroes/");
}

// As shares of the box, from its lower left corner.
Vec2 Figure::FeetInBox() const {
    // For a hero this is 120 / 300 = .4 and 21 / 240 = .0875. For others y is turned round, since
    // a canvas counts down from the top.
    if (HasHeroBox()) return {HERO_FEET.x / HERO_BOX.x, HERO_FEET.y / HERO_BOX.y};
    return {data->feet.x / data->size.x, 1 - data->feet.y / data->size.y};
}

std::optional<Vec2> Figure::NaturalSize(Vec2) const {
    if (world) return Vec2();
    if (HasHeroBox()) return HERO_BOX;
    Ref<FigureData> figure = data ? data : FigureData::Find(art);
    return figure ? std::optional(figure->size) : std::nullopt;
}

Affine Figure::CanvasToNode() const {
    float unit = !world ? 1 : data->isBoss ? BOSS_WORLD_UNIT : WORLD_UNIT;
    Vec2 feet;
    if (Rect box = OwnNode().Box(); !world && !box.IsEmpty()) {
        Vec2 natural = HasHeroBox() ? HERO_BOX : data->size;
        // The smaller ratio keeps the whole figure in the box: a hero in a box of 600 by 240 gets
        // min(2, 1) = 1.
        unit = std::min(box.Size().x / natural.x, box.Size().y / natural.y);
        feet = box.min + box.Size() * FeetInBox();
    }
    // Read from the right: the feet go to the origin, the canvas is scaled with y turned up, then
    // the feet go to their place in the node.
    return Affine::Shift(feet) * Affine::Stretch({unit, -unit}) * Affine::Shift(-data->feet);
}

// All parts are asked for at once, so that they come together.
bool Figure::IsAtHand(const Canvas& canvas) const {
    const Affine toNode = CanvasToNode();
    // count_if visits every slot, where any_of would stop at the first missing picture and leave
    // the later ones unasked.
    return std::ranges::count_if(pose.backToFront, [&](int index) {
               const Picture* picture = dress.Shown(*data, index, pose.slots[index].picture);
               return picture && !canvas.Holds(*picture, toNode * pose.sheets[data->slots[index].bone]);
           }) == 0;
}

void Figure::Draw(Canvas& canvas) {
    if (!data) return;
    Pose();
    if (!isWhole && !IsAtHand(canvas)) return;
    isWhole = true;
    FigureInfluence influence = effect ? effect->InfluenceOn(*this) : FigureInfluence();
    Affine toNode = CanvasToNode();
    if (castsShadow && shadow && shadow->IsLive()) {
        Affine place = OwnNode().WorldTransform().Inverse() * shadow->OwnNode().WorldTransform();
        shadow->Draw(canvas, place, pose.wholeColour.a * influence.colour.a);
    }
    // Works in canvas units with the feet as the fixed point of scale and turn, so that neither
    // moves the figure off its place.
    if (effect)
        toNode = toNode * Affine::Shift(data->feet + influence.shift) * Affine::Rotation(influence.degrees) *
                 Affine::Stretch(influence.scale) * Affine::Shift(-data->feet);

    for (int index : pose.backToFront) {
        const FigurePose::Slot& slot = pose.slots[index];
        if (const Picture* picture = dress.Shown(*data, index, slot.picture))
            canvas.Draw(*picture, toNode * pose.sheets[data->slots[index].bone], slot.colour * influence.colour);
    }
}

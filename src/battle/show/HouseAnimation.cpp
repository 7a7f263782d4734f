/*
 * Plays the party's arrival: the units' views are moved into the house, it falls and opens, and
 * they run out to their places. Init gathers the views and starts the routine Play, which sends
 * each through RunToDoor and then RunOut by tweens. Each runner reports once to
 * OnCompleteCharacterMoveAnimation, also when its unit is gone, and the last report calls the
 * completion action. The steps address infos by index, so it must keep its order until the run
 * ends or Abort stops it.
 */
#include "battle/show/HouseAnimation.h"

#include "battle/units/GameUnit.h"
#include "core/scene/Resource.h"
#include "engine/base/Text.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/tween/Tweens.h"
#include "tables/Sounds.h"

DESCRIBE(HouseAnimation) {
    FIELD(charactersContainer, animFront, animBack);
}

namespace {

using App::Enum::UNIT_ANI;
using App::Unit::GameUnit;

constexpr int LAND_SOUND = 10024, DOOR_SOUND = 10025;
constexpr float STAGGER = 0.05f;                // seconds from one runner to the next
constexpr float FIRST_RUN = 8, SPACING = 1.5f;  // from the door, and between the runners

void PlaySound(int idx) {
    Table::PlaySound(idx, 0.5f);
}

}  // namespace

void HouseAnimation::OnCreate() {
    animFront->onEvent.Add(On(this, &HouseAnimation::OnAnimEvent));
}

void HouseAnimation::Init(const std::vector<Ref<GameUnit>>& units, const Ref<GameUnit>& helper, Action done) {
    // Ends an earlier run first: it empties infos, so that places count from 0 again, and clears
    // onComplete, which is therefore set afterwards.
    Abort();
    for (const Ref<GameUnit>& unit : units) TakeIn(unit);
    TakeIn(helper);
    // Counts those actually taken in; a unit without a view is skipped and must not be waited for.
    animCount = static_cast<int>(infos.size());
    onComplete = std::move(done);
    charactersContainer->SetActive(false);
    Start(Play());
}

void HouseAnimation::TakeIn(const Ref<GameUnit>& unit) {
    if (!unit || !unit->Viewer()) return;
    const Ref<Node>& view = unit->Viewer();
    const float i = static_cast<float>(infos.size());
    // Parent and world position are noted before SetParent changes them.
    infos.push_back({unit, view, view->Parent(), view->WorldPosition(), {}});
    view->SetParent(charactersContainer);
    // They queue to the left of the door: the third stands at x -2 and z -0.3.
    view->SetLocalPosition({-i, 0.8f, 0.1f * i - 0.5f});
    unit->PlayAnimation(UNIT_ANI::IDLE, 1);
}

void HouseAnimation::Abort() {
    StopRoutines();
    onComplete = nullptr;
    // Still above 0 while someone has not arrived. Then even those who have arrived go back; after
    // a finished run all stay where they are.
    const bool wasRunning = std::exchange(animCount, 0) > 0;
    for (const AnimationInfo& info : std::exchange(infos, {})) {
        info.tween.Kill();
        if (!wasRunning || !info.u || !info.view) continue;
        info.view->SetParent(info.originParent);
        info.view->SetWorldPosition(info.originPosition);
    }
}

Routine HouseAnimation::Play() {
    animFront->Play(0, "fall", false);
    co_await Wait::Seconds(0.5);

    animFront->Play(0, "open", false);
    animBack->Play(0, "open_back", false);
    charactersContainer->SetActive(true);
    co_await Wait::Seconds(0.5);

    // Nobody would report, so the empty house reports itself: the count drops to -1 and the
    // completion action is called.
    if (infos.empty()) OnCompleteCharacterMoveAnimation();
    for (size_t index = 0; index < infos.size(); ++index) {
        RunToDoor(index);
        co_await Wait::Seconds(STAGGER);
    }
}

// One who has left the battle meanwhile counts as arrived.
void HouseAnimation::RunToDoor(size_t index) {
    AnimationInfo& info = infos[index];
    if (!info.u || !info.view) return OnCompleteCharacterMoveAnimation();
    info.u->PlayAnimation(UNIT_ANI::RUN, 1);
    const Action next(this, [this, index] { RunOut(index); });
    // Runner i has i units to go in 0.05 * i seconds, so all run equally fast. The third starts at
    // 0.1 s and is at the door at 0.2 s, and they come out 0.1 s apart.
    info.tween = Tweens::LocalMoveX(info.view, 0, STAGGER * static_cast<float>(index)).OnComplete(next);
}

void HouseAnimation::RunOut(size_t index) {
    AnimationInfo& info = infos[index];
    if (!info.u || !info.view) return OnCompleteCharacterMoveAnimation();
    // Taken while still inside the container and set again after the change of parent, so that the
    // view does not jump. The depth is already that of its place outside.
    const Vec3 door = info.view->WorldPosition().WithZ(info.originPosition.z);
    info.view->SetParent(info.originParent);
    info.view->SetWorldPosition(door);
    // The first runs farthest: 8 from the door, the next 6.5, then 5. Height and depth are those
    // from before the house.
    const Vec3 place = info.originPosition.WithX(door.x + FIRST_RUN - SPACING * static_cast<float>(index));
    info.tween =
        Tweens::Move(info.view, place, 0.5f).OnComplete(On(this, &HouseAnimation::OnCompleteCharacterMoveAnimation));
}

void HouseAnimation::OnCompleteCharacterMoveAnimation() {
    // The action is taken out before the call, so that it runs once and may itself start a new
    // Init.
    if (--animCount <= 0) std::exchange(onComplete, nullptr)();
}

void HouseAnimation::OnAnimEvent(const Ref<TrackEntry>& track, const std::string& name) {
    // Ignores events of a track that another animation has since replaced.
    if (track != animFront->Current()) return;
    if (Text::Contains(name, "eff")) PlayFx();
    if (name == "House_Land") PlaySound(LAND_SOUND);
    if (name == "House_Door") PlaySound(DOOR_SOUND);
}

void HouseAnimation::PlayFx() {
    // Loaded at the first event that asks for it, replayed after that, and loaded anew if it has
    // been destroyed meanwhile.
    if (!fx) {
        fx = Global::Manager::Resource().LoadResource("Effects/PC/PC12/eff_HouseAni_fall", true);
        fx->SetParent(GetNode());
        fx->ResetLocal();
    }
    Effect::PlayAll(fx);
}

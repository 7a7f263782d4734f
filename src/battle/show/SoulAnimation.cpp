/*
 * Flies an orb to the shaman and hands it back. Init hangs it on the shaman's viewer and starts
 * the path and the turn. At the end of the path OnCompleteMove refreshes the shaman's panel and
 * releases the orb to the game mode.
 */
#include "battle/show/SoulAnimation.h"

#include "battle/kinds/Shaman.h"
#include "battle/managers/Battle.h"
#include "engine/motion/tween/Tweens.h"

DESCRIBE(SoulAnimation) {
    FIELD(container, dest, height);
}

namespace {

constexpr float FLIGHT_SECONDS = 1, TURN_SECONDS = 0.5f;

}  // namespace

void SoulAnimation::Init(Lease<App::Game::GameMode> mode) {
    manager = mode;
    const Lease<App::Unit::GameUnit> shaman = Global::Manager::Battle().Now()->GetUnit(App::Enum::PC_TYPE::ORVELIN);
    if (!shaman || !shaman->Viewer()) return;

    const Ref<Node> orb = GetNode();
    // The new parent is set before the start is read, so that start and dest are both in the
    // viewer's space.
    orb->SetParent(shaman->Viewer(), Node::KEEP_WORLD);
    orb->SetLocalScale(Vec3::One());
    const Vec3 start = orb->LocalPosition(), mid = (start - dest) / 2 + Vec3(0, height);
    const Action arrive(this, [this, shaman] { OnCompleteMove(shaman); });
    Tweens::LocalPath(orb, {start, mid, dest}, FLIGHT_SECONDS).OnComplete(arrive);
    container->SetLocalRotation({});
    SetRotateAnimation(dest.x);
}

void SoulAnimation::SetRotateAnimation(float targetX) {
    // From x 3 to 0 the side is 1, and from -3 to 0 it is -1, which mirrors both the container and
    // its turn.
    const float side = targetX <= OwnNode().LocalPosition().x ? 1 : -1;
    container->SetLocalScale({side, 1, 1});
    const auto turnOn = [this, side] {
        Tweens::Rotate(container, {0, 0, 180 * side}, TURN_SECONDS).With(Ease::OUT_EXPO).OwnedBy(this);
        Tweens::Scale(container, 0.5f, TURN_SECONDS).With(Ease::IN_QUAD).OwnedBy(this);
    };
    // This turn and the one that follows it take half a second each, and so fill the one second of
    // flight.
    Tweens::Rotate(container, {0, 0, 90 * side}, TURN_SECONDS).OwnedBy(this).OnComplete({this, turnOn});
}

void SoulAnimation::OnCompleteMove(const Lease<App::Unit::GameUnit>& shaman) {
    const Ref<App::Game::GameMode> mode = manager;
    if (!mode) return;
    // A shaman that has gone skips only the panel; the orb is still released.
    if (const Ref<App::Unit::Shaman> arrivedAt = shaman.As<App::Unit::Shaman>()) arrivedAt->UpdateMainPanel();
    mode->ReleaseSoulAnimation(GetNode());
}

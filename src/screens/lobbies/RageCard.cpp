/*
 * Draws the current battle's rage as flames on each frame and lets a touch spend it on this card's
 * unit. Init supplies the unit, and until then OnFrame does nothing. Die stops the drawing until
 * the next Init.
 */
#include "screens/lobbies/RageCard.h"

#include "battle/managers/Battle.h"
#include "battle/units/GameUnit.h"
#include "core/links/Refusal.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/widgets/Listener.h"
#include "ui/helpers/RageFlames.h"
#include "ui/views/Unit.h"

DESCRIBE(RageCard) {
    FIELD(rageGauge);
}

void RageCard::Init(const Ref<App::UI::Unit>& shown) {
    // Hooked while no unit is set yet, so showing another unit later doesn't add the listener
    // again.
    if (!unit) Listener::Of(GetNode())->onClick = {this, [this](auto&) { UseRageMode(); }};
    unit = shown;
    isDead = false;
    ShowUnit();
}

bool RageCard::Shows(int charIdx) const {
    return unit && unit->idx == charIdx;
}

void RageCard::OnFrame() {
    if (unit && !isDead && IsFighting()) {
        const auto& mode = Global::Manager::Battle().Now();
        SetRageInfo(mode->RageCount(), mode->RageGuage());
    }
}

void RageCard::SetRageInfo(int count, float RageGuage) {
    Util::ShowFlames(rageGauge, count, RageGuage);
    // Subclasses hear of changes alone: a count going from 0 to 1 calls SetCharing(true), from 1
    // to 2 nothing.
    if (isCharing != (count >= 1)) SetCharing(count >= 1);
}

void RageCard::UseRageMode() {
    if (!isCharing) return Core::PlayRefusal();
    const auto& mode = Global::Manager::Battle().Now();
    const auto fighter = mode->GetUnit(unit->idx);
    // The battle may still say no, and then the touch sounds like one without a flame.
    if (!fighter || !mode->BeginRageMode(*fighter)) return Core::PlayRefusal();
    Tweens::PunchScale(GetNode(), Vec3::All(0.15f), 0.4f, 4);
}

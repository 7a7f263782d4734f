/*
 * Places prefab effects on or near a unit and dresses its figure in costumes. The public effect
 * methods lead to ShowEffect, which reads a table row, reuses or loads the node, sets its life and
 * callbacks, then turns and positions it. Effects with a ZYXAttachment are also kept in the
 * effects list, which RemoveEffect empties. Costumes run through WearCostume, which changes the
 * skin and records the index, and then SetCostumeFx, which reads that index; the order matters.
 */
#include "battle/managers/Battle.h"
#include "battle/mode/Spread.h"
#include "battle/show/ObjectOption.h"
#include "battle/show/ZYXAttachment.h"
#include "battle/units/GameUnit.h"
#include "battle/units/SpeedLevel.h"
#include "core/scene/Resource.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/figure/Figure.h"
#include "tables/Tables.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/CEffects.h"

namespace App::Unit {

namespace {

// The values of an effect's `IsChild` that do not mean "beside the body".
constexpr int ON_BODY = 1, AT_POINT = 3;

constexpr int FASTEST_PLAIN_SPEED = 2;

// Turns an effect the way its template asks. Answers the side to which its offset then counts.
float Turn(Node& effect, TBL::Data::CEffects row, float side) {
    const Ref<ObjectOption> option = effect.Get<ObjectOption>();
    if (!option) return side;
    if (option->RotationY) {
        const bool turned = row.RotationY() == 1 ? side > 0 : side < 0;
        effect.SetLocalRotation({0, turned ? 180.0f : 0, 0});
        side = -side;
    }
    if (option->ScaleX) effect.SetLocalScale({side, 1, 1});
    return side;
}

// An effect on a body, or of a hit on it, may squash, shift and tint the figure.
void LetActOn(const Ref<Node>& effect, const Ref<Figure>& figure) {
    if (const Ref<Effect> pieces = effect ? effect->Get<Effect>() : nullptr) pieces->ActOn(figure);
}

}  // namespace

// If ShowEffect does not finish, the lease stays empty. It is also empty for a missing row or a
// repeated effect, so callers must expect null.
Lease<Node> GameUnit::ApplyEffect(TBL::Data::CEffects row, Vec3 pos, Action onEnd, Action onCallback) {
    Lease<Node> shown;
    Guard("GameUnit.ApplyEffect",
          [&] { shown = ShowEffect(row, pos, std::nullopt, std::move(onEnd), std::move(onCallback)); });
    return shown;
}

Lease<Node> GameUnit::ApplyEffect(int idx, Vec3 pos) {
    return ApplyEffect(Table::Reader().Effects.Find(idx), pos);
}

// Handing over the buff's time, even a zero one, is what lets ShowEffect renew an effect already
// on the unit instead of answering null.
Lease<Node> GameUnit::ApplyEffectBuff(TBL::Data::CBuff buff, TBL::Data::CEffects row, Vec3 pos, Action onEnd,
                                      Action onCallback) {
    Lease<Node> shown;
    Guard("GameUnit.ApplyEffectBuff",
          [&] { shown = ShowEffect(row, pos, buff.ApplyTime(), std::move(onEnd), std::move(onCallback)); });
    return shown;
}

Lease<Node> GameUnit::ShowEffect(TBL::Data::CEffects row, Vec3 pos, std::optional<float> buffTime, Action onEnd,
                                 Action onCallback) {
    if (!row || !goUnit) return nullptr;
    const std::string_view prefab = row.PrefabView();
    // For an IsChild other than ON_BODY this node serves just to look for a running copy; the
    // effect is not attached to it.
    const Ref<Node> parent = row.IsChild() <= 0 || !tpRoot ? nullptr : row.IsChild() == ON_BODY ? goUnit : tpRoot;

    // The copy is found by the last part of the prefab path: "Effects/Common/eff_Poison" is sought
    // as "eff_Poison". A renewed copy keeps the callbacks it already has, and the new ones are not
    // installed.
    if (const Ref<Node> shown = parent ? parent->FindChild(prefab.substr(prefab.rfind('/') + 1)) : nullptr) {
        if (!buffTime) return nullptr;
        RenewEffect(shown, *buffTime);
        return shown;
    }

    const Ref<Node> effect = Global::Manager::Resource().LoadResource(prefab, true);
    effect->SetParent(nullptr);
    effect->ResetLocal();
    if (const Ref<ZYXAttachment> life = effect->Get<ZYXAttachment>()) {
        if (onEnd) life->OnEndEvent = std::move(onEnd);
        if (onCallback) life->OnCallbackEvent = std::move(onCallback);
        // A buff time of zero or less leaves the prefab's own life time in force.
        if (buffTime.value_or(0) > 0) life->fLifeTime = *buffTime;
        // Leases whose effect has ended are swept out here, so the list does not grow through a
        // long battle.
        std::erase_if(effects, [](const Lease<Node>& former) { return !former; });
        effects.push_back(effect);
    }

    const bool isFreeAndAimed = row.Skill() == 0 && pos != Vec3();
    // The side is -1 when exactly one of the two flags holds. An aimed effect without a skill is
    // thus mirrored against the others: with LastLookAt set, it gets 1 where they get -1.
    const float side = Turn(*effect, row, LastLookAt != isFreeAndAimed ? -1 : 1);
    const Vec3 offset{side * row.PosX(), row.PosY(), row.PosZ()};
    if (row.IsChild() == AT_POINT) {
        // The given point replaces the unit's place, so PosX and PosY of the row play no part
        // here.
        effect->SetWorldPosition(pos.WithZ(row.PosZ()));
    } else if (row.IsChild() == ON_BODY) {
        effect->SetParent(parent, Node::KEEP_WORLD);
        // On the body the x offset counts the other way: side 1 and PosX 2 put the effect 2 to the
        // left of the parent.
        effect->SetWorldPosition((parent ? parent->WorldPosition() : Vec3()) + offset.WithX(-offset.x));
        LetActOn(effect, aniMgr);
    } else {
        effect->SetWorldPosition(goUnit->WorldPosition() + offset + Game::Spread::Of(*this));
    }
    return effect;
}

// Starts the life of a running effect anew. Zero or negative seconds keep the length it had, and
// an effect without a ZYXAttachment is left alone.
void GameUnit::RenewEffect(const Lease<Node>& effect, float seconds) {
    const Ref<ZYXAttachment> life = effect ? effect->Get<ZYXAttachment>() : nullptr;
    if (!life) return;
    life->ResetAccumTime();
    if (seconds > 0) life->fLifeTime = seconds;
}

// The sender's position serves as the point for AT_POINT rows and also affects the mirroring in
// ShowEffect. The sound is asked for even when there is no effect.
Lease<Node> GameUnit::AniDamageEffect(const ApplySkill& apply, const GameUnit& sender) {
    const Lease<Node> effect = apply.DamagedEffect >= 1 ? ApplyEffect(apply.DamagedEffect, sender.Position()) : nullptr;
    LetActOn(effect, aniMgr);
    PlaySound(apply.DamagedSound);
    return effect;
}

void GameUnit::RemoveEffect() {
    for (size_t i = 0; i < effects.size(); ++i) Release(effects[i]);
    effects.clear();
    StopDashFx();
}

void GameUnit::ApplyCostume() {
    const int worn = unit->Costume();
    if (worn == costume.idx) return;
    Guard("GameUnit.ApplyCostume", [&] {
        WearCostume(worn);
        SetCostumeFx();
    });
}

void GameUnit::WearCostume(int idx) {
    aniMgr->SetSkin(idx != 0 ? Table::Reader().Costume[idx].SkinName() : unit->Desc->Skin);
    // The index is recorded after the skin is set, so if that fails ApplyCostume still sees a
    // difference and tries again at its next call.
    costume.idx = idx;
}

void GameUnit::ResetCostume() {
    if (costume.idx <= 0) return;
    Guard("GameUnit.ResetCostume", [&] {
        WearCostume(0);
        SetCostumeFx();
    });
}

void GameUnit::SetCostumeFx() {
    // The old pair goes first, so changing to a costume without effects, or back to index 0,
    // leaves none behind.
    FreeCostumeFx();
    const TBL::Data::CCostume row = Table::Reader().Costume.Find(costume.idx);
    if (costume.idx == 0 || !row) return;

    if (const std::string name = row.CostumeFX(); name != "0" && !name.empty()) {
        const auto load = [&](const char* suffix) {
            const Ref<Node> effect = Global::Manager::Resource().LoadResource("Effects/Costume/" + name + suffix, true);
            effect->SetParent(goViewer);
            effect->ResetLocal();
            effect->SetActive(true);
            return effect;
        };
        costume.plainFx = load("_1");
        costume.fastFx = load("_2");
    }
    // Both variants were loaded active; this leaves just one of them showing.
    ToggleCostumeFx();
}

// Speed 2 still shows the plain variant and anything above it the fast one, unless the mode
// ignores the time buff. It must be called again when the speed changes.
void GameUnit::ToggleCostumeFx() {
    if (!costume.plainFx && !costume.fastFx) return;
    const bool isFast =
        SpeedLevel::Inst().GetSpeed() > FASTEST_PLAIN_SPEED && !Global::Manager::Battle().Now()->IgnoreTimeBuff();
    if (costume.plainFx) costume.plainFx->SetActive(!isFast);
    if (costume.fastFx) costume.fastFx->SetActive(isFast);
}

void GameUnit::FreeCostumeFx() {
    Release(costume.plainFx);
    Release(costume.fastFx);
}

}  // namespace App::Unit

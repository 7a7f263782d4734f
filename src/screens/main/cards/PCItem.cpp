/*
 * Shows and hides the parts of a character's card by game mode, and fills the gauge of the two
 * characters that have one. The gauge comes in two forms: one call reads unit and maximum from the
 * running battle, the other takes a new charge and falls back on the first while the gauge is not
 * set up. SetAlive and SetDead switch the look of the face between its two states.
 */
#include "screens/main/cards/PCItem.h"

#include "battle/kinds/Corvane.h"
#include "battle/kinds/Shaman.h"
#include "battle/managers/Battle.h"
#include "core/pools/GlobalPool.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "model/units/Unit.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"

DESCRIBE(PCItem) {
    FIELD(infoGoldGrp, infoBgGrp, infoProgressGrp, skillProgressGrp, maxGauge);
    OPTIONAL_FIELD(infoRageGrp, skillProgressBar);
}

namespace {

constexpr int DEAD_TWEEN_GROUP = 2;
constexpr int MAP_WITH_FULL_WARP_GAUGE = 2;  // a ContentsType

// On a short road the warp's gauge is short too.
float WarpCapacity(const App::Data::CActive& warp) {
    auto& user = Global::Data::User();
    const float full = warp.Desc.Parameter(2);
    if (user.IsPlayingMap() && Table::Reader().MapData[user.CurrentMapID()].ContentsType() == MAP_WITH_FULL_WARP_GAUGE)
        return full;
    // With a full gauge of 100, a MaxLv of 30 gives 60, and from 50 on the gauge is full size.
    return std::min(2.f * user.MaxLv(), full);
}

}  // namespace

void PCItem::Init(int charIdx) {
    BaseCharItem::Init(charIdx);
    SetMode(Global::Manager::Battle().Now()->Mode());
    // Has to follow SetMode, which switches the gauge on by mode alone; this hides it again for
    // characters without one.
    SetSkillGauge();
}

void PCItem::SetMode(App::Enum::GAME_MODE mode) {
    using enum App::Enum::GAME_MODE;
    for (const Ref<Node>& part : {levGrp, infoGoldGrp, infoBgGrp, infoProgressGrp, skillProgressGrp})
        part->SetActive(mode == SCENARIO || mode == PLANET);
    // Hidden in every mode here; a battle slot that wants it switches it on after this call.
    if (infoRageGrp) infoRageGrp->SetActive(false);
}

void PCItem::SetSkillGauge() {
    // Hidden first, so that each early return below leaves no gauge on the card.
    skillProgressGrp->SetActive(false);
    const bool warps = Global::Pool::IsTavikoo(Idx());
    if (!warps && !Global::Pool::IsOrvelin(Idx())) return;
    const auto unit =
        Global::Manager::Battle().Now()->GetUnit(Global::Pool::GetPCType(Idx())).As<App::Unit::GaugeCharacter>();
    const int sequence =
        warps ? App::Unit::Corvane::teleport_sequence_number : App::Unit::Shaman::SPECIAL_SKILL_SEQUENCE;
    // The unit may be missing from the battle, or may not have the skill that the gauge belongs
    // to.
    if (!unit || !unit->Data()->Active.Contains(sequence)) return;

    skillProgressGrp->SetActive(true);
    maxGauge = warps ? WarpCapacity(*unit->Data()->Active.At(sequence)) : Table::Const("Soul_Capacity");
    if (skillProgressBar && maxGauge != 0) skillProgressBar->SetFill(unit->Gauge() / maxGauge);
}

void PCItem::SetSkillGauge(int charge) {
    // The card may have been bound before its unit stood on the road.
    if (maxGauge == 0 || !skillProgressGrp->IsActive()) SetSkillGauge();
    // maxGauge is a float, so the division keeps its fraction: 30 of 120 fills 0.25.
    if (skillProgressBar && maxGauge != 0) skillProgressBar->SetFill(charge / maxGauge);
}

Ref<Tween> PCItem::DeadTween() const {
    // The face has to carry a tween of this group, since the first one is taken without a check.
    return Tween::OfGroup(faceGrp, DEAD_TWEEN_GROUP).at(0);
}

void PCItem::SetAlive() {
    DeadTween()->SetEnabled(false);
    // Stopping the tween leaves the face wherever it had got to, so its resting place is set by
    // hand.
    faceGrp->SetLocalPosition({0, 40, 0});
    SetCharIconGrayScale(false);
}

void PCItem::SetDead() {
    DeadTween()->Restart();
    SetCharIconGrayScale(true);
    if (infoRageGrp) infoRageGrp->SetActive(false);
}

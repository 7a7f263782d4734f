/*
 * Takes a unit through its life: `Init` joins its data to a view and a figure, `ResetForStage`
 * carries it into another stage, and `Free` undoes it all and parks the view under the pool root
 * for reuse. Views are found there by the unit's ID, so whatever a life changes on one has to be
 * reset on one side or the other. The rest keeps HP and maximum in step with buffs and mode, feeds
 * the HP bar, and plays sounds. The mode and the data have to be set before anything asks for
 * `MaxHP`, which works its value out on first use and keeps it.
 */
#include "battle/units/GameUnit.h"

#include "battle/managers/Random.h"
#include "battle/mode/GameMode.h"
#include "battle/show/FloatingValueList.h"
#include "battle/show/HpBar.h"
#include "battle/show/ObjectOption.h"
#include "battle/show/ZYXAttachment.h"
#include "core/scene/Resource.h"
#include "core/scene/Scene.h"
#include "core/settings/GameOption.h"
#include "engine/base/Numbers.h"
#include "engine/base/Service.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/Aside.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/figure/FigureShadow.h"
#include "engine/motion/tween/Tweens.h"
#include "tables/Sounds.h"

namespace App::Unit {

using Enum::UNIT_ANI;
using Enum::UNIT_GROUP;
using Enum::UNIT_STATE;

namespace {

constexpr const char* HP_BAR = "HpBar";
constexpr int TALL_CHARACTER = 1013;
constexpr Vec3 BAR_OF_CHARACTER{0, 3, 0}, BAR_OF_TALL_CHARACTER{0, 4.5f, 0}, DUEL_BAR_SCALE{1.5f, 2.5f, 1};
constexpr float BOSS_BAR_SCALE = 1.25f;

Ref<Node> FirstChild(const Ref<Node>& node) {
    return node && node->ChildCount() > 0 ? node->ChildAt(0) : nullptr;
}

// Ten heroes at high speed would drown the music: the more blows of late, the softer each.
struct Din {
    // Call it once for each sound played, since every call counts as one. The count fades by a
    // factor of e each second, so a steady stream settles near its rate per second. Up to 8 the
    // answer is 1; at 32 it is sqrt(8 / 32) = 0.5.
    float Share() {
        constexpr float CALM = 8;  // sounds a second that need no softening
        const double now = Time::Real();
        sounds = sounds * static_cast<float>(std::exp(std::exchange(heardAt, now) - now)) + 1;
        return std::min(std::sqrt(CALM / sounds), 1.f);
    }

    float sounds = 0;  // of the last second or so
    double heardAt = 0;
};

}  // namespace

GameUnit::GameUnit() : txtList(std::make_shared<FloatingValueList>()) {
    eGENERIC = Enum::UNIT_GENERIC::GAME_UNIT;
    buffs.onRemoved = debuffs.onRemoved = [this](const Buff& entry) { UndoBuff(entry); };
}

GameUnit::~GameUnit() = default;

void GameUnit::Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) {
    // The qualified call runs this class's `Free` and no override of it.
    if (inBattle) GameUnit::Free();
    BeginLife();
    // Puts the fields of the last life back to their defaults. This zeroes `hp.max` too, so the
    // `MaxHP` call below works it out anew from the mode and data just set.
    static_cast<UnitLife&>(*this) = {};
    manager = mode;
    unit = std::move(data);
    hp.now = MaxHP();

    InitSceneObject();
    InitAnimation();
    critRandom = Global::Manager::Random().GetCritical(unit->Idx());
    inBattle = true;
    _state = UNIT_STATE::IDLE;
    SetAni(UNIT_ANI::IDLE);
    SetTimeScale(mode->TimeScale());

    if (hpBar && Rules().hasPoisonMist && unit->Group == UNIT_GROUP::PLAYER) hpBar->ApplyPoisonIcon();
}

void GameUnit::Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode, float hpPercent) {
    Init(std::move(data), std::move(mode));
    // A fraction, not a number out of 100: 0.5 leaves half the HP. The maximum stays as it is.
    hp.now *= hpPercent;
}

void GameUnit::InitSceneObject() {
    const std::string key = std::to_string(unit->Desc->ID);
    const std::string prefab = unit->Ani.Prefab();
    const Ref<Node>& parking = Global::Manager::Scene().GoPool;

    goViewer = parking ? parking->FindChild(key) : nullptr;
    if (!goViewer) goViewer = Node::Create(key);
    // Ends the leases of the unit that parked this view, so that its `parkedViewer` can no longer
    // destroy what now belongs to this one.
    goViewer->EndLife();
    goViewer->SetParent(nullptr);
    goViewer->SetLocalScale(Vec3::One());
    goViewer->SetActive(true);
    if (const Ref<Aside> aside = goViewer->Get<Aside>()) aside->shift = {};

    // The figure goes by the last part of its prefab path: "a/b/c" gives "c". Without a slash,
    // `rfind` gives npos, npos + 1 wraps to 0, and the whole path is the name.
    goUnit = goViewer->FindChild(std::string_view(prefab).substr(prefab.rfind('/') + 1));
    if (!goUnit) {
        goUnit = Global::Manager::Resource().LoadResource(prefab, true);
        goUnit->SetParent(goViewer);
    }
    goUnit->ResetLocal();
    goUnit->SetLocalScale({unit->Ani.Scale(), unit->Ani.Scale(), 1});

    // A bare figure says nothing of how it turns: it is mirrored.
    lookAtOpt = goUnit->Get<ObjectOption>();
    if (!lookAtOpt) {
        lookAtOpt = goUnit->Add<ObjectOption>();
        lookAtOpt->ScaleX = true;
    }

    // `FirstChild` passes null through, so a figure with fewer levels just ends up without root,
    // head and shadow.
    tpRoot = FirstChild(FirstChild(goUnit));
    tpHead = tpRoot ? tpRoot->FindChild("eff_head") : nullptr;
    goShadow = tpRoot ? tpRoot->FindChild("shadow") : nullptr;
    if (const Ref<FigureShadow> shadow = goShadow ? goShadow->Get<FigureShadow>() : nullptr) {
        shadow->tint.a = Rules().shadowAlpha;
        shadow->SetEnabled(unit->Desc->AirGround != Enum::UNIT_TYPE_AIRGROUND::AIR);  // it would hang in the sky
    }

    InitHpBar();
    aniMgr = goUnit->Get<Figure>();
    ClearFill();
    if (Rules().isDuel && unit->Group == UNIT_GROUP::ENEMY) SetPvPFlash();
}

void GameUnit::InitHpBar() {
    // A bar already below the viewer is used again and put in its place. Failing that, a figure
    // with a head may bring its own below `tpRoot`, which stays where it is; if it has none, one
    // is loaded. Without a head there is no bar.
    goHp = goViewer->FindChild(HP_BAR);
    if (goHp) {
        InitHPBarPos();
    } else if (tpHead && !(goHp = tpRoot->FindChild(HP_BAR))) {
        goHp = Global::Manager::Resource().LoadResource("UI/Character/HpBar", true);
        goHp->SetName(HP_BAR);
        InitHPBarPos();
    }

    hpBar = goHp ? goHp->Get<::HpBar>() : nullptr;
    if (!hpBar) return;
    const bool isBoss = unit->Desc->Type2 == Enum::UNIT_TYPE_SIZE::BOSS;
    goHp->SetLocalScale(Rules().isDuel ? DUEL_BAR_SCALE : Vec3::All(isBoss ? BOSS_BAR_SCALE : 1));
    hpBar->Init(this, Rules().hasPoisonMist);
}

void GameUnit::InitHPBarPos() {
    if (!goHp) return;
    Vec3 offset = unit->GENERIC == Enum::UNIT_GENERIC::PC_UNIT || !tpHead ? BAR_OF_CHARACTER : tpHead->LocalPosition();
    if (unit->Idx() == TALL_CHARACTER) offset = BAR_OF_TALL_CHARACTER;
    goHp->SetParent(goViewer);
    goHp->SetLocalRotation({});
    // The bar hangs on the viewer, which does not have the figure's scale, so the offset is scaled
    // here: a character of scale 2 has its bar at height 6.
    goHp->SetLocalPosition(offset * unit->Ani.Scale());
}

void GameUnit::InitAnimation() {
    if (!aniMgr || !aniMgr->Data()) throw GameError(Text::Format("idx:{0}. empty_skeleton_animation", unit->Desc->ID));
    // The figure outlives this unit in the parked view, so `FreeAnimation` has to take both
    // handlers off again.
    aniMgr->onEvent.Add(On(this, &GameUnit::OnAniEvent));
    aniMgr->onComplete.Add(On(this, &GameUnit::OnAniComplete));
}

void GameUnit::ResetForStage(Ref<Game::GameMode> mode) {
    manager = mode;
    ForgetFight();
    pDance = pJump = {};
    dash.aniRest = stunTime = 0;
    deadBySkill = false;

    // Clears the maximum as well, so that it is worked out by the new mode. Buffs are not removed
    // here and count in it.
    hp = {};
    hp.now = MaxHP();
    _state = UNIT_STATE::IDLE;
    SetAni(UNIT_ANI::IDLE);

    if (goHp && goViewer) {
        // Moves the bar below the viewer first, where `InitHpBar` then finds it.
        InitHPBarPos();
        InitHpBar();
    }
    ResetDialogue();
}

void GameUnit::ForgetFight() {
    StopMotions();
    target = nullptr;
    search = {};
    timers.CancelAllTimer(false);
    flash.reset();
    ignoreKeyEvent = isClearStage = false;
    ClearFill();
}

void GameUnit::Free() {
    // Comes first, so that `CanAct` is already false for whatever the steps below set off.
    inBattle = false;
    // Each step is guarded by itself, so one that throws does not keep the later ones from
    // running. The view goes last, because the steps before it still work on the figure and its
    // nodes.
    const auto step = [](auto work) { Guard("GameUnit.Free", work); };
    step([&] {
        if (std::exchange(costume.idx, 0) != 0 && aniMgr) aniMgr->SetSkin(unit->Desc->Skin);
    });
    step([&] { StopMotions(); });
    step([&] { RemoveBuff(); });
    step([&] { RemoveEffect(); });
    search.failures = 0;
    step([&] { timers.CancelAllTimer(false); });
    step([&] { ClearFill(); });
    step([&] { ResetDialogue(); });
    step([&] { FreeCostumeFx(); });
    step([&] { FreeSceneObject(); });
    EndLife();
}

void GameUnit::FreeAnimation() {
    if (const Ref<Figure> figure = std::exchange(aniMgr, nullptr)) {
        figure->onEvent.RemoveOwnedBy(this);
        figure->onComplete.RemoveOwnedBy(this);
    }
}

// The view waits below the pool root for the next unit of this id, and is that unit's alone from then on.
void GameUnit::FreeSceneObject() {
    // Called for its side effect: it notes the last position, which is the answer once the view is
    // gone.
    Position();
    FreeAnimation();
    const Ref<Node>& parking = Global::Manager::Scene().GoPool;
    const bool parked = Guard("GameUnit.FreeSceneObject", [&] {
        txtList->ClearAll();
        Release(poisonImage);
        if (!goViewer) return;
        Tweens::KillAll(goViewer);
        // The bar has to be below the viewer to be parked with it and found by the next
        // `InitHpBar`.
        if (goHp) goHp->SetParent(goViewer, Node::KEEP_WORLD);
        goViewer->SetActive(false);
        goViewer->SetParent(parking);
        parkedViewer = goViewer;
    });
    // Has to run before the body is reset below, while `goViewer` still leads to the view.
    if (!parked || !parking) DestorySceneObject();
    static_cast<UnitBody&>(*this) = {};
    lookAtOpt = nullptr;
}

// During a life this destroys the view in use, and after `Free` the parked one, unless another
// unit has taken it.
void GameUnit::DestorySceneObject() {
    if (goViewer)
        goViewer->Destroy();
    else if (parkedViewer)
        parkedViewer->Destroy();
}

void GameUnit::CleanUp() {
    RemoveBuff();
    RemoveEffect();
    FreeCostumeFx();
}

void GameUnit::OnGameEnd() {
    // An effect that ends may call back and show another.
    for (const Lease<Node>& effect : std::vector(effects))
        if (effect && effect->IsActive())
            Guard("GameUnit.OnGameEnd", [&] { effect->Get<ZYXAttachment>()->OnDestroyObject(); });
    RemoveBuff();
    RemoveEffect();
}

void GameUnit::OnTimeScale() {
    if (aniMgr) aniMgr->timeScale = _timeScale;
    ToggleCostumeFx();
}

void GameUnit::Spawn(Vec3 pos) {
    goViewer->SetWorldPosition(pos);
}

const Game::ModeRules& GameUnit::Rules() const {
    const Game::GameMode* mode = manager.Get();
    return mode ? mode->Rules() : Game::ModeRules::Of(Enum::GAME_MODE::NONE);
}

Vec3 GameUnit::Position() const {
    if (goViewer) _position = goViewer->WorldPosition();
    return _position;
}

// Orders units from left to right: x of 2 against 5 gives 0 - 1 = -1, and equal places give 0.
int GameUnit::CompareTo(const GameUnit& other) const {
    const float x = Position().x, otherX = other.Position().x;
    return (x > otherX) - (x < otherX);
}

const BigInteger& GameUnit::MaxHP() {
    // Zero stands for "not worked out yet". Later changes of buffs show only after
    // `ApplyGameStats`.
    if (hp.max.IsZero()) hp.max = manager->MaxHP(*unit, &buffs);
    return hp.max;
}

float GameUnit::PercentHP() {
    return MaxHP().IsZero() ? 0 : (hp.now / hp.max).ToFloat();
}

void GameUnit::ApplyGameStats() {
    SetMaxHP(manager->MaxHP(*unit, &buffs), true);
}

// With keepLoss the HP follow the maximum. Nobody dies of it, and nobody rises.
void GameUnit::SetMaxHP(const BigInteger& value, bool keepLoss) {
    if (!IsDead()) {
        // Needs the old maximum, so `hp.max` is set afterwards. With 60 of 100 HP, a maximum of
        // 150 gives 110, and one of 30 gives -10, which the next line raises to 1.
        if (keepLoss) hp.now += value - hp.max;
        hp.now = hp.now.min(value).max(BigInteger::One);
    }
    hp.max = value;
    if (goHp && goHp->IsActive()) MoveHpBar();
}

void GameUnit::MoveHpBar() {
    const float share = PercentHP();
    if (hpBar) hpBar->MoveBar(share);

    // Rounds up: a share of 0.76 is quarter 4, 0.75 is 3, and 0 is 0. The mode hears of it only
    // when the unit falls below its lowest quarter so far, so healing and losing the same HP again
    // does not report twice. A fall through several quarters at once is one report.
    const int quarters = CeilToInt(share * 4);
    if (isSummon || quarters >= hp.quarters) return;
    hp.quarters = quarters;
    manager->HoldOut();
}

void GameUnit::PlaySound(int idx, float volume) {
    Table::PlaySound(idx, volume * Service<Din>().Share());
}

void GameUnit::PlaySound(const std::string& path, float volume) {
    // Leaves before `Share`, so that a missing sound does not soften the others.
    if (path.empty()) return;
    GameOption::PlayEffect(Global::Manager::Resource().LoadAudioClip(path), volume * Service<Din>().Share());
}

void GameUnit::Release(Lease<Node>& pooled) {
    // The lease is emptied before the node is given back, so a second call does nothing.
    if (const Ref<Node> node = std::exchange(pooled, nullptr)) Global::Manager::Resource().ReleaseOrDestroy(node);
}

}  // namespace App::Unit

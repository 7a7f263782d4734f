/*
 * Runs the candy box as a small state machine. Show puts the closed box up and starts a routine,
 * which Step resumes in the ANIMATE phase of the loop. While the state is WAITING, the routine
 * lets Watch look for a character close by, and Watch swaps the closed box for the opening one.
 * The routine then idles until Close clears `bRun`, and hides the boxes half a second later unless
 * Close has done so itself.
 */
#include "battle/kinds/Mimic.h"

#include "battle/mode/GameMode.h"
#include "battle/tools/BattleLog.h"
#include "battle/units/GameUnit.h"
#include "core/enums/ASSET.h"
#include "core/log/AppLogger.h"
#include "core/scene/Resource.h"
#include "engine/base/Time.h"
#include "engine/motion/figure/Figure.h"
#include "engine/scene/Loop.h"
#include "tables/Sounds.h"

namespace App::Unit {

using namespace Enum;

namespace {

constexpr std::string_view idleObjPath = "Effects/Common/Battle/eff_GetCandy_Idle";
constexpr std::string_view getObjPath = "Effects/Common/Battle/eff_GetCandy_Get";
constexpr Vec3 pos{4, -1.5f, 0};
constexpr int OPEN_SOUND = 10009;

constexpr std::pair<ASSET, std::string_view> SKINS[] = {
    {ASSET::GUILD_CANDY1, "Candy01"}, {ASSET::GUILD_CANDY2, "Candy02"}, {ASSET::GUILD_CANDY3, "Candy03"}};

}  // namespace

Mimic& Mimic::Inst() {
    return Service<Mimic>();
}

Mimic::Mimic() {
    Loop::At(Loop::Phase::ANIMATE).Add(On(this, &Mimic::Step));
}

void Mimic::Step() {
    if (routine) Routine(routine).Step();
}

void Mimic::Show(int idx, Lease<Game::GameMode> mode) {
    // The box of the last stage may still be in its last half second.
    routine = {};
    Hide();

    manager = std::move(mode);
    for (const auto& [candy, skin] : SKINS)
        if (idx == static_cast<int>(candy)) curSkinName = skin;
    PutUp(idleObj, idleObjPath);
    state = State::WAITING;
    bRun = true;
    bInstance = false;
    routine = GetNext();
}

Routine Mimic::GetNext() {
    while (bRun) {
        // Watch is left out once the box is taken. If it fails, the loop ends as after a slow
        // Close, so the box does not stay on the field.
        if (state == State::WAITING && !Guard("Mimic", [this] { Watch(); })) {
            AppLogger::Warn("Mimic. bRun:{0}, bInstance:{1}", bRun, bInstance);
            bRun = false;
        }
        co_await Wait::Frame();
    }
    // Close(true) has hidden the boxes already.
    if (bInstance) co_return;
    for (float left = 0.5f; left > 0; left -= Time::Delta()) co_await Wait::Frame();
    Hide();
}

void Mimic::Watch() {
    const float boxX = idleObj->WorldPosition().x;
    for (const Ref<GameUnit>& character : manager->UnitsOf(UNIT_GROUP::PLAYER)) {
        // Compares x alone: with the box at x = 4, a character opens it from above 3.5 to below
        // 4.5, at whatever height.
        if (std::abs(character->Position().x - boxX) >= 0.5f) continue;
        BattleLog::Write("mimic", character);
        state = State::TAKEN;
        Table::PlaySound(OPEN_SOUND);
        idleObj->SetActive(false);
        PutUp(getObj, getObjPath);
        getObj->GetBelow<Figure>()->Play(0, "Get", false);
        return;
    }
}

// Each box is made once for a scene, and from then on only shown and hidden.
void Mimic::PutUp(Lease<Node>& box, std::string_view path) {
    if (!box) {
        box = Global::Manager::Resource().LoadResource(path, true);
        box->SetParent(nullptr);
    }
    box->SetActive(true);
    box->SetWorldPosition(pos);
    box->GetBelow<Figure>()->SetSkin(curSkinName);
}

void Mimic::Close(bool instantly) {
    // The first Close decides how the box goes; a later one changes nothing, even during the last
    // half second.
    if (!bRun) return;
    bRun = false;
    bInstance = instantly;
    Guard("Mimic.Close", [this] {
        if (getObj) getObj->GetBelow<Figure>()->SetAnimation("Idle");
        if (bInstance) Hide();
    });
}

void Mimic::Hide() {
    if (idleObj) idleObj->SetActive(false);
    if (getObj) getObj->SetActive(false);
}

}  // namespace App::Unit

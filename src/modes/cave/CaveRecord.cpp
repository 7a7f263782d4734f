// What a run leaves at the server, and how it ends.
#include "battle/units/GameUnit.h"
#include "core/json/Record.h"
#include "core/links/Application.h"
#include "core/links/Panels.h"
#include "engine/base/Numbers.h"
#include "model/caves/Caves.h"
#include "model/user/ErrorPopup.h"
#include "modes/cave/Cave.h"
#include "modes/cave/CaveScreen.h"
#include "tables/texts/UIText.h"

namespace App::Game {

using Net::CaveGetRewards;
using Net::CaveSaveData;

namespace {

// As it is now: a request may leave later, or a second time.
Ref<Net::CaveData> CopyOf(const Net::CaveData& record) {
    const auto copy = Make<Net::CaveData>();
    Json::DecodeInto(Json::Encode(record), *copy);
    return copy;
}

}  // namespace

Ref<Net::CaveData> Cave::CacheCaveData() {
    record->seedIndex = ceManager.RandomIndex();
    record->trackId = ceManager.CurrentTrackIdx();
    record->eventId = currentEvent ? currentEvent.Idx() : 0;
    record->distance = totalDistanceTraveled;
    record->playTime = FloorToInt(totalTimeTaken);
    for (const Ref<Net::CaveMember>& member : record->pcList) {
        if (member->idx < 1) continue;
        const Ref<Unit::GameUnit> unit = GetUnit(member->idx);
        member->hp = unit ? unit->PercentHP() : 0;
        member->distance = charDistance.GetOr(member->idx, member->distance);
    }
    record->dashGauge = dashGauge;
    record->rage = rage;
    return record;
}

// One that fails is replaced by the next, and the end of the run brings the whole record anyway.
void Cave::SaveCaveDataAt(bool isEventEnd) {
    record->isEnd = isEventEnd;
    const auto request = Make<CaveSaveData::Req>();
    request->data = CopyOf(*CacheCaveData());
    Ask<CaveSaveData>(request, nullptr, {.mayGetLost = true});
}

void Cave::OnCaveBattleLose() {
    if (isCaveEnded) return;
    SetModePause();
    SetGamePause();
    LetFall();
    isCaveEnded = true;
    SaveCaveDataAt(false);
    const auto end = [run = Lease(this)] {
        if (run) run->OnCaveEnd();
    };
    if (CaveScreen* screen = Screen())
        screen->BeginLoseEffect(end);
    else
        end();
}

// Heroes who have died fall while all others stand still.
void Cave::LetFall() {
    for (const Ref<Unit::GameUnit>& unit : Party()) {
        if (!unit->IsDead()) continue;
        unit->SetTimeScale(1);
        unit->NextTick(0);
    }
}

// Refused, the run stays at the server, where the next visit ends it.
void Cave::OnCaveEnd() {
    AskForRewards([](const std::string& result) {
        if (Core::Application::Inst().IsReloading()) return;
        Core::Panels::Inst().ShowError(Util::ErrorText(result), [] { Core::Panels::Inst().LoadStageScene(false); });
    });
}

void Cave::TakeRewards() {
    if (std::exchange(isCaveEnded, true)) return;
    CacheCaveData();
    AskForRewards([run = Lease(this)](const std::string& result) {
        Data::ShowErrorPopup(result);
        if (!run || Core::Application::Inst().IsReloading()) return;
        run->isCaveEnded = false;
        run->SetGameResume();
    });
}

void Cave::AskForRewards(Net::OnRefused refused) {
    const auto request = Make<CaveGetRewards::Req>();
    request->data = CopyOf(*record);
    const auto show = [](const CaveGetRewards::Ack& ack) {
        Data::Take(ack);
        Core::Panels::Inst().Show(CaveResult{ack.rewardList, ack.isUseStoneBonusBooster});
    };
    Ask<CaveGetRewards>(request, show, std::move(refused), {.covered = true, .gate = &claiming});
}

}  // namespace App::Game

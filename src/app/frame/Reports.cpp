/*
 * Gathers level-ups so that a quick series of them costs one report. The On methods note the time
 * and, for a skill, the request that waits; the Check methods, called from the tick of
 * SceneLoader, send once GATHER_SECONDS have gone by without another. TellAll does not wait for
 * that.
 */
#include "app/frame/Reports.h"

#include "battle/managers/Battle.h"
#include "engine/base/Time.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "modes/stage/StageMode.h"
#include "net/connection/ApiTrans.h"
#include "net/connection/Ask.h"
#include "net/operations/Progress.h"
#include "ui/panels/Panel.h"

using namespace App;

namespace {

constexpr double GATHER_SECONDS = 2;

}  // namespace

void Reports::OnSkillLvUp(int idx, int skill, int kind, int level) {
    skillUpLast = Time::Real();
    // The same skill raised to 5, 6 and 7 in quick succession leaves one waiting request, whose
    // after is 7.
    if (skillReq && skillReq->idx == idx && skillReq->skill == skill && skillReq->kind == kind) {
        skillReq->after = level;
        return;
    }
    // Another skill takes the only place, so the request that waits there must go out first.
    SendSkillLvUp();
    skillReq = Make<Net::PcSkillLevelUp::Req>(idx, skill, kind, level);
}

void Reports::CheckSkillLvUp() {
    if (Time::Real() - skillUpLast >= GATHER_SECONDS) SendSkillLvUp();
}

void Reports::SendSkillLvUp() {
    // The exchange empties skillReq, so a later level-up makes a new request instead of changing
    // one already handed over.
    if (skillReq) Ask<Net::PcSkillLevelUp>(std::exchange(skillReq, nullptr), nullptr, Net::TakeBack);
}

void Reports::OnPcLevelUp() {
    levelUpLast = Time::Real();
}

void Reports::CheckPcLevelUp() {
    // Returning here keeps levelUpLast, so a report that is due waits until the account is loaded
    // and a scenario or planet is played.
    if (!levelUpLast || Time::Real() - *levelUpLast < GATHER_SECONDS || !Global::Data::User().IsLoaded()) return;
    const Ref<Game::GameMode> mode = Global::Manager::Battle().Now();
    if (mode->Mode() != Enum::GAME_MODE::SCENARIO && mode->Mode() != Enum::GAME_MODE::PLANET) return;
    levelUpLast.reset();
    mode->ReportGold();
    if (Global::Notifier().DoesQuestCountLevels()) Global::UI::Panel().RequestDailyQuests();
}

void Reports::TellAll() {
    SendSkillLvUp();
    Guard("Reports", [] {
        const Ref<Game::GameMode> mode = Global::Manager::Battle().Now();
        if (const auto road = mode.As<Game::StageMode>()) road->ReportParty();
        mode->ReportGold();
    });
    // Comes last, so that whatever the steps above leave in the queue goes out as well.
    ApiTrans::Inst().Flush();
}

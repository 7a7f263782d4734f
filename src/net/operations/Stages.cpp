#include "net/operations/Stages.h"

#include "engine/base/Service.h"

namespace App::Net {

namespace {

struct EndReportCounters {
    EndReportCounter story;
    EndReportCounter planets;
};

}  // namespace

bool EndReportCounter::ShouldReport(bool won, bool dance, const Ref<StageReward>& stageReward, int delay) {
    if (!won && !dance) return false;
    const bool hasReward = stageReward && (stageReward->BoxID() >= 1 || stageReward->MimicCandy() > 0);
    if (!dance && !hasReward && --count > 0) return false;
    count = delay;
    return true;
}

EndReportCounter& ScenarioEnd::Counter() {
    return Service<EndReportCounters>().story;
}

EndReportCounter& MapEnd::Counter() {
    return Service<EndReportCounters>().planets;
}

}  // namespace App::Net

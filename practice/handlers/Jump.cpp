// The stage jump of the hero who has a gauge for it.
#include "core/pools/GlobalPool.h"
#include "net/operations/Characters.h"
#include "practice/Handler.h"
#include "practice/account/Road.h"
#include "tables/rows/CMapData.h"

namespace Practice {
namespace {

constexpr int JUMP_SKILL = 4;

// The hero's own text: its gauge, and the stage of the last use.
struct Gauge {
    int _g = 0;
    int _s = 0;
    FIELDS(_g, _s);
};

bool SharesBestStage(int mapId) {
    return mapId == STORY_MAP || Table::Reader().MapData[mapId].WarpLenShare() == 1;
}

// A jump only passes stages that the player has cleared before.
int BestStage(const Account& account, int mapId, int ownBest) {
    if (!SharesBestStage(mapId)) return ownBest;
    int best = account.maxLv;
    for (const auto& map : account.maps)
        if (SharesBestStage(map->mapID)) best = std::max(best, map->maxLv);
    return best;
}

}  // namespace

HANDLE(PcSkillUse) {
    Require(Global::Pool::IsTavikoo(req.idx) && req.skill == JUMP_SKILL);
    Gauge gauge;
    Json::DecodeInto(req.param, gauge);
    Require(gauge._g > 0, NOT_ENOUGH);
    gauge._g = 0;
    ack.param = player.Hero(req.idx)->param = Json::Encode(gauge);

    const Road::Track track = Road::Track::OfPlayed(player);
    const int farthest = std::min(BestStage(*player.account, track.mapId, track.maxLv), track.lastStage);
    const int stages = std::min(req.jump, farthest - track.stage);
    Require(stages >= 1, "__invalid_stage");

    const BigInteger gold = player.notes.Page<Road::Notes>().stageGold * stages;
    ack.rewards = Road::Carry(track, track.stage + stages, gold);
    ack.stageNo = track.stage;
    ack.stageReward = track.stageReward;
}

}  // namespace Practice

/*
 * Gathers gold changes in one shared request and hands them over in batches: Add appends to it,
 * Clone empties it into a new request.
 */
#include "net/operations/AssetApplyGold.h"

#include "core/links/Player.h"
#include "core/links/RunningBattle.h"
#include "engine/base/Service.h"

namespace App::Net {

FIELDS_OF(AssetApplyGold::Req::Action, stage, type, idx, param, value);
FIELDS_OF(AssetApplyGold::Req::Helper, golds, quest, coolTime, progress);
FIELDS_OF(AssetApplyGold::Req, reborn, golds, actions, helper);

AssetApplyGold::Req& AssetApplyGold::Inst() {
    return Service<Req>();
}

void AssetApplyGold::Req::Add(int type, int idx, std::string value, int param) {
    auto action = Make<Action>();
    // The stage is read now, since the batch may leave when another one is being played.
    action->stage = Core::RunningBattle::Inst().StageNo();
    action->type = type;
    action->idx = idx;
    action->param = param;
    action->value = std::move(value);
    actions.push_back(action);
}

Ref<AssetApplyGold::Req> AssetApplyGold::Req::Clone() {
    auto request = Make<Req>();
    request->reborn = Core::Player::Inst().RebornCount();
    // The exchange leaves the gathering request empty, so an action travels in one clone only.
    request->actions = std::exchange(actions, {});
    return request;
}

}  // namespace App::Net

/*
 * Keeps one request record up to date with the party's progress, stats, buffs and slots, and finds
 * out whether anything in it is worth sending. Prepare overwrites the record at each stage load
 * and compares old values with new ones on the way, while NoteParty touches the slots alone
 * between loads. Character texts are the exception: they pile up in the record until the sender
 * clears them.
 */
#include "modes/stage/BeginReport.h"

#include "battle/mode/GameMode.h"
#include "core/enums/SHOP_BUFF.h"
#include "core/settings/CInfo.h"
#include "engine/base/Numbers.h"
#include "model/units/Helper.h"
#include "model/user/User.h"
#include "modes/common/TimedBuffs.h"
#include "tables/Tables.h"

namespace App::Game {

using Enum::SHOP_BUFF;
using Enum::STATS;

namespace {

// The stats that are reported with a shop buff on top.
constexpr std::pair<STATS, SHOP_BUFF> BOOSTED[] = {
    {STATS::LEVEL_DOWN, SHOP_BUFF::MON_LVL_DOWN},
    {STATS::MOVSPD, SHOP_BUFF::MOV_SPD_MOVE_UP},
    {STATS::MISSION_BOX_CHANCE, SHOP_BUFF::MISSION_BOX_RATE_UP},
    {STATS::MISSION_BOX_TICKET_CHANCE, SHOP_BUFF::MISSION_BOX_TICKET_RATE_UP},
    {STATS::MISSION_STAT_UP, SHOP_BUFF::MISSION_POWER_UP},
};

float Boost(STATS stat) {
    // A stat without a row gets 0, so NoteStats can add this to each stat alike.
    for (const auto& [boosted, buff] : BOOSTED)
        if (boosted == stat) return static_cast<float>(Global::Data::User().ShopBuff().Get(buff));
    return 0;
}

}  // namespace

bool BeginReport::Prepare(GameMode& mode, int playTime) {
    Data::User& user = Global::Data::User();
    Req& req = *record;
    req.reborn = user.Reborn()->count;
    req.stageNo = mode.StageNo();
    const std::string totalHp = user.TotalHP().ToNet();
    // The exchange stores the new HP and hands back the old one, so the record is current whether
    // or not they differ.
    const bool hpChanged = std::exchange(req.totalHp, totalHp) != totalHp;
    req.maxLv = Global::Info().MaxEnableLv;
    req.playTime = playTime;
    const bool bonusChanged = NoteStats();

    // Without a helper these three fields keep what an earlier stage left in them.
    if (user.Helper()) {
        req.quest = mode.QuestReward().ToNet();
        req.coolTime = mode.QuestCoolTime();
        req.speed = Table::Const("STAGE_PROGRESS_SPEED") -
                    static_cast<float>(ToInt(user.ShopBuff().Get(SHOP_BUFF::MOV_SPD_OFFLINE_UP)));
    }
    req.golds = mode.StageGainGolds().ToNet();
    req.buffs = TimedBuffs<Req::BuffTime>();
    req.slots = user.Slots();
    NoteParams();
    return hpChanged || bonusChanged;
}

bool BeginReport::NoteStats() {
    const Net::Stats& stats = Global::Data::User().GetPlayerReadStats();
    // Must be read before Clear, which would wipe the value to compare with. The bonus has no row
    // in BOOSTED, so the stored value and the plain stat can be compared directly.
    const float bonusBefore = record->stats.GetOr(std::string(EnumName(STATS::REBIRTH_REWARD)));
    record->stats.Clear();
    for (const auto& [stat, value] : stats) record->stats.Set(std::string(EnumName(stat)), value + Boost(stat));
    return bonusBefore != stats.Get(STATS::REBIRTH_REWARD);
}

// Notes the texts of all, as those who help from the bench fill their gauges, too. A character that is seen for the
// first time is only remembered.
void BeginReport::NoteParams() {
    for (const auto& [id, character] : Global::Data::User().CharacterInven()) {
        const int idx = static_cast<int>(id);
        // try_emplace leaves a known text alone and inserts a missing one. A new character
        // therefore equals its own entry and is not reported; if "a" later becomes "b", "b" goes
        // into both the map and the record.
        std::string& seen = paramMap.try_emplace(idx, character->param).first->second;
        if (seen != character->param) record->param.Add(idx, seen = character->param);
    }
}

bool BeginReport::NoteParty() {
    const Data::User& user = Global::Data::User();
    // Before the first Prepare, or after a return that no load has followed, the slots stay
    // untouched and the answer is false.
    const bool isOfThisRun = record->stageNo >= 1 && record->reborn == user.Reborn()->count;
    return isOfThisRun && std::exchange(record->slots, user.Slots()) != user.Slots();
}

}  // namespace App::Game

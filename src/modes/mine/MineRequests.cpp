/*
 * Reports the run to the server and acts on its answers. `saved` holds the last state the server
 * accepted: wave reports send the live run and replace it, while capsule requests send it with
 * only the slots changed. Buying, using and reviving hold the battle from the request until the
 * answer or refusal, and each of these paths has to release it. Answers may come after the mode is
 * gone, so the callbacks check their lease before touching it. The reward is asked for only after
 * the last cleared wave has been saved.
 */
#include "battle/kinds/PC.h"
#include "model/rules/Places.h"
#include "model/user/User.h"
#include "modes/mine/MineDefence.h"
#include "modes/mine/MineScreen.h"
#include "net/connection/Ask.h"
#include "net/protocol/Result.h"
#include "net/records/Rage.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/links/CommonScreens.h"

namespace App::Game {

using namespace Net;
using Enum::STAGE_STATE;

namespace {

constexpr int LIFE_SOUND = 10026;

// Every later report says the same anew, so one that got lost does no harm.
constexpr AskOptions REPORT{.mayGetLost = true};

std::vector<Ref<MineItem>> SlotList(const std::map<int, MineDefence::ItemInfo>& slots) {
    std::vector<Ref<MineItem>> list;
    // The index in the list is the slot number, so empty slots are written too, marked with
    // EMPTY_SLOT.
    for (int slot = 0; slot < MineDefence::SLOTS; ++slot) {
        const auto capsule = slots.find(slot);
        const auto item = list.emplace_back(Make<MineItem>());
        item->idx = capsule == slots.end() ? EMPTY_SLOT : capsule->second.info.Idx();
        item->isUse = capsule != slots.end() && capsule->second.isUse;
    }
    return list;
}

std::vector<Ref<MineMember>> MemberList(const Teams& teams, bool isStandBy) {
    std::vector<Ref<MineMember>> list;
    for (const BattleUnit& member : teams) {
        if (member.isStandBy != isStandBy) continue;
        // Changes swap the keys, so members may come in any order. If key 2 comes first, the list
        // grows to three and the others fill their places later.
        if (std::ssize(list) <= member.primaryKey) list.resize(member.primaryKey + 1);
        const auto record = list[member.primaryKey] = Make<MineMember>();
        // A vacant place is written as well; InitPlayers reads an idx of 0 as an empty one.
        record->idx = member.charIdx;
        record->Level = member.level;
        record->Grade = member.Grade();
    }
    return list;
}

}  // namespace

// A number that nobody reaches honestly is reported as the first wave.
int MineDefence::PlausibleWave(int wave) {
    const int ahead = wave - Global::Data::User().PartyLv();
    // With a gap of 100 and a party level of 40, wave 139 is still reported as it is and wave 140
    // becomes 1. The table can switch this replacement off.
    const bool isTrap = wave >= Table::ConstInt("Mine_TrapWave") || ahead >= Table::ConstInt("Mine_GapToTeamLv");
    return isTrap && Table::ConstInt("Mine_ActivateAntiHack") == 1 ? 1 : wave;
}

Ref<MineData> MineDefence::LiveRun() const {
    // Starts as a copy of the saved run, so fields not set below keep their saved values, and
    // `saved` itself stays untouched until the server agrees.
    const auto run = Make<MineData>(*saved);
    run->idx = PlausibleWave(clearedWave);
    run->gold = remainGoldCount.ToNet();
    run->playTime = static_cast<int>(clearTimer);
    run->goldBonusCount = goldBonus;
    run->rageCount = rage->count;
    run->rageTime = rage->time;
    run->playList = MemberList(battleUnitList, false);
    run->holdList = MemberList(battleUnitList, true);
    run->slotList = SlotList(adCapsuleList);

    run->mapList.clear();
    // The list begins with the reported wave itself: at wave 40 with 5 prepared and a maximum of
    // 42, it holds 40, 41 and 42.
    const int last = std::min(run->idx + Table::ConstInt("Mine_NextWavesPrepared"), Table::ConstInt("Mine_MaxWave"));
    for (int number = run->idx; number <= last; ++number) {
        const WaveInfo* wave = GetLevelInfobyWaveNum(number);
        if (!wave) continue;
        const auto record = run->mapList.emplace_back(Make<MineWave>());
        record->idx = wave->info.Idx();
        record->isRandom = wave->isRandom;
        record->isBonus = wave->isBonus;
    }
    return run;
}

Ref<MineData> MineDefence::SavedRun(const std::map<int, ItemInfo>& slots) const {
    // Gold, time and levels stay as last saved, so a purchase in the middle of a wave does not
    // store that wave's progress.
    const auto run = Make<MineData>(*saved);
    run->slotList = SlotList(slots);
    return run;
}

void MineDefence::ReqWaveSave(std::function<void()> then, OnRefused refused) {
    const auto req = Make<MineWaveSave::Req>();
    req->data = LiveRun();
    req->idx = req->data->idx;
    // The wave is noted when the request is sent, since clearedWave may have moved on when the
    // answer comes.
    const auto take = [self = Lease(this), req, wave = clearedWave, then](const MineWaveSave::Ack&) {
        if (!self) return;
        self->saved = req->data;
        self->lastWaveNum = req->idx;
        // Keeps the real number, not the reported one. If PlausibleWave had lowered it, savedWave
        // would stay behind clearedWave and ReqWaveReward would save again and again.
        self->savedWave = wave;
        if (then) then();
    };
    Ask<MineWaveSave>(req, take, refused ? refused : SILENTLY, REPORT);
}

// First of all the last wave has to be there.
void MineDefence::ReqWaveReward() {
    const auto refused = [self = Lease(this)](const std::string& result) {
        if (self) self->OfferRetry(result);
    };
    // Once saved, the same function runs again and now gets past this line. A refused save leads
    // to the same retry offer as a refused reward.
    if (savedWave < clearedWave) return ReqWaveSave([this] { ReqWaveReward(); }, refused);

    const auto req = Make<MineReward::Req>();
    req->idx = lastWaveNum = PlausibleWave(lastWaveNum);
    const auto take = [self = Lease(this)](const MineReward::Ack& ack) {
        // The reward goes into the user's data even when the mode is gone by now; only the result
        // screen needs the mode.
        Data::Take(ack);
        if (self) self->OpenResult(ack.rewardList);
    };
    const auto unpaid = [refused](const std::string& result) {
        // No retry is offered for these two results of the reward request. A refused save does not
        // pass this filter, which is why OfferRetry handles EXPIRED itself.
        const bool reloads = result == Result::EXPIRED || result == Result::UNREADABLE;
        if (!reloads) refused(result);
    };
    Ask<MineReward>(req, take, unpaid, {.covered = true});
}

// The run stays at the server until it is paid: whoever leaves now may go on with it later.
void MineDefence::OfferRetry(const std::string& result) {
    // No question here: the request is simply repeated after a second, for as long as the answer
    // stays the same.
    if (result == Result::WAITING) return After(1, [this] { ReqWaveReward(); });
    const std::string why = result == Result::EXPIRED ? "" : Util::UIText(result) + "\n";
    // Declining and closing do the same: the result opens without rewards.
    const Action leave(this, [this] { OpenResult({}); });
    Core::Panels::Inst().Show(UI::QuestionOpening{.text = why + Util::UIText("UI_MINE_ASK_AGAIN"),
                                                  .yes = {this, [this] { ReqWaveReward(); }},
                                                  .no = leave,
                                                  .close = leave});
}

// When nobody knows whether the server has taken the life, it is gone: else a run could outlive its last one.
void MineDefence::ReqWaveLife() {
    const auto lose = [self = Lease(this)](int left) {
        // A late answer must not change the life after the battle has ended.
        if (!self || self->State() != STAGE_STATE::BATTLE) return;
        self->life = left;
        self->goldBonus = 0;
        Table::PlaySound(LIFE_SOUND);
        TellScreen(&MineScreen::SetLife, left, true, false);
        self->ShowGoldBonus();
    };
    const auto refused = [self = Lease(this), lose](const std::string& result) {
        // Here the new count is worked out locally, not below 0. Other refusals leave life and
        // bonus as they are.
        if (self && result == Result::EXPIRED) lose(std::max(self->life - 1, 0));
    };
    Ask<MineUseLife>(
        Make<MineUseLife::Req>(), [lose](const auto& ack) { lose(ack.life); }, refused, REPORT);
}

// The capsule is the player's once the server has it. Until then the battle stands: no wave may end and be saved
// without it.
void MineDefence::ReqBuySlot(int slot, bool useDiamond, Action onOpened) {
    const TBL::Data::CMineADCapsule drawn = GetRanDomADSCapsule();
    if (!drawn || State() != STAGE_STATE::BATTLE) return;  // the offer may have outlasted the run
    Hold(HOLD::PURCHASE);
    // The drawn capsule goes into a copy, so a refusal leaves the real slots as they were.
    std::map<int, ItemInfo> slots = adCapsuleList;
    slots[slot] = {drawn};
    const auto req = Make<MineObtainItem::Req>();
    req->useDiamond = useDiamond;
    req->data = SavedRun(slots);
    const auto take = [self = Lease(this), slot, drawn, useDiamond, onOpened](const auto& ack) {
        if (useDiamond) Data::Take(ack);
        if (!self) return;
        // Released before the slot is filled and onOpened runs.
        self->Release(HOLD::PURCHASE);
        self->adCapsuleList[slot] = {drawn};
        onOpened();
    };
    const auto notOpened = [self = Lease(this)](const std::string& result) {
        if (self) self->Release(HOLD::PURCHASE);
        ShowRefusal(result);
    };
    Ask<MineObtainItem>(req, take, notOpened, {.covered = true});
}

// Neither a capsule nor a revival may come after the last blow.
void MineDefence::UseAdsCapsule(int slot, Action onUsed) {
    if (State() != STAGE_STATE::BATTLE) return;
    const auto capsule = adCapsuleList.find(slot);
    // The exchange comes last, so only an existing capsule gets marked. Marking it before the
    // request makes a second tap return here while the first is still unanswered.
    if (capsule == adCapsuleList.end() || !capsule->second.info || std::exchange(capsule->second.isUse, true)) return;

    Hold(HOLD::PURCHASE);
    const auto req = Make<MineUseItem::Req>();
    req->adCapsuleIdx = capsule->second.info.Idx();
    // The list already has this capsule marked as used, and so does the state sent to the server.
    req->data = SavedRun(adCapsuleList);
    const auto take = [self = Lease(this), row = capsule->second.info, onUsed](const MineUseItem::Ack& ack) {
        if (!self) return;
        // Has to come before the state check below: returning first would leave the hold in place.
        self->Release(HOLD::PURCHASE);
        if (self->State() != STAGE_STATE::BATTLE) return;
        // Before ApplyCapsule, since the help that adds a life only shows this value.
        self->life = ack.life;
        self->ApplyCapsule(row);
        onUsed();
    };
    const auto refused = [self = Lease(this), slot](const std::string& result) {
        if (self) {
            self->Release(HOLD::PURCHASE);
            // The server did not take it, so the capsule can be used again.
            self->adCapsuleList[slot].isUse = false;
        }
        ShowRefusal(result);
    };
    Ask<MineUseItem>(req, take, refused, {.covered = true});
}

void MineDefence::ReviveCharacter(bool isPlay, int primaryKey) {
    const BattleUnit* fallen = GetBattleUnit(isPlay, primaryKey);
    // Needs a revival left and a place whose character has fallen; vacant places and the living
    // are turned away without a request.
    if (State() != STAGE_STATE::BATTLE || revival < 1 || !fallen || fallen->IsVacant() || fallen->IsAlive()) return;
    Hold(HOLD::PURCHASE);
    const auto take = [self = Lease(this), charIdx = fallen->charIdx](const MineCharacterRevival::Ack& ack) {
        Data::Take(ack);
        if (!self) return;
        self->Release(HOLD::PURCHASE);
        if (self->State() != STAGE_STATE::BATTLE) return;
        TellScreen(&MineScreen::SetRevival, --self->revival);
        // Looked up again by charIdx instead of keeping the pointer from above, so the answer
        // finds the character whatever place it has by then.
        const auto member = std::ranges::find(self->battleUnitList, charIdx, &BattleUnit::charIdx);
        if (member != self->battleUnitList.end()) self->FinishRevival(*member);
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        if (self) self->Release(HOLD::PURCHASE);
        ShowRefusal(result);
    };
    Ask<MineCharacterRevival>(Make<MineCharacterRevival::Req>(), take, refused, {.covered = true});
}

}  // namespace App::Game

// The mine. A run is stored after each wave; it ends when its reward is paid, which is what takes the ticket.
#include "net/operations/MineDefence.h"

#include <ranges>

#include "core/enums/ADSCAPSULE_TYPE.h"
#include "model/rules/Fevers.h"
#include "model/rules/Places.h"
#include "practice/Handler.h"
#include "practice/account/MineNotes.h"
#include "practice/society/DayReward.h"
#include "tables/rows/CContentPrice.h"
#include "tables/rows/CMineADCapsule.h"
#include "tables/rows/CMineRank.h"
#include "tables/rows/CMineRewardData.h"

namespace Practice {
namespace {

using enum CONTENT_PRICE_TYPE;

constexpr int WAVES_BETWEEN_REPORTS = 10;  // a report that got lost is made good by the next one
constexpr int WAVES_BETWEEN_REWARDS = 10;

// The gate for the handlers that need a run in progress. It returns the stored notes themselves,
// so what a handler changes there is kept.
MineNotes& OpenRun(Player& player) {
    MineNotes& notes = player.notes.Page<MineNotes>();
    Require(static_cast<bool>(notes.run));
    return notes;
}

// An idx of 0 marks an empty place in the team and is left out.
std::vector<int> Members(const std::vector<Ref<MineMember>>& team) {
    std::vector<int> members;
    for (const auto& member : team)
        if (member->idx != 0) members.push_back(member->idx);
    return members;
}

// A run may start only at the first wave, or a little below the record.
void CheckStart(const Mine& record, int wave) {
    if (wave == 0) return;
    Require(record.bestWaveRecord >= Table::ConstInt("Mine_StartWaveReqMax"));
    Require(wave == record.bestWaveRecord - Table::ConstInt("Mine_StartWaveAdjust"));
}

// The roll is lowered by each rate until it drops below zero, and the last place takes the rest.
// What is drawn means two things: for ARMS_BOX it is the box to open, for other kinds it is the
// amount to grant.
Ref<RewardItem> Draw(Player& player, TBL::Data::CMineRewardData row) {
    int roll = player.dice.Below(0, 10000), place = 0;
    while (place + 1 < row.RewardBoxIDLength() && (roll -= row.RewardRate(place)) >= 0) ++place;
    const auto kind = static_cast<REWARD_TYPE>(row.RewardType());
    const int drawn = row.RewardBoxID(place);
    return kind == REWARD_TYPE::ARMS_BOX ? player.GrantBox(drawn) : player.Grant(kind, drawn);
}

// Karma of either colour is held back until the party reaches its level; other kinds are paid at
// any level.
bool IsPaid(const Player& player, const TBL::Data::CMineRewardData& row) {
    const auto kind = static_cast<REWARD_TYPE>(row.RewardType());
    const bool isKarma = kind == REWARD_TYPE::RED_KARMA || kind == REWARD_TYPE::BLUE_KARMA;
    return !isKarma || player.PartyLv() >= App::Data::MINE_KARMA_LEVEL;
}

// For each ten waves, one draw of every kind that the weekday brings.
RewardList PayFor(Player& player, int waves) {
    const int weekday = Global::Utils().ToLocalTime().DayOfWeek();
    RewardList won;
    // A run of 25 waves is paid for wave 10 and wave 20, one of 9 waves for nothing.
    for (int wave = WAVES_BETWEEN_REWARDS; wave <= waves; wave += WAVES_BETWEEN_REWARDS) {
        std::set<int> drawn;
        // The first fitting row of a kind wins, so the order of the table decides where several
        // ranges reach the wave. The insert must stay last in the condition: earlier, a row that
        // does not fit would use up its kind.
        for (const auto [idx, row] : Table::Reader().MineRewardData)
            if (row.WhatDay() == weekday && wave <= row.WaveRangeMax() && IsPaid(player, row) &&
                drawn.insert(row.RewardType()).second)
                won.push_back(Draw(player, row));
    }
    return won;
}

// What the lobby offers for the next run.
Ref<MineData> TeamsOf(const MineData& run) {
    const auto teams = Make<MineData>();
    teams->firstPlayList = run.firstPlayList;
    teams->firstHoldList = run.firstHoldList;
    return teams;
}

// The date of the purchase entry is compared as the end of the fever. Without an entry the Ref is
// null, and there is no fever.
bool HasFever(const Player& player) {
    const Ref<IAP> bought = player.account->iapHistory.GetOr(App::Data::MINE_FEVER);
    return bought && bought->Date() > Global::Utils().ToLocalTime();
}

// Shared by MineWaveGet and MinRankingReward, so that the lobby and the payment find the reward in
// the same way. The band of the place sets how many gems it holds.
Ref<RankingReward> MinePlaceReward(Player& player) {
    return RewardOfYesterday(player, player.account->mineRankingReward, &Standing::mineWave, Table::Reader().MineRank,
                             [](RankingReward& reward, auto band) { reward.count = band.GemAmount(); });
}

int FilledSlots(const MineData& run) {
    return static_cast<int>(std::ranges::count_if(run.slotList, [](auto& slot) { return slot->idx != EMPTY_SLOT; }));
}

}  // namespace

HANDLE(MineWaveGet) {
    const MineNotes& notes = player.notes.Read<MineNotes>();
    // Without an open run the client gets the teams of the last one, which MineReward put aside.
    ack.data = notes.run ? notes.run : notes.lastTeams;
    ack.life = notes.lives;
    ack.revival = player.Tickets(MINE_REVIVAL)->Count();
    ack.rankingReward = MinePlaceReward(player);
}

HANDLE(MineIn) {
    // The ticket is only looked for here; MineReward takes it.
    Require(player.Tickets(MINE)->Count() > 0, NOT_ENOUGH);
    Require(req.data && !Members(req.data->playList).empty());
    CheckStart(*player.account->mine, req.data->idx);
    // Fighters and waiting heroes are checked as one party, against the sum of both limits.
    std::vector<int> party = Members(req.data->playList);
    for (const int waiting : Members(req.data->holdList)) party.push_back(waiting);
    player.CheckParty(party, Table::ConstInt("Mine_BattleEntryMembers") + Table::ConstInt("Mine_WaitEntryMembers"));

    MineNotes& notes = player.notes.Page<MineNotes>();
    // Must come before the new run is stored, as the capsules left over are read from the old one.
    // The slots sent by the client are replaced.
    req.data->slotList = App::Data::CapsulesLeft(notes.run);
    notes.run = req.data;
    notes.lives = ack.life = Table::ConstInt("Mine_InitLife");
    ack.revival = player.Tickets(MINE_REVIVAL)->Count();
    // Ends the chance to be paid again for the run before, since MineRewardByTicket asks for a
    // wave above zero.
    notes.paidWave = 0;
}

HANDLE(MineWaveSave) {
    MineNotes& notes = OpenRun(player);
    Require(req.data && req.idx > 0 && req.idx <= notes.run->idx + WAVES_BETWEEN_REPORTS);
    Require(req.idx <= Table::ConstInt("Mine_MaxWave"));
    // Counted before the stored run is replaced, because the deed is the difference: from wave 20
    // to a report of 23 it is 3.
    player.Did(Deed::MINE_DEFENSE, req.idx - notes.run->idx);
    notes.run = req.data;
    // The wave that passed the checks counts, whatever the data itself says.
    notes.run->idx = req.idx;
}

HANDLE(MineUseLife) {
    MineNotes& notes = OpenRun(player);
    Require(notes.lives > 0);
    ack.life = --notes.lives;
}

HANDLE(MineObtainItem) {
    MineNotes& notes = OpenRun(player);
    // Exactly one more slot may be filled than in the stored run. Only the slots are then taken
    // over, so wave and teams stay as last saved.
    Require(req.data && FilledSlots(*req.data) == FilledSlots(*notes.run) + 1);
    if (req.useDiamond)
        ack.remainDia = player.Remain(player.Pay(ASSET::DIAMOND, Table::ConstInt("Mine_GetItem_DiaCost")));
    notes.run->slotList = req.data->slotList;
}

HANDLE(MineUseItem) {
    MineNotes& notes = OpenRun(player);
    // Both lists are compared place by place below, which needs the same length.
    Require(req.data && req.data->slotList.size() == notes.run->slotList.size(), NOT_OWNED);
    // Keeps the old slots for the comparison while the new ones are stored.
    const auto before = std::exchange(notes.run->slotList, req.data->slotList);
    const auto isUsedNow = [&](size_t place) {
        const MineItem& capsule = *before[place];
        return capsule.idx == req.adCapsuleIdx && capsule.isUse == 0 && req.data->slotList[place]->isUse != 0;
    };
    // At least one slot must have held this very capsule unused and now show it as used.
    Require(std::ranges::any_of(std::views::iota(size_t{0}, before.size()), isUsedNow), NOT_OWNED);

    using enum ADSCAPSULE_ETC_TYPE;
    const auto capsule = Table::Reader().MineADCapsule[req.adCapsuleIdx];
    const bool isHelp = capsule.Type() == static_cast<int>(ADSCAPSULE_TYPE::ETC);
    // Only an extra life and a revival ticket change anything here; other capsules are just stored
    // as used.
    if (isHelp && capsule.Value() == static_cast<int>(ADD_LIFE)) ++notes.lives;
    if (isHelp && capsule.Value() == static_cast<int>(ADD_REVIVE_TICKET)) player.AddTickets(MINE_REVIVAL, 1);
    ack.life = notes.lives;
    ack.revival = player.Tickets(MINE_REVIVAL)->Count();
}

HANDLE(MineCharacterRevival) {
    // Called for its check alone: no ticket is spent outside a run.
    OpenRun(player);
    player.PayTickets(MINE_REVIVAL);
    ack.remainTicket = player.Tickets(MINE_REVIVAL).As<MineRevivalTicket>();
    ack.revival = ack.remainTicket->Count();
}

HANDLE(MineReward) {
    MineNotes& notes = OpenRun(player);
    // The wave must be the one last saved, so progress has to be reported by MineWaveSave before
    // it is paid.
    Require(req.idx > 0 && req.idx == notes.run->idx, "__not_existed_reward");
    player.PayTickets(MINE);
    ack.rewardList = PayFor(player, req.idx);
    ack.remainTicket = player.account->mineTicket;
    player.account->mine->bestWaveRecord = std::max(player.account->mine->bestWaveRecord, req.idx);
    // The standings and the teams are both taken from the run, so these steps must precede its
    // removal.
    Standings::Note(player, *notes.run);
    notes.lastTeams = TeamsOf(*notes.run);
    notes.run = nullptr;
    // Lets MineRewardByTicket pay for the same wave again.
    notes.paidWave = req.idx;
}

// With a fever, the last paid run can be paid once more for another ticket, with fresh draws. The
// paid wave is not cleared, so this can be repeated until a new run begins or the fever ends.
HANDLE(MineRewardByTicket) {
    Require(req.idx > 0 && req.idx == player.notes.Page<MineNotes>().paidWave && HasFever(player),
            "__not_existed_reward");
    player.PayTickets(MINE);
    ack.rewardList = PayFor(player, req.idx);
    ack.remainTicket = player.account->mineTicket;
}

HANDLE(MineRankingGet) {
    // One way of building the line serves both days, so they differ only in the list they read.
    const auto line = [&](const Standings::List& list) {
        return OwnLine<MineRanking>(player, list, &Standing::mineWave, &Standing::DescribeShift);
    };
    ack.current = line(player.world.Read<Standings>().today);
    ack.previous = line(player.world.Read<Standings>().yesterday);
}

HANDLE(MinRankingReward) {
    const Ref<RankingReward> reward = MinePlaceReward(player);
    // The Ref may be null, so it is tested before the reward is asked whether it is due.
    Require(reward && reward->IsDue(), "__not_existed_reward");
    ack.rewardList = {player.Grant(REWARD_TYPE::FREE_DIAMOND, reward->count)};
    reward->isReward = 1;
}

}  // namespace Practice

// Lucky coins: buffs for the rest of the run, of which the party carries only so many.
#include "battle/units/GameUnit.h"
#include "core/links/Panels.h"
#include "engine/base/Numbers.h"
#include "modes/cave/Cave.h"
#include "modes/cave/CaveScreen.h"
#include "tables/Tables.h"
#include "tables/rows/CBuff.h"

namespace App::Game {

using Unit::GameUnit;

namespace {

// Takes the place of a character index, so TargetsOf and MembersOf test for it before they look
// anybody up.
constexpr int BUFF_ALL_PC = -1;

}  // namespace

int Cave::MostCoinBuffs() const {
    return Table::ConstInt("Cave_Limit_Coinbuff");
}

// Everybody has the buffs of the whole party, so they are read from the first.
void Cave::LoadLuckyCoinBuffs() {
    for (const Ref<Net::CaveMember>& member : record->pcList) {
        for (const int coin : member->luckyCoinBuffs.value_or(std::vector<int>())) {
            const auto row = Table::Reader().CaveBuffInfo.Find(coin);
            // A coin for the whole party stands on each member's list. Only the first member's
            // entry counts, or three members would turn one coin into three. A coin that the table
            // lacks is passed over.
            if (!row || (row.TargetCharacter() == 0 && member != record->pcList[0])) continue;
            HoldBuff(row, row.TargetCharacter() == 0 ? BUFF_ALL_PC : member->idx);
        }
    }
}

// Only notes the coin: the units get its buffs in PlaceMember or OnLuckyCoinClicked. New ones go
// to the end, which keeps the oldest at the front for DropOldestBuff, and the sequence numbers are
// kept so that it can find the buffs on the units.
void Cave::HoldBuff(TBL::Data::CCaveBuffInfo row, int charIdx) {
    const auto held = Make<LuckyCoinBuffData>();
    held->pcIndex = charIdx;
    held->buffId = row.Idx();
    for (const auto& buff : Table::GenData().Buff.GetOr(row.BuffID())) held->buffIdxs.push_back(buff.SeqNo());
    buffDataList.push_back(held);
}

UnitList Cave::TargetsOf(int charIdx) const {
    if (charIdx == BUFF_ALL_PC) return Party();
    const Ref<GameUnit> unit = GetUnit(charIdx);
    return unit ? UnitList{unit} : UnitList();
}

// Works on the records, so it also reaches members without a unit on the field; PlaceMember reads
// their coins when they are revived. The list is a copy, and erasing from it leaves the record
// whole.
std::vector<Ref<Net::CaveMember>> Cave::MembersOf(int charIdx) const {
    std::vector<Ref<Net::CaveMember>> members = record->pcList;
    if (charIdx != BUFF_ALL_PC) std::erase_if(members, [=](const auto& member) { return member->idx != charIdx; });
    return members;
}

void Cave::ShowLuckyCoin(float) {
    const Ref<LuckyCoinBuffHolder> offers = PrepareLuckyCoinBuff();
    if (!offers || offers->buffList.empty()) return;
    SetModePause();
    Core::Panels::Inst().Show(CaveOffer{.coins = offers});
}

Ref<LuckyCoinBuffHolder> Cave::PrepareLuckyCoinBuff() {
    if (caveEventType != Enum::CAVE_EVENT_TYPE::LUCKY_COIN) return nullptr;
    const auto offers = ceManager.PickLuckyCoinCaveBuffInfo(ToInt(currentEvent.Value()));
    std::vector<int> living;
    for (const Ref<GameUnit>& unit : Party())
        if (!unit->IsDead()) living.push_back(unit->Data()->Idx());

    std::vector<int> targets;
    // Runs parallel to the offers. With targets 0, 1, 0, living characters {3, 7} and a pick of 1,
    // the result is {-1, 7, -1}: the pick is a position among the living, not a character index.
    for (const auto& offer : offers)
        targets.push_back(offer.TargetCharacter() == 1
                              ? living.at(ceManager.PickPartyMemberIndex(static_cast<int>(living.size())))
                              : BUFF_ALL_PC);
    record->luckyCoinToss = ceManager.RandomIndex();
    return Make<LuckyCoinBuffHolder>(offers, targets, ceManager.RandomIndex());
}

void Cave::OnLuckyCoinClicked(TBL::Data::CCaveBuffInfo offer, int charIdx) {
    // Room is made first: with a limit of 5 and 5 held, the list shrinks to 4 and is back at 5
    // after HoldBuff.
    if (std::ssize(buffDataList) >= MostCoinBuffs()) DropOldestBuff();
    HoldBuff(offer, charIdx);
    if (CaveScreen* screen = Screen()) screen->SetLuckyCoinBuff();

    for (const Ref<GameUnit>& unit : TargetsOf(charIdx)) {
        unit->PlayLuckyCoinFx();
        unit->ApplyBuffs(offer.BuffID());
    }
    CalculateCaveMovSpd();
    // The records must have the coin before LeaveLuckyCoin, which saves a copy of them.
    for (const Ref<Net::CaveMember>& member : MembersOf(charIdx)) member->AddLCBuffs(offer.Idx());
    LeaveLuckyCoin();
}

// Equal ones go together, so those that are still held come again.
void Cave::DropOldestBuff() {
    const Ref<LuckyCoinBuffData> oldest = buffDataList.front();
    buffDataList.pop_front();
    // With A, B, A held, dropping the first A counts one equal. Both share the same sequence
    // numbers, so the removal below goes by number and A is then applied once more for the one
    // that stays.
    const auto equal = std::ranges::count_if(buffDataList, [&](const Ref<LuckyCoinBuffData>& other) {
        return other->buffId == oldest->buffId && other->pcIndex == oldest->pcIndex;
    });
    for (const Ref<GameUnit>& unit : TargetsOf(oldest->pcIndex)) {
        for (const int seqNo : oldest->buffIdxs)
            if (const Ref<Buff> buff = unit->Buffs().FindBuff(seqNo)) unit->ApplyRemoveBuffByDispel(buff);
        for (int held = 0; held < equal; ++held)
            unit->ApplyBuffs(Table::Reader().CaveBuffInfo[oldest->buffId].BuffID());
    }
    for (const Ref<Net::CaveMember>& member : MembersOf(oldest->pcIndex)) member->RemoveLCBuffs(oldest->buffId);
}

// The draw is over, with or without a choice: a run that is taken up must not repeat it.
void Cave::LeaveLuckyCoin() {
    // Cleared before the save, which copies the record at once.
    record->luckyCoinToss = record->luckyCoinAdCount = 0;
    SaveCaveDataAt(true);
    SetModeRun();
}

}  // namespace App::Game

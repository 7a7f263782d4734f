/*
 * Tells whether the player has yet to try a special place, and takes the server's answers about
 * the mine and the caves into the user's data. IsNew reads what those answers leave behind, such
 * as the cave record. For the mine, the run, its lives and its revivals are held side by side in
 * the user and change with the answers on entering, reviving and finishing.
 */
#include "model/rules/Places.h"

#include "core/enums/ADSCAPSULE_TYPE.h"
#include "model/rules/ArmBox.h"
#include "model/rules/Duels.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CMineADCapsule.h"

namespace App::Data {

using Global::Data::User;

namespace {

bool HasLevel(const char* constant) {
    return User().PartyLv() >= Table::ConstInt(constant);
}

}  // namespace

// A place that is still locked is not new: each case first asks for what opens it, then for the
// lack of any result there.
bool IsNew(SpecialPlace place) {
    switch (place) {
        case SpecialPlace::DUNGEON: return User().ScenarioReborn()->count > 0 && User().Dungeons().IsEmpty();
        case SpecialPlace::TOWER:
            // Earlier seasons count too: a player who once got beyond stage 1 knows the tower,
            // even if the present season stands at its start.
            return HasLevel("KingdomOpenLevel") && User().KingdomStage() <= 1 &&
                   std::ranges::none_of(User().KingdomSeasons(), [](const auto& season) { return season.second > 1; });
        case SpecialPlace::DUELS: {
            const auto& duels = User().PvP();  // today's results; the points stay
            return duels && duels->league != 0 && duels->points == 0 && duels->win + duels->lose + duels->tie == 0 &&
                   !HasDuelled();
        }
        case SpecialPlace::MINE:
            // A missing record and a record of 0 both mean that the player has not got anywhere
            // yet.
            return HasLevel("Mine_EnterForReqLv") && (!User().Mine() || User().Mine()->bestWaveRecord == 0);
        case SpecialPlace::CAVES:
            return HasLevel("Cave_EnterForReqLv") && (!User().CaveRecord() || User().CaveRecord()->distanceRecord == 0);
    }
    return false;
}

// Only a run whose idx is not above 0 has capsules to hand on; otherwise the list is empty.
std::vector<Ref<Net::MineItem>> CapsulesLeft(const Ref<Net::MineData>& run) {
    if (!run || run->idx > 0) return {};
    for (const Ref<Net::MineItem>& slot : run->slotList) {
        const auto capsule = Table::Reader().MineADCapsule.Find(slot->idx);
        const bool isLife = capsule && capsule.Type() == static_cast<int>(Enum::ADSCAPSULE_TYPE::ETC) &&
                            capsule.Value() == static_cast<int>(Enum::ADSCAPSULE_ETC_TYPE::ADD_LIFE);
        // The slots are shared with the run, so this changes the run that was passed in as well as
        // the list returned.
        if (isLife) slot->isUse = 0;  // the next run has as many lives as any
    }
    return run->slotList;
}

// The revivals are kept twice, as a plain count and in the ticket, and both are set here so that
// they agree.
void Take(const Net::MineWaveGet::Ack& ack) {
    User().MineDefenceInfo = ack.data;
    User().MineDefenceLifeCount = ack.life;
    User().MineDefenceRevivalCount = ack.revival;
    User().MineRevivalTicket()->_c = ack.revival;
}

void Take(const Ref<Net::MineData>& begun, const Net::MineIn::Ack& ack) {
    User().MineDefenceInfo = begun;
    User().MineDefenceLifeCount = ack.life;
    User().MineDefenceRevivalCount = ack.revival;
}

void Take(const Net::MineObtainItem::Ack& ack) {
    User().Assets().ApplyRemain(ack.remainDia);
}

// The count and the ticket come from separate fields of the answer, and the ticket has to be
// there.
void Take(const Net::MineCharacterRevival::Ack& ack) {
    User().MineDefenceRevivalCount = ack.revival;
    User().MineRevivalTicket()->Set(*ack.remainTicket);
}

// Clearing the run is what ends it for the rest of the program. The ticket is set to what the
// server says is left, not counted down here.
void Take(const Net::MineReward::Ack& ack) {
    User().MineDefenceInfo = nullptr;
    User().MineTicket()->Set(*ack.remainTicket);
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
}

// Rewards by ticket are had without playing, so a run that is stored stays as it is.
void Take(const Net::MineRewardByTicket::Ack& ack) {
    User().MineTicket()->Set(*ack.remainTicket);
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
}

void Take(const Net::MineRankingGet::Ack& ack) {
    User().MineDefencePreviousRanking = ack.previous;
    User().MineDefenceCurrentRanking = ack.current;
}

void Take(const Net::MinRankingReward::Ack& ack) {
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
}

// The record is replaced along with the run, and IsNew judges the caves by it.
void Take(const Net::CaveGetData::Ack& ack) {
    User().CaveInfo = ack.caveInfo;
    User().SetCaveRecord(ack.record);
}

}  // namespace App::Data

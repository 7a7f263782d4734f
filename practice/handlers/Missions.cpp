// The errands of a guild's members, and the expedition that they all push on.
#include "net/operations/Missions.h"

#include "core/enums/MissionState.h"
#include "engine/base/Numbers.h"
#include "practice/Handler.h"
#include "practice/society/Guilds.h"
#include "tables/rows/CExplore.h"
#include "tables/rows/CMission.h"
#include "tables/rows/CMissionCharBonus.h"
#include "tables/rows/CMissionReward.h"

namespace Practice {
namespace {

using MissionList = std::vector<Ref<SoloMission>>;

constexpr int OFFERED = static_cast<int>(MissionState::UnVailed), STARTED = static_cast<int>(MissionState::Started);
constexpr int CURRENT = 1, PREVIOUS = 2;
constexpr int PLACES_ON_THE_BOARD = 5;
constexpr float BEST_PERFORMANCE = 2000;  // of one hero in a minute; the server does not add up stats

struct MissionNotes {
    static constexpr const char* PAGE = "missions";

    int64_t lastIndex = 0;
    FIELDS(lastIndex);
};

// The id of a row, by the column Rate.
template <class Map>
int Draw(const Map& table, Dice& dice) {
    int total = 0;
    for (const auto [id, row] : table) total += row.Rate();
    int roll = dice.Below(0, total);
    for (const auto [id, row] : table)
        if ((roll -= row.Rate()) < 0) return id;
    throw Refusal("__not_existed_reward");
}

// Gives the offers that are new.
MissionList FillBoard(Player& player) {
    MissionList& board = player.account->soloMissions;
    const std::vector<int64_t> heroes = player.account->characters.Keys();
    const int heroCount = static_cast<int>(heroes.size());
    MissionList offers;
    for (int place = 1; place <= PLACES_ON_THE_BOARD; ++place) {
        if (std::ranges::any_of(board, [&](const auto& mission) { return mission->worldPointIndex == place; }))
            continue;
        const auto offer = offers.emplace_back(board.emplace_back(Make<SoloMission>()));
        offer->index = ++player.notes.Page<MissionNotes>().lastIndex;
        offer->state = OFFERED;
        offer->worldPointIndex = place;
        offer->missionTableIndex = Draw(Table::Reader().Mission, player.dice);
        const int largest = std::min(heroCount, Table::Reader().Mission[offer->missionTableIndex].TargetValueLength());
        offer->maximumCharacterParticipation = player.dice.Below(1, largest + 1);
        offer->characterIndex = static_cast<int>(heroes[player.dice.Below(0, heroCount)]);
        offer->charBonusTableIndex = Draw(Table::Reader().MissionCharBonus, player.dice);
    }
    return offers;
}

Ref<SoloMission> MissionOf(Player& player, int64_t index, int state) {
    for (const auto& mission : player.account->soloMissions)
        if (mission->index == index && mission->state == state) return mission;
    throw Refusal(INVALID);
}

int FindsAfter(const SoloMission& mission, int minutes) {
    const int target =
        Table::Reader().Mission[mission.missionTableIndex].TargetValue(mission.maximumCharacterParticipation - 1);
    return ToInt(mission.missionInfo->performancePerMin * minutes / std::max(1, target));
}

// A find without a reward has the count 0.
Ref<RewardItem> DrawFind(int group, Dice& dice) {
    int roll = dice.Below(0, 10000);
    for (const auto [id, row] : Table::Reader().MissionReward)
        if (row.RewardID() == group && (roll -= row.RewardRate()) < 0)
            return Make<RewardItem>(row.RewardType(), row.RewardAmount(), row.RewardValue());
    return Make<RewardItem>();
}

void BeginExpedition(Player& player, GuildHall& hall) {
    const auto next = Make<GuildMission>();
    next->index = ++hall.expeditions;
    next->dataIdx = Draw(Table::Reader().Explore, player.dice);
    next->state = CURRENT;
    if (hall.missions.empty()) return hall.missions.push_back(next);
    hall.missions[0]->state = PREVIOUS;
    hall.missions = {next, hall.missions[0]};
}

void PushExpedition(Player& player, int points) {
    const auto [hall, self] = Membership(player);
    if (hall.missions.empty()) BeginExpedition(player, hall);
    GuildMission& expedition = *hall.missions[0];
    const auto shareOf = [&](const GuildMember& member) -> Ref<GuildMission::MemberInfo> {
        for (const auto& share : expedition.memberInfo)
            if (share->uuid == member.uuid) return share;
        return nullptr;
    };
    if (!shareOf(self)) expedition.memberInfo.emplace_back(Make<GuildMission::MemberInfo>())->uuid = self.uuid;
    shareOf(self)->contribution += points;
    expedition.curProgress += points;

    if (expedition.curProgress >= Table::ConstInt("Mission_ReqContribution")) {
        const auto row = Table::Reader().Explore[expedition.dataIdx];
        for (GuildMember& member : hall.members)
            if (shareOf(member)) member.SendBox(hall.name, row.Name(), row.RewardBox());
        BeginExpedition(player, hall);
    }
    GuildMissionList::Ack notice;
    notice.guildMissionList = hall.missions;
    hall.TellAll(player, "_guild_mission_notify", notice);
}

}  // namespace

HANDLE(GuildMissionList) {
    GuildHall& hall = Membership(player).hall;
    if (hall.missions.empty()) BeginExpedition(player, hall);
    ack.guildMissionList = hall.missions;
    ack.newMissionList = FillBoard(player);
}

HANDLE(SoloMissionList) {
    ack.soloMissionList = player.account->soloMissions;
}

HANDLE(SoloMissionRenewal) {
    const Membership member(player);
    player.PayTickets(CONTENT_PRICE_TYPE::SOLO_MISSION_RESET_TICKET);
    std::erase_if(player.account->soloMissions, [](const auto& mission) { return mission->state == OFFERED; });
    ack.newMissionList = FillBoard(player);
    ack.missionResetTicket = player.account->missionResetTicket;
}

// All finds are drawn now; the party brings home as many as its time allows.
HANDLE(SoloMissionStart) {
    const Ref<SoloMission> mission = MissionOf(player, req.index, OFFERED);
    const std::vector<int>& party = req.joinCharacterIdxList;
    player.CheckParty(party, mission->maximumCharacterParticipation);
    Require(req.performancePerMin > 0 && req.performancePerMin <= BEST_PERFORMANCE * party.size());
    for (const auto& other : player.account->soloMissions)
        Require(!other->missionInfo ||
                std::ranges::find_first_of(party, other->missionInfo->characters) == party.end());

    mission->state = STARTED;
    ack.missionInfo = mission->missionInfo = Make<SoloMission::MissionInfo>();
    ack.missionInfo->begin = Now();
    ack.missionInfo->characters = party;
    ack.missionInfo->performancePerMin = req.performancePerMin;
    const int group = Table::Reader().Mission[mission->missionTableIndex].MissionRewardID();
    for (int left = FindsAfter(*mission, Table::ConstInt("Mission_Time_Max")); left > 0; --left)
        ack.missionInfo->rewardList.push_back(DrawFind(group, player.dice));
}

HANDLE(SoloMissionEnd) {
    const Ref<SoloMission> mission = MissionOf(player, req.index, STARTED);
    const SoloMission::MissionInfo& info = *mission->missionInfo;
    const int minutes = Clamp(ToInt((Now() - info.begin) / 60), 0, Table::ConstInt("Mission_Time_Max"));
    RewardList finds = info.rewardList;
    finds.resize(std::min<size_t>(finds.size(), FindsAfter(*mission, minutes)));
    std::erase_if(finds, [](const auto& find) { return find->count == 0; });
    ack.rewardList = player.Grant(finds);

    const auto row = Table::Reader().Mission[mission->missionTableIndex];
    const int heroMinutes = minutes * static_cast<int>(info.characters.size());
    ack.missionCoin = player.Give(ASSET::MISSION_COIN, row.MissionCoin() * heroMinutes);
    ack.guildSkillPointFromMission =
        player.Give(ASSET::GUILD_SKILL_POINT_FROM_MISSION, row.GuildMissionPoint() * heroMinutes);
    if (heroMinutes > 0) PushExpedition(player, row.Contribution() * heroMinutes);
    player.Did(Deed::EXPLORATION_TIME_PLAY, minutes);
    std::erase(player.account->soloMissions, mission);
}

}  // namespace Practice

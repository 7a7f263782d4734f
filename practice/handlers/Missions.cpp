// The errands of a guild's members, and the expedition that they all push on.
#include "net/operations/Missions.h"

#include "core/enums/MissionState.h"
#include "core/enums/STATS.h"
#include "engine/base/Numbers.h"
#include "model/rules/GameStats.h"
#include "model/rules/MissionUtil.h"
#include "practice/Handler.h"
#include "practice/society/Guilds.h"
#include "tables/rows/CExplore.h"
#include "tables/rows/CMission.h"
#include "tables/rows/CMissionCharBonus.h"
#include "tables/rows/CMissionReward.h"
#include "tables/rows/CShop.h"

namespace Practice {
namespace {

using MissionList = std::vector<Ref<SoloMission>>;
using MissionUtil::ChancesAfter;
using MissionUtil::LongestTime;

constexpr int CURRENT = 1, PREVIOUS = 2;
constexpr size_t OFFERS = 5;
constexpr int POINTS = 8;                 // of the map
constexpr int CLOCK_SLACK = 2;            // seconds that the client's clock may be ahead
constexpr int LETTER = 14;                // the kind of mail about missions, whose words the client knows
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

// The first of the points with the fewest missions.
int FreestPoint(const MissionList& board) {
    std::array<int, POINTS> missions{};
    for (const auto& mission : board)
        if (mission->worldPointIndex >= 1 && mission->worldPointIndex <= POINTS)
            ++missions[mission->worldPointIndex - 1];
    return static_cast<int>(std::ranges::min_element(missions) - missions.begin()) + 1;
}

void AddOffer(Player& player) {
    MissionList& board = player.account->soloMissions;
    const std::vector<int64_t> heroes = player.account->characters.Keys();
    const int heroCount = static_cast<int>(heroes.size());
    const auto offer = Make<SoloMission>();
    offer->index = ++player.notes.Page<MissionNotes>().lastIndex;
    offer->state = +MissionState::UnVailed;
    offer->worldPointIndex = FreestPoint(board);
    offer->missionTableIndex = Draw(Table::Reader().Mission, player.dice);
    const int largest = std::min(heroCount, Table::Reader().Mission[offer->missionTableIndex].TargetValueLength());
    offer->maximumCharacterParticipation = player.dice.Below(1, largest + 1);
    offer->characterIndex = static_cast<int>(heroes[player.dice.Below(0, heroCount)]);
    offer->charBonusTableIndex = Draw(Table::Reader().MissionCharBonus, player.dice);
    board.push_back(offer);
}

// Gives all offers, for the client may not have heard of earlier ones.
MissionList FillBoard(Player& player) {
    const auto offers = [&] {
        MissionList list = player.account->soloMissions;
        std::erase_if(list, [](const auto& mission) { return mission->state != MissionState::UnVailed; });
        return list;
    };
    while (offers().size() < OFFERS) AddOffer(player);
    return offers();
}

Ref<SoloMission> MissionOf(Player& player, int64_t index, MissionState state) {
    for (const auto& mission : player.account->soloMissions)
        if (mission->index == index && mission->state == state) return mission;
    throw Refusal(INVALID);
}

// What is found more often: by the stat of all that the player owns, with a lantern of the buff shop, and with the hero
// whom the mission asks for by name.
struct Luck {
    REWARD_TYPE find;
    STATS stat;
    SHOP_BUFF lantern{};
};
constexpr Luck LUCKS[] = {
    {REWARD_TYPE::ARMS_BOX, STATS::MISSION_BOX_CHANCE, SHOP_BUFF::MISSION_BOX_RATE_UP},
    {REWARD_TYPE::ARMS, STATS::MISSION_WEAPON_CHANCE},
    {REWARD_TYPE::STONE, STATS::MISSION_STONE_CHANCE},
    {REWARD_TYPE::MISSION_BOX_TICKET, STATS::MISSION_BOX_TICKET_CHANCE, SHOP_BUFF::MISSION_BOX_TICKET_RATE_UP},
    {REWARD_TYPE::MISSION_COIN, STATS::MISSION_COIN_RATE_UP},
};

// How many times as often, or as much, the party brings home such a thing; others come as ever.
OrderedMap<REWARD_TYPE, double> LuckOf(const Player& player, const SoloMission& mission) {
    const auto stats = App::Game::GameStats::Calculate(player.account, 0);
    const auto bonus = Table::Reader().MissionCharBonus[mission.charBonusTableIndex];
    const bool hasHero = std::ranges::count(mission.missionInfo->characters, mission.characterIndex) > 0;
    OrderedMap<REWARD_TYPE, double> times;
    for (const Luck& luck : LUCKS) {
        const bool isAsked = hasHero && bonus.BonusStat() == static_cast<int>(luck.stat);
        times.Add(luck.find,
                  1 + stats->account.Get(luck.stat) + stats->shops.Get(luck.lantern) + (isAsked ? bonus.Value() : 0));
    }
    return times;
}

// A find of that group; none where there was only an owl. Luck takes the owl's place and no other find's: once there is
// no owl left, what is found more often shares the room.
Ref<RewardItem> DrawFind(int group, const OrderedMap<REWARD_TYPE, double>& luck, Dice& dice) {
    constexpr double ALL = 10000;
    const auto extraOf = [&](const auto& row) {
        return row.RewardRate() * (luck.GetOr(static_cast<REWARD_TYPE>(row.RewardType()), 1) - 1);
    };
    double usual = 0, extra = 0;
    for (const auto [id, row] : Table::Reader().MissionReward)
        if (row.RewardID() == group) usual += row.RewardRate(), extra += extraOf(row);
    const double share = usual + extra > ALL ? (ALL - usual) / extra : 1;

    double roll = dice.Below(0, static_cast<int>(ALL));
    for (const auto [id, row] : Table::Reader().MissionReward)
        if (row.RewardID() == group && (roll -= row.RewardRate() + extraOf(row) * share) < 0)
            return Make<RewardItem>(row.RewardType(), row.RewardAmount(), row.RewardValue());
    return nullptr;
}

// What a party that is out has done until now.
struct Trip {
    Trip(const Player& player, const SoloMission& mission) {
        const SoloMission::MissionInfo& info = *mission.missionInfo;
        const int64_t seconds = std::min(Now() - info.begin, LongestTime());
        isLongEnough = seconds >= Table::ConstInt("Mission_Time_Return") * 60 - CLOCK_SLACK;
        minutes = ToInt(seconds / 60);
        heroMinutes = minutes * static_cast<int>(info.characters.size());
        finds = info.rewardList;
        finds.resize(std::min<size_t>(finds.size(), ChancesAfter(mission, seconds)));
        std::erase(finds, nullptr);
        const auto row = Table::Reader().Mission[mission.missionTableIndex];
        coins = ToInt(row.MissionCoin() * heroMinutes * LuckOf(player, mission)[REWARD_TYPE::MISSION_COIN]);
    }

    bool isLongEnough;  // to bring anything home
    int minutes, heroMinutes, coins;
    RewardList finds;
};

struct ExpeditionPost {
    std::string exploreIndex;
    FIELDS(exploreIndex);
};

// The mail for a member who helped with an expedition.
Ref<InBox> PostOf(const GuildHall& hall, int expedition) {
    const auto mail = MailWithBox(hall.name, "", Table::Reader().Explore[expedition].RewardBox());
    mail->category = LETTER;
    mail->body = Json::Encode(ExpeditionPost{std::to_string(expedition)});
    return mail;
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

// Steps beyond its goal go into the next one.
void PushExpedition(Player& player, GuildHall& hall, int steps) {
    GuildMember& self = *hall.Find(player.Id());
    self.Contribute(Contribution::MISSION, steps);
    if (hall.missions.empty()) BeginExpedition(player, hall);
    while (steps > 0) {
        const Ref<GuildMission> expedition = hall.missions[0];
        const auto shareOf = [&](const GuildMember& member) -> Ref<GuildMission::MemberInfo> {
            for (const auto& share : expedition->memberInfo)
                if (share->uuid == member.uuid) return share;
            return nullptr;
        };
        if (!shareOf(self)) expedition->memberInfo.emplace_back(Make<GuildMission::MemberInfo>())->uuid = self.uuid;
        shareOf(self)->contribution += steps;
        expedition->curProgress += steps;

        steps = expedition->curProgress - Table::ConstInt("Mission_ReqContribution");
        if (steps < 0) break;
        for (GuildMember& member : hall.members)
            if (shareOf(member)) member.Send(PostOf(hall, expedition->dataIdx));
        hall.Earn(GuildDeed::EXPEDITION);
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
    std::erase_if(player.account->soloMissions,
                  [](const auto& mission) { return mission->state == MissionState::UnVailed; });
    ack.newMissionList = FillBoard(player);
    ack.missionResetTicket = player.account->missionResetTicket;
}

// All finds are drawn now; the party brings home as many as its time allows.
HANDLE(SoloMissionStart) {
    const Membership member(player);
    const Ref<SoloMission> mission = MissionOf(player, req.index, MissionState::UnVailed);
    const std::vector<int>& party = req.joinCharacterIdxList;
    player.CheckParty(party, mission->maximumCharacterParticipation);
    Require(req.performancePerMin > 0 && req.performancePerMin <= BEST_PERFORMANCE * party.size());
    for (const auto& other : player.account->soloMissions)
        Require(!other->missionInfo ||
                std::ranges::find_first_of(party, other->missionInfo->characters) == party.end());

    mission->state = +MissionState::Started;
    ack.missionInfo = mission->missionInfo = Make<SoloMission::MissionInfo>();
    ack.missionInfo->begin = Now();
    ack.missionInfo->characters = party;
    ack.missionInfo->performancePerMin = req.performancePerMin;
    const int finds = Table::Reader().Mission[mission->missionTableIndex].MissionRewardID();
    const auto luck = LuckOf(player, *mission);
    for (int left = ChancesAfter(*mission, LongestTime()); left > 0; --left)
        ack.missionInfo->rewardList.push_back(DrawFind(finds, luck, player.dice));
}

HANDLE(SoloMissionEnd) {
    GuildHall& hall = Membership(player).hall;
    const Ref<SoloMission> mission = MissionOf(player, req.index, MissionState::Started);
    const Trip trip(player, *mission);
    Require(trip.isLongEnough);
    ack.rewardList = player.Grant(trip.finds);
    ack.missionCoin = player.Give(ASSET::MISSION_COIN, trip.coins);
    const auto row = Table::Reader().Mission[mission->missionTableIndex];
    PushExpedition(player, hall, row.Contribution() * trip.heroMinutes);
    player.Did(Deed::EXPLORATION_TIME_PLAY, trip.minutes);
    ack.guildSkillPointFromMission =
        player.Give(ASSET::GUILD_SKILL_POINT_FROM_MISSION, row.GuildMissionPoint() * trip.heroMinutes);
    std::erase(player.account->soloMissions, mission);
}

}  // namespace Practice

/*
 * Keeps the guilds of a practice world: membership, ore, gold, chat and ranking. Requests reach a
 * guild through Guilds::In, which founds the made-up guilds on first use, or through Membership,
 * which also checks the grade. Those who leave stay in the member list with another grade, so
 * their ore still counts and their mail still arrives. Changes for other accounts wait in the
 * halls until Arrive brings them into the account. Halls and members lie in vectors, so pointers
 * and references to them last only until something is added or removed.
 */
#include "practice/society/Guilds.h"

#include <ranges>

#include "core/enums/GUILD_JOIN_TYPE.h"
#include "core/enums/MissionState.h"
#include "engine/base/Numbers.h"
#include "practice/Server.h"
#include "practice/account/Calendar.h"
#include "practice/account/Mailbox.h"
#include "practice/server/Refusal.h"
#include "practice/society/Pot.h"
#include "practice/society/Raids.h"
#include "practice/society/Standings.h"
#include "tables/Tables.h"
#include "tables/rows/CGuildGold.h"

namespace Practice {

FIELDS_OF(GuildMember, uid, uuid, grade, lastAccess, voted, rewardedSeason, candy, goals, weeks, days, post);
FIELDS_OF(GuildHall, gid, name, notice, countryCode, joinType, minLv, emblem, members, joinings, golds, chat, lines,
          bellSeason, bells, formerBells, shopDay, bought, expeditions, missions);
FIELDS_OF(Guilds, lastGid, halls, closed);

namespace {

constexpr int LINES_KEPT = 300;
constexpr int ACCESS_STEP = 600;  // seconds; finer, and every heartbeat would rewrite the world's file
constexpr int RIVALS_PER_GUILD = 4;

// The plan of one made-up guild; Guilds::In turns each into a hall and lets the master write the
// greeting.
struct MadeUp {
    const char *name, *notice, *greeting;
    GUILD_JOIN_TYPE joinType;
    int minLv;
};
constexpr MadeUp MADE_UP[] = {
    {"Night Watch", "We keep the far lamps lit.", "Mind the moths past the bridge.", GUILD_JOIN_TYPE::PUBLIC, 5},
    {"Tea and Tinder", "Bring a cup, leave a spark.", "The kettle is on.", GUILD_JOIN_TYPE::PUBLIC, 2},
    {"First Flickers", "Everybody is welcome.", "Hello, whoever comes next!", GUILD_JOIN_TYPE::PUBLIC, 1},
};

// Gids count up from 1 and Guilds::In founds the made-up guilds first, so they hold 1 to 3.
bool IsMadeUp(const GuildHall& hall) {
    return hall.gid <= std::ssize(MADE_UP);
}

// The rivals gather a little ore every season, as long as ore is found.
StringMap<int> CandyOf(const GuildMember& member, int season) {
    if (member.uid < Standing::FIRST_RIVAL) return member.candy.GetOr(season);
    const auto current = CurrentSeason();
    const int64_t length = current->mimic - current->begin;
    // In the current season the share grows with time until mimic, then stays; in another season
    // it is full. Halfway, the first rival has 300 of 600: rare is 60, so the kinds get 240, 45
    // and 15. The second rival's full amount is 300.
    const int64_t passed = season == current->idx ? std::min(Now() - current->begin, length) : length;
    const int ofSeason = 600 / static_cast<int>(member.uid - Standing::FIRST_RIVAL + 1);
    const int found = static_cast<int>(Divide(ofSeason * passed, length)), rare = found / 5;
    return {{static_cast<int>(ASSET::GUILD_CANDY1), found - rare},
            {static_cast<int>(ASSET::GUILD_CANDY2), rare - rare / 4},
            {static_cast<int>(ASSET::GUILD_CANDY3), rare / 4}};
}

// Sums the ore of the seasons before this one. For players it comes from their records, for rivals
// it is reckoned anew each time, as nothing is stored for them.
StringMap<int> CandyBefore(const GuildMember& member, int season) {
    StringMap<int> sum;
    if (member.uid >= Standing::FIRST_RIVAL) {
        const auto current = CurrentSeason();
        const int64_t length = current->end - current->begin, there = current->begin - member.lastAccess;
        // Counts the seasons since the rival's lastAccess, with a begun one as whole: one and a
        // half season lengths before the current begin give 2. Each counts with the full amount of
        // the season before.
        const int seasons = there > 0 ? static_cast<int>((there + length - 1) / length) : 0;
        for (const auto& [kind, amount] : CandyOf(member, season - 1)) sum.Add(kind, amount * seasons);
        return sum;
    }
    for (const auto& [past, amounts] : member.candy)
        for (const auto& [kind, amount] : amounts)
            if (past < season) sum.Add(kind, sum.GetOr(kind) + amount);
    return sum;
}

GuildHall& HallOf(Player& player) {
    GuildHall* hall = Guilds::In(player).Of(player.Id());
    Require(hall, "__guild_not_joined");
    return *hall;
}

// Whether that guild may still answer.
bool IsAsked(Guilds& guilds, int64_t gid, int64_t uid) {
    // Only open guilds are searched, so an application to one that has closed is over.
    const auto hall = std::ranges::find(guilds.halls, gid, &GuildHall::gid);
    const GuildMember* applicant = hall == guilds.halls.end() ? nullptr : hall->Find(uid);
    return applicant && applicant->grade == GUILD_MEM_GRD::WAIT;
}

}  // namespace

int Total(const StringMap<int>& amounts) {
    int total = 0;
    for (const auto& [kind, amount] : amounts) total += amount;
    return total;
}

// Counts the amount both for the season and for the day. A new day or season starts from nothing,
// as its key is not there yet.
void GuildMember::Contribute(Contribution kind, int amount) {
    const int week = CurrentSeason()->idx, number = static_cast<int>(kind);
    StringMap<int> thisWeek = weeks.GetOr(week), today = days.GetOr(Today());
    thisWeek.Add(number, thisWeek.GetOr(number) + amount);
    today.Add(number, today.GetOr(number) + amount);
    // Building both maps anew drops what is older: in season 12 only 11 and 12 remain, and of the
    // days only today.
    weeks = {{week - 1, weeks.GetOr(week - 1)}, {week, thisWeek}};
    days = {{Today(), today}};
}

// Adds ore to the member's own record and counts it as a contribution too. The returned asset has
// the new amount as its value and the added count as its cost.
Ref<Asset> GuildMember::AddCandy(int season, int kind, int count) {
    StringMap<int> amounts = candy.GetOr(season);
    const auto balance = Make<Asset>();
    balance->idx = kind;
    balance->value = std::to_string(amounts.Set(kind, amounts.GetOr(kind) + count));
    balance->cost = std::to_string(count);
    candy.Add(season, amounts);
    Contribute(Contribution::ORE, count);
    return balance;
}

// Mail for rivals and for ended accounts, whose uid is 0, is dropped. Other mail waits in post
// until Arrive delivers it.
void GuildMember::Send(const Ref<InBox>& mail) {
    if (uid > 0 && uid < Standing::FIRST_RIVAL) post.push_back(mail);
}

Ref<InBox> MailWithBox(const std::string& sender, const std::string& title, int boxId) {
    const auto mail = Make<InBox>();
    mail->name = sender;
    mail->title = title;
    mail->items.push_back(Make<RewardItem>(static_cast<int>(REWARD_TYPE::ARMS_BOX), 1, boxId));
    return mail;
}

int GuildHall::MemberCount() const {
    return static_cast<int>(std::ranges::count_if(members, &GuildMember::IsIn));
}

GuildMember* GuildHall::Find(int64_t uid) {
    const auto found = std::ranges::find(members, uid, &GuildMember::uid);
    return found == members.end() ? nullptr : &*found;
}

// Null both when a player is the master and when there is none.
const GuildMember* GuildHall::MadeUpMaster() const {
    const auto master = std::ranges::find(members, GUILD_MEM_GRD::MASTER, &GuildMember::grade);
    return master != members.end() && master->uid >= Standing::FIRST_RIVAL ? &*master : nullptr;
}

// Whoever comes back keeps their uuid, ore and mail, but moves to the end of the list. A new uuid
// such as 3-7 is the seventh joining of guild 3. The old entry has to be copied before it is
// erased, and references to members taken earlier no longer hold afterwards.
GuildMember& GuildHall::Admit(int64_t uid, GUILD_MEM_GRD grade) {
    const GuildMember* known = Find(uid);
    GuildMember member =
        known ? *known : GuildMember{.uid = uid, .uuid = Text::Format("{0}-{1}", gid, ++joinings), .lastAccess = Now()};
    std::erase_if(members, [uid](const GuildMember& each) { return each.uid == uid; });
    member.grade = grade;
    return members.emplace_back(std::move(member));
}

// The entry stays, only its grade changes: Candy still counts its ore and Admit can bring it back.
void GuildHall::Remove(int64_t uid) {
    if (GuildMember* member = Find(uid)) member->grade = GUILD_MEM_GRD::QUIT;
}

// The guild must have a master, as the search result is used unchecked. The heir must be one of
// this hall's members, since the change is made in place.
void GuildHall::HandOver(Player& player, GuildMember& heir) {
    GuildMember& master = *std::ranges::find(members, GUILD_MEM_GRD::MASTER, &GuildMember::grade);
    master.grade = GUILD_MEM_GRD::NORMAL;
    heir.grade = GUILD_MEM_GRD::MASTER;
    // The votes were against the former master, so they do not pass on to the heir.
    for (GuildMember& member : members) member.voted = 0;
    const Standings& standings = player.world.Read<Standings>();
    Write(player, heir, GUILD_MSG_TYPE::ENTRUST, {standings.Of(master.uid).nick, standings.Of(heir.uid).nick});
}

// If several rows have the deed's type, their values add up.
void GuildHall::Earn(GuildDeed deed) {
    for (const auto [id, row] : Table::Reader().GuildGold)
        if (row.GuildGoldType() == static_cast<int>(deed)) golds += row.GuildGoldValue();
}

Ref<Asset> GuildHall::Spend(int price) {
    // Checking before the subtraction keeps the guild's gold from falling below zero, and a
    // refused purchase changes nothing.
    Require(golds >= price, NOT_ENOUGH);
    const auto balance = Make<Asset>();
    balance->idx = static_cast<int>(ASSET::GUILD_GOLD);
    balance->value = std::to_string(golds -= price);
    balance->cost = std::to_string(price);
    return balance;
}

// Counts every entry of the member list, whatever its grade, and reckons the share of rivals for
// this moment.
StringMap<int> GuildHall::Candy(int season) const {
    StringMap<int> pot;
    for (const GuildMember& member : members)
        for (const auto& [kind, amount] : CandyOf(member, season)) pot.Add(kind, pot.GetOr(kind) + amount);
    return pot;
}

std::vector<int> GuildHall::BellsOf(int season) const {
    // The bells in use belong to bellSeason alone; other seasons are looked up in formerBells,
    // which gives an empty list for an unknown one.
    if (season != bellSeason) return formerBells.GetOr(season);
    const std::vector<int64_t> rung = bells.Keys();
    return {rung.begin(), rung.end()};
}

int64_t GuildHall::Points(Player& asker) const {
    int64_t sum = 0;
    for (const GuildMember& member : members)
        if (member.IsIn()) sum += asker.world.Read<Standings>().Of(member.uid).maxLv.GetOr(STORY_MAP);
    return sum;
}

// Builds the guild as the asker's client sees it, so country, standings and raid counts are read
// through the asker.
Ref<Guild> GuildHall::Record(Player& asker) const {
    const int season = CurrentSeason()->idx;
    const auto guild = Make<Guild>();
    guild->gid = gid;
    guild->name = name;
    guild->notice = notice;
    guild->countryCode = CountryFor(asker);
    guild->joinType = joinType;
    guild->minLv = minLv;
    guild->level = 1;
    guild->emblem = emblem;
    guild->points = Points(asker);
    guild->candy = Candy(season);
    guild->candyMap.emplace();
    // Bells left over from an earlier season are not shown.
    if (bellSeason == season) guild->bell = bells;
    if (!chat.empty()) guild->lastMid = chat.back()->mid;

    for (const GuildMember& member : members) {
        // Applicants and former members are not listed, but the ore of those who left is in the
        // pot above, so the members' shares can add up to less.
        if (!member.IsIn()) continue;
        const Standing& standing = asker.world.Read<Standings>().Of(member.uid);
        const auto join = guild->joins.emplace_back(Make<Guild::Join>());
        join->uuid = member.uuid;
        join->grade = static_cast<int>(member.grade);
        // Rivals send no requests, so they are shown as just seen.
        join->lastAccess = static_cast<int>(standing.IsRival() ? Now() : member.lastAccess);
        join->nick = standing.nick;
        join->partyLv = standing.partyLv;
        join->sealId = standing.sealId;
        join->maxLv = standing.maxLv.GetOr(STORY_MAP);
        join->raidNum = Raids::OfToday(asker).fights.GetOr(member.uid);
        join->raidDate = Now();
        guild->candyMap->Set(member.uuid, CandyOf(member, season));
        guild->accumMap.Set(member.uuid, CandyBefore(member, season));
        if (const int goal = member.goals.GetOr(season)) {
            const auto challenge = guild->oreChallenge.Set(member.uuid, Make<Guild::OreChallenge>());
            challenge->uuid = member.uuid;
            challenge->goalIndex = goal;
        }
    }
    return guild;
}

void GuildHall::Write(Player& player, const GuildMember& about, GUILD_MSG_TYPE type, std::vector<std::string> argv,
                      std::string msg) {
    // A line without words only says that something has changed: the last one says it for all.
    if (type == GUILD_MSG_TYPE::EDIT_INFO)
        std::erase_if(chat, [](const auto& line) { return line->type == static_cast<int>(GUILD_MSG_TYPE::EDIT_INFO); });
    const Standing& standing = player.world.Read<Standings>().Of(about.uid);
    const auto line = chat.emplace_back(Make<GuildChatList::Item>());
    // In milliseconds, while Now() counts seconds.
    line->date = Now() * 1000;
    line->type = static_cast<int>(type);
    // An id such as 2.15 is the fifteenth line of guild 2. The counter goes on when old lines are
    // dropped, so no id comes twice.
    line->mid = Text::Format("{0}.{1}", gid, ++lines);
    line->uuid = about.uuid;
    line->sealId = standing.sealId;
    line->nick = standing.nick;
    line->msg = std::move(msg);
    line->argv = std::move(argv);
    // The oldest line goes once there are more than 300. The new one stays usable below, because
    // line is a Ref of its own.
    if (chat.size() > LINES_KEPT) chat.erase(chat.begin());

    GuildChatNotify::Ack notice;
    notice.gid = gid;
    notice.mid = line->mid;
    TellAll(player, "_guild_chat_notify", notice);
}

// Only current members with an account of their own are told; rivals have no client.
void GuildHall::TellAll(Player& player, const std::string& api, const AckBase& notice) const {
    for (const GuildMember& member : members)
        if (member.IsIn() && member.uid < Standing::FIRST_RIVAL) player.Notify(member.uid, api, notice);
}

Guilds& Guilds::In(Player& player) {
    Guilds& guilds = player.world.Page<Guilds>();
    // A lastGid of 0 means that no guild was ever founded in this world, so this sets up the
    // made-up ones just once.
    if (guilds.lastGid > 0) return guilds;

    int64_t rival = Standing::FIRST_RIVAL;
    for (const MadeUp& plan : MADE_UP) {
        // Founding the next guild may move this one in memory, so the reference is used only
        // within its own round.
        GuildHall& hall = guilds.Found(plan.name);
        hall.notice = plan.notice;
        hall.joinType = static_cast<int>(plan.joinType);
        hall.minLv = plan.minLv;
        const int design = static_cast<int>(hall.gid);
        hall.emblem->flagcolor = 1000 + design;
        hall.emblem->pattern = 2000 + design;
        hall.emblem->mark = 3000 + design;
        // The uids run on from guild to guild: the first gets FIRST_RIVAL and the three after it,
        // the second the next four. The first of each four is the master.
        for (int i = 0; i < RIVALS_PER_GUILD; ++i)
            hall.Admit(rival++, i == 0 ? GUILD_MEM_GRD::MASTER : GUILD_MEM_GRD::NORMAL);
        hall.Write(player, hall.members[0], GUILD_MSG_TYPE::TEXT, {}, plan.greeting);
    }
    return guilds;
}

// Brings the account up to date with what others did to it: mail, guild and applications.
void Guilds::Arrive(Player& player) {
    Pot::SendForgotten(player, CurrentSeason()->idx);
    for (GuildHall* hall : player.world.Page<Guilds>().Known(player.Id())) {
        GuildMember& self = *hall->Find(player.Id());
        if (Now() - self.lastAccess >= ACCESS_STEP) self.lastAccess = Now();
        // Emptying the post while taking it makes sure that each mail is delivered once. Former
        // and closed guilds are visited too.
        for (const Ref<InBox>& mail : std::exchange(self.post, {})) player.notes.Page<Mailbox>().Deliver(mail);
    }
    Account& account = *player.account;
    GuildHall* hall = In(player).Of(player.Id());
    account.guild->gid = account.guild->mimic = hall ? hall->gid : 0;
    for (const int64_t gid : account.waitGuild.Keys())
        if (hall || !IsAsked(In(player), gid, player.Id())) account.waitGuild.Remove(gid);
    if (!hall)  // the parties that are out come home with nothing
        std::erase_if(account.soloMissions, [](const auto& each) { return each->state == MissionState::Started; });
}

// Gids are not used again, even after a guild has closed. The returned reference holds until halls
// changes.
GuildHall& Guilds::Found(std::string name) {
    return halls.emplace_back(GuildHall{.gid = ++lastGid, .name = std::move(name), .emblem = Make<Guild::Emblem>()});
}

GuildHall& Guilds::ById(int64_t gid) {
    const auto found = std::ranges::find(halls, gid, &GuildHall::gid);
    Require(found != halls.end(), "__guild_closed");
    return *found;
}

// Applicants and former members do not count as being in a guild, so they get null here unless
// another guild has them.
GuildHall* Guilds::Of(int64_t uid) {
    for (GuildHall& hall : halls)
        if (const GuildMember* member = hall.Find(uid); member && member->IsIn()) return &hall;
    return nullptr;
}

GuildHall* Guilds::Find(int64_t gid) {
    for (auto* list : {&halls, &closed}) {
        const auto found = std::ranges::find(*list, gid, &GuildHall::gid);
        if (found != list->end()) return &*found;
    }
    return nullptr;
}

// The pointers lead into halls and closed, so use them before a guild is founded or closed.
std::vector<GuildHall*> Guilds::Known(int64_t uid) {
    std::vector<GuildHall*> known;
    for (auto* list : {&halls, &closed})
        for (GuildHall& hall : *list)
            if (hall.Find(uid)) known.push_back(&hall);
    return known;
}

void Guilds::Forget(Player& player) {
    for (GuildHall* hall : Known(player.Id())) {
        GuildMember& self = *hall->Find(player.Id());
        // The place is handed over while self still has its uid, which the chat line needs for the
        // nick.
        if (self.grade == GUILD_MEM_GRD::MASTER && hall->MemberCount() > 1) {
            auto others = hall->members | std::views::filter([&](const auto& one) { return &one != &self; });
            // A smaller grade is a higher rank. As another current member exists, the smallest is
            // never an applicant or somebody who has left.
            hall->HandOver(player, *std::ranges::min_element(others, {}, &GuildMember::grade));
        }
        const GuildMember was = self;
        // Only the uuid and the ore survive, so the pot stays the same while the uid of 0 ties the
        // entry to nobody.
        self = {.uuid = was.uuid, .grade = GUILD_MEM_GRD::QUIT, .candy = was.candy};
        // The line is written from the copy, as self has lost the uid by which the standing is
        // found.
        if (was.IsIn()) hall->Write(player, was, GUILD_MSG_TYPE::OUT);
    }
    // This has to wait until the loop is done, because it moves the halls that the pointers lead
    // to.
    CloseEmpty();
}

void Guilds::CloseEmpty() {
    // Guilds with members keep their order in front; the empty ones behind them move to closed,
    // and then their emptied places are erased.
    const auto empty = std::ranges::stable_partition(halls, [](const auto& hall) { return hall.MemberCount() > 0; });
    closed.insert(closed.end(), std::move_iterator(empty.begin()), std::move_iterator(empty.end()));
    halls.erase(empty.begin(), empty.end());
}

// Sums over all guilds the player is known to, also closed ones, so changing guilds loses no ore.
StringMap<int> Guilds::CandyOf(int64_t uid, int season) {
    StringMap<int> sum;
    for (GuildHall* hall : Known(uid))
        for (const auto& [kind, amount] : Practice::CandyOf(*hall->Find(uid), season))
            sum.Add(kind, sum.GetOr(kind) + amount);
    return sum;
}

std::vector<const GuildHall*> Guilds::RankedByCandy(int zone, int season) const {
    std::vector<const GuildHall*> ranked;
    // A guild without ore in that season has no place at all. Among equal scores the older guild
    // stays in front.
    for (const GuildHall& hall : halls)
        if (hall.IsAtHomeIn(zone) && Total(hall.Candy(season)) > 0) ranked.push_back(&hall);
    std::ranges::stable_sort(ranked, std::greater(),
                             [season](const auto* hall) { return OreScore(hall->Candy(season)); });
    return ranked;
}

double OreScore(const StringMap<int>& ore) {
    constexpr int MOST = 200'000;  // of a kind; three of them fit into a double
    double score = 0;
    for (const ASSET kind : {ASSET::GUILD_CANDY3, ASSET::GUILD_CANDY2, ASSET::GUILD_CANDY1})
        score = score * MOST + std::min(ore.GetOr(static_cast<int>(kind)), MOST - 1);
    return score;
}

bool GuildHall::IsAtHomeIn(int zone) const {
    return zone == Standings::GLOBAL_ZONE || IsMadeUp(*this) || zone == Standings::ZoneOf(countryCode);
}

const std::string& GuildHall::CountryFor(const Player& asker) const {
    // A made-up guild appears to come from the country of whoever asks.
    return IsMadeUp(*this) ? asker.account->countryCode : countryCode;
}

// The hall is set before self, which is looked up in it; HallOf refuses players without a guild,
// so the member is there. Both references end when the guild's members or the halls change.
Membership::Membership(Player& player, GUILD_MEM_GRD lowest) : hall(HallOf(player)), self(*hall.Find(player.Id())) {
    Require(self.grade <= lowest, "__guild_no_right");
}

}  // namespace Practice

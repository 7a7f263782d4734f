// Finding, founding, joining and running a guild, and its chat.
#include "practice/society/Guilds.h"

#include "core/enums/GUILD_JOIN_TYPE.h"
#include "model/rules/GuildRights.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/society/Raids.h"
#include "practice/society/Standings.h"

namespace Practice {
namespace {

using enum GUILD_MEM_GRD;
using News = GUILD_MSG_TYPE;

constexpr int GUILDS_PER_PAGE = 20;
constexpr size_t LONGEST_GUILD_NAME = 60, LONGEST_TEXT = 1000;  // in bytes
constexpr int APPLICATION_DAYS = 3;
constexpr int AFTER_PUSH = 1;

// Judges the hall and not the request, so callers assign the new values first. An edit of a single
// field is thus checked together with those that stay.
void CheckSettings(const GuildHall& hall) {
    Require(IsDefined(static_cast<GUILD_JOIN_TYPE>(hall.joinType)) && hall.minLv >= 0);
    Require(hall.emblem && hall.notice.size() <= LONGEST_TEXT);
}

void RequireRoom(const GuildHall& hall, const char* refusal = "__guild_full") {
    Require(hall.MemberCount() < Table::ConstInt("Guild_Max_Member"), refusal);
}

// A player who gets into a guild no longer waits for others.
GuildMember& Enter(Player& player, GuildHall& hall, int64_t uid, GUILD_MEM_GRD grade) {
    // The loop covers the target hall too, so the entry of an applicant is gone before Admit makes
    // the new one. References to the old entry must not be used afterwards.
    for (GuildHall& other : Guilds::In(player).halls) other.Remove(uid);
    // Only the caller's own account is written. When an admin lets somebody else in, the admin's
    // account must stay as it is.
    if (uid == player.Id()) player.account->guild->gid = player.account->guild->mimic = hall.gid;
    return hall.Admit(uid, grade);
}

void TellMember(Player& player, const GuildHall& hall, int64_t uid, GUILD_MEM_GRD what) {
    GuildMemNotify::Ack notice;
    notice.gid = hall.gid;
    notice.grade = static_cast<int>(what);
    player.Notify(uid, "_guild_mem_notify", notice);
}

std::string NickOf(Player& player, const GuildMember& member) {
    return player.world.Read<Standings>().Of(member.uid).nick;
}

// Finds a member by their own id, or by the chat line of their application.
GuildMember& Named(GuildHall& hall, const std::string& id) {
    const auto line = std::ranges::find(hall.chat, id, &GuildChatList::Item::mid);
    // If no chat line has this id, it is taken as the member's own. Applicants are found as well,
    // since only the grade QUIT counts as gone.
    const std::string& uuid = line == hall.chat.end() ? id : (*line)->uuid;
    const auto member = std::ranges::find(hall.members, uuid, &GuildMember::uuid);
    Require(member != hall.members.end() && member->grade != QUIT, "__guild_gone_elsewhere");
    return *member;
}

// Once enough members have voted against a master who stays away, one of them takes over.
void CountVotes(Player& player, GuildHall& hall, GuildMember& self) {
    // The search result is used unchecked, so the hall must have a master.
    const GuildMember& master = *std::ranges::find(hall.members, MASTER, &GuildMember::grade);
    // A vote counts only while it is later than the master's last access, so a visit voids older
    // votes without any reset. With votes at 100 and 200 and a visit at 150, only the second
    // counts.
    const auto votes = std::ranges::count_if(
        hall.members, [&](const auto& one) { return one.IsIn() && one.voted > master.lastAccess; });
    // The member whose request brings the count to the threshold becomes the master.
    if (votes >= App::Data::VotesForNewMaster(*hall.Record(player))) hall.HandOver(player, self);
}

}  // namespace

HANDLE(GuildList) {
    Require(req.pageNo >= 1);
    // Widened before multiplying, since the page number comes from the request. Page 3 skips 40
    // guilds.
    int64_t toSkip = int64_t{req.pageNo - 1} * GUILDS_PER_PAGE;
    const std::string name = Text::Upper(req.name);
    for (const GuildHall& hall : Guilds::In(player).halls) {
        // A search by name goes through all zones and ignores case; without a name the zone
        // decides.
        const bool fits = name.empty() ? hall.IsAtHomeIn(req.zoneId) : Text::Contains(Text::Upper(hall.name), name);
        // The counter must run only for guilds that fit, which is why that test stands first.
        // Otherwise guilds that are not listed would shift the pages.
        if (!fits || toSkip-- > 0 || ack.iList.size() == GUILDS_PER_PAGE) continue;
        const auto item = ack.iList.emplace_back(Make<GuildList::Item>());
        item->gid = hall.gid;
        item->name = hall.name;
        item->emblem = hall.emblem;
        item->joinType = hall.joinType;
        item->countryCode = hall.CountryFor(player);
        item->minLv = hall.minLv;
        item->joinNum = hall.MemberCount();
        item->points = hall.Points(player);
    }
    Require(!ack.iList.empty(), "__guild_no_rows");
}

HANDLE(GuildSummary) {
    ack.guild = Guilds::In(player).ById(req.gid).Record(player);
}

HANDLE(GuildGet) {
    const auto [hall, self] = Membership(player);
    // A member who has voted triggers a new count with each visit, so a threshold met since then
    // takes effect without another vote.
    if (self.voted > 0) CountVotes(player, hall, self);
    GuildRaids& raids = GuildRaids::Of(player, hall);
    raids.OpenByMadeUpMaster(player, hall);
    ack.guild = hall.Record(player);
    ack.uuid = self.uuid;
    ack.mimicGid = hall.gid;
    ack.bReward = self.rewardedSeason == CurrentSeason()->idx;
    ack.impeach = self.voted;
    // A new member hears of a raid only here.
    if (raids.openDate > 0) raids.TellOnly(player);
}

HANDLE(GuildOpen) {
    Guilds& guilds = Guilds::In(player);
    Require(!guilds.Of(player.Id()), "__guild_already_joined");
    Require(!req.name.empty() && req.name.size() <= LONGEST_GUILD_NAME);
    // Names that differ only in case count as the same.
    const auto isCalledSo = [&](const GuildHall& hall) { return Text::EqualsIgnoringCase(hall.name, req.name); };
    Require(std::ranges::none_of(guilds.halls, isCalledSo), "__nick_already_existed");
    ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, Table::ConstInt("Guild_Settle_Price")));

    GuildHall& hall = guilds.Found(req.name);
    hall.notice = req.notice;
    hall.countryCode = player.account->countryCode;
    hall.joinType = req.joinType;
    hall.minLv = req.minLv;
    hall.emblem = req.emblem;
    CheckSettings(hall);
    Enter(player, hall, player.Id(), MASTER);
}

HANDLE(GuildJoin) {
    using enum GUILD_JOIN_TYPE;
    Require(!Guilds::In(player).Of(player.Id()), "__guild_already_joined");
    GuildHall& hall = Guilds::In(player).ById(req.gid);
    const auto type = static_cast<GUILD_JOIN_TYPE>(hall.joinType);
    const bool inZone = hall.IsAtHomeIn(Standings::ZoneOf(player.account->countryCode));
    Require(type != PRIVATE, "__guild_takes_nobody");
    // PUBLIC and INVITE take players from any region; the other types that get this far need the
    // player's zone to match.
    Require(inZone || type == PUBLIC || type == INVITE, "__guild_of_another_region");
    Require(player.account->partyLv >= hall.minLv, "__guild_no_right");
    RequireRoom(hall);

    // The two public types admit at once, and the rest only record an application.
    if (type == PUBLIC || type == PUBLIC_ZONE) {
        ack.grade = static_cast<int>(NORMAL);
        hall.Write(player, Enter(player, hall, player.Id(), NORMAL), News::JOIN);
    } else {
        ack.grade = static_cast<int>(WAIT);
        // The stored value is the end of the wait in seconds: 3 days are 259,200, so an
        // application at second 1,000 gets 260,200.
        player.account->waitGuild.Add(hall.gid, Now() + APPLICATION_DAYS * LocalTime::secondsPerDay);
        // Admit is called directly because Enter would withdraw the player's applications to other
        // guilds and set this one as theirs.
        hall.Write(player, hall.Admit(player.Id(), WAIT), News::JOIN_REQ);
    }
}

// A master leaves last, or after handing over.
HANDLE(GuildOut) {
    const auto [hall, self] = Membership(player);
    Require(self.grade != MASTER || hall.MemberCount() == 1, "__guild_no_right");
    // A copy, because Remove takes away the entry behind self while the chat line still needs it.
    const GuildMember leaver = self;
    hall.Remove(leaver.uid);
    hall.Write(player, leaver, News::OUT);
    // Comes after the last use of hall, which may be the guild that has just become empty.
    Guilds::In(player).CloseEmpty();
    Guilds::Arrive(player);
}

HANDLE(GuildMemEdit) {
    const auto [hall, self] = Membership(player, ADMIN);
    GuildMember& target = Named(hall, req.uuid);
    const auto grade = static_cast<GUILD_MEM_GRD>(req.grade);
    if (grade == APPROVE && target.IsIn()) return;  // somebody else was faster
    // A smaller value is a higher grade. The caller must stand strictly above the target, so
    // equals and the caller are out of reach.
    Require(self.grade < target.grade, "__guild_no_right");

    // Keeps the state from before the change: the branches below ask whether the target was in,
    // and the entry itself may be removed or replaced.
    const GuildMember was = target;
    const std::vector<std::string> names = {player.Name(), NickOf(player, was), std::to_string(req.grade)};
    if (grade == QUIT) {
        // Serves both for expelling a member and for turning down an applicant, but only the
        // former is written to the chat.
        hall.Remove(was.uid);
        TellMember(player, hall, was.uid, QUIT);
        if (was.IsIn()) hall.Write(player, was, News::QUIT, names);
    } else if (!was.IsIn()) {
        // Somebody still waiting can only be approved or, above, turned down; no other grade may
        // be given.
        Require(grade == APPROVE, "__guild_gone_elsewhere");
        RequireRoom(hall, "__guild_no_seat");
        TellMember(player, hall, was.uid, APPROVE);
        hall.Write(player, Enter(player, hall, was.uid, NORMAL), News::APPROVE, names);
    } else if (grade == MASTER && self.grade == MASTER) {
        hall.HandOver(player, target);
    } else {
        // Nobody can give a grade above their own or below NORMAL. MASTER never gets past this
        // point, since a master who gives it hands over in the branch above.
        Require(grade >= self.grade && grade <= NORMAL, "__guild_no_right");
        target.grade = grade;
        hall.Write(player, was, News::EDIT_MEM, names);
    }
}

HANDLE(GuildInfoEdit) {
    const auto [hall, self] = Membership(player, ADMIN);
    if (req.emblem) hall.emblem = req.emblem;
    if (req.notice) hall.notice = *req.notice;
    // Here -1 means that the setting stays, as an absent value does for the emblem and the notice.
    if (req.joinType != -1) hall.joinType = req.joinType;
    if (req.minLv != -1) hall.minLv = req.minLv;
    CheckSettings(hall);
    hall.Write(player, self, News::EDIT_INFO);
}

HANDLE(GuildVote) {
    const auto [hall, self] = Membership(player);
    const GuildMember& master = *std::ranges::find(hall.members, MASTER, &GuildMember::grade);
    const int64_t patience = Table::ConstInt("Guild_Master_Ban_Time") * LocalTime::secondsPerDay;
    // Masters with ids from FIRST_RIVAL on cannot be voted out. Others must have been away for the
    // full number of days in the table, converted to seconds.
    Require(master.uid < Standing::FIRST_RIVAL && Now() - master.lastAccess >= patience, "__guild_no_right");
    self.voted = Now();
    // Counted at once, as this vote may be the one that was still needed.
    CountVotes(player, hall, self);
}

HANDLE(GuildInboxSend) {
    const auto [hall, self] = Membership(player, ADMIN);
    Require(req.title.size() <= LONGEST_TEXT && req.body.size() <= LONGEST_TEXT);
    for (GuildMember& member : hall.members) {
        if (!member.IsIn()) continue;
        // Every member, the sender included, gets a mail object of their own.
        const auto mail = Make<InBox>();
        mail->title = req.title;
        mail->body = req.body;
        mail->uid = player.Id();
        mail->name = player.Name();
        member.Send(mail);
    }
}

HANDLE(GuildChatSend) {
    const auto [hall, self] = Membership(player);
    Require(!req.msg.empty() && req.msg.size() <= LONGEST_TEXT);
    hall.Write(player, self, News::TEXT, {}, req.msg);
    // Relies on Write having put the new line at the end of the chat.
    ack.mid = hall.chat.back()->mid;
}

HANDLE(GuildPotionReq) {
    const auto [hall, self] = Membership(player);
    hall.Write(player, self, News::POTION_REQ);
}

// After a push the lines behind a known one; else all that are kept.
HANDLE(GuildChatList) {
    const auto& chat = Membership(player).hall.chat;
    const auto known = std::ranges::find_if(chat, [&](const auto& line) { return line->mid == req.mid; });
    // The known line itself is left out: with a, b and c kept and b known, only c is sent. If the
    // known line is the last, the answer is empty.
    ack.chats.assign(req.dir == AFTER_PUSH && known != chat.end() ? known + 1 : chat.begin(), chat.end());
}

}  // namespace Practice

/*
 * Keeps the player's solo missions, guild missions and mail, as delivered by the server. Solo
 * missions are merged into the list behind Missions(), while guild missions and the three mail
 * lists are replaced whole on each delivery. Look-ups search from the front and give null when
 * nothing matches. Whether a mission has run its full time is worked out from the clock each time
 * it is asked, not stored.
 */
#include "core/enums/MissionState.h"
#include "core/time/CUtils.h"
#include "model/user/User.h"
#include "net/operations/Mail.h"
#include "net/records/GuildMission.h"
#include "tables/Tables.h"

namespace App::Data {
namespace {

using Mission = Ref<Net::SoloMission>;

constexpr int CURRENT_GUILD_MISSION = 1, PREVIOUS_GUILD_MISSION = 2;
constexpr int FIRST_GIFT_MAIL = 15, SECOND_GIFT_MAIL = 16, NOTICE_MAIL = 17;

// The first record whose member has that value, or none.
template <class Record, class Value>
Ref<Record> First(const std::vector<Ref<Record>>& list, Value Record::*member, Value value) {
    // The Ref that comes back shares its record with the list, so a change made through it, as in
    // SetMissionStarted, shows there too.
    const auto found = std::ranges::find_if(list, [&](const auto& record) { return (*record).*member == value; });
    return found == list.end() ? nullptr : *found;
}

}  // namespace

Mission User::GetMission(int64_t idx) const {
    return First(Missions(), &Net::SoloMission::index, idx);
}

void User::SetMissions(const MissionList& list) {
    // A mission already held keeps its record and its progress. Since each push is seen by the
    // next look-up, a repeated index within `list` is taken once as well.
    for (const Mission& mission : list)
        if (!GetMission(mission->index)) Missions().push_back(mission);
}

void User::ResetMissions(const MissionList& list) {
    // Just the missions in state UnVailed make way for the new offer; the others, such as started
    // ones, stay in front of it.
    std::erase_if(Missions(), [](const Mission& mission) { return mission->state == Enum::MissionState::UnVailed; });
    Missions().insert(Missions().end(), list.begin(), list.end());
}

void User::SetMissionStarted(int64_t idx, const Ref<Net::SoloMission::MissionInfo>& info) {
    // The mission must be in the list, as it is dereferenced here. SetMissionInfo, by contrast,
    // passes over an unknown index.
    GetMission(idx)->state = +Enum::MissionState::Started;
    SetMissionInfo(idx, info);
}

void User::SetMissionInfo(int64_t idx, const Ref<Net::SoloMission::MissionInfo>& info) {
    if (const Mission mission = GetMission(idx)) mission->missionInfo = info;
}

void User::RemoveMission(int64_t idx) {
    // The local Ref keeps the compared value steady while erase shifts the list's elements.
    if (const Mission mission = GetMission(idx)) std::erase(Missions(), mission);
}

void User::RemoveMissions() {
    Missions().clear();
}

bool User::IsFullTimeMission(const Mission& mission) const {
    // `begin` is in seconds and the table's limit in minutes: a limit of 30 is reached at exactly
    // 1800 seconds. A mission without info has not begun and is not full.
    return mission->missionInfo &&
           Global::Utils().Secs() - mission->missionInfo->begin >= Table::Const("Mission_Time_Max") * 60;
}

bool User::IsFullTimeMission(int64_t idx) const {
    return std::ranges::any_of(Missions(), [&](const Mission& mission) {
        return mission->index == idx && mission->state == Enum::MissionState::Started && IsFullTimeMission(mission);
    });
}

int User::GetNumOfMission(int state, bool isFull) const {
    // For Started, `isFull` splits the missions into finished and still running. For another
    // state, false means that time is ignored and all of them count, while true still asks for a
    // full one.
    const bool timeMatters = isFull || state == Enum::MissionState::Started;
    return static_cast<int>(std::ranges::count_if(Missions(), [&](const Mission& mission) {
        return mission->state == state && (!timeMatters || IsFullTimeMission(mission) == isFull);
    }));
}

void User::SetGuildMissions(const std::vector<Ref<Net::GuildMission>>& list) {
    guildMissionList = list;
}

Ref<Net::GuildMission> User::GetGuildMission(int64_t idx) const {
    return First(guildMissionList, &Net::GuildMission::index, idx);
}

Ref<Net::GuildMission> User::GetGuildMission() const {
    return First(guildMissionList, &Net::GuildMission::state, CURRENT_GUILD_MISSION);
}

Ref<Net::GuildMission> User::GetPrevGuildMission() const {
    return First(guildMissionList, &Net::GuildMission::state, PREVIOUS_GUILD_MISSION);
}

void User::RemoveGuildMissions() {
    guildMissionList.clear();
}

void User::SetInBox(const Ref<const Net::InBoxListAck>& ack) {
    // Emptied first, so a second delivery does not double the mail.
    InboxList.clear();
    InboxNoticeList.clear();
    IngiftList.clear();
    for (const Ref<Net::InBox>& mail : ack->iList) {
        // Each mail goes into exactly one list, with unlisted categories falling to InboxList, so
        // MailsWaiting can add the three counts without counting a mail twice.
        const bool isGift = mail->category == FIRST_GIFT_MAIL || mail->category == SECOND_GIFT_MAIL;
        (isGift ? IngiftList : mail->category == NOTICE_MAIL ? InboxNoticeList : InboxList).push_back(mail);
    }
}

int User::MailsWaiting() const {
    const auto count = [](const MailList& mails) {
        return std::ranges::count(mails, Net::InBox::WAITING, &Net::InBox::state);
    };
    return static_cast<int>(count(InboxList) + count(InboxNoticeList) + count(IngiftList));
}

void User::SetFbPost(const Ref<Net::Account::JoinItem>& post) {
    // The record is made once and refilled afterwards, so a Ref taken earlier still points to the
    // current one.
    if (!data->fbPost) data->fbPost = Make<Net::Account::JoinItem>();
    data->fbPost->Set(*post);
}

}  // namespace App::Data

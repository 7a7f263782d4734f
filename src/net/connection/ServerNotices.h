#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/base/Service.h"
#include "net/protocol/StringMap.h"

namespace App::Net {

class AckBase;
struct Account;

// What the connection has to tell the floors above it. Each line names who is meant to listen; where a reply comes as
// an AckBase, the listener takes it with As<...>().
struct ServerNotices {
    static ServerNotices& Inst() { return Service<ServerNotices>(); }

    Event<> LoggedIn;      // event popups are allowed again
    Event<> ReloadWanted;  // GameManager::Reload
    Event<> OutOfStep;     // the server may hold something else than the client: a reload that tells the player
    Event<const std::string&> Refused;  // a request that nobody answers for: Data::ShowErrorPopup
    Event<> InquiryWanted;              // Util::InitInquiry, after many fatal stops

    Event<const StringMap<int>&> Achieved;     // Achievement::OnEvent
    Event<const Ref<Account>&> Blocked;        // User::Init, with an account that holds only its uid
    Event<int> UnreadMails;                    // User::OnInbox
    Event<const Ref<AckBase>&> InBoxListed;    // InBoxList::Ack for User::SetInBox
    Event<> GuildChatted;                      // Guild::GetChatList
    Event<const Ref<AckBase>&> GuildMember;    // GuildMemNotify::Ack for Guild::OnMemNotify
    Event<const Ref<AckBase>&> RaidInfo;       // RaidBossInfo::Ack for User::SetRaidInfo
    Event<> RaidInfoStored;                    // after it: Panel::RefreshRaidInfo
    Event<const Ref<AckBase>&> GuildMissions;  // GuildMissionList::Ack for User::SetGuildMissions
    Event<> GuildMissionsStored;               // after it: Panel::RefreshGuildMissionInfo
};

// The main screen, as far as the connection knows it.
class GiftButtonScreen {
public:
    virtual ~GiftButtonScreen() = default;
    virtual void SetGiftButton() = 0;
};

}  // namespace App::Net

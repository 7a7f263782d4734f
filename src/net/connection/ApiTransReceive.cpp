// What is received: critical results, pushes, and what follows from a heartbeat.
#include "core/links/Panels.h"
#include "core/links/Popups.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/system/WebSocket.h"
#include "net/connection/ApiTrans.h"
#include "net/connection/RunningEvents.h"
#include "net/connection/ServerNotices.h"
#include "net/operations/Events.h"
#include "net/operations/Guilds.h"
#include "net/operations/Mail.h"
#include "net/operations/Raids.h"
#include "net/operations/Session.h"
#include "net/records/Account.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"

namespace App::Net {
namespace {

using Enum::UI_PANEL;

// A result that ends the session.
struct Critical {
    std::string_view code;
    const char* text;
    // The text key for when the tables are not loaded or lack the usual one; null means that the
    // usual key serves then too.
    const char* textBeforeTables;
    UI_PANEL screen;
};

constexpr Critical CRITICAL[] = {
    {"__update_app", "UI_ETC_096", "UI_ETC_155", UI_PANEL::APPLICATION_UPGRADE},
    {"__expired_session", "UI_ETC_097", nullptr, UI_PANEL::APPLICATION_QUIT},
    {"__in_maintenance", "UI_ETC_082", nullptr, UI_PANEL::APPLICATION_QUIT},
    {"__block", "UI_ETC_139", "UI_ETC_154", UI_PANEL::BLOCK_PANEL},
    {"__abuse_block", "UI_ETC_243", nullptr, UI_PANEL::APPLICATION_QUIT},
};

// "__block.BEGIN.END.UID"
enum BlockPart { BLOCK_BEGIN = 1, BLOCK_END, BLOCK_UID, BLOCK_PARTS };

// Only the part before the first dot is compared, and as a whole: "__block.100.200.7" finds
// "__block", while "__abuse_block" is an entry of its own.
const Critical* FindCritical(std::string_view result) {
    const auto found = std::ranges::find(CRITICAL, result.substr(0, result.find('.')), &Critical::code);
    return found == std::end(CRITICAL) ? nullptr : found;
}

// The day of a server second that came as text; empty when it is none.
std::string DateOf(const std::string& seconds) {
    constexpr int64_t YEAR_10000 = 253402268400;
    const auto number = TryParseInt64(seconds);
    // The range is tested before the conversion, so a negative number or one from YEAR_10000 on
    // gives no date.
    return number && *number >= 0 && *number < YEAR_10000 ? Global::CUtils::ToLocalTime(*number).ToString("yyyy-MM-dd")
                                                          : "";
}

// parts must have BLOCK_PARTS entries, as the dates are read for every kind of result;
// CheckCriticalResult() sees to that.
std::string MessageOf(const Critical& critical, const std::vector<std::string>& parts) {
    const bool block = critical.screen == UI_PANEL::BLOCK_PANEL;
    const std::string begin = DateOf(parts[BLOCK_BEGIN]);
    const std::string end = DateOf(parts[BLOCK_END]);

    if (Table::Loaded() && Table::Reader().UIText.Contains(critical.text)) {
        const std::string text = Util::UIText(critical.text);
        // The text from the tables has the dates put behind it, whereas the early text below has
        // places for them within itself.
        return block ? Text::Format("{0} {1} ~ {2}", text, begin, end) : text;
    }
    if (!critical.textBeforeTables) return Util::UIText(critical.text);
    const std::string text = Util::UIText(critical.textBeforeTables);
    return block ? Text::Format(text, begin, end) : text;
}

void ForgetPlayer(const std::string& uid) {
    if (!Table::Loaded()) return;  // no account can be made yet, and none is loaded
    const auto blocked = Make<Account>();
    blocked->uid = uid;
    ServerNotices::Inst().Blocked(blocked);
}

void ShowCritical(const Critical& critical, const std::vector<std::string>& parts) {
    Core::Panels::Inst().Show(critical.screen, {Core::MessageOpening{.text = MessageOf(critical, parts)}});
}

// Throws when the reply is not of that kind.
template <class Ack>
Ref<Ack> Read(const std::string& reply) {
    return &*NJson::Decode<Ack>(reply);
}

// Stricter than IfErrorThrowException(): an empty or expired result throws too, and critical ones
// are not looked for.
void RequireSuccess(const std::string& result) {
    if (result != Result::SUCCESS) throw GameError(result);
}

}  // namespace

// A broken message is dropped; should it have mattered, a resend or the heartbeat finds out.
void ApiTrans::OnRecvMessage(const std::string& text) {
    Guard("ApiTrans.OnRecvMessage", [&] {
        // A frame normally comes with the connection; this makes one for a message handed in
        // before the first attempt.
        if (!frame) frame.emplace();
        const std::string reply = frame->Decode(text);
        const auto envelope = NJson::Decode<AckBase>(reply);
        // A critical result goes no further: no achievement is raised and no handler hears. A
        // request in flight stays there until RestartFromLogo() drops it.
        if (!envelope || CheckCriticalResult(envelope->result)) return;

        if (envelope->_achieve) ServerNotices::Inst().Achieved.RaiseGuarded("Achievement", *envelope->_achieve);
        // Queued requests have ids from the counter, far above 0. Heartbeat, login and reconnect
        // go through SendPacket() without one, so their answers arrive here like pushes.
        if (envelope->tid < 1)
            OnPush(envelope->api, reply);
        else
            Dispatch(*envelope, reply);
    });
}

// An api that is not listed is ignored.
void ApiTrans::OnPush(const std::string& api, const std::string& reply) {
    ServerNotices& notices = ServerNotices::Inst();
    if (api == "_heart_beat") {
        HeartBeatResp(reply);
    } else if (api == "_client_login") {
        LoginResp(reply);
    } else if (api == "_client_reconnect") {
        ReconnectResp(reply);
    } else if (api == "_guild_chat_notify") {
        notices.GuildChatted();
    } else if (api == "_guild_mem_notify") {
        notices.GuildMember(Read<GuildMemNotify::Ack>(reply));
    } else if (api == "_raid_info_notify") {
        // The reply is read before either notice goes out, so one of the wrong kind raises
        // neither.
        notices.RaidInfo(Read<RaidBossInfo::Ack>(reply));
        notices.RaidInfoStored();
    } else if (api == "_guild_mission_notify") {
        notices.GuildMissions(Read<GuildMissionList::Ack>(reply));
        notices.GuildMissionsStored();
    }
}

bool ApiTrans::CheckCriticalResult(const std::string& result) {
    // A reload is handled but is no end: LastError stays as it was and the line runs on.
    if (result == Result::RELOAD_CLIENT) {
        ServerNotices::Inst().ReloadWanted.RaiseGuarded("Reload");
        return true;
    }
    const Critical* critical = FindCritical(result);
    if (!critical) return false;

    LastError = result;
    // On the logo screen only LastError is set; the line stays open and no popup is shown.
    if (Core::Panels::Inst().SceneName() == "Logo") return true;

    // The session ends first, so that nothing that goes wrong on the way to the screen lets it go on.
    if (client) client->Close();
    End();

    std::vector<std::string> parts = Text::Split(result, '.');
    // "__block.100.200.7" gives four parts, "__in_maintenance" only one. Filling up with empty
    // parts keeps every BlockPart index in range.
    parts.resize(BLOCK_PARTS);
    // Guarded by itself, so that a failure here still lets the battle pause and the message
    // appear.
    if (critical->screen == UI_PANEL::BLOCK_PANEL) Guard(result, [&] { ForgetPlayer(parts[BLOCK_UID]); });
    PauseBattle();
    Guard(result, [&] {
        EndBusySigns();
        ShowCritical(*critical, parts);
    });
    return true;
}

void ApiTrans::HeartBeatResp(const std::string& reply) {
    const auto ack = Read<HeartBeat::Ack>(reply);
    // The throw leaves waitHeartBeat set, so the line is closed when the next beat falls due
    // unless a good answer comes first.
    if (ack->result != Result::SUCCESS) throw GameError(Text::Format("{0} : {1}", ack->api, ack->result));

    HeardFromServer(ack->serverTime);
    if (ack->inbox > 0) ServerNotices::Inst().UnreadMails(ack->inbox);
    if (ack->guildGiftInboxCheck) Push(Make<InBoxList::Req>(), InBoxGetResp);
    // EventVersion changes only when EventResp() has stored a list. With 4 stored and 5 reported
    // the list is asked for; should that fail, the next heartbeat still sees 4 and asks again.
    if (!Global::Events() || Global::Info().EventVersion != ack->eventVersion) Push(Make<EventGet::Req>(), EventResp);
}

// Unanswered, this and the next are asked for again after a heartbeat.
void ApiTrans::InBoxGetResp(const std::string& result, const std::string& reply, const Ref<ReqBase>&) {
    if (result == Result::EXPIRED) return;
    Guard("InBoxGetResp", [&] {
        // Thrown inside the guard, so a refusal ends here and does not reach the queue.
        RequireSuccess(result);
        ServerNotices::Inst().InBoxListed(Read<InBoxList::Ack>(reply));
        // Comes after the notice, so the button is set when the new list has been handed out.
        // Without a main panel of this type nothing is left to do.
        if (auto* screen = Core::Panels::Inst().As<GiftButtonScreen>(UI_PANEL::MAIN_PANEL)) screen->SetGiftButton();
    });
}

void ApiTrans::EventResp(const std::string& result, const std::string& reply, const Ref<ReqBase>&) {
    if (result == Result::EXPIRED) return;
    Guard("EventResp", [&] {
        RequireSuccess(result);
        const auto ack = Read<EventGet::Ack>(reply);
        Global::Events() = ack->events;
        // The version is that of the list received, not the one the heartbeat named, so a list
        // already out of date is fetched again.
        Global::Info().EventVersion = ack->version;
        // Listeners hear once both list and version are in place, and the announcer starts last.
        Inst().OnEventRecv.RaiseGuarded("OnEventRecv");
        Inst().announcer.Start();
    });
}

}  // namespace App::Net

/*
 * Fetches a person's summary by nick and opens their sheet once it arrives. The three entry points
 * differ only in the view and in the record they pass, a member or an application; Open adds the
 * summary.
 */
#include "screens/guild/members/MemberProfile.h"

#include "net/connection/Ask.h"
#include "net/operations/Rankings.h"
#include "screens/guild/members/GuildUserInfoPanel.h"
#include "ui/panels/Panel.h"

using App::Net::UserSummary;
using enum GuildUserInfoPanel::VIEW_TYPE;

static void Open(const std::string& nick, GuildUserInfoPanel::Opening sheet) {
    const auto request = Make<UserSummary::Req>();
    request->nick = nick;
    const auto show = [sheet](const UserSummary::Ack& ack) {
        // What a lambda captures by value is const inside it, so the summary is put into a copy.
        auto complete = sheet;
        complete.summary = Ref(&ack);
        Global::UI::Panel().ShowPanel(complete);
    };
    Ask<UserSummary>(request, show, {.covered = true, .mayGetLost = true});
}

void ShowMember(const Ref<App::Net::Guild::Join>& member) {
    Open(member->nick, {.view = COMMEND, .member = member});
}

void ShowStranger(const Ref<App::Net::Guild::Join>& member) {
    Open(member->nick, {.view = VIEW, .member = member});
}

void ShowApplicant(const Ref<App::Net::GuildChatList::Item>& request) {
    Open(request->nick, {.view = JOIN, .applicant = request});
}

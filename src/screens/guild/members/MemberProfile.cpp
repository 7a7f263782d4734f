#include "screens/guild/members/MemberProfile.h"

#include "net/connection/Ask.h"
#include "net/operations/Rankings.h"
#include "screens/guild/members/GuildUserInfoPanel.h"
#include "ui/panels/Panel.h"

using App::Net::UserSummary;
using VIEW_TYPE = GuildUserInfoPanel::VIEW_TYPE;

template <class Person>
static void Open(VIEW_TYPE view, const Ref<Person>& person) {
    const auto request = Make<UserSummary::Req>();
    request->nick = person->nick;
    const auto show = [view, person](const UserSummary::Ack& ack) {
        Global::UI::Panel().ShowPanel(App::Enum::UI_PANEL::GUILD_USER_INFO_PANEL, {view, person, Ref(&ack)});
    };
    Ask<UserSummary>(request, show, {.covered = true, .reads = true});
}

void ShowMember(const Ref<App::Net::Guild::Join>& member) {
    Open(VIEW_TYPE::COMMEND, member);
}

void ShowStranger(const Ref<App::Net::Guild::Join>& member) {
    Open(VIEW_TYPE::VIEW, member);
}

void ShowApplicant(const Ref<App::Net::GuildChatList::Item>& request) {
    Open(VIEW_TYPE::JOIN, request);
}

/*
 * Shows one person's sheet in one of three views and carries out what the player decides there.
 * Init takes over the opening's records, and SetData redraws everything from them, branching on
 * nowView because an applicant has no member record. Raising, lowering, removing and letting in
 * all go through EditMember, which continues only if the server reports no error; the vote takes
 * its own way. Questions and replies may outlast the sheet, so their callbacks hold copies,
 * records or a Lease, not the bare panel.
 */
#include "screens/guild/members/GuildUserInfoPanel.h"

#include "core/enums/GUILD_MEM_GRD.h"
#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Touch.h"
#include "model/rules/GuildRights.h"
#include "model/social/Guild.h"
#include "model/social/GuildTreasury.h"
#include "model/user/ErrorPopup.h"
#include "model/user/User.h"
#include "screens/guild/members/MemberSheet.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/GuildEmblem.h"
#include "ui/helpers/RanksAndRegions.h"
#include "ui/helpers/ShowOnly.h"
#include "ui/panels/Panel.h"

DESCRIBE(GuildUserInfoPanel) {
    FIELD(GOCloseBtn, GOGuildCommederGrp, GOGulidJoinGrp, GOApplyBtnCover, GOApplyBtn, guildContents, guildLine);
    FIELD(deeds, ButtonAbleList, ButtonDisAbleList, crowns, SPFlags, LBUserNick, labelPartyLv, labelGuildName);
    FIELD(labelGrade, labelLastAccess, sheet, mPanel);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(GOApplyBtn, ClickJoinApplyBtn);
    CLICK(ButtonAbleList, ClickManage);
}

namespace {

using Global::Data::Guild;
using Global::Data::User;
using enum App::Enum::GUILD_MEM_GRD;

// Changes a member's grade at the server, then goes on.
void EditMember(int grade, const std::string& id, Action then) {
    // On an error the popup is all that happens: `then` is dropped, so no news is shown and the
    // sheet stays open.
    Guild().EditMem(grade, id, [then = std::move(then)](const std::exception* error, const auto&) {
        error ? App::Data::ShowErrorPopup(error->what()) : then();
    });
}

void EndSheet() {
    Global::UI::Panel().End(App::Enum::UI_PANEL::GUILD_USER_INFO_PANEL);
}

void ChangeGrade(const App::Net::Guild::Join& member, int grade) {
    // Grade 2 gives 75 and so the text UI_GUILD_075; the three digits are part of the key.
    constexpr int BEFORE_MASTER = 73;  // the texts follow the grades from there
    EditMember(grade, member.uuid, [grade, nick = member.nick] {
        Touch::Rest();
        const std::string news = Text::Format("UI_GUILD_{0:000}", BEFORE_MASTER + grade);
        Global::UI::Panel().ShowToast(Text::Format(Util::UIText(news), nick));
    });
}

}  // namespace

void GuildUserInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto opening = data.Get<Opening>(0);
    nowView = opening.view;
    memberInfo = opening.member;
    chatItem = opening.applicant;
    summaryInfo = opening.summary;
    if (nowView != VIEW_TYPE::VIEW && !Guild().Self()) return EndPanel();  // thrown out while the sheet was fetched
    SetData();
    mPanel->ResetPosition();
}

void GuildUserInfoPanel::SetData() {
    LBUserNick->SetText(summaryInfo->nick);
    labelPartyLv->SetText(Text::Of(summaryInfo->partyLv));
    const LocalTime seen = Global::CUtils::ToLocalTime(summaryInfo->lastAccess);
    labelLastAccess->SetText(Util::UIText("UI_GUILD_069") + " : " + Util::TimeAgo(Global::Utils().ToLocalTime(), seen));

    const bool isOwnMember = nowView == VIEW_TYPE::COMMEND;
    for (const Ref<Node>& part : {GOGuildCommederGrp, guildContents, guildLine, labelGrade->GetNode()})
        part->SetActive(isOwnMember);
    GOGulidJoinGrp->SetActive(nowView == VIEW_TYPE::JOIN && App::Data::IsOfficer());
    // Only this view may call SetGuildInfo, which reads memberInfo without a test.
    if (isOwnMember) SetGuildInfo();
    if (nowView == VIEW_TYPE::JOIN) SetJoinBtn();
    sheet->Show(*summaryInfo, memberInfo);
}

// The record may have been replaced since the sheet was opened.
void GuildUserInfoPanel::SetGuildInfo() {
    // If the member is no longer found, the record from the opening stays in use, so memberInfo
    // never becomes null here.
    if (const auto member = Guild().FindMember(memberInfo->uuid)) memberInfo = member;
    const App::Net::Guild& guild = *Guild().Data();
    labelGuildName->SetText(guild.name);
    labelGrade->SetText(Util::GetStrGuildGrade(memberInfo->grade));
    Util::ShowOnly(crowns, memberInfo->grade - 1);
    const auto emblem = guild.emblem ? *guild.emblem : App::Net::Guild::Emblem();
    Util::ShowGuildEmblem(emblem, SPFlags.at(0), SPFlags.at(1), SPFlags.at(2));
    SetCommendBtn();
}

// Removing and voting take turns: another member who is master shows the vote, everybody else, the
// player included, shows the removal. On the player's own sheet both grades given to GuildRights
// are the same.
void GuildUserInfoPanel::SetCommendBtn() {
    const auto self = Guild().Self();
    const bool isOther = self && self->uuid != memberInfo->uuid;
    const bool isMaster = memberInfo->grade == static_cast<int>(MASTER);
    deeds.at(REMOVE)->SetActive(!isMaster || !isOther);
    deeds.at(VOTE)->SetActive(isMaster && isOther);

    const GuildRights rights(isOther ? self->grade : memberInfo->grade, memberInfo->grade);
    // The order has to follow Deed, since the index picks the button and its cover.
    const bool may[] = {rights.raise, rights.lower, rights.remove, isOther && isMaster && MayVote()};
    for (size_t deed = 0; deed < std::size(may); ++deed) {
        ButtonAbleList.at(deed)->SetActive(may[deed]);
        ButtonDisAbleList.at(deed)->SetActive(!may[deed]);
    }
}

// A member has one vote for each absence of the master.
bool GuildUserInfoPanel::MayVote() const {
    // Compared in whole days: if the table says 7, an absence of 6 days and 23 hours counts as 6
    // and is not enough. A vote cast after the master's last visit blocks another until the master
    // has been seen again.
    const int64_t away = Global::Utils().Secs() - memberInfo->lastAccess;
    return Guild().LastImpeach < memberInfo->lastAccess &&
           away / LocalTime::secondsPerDay >= Table::ConstInt("Guild_Master_Ban_Time");
}

void GuildUserInfoPanel::SetJoinBtn() {
    const auto& members = Guild().Data()->joins;
    // Compared by nick, as an applicant comes without a member record. Whoever is already in gets
    // the cover instead of the button.
    const bool isIn = std::ranges::any_of(members, [this](const auto& one) { return one->nick == summaryInfo->nick; });
    GOApplyBtn->SetActive(!isIn);
    GOApplyBtnCover->SetActive(isIn);
}

void GuildUserInfoPanel::ClickManage(const Ref<Node>& button) {
    // The button's position is its Deed. One that isn't in the list gives the list's size, which
    // falls to the default.
    switch (std::ranges::find(ButtonAbleList, button) - ButtonAbleList.begin()) {
        // A smaller number is a higher grade: raising turns 3 into 2, lowering turns it into 4.
        case RAISE: return ClickMemGradeEdit(memberInfo->grade - 1);
        case LOWER: return ClickMemGradeEdit(memberInfo->grade + 1);
        case REMOVE: return ClickKickOutBtn();
        case VOTE: return ClickMasterVoteEdit();
        default: return;
    }
}

void GuildUserInfoPanel::ClickMemGradeEdit(int grade) {
    // Raising somebody to master is asked about first; other changes go out at once.
    if (grade != static_cast<int>(MASTER)) return ChangeGrade(*memberInfo, grade);
    Global::UI::Panel().ShowQuestion("UI_ETC_144", [member = memberInfo, grade] { ChangeGrade(*member, grade); });
}

void GuildUserInfoPanel::ClickKickOutBtn() {
    // The uuid and nick are copied, so the answer doesn't depend on the sheet still being there.
    const auto remove = [uuid = memberInfo->uuid, nick = memberInfo->nick] {
        EditMember(static_cast<int>(QUIT), uuid, [nick] {
            Global::UI::Panel().ShowToast(Text::Format(Util::UIText("UI_GUILD_070"), User().Nick(), nick));
            EndSheet();
        });
    };
    Global::UI::Panel().ShowQuestion(Text::Format(Util::UIText("UI_GUILD_138"), memberInfo->nick), remove);
}

void GuildUserInfoPanel::ClickMasterVoteEdit() {
    const int votes = App::Data::VotesForNewMaster(*Guild().Data());
    // The vote is sent even if the sheet has closed under the question; only the redraw needs the
    // panel.
    const auto vote = [self = Lease(this)] {
        Guild().Vote(1, 1);
        if (self) self->SetData();
    };
    Global::UI::Panel().ShowQuestion(Text::Format(Util::UIText("UI_GUILD_126"), votes), vote);
}

// An application is named by its line in the chat.
void GuildUserInfoPanel::ClickJoinApplyBtn() {
    // The line's mid takes the place that a member's uuid has in the other edits.
    EditMember(static_cast<int>(APPROVE), chatItem->mid, EndSheet);
}

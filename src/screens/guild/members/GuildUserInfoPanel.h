#pragma once

#include "net/operations/GuildChat.h"
#include "net/operations/Rankings.h"
#include "net/records/Guild.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/GuildScreens.h"

class Label;
class MemberSheet;
class ScrollView;
class Sprite;

// Somebody's sheet, and what the player may do with them: officers raise, lower and remove members, everybody may vote
// an absent master out, and who asks to join is let in. MemberProfile.h opens it.
class GuildUserInfoPanel : public TSBasePanel, public App::UI::IGuildPanel {
    COMPONENT(GuildUserInfoPanel, TSBasePanel)
    enum class VIEW_TYPE { VIEW, COMMEND, JOIN };
    enum Deed { RAISE, LOWER, REMOVE, VOTE };
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::GUILD_USER_INFO_PANEL;
        VIEW_TYPE view = VIEW_TYPE::VIEW;
        Ref<App::Net::Guild::Join> member;             // for all views but JOIN,
        Ref<App::Net::GuildChatList::Item> applicant;  // and for that one
        Ref<const App::Net::UserSummary::Ack> summary;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void SetData() override;

private:
    void SetGuildInfo();
    void SetCommendBtn();
    bool MayVote() const;
    void SetJoinBtn();

    void ClickManage(const Ref<Node>& button);
    void ClickMemGradeEdit(int grade);
    void ClickKickOutBtn();
    void ClickMasterVoteEdit();
    void ClickJoinApplyBtn();

    Ref<Node> GOCloseBtn, GOGuildCommederGrp, GOGulidJoinGrp, GOApplyBtnCover, GOApplyBtn, guildContents, guildLine;
    std::vector<Ref<Node>> deeds, ButtonAbleList, ButtonDisAbleList;  // by Deed: its place, the button, its cover
    std::vector<Ref<Node>> crowns;                                    // the master's, the officers'
    std::vector<Ref<Sprite>> SPFlags;                                 // cloth, pattern, mark
    Ref<Label> LBUserNick, labelPartyLv, labelGuildName, labelGrade, labelLastAccess;
    Ref<MemberSheet> sheet;
    Ref<ScrollView> mPanel;

    VIEW_TYPE nowView = VIEW_TYPE::VIEW;
    Ref<App::Net::Guild::Join> memberInfo;        // none for an applicant
    Ref<App::Net::GuildChatList::Item> chatItem;  // the application
    Ref<const App::Net::UserSummary::Ack> summaryInfo;
};

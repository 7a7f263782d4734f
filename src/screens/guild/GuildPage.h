#pragma once

#include "engine/scene/Node.h"

class GuildPanel;

// A page of the guild's hub, behind one of its tabs. The two shops are one page.
//
// What the hub can do for a page stands in GuildPanel.h, the account's side in model/social/Guild.h, the season in
// model/rules/GuildUtil.h. A tap on a member opens their profile with ShowMember (members/MemberProfile.h).
class GuildPage : public Component {
    COMPONENT(GuildPage, Component)

    // The page is shown already: its tab was turned to, or the hub has opened on it.
    virtual void Init() = 0;
    // The guild's record was replaced while the page is in front. It keeps its place, its choice and its lists.
    virtual void Refresh() {}
    // Another page takes its place, or the hub has closed, in whatever way.
    virtual void Leave() {}
    // The hub has closed, whichever page was in front.
    virtual void EndPanel() {}
    // The hero chosen on it, for the strips of heroes.
    virtual int NowIdx() const { return 0; }

protected:
    GuildPanel& Hub() const;
};

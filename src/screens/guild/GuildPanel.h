#pragma once

#include "net/operations/Guilds.h"
#include "screens/guild/GuildPage.h"
#include "screens/party/CharacterListItem.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/GuildScreens.h"
#include "ui/tabs/Tabs.h"

class GuildInfoGrp;
class GuildMainGrp;
class GuildShopGrp;
class Label;

// The guild's home, with a page for each tab (GuildPage.h). EnterGuild asks for what it shows.
class GuildPanel : public TSBasePanel, public App::UI::IGuildPanel, public CharacterStripScreen {
    COMPONENT(GuildPanel, TSBasePanel)
    using GuildTab = Tabs::Type;  // TAB_GUILD_MAIN to TAB_GUILD_DONATIONS
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::GUILD_PANEL;
        Ref<const App::Net::GuildInfoGet::Ack> info;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void OpenAniEndEvent() override;

    // For the pages.
    const App::Net::GuildInfoGet::Ack& Info() const { return *guildInfoAck; }
    GuildTab NowGuildTab() const { return pages.Now(); }
    void ClickTab(GuildTab tab);
    void SetAsset();               // the guild's gold has changed
    void RefreshGuildInfoGroup();  // the player has taken a challenge
    void SetDonationNotify();
    void RefreshListIcon();  // faces beside the talk
    void Ring(bool on);      // a golden bell: nothing else is touched or drawn anew meanwhile

    // The player has neither given a weapon today nor looked at that page.
    static bool IsDonationDue();
    // For buttons of the template: 0 turns to the guild, 1 to its members.
    void MoveTab(int index);

    // Closes the guild's popups before another one opens.
    static void EndPopups();

    // From the panel manager, and the side panel.
    void SetData() override;
    void ResetChating() override;
    void RefreshChatList() override;
    void RefreshRaidInfo() override;
    void SetCandyCost() override;
    int NowIdx() const override { return page ? page->NowIdx() : 0; }

private:
    void OnCreate() override;
    void OnDisable() override;

    void OnTab(GuildTab tab);
    Ref<GuildPage> PageOf(GuildTab tab) const;
    void GetGuildGold();
    void OnClickShopPanel();
    void OnClickInfoPanel();

    std::vector<Ref<TabContainer>> tabs;
    Ref<GuildMainGrp> guildMainGrp;
    Ref<GuildInfoGrp> guildInfoGrp;
    Ref<GuildShopGrp> guildShopGrp;
    Ref<Node> guildRankGrp, guildDonationGrp;
    Ref<Node> GOCloseBtn, GODiaplus, GOInfoBtn, GOHider;
    Ref<Label> LBGuildName, LBGuildCoinValue;

    Tabs pages;
    Ref<GuildPage> page;  // in front; none while the hub opens
    Ref<const App::Net::GuildInfoGet::Ack> guildInfoAck;
    bool isGoldenBell = false;
};

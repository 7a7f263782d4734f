#pragma once

// What the panel manager tells the screens of the guild and of the special modes.
namespace App::UI {

// GUILD_CHATING_PANEL
class IGuildChatingPanel {
public:
    virtual ~IGuildChatingPanel() = default;

    virtual bool IsOpen() const { return false; }  // slid open
    virtual void Open() {}                         // slides it open or shut
    virtual void SetClose() {}                     // at once
    virtual void SetData() {}                      // looks anew at the player's guild and what they may do in it
    virtual void PressOpenButton() {}
    // Slides it shut if it is open, and looks anew whether the player has a guild.
    virtual void Shut() {}
    virtual void OnUpdateDisplayFullScreenWindow(bool /*is_show*/) {}
    // Forgets how many lines it showed, draws its rows anew and scrolls back.
    virtual void ResetChating() {}
    virtual void RefreshChatList() {}
    virtual void SetChatNotify(bool /*on*/) {}  // false: the talk has been read
    virtual void SetGuildInOutEvt(int /*grade*/) {}
    virtual void SetDonationNotified() {}  // looks anew whether something waits in the guild
};

// GUILD_PANEL and GUILD_USER_INFO_PANEL
class IGuildPanel {
public:
    virtual ~IGuildPanel() = default;

    virtual void SetData() {}
    virtual void ResetChating() {}
    virtual void RefreshChatList() {}  // also while it is closed
    virtual void RefreshRaidInfo() {}
    virtual void SetCandyCost() {}  // the season's ore
};

// RAID_PANEL
class IRaidPanel {
public:
    virtual ~IRaidPanel() = default;
    virtual void Refresh() {}
    virtual void AskAnew() {}  // the server
};

// MISSION_PANEL
class IMissionPanel {
public:
    virtual ~IMissionPanel() = default;
    virtual void RefreshGuildMissionInfo() {}
};

// PVP_MAIN_PANEL, RAID_MAIN_PANEL, CK_MAIN_PANEL and DUNGEON_MAIN_PANEL
class IFightPanel {
public:
    virtual ~IFightPanel() = default;

    virtual void SetDeadPC(int /*idx*/) {}
    virtual void SetBattleEnterPc(int /*idx*/) {}
};

}  // namespace App::UI

#pragma once

#include "engine/scene/Node.h"
#include "ui/views/GuildChat.h"

class GuildChatItem;
class ScrollView;
class TextInput;
class ZYUIWrapContent;

// The guild's talk, the newest line lowest, and a field to say something. The news of pots, raids and jackpots can be
// left out. It stands in the hub and in the side panel.
class GuildTalk : public Component {
    COMPONENT(GuildTalk, Component)

    // There may be new lines. While none is, the list stays where it was scrolled to.
    void RefreshChatList(int lettersPerLine);
    // As many as fit into the list.
    int LettersPerLine() const;
    // All lines are gone.
    void ResetChating();
    // Draws the rows anew where they stand.
    void RefreshRows();
    bool IsTyping() const;

private:
    void OnEnable() override { SortList(true); }
    using Lines = std::vector<App::UI::GuildChat::Item>;
    Lines ChatListFiltering() const;
    void SortList(bool isAnew);
    void FillRow(GuildChatItem& row, int index);
    void SetFilter();
    void OnClickFilter();
    void SendChatEnter();

    Ref<ScrollView> scroll;
    Ref<ZYUIWrapContent> lines;
    Ref<TextInput> GOGuildChatInput;
    Ref<Node> GOChatFilterGrp, GOCheckOn, GOCheckOff, send, silence;

    Lines pList;          // the rows on show, the newest first
    std::string lastMid;  // of the newest line on show
    bool guildChatFiltering = false;
};

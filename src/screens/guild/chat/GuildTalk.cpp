/*
 * Takes the chat rows from the shared GuildChat view, leaves out filtered news and keeps the
 * result in pList, from which FillRow fills the rows on show. RefreshChatList first has the view
 * set its rows for a line length, then goes through SortList, which redraws only if the newest
 * message has changed or a redraw is demanded.
 */
#include "screens/guild/chat/GuildTalk.h"

#include "core/enums/GUILD_MSG_TYPE.h"
#include "engine/base/Numbers.h"
#include "engine/draw/DrawPanel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextInput.h"
#include "model/rules/BannedWords.h"
#include "model/social/Guild.h"
#include "screens/guild/chat/GuildChatItem.h"
#include "ui/views/Data.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(GuildTalk) {
    FIELD(scroll, lines, GOGuildChatInput, GOChatFilterGrp, GOCheckOn, GOCheckOff, send, silence);
    CLICK(GOChatFilterGrp, OnClickFilter);
    CLICK(send, SendChatEnter);
    METHOD(SendChatEnter);
}

namespace {

constexpr int ROWS = 35;

bool IsFilteredNews(const App::UI::GuildChat::Item& row) {
    using enum App::Enum::GUILD_MSG_TYPE;
    // Requests to join are not among these, so they can still be tapped with the filter on.
    switch (static_cast<App::Enum::GUILD_MSG_TYPE>(row.info->type)) {
        case MIMIC_REWARD:
        case KINGDOM_JACKPOT:
        case RAID_OPEN:
        case RAID_CANCEL:
        case RAID_KILL: return true;
        default: return false;
    }
}

}  // namespace

int GuildTalk::LettersPerLine() const {
    constexpr float USUAL_WIDTH = 418, USUAL_LETTERS = 40;
    // The letters grow with the width: 418 units hold 40, 627 hold 60.
    return ToInt(scroll->Panel()->ClipRegion().Size().x / USUAL_WIDTH * USUAL_LETTERS);
}

void GuildTalk::RefreshChatList(int lettersPerLine) {
    Global::UI::Data().GuildChat().SetData(lettersPerLine);
    // The shared view is brought up to date in any case; a list that is not live catches up in
    // OnEnable.
    if (IsLive()) SortList(false);
}

void GuildTalk::ResetChating() {
    if (IsLive()) SortList(true);
}

void GuildTalk::RefreshRows() {
    lines->UpdateChildren();
}

bool GuildTalk::IsTyping() const {
    return GOGuildChatInput->IsSelected();
}

GuildTalk::Lines GuildTalk::ChatListFiltering() const {
    const auto& all = Global::UI::Data().GuildChat().chatList;
    Lines shown(all.begin(), all.end());
    if (guildChatFiltering) std::erase_if(shown, IsFilteredNews);
    return shown;
}

// The rows on show keep their lines until they are drawn anew: the oldest may be forgotten meanwhile.
void GuildTalk::SortList(bool isAnew) {
    SetFilter();
    Lines next = ChatListFiltering();
    const std::string newest = next.empty() ? "" : next.front().info->mid;
    // News that the filter hides does not change the newest id, so the list stays where it is.
    if (std::exchange(lastMid, newest) == newest && !isAnew) return;
    // The rows must be replaced before Show, since FillRow looks up its index in them.
    pList = std::move(next);
    silence->SetActive(pList.empty());
    lines->Show<GuildChatItem>(Template::Find("UI/Guild/GuildChatItem"), ROWS, static_cast<int>(pList.size()),
                               On(this, &Self::FillRow));
}

void GuildTalk::FillRow(GuildChatItem& row, int index) {
    row.Init(pList.at(index));
}

void GuildTalk::SetFilter() {
    // The tick stands for news being shown, hence the negation.
    GOCheckOn->SetActive(!guildChatFiltering);
    GOCheckOff->SetActive(guildChatFiltering);
}

void GuildTalk::OnClickFilter() {
    guildChatFiltering = !guildChatFiltering;
    // The newest line may be the same with and without the filter, so the redraw has to be forced.
    SortList(true);
}

// The line comes back with the next chat notice.
void GuildTalk::SendChatEnter() {
    const std::string message = Util::CheckProhibitTextChange(GOGuildChatInput->Value());
    // Emptiness is tested on the text after the word check; the field is then left as it is.
    if (message.empty()) return;
    Global::Data::Guild().SendChat(message);
    GOGuildChatInput->SetValue("");
}

/*
 * Turns guild messages into rows of text. SetData picks the messages that came after the newest
 * one in the list and hands each to Add, which has RowsOf make the rows: spoken text goes below
 * its sender's name, other types get their wording from NewsOf, and both are broken by
 * LetterWeights::Wrap. Exceptions on the way, such as argv.at on a missing argument, end in Add,
 * so one bad message does not hold up the next.
 */
#include "ui/views/GuildChat.h"

#include "core/enums/GUILD_MSG_TYPE.h"
#include "core/log/AppLogger.h"
#include "engine/base/Dice.h"
#include "engine/base/Numbers.h"
#include "model/rules/Raids.h"
#include "model/social/Guild.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CGoldenbell.h"
#include "tables/rows/CMonster.h"
#include "tables/texts/UIText.h"

namespace App::UI {
namespace {

using Enum::GUILD_MSG_TYPE;
using Table::Reader;
using Message = Net::GuildChatList::Item;

// Counts rows, not messages, so the cut may fall within the oldest message.
constexpr size_t MOST_ROWS = 700;
constexpr int NEWS_MAY_BE_LONGER = 10;

// A text key with what its text asks for; without a key there is nothing to say.
struct News {
    std::string key;
    std::vector<Text::Value> values;
};

// The grade picks its text by position: 3 takes "UI_GUILD_076". Outside 1 to 4 there is no news.
News NewGrade(const Message& message) {
    constexpr const char* KEYS[] = {"UI_GUILD_074", "UI_GUILD_075", "UI_GUILD_076", "UI_GUILD_077"};
    const int grade = ParseInt(message.argv.at(2));
    if (grade < 1 || grade > std::ssize(KEYS)) return {};
    return {KEYS[grade - 1], {message.argv.at(1)}};
}

// An unknown bell still makes news, with an empty item name. The second argument may be absent,
// but a missing first one throws.
News GoldenBell(const Message& message) {
    const bool isLarge = message.argv.size() >= 2 && ParseInt(message.argv[1]) == 10;
    const auto bell = Reader().Goldenbell.Find(ParseInt(message.argv.at(0)));
    return {isLarge ? "UI_GUILD_180" : "UI_GUILD_081", {message.nick, bell ? bell.ItemName() : ""}};
}

News RareWeapon(const Message& message) {
    const auto weapon = Reader().Arms.Find(ParseInt(message.argv.at(0)));
    if (!weapon || (weapon.Grade() != 5 && weapon.Grade() != 6)) return {};
    return {"UI_GUILD_105",
            {message.nick, weapon.Name() + " x " + message.argv.at(1),
             Util::UIText(Text::Format("UI_ArmGradeName_{0:000}", weapon.Grade()))}};
}

// The name in a row; empty when the tables lack that row.
template <class Rows>
std::string NameIn(const Rows& rows, const std::string& id) {
    const auto row = rows.Find(ParseInt(id));
    return row ? row.Name() : "";
}

News NewsOf(const Message& message) {
    const auto& [nick, argv] = std::tie(message.nick, message.argv);
    switch (static_cast<GUILD_MSG_TYPE>(message.type)) {
        using enum GUILD_MSG_TYPE;
        case JOIN_REQ: return {"UI_GUILD_072", {nick}};
        case JOIN: return {"UI_GUILD_071", {nick}};
        case OUT: return {"UI_GUILD_073", {nick}};
        case QUIT: return {"UI_GUILD_070", {argv.at(0), argv.at(1)}};
        case ENTRUST: return {"UI_GUILD_074", {argv.at(1)}};
        case EDIT_MEM: return NewGrade(message);
        case APPROVE: return {"UI_GUILD_124", {argv.at(1), argv.at(0)}};
        case GOLDEN_BELL: return GoldenBell(message);
        case MIMIC_REWARD: return RareWeapon(message);
        case KINGDOM_JACKPOT: return {"UI_Capsule_JackpotChat", {nick, argv.at(0), NameIn(Reader().Arms, argv.at(1))}};
        case RAID_OPEN: return {"Raid_Chat_Open", {nick, App::Data::RaidTierName(ParseInt(argv.at(0)))}};
        case RAID_CANCEL: return {"Raid_Chat_Cancle", {nick}};
        // The wording is drawn once and then kept in the row, so it does not change while the list
        // is shown.
        case RAID_KILL:
            return {"Raid_Chat_Kill_" + std::to_string(Dice::Looks().Below(1, 4)),
                    {nick, NameIn(Reader().Monster, argv.at(0))}};
        default: return {};
    }
}

}  // namespace

// Sums are in tenths, hence the limit times 10. With weights 21 and 13 and a limit of 39, a first
// line holds 30 narrow letters (390); the 31st makes 403 and breaks it. An empty text gives no
// lines.
std::vector<std::string> LetterWeights::Wrap(const std::string& text, int lineLimit) const {
    const std::u32string letters = Text::ToCodePoints(text);
    std::vector<std::string> lines;
    size_t start = 0, word = 0;
    int sum = 0, beforeWord = 0;
    for (size_t i = 0; i + 1 < letters.size(); ++i) {
        sum += Text::IsOtherLetter(letters[i]) ? wide : narrow;
        if (letters[i] == U' ') {
            word = i + 1;
            beforeWord = sum;
        }
        if (sum <= lineLimit * 10) continue;
        // A blank within this line puts the break behind it; otherwise letter i opens the next
        // line. A blank from an earlier line no longer counts, as start has reached or passed it.
        const bool fitsAWord = word > start;
        const size_t next = fitsAWord ? word : i;
        lines.push_back(Text::FromCodePoints(std::u32string_view(letters).substr(start, next - start)));
        start = next;
        // The letters behind the blank move down with their weight: of 403, with 260 up to the
        // blank, 143 remain.
        sum = fitsAWord ? sum - beforeWord : 0;
    }
    if (!letters.empty()) lines.push_back(Text::FromCodePoints(std::u32string_view(letters).substr(start)));
    return lines;
}

std::vector<std::string> GuildChat::ChatList::ParseString(const std::string& text, int lineLimit) {
    constexpr LetterWeights WEIGHTS{21, 13};
    return WEIGHTS.Wrap(text, lineLimit);
}

GuildChat::ChatList::Rows GuildChat::ChatList::RowsOf(const Message& message) const {
    const auto type = static_cast<GUILD_MSG_TYPE>(message.type);
    if (type == GUILD_MSG_TYPE::POTION_REQ) return Rows(4);

    Rows rows;
    std::vector<std::string> lines;
    if (type == GUILD_MSG_TYPE::TEXT) {
        rows.push_back(message.nick);
        lines = ParseString(Text::Replace(message.msg, "\n", ""), numOfCharInLine);
    } else if (const News news = NewsOf(message); !news.key.empty()) {
        lines =
            ParseString(Text::FormatValues(Util::UIText(news.key), news.values), numOfCharInLine + NEWS_MAY_BE_LONGER);
    }
    rows.insert(rows.end(), lines.begin(), lines.end());
    return rows;
}

// RowsOf finishes before the first push, so a message that throws leaves no partial rows. Row 0 is
// pushed first and ends up behind its later rows.
void GuildChat::ChatList::Add(const Ref<Message>& message) {
    try {
        int rowNum = 0;
        for (auto& row : RowsOf(*message)) push_front({message, rowNum++, std::move(row)});
    } catch (const std::exception& error) {
        AppLogger::Error("ChatList.InitParseSystemMsg.{0}", error.what());
    }
}

void GuildChat::SetData(int lineLimit) {
    const auto& source = Global::Data::Guild().ChatList();
    // For a match, base() is the message after it. If the newest listed message is gone from the
    // source, the search ends at begin() and everything is added.
    auto next = source.begin();
    if (!chatList.empty())
        next = std::find_if(source.rbegin(), source.rend(), [newest = chatList.front().info->mid](const auto& message) {
                   return message->mid == newest;
               }).base();
    // Shapes only the rows added from here on; older ones keep their breaks.
    chatList.SetLineLimitChars(lineLimit);
    for (; next != source.end(); ++next) chatList.Add(*next);
    if (chatList.size() > MOST_ROWS) chatList.resize(MOST_ROWS);
}

}  // namespace App::UI

#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "net/operations/GuildChat.h"

namespace App::UI {

// The guild's talk as rows of text for a narrow panel: what a member says under the name, and news in words.
class GuildChat {
public:
    static constexpr int LETTERS_PER_LINE = 39;

    // One row.
    struct Item {
        Ref<Net::GuildChatList::Item> info;  // the message that it belongs to
        int rowNum = 0;                      // within the message; 0 is the sender of a spoken one
        std::optional<std::string> row;      // none: the screen draws a request for potions itself
    };

    // The newest row first. A screen that leaves some messages out makes a list of its own.
    class ChatList : public std::deque<Item> {
    public:
        // The width of a row in letters as Weight counts them.
        void SetLineLimitChars(int num) { numOfCharInLine = num; }

        // One that cannot be put into words is logged and gets no rows.
        void Add(const Ref<Net::GuildChatList::Item>& message);

        static std::vector<std::string> ParseString(const std::string& text, int lineLimit);

    private:
        using Rows = std::vector<std::optional<std::string>>;
        Rows RowsOf(const Net::GuildChatList::Item& message) const;

        int numOfCharInLine = LETTERS_PER_LINE;
    };

    // Adds what the guild has said since; keeps the 700 newest rows.
    void SetData(int lineLimit);

    ChatList chatList;
};

// How wide letters are drawn, in tenths: those of scripts without capitals, and all others.
struct LetterWeights {
    int wide, narrow;

    // Breaks a text where the letters of a line outweigh the limit: behind its last blank, or within a word that fills
    // it. The last letter always fits.
    std::vector<std::string> Wrap(const std::string& text, int lineLimit) const;
};

}  // namespace App::UI

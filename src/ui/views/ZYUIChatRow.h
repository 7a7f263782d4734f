#pragma once

#include "ui/views/GuildChat.h"

// How much room a message takes, for chat screens that size their rows themselves.
struct ZYUIChatRow {
    using Message = App::Net::GuildChatList::Item;

    void SetData(const Ref<Message>& message, const ZYUIChatRow* prevRow);
    void SetMsg(const std::string& text);
    int CurrentRowWidth() const { return static_cast<int>(rows.size()) * 24 + 36; }

    Ref<Message> item;
    std::vector<std::string> rows;
    int width = 0;
    int totalWdith = 0;  // of this row and all before it
};

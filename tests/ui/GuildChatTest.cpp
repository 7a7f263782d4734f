/*
 * Checks how guild messages become the rows of the chat window. RowsOf feeds one message to a list
 * of its own and writes out the rows it yields, which covers line breaking and the wording of
 * guild news. The last test founds a guild on the practice server, writes messages into its hall
 * and watches the shared chat list that the panel fills itself from.
 */
#include "ui/views/GuildChat.h"

#include <gmock/gmock.h>

#include "core/enums/GUILD_MSG_TYPE.h"
#include "model/social/Guild.h"
#include "practice/society/Guilds.h"
#include "tests/support/UserTest.h"
#include "ui/panels/links/GuildChatLines.h"
#include "ui/views/Data.h"
#include "ui/views/ZYUIChatRow.h"

namespace {

using App::Net::GuildChatList;
using App::UI::GuildChat;
using testing::ElementsAre;
using enum App::Enum::GUILD_MSG_TYPE;

Ref<GuildChatList::Item> Message(App::Enum::GUILD_MSG_TYPE type, std::vector<std::string> argv, std::string msg = {}) {
    const auto message = Make<GuildChatList::Item>();
    message->type = static_cast<int>(type);
    message->nick = "Ann";
    message->argv = std::move(argv);
    message->msg = std::move(msg);
    return message;
}

class GuildChatTest : public UserTest {
protected:
    // Writes each row as its number and its text, with "-" for a row that has no text. The list
    // runs from the bottom up, so the last line of a message comes first and the name, row 0,
    // last.
    std::vector<std::string> RowsOf(const Ref<GuildChatList::Item>& message) {
        GuildChat::ChatList list;
        list.Add(message);
        std::vector<std::string> rows;
        for (const auto& [info, rowNum, row] : list) rows.push_back(std::to_string(rowNum) + " " + row.value_or("-"));
        return rows;
    }
};

TEST_F(GuildChatTest, WhatAMemberSaysIsBrokenByTheWidthOfItsLetters) {
    const std::string letters(35, 'a');
    // The line break is dropped and does not start a row: 35 letters remain, split into 30 and 5.
    EXPECT_THAT(RowsOf(Message(TEXT, {}, "a\n" + letters.substr(1))),
                ElementsAre("2 " + letters.substr(0, 5), "1 " + letters.substr(0, 30), "0 Ann"));
    const auto lengths = [](const std::string& text) {
        // Counts code points, since one Hangul letter takes three bytes in UTF-8.
        std::vector<size_t> result;
        for (const auto& row : GuildChat::ChatList::ParseString(text, 39))
            result.push_back(Text::ToCodePoints(row).size());
        return result;
    };
    std::string hangul;
    for (int i = 0; i < 40; ++i) hangul += "등";
    // The wide Hangul letters fill a row after 18 or 19, where 31 narrow ones still fit.
    EXPECT_THAT(lengths(hangul), ElementsAre(18, 19, 3));
    EXPECT_THAT(lengths(letters.substr(0, 31)), ElementsAre(31));
    EXPECT_THAT(lengths(""), ElementsAre());
    // A row breaks after a blank where it can, and the blank stays at its end.
    EXPECT_THAT(GuildChat::ChatList::ParseString("Who has ore to spare tonight? I am three short of the next.", 39),
                ElementsAre("Who has ore to spare tonight? ", "I am three short of the next."));
    EXPECT_THAT(GuildChat::ChatList::ParseString("내일 아침에 다시 만나요 여러분 모두들 안녕", 39),
                ElementsAre("내일 아침에 다시 만나요 여러분 ", "모두들 안녕"));

    ZYUIChatRow before, row;
    before.totalWdith = 96;
    row.SetData(Message(TEXT, {}, letters + letters), &before);
    // The total carries on from the row before: 96 and its own 108 make 204.
    EXPECT_EQ(std::tuple(row.width, row.totalWdith), std::tuple(108, 204));
}

TEST_F(GuildChatTest, NewsAreSaidInWordsAndABrokenOneOnlyLosesItself) {
    TestTables::UseWorld(
        {{"UIText",
          R"([{"Idx": "UI_GUILD_070", "Text": "{0} sent {1} off"}, {"Idx": "UI_GUILD_076", "Text": "{0} rose"},
        {"Idx": "UI_GUILD_081", "Text": "{0} rang {1}"}, {"Idx": "UI_GUILD_180", "Text": "{0} rang loud"},
        {"Idx": "UI_GUILD_105", "Text": "{0}: {1}, {2}"}, {"Idx": "UI_ArmGradeName_005", "Text": "Rare"}])"},
         {"Arms", R"([{"ID": 1, "Name": "Saw", "Grade": 5}, {"ID": 2, "Name": "Pin", "Grade": 4}])"}});
    EXPECT_THAT(RowsOf(Message(QUIT, {"Bo", "Cy"})), ElementsAre("0 Bo sent Cy off"));
    EXPECT_THAT(RowsOf(Message(EDIT_MEM, {"Bo", "Cy", "3"})), ElementsAre("0 Cy rose"));
    // There is no wording for the value 9, so the message gives no row, and that is not an error.
    EXPECT_THAT(RowsOf(Message(EDIT_MEM, {"Bo", "Cy", "9"})), ElementsAre());
    // With one argument the second placeholder stays empty; the further argument in the next line
    // selects UI_GUILD_180 instead.
    EXPECT_THAT(RowsOf(Message(GOLDEN_BELL, {"77"})), ElementsAre("0 Ann rang "));
    EXPECT_THAT(RowsOf(Message(GOLDEN_BELL, {"77", "10"})), ElementsAre("0 Ann rang loud"));
    // Saw has grade 5 and is announced, while Pin with grade 4 is passed over silently.
    EXPECT_THAT(RowsOf(Message(MIMIC_REWARD, {"1", "2"})), ElementsAre("0 Ann: Saw x 2, Rare"));
    EXPECT_THAT(RowsOf(Message(MIMIC_REWARD, {"2", "2"})), ElementsAre());
    // The request takes up four rows without text, leaving the drawing to something else.
    EXPECT_THAT(RowsOf(Message(POTION_REQ, {})), ElementsAre("3 -", "2 -", "1 -", "0 -"));
    EXPECT_THAT(RowsOf(Message(SHOP_BUY, {})), ElementsAre());
    EXPECT_TRUE(errors.empty());
    // Too few arguments, one that is no number, and none at all: each drops its own message and
    // logs one error.
    for (const auto& broken : {Message(EDIT_MEM, {"Bo"}), Message(MIMIC_REWARD, {"x", "2"}), Message(QUIT, {})})
        EXPECT_THAT(RowsOf(broken), ElementsAre());
    EXPECT_THAT(TakeErrors(), testing::SizeIs(3));
}

TEST_F(GuildChatTest, OnlyWhatIsNewIsAddedAndTheNewestRowsStay) {
    // The balance has to be there before the founding request, and the guild before the first
    // message is written to its hall.
    Prepare([](Practice::Player& player) { player.SetBalance(App::Enum::ASSET::DIAMOND, 400); });
    const auto founding = Make<App::Net::GuildOpen::Req>();
    founding->name = "Lamplighters";
    founding->joinType = 1;
    auto& guild = Global::Data::Guild();
    guild.OpenReq(founding, nullptr);
    // Gives requests and answers several rounds to pass between client and server.
    const auto rest = [] {
        for (int round = 0; round < 3; ++round, Settle()) Loop::Step();
    };
    rest();
    const auto say = [&](int count, const std::string& text) {
        server.Edit([&](Practice::Player& player) {
            const Practice::Membership member(player);
            for (int i = 0; i < count; ++i) member.hall.Write(player, member.self, TEXT, {}, text);
        });
        rest();
    };
    say(200, std::string(100, 'a'));
    GuildChat& chat = Global::UI::Data().GuildChat();
    // A message of 100 letters takes four rows and one for the name, so 200 of them would make
    // 1000; the list is cut to 700.
    EXPECT_EQ(chat.chatList.size(), 700u);
    say(1, "new");
    // The second call gets the same messages again and must not add them twice.
    chat.SetData(39);
    chat.SetData(39);
    EXPECT_EQ(chat.chatList.size(), 700u);
    EXPECT_EQ(chat.chatList[0].row, "new");
    // Rows 0 and 1 of the list are the new message and its name, so the next is the last line of
    // the one before, numbered 4.
    EXPECT_EQ(chat.chatList[2].rowNum, 4);

    EXPECT_TRUE(App::UI::GuildChatLines::Inst().Clear());
    // Clear reports whether there was anything to remove, so the second call gives false. Emptying
    // and refilling the panel leaves the shared list as it was.
    EXPECT_FALSE(App::UI::GuildChatLines::Inst().Clear());
    App::UI::GuildChatLines::Inst().Fill(39);
    EXPECT_EQ(chat.chatList.size(), 700u);
}

}  // namespace

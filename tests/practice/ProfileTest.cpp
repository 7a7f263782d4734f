/*
 * Checks what belongs to a player rather than to a fight: nickname, seal, achievements, missions,
 * coupons, mail, linked sign-ins and withdrawal. Most state is put in place through Arrange or
 * Edit, and requests then show what the server makes of it. Many checks are lists of requests
 * whose order counts, since a success changes the answer to the same request when it comes again.
 * Where a second player or account is needed, it is made beside the first on the same server.
 */
#include <gmock/gmock.h>

#include "net/operations/Mail.h"
#include "net/operations/Progress.h"
#include "practice/account/Coupons.h"
#include "practice/account/Mailbox.h"
#include "practice/lines/Fellow.h"
#include "practice/society/Guilds.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;
using testing::ElementsAre;

class ProfileTest : public ServerTest {};

TEST_F(ProfileTest, TheFirstNicknameIsFreeAndEachIsOnesOwn) {
    // The refusals come first and cost nothing: the first change that succeeds is still the free
    // one. The same name again is then reported as the same, not as taken by somebody.
    Check({
        {Result<NickUpdate>(R"({"nick": "a"})"), INVALID},
        {Result<NickUpdate>(R"({"nick": "a b"})"), INVALID},
        {Result<NickUpdate>(R"({"nick": "aBullShitB"})"), "__nick_banned"},
        {Result<NickUpdate>(R"({"nick": "emberlyn"})"), "__nick_already_existed"},
        {Result<NickUpdate>(R"({"nick": "lantern77"})"), "__nick_already_existed"},
        {Result<NickUpdate>(R"({"nick": "별빛"})"), "success"},
        {Result<NickUpdate>(R"({"nick": "별빛"})"), "__nick_same"},
    });
    // The second change is paid and leaves nothing, so a third fails on the price.
    EXPECT_EQ(Ask<NickUpdate>(R"({"nick": "Wick"})")->remain.at(0)->value, "0");
    EXPECT_EQ(Result<NickUpdate>(R"({"nick": "Tallow"})"), NOT_ENOUGH);
    EXPECT_EQ(FetchAccount()->nick, "Wick");
    // Taken at once, though its owner may not come back for days.
    Fellow friends(server);
    // The diamonds go to the second player, who has just come in. The first stays without any,
    // which the last check of this test relies on.
    server.Edit([](Player& player) { player.Give(ASSET::DIAMOND, 500); });
    EXPECT_EQ(friends.Ask<NickUpdate>(R"({"nick": "Twin"})")->result, "success");
    // Names are compared without regard to capitals, so "twin" collides with "Twin". For "WICK"
    // the only owner is the player, so the request gets past that check and stops at the price.
    EXPECT_EQ(Result<NickUpdate>(R"({"nick": "twin"})"), "__nick_already_existed");
    EXPECT_EQ(Result<NickUpdate>(R"({"nick": "WICK"})"), NOT_ENOUGH) << "one's own name may change its capitals";
}

TEST_F(ProfileTest, ASealOpensWithItsMissionOrAchievement) {
    EXPECT_EQ(Result<MySealUpdate>(R"({"sealIndex": 3})"), NOT_OWNED);
    Arrange([](Player& player) {
        // Both the count and the level are set by hand. A level of 1 is what an achievement has
        // after its first step was paid, as the next test shows.
        player.Achieve(ACHIEVE_TYPE::CHAR_LEVEL_UP, 1, 1002);
        player.account->achieves.Add(502, Make<Achievement>());
        player.account->achieves[502]->level = 1;
    });
    EXPECT_EQ(Ask<MySealUpdate>(R"({"sealIndex": 3})")->currentSeal, 3);
    EXPECT_EQ(FetchAccount()->currentSeal, 3);
}

TEST_F(ProfileTest, AnAchievementPaysStepByStep) {
    const std::string kills = R"({"idx": 101})";  // 50 and 500 small monsters
    EXPECT_EQ(Result<AchieveReward>(kills), "__achieve_value");
    Arrange([](Player& player) { player.Achieve(ACHIEVE_TYPE::KILL_MON, 50, 1); });
    // Fifty kills reach the first step and pay it. The second asks for 500, so the same request
    // fails at once with the same count.
    EXPECT_EQ(Ask<AchieveReward>(kills)->achieve->level, 1);
    EXPECT_EQ(Result<AchieveReward>(kills), "__achieve_value");
    // Level 10 lies beyond the two steps there are, so the answer changes from a value not reached
    // to nothing more to reach.
    Arrange([](Player& player) { player.account->achieves[101]->level = 10; });
    EXPECT_EQ(Result<AchieveReward>(kills), "__achieve_max");
    // One step was paid in all; the refused requests have added nothing.
    EXPECT_EQ(FetchAccount()->_assets.At("4"), "20");
}

TEST_F(ProfileTest, AMissionPaysOnceAndInItsOrder) {
    EXPECT_EQ(Result<TutorialSet>(R"({"idx": 1})"), "__achieve_value");
    // Everything the missions look at is set at once, so that the differences in the answers below
    // come from their order.
    Arrange([](Player& player) {
        player.account->maxLv = 100;
        player.account->maps.push_back(Make<Account::Map>());
        player.account->maps[0]->mapID = 2;  // which the missions call 3
        player.account->maps[0]->maxLv = 21;
    });
    // Mission 2 is refused and later paid with nothing changed but that 1 was taken in between. 51
    // is paid straight after 2, so it doesn't wait for the numbers between them, while 53 is still
    // refused.
    Check({
        {Result<TutorialSet>(R"({"idx": 2})"), "__achieve_value"},
        {Result<TutorialSet>(R"({"idx": 1})"), "success"},
        {Result<TutorialSet>(R"({"idx": 1})"), "__not_existed_reward"},
        {Result<TutorialSet>(R"({"idx": 2})"), "success"},
        {Result<TutorialSet>(R"({"idx": 53})"), "__achieve_value"},
        {Result<TutorialSet>(R"({"idx": 51})"), "success"},
    });
    account = FetchAccount();
    EXPECT_THAT(account->tutorial, ElementsAre(1, 2, 51));
    // The three missions that were paid have left one box each, and the refused repetition of the
    // first has left no second.
    EXPECT_EQ(std::tuple(account->boxInven[101], account->boxInven[501], account->boxInven[102]), std::tuple(1, 1, 1));
}

TEST_F(ProfileTest, ACodeIsWorthAMailOnceForEachPlayer) {
    server.Edit([](Player& player) {
        // "late" ended a second ago, and "gone" has a single use that player 77 has taken. The
        // codes "lantern" and "Moth" used below are not added here and must come with the server.
        auto& coupons = player.world.Page<Coupons>().coupons;
        coupons.push_back({.code = "late", .until = Now() - 1});
        coupons.push_back({.code = "gone", .uses = 1, .takers = {77}});
    });
    // An ordinary code isn't found when it is sent as a quiz. Spaces around a code and its
    // capitals don't matter, so "LANTERN" counts as the " lantern " already used.
    Check({
        {Result<CouponUse>(R"({"code": "nothing", "isQuiz": false})"), "__no_coupon"},
        {Result<CouponUse>(R"({"code": "lantern", "isQuiz": true})"), "__no_coupon"},
        {Result<CouponUse>(R"({"code": "late", "isQuiz": false})"), "__coupon_expired"},
        {Result<CouponUse>(R"({"code": "gone", "isQuiz": false})"), "__coupon_used"},
        {Result<CouponUse>(R"({"code": " lantern ", "isQuiz": false})"), "success"},
        {Result<CouponUse>(R"({"code": "LANTERN", "isQuiz": false})"), "__coupon_joined"},
        {Result<CouponUse>(R"({"code": "Moth", "isQuiz": true})"), "success"},
    });
    const auto mails = Ask<InBoxList>()->iList;
    ASSERT_EQ(mails.size(), 2u);
    // The last code to succeed was "Moth", so its mail stands in front. Taking it twice pays once,
    // which the 10 in the account confirms at the end.
    EXPECT_EQ(mails[0]->items.at(0)->count, 10) << "the newest first";
    EXPECT_EQ(Result<InBoxAccept>(Text::Format(R"({{"gid": {0}, "bEntire": 0}})", mails[0]->gid)), "success");
    EXPECT_EQ(Result<InBoxAccept>(Text::Format(R"({{"gid": {0}, "bEntire": 0}})", mails[0]->gid)),
              "__not_existed_reward");
    EXPECT_EQ(FetchAccount()->_assets.At("40"), "10");
}

TEST_F(ProfileTest, AMailboxForgetsWhatWasTaken) {
    server.Edit([](Player& player) {
        Mailbox& mailbox = player.notes.Page<Mailbox>();
        for (size_t i = 0; i < Mailbox::KEPT; ++i) mailbox.Deliver(Make<InBox>());
        // The fourth mail is marked as taken in a box that is exactly full. Of the two that
        // follow, the first pushes it out, and the second finds nothing taken to remove.
        mailbox.mails[3]->state = Mailbox::TAKEN;
        for (int i = 0; i < 2; ++i) mailbox.Deliver(Make<InBox>());
        // Mails not yet taken are kept even beyond the limit: KEPT plus two, less the one that was
        // taken.
        EXPECT_EQ(mailbox.mails.size(), Mailbox::KEPT + 1);
        // The ids count from 1, so place 3 held mail 4. Once that is removed, mail 5 moves up into
        // its place.
        EXPECT_EQ(mailbox.mails[3]->gid, 5);
    });
}

TEST_F(ProfileTest, ASignInIsLinkedToOneAccount) {
    // This second account gets uid 2, as the lookup below shows, and its sign-in is already linked
    // before the player asks for it.
    server.accounts->Create().links = {{3, "theirs"}};
    EXPECT_EQ(Result<PlatformAuthLink>(R"({"authType": 1, "userId": "own"})"), "success");
    const auto look = [](int type, const char* key) {
        return Ask<PlatformAuthGet>(
            Text::Format(R"({{"authType": {0}, "platformKey": "{1}", "isOption": true}})", type, key));
    };
    // A key that nobody has linked is no error: the answer names uid 0.
    EXPECT_EQ(look(4, "free")->uid, 0);
    const auto theirs = look(3, "theirs");
    EXPECT_EQ(std::tuple(theirs->uid, theirs->authType), std::tuple(2, 3));
    ASSERT_EQ(theirs->authTypeList->size(), 1u) << "those of the account that asks";
    EXPECT_EQ(theirs->authTypeList->at(0).platformKey, "own");
    EXPECT_EQ(Result<PlatformAuthLink>(R"({"authType": 3, "userId": "theirs"})"), "__already_linked");
}

TEST_F(ProfileTest, AWithdrawnAccountIsGoneAndItsGuildHasAMasterAgain) {
    Arrange([](Player& player) {
        player.Give(ASSET::KARMA, 7);
        GuildHall& hall = Guilds::In(player).ById(1);
        // The hall's first member is made an officer and the player its master, so that the
        // withdrawal leaves the guild without a master and with somebody to follow.
        hall.members[0].grade = GUILD_MEM_GRD::ADMIN;
        hall.Admit(player.Id(), GUILD_MEM_GRD::MASTER);
    });
    EXPECT_EQ(Ask<PidGet>(R"({"uid": 1})")->result, "success");
    // There is no second account yet. The same number is given out further down, after the
    // withdrawal.
    EXPECT_EQ(Ask<PidGet>(R"({"uid": 2})")->result, INVALID);
    EXPECT_EQ(Ask<PlatformAuthLink>(R"({"authType": 6, "userId": "77"})")->result, "success");
    EXPECT_EQ(Ask<Withdraw>()->result, "success");

    // The client starts afresh and connects again, so that the answers below don't rest on the
    // login of the account that is gone.
    RestartClient();
    Connect();
    EXPECT_EQ(Ask<AccountGet>()->result, "__not_existed_account");
    EXPECT_EQ(Ask<PlatformAuthGet>(R"({"authType": 6, "platformKey": "77"})")->authType, 90);
    // The same device gets a new account with the next number; 1 is not given out again.
    EXPECT_EQ(Ask<DeviceLogin>()->uid, 2);
    server.Edit([](Player& player) {
        const GuildHall& hall = Guilds::In(player).ById(1);
        EXPECT_EQ(hall.members[0].grade, GUILD_MEM_GRD::MASTER);
        // The last two messages tell the order of events: the mastership is handed on first, and
        // then the player leaves.
        const auto news = hall.chat.end() - 2;
        EXPECT_EQ(news[0]->type, static_cast<int>(GUILD_MSG_TYPE::ENTRUST));
        EXPECT_EQ(news[1]->type, static_cast<int>(GUILD_MSG_TYPE::OUT));
        EXPECT_FALSE(Guilds::In(player).Of(1));
    });
}

}  // namespace

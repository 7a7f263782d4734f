/*
 * Exercises gifts of weapons to the guild, from the choice of an amount to its effect on the
 * stock, the day's points and the guild's gold. Own() sets the copies held and the points already
 * given, OpenGift() brings up the form, and the tests press its buttons. Own() relies on a guild
 * being there, so Found() comes first.
 */
#include "engine/draw/Sprite.h"
#include "engine/widgets/Listener.h"
#include "screens/guild/gifts/DonationDetailGrp.h"
#include "screens/guild/gifts/DonationGrp.h"
#include "tests/screens/guild/GuildScreens.h"

namespace {

using App::Enum::ASSET;
using App::Enum::REWARD_TYPE;
using Global::Data::User;

constexpr int SWORD = 1001, RARE = 1002, EPIC = 1003;  // worth 1, 3 and 10 points

class Gifts : public GuildScreens {
protected:
    // So many points were given today, and so many copies are left.
    void Own(int weapon, int copies, int given) {
        Arrange([=](Player& player) {
            player.Grant(REWARD_TYPE::ARMS, 1, weapon);
            // The grant puts the weapon into the inventory and the count is then overwritten, so 0
            // copies of a known weapon is possible too.
            player.Weapon(weapon)->_c = copies;
            player.account->guild->donation->count = given;
            // Dated now, so that the points count as today's.
            player.account->guild->donation->date = Practice::Now();
        });
        User().Init(account);
        guild.SetVisible(true);
        Rest();
    }
    void OpenGift(int weapon) {
        // Goes by way of the main tab, so that the donations tab is entered anew even if it was
        // open.
        Click("GOTabGuildMain");
        Click("GOTabGuildDonations");
        NodePath("guildDonationGrp").Shown().at(0)->Get<DonationGrp>()->OnClickWeaponListItem(weapon);
        Rest();
    }
};

TEST_F(Gifts, NobodyGivesMoreThanTheyHaveOrThanTheDayTakes) {
    Found("Wicks");
    struct Case {
        int weapon, copies, given;
        const char* most;
    };
    // The day takes 100 points, so after 94 there is room for 6: six at 1 point, two at 3, none at
    // 10. With 4 copies the stock is the limit.
    for (const Case& each : {Case{SWORD, 20, 94, "6"}, Case{SWORD, 4, 94, "4"}, Case{RARE, 20, 94, "2"},
                             Case{EPIC, 20, 94, "0"}, Case{EPIC, 20, 100, "0"}, Case{SWORD, 0, 0, "0"}}) {
        SCOPED_TRACE(Text::Format("{0} copies of {1}, {2} points", each.copies, each.weapon, each.given));
        Own(each.weapon, each.copies, each.given);
        OpenGift(each.weapon);
        EXPECT_EQ(Read("LBNumMax"), each.most);
        EXPECT_EQ(Shows("GOCoverDesable"), each.most == std::string("0"));
        panels.End(GUILD_DONATION_PANEL);
        Rest();
    }
}

// A second finger still holds plus when the gift is sent: only what was agreed to is given.
TEST_F(Gifts, AHeldButtonRunsFasterAndEndsWithTheGift) {
    Found("Wicks");
    Own(SWORD, 50, 0);
    OpenGift(SWORD);
    EXPECT_EQ(Read("LBDonationNum"), "Given today 0/100 points");
    const auto amount = [] { return Read("form/LBGuildCoinValue"); };
    const auto press = [](const char* button, bool on) {
        const Ref<Node> node = NodePath(button).Shown().at(0);
        Listener::Of(node)->onPress(node, on);
    };
    press("buttonMinus", true);
    ASSERT_TRUE(StepUntil([&] { return amount() == "0"; }));
    press("buttonMinus", false);
    press("buttonPlus", true);
    std::string seen;
    // Only changes are noted. The steps grow from 1 to 2 and 3 while the button is held, and the
    // leading space keeps 11 from passing for 1.
    for (const double end = Time::Real() + 1.3; Time::Real() < end; Loop::Step())
        if (!seen.ends_with(" " + amount())) seen += " " + amount();
    EXPECT_EQ(seen, " 0 1 2 3 4 6 9");

    // The slow reply leaves time to press plus while the request is under way. The amount agreed
    // to was 9, so 50 - 9 = 41 copies must remain here and at the server.
    server.mischief.Plan("_guild_arm_donation", Trick::Delay(2));
    NodePath("buttonDonation").Shown().at(0)->Send("OnClick");
    Loop::Run(0.6);
    NodePath("buttonPlus").Shown().at(0)->Send("OnClick");
    NodePath("buttonYes").Shown().at(0)->Send("OnClick");
    press("buttonPlus", true);
    Loop::Run(1);
    Settle();
    Rest();
    EXPECT_EQ(User().WeaponInven()[SWORD]->Count(), 41);
    EXPECT_EQ(FetchAccount()->weaponInven[SWORD]->Count(), 41);
    EXPECT_EQ(User().GetTodayArmsDonationCount(), 9);
    EXPECT_EQ(guild.GuildGold()->Value(), 9);
    EXPECT_EQ(User().Assets()[ASSET::STONE]->Value(), 45);
    EXPECT_FALSE(panels.IsOpen(GUILD_DONATION_PANEL));
    OpenGift(SWORD);
    // The day would still take 91 points, so the 41 copies are the limit.
    EXPECT_EQ(Read("LBNumMax"), "41");
    EXPECT_EQ(amount(), "41");
}

// The guild's gold grows before the eyes of the others, and a gift that they choose themselves stays on the day's bar.
TEST_F(Gifts, AnotherMembersGiftReachesTheOpenHub) {
    Found("Wicks");
    Own(EPIC, 4, 0);
    Fellow bo(server, "Bo");
    server.Edit([&](Player& player) {
        Practice::Guilds::In(player).ById(guild.Data()->gid).Admit(player.Id(), NORMAL);
        player.Grant(REWARD_TYPE::ARMS, 3, EPIC);
    });
    OpenGift(EPIC);
    const auto gift = Make<GuildArmDonation::Req>();
    gift->armIdx = EPIC;
    gift->count = 3;
    EXPECT_EQ(bo.Ask<GuildArmDonation>(gift)->donation, 30);
    Rest();
    EXPECT_EQ(Read("GuildPanel/LBGuildCoinValue"), "30");
    // The player's 4 copies at 10 points are chosen, 40 of the day's 100; Bo's 30 do not move this
    // bar.
    EXPECT_FLOAT_EQ(NodePath("GOBar02").Shown().at(0)->Get<Sprite>()->Fill(), 0.4f);
}

TEST_F(Gifts, ThePageCanChooseAGiftWithoutAPopup) {
    Found("Wicks");
    Own(EPIC, 3, 0);
    Click("GOTabGuildDonations");
    const auto page = NodePath("guildDonationGrp").Shown().at(0)->Get<DonationGrp>();
    page->GetNode()->GetBelow<DonationDetailGrp>()->Init(page, EPIC);
    EXPECT_EQ(Read("donationDetailGrp/LBDonationNum"), "3");
    Click("donationDetailGrp/buttonDonation");
    Click("buttonYes");
    EXPECT_FALSE(Shows("donationDetailGrp"));
    EXPECT_EQ(User().GetTodayArmsDonationCount(), 30);
}

}  // namespace

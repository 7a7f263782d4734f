/*
 * Follows a guild season through its phases, from collecting ore over ringing bells to opening the
 * pot, and checks what the hub, the bell shop and the master's shop show on the way. Server edits
 * set up ore, gold and ranks, PassPhase moves the season on, and the screens are then read like a
 * player would see them. Several tests let client and server disagree on purpose, to show which of
 * the two a screen relies on. Where a second member takes part, they send requests of their own to
 * the same server.
 */
#include "model/rules/GuildUtil.h"
#include "practice/account/Calendar.h"
#include "screens/guild/GuildEntry.h"
#include "tables/Tables.h"
#include "tables/rows/CCandy_Sum_Reward.h"
#include "tests/screens/guild/GuildScreens.h"

namespace {

using App::Enum::ASSET;
using App::Enum::GUILD_SEASON_STATE;
using Global::Data::User;

class GuildSeasonScreens : public GuildScreens {
protected:
    static std::string Diamonds() { return User().Assets()[ASSET::DIAMOND]->Value().ToNet(); }

    // The member's ore of this season.
    void Bring(ASSET ore, int count) {
        // This changes the server alone; the client learns of the ore at the next phase or when
        // the guild is loaded again.
        server.Edit([&](Player& player) {
            Practice::Membership(player).self.AddCandy(guild.Season->idx, static_cast<int>(ore), count);
        });
    }
    // The player's guild is on the day of the bells, with that gold.
    void Simmer(int gold) {
        Found("Wicks");
        server.Edit([&](Player& player) { Practice::Membership(player).hall.golds = gold; });
        PassPhase();
        Click("objGoldenBell");
    }
};

// Each phase ends while the hub is open, from collecting to the next season.
TEST_F(GuildSeasonScreens, AnOpenHubLivesThroughAWholeSeason) {
    Found("Wicks");
    // Kept as a number, because guild.Season moves on during the test and the end is compared with
    // season + 1.
    const int season = guild.Season->idx;
    EXPECT_TRUE(Shows("Hungry"));
    Bring(ASSET::GUILD_CANDY1, 88);
    Bring(ASSET::GUILD_CANDY3, 140);
    PassPhase();
    EXPECT_TRUE(Shows("Simmering"));
    EXPECT_TRUE(Shows("objGoldenBell/dot"));
    EXPECT_EQ(Read("lbGoldBellCnt"), "5/5");
    Click("objGoldenBell");
    Click("GoldenBellItem[1]/buttonBuy");
    Click("GOBuyDiaBtnGrp");
    Loop::Run(3);
    EXPECT_EQ(Read("GoldenBellItem[1]/labelAccountName"), "Ann");
    // The bell costs 100, as the cases of WhoMayRingABellAndWhoPays show, so founding the guild
    // took 300: 1000 - 300 - 100 = 600.
    EXPECT_EQ(Diamonds(), "600") << "1000 less the guild and the bell";
    Click("GOTabGuildMain");
    EXPECT_EQ(Read("lbGoldBellCnt"), "4/5");
    PassPhase();
    EXPECT_TRUE(Shows("Done"));
    const size_t known = User().WeaponInven().Size();
    Click("potOpen");
    EXPECT_TRUE(panels.IsOpen(BOX_OPEN_PANEL));
    panels.GetActiveBasePanel(BOX_OPEN_PANEL)->EndPanel();
    Rest();
    EXPECT_GT(User().WeaponInven().Size(), known);
    // The 140 of GUILD_CANDY3 and 5 from the bell make 145; the 88 of GUILD_CANDY1 are not part of
    // the record.
    EXPECT_EQ(User().BestCandyRecord(), 145) << "with the bell's";
    EXPECT_EQ(Read("Next/lbCoolTimeLeft"), "Next season in 11h 59m");
    // Server and client keep separate clocks, so both have to be moved, and the label needs a
    // moment to be written anew.
    server.MoveClock(3600);
    Global::Utils().SetServerTime(server.Now());
    Loop::Run(1);
    EXPECT_EQ(Read("Next/lbCoolTimeLeft"), "Next season in 10h 59m");

    // The next season's goal costs 50 diamonds; the refused first try leaves the mark, but no choice.
    server.Edit([](Player& player) { player.SetBalance(ASSET::DIAMOND, BigInteger("3000000050")); });
    // The client believes it has just the 50 for the fee, while the server holds 3000000050. The
    // 3000000000 read after paying can therefore come only from the server's answer, not from the
    // client's own subtraction, and it is also too large for a signed 32-bit number.
    User().Assets()[ASSET::DIAMOND]->SetCost("50");
    Click("potChallegneStart");
    EXPECT_EQ(Read("labelMyRecord"), "225");
    server.mischief.Plan("_ore_challenge_set", Trick::Refuse("__busy"));
    Click("GuildOreChallengeListItem[2]");
    Click("buttonSetChallenge/buttonChallenge");
    panels.End(POPUP_PANEL);
    Rest();
    EXPECT_TRUE(Shows("GuildOreChallengeListItem[2]/Chosen"));
    // The mark on the second goal is still showing, but the button must send nothing until that
    // goal is clicked again. Clearing the journal first keeps the refused request out of the
    // check.
    server.journal.Clear();
    Click("buttonSetChallenge/buttonChallenge");
    EXPECT_TRUE(server.journal.Arrived("_ore_challenge_set").empty());
    Click("GuildOreChallengeListItem[2]");
    Click("buttonSetChallenge/buttonChallenge");
    EXPECT_FALSE(panels.IsOpen(GUILD_ORE_CHALLENGE_PANEL));
    EXPECT_EQ(Diamonds(), "3000000000");
    EXPECT_EQ(Read("potChallengeOn"), "Challenge: 320 ore");

    PassPhase();
    EXPECT_TRUE(Shows("Hungry"));
    EXPECT_EQ(guild.Season->idx, season + 1);
    EXPECT_FALSE(guild.IsMimicReward);

    // The goal is reached: diamonds for it, and more than the fee.
    Bring(ASSET::GUILD_CANDY3, 320);
    PassPhase();
    PassPhase();
    Click("GOGuildRewardInfoBtn");
    EXPECT_EQ(Read("labelOreChallengeInfo"), "320 ore, challenge won!");
    panels.End(GUILD_REWARD_INFO_PANEL);
    Rest();
    Click("potOpen");
    EXPECT_EQ(Diamonds(), "3000000075");
    Loop::Run(5);
    EXPECT_EQ(Read("OpenBoxGoodsItem[1]/labelCount"), "x75");
}

TEST_F(GuildSeasonScreens, TheHighestStepThatTheGuildHasReachedIsTicked) {
    Found("Wicks");
    // The sum is taken from the table, so the guild stands exactly on the second step's threshold,
    // which already counts as reached. The first step is passed too but loses its tick to the
    // higher one.
    Bring(ASSET::GUILD_CANDY1, Table::Reader().Candy_Sum_Reward[2].CandySum());
    guild.SetVisible(true);
    Rest();
    Click("GOGuildRewardInfoBtn");
    EXPECT_TRUE(Shows("Step2/Check"));
    EXPECT_FALSE(Shows("Step1/Check") || Shows("Step3/Check"));
}

TEST_F(GuildSeasonScreens, AGoalLiesAheadOfTheSeasonsOwnOre) {
    Found("Wicks");
    // Written into the client's own copy, so the panel has to reckon with the 66 without a word
    // from the server. The first goal it offers is then 140.
    guild.Self()->candy.Add(static_cast<int64_t>(ASSET::GUILD_CANDY3), 66);
    panels.ShowPanel(GUILD_ORE_CHALLENGE_PANEL);
    Rest();
    EXPECT_EQ(Read("GuildOreChallengeListItem[1]/Goal"), "140");
}

// The client still knows of ore that is no longer there.
TEST_F(GuildSeasonScreens, AnEmptyPotSaysSo) {
    Found("Wicks");
    Bring(ASSET::GUILD_CANDY1, 5);
    PassPhase();
    PassPhase();
    // The ore is cleared only after the last change of phase, so the client still offers a pot to
    // open and the server's answer is what finds it empty.
    server.Edit([](Player& player) { Practice::Membership(player).self.candy.Clear(); });
    Click("potOpen");
    EXPECT_EQ(Read("LBMsg"), "The pot was empty. Bring more ore next season!");
}

// A stage's report brings it, before the open hub has asked.
TEST_F(GuildSeasonScreens, ASeasonThatTheBattleHeardOfBeginsInTheHubToo) {
    Found("Wicks");
    guild.IsMimicReward = true;
    guild.Self()->candy.Add(static_cast<int64_t>(ASSET::GUILD_CANDY1), 88);
    // The season is copied before its number goes up. Raising it in place would change the old
    // object too, and whoever still holds that one would see no difference.
    guild.Season = Make<Guild::Season>(*guild.Season);
    ++guild.Season->idx;
    Rest();
    EXPECT_FALSE(guild.IsMimicReward);
    EXPECT_TRUE(guild.Self()->candy.IsEmpty());
}

// A line of what the popup offers: a price that can be paid, one that is covered, or nothing.
TEST_F(GuildSeasonScreens, WhoMayRingABellAndWhoPays) {
    Simmer(0);
    struct Case {
        GUILD_MEM_GRD grade;
        int diamonds, gold;
        bool hasRung;
        const char* offer;
    };
    // A bell costs 100 diamonds or 2000 guild gold, so 99 and 1999 are just too little. Guild gold
    // is offered to MASTER and ADMIN only. Having rung with diamonds takes away the diamonds but
    // not the gold, which leaves an ADMIN "gold" and a NORMAL member "nothing".
    for (const Case& each : {Case{MASTER, 100, 2000, false, "diamonds gold"},
                             {MASTER, 99, 2000, false, "(diamonds) gold"},
                             {ADMIN, 100, 1999, false, "diamonds (gold)"},
                             {ADMIN, 100, 2000, true, "gold"},
                             {ELITE, 100, 2000, false, "diamonds"},
                             {NORMAL, 99, 2000, false, "(diamonds)"},
                             {NORMAL, 100, 2000, true, "nothing"}}) {
        SCOPED_TRACE(Text::Format("{0} with {1} and {2}", each.grade, each.diamonds, each.gold));
        server.Edit([&](Player& player) {
            auto [hall, self] = Practice::Membership(player);
            self.grade = each.grade;
            hall.golds = each.gold;
            hall.bellSeason = guild.Season->idx;
            hall.bells.Clear();
            if (!each.hasRung) return;
            // The earlier bell is the fifth, so the first, which the test looks at, is still free
            // to be rung.
            const auto bell = hall.bells.Set(5, Make<Guild::Bell>());
            bell->uuid = self.uuid;
            bell->asset = static_cast<int>(ASSET::DIAMOND);
        });
        // Diamonds are set on the client, while rank, gold and bells were set on the server and
        // need the reload that follows.
        User().Assets()[ASSET::DIAMOND]->SetCost(std::to_string(each.diamonds));
        guild.SetVisible(true);
        Rest();

        std::string offer;
        // A covered bell has no popup to open, so the offer stays empty and is read as "nothing"
        // below.
        if (!Shows("GoldenBellItem[1]/goBuyCover")) {
            Click("GoldenBellItem[1]/buttonBuy");
            if (Shows("GOBuyDiaBtnGrp")) offer += Shows("GODiaBtnDisCover") ? "(diamonds)" : "diamonds";
            if (Shows("GOBuyGuildGoldBtnGrp")) offer += Shows("GOGuildGoldDisCover") ? " (gold)" : " gold";
            panels.End(GOLDEN_BELL_BUY_PANEL);
            Rest();
        }
        EXPECT_EQ(offer.empty() ? "nothing" : std::string(Text::Trimmed(offer)), each.offer);
    }
}

// Both look at nothing but their own screens, and see what the other does.
TEST_F(GuildSeasonScreens, TwoMembersRingAndTheHubShowsItByItself) {
    Simmer(5000);
    Fellow bo(server, "Bo");
    // The player handed over here is Bo, so it is Bo who joins and gets the 500 diamonds.
    server.Edit([&](Player& player) {
        Practice::Guilds::In(player).ById(guild.Data()->gid).Admit(player.Id(), NORMAL);
        player.SetBalance(ASSET::DIAMOND, 500);
    });
    guild.SetVisible(true);
    Rest();

    const auto ring = [&](int bell, ASSET money) {
        return bo.Ask<GuildGoldenBell>(Make<GuildGoldenBell::Req>(bell, static_cast<int>(money)))->result;
    };
    // Three answers in order: a NORMAL member may not spend guild gold, may ring once with
    // diamonds, and is then refused a second bell although 400 diamonds would pay for it.
    EXPECT_EQ(ring(1, ASSET::GUILD_GOLD), "__guild_no_right");
    EXPECT_EQ(ring(1, ASSET::DIAMOND), Result::SUCCESS);
    EXPECT_EQ(ring(3, ASSET::DIAMOND), "__guild_bell_nomore_request");
    Rest();
    EXPECT_EQ(Read("GoldenBellItem[1]/labelAccountName"), "Bo");

    // The result is dropped: this takes in what Bo has heard so far, so that the check further
    // down speaks of Ann's bell.
    bo.Heard("_guild_chat_notify");
    Click("GoldenBellItem[2]/buttonBuy");
    // Sent straight to the button, so that the test can stop one second into the ringing. The name
    // must not show before the ringing ends, though the request has been sent.
    NodePath("GOBuyGuildGoldBtnGrp").Shown().at(0)->Send("OnClick");
    Settle();
    Loop::Run(1);
    EXPECT_TRUE(Shows("GOHider")) << "while it rings nothing else is touched";
    EXPECT_FALSE(Shows("GoldenBellItem[2]/labelAccountName"));
    Loop::Run(2.2);
    EXPECT_FALSE(Shows("GOHider"));
    EXPECT_EQ(Read("GoldenBellItem[2]/labelAccountName"), "Ann");
    EXPECT_TRUE(Shows("GoldenBellItem[2]/goCrown"));
    // This bell costs 4000, twice the first one's 2000: 5000 - 4000 = 1000.
    EXPECT_EQ(guild.GuildGold()->Value(), 1000);
    EXPECT_TRUE(bo.Heard("_guild_chat_notify"));
    EXPECT_EQ(bo.Ask<GuildGet>()->guild->bell.Size(), 2u);
}

TEST_F(GuildSeasonScreens, AHubClosedWhileABellRingsOpensAsEver) {
    // Exactly enough for both bells, 2000 and 4000, so the second pass also depends on the first
    // having been paid for once.
    Simmer(6000);
    for (const char* bell : {"GoldenBellItem[1]/buttonBuy", "GoldenBellItem[2]/buttonBuy"}) {
        Click(bell);
        NodePath("GOBuyGuildGoldBtnGrp").Shown().at(0)->Send("OnClick");
        Settle();
        Loop::Run(0.6);
        EXPECT_TRUE(Shows("GOHider"));
        // The first pass closes everything at once and the second goes back by the back button, as
        // either may cut the ringing short.
        Text::Contains(bell, "1") ? panels.CloseAllSubPanel() : panels.BackBtnCtrl();
        Rest();
        EXPECT_FALSE(panels.IsOpen(GUILD_PANEL));
        EnterGuild();
        Rest();
        EXPECT_TRUE(Shows("Simmering"));
        EXPECT_FALSE(Shows("GOHider"));
        Click("objGoldenBell");
    }
}

TEST_F(GuildSeasonScreens, BellsRingWithoutTheHubToo) {
    Simmer(0);
    panels.CloseAllSubPanel();
    panels.ShowPanel(GOLDEN_BELL_SHOP_PANEL);
    Rest();
    const std::string info = Read("GoldenBellPanel/LBInfo");
    Click("GoldenBellPanel/GoldenBellItem[1]/buttonBuy");
    Click("GOBuyDiaBtnGrp");
    Loop::Run(4);
    EXPECT_EQ(Read("GoldenBellPanel/GoldenBellItem[1]/labelAccountName"), "Ann");
    EXPECT_NE(Read("GoldenBellPanel/LBInfo"), info);
}

// The master buys for everybody, and sees at once what others buy. Other gold shows within a minute.
TEST_F(GuildSeasonScreens, TheMastersShopCountsForTheWholeGuild) {
    Simmer(0);
    Fellow bo(server, "Bo");
    server.Edit([&](Player& player) {
        auto& hall = Practice::Guilds::In(player).ById(guild.Data()->gid);
        hall.Admit(player.Id(), ADMIN);
        // More than a signed 32-bit number can hold, so gold that was cut down anywhere on its way
        // would show.
        hall.golds = 3'000'004'000;
    });
    Click("GOTabGuildMasterShop");
    EXPECT_EQ(guild.GuildGold()->Value(), BigInteger("3000004000"));
    EXPECT_EQ(NodePath("MasterShopItem").Shown().size(), 5u);

    const auto buy = [&] {
        Click("MasterShopItem[1]/buttonBuy");
        Click("BuyItemInfoPanel/buttonBuy");
    };
    buy();
    EXPECT_TRUE(panels.IsOpen(POPUP_PANEL));
    panels.End(POPUP_PANEL);
    Rest();
    EXPECT_EQ(Read("MasterShopItem[1]/LBBuyCount"), "2 of 3 left today");
    EXPECT_EQ(guild.GuildGold()->Value(), BigInteger("3000002000"));

    server.mischief.Plan("_guild_shop_buy", Trick::Refuse("__busy"));
    buy();
    panels.End(POPUP_PANEL);
    Rest();
    EXPECT_EQ(Read("MasterShopItem[1]/LBBuyCount"), "2 of 3 left today");

    // Bo buys the same parcel as Ann did. The guild shares three a day, so after Ann's one Bo gets
    // two and the third try is sold out. At 2000 each that takes the gold from 3000002000 to
    // 2999998000.
    const auto parcel = Make<GuildShopBuy::Req>();
    parcel->idx = 5001;
    for (const char* result : {"success", "success", "__guild_shop_sold_out"})
        EXPECT_EQ(bo.Ask<GuildShopBuy>(parcel)->result, result);
    Rest();
    EXPECT_EQ(guild.GuildGold()->Value(), BigInteger("2999998000"));
    EXPECT_EQ(Read("MasterShopItem[1]/LBBuyCountDisabled"), "0 of 3 left today");
    EXPECT_FALSE(Shows("MasterShopItem[1]/GOBuyBtn"));
    // This edit sends no news, so the client finds the new gold only by asking again within the
    // minute. 2999 still pays for the first parcel at 2000, but the second can no longer be
    // bought.
    server.Edit([&](Player& player) { Practice::Membership(player).hall.golds = 2999; });
    Loop::Run(61);
    Settle();
    EXPECT_EQ(guild.GuildGold()->Value(), 2999);
    EXPECT_FALSE(Shows("MasterShopItem[2]/GOBuyBtn"));

    server.MoveClock(13 * 3600);  // past midnight
    Global::Utils().SetServerTime(server.Now());
    Loop::Run(61);
    Settle();
    EXPECT_EQ(Read("MasterShopItem[1]/LBBuyCount"), "3 of 3 left today");
}

}  // namespace

#include "core/Global.h"
#include "core/settings/Const.h"
#include "core/settings/GameOption.h"
#include "engine/base/Time.h"
#include "engine/system/Device.h"
#include "engine/system/MemoryFiles.h"
#include "tests/support/EngineTest.h"
#include "tests/support/ErrorOf.h"
#include "tests/support/RecordedPanels.h"
#include "tests/support/RecordedPlayer.h"

namespace {
struct SettingsTest : EngineTest {
    SettingsTest() { Files::Use(disk); }

    void Restart() {
        engine.emplace();
        Files::Use(disk);
    }

    static void GoTo(const char* date) {
        Global::Utils().SetServerTime(Global::CUtils::ToSecs(LocalTime::Parse(date)));
    }

    std::shared_ptr<MemoryFiles> disk = std::make_shared<MemoryFiles>();
};
}  // namespace

TEST_F(SettingsTest, AnOverrideChangesOnlyWhatItNames) {
    Global::Settings().Override(R"({"s3": "https://tables.example", "build": 90})");
    Time::SetDeviceNow(1);
    EXPECT_EQ(Const::FullVersion(), "1.62.90");
    EXPECT_EQ(Global::Info().ReviewURL(), "https://tables.example/live/review_aos.dat?version=116444736010000000");
    EXPECT_EQ(ErrorOf([] { Global::Settings().Override(R"({"ulr": ""})"); }), "There is no setting \"ulr\".");
}

TEST_F(SettingsTest, LanguageAndCultureFollowTheDevice) {
    const std::array<const char*, 3> cases[] = {{"Portuguese", "EN", "en-US"}, {"ChineseSimplified", "CS", "en-US"},
                                                {"Chinese", "CS", "zh-CN"},    {"ChineseTraditional", "CT", "zh-HK"},
                                                {"Japanese", "JP", "ja-JP"},   {"Thai", "TH", "en-US"}};
    for (const auto& [language, code, culture] : cases) {
        Restart();
        Device::Inst().facts.systemLanguage = language;
        EXPECT_EQ(Global::Info().Language, code);
        EXPECT_EQ(GameOption::CurrentCultureInfo().Name, culture);
    }
}

TEST_F(SettingsTest, WhatIsStoredOutlivesARestartAndABrokenNeighbour) {
    Core::Player::Use<RecordedPlayer>();
    Global::Info().SaveUserKey("the key");
    Global::Info().SetGuildMid("123");
    Global::Info().SetPotSeasonReward(4);
    EXPECT_FALSE(Text::Contains(disk->files.at("/data/files/.userKey.dat"), "the key"));
    EXPECT_EQ(disk->files.at("/data/files/USER/.guildMap.dat"), R"({"GuildMid":"123"})");

    disk->broken = {"/data/files/USER/.local.property.dat"};
    Restart();
    RecordedPlayer& player = Core::Player::Use<RecordedPlayer>();
    EXPECT_EQ(Global::Info().UserKey(), "the key");
    EXPECT_EQ(Global::Info().GuildMid(), "123");
    EXPECT_EQ(Global::Info().MimicSeason(), 0);
    EXPECT_EQ(Global::Info().PotSeasonReward(), 4);
    player.uid = "2";
    EXPECT_EQ(Global::Info().PotSeasonReward(), 0);
    EXPECT_EQ(Global::Info().profileCount(), 1);

    Global::Info().ResetGuild();
    EXPECT_FALSE(disk->Exists("/data/files/USER/.guildMap.dat"));
}

TEST_F(SettingsTest, DamagedFilesGiveDefaultsAndAFailedWriteIsLogged) {
    disk->files = {{"/data/files/USER/.guildMap.dat", "[oops"},
                   {"/data/files/USER/.local.property.dat", R"({"oriGameSpd":true})"}};
    EXPECT_EQ(Global::Info().GuildMid(), "");
    EXPECT_TRUE(Global::Info().Local.oriGameSpd);
    for (const char* text : {"", "not Base64!", "AAAAAAAAAAAAAAAAAAAAAA=="}) {
        disk->files["/data/files/.userKey.dat"] = text;
        EXPECT_EQ(Global::Info().UserKey(), "");
    }

    disk->broken = {"/data/files/USER/.guildMap.dat"};
    Global::Info().SetMimicSeason(3);
    EXPECT_EQ(Global::Info().MimicSeason(), 3);
    EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST_F(SettingsTest, ARefusalHoldsForOneServerDayAndDoesNotReturn) {
    GoTo("2020-03-05 00:00:05");
    Global::Info().SetPeriodPackageOnedayDeny(true);
    Global::Info().SetPeriodPackageOnedayDeny(false);
    Global::Info().LocalOption().SetFBShareOndayDeny(true);
    for (const auto& [date, denied] :
         {std::pair("2020-03-05 23:59", true), {"2020-03-06", false}, {"2020-04-05", false}}) {
        GoTo(date);
        EXPECT_EQ(Global::Info().PeriodPackageOnedayDeny(), denied) << date;
        EXPECT_EQ(Global::Info().LocalOption().FBShareOndayDeny(), denied) << date;
    }
}

TEST_F(SettingsTest, TheOptionsFileBelongsToTheAccountThatIsLoaded) {
    RecordedPlayer& player = Core::Player::Use<RecordedPlayer>();
    for (const char* uid : {"", "/../x", "77"}) {
        player.uid = uid;
        Global::Info().LocalOption().fbShareEveryDeny = true;
        Global::Info().SaveLocalOption();
    }
    ASSERT_EQ(disk->files.size(), 1u);
    EXPECT_EQ(disk->files.at("/data/files77.localOption.dat"), R"({"fbShareOnedayDeny":0,"fbShareEveryDeny":true})");

    player.uid = "78";
    EXPECT_FALSE(Global::Info().LocalOption().fbShareEveryDeny);
    player.uid = "77";
    EXPECT_TRUE(Global::Info().LocalOption().fbShareEveryDeny);
}

TEST_F(SettingsTest, SoundsFollowOptionsAdsAndPowerSaving) {
    const auto sounds = [] { return std::pair(GameOption::Bgm(), GameOption::EffectSound()); };
    EXPECT_EQ(sounds(), std::pair(true, true));
    RecordedPlayer& player = Core::Player::Use<RecordedPlayer>();
    player.ads = true;
    EXPECT_EQ(sounds(), std::pair(true, false));
    player.ads = player.backMusic = false;
    EXPECT_EQ(sounds(), std::pair(false, true));
    player.backMusic = Core::Panels::Use<RecordedPanels>().powerSaving = true;
    EXPECT_EQ(sounds(), std::pair(false, false));
}

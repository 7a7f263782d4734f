/*
 * Plays the load of the game's tables from its first step to its last against a recorded network
 * and a file cache. Publish changes what the server offers by keeping the encoded files and the
 * set that lists them; Begin lays both out as pages and makes a fresh store. Start steps that load
 * and keeps the states it passes, and Fetched tells which files this one start asked for. What a
 * test publishes reaches the load only with the next Begin.
 */
#include <gmock/gmock.h>

#include "core/codec/Md5.h"
#include "core/settings/CInfo.h"
#include "core/settings/Settings.h"
#include "engine/system/Files.h"
#include "engine/system/RecordedNetwork.h"
#include "tables/builder/TableCompiler.h"
#include "tables/rows/CArms.h"
#include "tables/store/Buffer.h"
#include "tables/store/TableFile.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TestTables.h"

namespace {

using App::Enum::TABLE_LOAD;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using Texts = std::vector<std::string>;

// A content server with a nearly empty set, and a device whose cache outlives each start.
class TableLoad : public EngineTest {
protected:
    // Arms has to be published after the loop: both write Arms.1.bin, and the later call wins.
    TableLoad() {
        Global::Info().CDN = "http://cdn";
        Global::Info().TableVersion = "7";
        Global::Info().Language = "EN";
        for (const auto& [name, item] : TestTables::Empty()) Publish(name, 1, item.buf->bytes);
        PublishArms(1, R"([{"ID": 1001, "Grade": 2}])");
    }

    static std::string Url(const std::string& file) {
        return "http://cdn/live/bin/" + Global::Info().Language + "/" + file;
    }
    static std::string CachePath(const std::string& file) { return Files::Inst().PathOf("TBL/" + file); }
    static Texts Cached(const std::string& language) { return Files::Inst().List(CachePath(language)); }

    // The digest covers the encoded text and not the plain bytes, so it matches a file as it is
    // transferred and cached. Files of older versions stay in `files`; only the entry in the set
    // moves on.
    void Publish(const std::string& table, int version, const std::string& bytes) {
        const std::string& text = files[Table::TableFileName(table, version)] =
            Table::EncodeTableFile(bytes, serverKey);
        set.Set(table, {.version = version, .md2 = Md5::Hex(text)});
    }

    void PublishArms(int version, const std::string& rows) {
        Publish("Arms", version, Table::CompileTable(*TBL::Schema::Find("Arms"), "{\"Rows\":" + rows + "}"));
    }

    // The version file is offered as Version.7.bin whatever TableVersion says. Replacing the store
    // drops all that the last start held in memory, so a second start can save requests only
    // through the file cache.
    Routine Begin() {
        network.fetched.clear();
        for (const auto& [file, text] : files) network.pages[Url(file)] = text;
        network.pages[Url("Version.7.bin")] = Table::EncodeVersionFile(set, serverKey);
        return store.emplace().Init();
    }

    // Returns the state in which the load stops.
    TABLE_LOAD Start() {
        const Routine load = Begin();
        states = {store->State()};
        // The limit of 1000 frames turns a load that hangs into a failed expectation instead of an
        // endless test.
        for (int frame = 0; load && frame < 1000; ++frame) {
            load.Step();
            Loop::Step(1 / 60.f);
            if (states.back() != store->State()) states.push_back(store->State());
        }
        return store->State();
    }

    // Url("") is the common beginning of the addresses, 23 characters for EN, so cutting it leaves
    // the bare file name. The language must still be the one the start ran with.
    Texts Fetched() const {
        Texts names;
        for (const auto& fetched : network.fetched) names.push_back(fetched.call.url.substr(Url("").size()));
        return names;
    }

    RecordedNetwork& network = Network::Use<RecordedNetwork>();
    // A copy made with the fixture, before the constructor body publishes with it. The server goes
    // on encoding with this key when a test changes the client's setting.
    const Core::Aes128Info serverKey = Table::TableKey();
    std::map<std::string, std::string> files;
    TBL::Version set;
    std::optional<Table::Manager> store;
    std::vector<TABLE_LOAD> states;
};

TEST_F(TableLoad, TheFirstStartFetchesAllInOrderAndTheSecondOneFile) {
    Publish("Unheard", 3, "a table of a later client");
    set.Remove("AccountLv");
    Publish("AccountLv", 1, TestTables::Empty().At("AccountLv").buf->bytes);
    Texts expected{"Version.7.bin"};
    // The expected order is read from the set after AccountLv was taken out and put back, so the
    // requests must follow the set itself.
    for (const auto& [name, item] : set) expected.push_back(Table::TableFileName(name, item.version));

    Start();
    using enum TABLE_LOAD;
    EXPECT_THAT(states, ElementsAre(INIT, VERSION, READY, TBL, END));
    EXPECT_EQ(Fetched(), expected);
    // The 156 known tables and Unheard; the version file is not among them.
    EXPECT_THAT(Cached("EN"), SizeIs(157));
    EXPECT_EQ(Files::Inst().Read(CachePath("EN/Arms.1.tbl")), files["Arms.1.bin"]);
    // The bytes of Unheard are no table, yet the load came to END: a table this client does not
    // know is stored but not parsed.
    EXPECT_EQ(Table::Manager::ReadTBL(CachePath("EN/Unheard.3.tbl")), "a table of a later client");

    ASSERT_EQ(Start(), END);
    EXPECT_THAT(Fetched(), ElementsAre("Version.7.bin"));
    EXPECT_EQ(store->Reader().Arms[1001].Grade(), 2);
}

TEST_F(TableLoad, AChangedCacheFileAloneComesAgain) {
    Start();
    std::string text = files["Arms.1.bin"];
    // One flipped bit leaves name and length as they were, so only a check of the content can
    // notice it.
    text[5] ^= 1;
    Files::Inst().Write(CachePath("EN/Arms.1.tbl"), text);
    EXPECT_EQ(Start(), TABLE_LOAD::END);
    EXPECT_THAT(Fetched(), ElementsAre("Version.7.bin", "Arms.1.bin"));
    EXPECT_EQ(Files::Inst().Read(CachePath("EN/Arms.1.tbl")), files["Arms.1.bin"]);
}

TEST_F(TableLoad, ARaisedVersionReplacesItsFileAndLeavesOtherLanguagesAlone) {
    Start();
    Global::Info().Language = "KO";
    Start();
    // The version file and 156 tables: what EN has cached does not serve KO.
    EXPECT_THAT(Fetched(), SizeIs(157));

    for (const char* stray : {"KO/left.tmp", "KO/Buff.1.bak", "loose.tbl"}) Files::Inst().Write(CachePath(stray), "x");
    PublishArms(2, R"([{"ID": 1001, "Grade": 3}])");
    ASSERT_EQ(Start(), TABLE_LOAD::END);
    EXPECT_THAT(Fetched(), ElementsAre("Version.7.bin", "Arms.2.bin"));
    EXPECT_EQ(store->Reader().Arms[1001].Grade(), 3);
    for (const char* gone : {"KO/Arms.1.tbl", "KO/left.tmp"})
        EXPECT_FALSE(Files::Inst().Exists(CachePath(gone))) << gone;
    // Cleaning takes the outdated table and the .tmp file from the folder of the current language.
    // It spares the .bak file there, the file beside the language folders and the other language.
    for (const char* kept : {"KO/Arms.2.tbl", "KO/Buff.1.bak", "loose.tbl", "EN/Arms.1.tbl"})
        EXPECT_TRUE(Files::Inst().Exists(CachePath(kept))) << kept;
}

// A digest decides whether a cached file may be used, not whether a download is accepted. Upper
// case still matches, so Buff stays cached, while Arms never matches and is fetched at each start
// without stopping the load.
TEST_F(TableLoad, AnOddDigestLocksNobodyOut) {
    set["Buff"].md2 = Text::Upper(set["Buff"].md2);
    set["Arms"].md2 = "wrong";
    EXPECT_EQ(Start(), TABLE_LOAD::END);
    EXPECT_EQ(Start(), TABLE_LOAD::END);
    EXPECT_THAT(Fetched(), ElementsAre("Version.7.bin", "Arms.1.bin"));
}

TEST_F(TableLoad, WaitsForOneRequestAtATimeAndFailsWhenItIsCut) {
    // Held requests stay open until the test finishes them, so five steps without an answer must
    // leave the load where it is.
    network.holdRequests = true;
    const Routine load = Begin();
    const auto run = [&] {
        for (int frame = 0; frame < 5; ++frame) load.Step();
    };
    run();
    EXPECT_EQ(store->State(), TABLE_LOAD::VERSION);
    network.fetched.back().request->Finish(200, network.pages[Url("Version.7.bin")], "");
    run();
    ASSERT_THAT(Fetched(), ElementsAre("Version.7.bin", "AccountLv.1.bin"));
    network.fetched.back().request->Finish(0, "", "Connection reset");
    run();
    EXPECT_EQ(store->State(), TABLE_LOAD::FAIL);
    EXPECT_THAT(TakeErrors(),
                ElementsAre(HasSubstr("TBL.Init. URL:" + Url("AccountLv.1.bin") + ", Error:Connection reset")));
    EXPECT_THAT(Cached("EN"), IsEmpty());
}

TEST_F(TableLoad, ABadStartWritesNothing) {
    const auto expectFailure = [&](const std::string& message) {
        EXPECT_EQ(Start(), TABLE_LOAD::FAIL) << message;
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(message)));
        // The single request is the one for the version file; each of these faults stops the load
        // before it asks for a table.
        EXPECT_THAT(network.fetched, SizeIs(1));
        EXPECT_FALSE(Files::Inst().FolderExists(CachePath("EN")));
    };
    // As a folder name this would lead the cache path out of TBL.
    Global::Info().Language = "..";
    expectFailure("bad language code");
    Global::Info().Language = "EN";

    // Begin still offers only Version.7.bin, so asking for 8 ends in a 404.
    Global::Info().TableVersion = "8";
    expectFailure("Version.8.bin, Error:404");
    Global::Info().TableVersion = "7";

    Publish("../x", 1, "anything");
    expectFailure("bad table name");
    set.Remove("../x");

    Global::Settings().tableKey = std::string(32, '0');
    expectFailure("");
}

TEST_F(TableLoad, ABadTableFailsTheLoadAndKeepsTheOldFiles) {
    ASSERT_EQ(Start(), TABLE_LOAD::END);
    const std::string sound = Table::Manager::ReadTBL(CachePath("EN/Arms.1.tbl"));
    const auto expectFailure = [&](const std::string& message) {
        EXPECT_EQ(Start(), TABLE_LOAD::FAIL) << message;
        // One bad table may log more than one error, so the message only has to be among them.
        EXPECT_THAT(TakeErrors(), Contains(HasSubstr(message)));
        EXPECT_THROW(store->Reader(), NullError);
        EXPECT_THROW(store->GenData(), NullError);
        EXPECT_TRUE(Files::Inst().Exists(CachePath("EN/Arms.1.tbl")));
    };

    // Publish computes a matching digest for the half table, so it passes that check and fails
    // only when it is parsed.
    Publish("Arms", 2, sound.substr(0, sound.size() / 2));
    expectFailure("TBL.Get.URL:" + Url("Arms.2.bin") + ", Targer:" + CachePath("EN/Arms.2.tbl") + ", Ex:");
    expectFailure("table Arms is damaged");  // now from the cache

    PublishArms(3, "[]");
    // The set keeps the digest of the real file, but what arrives is a page of text that is no
    // encoded table.
    files["Arms.3.bin"] = "<html>Please sign in</html>";
    expectFailure("TBL.Get.URL:");

    PublishArms(4, R"([{"ID": 1}, {"ID": 1}])");
    expectFailure("key already present in Arms");

    set.Remove("Arms");
    expectFailure("lacks Arms");

    // Arms comes back in its sound form so that Billing is the only fault left. Its row is
    // readable and fails only in the lookups, yet the Reader is withheld as well.
    Publish("Arms", 1, sound);
    Publish("Billing", 2, Table::CompileTable(*TBL::Schema::Find("Billing"), R"({"Rows": [{"ProductID": 1}]})"));
    expectFailure("no store product id");
}

}  // namespace

/*
 * Runs the same checks on DiskFiles and MemoryFiles, then some on the disk version and on the
 * device's language alone. The fixture picks the store by the test's parameter and hands it to the
 * engine. Restart replaces the engine but keeps the store, so whatever is read afterwards must
 * have been written out.
 */
#include <gmock/gmock.h>

#include "engine/system/DesktopDevice.h"
#include "engine/system/DiskFiles.h"
#include "engine/system/MemoryFiles.h"
#include "engine/system/Prefs.h"
#include "tests/support/EngineTest.h"
#include "tests/support/ScratchFolder.h"

namespace {
// Each test runs on the disk and in memory, so that the stand-in cannot drift from the real thing.
struct FilesTest : EngineTest, testing::WithParamInterface<bool> {
    FilesTest() {
        if (GetParam()) files = std::make_shared<DiskFiles>(folder.path + "/files/");
        Files::Use(files);
    }
    // The engine goes first, while the store and the scratch folder it may still use exist.
    ~FilesTest() override { engine.reset(); }

    void Restart() {
        engine.emplace();
        Files::Use(files);
    }

    ScratchFolder folder;
    std::shared_ptr<Files> files = std::make_shared<MemoryFiles>();
};
}  // namespace

TEST_P(FilesTest, WritesListsAndDeletes) {
    const std::string a = files->PathOf("TBL/EN/a"), b = files->PathOf("TBL/EN/b");
    EXPECT_FALSE(files->Read(a) || files->FolderExists(files->PathOf("TBL")));
    EXPECT_TRUE(files->List(files->PathOf("TBL")).empty());

    files->Write(b, "a longer text");
    // Shorter than the text before it and with a zero byte inside: nothing of the old text may
    // remain, and the zero must not end the new one.
    files->Write(b, std::string("x\0y", 3));
    files->AppendLine(a, "1");
    files->AppendLine(a, "2");
    files->Write(files->PathOf("TBL/EN/deeper/c"), "");
    EXPECT_EQ(files->Read(a), "1\n2\n");
    EXPECT_EQ(files->Read(b), std::string("x\0y", 3));
    EXPECT_TRUE(files->FolderExists(files->PathOf("TBL")));
    // Files only, in order of name although b was written first, and without the folder deeper.
    EXPECT_THAT(files->List(files->PathOf("TBL/EN")), testing::ElementsAre(a, b));

    files->Delete(a);
    // Deleting what is already gone is no error.
    files->Delete(a);
    EXPECT_FALSE(files->Exists(a));
}

TEST_P(FilesTest, RefusesPathsThatLeaveTheFolder) {
    const std::string root = files->PersistentPath();
    // The path root + "2/x" begins with the same letters as the root but lies in another folder,
    // so comparing prefixes alone would not do.
    for (const std::string& path :
         {root + "/../x", root + "/a/../../x", root + "/..", root + "2/x", folder.path + "/x"}) {
        EXPECT_THROW(files->Write(path, "x"), GameError) << path;
        EXPECT_THROW(files->Delete(path), GameError) << path;
    }
    // A file right beside the root whose name continues the root's own name is allowed, unlike the
    // folder above.
    EXPECT_NO_THROW(files->Write(root + "77.localOption.dat", "x"));
    EXPECT_TRUE(Files::IsPlainName("StageData_1") && !Files::IsPlainName("../x") && !Files::IsPlainName(""));
}

TEST_P(FilesTest, PreferencesOutliveARestartAndADamagedFile) {
    Prefs::SetInt("count", -100);
    // A line break, a quote, a letter beyond ASCII and a byte that is not valid UTF-8, all of
    // which must come back unchanged.
    Prefs::SetString("text", "a\n\"한\xFF");
    Prefs::SetInt("gone", 1);
    Prefs::DeleteKey("gone");
    Restart();
    EXPECT_EQ(Prefs::GetInt("count"), -100);
    EXPECT_EQ(Prefs::GetString("text"), "a\n\"한\xFF");
    EXPECT_EQ(Prefs::GetInt("text", 5), 5);
    EXPECT_FALSE(Prefs::HasKey("gone"));

    // Cut off in the middle: the preferences must start empty and give the default instead of
    // failing.
    files->Write(files->PathOf("preferences.json"), "[1");
    Restart();
    EXPECT_EQ(Prefs::GetInt("count", 1), 1);
}

INSTANTIATE_TEST_SUITE_P(OnDisk, FilesTest, testing::Bool());

TEST(DiskFiles, AFailedWriteLeavesTheOldFile) {
    const ScratchFolder folder;
    DiskFiles files(folder.path);
    files.Write(files.PathOf("key"), "old");
    // A folder of this name makes the write of key fail, and the old text must survive that.
    files.CreateFolder(files.PathOf("key.new"));
    EXPECT_THROW(files.Write(files.PathOf("key"), "new"), GameError);
    EXPECT_EQ(files.Read(files.PathOf("key")), "old");
}

TEST(DesktopDevice, NamesTheLanguageOfALocale) {
    // The language part is compared as a whole, so kok is not taken for ko, and Chinese is split
    // by its region.
    const std::pair<const char*, const char*> cases[] = {{"ko_KR.UTF-8", "Korean"},
                                                         {"kok_IN", "English"},
                                                         {"zh_CN", "ChineseSimplified"},
                                                         {"zh_TW", "ChineseTraditional"},
                                                         {"", "English"}};
    for (const auto& [locale, language] : cases) EXPECT_EQ(DesktopDevice::LanguageOfLocale(locale), language);
}

/*
 * Loads and saves the small local state of this client. The constructor takes the endpoints from
 * the settings, picks a first language and reads the files that belong to no account. Values kept
 * for each account go to the preferences under a key that ends in the account's id, or to an
 * option file named after it. Reading falls back to defaults and most writing only logs its
 * errors, so a bad disk does not stop the game; SaveUserKey is the exception and lets them
 * through.
 */
#include "core/settings/CInfo.h"

#include "core/codec/Aes128.h"
#include "core/json/NJson.h"
#include "core/links/Player.h"
#include "core/log/AppLogger.h"
#include "core/settings/GameOption.h"
#include "core/settings/Settings.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Prefs.h"

namespace Global {

FIELDS_OF(CInfo::LocalData, oriGameSpd);

namespace {
using TextMap = OrderedMap<std::string, std::string>;

std::string LanguageCode(std::string_view systemLanguage) {
    constexpr std::pair<std::string_view, const char*> codes[] = {
        {"Korean", "KO"},  {"Japanese", "JP"},           {"ChineseSimplified", "CS"},
        {"Chinese", "CS"}, {"ChineseTraditional", "CT"}, {"Thai", "TH"},
    };
    // The whole word must match: "ChineseTraditional" gives CT although "Chinese" stands before
    // it, and "French" matches nothing and gives EN.
    for (const auto& [language, code] : codes)
        if (language == systemLanguage) return code;
    return "EN";
}

// Until the login tells.
std::string FirstLanguage() {
    // The language stored by GameOption::Remember wins; the device's own is asked only when that
    // is empty.
    const std::string chosen = GameOption::Language();
    return chosen.empty() ? LanguageCode(Device::Inst().facts.systemLanguage) : chosen;
}

// A file that is missing, unreadable or damaged gives the default.
template <class T>
T Load(const std::string& path) {
    // A missing file and a text that does not decode give the default silently; only an exception
    // leaves a warning.
    try {
        if (const std::optional<std::string> text = Files::Inst().Read(path))
            return NJson::Decode<T>(*text).value_or(T());
    } catch (const std::exception& error) {
        AppLogger::Warn(error.what());
    }
    return T();
}

template <class Work>
void LoggingErrors(Work work) {
    try {
        work();
    } catch (const std::exception& error) {
        AppLogger::OnException(error);
    }
}

// For account 42, "SeasonReward" becomes "SeasonReward42".
std::string OfAccount(const char* key) {
    return key + Core::Player::Inst().Uid();
}

// Beside the persistent folder, not in it. Empty without an account, or when its id is not a number.
std::string OptionFileOfAccount() {
    const std::string uid = Core::Player::Inst().Uid();
    // The id becomes part of a path, so anything but digits is refused: "42" gives a file, "4/2"
    // gives none.
    if (uid.empty() || uid.find_first_not_of("0123456789") != uid.npos) return {};
    return Files::Inst().PersistentPath() + uid + ".localOption.dat";
}
}  // namespace

CInfo& Info() {
    return Service<CInfo>();
}

CInfo::CInfo()
    : URL(Settings().url),
      S3(Settings().s3),
      Language(FirstLanguage()),
      userKeyFile(Files::Inst().PathOf(".userKey.dat")),
      guildFile(Files::Inst().PathOf("USER/.guildMap.dat")) {
    // The folder must stand before the files in it can be saved. If it cannot be made, the start
    // goes on with what can be read.
    try {
        Files::Inst().CreateFolder(Files::Inst().PathOf("USER"));
    } catch (const std::exception& error) {
        AppLogger::Warn(error.what());
    }
    Local = Load<LocalData>(Files::Inst().PathOf("USER/.local.property.dat"));
    guildMap = Load<TextMap>(guildFile);
}

int64_t CInfo::FileTimeNow() {
    constexpr int64_t millisecondsFrom1601To1970 = 11644473600000;
    // The sum is in milliseconds, each of them 10000 steps of 100 ns: one second after the start
    // of 1970 gives 116444736010000000.
    return (Device::Inst().UnixMilliseconds() + millisecondsFrom1601To1970) * 10000;
}

std::string CInfo::ReviewURL() const {
    return Text::Format("{0}/live/review_aos.dat?version={1}", S3, FileTimeNow());
}

std::string CInfo::UserKeyEnc() const {
    return Settings().userKeyFileKey;
}

// Must decrypt with the same key that SaveUserKey encrypts with.
std::string CInfo::UserKey() const {
    try {
        const std::optional<std::string> text = Files::Inst().Read(userKeyFile);
        return text ? Aes128::DecryptText(*text, UserKeyEnc()) : "";
    } catch (const std::exception&) {
        return {};
    }
}

void CInfo::SaveUserKey(std::string_view key) {
    Files::Inst().Write(userKeyFile, Aes128::EncryptText(key, UserKeyEnc()));
}

std::string CInfo::GuildMid() const {
    return guildMap.GetOr("GuildMid");
}

void CInfo::SetGuildMid(const std::string& mid) {
    guildMap.Set("GuildMid", mid);
    SaveGuild();
}

int CInfo::MimicSeason() const {
    // The map holds only text, so the season is parsed on each call; a missing or unreadable one
    // counts as 0.
    return TryParseInt(guildMap.GetOr("MimicSeason")).value_or(0);
}

void CInfo::SetMimicSeason(int season) {
    guildMap.Set("MimicSeason", std::to_string(season));
    SaveGuild();
}

// Writes the whole map, message and season together. If that fails, the new values still hold in
// memory.
void CInfo::SaveGuild() {
    LoggingErrors([&] { Files::Inst().Write(guildFile, Json::Encode(guildMap)); });
}

void CInfo::ResetGuild() {
    LoggingErrors([&] { Files::Inst().Delete(guildFile); });
}

bool CInfo::PeriodPackageOnedayDeny() const {
    // What is stored is the day of the refusal, not a flag, so it lapses by itself when the local
    // date changes.
    return Prefs::GetInt(OfAccount("PeriodPackageOnedayDeny")) == Utils().ToLocalTime().DateNumber();
}

void CInfo::SetPeriodPackageOnedayDeny(bool deny) {
    if (!deny) return;
    Prefs::SetInt(OfAccount("PeriodPackageOnedayDeny"), Utils().ToLocalTime().DateNumber());
    Prefs::Save();
}

int CInfo::PotSeasonReward() const {
    return Prefs::GetInt(OfAccount("SeasonReward"));
}

void CInfo::SetPotSeasonReward(int value) {
    Prefs::SetInt(OfAccount("SeasonReward"), value);
}

int CInfo::profileCount() const {
    return Prefs::GetInt(OfAccount("mProfileCount"), 1);
}

void CInfo::SetProfileCount(int count) {
    Prefs::SetInt(OfAccount("mProfileCount"), count);
}

// The options are reloaded when the account's path differs from the one last used. All accounts
// share one object: a reference kept across a change of account then shows the new one's options,
// and edits not saved before it are lost.
Core::LocalOpiton& CInfo::LocalOption() {
    if (const std::string file = OptionFileOfAccount(); file != localOptionFile) {
        localOptionFile = file;
        localOption = file.empty() ? Core::LocalOpiton() : Load<Core::LocalOpiton>(file);
    }
    return localOption;
}

void CInfo::SaveLocalOption() {
    // This call comes first because it brings localOptionFile up to date. Right after a change of
    // account it is the new account's options that are written, to its own file.
    const Core::LocalOpiton& option = LocalOption();
    if (!localOptionFile.empty()) LoggingErrors([&] { Files::Inst().Write(localOptionFile, Json::Encode(option)); });
}

}  // namespace Global

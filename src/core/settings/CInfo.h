#pragma once
#include <cstdint>
#include <string>

#include "core/json/Record.h"
#include "core/settings/LocalOpiton.h"
#include "core/time/LocalTime.h"
#include "engine/base/OrderedMap.h"

namespace Global {

// The state of this client that belongs to no account: endpoints, what the login answered, flags that screens and
// modes share, and the small local files. The list of running events is a record and so stands on the `net` floor.
class CInfo {
public:
    struct LocalData {
        bool oriGameSpd = false;
        HAS_FIELDS;
    };

    CInfo();

    std::string URL;  // of the game server
    std::string Branch = "live";
    std::string S3;
    std::string CDN;
    std::string TableVersion;
    std::string Language;  // "EN", "KO", ...; from the login answer, so check it (Files::IsPlainName) before a path
    OrderedMap<std::string, std::string> Etc;
    OrderedMap<std::string, std::string> HttpHeader;  // extra fields of POST jobs
    bool Agreement = false;
    bool IsAllocMem = false;  // this device holds an account
    int EventVersion = 0;
    OrderedMap<int, bool> EventNotify;  // events whose notice was shown

    std::string ADID;
    std::string PushKey;
    bool IsGamePush = false;
    bool IsNightPush = false;

    LocalTime LastAccess;
    int64_t OffPauseTime = 0;  // the server second at which focus was lost; 0 while in front
    int NextOffLimit = 0;      // an offline limit in seconds that holds once

    float Zoom = 0;
    bool FullRageMode = false;
    int MaxEnableLv = 0;
    int IgnoreFever = 0;
    bool IsShowIapPopUp = false;
    bool IsPeriodPackageAlarm = false;
    bool IsUsePeriodGoldFeverPackage = false;
    bool IsUsePeriodMineFeverPackage = false;
    bool IsWebEventActive = false;
    bool GoodnightAlarmActive = true;
    int PvPAuto = 0;
    bool MimicReward = false;
    bool isReborn = false;
    LocalData Local;

    void SetPvPAuto(int value) { PvPAuto = value; }
    std::string ReviewURL() const;
    static int64_t FileTimeNow();  // the device's time in 100 ns since 1601: makes every request a new address

    const std::string& UserKeyFile() const { return userKeyFile; }
    std::string UserKeyEnc() const;
    std::string UserKey() const;             // empty when none is stored or it cannot be read
    void SaveUserKey(std::string_view key);  // throws when it cannot be written

    std::string GuildMid() const;  // the last guild chat message seen
    void SetGuildMid(const std::string& mid);
    int MimicSeason() const;  // the last mimic season handled
    void SetMimicSeason(int season);
    void SaveGuild();
    void ResetGuild();

    // Kept for each account in the preferences.
    bool PeriodPackageOnedayDeny() const;
    void SetPeriodPackageOnedayDeny(bool deny);  // false does nothing
    int PotSeasonReward() const;
    void SetPotSeasonReward(int value);
    int profileCount() const;
    void SetProfileCount(int count);

    // The options of the account that is loaded; without one, defaults that are not saved.
    Core::LocalOpiton& LocalOption();
    void SaveLocalOption();

private:
    std::string userKeyFile;
    std::string guildFile;
    OrderedMap<std::string, std::string> guildMap;
    std::string localOptionFile;
    Core::LocalOpiton localOption;
};

CInfo& Info();

}  // namespace Global

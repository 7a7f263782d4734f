#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/json/Record.h"

namespace Core {

// What differs from one build or installation to the next. The values stand in content/settings.json; a file of the
// same form (`Override`) or a test changes any of them before the game starts.
struct Settings {
    std::string url;           // the game server: ws:// or wss://
    std::string reviewUrl;     // the game server while this version is in a store's review
    std::string s3;            // the table storage: review file and rankings
    std::string storeUrl;      // the game's page in the store
    std::string logCollector;  // the address that gets each log line as a datagram; empty for none

    int market = 0;
    std::string version;
    int bundle = 0;
    int build = 0;
    std::string appKey;

    // Keys of 32 hexadecimal digits.
    std::string defaultKey;
    std::string iv;  // of frames, the user-key file and the log file
    std::string tableKey;
    std::string tableIv;
    std::string frameKey;
    std::string userKeyFileKey;
    std::string logFileKey;
    std::string deviceLoginKey;

    // What the client login carries.
    std::string accessKey;
    std::string secretKey;

    // The outside services.
    std::string appId;                 // of the game in the first store
    std::string oneStoreAppId;         // and in the second
    std::vector<std::string> adUnits;  // of the five videos: default, kingdom, mine, lucky, shop
    std::string termsKey;              // the contents key of the shop's terms
    std::string sandboxTermsKey;
    std::vector<std::string> achievementIds;  // of the five party levels, rising

    bool workshop = false;  // the side menu has the developers' window

    HAS_FIELDS;

    Settings();

    // Takes the values that a JSON text names. Throws GameError on a bad text or a name that is no setting.
    void Override(std::string_view json);
};

}  // namespace Core

namespace Global {
Core::Settings& Settings();
}

/*
 * Starts from the JSON built into the program and lets later texts replace single values. Both go
 * through Override, so a misspelt name in the built-in text throws as well.
 */
#include "core/settings/Settings.h"

#include "engine/base/Service.h"

namespace Core {

FIELDS_OF(Settings, url, reviewUrl, s3, storeUrl, logCollector, market, version, bundle, build, appKey, defaultKey, iv,
          tableKey, tableIv, frameKey, userKeyFileKey, logFileKey, deviceLoginKey, accessKey, secretKey, appId,
          oneStoreAppId, adUnits, termsKey, sandboxTermsKey, achievementIds, workshop);

namespace {
constexpr std::string_view builtIn =
#include "core/settings.json.inc"
    ;
}  // namespace

Settings::Settings() {
    Override(builtIn);
}

void Settings::Override(std::string_view json) {
    // The first pass reads only the names, so an unknown one throws before the second pass has
    // changed a field.
    OrderedMap<std::string, Json::Raw> named;
    Json::DecodeInto(json, named);
    for (const auto& [name, value] : named)
        if (!JsonFields().shape->Find(name, nullptr)) throw GameError("There is no setting \"" + name + "\".");
    Json::DecodeInto(json, *this);
}

}  // namespace Core

Core::Settings& Global::Settings() {
    return Service<Core::Settings>();
}

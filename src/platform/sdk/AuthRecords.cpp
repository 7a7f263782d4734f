#include "platform/sdk/AuthRecords.h"

#include "engine/base/Text.h"

namespace vrel::AuthV4 {

FIELDS_OF(ProviderInfo, providerType, providerUserId);
FIELDS_OF(ProfileInfo, playerId, playerName, playerImageUrl);
FIELDS_OF(AuthV4MaintenanceInfo, title, message, button, action, url, remainingTime, startDate, endDate);

ProviderInfo::ProviderInfo(const JSONObject& json)
    : providerType(static_cast<ProviderType>(json["providerType"].Int())),
      providerUserId(json["providerUserId"].Text()) {}

std::string ProviderInfo::toString() const {
    return LogLine(EnumName(providerType) + " { ", ListFields(JsonFields()));
}

PlayerInfo::PlayerInfo(int64_t playerId, std::string playerName, std::string playerImageUrl, std::string playerToken,
                       std::string did, Providers providerInfoData)
    : ProfileInfo(playerId, std::move(playerName), std::move(playerImageUrl)),
      playerToken(std::move(playerToken)),
      did(std::move(did)),
      providerInfoData(std::move(providerInfoData)) {}

PlayerInfo::PlayerInfo(const JSONObject& json)
    : ProfileInfo(json), playerToken(json["playerToken"].Text()), did(json["did"].Text()) {
    for (const JSONObject& child : json["providerInfoData"].Children()) {
        const ProviderInfo provider(child);
        if (!providerInfoData.Contains(provider.providerType)) providerInfoData.Set(provider.providerType, provider);
    }
}

std::string PlayerInfo::toString() const {
    std::string text = ListFields(JsonFields()) + ", did = " + did + ", providerInfoData = { ";
    for (const auto& [type, provider] : providerInfoData) text += provider.toString() + "\n, ";
    return LogLine("ProfileInfo { ", text + " }");
}

AuthV4MaintenanceInfo::AuthV4MaintenanceInfo(std::string title, std::string message, std::string button,
                                             AuthV4MaintenanceActionType action, std::string url, int remainingTime,
                                             std::string startDate, std::string endDate)
    : title(std::move(title)),
      message(std::move(message)),
      button(std::move(button)),
      action(action),
      url(std::move(url)),
      remainingTime(remainingTime),
      startDate(std::move(startDate)),
      endDate(std::move(endDate)) {}

}  // namespace vrel::AuthV4

namespace vrel {

FIELDS_OF(PermissionViewUnitData, title, contents, nativePermissionName, permissionCategory);
FIELDS_OF(PermissionViewData, contents, permissions, commons);
FIELDS_OF(AuthInitResult, isAuthorized, loginType, did, isPGSLogin, playerName, playerId);
FIELDS_OF(AuthMaintenanceInfo, title, message, button, action, url, remainingTime);
FIELDS_OF(Account, vid, uid, did);

PermissionViewUnitData::PermissionViewUnitData(std::string title, std::string contents,
                                               std::string nativePermissionName,
                                               PermissionViewPermissionCategory permissionCategory)
    : title(std::move(title)),
      contents(std::move(contents)),
      nativePermissionName(std::move(nativePermissionName)),
      permissionCategory(permissionCategory) {}

PermissionViewData::PermissionViewData(std::string contents, Lines permissions, Lines commons)
    : contents(std::move(contents)), permissions(std::move(permissions)), commons(std::move(commons)) {}

PermissionViewData::PermissionViewData(const JSONObject& json)
    : PermissionViewData(json["contents"].Text(), json["permissions"].List<PermissionViewUnitData>(),
                         json["commons"].List<PermissionViewUnitData>()) {}

std::string PermissionViewData::toString() const {
    return LogLine("PermissionViewData { ", ListFields(JsonFields()));
}

AuthInitResult::AuthInitResult(bool isAuthorized, LoginType loginType, std::string did, bool isPGSLogin,
                               std::string playerName, std::string playerId)
    : isAuthorized(isAuthorized),
      loginType(loginType),
      did(std::move(did)),
      isPGSLogin(isPGSLogin),
      playerName(std::move(playerName)),
      playerId(std::move(playerId)) {}

AuthInitResult::AuthInitResult(const JSONObject& json) {
    ReadFields(json, JsonFields());
    loginType = ByName(Text::Upper(json["loginType"].Text()), LoginType::GUEST);
}

std::string AuthInitResult::toString() const {
    return LogLine("AuthInitResult {", ListFields(JsonFields()));
}

AuthMaintenanceInfo::AuthMaintenanceInfo(const JSONObject& json) {
    ReadFields(json, JsonFields());
    action = ByName(json["action"].Text(), AuthMaintenanceActionType::DONE);
}

std::string AuthMaintenanceInfo::toString() const {
    return LogLine("AuthMaintenanceInfo {", ListFields(JsonFields()));
}

Account::Account(std::string vid, std::string uid, std::string did, std::string accessToken)
    : vid(std::move(vid)), uid(std::move(uid)), did(std::move(did)), accessToken(std::move(accessToken)) {}

Account::Account(const JSONObject& json)
    : Account(json["vid"].Text(), json["uid"].Text(), json["did"].Text(), json["accessToken"].Text()) {}

std::string Account::toString() const {
    return LogLine("Account { ", ListFields(JsonFields()));
}

}  // namespace vrel

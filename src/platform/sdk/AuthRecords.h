#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "platform/bridge/Records.h"

// What the answers of the sign-in service carry.
namespace vrel::AuthV4 {

NAMED_ENUM(ProviderType, GUEST, VREL, FACEBOOK, GOOGLE, QQ, WEIBO, VK, WECHAT, APPLE, SIGNIN_APPLE, LINE, TWITTER,
           AUTO);
NAMED_ENUM(AuthV4MaintenanceActionType, OPEN_URL = 1, EXIT = 2, DONE = 3);

// One linked identity.
struct ProviderInfo {
    ProviderInfo() = default;
    ProviderInfo(ProviderType providerType, std::string providerUserId)
        : providerType(providerType), providerUserId(std::move(providerUserId)) {}
    explicit ProviderInfo(const JSONObject& json);
    std::string toString() const;

    ProviderType providerType = ProviderType::GUEST;
    std::string providerUserId;
    HAS_FIELDS;
};

// The public profile of one player.
struct ProfileInfo {
    VREL_RECORD(ProfileInfo, "ProfileInfo { ");
    ProfileInfo(int64_t playerId, std::string playerName, std::string playerImageUrl)
        : playerId(playerId), playerName(std::move(playerName)), playerImageUrl(std::move(playerImageUrl)) {}

    int64_t playerId = 0;
    std::string playerName;
    std::string playerImageUrl;
    HAS_FIELDS;
};

// A player with their identities, in the order that the service gave; the first one decides the account's kind.
struct PlayerInfo : ProfileInfo {
    using Providers = OrderedMap<ProviderType, ProviderInfo>;

    PlayerInfo() = default;
    PlayerInfo(int64_t playerId, std::string playerName, std::string playerImageUrl, std::string playerToken,
               std::string did, Providers providerInfoData);
    // Of a provider that is listed twice the first entry counts.
    explicit PlayerInfo(const JSONObject& json);
    std::string toString() const;  // without the token

    std::string playerToken;
    std::string did;  // the service's id of this device
    Providers providerInfoData;
};

using MaybePlayer = std::optional<PlayerInfo>;

// One maintenance or block notice.
struct AuthV4MaintenanceInfo {
    VREL_RECORD(AuthV4MaintenanceInfo, "AuthV4MaintenanceInfo { ");
    AuthV4MaintenanceInfo(std::string title, std::string message, std::string button,
                          AuthV4MaintenanceActionType action, std::string url, int remainingTime, std::string startDate,
                          std::string endDate);

    std::string title, message, button;
    AuthV4MaintenanceActionType action{};
    std::string url;
    int remainingTime = 0;
    std::string startDate, endDate;
    HAS_FIELDS;
};

}  // namespace vrel::AuthV4

namespace vrel {

NAMED_ENUM(PermissionViewPermissionCategory, Camera = 1, Contacts, Location, Microphone, PhoneState, Photo, Push,
           Storage, Common, Other = 99999);

// One line of the permission notice.
struct PermissionViewUnitData {
    PermissionViewUnitData(std::string title, std::string contents, std::string nativePermissionName,
                           PermissionViewPermissionCategory permissionCategory);
    VREL_RECORD(PermissionViewUnitData, "PermissionViewUnitData { ");

    std::string title, contents, nativePermissionName;
    PermissionViewPermissionCategory permissionCategory = PermissionViewPermissionCategory::Other;
    HAS_FIELDS;
};

// The text of the permission notice.
struct PermissionViewData {
    using Lines = std::vector<PermissionViewUnitData>;

    PermissionViewData(std::string contents, Lines permissions, Lines commons);
    explicit PermissionViewData(const JSONObject& json);
    std::string toString() const;

    std::string contents;
    Lines permissions, commons;
    HAS_FIELDS;
};

// The records of the older sign-in service.

NAMED_ENUM(LoginType, GUEST, ACCOUNT, SELECT, AUTO);
NAMED_ENUM(AuthMaintenanceActionType, OPEN_URL, EXIT, DONE);

struct AuthInitResult {
    AuthInitResult() = default;
    AuthInitResult(bool isAuthorized, LoginType loginType, std::string did, bool isPGSLogin, std::string playerName,
                   std::string playerId);
    explicit AuthInitResult(const JSONObject& json);
    std::string toString() const;

    bool isAuthorized = false;
    LoginType loginType = LoginType::GUEST;
    std::string did;
    bool isPGSLogin = false;
    std::string playerName, playerId;
    HAS_FIELDS;
};

struct AuthMaintenanceInfo {
    AuthMaintenanceInfo() = default;
    explicit AuthMaintenanceInfo(const JSONObject& json);
    std::string toString() const;

    std::string title, message, button;
    AuthMaintenanceActionType action = AuthMaintenanceActionType::DONE;
    std::string url;
    int remainingTime = 0;
    HAS_FIELDS;
};

struct Account {
    Account() = default;
    Account(std::string vid, std::string uid, std::string did, std::string accessToken);
    explicit Account(const JSONObject& json);
    std::string toString() const;  // without the token

    std::string vid, uid, did, accessToken;
    HAS_FIELDS;
};

}  // namespace vrel

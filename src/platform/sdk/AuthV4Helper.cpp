#include "platform/sdk/AuthV4Helper.h"

#include <charconv>

#include "platform/bridge/Calls.h"

namespace vrel::AuthV4::Helper {
namespace {

constexpr Calls call{"AuthV4Helper"};

const Reading READINGS[]{
    {{"syncAccount", "signIn", "signOut", "connect", "disconnect", "showLeaderboard", "leaderboardsSubmitScore",
      "showAchievements", "achievementsReveal", "achievementsUnlock", "achievementsIncrement", "showConflict",
      "switchAccount", "resolveConflict"},
     [](const Reply& r) { r.Tell<onAuthV4Helper>(r.Maybe<PlayerInfo>("playerInfo")); }},
    {{"showGameCenterLoginCancelDialog"},
     [](const Reply& r) { r.TellOnly<onAuthV4DialogDismiss>(r.json.Has("isDismiss")); }},
};

}  // namespace

void ConflictSingleViewInfo::setValue(const std::string& key, double value) {
    char digits[32];
    char* end = std::to_chars(digits, std::end(digits), value, std::chars_format::general, 15).ptr;
    setValue(key, std::string(digits, end));
}

JSONObject ConflictSingleViewInfo::ToJSONObject() const {
    JSONObject lines;
    for (const auto& [label, value] : playerData) lines.Set(label, value);
    return JSONObject::Object({{"player_id", playerId}, {"game_data", lines}});
}

void syncAccount(ProviderType providerType, onAuthV4Helper listener) {
    call("syncAccount", listener, {{"providerType", providerType}});
}

void connect(ProviderType providerType, onAuthV4Helper listener) {
    call("connect", listener, {{"providerType", providerType}});
}

void disconnect(ProviderType providerType, onAuthV4Helper listener) {
    call("disconnect", listener, {{"providerType", providerType}});
}

void signIn(onAuthV4Helper listener) {
    call("signIn", listener);
}

void signOut(onAuthV4Helper listener) {
    call("signOut", listener);
}

void switchAccount(onAuthV4Helper listener) {
    call("switchAccount", listener);
}

void resolveConflict(onAuthV4Helper listener) {
    call("resolveConflict", listener);
}

void showLeaderboard(onAuthV4Helper listener) {
    call("showLeaderboard", listener);
}

void showAchievements(onAuthV4Helper listener) {
    call("showAchievements", listener);
}

void showConflict(onAuthV4Helper listener) {
    call("showConflict", listener);
}

void showConflict(const ConflictSingleViewInfo& viewInfo, onAuthV4Helper listener) {
    call("showConflict", listener, {{"playerData", viewInfo.ToJSONObject()}});
}

std::vector<ProviderType> getIDPList() {
    return call("getIDPList")["idpList"].List([](const JSONObject& name) { return getProviderType(name.Text()); });
}

void showGameCenterLoginCancelDialog(onAuthV4DialogDismiss listener) {
    call("showGameCenterLoginCancelDialog", listener);
}

void leaderboardsSubmitScore(const std::string& leaderboardId, int64_t score, onAuthV4Helper listener) {
    call("leaderboardsSubmitScore", listener, {{"leaderboardId", leaderboardId}, {"score", score}});
}

void achievementsReveal(const std::string& achievementId, onAuthV4Helper listener) {
    call("achievementsReveal", listener, {{"achievementId", achievementId}});
}

void achievementsUnlock(const std::string& achievementId, onAuthV4Helper listener) {
    call("achievementsUnlock", listener, {{"achievementId", achievementId}});
}

void achievementsIncrement(const std::string& achievementId, int value) {
    call("achievementsIncrement", {{"achievementId", achievementId}, {"value", value}});
}

void achievementsIncrement(const std::string& incrementalAchievementId, int value, onAuthV4Helper listener) {
    call("achievementsIncrement", listener, {{"incrementalAchievementId", incrementalAchievementId}, {"value", value}});
}

void executeEngine(const JSONObject& reply) {
    DeliverOnce(reply, READINGS);
}

}  // namespace vrel::AuthV4::Helper

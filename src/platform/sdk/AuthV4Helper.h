#pragma once

#include "platform/sdk/AuthV4.h"

// The upper layer of the sign-in service, which brings its own screens.
namespace vrel::AuthV4::Helper {

// The player is the one signed in or, after a conflict, the other one.
using onAuthV4Helper = Handler<const ResultAPI&, const MaybePlayer&>;
using AuthV4::onAuthV4DialogDismiss;

// The lines that the conflict screen shows of the other player.
struct ConflictSingleViewInfo {
    explicit ConflictSingleViewInfo(int64_t playerId) : playerId(playerId) {}

    void setValue(const std::string& key, std::string value) { playerData.Set(key, std::move(value)); }
    void setValue(const std::string& key, std::integral auto value) { setValue(key, std::to_string(value)); }
    void setValue(const std::string& key, double value);
    JSONObject ToJSONObject() const;

    int64_t playerId;
    OrderedMap<std::string, std::string> playerData;
};

void syncAccount(ProviderType providerType, onAuthV4Helper listener);
void signIn(onAuthV4Helper listener);
void signOut(onAuthV4Helper listener);
void connect(ProviderType providerType, onAuthV4Helper listener);
void disconnect(ProviderType providerType, onAuthV4Helper listener);
void showConflict(onAuthV4Helper listener);
void showConflict(const ConflictSingleViewInfo& viewInfo, onAuthV4Helper listener);
void switchAccount(onAuthV4Helper listener);
void resolveConflict(onAuthV4Helper listener);
std::vector<ProviderType> getIDPList();
void showGameCenterLoginCancelDialog(onAuthV4DialogDismiss listener);

void showLeaderboard(onAuthV4Helper listener);
void showAchievements(onAuthV4Helper listener);
void leaderboardsSubmitScore(const std::string& leaderboardId, int64_t score, onAuthV4Helper listener = nullptr);
void achievementsReveal(const std::string& achievementId, onAuthV4Helper listener = nullptr);
void achievementsUnlock(const std::string& achievementId, onAuthV4Helper listener = nullptr);
void achievementsIncrement(const std::string& achievementId, int value);
void achievementsIncrement(const std::string& incrementalAchievementId, int value, onAuthV4Helper listener);

void executeEngine(const JSONObject& reply);

}  // namespace vrel::AuthV4::Helper

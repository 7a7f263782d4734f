// The store's game services, with one local player.
#include "platform/outside/GameServices.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "practice/outside/StandIns.h"

namespace Practice {
namespace {

class LocalServices : public Platform::GameServices {
public:
    explicit LocalServices(Outside& outside) : outside(outside) {}

    LocalUser User() const override { return signedIn ? LocalUser{true, "practice-player", "Traveller"} : LocalUser(); }

    void Authenticate(Handler<bool> done) override {
        Ask("GameServices.signIn", [this, done](const Outcome& outcome) { done(signedIn = outcome.Is("ok")); });
    }

    void ReportProgress(const std::string& achievementId, double percent, Handler<bool> done) override {
        outside.Note("GameServices.progress", vrel::JSONObject::Object({{"id", achievementId}, {"percent", percent}}));
        Log::Info(Text::Format("Achievement {0}: {1}%", achievementId, percent));
        outside.Later(outside.delay, [done, accepted = signedIn] { done(accepted); });
    }

    void ShowAchievementsUI() override { Ask("GameServices.achievements"); }
    void ShowLeaderboardUI() override { Ask("GameServices.leaderboard"); }

private:
    void Ask(const std::string& topic, Handler<const Outcome&> then = nullptr) {
        outside.Note(topic, {});
        outside.Decide(topic, "UI_OUTSIDE_NO_ACCOUNT", then);
    }

    Outside& outside;
    bool signedIn = false;
};

}  // namespace

void UseGameServices(Outside& outside) {
    Platform::GameServices::Use<LocalServices>(outside);
}

}  // namespace Practice

#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/system/Replaceable.h"

namespace Platform {

// The store's achievements and leaderboards. With the one to start with, nobody can sign in.
class GameServices : public Replaceable<GameServices> {
public:
    struct LocalUser {
        bool authenticated = false;
        std::string id;
        std::string userName;
    };

    static std::shared_ptr<GameServices> MakeDefault() { return std::make_shared<GameServices>(); }

    virtual LocalUser User() const { return {}; }
    virtual void Authenticate(Handler<bool> done) { done(false); }
    virtual void ReportProgress(const std::string& /*achievementId*/, double /*percent*/, Handler<bool> done) {
        done(false);
    }
    virtual void ShowAchievementsUI() {}
    virtual void ShowLeaderboardUI() {}
};

}  // namespace Platform

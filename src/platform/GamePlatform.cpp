/*
 * Signs the player in to the store's game services, opens their achievement and leaderboard
 * screens, and keeps three sign-in flags in Prefs. SignIn leaves its callback in cbResult, and
 * LoginCallBack answers it when the services reply; the two screens join that path through
 * SignInThen. What is thrown inside SignIn or LoginCallBack is logged and goes no further.
 */
#include "platform/GamePlatform.h"

#include "core/log/AppLogger.h"
#include "engine/scene/Node.h"
#include "engine/system/Prefs.h"
#include "platform/outside/GameServices.h"
#include "tables/Tables.h"
#include "tables/rows/CGoogleAchv.h"

using Platform::GameServices;

DESCRIBE(GamePlatform) {}

namespace {

constexpr char IS_LOGIN[] = "PPIsLogin", AUTH_TYPE[] = "PPAuthType", CHANGE_PLATFORM_TYPE[] = "PPChangePlatformType";

struct TheGamePlatform {
    Ref<GamePlatform> instance;
};

// Saves with every write, so that a flag does not depend on someone else's later Save.
void Store(const char* key, int value) {
    Prefs::SetInt(key, value);
    Prefs::Save();
}

}  // namespace

Ref<GamePlatform> GamePlatform::Inst() {
    if (!IfMade()) {
        const Ref<Node> node = Node::Create("GamePlatform");
        node->persistent = true;
        Service<TheGamePlatform>().instance = node->Add<GamePlatform>();
    }
    return IfMade();
}

Ref<GamePlatform> GamePlatform::IfMade() {
    return Service<TheGamePlatform>().instance;
}

// UNSET marks a flag that was never written, which keeps a stored 0 distinct from no value at all.
// The other two getters work the same way.
int GamePlatform::IsLogin() const {
    return Prefs::GetInt(IS_LOGIN, UNSET);
}

void GamePlatform::SetIsLogin(int value) {
    Store(IS_LOGIN, value);
}

int GamePlatform::AuthType() const {
    return Prefs::GetInt(AUTH_TYPE, UNSET);
}

void GamePlatform::SetAuthType(int value) {
    Store(AUTH_TYPE, value);
}

int GamePlatform::ChangePlatformType() const {
    return Prefs::GetInt(CHANGE_PLATFORM_TYPE, UNSET);
}

void GamePlatform::SetChangePlatformType(int value) {
    Store(CHANGE_PLATFORM_TYPE, value);
}

void GamePlatform::SignIn(CbResult cb) try {
    // An empty cb leaves an earlier callback in place, which then gets the next answer.
    if (cb) cbResult = std::move(cb);
    // cbResult is emptied before the call, so a callback that calls SignIn again can leave a new
    // one there.
    if (GameServices::Inst().User().authenticated) return std::exchange(cbResult, nullptr)(false);
    GameServices::Inst().Authenticate(On(this, &GamePlatform::LoginCallBack));
} catch (const std::exception& error) {
    AppLogger::OnException(error);
}

void GamePlatform::LoginCallBack(bool result) try {
    // Set before the callback runs, so that the callback already reads it as true.
    IsLoaded = true;
    if (result) {
        const GameServices::LocalUser user = GameServices::Inst().User();
        AppLogger::Debug("LoginCallBack. id:{0}, userName:{1}", user.id, user.userName);
    }
    std::exchange(cbResult, nullptr)(result);
} catch (const std::exception& error) {
    AppLogger::OnException(error);
}

void GamePlatform::CompleteAchievement(const std::string& aid) {
    GameServices::Inst().ReportProgress(aid, 100, nullptr);
}

void GamePlatform::IncAchievement(int idx, int score) {
    // An idx without a row in the table is passed over silently.
    if (const auto row = Table::Reader().GoogleAchv.Find(idx))
        AppLogger::Debug("IncAchievement.1. name:{0}, value:{1}", row.GID(), score);
}

void GamePlatform::ShowAchievementUI() {
    const Action show = [] { GameServices::Inst().ShowAchievementsUI(); };
    if (!GameServices::Inst().User().authenticated) SignInThen(show);
    show();
}

void GamePlatform::ShowLeaderboardUI() {
    const Action show = [] { GameServices::Inst().ShowLeaderboardUI(); };
    GameServices::Inst().User().authenticated ? show() : SignInThen(show);
}

// Only a success goes on: LoginCallBack(true) sets IsLoaded and answers a SignIn that still waits,
// and then the screen opens.
void GamePlatform::SignInThen(Action show) {
    GameServices::Inst().Authenticate({this, [this, show](bool success) {
                                           if (!success) return;
                                           LoginCallBack(true);
                                           show();
                                       }});
}

#pragma once

#include <string>

#include "engine/scene/Component.h"

// The store's game services (Platform::GameServices), and three flags of the sign-in that stay on the device.
class GamePlatform : public Component {
    COMPONENT(GamePlatform, Component)

public:
    using CbResult = Handler<bool>;

    static constexpr int UNSET = -100;

    // The one instance, made on first use; and the same without making it.
    static Ref<GamePlatform> Inst();
    static Ref<GamePlatform> IfMade();

    // Above 0, the start-up does not look the account up again.
    int IsLogin() const;
    void SetIsLogin(int value);
    int AuthType() const;
    void SetAuthType(int value);
    int ChangePlatformType() const;
    void SetChangePlatformType(int value);

    // A player who is signed in already gets false at once.
    void SignIn(CbResult cb);
    void LoginCallBack(bool result);
    void CompleteAchievement(const std::string& aid);
    void IncAchievement(int idx, int score);  // only logs
    void ShowAchievementUI();
    void ShowLeaderboardUI();
    void Ready() {}

    bool IsLoaded = false;    // a sign-in has ended, whatever its outcome
    int tmpAuthType = UNSET;  // becomes AuthType when the account is linked

private:
    void SignInThen(Action show);

    CbResult cbResult;
};

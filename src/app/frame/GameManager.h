#pragma once

#include <optional>
#include <string>

#include "app/frame/CapturedLog.h"
#include "app/frame/Reports.h"
#include "engine/scene/Component.h"

class GamePlatform;
class Sound;
namespace Platform {
class Ads;
class IAPBase;
}  // namespace Platform

// The one component that lives as long as the process: it steps the connection, keeps the log, plays the music, holds
// the store and advertisement components, reloads the account and gathers level-ups. Lower floors reach it as
// Core::Application.
class GameManager : public Component {
    COMPONENT(GameManager, Component)

    // The root under which pooled scene objects wait.
    class CPool : public Component {
        COMPONENT(CPool, Component)

        // Frees at most one long-idle object on each level that it walks.
        void CheckExpireObject();
    };

    // None before the logo scene has made it.
    static Ref<GameManager> Inst();

    const Ref<CPool>& GoPool() const { return _poolGo; }
    Ref<::Platform::Ads> Ads() const;
    Ref<::Platform::IAPBase> IAP();  // none in a market without a store
    GamePlatform& Platform();

    // The track that already plays goes on untouched.
    Ref<Sound> PlayBGM(int id);
    void StopBGM();
    void StartBGM();  // the last track, from its start
    void EndBGM();    // until a scene asks for the next

    // How many plain stage clears one end report gathers.
    int ScenarioEndDelay();

    Reports reports;

    // Connects anew, reports what has gathered, fetches the account and loads the scene: from the next frame on, and
    // once for all who want it meanwhile. Nothing before the start-up has loaded an account, or after the connection's
    // end.
    void Reload();
    void ReloadAndTell();  // and the player reads why
    bool IsReloading() const { return reload != Loading::NONE; }

    void SaveLog() const { LogList.Save(); }
    void LoadLog() { LogList.Load(); }
    std::string GetLogMessage() const { return LogList.Stored(); }
    int LogCount() const { return LogList.Count(); }
    void ShowLog();  // toggles the developer console

    void CompleteGoogleAchievement(int partyLv);

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnQuit() override;

private:
    void HandleLog(const std::string& message, const std::string& stack, LogType type);
    void AskForAccount();
    void OnAccountRecv(const std::string& result, const std::string& reply, const Ref<App::Net::ReqBase>& req);

    enum class Loading { NONE, WANTED, ASKED };

    CapturedLog LogList;
    Ref<CPool> _poolGo;
    Ref<Component> ads, iap;
    Ref<Sound> bgPlay;
    int now = 0;  // the track that plays
    std::optional<int> scenarioEndDelay;
    Loading reload = Loading::NONE;
    bool tellsReload = false;
};

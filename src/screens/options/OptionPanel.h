#pragma once

#include "platform/sdk/Push.h"
#include "ui/panels/base/TSBasePanel.h"

class Button;
class Label;
class OptionLanguagePanel;

// The player's settings in rows: sounds, notices and language, the sign-ins that can be linked, and the ways to the
// publisher's own pages. A row that does not apply is not shown.
class OptionPanel : public TSBasePanel {
    COMPONENT(OptionPanel, TSBasePanel)

    // The kinds of rows, in the order of `optionList`.
    enum OptionType {
        USER_ID,
        USER_ZONE,
        USER_CSCODE,
        BGM,
        ZYX,
        PUSH,
        NIGHT_PUSH,
        LANGUAGE,
        GOOGLE_PLATFORM,
        FACEBOOK_PLATFORM,
        VREL_PLATFORM,
        GAMECENTER_PLATFORM,
        APPLE_PLATFORM,
        INTRO_COMIC,
        COMMUNITY,
        CS,
        PRIVACY,
        GAME_PUSH
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override { SetData(); }
    bool ActionAndroidBackButton() override;
    void SetLanguage(const std::string& code);

private:
    struct OptionButton {
        RECORD(OptionButton)
        void SetState(bool on) const;

        Ref<Node> prefab, onObj, offObj;
        Ref<Button> button;
        Ref<Label> title, msg;
    };

    void OnCreate() override;

    void SetData();
    void SetVersion();
    void SetCSCode();
    void ShowSounds();
    void ShowSignIns();
    void ApplyOption();

    void OnClickAppExit();
    void ClickAccountResetBtn();
    void ClickShowProfileBtn();
    void ClickMusicBtn();
    void ClickSoundEffBtn();
    void ClickLanguageBtn();
    void ClickSelectLanguageCloseBtn();
    void ClickIntroBtn();
    void ClickCafeBtn();
    void ClickInquiryBtn();
    void ClickTermBtn();

    // Notices: OptionPanelNotices.cpp.
    void ClickPushBtn();
    void ClickNightPushBtn();
    void ClickLocalPushBtn();
    void SendConsent(bool byDay, bool atNight);
    void onVRELManagerGetRemotePush(bool success, const std::string& message, const vrel::RemotePush& consent);
    void ShowConsent();
    void EndReminders();
    void ShowReminders();

    std::vector<OptionButton> optionList;
    Ref<Node> buttonClose, buttonLanguageClose;
    Ref<Label> labelVersion, labelDid;
    Ref<OptionLanguagePanel> languagePanel;

    // What the publisher may send, by its last answer.
    bool isNoticePush = false, isNightPush = false;
};

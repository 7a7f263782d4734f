/*
 * Runs the options: sounds, reminders, sign-ins, language and the ways to support and terms.
 * OnCreate ties the rows to their actions, and Init passes through SetData, which hides all rows
 * and then shows those that apply. A sound switch changes the user's option first and sends it
 * afterwards, while the language is stored only after the server's answer. That answer and the
 * support code may come after the panel has closed, so their handlers hold a lease on it.
 */
#include "screens/options/OptionPanel.h"

#include "core/links/Application.h"
#include "core/links/Popups.h"
#include "core/settings/CInfo.h"
#include "core/settings/Const.h"
#include "core/settings/GameOption.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/scene/Loop.h"
#include "engine/widgets/Button.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/AccountState.h"
#include "net/operations/SignIn.h"
#include "platform/manager/AccountLinks.h"
#include "platform/manager/VRELManager.h"
#include "screens/options/AccountLink.h"
#include "screens/options/OptionLanguagePanel.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/RanksAndRegions.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/widgets/EffectSound.h"

DESCRIBE_RECORD(OptionPanel::OptionButton) {
    FIELD(prefab, button, title);
    // Not each row has a text or a switch. SetState uses both pictures without a test, so it is
    // only for rows that have them.
    OPTIONAL_FIELD(msg, onObj, offObj);
}

DESCRIBE(OptionPanel) {
    FIELD(optionList, buttonClose, buttonLanguageClose, labelVersion, labelDid, languagePanel);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonLanguageClose, ClickSelectLanguageCloseBtn);
    METHOD(OnClickAppExit);
}

namespace {

using namespace App::Net;
using Global::Data::User;
using Platform::AccountLinks::IsLinked;
using vrel::AuthV4::ProviderType;

// Ties each sign-in to its row, for the taps in OnCreate and the state in ShowSignIns alike. Mind
// the two Apple entries: APPLE belongs to the GAMECENTER_PLATFORM row, SIGNIN_APPLE to
// APPLE_PLATFORM.
constexpr std::pair<ProviderType, OptionPanel::OptionType> SIGN_INS[] = {
    {ProviderType::GOOGLE, OptionPanel::GOOGLE_PLATFORM},
    {ProviderType::FACEBOOK, OptionPanel::FACEBOOK_PLATFORM},
    {ProviderType::VREL, OptionPanel::VREL_PLATFORM},
    {ProviderType::APPLE, OptionPanel::GAMECENTER_PLATFORM},
    {ProviderType::SIGNIN_APPLE, OptionPanel::APPLE_PLATFORM}};

void IgnoreViewEnd(bool, const std::string&) {}

}  // namespace

void OptionPanel::OptionButton::SetState(bool on) const {
    onObj->SetActive(on);
    offObj->SetActive(!on);
}

void OptionPanel::OnCreate() {
    const std::pair<OptionType, void (OptionPanel::*)()> actions[] = {{USER_ID, &Self::ClickAccountResetBtn},
                                                                      {USER_CSCODE, &Self::ClickShowProfileBtn},
                                                                      {BGM, &Self::ClickMusicBtn},
                                                                      {ZYX, &Self::ClickSoundEffBtn},
                                                                      {PUSH, &Self::ClickPushBtn},
                                                                      {NIGHT_PUSH, &Self::ClickNightPushBtn},
                                                                      {GAME_PUSH, &Self::ClickLocalPushBtn},
                                                                      {LANGUAGE, &Self::ClickLanguageBtn},
                                                                      {INTRO_COMIC, &Self::ClickIntroBtn},
                                                                      {COMMUNITY, &Self::ClickCafeBtn},
                                                                      {CS, &Self::ClickInquiryBtn},
                                                                      {PRIVACY, &Self::ClickTermBtn}};
    // Add joins a handler to those already there, so this belongs in a step that runs once; a
    // repeat would make one tap act twice, and a switch would flip back.
    for (const auto& [kind, action] : actions) optionList.at(kind).button->onClick.Add(On(this, action));
    for (const auto& [provider, kind] : SIGN_INS)
        optionList.at(kind).button->onClick.Add(this, [this, provider = provider] {
            // Asked at the tap rather than at creation, so a sign-in linked in the meantime is
            // left alone. After a successful link ShowSignIns redraws the rows.
            if (!IsLinked(provider)) LinkAccount(provider, On(this, &Self::ShowSignIns));
        });
    languagePanel->Init(On(this, &Self::SetLanguage));
    SetVersion();
}

void OptionPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // The list may still be open from the last visit.
    languagePanel->SetActive(false);
    SetData();
}

// The comic and the languages lie over the rows.
bool OptionPanel::ActionAndroidBackButton() {
    // One press closes one layer, the comic before the languages. False says that neither was
    // open, so the press is still unused.
    if (Global::UI::Panel().IsComicOpen()) {
        Global::UI::Panel().CloseComic();
        return true;
    }
    // Read before the next line hides the list, or the result would be false every time.
    const bool hadLanguages = languagePanel->GetNode()->IsActive();
    languagePanel->SetActive(false);
    return hadLanguages;
}

void OptionPanel::SetVersion() {
    const std::string& branch = Global::Info().Branch;
    const bool isLive = branch == "live";
    // A branch called "test" puts "test." before the version, while "live" adds nothing.
    labelVersion->SetText(
        Text::Format("{0} {1}{2}", Util::UIText("UI_ETC_040"), isLive ? "" : branch + ".", App::Const::FullVersion()));
    labelDid->GetNode()->SetActive(!isLive);
    labelDid->SetText("did : " + vrel::AuthV4::getPlayerInfo().did);
}

void OptionPanel::SetData() {
    // Everything goes off first, so a row that no later step turns on stays hidden. The sign-ins
    // follow in ShowSignIns, and the support code's row waits for the server.
    for (const OptionButton& row : optionList) row.prefab->SetActive(false);
    for (const OptionType kind : {USER_ZONE, BGM, ZYX, GAME_PUSH, LANGUAGE, INTRO_COMIC, COMMUNITY, CS, PRIVACY})
        optionList[kind].prefab->SetActive(true);
    optionList[USER_ID].prefab->SetActive(Table::ConstInt("Option_ResetAccountBtn_On") == 1);
    optionList[USER_ZONE].msg->SetText(Util::GetGlobalZoneName(User().CountryCode()));
    optionList[LANGUAGE].title->SetText(
        Text::Format(Util::UIText("UI_CURRENT_LANGUAGE_TEXT"), OptionLanguagePanel::CurrentName()));
    ShowSounds();
    ShowSignIns();
    SetCSCode();

    ShowReminders();
    VRELManager::shared()->getRemotePush(On(this, &Self::onVRELManagerGetRemotePush));
}

void OptionPanel::ShowSounds() {
    GameOption::Remember(User().Option()->_l);
    optionList[BGM].SetState(User().Option()->_b == 1);
    optionList[ZYX].SetState(User().Option()->_e == 1);
}

void OptionPanel::ShowSignIns() {
    for (const auto& [provider, kind] : SIGN_INS) {
        // The user's list decides whether a sign-in is offered; a linked one that is missing there
        // stays hidden too.
        optionList[kind].prefab->SetActive(std::ranges::count(User().provideList, provider) > 0);
        optionList[kind].SetState(IsLinked(provider));
    }
}

// What a player tells the support.
void OptionPanel::SetCSCode() {
    const auto request = Make<PidGet::Req>();
    // An id that is no number is sent as 0.
    request->uid = TryParseInt64(User().Uid()).value_or(0);
    const auto take = [self = Lease(this)](const PidGet::Ack& ack) {
        if (!self) return;
        const OptionButton& row = self->optionList[USER_CSCODE];
        // The row appears only together with its code, so a lost answer leaves it hidden.
        row.prefab->SetActive(true);
        row.msg->SetText(Text::Of(ack.pid));
    };
    Ask<PidGet>(request, take, {.mayGetLost = true});
}

void OptionPanel::ApplyOption() {
    const auto request = Make<OptionSet::Req>();
    // Sends the user's own option, which the switches have already changed. Nothing here takes the
    // change back if the request fails, so the new setting stays in use.
    request->option = User().Option();
    Ask<OptionSet>(request, nullptr, SILENTLY, {.mayGetLost = true});
}

void OptionPanel::ClickMusicBtn() {
    // A reference into the user's option, so the switch below changes what ApplyOption sends and
    // ShowSounds draws. 0 becomes 1, and any other value becomes 0.
    int& music = User().Option()->_b;
    music = music == 0;
    ApplyOption();
    ShowSounds();
    music == 1 ? Core::Application::Inst().StartBGM() : Core::Application::Inst().StopBGM();
}

void OptionPanel::ClickSoundEffBtn() {
    int& sounds = User().Option()->_e;
    sounds = sounds == 0;
    if (sounds == 1) EffectSound::Inst()->PlayOneShot("Sound/ui_toggle");  // its tap came too early to be heard
    ApplyOption();
    ShowSounds();
}

void OptionPanel::ClickLanguageBtn() {
    languagePanel->SetActive(true);
}

void OptionPanel::ClickSelectLanguageCloseBtn() {
    languagePanel->SetActive(false);
}

// The account gets it only once the server has agreed. Until the next start the game goes on in its old language.
void OptionPanel::SetLanguage(const std::string& code) {
    if (!Table::Reader().Language.Contains(code)) return;
    const auto request = Make<OptionSet::Req>();
    // Works on a copy: the user's option must keep the old language if the server refuses.
    request->option = Make<Option>(*User().Option());
    request->option->_l = code;
    // Closing the panel during the request drops only the mark in the list; the code is still
    // stored and the message that ends the game still appears.
    const auto take = [self = Lease(this), code](const OptionSet::Ack&) {
        User().Option()->_l = code;
        GameOption::Remember(code);
        if (self) self->languagePanel->ChangeButtonStatus(code);
        Global::UI::Panel().ShowPanel(Core::MessageOpening{.text = Util::UIText("UI_LANGUAGE_CHANGE_AND_EXIT_APP_TEXT"),
                                                           .action = [] { Loop::Quit(); },
                                                           .actsByItself = true});
    };
    Ask<OptionSet>(request, take, {.covered = true});
}

void OptionPanel::ClickAccountResetBtn() {
    // Runs after the yes, and the game quits once the server has confirmed.
    const auto withdraw = [] {
        Ask<Withdraw>(Make<Withdraw::Req>(), [](const Withdraw::Ack&) { Loop::Quit(); }, {.covered = true});
    };
    Global::UI::Panel().ShowPanel(
        App::UI::QuestionOpening{.title = "UI_ETC_142", .text = "UI_ETC_143", .yes = withdraw});
}

void OptionPanel::OnClickAppExit() {
    Loop::Quit();
}

void OptionPanel::ClickIntroBtn() {
    Global::UI::Panel().ShowComic(true);
}

// This view and the three below report their end to IgnoreViewEnd, so a view that fails to open
// changes nothing in the panel.
void OptionPanel::ClickShowProfileBtn() {
    VRELManager::shared()->showProfile(&IgnoreViewEnd);
}

void OptionPanel::ClickCafeBtn() {
    VRELManager::shared()->showCafe(&IgnoreViewEnd);
}

void OptionPanel::ClickInquiryBtn() {
    VRELManager::shared()->showInquiry(&IgnoreViewEnd);
}

void OptionPanel::ClickTermBtn() {
    VRELManager::shared()->showTerms(&IgnoreViewEnd);
}

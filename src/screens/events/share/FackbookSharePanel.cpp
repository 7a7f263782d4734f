/*
 * Builds a boast from the newest event, hands it to the platform's share sheet and then asks the
 * server for the reward. Init and Reload both go through SetData, which words the text and shows
 * how many shares are used up. A press on the share button runs ClickShareBtn, then
 * OnShowUAShareCB with the sheet's result, then FBShareCallback, which sends the request. The flag
 * isSharing spans that whole chain, so a second press meanwhile does nothing.
 */
#include "screens/events/share/FackbookSharePanel.h"

#include "core/log/AppLogger.h"
#include "core/settings/CInfo.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Label.h"
#include "model/rules/EventGifts.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "platform/manager/VRELManager.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CLanguage.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/EventScreens.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

DESCRIBE(FackbookSharePanel) {
    FIELD(GOCloseBtn, GONeverSee, GOOneDay, GOFacebackShare, LBTitleInfo, LBDesc);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(GONeverSee, ClickWatchBtn);
    CLICK(GOOneDay, ClickWatchBtn);
    CLICK(GOFacebackShare, ClickShareBtn);
}

using App::Net::FacebookPost;
using Util::UIText;

void FackbookSharePanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    isSharing = false;
    SetData();
}

void FackbookSharePanel::SetData() {
    SetInfo();
    SetDesc();
}

void FackbookSharePanel::SetInfo() {
    shareContent = ShareText();
    LBTitleInfo->SetText(shareContent);
}

// A hero outranks a weapon, and the party level is what remains when neither id is set. The ids
// count as absent when they are zero.
std::string FackbookSharePanel::ShareText() const {
    const auto news = data.Get<App::UI::ShareOpening>(0);
    if (news.hero)
        return Text::Format(UIText("FB_SHARE_04"), Global::UI::Data().Unit()[news.hero]->Desc().Name, news.grade);
    if (!news.weapon) return Text::Format(UIText("FB_SHARE_02"), news.partyLevel);
    const auto weapon = Table::Reader().Arms[news.weapon];
    // Grades 4 and 5 put a grade name before the weapon's name: grade 4 reads the key
    // UI_ArmGradeName_004. Other grades pass an empty string for that place in the text.
    const bool isNamed = weapon.Grade() == 4 || weapon.Grade() == 5;
    const std::string grade = isNamed ? UIText(Text::Format("UI_ArmGradeName_00{0}", weapon.Grade())) : "";
    return Text::Format(UIText("FB_SHARE_03"), grade, weapon.Name());
}

void FackbookSharePanel::SetDesc() {
    const int shared = Global::Data::User().FbPost()->Count();
    LBDesc->SetText(Text::Format(UIText("FB_SHARE_08"), shared, RoundToInt(Table::Const("Daily_FacebookShare_Limit"))));
}

// The captions of these buttons say what is remembered; their names say it the other way round.
void FackbookSharePanel::ClickWatchBtn(const Ref<Node>& go) {
    Core::LocalOpiton& option = Global::Info().LocalOption();
    if (go == GONeverSee) option.SetFBShareOndayDeny(true);
    if (go == GOOneDay) option.SetFBShareEveryDeny(true);
    Global::Info().SaveLocalOption();
    EndPanel();
}

void FackbookSharePanel::ClickShareBtn() {
    // The exchange sets the flag and returns its old value in one step. A failed share or a
    // refused request clears it again, and so does the next Init.
    if (std::exchange(isSharing, true)) return;
    AppLogger::Debug("FackbookSharePanel.ClickShareBtn");
    const auto language = Table::Reader().Language.Find(Global::Info().Language);
    VRELManager::shared()->showUAShare(shareContent, language ? language.FacebookPostUrl() : "",
                                       On(this, &Self::OnShowUAShareCB));
}

void FackbookSharePanel::OnShowUAShareCB(bool success, const std::string& /*message*/) {
    if (success) return FBShareCallback();
    isSharing = false;
    Global::UI::Panel().ShowError(UIText("FB_SHARE_FAIL"));
}

void FackbookSharePanel::FBShareCallback() {
    AppLogger::Debug("FackbookSharePanel.FBShareCallback");
    // The answer is booked even when the panel has gone by then; the lease merely decides whether
    // there is still a window to close.
    const auto take = [self = Lease(this)](const FacebookPost::Ack& ack) {
        AppLogger::Debug("FackbookSharePanel.OnReqFackbookPost");
        App::Data::Take(ack);
        if (self) self->EndPanel();
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        App::Net::ShowRefusal(result);
        if (self) self->isSharing = false;
    };
    Ask<FacebookPost>(Make<FacebookPost::Req>(), take, refused, {.covered = true});
}

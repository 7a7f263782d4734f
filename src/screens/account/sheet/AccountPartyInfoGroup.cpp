/*
 * Writes how far the party has come, what its last return brought and how fast it goes on offline.
 * SetBasicInfo fills the labels and ends in SetOffline, which works out the pace anew on each
 * call. Nothing is kept between calls, so calling again is enough to follow the party.
 */
#include "screens/account/sheet/AccountPartyInfoGroup.h"

#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/rules/OfflinePace.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"

DESCRIBE(AccountPartyInfoGroup) {
    FIELD(labelMapName, labelMaxStage, labelMaxWarpableStage, labelAccExp, labelNumReturn, labelStagePerMin,
          labelExpPerMin, labelOffLimitStage, labelOffSpeed, labelTimeToMaxStage, labelTimeToMaxStageObj);
}

using Global::Data::User;

namespace {

// Rounds to steps of 1 / stepsInOne: 3.14159 with 10 becomes 31.4159, then 31, then 3.1. In the
// default rounding mode an exact half goes to the even side, so 0.25 with 10 gives 0.2.
double Rounded(double value, double stepsInOne) {
    return std::nearbyint(value * stepsInOne) / stepsInOne;
}

}  // namespace

void AccountPartyInfoGroup::SetBasicInfo() {
    const App::Net::Account::Reborn& returns = *User().Reborn();
    // A value of last below 1 counts as no return yet, and both figures per minute then read 0.
    const bool hasReturned = returns.last >= 1;
    labelMapName->SetText(User().CurrentMapName());
    labelMaxStage->SetText(Text::Of(User().MaxLv()));
    labelMaxWarpableStage->SetText(Text::Of(User().BestMaxLv()));
    labelAccExp->SetText(User().GetExpAccumMap().ToDisplay(false));
    labelNumReturn->SetText(Text::Of(returns.count));
    labelStagePerMin->SetText(hasReturned ? Text::Of(returns.stagePerMin) : "0");
    labelExpPerMin->SetText(hasReturned ? BigInteger(returns.karmaPerMin).ToDisplay(false) : "0");
    SetOffline();
}

void AccountPartyInfoGroup::SetOffline() {
    const App::Data::OfflinePace pace;
    const float speed = pace.StagesPerMinute();
    const std::string stages = Text::Of(Rounded(speed, 10)) + (pace.IsHighest() ? " MAX" : "");
    // The bonus is a fraction, so 0.12346 is written as 12.35%.
    labelOffSpeed->SetText(Text::Format("{0}% ", Rounded(pace.bonus * 100, 100)) +
                           Text::Format(Util::UIText("UI_ETC_207"), stages));

    const int limit = Global::Info().MaxEnableLv, left = limit - User().Stage();
    labelOffLimitStage->SetText(Text::Of(limit));
    // A time needs stages left and a pace above 0; the same test keeps the division below from
    // dividing by zero.
    labelTimeToMaxStageObj->SetActive(left > 0 && speed > 0);
    if (left <= 0 || speed <= 0) return;
    const LocalTime now = Global::Utils().ToLocalTime();
    // With 60 stages left at 1.5 a minute this is 40 minutes, so 2400 seconds are added. The exact
    // speed is used, not the rounded one on the label.
    labelTimeToMaxStage->SetText(Util::ConvertLaterTimeToLang(now, now.AddSeconds(left / speed * 60), false));
}

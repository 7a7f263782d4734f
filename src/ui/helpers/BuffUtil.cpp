/*
 * Reads the coupons from the user's assets and multiplies karma by ten while at least one is left.
 * GetAppliedKarma takes no coupon away; ResetRemainCount sets the count from a record.
 */
#include "ui/helpers/BuffUtil.h"

#include "model/user/User.h"
#include "tables/texts/UIText.h"

namespace BuffUtil::KarmaX10 {

namespace {

Ref<App::Data::Asset> Coupons() {
    return Global::Data::User().Assets()[App::Enum::ASSET::REBORN_KARMA_X10_BUFF_ITEM];
}

}  // namespace

int RemainCount() {
    return Coupons()->Value().IntValue();
}

std::string LocalizedTextOnApply() {
    return Text::Format(Util::UIText("UI_Event_40"), RemainCount());
}

double GetAppliedKarma(double karma) {
    return RemainCount() >= 1 ? karma * 10 : karma;
}

void ResetRemainCount(const Ref<App::Net::Asset>& record) {
    if (record) Coupons()->SetCost(record->value);
}

}  // namespace BuffUtil::KarmaX10

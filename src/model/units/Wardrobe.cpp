/*
 * Works out when a costume's use ends and carries purchases and changes of clothes into the
 * account. Stats are worked out again only after the new costume is in place, because they are to
 * reflect it.
 */
#include "model/units/Wardrobe.h"

#include "core/enums/USE_PERIOD.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "model/rules/ArmBox.h"
#include "model/units/PC.h"
#include "model/user/User.h"

namespace App::Data {

using Enum::USE_PERIOD;
using Global::Data::User;

int64_t EndOfUse(const TBL::Data::CCostume& costume, int64_t begin) {
    if (costume.UseperiodType() == USE_PERIOD::FOR_DAYS)
        return begin + ParseInt(costume.UseperiodOpt()) * LocalTime::secondsPerDay;
    if (costume.UseperiodType() == USE_PERIOD::UNTIL_A_DATE)
        return Global::CUtils::ToSecs(LocalTime::Parse(costume.UseperiodOpt()));
    return Enum::NEVER_ENDS;
}

bool IsPastItsDate(const TBL::Data::CCostume& costume) {
    // The 0 is only a filler: an end that is a fixed date does not depend on the beginning. The
    // very second of the end counts as past.
    return costume.UseperiodType() == USE_PERIOD::UNTIL_A_DATE && EndOfUse(costume, 0) <= Global::Utils().Secs();
}

void Take(const Net::CostumeBuy::Ack& ack) {
    User().CostumeMap().Set(ack.costume);
    User().Assets().ApplyRemain(ack.remain);
    User().ModifyStats();
}

void Take(const Net::IapEndProcess::Ack& ack) {
    if (ack.iap) User().IAPHistory().Add(ack.iap->ProuctId(), ack.iap);
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
}

void Wear(int charIdx, int costume) {
    if (const Ref<PC> wearer = User().FindPC(charIdx)) wearer->SetCostume(costume);
    User().ModifyStats();
}

}  // namespace App::Data

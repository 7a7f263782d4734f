#pragma once

#include <string>

#include "net/records/Asset.h"

// The coupon that gives a return ten times its karma.
namespace BuffUtil::KarmaX10 {

int RemainCount();
std::string LocalizedTextOnApply();
double GetAppliedKarma(double karma);
void ResetRemainCount(const Ref<App::Net::Asset>& record);  // none: nothing happens

}  // namespace BuffUtil::KarmaX10

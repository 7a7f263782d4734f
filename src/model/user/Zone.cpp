/*
 * Looks up the player's country code in the GlobalCountry table on each call, caching nothing.
 */
#include "model/user/Zone.h"

#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CGlobalCountry.h"

namespace Util {

int GetGlobalZoneID() {
    const auto country = Table::Reader().GlobalCountry.Find(Global::Data::User().CountryCode());
    return country ? country.ZoneID() : -100;
}

}  // namespace Util

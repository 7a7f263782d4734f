#pragma once

namespace App::Net {
struct IAP;
}
namespace TBL::Data {
struct CBilling;
}

namespace App::Data {

// Boosts that are bought with real money for a period. Several packages bring gold fever, one brings mine fever.
enum class Fever { GOLD, MINE };

inline constexpr int GOLD_FEVER = 67, MINE_FEVER = 562;  // the products that are offered again

// Whether a purchase still counts as made. One of a product that is sold in a window does while it waits for its
// delivery, and as long as that window is the present one.
bool CountsAsBought(const Net::IAP& purchase);

bool Brings(int product, Fever fever);
bool IsRunning(Fever fever);
bool HasRunOut(Fever fever);  // it was bought, and none of its packages runs any more

// The row of a period package that makes battles and dances richer at the moment; none for any other purchase. It runs
// by its date, which only a delivery moves: the state speaks of the latest purchase, which may have been cancelled.
const TBL::Data::CBilling* RunningPackage(const Net::IAP& purchase);
// A running package also doubles the speed.
bool HasSpeedPackage();

// Until when the bonus of MINE_FEVER or GOLD_FEVER lasts.
int64_t BonusEnd(int product);

}  // namespace App::Data

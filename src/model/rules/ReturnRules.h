#pragma once

namespace App::Data {

// A return with a coupon brings so much more karma.
inline constexpr int COUPON_FACTOR = 10;

}  // namespace App::Data

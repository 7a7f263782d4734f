/*
 * Does the arithmetic on a sign and a magnitude of 64-bit limbs, with the fraction kept apart as a
 * float. The operators settle signs and fractions and leave the integer parts to Sum, Product and
 * DivideMagnitudes, whose results carry no fraction. Results must be trimmed, because comparison
 * looks at sign and length before it looks at limbs. What outgrows the range throws GameError.
 */
#include "core/numbers/BigInteger.h"

#include <bit>

#include "engine/base/Error.h"
#include "engine/base/Text.h"

namespace Core {
namespace {
__extension__ using Wide = unsigned __int128;

constexpr uint64_t topBit = uint64_t{1} << 63;
constexpr const char* arithmeticOverflow = "Overflow or underflow in the arithmetic operation.";
constexpr const char* multiplicationOverflow = "Multiplication overflow.";

[[noreturn]] void Fail(const char* message) {
    throw GameError(message);
}

// How many of a fraction's six decimals count.
int FractionLength(float fraction) {
    // 0.25 gives 250000, loses four zeros and counts 2 decimals; 0 loses all six and counts none.
    int length = 6;
    for (long digits = std::lround(fraction * 1e6); length > 0 && digits % 10 == 0; digits /= 10) --length;
    return length;
}

// Writes `count` + 1 limbs.
void ShiftLimbsLeft(const uint64_t* from, int count, int bits, uint64_t* to) {
    uint64_t carry = 0;
    for (int i = 0; i < count; ++i) {
        to[i] = from[i] << bits | carry;
        // Shifting a 64-bit value by 64 is undefined, so a shift of 0 carries nothing.
        carry = bits ? from[i] >> (64 - bits) : 0;
    }
    to[count] = carry;
}

// One step of long division: takes as many divisors as fit out of the `count` + 1 limbs of `rest` and says how many.
// The divisor has at least two limbs, and its top bit is set.
uint64_t TakeMultiple(uint64_t* rest, const uint64_t* divisor, int count) {
    const Wide top = Wide{rest[count]} << 64 | rest[count - 1];
    Wide guess = top / divisor[count - 1];
    Wide left = top % divisor[count - 1];
    // The guess from the top limbs can be too high but not too low. The divisor's next limb brings
    // it down, and once the remainder outgrows a limb that test can no longer fail.
    while (guess >> 64 || (!(left >> 64) && guess * divisor[count - 2] > (left << 64 | rest[count - 2]))) {
        --guess;
        left += divisor[count - 1];
    }

    uint64_t borrow = 0;
    for (int i = 0; i < count; ++i) {
        const Wide taken = guess * divisor[i] + borrow;
        borrow = static_cast<uint64_t>(taken >> 64) + (rest[i] < static_cast<uint64_t>(taken));
        rest[i] -= static_cast<uint64_t>(taken);
    }
    const bool tooMany = rest[count] < borrow;
    rest[count] = 0;
    if (!tooMany) return static_cast<uint64_t>(guess);

    // The guess was still one too high, so one divisor is added back; the carry out of the top
    // cancels the borrow and is dropped.
    Wide carry = 0;
    for (int i = 0; i < count; ++i, carry >>= 64) rest[i] = static_cast<uint64_t>(carry += Wide{rest[i]} + divisor[i]);
    return static_cast<uint64_t>(guess - 1);
}
}  // namespace

const BigInteger BigInteger::MinusOne = -1;
const BigInteger BigInteger::Zero = 0;
const BigInteger BigInteger::One = 1;
const BigInteger BigInteger::Two = 2;
const BigInteger BigInteger::Ten = 10;

BigInteger::BigInteger(float value) {
    const float whole = std::floor(value);
    *this = std::abs(whole) < 1e18f ? BigInteger(static_cast<int64_t>(whole)) : BigInteger(static_cast<double>(whole));
    SetFraction(value - whole);
}

BigInteger::BigInteger(double value) : BigInteger() {
    if (value > -1 && value <= 0) return;  // there is no negative zero to carry the fraction
    // Whole values below 1e15 convert exactly; others go through text with five decimals, so 2.5
    // is read from "2.50000".
    const bool whole = std::abs(value) < 1e15 && value == std::floor(value);
    *this = whole ? BigInteger(static_cast<int64_t>(value)) : BigInteger(Text::Of(value, "F5"));
}

void BigInteger::SetFraction(double fraction) {
    // 0.99999999 would become 1.0f as a float; the cap keeps the fraction below 1.
    minority = std::min(static_cast<float>(fraction), std::nextafter(1.0f, 0.0f));
}

void BigInteger::Trim() {
    while (length > 0 && limbs[length - 1] == 0) --length;
    if (length > 0) return;
    // Zero has a single form: LongValue reads limbs[0] even when no limb is in use, and a negative
    // zero would compare below zero.
    limbs[0] = 0;
    negative = false;
}

// Only one magnitude with the top bit set fits: that of the most negative value.
void BigInteger::CheckRange(const char* overflow) const {
    if (length < maxLimbs || limbs[maxLimbs - 1] < topBit) return;
    const bool lowerLimbsSet = std::any_of(limbs, limbs + maxLimbs - 1, [](uint64_t limb) { return limb != 0; });
    if (!negative || limbs[maxLimbs - 1] != topBit || lowerLimbsSet) Fail(overflow);
}

void BigInteger::MultiplyAdd(uint64_t factor, uint64_t addend, const char* overflow) {
    Wide carry = addend;
    for (int i = 0; i < length; ++i, carry >>= 64) limbs[i] = static_cast<uint64_t>(carry += Wide{limbs[i]} * factor);
    if (carry && length == maxLimbs) Fail(overflow);
    if (carry) limbs[length++] = static_cast<uint64_t>(carry);
}

uint64_t BigInteger::DivideBy(uint64_t divisor) {
    uint64_t rest = 0;
    for (int i = length - 1; i >= 0; --i) {
        const Wide part = Wide{rest} << 64 | limbs[i];
        limbs[i] = static_cast<uint64_t>(part / divisor);
        rest = static_cast<uint64_t>(part - Wide{limbs[i]} * divisor);
    }
    Trim();
    return rest;
}

// Adds b as if its sign were bNegative, so subtraction needs no negated copy. For unlike signs the
// larger magnitude leads, gives the sign and leaves no final borrow: 5 - 8 becomes 8 - 5 with b's
// flipped sign, -3.
BigInteger BigInteger::Sum(const BigInteger& a, const BigInteger& b, bool bNegative, const char* overflow) {
    const bool sameSign = a.negative == bNegative;
    const bool aLeads = sameSign ? a.length >= b.length : CompareMagnitudes(a, b) >= 0;
    const BigInteger& large = aLeads ? a : b;
    const BigInteger& small = aLeads ? b : a;

    BigInteger sum;
    sum.length = large.length;
    sum.negative = aLeads ? a.negative : bNegative;
    uint64_t carry = 0;
    if (sameSign) {
        for (int i = 0; i < large.length; ++i) {
            const uint64_t part = large.limbs[i] + (i < small.length ? small.limbs[i] : 0);
            sum.limbs[i] = part + carry;
            // Either addition can wrap, but not both: a part that wrapped is at most 2^64 - 2 and
            // has room for the carry.
            carry = (part < large.limbs[i]) | (sum.limbs[i] < part);
        }
        if (carry && sum.length == maxLimbs) Fail(overflow);
        if (carry) sum.limbs[sum.length++] = 1;
        if (sum.length == maxLimbs) sum.CheckRange(overflow);
    } else {
        for (int i = 0; i < large.length; ++i) {
            const uint64_t part = large.limbs[i] - (i < small.length ? small.limbs[i] : 0);
            sum.limbs[i] = part - carry;
            carry = (part > large.limbs[i]) | (sum.limbs[i] > part);
        }
        sum.Trim();
    }
    return sum;
}

BigInteger BigInteger::Product(const BigInteger& a, const BigInteger& b) {
    uint64_t wide[2 * maxLimbs];
    int count = a.length + b.length;
    std::fill_n(wide, count, 0);
    for (int i = 0; i < a.length; ++i) {
        Wide carry = 0;
        for (int j = 0; j < b.length; ++j, carry >>= 64)
            wide[i + j] = static_cast<uint64_t>(carry += Wide{a.limbs[i]} * b.limbs[j] + wide[i + j]);
        // No earlier row reached this limb, so it is stored, not added.
        wide[i + b.length] = static_cast<uint64_t>(carry);
    }
    while (count > 0 && wide[count - 1] == 0) --count;
    if (count > maxLimbs) Fail(multiplicationOverflow);

    BigInteger product;
    std::copy_n(wide, count, product.limbs);
    product.length = static_cast<int16_t>(count);
    product.negative = count > 0 && a.negative != b.negative;
    product.CheckRange(multiplicationOverflow);
    return product;
}

void BigInteger::DivideMagnitudes(const BigInteger& a, const BigInteger& b, BigInteger& quotient, BigInteger& rest) {
    if (b.IsZero()) Fail("Attempted to divide by zero.");
    rest = a.Floor();
    rest.negative = false;
    quotient = 0;
    if (CompareMagnitudes(a, b) < 0) return;
    // TakeMultiple needs two divisor limbs, so a single one takes the short way.
    if (b.length == 1) {
        quotient = rest;
        rest = quotient.DivideBy(b.limbs[0]);
        return;
    }

    // Shifting both sides until the divisor's top bit is set leaves the quotient unchanged and
    // keeps TakeMultiple's guess close. The rest comes out shifted too and is moved back at the
    // end.
    const int shift = std::countl_zero(b.limbs[b.length - 1]);
    uint64_t left[maxLimbs + 1], divisor[maxLimbs + 1];
    ShiftLimbsLeft(a.limbs, a.length, shift, left);
    ShiftLimbsLeft(b.limbs, b.length, shift, divisor);

    quotient.length = static_cast<int16_t>(a.length - b.length + 1);
    // From the top down: each step leaves less than one divisor, which keeps the next quotient
    // limb within 64 bits.
    for (int i = quotient.length - 1; i >= 0; --i) quotient.limbs[i] = TakeMultiple(left + i, divisor, b.length);
    quotient.Trim();

    rest.length = b.length;
    for (int i = 0; i < b.length; ++i)
        rest.limbs[i] = static_cast<uint64_t>((Wide{left[i + 1]} << 64 | left[i]) >> shift);
    rest.Trim();
}

BigInteger operator+(const BigInteger& a, const BigInteger& b) {
    BigInteger sum = BigInteger::Sum(a, b, b.negative, arithmeticOverflow);
    const float fraction = a.minority + b.minority;
    // 1.5 + 2.75 gives 3 and 1.25, which becomes 4 and 0.25.
    if (fraction >= 1) ++sum;
    sum.minority = fraction >= 1 ? fraction - 1 : std::max(fraction, 0.0f);
    return sum;
}

BigInteger operator-(const BigInteger& a, const BigInteger& b) {
    // Flipping the sign here rather than negating b lets b be the most negative value, whose
    // negation throws.
    return BigInteger::Sum(a, b, !b.negative, arithmeticOverflow);
}

// With a fraction on either side both become fixed-point numbers of two to six decimals.
BigInteger operator*(const BigInteger& a, const BigInteger& b) {
    if (a.minority <= 0 && b.minority <= 0) return BigInteger::Product(a, b);

    uint64_t scale = 100;
    // 1.5 * 2.25 has a scale of 100: 150 * 225 = 33750, and divided by 100 * 100 that is 3 and
    // 0.375. At six decimals the square is 10^12, which still fits one limb.
    for (int n = std::max(FractionLength(a.minority), FractionLength(b.minority)); n > 2; --n) scale *= 10;
    const auto scaled = [&](BigInteger value) {
        value.negative = false;
        value.MultiplyAdd(scale, std::llrint(value.minority * static_cast<double>(scale)), multiplicationOverflow);
        return value;
    };

    BigInteger product = BigInteger::Product(scaled(a), scaled(b));
    const uint64_t square = scale * scale;
    product.SetFraction(static_cast<double>(product.DivideBy(square)) / static_cast<double>(square));
    return a.negative != b.negative ? -product : product;
}

// A dividend below the divisor gives hundredths; any other quotient is whole.
BigInteger operator/(const BigInteger& a, const BigInteger& b) {
    const bool small = a < b;
    BigInteger quotient, rest;
    BigInteger::DivideMagnitudes(small ? a * 100 : a, b, quotient, rest);
    // 3 / 4 is worked out as 300 / 4 = 75, which splits into 0 and 0.75.
    if (small) quotient.minority = static_cast<float>(quotient.DivideBy(100)) / 100;
    if (a.negative != b.negative) return -quotient;
    quotient.CheckRange(arithmeticOverflow);
    return quotient;
}

BigInteger operator%(const BigInteger& a, const BigInteger& b) {
    // A dividend of smaller magnitude is its own rest and keeps its fraction. Otherwise only the
    // sign is the dividend's: -7 % 3 is -1. A zero divisor gets past this test and fails in
    // DivideMagnitudes.
    if (BigInteger::CompareMagnitudes(a, b) < 0) return a;
    BigInteger quotient, rest;
    BigInteger::DivideMagnitudes(a, b, quotient, rest);
    return a.negative ? -rest : rest;
}

BigInteger BigInteger::operator-() const {
    if (IsZero()) return {};
    BigInteger negated = *this;
    negated.negative = !negative;
    negated.CheckRange("Overflow in negation.\n");
    return negated;
}

BigInteger& BigInteger::operator++() {
    // Sum gives no fraction, so it is kept aside and put back.
    const float fraction = minority;
    *this = Sum(*this, 1, false, "Overflow in ++.");
    minority = fraction;
    return *this;
}

BigInteger& BigInteger::operator--() {
    const float fraction = minority;
    *this = Sum(*this, 1, true, "Underflow in --.");
    minority = fraction;
    return *this;
}

BigInteger BigInteger::operator++(int) {
    const BigInteger before = *this;
    ++*this;
    return before;
}

BigInteger BigInteger::operator--(int) {
    const BigInteger before = *this;
    --*this;
    return before;
}

BigInteger BigInteger::Floor() const {
    BigInteger whole = *this;
    whole.minority = 0;
    return whole;
}

BigInteger BigInteger::Round() const {
    // 7.5 gives 8 and 7.4 gives 7; Ceil is reached only from 0.5 up, so a whole number stays as it
    // is.
    return minority >= 0.5f ? Ceil() : Floor();
}

BigInteger BigInteger::Ceil() const {
    return ++Floor();
}

size_t BigInteger::GetHashCode() const {
    // Covers the limbs in use and the sign but not the fraction, as equality ignores it too. Equal
    // values hash alike only while both are trimmed.
    return std::hash<std::string_view>()({reinterpret_cast<const char*>(limbs), length * sizeof *limbs}) + negative;
}

}  // namespace Core

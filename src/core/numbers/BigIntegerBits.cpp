/*
 * Carries out BigInteger's bitwise operators and shifts, and its conversions to and from bytes and
 * hex. The work happens in Bits, which turns sign and magnitude into two's complement of a fixed
 * width, and Value turns the result back. Shifts, single bits and the byte and hex output read
 * through From, so they agree on what lies outside the number.
 */
#include <bit>

#include "core/numbers/BigInteger.h"
#include "engine/base/Error.h"

namespace Core {

// An integer part as two's complement over all limbs.
struct BigInteger::Bits {
    static constexpr int count = maxLimbs * 64;

    Bits() = default;
    explicit Bits(const BigInteger& value) {
        std::copy_n(value.limbs, value.length, limbs.begin());
        if (value.negative) Negate();
    }

    template <class Word>
    static Bits OfWords(std::span<const Word> words) {
        constexpr size_t width = sizeof(Word) * 8;
        // Counts words, not their values, so leading zeros can make an input too long.
        if (words.size() * width > count) throw GameError("Byte overflow in constructor.");
        Bits bits;
        // The first word is the most significant: bytes 01 02 give 2 | 1 << 8 = 258. Input that
        // fills the whole width with its top bit set becomes negative in Value.
        for (size_t i = 0; i < words.size(); ++i)
            bits.limbs[i * width / 64] |= uint64_t{words[words.size() - 1 - i]} << (i * width % 64);
        return bits;
    }

    template <class Operation>
    static BigInteger Combine(const BigInteger& a, const BigInteger& b, Operation operation) {
        Bits bits(a);
        std::ranges::transform(bits.limbs, Bits(b).limbs, bits.limbs.begin(), operation);
        return bits.Value();
    }

    BigInteger Value() const {
        Bits magnitude = *this;
        // The lowest number negates to itself, and that pattern is also its right magnitude.
        if (IsNegative()) magnitude.Negate();
        BigInteger value;
        std::ranges::copy(magnitude.limbs, value.limbs);
        value.length = maxLimbs;
        value.negative = IsNegative();
        value.Trim();
        return value;
    }

    // Bit `start` and the 63 above it. Below the number there are zeros, above it its sign.
    uint64_t From(int64_t start) const {
        const auto limb = [&](int64_t i) {
            return i < 0 ? 0 : i < maxLimbs ? limbs[i] : IsNegative() ? UINT64_MAX : 0;
        };
        // A start of -3 gives shift 61 and limb -1, so the result is limb 0 moved left by 3. Shift
        // 0 takes no second limb, as shifting by 64 is undefined.
        const int shift = start & 63;
        return limb(start >> 6) >> shift | (shift ? limb((start >> 6) + 1) << (64 - shift) : 0);
    }

    // A negative `by` shifts left, and bits pushed past the top are lost. Right shifts round down:
    // -5 by 1 gives -3.
    BigInteger ShiftedRight(int64_t by) const {
        Bits shifted;
        for (int i = 0; i < maxLimbs; ++i) shifted.limbs[i] = From(i * 64 + by);
        return shifted.Value();
    }

    bool IsNegative() const { return limbs.back() >> 63; }

    void Negate() {
        bool carry = true;
        for (uint64_t& limb : limbs) {
            limb = ~limb + carry;
            // The added 1 passes on only through limbs that were 0.
            carry = carry && limb == 0;
        }
    }

    std::array<uint64_t, maxLimbs> limbs{};
};

BigInteger::BigInteger(std::span<const uint32_t> words) : BigInteger(Bits::OfWords(words).Value()) {}

BigInteger::BigInteger(std::span<const uint8_t> bytes) : BigInteger(Bits::OfWords(bytes).Value()) {}

BigInteger BigInteger::operator<<(int count) const {
    // Widened before the minus, so that the lowest int does not overflow.
    return Bits(*this).ShiftedRight(-int64_t{count});
}

BigInteger BigInteger::operator>>(int count) const {
    return Bits(*this).ShiftedRight(count);
}

BigInteger BigInteger::operator~() const {
    return *this ^ -1;
}

BigInteger BigInteger::operator&(const BigInteger& other) const {
    return Bits::Combine(*this, other, std::bit_and());
}

BigInteger BigInteger::operator|(const BigInteger& other) const {
    return Bits::Combine(*this, other, std::bit_or());
}

BigInteger BigInteger::operator^(const BigInteger& other) const {
    return Bits::Combine(*this, other, std::bit_xor());
}

int BigInteger::bitCount() const {
    if (negative) return Bits::count;
    return IsZero() ? 0 : length * 64 - std::countl_zero(limbs[length - 1]);
}

bool BigInteger::testBit(int bit) const {
    return Bits(*this).From(bit) & 1;
}

void BigInteger::setBit(int bit) {
    *this = *this | (BigInteger(1) << bit);
}

void BigInteger::unsetBit(int bit) {
    *this = *this & ~(BigInteger(1) << bit);
}

std::vector<uint8_t> BigInteger::getBytes() const {
    const Bits bits(*this);
    std::vector<uint8_t> bytes;
    // Highest byte first. 256 has 9 bits, so i starts at 1 and gives 01 00; zero still gives one
    // byte.
    for (int i = std::max(bitCount() - 1, 0) / 8; i >= 0; --i) bytes.push_back(static_cast<uint8_t>(bits.From(i * 8)));
    return bytes;
}

std::string BigInteger::ToHexString() const {
    const Bits bits(*this);
    std::string text;
    for (int i = std::max(bitCount() - 1, 0) / 4; i >= 0; --i) text += "0123456789ABCDEF"[bits.From(i * 4) & 15];
    return text;
}

}  // namespace Core

#pragma once
#include <compare>
#include <concepts>
#include <cstdint>
#include <iosfwd>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Core {

// The number of the economy and of combat: an integer of up to 4,480 bits and a small fraction, the `minority`.
// A value that never touches the heap. Whatever does not fit, and a division by zero, throws GameError.
//
// Its odd rules are seen by the server and stay: comparisons ignore the fraction, subtraction drops it, a quotient
// has one only when it is below 1, and Ceil() of 7 is 8. The fraction is added, so -2.5f is -3 and 0.5.
class BigInteger {
public:
    static constexpr int maxLength = 140;  // in words of 32 bits, as two's complement
    static const BigInteger MinusOne, Zero, One, Two, Ten;

    BigInteger() { limbs[0] = 0; }
    template <std::integral T>
    BigInteger(T value) : length(value != 0), negative(std::cmp_less(+value, 0)) {
        limbs[0] = negative ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value);
    }
    BigInteger(float value);
    BigInteger(double value);  // keeps five decimals
    BigInteger(std::string_view text, int radix = 10);
    BigInteger(const std::string& text) : BigInteger(std::string_view(text)) {}
    BigInteger(const char* text) : BigInteger(std::string_view(text)) {}
    explicit BigInteger(std::span<const uint32_t> words);  // most significant first
    explicit BigInteger(std::span<const uint8_t> bytes);   // most significant first

    BigInteger(const BigInteger& other) { *this = other; }
    BigInteger& operator=(const BigInteger& other) {
        length = other.length;
        negative = other.negative;
        minority = other.minority;
        limbs[0] = other.limbs[0];
        for (int i = 1; i < length; ++i) limbs[i] = other.limbs[i];
        return *this;
    }

    std::string ToString() const;                       // "12.5000"
    std::string ToString(int radix) const;              // the integer part
    std::string ToString(std::string_view unit) const;  // "n0" gives "1,234,567"
    std::string ToNet() const { return ToString(10); }
    float ToFloat() const;
    double ToDouble() const;
    int IntValue() const { return static_cast<int>(LongValue()); }  // the low bits, without a range check
    int64_t LongValue() const { return static_cast<int64_t>(negative ? 0 - limbs[0] : limbs[0]); }
    size_t GetHashCode() const;

    // The short form that screens show: "12.34a". With bTruncate, three leading digits get no decimals.
    std::string ToDisplay(bool bMinority = true, bool bTruncate = true) const;
    static std::string ToDisplay(double input, bool bMinority);
    static std::string ToDisplay(std::string_view output, float minority, bool bMinority, bool bTruncate);
    // The same of a percentage, without its sign. Beside 975% one reads 1,090% as more, and 1.09a% as less.
    std::string ToPercent(bool bTruncate = true) const;

    BigInteger Floor() const;
    BigInteger Round() const;
    BigInteger Ceil() const;

    bool IsZero() const { return length == 0; }
    bool IsNegative() const { return negative; }

    friend BigInteger operator+(const BigInteger& a, const BigInteger& b);
    friend BigInteger operator-(const BigInteger& a, const BigInteger& b);
    friend BigInteger operator*(const BigInteger& a, const BigInteger& b);
    friend BigInteger operator/(const BigInteger& a, const BigInteger& b);
    friend BigInteger operator%(const BigInteger& a, const BigInteger& b);
    BigInteger operator-() const;
    BigInteger& operator+=(const BigInteger& other) { return *this = *this + other; }
    BigInteger& operator-=(const BigInteger& other) { return *this = *this - other; }
    BigInteger& operator*=(const BigInteger& other) { return *this = *this * other; }
    BigInteger& operator/=(const BigInteger& other) { return *this = *this / other; }
    BigInteger& operator%=(const BigInteger& other) { return *this = *this % other; }
    BigInteger& operator++();
    BigInteger& operator--();
    BigInteger operator++(int);
    BigInteger operator--(int);

    friend bool operator==(const BigInteger& a, const BigInteger& b) { return Compare(a, b) == 0; }
    friend std::weak_ordering operator<=>(const BigInteger& a, const BigInteger& b) { return Compare(a, b) <=> 0; }
    bool Equals(const BigInteger& other) const { return *this == other; }
    BigInteger max(const BigInteger& other) const { return *this > other ? *this : other; }
    BigInteger min(const BigInteger& other) const { return *this < other ? *this : other; }
    BigInteger abs() const { return negative ? -*this : *this; }

    // The bits of the integer part, as two's complement. Powers, roots and primes stand in NumberTheory.h.
    BigInteger operator<<(int count) const;
    BigInteger operator>>(int count) const;
    BigInteger operator~() const;
    BigInteger operator&(const BigInteger& other) const;
    BigInteger operator|(const BigInteger& other) const;
    BigInteger operator^(const BigInteger& other) const;
    int bitCount() const;  // the place of the highest set bit, from 1
    bool testBit(int bit) const;
    void setBit(int bit);
    void unsetBit(int bit);
    std::vector<uint8_t> getBytes() const;  // most significant first
    std::string ToHexString() const;

    float minority = 0;

private:
    static constexpr int maxLimbs = maxLength / 2;
    struct Bits;

    static int Compare(const BigInteger& a, const BigInteger& b) {
        if (a.negative != b.negative) return a.negative ? -1 : 1;
        return a.negative ? CompareMagnitudes(b, a) : CompareMagnitudes(a, b);
    }
    static int CompareMagnitudes(const BigInteger& a, const BigInteger& b) {
        if (a.length != b.length) return a.length - b.length;
        for (int i = a.length - 1; i >= 0; --i)
            if (a.limbs[i] != b.limbs[i]) return a.limbs[i] < b.limbs[i] ? -1 : 1;
        return 0;
    }

    // These work on integer parts and give results without a fraction.
    static BigInteger Sum(const BigInteger& a, const BigInteger& b, bool bNegative, const char* overflow);
    static BigInteger Product(const BigInteger& a, const BigInteger& b);
    static void DivideMagnitudes(const BigInteger& a, const BigInteger& b, BigInteger& quotient, BigInteger& rest);
    uint64_t DivideBy(uint64_t divisor);  // returns the rest
    void MultiplyAdd(uint64_t factor, uint64_t addend, const char* overflow);
    void SetFraction(double fraction);  // never rounds up to 1
    void Trim();
    void CheckRange(const char* overflow) const;

    int16_t length = 0;  // limbs in use; zero has none, and limbs[0] is 0 then
    bool negative = false;
    uint64_t limbs[maxLimbs];  // the magnitude, least significant first
};

BigInteger operator+(const BigInteger& a, const BigInteger& b);
BigInteger operator-(const BigInteger& a, const BigInteger& b);
BigInteger operator*(const BigInteger& a, const BigInteger& b);
BigInteger operator/(const BigInteger& a, const BigInteger& b);
BigInteger operator%(const BigInteger& a, const BigInteger& b);
std::ostream& operator<<(std::ostream& stream, const BigInteger& value);

}  // namespace Core

using Core::BigInteger;

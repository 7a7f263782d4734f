/*
 * Tests BigInteger and the number theory built on it. Whole-number arithmetic is compared with GMP
 * on random pairs, with results passed as decimal text so that neither library needs to know the
 * other's layout. Fractions, the short display form, limits and error messages are compared with
 * fixed tables, which hold the exact results that callers get. The prime tests are again measured
 * against GMP, for small numbers where each verdict can be compared.
 */
#include <gmp.h>
#include <gtest/gtest.h>

#include "core/numbers/NumberTheory.h"
#include "tests/support/ErrorOf.h"

namespace {
using Big = BigInteger;
namespace Theory = Core::NumberTheory;

Big TenTo(int power) {
    return "1" + std::string(power, '0');
}

// GMP's number, as the yardstick.
struct Gmp {
    // Reads hexadecimal with an optional minus sign. Each object initialises its number once and
    // clears it once; a copy would clear the same memory twice, so copying is deleted.
    explicit Gmp(const std::string& hex = "0") { mpz_init_set_str(value, hex.c_str(), 16); }
    Gmp(const Gmp&) = delete;
    ~Gmp() { mpz_clear(value); }

    std::string Decimal() const {
        // mpz_sizeinbase counts neither the minus sign nor the closing zero, hence the 2. It may
        // also be one digit too high, so the result is built from the returned C string, which
        // ends at the zero, and not from the whole buffer.
        std::string text(mpz_sizeinbase(value, 10) + 2, '\0');
        return mpz_get_str(text.data(), 10, value);
    }

    mpz_t value;
};

// Fits any GMP function that takes a result and two operands in that order.
template <class Operation>
std::string ByGmp(Operation operation, const Gmp& a, const Gmp& b) {
    Gmp result;
    operation(result.value, a.value, b.value);
    return result.Decimal();
}

// Rich in the words at which carries and the guesses of long division go wrong.
std::string RandomHex(Dice& dice) {
    constexpr const char* edges[] = {"0000000000000000", "FFFFFFFFFFFFFFFF", "8000000000000000", "7FFFFFFFFFFFFFFF",
                                     "0000000000000001"};
    std::string hex = dice.Below(0, 2) ? "-" : "";
    // One to sixteen equal digits, none of them 0, so the number is never zero and can serve as a
    // divisor.
    hex += std::string(dice.Below(1, 17), "178F"[dice.Below(0, 4)]);
    // Three times in four at most 4 more words follow, otherwise up to 32. The longest number thus
    // has 16 + 32 * 16 = 528 digits or 2112 bits, and a product at most 4224 bits, which stays
    // below the limit of 4479 bits. The top bit set in the random words makes each exactly 16
    // digits long.
    for (int words = dice.Below(0, dice.Below(0, 4) ? 5 : 33); words > 0; --words)
        hex += dice.Below(0, 3) ? edges[dice.Below(0, 5)] : Big(dice.Next() | uint64_t{1} << 63).ToString(16);
    return hex;
}
}  // namespace

TEST(BigInteger, AgreesWithGmpOnTenThousandRandomPairs) {
    Dice dice(7);
    for (int i = 0; i < 10000; ++i) {
        const std::string x = RandomHex(dice), y = RandomHex(dice);
        SCOPED_TRACE(x + " " + y);
        const Gmp gx(x), gy(y);
        // One is read from decimal and the other from hexadecimal, so both ways of parsing are
        // tested along with the arithmetic.
        const Big a(gx.Decimal()), b(y, 16);
        ASSERT_EQ((a + b).ToNet(), ByGmp(mpz_add, gx, gy));
        ASSERT_EQ((a - b).ToNet(), ByGmp(mpz_sub, gx, gy));
        ASSERT_EQ((a * b).ToNet(), ByGmp(mpz_mul, gx, gy));
        // The tdiv functions cut towards zero, and the remainder takes the sign of the dividend:
        // -7 / 2 is -3 with remainder -1.
        ASSERT_EQ((a / b).ToNet(), ByGmp(mpz_tdiv_q, gx, gy));
        ASSERT_EQ((a % b).ToNet(), ByGmp(mpz_tdiv_r, gx, gy));
        ASSERT_EQ(a < b, mpz_cmp(gx.value, gy.value) < 0);
        // The rest runs for every tenth pair only.
        if (i % 10) continue;

        ASSERT_EQ((a & b).ToNet(), ByGmp(mpz_and, gx, gy));
        ASSERT_EQ((a | b).ToNet(), ByGmp(mpz_ior, gx, gy));
        ASSERT_EQ((a ^ b).ToNet(), ByGmp(mpz_xor, gx, gy));
        ASSERT_EQ(Theory::gcd(a, b).ToNet(), ByGmp(mpz_gcd, gx, gy));
        const int bits = dice.Below(0, 200);
        Gmp shifted;
        // Rounds down, as a shift of a two's complement number does: -5 >> 1 is -3, where division
        // would give -2.
        mpz_fdiv_q_2exp(shifted.value, gx.value, bits);
        ASSERT_EQ((a >> bits).ToNet(), shifted.Decimal());
        ASSERT_EQ(a << bits >> bits, a);
    }
}

TEST(BigInteger, FractionsFollowTheGamesRules) {
    // These are exact expectations, and some differ from ordinary arithmetic. Fractions print with
    // four digits, yet 1 / 3 keeps only two of them and gives 0.3300, while 10 / 3 gives a whole
    // 3. A text is cut after four digits, so 0.99999999999 becomes 0.9999, but the double 2.123456
    // is rounded to 2.1235. The float 1e12f gives 999999995904 because that is the nearest value a
    // float can hold.
    const std::pair<Big, const char*> cases[] = {
        {Big("0.5"), "0.5000"},
        {Big(" 007 "), "7"},
        {Big("12.05.9"), "12.0500"},
        {Big(-2.5f), "-3.5000"},
        {Big(1e12f), "999999995904"},
        {Big(2.123456), "2.1235"},
        {Big(-0.25), "0"},
        {Big("0.99999999999"), "0.9999"},
        {Big("0.7") + "0.6", "1.3000"},
        {Big("5.7") - "2.3", "3"},
        {Big("1.5") * "1.5", "2.2500"},
        {Big(0.5f) * 2, "1"},
        {Big(2.5f) * 4, "10"},
        {Big("-1.5") * 3, "-4.5000"},
        {Big(1000000) * "0.000123", "123"},
        {Big(100) * 1.1f, "110"},
        {Big(1) / 3, "0.3300"},
        {Big(2) / 3, "0.6600"},
        {Big(10) / 3, "3"},
        {Big(0) / 5, "0"},
        {Big(1) / 1000, "0"},
        {Big("5.5") / 2, "2"},
        {Big("0.5") / 2, "0.2500"},
        {Big("2.5") % 7, "2.5000"},
        {Big("9.5") % 7, "2"},
        {Big(7).Ceil(), "8"},
        {Big("7.2").Ceil(), "8"},
        {Big("7.5").Round(), "8"},
        {Big("7.49").Round(), "7"},
        {Big("7.9").Floor(), "7"},
        {++Big("1.5"), "2.5000"},
        {--Big("1.5"), "0.5000"},
        {-Big("0.5"), "0"},
        {Big(INT64_MIN), "-9223372036854775808"},
        {Big(UINT64_MAX), "18446744073709551615"},
    };
    for (const auto& [value, text] : cases) EXPECT_EQ(value.ToString(), text);

    EXPECT_EQ(Big("12.5").ToNet(), "12");
    EXPECT_EQ(Big("12.5").ToFloat(), 12.5f);
    EXPECT_TRUE(std::isinf(TenTo(400).ToFloat()));
    // Comparison looks at the whole part only, so 5.9 equals 5.1. Equal numbers must have equal
    // hash codes, which the next line checks.
    EXPECT_TRUE(Big("5.9") == "5.1" && !(Big("5.9") > "5.1"));
    EXPECT_EQ(Big("5.9").GetHashCode(), Big("5.1").GetHashCode());
    // IntValue keeps the low 32 bits; 4294967295 has all of them set, which reads as -1.
    EXPECT_EQ(Big("4294967295").IntValue(), -1);
    EXPECT_EQ(Big(-5).LongValue(), -5);
}

TEST(BigInteger, ShowsTheShortForm) {
    // Each letter stands for another factor of 1000: a is 10^3, z is 10^78 and aa is 10^81. 10^390
    // is step 130, dz, and the next is fa, not ea. Digits beyond the second decimal are cut and
    // not rounded, so 12345 shows 12.34a, and closing zeros go, so 1204 shows 1.2a.
    const std::pair<Big, const char*> cases[] = {
        {999, "999"},        {1000, "1a"},        {1004, "1a"},       {1050, "1.05a"},   {1204, "1.2a"},
        {12345, "12.34a"},   {999999, "999a"},    {1234567, "1.23b"}, {TenTo(78), "1z"}, {TenTo(81), "1aa"},
        {TenTo(390), "1dz"}, {TenTo(393), "1fa"}, {"5.25", "5.25"},   {"5.5", "5.5"},    {"5.001", "5"},
        {"5.999", "5.99"},   {"1000.5", "1a"},    {-1500, "-1.5a"},
    };
    for (const auto& [value, text] : cases) EXPECT_EQ(value.ToDisplay(true, true), text);

    // The same number gives 999a in the table above, where the second flag is true. The next line
    // shows the first flag: without it 5.25 loses its fraction.
    EXPECT_EQ(Big(999999).ToDisplay(true, false), "999.99a");
    EXPECT_EQ(Big("5.25").ToDisplay(false, true), "5");
    EXPECT_EQ(Big::ToDisplay(12.75, true), "12.75");
    EXPECT_EQ(Big(123).ToString("n0") + " " + Big(1234567).ToString("n0") + " " + Big(-123).ToString("n0"),
              "123 1,234,567 -123");
}

TEST(BigInteger, FailsWithItsMessages) {
    // Shifting a 1 into bit 4479 sets the sign, so this is -2^4479, the lowest number there is.
    // Its complement is 2^4479 - 1, the highest.
    const Big lowest = Big(1) << 4479, highest = ~lowest;
    for (const char* text : {"", ".5", "5.", "1e5", "1.x", "+1", "1 2"})
        EXPECT_EQ(ErrorOf([&] { Big{text}; }), "Invalid string in constructor.") << text;
    EXPECT_EQ(Big(lowest.ToNet()), lowest);
    EXPECT_EQ((Big(1) << 4478) * -2, lowest);
    // Without its minus sign the lowest number is one more than the highest, the smallest text
    // that must overflow.
    EXPECT_EQ(ErrorOf([&] { Big{lowest.ToNet().substr(1)}; }), "Positive overflow in constructor.");
    EXPECT_EQ(ErrorOf([&] { Big{"-" + std::string(5000, '9')}; }), "Negative underflow in constructor.");
    EXPECT_EQ(ErrorOf([&] { highest * 2; }), "Multiplication overflow.");
    EXPECT_EQ(ErrorOf([&] { highest* highest; }), "Multiplication overflow.");
    EXPECT_EQ(ErrorOf([&] { ++Big(highest); }), "Overflow in ++.");
    EXPECT_EQ(ErrorOf([&] { --Big(lowest); }), "Underflow in --.");
    EXPECT_EQ(ErrorOf([&] { -lowest; }), "Overflow in negation.\n");
    EXPECT_EQ(ErrorOf([&] { highest.ToString(37); }), "Radix must be >= 2 and <= 36");
    // From here on only the throwing is required; the messages are left open.
    EXPECT_ANY_THROW(highest + 1);
    EXPECT_ANY_THROW(lowest + lowest);
    EXPECT_ANY_THROW(lowest - 1);
    EXPECT_ANY_THROW(Big(1) / 0);
    EXPECT_ANY_THROW(Big(1) % 0);
    EXPECT_ANY_THROW(Big{NAN});
}

TEST(BigInteger, BitsAndBytes) {
    // Nineteen digits, the first of them 1, make 1 + 18 * 4 = 73 bits, so bit 72 is that leading
    // 1. Clearing it leaves FF in front, and setting bit 2 turns the closing AB into AF.
    Big value("1FF00000000000000AB", 16);
    EXPECT_EQ(value.bitCount(), 73);
    EXPECT_EQ(Big(std::span<const uint8_t>(value.getBytes())), value);
    value.unsetBit(72);
    value.setBit(2);
    EXPECT_EQ(value.ToHexString(), "FF00000000000000AF");
}

TEST(NumberTheory, FindsThePrimesThatGmpFinds) {
    Dice dice;
    for (int n = 0; n < 700; ++n) {
        const Gmp same(Big(n).ToString(16));
        // GMP answers 0 for composite and 1 or 2 for probably or surely prime, so conversion to
        // bool gives the verdict.
        const bool prime = mpz_probab_prime_p(same.value, 20);
        EXPECT_EQ(Theory::isProbablePrime(n), prime) << n;
        EXPECT_EQ(Theory::LucasStrongTest(n), prime) << n;
        EXPECT_EQ(Theory::RabinMillerTest(n, 8, dice), prime) << n;
        EXPECT_EQ(Theory::SolovayStrassenTest(n, 12, dice), prime) << n;
        // Fermat's test needs many bases: 561 = 3 * 11 * 17 passes for every base that shares no
        // factor with it, which is 320 of 560, or 4 in 7. Thirty random bases make it very
        // unlikely that all of them are of that kind.
        EXPECT_EQ(Theory::FermatLittleTest(n, 30, dice), prime) << n;
        // The Jacobi symbol is defined for odd n only; there it agrees with GMP's Kronecker
        // symbol.
        if (n % 2) {
            EXPECT_EQ(Theory::Jacobi(-90, n), mpz_si_kronecker(-90, same.value)) << n;
        }
    }
    EXPECT_TRUE(Theory::isProbablePrime((Big(1) << 127) - 1));
    EXPECT_FALSE(Theory::isProbablePrime((Big(1) << 67) - 1));  // passes the strong test to base 2
    // With 1 and -1 the sequence U is that of Fibonacci, whose 30th number, 832040, is still below
    // the modulus.
    EXPECT_EQ(Theory::LucasSequence(1, -1, 30, 1000003).U, 832040);
    EXPECT_EQ(ErrorOf([] { Theory::modInverse(6, 9); }), "No inverse!");
    EXPECT_TRUE(Theory::MulDivTest(50, dice) && Theory::SqrtTest(50, dice));
    EXPECT_TRUE(Theory::RSATest(2, dice) && Theory::RSATest2(2, dice));
}

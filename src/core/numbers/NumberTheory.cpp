/*
 * Computes powers, inverses, roots and symbols modulo big numbers, and builds prime tests and
 * random primes on them. Mod brings values into the range from 0 to modulus - 1, which the other
 * functions count on when they compare results. The prime tests pass through TestOdd, which
 * settles small and even numbers, so the actual tests see only odd numbers from 5 up. The
 * self-checks at the end run the arithmetic on random numbers and compare the results.
 */
#include "core/numbers/NumberTheory.h"

#include "engine/base/Error.h"

namespace Core::NumberTheory {
namespace {
using Number = BigInteger;

bool IsOdd(const Number& value) {
    return value.IntValue() & 1;
}

Number Mod(const Number& value, const Number& modulus) {
    // The remainder can be negative, as with -7 % 5 = -2; adding the modulus gives 3. The modulus
    // must be positive.
    const Number rest = value.Floor() % modulus;
    return rest.IsNegative() ? rest + modulus : rest;
}

// Divides by 2 while it can, and says how often. Not for zero.
int TakeTwos(Number& value) {
    // 12 is 1100 in binary, so the count is 2 and the value becomes 3. Zero has no set bit at
    // which the loop could stop.
    int count = 0;
    while (!value.testBit(count)) ++count;
    value = value >> count;
    return count;
}

// Answers for numbers that are tiny or even, and leaves the others to `test`.
template <class Test>
bool TestOdd(const Number& value, Test test) {
    const Number n = value.abs().Floor();
    return n <= 3 ? n >= 2 : IsOdd(n) && test(n);
}

// Whether `passes(n, base)` holds for so many random bases from 2 to n - 2.
template <class Test>
bool TestRandomBases(const Number& value, int confidence, Dice& dice, Test passes) {
    return TestOdd(value, [&](const Number& n) {
        // The remainder by n - 3 is 0 to n - 4, and adding 2 gives 2 to n - 2. The 8 extra bits
        // keep the bases nearly evenly spread. With a confidence of 0 every odd n from 5 up
        // passes.
        for (int i = 0; i < confidence; ++i)
            if (!passes(n, genRandomBits(n.bitCount() + 8, dice) % (n - 3) + 2)) return false;
        return true;
    });
}

bool IsStrongProbablePrime(const Number& n, const Number& base) {
    // Splits n - 1 into odd * 2^twos and squares upwards from base^odd. A prime must give 1 at
    // once or reach n - 1 on the way. For n = 13 and base 2, 12 is 3 * 4, so the power is 8, then
    // 64 % 13 = 12, and it passes.
    Number odd = n - 1;
    const int twos = TakeTwos(odd);
    Number power = modPow(base, odd, n);
    if (power == 1) return true;
    for (int i = 0; i < twos; ++i, power = power * power % n)
        if (power == n - 1) return true;
    return false;
}

bool HasSmallFactor(const Number& value) {
    const Number n = value.abs();
    // Without n > prime the small primes would count as their own factors.
    return std::ranges::any_of(primesBelow2000(), [&](int prime) { return n > prime && n % prime == 0; });
}

// Whether messages come back from a key pair made of two primes.
bool KeysRoundTrip(const Number& p, const Number& q, int rounds, Dice& dice) {
    const Number n = p * q, order = (p - 1) * (q - 1);
    // `e` shares no factor with `order`, or it would have no inverse. The two primes must differ,
    // since (p - 1) * (q - 1) is the right order only then.
    const Number e = genCoPrime(order, 64, dice), d = modInverse(e, order);
    for (int i = 0; i < rounds; ++i) {
        // One bit shorter than n, so the message is below n and can come back unchanged.
        const Number message = genRandomBits(n.bitCount() - 1, dice);
        if (modPow(modPow(message, e, n), d, n) != message) return false;
    }
    return true;
}
}  // namespace

const std::vector<int>& primesBelow2000() {
    static const std::vector<int> primes = [] {
        std::vector<int> found;
        for (int n = 2; n < 2000; ++n)
            if (std::ranges::none_of(found, [&](int prime) { return n % prime == 0; })) found.push_back(n);
        return found;
    }();
    return primes;
}

Number modPow(const Number& base, const Number& exponent, const Number& modulus) {
    if (exponent.IsNegative()) throw GameError("Positive exponents only.");
    const Number n = modulus.abs().Floor(), factor = Mod(base, n);
    // Not simply 1, so that modulus 1 gives 0 even for exponent 0, where the loop does not run.
    Number power = Mod(1, n);
    // Goes from the highest bit down, squaring for each and multiplying for each set one. 3^5
    // modulo 7, with 5 = 101 in binary, runs through 3, then 2, then 4 * 3 % 7 = 5.
    for (int bit = exponent.bitCount() - 1; bit >= 0; --bit) {
        power = power * power % n;
        if (exponent.testBit(bit)) power = power * factor % n;
    }
    return power;
}

Number modInverse(const Number& value, const Number& modulus) {
    const Number n = modulus.abs().Floor();
    Number a = n, b = Mod(value, n), inA = 0, inB = 1;  // inA * value is a, and inB * value is b, modulo n
    while (!b.IsZero()) {
        // Must come before the next line, because the quotient needs the old a and b.
        inA = std::exchange(inB, inA - a / b * inB);
        a = std::exchange(b, a % b);
    }
    // Here `a` is the greatest common divisor, and an inverse exists only if that is 1.
    if (a != 1) throw GameError("No inverse!");
    return Mod(inA, n);
}

Number gcd(const Number& a, const Number& b) {
    // If x is the smaller one, the first step just swaps them. With zero and another number the
    // result is the other's magnitude.
    Number x = a.abs().Floor(), y = b.abs().Floor();
    while (!y.IsZero()) x = std::exchange(y, x % y);
    return x;
}

Number sqrt(const Number& value) {
    if (value.IsNegative()) throw GameError("A negative number has no square root.");
    if (value.IsZero()) return 0;
    // Starts above the root and falls until a step no longer improves it. For 10 it starts at 4,
    // goes to (4 + 2) >> 1 = 3, gets 3 again and returns it.
    Number root = Number(1) << (value.bitCount() + 1) / 2;
    while (true) {
        const Number better = (root + value.Floor() / root) >> 1;
        if (better >= root) return root;
        root = better;
    }
}

int Jacobi(const Number& a, const Number& odd) {
    if (!IsOdd(odd) || odd.IsNegative()) throw GameError("Jacobi defined only for odd integers.");
    Number n = odd.Floor(), top = Mod(a, n);
    int sign = 1;
    while (!top.IsZero()) {
        const int twos = TakeTwos(top), eighth = n.IntValue() & 7;
        // Each factor 2 taken out flips the sign if n is 3 or 5 modulo 8, so only an odd count
        // matters.
        if (twos % 2 && (eighth == 3 || eighth == 5)) sign = -sign;
        // Swapping two odd numbers flips the sign if both are 3 modulo 4.
        if ((top.IntValue() & 3) == 3 && (eighth & 3) == 3) sign = -sign;
        n = std::exchange(top, n % top);
    }
    // What remains in n is the common divisor; above 1 it makes the symbol 0.
    return n == 1 ? sign : 0;
}

LucasTerms LucasSequence(const Number& P, const Number& Q, const Number& k, const Number& n) {
    if (!IsOdd(n) || n.IsNegative() || k.IsNegative()) throw GameError("LucasSequence needs an odd n and k >= 0.");
    const Number p = Mod(P, n), q = Mod(Q, n), d = Mod(p * p - q * 4, n);
    // An odd value becomes even by adding the odd n, which changes nothing modulo n: half of 3
    // modulo 7 is (3 + 7) / 2 = 5.
    const auto half = [&](const Number& value) { return Mod((IsOdd(value) ? value + n : value) >> 1, n); };

    LucasTerms t{0, Mod(2, n), Mod(1, n)};
    // Each bit doubles the index, and a set bit then adds 1. With P = 1, Q = -1, k = 3 and n =
    // 101, U goes from 0 to 1 to 2, and V from 2 to 1 to 4.
    for (int bit = k.bitCount() - 1; bit >= 0; --bit) {
        t = {t.U * t.V % n, Mod(t.V * t.V - t.Qk * 2, n), t.Qk * t.Qk % n};
        if (k.testBit(bit)) t = {half(p * t.U + t.V), half(d * t.U + p * t.V), t.Qk * q % n};
    }
    return t;
}

bool FermatLittleTest(const Number& value, int confidence, Dice& dice) {
    // Some composites pass for every base that shares no factor with them, such as 561 = 3 * 11 *
    // 17.
    return TestRandomBases(value, confidence, dice,
                           [](const Number& n, const Number& base) { return modPow(base, n - 1, n) == 1; });
}

bool RabinMillerTest(const Number& value, int confidence, Dice& dice) {
    return TestRandomBases(value, confidence, dice, IsStrongProbablePrime);
}

bool SolovayStrassenTest(const Number& value, int confidence, Dice& dice) {
    return TestRandomBases(value, confidence, dice, [](const Number& n, const Number& base) {
        const int symbol = Jacobi(base, n);
        // Mod turns a symbol of -1 into n - 1, the form in which modPow returns it. A symbol of 0
        // already proves a common factor.
        return symbol != 0 && modPow(base, n >> 1, n) == Mod(symbol, n);
    });
}

bool LucasStrongTest(const Number& value) {
    return TestOdd(value, [](const Number& n) {
        if (const Number root = sqrt(n); root * root == n) return false;  // no D would be found

        // The first D of 5, -7, 9, ... whose symbol is -1.
        int d = 5;
        // A symbol of 0 reveals a factor if n exceeds |d|. Otherwise n may itself be prime, as 5
        // is for d = 5, and the search goes on.
        for (int symbol; (symbol = Jacobi(d, n)) != -1; d = d > 0 ? -d - 2 : -d + 2)
            if (symbol == 0 && n > std::abs(d)) return false;

        Number odd = n + 1;
        const int twos = TakeTwos(odd);
        // This Q makes P * P - 4 * Q equal d. The division is exact: 5 gives -1 and -7 gives 2.
        LucasTerms t = LucasSequence(1, (1 - d) / 4, odd, n);
        if (t.U.IsZero()) return true;
        for (int i = 0; i < twos; ++i, t.V = Mod(t.V * t.V - t.Qk * 2, n), t.Qk = t.Qk * t.Qk % n)
            if (t.V.IsZero()) return true;
        return false;
    });
}

bool isProbablePrime(const Number& value, int confidence, Dice& dice) {
    return !HasSmallFactor(value) && RabinMillerTest(value, confidence, dice);
}

bool isProbablePrime(const Number& value) {
    return !HasSmallFactor(value) &&
           TestOdd(value, [](const Number& n) { return IsStrongProbablePrime(n, 2) && LucasStrongTest(n); });
}

Number genRandomBits(int bits, Dice& dice) {
    if (bits < 1 || bits >= Number::maxLength * 32) throw GameError("Number of required bits > maxLength.");
    std::vector<uint32_t> words((bits + 31) / 32);
    for (uint32_t& word : words) word = static_cast<uint32_t>(dice.Next());
    // Sets the top bit, then shifts the surplus out of the most significant word. 40 bits take two
    // words and a shift by 24, which leaves 8 + 32 bits.
    words[0] = (words[0] | 1u << 31) >> (words.size() * 32 - bits);
    return Number(std::span<const uint32_t>(words));
}

Number genPseudoPrime(int bits, int confidence, Dice& dice) {
    // With one bit the only candidate is 1, and the loop would never end.
    if (bits < 2) throw GameError("A prime has at least two bits.");
    while (true)
        if (const Number candidate = genRandomBits(bits, dice) | 1; isProbablePrime(candidate, confidence, dice))
            return candidate;
}

Number genCoPrime(const Number& to, int bits, Dice& dice) {
    constexpr int attempts = 10000;
    for (int i = 0; i < attempts; ++i)
        if (const Number candidate = genRandomBits(bits, dice); gcd(candidate, to) == 1) return candidate;
    throw GameError("No coprime of that length.");
}

bool MulDivTest(int rounds, Dice& dice) {
    for (int i = 0; i < rounds; ++i) {
        const Number a = genRandomBits(dice.Below(1, 2048), dice), b = genRandomBits(dice.Below(1, 2048), dice);
        if ((a / b).Floor() * b + a % b != a) return false;
    }
    return true;
}

bool SqrtTest(int rounds, Dice& dice) {
    for (int i = 0; i < rounds; ++i) {
        const Number value = genRandomBits(dice.Below(1, 1024), dice), root = sqrt(value);
        // Both bounds together allow only the root rounded down.
        if (root * root > value || (root + 1) * (root + 1) <= value) return false;
    }
    return true;
}

bool RSATest(int rounds, Dice& dice) {
    // 2^107 - 1 and 2^127 - 1 are Mersenne primes.
    return KeysRoundTrip((Number(1) << 107) - 1, (Number(1) << 127) - 1, rounds, dice);
}

bool RSATest2(int rounds, Dice& dice) {
    const Number p = genPseudoPrime(128, 8, dice);
    // The different lengths ensure that the two primes differ.
    return KeysRoundTrip(p, genPseudoPrime(136, 8, dice), rounds, dice);
}

}  // namespace Core::NumberTheory

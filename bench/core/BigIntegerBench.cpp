// Adding and comparing numbers of 40 digits is to stay within 3 times GMP's time.
#include <benchmark/benchmark.h>
#include <gmp.h>

#include "core/numbers/BigInteger.h"

namespace {

// Both numbers are above 2^128, so neither fits into two 64-bit words, and their sum carries over
// into a 41st digit.
constexpr const char* FIRST = "7314159265358979323846264338327950288419";
constexpr const char* SECOND = "7271828182845904523536028747135266249775";

void BigIntegerAddAndCompare(benchmark::State& state) {
    BigInteger a = FIRST, b = SECOND;
    for (auto _ : state) {
        // Handing out the addresses makes the compiler assume that the values may have changed.
        // Without this it could work out the sum once, before the loop.
        benchmark::DoNotOptimize(&a);
        benchmark::DoNotOptimize(&b);
        const BigInteger sum = a + b;
        benchmark::DoNotOptimize(sum > a);
    }
}
BENCHMARK(BigIntegerAddAndCompare);

void BigIntegerAddAndCompareByGmp(benchmark::State& state) {
    mpz_t a, b, sum;
    mpz_init_set_str(a, FIRST, 10);
    mpz_init_set_str(b, SECOND, 10);
    // The sum is set up once and its memory reused, while the BigInteger loop builds a new sum in
    // each pass.
    mpz_init(sum);
    for (auto _ : state) {
        mpz_add(sum, a, b);
        benchmark::DoNotOptimize(mpz_cmp(sum, a) > 0);
    }
    // The list of arguments has to end with a null pointer.
    mpz_clears(a, b, sum, nullptr);
}
BENCHMARK(BigIntegerAddAndCompareByGmp);

}  // namespace

#pragma once
#include <vector>

#include "core/numbers/BigInteger.h"
#include "engine/base/Dice.h"

// Powers, roots and primes, on the integer parts of big numbers. A modulus may have half of BigInteger's bits. The
// chance comes from Dice, so none of this is fit for making keys.
namespace Core::NumberTheory {

const std::vector<int>& primesBelow2000();

BigInteger modPow(const BigInteger& base, const BigInteger& exponent, const BigInteger& modulus);  // 0 to modulus - 1
BigInteger modInverse(const BigInteger& value, const BigInteger& modulus);  // throws when there is none
BigInteger gcd(const BigInteger& a, const BigInteger& b);
BigInteger sqrt(const BigInteger& value);                // rounded down
int Jacobi(const BigInteger& a, const BigInteger& odd);  // -1, 0 or 1

// The k-th terms of the Lucas sequences of P and Q, and Q to the k, all modulo an odd n.
struct LucasTerms {
    BigInteger U, V, Qk;
};
LucasTerms LucasSequence(const BigInteger& P, const BigInteger& Q, const BigInteger& k, const BigInteger& n);

// False is certain, true is probable. They look at the magnitude; `confidence` is the number of random trials.
bool FermatLittleTest(const BigInteger& value, int confidence, Dice& dice);
bool RabinMillerTest(const BigInteger& value, int confidence, Dice& dice);
bool SolovayStrassenTest(const BigInteger& value, int confidence, Dice& dice);
bool LucasStrongTest(const BigInteger& value);
bool isProbablePrime(const BigInteger& value, int confidence, Dice& dice);  // small primes, then RabinMillerTest
bool isProbablePrime(const BigInteger& value);  // small primes, a strong test to base 2, then LucasStrongTest

// Each has exactly that many bits.
BigInteger genRandomBits(int bits, Dice& dice);
BigInteger genPseudoPrime(int bits, int confidence, Dice& dice);
BigInteger genCoPrime(const BigInteger& to, int bits, Dice& dice);

// Checks of the arithmetic against itself, on random numbers. True when all rounds held.
bool MulDivTest(int rounds, Dice& dice);
bool SqrtTest(int rounds, Dice& dice);
bool RSATest(int rounds, Dice& dice);   // with two fixed primes
bool RSATest2(int rounds, Dice& dice);  // with two that it finds

}  // namespace Core::NumberTheory

/*
 * Pins down the edge cases of the base types that other code builds on: references, events,
 * argument lists, ordered maps, text and numbers. A small object that counts its rings stands in
 * for an owner, so the tests can tell whether a handler ran after its owner or its event had gone.
 * The remaining tests feed in values at the limits and compare the exact result or the error
 * thrown.
 */
#include <gmock/gmock.h>

#include "engine/base/Args.h"
#include "engine/base/Geometry.h"
#include "engine/base/Numbers.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Text.h"

using testing::ElementsAre;

namespace {
// APPLE follows NONE and is therefore 0. PEAR breaks the sequence, so a conversion must yield 7
// and not its position.
NAMED_ENUM(Fruit, NONE = -1, APPLE, PEAR = 7);

// Has no tie to Object, so reaching it from a Ref<Bell> means crossing from one base of Bell to
// the other.
struct Ringing {
    virtual ~Ringing() = default;
    virtual void Ring() = 0;
};

struct Bell : Object, Ringing {
    void Ring() override { ++rings; }
    // Lets a test mark the bell as destroyed while a Ref still holds it.
    void Break() { MarkDestroyed(); }
    int rings = 0;
};

TEST(References, LeaseEndsWithTheLifeAndRefWithTheObject) {
    Ref<Bell> bell = Make<Bell>();
    const Lease first(bell);
    bell.As<Ringing>()->Ring();
    EXPECT_EQ(first->rings, 1);

    // EndLife ends the leases taken before it, but the object stays, so a lease taken afterwards
    // holds until the last Ref lets go. Once the bell is marked destroyed, even the Ref throws on
    // use.
    bell->EndLife();
    const Lease second(bell);
    EXPECT_FALSE(first);
    EXPECT_THROW(first->Ring(), NullError);
    EXPECT_TRUE(second);

    bell->Break();
    EXPECT_THROW(bell->Ring(), NullError);
    bell = nullptr;
    EXPECT_FALSE(second);
}

TEST(Events, RaiseWalksTheListAsItStood) {
    auto event = std::make_unique<Event<int>>();
    const Ref<Bell> bell = Make<Bell>();
    event->Add(On(Make<Bell>(), &Bell::Ring));  // its owner is gone at once
    // Destroys the event in the middle of its own raise. The handlers behind it must still run, so
    // the raise cannot lean on the event's own list.
    event->Add([&](int) { event.reset(); });
    event->Add(On(bell, &Bell::Ring));
    event->Add(On(bell, &Bell::Ring));
    (*event)(1);
    // The bell was added twice with the same method, yet it rings once.
    EXPECT_EQ(bell->rings, 1);
}

TEST(Arguments, TellAbsentFromEmptyAndConvertNumbers) {
    const Ref<Bell> bell = Make<Bell>();
    const Args args{Fruit::PEAR, nullptr, "text", bell, [&] { bell->Ring(); }, On(bell, &Bell::Ring), true};
    EXPECT_EQ(args.Get<int>(0), 7);
    // A null that was passed counts as present and reads as empty text; the fallback is for a
    // position beyond the list, such as 9.
    EXPECT_EQ(args.Get<std::string>(1, "fallback"), "");
    EXPECT_EQ(args.Get<std::string>(9, "fallback"), "fallback");
    EXPECT_THROW(args.Get<int>(2), GameError);
    args.Get<Ref<Ringing>>(3)->Ring();
    args.Get<Action>(4)();
    args.Get<Action>(5)();
    // One ring came through the interface, one through the lambda and one through the bound
    // method.
    EXPECT_EQ(bell->rings, 3);
    EXPECT_TRUE(args.Get<bool>(6));
}

TEST(OrderedMaps, KeepTheirOrderThroughReplacingAndRemoving) {
    OrderedMap<int, int> map;
    for (int key = 20; key > 0; --key) map.Add(key, key);
    // Replacing a value keeps the key's place, so 20 stays in front. Key 5 was removed and comes
    // back, so it goes to the end.
    map.Set(20, -1);
    for (int key = 19; key > 2; --key) map.Remove(key);
    map[5] = 50;
    EXPECT_THAT(map.Keys(), ElementsAre(20, 2, 1, 5));
    // The values are 1, 50 and -1, which make 50.
    EXPECT_EQ(map.At(1) + map.At(5) + map.At(20), 50);
    EXPECT_THROW(map.At(19), GameError);
}

TEST(Texts, FormatPlaceholders) {
    // Among the edges: 2.675f lies just below 2.675 in binary but must round as its decimal digits
    // do, -0.01 must lose its minus once it rounds to zero, and D3 counts digits without the sign.
    const std::tuple<const char*, Text::Value, const char*> cases[] = {{"{0:00}", 7, "07"},
                                                                       {"{0:N0}", -1234567, "-1,234,567"},
                                                                       {"{0:F}", 2.675f, "2.68"},
                                                                       {"{0:F1}", 9.96, "10.0"},
                                                                       {"{0:F1}", -0.01, "0.0"},
                                                                       {"{0:0.##}%", 1.5f, "1.5%"},
                                                                       {"{0:P}", 0.1234f, "12.34 %"},
                                                                       {"{0:#,##0}", 1000, "1,000"},
                                                                       {"{0}", 0.1f * 3, "0.3"},
                                                                       {"{0}", 0.00025f, "0.00025"},
                                                                       {"{0}", 0.0f, "0"},
                                                                       {"{{{0,3}}}", "a", "{  a}"},
                                                                       {"{0:X2}", 10, "0A"},
                                                                       {"{0}", Fruit::APPLE, "APPLE"},
                                                                       {"{0:D3}", -4, "-004"}};
    for (const auto& [format, value, text] : cases) EXPECT_EQ(Text::FormatValues(format, {&value, 1}), text) << format;
    // With one argument, index 1 is out of range; the others are an open brace, a lone closing
    // one, a name and a negative index.
    for (const char* broken : {"{1}", "{0", "}", "{x}", "{-1}"}) EXPECT_THROW(Text::Format(broken, 1), GameError);
}

TEST(Texts, InvalidBytesAreReplaced) {
    // C0 cannot begin a character, ED A0 80 encodes a surrogate, and E2 82 breaks off early. Each
    // of these runs becomes a single replacement sign.
    EXPECT_EQ(Text::FromCodePoints(Text::ToCodePoints("한\xC0\xED\xA0\x80z\xE2\x82")), "한\uFFFD\uFFFDz\uFFFD");
}

TEST(Numbers, NeverEndTheProcess) {
    EXPECT_EQ(ToInt(1e30), INT_MAX);
    EXPECT_EQ(ToInt64(NAN), 0);
    // Halves go to the even neighbour, so 2.5 gives 2.
    EXPECT_EQ(RoundToInt(2.5), 2);
    EXPECT_THROW(Divide(1, 0), GameError);
    // The true quotient is one more than INT_MAX, and the plain division would be undefined.
    EXPECT_EQ(Divide(INT_MIN, -1), INT_MIN);
    EXPECT_FALSE(TryParseInt("12x"));
}

TEST(Geometry, ArcBetweenOppositeVectorsRisesToEitherSide) {
    // Opposite vectors leave the direction of the turn open. From either side, halfway must be {0,
    // 2}, with the length of 2 kept.
    for (const float side : {-1.0f, 1.0f})
        EXPECT_LT(Distance(Slerp({2 * side, 0}, {-2 * side, 0}, 0.5f), {0, 2}), 1e-4);
}
}  // namespace

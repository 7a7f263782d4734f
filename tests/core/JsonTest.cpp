/*
 * Tests how NJson turns records into text and back, using small records whose fields cover
 * numbers, texts, enums, times, lists, maps and nested records. The fixture listens to the log and
 * keeps each message, because a failed decode or encode reports itself through warnings and an
 * empty result, not through an exception. The tests go from an exact round trip over the loose
 * input that is tolerated to input that must be refused, and check that keys stay out of the log.
 * The forms that run in steps and CText come last.
 */
#include <gmock/gmock.h>

#include "core/enums/GAME_MODE.h"
#include "core/json/CText.h"
#include "core/json/LateJson.h"
#include "core/numbers/BigInteger.h"
#include "core/time/LocalTime.h"
#include "engine/system/Files.h"
#include "tests/support/EngineTest.h"

namespace {
using App::Enum::GAME_MODE;
using testing::HasSubstr;

// notListed is missing from FIELDS, so it is neither read nor written. HAS_HEIRS is what lets a
// handle to this base write the whole record of an heir.
struct Envelope : Core::Record {
    int64_t tid = 0;
    int notListed = 3;
    FIELDS(tid);
    HAS_HEIRS(Envelope);
};

struct Item : Core::Record {
    // Runs once the fields have been read, so it can derive values from them: a count of 4 gives
    // 8.
    void AfterDecode() { twice = count * 2; }

    int count = 1;
    int twice = 0;
    FIELDS(count);
};

// A JSON object whose keys are whole numbers. Entries keep the order in which they came: 9, -2, 5
// is written again as 9, -2, 5.
struct Bag : Object, OrderedMap<int64_t, Ref<Item>> {};

// A level without fields of its own; the base's fields must still reach through it.
struct Between : Envelope {};

struct Reply : Between {
    // Defaults such as 7 and "kept" are not zero or empty, so a test can tell a field that was
    // left alone from one that was cleared.
    int number = 7;
    float rate = 0;
    bool flag = false;
    std::string text = "kept";
    std::optional<std::string> price;
    GAME_MODE mode = GAME_MODE::NONE;
    BigInteger gold;
    LocalTime when;
    CText level;
    std::vector<int> list = {1};
    Ref<Bag> bag;
    std::vector<Ref<Envelope>> batch;
    FIELDS(number, rate, flag, text, price, mode, gold, when, level, list, bag, batch);
};

struct JsonTest : EngineTest {
    JsonTest() {
        Log::Listeners().Add(
            [this](const std::string& message, const std::string&, LogType) { lines.push_back(message); });
    }
    // Ends the engine while lines still exists. Left to the base class it would end after the
    // members are gone, and a message logged then would be added to a dead vector.
    ~JsonTest() override { engine.reset(); }

    std::vector<std::string> lines;
};
}  // namespace

TEST_F(JsonTest, ARecordComesBackAsItWasWritten) {
    // tid is 2^53 + 1, which a double cannot hold, so it survives only if whole numbers are never
    // read as doubles. The level "MTI=" is Base64 for the text "12".
    const std::string text =
        R"({"tid":9007199254740993,"number":-4,"rate":0.1,"flag":true,"text":"a\"\\\n\u0001한","price":null,"mode":"RAID",)"
        R"("gold":"123456789012345678901234567890","when":"2019-05-04T01:02:03","level":{"value":"MTI="},"list":[3,2],)"
        R"("bag":{"9":{"count":4},"-2":null,"5":{"count":1}},"batch":[{"tid":1}]})";
    const Ref<Reply> reply = NJson::Decode<Reply>(text);
    EXPECT_EQ(reply->tid, 9007199254740993);
    EXPECT_EQ(reply->level.ToInt(), 12);
    EXPECT_EQ(reply->bag->At(9)->twice, 8);
    EXPECT_EQ(NJson::Encode(reply), text);
}

TEST_F(JsonTest, ARecordIsWrittenInFullThroughItsBase) {
    const Ref<Envelope> base = Make<Reply>();
    // The fields of the base come first, then those of the heir.
    EXPECT_THAT(NJson::Encode(base), testing::StartsWith(R"({"tid":0,"number":7,)"));
    EXPECT_EQ(NJson::Encode(Make<Between>()), R"({"tid":0})");
}

TEST_F(JsonTest, ReadsWhatAServerMaySend) {
    // Each pair is what is sent and what must then appear when the record is written again.
    // Unknown names and names in another case are ignored, numbers out of range stop at the
    // nearest limit, and 3.9 is cut to 3. A null leaves number at its default of 7 but empties
    // text and list. An enum number without a name is kept as a number.
    const std::pair<const char*, const char*> cases[] = {
        {R"("notListed":1,"other":{"a":[1]},"Number":1)", R"("number":7)"},
        {R"("number":"12")", R"("number":12)"},
        {R"("number":3.9)", R"("number":3)"},
        {R"("number":true)", R"("number":1)"},
        {R"("number":null)", R"("number":7)"},
        {R"("number":1e300)", R"("number":2147483647)"},
        {R"("number":-99999999999)", R"("number":-2147483648)"},
        {R"("tid":18446744073709551615)", R"("tid":9223372036854775807)"},
        {R"("rate":1e300)", R"("rate":3.4028235e+38)"},
        {R"("flag":1)", R"("flag":true)"},
        {R"("text":15)", R"("text":"15")"},
        {R"("text":null)", R"("text":"")"},
        {"\"text\":\"a\xFF\xC3z\"", "\"text\":\"a\uFFFD\uFFFDz\""},
        {R"("mode":3)", R"("mode":"PVP")"},
        {R"("mode":77)", R"("mode":77)"},
        {R"("gold":1e20)", R"("gold":"100000000000000000000")"},
        {R"("gold":"12.5")", R"("gold":"12")"},
        {R"("when":"2000/1/2")", R"("when":"2000-01-02T00:00:00")"},
        {R"("when":"soon")", R"("when":"0001-01-01T00:00:00")"},
        {R"("list":null)", R"("list":[])"},
    };
    for (const auto& [sent, kept] : cases)
        EXPECT_THAT(NJson::Encode(NJson::Decode<Reply>("{" + std::string(sent) + "}")), HasSubstr(kept)) << sent;
}

TEST_F(JsonTest, ABadTextGivesTwoWarningsAndNoRecord) {
    // The last case nests 100000 arrays; it must be refused like the others and not exhaust the
    // stack.
    const std::string cases[] = {"",
                                 "not json",
                                 "[]",
                                 R"({"number":{}})",
                                 R"({"number":"x"})",
                                 R"({"list":5})",
                                 R"({"mode":"NO"})",
                                 R"({"bag":{"x":{}}})",
                                 "{\"a\":" + std::string(100000, '[')};
    for (const std::string& text : cases) {
        // Cleared for each text, since ElementsAre demands exactly two lines: the error, and then
        // the beginning of the text itself.
        lines.clear();
        EXPECT_FALSE(NJson::Decode<Reply>(text)) << text;
        EXPECT_THAT(lines, testing::ElementsAre(testing::StartsWith("Error Json Decode : "),
                                                testing::StartsWith(text.substr(0, 20))));
    }
}

TEST_F(JsonTest, ABrokenLoginReplyLeavesNoKeyInAnyLog) {
    // Each breaks in its own way: a missing brace, a text where a number belongs, a key inside
    // JSON that is itself a text, and something that is not JSON at all.
    for (const char* text :
         {R"({"tid":0,"userKey":"s3cr3t","session":"s3cr3t")", R"({"session":"s3cr3t","number":"s3cr3t"})",
          R"({"pAck":{"1":"{\"userKey\":\"s3cr3t\"}"},"list":1})", R"(0f4b8e2c7as3cr3t15d93e"})"})
        EXPECT_FALSE(NJson::Decode<Reply>(text));
    // Adding the log file as one more line lets the last check cover both what listeners heard and
    // what was written to disk.
    lines.push_back(Files::Inst().Read(Files::Inst().PathOf("client.log")).value());
    // Shows that the key's name was logged with its value masked; without this the next check
    // would also pass on an empty log.
    EXPECT_THAT(lines.back(), HasSubstr("userKey***"));
    EXPECT_THAT(lines, testing::Each(testing::Not(HasSubstr("s3cr3t"))));
}

TEST_F(JsonTest, WhatCannotBeWrittenGivesAWarningAndNoText) {
    const Ref<Reply> reply = Make<Reply>();
    // A broken character is replaced and still written, without a warning; the count of two below
    // depends on that.
    reply->text = "\xED\xA0";
    EXPECT_THAT(NJson::Encode(reply), HasSubstr("\uFFFD"));

    // The record now contains itself and could be written without end, so Encode has to give up.
    // The batch is cleared afterwards so that the next failure comes from the rate alone, as NaN
    // has no form in JSON.
    reply->batch = {reply};
    EXPECT_EQ(NJson::Encode(reply), "");
    reply->batch.clear();
    reply->rate = NAN;
    EXPECT_EQ(NJson::Encode(reply), "");
    EXPECT_THAT(lines, testing::AllOf(testing::SizeIs(2), testing::Each(testing::StartsWith("Error Json Encode : "))));
}

TEST_F(JsonTest, TheLateFormsAnswerInTheirSecondStep) {
    std::string heard;
    const Routine encoding = NJson::LateEncode(Make<Item>(), [&](const std::string& text) { heard += text; });
    const Routine decoding =
        NJson::LateDecode<Item>(R"({"count":5})", [&](const Ref<Item>& item) { heard += Text::Of(item->count); });
    // The first step of each only reports that there is more to do; the callback has not run yet.
    EXPECT_TRUE(encoding.Step() && decoding.Step() && heard.empty());
    // The second step calls back and ends the routine. Encoding is stepped first, which fixes the
    // order of the two texts in heard.
    EXPECT_FALSE(encoding.Step() || decoding.Step());
    EXPECT_EQ(heard, R"({"count":1}5)");
}

TEST(CText, HoldsAnIntAsBase64) {
    // The number is first written as the text "5" and that text is then encoded, not the bytes of
    // the int.
    EXPECT_EQ(CText(5).value, "NQ==");
    EXPECT_EQ(CText(-5).ToInt(), -5);
    // A CText that was given no number throws instead of answering 0.
    EXPECT_THROW(CText().ToInt(), GameError);
}

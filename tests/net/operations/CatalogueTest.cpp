/*
 * Checks the operations in the catalogue table against the records that carry them, by way of JSON
 * in both directions. Members() encodes a record and strips its envelope, Names() reduces the rest
 * to member names and Keeps() compares values; ExpectCarries() joins the three for one record. The
 * tests send full texts first, then spoil replies one member at a time, and last look at what new
 * requests and an opponent's stats hold. The fixture loads the world tables before each test.
 */
#include "tests/net/operations/Catalogue.h"

#include <boost/json.hpp>

#include "core/json/NJson.h"
#include "net/operations/Characters.h"
#include "net/operations/Guilds.h"
#include "net/operations/Mail.h"
#include "net/operations/Purchases.h"
#include "net/operations/PvPMatches.h"
#include "net/operations/Stages.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TestTables.h"

using namespace App::Net;
namespace json = boost::json;

namespace {

// What the record holds beside its envelope.
json::object Members(const Ref<ReqBase>& record, bool isReply) {
    // An envelope name that is absent fails the test here, as erase must return 1. What remains is
    // the operation's own members, which is all that the callers compare.
    json::object members = json::parse(Json::Encode(record)).as_object();
    for (const char* name : {"tid", "api"}) EXPECT_EQ(members.erase(name), 1u) << name;
    if (!isReply) return members;
    for (const char* name : {"result", "_achieve"}) EXPECT_EQ(members.erase(name), 1u) << name;
    return members;
}

std::set<std::string> Names(const json::object& object) {
    std::set<std::string> names;
    for (const auto& member : object) names.emplace(member.key());
    return names;
}

// All that was sent came back; a nested record may have added its other members.
bool Keeps(const json::value& kept, const json::value& sent) {
    // Arrays must agree in length and order; only objects may grow. A sent {"a":[1]} is kept by
    // {"a":[1],"b":0} but not by {"a":[1,2]}.
    if (sent.is_array()) return kept.is_array() && std::ranges::equal(kept.get_array(), sent.get_array(), Keeps);
    if (!sent.is_object()) return kept == sent;
    return kept.is_object() && std::ranges::all_of(sent.get_object(), [&](const auto& member) {
               return kept.get_object().contains(member.key()) && Keeps(kept.at(member.key()), member.value());
           });
}

void ExpectCarries(const Ref<ReqBase>& record, bool isReply, const char* full) {
    const json::object sent = json::parse(full).as_object();
    // Decoding an empty object first shows that the record writes its member names even when
    // nothing was received. A name that only the record or only the table knows fails here,
    // whatever its value.
    Json::DecodeInto("{}", *record);
    EXPECT_EQ(Names(Members(record, isReply)), Names(sent));
    Json::DecodeInto(full, *record);
    EXPECT_PRED2(Keeps, json::value(Members(record, isReply)), json::value(sent));
}

struct CatalogueTest : EngineTest {
    CatalogueTest() { TestTables::UseWorld(); }
};

TEST_F(CatalogueTest, EveryOperationCarriesItsMembersAndNoOthers) {
    for (const Operation& operation : Catalogue()) {
        SCOPED_TRACE(operation.api);
        EXPECT_EQ(operation.makeRequest()->api, operation.api);
        ExpectCarries(operation.makeRequest(), false, operation.request);
        ExpectCarries(operation.makeReply(), true, operation.reply);
    }
}

TEST_F(CatalogueTest, AHostileMemberIsRefusedOrReadIntoSomethingSound) {
    // Arrays nested 5000 deep must be refused with GameError; the check after the catch fails if
    // they are read.
    const std::string deep = std::string(5000, '[') + std::string(5000, ']');
    const std::string hostile[] = {
        "null", "true",   "-1",    "1e300", "99999999999999999999999", "\"text\"",      "\"\xff\xc0\"",
        "[]",   "[null]", "[[1]]", "{}",    R"({"x":{"y":null}})",     R"({"1":null})", deep};
    for (const Operation& operation : Catalogue()) {
        // The full reply serves twice: it lists the members to spoil, and it gives the names that
        // a record must still write afterwards.
        const json::value full = json::parse(operation.reply);
        for (const auto& member : full.as_object()) {
            for (const std::string& value : hostile) {
                SCOPED_TRACE(
                    Text::Format("{0} {1} {2}", operation.api, std::string(member.key()), value.substr(0, 20)));
                // Made anew for each value, so that nothing left by a refused decode reaches the
                // next case.
                const Ref<ReqBase> reply = operation.makeReply();
                try {
                    Json::DecodeInto("{\"" + std::string(member.key()) + "\":" + value + "}", *reply);
                } catch (const GameError&) {
                    // Refusing is fine for the other values but not for null. An exception of
                    // another type is not caught here and fails the test.
                    EXPECT_NE(value, "null") << "null is always accepted";
                    continue;
                }
                // Reached only when the value was read. The record must then still encode, with
                // its full set of names.
                EXPECT_NE(value, deep);
                EXPECT_EQ(Names(Members(reply, true)), Names(full.as_object()));
            }
        }
    }
}

// The constructors fill in what the caller does not pass. A skill raised to 8 goes out as before 7
// and after 8; an inbox accept without an id sends gid 0 and bEntire 1, but with id 44 it sends
// bEntire 0. A guild edit marks its untouched members with null or -1.
TEST_F(CatalogueTest, RequestsStartAsTheServerExpects) {
    const std::pair<Ref<ReqBase>, const char*> cases[] = {
        {Make<PcGradeUp::Req>(1001, 3, 0), R"({"idx":1001,"grade":3,"isHelper":0,"cost":null})"},
        {Make<PcSkillLevelUp::Req>(1001, 11, 2, 8), R"({"idx":1001,"skill":11,"kind":2,"before":7,"after":8})"},
        {Make<InBoxAccept::Req>(), R"({"gid":0,"bEntire":1})"},
        {Make<InBoxAccept::Req>(44), R"({"gid":44,"bEntire":0})"},
        {Make<CouponUse::Req>("A1"), R"({"code":"A1","isQuiz":true})"},
        {Make<IapEndProcess::Req>(4, "t"), R"({"transId":"t","idx":4,"result":1,"reason":null})"},
        {Make<IapVerifyReceipt::Req>(4, "r", true, false),
         R"({"byPassInfo":"r","isRealVerify":true,"isTest":false,"idx":4})"},
        {Make<PvPGameStart::Req>(12345), R"({"next":"MTIzNDU="})"},
        {Make<MapHelperDanceReward::Req>(), R"({"golds":"0","asset":0,"count":0})"},
        {Make<GuildInfoEdit::Req>(), R"({"emblem":null,"notice":null,"joinType":-1,"minLv":-1})"},
        {Make<GuildOpen::Req>(),
         R"({"name":"","joinType":0,"minLv":0,"emblem":{"flagcolor":1,"mark":1,"pattern":1},"notice":""})"},
    };
    // Compared as JSON values, so the order of the members does not matter.
    for (const auto& [request, expected] : cases)
        EXPECT_EQ(json::value(Members(request, false)), json::parse(expected)) << request->api;
}

TEST_F(CatalogueTest, AnOpponentsStatsAreReadByNameOrNumberAndWithoutWeapons) {
    const auto ack = NJson::Decode<PvPGameStart::Ack>(
        R"({"stats":{"account":{"ATK":2,"3":4},"chars":{"1001":{"passive":{"GROUP":{"HP":5}}}},"weapon":{"1":{}}}})");
    using enum App::Enum::STATS;
    // "ATK" is a key by name and "3" one by number, which reads as DEF. HP was not sent and reads
    // as 0.
    EXPECT_EQ(ack->stats->account.Get(ATK), 2);
    EXPECT_EQ(ack->stats->account.Get(DEF), 4);
    EXPECT_EQ(ack->stats->account.Get(HP), 0);
    EXPECT_EQ(ack->stats->chars.At(1001)->passive.At(App::Enum::STAT_TARGET::GROUP).Get(HP), 5);
    EXPECT_TRUE(ack->stats->weaponMap().IsEmpty());
}

}  // namespace

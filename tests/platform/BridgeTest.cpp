/*
 * Checks the C++ side of the publisher's SDK against a native side that merely records its calls.
 * A call becomes one JSON text, in which a handler number ties a later answer to its listener. The
 * tests read that text, or copy it, add members and send it back as the answer. Functions that
 * return at once take their result from a text set beforehand. The last tests cover parsers and
 * small stores around the bridge.
 */
#include <gmock/gmock.h>

#include "core/codec/Base64.h"
#include "engine/scene/Loop.h"
#include "engine/system/Files.h"
#include "engine/system/Prefs.h"
#include "platform/NotificationIdHandler.h"
#include "platform/bridge/VRELVantorPlugin.h"
#include "platform/outside/NativeSdk.h"
#include "platform/sdk/AuthV4Helper.h"
#include "platform/sdk/Configuration.h"
#include "platform/sdk/IAPV4.h"
#include "platform/sdk/PlatformHelper.h"
#include "platform/sdk/Promotion.h"
#include "platform/sdk/Push.h"
#include "platform/sdk/Social.h"
#include "tests/support/EngineTest.h"

using namespace vrel;
using AuthV4::ProviderType;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

// A native side that the test speaks for.
class Bridge : public EngineTest {
protected:
    struct Native : Platform::NativeSdk {
        std::string callNative(const std::string& call) override {
            calls.push_back(call);
            return atOnce;
        }
        std::vector<std::string> calls;
        std::string atOnce;
    };

    Bridge() { VRELVantorPlugin::InitPlugin(); }

    // Answers a call, by default the last, with these members.
    void Answer(std::string_view members, int back = 0) {
        // The answer starts as a copy of the call, so target, class, method and handler match
        // unless members replaces them. back counts from the last call: 1 is the one before it.
        JSONObject answer = JSONObject::Parse(native.calls.at(native.calls.size() - 1 - back));
        const JSONObject added = JSONObject::Parse(members);
        for (const std::string& name : added.Names()) answer.Set(name, added[name]);
        Platform::SendMessage(answer["targetObject"].Text(), "callEngine", answer.Print());
        Loop::Step();
    }

    // Set up as a member, so the native side is in place before the constructor's body calls
    // InitPlugin.
    Native& native = Platform::NativeSdk::Use<Native>();
    std::vector<std::string> heard;
};

// A failure needs both errorCode and code below zero; a 0 or a 12 in one of them is enough for
// success.
TEST_F(Bridge, OnlyTwoNegativeCodesFailAndUnknownCodesReadAsUnknown) {
    const auto read = [](const char* json) { return ResultAPI(JSONObject::Parse(json)); };
    EXPECT_TRUE(read(R"({"errorCode": -4, "code": 0})").isSuccess());
    EXPECT_TRUE(read(R"({"errorCode": 12, "code": -6100705})").isSuccess());
    EXPECT_FALSE(read(R"({"errorCode": -6, "code": -6100311})").isSuccess());
    EXPECT_EQ(read("{}").toString(), "ResultAPI { errorCode = SUCCESS, Code = Success, msg = SUCCESS }\n");
    EXPECT_EQ(read(R"({"errorCode": 3, "code": -13, "errorMessage": "x", "latencyMs": 5})").toString(),
              "ResultAPI { errorCode = UNKNOWN, Code = CommonUnknown, msg = x, latencyMs = 5 }\n");
    EXPECT_TRUE(read(R"({"code": -1200054})").needExit());
    EXPECT_FALSE(read(R"({"code": -1200053})").needExit());
}

TEST_F(Bridge, CallsCarryTheirKeysInOrder) {
    // This is 2^53 + 1, which a double cannot hold, so the id has to stay an integer all the way
    // into the text.
    AuthV4::Helper::ConflictSingleViewInfo view(9007199254740993);
    view.setValue("Level", 3);
    view.setValue("Id", 20000000001.0);
    // A name set twice keeps its first place and takes the last value, so Level still comes before
    // Id.
    view.setValue("Level", "high");
    PlatformShare share;
    share.setText("hi");
    EXPECT_THROW(share.setText("again"), GameError);

    // Without a listener there is no handler key: only purchase has one here, and as the first it
    // gets 0. An empty list of ids is sent as null, ids go out as strings, and the quote in
    // additionalInfo is escaped once for itself and once for the JSON around it.
    const std::pair<std::function<void()>, std::string> cases[]{
        {[] { IAPV4::purchase("a", "", [](const auto&...) {}); },
         R"("handler":0,"marketPid":"a","additionalInfo":""})"},
        {[] { AuthV4::connect(ProviderType::SIGNIN_APPLE, nullptr); }, R"("providerType":"SIGNIN_APPLE"})"},
        {[] { AuthV4::getProfile({}, nullptr); }, R"("playerIdList":null})"},
        {[] {
             AuthV4::getProfile({7, 8}, nullptr);
         },
         R"("playerIdList":["7","8"]})"},
        {[] { AuthV4::showChatbotInquiry("\"", nullptr); }, R"("additionalInfo":"\\\""})"},
        {[&] { AuthV4::Helper::showConflict(view, nullptr); },
         R"("playerData":{"player_id":9007199254740993,"game_data":{"Level":"high","Id":"20000000001"}}})"},
        {[] { Promotion::getBannerInfo({}, {}, nullptr); }, R"("campaignType":"event","bannerType":"great"})"},
        {[&] { PlatformHelper::share(share, nullptr); },
         R"("shareType":0,"shareSubject":"","shareText":"hi","shareMedia":null})"},
        {[] {
             Push::registerLocalPush({7, "t", "m", 60}, nullptr);
         },
         R"("localPush":{"active":"","after":60,"bigmsg":"","bigpicture":"","broadcastAction":"","bucketsize":0,)"
         R"("buckettype":0,"icon":"","icon_color":null,"msg":"m","noticeID":7,"sound":"","ticker":"","title":"t",)"
         R"("type":""}})"},
    };
    for (const auto& [call, keys] : cases) {
        call();
        EXPECT_THAT(native.calls.back(), testing::EndsWith(R"("platform":"lanternfolk",)" + keys));
    }
    EXPECT_THAT(native.calls[0],
                testing::StartsWith(R"({"targetObject":"VRELBridge","class":"IAPV4","method":"purchase",)"));
}

TEST_F(Bridge, AnswersFindTheirOwnListenersOnce) {
    // The pid heard is that of the copied call, so each entry shows a listener's name beside the
    // call that was answered.
    for (const char* name : {"first", "second"})
        IAPV4::transactionFinish(
            name, [=, this](const ResultAPI&, const std::string& pid) { heard.push_back(name + (" " + pid)); });
    Answer("{}");
    Answer("{}", 1);
    Answer("{}");
    EXPECT_THAT(heard, ElementsAre("second second", "first first"));
}

TEST_F(Bridge, AnAnswerOfAnotherMethodUsesTheListenerUp) {
    // The handler number still fits but the method does not. The listener is not called, yet it is
    // gone when the proper answer follows.
    for (const char* method : {R"({"method": "unheardOf"})", R"({"method": "setup"})"}) {
        AuthV4::showCafe([this](const ResultAPI&) { heard.push_back("cafe"); });
        Answer(method);
        Answer("{}");
    }
    EXPECT_THAT(heard, testing::IsEmpty());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("another kind of listener")));
}

TEST_F(Bridge, ViewsAnswerOnceForEachEventAndEngagementsForEver) {
    Promotion::showExit([this](const ResultAPI&, PromotionEventType event) { heard.push_back(EnumName(event)); });
    // All five answer the same showExit call, but only OPEN and EXIT are heard, once each.
    for (const char* event : {"OPEN", "START_PLAYBACK", "exit", "EXIT", "other"})
        Answer(JSONObject::Object({{"promotionEventType", event}}).Print());
    Promotion::setEngagementListener([this](const auto&, auto type, auto state, const auto&) {
        heard.push_back(EnumName(type) + " " + EnumName(state));
    });
    // Names are case sensitive: "end" is not END and reads as BEGIN, just as a missing type reads
    // as EVENT_TYPE.
    Answer(R"({"engagementEventType": "IAP_PURCHASE", "engagementEventState": "end"})");
    Answer(R"({"engagementEventState": "END"})");
    EXPECT_THAT(heard, ElementsAre("OPEN", "EXIT", "IAP_PURCHASE BEGIN", "EVENT_TYPE END"));
}

TEST_F(Bridge, ASilentSideFailsTheCallButNotWhileItsScreenIsUp) {
    Push::getRemotePush([this](const ResultAPI& result, const auto&) { heard.push_back(EnumName(result.errorCode)); });
    Loop::SetFocus(false);
    // Without focus the waiting time does not run out: twice PATIENCE passes and the call is still
    // open.
    Loop::Run(2 * VRELVantorPlugin::PATIENCE);
    EXPECT_THAT(heard, testing::IsEmpty());
    Loop::SetFocus(true);
    Loop::Run(VRELVantorPlugin::PATIENCE + 1);
    // Comes after the call has failed, and must not be heard as a second result.
    Answer("{}");
    EXPECT_THAT(heard, ElementsAre("NETWORK"));
}

TEST_F(Bridge, PlayersKeepTheOrderOfTheirProvidersAndTheirTokenOutOfTheLog) {
    // A text that cannot be parsed gives an empty player and the SANDBOX zone, not an exception.
    native.atOnce = "no json";
    EXPECT_EQ(AuthV4::getPlayerInfo().playerId, 0);
    EXPECT_EQ(Configuration::getZone(), ZoneType::SANDBOX);

    // Both functions get this text and take the member named after their method. The providers
    // come as 3 then 1, under "x" then "a", so sorting by number or by name would change their
    // order.
    native.atOnce =
        R"({"getZone": "REAL", "getPlayerInfo": {"playerId": 9007199254740993, "playerName": [], "playerToken": "secret",
        "providerInfoData": {"x": {"providerType": 3, "providerUserId": "g"}, "a": {"providerType": 1}}}})";
    const AuthV4::PlayerInfo player = AuthV4::getPlayerInfo();
    EXPECT_EQ(player.playerId, 9007199254740993);
    EXPECT_THAT(player.providerInfoData.Keys(), ElementsAre(ProviderType::GOOGLE, ProviderType::VREL));
    EXPECT_THAT(player.toString(),
                AllOf(HasSubstr("GOOGLE { providerType = GOOGLE, providerUserId = g }"), Not(HasSubstr("secret"))));
    EXPECT_EQ(Configuration::getZone(), ZoneType::REAL);
}

TEST_F(Bridge, ReceiptsAreOfTheirStoresClass) {
    IAPV4::Receipts receipts;
    IAPV4::restore([&](const ResultAPI&, const IAPV4::Receipts& list) { receipts = list; });
    // The first entry has no type and becomes a Google receipt; the null is left out, so four
    // entries give three receipts.
    Answer(R"({"iapv4ReceiptList": [{"sku": "s", "product": {"marketPid": "p", "price": 1.5}}, null,
        {"type": "ONESTORE", "purchaseId": "o"}, {"type": "VREL_PAVO", "vid": 5}]})");
    ASSERT_EQ(receipts.size(), 3u);
    EXPECT_EQ(receipts[0].As<IAPV4::IAPV4ReceiptGoogle>()->sku, "s");
    EXPECT_EQ(receipts[0]->product.price, 1.5);
    EXPECT_EQ(receipts[1].As<IAPV4::IAPV4ReceiptOneStoreV5>()->purchaseId, "o");
    EXPECT_EQ(receipts[2].As<IAPV4::IAPV4ReceiptPavo>()->vid, 5);
}

TEST_F(Bridge, ThePlayerIdComesInBase64WithItsResultAtTheTop) {
    // Only a result at the top counts, so the failure inside resultAPI is passed over and the id
    // is heard. The second answer fails by its codes, the third because its id is not Base64.
    for (const char* answer : {R"({"googlePlayerId": "aWQ=", "resultAPI": {"errorCode": -5, "code": -11}})",
                               R"({"errorCode": -5, "code": -11})", R"({"googlePlayerId": "?"})"}) {
        ProviderGoogle::getGooglePlayerId([this](const ResultAPI& result, const std::string& id, const auto&) {
            heard.push_back(result.isSuccess() ? id : "failed");
        });
        Answer(answer);
    }
    EXPECT_THAT(heard, ElementsAre("id", "failed", "failed"));
}

TEST_F(Bridge, InvitationsAreCleanedAndTheirCodeCanBeStored) {
    // The QR code comes as hex digits and is printed in small letters. The links arrive with a
    // backslash before the slash and lose it, also inside the campaign list.
    const AppInvitationData data(JSONObject::Parse(
        R"({"qrcode": "0AFF", "inviteCommonLink": "a\\/b", "stageCampaignList": [{"imageUrl": "c\\/d", "goalTotal": 2}]})"));
    EXPECT_THAT(data.toJson().Print(), AllOf(HasSubstr(R"("a/b")"), HasSubstr(R"("0aff")"), HasSubstr(R"("c/d")"),
                                             HasSubstr(R"("goalTotal":2)")));
    // An odd number of digits, a letter beyond f and a sign are refused.
    for (const char* bad : {"abc", "0g", "-1"}) EXPECT_THROW(PlatformHelper::StringToByteArray(bad), GameError) << bad;

    const std::string dot = Base64::Decode(
        "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==");
    const std::string path = PlatformHelper::saveQrcodeToPng({dot.begin(), dot.end()});
    EXPECT_THAT(*Files::Inst().Read(path), AllOf(testing::StartsWith("\x89PNG"), HasSubstr("IEND")));
    // The two bytes of 0AFF are no picture, so nothing may be saved for them.
    EXPECT_THROW(PlatformHelper::saveQrcodeToPng(data.qrcode), GameError);
}

TEST_F(Bridge, ADamagedNoticeIdCostsOnlyItself) {
    // Of the five pieces only 5 and 9 are numbers. The next write drops the others and keeps the
    // new 5 beside the old one; removing 5 then takes both.
    Prefs::SetString(NotificationIdHandler::PreferenceKey, "5||x7|9|");
    NotificationIdHandler::AddScheduledNotificaion(5);
    EXPECT_EQ(Prefs::GetString(NotificationIdHandler::PreferenceKey), "5|9|5");
    NotificationIdHandler::RemoveScheduledNotificaion(5);
    EXPECT_THAT(NotificationIdHandler::GetScheduledNotificaions(), ElementsAre(9));
}

}  // namespace

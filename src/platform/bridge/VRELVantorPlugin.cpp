/*
 * Carries calls to the native library and brings the later answers back. createParam files the
 * listener under a fresh id and writes that id into the call; callNative sends the call and
 * returns the immediate answer. A later answer arrives as a message, and its class picks the
 * parser; the pop methods find the listener again by the id. The tables live in one shared Bridge,
 * which the static methods use without an instance. OnFrame answers overdue calls itself, by the
 * same message route.
 */
#include "platform/bridge/VRELVantorPlugin.h"

#include <map>

#include "engine/base/Service.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/scene/Node.h"
#include "platform/outside/NativeSdk.h"
#include "platform/sdk/Analytics.h"
#include "platform/sdk/AuthV4Helper.h"
#include "platform/sdk/IAPV4.h"
#include "platform/sdk/PlatformHelper.h"
#include "platform/sdk/Promotion.h"
#include "platform/sdk/Push.h"
#include "platform/sdk/Social.h"
#include "tables/texts/UIText.h"

using vrel::JSONObject;

// OnFrame sends its message under this name too, so the two strings must stay the same.
DESCRIBE(VRELVantorPlugin) {
    members.Method<&Self::Receive>("callEngine");
}

namespace {

using Listeners = std::map<int, std::any>;

// One counter numbers the listeners of both kinds of table, so an id is not used twice between
// them.
struct Bridge {
    struct Waiting {
        JSONObject call;
        float seconds = 0;
    };

    std::string targetObject;
    int handlerId = 0;
    Listeners callbackHandler;
    std::map<std::string, Listeners> viewHandlers;  // by the event that they wait for
    std::any userEngagementHandler;
    std::map<int, Waiting> waiting;  // the calls that must not go unanswered
};

// The keys are matched against the class of a reply. A reply whose class is not listed is dropped
// silently.
const std::map<std::string, void (*)(const JSONObject&)> PARSERS{
    {"Analytics", vrel::Analytics::executeEngine},           {"AuthV4", vrel::AuthV4::executeEngine},
    {"AuthV4Helper", vrel::AuthV4::Helper::executeEngine},   {"IAPV4", vrel::IAPV4::executeEngine},
    {"PlatformHelper", vrel::PlatformHelper::executeEngine}, {"Promotion", vrel::Promotion::executeEngine},
    {"ProviderGoogle", vrel::ProviderGoogle::executeEngine}, {"Push", vrel::Push::executeEngine},
    {"SocialGoogle", vrel::SocialGoogle::executeEngine},
};

// Must stand before VIEW_EVENTS, which copies it while the file's constants are being initialised.
const std::vector<std::string> PLAYBACK_EVENTS{"OPEN", "CLOSE", "START_PLAYBACK", "FINISH_PLAYBACK"};
const std::map<std::string, std::vector<std::string>> VIEW_EVENTS{
    {"showPromotion", PLAYBACK_EVENTS},
    {"showCustomContents", PLAYBACK_EVENTS},
    {"showOfferwall", PLAYBACK_EVENTS},
    {"showExit", {"OPEN", "CLOSE", "EXIT"}},
};

constexpr std::string_view ENGAGEMENT = "setEngagementHandler";

// Removes the entry as it hands it over, so a second take of the same id gives an empty listener.
std::any Take(Listeners& listeners, int id) {
    auto entry = listeners.extract(id);
    return entry ? std::move(entry.mapped()) : std::any();
}

// The result stands at the top too, where one service reads it.
JSONObject NetworkFailureOf(JSONObject call) {
    // The call keeps its class, method and handler id, so the made-up answer finds its parser and
    // listener just as a real one would.
    const JSONObject::Members result{{"errorCode", static_cast<int>(vrel::ResultAPI::ErrorCode::NETWORK)},
                                     {"code", static_cast<int>(vrel::ResultAPI::Code::CommonHTTPNetworkError)},
                                     {"errorMessage", "No answer"},
                                     {"message", Util::UIText("UI_ETC_205")}};
    return call.Set(result).Set("resultAPI", JSONObject::Object(result));
}

}  // namespace

Ref<VRELVantorPlugin> VRELVantorPlugin::InitPlugin() {
    return Node::Create(OBJECT_NAME)->Add<VRELVantorPlugin>();
}

void VRELVantorPlugin::OnCreate() {
    GetNode()->persistent = true;
    // createParam copies this name into its calls, so the plugin has to exist before the first
    // call is built.
    Service<Bridge>().targetObject = GetNode()->Name();
}

JSONObject VRELVantorPlugin::createParam(const std::string& className, const std::string& methodName,
                                         Listener handler) {
    Bridge& bridge = Service<Bridge>();
    JSONObject call = JSONObject::Object(
        {{"targetObject", bridge.targetObject}, {"class", className}, {"method", methodName}, {"platform", PLATFORM}});
    const bool isPromotion = className == "Promotion";
    // Without a listener the call carries no handler id, and nothing waits for its answer.
    if (!handler.has_value() || (isPromotion && methodName.empty())) return call;

    const int id = isPromotion ? pushPromotionHandler(methodName, std::move(handler)) : pushHandler(std::move(handler));
    call.Set("handler", id);
    // Only listeners in callbackHandler are timed. Those of views and engagement sit in other
    // tables and may wait as long as they need, as may the provider listener named here.
    if (bridge.callbackHandler.contains(id) && methodName != "setProviderChangedListener") bridge.waiting[id] = {call};
    return call;
}

int VRELVantorPlugin::pushHandler(Listener handler) {
    Bridge& bridge = Service<Bridge>();
    bridge.callbackHandler[bridge.handlerId] = std::move(handler);
    return bridge.handlerId++;
}

int VRELVantorPlugin::pushPromotionHandler(const std::string& methodName, Listener handler) {
    Bridge& bridge = Service<Bridge>();
    // The listener is copied under each event of the view with one id. With id 5, showExit fills
    // entry 5 of OPEN, CLOSE and EXIT, and each event later takes its own copy.
    if (const auto view = VIEW_EVENTS.find(methodName); view != VIEW_EVENTS.end())
        for (const std::string& event : view->second) bridge.viewHandlers[event][bridge.handlerId] = handler;
    else if (methodName == ENGAGEMENT)
        bridge.userEngagementHandler = std::move(handler);
    else
        return pushHandler(std::move(handler));
    return bridge.handlerId++;
}

std::any VRELVantorPlugin::popHandler(int handlerIdParam) {
    // An answer ends the wait, or OnFrame would later report a failure for a call that was
    // answered.
    Service<Bridge>().waiting.erase(handlerIdParam);
    return Take(Service<Bridge>().callbackHandler, handlerIdParam);
}

std::any VRELVantorPlugin::popPromotionHandler(const JSONObject& jsonObject) {
    Bridge& bridge = Service<Bridge>();
    const std::string method = jsonObject["method"].Text();
    const int id = jsonObject["handler"].Int(-1);
    if (id == -1) return {};
    // Returned as a copy and left in place, since engagement events can come again and again.
    if (method == ENGAGEMENT) return bridge.userEngagementHandler;
    if (!VIEW_EVENTS.contains(method) && method != "showMoreGames") return popHandler(id);

    // The table's keys are upper case, so "close" with id 5 takes entry 5 of CLOSE and leaves the
    // copy under OPEN alone.
    const auto table = bridge.viewHandlers.find(Text::Upper(jsonObject["promotionEventType"].Text()));
    return table == bridge.viewHandlers.end() ? std::any() : Take(table->second, id);
}

JSONObject VRELVantorPlugin::callNative(const JSONObject& jsonParam) {
    JSONObject answer = JSONObject::Parse(Platform::NativeSdk::Inst().callNative(jsonParam.Print()));
    return answer.IsObject() ? answer : JSONObject::Object();
}

void VRELVantorPlugin::callEngine(const std::string& jsonParam) {
    const JSONObject reply = JSONObject::Parse(jsonParam);
    const auto parser = PARSERS.find(reply["class"].Text());
    if (parser != PARSERS.end()) Guard("VRELVantorPlugin.callEngine", [&] { parser->second(reply); });
}

void VRELVantorPlugin::Receive(const std::string& jsonParam) {
    callEngine(jsonParam);
}

// While one of the native screens is up the game is paused, and the player may take as long as they like.
void VRELVantorPlugin::OnFrame() {
    if (isPaused) return;
    auto& waiting = Service<Bridge>().waiting;
    for (auto entry = waiting.begin(); entry != waiting.end();) {
        // The frame that reaches the limit fails the call: 29.99 seconds plus a frame of 0.02 make
        // 30.01, which is no longer below 30.
        if ((entry->second.seconds += Time::UnscaledDelta()) < PATIENCE) {
            ++entry;
            continue;
        }
        // popHandler erases from this same map, so the message must not be handled before the
        // erase below has used the iterator.
        Platform::SendMessage(GetNode()->Name(), "callEngine", NetworkFailureOf(entry->second.call).Print());
        entry = waiting.erase(entry);
    }
}

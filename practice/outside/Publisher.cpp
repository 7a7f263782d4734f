// The native side of the publisher's services: one player, their store ledger, their consents and their notices.
#include "core/codec/Base64.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/system/Files.h"
#include "platform/outside/NativeSdk.h"
#include "platform/sdk/AuthV4.h"
#include "practice/outside/Receipt.h"
#include "practice/outside/StandIns.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tables/texts/UIText.h"

namespace Practice {
namespace {

using vrel::JSONObject;
using vrel::AuthV4::ProviderType;
using Code = vrel::ResultCode;
using ErrorCode = vrel::ResultErrorCode;

constexpr char DEVICE_ID[] = "practice-device";
constexpr char STORE[] = "GOOGLE_PLAYSTORE";
// ProductOf divides the table's prices, which are in won, by this to get dollars.
constexpr double WON_A_DOLLAR = 1200;
// Setup and getIDPList both report this list, so the two answers agree.
const std::vector<ProviderType> PROVIDERS{ProviderType::VREL, ProviderType::GOOGLE, ProviderType::FACEBOOK};

// Replaces the decided outcome when a handler in Begin throws a FileError, so the game hears of a
// failure instead of a success that was not kept.
const Outcome NOT_SAVED{"not-saved", {}, ErrorCode::UNKNOWN, Code::CommonUnknown, "UI_NOT_SAVED"};

// errorMessage is for programs and holds SUCCESS or the name of the code; the text of the outcome
// itself goes into message.
JSONObject ResultOf(const Outcome& outcome) {
    return JSONObject::Object({{"errorCode", static_cast<int>(outcome.errorCode)},
                               {"code", static_cast<int>(outcome.code)},
                               {"errorMessage", outcome.code == Code::Success ? "SUCCESS" : EnumName(outcome.code)},
                               {"message", outcome.message}});
}

// Derived from its arguments alone, so the same player gets the same id at each sign-in: GOOGLE
// and 20000000001 give google-20000000001.
Identity IdentityOf(int64_t playerId, ProviderType type) {
    return {static_cast<int>(type), Text::Lower(EnumName(type)) + "-" + std::to_string(playerId)};
}

// The name takes the last three digits of the id, so 20000000001 is Traveller 1, and ids a
// thousand apart share a name.
JSONObject ProfileOf(int64_t playerId) {
    return JSONObject::Object({{"playerId", playerId},
                               {"playerName", Text::Format("Traveller {0}", playerId % 1000)},
                               {"playerImageUrl", ""}});
}

// Each identity is filed under the name of its provider, so a second one of the same provider
// would replace the first. A guest has an empty providerInfoData.
JSONObject JsonOf(const Person& person) {
    JSONObject providers = JSONObject::Object();
    for (const Identity& identity : person.identities)
        providers.Set(EnumName(static_cast<ProviderType>(identity.providerType)),
                      vrel::WriteFields(identity.JsonFields()));
    return ProfileOf(person.playerId)
        .Set({{"playerToken", "practice-token"}, {"did", DEVICE_ID}, {"providerInfoData", providers}});
}

// The store asks players of the Korean game for won, and everybody else for dollars.
JSONObject ProductOf(const std::string& marketPid, const std::string& language) {
    JSONObject product = JSONObject::Object({{"marketPid", marketPid}});
    // An id that the table lacks is no error: the product comes back with its marketPid and
    // nothing else.
    const auto* row = Table::GenData().Billing.Find(marketPid);
    if (!row) return product;
    product.Set("title", row->ProductName());
    if (language == "ko")
        return product.Set({{"currency", "KRW"},
                            {"price", row->ProductPrice()},
                            {"displayPrice", "₩" + Text::Of(row->ProductPrice(), "n0")}});
    // Rounds to whole dollars, at least one, and takes off a cent: 5900 won are 4.92 dollars, then
    // 5, then 499 cents, so 4.99. A price of 500 won rounds to 0, is raised to 1 and becomes 0.99.
    const double price = (std::max(1, RoundToInt(row->ProductPrice() / WON_A_DOLLAR)) * 100 - 1) / 100.0;
    return product.Set({{"currency", "USD"}, {"price", price}, {"displayPrice", "$" + Text::Of(price, "F2")}});
}

// The receipt names the player stored with the payment, not the one signed in now, so a receipt
// that is restored after a change of player is still the one of the purchase. bypassInfo holds the
// signed text that Receipt::Check takes apart.
JSONObject ReceiptOf(const Saved::Payment& payment, const std::string& language) {
    const Receipt receipt{payment.productId, payment.id, payment.playerId};
    return JSONObject::Object({{"type", STORE},
                               {"product", ProductOf(payment.productId, language)},
                               {"additionalInfo", ""},
                               {"vreliapReceipt", payment.id},
                               {"bypassInfo", receipt.Signed()}});
}

// What a dialog says about a call.
std::string Describe(const JSONObject& call, const std::string& language) {
    // The order matters: a product comes first, then news, and only then the lines about an
    // account.
    if (call.Has("marketPid")) {
        const JSONObject product = ProductOf(call["marketPid"].Text(), language);
        return Text::Format(Util::UIText("UI_OUTSIDE_PRODUCT"), product["title"].Text(),
                            product["displayPrice"].Text());
    }
    if (call["promotionType"].Text() == "NEWS") return "UI_OUTSIDE_NEWS";
    const JSONObject& lines = call["playerData"]["game_data"];
    std::vector<std::string> shown;
    // The member names of game_data are themselves keys of UI texts, so each is looked up before
    // its value is put behind it.
    for (const std::string& label : lines.Names()) shown.push_back(Util::UIText(label) + ": " + lines[label].Text());
    for (const char* key : {"providerType", "inviteMessage"})
        if (call.Has(key)) shown.push_back(call[key].Text());
    return shown.empty() ? "UI_OUTSIDE_NO_ACCOUNT" : Text::Join(shown, "\n");
}

// Answers the game in two ways: a few calls by the return value of callNative, the others later by
// a message to the object named in the call. Those go from Begin to the decision about their
// outcome, then to a handler that changes the saved state and fills the answer, and at last to
// Send. Outside is held by reference and has to outlive this.
class Publisher : public Platform::NativeSdk {
public:
    explicit Publisher(Outside& outside) : outside(outside), saved(outside.saved) {}

    std::string callNative(const std::string& text) override {
        const JSONObject call = JSONObject::Parse(text);
        const std::string topic = call["class"].Text() + "." + call["method"].Text();
        // Noted before anything is answered, so calls that turn out to be unsupported are on
        // record too.
        outside.Note(topic, call);
        if (const std::optional<JSONObject> answer = AnswerAtOnce(topic, call)) return answer->Print();
        if (topic == "Push.registerLocalPush") ScheduleNotice(call["localPush"]);
        // A call without a handler has nobody to answer, so no outcome is decided for it. The
        // empty object returned below means only that the call was taken.
        if (call.Has("handler")) Begin(topic, call);
        return "{}";
    }

private:
    // One call on its way: its handler may change the outcome, and adds the members of the answer.
    struct Exchange {
        JSONObject call;
        Outcome outcome;
        JSONObject answer = JSONObject::Object();
    };
    using Handle = void (Publisher::*)(Exchange&);
    static const std::map<std::string, Handle> HANDLERS;

    // Gives nothing for a topic that has to be answered later. A topic that is dealt with here
    // never reaches Begin, even when its call names a handler.
    std::optional<JSONObject> AnswerAtOnce(const std::string& topic, const JSONObject& call) {
        const auto only = [](const char* key, JSONObject value) { return JSONObject::Object({{key, value}}); };
        if (topic == "Configuration.setGameLanguage") {
            // Prices follow this: ProductOf gives won for ko and dollars for anything else. It is
            // not saved, so the game has to set it in each run.
            language = call["setGameLanguage"].Text();
            return only("setGameLanguage", language);
        }
        if (topic == "Configuration.getZone") return only("getZone", outside.zone);
        if (topic == "Promotion.setEngagementReady") return only("resultAPI", ResultOf({}));
        // There is always a saved player, but until someone signs in during this run the answer is
        // null.
        if (topic == "AuthV4.getPlayerInfo")
            return only("getPlayerInfo", isSignedIn ? JsonOf(saved.player) : JSONObject());
        if (topic == "AuthV4.isAutoSignIn") return only("isAutoSignIn", saved.hasSignedIn);
        if (topic == "AuthV4Helper.getIDPList") return only("idpList", JSONObject::Array(PROVIDERS));

        // These are done for their effect and return an empty object. The engagement handler keeps
        // a copy of its call, because each later event is sent to the target and handler named
        // there.
        if (topic == "Analytics.sendEvent")
            Log::Info("Analytics: " + call["eventName"].Text());
        else if (topic == "Push.unregisterLocalPush")
            CancelNotice(call["noticeID"].Int());
        else if (topic == "Promotion.setEngagementHandler")
            outside.engaged.Set([this, call](const JSONObject& event) { Send({call, {}, event}, outside.delay); });
        else
            return std::nullopt;
        return JSONObject::Object();
    }

    void Begin(const std::string& topic, const JSONObject& call) {
        // Read once, so the answer keeps the delay that held when the call was made, even if the
        // decision comes much later.
        const double delay = outside.delay;
        const auto handler = HANDLERS.find(topic);
        // A topic that is missing from HANDLERS is refused, whereas one listed with a null handler
        // is known and gets its bare result. Neither this refusal nor the next one asks for a
        // decision.
        if (handler == HANDLERS.end())
            return Send({call, {{}, {}, ErrorCode::NOT_SUPPORTED, Code::CommonUnknown, "This is not supported."}},
                        delay);
        // A product can be bought again only after its last payment was finished. Until then the
        // game is told to restore, which hands it the receipt that transactionFinish should
        // follow.
        if (topic == "IAPV4.purchase" && Unfinished(call["marketPid"].Text()))
            return Send({call, {{}, {}, ErrorCode::RESPONSE_FAIL, Code::IAPV4NeedRestore, "You own this already."}},
                        delay);
        // A view answers twice: OPEN goes out at once, before the outcome is known, and CloseView
        // supplies the second event. Even a silent outcome is preceded by OPEN.
        if (handler->second == &Publisher::CloseView)
            Send({call, {}, JSONObject::Object({{"promotionEventType", "OPEN"}})}, 0);

        // The call, the delay and the handler are captured by value, since the decision may come
        // after callNative has returned.
        outside.Decide(topic, Describe(call, language), [=, this](const Outcome& outcome) {
            // Silent means that nothing happened: no handler runs and no state changes. Compare
            // unheard below, where the handler does its work and only the answer is lost; a
            // purchase of that kind stays on the ledger for Restore to find.
            if (outcome.Is("silent")) return;
            Exchange exchange{.call = call, .outcome = outcome};
            try {
                if (handler->second) (this->*handler->second)(exchange);
            } catch (const FileError& error) {
                Log::Warning(error.what());
                // Members that the handler set before it threw stay in the answer; only the result
                // is exchanged.
                exchange.outcome = NOT_SAVED;
            }
            if (!outcome.Is("unheard")) Send(exchange, delay);
        });
    }

    // Sends back class, method and handler as they came, so the game can match the answer to its
    // call.
    void Send(const Exchange& exchange, double delay) {
        JSONObject answer = exchange.answer;
        for (const char* key : {"class", "method", "handler"}) answer.Set(key, exchange.call[key]);
        // An answer that has an errorCode of its own is already a result, as in PlayerId, and gets
        // no second one.
        if (!answer.Has("errorCode")) answer.Set("resultAPI", ResultOf(exchange.outcome));
        // Target and text are taken now, so what happens to the exchange or the saved state during
        // the delay does not alter the message.
        outside.Later(delay, [target = exchange.call["targetObject"].Text(), text = answer.Print()] {
            Platform::SendMessage(target, "callEngine", text);
        });
    }

    void Setup(Exchange& e) {
        e.answer.Set({{"isAutoSignIn", saved.hasSignedIn},
                      {"did", DEVICE_ID},
                      {"providerTypeList", JSONObject::Array(PROVIDERS)}});
    }

    void Maintenance(Exchange& e) {
        JSONObject notices = JSONObject::Array();
        // The list is sent in any case; an empty one says that there is no maintenance.
        if (e.outcome.Is("maintenance"))
            notices.Add(JSONObject::Object({{"title", "Maintenance"}, {"message", e.outcome.message}, {"action", 2}}));
        e.answer.Set("AuthV4MaintenanceInfoList", notices);
    }

    // The outcomes that bring a second player into play, who has the identity that the call is about.
    bool MeetOtherPlayer(Exchange& e) {
        // Returns true when the call is settled by the other player, and then the caller must not
        // admit its own.
        if (!e.outcome.Is("conflict") && !e.outcome.Is("changed")) return false;
        // The other player is the neighbour of the present one: 20000000001 meets 20000000002. It
        // is kept in a member because SettleConflict needs it in a later call.
        const int64_t id = saved.player.playerId + 1;
        other = {id, {IdentityOf(id, vrel::AuthV4::getProviderType(e.call["providerType"].Text("GOOGLE")))}};
        e.answer.Set("playerInfo", JsonOf(other));
        // A conflict only reports the other player and leaves the choice to showConflict; changed
        // puts them in place at once.
        if (e.outcome.Is("changed")) Admit(other, e);
        return true;
    }

    // Every sign-in, link and settled conflict ends here, so the saved player, both sign-in flags
    // and the answer change together.
    void Admit(const Person& person, Exchange& e) {
        // Has to come before the player is overwritten. Linking a provider keeps the id, so it
        // leaves former alone and SignOut still finds the way back.
        if (person.playerId != saved.player.playerId) saved.former = saved.player;
        saved.player = person;
        saved.hasSignedIn = isSignedIn = true;
        outside.Save();
        e.answer.Set("playerInfo", JsonOf(saved.player));
    }

    void SignIn(Exchange& e) {
        if (!MeetOtherPlayer(e) && !e.outcome.Failed()) Admit(saved.player, e);
    }

    // The next one to sign in is the device's own player again.
    void SignOut(Exchange& e) {
        if (e.outcome.Failed()) return;
        isSignedIn = false;
        // Empties former while reading it, so a second sign-out changes nothing more. Without a
        // former player the present one stays. hasSignedIn is left as it was.
        saved.player = std::exchange(saved.former, {}).value_or(saved.player);
        outside.Save();
    }

    // Serves sign-in with a provider, connect and disconnect, which differ only in whether the
    // identity is put back after it was removed.
    void Link(Exchange& e) {
        if (MeetOtherPlayer(e) || e.outcome.Failed()) return;
        const ProviderType type = vrel::AuthV4::getProviderType(e.call["providerType"].Text());
        Person person = saved.player;
        // Removed first in every case, so connecting the same provider twice leaves one identity
        // and not two.
        std::erase_if(person.identities, [&](const auto& each) { return each.providerType == static_cast<int>(type); });
        // A guest is a player without identities, so signing in as GUEST adds none.
        if (e.call["method"].Text() != "disconnect" && type != ProviderType::GUEST && !e.outcome.Is("nobody"))
            person.identities.push_back(IdentityOf(person.playerId, type));
        Admit(person, e);
    }

    // Counts on an earlier call having met the other player. Any outcome but switch keeps the
    // present one, who is signed in by this as well.
    void SettleConflict(Exchange& e) { Admit(e.outcome.Is("switch") ? other : saved.player, e); }

    // The views of the game service need no more than their result, unless the player turns out to
    // be another one.
    void GameServiceView(Exchange& e) { MeetOtherPlayer(e); }

    void Profiles(Exchange& e) {
        if (e.outcome.Failed()) return;
        // An id that is not a number counts as 0, so the list keeps one profile for each id asked
        // about.
        const auto profileOf = [](const JSONObject& id) { return ProfileOf(TryParseInt64(id.Text()).value_or(0)); };
        e.answer.Set("profileInfoList", JSONObject::Array(e.call["playerIdList"].List(profileOf)));
    }

    // Without an authorisation code the game takes the id from the identity that it asks about.
    void PlayerId(Exchange& e) {
        // The result lies flat in this answer instead of under resultAPI, and its errorCode keeps
        // Send from adding one.
        e.answer = ResultOf(e.outcome);
        const auto own =
            std::ranges::find(saved.player.identities, static_cast<int>(ProviderType::GOOGLE), &Identity::providerType);
        // A player without a Google identity gets the bare result, with no id and no code.
        if (e.outcome.Failed() || own == saved.player.identities.end()) return;
        e.answer.Set(
            {{"googlePlayerId", Base64::Encode(own->providerUserId)}, {"authCode", Base64::Encode("practice")}});
    }

    void Markets(Exchange& e) { e.answer.Set("iapV4TypeList", JSONObject::Array(std::vector{STORE})); }

    void Products(Exchange& e) {
        if (!e.outcome.Is("ok")) return;
        JSONObject products = JSONObject::Array();
        for (const auto row : Table::Reader().Billing.Values()) products.Add(ProductOf(row.Google(), language));
        e.answer.Set({{"iapV4ProductList", products}, {"balance", 0}});
    }

    // The pointer leads into the ledger, so it must not be kept across a new payment, which may
    // move the entries. Null when nothing is open for this product.
    Saved::Payment* Unfinished(const std::string& marketPid) {
        const auto found = std::ranges::find_if(
            saved.ledger, [&](const auto& payment) { return payment.productId == marketPid && !payment.finished; });
        return found == saved.ledger.end() ? nullptr : &*found;
    }

    void Purchase(Exchange& e) {
        if (e.outcome.Failed()) return;
        // The number of the entry keeps purchases within the same second apart: with two payments
        // on the ledger the next id ends in -3. Nothing here removes a payment, so the numbers
        // only rise.
        const std::string id =
            Text::Format("{0}-{1}-{2}", saved.player.playerId, ToInt64(Time::DeviceNow()), saved.ledger.size() + 1);
        saved.ledger.push_back({.productId = e.call["marketPid"].Text(), .id = id, .playerId = saved.player.playerId});
        // Saved before the answer is made, so a payment whose answer gets lost can still be
        // restored.
        outside.Save();
        // Other outcomes that do not fail also charge but give no receipt; the payment then waits
        // for Restore.
        if (e.outcome.Is("pay")) e.answer.Set("iapV4Receipt", ReceiptOf(saved.ledger.back(), language));
    }

    void Restore(Exchange& e) {
        if (e.outcome.Failed()) return;
        // Starts as null, not as an empty list, so that IsNull below tells whether any payment was
        // added.
        JSONObject receipts;
        for (const Saved::Payment& payment : saved.ledger)
            if (!payment.finished) receipts.Add(ReceiptOf(payment, language));
        if (receipts.IsNull())
            e.outcome = {{}, {}, ErrorCode::NOT_OWNED, Code::IAPV4NothingToRestore, "There is nothing to restore."};
        else
            e.answer.Set("iapv4ReceiptList", receipts);
    }

    void Finish(Exchange& e) {
        // Set before the checks, so that a failed answer names its product too.
        e.answer.Set("marketPid", e.call["marketPid"]);
        Saved::Payment* payment = Unfinished(e.call["marketPid"].Text());
        // With no open payment the call still gets its decided result; there is just nothing to
        // mark or save.
        if (e.outcome.Failed() || !payment) return;
        payment->finished = true;
        outside.Save();
    }

    void CloseView(Exchange& e) { e.answer.Set("promotionEventType", e.outcome.Is("exit") ? "EXIT" : "CLOSE"); }

    void Badges(Exchange& e) {
        JSONObject badges = JSONObject::Array();
        if (e.outcome.Is("notice"))
            badges.Add(JSONObject::Object({{"target", "NOTICE"}, {"contentsKey", "1"}, {"badgeType", "new"}}));
        e.answer.Set("badgeInfoList", badges);
    }

    void Consent(Exchange& e) {
        if (e.outcome.Failed()) return;
        // Serves both getting and setting: only a call that brings remotePush changes the
        // consents, and both are told what holds afterwards.
        if (e.call.Has("remotePush")) {
            saved.isAgreeNotice = e.call["remotePush"]["isAgreeNotice"].Flag();
            saved.isAgreeNight = e.call["remotePush"]["isAgreeNight"].Flag();
            outside.Save();
        }
        e.answer.Set("remotePush", JSONObject::Object(
                                       {{"isAgreeNotice", saved.isAgreeNotice}, {"isAgreeNight", saved.isAgreeNight}}));
    }

    void Foreground(Exchange& e) {
        if (e.outcome.Failed()) return;
        if (e.call.Has("pushSetting")) {
            // Kept as the text that the game sent, so its members come back without being known
            // here.
            saved.pushSetting.json = e.call["pushSetting"].Print();
            outside.Save();
        }
        e.answer.Set("pushSetting", JSONObject::Parse(saved.pushSetting.json));
    }

    // The notice is scheduled inside the call, so that a cancellation right after it finds it; a failure takes it back.
    void ScheduleNotice(const JSONObject& notice) {
        const int id = notice["noticeID"].Int();
        // A notice replaces an earlier one with the same id, so registering id 7 twice leaves one
        // notice with the later text and time.
        std::erase_if(saved.notices, [&](const Saved::Notice& each) { return each.id == id; });
        // The game gives a span, but a point in time is saved, so the notice stays due at the same
        // moment after a restart.
        saved.notices.push_back(
            {id, notice["title"].Text(), notice["msg"].Text(), Time::DeviceNow() + notice["after"].Number()});
        outside.Save();
    }

    void ConfirmNotice(Exchange& e) {
        JSONObject notice = e.call["localPush"];
        if (e.outcome.Failed()) return CancelNotice(notice["noticeID"].Int());
        // The answer spells the id noticeId while the call spells it noticeID; the copy carries
        // both.
        e.answer.Set("localPush", notice.Set("noticeId", notice["noticeID"]));
    }

    void CancelNotice(int id) {
        // Saves only if something was removed, so cancelling an unknown id costs no write.
        if (std::erase_if(saved.notices, [&](const Saved::Notice& each) { return each.id == id; })) outside.Save();
    }

    Outside& outside;
    // The same object as outside.saved; a change here lasts beyond the run only after
    // outside.Save().
    Saved& saved;
    std::string language;
    // For this run only, whereas saved.hasSignedIn also tells of earlier runs.
    bool isSignedIn = false;
    Person other;  // of the last conflict
};

// The calls that are answered later. Those without a handler carry nothing but their result.
const std::map<std::string, Publisher::Handle> Publisher::HANDLERS{
    {"AuthV4.setup", &Publisher::Setup},
    {"AuthV4.checkMaintenance", &Publisher::Maintenance},
    {"AuthV4.showSignIn", &Publisher::SignIn},
    {"AuthV4.signIn", &Publisher::Link},
    {"AuthV4.getProfile", &Publisher::Profiles},
    {"AuthV4.showProfile", nullptr},
    {"AuthV4.showInquiry", nullptr},
    {"AuthV4.showCafe", nullptr},
    {"AuthV4.showTerms", nullptr},
    {"AuthV4Helper.signIn", &Publisher::SignIn},
    {"AuthV4Helper.signOut", &Publisher::SignOut},
    {"AuthV4Helper.connect", &Publisher::Link},
    {"AuthV4Helper.disconnect", &Publisher::Link},
    {"AuthV4Helper.showConflict", &Publisher::SettleConflict},
    {"AuthV4Helper.showAchievements", &Publisher::GameServiceView},
    {"AuthV4Helper.showLeaderboard", &Publisher::GameServiceView},
    {"ProviderGoogle.getGooglePlayerId", &Publisher::PlayerId},
    {"IAPV4.marketConnect", &Publisher::Markets},
    {"IAPV4.getProductInfo", &Publisher::Products},
    {"IAPV4.purchase", &Publisher::Purchase},
    {"IAPV4.restore", &Publisher::Restore},
    {"IAPV4.transactionFinish", &Publisher::Finish},
    {"Promotion.showPromotion", &Publisher::CloseView},
    {"Promotion.showCustomContents", &Publisher::CloseView},
    {"Promotion.showOfferwall", &Publisher::CloseView},
    {"Promotion.showExit", &Publisher::CloseView},
    {"Promotion.showUAShare", nullptr},
    {"Promotion.getBadgeInfo", &Publisher::Badges},
    {"Push.getRemotePush", &Publisher::Consent},
    {"Push.setRemotePush", &Publisher::Consent},
    {"Push.getForegroundPush", &Publisher::Foreground},
    {"Push.setForegroundPush", &Publisher::Foreground},
    {"Push.registerLocalPush", &Publisher::ConfirmNotice},
};

}  // namespace

void UsePublisher(Outside& outside) {
    Platform::NativeSdk::Use<Publisher>(outside);
}

}  // namespace Practice

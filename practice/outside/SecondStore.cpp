// The second store. It tells the game server of a payment by itself (Outside::TellServerOfPayments).
#include "platform/outside/SecondStore.h"

#include "engine/base/Time.h"
#include "platform/outside/NativeSdk.h"
#include "practice/outside/StandIns.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tables/texts/UIText.h"

namespace Practice {
namespace {

using vrel::JSONObject;

// Added to the time at which the server is told of a payment, when the outcome is slow.
constexpr double SECONDS_OF_A_SLOW_STORE = 60;

// The products with these ids; all when there are none.
JSONObject Catalogue(const std::vector<std::string>& ids) {
    JSONObject products = JSONObject::Array();
    for (const auto row : Table::Reader().Billing.Values()) {
        // A row without an id for this store is not sold here. An id that no row has is passed
        // over in silence, so the list can be shorter than the ids asked for, or empty.
        if (row.OneStore().empty() || (!ids.empty() && !std::ranges::count(ids, row.OneStore()))) continue;
        products.Add(JSONObject::Object({{"id", row.OneStore()},
                                         {"name", row.ProductName()},
                                         {"price", row.ProductPrice()},
                                         {"purchasability", true}}));
    }
    return products;
}

// Transaction id and receipt carry the same text, which is empty unless something was paid.
JSONObject Response(const char* method, const char* code, const JSONObject& products, const std::string& receipt = {}) {
    const JSONObject result = JSONObject::Object({{"code", code},
                                                  {"txid", receipt},
                                                  {"receipt", receipt},
                                                  {"count", products.Children().size()},
                                                  {"product", products}});
    return JSONObject::Object(
        {{"api_version", "4"}, {"identifier", "practice"}, {"method", method}, {"result", result}});
}

JSONObject StoreError() {
    return JSONObject::Object(
        {{"requestId", "practice"}, {"errorCode", "9999"}, {"errorMessage", "The store failed."}});
}

// Answers may outlive the store, so they take this with them.
struct Postbox {
    // The message is printed at once, but method is kept as a bare pointer until the delay is
    // over, so it has to be a string literal or live as long.
    void Send(const char* method, const JSONObject& message) const {
        outside->Later(outside->delay,
                       [to = objectName, method, text = message.Print()] { Platform::SendMessage(to, method, text); });
    }

    Outside* outside;
    std::string objectName;
};

// Turns each request into a message to the object named in its postbox. Prices and payments wait
// for a decided outcome; the purchase history and the check of purchasability are answered without
// one.
class StoreAdapter : public Platform::SecondStore::Adapter {
public:
    // The parameter has been moved from by the time outside is set, so outside is read from the
    // member. That works because post is declared before outside.
    explicit StoreAdapter(Postbox post) : post(std::move(post)), outside(*this->post.outside) {}

    void requestProductInfo(bool, const std::string& appId) override {
        outside.Note("OneStore.requestProductInfo", JSONObject::Object({{"appId", appId}}));
        outside.Decide("OneStore.requestProductInfo", "The game asks for the prices.",
                       [post = post](const Outcome& outcome) {
                           if (outcome.Is("error")) return post.Send("CommandError", StoreError());
                           post.Send("CommandResponse", Response("request_product_info", "0000", Catalogue({})));
                       });
    }

    // All products are used up when they are bought.
    void requestPurchaseHistory(bool, const std::string&, const Ids&) override {
        post.Send("CommandResponse", Response("request_purchase_history", "0000", JSONObject::Array()));
    }

    void requestCheckPurchasability(bool, const std::string&, const Ids& productIds) override {
        // Unknown products are not reported as such; they are just missing from the list.
        post.Send("CommandResponse", Response("check_purchasability", "0000", Catalogue(productIds)));
    }

    void requestPayment(const std::string& appId, const std::string& productId, const std::string&,
                        const std::string& tid, const std::string&) override {
        outside.Note("OneStore.requestPayment",
                     JSONObject::Object({{"appId", appId}, {"productId", productId}, {"tid", tid}}));
        const JSONObject bought = Catalogue({productId});
        // Stays empty if the catalogue does not have the product.
        std::string text;
        for (const JSONObject& each : bought.Children())
            text = Text::Format(Util::UIText("UI_OUTSIDE_PRODUCT"), each["name"].Text(),
                                "₩" + Text::Of(each["price"].Int(), "N0"));

        // Uses copies and the static Charge, never the adapter itself, which may be gone when the
        // decision comes.
        outside.Decide("OneStore.requestPayment", text, [=, post = post](const Outcome& outcome) {
            // Only a server in this process hears of payments, and nobody pays for what none hears of.
            if (outcome.Is("error") || !post.outside->server) return post.Send("PaymentError", StoreError());
            // A cancelled payment is an ordinary response with a code of its own, not a
            // PaymentError, and charges nothing.
            if (outcome.Is("cancel")) return post.Send("PaymentResponse", Response("purchase_product", "9100", bought));
            // Charged before the answer is sent. The time to tell the server is fixed now: at
            // once, or 60 seconds from now for a slow store.
            Charge(*post.outside, {.productId = productId,
                                   .id = tid,
                                   .tellAt = Time::DeviceNow() + (outcome.Is("slow") ? SECONDS_OF_A_SLOW_STORE : 0)});
            post.Send("PaymentResponse", Response("purchase_product", "0000", bought, "receipt-" + tid));
        });
    }

    void exit() override { outside.Note("OneStore.exit", {}); }

private:
    // One transaction is paid once, however often its payment is opened.
    static void Charge(Outside& outside, const Saved::Payment& payment) {
        // A repeated transaction id keeps its first entry, with the time set then, though the game
        // is told of success again.
        if (std::ranges::count(outside.saved.secondLedger, payment.id, &Saved::Payment::id)) return;
        outside.saved.secondLedger.push_back(payment);
        outside.Save();
    }

    // Has to stay above outside, which is initialised from it.
    Postbox post;
    Outside& outside;
};

// Hands out adapters that all share one Outside, so they write to the same ledger; it has to
// outlive them and their pending answers.
class Store : public Platform::SecondStore {
public:
    explicit Store(Outside& outside) : outside(outside) {}

    std::unique_ptr<Adapter> CreateAdapter(const std::string& objectName, bool) override {
        return std::make_unique<StoreAdapter>(Postbox{&outside, objectName});
    }

private:
    Outside& outside;
};

}  // namespace

void UseSecondStore(Outside& outside) {
    Platform::SecondStore::Use<Store>(outside);
}

}  // namespace Practice

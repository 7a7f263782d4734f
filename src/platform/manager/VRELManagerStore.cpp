// The publisher's store: its set-up, one purchase at a time, and purchases that were paid but not finished.
#include "core/links/Panels.h"
#include "platform/Popups.h"
#include "platform/manager/VRELManager.h"
#include "platform/sdk/IAPV4.h"
#include "tables/texts/UIText.h"

using namespace vrel;
using App::Enum::POPUP_STATE;
using Code = ResultAPI::Code;
using ErrorCode = ResultAPI::ErrorCode;
namespace Popups = Platform::Popups;

namespace {

constexpr char NO_MARKET[] = "UI_POPUP_GOOGLE_LOGIN_NEED_TEXT";
constexpr char NEED_SETUP[] = "Need setup.";

// Both values must match, since RESPONSE_FAIL alone also covers failures that a market connection
// would not cure.
bool NeedsMarket(const ResultAPI& result) {
    return result.errorCode == ErrorCode::RESPONSE_FAIL && result.code == Code::IAPV4NeedMarketConnect;
}

// Ends the busy state before the popup opens, so callers need not do it themselves.
void Explain(std::string_view textKey, POPUP_STATE state = POPUP_STATE::NORMAL) {
    Popups::EndBusy();
    Popups::Show(state, Util::UIText(textKey));
}

}  // namespace

// Runs in up to two steps: connect to the market, then fetch the products. If a set-up is already
// under way, the listener just waits for its result and no second SDK call starts.
void VRELManager::shopSetup(onVRELManagerEvent listener) {
    Core::Panels::Inst().ShowTitleProcessLabel(Util::UIText("UI_AppStart_StoreLoad"));
    if (IsShopSetUp()) return listener(true, {});
    if (!IsFirst(onVRELManagerShopSetup, std::move(listener))) return;
    // The connection is remembered apart from the products, so a retry after a failed product
    // query skips marketConnect.
    if (_isMarkConnected)
        IAPV4::getProductInfo(On(this, &VRELManager::onProductInfo));
    else
        IAPV4::marketConnect(On(this, &VRELManager::onMarketConnect));
}

// On success the listeners stay in their slot for onProductInfo. On failure the chain ends here
// and they are answered at once.
void VRELManager::onMarketConnect(const ResultAPI& result, const std::vector<IAPV4::IAPV4Type>&) {
    _isMarkConnected = result.isSuccess();
    if (_isMarkConnected) return IAPV4::getProductInfo(On(this, &VRELManager::onProductInfo));
    _isGetProductInfo = false;
    std::exchange(onVRELManagerShopSetup, nullptr)(false, "Shop Setup ERROR");
}

// Takes the listeners out first, so that one of them can call shopSetup again and start a new
// round.
void VRELManager::onProductInfo(const ResultAPI& result, const IAPV4::Products& products, int) {
    const onVRELManagerEvent listener = std::exchange(onVRELManagerShopSetup, nullptr);
    // Returns before the flag and the list are touched, so products from an earlier query stay as
    // they were.
    if (result.errorCode == ErrorCode::NETWORK && result.code == Code::IAPV4FailMarketConnect)
        return listener(false, {});
    // The flag needs at least one product: a successful answer with an empty list still reports
    // true to the listener but leaves the flag false.
    _isGetProductInfo = result.isSuccess() && !products.empty();
    if (result.isSuccess()) _productList = products;
    listener(result.isSuccess(), result.message);
}

// Gives a pointer to the manager's own list, or null before the set-up is done. The next
// successful onProductInfo overwrites that list, so callers should not hold on to its elements.
const IAPV4::Products* VRELManager::productList() const {
    return IsShopSetUp() ? &_productList : nullptr;
}

// Before the set-up is done the player sees a popup and the listener is not called.
void VRELManager::shopPurchase(const std::string& marketPid, onVRELManagerPurchaseEvent listener) {
    if (!IsShopSetUp()) return Explain(NO_MARKET, POPUP_STATE::ERROR);
    onVRELManagerPurchase = std::move(listener);
    IAPV4::purchase(marketPid, {}, On(this, &VRELManager::onPurchase));
}

// The listener hears of a success and of failures that have no popup here. A missing market
// connection, an unsupported purchase and a cancel end in Explain instead, so a caller must not
// rely on being answered to clear its own state.
void VRELManager::onPurchase(const ResultAPI& result, const Ref<IAPV4::IAPV4Receipt>& receipt) {
    const onVRELManagerPurchaseEvent listener = std::exchange(onVRELManagerPurchase, nullptr);
    if (result.isSuccess()) return listener(true, result.message, receipt);
    if (NeedsMarket(result)) return Explain(NO_MARKET);
    if (result.errorCode == ErrorCode::NOT_SUPPORTED) return Explain(result.message);
    if (result.errorCode == ErrorCode::CANCELED) return Explain("__iap_user_cancel");
    listener(false, result.message, nullptr);
}

// A second restore during a running one adds its listener and shares the answer.
void VRELManager::shopRestore(onVRELManagerRestoreEvent listener) {
    if (!IsShopSetUp()) return listener(false, NEED_SETUP, {});
    if (IsFirst(onVRELManagerRestore, std::move(listener))) IAPV4::restore(On(this, &VRELManager::onRestore));
}

void VRELManager::onRestore(const ResultAPI& result, const IAPV4::Receipts& receipts) {
    const onVRELManagerRestoreEvent listener = std::exchange(onVRELManagerRestore, nullptr);
    // After a success with a listener the busy state is left on, because the listener still has
    // the receipts to handle.
    if (!listener || !result.isSuccess()) Popups::EndBusy();

    if (NeedsMarket(result)) {
        Explain(NO_MARKET);
        listener(false, {}, {});
    } else if (result.errorCode == ErrorCode::NOT_OWNED) {
        // Owning nothing counts as a success with an empty list. The test has to come before the
        // general failure branch to have an effect.
        listener(true, "Restore Success.\nbut Not owned item.", {});
    } else if (!result.isSuccess()) {
        listener(false, "Restore failed.\n" + result.message, {});
    } else {
        listener(true, result.message, receipts);
    }
}

// Each finish answers its own listener: it goes on to the delivery, which a second finish must not take from it.
void VRELManager::shopTransactionFinish(const std::string& marketPid, onVRELManagerEvent listener) {
    if (!IsShopSetUp()) return listener(false, NEED_SETUP);
    IAPV4::transactionFinish(marketPid, [listener](const ResultAPI& result, const std::string&) {
        listener(result.isSuccess(), result.message);
    });
}

// Finishes a purchase only after its receipt was verified. When the check fails, nothing is
// finished here and the purchase stays open.
void VRELManager::onGameConnectVerifyReceipt(bool success, const std::string&, const std::string& pid) {
    if (success) shopTransactionFinish(pid, On(this, &VRELManager::onInternalVRELManagerTransactionFinish));
}

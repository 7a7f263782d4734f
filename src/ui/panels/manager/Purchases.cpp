#include "net/operations/Purchases.h"
#include "core/enums/IAP_STATE.h"
#include "core/settings/CInfo.h"
#include "engine/base/Text.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "platform/manager/VRELManager.h"
#include "platform/sdk/Configuration.h"
#include "platform/sdk/IAPRecords.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

namespace App::UI {

namespace {

std::string StillOnItsWay(TBL::Data::CBilling billing) {
    return Text::Format(Util::UIText("UI_ETC_090"), billing.ProductName());
}

// Finishes the purchase at the store once the server confirms that it has delivered it.
void CheckReceipt(const vrel::IAPV4::IAPV4Receipt& receipt, int productId) {
    const Ref<Net::IAP> purchase = Global::Data::User().IAPHistory().GetOr(productId);
    if (!purchase || purchase->State() != Enum::IAP_STATE::DELIVERED) return;

    const auto req = Make<Net::IapReceiptCheck::Req>();
    req->isRealVerify = vrel::Configuration::getZone() == vrel::ZoneType::REAL;
    req->productID = productId;
    req->marketPid = receipt.product.marketPid;
    req->byPassInfo = receipt.bypassInfo;
    const auto take = [pid = req->marketPid](const Net::IapReceiptCheck::Ack& ack) {
        if (!ack.check) return;
        VRELManager::shared()->shopTransactionFinish(pid, [](auto&&...) {});
        Global::Data::User().RemoveRestoreList(pid);
    };
    Ask<Net::IapReceiptCheck>(req, take, Net::SILENTLY, {.reads = true});
}

}  // namespace

// Offers the first unfinished purchase whose product the tables know. One that the store has finished leaves no receipt
// and stands only in the history; of that the player is told once.
void Panel::ConfirmIAP(std::string_view name) {
    if (name != "Scenario" && name != "Planet") return;
    for (const auto& receipt : Global::Data::User().restoreList) {
        const TBL::Data::CBilling* billing = Table::GenData().Billing.Find(receipt->product.marketPid);
        if (!billing) continue;
        return ShowMessage(StillOnItsWay(*billing),
                           [receipt, productId = billing->ProductID()] { CheckReceipt(*receipt, productId); });
    }
    if (!Global::Data::User().IsLoaded() || Global::Info().IsShowIapPopUp) return;
    for (const auto& [key, purchase] : Global::Data::User().IAPHistory()) {
        if (!purchase || purchase->State() != Enum::IAP_STATE::VERIFIED) continue;
        const TBL::Data::CBilling billing = Table::Reader().Billing.Find(purchase->ProuctId());
        if (!billing) continue;
        Global::Info().IsShowIapPopUp = true;
        return ShowMessage(StillOnItsWay(billing));
    }
}

}  // namespace App::UI

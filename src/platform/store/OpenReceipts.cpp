#include "platform/store/OpenReceipts.h"

#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Purchases.h"
#include "platform/manager/VRELManager.h"
#include "platform/sdk/Configuration.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"

namespace Platform::OpenReceipts {

using Receipt = Ref<vrel::IAPV4::IAPV4Receipt>;

void Keep(const Receipt& receipt) {
    std::vector<Receipt>& open = Global::Data::User().restoreList;
    const bool isKnown =
        std::ranges::any_of(open, [&](const Receipt& other) { return other->bypassInfo == receipt->bypassInfo; });
    if (!isKnown) open.push_back(receipt);
}

Receipt Of(const std::string& marketPid) {
    const std::vector<Receipt>& open = Global::Data::User().restoreList;
    const auto found = std::ranges::find(open, marketPid, [](const Receipt& each) { return each->product.marketPid; });
    return found == open.end() ? nullptr : *found;
}

void Settle(const Handler<bool>& then) {
    using App::Net::IapReceiptCheck;
    std::vector<Ref<IapReceiptCheck::Req>> checks;
    for (const Receipt& receipt : Global::Data::User().restoreList) {
        const TBL::Data::CBilling* product = Table::GenData().Billing.Find(receipt->product.marketPid);
        if (!product) continue;
        const auto check = checks.emplace_back(Make<IapReceiptCheck::Req>());
        check->isRealVerify = vrel::Configuration::getZone() == vrel::ZoneType::REAL;
        check->productID = product->ProductID();
        check->marketPid = receipt->product.marketPid;
        check->byPassInfo = receipt->bypassInfo;
    }
    if (checks.empty()) return then(false);

    struct Count {
        size_t left = 0, closed = 0;
    };
    const auto answered = [then, count = std::make_shared<Count>(checks.size())](bool isClosed) {
        count->closed += isClosed;
        if (--count->left == 0) then(count->closed > 0);
    };
    for (const auto& check : checks) {
        const auto take = [answered, pid = check->marketPid](const IapReceiptCheck::Ack& ack) {
            if (ack.check) {
                VRELManager::shared()->shopTransactionFinish(pid, nullptr);
                Global::Data::User().RemoveRestoreList(pid);
            }
            answered(ack.check);
        };
        Ask<IapReceiptCheck>(check, take, [answered](const std::string&) { answered(false); }, {.reads = true});
    }
}

void Fetch() {
    const auto take = [](bool, const std::string&, const vrel::IAPV4::Receipts& receipts) {
        std::ranges::for_each(receipts, Keep);
        Settle(nullptr);
    };
    VRELManager::shared()->shopSetup([take](bool, const std::string&) { VRELManager::shared()->shopRestore(take); });
}

}  // namespace Platform::OpenReceipts

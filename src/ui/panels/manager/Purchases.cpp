#include "battle/mode/SceneRules.h"
#include "core/enums/IAP_STATE.h"
#include "core/settings/CInfo.h"
#include "engine/base/Text.h"
#include "engine/motion/tween/Tweens.h"
#include "model/user/User.h"
#include "platform/store/OpenReceipts.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/ProductSale.h"
#include "ui/panels/Panel.h"

namespace App::UI {

namespace {

// The products that are paid for and wait to be claimed. One that the store has closed leaves no receipt and stands
// only in the history; unless something has just gone wrong, the player is told of those once.
std::vector<std::string> Waiting(bool wentWrong) {
    const App::Data::User& user = Global::Data::User();
    std::vector<std::string> names;
    const auto add = [&](const TBL::Data::CBilling& product) {
        if (product && !std::ranges::count(names, product.ProductName())) names.push_back(product.ProductName());
    };
    for (const auto& receipt : user.restoreList)
        if (const TBL::Data::CBilling* product = Table::GenData().Billing.Find(receipt->product.marketPid))
            add(*product);
    if (!user.IsLoaded() || (Global::Info().IsShowIapPopUp && !wentWrong)) return names;
    for (const auto& [key, purchase] : user.IAPHistory()) {
        if (!purchase || purchase->State() != Enum::IAP_STATE::VERIFIED) continue;
        add(Table::Reader().Billing.Find(purchase->ProuctId()));
        Global::Info().IsShowIapPopUp = true;
    }
    return names;
}

// An account that is loaded anew may change the scene, too: both ask, and the player is told once.
struct Confirmation {
    bool isDue = false;
    std::string otherwise;
};

void Confirm(Panel& panel, const std::string& otherwise) {
    Platform::OpenReceipts::Settle([&panel, otherwise](const Platform::OpenReceipts::Settlement& settled) {
        if (const std::vector<std::string> names = Waiting(!otherwise.empty()); !names.empty()) {
            const char* own = names.size() == 1 ? "UI_ETC_090" : "UI_PAID_SEVERAL";
            panel.ShowMessage(
                Text::Format(Util::UIText(settled.isKnown ? own : "UI_PAID_HERE"), Text::Join(names, ", ")));
        } else if (!otherwise.empty()) {
            settled.hasArrived ? ProductSale::TellOfMail() : panel.ShowMessage(otherwise);
        }
    });
}

}  // namespace

void Panel::ConfirmIAP(std::string_view name, const std::string& otherwise) {
    if (!Game::SceneRules::Of(name).isStage && otherwise.empty()) return;
    auto& asked = Service<Confirmation>();
    if (!otherwise.empty()) asked.otherwise = otherwise;
    if (std::exchange(asked.isDue, true)) return;
    Tweens::Later(0, [this] { Confirm(*this, std::exchange(Service<Confirmation>(), {}).otherwise); });
}

}  // namespace App::UI

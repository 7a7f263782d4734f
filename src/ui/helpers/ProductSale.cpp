/*
 * Takes a real-money purchase from the offer to the updated screens. Buy and Explain both go
 * through Offer, whose popup calls Pay once the player agrees; Pay sends the request, and IAPResp
 * takes the answer. Apply then books what was bought into the user's data, shows the message and
 * starts timed packages. When the player confirms that message, the inbox is asked for again.
 */
#include "ui/helpers/ProductSale.h"

#include "battle/managers/Battle.h"
#include "battle/mode/GameMode.h"
#include "core/settings/CInfo.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "model/rules/ArmBox.h"
#include "model/rules/Fevers.h"
#include "model/user/ErrorPopup.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Mail.h"
#include "net/operations/Purchases.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/OfferPopup.h"
#include "ui/helpers/Sales.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/views/Data.h"
#include "ui/views/IAPInfo.h"

namespace ProductSale {
namespace {

using enum App::Enum::UI_PANEL;
using Global::Data::User;

// Every failure is told, and logged unless it is the line's.
template <class Apply>
void TakeReply(const std::string& result, Apply apply) {
    if (result == App::Net::Result::EXPIRED) return App::Data::ShowErrorPopup(result);
    try {
        // A refusal is thrown so that it takes the same path as an exception from `apply`: popup
        // and log.
        if (result != App::Net::Result::SUCCESS) throw GameError(result);
        apply();
    } catch (const std::exception& error) {
        App::Data::ShowErrorPopup(error.what());
        ReportException("ProductSale", error);
    }
}

void StartPeriodPackage(int product) {
    using namespace App::Data;
    Global::CInfo& info = Global::Info();
    if (product == MINE_FEVER) info.IsUsePeriodMineFeverPackage = true;
    // Independent of the check below: a product that brings gold fever sets this flag even if it
    // is not among the period packages.
    if (Brings(product, Fever::GOLD)) info.IsUsePeriodGoldFeverPackage = true;

    // Only period packages go on to the game speed; the mine fever package stops here with its
    // flag set.
    if (product == MINE_FEVER || !Table::GenData().PeriodIap.Contains(product)) return;
    const auto mode = Global::Manager::Battle().Now();
    mode->SetIgnoreTimeBuff(false);  // also when the speed before was switched off
    // The larger value wins, so a battle that already runs faster is not slowed down.
    mode->SetTimeScale(std::max(mode->TimeScale(), Table::Const("Game_Speed_2")));
    // The cast gives null when there is no main panel to update; the battle has its new speed
    // regardless.
    if (auto* main = Global::UI::Panel().As<App::UI::IMainPanel>(MAIN_PANEL)) {
        main->SetGameSpdData();
        main->ProcessGameSpdTimer();
    }
}

// Books the answer first and tells the player afterwards, so that the screens read the new data.
// `then.bought` runs at the end without waiting for the player, while `then.confirmed` waits for
// the message. An exception on the way goes to TakeReply, and the steps after it, `then.bought`
// included, are left out.
void Apply(const App::Net::IapEndProcess::Ack& ack, int product, const Then& then) {
    if (ack.iap) User().IAPHistory().Add(ack.iap->ProuctId(), ack.iap);
    std::string told;
    if (ack.refunds) {
        Global::Box::Arms().ApplyRewardList(ack.rewardList);
        User().Assets()[ack.refunds->idx]->SetCost(ack.refunds->value);
        told = Text::Format(Util::UIText("UI_ETC_269", ""), Text::Of(ParseInt64(ack.refunds->cost), "n0"));
    }
    for (const Ref<App::Net::Shop>& item : ack.shops) User().Shops().Add(item->Index(), item);
    // Comes after the loop, when all new shop entries are in the user's data.
    if (!ack.shops.empty()) User().ResetShopBuff();
    Global::UI::Data().IAPInfo().SetData();

    // Without refunds `told` is still empty, and TellOfMail puts in the general text.
    TellOfMail(told, then.confirmed);
    StartPeriodPackage(product);
    then.bought();
}

// Whether it is on sale is asked at the last moment: it may have been looked at for long.
void Pay(int productId, const Then& then) {
    if (!Util::CheckSalePeriod(Table::Reader().Billing[productId]))
        return Global::UI::Panel().ShowMessage(Util::UIText("UI_PURCHASE_IMPOSSIBLE_TEXT"));
    // Shown before the request goes out. IAPResp ends it when an answer comes; if sending fails,
    // no answer will, so the Guard line below ends it.
    Global::UI::Panel().ShowPanel(CONNECTING_PANEL);
    const auto answered = [then](const std::string& result, const std::string& reply, const auto& request) {
        IAPResp(result, reply, request, then);
    };
    if (!Guard("a purchase", [&] { User().Purchase(productId, answered); })) Global::UI::Panel().End(CONNECTING_PANEL);
}

// An unknown product, or one outside its sale period, is dropped without a message. `inDetail`
// becomes the `state` of ShowOfferPopup: false is 0 and goes straight to the question, true is 1
// and opens the detail screen first.
void Offer(int productId, App::Enum::ShopItemType kind, const Then& then, bool inDetail) {
    const auto product = Table::Reader().Billing.Find(productId);
    if (!product || !Util::CheckSalePeriod(product)) return;
    EventUtil::ShowOfferPopup([=] { Pay(productId, then); }, product.ProductPrice(), productId, inDetail, kind);
}

}  // namespace

void Buy(int productId, App::Enum::ShopItemType kind, const Then& then) {
    Offer(productId, kind, then, false);
}

void Explain(int productId, App::Enum::ShopItemType kind, const Then& then) {
    Offer(productId, kind, then, true);
}

void IAPResp(const std::string& result, const std::string& reply, const Ref<App::Net::ReqBase>& request,
             const Then& then) {
    using App::Net::IapEndProcess;
    // Ended before the result is looked at, so that it goes away on failure as well.
    Global::UI::Panel().End(CONNECTING_PANEL);
    TakeReply(result,
              [&] { Apply(*NJson::Decode<IapEndProcess::Ack>(reply), request.As<IapEndProcess::Req>()->idx, then); });
}

void TellOfMail(const std::string& text, const Action& confirmed) {
    GameOption::PlayEffect(Audio::Clip("Sound/buy"));
    const std::string told = text.empty() ? Util::UIText("UI_PURCHASE_COMPLETE_POPUP", "") : text;
    // The caller's action and the new inbox request both wait until the player confirms, in that
    // order.
    Global::UI::Panel().ShowMessage(told, [confirmed] {
        confirmed();
        App::Net::AskRaw(Make<App::Net::InBoxList::Req>(), &InBoxGetResp, {.mayGetLost = true});
    });
}

void InBoxGetResp(const std::string& result, const std::string& reply, const Ref<App::Net::ReqBase>&) {
    TakeReply(result, [&] {
        // The new list must be in place before the notice goes out, because panels that react to
        // it would otherwise read the old one.
        User().SetInBox(NJson::Decode<App::Net::InBoxList::Ack>(reply));
        Global::UI::Panel().NotifyUI(App::Enum::UI_NOTIFY::INBOX);
    });
}

}  // namespace ProductSale

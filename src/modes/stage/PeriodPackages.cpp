#include "modes/stage/PeriodPackages.h"

#include "battle/managers/Battle.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/motion/tween/Tweens.h"
#include "model/rules/ArmBox.h"
#include "model/rules/Fevers.h"
#include "model/user/ErrorPopup.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Mail.h"
#include "net/operations/Purchases.h"
#include "net/operations/Shops.h"
#include "net/protocol/Result.h"
#include "tables/Tables.h"
#include "ui/helpers/Sales.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/views/Data.h"
#include "ui/views/IAPInfo.h"

namespace App::Game::PeriodPackages {
namespace {

using enum Enum::UI_PANEL;

constexpr float BETWEEN_OFFERS = 0.5f;

void Offer(int product, Action onClose = nullptr) {
    Args offer{product, [product] { PeriodPackagePurchase(product); }, true};
    if (onClose) {
        offer.Add(nullptr);  // no check before the purchase
        offer.Add(onClose);
    }
    Core::Panels::Inst().Show(BUY_PACKAGE_INFO_PANEL, offer);
}

void OfferMineFeverNext() {
    Tweens::Later(BETWEEN_OFFERS, [] { Offer(MINE_FEVER); });
}

// A package is offered again when it has run out while its bonus period still lasts.
void OfferRenewals() {
    const Data::User& user = Global::Data::User();
    const bool gold = user.IsPeriodBonusActive(GOLD_FEVER), mine = user.IsPeriodBonusActive(MINE_FEVER);
    if (gold)
        Offer(GOLD_FEVER, [mine] {
            if (mine) OfferMineFeverNext();
        });
    else if (mine)
        Offer(MINE_FEVER);
}

void TakeBonusDates(const Net::getBilligPeriodBonusDate::Ack& ack) {
    Global::Data::User().SetGoldFeverBonusDate(ack.goldFeverDate);
    Global::Data::User().SetMineBonusDate(ack.mineDate);
    CheckPeriodPackageItem(true);
}

// Every failure is told, and logged unless it is the line's.
template <class Apply>
void TakeReply(const std::string& result, Apply apply) {
    if (result == Net::Result::EXPIRED) return Data::ShowErrorPopup(result);
    try {
        if (result != Net::Result::SUCCESS) throw GameError(result);
        apply();
    } catch (const std::exception& error) {
        Data::ShowErrorPopup(error.what());
        ReportException("PeriodPackages", error);
    }
}

void StartPackage(int product) {
    Global::CInfo& info = Global::Info();
    if (product == MINE_FEVER) info.IsUsePeriodMineFeverPackage = true;
    if (Data::Brings(product, Data::Fever::GOLD)) info.IsUsePeriodGoldFeverPackage = true;

    GameMode& mode = *Global::Manager::Battle().Now();
    const float speed = Table::Const("Game_Speed_2");
    if (product == MINE_FEVER || !Table::GenData().PeriodIap.Contains(product) || mode.TimeScale() > speed) return;
    mode.SetTimeScale(speed);
    if (auto* main = Global::UI::Panel().As<UI::IMainPanel>(MAIN_PANEL)) {
        main->SetGameSpdData();
        main->ProcessGameSpdTimer();
    }
}

void ApplyPurchase(const Net::IapEndProcess::Ack& ack, int product) {
    Data::User& user = Global::Data::User();
    UI::Panel& panel = Global::UI::Panel();
    if (ack.iap) user.IAPHistory().Add(ack.iap->ProuctId(), ack.iap);
    if (ack.refunds) {
        Global::Box::Arms().ApplyRewardList(ack.rewardList);
        user.Assets()[ack.refunds->idx]->SetCost(ack.refunds->value);
        panel.ShowMessage(Text::Format(Util::UIText("UI_ETC_269", ""), ack.refunds->cost));
    }
    for (const Ref<Net::Shop>& item : ack.shops) user.Shops().Add(item->Index(), item);
    Global::UI::Data().IAPInfo().SetData();

    // After a refund this message waits its turn.
    panel.ShowMessage(Util::UIText("UI_PURCHASE_COMPLETE_POPUP", ""), [product] {
        if (product == GOLD_FEVER && HasRunOut(Data::Fever::MINE)) OfferMineFeverNext();
        Net::AskRaw(Make<Net::InBoxList::Req>(), &InBoxGetResp, {.reads = true});
    });
    StartPackage(product);
}

}  // namespace

void CheckPeriodPackageItem(bool isForceView) {
    Global::CInfo& info = Global::Info();
    if (!isForceView && info.IsPeriodPackageAlarm) return;
    if (isForceView || !info.PeriodPackageOnedayDeny()) {
        OfferRenewals();
        info.SetPeriodPackageOnedayDeny(true);
    }
    info.IsPeriodPackageAlarm = true;
}

void CheckEnded() {
    Global::CInfo& info = Global::Info();
    const bool goldEnded = info.IsUsePeriodGoldFeverPackage && !Data::IsRunning(Data::Fever::GOLD);
    const bool mineEnded = info.IsUsePeriodMineFeverPackage && Data::HasRunOut(Data::Fever::MINE);
    if (goldEnded) info.IsUsePeriodGoldFeverPackage = false;
    if (mineEnded) info.IsUsePeriodMineFeverPackage = false;
    if (!goldEnded && !mineEnded) return;
    using Net::getBilligPeriodBonusDate;
    Ask<getBilligPeriodBonusDate>(Make<getBilligPeriodBonusDate::Req>(), &TakeBonusDates, Net::SILENTLY,
                                  {.reads = true});
}

void PeriodPackagePurchase(int id) {
    if (!Util::CheckSalePeriod(Table::Reader().Billing[id])) return;
    Util::WarnBeforePurchase(id, [id] {
        Global::UI::Panel().ShowPanel(CONNECTING_PANEL);
        Global::Data::User().Purchase(id, &IAPResp);
    });
}

void IAPResp(const std::string& result, const std::string& reply, const Ref<Net::ReqBase>& request) {
    Global::UI::Panel().End(CONNECTING_PANEL);
    TakeReply(result, [&] {
        ApplyPurchase(*NJson::Decode<Net::IapEndProcess::Ack>(reply), request.As<Net::IapEndProcess::Req>()->idx);
    });
}

void InBoxGetResp(const std::string& result, const std::string& reply, const Ref<Net::ReqBase>&) {
    TakeReply(result, [&] {
        Global::Data::User().SetInBox(NJson::Decode<Net::InBoxList::Ack>(reply));
        Global::UI::Panel().NotifyUI(Enum::UI_NOTIFY::INBOX);
    });
}

}  // namespace App::Game::PeriodPackages

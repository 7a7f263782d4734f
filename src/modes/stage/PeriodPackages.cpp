/*
 * Offers gold fever and mine fever again once they have run out, and sells them. CheckEnded is the
 * path during play: it asks the server for the bonus dates through FetchBonusDates and, once they
 * are stored, forces CheckPeriodPackageItem to make the offers. When both are due, mine fever
 * waits until the gold window has closed. Flags in Global::Info() limit the unforced check.
 */
#include "modes/stage/PeriodPackages.h"

#include "core/links/Panels.h"
#include "core/settings/CInfo.h"
#include "engine/motion/tween/Tweens.h"
#include "model/rules/Fevers.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Shops.h"
#include "ui/helpers/ProductSale.h"
#include "ui/panels/links/ShopScreens.h"

namespace App::Game::PeriodPackages {
namespace {

constexpr float BETWEEN_OFFERS = 0.5f;

void Offer(int product, Action onClose = nullptr) {
    Core::Panels::Inst().Show(UI::PackageOpening{
        .product = product, .buy = [product] { PeriodPackagePurchase(product); }, .onClose = std::move(onClose)});
}

void OfferMineFeverNext() {
    Tweens::Later(BETWEEN_OFFERS, [] { Offer(MINE_FEVER); });
}

// A package is offered again when it has run out while its bonus period still lasts.
void OfferRenewals() {
    const Data::User& user = Global::Data::User();
    // Both are read before the first window opens, so the mine offer that follows rests on the
    // state at that moment.
    const bool gold = user.IsPeriodBonusActive(GOLD_FEVER), mine = user.IsPeriodBonusActive(MINE_FEVER);
    if (gold)
        Offer(GOLD_FEVER, [mine] {
            if (mine) OfferMineFeverNext();
        });
    else if (mine)
        Offer(MINE_FEVER);
}

}  // namespace

void CheckPeriodPackageItem(bool isForceView) {
    Global::CInfo& info = Global::Info();
    if (!isForceView && info.IsPeriodPackageAlarm) return;
    if (isForceView || !info.PeriodPackageOnedayDeny()) {
        OfferRenewals();
        // A forced check passes both limits but still sets them, so it uses up the day's unforced
        // look. The mark is set even if no renewal was due.
        info.SetPeriodPackageOnedayDeny(true);
    }
    info.IsPeriodPackageAlarm = true;
}

bool FetchBonusDates(Handler<bool> then) {
    Global::CInfo& info = Global::Info();
    const bool goldEnded = info.IsUsePeriodGoldFeverPackage && !Data::IsRunning(Data::Fever::GOLD);
    const bool mineEnded = info.IsUsePeriodMineFeverPackage && Data::HasRunOut(Data::Fever::MINE);
    if (!goldEnded && !mineEnded) return false;
    // The flags are cleared only when the answer arrives, so after a failed request the next call
    // asks again. The dates are stored before `then` runs, because CheckEnded decides on its
    // offers in there.
    const auto take = [=](const Net::getBilligPeriodBonusDate::Ack& ack) {
        if (goldEnded) Global::Info().IsUsePeriodGoldFeverPackage = false;
        if (mineEnded) Global::Info().IsUsePeriodMineFeverPackage = false;
        Global::Data::User().SetGoldFeverBonusDate(ack.goldFeverDate);
        Global::Data::User().SetMineBonusDate(ack.mineDate);
        then(true);
    };
    using Net::getBilligPeriodBonusDate;
    return Ask<getBilligPeriodBonusDate>(Make<getBilligPeriodBonusDate::Req>(), take,
                                         [then](const std::string&) { then(false); }, {.mayGetLost = true});
}

void CheckEnded() {
    FetchBonusDates([](bool known) {
        if (known) CheckPeriodPackageItem(true);
    });
}

void PeriodPackagePurchase(int id) {
    ProductSale::Buy(id, Enum::ShopItemType::Normal, {.confirmed = [id] {
                         // Buying gold fever leads on to mine fever if that has run out; buying
                         // mine fever leads to nothing more.
                         if (id == GOLD_FEVER && HasRunOut(Data::Fever::MINE)) OfferMineFeverNext();
                     }});
}

}  // namespace App::Game::PeriodPackages

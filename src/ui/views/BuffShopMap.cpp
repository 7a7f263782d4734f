/*
 * Builds a view for each row of the Shop table and buys items, for diamonds or after an ad. Both
 * ways meet in Buy, which sends the request. On success Take brings the answer to the account, the
 * battle and the main screen before `next` hears true; a failed check, ad or request gives it
 * false.
 */
#include "ui/views/BuffShopMap.h"

#include "battle/managers/Battle.h"
#include "battle/mode/GameMode.h"
#include "core/enums/SHOP_BUFF.h"
#include "core/links/Refusal.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "model/rules/Purchases.h"
#include "model/user/User.h"
#include "platform/CPlatform.h"
#include "platform/ads/Ads.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

namespace App::UI {

using Enum::ADS_RESULT;
using Enum::ASSET;
using Enum::UI_PANEL;
using Global::Data::User;

namespace {

// A value of the column Type.
constexpr int GAME_SPEED = 11;

// Goes by item id, while GAME_SPEED is a value of the column Type: the two 11s are not the same
// thing and must stay apart. Any id but 11 and 13 gets the level-up zone.
Enum::ADS_ZONE ZoneOf(int idx) {
    constexpr int DOUBLE_SPEED_ITEM = 11, GOLD_ITEM = 13;
    if (idx == DOUBLE_SPEED_ITEM) return Enum::ADS_ZONE::BUFFSHOP_2X;
    return idx == GOLD_ITEM ? Enum::ADS_ZONE::BUFFSHOP_GOLD : Enum::ADS_ZONE::BUFFSHOP_LEVELUP;
}

// The battle follows a new speed, also when the one before was switched off, and the main screen shows whatever runs
// for a time.
void Follow(const Net::Shop& item) {
    const auto row = Table::Reader().Shop[item.Index()];
    if (row.Type() == GAME_SPEED) Global::Manager::Battle().Now()->SetIgnoreTimeBuff(false);
    if (row.Lifetime() > 0) Global::UI::Panel().UpdateGameSpdBuff();
}

}  // namespace

BuffShopMap::BuffShopMap() {
    for (const auto [id, row] : Table::Reader().Shop) Set(id, Make<BuffShop>(row));
}

int64_t BuffShopMap::RunSeconds() const {
    constexpr int RUN_ITEM = 15;
    // Rounds to the nearest second, so 1.6 gives 2 and 0.4 gives 0.
    return Contains(RUN_ITEM) ? std::llround(At(RUN_ITEM)->TTL()) : 0;
}

void BuffShopMap::BuyGoodsByAsset(int idx, ActionIsSuccess next) {
    if (!User().Assets()[ASSET::DIAMOND]->CheckCost(At(idx)->GetPrice())) return next(false);
    if (At(idx)->Info().Type() == Enum::SHOP_BUFF::GOLD_BUY && User().RefusesGold()) return next(false);
    Buy(idx, next, {.covered = true});
}

void BuffShopMap::Buy(int idx, const ActionIsSuccess& next, const Net::AskOptions& options) {
    const auto request = Make<Net::ShopBuyGoods::Req>();
    request->idx = idx;
    request->golds = Global::Manager::Battle().Now()->StageGainGolds().ToNet();

    // Both lambdas copy `next`, since the reference may be gone by the time the answer comes.
    const auto take = [next](const Net::ShopBuyGoods::Ack& ack) {
        Take(ack);
        next(true);
    };
    const auto refused = [next](const std::string& result) {
        Net::ShowRefusal(result);
        next(false);
    };
    Ask<Net::ShopBuyGoods>(request, take, refused, options);
}

void BuffShopMap::BuyGoodByAD(int idx, ActionIsSuccess next) {
    const Ref<Platform::Ads> ads = Global::Platform().Ads;
    // Without an ad service this takes the path of a failed ad, though the connecting panel was
    // not shown.
    if (!ads) return OnAdResult(ADS_RESULT::FAILED, idx, next);
    Core::Panels::Inst().Show(UI_PANEL::CONNECTING_PANEL);
    ads->Show({this, [=, this](ADS_RESULT result) { OnAdResult(result, idx, next); }}, ZoneOf(idx));
}

void BuffShopMap::OnAdResult(ADS_RESULT result, int idx, const ActionIsSuccess& next) {
    // Ended before the result is looked at, so it stays up neither after a failed ad nor during
    // the purchase.
    Core::Panels::Inst().End(UI_PANEL::CONNECTING_PANEL);
    if (result != ADS_RESULT::SUCCESS) {
        next(false);
        return Core::Refuse(Util::UIText("UI_ETC_129"));
    }
    // The sound waits for the purchase to succeed; a watched ad alone doesn't play it.
    const auto hear = [next](bool isSuccess) {
        if (isSuccess) GameOption::PlayEffect(Audio::Clip("Sound/buff"));
        next(isSuccess);
    };
    Buy(idx, hear, {.busySign = true});
}

void BuffShopMap::Take(const Net::ShopBuyGoods::Ack& ack) {
    // The account takes the purchase first, so that whatever Follow sets off can find it there.
    App::Data::Take(ack);
    Follow(*ack.shop);
}

}  // namespace App::UI

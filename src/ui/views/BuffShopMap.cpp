#include "ui/views/BuffShopMap.h"

#include "battle/managers/Battle.h"
#include "battle/mode/GameMode.h"
#include "core/json/NJson.h"
#include "engine/base/Log.h"
#include "model/user/User.h"
#include "net/connection/ApiTrans.h"
#include "net/operations/Shops.h"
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

// Of the column Type.
enum ShopType { RUN_SPEED = 10, GAME_SPEED = 11, GOLD = 12, RETURN_TICKET = 18 };

Enum::ADS_ZONE ZoneOf(int idx) {
    constexpr int DOUBLE_SPEED_ITEM = 11, GOLD_ITEM = 13;
    if (idx == DOUBLE_SPEED_ITEM) return Enum::ADS_ZONE::BUFFSHOP_2X;
    return idx == GOLD_ITEM ? Enum::ADS_ZONE::BUFFSHOP_GOLD : Enum::ADS_ZONE::BUFFSHOP_LEVELUP;
}

void Apply(const Net::ShopBuyGoods::Ack& ack) {
    User().Shops().Add(ack.shop->Index(), ack.shop);
    const int type = Table::Reader().Shop[ack.shop->Index()].Type();
    if (type == RETURN_TICKET && ack.gain) User().Assets()[ASSET::REBORN_TICKET]->SetCost(ack.gain->value);
    if (type == GOLD) User().Assets()[ASSET::GOLD]->SetCost(ack.shop->golds->value);
    User().ResetShopBuff();

    if (type == GAME_SPEED)
        Global::Manager::Battle().Now()->SetTimeScale(User().ShopBuff().Get(Enum::SHOP_BUFF::TIME_SCALE_UP));
    if (type == GAME_SPEED || type == RUN_SPEED) Global::UI::Panel().UpdateGameSpdBuff();
    User().Assets().ApplyRemain(ack.remain);
}

// A request that ran out of time has no outcome: the server may have carried it out.
void OnRecv(const std::string& result, const std::string& reply, const ActionIsSuccess& next) {
    bool bought = false;
    try {
        ApiTrans::IfErrorThrowException(result);
        if (result != "success") return;
        Apply(*NJson::Decode<Net::ShopBuyGoods::Ack>(reply));
        bought = true;
    } catch (const std::exception& error) {
        Log::Warning(std::string("Buying shop goods failed: ") + error.what());
    }
    next(bought);
}

}  // namespace

BuffShopMap::BuffShopMap() {
    for (const auto [id, row] : Table::Reader().Shop) Set(id, Make<BuffShop>(row));
}

void BuffShopMap::BuyGoodsByAsset(int idx, ActionIsSuccess next) {
    if (!isReq && User().Assets()[ASSET::DIAMOND]->CheckCost(At(idx)->GetPrice())) BuyGoods(idx, next, true);
}

void BuffShopMap::BuyGoodByAD(int idx, ActionIsSuccess next) {
    const Ref<Platform::Ads> ads = Global::Platform().Ads;
    if (!ads) return OnAdResult(ADS_RESULT::FAILED, idx, next);
    Core::Panels::Inst().Show(UI_PANEL::CONNECTING_PANEL);
    ads->Show({this, [=, this](ADS_RESULT result) { OnAdResult(result, idx, next); }}, ZoneOf(idx));
}

void BuffShopMap::OnAdResult(ADS_RESULT result, int idx, const ActionIsSuccess& next) {
    Core::Panels::Inst().End(UI_PANEL::CONNECTING_PANEL);
    if (result == ADS_RESULT::SUCCESS) return BuyGoods(idx, next, false);
    next(false);
    Core::Panels::Inst().Show(UI_PANEL::SHORT_TIME_PANEL, {Util::UIText("UI_ETC_129")});
}

void BuffShopMap::BuyGoods(int idx, const ActionIsSuccess& next, bool byAsset) {
    const auto request = Make<Net::ShopBuyGoods::Req>();
    request->idx = idx;
    request->golds = Global::Manager::Battle().Now()->StageGainGolds().ToNet();

    isReq |= byAsset;
    const auto onRecv = [=, this](const std::string& result, const std::string& reply, const Ref<Net::ReqBase>&) {
        if (byAsset) isReq = false;
        OnRecv(result, reply, next);
    };
    ApiTrans::Inst().PushSync(request, {this, onRecv});
}

}  // namespace App::UI

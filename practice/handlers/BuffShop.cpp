// The items of the tables Shop and ADShop, for diamonds or a video. That it was watched is taken at the client's word.
#include "core/enums/SHOP_BUFF.h"
#include "engine/base/Numbers.h"
#include "net/operations/Shops.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "tables/rows/CADShop.h"
#include "tables/rows/CShop.h"

namespace Practice {
namespace {

constexpr int FOR_DIAMONDS = 2, FOR_A_VIDEO = 3;

}  // namespace

HANDLE(ShopBuyGoods) {
    const auto row = Table::Reader().Shop.Find(req.idx);
    Require(row && (row.BuyingCash() == FOR_DIAMONDS || row.BuyingCash() == FOR_A_VIDEO), NOT_OWNED);
    const auto kind = static_cast<SHOP_BUFF>(row.Type());
    const bool isUsedUp = kind == SHOP_BUFF::GOLD_BUY || kind == SHOP_BUFF::REBORN_TICKET;

    const Ref<Shop> before = player.account->shops.GetOr(req.idx, Make<Shop>(req.idx));
    Require(row.MaxLevel() == 0 || before->Level() < row.MaxLevel());
    Require(!isUsedUp || before->CoolTime() <= Now());
    if (row.BuyingCash() == FOR_DIAMONDS) {
        const int price = std::min(row.PriceInit() + row.PriceInc() * before->Level(), row.MaxPrice());
        const int onSale = player.world.Read<EventNotes>().PriceOf(SHOP_EVENT::GOODS, req.idx, price);
        ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, onSale));
    }

    player.Grant(REWARD_TYPE::SHOP_BUFF, 1, req.idx);
    Shop& item = *player.account->shops[req.idx];
    if (isUsedUp) {
        item.SetLevel(1);
        item.SetCoolTime(Now() + row.Cooltime());
    } else if (kind != SHOP_BUFF::AUTO_LEVEL_UP) {
        item.SetCoolTime(row.Cooltime());
    }

    ack.shop = Make<ShopReward>();
    static_cast<Shop&>(*ack.shop) = item;
    if (kind == SHOP_BUFF::REBORN_TICKET) ack.gain = player.Give(ASSET::REBORN_TICKET, ToInt(row.RewardInit()));
    if (kind == SHOP_BUFF::GOLD_BUY)
        ack.shop->golds = player.Give(ASSET::GOLD, BigInteger(req.golds) * ToInt(row.ShopPar()));
}

// The date is that from which the box can be opened again. The party may have grown since the film was watched.
HANDLE(OpenAdFreeBox) {
    const auto row = Table::Reader().ADShop.Find(req.adShopIdx);
    Require(row && row.ShownLvMin() <= player.PartyLv(), NOT_OWNED);
    const Ref<AdFreeBoxOpenNum> box = player.account->adFreeBoxes.GetOr(req.adShopIdx, Make<AdFreeBoxOpenNum>());
    Require(box->date.empty() || LocalTime::Parse(box->date) <= Global::Utils().ToLocalTime());

    box->type = req.adShopIdx;
    box->date = ack.nowDate = Global::Utils().ToLocalTime(Now() + row.Cooltime()).ToString();
    player.account->adFreeBoxes.Add(req.adShopIdx, box);
    ack.rewardList = player.OpenBox(row.BoxID());
}

}  // namespace Practice

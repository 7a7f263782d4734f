// Purchases for real money. A payment is verified once, for one account, and delivered once.
#include "net/operations/Purchases.h"
#include "core/enums/GOODS_TYPE.h"
#include "core/enums/SALE_TYPE.h"
#include "model/rules/Fevers.h"
#include "net/operations/Shops.h"

#include "engine/base/Numbers.h"
#include "model/rules/Lanterns.h"
#include "practice/Handler.h"
#include "practice/Server.h"
#include "practice/account/Festivals.h"
#include "practice/account/Mailbox.h"
#include "practice/account/Sales.h"
#include "practice/outside/Receipt.h"
#include "practice/society/Guilds.h"
#include "tables/rows/CBilling.h"
#include "tables/rows/CBillingReward.h"

namespace Practice {
namespace {

using Sale = Sales::Sale;
using TBL::Data::CBilling;

constexpr char BAD_RECEIPT[] = "__not_existed_trans";
constexpr int PACKAGE_MAIL = 17, GIFT_MAIL = 15;
constexpr int64_t RENEWAL_SECONDS = 3 * 86400;  // for which a package that has run out is offered again
constexpr int PRICE_OF_A_DIAMOND = 10;
constexpr int RENEWAL_DIAMONDS = 100;

// The account that each purchase of the first store has gone to.
struct ReceiptOwners {
    static constexpr const char* PAGE = "receipts";
    OrderedMap<std::string, std::string> owners;
    FIELDS(owners);
};

// The purchase that the text proves, if it is one of that product.
std::optional<Receipt> ReceiptIn(const Player& player, const std::string& text, int productId) {
    const auto receipt = Receipt::Check(text, player.server.settings.secretKey);
    const CBilling product = Table::Reader().Billing.Find(productId);
    return product && receipt && product.Google() == receipt->marketPid ? receipt : std::nullopt;
}

// Found by another account on the device of whoever paid, before their own was heard of.
struct PaidElsewhere {
    static constexpr const char* NAME = "paid_elsewhere";
    int product = 0;
    std::string purchaseId;
    FIELDS(product, purchaseId);
};

WHEN_DUE(PaidElsewhere) {
    Sale& sale = player.notes.Page<Sales>().Open(player, due.product, due.purchaseId);
    Sales::Advance(player, sale, IAP_STATE::VERIFIED);
}

// A payment that no account has claimed is the payer's: it waits there, and the store need not keep it for them.
void GiveToPayer(Player& player, const Receipt& receipt, int product) {
    Accounts& accounts = *player.server.accounts;
    auto& owners = player.world.Page<ReceiptOwners>().owners;
    const AccountFile* payer = accounts.FindByPlayer(receipt.playerId, player.Id());
    if (!payer || payer->uid == player.Id() || owners.Contains(receipt.purchaseId)) return;
    owners.Set(receipt.purchaseId, std::to_string(payer->uid));
    player.world.Page<DueList>().Add(
        {Now(), payer->uid, PaidElsewhere::NAME, {Json::Encode(PaidElsewhere{product, receipt.purchaseId})}});
}

// The history's entry as it stands for this sale, which need not be the product's last.
Ref<IAP> RecordOf(const Player& player, const Sale& sale) {
    const auto record = Make<IAP>(sale.product);
    record->Set(*player.account->iapHistory[sale.product]);
    record->_s = sale.state;
    record->_t = sale.tid;
    return record;
}

// Whether a purchase of that day still counts against the product's limit.
bool IsSamePeriod(CBilling product, LocalTime bought) {
    using enum SALE_TYPE;
    const LocalTime now = Global::Utils().ToLocalTime();
    const bool thisYear = bought.Year() == now.Year();
    switch (static_cast<SALE_TYPE>(product.SaleType())) {
        case DAILY: return bought.DateNumber() == now.DateNumber();
        case MONTHLY: return thisYear && bought.Month() == now.Month();
        case WEEKLY: return thisYear && Global::CUtils::GetWeekNum(bought) == Global::CUtils::GetWeekNum(now);
        case SALE_WINDOW: return bought >= LocalTime::TryParse(product.SaleStart()).value_or(LocalTime());
        default: return true;
    }
}

// The date of a period package is that of its end.
void CountPurchase(IAP& entry, CBilling product) {
    const LocalTime now = LocalTime::FromSeconds(Now());
    entry._b = entry._b > 0 && IsSamePeriod(product, entry.Date()) ? entry._b + 1 : 1;
    entry._d =
        product.GoodsType() == GOODS_TYPE::PERIOD ? std::max(now, entry._d).AddMinutes(product.GoodsOption(0)) : now;
}

// A fever that has run out is renewed with a bonus, as long as that is on offer.
bool IsRenewal(const Account& account, int product) {
    using namespace App::Data;
    if (product != MINE_FEVER && product != GOLD_FEVER) return false;
    int64_t end = 0;
    for (const auto& [idx, entry] : account.iapHistory)
        if (Brings(entry->ProuctId(), product == MINE_FEVER ? Fever::MINE : Fever::GOLD))
            end = std::max(end, entry->_d.Seconds());
    return end <= Now() && Now() < (product == MINE_FEVER ? account.mineBonusDate : account.goldFeverBonusDate);
}

void OpenRenewal(Account& account, const IAP& package) {
    int64_t& bonusDate =
        package.ProuctId() == App::Data::MINE_FEVER ? account.mineBonusDate : account.goldFeverBonusDate;
    bonusDate = package._d.Seconds() + RENEWAL_SECONDS;
}

Ref<RewardItem> Thing(REWARD_TYPE type, int count) {
    return Make<RewardItem>(static_cast<int>(type), count, 0);
}

// The store has the money already, so its worth comes back in diamonds.
Ref<Asset> Refund(Player& player, CBilling product) {
    return player.Give(ASSET::DIAMOND, product.ProductPrice() / PRICE_OF_A_DIAMOND);
}

// All lanterns burn at the level that was bought. What the player had paid for those levels comes back by mail.
void LiftLanterns(Player& player, int level, IapEndProcess::Ack& ack) {
    using namespace App::Lanterns;
    if (const int paid = DiamondsBack(player.account->shops, level); paid > 0)
        ack.rewardList.push_back(Thing(REWARD_TYPE::DIAMOND, paid));
    for (int id = FIRST; id <= LAST; ++id) {
        const Ref<Shop> lantern = player.account->shops.GetOr(id, Make<Shop>(id));
        lantern->SetLevel(std::max(lantern->Level(), level));
        player.account->shops.Add(id, lantern);
        ack.shops.push_back(lantern);
    }
}

// A dear purchase sends everybody in the guild a parcel, and earns the points on its row.
void SendGuildParcels(Player& player, CBilling product, IapEndProcess::Ack& ack) {
    GuildHall* hall = Guilds::In(player).Of(player.Id());
    if (!hall) return;
    for (const auto row : Table::Reader().BillingReward.Values()) {
        if (row.Price() != product.ProductPrice()) continue;
        for (GuildMember& member : hall->members) {
            if (!member.IsIn()) continue;
            const auto parcel = MailWithBox(player.account->nick, product.ProductName(), row.RewardBoxID());
            parcel->category = GIFT_MAIL;
            member.Send(parcel);
        }
        ack.rewardList.push_back(Thing(REWARD_TYPE::GIFT_POINT, row.RecievePoint()));
    }
}

// Shop items begin at once; all else comes by mail. The box is opened on a copy of the account, to learn what it holds.
void Deliver(Player& player, CBilling product, bool isRenewal, IapEndProcess::Ack& ack) {
    const auto mail = Make<InBox>();
    mail->category = PACKAGE_MAIL;
    mail->title = product.ProductName();
    mail->body = std::to_string(product.ArmsBoxID());

    if (product.GoodsType() == GOODS_TYPE::LANTERN_LEVELS) LiftLanterns(player, product.GoodsOption(1), ack);
    if (isRenewal) ack.rewardList.push_back(Thing(REWARD_TYPE::FREE_DIAMOND, RENEWAL_DIAMONDS));
    SendGuildParcels(player, product, ack);
    mail->items = ack.rewardList;
    Player copy(player.server, ParseInt64(player.Uid()), player.Save());
    for (const Ref<RewardItem>& item : copy.OpenBox(product.ArmsBoxID())) {
        ack.rewardList.push_back(Make<RewardItem>(item->type, item->count, item->value));
        if (static_cast<REWARD_TYPE>(item->type) != REWARD_TYPE::SHOP_BUFF) {
            mail->items.push_back(ack.rewardList.back());
            continue;
        }
        player.Grant(REWARD_TYPE::SHOP_BUFF, item->count, item->value);
        ack.shops.push_back(player.account->shops[item->value]);
    }
    if (!mail->items.empty()) player.notes.Page<Mailbox>().Deliver(mail);
}

}  // namespace

HANDLE(IapVerifyReceipt) {
    const std::optional<Receipt> receipt = ReceiptIn(player, req.byPassInfo, req.idx);
    Require(receipt.has_value(), BAD_RECEIPT);
    const std::string& id = receipt->purchaseId;
    auto& owners = player.world.Page<ReceiptOwners>().owners;
    GiveToPayer(player, *receipt, req.idx);
    if (owners.GetOr(id, player.Uid()) != player.Uid()) {
        ack.result = BAD_RECEIPT;  // a refusal would take it from the payer again
        return;
    }
    owners.Set(id, player.Uid());

    Sales& sales = player.notes.Page<Sales>();
    const Sale* known = sales.Find([&](const Sale& sale) { return sale.purchaseId == id; });
    ack.iap =
        known ? RecordOf(player, *known) : Sales::Advance(player, sales.Open(player, req.idx, id), IAP_STATE::VERIFIED);
}

HANDLE(IapGetTransID) {
    Require(Table::Reader().Billing.Contains(req.idx), "__not_existed_goods");
    Sales& sales = player.notes.Page<Sales>();
    const Sale* open =
        sales.Find([&](const Sale& sale) { return sale.product == req.idx && sale.state != IAP_STATE::DELIVERED; });
    ack.iap = open ? RecordOf(player, *open) : Sales::Advance(player, sales.Open(player, req.idx), IAP_STATE::OPENED);
}

HANDLE(IapEndProcess) {
    Sales& sales = player.notes.Page<Sales>();
    Sale* sale = sales.Find([&](const Sale& each) { return each.tid == req.transId; });
    Require(sale && sale->product == req.idx && sale->state != IAP_STATE::OPENED && req.result == 1, BAD_RECEIPT);
    if (sale->state == IAP_STATE::DELIVERED) {
        // Not a refusal, which would leave the record out.
        ack.result = "__iap_already_receive";
        ack.iap = player.account->iapHistory[sale->product];
        return;
    }
    const CBilling product = Table::Reader().Billing[sale->product];
    ack.iap = Sales::Advance(player, *sale, IAP_STATE::DELIVERED);
    if (player.account->partyLv < product.ConditionAccLvMin()) {
        ack.refunds = Refund(player, product);
        return;
    }
    const bool isRenewal = IsRenewal(*player.account, sale->product);
    CountPurchase(*ack.iap, product);
    if (product.GoodsType() == GOODS_TYPE::PERIOD) OpenRenewal(*player.account, *ack.iap);
    Deliver(player, product, isRenewal, ack);
    Festivals::CountPayment(player, product.ProductPrice());
}

// Whether the store may forget the purchase: it has reached this player, or is known to be somebody else's, who finds
// it in their own history. One of the second store is named by its transaction.
HANDLE(IapReceiptCheck) {
    const std::optional<Receipt> receipt = ReceiptIn(player, req.byPassInfo, req.productID);
    if (receipt) GiveToPayer(player, *receipt, req.productID);
    const std::string id = receipt ? receipt->purchaseId : "";
    const auto isDelivered = [&](const Sale& sale) {
        return (id.empty() ? sale.tid == req.byPassInfo : sale.purchaseId == id) && sale.state == IAP_STATE::DELIVERED;
    };
    const std::string owner = player.world.Page<ReceiptOwners>().owners.GetOr(id, player.Uid());
    ack.check = owner != player.Uid() || player.notes.Page<Sales>().Find(isDelivered) != nullptr;
}

HANDLE(getBilligPeriodBonusDate) {
    ack.goldFeverDate = player.account->goldFeverBonusDate;
    ack.mineDate = player.account->mineBonusDate;
}

}  // namespace Practice

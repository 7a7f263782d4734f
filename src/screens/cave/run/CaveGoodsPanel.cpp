/*
 * Lets the player choose during a cave run, either among lucky coins or among the boxes of a
 * stall; whether offer.coins is set decides which. Coins are spun by DrawCoins first, and only
 * then does ShowChoices reveal them and start the count, while the stall counts from the
 * beginning. The flags isOpen and isRevealed and the gate guard the choice of a coin, so that it
 * reaches the run once and not during a redraw. Finish closes the panel, and its caller then tells
 * the run how to go on.
 */
#include "screens/cave/run/CaveGoodsPanel.h"

#include "battle/managers/Battle.h"
#include "engine/base/Dice.h"
#include "engine/base/Numbers.h"
#include "engine/content/Template.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Button.h"
#include "model/caves/Caves.h"
#include "model/user/User.h"
#include "modes/cave/Cave.h"
#include "net/protocol/Result.h"
#include "screens/common/WatchVideo.h"
#include "screens/party/HeroFaces.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/CaveBuffs.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

DESCRIBE_RECORD(CaveGoodsPanel::LuckyCoinItem) {
    FIELD(pivot, infoGroup, partyApplyGroup, button, iconParty, labelParty, labelInfo);
}

DESCRIBE_RECORD(CaveGoodsPanel::GoodsItem) {
    FIELD(pivot, infoGroup, complete, button, activatedBtnState, deactivatedBtnState, icon, labelInfo, labelCost);
}

DESCRIBE(CaveGoodsPanel) {
    FIELD(coins, goods, buttonGrp, luckyCoinGrp, goodsGrp, buttonRetryByAds, buttonRetryByDiamond, buttonClose,
          buttonCloseLuckyCoin, retryDisableBtn, labelRetryPrice, labelLuckyCoinMaxDesc, labelWaitingTimeLC,
          labelWaitingTimeS);
    CLICK(buttonClose, OnClickedClose);
    CLICK(buttonCloseLuckyCoin, OnClickedClose);
    CLICK(buttonRetryByAds, OnClickedRetryByAds);
    CLICK(buttonRetryByDiamond, OnClickedRetryByDiamond);
}

namespace {

using namespace App::Net;
using Global::Data::User;

constexpr int REVEAL_SOUND = 10018;
constexpr float COIN_SECONDS = 0.15f;  // between one coin's spin and the next
constexpr char SOLD[] = "UI_cave_shop_sold";

bool CanPay(int diamonds) {
    return User().Assets()[App::Enum::ASSET::DIAMOND]->CheckCost(diamonds);
}

}  // namespace

void CaveGoodsPanel::OnCreate() {
    // The index of a button is also the index into the offer's lists.
    for (size_t i = 0; i < coins.size(); ++i)
        coins[i].button->Get<Button>()->onClick.Set([this, i] { OnClickedGetBuff(static_cast<int>(i)); });
    for (size_t i = 0; i < goods.size(); ++i)
        goods[i].button->Get<Button>()->onClick.Set([this, i] { OnClickedGoodsBuy(static_cast<int>(i)); });
}

void CaveGoodsPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    offer = data.Get<App::Game::CaveOffer>(0);
    run = Global::Manager::Battle().Now().As<App::Game::Cave>();
    isOpen = true;
    SetData();
}

void CaveGoodsPanel::SetData() {
    luckyCoinGrp->SetActive(static_cast<bool>(offer.coins));
    goodsGrp->SetActive(!offer.coins);
    offer.coins ? ShowCoins() : ShowGoods();
}

// False when the party runs on already.
bool CaveGoodsPanel::Finish() {
    // A tap and the end of the count may both come here; only the first gets through, so the run
    // goes on once.
    if (!std::exchange(isOpen, false)) return false;
    countdown.Stop();
    EndPanel();
    return true;
}

void CaveGoodsPanel::OnClickedClose() {
    // Coins can be left without a choice only when the buffs are full, which shows the close
    // button, and no request is under way. Testing this here matters because ClickCloseBtn leads
    // here too, whatever button is shown.
    const bool mustChoose = offer.coins && !(buttonCloseLuckyCoin->IsActive() && asking.IsOpen());
    if (mustChoose || !Finish()) return;
    offer.coins ? run->LeaveLuckyCoin() : run->OnShopBuy();
}

// Coins

void CaveGoodsPanel::ShowCoins() {
    // Set back for each draw, so that a tap on a spinning coin does nothing.
    isRevealed = false;
    const bool isFull = std::ssize(run->BuffDataList()) >= run->MostCoinBuffs();
    buttonCloseLuckyCoin->SetActive(isFull);
    labelLuckyCoinMaxDesc->SetActive(isFull);
    labelRetryPrice->SetText(Text::Format("{0:n0}", Table::ConstInt("Cave_LuckyCoinCost")));
    HideChoices();
    for (size_t i = 0; i < coins.size(); ++i) coins[i].SetActive(i < offer.coins->buffList.size());
    Start(DrawCoins());
}

void CaveGoodsPanel::HideChoices() {
    // A count left running could still choose one of the coins that are about to be replaced.
    countdown.Stop();
    buttonGrp->SetActive(false);
    for (const LuckyCoinItem& coin : coins)
        for (const Ref<Node>& part : {coin.infoGroup, coin.partyApplyGroup}) part->SetActive(false);
}

Routine CaveGoodsPanel::DrawCoins() {
    for (LuckyCoinItem& coin : coins) {
        if (coin.IsActive()) coin.Spin();
        // Hidden coins take their turn as well, so the reveal comes after the same time however
        // many are offered: with three coins, 3 x 0.15 + 0.3 = 0.75 seconds.
        co_await Wait::Seconds(COIN_SECONDS);
    }
    co_await Wait::Seconds(COIN_SECONDS * 2);
    Table::PlaySound(REVEAL_SOUND);
    isRevealed = true;
    ShowChoices();
}

void CaveGoodsPanel::ShowChoices() {
    // The draw routine or a refused request may come here after the panel has been closed.
    if (!isOpen) return;
    buttonGrp->SetActive(true);
    buttonRetryByAds->SetActive(run->CData()->luckyCoinAdCount < 1);
    retryDisableBtn->SetActive(!CanPay(Table::ConstInt("Cave_LuckyCoinCost")));
    // Bounded by the layout and by the offer: three coins and two buffs give 2. Both lists are
    // read with the same index, so pcIdxList must be at least as long.
    const int shown = std::min(std::ssize(coins), std::ssize(offer.coins->buffList));
    for (int i = 0; i < shown; ++i) coins[i].Reveal(offer.coins->buffList[i], offer.coins->pcIdxList[i]);
    // The end of the count takes one of the shown coins at random by way of the click, so the same
    // checks apply.
    countdown.Start(*this, labelWaitingTimeLC, [this, shown] { OnClickedGetBuff(Dice::Game().Below(0, shown)); });
}

void CaveGoodsPanel::OnClickedGetBuff(int choice) {
    // Finish stands last because it closes the panel; a tap that comes too early must fail before
    // it.
    if (isRevealed && asking.IsOpen() && Finish())
        run->OnLuckyCoinClicked(offer.coins->buffList[choice], offer.coins->pcIdxList[choice]);
}

void CaveGoodsPanel::LuckyCoinItem::Spin() {
    if (!drawFx) drawFx = Instantiate("Effects/Common/UI/eff_LuckyCoin_Draw", pivot);
    drawFx->SetLocalPosition({0, 46, 0});
    Effect::PlayAll(drawFx);
}

void CaveGoodsPanel::LuckyCoinItem::Reveal(TBL::Data::CCaveBuffInfo row, int pcIdx) {
    if (drawFx)
        for (const Ref<Effect>& effect : drawFx->GetAllBelow<Effect>()) effect->Stop();
    infoGroup->SetActive(true);
    partyApplyGroup->SetActive(true);
    labelInfo->SetText(Util::GetCaveBuffText(row.Idx()));
    labelInfo->GetNode()->Get<FadeTween>()->Restart();
    // Below 1 the buff is for the whole party, so no unit is looked up.
    if (pcIdx < 1) {
        iconParty->SetSpriteName("selecter_party_s");
        return labelParty->SetText(Util::UIText("UI_Cave_LuckyCoin_All"));
    }
    HeroFaces::ShowSmall(*iconParty, HeroFaces::IconOf(pcIdx));
    labelParty->SetText(
        Text::Format(Util::UIText("UI_Cave_LuckyCoin_Char"), Global::UI::Data().Unit()[pcIdx]->Desc().Name));
}

void CaveGoodsPanel::OnClickedRetryByAds() {
    if (!isOpen || !isRevealed || !asking.IsOpen()) return;
    // The count must not choose a coin while the video is on, and the run stands still until
    // Resume.
    countdown.Stop();
    run->SetGamePause();
    WatchVideo(App::Enum::ADS_ZONE::CAVE_LUCKYCOIN,
               {this,
                [this] {
                    // Resume sets the run going and brings back the choices with their count;
                    // Redraw then hides them and stops the count while it asks.
                    Resume();
                    Redraw(false);
                }},
               On(this, &CaveGoodsPanel::Resume));
}

void CaveGoodsPanel::OnClickedRetryByDiamond() {
    // Redraw checks the rest: that the panel is open and no request is under way.
    if (isRevealed && CanPay(Table::ConstInt("Cave_LuckyCoinCost"))) Redraw(true);
}

// The party waits on, and the count begins anew. A redraw under way shows the coins by itself.
void CaveGoodsPanel::Resume() {
    run->SetGameResume();
    if (offer.coins && isRevealed && asking.IsOpen()) ShowChoices();
}

// Draws other coins. When the server refuses, the old ones still lie there.
void CaveGoodsPanel::Redraw(bool isDiamond) {
    if (!isOpen || !asking.IsOpen()) return;
    HideChoices();
    const auto request = Make<CaveReDrawLuckyCoin::Req>();
    request->isDiamond = isDiamond;
    request->luckyCoinToss = offer.coins->luckyCoinSeedIndex;
    // The model takes the answer even when the panel is gone. The new coins then come from the
    // run, and ShowCoins plays the whole draw again.
    const auto take = [self = Lease(this)](const CaveReDrawLuckyCoin::Ack& ack) {
        App::Data::Take(ack);
        if (!self) return;
        self->offer.coins = self->run->PrepareLuckyCoinBuff();
        self->ShowCoins();
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        ShowRefusal(result);
        // Brings back the choices that HideChoices took away, with a full count.
        if (self) self->ShowChoices();
    };
    Ask<CaveReDrawLuckyCoin>(request, take, refused, {.gate = &asking});
}

// The stall

void CaveGoodsPanel::ShowGoods() {
    const std::vector<int> bought = BoughtHere();
    for (size_t i = 0; i < goods.size(); ++i) {
        goods[i].SetActive(i < offer.goods.size());
        if (!goods[i].IsActive()) continue;
        const int idx = offer.goods[i].Idx();
        goods[i].SetData(offer.goods[i], std::ranges::find(bought, idx) != bought.end());
    }
    // Each purchase leads through here as well, so the count starts anew. Its end leaves the stall
    // just as the close button does.
    countdown.Start(*this, labelWaitingTimeS, [this] { OnClickedClose(); });
}

// The stretch of ten metres in which the stall stands.
int CaveGoodsPanel::Segment() const {
    // At 37.8 metres this gives 37 / 10 = 3.
    return FloorToInt(offer.distance) / App::Data::CaveEventManager::SLOT_METRES;
}

std::vector<int> CaveGoodsPanel::BoughtHere() const {
    const auto& bought = User().CaveInfo->shopBuyList;
    // The list counts only for the stretch it was written for; at another stall nothing has been
    // bought yet.
    return bought && ToInt(bought->dist) == Segment() ? bought->list : std::vector<int>();
}

void CaveGoodsPanel::GoodsItem::SetActive(bool isShown) {
    pivot->GetNode()->SetActive(isShown);
}

bool CaveGoodsPanel::GoodsItem::IsActive() const {
    return pivot->GetNode()->IsActive();
}

void CaveGoodsPanel::GoodsItem::SetData(TBL::Data::CCaveShop row, bool isSold) {
    pivot->SampleStart(SOLD);
    infoGroup->SetActive(!isSold);
    complete->SetActive(isSold);
    const auto box = Table::GenData().ArmsBoxDesc[row.BoxID()];
    icon->SetSpriteName(box ? box.IconSprite() : "");
    labelInfo->SetText(box ? box.Name() : "");
    labelCost->SetText(Text::Format("{0:n0}", row.Cost()));
    // Judged anew whenever the stall is drawn, so one purchase can turn the other boxes to the
    // state that cannot be paid.
    activatedBtnState->SetActive(CanPay(row.Cost()));
    deactivatedBtnState->SetActive(!CanPay(row.Cost()));
}

void CaveGoodsPanel::OnClickedGoodsBuy(int place) {
    const auto row = offer.goods.at(place);
    if (!isOpen || !CanPay(row.Cost())) return;
    const auto request = Make<CaveBuyGoods::Req>();
    request->Idx = row.Idx();
    // Carries the number of the stretch and not metres, the same number that BoughtHere compares
    // with dist.
    request->distance = static_cast<float>(Segment());
    const auto take = [place, self = Lease(this)](const CaveBuyGoods::Ack& ack) {
        App::Data::Take(ack);
        const Action onClosed = [self] {
            // Once as many boxes are bought as were offered, the stall closes too, but only after
            // the player has closed the rewards.
            if (self && self->BoughtHere().size() == self->offer.goods.size()) self->OnClickedClose();
        };
        Global::UI::Panel().ShowPanel(App::UI::RewardsOpening{.rewards = {ack.rewardList}, .onClose = onClosed});
        // The count goes on during the request and may have closed the stall by now.
        if (self && self->isOpen) self->ShowSold(place);
    };
    Ask<CaveBuyGoods>(request, take, {.covered = true, .gate = &asking});
}

void CaveGoodsPanel::ShowSold(int place) {
    // Has to come first: it sets every offered box back to the start of the clip and would undo
    // the animation begun below.
    ShowGoods();
    goods[place].pivot->Restart(SOLD);
}

#include "screens/shop/buffs/BuffShopItem.h"

#include "core/enums/SHOP_BUFF.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "net/records/EventMap.h"
#include "screens/shop/buffs/BuffShopBuyPanel.h"
#include "screens/shop/buffs/BuffTerms.h"
#include "tables/Tables.h"
#include "tables/rows/CEvent.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"
#include "ui/views/BuffShopMap.h"
#include "ui/views/Data.h"
#include "ui/views/GameSpeed.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(BuffShopItem) {
    LOOKS_UP("LBTitle", "LBLvlInfo", "LBBuffDesc", "LBSaleTitle", "LBSaleCost", "LBSolodOutTitle", "LBSoldOutCost",
             "LBRegeonTitle", "LBADTitle", "LBNotBuyDesc", "SPBuffIcon", "SPArrowIcon", "GOOnSaleBtnGrp",
             "GOSoldOutBtnGrp", "GORegenBtnGrp", "GOADGrp", "GOADCoverBtn", "GONotBuyGrp", "GOEventIcon", "GOBuyBtnGrp",
             "GOADBuyBtnGrp", "GONotBuyBtnGrp", "Time");
}

namespace {

using enum App::Enum::SHOP_BUFF;
using App::Enum::ASSET;
using App::Enum::SHOP_EVENT;
using enum App::Enum::UI_PANEL;

constexpr Vec3 ICON_BESIDE_ARROW{-20, 5, 0};
constexpr int ARROW_UP = 1;

}  // namespace

BuffShopItem::BuffShopItem() = default;
BuffShopItem::~BuffShopItem() = default;

void BuffShopItem::OnCreate() {
    nodes = Util::GetAllChild(GetNode());
    timer = nodes.At("GORegenBtnGrp").go->FindBelow("Time")->Get<Label>();
    partclePlay = Make<ZYUIPartclePlay>(GetNode(), "Effects/UI/eff_buff_open");
    partclePlay->Stop();
    for (const char* button : {"GOBuyBtnGrp", "GOADBuyBtnGrp", "GONotBuyBtnGrp"})
        Util::Clicks(nodes.At(button).go).Add(On(this, &Self::BtnClick));
}

void BuffShopItem::Init(int shopId) {
    idx = shopId;
    info = Table::Reader().Shop[idx];
    SetData();
}

const App::UI::BuffShop& BuffShopItem::Item() const {
    return *Global::UI::Data().BuffShop()[idx];
}

void BuffShopItem::SetLabel(std::string_view name, const std::string& text) {
    nodes.At(std::string(name)).Label()->SetText(text);
}

void BuffShopItem::SetData() {
    SetTexts();
    SetBtn();
    SetBtnActive();
    SetEventIcon();
}

void BuffShopItem::SetTexts() {
    SetLabel("LBTitle", info.Name());
    SetLabel("LBLvlInfo", BuffTerms::LevelText(Item()));
    SetLabel("LBBuffDesc", BuffTerms::EffectText(Item()));
    nodes.At("SPBuffIcon").Sprite()->SetSpriteName(info.IconName());

    const std::string colour = info.Iconarrowcolor();
    const Ref<Sprite>& arrow = nodes.At("SPArrowIcon").Sprite();
    arrow->GetNode()->SetActive(!colour.empty());
    nodes.At("SPBuffIcon").go->SetLocalPosition(colour.empty() ? Vec3() : ICON_BESIDE_ARROW);
    if (colour.empty()) return;
    arrow->tint = Util::ConvertColor(colour);
    arrow->GetNode()->SetLocalRotation({0, 0, info.Iconarrowdirection() == ARROW_UP ? 0.0f : 180.0f});
}

void BuffShopItem::SetBtn() {
    const bool isHighest = BuffTerms::IsAtHighestLevel(Item());
    const std::string cost = isHighest ? "-" : Text::Format("{0:n0}", Item().GetPrice());
    std::string obstacle = Util::UIText(isHighest ? "UI_ETC_048" : "UI_Shop_008");
    if (!isHighest && BuffTerms::WaitsForParty(Item()))
        obstacle = Text::Format("{0} : {1}{2}", Util::UIText("UI_ETC_001"), Util::UIText("UI_Character_004"),
                                BuffTerms::PartyLevelForNext(Item()));
    SetLabel("LBSaleTitle", Util::UIText("UI_ArmShop_004"));
    SetLabel("LBSaleCost", cost);
    SetLabel("LBSolodOutTitle", obstacle);
    SetLabel("LBSoldOutCost", cost);
    SetLabel("LBRegeonTitle", Util::UIText("UI_SHOP_AGAIN_IN"));
    SetLabel("LBADTitle", Util::UIText("UI_ETC_047"));
    SetLabel("LBNotBuyDesc", info.Name());
}

BuffShopItem::Group BuffShopItem::ShownGroup() const {
    if (info.Type() == GOOD_NIGHT) return Group::NOT_BUY;
    if (BuffTerms::WaitLeft(Item()) > 0) return Group::REGEN;
    if (info.BuyingCash() != static_cast<int>(ASSET::DIAMOND)) return Group::AD;
    return BuffTerms::IsForSale(Item()) ? Group::ON_SALE : Group::SOLD_OUT;
}

void BuffShopItem::SetBtnActive() {
    const Group shown = ShownGroup();
    isTimer = shown == Group::REGEN;
    nodes.At("GOOnSaleBtnGrp").go->SetActive(shown == Group::ON_SALE);
    nodes.At("GOSoldOutBtnGrp").go->SetActive(shown == Group::SOLD_OUT);
    nodes.At("GORegenBtnGrp").go->SetActive(shown == Group::REGEN);
    nodes.At("GOADGrp").go->SetActive(shown == Group::AD);
    nodes.At("GONotBuyGrp").go->SetActive(shown == Group::NOT_BUY);
    // A speed that was bought for a month leaves nothing to gain from a film.
    nodes.At("GOADCoverBtn")
        .go->SetActive(info.Type() == TIME_SCALE_UP && Global::UI::Data().GameSpeed().IsPeriodSpd());
}

void BuffShopItem::SetEventIcon() {
    const auto& events = Global::Events();
    const auto sale = events ? events->GetEvent(SHOP_EVENT::GOODS, idx) : TBL::Data::CEvent();
    eventEndTime = sale ? events->GetEventEndTime(SHOP_EVENT::GOODS, idx) : 0;
    nodes.At("GOEventIcon").go->SetActive(static_cast<bool>(sale));
    if (sale) SetLabel("LBSaleTitle", sale.ShopMessage());
}

void BuffShopItem::OnFrame() {
    if (isTimer) RunTimer();
    if (eventEndTime == 0 || Global::Utils().Secs() <= eventEndTime) return;
    SetEventIcon();
    SetBtn();
}

void BuffShopItem::RunTimer() {
    constexpr int64_t DAY = 86400;
    const auto left = ToInt64(BuffTerms::WaitLeft(Item()));
    if (left < 1) SetData();
    timer->SetText(left < DAY ? Util::ConvertSecToTimeString(left, 1) : Util::ConvertSecToTimeUnitString(left));
}

void BuffShopItem::BtnClick(const Ref<Node>& go) {
    if (isJob) return;
    App::UI::Panel& panels = Global::UI::Panel();
    if (go->Name() == "GOBuyBtnGrp") return panels.ShowPanel(BuffShopBuyPanel::Opening{info});
    if (go->Name() == "GONotBuyBtnGrp") return panels.ShowPanel(GOODNIGHT_SHOP_PANEL);
    ItemBuyAD();
}

void BuffShopItem::ItemBuyAD() {
    isJob = true;
    Global::UI::Data().BuffShop().BuyGoodByAD(idx, On(this, &Self::Next));
}

void BuffShopItem::ItemBuyCost() {
    isJob = true;
    Global::UI::Data().BuffShop().BuyGoodsByAsset(idx, On(this, &Self::Next));
}

void BuffShopItem::Next(bool isSuccess) {
    isJob = false;
    if (!isSuccess) return;
    SetData();
    partclePlay->Play();
}

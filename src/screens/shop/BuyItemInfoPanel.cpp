/*
 * Shows what a box or a single ware holds and, if it was opened for a shop item, lets the player
 * buy it. Init settles which box is meant; SetTitle then loads its rows into armsBoxes and
 * reshapes them, and SetBoxItems turns what is left into lines, so it has to come after. SetBtnGrp
 * sets the price and the state of the button, which ClickBuyItem relies on. Both ways of buying
 * end by closing the panel.
 */
#include "screens/shop/BuyItemInfoPanel.h"

#include "core/enums/WARE.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/effect/Effect.h"
#include "engine/widgets/TableLayout.h"
#include "model/social/Guild.h"
#include "model/social/GuildTreasury.h"
#include "model/user/User.h"
#include "screens/common/BoxPurchase.h"
#include "screens/heroes/UnitFigure.h"
#include "screens/party/HeroFaces.h"
#include "screens/shop/BoxItem.h"
#include "tables/Tables.h"
#include "tables/lookups/AccountLvMap.h"
#include "tables/lookups/ArmBox.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CAccountLv.h"
#include "tables/rows/CCharacter.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/RewardNames.h"
#include "ui/widgets/Rows.h"

DESCRIBE(BuyItemInfoPanel) {
    FIELD(charItem, buttonClose, buttonBuy, buttonBuyDisabled, buttonBuyAbled, tableContents, labelTitle);
    FIELD(labelSubTitle, labelCost, labelExtraInfo, characterImage, characterIcon, characterIconShadow, iconAsset);
    FIELD(effects);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonBuy, ClickBuyItem);
}
DESCRIBE_RECORD(BuyItemInfoPanel::CharacterItem) {
    FIELD(go, tableDesc, labelName, labelDesc);
}

using App::Enum::ASSET;
using App::Enum::REWARD_TYPE;
using Global::Data::User;
using TBL::Data::CArmsBox;
using TBL::Data::CArmsShop;

namespace {

// Values of the column EventType.
enum Kind { STONES = 1, HERO = 6, TICKETS = 8, FIRST_THING = 14, LAST_THING = 18, BOX = 99 };
constexpr float ROOM_FOR_HERO = 180;

// Hands out a copy, so the callers can add and erase rows without touching the table. An unknown
// box gives an empty list.
std::vector<CArmsBox> RowsOf(int box) {
    const auto* rows = Table::GenData().ArmBox.GetBox(box);
    return rows ? *rows : std::vector<CArmsBox>();
}

// Stones count as one thing only if they are certain to come; tickets and the kinds 14 to 18 count
// at any ratio.
bool IsOneThing(const CArmsBox& row) {
    const int kind = row.EventType();
    return (kind == STONES && row.Ratio() == Table::Ganerate::CERTAIN) || kind == TICKETS ||
           (kind >= FIRST_THING && kind <= LAST_THING);
}

}  // namespace

void BuyItemInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto [shopItem, box, buy] = data.Get<Opening>(0);
    buyAction = buy;
    item = shopItem;
    // A shop item names its box directly. Without one, a row of kind BOX carries the number of the
    // box inside it in Rarity: a row of box 7 with Rarity 12 shows box 12. Any other row, or a BOX
    // row with Rarity 0, shows the box it belongs to.
    boxIdx = item ? item.BoxID() : box.EventType() == BOX && box.Rarity() > 0 ? box.Rarity() : box.BoxID();
    SetTitle();
    ConvertBackground();  // a hero takes room beside the window
    SetBoxItems();
    SetBtnGrp();
}

void BuyItemInfoPanel::SetTitle() {
    // Puts back what ShowHero may have switched on or moved at an earlier opening.
    labelExtraInfo->SetText("");
    charItem.go->SetActive(false);
    characterImage->GetNode()->SetActive(false);
    mainPanel->SetLocalPosition({});

    const auto desc = Table::GenData().ArmsBoxDesc[boxIdx];
    const std::string name = desc ? desc.Name() : "";
    armsBoxes = RowsOf(boxIdx);
    labelTitle->SetText(name);
    labelSubTitle->SetText(item ? item.Desc() : "");
    if (ShowsOneThing()) return;

    const int level = Table::GenData().AccountLv.PartyLv();
    // Where the account level's row has an ArmsboxLv of at least 1, the title carries the party's
    // level as well as the name.
    if (const auto row = Table::GenData().AccountLv.GetOr(level); row && row.ArmsboxLv() >= 1)
        labelTitle->SetText(Text::Format(Util::UIText("UI_INPUT_LV_PRODUCT_TEXT"), level, name));
    const int total = Util::CountThingsInBox(boxIdx);
    OpenInnerBoxes();
    labelSubTitle->SetText(total > 0 ? Text::Format(Util::UIText("UI_Box_WeaponAmount"), total) : "");
    labelExtraInfo->SetText(desc ? Util::UIText(desc.Total()) : "");
}

// More than a test: a lone hero is put on show here and taken out of armsBoxes, so SetBoxItems
// makes no line for it. Another single thing keeps its row and gets a line as usual.
bool BuyItemInfoPanel::ShowsOneThing() {
    if (armsBoxes.size() != 1) return false;
    const CArmsBox row = armsBoxes.front();
    if (row.EventType() == HERO) {
        ShowHero(row);
        armsBoxes.clear();
        return true;
    }
    return IsOneThing(row);
}

// Pets are small enough for the window; for a hero it makes room.
void BuyItemInfoPanel::ShowHero(const CArmsBox& row) {
    constexpr int PETS[] = {9990, 9991, 9992};
    const int hero = row.ClassType(0);
    const std::string icon = HeroFaces::IconOf(hero);
    HeroFaces::ShowCommon(*characterIcon, icon);
    HeroFaces::ShowCommon(*characterIconShadow, icon);
    charItem.SetData(hero);
    // The test is on the box that the row belongs to, not on the hero's number. A pet gets its
    // text and icon above, but no figure beside the window.
    if (std::ranges::count(PETS, row.BoxID())) return;
    characterImage->GetNode()->SetActive(true);
    characterImage->Show(hero);
    mainPanel->SetLocalPosition({ROOM_FOR_HERO, 0, 0});
}

void BuyItemInfoPanel::OpenInnerBoxes() {
    // Gathered apart and added after the loop, because growing armsBoxes while walking it would
    // invalidate the iterators. It goes one level deep: a box within an inner box is not opened.
    std::vector<CArmsBox> inner;
    for (const CArmsBox& row : armsBoxes)
        if (row.EventType() == BOX) std::ranges::copy(RowsOf(row.Rarity()), std::back_inserter(inner));
    std::ranges::copy(inner, std::back_inserter(armsBoxes));
}

void BuyItemInfoPanel::SetBoxItems() {
    // A box gets no line of its own; the rows that OpenInnerBoxes added follow the outer ones and
    // do get theirs.
    std::erase_if(armsBoxes,
                  [](const CArmsBox& row) { return Util::GetRewardTypeByArmsBoxData(row) == REWARD_TYPE::ARMS_BOX; });
    const auto boxItems = Rows<BoxItem>(tableContents->GetNode(), Template::Find("UI/Shop/BoxItem"), armsBoxes.size());
    for (size_t i = 0; i < boxItems.size(); ++i) boxItems[i]->Show(armsBoxes[i]);
    tableContents->Reposition();
}

void BuyItemInfoPanel::CharacterItem::SetData(int hero) {
    const auto row = Table::Reader().Character.Find(hero);
    go->SetActive(true);
    labelName->SetText(row.Name());
    labelDesc->SetText(row.CharStory());
    tableDesc->Reposition();
}

void BuyItemInfoPanel::SetBtnGrp() {
    // Without a shop item the panel just informs: the button is hidden and there is no price to
    // work out.
    buttonBuy->SetActive(static_cast<bool>(item));
    if (!item) return;
    const int price = BoxPurchase::PriceOf(item);
    const bool isOfGuild = item.SellType() == static_cast<int>(ASSET::GUILD_GOLD);
    // Holding exactly the price is enough: 500 for a price of 500 will do. A ware paid in guild
    // gold also asks for an officer, however much the guild has.
    const bool canBuy = App::Data::AmountHeld(static_cast<ASSET>(item.SellType())) >= price &&
                        !BoxPurchase::IsSoldOut(item) && (!isOfGuild || App::Data::IsOfficer());
    iconAsset->SetSpriteName(Util::GetAssetTypeIconName(static_cast<ASSET>(item.SellType())));
    labelCost->SetText(Text::Of(price, "n0"));
    buttonBuyDisabled->SetActive(!canBuy);
    buttonBuyAbled->SetActive(canBuy);
}

void BuyItemInfoPanel::UpdateAsset(ASSET type) {
    // Only the currency that this ware is paid in can change whether it is affordable, so other
    // changes are passed over.
    if (item && static_cast<int>(type) == item.SellType()) SetBtnGrp();
}

void BuyItemInfoPanel::ClickBuyItem() {
    // The enabled look that SetBtnGrp left is the condition for buying; nothing is worked out anew
    // here. The first check drops a further click while the panel is on its way out.
    if (IsClosing() || !buttonBuyAbled->IsActive()) return;
    // An opener that brought its own action does the buying itself, and the panel closes without
    // waiting for a result.
    if (buyAction) {
        buyAction();
        return EndPanel();
    }
    // The panel may be gone by the time the purchase calls back, so the callback holds a lease and
    // stops if that has run out.
    BoxPurchase::Buy(item, [self = Lease(this)] {
        if (!self) return;
        if (self->item.Type() == App::Enum::WARE::PARCEL)
            for (const auto& effect : self->effects) effect->Play();
        self->EndPanel();
    });
}

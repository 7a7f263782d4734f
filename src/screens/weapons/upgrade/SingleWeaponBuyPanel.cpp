/*
 * Shows one weapon on sale, with its stats, story, progress and price, and buys it. Init keeps the
 * offer and looks up its weapon, and SetData then fills the screen from these two and the account.
 * A purchase that succeeds runs SetData again, while a change in the currency of the offer redoes
 * the buttons alone. The setters read the weapon's row without a check, so they must not run
 * before Init has found one.
 */
#include "screens/weapons/upgrade/SingleWeaponBuyPanel.h"

#include "core/enums/WEAPON_APPLY.h"
#include "core/enums/WEAPON_GRADE.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Texture.h"
#include "model/user/User.h"
#include "screens/weapons/upgrade/LargeWeapon.h"
#include "screens/weapons/upgrade/WeaponOffer.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/WeaponStats.h"
#include "ui/views/Data.h"
#include "ui/views/UIApiList.h"
#include "ui/views/WeaponLook.h"
#include "ui/widgets/AssetLabel.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE_RECORD(SingleWeaponBuyPanel::StatRow) {
    FIELD(go, title, value, lock, labelLock);
}

// Used twice, for a price that can be paid and for one that cannot. A click is bound to the first
// alone.
DESCRIBE_RECORD(SingleWeaponBuyPanel::PriceButton) {
    FIELD(go, labelTitle, labelPrice, icon);
}

DESCRIBE(SingleWeaponBuyPanel) {
    FIELD(SPWpTitleBg, SPWpTitleIcon, SPWpEffectBack, SPWpEffectFront, SPHolySeason, SPWpIcon, SPProcessFront);
    FIELD(SPAssetIcon, LBWpTitleName, LBWpTitleGrade, LBProcess, labelLore, LBAssetCost, pictureWeapon, GOEffectGrp);
    FIELD(GOHolySeasonGrp, DetailInfoGrp, GOHolyDetailInfoGrp, GOUpIcon, CloseBtn, price, lackingPrice);
    FIELD(wornStats, ownedStats, holyStats, holyLevelStats);
    CLICK(CloseBtn, ClickCloseBtn);
    CLICK(price, BuyBtnClick);
}

using App::Enum::ASSET;
using App::Enum::WEAPON_APPLY;

namespace {

using Stat = Ref<App::Stats>;

// The stat's own target and type decide how the number is written.
std::string ValueOf(const App::Stats& stat, float value) {
    return Global::UI::Data().GetGainString(stat.Target(), stat.Type(), value);
}

// Rows without a stat, whose value is `blank`, are hidden. Those of a holy weapon open with its level.
void ShowStats(const std::vector<SingleWeaponBuyPanel::StatRow>& rows, const App::StatsList& stats, const char* blank,
               std::optional<int> holyLevel = {}) {
    for (size_t i = 0; i < rows.size(); ++i) {
        // The rows set the limit: stats beyond the last row are not shown, and rows beyond the
        // last stat get none.
        const Stat stat = i < stats.size() ? stats[i] : nullptr;
        // A locked stat keeps its row in view. For a holy weapon at level 1, a stat that opens at
        // 10 shows the lock with that 10, and from level 10 on its value.
        rows[i].go->SetActive(static_cast<bool>(stat));
        if (!stat)
            rows[i].Show("", blank);
        else if (holyLevel && holyLevel < stat->OpenLevel())
            rows[i].Lock(Text::Format(Util::UIText("UI_ETC_231"), stat->OpenLevel()));
        else
            rows[i].Show(Util::NameOfStat(*stat), ValueOf(*stat, stat->GetValue(holyLevel.value_or(1), 0)));
    }
}

const char* WhyNot(const WeaponOffer& offer) {
    // Sold out comes first, since no amount of money would help then. After that the currency
    // picks the words.
    if (offer.isSoldOut) return "UI_ArmShop_014";
    if (offer.money == ASSET::DIAMOND) return "UI_ArmShop_013";
    return offer.money == ASSET::PVP_COIN ? "UI_ETC_194" : "UI_ArmShop_015";
}

}  // namespace

void SingleWeaponBuyPanel::StatRow::Show(const std::string& name, const std::string& text) const {
    // Undoes Lock as well, because the same row may be locked in one showing and open in the next.
    for (const Ref<Label>& label : {title, value}) label->GetNode()->SetActive(true);
    lock->SetActive(false);
    title->SetText(name);
    value->SetText(text);
}

void SingleWeaponBuyPanel::StatRow::Lock(const std::string& why) const {
    // Name and value give way to the reason; they are hidden, not emptied.
    for (const Ref<Label>& label : {title, value}) label->GetNode()->SetActive(false);
    lock->SetActive(true);
    labelLock->SetText(why);
}

void SingleWeaponBuyPanel::PriceButton::Show(bool shown, const char* word, const std::string& asset, int price) const {
    // The texts are set even when the button is hidden, so the two buttons can be filled alike.
    go->SetActive(shown);
    labelTitle->SetKey(word);
    icon->SetSpriteName(asset);
    labelPrice->SetText(Text::Of(price, "N0"));
}

void SingleWeaponBuyPanel::OnCreate() {
    partyclePlay = Make<ZYUIPartclePlay>(GOEffectGrp, "Effects/UI/eff_UI_weaponup");
    // Stopped at once, so that the effect waits for a purchase.
    partyclePlay->Stop();
}

void SingleWeaponBuyPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    item = data.Get<Opening>(0).offer;
    // An empty offer or one whose box is no known weapon leaves `weapon` empty, and the panel
    // closes before any setter reads it.
    weapon = item ? Table::Reader().Arms.Find(item.BoxID()) : TBL::Data::CArms();
    if (!weapon) return EndPanel();
    SetData();
}

// Runs at opening and again after a purchase, so each step has to set its parts whichever way they
// stood before.
void SingleWeaponBuyPanel::SetData() {
    SetTitle();
    SetBtn();
    SetDetailInfo();
    SetIcon();
    SetProcess();
}

void SingleWeaponBuyPanel::SetTitle() {
    const App::UI::WeaponLook look(weapon.ID(), App::UI::WeaponPlace::SALE);
    SPWpTitleIcon->SetSpriteName(look.gradeSprite);
    // The grade is written with two digits: 7 gives text_bg_07.
    SPWpTitleBg->SetSpriteName(Text::Format("text_bg_{0:00}", look.grade));
    LBWpTitleName->SetText(weapon.Name());
    // A look may come without colours; the grade label then keeps what it had.
    if (look.colours) LBWpTitleGrade->SetKey(look.colours->text);
    LargeWeapon::TellStory(*labelLore, weapon);
}

void SingleWeaponBuyPanel::SetBtn() {
    // Built anew from the item each time, so the buttons follow the present state of the offer.
    const WeaponOffer offer(item);
    const std::string icon = Util::GetAssetTypeIconName(offer.money);
    LBAssetCost->SetAsset(offer.money);
    SPAssetIcon->SetSpriteName(icon);
    // The two buttons take opposite conditions, so exactly one of them is in view; the lacking one
    // says why.
    price.Show(offer.CanBuy(), "UI_ArmShop_015", icon, offer.price);
    lackingPrice.Show(!offer.CanBuy(), WhyNot(offer), icon, offer.price);
}

void SingleWeaponBuyPanel::SetDetailInfo() {
    const bool isHoly = weapon.Grade() == App::Enum::WEAPON_GRADE::Holy;
    // Holy weapons have a stat group of their own, and the two groups exclude each other.
    DetailInfoGrp->SetActive(!isHoly);
    GOHolyDetailInfoGrp->SetActive(isHoly);
    GOHolySeasonGrp->SetActive(isHoly);
    // Season 2 gives Icon_HolyS02. The name is set for other weapons too, but their season group
    // is hidden.
    SPHolySeason->SetSpriteName(Text::Format("Icon_HolyS0{0}", weapon.HolySeason()));
    if (isHoly) return SetHolyStatsInfo();

    ShowStats(wornStats, Util::GetWeaponStats(WEAPON_APPLY::EQUIP, weapon.ID()), "-");
    ShowStats(ownedStats, Util::GetWeaponStats(WEAPON_APPLY::HAVE, weapon.ID()), "-");
}

void SingleWeaponBuyPanel::SetHolyStatsInfo() {
    App::StatsList always, byLevel;
    // Splits the stats into two lists, each with its own rows.
    Util::SeparateHolyStat(weapon.ID(), always, byLevel);
    const auto mine = Global::Data::User().WeaponInven().GetOr(weapon.ID());
    // A weapon not yet owned is shown as it would be at level 1.
    const int level = mine ? mine->Level() : 1;
    // Both lists get the level, so a stat in either can show as locked.
    ShowStats(holyStats, always, "", level);
    ShowStats(holyLevelStats, byLevel, "", level);
}

void SingleWeaponBuyPanel::SetIcon() {
    const App::UI::WeaponLook look(weapon.ID(), App::UI::WeaponPlace::SALE);
    SPWpIcon->SetSprite(look.atlas, look.sprite);
    // One factor for all three axes keeps the proportions; it comes from the weapon's row, as
    // icons differ in size.
    SPWpIcon->GetNode()->SetLocalScale(Vec3::One() * weapon.UpgradeIconSize());
    LargeWeapon::ShowPicture(*pictureWeapon, weapon);
    // Without colours the tints of the effect stay as they are; the icon and the picture are
    // already set by then.
    if (!look.colours) return;
    SPWpEffectFront->tint = look.colours->inCir;
    SPWpEffectBack->tint = look.colours->outCir;
}

void SingleWeaponBuyPanel::SetProcess() {
    // The look is made afresh here, so after a purchase the bar, text and arrow show the new
    // count.
    const App::UI::WeaponLook look(weapon.ID(), App::UI::WeaponPlace::SALE);
    SPProcessFront->SetFill(look.bar);
    LBProcess->SetText(look.progress);
    GOUpIcon->SetActive(look.isRipe);
}

void SingleWeaponBuyPanel::BuyBtnClick() {
    // The reply may come after the panel is gone, so the callback holds a lease and not a bare
    // `this`, and tests it before use. A failed purchase changes nothing here.
    App::UI::UIApiList::ShopBuyBox(item.Index(), [screen = Lease(this)](const auto& reply) {
        if (!reply || !screen) return;
        screen->partyclePlay->Play();
        screen->SetData();
    });
}

void SingleWeaponBuyPanel::UpdateAsset(ASSET type) {
    TSBasePanel::UpdateAsset(type);
    // The weapon is tested because the panel may have none. Other currencies do not touch the
    // price, so they are passed over.
    if (weapon && static_cast<int>(type) == item.SellType()) SetBtn();
}

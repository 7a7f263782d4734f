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

DESCRIBE(SingleWeaponBuyPanel) {
    FIELD(SPWpTitleBg, SPWpTitleIcon, SPWpEffectBack, SPWpEffectFront, SPHolySeason, SPWpIcon, SPProcessFront);
    FIELD(SPAssetIcon, LBWpTitleName, LBWpTitleGrade, LBProcess, labelLore, LBAssetCost, pictureWeapon, GOEffectGrp);
    FIELD(GOHolySeasonGrp, DetailInfoGrp, GOHolyDetailInfoGrp, GOUpIcon, CloseBtn, BuyBtn, CantBuyBtn);
    LOOKS_UP("EquipStats", "ColletionStats", "CollectionStats", "LevelStats", "DescGrp", "Title", "Upgrade",
             "StatValue", "Des", "Label", "Icon");
    CLICK(CloseBtn, ClickCloseBtn);
    CLICK(BuyBtn, BuyBtnClick);
}

using App::Enum::ASSET;
using App::Enum::WEAPON_APPLY;

namespace {

using Stat = Ref<App::Stats>;

std::string ValueOf(const App::Stats& stat, float value) {
    return Global::UI::Data().GetStatsString(stat.Target(), stat.Type(), App::UI::STATS_UNIT_TYPE::WEAPON, value);
}

void Write(const Ref<Node>& row, const char* part, const std::string& text) {
    row->FindChild(part)->FindChild("Label")->Get<Label>()->SetText(text);
}

// Gives each row of the group its stat; those after the last one get none.
template <class Fill>
void ForEachRow(const Ref<Node>& details, const char* group, const App::StatsList& stats, Fill fill) {
    size_t place = 0;
    for (const Ref<Node>& row : details->FindChild(group)->FindChild("DescGrp")->ChildrenView()) {
        fill(row, place < stats.size() ? stats[place] : nullptr);
        ++place;
    }
}

void ShowOnButton(const Ref<Node>& button, const char* title, const std::string& icon, int price) {
    button->FindChild("Title")->Get<Label>()->SetKey(title);
    button->FindChild("Icon")->Get<Sprite>()->SetSpriteName(icon);
    button->FindChild("Label")->Get<Label>()->SetText(Text::Of(price, "N0"));
}

const char* WhyNot(const WeaponOffer& offer) {
    if (offer.isSoldOut) return "UI_ArmShop_014";
    if (offer.money == ASSET::DIAMOND) return "UI_ArmShop_013";
    return offer.money == ASSET::PVP_COIN ? "UI_ETC_194" : "UI_ArmShop_015";
}

}  // namespace

void SingleWeaponBuyPanel::OnCreate() {
    partyclePlay = Make<ZYUIPartclePlay>(GOEffectGrp, "Effects/UI/eff_UI_weaponup");
    partyclePlay->Stop();
}

void SingleWeaponBuyPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    item = data.Get<Opening>(0).offer;
    weapon = item ? Table::Reader().Arms.Find(item.BoxID()) : TBL::Data::CArms();
    if (!weapon) return EndPanel();
    SetData();
}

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
    SPWpTitleBg->SetSpriteName(Text::Format("text_bg_{0:00}", look.grade));
    LBWpTitleName->SetText(weapon.Name());
    if (look.colours) LBWpTitleGrade->SetKey(look.colours->text);
    LargeWeapon::TellStory(*labelLore, weapon);
}

void SingleWeaponBuyPanel::SetBtn() {
    const WeaponOffer offer(item);
    const std::string icon = Util::GetAssetTypeIconName(offer.money);
    LBAssetCost->SetAsset(offer.money);
    SPAssetIcon->SetSpriteName(icon);
    BuyBtn->SetActive(offer.CanBuy());
    CantBuyBtn->SetActive(!offer.CanBuy());
    ShowOnButton(BuyBtn, "UI_ArmShop_015", icon, offer.price);
    ShowOnButton(CantBuyBtn, WhyNot(offer), icon, offer.price);
}

void SingleWeaponBuyPanel::SetDetailInfo() {
    const bool isHoly = weapon.Grade() == App::Enum::WEAPON_GRADE::Holy;
    DetailInfoGrp->SetActive(!isHoly);
    GOHolyDetailInfoGrp->SetActive(isHoly);
    GOHolySeasonGrp->SetActive(isHoly);
    SPHolySeason->SetSpriteName(Text::Format("Icon_HolyS0{0}", weapon.HolySeason()));
    if (isHoly) return SetHolyStatsInfo();

    const auto fill = [](const Ref<Node>& row, const Stat& stat) {
        Write(row, "Title", stat ? Util::NameOfStat(*stat) : "");
        Write(row, "Upgrade", stat ? ValueOf(*stat, stat->GetValue(1, 0)) : "-");
    };
    const int id = weapon.ID();
    ForEachRow(DetailInfoGrp, "EquipStats", Util::GetWeaponStats(WEAPON_APPLY::EQUIP, id), fill);
    ForEachRow(DetailInfoGrp, "ColletionStats", Util::GetWeaponStats(WEAPON_APPLY::HAVE, id), fill);
}

void SingleWeaponBuyPanel::SetHolyStatsInfo() {
    App::StatsList always, byLevel;
    Util::SeparateHolyStat(weapon.ID(), always, byLevel);
    const auto mine = Global::Data::User().WeaponInven().GetOr(weapon.ID());
    const int level = mine ? mine->Level() : 1;
    const auto fill = [level](const Ref<Node>& row, const Stat& stat) {
        const bool isLocked = stat && level < stat->OpenLevel();
        row->FindChild("Des")->SetActive(isLocked);
        row->FindChild("Title")->SetActive(!isLocked);
        row->FindChild("StatValue")->SetActive(!isLocked);
        if (isLocked) return Write(row, "Des", Text::Format(Util::UIText("UI_ETC_231"), stat->OpenLevel()));
        Write(row, "Title", stat ? Util::NameOfStat(*stat) : "");
        Write(row, "StatValue", stat ? ValueOf(*stat, stat->GetValue(level, 0)) : "");
    };
    ForEachRow(GOHolyDetailInfoGrp, "CollectionStats", always, fill);
    ForEachRow(GOHolyDetailInfoGrp, "LevelStats", byLevel, fill);
}

void SingleWeaponBuyPanel::SetIcon() {
    const App::UI::WeaponLook look(weapon.ID(), App::UI::WeaponPlace::SALE);
    SPWpIcon->SetSprite(look.atlas, look.sprite);
    SPWpIcon->GetNode()->SetLocalScale(Vec3::One() * weapon.UpgradeIconSize());
    LargeWeapon::ShowPicture(*pictureWeapon, weapon);
    if (!look.colours) return;
    SPWpEffectFront->tint = look.colours->inCir;
    SPWpEffectBack->tint = look.colours->outCir;
}

void SingleWeaponBuyPanel::SetProcess() {
    const App::UI::WeaponLook look(weapon.ID(), App::UI::WeaponPlace::SALE);
    SPProcessFront->SetFill(look.bar);
    LBProcess->SetText(look.progress);
    GOUpIcon->SetActive(look.isRipe);
}

void SingleWeaponBuyPanel::BuyBtnClick() {
    App::UI::UIApiList::ShopBuyBox(item.Index(), [screen = Lease(this)](const auto& reply) {
        if (!reply || !screen) return;
        screen->partyclePlay->Play();
        screen->SetData();
    });
}

void SingleWeaponBuyPanel::UpdateAsset(ASSET type) {
    TSBasePanel::UpdateAsset(type);
    if (weapon && static_cast<int>(type) == item.SellType()) SetBtn();
}

/*
 * Shows a period product with its bonus picture and, for the two fever products, counts down to
 * the end of the bonus. Init fills the labels once and decides whether the clock runs; OnFrame
 * then rewrites the time left and closes the popup when it is used up.
 */
#include "screens/shop/packages/PackageInfoPanelMontlyItemBonusGroup.h"

#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/TableLayout.h"
#include "model/rules/Fevers.h"
#include "model/user/User.h"
#include "screens/chances/CommonPercentInfoPanel.h"
#include "screens/shop/packages/BuyPackageInfoPanel.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/RewardNames.h"
#include "ui/panels/Panel.h"

DESCRIBE(PackageInfoPanelMontlyItemBonusGroup) {
    FIELD(table, productImage, productBonusImage, labelPeriod, labelDesc, buttonDetail);
    CLICK(buttonDetail, ClickDetailBtn);
}

namespace {

using App::Data::GOLD_FEVER;
using App::Data::MINE_FEVER;

void ShowLeft(Label& label, const std::string& time) {
    label.SetText(Text::Format(Util::UIText("UI_MonthlyVIP_Remain"), time));
}

}  // namespace

void PackageInfoPanelMontlyItemBonusGroup::Init(const TBL::Data::CBilling& product, const TBL::Data::CArmsBoxDesc& desc,
                                                BuyPackageInfoPanel& popup) {
    billing = product;
    armsBoxDesc = desc;
    // The popup is leased, not owned, so OnFrame tests the lease before it uses it.
    buyPackageInfoPanel = Lease(&popup);
    const int id = billing.ProductID(), minutes = billing.GoodsOption(0);
    // Other products keep the fixed period that is written below.
    isUpdate = id == GOLD_FEVER || id == MINE_FEVER;

    productImage->SetSpriteName(desc.IconSprite());
    productBonusImage->SetSpriteName(id == MINE_FEVER ? "icon_monthly_dminedefense_bonus"
                                                      : "icon_monthly_gamespeedx2_autofever_bonus");
    labelPeriod->GetNode()->SetActive(minutes > 0);
    // The option is in minutes and the helper takes seconds: 1440 becomes 86400.
    ShowLeft(*labelPeriod, Util::ConvertSecToTimeUnitString(minutes * 60));
    // The text key is built from the product's id: 7 would look up UI_MonthlyVIP_Desc_7_1.
    labelDesc->SetText(
        Text::Format(Util::UIText(Text::Format("UI_MonthlyVIP_Desc_{0}_1", id)), Util::OneLine(billing.ProductName())));
    table->Reposition();
}

void PackageInfoPanelMontlyItemBonusGroup::OnFrame() {
    if (!isUpdate) return;
    const int64_t left = App::Data::BonusEnd(billing.ProductID()) - Global::Utils().Secs();
    // Clearing the flag before the popup is closed makes this happen once, as later frames return
    // at the top.
    isUpdate = left > 0;
    if (isUpdate) return ShowLeft(*labelPeriod, Util::ConvertSecToTimeString(left, Util::HOURS_MINUTES_SECONDS));
    if (buyPackageInfoPanel) buyPackageInfoPanel->EndPanel();
}

void PackageInfoPanelMontlyItemBonusGroup::ClickDetailBtn() {
    Global::UI::Panel().ShowPanel(
        CommonPercentInfoPanel::Opening{.product = billing.ProductID(), .title = armsBoxDesc.Name()});
}

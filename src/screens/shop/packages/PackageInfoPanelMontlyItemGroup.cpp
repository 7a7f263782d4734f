/*
 * Fills the page of a period product with its picture, its length and its text, then lays the
 * table out again.
 */
#include "screens/shop/packages/PackageInfoPanelMontlyItemGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/TableLayout.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"

DESCRIBE(PackageInfoPanelMontlyItemGroup) {
    FIELD(table, productImage, labelPeriod, labelDesc);
}

void PackageInfoPanelMontlyItemGroup::Init(const TBL::Data::CBilling& billing, const TBL::Data::CArmsBoxDesc& desc) {
    const int minutes = billing.GoodsOption(0);
    productImage->SetSpriteName(desc.IconSprite());
    // A product without a period hides the label, though its text is still written.
    labelPeriod->GetNode()->SetActive(minutes > 0);
    labelPeriod->SetText(Text::Format(Util::UIText("UI_DURING_TEXT"), Util::ConvertSecToTimeUnitString(minutes * 60)));
    // Total holds a text key here, and its placeholder takes the plain number of minutes.
    labelDesc->SetText(Text::Format(Util::UIText(desc.Total()), minutes));
    table->Reposition();
}

/*
 * Shows an upgrade product that leads straight to a given level, together with the diamonds the
 * player gets back for it.
 */
#include "screens/shop/packages/PackageInfoPanelStraightUpgradeGroup.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/Lanterns.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"

DESCRIBE(PackageInfoPanelStraightUpgradeGroup) {
    FIELD(productImage, labelDesc, labelGems);
}

void PackageInfoPanelStraightUpgradeGroup::Init(const TBL::Data::CBilling& billing,
                                                const TBL::Data::CArmsBoxDesc& desc) {
    // The level is in option 1, whereas the period groups read their minutes from option 0.
    const int level = billing.GoodsOption(1);
    productImage->SetSpriteName(desc.IconSprite());
    labelDesc->SetText(Text::Format(Util::UIText(desc.Total()), level));
    // The refund depends on the player's own shop data, so it differs between players.
    const int back = App::Lanterns::DiamondsBack(Global::Data::User().Shops(), level);
    labelGems->SetText(Text::Format(Util::UIText("UI_RETURN_DIA_TEXT"), Text::Of(back, "n0")));
}

/*
 * Shows one party level as an icon, with the bonuses of that level written into a bubble that
 * starts hidden. A click goes up to the AccountInfoPanel above, which opens this bubble and closes
 * the one before.
 */
#include "screens/account/AccountIconItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "screens/account/AccountInfoPanel.h"
#include "tables/texts/UIText.h"

DESCRIBE(AccountIconItem) {
    FIELD(SPIcon, GOBubble, LBAccountLvl);
    METHOD(OnClicked);
}

namespace {

constexpr float PALE = 100 / 255.f;

std::string BonusesOf(TBL::Data::CAccountLv level) {
    using Util::UIText;
    // The two rates are fractions, so 0.25 reads as 25%. A dungeon count below 1 is written as 1.
    std::string text = Text::Format("{0} : {1}\n{2} {3}%\n{4} {5}%\n", UIText("UI_ETC_001"), level.AccountLevel(),
                                    UIText("UI_ETC_117"), level.SoulIncrease() * 100, UIText("UI_ETC_118"),
                                    level.ArmsboxDesc() * 100) +
                       Text::Format("{0} {1}", UIText("UI_ETC_238"), std::max(level.DungeonCount(), 1));
    if (level.CharLvMax() >= 1) text += Text::Format("\n{0} : + {1}", UIText("UI_StatName_033"), level.CharLvMax());
    return text;
}

}  // namespace

void AccountIconItem::Init(TBL::Data::CAccountLv level) {
    SetActiveBubble(false);
    LBAccountLvl->SetText(BonusesOf(level));
    SPIcon->SetSpriteName(level.IconName());
    // The party's own level counts as reached: at party level 5, badge 5 is opaque and badge 6 has
    // an alpha of about 0.39.
    SPIcon->GetNode()->alpha = Global::Data::User().PartyLv() < level.AccountLevel() ? PALE : 1;
}

void AccountIconItem::OnClicked() {
    GetNode()->GetAbove<AccountInfoPanel>()->ClickAccountIcon(Ref(this));
}

/*
 * Dresses one route card with the weapon it leads to: colours, picture, grade name and count. Init
 * stores the route and the handler, and a touch joins them, so the owner learns which way was
 * chosen.
 */
#include "screens/dungeon/DgForkRewardItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/Dungeons.h"
#include "screens/dungeon/DungeonLooks.h"
#include "tables/Tables.h"
#include "tables/lookups/Dungeon.h"
#include "tables/rows/CArms.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"

DESCRIBE(DgForkRewardItem) {
    FIELD(SPGradeBg, SPAura, SPIcon, LBGradeName, LBCount);
    METHOD(ClickForkNextBtn);
}

void DgForkRewardItem::Init(int way, int armIdx, Handler<int> chosen) {
    route = way;
    onChoose = std::move(chosen);
    const auto item = Table::Reader().Arms[armIdx];
    const DungeonLooks::GradeColor& colors = DungeonLooks::ColorsOf(item.Grade());
    SPGradeBg->tint = colors.bg;
    SPAura->tint = colors.aura;
    DungeonLooks::ShowWeapon(*SPIcon, item, item.SelectIconSize());
    // The grade is padded to three digits for the text key, so grade 4 reads UI_ArmGradeName_004.
    LBGradeName->SetText(Text::Format("[{0}]", Util::UIText(Text::Format("UI_ArmGradeName_{0:000}", item.Grade()))));
    LBGradeName->tint = colors.name;

    const Ref<App::Net::Dungeon> record = Global::UI::Data().Dungeon().dungeon();
    const auto dungeon = Table::GenData().Dungeon.Get(record->Index(), record->NowLevel());
    // The count depends on the record's level and not on the route, so the cards of one fork show
    // the same number.
    LBCount->SetText(Text::Format("x{0}", App::Data::DungeonArmCount(dungeon, record->NowLevel())));
}

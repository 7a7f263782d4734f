#include "screens/guild/ranks/GuildRankStageItem.h"

#include "engine/draw/Label.h"
#include "screens/ranks/Ores.h"

DESCRIBE(GuildRankStageItem) {
    FIELD(LBMaxStage, LBCandyList);
}

// By season the place is that of the best stage.
void GuildRankStageItem::Init(const Ref<App::Net::Guild::Join>& member, CANDY_TYPE type, int index) {
    const bool isAll = type == CANDY_TYPE::ACCUM;
    SetUserInfo(member, isAll ? index + 1 : member->rank);
    LBMaxStage->SetText(Text::Of(member->maxLv));
    ShowOresByKind(LBCandyList, OreOf(*member, isAll));
}

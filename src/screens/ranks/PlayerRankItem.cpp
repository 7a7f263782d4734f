/*
 * Draws the player's part of a ranking row: seal, level, name and badges from one call, guild name
 * and arms from another. The emblem pointer decides whether there is a guild at all, so lists that
 * may send an unset emblem pass it through DrawnEmblem first.
 */
#include "screens/ranks/PlayerRankItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "screens/account/seals/SealPicture.h"
#include "screens/ranks/Badges.h"
#include "tables/texts/Seals.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/GuildEmblem.h"

DESCRIBE(PlayerRankItem) {
    FIELD(godependentGroup, goIndependentGroup, lbName, lbLevel, spProfileIcon, spMedal, sprFrame);
}

void PlayerRankItem::SetUserInfo(const std::string& nick, int level, int sealId) {
    ShowSeal(*spProfileIcon, Util::GetSealIcon(sealId));
    lbLevel->SetText(Text::Of(level));
    // An empty nick gets a stock text, while the badges below are still looked up by the nick as
    // it came.
    lbName->SetText(nick.empty() ? Util::UIText("UI_ETC_103") : nick);
    ShowBadges(nick, spMedal, sprFrame);
}

void PlayerRankItem::SetGuildInfo(const std::string& guildName, const Ref<App::Net::Guild::Emblem>& emblem) {
    godependentGroup->SetActive(static_cast<bool>(emblem));
    goIndependentGroup->SetActive(!emblem);
    lbGuildName->SetText(emblem ? guildName : Util::UIText("UI_NO_GUILD_TEXT"));
    if (emblem) ShowEmblem(*emblem);
}

Ref<App::Net::Guild::Emblem> PlayerRankItem::DrawnEmblem(const std::string& guildName,
                                                         const Ref<App::Net::Guild::Emblem>& emblem) {
    // One part below its first value is enough to count the whole emblem as unset.
    const bool isDrawn = emblem && emblem->flagcolor >= Util::FIRST_FLAG && emblem->pattern >= Util::FIRST_PATTERN &&
                         emblem->mark >= Util::FIRST_MARK;
    return isDrawn && !guildName.empty() ? emblem : nullptr;
}

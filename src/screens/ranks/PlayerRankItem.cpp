#include "screens/ranks/PlayerRankItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/social/Ranking.h"
#include "screens/account/seals/SealPicture.h"
#include "tables/texts/Seals.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/RanksAndRegions.h"

DESCRIBE(PlayerRankItem) {
    FIELD(godependentGroup, goIndependentGroup, lbName, lbLevel, spProfileIcon, spMedal, sprFrame);
}

namespace {

void ShowBadge(const Ref<Sprite>& badge, const std::string& icon) {
    badge->GetNode()->SetActive(!icon.empty());
    if (!icon.empty()) badge->SetSpriteName(icon);
}

}  // namespace

void PlayerRankItem::SetUserInfo(const std::string& nick, int level, int sealId) {
    ShowSeal(*spProfileIcon, Util::GetSealIcon(sealId));
    lbLevel->SetText(Text::Of(level));
    lbName->SetText(nick.empty() ? Util::UIText("UI_ETC_103") : nick);
    ShowBadges(nick);
}

void PlayerRankItem::FetchBadges(const Action& redraw) {
    const auto arrived = [redraw](auto&&...) { redraw(); };
    Global::Data::Ranking().GetMineTopRanker(arrived);
    Global::Data::Ranking().GetCaveTopRanker(arrived);
}

// A list that is still on its way counts as no rank; a row filled later shows the badge.
void PlayerRankItem::ShowBadges(const std::string& nick) {
    App::Data::Ranking& ranking = Global::Data::Ranking();
    ShowBadge(spMedal, Util::GetMineRankMedalIconName(nick.empty() ? 0 : ranking.GetMineRank(nick)));
    ShowBadge(sprFrame, Util::GetCaveRankFrameIconName(nick.empty() ? 0 : ranking.GetCaveRank(nick)));
}

void PlayerRankItem::SetGuildInfo(const std::string& guildName, const Ref<App::Net::Guild::Emblem>& emblem) {
    godependentGroup->SetActive(static_cast<bool>(emblem));
    goIndependentGroup->SetActive(!emblem);
    lbGuildName->SetText(emblem ? guildName : Util::UIText("UI_NO_GUILD_TEXT"));
    if (emblem) ShowEmblem(*emblem);
}

Ref<App::Net::Guild::Emblem> PlayerRankItem::DrawnEmblem(const std::string& guildName,
                                                         const Ref<App::Net::Guild::Emblem>& emblem) {
    const bool isDrawn = emblem && emblem->flagcolor >= 1001 && emblem->pattern >= 2001 && emblem->mark >= 3001;
    return isDrawn && !guildName.empty() ? emblem : nullptr;
}

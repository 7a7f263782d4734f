#pragma once

#include "engine/draw/Sprite.h"
#include "model/social/Ranking.h"
#include "ui/helpers/RanksAndRegions.h"

// What a player has won in yesterday's mine (a medal) and caves (a frame round the face). A list that is still on its
// way counts as no rank; a row filled later shows them.
inline void ShowBadges(const std::string& nick, const Ref<Sprite>& medal, const Ref<Sprite>& frame) {
    const auto show = [](const Ref<Sprite>& badge, const std::string& icon) {
        badge->GetNode()->SetActive(!icon.empty());
        if (!icon.empty()) badge->SetSpriteName(icon);
    };
    App::Data::Ranking& ranking = Global::Data::Ranking();
    show(medal, Util::GetMineRankMedalIconName(nick.empty() ? 0 : ranking.GetMineRank(nick)));
    show(frame, Util::GetCaveRankFrameIconName(nick.empty() ? 0 : ranking.GetCaveRank(nick)));
}

// For a list whose rows may be filled before yesterday's badges are known, as at midnight: it redraws them as those
// arrive.
inline void FetchBadges(const Action& redraw) {
    const auto arrived = [redraw](auto&&...) { redraw(); };
    Global::Data::Ranking().GetMineTopRanker(arrived);
    Global::Data::Ranking().GetCaveTopRanker(arrived);
}

/*
 * Shows both sides of a running duel. Init fills in what stays the same, the names, seals, frames
 * and levels, and then the standing, which SetDisplayCharInfo reads from the duel's own report. It
 * runs again whenever SetDeadPC is called, so the score is counted afresh each time and not
 * stepped down.
 */
#include "screens/pvp/PvPMainPanel.h"

#include "battle/managers/Battle.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/social/Ranking.h"
#include "model/user/User.h"
#include "modes/pvp/PvP.h"
#include "screens/account/seals/SealPicture.h"
#include "screens/pvp/PvPScoreGroup.h"
#include "tables/texts/Seals.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/RanksAndRegions.h"

DESCRIBE(PvPMainPanel) {
    FIELD(scoreGroup, playerAccountIcon, enemyAccountIcon, playerFrame, enemyFrame, labelMyLevel, labelEnemyLevel,
          labelMyName, labelEnemyName);
}

using Global::Data::User;

namespace {

// A frame that yesterday's run through the caves has won. A list that is still on its way counts as no rank.
void ShowFrame(const Ref<Sprite>& frame, const std::string& nick) {
    // Rank 0 stands for a player without a nick, who cannot be looked up. Whether a frame shows
    // depends on the icon name alone: an empty one hides it.
    const int rank = nick.empty() ? 0 : Global::Data::Ranking().GetCaveRank(nick);
    const std::string icon = Util::GetCaveRankFrameIconName(rank);
    frame->GetNode()->SetActive(!icon.empty());
    if (!icon.empty()) frame->SetSpriteName(icon);
}

std::string NameOf(const std::string& nick) {
    return nick.empty() ? Util::UIText("UI_ETC_103") : nick;
}

// Some faces have a picture of their own for this side.
void ShowMirrored(Sprite& sprite, const std::string& icon) {
    // The picture with "_r" is set first, because AtlasHolds asks the sprite itself. For an icon
    // "a" that means "a_r" unflipped if the atlas has it, otherwise "a" mirrored on X.
    ShowSeal(sprite, icon + "_r");
    const bool hasOwn = sprite.AtlasHolds(icon + "_r");
    sprite.flip = hasOwn ? Sprite::Flip::NONE : Sprite::Flip::X;
    if (!hasOwn) ShowSeal(sprite, icon);
}

int Standing(const App::Net::StringMap<std::string>& side) {
    // Health arrives as text, and exactly "0" means fallen: values of "0", "35" and "120" count as
    // two standing.
    return static_cast<int>(std::ranges::count_if(side, [](const auto& member) { return member.second != "0"; }));
}

}  // namespace

Ref<App::Game::PvP> PvPMainPanel::Duel() {
    return Global::Manager::Battle().Now().As<App::Game::PvP>();
}

void PvPMainPanel::Init(UI_PANEL id, const Args& arguments) {
    FightPanel::Init(id, arguments);
    SetTeamInfo();
    ShowFighters(InOrder(User().PvP()->team));
    SetDisplayCharInfo();
}

void PvPMainPanel::SetTeamInfo() {
    // Needs the opponent's account to have arrived, as it is read without a check.
    const App::Net::Account& opponent = *User().pvpInfo->account;
    ShowSeal(*playerAccountIcon, User().CurrentSealIcon());
    ShowMirrored(*enemyAccountIcon, Util::GetSealIcon(opponent.currentSeal));
    ShowFrame(playerFrame, User().Nick());
    ShowFrame(enemyFrame, opponent.nick);
    labelMyLevel->SetText(Text::Of(User().PartyLv()));
    labelEnemyLevel->SetText(Text::Of(opponent.partyLv));
    labelMyName->SetText(NameOf(User().Nick()));
    labelEnemyName->SetText(NameOf(opponent.nick));
    scoreGroup->InitScore(static_cast<int>(User().PvP()->team.size()), static_cast<int>(opponent.pvp->team.size()));
}

void PvPMainPanel::Refresh() {
    // Returns before the base's part too when no duel runs, since RemainTime reads straight from
    // the duel.
    if (!Duel()) return;
    FightPanel::Refresh();
    SetGameSpeedBuffSet();
}

float PvPMainPanel::RemainTime() const {
    return Duel()->RemainTime();
}

void PvPMainPanel::SetDisplayCharInfo() {
    if (!Duel()) return;
    const App::Net::PvPGameEnd::Req& report = Duel()->Info();
    for (const auto& [idx, hp] : report.player)
        if (hp == "0") FightPanel::SetDeadPC(static_cast<int>(idx));
    scoreGroup->SetScore(Standing(report.player), Standing(report.opponent));
}

void PvPMainPanel::OnConfirmGiveUpBattle() {
    if (const auto duel = Duel()) duel->OnConfirmGiveUp();
}

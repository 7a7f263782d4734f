/*
 * Writes the party level and the seal picture, and puts a frame around them if the player's cave
 * rank has a picture for one. SetFrame hides the frame and then tries twice: at once with the rank
 * that the call returns, and again from the callback.
 */
#include "screens/account/AccountIcon.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/social/Ranking.h"
#include "model/user/User.h"
#include "screens/account/seals/SealPicture.h"
#include "ui/helpers/RanksAndRegions.h"

DESCRIBE(AccountIcon) {
    FIELD(icon, frame, labelLevel);
}

using Global::Data::User;

void AccountIcon::Init() {
    labelLevel->SetText(Text::Of(User().PartyLv()));
    ShowSeal(*icon, User().CurrentSealIcon());
}

// The place counts once yesterday's list has come.
void AccountIcon::SetFrame() {
    frame->GetNode()->SetActive(false);
    const auto onList = [self = Lease(this)](const std::exception* error, const auto&) {
        if (!error && self) self->ShowFrame(Global::Data::Ranking().GetCaveRank(User().Nick()));
    };
    ShowFrame(Global::Data::Ranking().GetCaveRank(User().Nick(), onList));
}

void AccountIcon::ShowFrame(int rank) {
    // A rank of 0 or less gives an empty name, and the frame stays hidden as SetFrame left it.
    const std::string name = rank > 0 ? Util::GetCaveRankFrameIconName(rank) : "";
    if (name.empty()) return;
    frame->SetSpriteName(name);
    frame->GetNode()->SetActive(true);
}

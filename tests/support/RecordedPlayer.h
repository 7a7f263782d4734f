/*
 * Answers each question about the player from a public field, read anew at every call, so a test
 * can change an answer midway by assigning to the field.
 */
#pragma once
#include <map>

#include "core/links/Player.h"

// A player whose answers a test sets: auto& player = Core::Player::Use<RecordedPlayer>();
struct RecordedPlayer : Core::Player {
    // Rests on the uid alone: the default counts as loaded, and a test clears `uid` to get a
    // player who is not.
    bool IsLoaded() const override { return !uid.empty(); }
    std::string Uid() const override { return uid; }
    int PartyLv() const override { return partyLv; }
    bool IsPlayingMap() const override { return playingMap; }
    int RebornCount() const override { return rebornCount; }
    bool BackMusic() const override { return backMusic; }
    bool EffectMusic() const override { return effectMusic; }
    bool IsAds() const override { return ads; }
    // An asset that the wallet lacks gives a default BigInteger, where at() alone would throw.
    BigInteger Balance(int asset) const override { return wallet.contains(asset) ? wallet.at(asset) : BigInteger(); }

    std::string uid = "1";
    int partyLv = 1;
    bool playingMap = false;
    int rebornCount = 0;
    bool backMusic = true;
    bool effectMusic = true;
    bool ads = false;
    std::map<int, BigInteger> wallet;
};

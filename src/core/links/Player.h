#pragma once
#include <string>

#include "core/numbers/BigInteger.h"
#include "engine/system/Replaceable.h"

namespace Core {

// What the floors below the player model ask about the player. Until the model puts its own in place
// (Player::Use), the answers are those of a client without an account.
class Player : public Replaceable<Player> {
public:
    static std::shared_ptr<Player> MakeDefault() { return std::make_shared<Player>(); }

    virtual bool IsLoaded() const { return false; }
    virtual std::string Uid() const { return {}; }
    virtual int PartyLv() const { return 1; }
    virtual bool IsPlayingMap() const { return false; }  // a planet, not the story map
    virtual int RebornCount() const { return 0; }        // on the map being played

    virtual bool BackMusic() const { return true; }
    virtual bool EffectMusic() const { return true; }
    virtual bool IsAds() const { return false; }  // an advertisement is playing

    virtual BigInteger Balance(int /*asset*/) const { return 0; }
};

}  // namespace Core

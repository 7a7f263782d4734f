#pragma once

#include "screens/ranks/RankItem.h"

// A player in a top list, with the badges that yesterday's mine and cave have brought, and their guild.
class PlayerRankItem : public RankItem {
    COMPONENT(PlayerRankItem, RankItem)

protected:
    void SetUserInfo(const std::string& nick, int level, int sealId);
    // Without an emblem there is no guild.
    void SetGuildInfo(const std::string& guildName, const Ref<App::Net::Guild::Emblem>& emblem);
    // For lists that write an emblem without pictures for a player without a guild: then there is none.
    static Ref<App::Net::Guild::Emblem> DrawnEmblem(const std::string& guildName,
                                                    const Ref<App::Net::Guild::Emblem>& emblem);

private:
    Ref<Node> godependentGroup, goIndependentGroup;
    Ref<Label> lbName, lbLevel;
    Ref<Sprite> spProfileIcon, spMedal, sprFrame;
};

#pragma once

#include "screens/guild/GuildPage.h"

class GuildShopGoldenBellList;
class GuildShopMasterList;

// The two shops of the hub, each with a tab there. From the first look into one until the hub closes the guild's gold
// is asked for every minute, since others spend and earn it too.
class GuildShopGrp : public GuildPage {
    COMPONENT(GuildShopGrp, GuildPage)

    Ref<Node> MasterShop() const;
    Ref<Node> BellShop() const;

    void Init() override;
    void Refresh() override;
    void EndPanel() override { CancelCalls(); }

    // The guild's gold has changed.
    void SetAsset();

private:
    bool IsBellShop() const;
    void GetGuildShopInfo();
    void GetGuildGold();

    Ref<GuildShopMasterList> guildShopMasterList;
    Ref<GuildShopGoldenBellList> goldenbellList;
};

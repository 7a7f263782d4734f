#pragma once

#include "screens/guild/GuildPage.h"

class GuildShopGoldenBellList;
class GuildShopMasterList;

// The two shops of the hub, one behind each tab. From the first look into one until the hub closes the guild's gold is
// asked for every minute, since others spend and earn it too.
class GuildShopGrp : public GuildPage {
    COMPONENT(GuildShopGrp, GuildPage)
    enum class ShopTab { None, Master, GoldenBell };

    void Init() override;
    void Refresh() override;
    void EndPanel() override { CancelCalls(); }

    // The guild's gold has changed.
    void SetAsset();

private:
    void SetTab(ShopTab tab);
    void GetGuildShopInfo();
    void GetGuildGold();

    Ref<GuildShopMasterList> guildShopMasterList;
    Ref<GuildShopGoldenBellList> goldenbellList;
    ShopTab nowShopTab = ShopTab::None;
};

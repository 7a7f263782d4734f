/*
 * Opens the shop that belongs to the hub's current tab and keeps its figures fresh. The requests
 * form a chain: the answer with the shop data asks for the gold, and the answer with the gold
 * redraws, so SetAsset finds both stored. A timer then repeats the gold request alone.
 */
#include "screens/guild/shops/GuildShopGrp.h"

#include "core/enums/UI_TAB_TYPE.h"
#include "model/social/Guild.h"
#include "net/connection/Ask.h"
#include "screens/guild/GuildPanel.h"
#include "screens/guild/shops/GuildShopGoldenBellList.h"
#include "screens/guild/shops/GuildShopMasterList.h"

DESCRIBE(GuildShopGrp) {
    FIELD(guildShopMasterList, goldenbellList);
    METHOD(GetGuildGold);
}

using App::Net::GuildGoldGet;
using App::Net::GuildShopInfo;

static constexpr App::Net::AskOptions LOOK{.covered = true, .mayGetLost = true};

Ref<Node> GuildShopGrp::MasterShop() const {
    return guildShopMasterList->GetNode();
}

Ref<Node> GuildShopGrp::BellShop() const {
    return goldenbellList->GetNode();
}

bool GuildShopGrp::IsBellShop() const {
    return Hub().NowGuildTab() == App::Enum::UI_TAB_TYPE::TAB_GUILD_BELL_SHOP;
}

void GuildShopGrp::Init() {
    constexpr float GOLD_SECONDS = 60;
    IsBellShop() ? goldenbellList->Init() : guildShopMasterList->Init();
    GetGuildShopInfo();
    // Init can run again while the timer is going, and the test keeps a second one from starting.
    // The name must match the one given to METHOD.
    if (!IsCallPending("GetGuildGold")) CallRepeating("GetGuildGold", GOLD_SECONDS, GOLD_SECONDS);
}

// Another officer may have bought something.
void GuildShopGrp::Refresh() {
    IsBellShop() ? goldenbellList->Refresh() : GetGuildShopInfo();
}

void GuildShopGrp::GetGuildShopInfo() {
    const auto take = [self = Lease(this)](const GuildShopInfo::Ack& ack) {
        // An answer without shops keeps the data held so far; the gold is asked for all the same.
        if (ack.shops) Global::Data::Guild().SetGuildShopInfo(*ack.shops);
        if (self) self->GetGuildGold();
    };
    Ask<GuildShopInfo>(Make<GuildShopInfo::Req>(), take, LOOK);
}

void GuildShopGrp::GetGuildGold() {
    const auto take = [self = Lease(this)](const GuildGoldGet::Ack& ack) {
        Global::Data::Guild().GuildGold()->SetCost(std::to_string(ack.golds));
        if (self) self->SetAsset();
    };
    Ask<GuildGoldGet>(Make<GuildGoldGet::Req>(), take, App::Net::SILENTLY, LOOK);
}

void GuildShopGrp::SetAsset() {
    Hub().SetAsset();
    // On the bell tab only the hub's display is renewed.
    if (!IsBellShop()) guildShopMasterList->RefreshMastShopList();
}

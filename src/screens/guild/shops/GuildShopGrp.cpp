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

static constexpr App::Net::AskOptions LOOK{.covered = true, .reads = true};

void GuildShopGrp::Init() {
    constexpr float GOLD_SECONDS = 60;
    const bool isBells = Hub().NowGuildTab() == App::Enum::UI_TAB_TYPE::TAB_GUILD_BELL_SHOP;
    SetTab(isBells ? ShopTab::GoldenBell : ShopTab::Master);
    GetGuildShopInfo();
    if (!IsCallPending("GetGuildGold")) CallRepeating("GetGuildGold", GOLD_SECONDS, GOLD_SECONDS);
}

void GuildShopGrp::SetTab(ShopTab tab) {
    nowShopTab = tab;
    guildShopMasterList->GetNode()->SetActive(tab == ShopTab::Master);
    goldenbellList->GetNode()->SetActive(tab == ShopTab::GoldenBell);
    if (tab == ShopTab::Master) guildShopMasterList->Init();
    if (tab == ShopTab::GoldenBell) goldenbellList->Init();
}

// Another officer may have bought something. The hub asks for the gold first, so both are known then.
void GuildShopGrp::Refresh() {
    if (nowShopTab == ShopTab::GoldenBell) return goldenbellList->Refresh();
    const auto take = [self = Lease(this)](const GuildShopInfo::Ack& ack) {
        if (ack.shops) Global::Data::Guild().SetGuildShopInfo(*ack.shops);
        if (self) self->guildShopMasterList->RefreshMastShopList();
    };
    Ask<GuildShopInfo>(Make<GuildShopInfo::Req>(), take, App::Net::SILENTLY, {.reads = true});
}

void GuildShopGrp::GetGuildShopInfo() {
    const auto take = [self = Lease(this)](const GuildShopInfo::Ack& ack) {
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
    if (nowShopTab == ShopTab::Master) guildShopMasterList->RefreshMastShopList();
}

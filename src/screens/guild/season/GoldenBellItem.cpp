/*
 * Draws the golden bells, a row for each entry of their table, and plays the ringing of one that
 * was bought. SetData shows a row either for sale or as rung, depending on the guild's record of
 * that bell. A click opens the purchase panel with a lease on the row, through which a successful
 * purchase calls InitGoldenbell. Its routine plays the effect and then runs ShowAll on the parent
 * node, so that the neighbours show the new state too.
 */
#include "screens/guild/season/GoldenBellItem.h"

#include "core/enums/GUILD_MEM_GRD.h"
#include "core/links/Refusal.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/GuildUtil.h"
#include "model/social/Guild.h"
#include "screens/account/seals/SealPicture.h"
#include "screens/guild/GuildPanel.h"
#include "screens/guild/season/GoldenBuyPanel.h"
#include "screens/guild/season/SeasonWeapon.h"
#include "tables/texts/Seals.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/Rows.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(GoldenBellItem) {
    FIELD(goSaleGrp, goSoldOutGrp, goBellIconGrp, goBuyCover, goCrown, buttonBuy, labelItemName, labelRewardCnt);
    FIELD(labelSoldOutRewardCnt, labelDesc, labelGoldenDesc, labelAccountName, labelDisableText, spBellIcon);
    FIELD(rewardGrounds, spAccountIcon, spRewardIcon, spSoldOutRewardIcon);
    CLICK(buttonBuy, ClickBuyBtn);
}

using enum App::Enum::UI_PANEL;
using App::Enum::GUILD_SEASON_STATE;

void GoldenBellItem::ShowAll(const Ref<Node>& list) {
    const auto bells = Table::Reader().Goldenbell.Values();
    const auto rows = Rows<GoldenBellItem>(list, Template::Find("UI/Guild/GoldenBellItem"), bells.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->Init(bells[i]);
}

void GoldenBellItem::Init(TBL::Data::CGoldenbell bell) {
    item = bell;
    SetData();
}

void GoldenBellItem::SetData() {
    const bool isTime = GuildUtil::IsSeasonState(GUILD_SEASON_STATE::CALCULATING);
    const auto& guild = Global::Data::Guild().Data();
    // A record counts only while the season is CALCULATING. In another state, or without a guild,
    // the bell is drawn as not rung.
    const auto rung = isTime && guild ? guild->bell.GetOr(item.ItemID()) : nullptr;
    const bool mayRing = !rung && GuildUtil::MayRing();
    // Runs for a rung bell too, because it also sets the reward count, the ground and the icon of
    // that view.
    SetSaleGrp();
    if (rung) SetSoldOutGrp(*rung);
    goSaleGrp->SetActive(!rung);
    goSoldOutGrp->SetActive(static_cast<bool>(rung));
    buttonBuy->SetActive(!rung);
    // A bell that is not rung keeps its button, and the cover lies over it when the player may not
    // ring. The text below gives the reason: during CALCULATING that no more can be requested,
    // otherwise another line.
    goBuyCover->SetActive(!rung && !mayRing);
    labelDisableText->SetText(Util::UIText(isTime ? "__guild_bell_nomore_request" : "UI_GUILD_BELL_01"));
}

void GoldenBellItem::SetSaleGrp() {
    labelItemName->SetText(item.ItemName());
    spBellIcon->SetSpriteName(item.Icon());
    const SeasonWeapon reward = SeasonWeapon::In(item);
    // Without a reward the labels and icons for it stay as they were.
    if (reward.count == 0) return;
    for (const auto& label : {labelRewardCnt, labelSoldOutRewardCnt})
        label->SetText(Text::Format("x{0}", reward.count));
    for (const auto& ground : rewardGrounds) ground->tint = reward.Ground();
    labelDesc->SetText(reward.Words());
    // For other grades both icons keep the sprite they have.
    if (reward.grade == SeasonWeapon::HERO || reward.grade == SeasonWeapon::GUILD)
        for (const auto& icon : {spRewardIcon, spSoldOutRewardIcon}) icon->SetSpriteName(reward.Icon());
}

// The member who rang it may have left since.
void GoldenBellItem::SetSoldOutGrp(const App::Net::Guild::Bell& bell) {
    const auto ringer = Global::Data::Guild().FindMember(bell.uuid);
    // Without a ringer there is no crown, the seal is that of id 0 and a fixed text stands in for
    // the name.
    goCrown->SetActive(ringer && ringer->grade == static_cast<int>(App::Enum::GUILD_MEM_GRD::MASTER));
    ShowSeal(*spAccountIcon, Util::GetSealIcon(ringer ? ringer->sealId : 0));
    labelAccountName->SetText(ringer ? ringer->nick : Util::UIText("UI_GUILD_107"));
    labelGoldenDesc->SetText(Text::Format(Util::UIText("UI_GUILD_097"), item.ItemName()));
}

void GoldenBellItem::ClickBuyBtn() {
    App::UI::Panel& panels = Global::UI::Panel();
    // Asked again at the click, since the state may have changed after the row was drawn.
    if (!GuildUtil::IsSeasonState(GUILD_SEASON_STATE::CALCULATING))
        return Core::Refuse(Util::UIText("UI_GUILD_BELL_02"));
    panels.ShowPanel(GoldenBuyPanel::Opening{Lease(this), item});
}

// The hub may close while it rings.
void GoldenBellItem::OnDisable() {
    if (partcle) partcle->Stop();
}

void GoldenBellItem::InitGoldenbell() {
    Start(Goldenbell());
}

Routine GoldenBellItem::Goldenbell() {
    // A lease, because the hub may go away during the waits below; it is tested before each use.
    const Lease<GuildPanel> hub(GetNode()->GetAbove<GuildPanel>());
    if (hub) hub->Ring(true);
    co_await Wait::Seconds(0.5);
    // Sound and particles start half a second after the hub has been told, and the particles stop
    // at three seconds.
    GameOption::PlayEffect(Audio::Clip("Sound/UI/ui_goldenbell"), 0.6f);
    // Made at the first ringing and used again for later ones.
    if (!partcle) partcle = Make<ZYUIPartclePlay>(goBellIconGrp, "Effects/UI/eff_UI_goldenbell");
    partcle->SetParticlePosition({0, 100, 0});
    partcle->Play();
    co_await Wait::Seconds(2.5);
    partcle->Stop();
    // Fills this row anew as well, now from the guild's current record.
    ShowAll(GetNode()->Parent());
    if (hub) hub->Ring(false);
}

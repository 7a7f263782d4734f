/*
 * Shows one guild, handed over by whoever opens the panel, and lets the player join it. Init
 * stores that guild, lists its members by ore and fills the labels. SetJoinBtn chooses between the
 * join button and its cover from the player's present state, so it runs again on a reload and
 * after the answer to a request. When the player gets in, this panel and the join panel behind it
 * are closed.
 */
#include "screens/guild/search/GuildInfoPanel.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/social/Guild.h"
#include "model/user/ErrorPopup.h"
#include "model/user/User.h"
#include "screens/guild/search/GuildSummaryItem.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/GuildEmblem.h"
#include "ui/helpers/RanksAndRegions.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(GuildInfoPanel) {
    FIELD(GOItemGrid, GOGulidJoinBtn, GOGuildJoinBtnCover, GOCloseBtn, SPFlagBG, SPFlagPattern, SPFlagMark);
    FIELD(LBNGuildName, LBLockType, LBLevelType, LBCapacity, LBMaxStage, LBGuildJoinBtnCover, LBGuildDesc, labelZone);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(GOGulidJoinBtn, ClickJoinBtn);
}

namespace {

using App::Net::Guild;

constexpr int ROWS_OF_SUMMARY = 8;

// The dearest ore first.
bool HasMoreOre(const Ref<Guild::Join>& one, const Ref<Guild::Join>& other) {
    using enum App::Enum::ASSET;
    // The first kind that differs decides: 2 of GUILD_CANDY3 beat 1, however much of the other two
    // the other member has.
    for (const auto kind : {GUILD_CANDY3, GUILD_CANDY2, GUILD_CANDY1}) {
        const int mine = one->candy.GetOr(static_cast<int>(kind)), theirs = other->candy.GetOr(static_cast<int>(kind));
        if (mine != theirs) return mine > theirs;
    }
    // Equal members must give false both ways, as the sort demands. Being stable, it then leaves
    // them in the guild's order.
    return false;
}

}  // namespace

void GuildInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    item = data.Get<Opening>(0).guild;
    SetList();
    SetData();
}

// The player may be in although the answer was lost.
void GuildInfoPanel::Reload() {
    // Still without a guild, the player can stay here and only the button needs a new look.
    // Otherwise both panels for joining have lost their purpose and close.
    if (Global::Data::User().Guild() == 0) return SetJoinBtn();
    EndPanel();
    Global::UI::Panel().End(UI_PANEL::GUILD_JOIN_PANEL);
}

void GuildInfoPanel::SetList() {
    // A copy, so that sorting leaves the guild's own order alone.
    auto members = item->joins;
    std::ranges::stable_sort(members, HasMoreOre);
    // Holds the sorted members itself, since the list may fill rows after this method has
    // returned.
    const auto fill = [members](GuildSummaryItem& row, int index) { row.Init(members[index], index); };
    GOItemGrid->Show<GuildSummaryItem>(Template::Find("UI/Guild/GuildSummaryItem"), ROWS_OF_SUMMARY,
                                       static_cast<int>(members.size()), fill);
}

void GuildInfoPanel::SetData() {
    LBNGuildName->SetText(item->name);
    labelZone->SetText(Util::GetGlobalZoneName(item->countryCode));
    LBLockType->SetText(Util::GuildJoinTypeText(item->joinType, item->countryCode));
    LBLevelType->SetText(Util::GuildMinLevelText(item->minLv));
    // A guild without an emblem is drawn with a default one.
    Util::ShowGuildEmblem(item->emblem ? *item->emblem : Guild::Emblem(), SPFlagBG, SPFlagPattern, SPFlagMark);
    LBCapacity->SetText(Text::Format("{0}/{1}", item->joins.size(), Table::ConstInt("Guild_Max_Member")));
    LBMaxStage->SetText(Text::Of(item->points, "N0"));
    LBGuildDesc->SetText(item->notice);
    SetJoinBtn();
}

void GuildInfoPanel::SetJoinBtn() {
    const App::Data::Guild& own = Global::Data::Guild();
    // With a minLv of 30, a player at 29 sees the cover and one at 30 the button. Being in a guild
    // rules out joining at any level.
    const bool mayJoin = !own.Data() && Global::Data::User().PartyLv() >= item->minLv;
    const bool hasAsked = mayJoin && own.IsJoinReq(item->gid);
    LBGuildJoinBtnCover->SetKey(hasAsked ? "UI_GUILD_062" : "UI_GUILD_063");
    // Exactly one of the two is shown: the cover for who may not join or has already asked, the
    // button for the rest. The key set above tells the two reasons for the cover apart.
    GOGuildJoinBtnCover->SetActive(!mayJoin || hasAsked);
    GOGulidJoinBtn->SetActive(mayJoin && !hasAsked);
}

// The guild's record comes along for who got in at once.
void GuildInfoPanel::ClickJoinBtn() {
    if (IsClosing()) return;
    GOGulidJoinBtn->SetActive(false);  // until the answer
    // The name is captured by itself because the panel, and its item with it, may be gone when the
    // answer comes.
    const auto joined = [self = Lease(this), name = item->name](const std::exception* error, const auto& ack) {
        // Comes before the error is looked at, so that a failed request gives the hidden button
        // back.
        if (self) self->SetJoinBtn();
        if (error) return App::Data::ShowErrorPopup(error->what());
        // Neither an error nor a record: the player is not in yet, so the panels stay open.
        if (!ack) return;
        App::UI::Panel& panels = Global::UI::Panel();
        panels.ResetChating(false);
        panels.CloseChating();
        panels.End(UI_PANEL::GUILD_INFO_PANEL);
        panels.End(UI_PANEL::GUILD_JOIN_PANEL);
        panels.WelcomeTo(name);
    };
    Global::Data::Guild().Join(item->gid, joined);
}

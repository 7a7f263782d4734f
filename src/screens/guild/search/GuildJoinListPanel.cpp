/*
 * Lists the guilds of the last search and starts new ones, by region, worldwide or by name. Find
 * sends the search, and its answer leads to ShowList or to a warning. ShowList reads the result
 * from the guild data, not from the answer, which is why Init can call it without searching. The
 * label for the hint also carries the warnings.
 */
#include "screens/guild/search/GuildJoinListPanel.h"

#include "engine/draw/Label.h"
#include "engine/widgets/TextInput.h"
#include "model/social/Guild.h"
#include "model/user/ErrorPopup.h"
#include "model/user/Zone.h"
#include "screens/guild/GuildNames.h"
#include "screens/guild/search/GuildJoinListItem.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/ShowOnly.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(GuildJoinListPanel) {
    FIELD(GOSearchBtn, GOCloseBtn, goSelectButtons, goSelectObjects, GOSearchInput, LBSearchName, GOItemGrid);
    CLICK(GOSearchBtn, ClickSearchBtn);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(goSelectButtons, OnClickZone);
    METHOD(ClickSearchBtn);
}

namespace {

using Global::Data::Guild;

constexpr int ROWS = 9;

}  // namespace

void GuildJoinListPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // Read only once: Warn changes the tint, and a second Init would otherwise take the warning's
    // colour for the plain one.
    if (!plainTint) plainTint = LBSearchName->tint;
    GOSearchInput->SetValue("");
    ShowList(LOCAL);
}

void GuildJoinListPanel::ShowList(ZoneType type) {
    curZoneType = type;
    Util::ShowOnly(goSelectObjects, type);
    // Takes back the text and tint of an earlier warning.
    LBSearchName->SetKey("UI_GUILD_032");
    LBSearchName->tint = plainTint.value();

    const auto* found = Guild().FindList();
    // Without a result the list is empty. The copy lets the rows be filled later, even if another
    // search has replaced the result.
    const auto guilds = found ? *found : App::Net::GuildList::ItemList();
    const auto fill = [guilds](GuildJoinListItem& row, int index) { row.Init(*guilds[index]); };
    GOItemGrid->Show<GuildJoinListItem>(Template::Find("UI/Guild/GuildJoinListItem"), ROWS,
                                        static_cast<int>(guilds.size()), fill);
}

void GuildJoinListPanel::OnClickZone(const Ref<Node>& button) {
    const ZoneType zone = button == goSelectButtons.at(GLOBAL) ? GLOBAL : LOCAL;
    // After a search by name curZoneType is BY_NAME, which equals neither tab, so both lead to a
    // new search.
    if (zone != curZoneType) Find(zone, "");
}

void GuildJoinListPanel::ClickSearchBtn() {
    GOSearchInput->Value().empty() ? Warn() : Find(BY_NAME, GOSearchInput->Value());
}

// The tabs turn with the list: after a search that failed, the old list and its tab stay.
void GuildJoinListPanel::Find(ZoneType type, const std::string& name) {
    const auto found = [self = Lease(this), type](const std::exception* error, const auto&) {
        // The name __guild_no_rows means that nothing matched, which becomes a hint in the panel.
        // Other errors get a popup, even if the panel has closed meanwhile.
        if (error && std::string_view(error->what()) != "__guild_no_rows")
            return App::Data::ShowErrorPopup(error->what());
        if (!self) return;
        error ? self->Warn() : self->ShowList(type);
    };
    // Only LOCAL is bound to the player's region; a search by name uses the global zone.
    Guild().FindFirst(name, type == LOCAL ? Util::GetGlobalZoneID() : GLOBAL_ZONE_ID, found);
}

bool GuildJoinListPanel::CheckNickName(const std::string& name) {
    // Null means that the name has no fault; otherwise it is the text key that the hint shows.
    const char* why = FaultOfGuildName(name);
    if (why) Warn(why);
    return why;
}

void GuildJoinListPanel::Warn(const char* why) {
    LBSearchName->SetKey(why);
    // Yellow, until ShowList next restores the plain tint.
    LBSearchName->tint = Util::ConvertColor("255,255,0,255");
}

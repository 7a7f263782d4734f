/*
 * Serves both founding a guild and editing the player's own, with the same controls for emblem,
 * level, way of joining and notice. Init loads the working values through CreateData or
 * SettingData, and then draws each part once. Each pair of arrows changes one working value and
 * calls the method that redraws it. Nothing reaches the guild until ClickCreateBtn or ClickEditBtn
 * copies those values into a request. The window closes when that request succeeds; an error
 * leaves it open with the player's choices intact.
 */
#include "screens/guild/GuildCreatePanel.h"

#include "core/enums/GUILD_JOIN_TYPE.h"
#include "core/links/Refusal.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/TextInput.h"
#include "model/rules/BannedWords.h"
#include "model/social/Guild.h"
#include "model/user/ErrorPopup.h"
#include "model/user/User.h"
#include "screens/guild/GuildEntry.h"
#include "screens/guild/GuildNames.h"
#include "tables/Tables.h"
#include "tables/rows/CGuildIcon.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/GuildEmblem.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/helpers/RanksAndRegions.h"
#include "ui/panels/Panel.h"

DESCRIBE_RECORD(GuildCreatePanel::Choice) {
    FIELD(less, more, lessCover, moreCover);
}

DESCRIBE(GuildCreatePanel) {
    FIELD(GOCloseBtn, GOCreateBtn, GOEditBtn, GOHoldGuildName, disableCreateCover, goTypeDesc, LBGuildTitle);
    FIELD(LBHoldGuildName, LBGuildName, labelGuildCountryCode, CountLabel, LBTrem, LBType, LBCost);
    FIELD(GOGuildNameInput, ContextInput, setflagColor, setflagPattern, setflagMark, currentFlagColor);
    FIELD(currentFlagPattern, currentFlagMark, flag, pattern, mark, level, joining);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(GOCreateBtn, ClickCreateBtn);
    CLICK(GOEditBtn, ClickEditBtn);
}

namespace {

using App::Net::Guild;
using Global::Data::User;
using enum App::Enum::GUILD_JOIN_TYPE;

// The arrows walk through this list in its order, and nowJoinType is an index into it, not the
// enum's own value.
constexpr App::Enum::GUILD_JOIN_TYPE ON_OFFER[] = {PUBLIC, INVITE, PUBLIC_ZONE, INVITE_ZONE};

App::Data::Guild& OwnGuild() {
    return Global::Data::Guild();
}

int Price() {
    return Table::ConstInt("Guild_Settle_Price");
}

// An icon counts when its row exists and names a resource; a row with an empty resource ends the
// choice like a missing one.
bool HasIcon(int id) {
    const auto row = Table::Reader().GuildIcon.Find(id);
    return row && !row.Resources().empty();
}

// A cover shows where there is no further step. The arrows add their step without checking a
// range, so the covers have to be set anew after every change.
void Limit(const GuildCreatePanel::Choice& choice, bool hasLess, bool hasMore) {
    choice.lessCover->SetActive(!hasLess);
    choice.moreCover->SetActive(!hasMore);
}

void Limit(const GuildCreatePanel::Choice& choice, int icon) {
    // Looks at the two neighbours. For icon 3, with 2 present and 4 missing, the way down is open
    // and the way up is covered.
    Limit(choice, HasIcon(icon - 1), HasIcon(icon + 1));
}

}  // namespace

void GuildCreatePanel::OnCreate() {
    ContextInput->onChange.Add(On(this, &Self::OnChange));
    GOGuildNameInput->onChange.Add(On(this, &Self::ShowNameRule));
    // The pointer to member lets one function serve all three parts of the emblem. The emblem is
    // looked up at the moment of the click, because Init puts a new one in place at each opening.
    const auto chooseIcon = [this](int Guild::Emblem::*part) {
        return [this, part](int step) {
            (*emblem).*part += step;
            SetFlag();
        };
    };
    Bind(flag, chooseIcon(&Guild::Emblem::flagcolor));
    Bind(pattern, chooseIcon(&Guild::Emblem::pattern));
    Bind(mark, chooseIcon(&Guild::Emblem::mark));
    Bind(level, [this](int step) {
        nowMinLv += step;
        SetTremSelect();
    });
    Bind(joining, [this](int step) {
        nowJoinType += step;
        SetTypeSelect();
    });
}

void GuildCreatePanel::Bind(const Choice& choice, std::function<void(int)> turn) {
    Util::Clicks(choice.less).Add(this, [turn] { turn(-1); });
    Util::Clicks(choice.more).Add(this, [turn] { turn(1); });
}

void GuildCreatePanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // Remembered at the first opening only. Later the label may still carry the warning colour of
    // a refused name, which must not be taken for the plain one.
    if (!plainTint) plainTint = LBGuildName->tint;
    nowType = data.Get<Opening>(0).type;
    const bool isFounding = nowType == PANEL_TYPE::CREATE;
    GOCreateBtn->SetActive(isFounding);
    GOGuildNameInput->GetNode()->SetActive(isFounding);
    GOEditBtn->SetActive(!isFounding);
    GOHoldGuildName->SetActive(!isFounding);
    LBGuildTitle->SetKey(isFounding ? "UI_GUILD_004" : "UI_GUILD_012");

    // Has to come before the lines below, which correct and draw the values it loads.
    isFounding ? CreateData() : SettingData();
    // Raises a part that lies below its first icon up to that icon, so the arrows start inside the
    // range. Higher values stay as they are.
    emblem->flagcolor = std::max(emblem->flagcolor, Util::FIRST_FLAG);
    emblem->pattern = std::max(emblem->pattern, Util::FIRST_PATTERN);
    emblem->mark = std::max(emblem->mark, Util::FIRST_MARK);
    UpdateAsset(App::Enum::ASSET::DIAMOND);
    labelGuildCountryCode->SetText(Util::GetGlobalZoneName(countryCode));
    OnChange();
    SetFlag();
    SetTremSelect();
    SetTypeSelect();
}

// The guild may stand although its answer was lost.
void GuildCreatePanel::Reload() {
    if (nowType == PANEL_TYPE::CREATE && User().Guild() != 0) EndPanel();
}

void GuildCreatePanel::CreateData() {
    countryCode = User().CountryCode();
    emblem = Make<Guild::Emblem>();
    nowMinLv = Table::ConstInt("Guild_Limit");
    // Index 0 is PUBLIC in ON_OFFER.
    nowJoinType = 0;
    GOGuildNameInput->SetValue("");
    ContextInput->SetValue("");
    ShowNameRule();
    LBCost->SetText(Text::Of(Price()));
}

void GuildCreatePanel::SettingData() {
    // The guild's data must be loaded before the window opens for editing, since it is used here
    // without a check.
    const Guild& guild = *OwnGuild().Data();
    countryCode = guild.countryCode;
    // Works on a copy, so turning the arrows does not change the guild's own emblem while the edit
    // is unsent.
    emblem = guild.emblem ? Make<Guild::Emblem>(*guild.emblem) : Make<Guild::Emblem>();
    nowMinLv = guild.minLv;
    const auto type = std::ranges::find(ON_OFFER, static_cast<App::Enum::GUILD_JOIN_TYPE>(guild.joinType));
    // A guild of type INVITE gets index 1. A type that is not on offer gets -1, which JoinType and
    // SetTypeSelect understand.
    nowJoinType = type == std::end(ON_OFFER) ? -1 : static_cast<int>(type - ON_OFFER);
    LBHoldGuildName->SetText(guild.name);
    ContextInput->SetValue(guild.notice);
}

void GuildCreatePanel::UpdateAsset(App::Enum::ASSET) {
    // The cost matters for founding alone; when editing, the cover stays off however few diamonds
    // there are.
    const bool isPoor = !User().Assets()[App::Enum::ASSET::DIAMOND]->CheckCost(Price());
    disableCreateCover->SetActive(nowType == PANEL_TYPE::CREATE && isPoor);
}

void GuildCreatePanel::SetFlag() {
    // Must come first, because the smaller set of sprites below copies the names it has just
    // chosen.
    Util::ShowGuildEmblem(*emblem, setflagColor, setflagPattern, setflagMark);
    currentFlagColor->SetSpriteName(setflagColor->SpriteName());
    currentFlagPattern->SetSpriteName(setflagPattern->SpriteName());
    currentFlagMark->SetSpriteName(setflagMark->SpriteName());
    Limit(flag, emblem->flagcolor);
    Limit(pattern, emblem->pattern);
    Limit(mark, emblem->mark);
}

void GuildCreatePanel::SetTremSelect() {
    LBTrem->SetText(Text::Format(Util::UIText("UI_GUILD_CREATE_02"), nowMinLv));
    // The level runs from the table's lower limit to the player's own party level. With a limit of
    // 10 and a party at 12, level 10 can go up, 11 both ways, and 12 down.
    Limit(level, nowMinLv > Table::ConstInt("Guild_Limit"), nowMinLv < User().PartyLv());
}

int GuildCreatePanel::JoinType() const {
    // An index of -1 returns the guild's present type, so an edit that never touches these arrows
    // sends it back unchanged. Founding starts at 0 and does not come here with -1.
    return nowJoinType < 0 ? OwnGuild().Data()->joinType : static_cast<int>(ON_OFFER[nowJoinType]);
}

void GuildCreatePanel::SetTypeSelect() {
    const auto type = static_cast<App::Enum::GUILD_JOIN_TYPE>(JoinType());
    LBType->SetText(Util::GuildJoinTypeText(JoinType(), countryCode));
    goTypeDesc->SetActive(type != PUBLIC_ZONE && type != INVITE_ZONE);
    // From -1 the way down is covered and one step up leads to index 0. At index 3, the last of
    // four, the way up is covered.
    Limit(joining, nowJoinType > 0, nowJoinType + 1 < std::ssize(ON_OFFER));
}

void GuildCreatePanel::OnChange() {
    // Counts code points rather than bytes, so a letter that takes several bytes is counted once.
    const size_t letters = Text::ToCodePoints(ContextInput->Value()).size();
    CountLabel->SetText(Text::Format(Util::UIText("UI_GUILD_CREATE_01"), letters));
}

// The rule takes the place of the last name's fault once the player types another.
void GuildCreatePanel::ShowNameRule() {
    LBGuildName->SetKey("UI_GUILD_NAME_RULE");
    LBGuildName->tint = plainTint.value();
}

// True when a guild may not be called that; the player reads why.
bool GuildCreatePanel::CheckGuildName(const std::string& name) {
    const char* why = FaultOfGuildName(name);
    // The list of banned words is consulted only when the name has no other fault, so the player
    // reads one reason at a time.
    if (!why && Util::CheckProhibitText(name)) why = "UI_GUILD_CREATE_04";
    if (!why) return false;
    LBGuildName->SetKey(why);
    LBGuildName->tint = Util::ConvertColor("255,255,0,255");
    return true;
}

void GuildCreatePanel::ClickCreateBtn() {
    // The name is checked before a request is made, and a fault ends here with the refusal signal
    // and the reason in the label.
    if (CheckGuildName(GOGuildNameInput->Value())) return Core::PlayRefusal();
    const auto request = Make<App::Net::GuildOpen::Req>();
    request->name = GOGuildNameInput->Value();
    request->emblem = emblem;
    request->joinType = JoinType();
    request->minLv = nowMinLv;
    // Unlike the name, the notice does not stop the request: the text that the word check returns
    // is what gets sent.
    request->notice = Util::CheckProhibitTextChange(ContextInput->Value());
    // The steps outside the check of self also run when the window was closed in the meantime,
    // because the guild exists by then. The window is closed before EnterGuild opens the way in.
    OwnGuild().OpenReq(request, [self = Lease(this)](const std::exception* error, const auto&) {
        if (error) return App::Data::ShowErrorPopup(error->what());
        Global::UI::Panel().ResetChating(false);
        Global::UI::Panel().CloseChating();
        OwnGuild().SetContributionRefresh(true);
        if (self) self->EndPanel();
        GameOption::PlayEffect(Audio::Clip("Sound/grade_up"), 0.3f);
        EnterGuild();
    });
}

void GuildCreatePanel::ClickEditBtn() {
    // Carries no name, which is shown as fixed text when editing.
    const auto request = Make<App::Net::GuildInfoEdit::Req>();
    request->emblem = emblem;
    request->joinType = JoinType();
    request->minLv = nowMinLv;
    request->notice = Util::CheckProhibitTextChange(ContextInput->Value());
    OwnGuild().EditInfo(request, [self = Lease(this)](const std::exception* error, const auto&) {
        if (error) return App::Data::ShowErrorPopup(error->what());
        Global::UI::Panel().ShowToast(Util::UIText("UI_GUILD_CREATE_03"));
        if (self) self->EndPanel();
    });
}

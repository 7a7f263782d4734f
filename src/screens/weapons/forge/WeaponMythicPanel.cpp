/*
 * Runs the forge screen, where the chosen hero decides all that the main tab shows. SetData makes
 * one ForgeStock for that hero and hands it to the sources and the buttons, and takes the state of
 * the lights from it, so that the three agree. It runs again for a newly chosen hero and after
 * each forging. SetButtons also stores how many weapons the stock allows, and Obtain relies on
 * that number, so the page has to be drawn before a click can count.
 */
#include "screens/weapons/forge/WeaponMythicPanel.h"

#include "core/enums/BATTLE_PET.h"
#include "core/enums/REWARD_TYPE.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/figure/Figure.h"
#include "engine/widgets/Arranger.h"
#include "model/rules/Forge.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/common/RuleBookGroupPanel.h"
#include "screens/party/CharacterThumbnailItem.h"
#include "screens/party/HeroFaces.h"
#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/MythicWeaponUtil.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/widgets/Rows.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE(WeaponMythicPanel) {
    FIELD(bottomButtonGroup, bottomGuideGroup, sourceStockOnDust, sourceStockOnKarma, resultEnabled, resultDisabled);
    FIELD(resultStockOn, notEnoughSourcesObj, mainGroup, ruleBookGroup, ruleBookPanel, contentsAreaWidget, thumbGrid);
    FIELD(tabCraftMain, tabRuleBook, buttonClose, buttonHelp, buttonGetOne, buttonGetAll);
    FIELD(labelDustInfo, labelDustAmount, labelKarmaInfo, labelKarmaAmount);
    FIELD(labelResultInfo, labelResultAmount, labelBottomGuide, iconDust, iconKarma, characterBackground, animSprites);
    FIELD(jarAnimation);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonHelp, OnClickButtonHelp);
    CLICK(buttonGetOne, OnClickButtonGetOne);
    CLICK(buttonGetAll, OnClickButtonGetAll);
}

namespace {

using App::Data::ForgeStock;
using App::Enum::ASSET;
using App::Enum::REWARD_TYPE;
using App::Net::ObtainMythWeapon;
using Global::Data::User;
using enum App::Enum::UI_TAB_TYPE;
using ButtonState = UIButtonSet::ButtonState;

constexpr int RULES = 7;  // the group of the table RuleBook
// Init uses these for the hero it is opened with: 3001 lies above the last and becomes 1001. There
// is no test against the lower end, only the one for mythic weapon data.
constexpr int FIRST_HERO = 1001, LAST_HERO = 3000;

// Channels run from 0 to 1, so values in bytes are divided by 255: 150 becomes about 0.59.
constexpr Color WHITE{1, 1, 1, 1}, GREY{150 / 255.f, 150 / 255.f, 150 / 255.f, 1};
constexpr Color RED_KARMA{240 / 255.f, 115 / 255.f, 0, 1}, BLUE_KARMA{0, 71 / 255.f, 240 / 255.f, 1};

}  // namespace

void WeaponMythicPanel::OnCreate() {
    pages.Bind({tabCraftMain, tabRuleBook}, {{TAB_CRAFT_MAIN, {mainGroup}}, {TAB_CRAFT_RULE, {ruleBookGroup}}},
               On(this, &WeaponMythicPanel::OnTab), &TabContainer::Init2);
    // The rule book is made and given its rules once; OnTab only has to show it.
    ruleBook = Instantiate("UI/Common/RuleBookGroupPanel", ruleBookPanel)->Get<RuleBookGroupPanel>();
    ruleBook->Init(RULES, contentsAreaWidget);
}

void WeaponMythicPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    characterIdx = data.Get<Opening>(0, {}).hero;
    if (characterIdx > LAST_HERO || !MythicWeaponUtil::IsExsistMythicWeaponData(characterIdx))
        characterIdx = FIRST_HERO;
    // The hero has to be settled and the thumbnails made before one of them can be marked.
    SetThumbnails();
    SetSelectedThumbnail();
    pages.Open(TAB_CRAFT_MAIN);
}

void WeaponMythicPanel::OnTab(Tabs::Type tab) {
    if (tab == TAB_CRAFT_RULE)
        ruleBook->ShowRuleBook();
    else
        SetData();
}

void WeaponMythicPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    bottomButtonGroup->GetBelow<Arranger>()->Reposition();
}

void WeaponMythicPanel::SetThumbnails() {
    std::vector<int> heroes;
    // Battle pets stand in the same table but get no thumbnail. The heroes are gathered first, as
    // Rows needs their number.
    for (const auto [idx, row] : Table::Reader().Character)
        if (row.UnitType() != App::Enum::BATTLE_PET::UNIT_TYPE) heroes.push_back(idx);
    thumbnails = Rows<CharacterThumbnailItem>(thumbGrid, Template::Find("UI/Common/CollectionCharItem"), heroes.size());
    for (size_t i = 0; i < heroes.size(); ++i) thumbnails[i]->Init(heroes[i], On(this, &WeaponMythicPanel::Refresh));
}

void WeaponMythicPanel::SetSelectedThumbnail() {
    for (const auto& thumbnail : thumbnails) thumbnail->SetSelected(thumbnail->Idx() == characterIdx);
}

void WeaponMythicPanel::Refresh(int hero) {
    // The hero is taken as it comes, without the fallback of Init. One without mythic weapons can
    // thus be chosen, and SetButtons then shows the guide in place of the buttons.
    characterIdx = hero;
    SetSelectedThumbnail();
    SetData();
}

void WeaponMythicPanel::SetData() {
    const ForgeStock stock(characterIdx);
    HeroFaces::ShowWhole(*characterBackground, characterIdx);
    labelResultInfo->SetText(
        Text::Format(Util::UIText("UI_MYTH_RAND"), Table::Reader().Character[characterIdx].Name()));
    SetSources(stock);
    SetButtons(stock);

    // One value serves all three lights, so dust without enough karma lights none of them.
    const bool isInStock = stock.HasDust() && stock.HasKarma();
    // An earlier routine may still wait for the end of its frame. Unless stopped, it could light
    // the effects by the stock of the hero shown before.
    stockEffects.Stop();
    stockEffects = Start(SetStockEffects(isInStock));
}

void WeaponMythicPanel::SetSources(const ForgeStock& stock) {
    // The kind of karma that the stock names decides the icon, the text and the colour of the
    // lights together.
    const bool isBlue = stock.karmaKind == ASSET::BLUE_KARMA;
    iconDust->SetSpriteName(MythicWeaponUtil::DustIcon(characterIdx));
    iconDust->tint = labelDustAmount->tint = stock.HasDust() ? WHITE : GREY;
    labelDustInfo->SetText(
        Text::Format(Util::UIText("UI_ASSET_MYTHDUST"), Table::Reader().Character[characterIdx].Name()));
    labelDustAmount->SetText(Text::Format("{0:n0} / {1:n0}", stock.dust, stock.dustForOne));

    iconKarma->SetSpriteName(isBlue ? "icon_craft_0202" : "icon_craft_0201");
    iconKarma->tint = labelKarmaAmount->tint = stock.HasKarma() ? WHITE : GREY;
    labelKarmaInfo->SetKey(isBlue ? "AssetName_29" : "AssetName_28");
    labelKarmaAmount->SetText(Text::Format("{0} / {1}", stock.karma.ToDisplay(false), stock.karmaForOne));
    for (const Ref<Sprite>& light : animSprites) light->tint = isBlue ? BLUE_KARMA : RED_KARMA;
}

void WeaponMythicPanel::SetButtons(const ForgeStock& stock) {
    // Kept beyond this call, as the button for all sends this number and Obtain refuses to send at
    // 0.
    maxWeaponCount = stock.Forges();
    const bool canForge = maxWeaponCount > 0;
    const ButtonState state = canForge ? ButtonState::Enabled : ButtonState::Disabled;
    buttonGetOne->SetData(state, Util::UIText("UI_MYTH_BTN_CRAFT"));
    buttonGetAll->SetData(state, Text::Format(Util::UIText("UI_MYTH_BTN_CRAFTALL"), maxWeaponCount));
    // With a stock for one weapon both buttons would do the same, so this one appears from 2 on: a
    // stock for 3 shows both, and this one asks for 3.
    buttonGetAll->GetNode()->SetActive(maxWeaponCount > 1);
    jarAnimation->SetAnimation(canForge ? "idle2" : "idle", true);
    labelResultAmount->SetText(canForge ? "x1" : "");
    notEnoughSourcesObj->SetActive(!canForge);

    const int levelNeeded = Table::ConstInt("MythArms_ReqTeamLv");
    const bool isTooYoung = User().PartyLv() < levelNeeded;
    // Two things close the forge whatever the stock: a party level that is too low, and a hero
    // without mythic weapons. If both hold, the guide names the level, since that is asked first
    // below.
    const bool isOpen = !isTooYoung && MythicWeaponUtil::IsExsistMythicWeaponData(characterIdx);
    for (const Ref<Node>& node : {bottomButtonGroup, resultEnabled}) node->SetActive(isOpen);
    for (const Ref<Node>& node : {bottomGuideGroup, resultDisabled}) node->SetActive(!isOpen);
    const std::string name = Table::Reader().Character[characterIdx].Name();
    labelBottomGuide->SetText(isTooYoung ? Text::Format(Util::UIText("UI_MYTH_LOWLEVEL"), levelNeeded)
                                         : Text::Format(Util::UIText("UI_MYTH_NOWEAPON"), name));
    // Comes after the nodes above have been switched on or off, so that the arrangement fits those
    // that are left.
    bottomButtonGroup->GetBelow<Arranger>()->Reposition();
}

// The effects are hidden for a moment, so that they start anew with each change.
Routine WeaponMythicPanel::SetStockEffects(bool isInStock) {
    // The nodes are held in a local list and the flag comes by value, so both outlast the wait
    // below.
    const std::vector<Ref<Node>> lights = {sourceStockOnDust, sourceStockOnKarma, resultStockOn};
    for (const Ref<Node>& light : lights) light->SetActive(false);
    co_await Wait::EndOfFrame();
    for (const Ref<Node>& light : lights) light->SetActive(isInStock);
}

void WeaponMythicPanel::Obtain(int count) {
    // The click handlers do not look at the state of their buttons, so a click without enough
    // stock ends here.
    if (maxWeaponCount <= 0) return;
    const auto request = Make<ObtainMythWeapon::Req>();
    request->characterIdx = characterIdx;
    request->obtainCount = count;
    // The stock and the hero screen are updated even if this panel has gone by the time of the
    // answer. The rewards are shown only while it is still there.
    const auto take = [self = Lease(this)](const ObtainMythWeapon::Ack& ack) {
        App::Data::Take(ack);
        if (auto* hero = Global::UI::Panel().As<App::UI::IGameInfoPanel>(UI_PANEL::GAME_INFO_PANEL))
            hero->UpdateDustInfo();
        if (!self) return;
        self->SetData();
        ShowObtained(ack);
    };
    Ask<ObtainMythWeapon>(request, take, {.covered = true});
}

// The karma pieces lie among the weapons, only to be seen.
void WeaponMythicPanel::ShowObtained(const ObtainMythWeapon::Ack& ack) {
    if (ack.rewardList.empty()) return;
    // A copy, as the answer is const and must not gain the karma entry that is added for show.
    App::Net::RewardList shown = ack.rewardList;
    if (ack.remainKarmaPiece) {
        const int pieces = BigInteger(ack.remainKarmaPiece->cost).IntValue();
        shown.push_back(Make<App::Net::RewardItem>(static_cast<int>(REWARD_TYPE::KARMA_PIECE), pieces, 0));
    }
    Global::UI::Panel().ShowPanel(App::UI::BoxOpening{.rewards = shown});
}

/*
 * Fills the party step of the map choice from one map row and sends the chosen party into that
 * map. Init keeps the row and the way back, then SetData draws the texts, the party editor, the
 * buttons and the dragon switch. The editor and the entry both reach the party through deckList,
 * so what was edited is what gets sent. Whether the dragon is used is kept by the
 * MapSelectionPanel above, so this node has to sit below one.
 */
#include "screens/map/MapSelectionPartyEditGroup.h"

#include "core/links/Refusal.h"
#include "core/pools/GlobalPool.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Grid.h"
#include "model/user/User.h"
#include "screens/map/InstantClear.h"
#include "screens/map/MapCleanUpPanel.h"
#include "screens/map/MapEntry.h"
#include "screens/map/MapSelectionPanel.h"
#include "screens/party/PartyEditor.h"
#include "screens/sleep/GoodnightShopPanel.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/StartStage.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE(MapSelectionPartyEditGroup) {
    FIELD(buttonGrid, infoGroup, buttonBack, buttonGo, buttonOstrel, buttonCleanup, buttonGoFreeGroup,
          buttonGoCostGroup, labelMapName, labelMapDesc, labelCost, labelMonsterInfo, labelDropInfo, objCleanUpAble,
          objCleanUpDisAble, objWhy, labelWhy, buttonUseDragon, buttonSetUseDragon, iconCheckUseDragon);
    CLICK(buttonBack, Back);
    CLICK(buttonGo, OnClickButtonGo);
    CLICK(buttonOstrel, OnClickButtonCallOstrel);
    CLICK(buttonCleanup, OnClickCleanUp);
    CLICK(buttonUseDragon, ToggleUseDragon);
}

namespace {

using enum App::Enum::UI_PANEL;
using enum UIButtonSet::ButtonState;

}  // namespace

Ref<MapSelectionPanel> MapSelectionPartyEditGroup::Screen() const {
    return GetNode()->GetAbove<MapSelectionPanel>();
}

void MapSelectionPartyEditGroup::Init(int index, const TBL::Data::CMapData& row, Action onBack) {
    mapIdx = index;
    // An empty row is replaced by the story map's own row here, so the other methods can read
    // mapData without checking it.
    mapData = row ? row : Table::Reader().MapData[App::Enum::STORY_MAP];
    // A party put together for an earlier map must not turn up on this one.
    firstParty.clear();
    onClickBackButton = std::move(onBack);
    SetData();
}

void MapSelectionPartyEditGroup::SetData() {
    labelMapName->SetText(MapEntry::FramedName(mapData));
    labelMapDesc->SetText(mapData.Desc());
    labelMonsterInfo->SetText(mapData.MobInfoDesc());
    labelDropInfo->SetText(mapData.RewardDesc());
    // The editor gets a function instead of a list, because deckList may give firstParty at first
    // and the user's stored list later.
    GetNode()->Get<PartyEditor>()->Show(
        {.party = [self = Lease(this)]() -> std::vector<int>& { return self->deckList(); },
         .size = Table::ConstInt("Char_Slot_Travel"),
         .mapId = mapData.MapID()});

    buttonGoFreeGroup->SetActive(mapData.EnterCost() == 0);
    buttonGoCostGroup->SetActive(mapData.EnterCost() > 0);
    labelCost->SetText(Text::Of(mapData.EnterCost()));
    // The first card needs no Sleepable mark, the others do. The level limit holds for both.
    buttonOstrel->SetActive((mapIdx < 1 || mapData.Sleepable() == 1) &&
                            Global::Data::User().PartyLv() >= Table::ConstInt("SleepMode_Level_Limit"));
    SetCleanUp();
    buttonGrid->Reposition();
    SetUseDragonInfo();
}

void MapSelectionPartyEditGroup::Back() {
    if (!onClickBackButton) return;
    // The callback is emptied before it runs, so a second call stops at the check above until Init
    // sets a new one.
    std::exchange(onClickBackButton, nullptr)();
    GetNode()->Get<PartyEditor>()->Clear();
}

Routine MapSelectionPartyEditGroup::DelayReposition(float timer) {
    co_await Wait::Seconds(timer);
    buttonGrid->Reposition();
}

std::vector<int>& MapSelectionPartyEditGroup::deckList() {
    // This is a reference, not a copy: a change made through it changes the stored list itself, or
    // firstParty while GetSlots gives null.
    std::vector<int>* stored = Global::Data::User().GetSlots(mapData.MapID());
    return stored ? *stored : firstParty;
}

void MapSelectionPartyEditGroup::SetUseDragonInfo() {
    App::Data::User& user = Global::Data::User();
    const bool hasDragon = user.CharacterInven().Contains(Global::Pool::GetBramwickIndex());
    buttonSetUseDragon->GetNode()->SetActive(hasDragon);
    infoGroup->Get<MoveTween>()->Sample(hasDragon ? 0 : 1);
    if (!hasDragon) return;

    const int food = GameStatUtil::CalculateStartStageFoodCost();
    // The order decides what the player reads: a reason against starting comes before a lack of
    // food, and the food's price is shown only when no such reason exists.
    if (const char* why = GameStatUtil::WhyNoStartStage(mapData.MapID()))
        buttonSetUseDragon->SetData(Disabled, Util::UIText(why));
    else if (!user.Assets()[App::Enum::ASSET::DRAGON_FOOD_1]->CheckCost(food))
        buttonSetUseDragon->SetData(Special, Text::Of(food), Util::UIText("UI_LOW_DRAGONFOOD"));
    else
        buttonSetUseDragon->SetData(Enabled, Text::Of(food));
    // The saved wish counts only while the button is Enabled. With too little food the dragon is
    // off, but the wish stays saved, since only ToggleUseDragon writes it.
    UseDragon(buttonSetUseDragon->GetState() == Enabled && UILocalSaveUtil::GetUserUseRecordAssetStartStage());
}

void MapSelectionPartyEditGroup::ToggleUseDragon() {
    if (buttonSetUseDragon->GetState() != Enabled) return;
    const bool use = Screen()->DragonFood() < 1;
    UseDragon(use);
    UILocalSaveUtil::SetUserUseRecordAssetStartStage(use);
}

void MapSelectionPartyEditGroup::UseDragon(bool use) {
    Screen()->SetUseDragonFood(use);
    iconCheckUseDragon->SetActive(use);
}

void MapSelectionPartyEditGroup::SetCleanUp() {
    buttonCleanup->SetActive(mapData.MapID() == InstantClear::MAP);
    if (mapData.MapID() != InstantClear::MAP) return;

    const std::string why = WhyNoCleanUp();
    objCleanUpAble->SetActive(why.empty());
    objCleanUpDisAble->SetActive(!why.empty());
    objWhy->SetActive(!why.empty());
    labelWhy->SetText(why);
}

// Empty when nothing stands in the way.
std::string MapSelectionPartyEditGroup::WhyNoCleanUp() const {
    const int returns = Table::ConstInt("InstantClear_ReqRebornCnt");
    // Only the first obstacle is named: a player with no ticket and too few returns reads about
    // the ticket.
    if (Global::Data::User().MapTicket()->Count() < 1) return Util::UIText("UI_ETC_304");
    if (MapEntry::ReturnsOn(InstantClear::MAP) < returns)
        return Text::Format(Util::UIText("UI_InstantClear_ReqRebornCnt"), returns);
    if (InstantClear::Reach() < Table::ConstInt("InstantClear_ReqOfflineMax"))
        return Text::Format(Util::UIText("UI_InstantClear_ReqOfflineMax"), InstantClear::BestStageNeeded());
    return {};
}

void MapSelectionPartyEditGroup::OnClickCleanUp() {
    // The marker that SetCleanUp last switched decides here; the conditions are not worked out
    // again on the tap.
    if (objCleanUpAble->IsActive()) Global::UI::Panel().ShowPanel(MapCleanUpPanel::Opening{deckList()});
}

void MapSelectionPartyEditGroup::OnClickButtonCallOstrel() {
    const int needed = Table::ConstInt("SleepMode_MaxStage_Limit");
    // The button can be tapped before the limit is reached and then explains itself: with a limit
    // of 100, a best stage of 99 brings the error and 100 opens the panel.
    if (MapEntry::BestStageOn(mapData.MapID()) < needed)
        Global::UI::Panel().ShowError(Text::Format(Util::UIText("UI_SLEEPMODE_MAX_STAGE_LACK"), needed));
    else
        Global::UI::Panel().ShowPanel(GoodnightShopPanel::Opening{mapData.MapID()});
}

void MapSelectionPartyEditGroup::OnClickButtonGo() {
    // An empty party is reported before a missing payment, so its text wins when both apply.
    const bool isNobodyThere = deckList().empty();
    if (isNobodyThere || !MapEntry::CanPay(mapData)) {
        const char* why = isNobodyThere ? "UI_POPUP_MEMBER_LACK_TEXT" : "UI_ETC_304";
        return Core::Refuse(Util::UIText(why));
    }
    MapEntry::Send(mapData.MapID(), deckList(), Screen()->DragonFood() > 0);
}

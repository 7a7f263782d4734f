/*
 * Fills the row of buff icons on the main screen and keeps it in step with game speed, power, run
 * speed and the lucky coin. The icon at index i of buffSets sits in buffContainers[i], so the row
 * has no gaps. The setters read the live state, cache it in nowGameSpd, shownPower or isRunBuff,
 * and add, redraw or drop an icon. A loop compares these caches with the live values once a
 * second. SetGameBuffData has to run before SetLuckyCoinBuffData, as it fills curBuffList.
 */
#include "battle/managers/Battle.h"
#include "core/log/AppLogger.h"
#include "core/scene/Resource.h"
#include "engine/base/Numbers.h"
#include "model/user/User.h"
#include "screens/main/MainPanel.h"
#include "screens/main/groups/MainPanelPVPAssetInfoGroup.h"
#include "screens/main/groups/MainPanelStageInfoGroup.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/panels/Panel.h"
#include "ui/views/BuffShopMap.h"
#include "ui/views/Data.h"
#include "ui/views/GameSpeed.h"

namespace {

using enum UIBuffSet::BuffType;

constexpr int LUCKY_COIN_ICONS = 3;

std::vector<int> LuckyCoinBuffs() {
    const auto coin = Global::Data::User().GetLuckyCoin();
    return coin ? coin->passiveIdList : std::vector<int>();
}

void GiveBack(const Ref<UIBuffSet>& icon) {
    if (!icon) return;
    icon->ResetInfo();
    Global::Manager::Resource().ReleaseOrDestroy(icon->GetNode());
}

}  // namespace

void MainPanel::SetGameBuffData(bool isLuckyCoinBuffAdded, bool isInit) {
    // Taken only once, so that coin buffs gained later can be told from those known when the icons
    // were first drawn.
    if (!curBuffList) curBuffList = LuckyCoinBuffs();
    if (isInit)
        for (const auto& icon : std::exchange(buffSets, {})) GiveBack(icon);
    SetGameSpdData();
    SetPowerBuffData();
    SetRunBuffData();
    SetLuckyCoinBuffData(isLuckyCoinBuffAdded);
}

Ref<UIBuffSet> MainPanel::FindBuff(UIBuffSet::BuffType kind, std::optional<int> order) const {
    for (const auto& icon : buffSets)
        if (icon && icon->Kind() == kind && (!order || icon->BuffOrder() == order)) return icon;
    return nullptr;
}

Ref<UIBuffSet> MainPanel::CreateUIBuffSet() {
    const Ref<Node> place = buffContainers.at(buffSets.size());
    const Ref<Node> icon = Util::SetChild(place, Global::Manager::Resource().LoadUiResource(buffSetPref.Path(), true));
    return buffSets.emplace_back(icon->Get<UIBuffSet>());
}

// The icon passed in must not be a reference into buffSets, since the erasure shifts the elements;
// ShowBuff hands over its own copy. When the second of three icons goes, the third moves from
// place 2 to place 1.
void MainPanel::RemoveAndRepositionBuffItems(const Ref<UIBuffSet>& icon) {
    std::erase_if(buffSets, [&](const Ref<UIBuffSet>& shown) { return !shown || shown == icon; });
    GiveBack(icon);
    for (size_t i = 0; i < buffSets.size(); ++i) buffSets[i]->GetNode()->SetParent(buffContainers[i]);
}

void MainPanel::ShowBuff(UIBuffSet::BuffType kind, bool shown, int speed) {
    const Ref<UIBuffSet> icon = FindBuff(kind);
    if (shown)
        (icon ? icon : CreateUIBuffSet())->SetData(kind, speed);
    else if (icon)
        RemoveAndRepositionBuffItems(icon);
}

void MainPanel::SetGameSpdData() {
    nowGameSpd = Global::UI::Data().GameSpeed().GetSpeed();
    ShowBuff(GameSpeed, true, nowGameSpd);
}

void MainPanel::SetPowerBuffData() {
    shownPower = UIBuffSet::PowerValue();
    ShowBuff(Power, shownPower > 0);
}

void MainPanel::SetRunBuffData() {
    isRunBuff = Global::UI::Data().BuffShop().RunSeconds() > 0;
    ShowBuff(RunSpeed, isRunBuff);
}

void MainPanel::SetLuckyCoinBuffData(bool isAdded) {
    const std::vector<int> source = isAdded ? LuckyCoinBuffs() : *curBuffList;
    for (int i = 0; i < LUCKY_COIN_ICONS && i < std::ssize(source); ++i) {
        const Ref<UIBuffSet> icon = FindBuff(LuckyCoin, i);
        // With two known buffs and three in source, places 0 and 1 are redrawn, while 2 has no
        // icon and 2 >= 2, so it is appended and drawn as new. After an init the icons are missing
        // too, but a known index keeps isNew false.
        const bool isNew = !icon && i >= std::ssize(*curBuffList);
        if (isNew) curBuffList->push_back(source[i]);
        (icon ? icon : CreateUIBuffSet())->SetLuckyCoinData(i, source[i], isNew);
    }
}

void MainPanel::GameSpeendBtnClick() {
    if (nowGameSpd < 2) return Global::UI::Panel().ShowPanel(UI_PANEL::GAMESPEED_SHOP_PANEL);
    const auto& mode = Global::Manager::Battle().Now();
    mode->SetIgnoreTimeBuff(!mode->IgnoreTimeBuff());
    SetGameSpdData();
}

Routine MainPanel::CRMainPanelSecWorking(Ref<MainPanel> screen) {
    while (screen) {
        if (screen->nowGameSpd > 1) screen->ProcessGameSpdTimer();
        if (screen->isRunBuff) screen->ProcessRunBuffTimer();
        if (screen->shownPower != UIBuffSet::PowerValue()) screen->SetPowerBuffData();
        Guard("the PvP timer", [&] { screen->pvpAssetInfoGroup->SetPvPTimer(); });
        Guard("the next goal", [&] { screen->stageInfoGroup->ShowGoal(); });
        co_await Wait::Seconds(1);
    }
}

void MainPanel::ProcessGameSpdTimer() try {
    auto& speed = Global::UI::Data().GameSpeed();
    const int64_t left = ToInt64(speed.GetTime(0));
    const bool ignored = Global::Manager::Battle().Now()->IgnoreTimeBuff();
    // The exchange stands first so that the flag is stored on each call; behind the || it would be
    // skipped whenever the speed differs.
    if (std::exchange(prevIgnoreSpd, ignored) != ignored || speed.speed != nowGameSpd) SetGameSpdData();
    if (const auto icon = FindBuff(GameSpeed)) icon->UpdateInfo(left);
} catch (const std::exception& error) {
    AppLogger::Error("ProceesGameSpdTimer : {0}", error.what());
}

void MainPanel::ProcessRunBuffTimer() try {
    const int64_t left = Global::UI::Data().BuffShop().RunSeconds();
    // Once the time is up, this clears isRunBuff and drops the icon, and the loop no longer calls
    // this method.
    if (left < 1) return SetRunBuffData();
    if (const auto icon = FindBuff(RunSpeed)) icon->UpdateInfo(left);
} catch (const std::exception& error) {
    AppLogger::Error("ProcessRunBuffTimer : {0}", error.what());
}

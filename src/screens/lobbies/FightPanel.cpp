/*
 * Runs the parts common to fight screens. Init starts a repeating Refresh that redraws the rage
 * and the clock from the running mode, with the time taken from RemainTime, which a subclass
 * overrides. Giving up, by button or back key, opens a question whose confirmation goes to
 * OnConfirmGiveUpBattle, also left to the subclass. ShowFighters builds the party's items, to
 * which deaths and entries are then passed on. Refresh uses the running mode unchecked, so a
 * subclass that can outlive its fight has to test first.
 */
#include "screens/lobbies/FightPanel.h"

#include "battle/managers/Battle.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "screens/main/cards/PCItemBattle.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/RageFlames.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/GameSpeed.h"
#include "ui/widgets/Rows.h"

DESCRIBE(FightPanel) {
    FIELD(buttonGiveUp, labelTimer);
    OPTIONAL_FIELD(rageFronts, rageIcons, gridCharItems, buffSetContanier);
    CLICK(buttonGiveUp, OnClickGiveUpButton);
    // CallRepeating finds Refresh by this name, so the string in Init must match.
    METHOD(Refresh);
}

namespace {

constexpr float BETWEEN_REFRESHES = 0.1f;

const Ref<App::Game::GameMode>& Mode() {
    return Global::Manager::Battle().Now();
}

}  // namespace

void FightPanel::Init(UI_PANEL id, const Args& arguments) {
    BasePanel::Init(id, arguments);
    CallRepeating("Refresh", BETWEEN_REFRESHES, BETWEEN_REFRESHES);
    if (buffSetContanier) SetGameSpeedBuffSet();
}

void FightPanel::Refresh() {
    SetRageInfo(Mode()->RageCount(), Mode()->RageGuage());
    // A time below zero shows as zero.
    labelTimer->SetText(Util::ConvertSecToTimeString(std::max(ToInt(RemainTime()), 0), Util::MINUTES_SECONDS));
}

void FightPanel::SetRageInfo(int count, float RageGuage) {
    Util::ShowFlames(rageFronts, count, RageGuage, rageIcons);
}

// Walks the player's sorted characters and not the party, which gives the order and drops those he
// lacks: party 3, 7, 9 with sorted 9, 5, 3 gives 9, 3.
std::vector<FightPanel::Fighter> FightPanel::InOrder(const std::vector<int>& party) {
    std::vector<Fighter> fighters;
    for (const int idx : Global::UI::Data().SortedCharInven())
        if (std::ranges::count(party, idx)) fighters.push_back({idx});
    return fighters;
}

void FightPanel::ShowFighters(const std::vector<Fighter>& fighters) {
    charItems = Rows<PCItemBattle>(gridCharItems, Template::Find("UI/Character/PCItem"), fighters.size());
    for (size_t i = 0; i < fighters.size(); ++i) {
        const Fighter& fighter = fighters[i];
        charItems[i]->Init(Global::UI::Data().Unit()[fighter.idx], Mode()->Mode(), fighter.isMain, fighter.order);
    }
}

void FightPanel::SetDeadPC(int charIdx) {
    for (const auto& item : charItems) item->DeadPc(charIdx);
}

void FightPanel::SetBattleEnterPc(int charIdx) {
    for (const auto& item : charItems) item->BattleEnterPC(charIdx);
}

void FightPanel::SetGameSpeedBuffSet() {
    // Made at the first call; later ones update the same icon.
    if (!gameSpeed) gameSpeed = Template::Find("UI/Common/BuffSet").Instantiate(buffSetContanier)->Get<UIBuffSet>();
    gameSpeed->SetData(UIBuffSet::BuffType::GameSpeed, Global::UI::Data().GameSpeed().GetSpeed());
}

void FightPanel::GameSpeendBtnClick() {
    // Without a speed above 1 there is no bonus to switch on or off.
    if (Global::UI::Data().GameSpeed().GetSpeed() <= 1) return;
    Mode()->SetIgnoreTimeBuff(!Mode()->IgnoreTimeBuff());
    SetGameSpeedBuffSet();
}

bool FightPanel::ActionAndroidBackButton() {
    OnClickGiveUpButton();
    return true;
}

void FightPanel::OnClickGiveUpButton() {
    // Outside a battle the press opens nothing, though ActionAndroidBackButton still returns true.
    if (Mode()->State() != App::Enum::STAGE_STATE::BATTLE) return;
    Global::UI::Panel().ShowQuestion(Util::UIText("UI_POPUP_BATTLE_EXIT_TEXT"), On(this, &Self::OnConfirmGiveUpBattle));
}

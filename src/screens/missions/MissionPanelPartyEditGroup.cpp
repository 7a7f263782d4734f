/*
 * Lets the player put together a party for one mission and shows at once what it would achieve.
 * Init loads the mission, empties the party and draws the page. Heroes then come and go through
 * their cards, the team's row or the automatic choice, and each way changes deckList and goes
 * through ShowParty, which works out sum anew. Cards and team row hold no party of their own but
 * ask through AskSelection. The start button hands deckList and the power from sum to the
 * MissionPanel above.
 */
#include "screens/missions/MissionPanelPartyEditGroup.h"

#include "core/enums/MissionState.h"
#include "core/links/Refusal.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TableLayout.h"
#include "model/rules/MissionUtil.h"
#include "model/user/User.h"
#include "screens/missions/MissionPanel.h"
#include "screens/missions/MissionPanelPartyEditGroupStatInfo.h"
#include "screens/missions/MissionPanelStatAnimation.h"
#include "screens/party/CharacterPartyListItem.h"
#include "screens/party/HeroFaces.h"
#include "screens/party/PartyList.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/widgets/CommonItem.h"
#include "ui/widgets/Rows.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(MissionPanelPartyEditGroup) {
    FIELD(teamList, scrollGroup, infoGroup, rewardItemGrid, buttonDetail, buttonAutoEdit, buttonStart, scrollView,
          characterPartyItemGrid, infoTable, labelGrade, labelName, labelDesc, labelTargetStat, labelTargetValue,
          labelBonusCharStat, labelNumRewardChance, labelTitlePerformance, labelTitleTargetValue, iconBonusChar,
          glowBonusChar, statPerformanceSet, statInfo);
    CLICK(buttonDetail, OnClickButtonDetail);
    CLICK(buttonAutoEdit, OnClickButtonAutoEdit);
    CLICK(buttonStart, OnClickButtonStart);
}

namespace {

using App::Enum::REWARD_TYPE;
using App::Enum::STAT_TARGET;
using App::Enum::STATS;
using Global::Data::User;

// What weapons, costumes and learnt skills add to a hero's stat.
float BonusOf(int hero, STAT_TARGET target, STATS type) {
    const auto learnt = User().GetGameStats()->chars.GetOr(hero);
    return App::UI::Data::GetCollectionStat(hero, target, type) +
           (learnt ? learnt->passive.GetOr(target).Get(type) : 0);
}

std::string NameOf(int stat) {
    return Util::UIText(Global::UI::Data().StatsName().At(STAT_TARGET::UNIT).At(static_cast<STATS>(stat)));
}

// The stat ATTDELAY is called attack speed, but whoever strikes seldom gets more done.
std::string NameOfWanted(int stat) {
    return static_cast<STATS>(stat) == STATS::ATTDELAY ? Util::UIText("UI_GuildMission_SlowHands") : NameOf(stat);
}

void SayNobodyGoes() {
    Core::Refuse(Util::UIText("UI_GuildMission_NoWaitingMember"));
}

}  // namespace

void MissionPanelPartyEditGroup::Init(int64_t missionIndex) {
    info = User().GetMission(missionIndex);
    // The power, the empty party and the heroes who are out must be ready before the calls below,
    // which draw from them.
    power.emplace(*info, BonusOf);
    sum = {};
    deckList.clear();
    // Taken once for each Init; the cards are marked from this list until the next one.
    usedCharList = MissionUtil::HeroesOut();
    teamList->Init(deckList, false, AskSelection(), On(this, &Self::RemoveTeamListFromTeams),
                   info->maximumCharacterParticipation, false);
    statInfo->Hide();
    SetCharList();
    SetMissionInfo();
}

bool MissionPanelPartyEditGroup::IsOnOffer() const {
    // Compares the records themselves, not their numbers: if the account now holds another record
    // under the same index, or none, the party was chosen for something outdated.
    return info && User().GetMission(info->index) == info;
}

bool MissionPanelPartyEditGroup::CloseDetail() {
    const bool wasOpen = statInfo->GetNode()->IsActive();
    statInfo->Hide();
    return wasOpen;
}

bool MissionPanelPartyEditGroup::IsSelectItem(int id) const {
    return std::ranges::count(deckList, id) > 0;
}

std::function<bool(int)> MissionPanelPartyEditGroup::AskSelection() {
    // Cards and team row keep this function, so it holds a lease on the group and answers false
    // once that is gone. It looks into deckList at each call and so follows later changes.
    return [group = Lease(this)](int id) { return group && group->IsSelectItem(id); };
}

void MissionPanelPartyEditGroup::AddTeamList(int id) {
    // With room for 3 and 3 already chosen, the fourth is refused and the party stays as it is.
    if (std::ssize(deckList) >= info->maximumCharacterParticipation)
        return Core::Refuse(Util::UIText("UI_Character_023"));
    deckList.push_back(id);
    ShowParty();
}

void MissionPanelPartyEditGroup::RemoveTeamList(int id) {
    std::erase(deckList, id);
    ShowParty();
}

// Here the touch was on the team's row and not on the hero's card, so the cards have to be redrawn
// too, or that card would go on showing the hero as chosen.
void MissionPanelPartyEditGroup::RemoveTeamListFromTeams(int id) {
    RemoveTeamList(id);
    ShowCards();
}

void MissionPanelPartyEditGroup::ShowParty() {
    teamList->Refresh(deckList, false, false);
    UpdateMissionStats();
}

void MissionPanelPartyEditGroup::ShowCards() {
    for (const auto& card : cards.All()) {
        card->SetData();
        card->SetUsed(std::ranges::count(usedCharList, card->CharacterIndex()) > 0);
    }
}

void MissionPanelPartyEditGroup::SetCharList() {
    // Run for each card dealt. The handlers are set before InitMission so that they are in place
    // when the card is filled; the number it gets is what this hero is worth alone.
    const auto setUp = [this](CharacterPartyListItem& card, int hero, const DrawPanel& layer) {
        card.isSelectItem = AskSelection();
        card.AddPartyList = On(this, &Self::AddTeamList);
        card.RemovePartyList = On(this, &Self::RemoveTeamList);
        card.InitMission(hero, layer, power->Of(hero), std::ranges::count(usedCharList, hero) > 0);
    };
    cards.Deal(*this, {characterPartyItemGrid, scrollView, scrollGroup}, setUp);
}

void MissionPanelPartyEditGroup::SetMissionInfo() {
    const int type = power->row.Type();
    labelGrade->SetText(MissionUtil::GetMissionGradeString(power->row.Grade()));
    // A type without an entry in the tables leaves these labels as they are.
    if (const auto about = MissionUtil::GetMissionInfo(type)) {
        labelName->SetText(about.Name());
        labelDesc->SetText(about.Desc());
    }
    if (const auto texts = MissionUtil::GetMissionText(type)) {
        labelTitlePerformance->SetText(texts.Performance());
        labelTitleTargetValue->SetText(texts.TargetValue());
    }
    labelTargetStat->SetText(NameOfWanted(type));
    labelTargetValue->SetText(Text::Of(MissionUtil::TargetOf(*info), "N0"));
    SetBonusHero();
    // Makes the two reward items that UpdateMissionStats refreshes below, so it has to come first.
    SetRewardInfo();
    // The rows are laid out after their texts are set, since these decide how much room they take.
    infoTable->Reposition();
    infoGroup->Get<Tween>()->Restart();
    // Sets the counter to 0 at once, so that the number of the mission shown before doesn't
    // linger.
    statPerformanceSet->Init(0);
    UpdateMissionStats();
}

void MissionPanelPartyEditGroup::SetBonusHero() {
    // A number of 0 or less means that no hero is asked for, and the whole frame around the face
    // is hidden.
    const bool isWished = info->characterIndex > 0;
    iconBonusChar->GetNode()->Parent()->SetActive(isWished);
    if (!isWished) return;
    HeroFaces::ShowSmall(*iconBonusChar, HeroFaces::IconOf(info->characterIndex));
    using enum App::Data::MissionPower::CalcType;
    const auto bonus = power->bonus;
    // The comparison relies on the order of CalcType, in which ONLY_SHOWN comes before MULTIPLIED.
    if (!bonus || bonus.CalcType() < ONLY_SHOWN || bonus.CalcType() > MULTIPLIED) return;
    const std::string value = Global::UI::Data().GetStatsString(
        STAT_TARGET::UNIT, static_cast<STATS>(bonus.BonusStat()), App::UI::STATS_UNIT_TYPE::WEAPON, bonus.Value(),
        bonus.CalcType() == MULTIPLIED);
    // The stat's name stands on the first line and its value on the second, with an arrow unless
    // the bonus is ONLY_SHOWN.
    labelBonusCharStat->SetText(NameOf(bonus.BonusStat()) + "\n" + value +
                                (bonus.CalcType() == ONLY_SHOWN ? "" : " ↑"));
}

void MissionPanelPartyEditGroup::SetRewardInfo() {
    // The order matters: UpdateMissionStats takes item 0 for the contribution and item 1 for the
    // coins. Both start at 0.
    rewardItems = Rows<CommonItem>(rewardItemGrid, Template::Find("UI/Common/CommonItem2"), 2);
    rewardItems[0]->InitGuildMissionPoint(0, 0, false);
    rewardItems[1]->Init(REWARD_TYPE::MISSION_COIN, 0, 0, 1, false);
}

void MissionPanelPartyEditGroup::UpdateMissionStats() {
    // Kept in the field because the detail window and the start button use the same result.
    sum = power->Of(deckList);
    const int count = static_cast<int>(deckList.size());
    statPerformanceSet->StartAnimation(sum.perMinute);
    // Rewards grow with the number of heroes, not their power: a contribution of 10 gives 30 for
    // three heroes and 0 for an empty party.
    rewardItems[0]->Refresh(power->row.Contribution() * count);
    rewardItems[1]->Refresh(power->row.MissionCoin() * count);
    labelNumRewardChance->SetText(
        Text::Format(Util::UIText("UI_GuildMission_RewardEstimated"), power->ChancesWith(sum.perMinute)));
    PlayBonusHero();
}

// Called at each change of the party, so the effect plays again when another hero joins or leaves
// while the one asked for is along. The effect is made the first time it is needed and then kept.
void MissionPanelPartyEditGroup::PlayBonusHero() {
    const bool isAlong = IsSelectItem(info->characterIndex);
    glowBonusChar->SetActive(isAlong);
    if (!isAlong) return;
    iconBonusChar->GetNode()->Get<Tween>()->Restart();
    if (!bonusEffect) bonusEffect = Make<ZYUIPartclePlay>(glowBonusChar, "Effects/UI/eff_Mission_PutCharBonus");
    bonusEffect->Play();
}

void MissionPanelPartyEditGroup::OnClickButtonDetail() {
    statInfo->Show(sum.Parts());
}

// The hero asked for goes first, then the strongest; of equal ones the first in the list.
void MissionPanelPartyEditGroup::OnClickButtonAutoEdit() {
    const std::vector<int> home = MissionUtil::HeroesAtHome();
    std::vector<std::pair<float, int>> free;
    // Going through the table's keys gives the list a fixed order, which decides between heroes of
    // equal worth.
    for (const int hero : Table::Reader().Character.Keys())
        if (std::ranges::count(home, hero) > 0) free.emplace_back(power->Of(hero), hero);
    std::ranges::stable_sort(free, std::greater(), &std::pair<float, int>::first);
    // Both steps are stable, so the second keeps the ranking of the rest. Say heroes 1, 2 and 3
    // are worth 40, 70 and 70, hero 1 is asked for and there is room for two: sorting gives 2, 3,
    // 1, this step 1, 2, 3, and heroes 1 and 2 go.
    std::ranges::stable_partition(free, [this](const auto& entry) { return entry.second == info->characterIndex; });

    // The automatic choice replaces what was picked by hand. With nobody at home the party ends up
    // empty, and the message follows.
    deckList.clear();
    for (const auto& [worth, hero] : free)
        if (std::ssize(deckList) < info->maximumCharacterParticipation) deckList.push_back(hero);
    ShowParty();
    ShowCards();
    if (free.empty()) SayNobodyGoes();
}

void MissionPanelPartyEditGroup::OnClickButtonStart() {
    if (deckList.empty()) return SayNobodyGoes();
    const auto board = GetNode()->GetAbove<MissionPanel>();
    // The panel still asks the player before anything is sent. A mission in another state is
    // passed over without a message.
    if (info->state == App::Enum::MissionState::UnVailed) board->StartMission(info->index, deckList, sum.perMinute);
}

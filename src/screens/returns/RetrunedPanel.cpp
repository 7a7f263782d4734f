/*
 * Shows what a return has brought. In AutoEndMode the party's figures arrive first, then the rows
 * appear one by one, and last the new level with the places it opens; the OK button sends the
 * figures off before Leave closes the panel. SleepMode fills labels found by their path and closes
 * at once. The skip button jumps to the end of the same sequence, so ShowRows and
 * OnClickButtonSkip must agree on which rows appear. The figures for the normal mode come from the
 * latest return info of the user.
 */
#include "screens/returns/RetrunedPanel.h"

#include "battle/kinds/WeaponSlots.h"
#include "core/enums/STORY_MAP.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/tween/TweenKinds.h"
#include "model/rules/MapRules.h"
#include "model/rules/ReturnRules.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/operations/Returns.h"
#include "screens/returns/ReturnTerms.h"
#include "screens/returns/ReturnedPanelExpDetailGroup.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/rows/CAni.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/CMapData.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/EventScreens.h"

DESCRIBE(RetrunedPanel) {
    FIELD(expDetailGroup, mainGroup, rowsBelow, charContainer, charPoints, tweens, newMarkObj, newLevelObj,
          labelNewLevel, labelNewPlaces, buttonShowDetail, buttonOk, buttonSkip, labelStage, labelMax, labelTime,
          labelExp, labelOfflineStage, labelExpPerMin, labelStagePerMin, labelGuide, labelDoubleReturnBonus,
          labelTenTimesReturnBonus);
    METHOD(SetSleepTitle, SetSleepDesc, SetSleepBtn, CloseSleepPanel);
    CLICK(buttonShowDetail, OnClickButtonShowDetail);
    CLICK(buttonOk, OnClickButtonClose);
    CLICK(buttonSkip, OnClickButtonSkip);
}

namespace {

constexpr int ARRIVING = 1, LEAVING = 2;  // the tween groups of the characters
constexpr int GUIDE_BELOW_LEVEL = 6;
constexpr int OK_SOUND = 10020;
// The place of the time row in `tweens`; ShowRows and the skip button both leave it out when there
// is no earlier time.
constexpr size_t TIME_ROW = 3;
constexpr float TIME_ROW_HEIGHT = 44;
constexpr float FIGURE_SCALE = 60, ROW_RISE = 60, ROW_INTERVAL = 0.2f;

// A missing step ends the walk with null, so callers need only one check for the whole way.
Ref<Node> Follow(Ref<Node> node, std::initializer_list<const char*> way) {
    for (const char* name : way)
        if (node) node = node->FindChild(name);
    return node;
}

// A new party level is worth telling, once the player has read what the return brought.
void OfferToTell() {
    const int before = Global::Data::User().GetLatestReturnInfo()->teamLv, now = Global::Data::User().PartyLv();
    App::UI::Panel& panels = Global::UI::Panel();
    if (panels.CheckFacebook(App::UI::ShareOpening::PARTY_LV, before, now))
        panels.ShowPanel(App::UI::ShareOpening{.partyLevel = now});
}

// What a party level opens, and the place that the first return does.
std::string PlacesOpened(int before, int now) {
    // Each pair is the key of the needed level in the constants and the key of the place's name.
    constexpr std::pair<const char*, const char*> PLACES[] = {
        {"KingdomOpenLevel", "UI_Menu_2"},       {"Guild_Limit", "UI_GUILD_022"},
        {"PvP_StartLevel", "UI_Menu_1"},         {"Mine_EnterForReqLv", "UI_MINE_TITLE"},
        {"Cave_EnterForReqLv", "UI_Cave_Title"}, {"Transcendence_Need_Lv", "UI_TRANSCENDENCE"},
        {"MythArms_ReqTeamLv", "UI_FORGE_TITLE"}};
    std::vector<std::string> names;
    if (Global::Data::User().AllSumRebornCount() == 1) names.push_back(Util::UIText("UI_Menu_3"));
    // From level 9 to 12, places that need 10 or 12 are named, and one that needs 9 is not, as it
    // was open before.
    for (const auto& [level, name] : PLACES)
        if (const int needed = Table::ConstInt(level); before < needed && needed <= now)
            names.push_back(Util::UIText(name));
    const App::Net::Account& account = *Global::Data::User().data;
    using App::Data::MapRules::ReturnsOn, App::Enum::STORY_MAP;
    const bool isFromRoad = Global::Data::User().GetLatestReturnInfo()->ack != nullptr;
    for (const auto [id, map] : Table::Reader().MapData) {
        // Equality picks the very return that reached the count: a map that needs 3 returns is
        // named at the third and not again at the fourth.
        const bool wasTooFew =
            isFromRoad && map.ReqRebornMap() == STORY_MAP && ReturnsOn(account, STORY_MAP) == map.ReqRebornCount();
        // One condition newly met is not enough; IsOpen must agree, so a map still closed for
        // another reason is left out.
        if ((before < map.ReqPartyLv() || wasTooFew) && App::Data::MapRules::IsOpen(account, map))
            names.push_back(map.Name());
    }
    return Text::Join(names, ", ");
}

void EndAtOnce(Tween& tween) {
    // Cleared before the jump to the end, so that no follow-up starts. For the arriving figures
    // that would be OnCompleteCharacterAnimation, which would begin the rows again.
    tween.onFinished.Clear();
    tween.SetEnabled(false);
    tween.ResetToEnd();
}

}  // namespace

void RetrunedPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // Figures of an earlier opening are removed, since PlaceCharacter adds new ones to the same
    // points. The list is emptied in the same step.
    for (const Ref<Node> figure : std::exchange(charAnims, {}))
        if (figure) figure->Destroy();
    isLeaving = false;
    expDetailGroup->GetNode()->SetActive(false);
    buttonSkip->SetActive(false);
    labelGuide->GetNode()->SetActive(Global::Data::User().PartyLv() < GUIDE_BELOW_LEVEL);

    const auto opening = data.Get<App::UI::ReturnedOpening>(0);
    returnPanelType = opening.type;
    if (returnPanelType == ReturnedPanelType::AutoEndMode) SetNormalMode(opening.karma);
    if (returnPanelType == ReturnedPanelType::SleepMode) SetSleepInfo(opening.karma);
    SetText();
}

void RetrunedPanel::SetText() {
    const std::string times = Util::UIText("UI_EXPINFO_REBORNBONUS");
    labelDoubleReturnBonus->SetText(Text::Format(times, 2));
    labelTenTimesReturnBonus->SetText(Text::Format(times, App::Data::COUPON_FACTOR));
}

void RetrunedPanel::SetNormalMode(const BigInteger& karma) {
    const App::Data::LatestReturnInfo& info = *Global::Data::User().GetLatestReturnInfo();
    expReward = karma;
    buttonSkip->SetActive(true);
    // All that follows the arrival is hidden until the figures stand or the player skips.
    mainGroup->SetActive(false);
    newLevelObj->SetActive(false);
    for (const Ref<Node>& row : tweens) row->SetActive(false);

    // Bounded by both lists, so neither a small party nor one larger than the number of points
    // reads past an end.
    for (size_t i = 0; i < std::min(info.charInfo.size(), charPoints.size()); ++i)
        Guard("RetrunedPanel.PlaceCharacter", [&] { PlaceCharacter(info.charInfo[i], charPoints[i]); });
    PlayCharacterTweens(ARRIVING, On(this, &RetrunedPanel::OnCompleteCharacterAnimation));

    labelStage->SetText(std::to_string(info.stageNow));
    // Needs a record that has grown and a return that stands at it: with 90 before and a best of
    // 100, a return at 100 gets the mark, and one at 95 does not.
    newMarkObj->SetActive(info.stageBefore < info.stageMax && info.stageNow >= info.stageMax);
    if (newMarkObj->IsActive()) newMarkObj->Get<Tween>()->Restart();

    // Without an earlier time there is no span to show. The row is left out, and those below it
    // move up by its height to close the gap.
    isSkipTimeRecord = info.beforeRecord < 1;
    rowsBelow->SetLocalPosition({0, isSkipTimeRecord ? TIME_ROW_HEIGHT : 0, 0});
    labelMax->SetText(std::to_string(info.stageBefore));
    // The difference is negative after the clock was set back.
    const int64_t seconds = isSkipTimeRecord ? 0 : std::max<int64_t>(info.nowRecord - info.beforeRecord, 0);
    labelTime->SetText(Util::ConvertSecToTimeString(seconds, Util::HOURS_MINUTES_SECONDS));
    labelOfflineStage->SetText(std::to_string(info.offlineLimit));
    if (info.ack || info.ackMap) {
        // The return's own reply goes before that of the map change when both are there.
        const auto& record = info.ack ? info.ack->reborn : info.ackMap->reborn;
        labelExpPerMin->SetText(ReturnTerms::Short(record->karmaPerMin));
        labelStagePerMin->SetText(Text::Format("{0}", record->stagePerMin));
    }
    SerRewardDesc(karma);
    Global::Data::Guild().SetContributionRefresh(true);
}

void RetrunedPanel::SerRewardDesc(const BigInteger& karma) {
    labelExp->SetText(ReturnTerms::Short(karma));
}

// The figure has no order of its own, so that the breakdown and popups cover it.
void RetrunedPanel::PlaceCharacter(const App::Data::LatestReturnCharInfo& who, const Ref<Node>& point) {
    const auto& tables = Table::Reader();
    const Ref<Node> body = Util::SetChild(point, Instantiate(tables.Ani[who.charIdx].Prefab()));
    charAnims.push_back(body);
    // A figure to the right of the middle is mirrored by a negative width: a point at x = 120 gets
    // -60, one at x = -120 or at 0 gets 60.
    body->SetLocalScale({point->LocalPosition().x > 0 ? -FIGURE_SCALE : FIGURE_SCALE, FIGURE_SCALE, FIGURE_SCALE});
    if (const Ref<Node> shadow = body->FindPath("RigRoot/root/shadow")) shadow->Destroy();

    const Ref<Figure> figure = body->GetBelow<Figure>();
    // An index of 0 is no costume and leaves the figure in the skin it came with.
    if (who.costumeIdx >= 1) figure->SetSkin(tables.Costume[who.costumeIdx].SkinName());
    figure->SetAnimation("warp", true);
    // A character without a known weapon is shown unarmed.
    if (const auto weapon = tables.Arms.Find(who.weaponIdx))
        App::Unit::WeaponSlots::Arm(*figure, tables.Character[who.charIdx].Weapon(), weapon.Sprite());
}

// `finished` follows the longest of them, once.
void RetrunedPanel::PlayCharacterTweens(int group, Action finished) {
    // Every tween of the container is stopped and loses its follow-up, whatever its group, so an
    // arrival still running cannot work against the departure or call its own end.
    for (const Ref<Tween>& tween : charContainer->GetAll<Tween>()) {
        tween->onFinished.Clear();
        tween->SetEnabled(false);
    }
    const std::vector<Ref<Tween>> playing = Tween::OfGroup(charContainer, group);
    const auto end = [](const Ref<Tween>& tween) { return tween->delay + tween->duration; };
    // The end counts the delay too: 0.5 + 0.3 outlasts 0 + 0.6, so the first of these carries the
    // follow-up. The group must hold at least one tween. The follow-up is added before the play
    // begins, so that it cannot be missed.
    std::ranges::max(playing, {}, end)->onFinished.Add(std::move(finished));
    Tween::PlayGroup(charContainer, group);
}

void RetrunedPanel::OnCompleteCharacterAnimation() {
    mainGroup->SetActive(true);
    // Kept so that the skip button can stop the routine halfway.
    rows = Start(ShowRows());
}

Routine RetrunedPanel::ShowRows() {
    // The rows start at no size, so that one does not flash up at full size before its tweens take
    // hold.
    for (const Ref<Node>& row : tweens) row->SetLocalScale({});
    for (size_t i = 0; i < tweens.size(); ++i) {
        // Skipped before the wait, so the missing row leaves no pause: the row at place 4 then
        // comes 0.6 seconds after the first instead of 0.8.
        if (i == TIME_ROW && isSkipTimeRecord) continue;
        tweens[i]->SetActive(true);
        // The start is taken from the end point, so each row rises by the same 60 to wherever the
        // layout has put it.
        for (const Ref<MoveTween>& move : tweens[i]->GetAll<MoveTween>()) move->from = move->to - Vec3{0, ROW_RISE, 0};
        for (const Ref<Tween>& tween : tweens[i]->GetAll<Tween>()) tween->Restart();
        co_await Wait::Seconds(ROW_INTERVAL);
    }
    buttonSkip->SetActive(false);
    ShowNewLevel();
}

// The new level comes last, over the party's heads. The first return counts as much as one.
void RetrunedPanel::ShowNewLevel() {
    const int before = Global::Data::User().GetLatestReturnInfo()->teamLv, now = Global::Data::User().PartyLv();
    const std::string places = PlacesOpened(before, now);
    const bool isFirst = Global::Data::User().AllSumRebornCount() == 1;
    // A risen level goes first even on the first return. With the level unchanged, the first
    // return has its own text, and otherwise the news is a place alone.
    labelNewLevel->SetText(now > before ? Text::Format(Util::UIText("UI_RETURN_LEVEL"), now)
                                        : Util::UIText(isFirst ? "UI_RETURN_FIRST" : "UI_RETURN_PLACE"));
    labelNewPlaces->SetText(Text::Format(Util::UIText("UI_RETURN_PLACES"), places));
    // The whole group around the label goes, not just its text, when a new level opens nothing.
    labelNewPlaces->GetNode()->Parent()->SetActive(!places.empty());
    // With neither a new level nor a new place the texts set above stay unseen.
    newLevelObj->SetActive(now > before || !places.empty());
}

void RetrunedPanel::OnClickButtonSkip() {
    if (returnPanelType != ReturnedPanelType::AutoEndMode) return;
    buttonSkip->SetActive(false);
    mainGroup->SetActive(true);
    // Stopped before the rows are set to their end, or the routine would restart tweens that have
    // just been finished.
    rows.Stop();
    // Skipping during the arrival also drops the step that would start ShowRows, so the rows below
    // are switched on here.
    for (const Ref<Tween>& tween : Tween::OfGroup(charContainer, ARRIVING)) EndAtOnce(*tween);
    EndAtOnce(*newMarkObj->Get<Tween>());
    for (size_t i = 0; i < tweens.size(); ++i) {
        if (i == TIME_ROW && isSkipTimeRecord) continue;
        tweens[i]->SetActive(true);
        for (const Ref<Tween>& tween : tweens[i]->GetAll<Tween>()) EndAtOnce(*tween);
    }
    // The stopped routine no longer reaches this call, so it is made here.
    ShowNewLevel();
}

void RetrunedPanel::OnClickButtonShowDetail() {
    expDetailGroup->Init(expReward);
}

bool RetrunedPanel::ActionAndroidBackButton() {
    // Read before the breakdown is closed, as the result tells whether it was open.
    const bool hadDetails = expDetailGroup->GetNode()->IsActive();
    expDetailGroup->OnClickButtonClose();
    return hadDetails;
}

void RetrunedPanel::OnClickButtonClose() {
    Table::PlaySound(OK_SOUND);
    if (returnPanelType != ReturnedPanelType::AutoEndMode) return EndPanel();
    // A second press during the departure does nothing; it would restart the tweens and put off
    // Leave.
    if (!std::exchange(isLeaving, true)) PlayCharacterTweens(LEAVING, On(this, &RetrunedPanel::Leave));
}

void RetrunedPanel::Leave() {
    // Marked only when the party has left, not when the panel opens.
    Global::Data::User().GetLatestReturnInfo()->isTold = true;
    if (auto* maps = Global::UI::Panel().As<App::UI::IMapSelectionPanel>(UI_PANEL::MAP_SELECTION_PANEL))
        maps->StartPanel();
    EndPanel();
    // Comes after the end of this panel, so that an offer to share opens on its own rather than
    // beneath the results.
    OfferToTell();
}

Routine RetrunedPanel::CRQuit() {
    co_await Wait::Seconds(5);
    Leave();
}

void RetrunedPanel::SetSleepLabel(std::initializer_list<const char*> way, const std::string& text) {
    // Looks for a child named Label at the end of the way; if a step is missing, the text is
    // dropped without an error.
    if (const Ref<Node> label = Follow(Follow(mainPanel, way), {"Label"})) label->Get<Label>()->SetText(text);
}

void RetrunedPanel::SetSleepTitle() {
    SetSleepLabel({"Title"}, Util::UIText("UI_SLEEPMODE_34"));
}

void RetrunedPanel::SetSleepDesc() {
    SetSleepLabel({"DescGrp", "DescGrp"}, Util::UIText("UI_SLEEPMODE_35"));
}

void RetrunedPanel::SerSleepRewardDesc(const BigInteger& cost) {
    SetSleepLabel({"RewardGrp", "TitleGrp"}, Util::UIText("UI_ETC_010"));
    SetSleepLabel({"RewardGrp", "CostGrp"}, ReturnTerms::Short(cost));
}

void RetrunedPanel::SetSleepBtn() {
    SetSleepLabel({"BtnGrp", "ConfirmBtnGrp"}, Util::UIText("UI_ETC_011"));
    if (const Ref<Node> button = Follow(mainPanel, {"BtnGrp", "ConfirmBtnGrp"}))
        Util::Clicks(button).Add(On(this, &RetrunedPanel::CloseSleepPanel));
}

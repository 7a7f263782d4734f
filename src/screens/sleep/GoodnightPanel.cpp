/*
 * Runs the sleeping screen around a SleepWatch that Init builds from the promise. OnFrame scrolls
 * the pictures and once a second lets the watch follow the clock, while Reckon has it work out the
 * night anew where that is not enough, as on a return to the app or before waking. The labels and
 * Tonight read from the watch, and Tonight feeds the waking panel. TalkInSleep runs beside all
 * this as a routine and shares only currentMode with it.
 */
#include "screens/sleep/GoodnightPanel.h"

#include "core/time/CUtils.h"
#include "engine/base/Dice.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/TableLayout.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "screens/rewards/Finds.h"
#include "screens/sleep/GoodnightInfoPanel.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"
#include "tables/rows/CSleepTipRotation.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"

DESCRIBE_RECORD(GoodnightPanel::TipItem) {
    FIELD(bubble, speech, charSpr, tween);
}

DESCRIBE(GoodnightPanel) {
    FIELD(labelWhere, labelProcess, labelTimer, labelKarma, labelStage, labelReborn, labelRemainTimer, labelAllTime,
          labelExpState, labelItemState, labelBoxCountList, labelOreCountList, oreSeasonEndEmpty, oreSeasonEndTitle,
          oreFarming, buttonConfirm, buttonInfo, tipList, contentGrid, moveSpeed, mapBackGroundList, mapGroundList,
          mapBackGround, mapGround);
    CLICK(buttonConfirm, ClickGoodnightOutBtn);
    CLICK(buttonInfo, ClickGoodnightInfoBtn);
}

namespace {

using App::Net::SleepGet;
using Global::Data::User;
using TBL::Data::CSleepTipRotation;

const Color RED = Color::Bytes(192, 51, 51), GREEN = Color::Bytes(94, 188, 94), GOLDEN = Color::Bytes(179, 159, 112),
            FULL = Color::Bytes(255, 100, 100), WHITE = Color::Bytes(255, 255, 255);
constexpr int SEASON_CHECKS = 60;  // seconds between two questions about it
// The two pictures stand 2048.65 apart (1408.65 minus -640), and OUT_OF_VIEW lies the same
// distance to the left of the first. A picture that gets there moves right by 4097.3, twice that
// distance, and so lands directly behind the other. The three values must be changed together.
constexpr float FIRST_PICTURE = -640, NEXT_PICTURE = 1408.65f, OUT_OF_VIEW = -2688.65f;

std::string Clock(int64_t seconds) {
    return Util::ConvertSecToTimeString(seconds, Util::HOURS_MINUTES_SECONDS);
}

// What is said in one go, in that order: a group of the state's rows.
std::vector<CSleepTipRotation> DrawTalk(int state) {
    std::vector<CSleepTipRotation> tips;
    for (const auto [id, row] : Table::Reader().SleepTipRotation)
        if (row.State() == state) tips.push_back(row);
    // minmax below needs at least one element.
    if (tips.empty()) return tips;
    const auto [first, last] = std::ranges::minmax(tips, {}, &CSleepTipRotation::GroupID);
    // The group is drawn from the numbers between the lowest and highest GroupID, so the ids of
    // one state must follow each other without gaps. A number that no row carries would leave the
    // list empty and end the talk.
    const int group = Dice::Looks().Below(first.GroupID(), last.GroupID() + 1);
    std::erase_if(tips, [group](const auto& row) { return row.GroupID() != group; });
    // TalkInSleep waits for the difference between neighbours and so needs rising delays. Tips
    // with equal delays keep their order from the table.
    std::ranges::stable_sort(tips, {}, &CSleepTipRotation::Delay);
    return tips;
}

}  // namespace

void GoodnightPanel::TipItem::Speech(const std::string& key) const {
    speech->SetText(Util::UIText(key));
    charSpr->GetNode()->SetActive(false);
    bubble->SetActive(true);
    tween->Restart();
}

void GoodnightPanel::TipItem::Rest() const {
    charSpr->GetNode()->SetActive(true);
    bubble->SetActive(false);
}

void GoodnightPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto promise = data.Get<Opening>(0, {}).promise;
    // Without a promise no watch is made here; OnFrame and OnFocus check for one before they use
    // it.
    if (!promise) return EndPanel();
    watch.emplace(*promise);
    const int mapId = User().Sleep()->mapID;
    const auto map = Table::Reader().MapData.Find(mapId);
    labelWhere->SetText(Text::Format("<{0}>", map ? map.Name() : ""));
    SetMapSprite(mapId);
    // This also sets currentMode, which TalkInSleep needs for its first draw, so it must come
    // before the talk starts.
    SetTimeInfo();
    SetInfo();
    // A second Init would otherwise leave the earlier talk running beside the new one, both moving
    // the same bubbles.
    talk.Stop();
    talk = Start(TalkInSleep());
}

void GoodnightPanel::OnFrame() {
    if (!watch || !IsShown()) return;
    MoveBackGround();
    // exchange returns the second handled last, so everything below runs at most once for each
    // second of the clock.
    if (std::exchange(shownSecond, Global::Utils().Secs()) == Global::Utils().Secs()) return;
    // wasOver must be read before SetTimeInfo overwrites currentMode; comparing it with the watch
    // then shows whether the sleep has just ended.
    const bool hasDreamtOn = watch->Follow(), wasOver = currentMode == MaxSleeping;
    SetTimeInfo();
    if (hasDreamtOn || wasOver != watch->IsOver()) SetInfo();
    CheckSeason();
    // Each step of the bonus costs what the night is worth by now.
    if (auto* waking = Global::UI::Panel().As<GoodnightOutPanel>(UI_PANEL::GOODNIGHT_OUT_PANEL);
        waking && waking->IsBehind(watch->Span().secondsCounted)) {
        // Reckon comes first, so that Tonight hands over numbers that are up to date.
        Reckon();
        waking->ShowNight(Tonight());
    }
}

void GoodnightPanel::OnFocus(bool gained) {
    // Time may have passed without frames while the app was in the background, so the night is
    // worked out again.
    if (gained && watch && IsShown()) Reckon();
}

void GoodnightPanel::Reckon() {
    watch->Reckon();
    SetTimeInfo();
    SetInfo();
}

// Ore is found for the season that runs. When that has ended, the next one may have begun.
void GoodnightPanel::CheckSeason() {
    App::Data::Guild& guild = Global::Data::Guild();
    const int64_t now = Global::Utils().Secs();
    if (User().Guild() < 1 || !guild.Season || guild.Season->end >= now || now < nextSeasonCheck) return;
    // Set before the request goes out, so that the following seconds do not ask again while the
    // answer is under way.
    nextSeasonCheck = now + SEASON_CHECKS;
    guild.MimicCandyGoodNight([self = Lease(this)](auto&&...) {
        // The panel may be gone by the time the answer arrives, hence the lease and the check.
        if (self) self->Reckon();
    });
}

void GoodnightPanel::SetInfo() {
    const App::Game::SleepWalk& walk = watch->Walk();
    // Boxes stop when either the sleep or the walk is over, while experience stops only with the
    // sleep. The two state labels can therefore differ.
    const bool isOver = watch->IsOver(), findsBoxes = !isOver && !walk.IsOver();
    labelItemState->SetKey(findsBoxes ? "UI_SLEEPMODE_ITEM_GET" : "UI_SLEEPMODE_ITEM_GET_END");
    labelExpState->SetKey(isOver ? "UI_SLEEPMODE_EXP_GET_END" : "UI_SLEEPMODE_EXP_GET");
    labelKarma->SetText(walk.Karma().ToDisplay(false, true));
    labelStage->SetText(Text::Format("{0}/{1}", walk.Stage(), walk.StageLimit()));
    labelReborn->SetText(Text::Of(walk.Returns()));
    Finds::ShowBoxes(labelBoxCountList, walk.boxes, "x{0}");
    SetOreInfo();
    contentGrid->Reposition();
}

void GoodnightPanel::SetOreInfo() {
    const bool hasGuild = User().Guild() > 0;
    oreSeasonEndEmpty->SetActive(!hasGuild);
    oreSeasonEndTitle->SetActive(!hasGuild);
    oreFarming->SetActive(hasGuild);
    Finds::ShowOres(labelOreCountList, watch->Walk().ore);
    for (const Ref<Label>& label : labelOreCountList) label->tint = watch->Walk().isInSeason ? WHITE : RED;
}

void GoodnightPanel::SetTimeInfo() {
    const App::Game::SleepSpan& span = watch->Span();
    currentMode = watch->IsOver() ? MaxSleeping : Sleeping;
    labelProcess->SetKey(currentMode == Sleeping ? "UI_SLEEPMODE_MSG_1" : "UI_SLEEPMODE_MSG_2");
    labelTimer->tint = currentMode == Sleeping ? GOLDEN : FULL;
    // This clock runs from the start of the sleep to now and goes on after the sleep is over;
    // labelAllTime shows only the seconds that count.
    labelTimer->SetText(Clock(Global::Utils().Secs() - User().Sleep()->begin));
    labelRemainTimer->tint = span.secondsLeftToday > 0 ? GREEN : RED;
    labelRemainTimer->SetText(Text::Format("+{0}", Clock(span.secondsLeftToday)));
    labelAllTime->tint = span.isFull ? FULL : GOLDEN;
    labelAllTime->SetText(Clock(span.secondsCounted));
}

void GoodnightPanel::SetMapSprite(int mapId) {
    const auto show = [mapId](const std::vector<Ref<Sprite>>& pair, const std::vector<std::string>& pictures) {
        for (size_t i = 0; i < pair.size(); ++i) {
            // Map ids start at 1 and the list at 0, so map 1 takes the first picture. A map
            // without a picture keeps the art already set, but its pair is still put in place.
            if (mapId >= 1 && mapId <= std::ssize(pictures)) pair[i]->SetArt(pictures[mapId - 1]);
            Vec3 place = pair[i]->GetNode()->LocalPosition();
            place.x = i == 0 ? FIRST_PICTURE : NEXT_PICTURE;
            pair[i]->GetNode()->SetLocalPosition(place);
        }
    };
    show(mapBackGround, mapBackGroundList);
    show(mapGround, mapGroundList);
}

void GoodnightPanel::MoveBackGround() {
    for (const auto* pair : {&mapBackGround, &mapGround}) {
        for (const Ref<Sprite>& picture : *pair) {
            const Ref<Node> node = picture->GetNode();
            node->Translate({-moveSpeed * Time::Delta(), 0, 0});
            Vec3 place = node->LocalPosition();
            if (place.x > OUT_OF_VIEW) continue;
            // Adding the distance instead of setting a fixed place keeps the overshoot: a picture
            // at -2690 goes to 1407.3, and no gap opens between the two.
            place.x += NEXT_PICTURE - OUT_OF_VIEW;
            node->SetLocalPosition(place);
        }
    }
}

Routine GoodnightPanel::TalkInSleep() {
    while (true) {
        for (const TipItem& sleeper : tipList) sleeper.Rest();
        const std::vector<CSleepTipRotation> tips = DrawTalk(currentMode);
        // This ends the talk for good; only another Init starts it again.
        if (tips.empty()) co_return;
        float waited = 0;
        for (const CSleepTipRotation tip : tips) {
            // Delays count from the start of the group, so only the difference to the previous one
            // is waited for: 2, 5 and 5 give waits of 2, 3 and 0 seconds.
            co_await Wait::Seconds(tip.Delay() - std::exchange(waited, tip.Delay()));
            // Speech() numbers the sleepers from 1, and RankIcon() holds the key of the text. A
            // number outside tipList makes at() throw.
            tipList.at(tip.Speech() - 1).Speech(tip.RankIcon());
        }
        // The last bubbles stay up during this pause, until Rest clears them at the top of the
        // loop.
        co_await Wait::Seconds(Table::ConstInt("SleepMode_TipRotation_Time"));
    }
}

void GoodnightPanel::ClickGoodnightInfoBtn() {
    Global::UI::Panel().ShowPanel(GoodnightInfoPanel::Opening{User().Sleep()->mapID});
}

GoodnightOutPanel::Opening GoodnightPanel::Tonight() const {
    const App::Game::SleepWalk& walk = watch->Walk();
    return {
        .bonus = walk.Bonus(), .stage = walk.Stage(), .ores = walk.ore, .secondsAsleep = watch->Span().secondsCounted};
}

void GoodnightPanel::ClickGoodnightOutBtn() {
    // The waking panel opens with numbers as of now, not those of the last step the watch made.
    Reckon();
    Global::UI::Panel().ShowPanel(Tonight());
}

void GoodnightPanel::SetRefreshGoodNightOutPanel() {
    // Reverses the hiding done by OnClickShopBtn. The waking panel then opens anew, with the time
    // spent in the shop included and the bonus steps back at 0.
    SetActive(true);
    ClickGoodnightOutBtn();
}

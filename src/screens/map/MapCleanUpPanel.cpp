/*
 * Takes the player through three pages: tickets, run and result. Init reckons the yield of one
 * trip, and the ticket page multiplies it by the chosen number. A start sends the request and
 * plays the opening effect at the same time; the end of that effect starts Run. The answer stores
 * the rewards and sets hasAnswer, which Run waits for before it opens the box. The box's own
 * events then play the sounds and turn to the result, from where one goes back to the tickets or
 * out.
 */
#include "screens/map/MapCleanUpPanel.h"

#include "core/enums/REWARD_TYPE.h"
#include "core/scene/Resource.h"
#include "core/settings/GameOption.h"
#include "engine/base/Dice.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Slider.h"
#include "model/units/PC.h"
#include "model/user/ErrorPopup.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Returns.h"
#include "screens/map/InstantClear.h"
#include "screens/map/MapEntry.h"
#include "screens/rewards/RewardInfoItem.h"
#include "tables/Sounds.h"
#include "tables/lookups/Lookups.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CAni.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CSound.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/widgets/UISkeletonCharactersManager.h"

DESCRIBE(MapCleanUpPanel) {
    FIELD(buttonClose, buttonGo, buttonConfirm, buttonPlus, buttonMinus, signPlus, signMinus, objAble, objDisAble,
          Depth01, Depth02, DepthEffect, labelGetStage, labelGetKarma, labelGetBox, labelGetTicket, labelMax,
          labelResultKarma, labelResultBox, sliderTicket, openEffectTween, openDepth02Tween, mapObj, imageBox,
          itemTable, charPivot, boxAnimation, scrollView, resultSound, boxOpenSound, boxOpenSoundHidden);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonGo, OnClickedClear);
    CLICK(buttonConfirm, OnClickedConfirm);
    // Reached by name and not by a direct call: FollowFuel from CallRepeating, the other two from
    // the box's animation. A new name has to be changed there too.
    METHOD(BoxAniOpen, BoxAniEnd, FollowFuel);
}

namespace {

using enum App::Enum::REWARD_TYPE;
using App::Net::MapGameRebornImmediately;
using Global::Data::User;

constexpr Vec3 START = {-800, -35, 0}, LANDING = {-100, -35, 0}, ROAD = {130, -110, 0};
// Both are x positions alone, as the last stretch runs level.
constexpr float AT_THE_BOX = 170, MAP_END = -900;
constexpr float SECONDS_TO_LAND = 0.5f, SECONDS_TO_BLOW = 0.3f, SKILL_VOLUME = 0.5f;
constexpr float FIGURE_SCALE = 55, HURRY = 1.5f;
constexpr int GUILD_GRADE = 15;

int TicketsHeld() {
    return User().MapTicket()->Count();
}

void PlaySound(const std::string& path) {
    GameOption::PlayEffect(Global::Manager::Resource().LoadAudioClip(path));
}

std::string Short(const BigInteger& amount) {
    return amount.ToDisplay(false, true);
}

// How long a stretch takes at the pace of the first one.
float SecondsFor(float distance) {
    // START to LANDING is 700 units in 0.5 seconds, so 1400 a second. The 900 units along the road
    // then take about 0.64 seconds.
    return distance * SECONDS_TO_LAND / Distance(START, LANDING);
}

// Picks among the units that the player has, battle pets aside. There must be at least one, since
// `at` throws on an empty list.
int AnyHero() {
    std::vector<int> heroes;
    for (const auto [idx, row] : Table::Reader().Character) {
        const Ref<App::UI::Unit> hero = Global::UI::Data().Unit().GetOr(idx);
        if (hero && hero->isHave && !hero->isbattlepet) heroes.push_back(idx);
    }
    return heroes.at(Dice::Looks().Below(0, static_cast<int>(heroes.size())));
}

int FirstSkillOf(int charIdx) {
    for (const auto [id, row] : Table::Reader().Active)
        if (row.CharIdx() == charIdx && row.SeqNo() == 1) return id;
    // No first skill: the sound key is then built with 0.
    return 0;
}

}  // namespace

void MapCleanUpPanel::OnCreate() {
    Util::Clicks(buttonPlus).Add(this, [this] { SetTicketValue(currentTicketCount + 1); });
    Util::Clicks(buttonMinus).Add(this, [this] { SetTicketValue(currentTicketCount - 1); });
    sliderTicket->onChange.Add(On(this, &Self::OnChangeTicketProgress));
    // Run hangs on the end of this tween, so SetDepth(Page::RUN) is what sets the runner going.
    openEffectTween->onFinished.Add(On(this, &Self::CharacterMove));
}

void MapCleanUpPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    deckList = data.Get<Opening>(0).party;
    progressStage = InstantClear::Reach();
    // The karma is shown and sent with the double reward reckoned in.
    gainKarma = InstantClear::RebornReward(InstantClear::MAP, progressStage, true);
    gainBox = InstantClear::GetBox(progressStage, InstantClear::MAP);
    ShowTickets();
    CallRepeating("FollowFuel", 1, 1);
}

void MapCleanUpPanel::ShowTickets() {
    SetDepth(Page::TICKETS);
    // Puts runner and map back to the start, which a finished or refused run has left elsewhere.
    CreateCharacter();
    RefreshData();
}

void MapCleanUpPanel::SetDepth(Page page) {
    Depth01->SetActive(page == Page::TICKETS);
    Depth02->SetActive(page == Page::RESULT);
    // The effect layer stays on under the result, and goes only with the return to the tickets.
    DepthEffect->SetActive(page != Page::TICKETS);
    if (page == Page::RUN) {
        // Hidden until Run shows it, so that a box opened on the last trip isn't seen during the
        // effect.
        imageBox->SetActive(false);
        openEffectTween->Restart();
    } else if (page == Page::RESULT) {
        openDepth02Tween->Restart();
    }
}

void MapCleanUpPanel::RefreshData() {
    labelMax->SetText(Text::Of(TicketsHeld()));
    // Proposes all the tickets held, also after a refusal, whatever was chosen before.
    SetTicketValue(TicketsHeld());
}

// The chosen number stays, unless there was nothing to choose from.
void MapCleanUpPanel::FollowFuel() {
    // The label serves as the memory of the last count, so nothing is redone while the number is
    // the same.
    const std::string held = Text::Of(TicketsHeld());
    if (!Depth01->IsActive() || labelMax->GetText() == held) return;
    labelMax->SetText(held);
    // Held down to what is left, because SetTicketValue ignores a number above it. With 3 chosen
    // and 2 left it becomes 2; with 0 chosen and 1 come in, it becomes 1.
    SetTicketValue(currentTicketCount > 0 ? std::min(currentTicketCount, TicketsHeld()) : TicketsHeld());
}

void MapCleanUpPanel::SetTicketValue(int value) {
    const int held = TicketsHeld();
    // Plus and minus rely on this: a step past either end changes nothing.
    if (value < 0 || value > held) return;
    currentTicketCount = value;
    labelGetStage->SetText(Text::Of(progressStage));
    labelGetKarma->SetText(Short(gainKarma * value));
    labelGetBox->SetText(Text::Format("x{0}", gainBox * value));
    labelGetTicket->SetText(Text::Of(value));
    signMinus->grey = value == 0;
    signPlus->grey = value == held;
    objAble->SetActive(value > 0);
    objDisAble->SetActive(value == 0);
    // Without tickets there is nothing to divide by, and the slider rests at 0.
    sliderTicket->SetValue(held > 0 ? static_cast<float>(value) / held : 0);
}

// The thumb snaps to whole tickets.
void MapCleanUpPanel::OnChangeTicketProgress() {
    // With 7 tickets a thumb at 0.4 means 2.8, so 3 are chosen, and SetTicketValue moves the thumb
    // on to 3/7.
    SetTicketValue(RoundToInt(sliderTicket->Value() * TicketsHeld()));
}

void MapCleanUpPanel::OnClickedClear() {
    // The ticket page is gone once the run begins, so a second tap sends no second request.
    if (currentTicketCount < 1 || !Depth01->IsActive()) return;
    // Cleared before the run starts, or the answer to the last trip would let Run past its wait.
    hasAnswer = false;
    SetDepth(Page::RUN);

    const auto request = Make<MapGameRebornImmediately::Req>();
    request->reborn = MapEntry::ReturnsOn(InstantClear::MAP);
    request->joins = deckList;
    request->playCount = currentTicketCount;
    // One above the stage shown, the same step that RebornReward makes in its comparison.
    request->offlineMaxStage = progressStage + 1;
    // One trip's karma is rounded first and multiplied afterwards: if 10.4 rounds to 10, three
    // tickets send 30 and not 31. The label on the ticket page multiplies the unrounded amount.
    request->reward = (gainKarma.Round() * currentTicketCount).ToNet();
    // The panel may be gone by the time the answer comes. The account and the map selection take
    // it in any case; the lease decides only whether this panel goes on.
    const auto take = [self = Lease(this)](const MapGameRebornImmediately::Ack& ack) {
        User().TakeInstantClear(ack, InstantClear::MAP);
        auto* choice = Global::UI::Panel().As<App::Data::MapTicketScreen>(UI_PANEL::MAP_SELECTION_PANEL);
        // The party page sets its data anew only when the last ticket is spent.
        if (choice) choice->MapSelectionRefresh(TicketsHeld() == 0);
        if (self) self->GameRebornImmediatelyResp(ack);
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        App::Data::ShowErrorPopup(result);
        // Going back to the tickets stops the run, which would otherwise wait for an answer that
        // isn't coming.
        if (self) self->ShowTickets();
    };
    Ask<MapGameRebornImmediately>(request, take, refused);
}

void MapCleanUpPanel::GameRebornImmediatelyResp(const MapGameRebornImmediately::Ack& ack) {
    // Kept for BoxAniEnd, which lists them once the box has opened.
    totalRewards = ack.rewardList;
    isHidden = std::ranges::any_of(totalRewards, [](const auto& reward) {
        // The value of another kind of reward isn't a weapon's id, so it gets an empty row, which
        // fails the test below.
        const auto weapon =
            reward->type == static_cast<int>(ARMS) ? Table::Reader().Arms.Find(reward->value) : TBL::Data::CArms();
        return weapon && weapon.RealGrade() == GUILD_GRADE;
    });
    labelResultKarma->SetText(Short(BigInteger(ack.karma->cost)));
    labelResultBox->SetText(Text::Format("x{0}", ack.boxCount));
    // Set last, when the labels, the rewards and the choice of sound are ready for the opening of
    // the box.
    hasAnswer = true;
}

void MapCleanUpPanel::CreateCharacter() {
    // The routine has to stop before its runner is removed, and the tweens before the map is put
    // back, or they would go on moving it.
    run.Stop();
    Tweens::KillAll(mapObj);
    charPivot->RemoveCharacters();
    mapObj->SetLocalPosition({});

    charIdx = AnyHero();
    const Ref<App::Data::PC> record = User().FindPC(charIdx);
    charPivot->SetCharacter({.idx = charIdx,
                             .pos = START,
                             .costumeIdx = record->getCostume(),
                             .weaponIdx = record->Weapon(),
                             .scale = FIGURE_SCALE});
    runner = charPivot->GetCharacter(charIdx)->anim;
    // The figure's events carry the sounds. One with "run" in its name is a footstep; one with
    // "sound" is looked up under a key made of the hero's first skill and the event, and stays
    // silent without a row.
    runner->onEvent.Set([skill = FirstSkillOf(charIdx)](const auto&, const std::string& event) {
        if (event.find("run") != event.npos)
            PlaySound("Sound/BattleSwish/Footstep");
        else if (event.find("sound") != event.npos)
            if (const auto* sound = Table::GenData().Sound.Find(Table::Ganerate::SkillEventKey(skill, event)))
                Table::PlaySound(sound->Idx(), SKILL_VOLUME);
    });
}

// The runner comes out from behind the curtain, down to the road and along it, until the box stands there.
Routine MapCleanUpPanel::Run() {
    const Ref<Node> body = runner->GetNode();
    const TBL::Data::CAni moves = Table::Reader().Ani[charIdx];
    runner->timeScale = HURRY;
    runner->SetAnimation(moves.Run(), true);
    imageBox->SetActive(true);
    boxAnimation->Play("UI_nightmare_box_idle");
    // The tween isn't awaited itself. The wait after it has the same length, so the two must
    // change together.
    Tweens::LocalMove(body, LANDING, SECONDS_TO_LAND).With(Ease::LINEAR);
    co_await Wait::Seconds(SECONDS_TO_LAND);
    const float down = SecondsFor(Distance(LANDING, ROAD));
    Tweens::LocalMove(body, ROAD, down).With(Ease::LINEAR);
    co_await Wait::Seconds(down);

    // The map slides 900 to the left while the runner gains just 40, from 130 to 170, which makes
    // him seem to run the whole road.
    const float along = SecondsFor(-MAP_END);
    Tweens::LocalMoveX(mapObj, MAP_END, along).With(Ease::LINEAR);
    Tweens::LocalMoveX(body, AT_THE_BOX, along).With(Ease::LINEAR);
    co_await Wait::Seconds(along);

    // A slow answer finds him running on the spot; a refusal ends this.
    while (!hasAnswer) co_await Wait::Frame();
    runner->timeScale = 1;
    runner->Play(0, moves.Skills(0), false);
    runner->Queue(0, moves.Dance(), true);
    // Gives the skill time to strike before the box gives way. After this the routine is over, and
    // the box's events carry on.
    co_await Wait::Seconds(SECONDS_TO_BLOW);
    boxAnimation->Play("UI_nightmare_box_open");
}

void MapCleanUpPanel::BoxAniOpen() {
    PlaySound(isHidden ? boxOpenSoundHidden : boxOpenSound);
}

void MapCleanUpPanel::BoxAniEnd() {
    PlaySound(resultSound);
    SetDepth(Page::RESULT);
    RewardInfoItem::ShowAll(InstantClear::Listed(totalRewards), itemTable, *scrollView);
}

void MapCleanUpPanel::OnClickedConfirm() {
    // With tickets left, confirming leads to another round and the panel stays open.
    if (TicketsHeld() > 0) return ShowTickets();
    EndPanel();
    const auto choice = Global::UI::Panel().GetActiveBasePanel(UI_PANEL::MAP_SELECTION_PANEL).As<MapSelectionPanel>();
    // Leaves the party page, from which the trip was started, for the map.
    if (choice) choice->BackToMapSelection();
}

bool MapCleanUpPanel::ActionAndroidBackButton() {
    if (Depth02->IsActive())
        OnClickedConfirm();
    else if (Depth01->IsActive())
        EndPanel();
    // During the run neither page is active, so the button does nothing and still counts as
    // handled.
    return true;
}

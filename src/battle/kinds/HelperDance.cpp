/*
 * Decides at the start of a stage whether a bonus box comes, and then runs the dance around it.
 * RollBonus fixes the gold, the extra reward and the number of taps; Dance goes through danceState
 * from TO_THE_BOX over DANCING to OVER. Taps raise touchCount, and GainRewards pays what lies
 * between it and nowCount, then the extra reward. EndDance, reached by the timer or by its
 * cancelling, closes the dance and has the extra reward reported to the server.
 */
#include "battle/kinds/Helper.h"
#include "battle/managers/Battle.h"
#include "battle/managers/Random.h"
#include "battle/tools/BattleLog.h"
#include "core/scene/Resource.h"
#include "core/settings/CInfo.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Sound.h"
#include "engine/base/Dice.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/tween/Tweens.h"
#include "model/rules/Fevers.h"
#include "model/rules/Runs.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/AssetApplyGold.h"
#include "net/operations/Stages.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"

namespace App::Unit {

using namespace Enum;

namespace {

constexpr int BOX_EFFECT = 8003, TAP_EFFECT = 8007, REWARD_EFFECT = 8009, JACKPOT_EFFECT = 8010,
              STONE_REWARD_EFFECT = 8043;
constexpr int BONUS_MUSIC = 10002, PACKAGE_MUSIC = 10007, TAP_SOUND = 10013;
constexpr int MAP_WITHOUT_BOX = 4;
constexpr int TAPS_TO_LEARN = 5;

int RollDiamondBag() {
    return Global::Manager::Random().Helper().Diamond.Next();
}

// A random number from the first constant up to, not including, the second.
int RollBetween(std::string_view minKey, std::string_view maxKey) {
    const int low = Table::ConstInt(minKey), span = Table::ConstInt(maxKey) - low;
    // Drawn before the span is looked at, so the bag moves on by one number either way. With
    // limits 5 and 8 a roll of 7 gives 5 + 7 % 3 = 6; an empty or reversed range gives the lower
    // limit.
    const int roll = RollDiamondBag();
    return low + (span > 0 ? roll % span : 0);
}

// What the dance has put into the wallet, and the server will not have.
void TakeBack(const Net::HelperDanceReward::Req& refused) {
    if (refused.count <= 0) return;
    Data::User& user = Global::Data::User();
    const Ref<Data::Asset> asset = user.Assets()[refused.asset];
    // Some of it may be spent already: of 50 refused with 30 left, 30 are taken, while the diamond
    // counter below goes back by the full 50.
    asset->Calculator(-asset->Value().min(refused.count));
    if (refused.asset == static_cast<int>(ASSET::DIAMOND)) user.DanceReward()->Inc(-refused.count);
}

}  // namespace

// The roll

void Helper::CheckGainBonus() {
    bGainBonus = bGainStone = false;
    StopBonusMusic();
    Guard("Helper.CheckGainBonus", [this] { RollBonus(); });
}

void Helper::RollBonus() {
    App::Data::User& user = Global::Data::User();
    const int stage = manager->StageNo();
    const int delay = Table::ConstInt("STAGE_BOX_SPAWN_DELAY");
    int& next = Global::Info().IgnoreFever;
    // The value in next is the first stage that may have a box again. With a delay of 10, a box at
    // stage 30 sets it to 40; a new run at stage 5 finds 40 above 15 and clears it, whereas stage
    // 32 leaves it and gets no box.
    if (next > stage + delay) next = 0;  // of a run whose end was not heard of
    if (stage < next || user.CurrentMapID() == MAP_WITHOUT_BOX) return;
    const double chance =
        Table::ConstInt("STAGE_BOX_SPAWN_RATIO") + user.ShopBuff().Get(SHOP_BUFF::DANCE_RATE_UP) * 10000;
    if (chance < Global::Manager::Random().Helper().Open.Next()) return;
    next = stage + delay;

    bGainBonus = true;
    danceState = DanceState::TO_THE_BOX;
    danceX.reset();
    gainRewards = addedRewards = touchCount = nowCount = autoClick = 0;
    bJacpotGain = bPeriodIap = false;
    maxCount = Table::ConstInt("STAGE_BOX_TOUCH_MAX");
    goldRewards = Global::Manager::Battle().Now()->StageGainGolds() * BigInteger(Table::Const("STAGE_BOX_REWARD_PAR1"));
    // Comes after maxCount, which it copies into autoClick, and before RollStones, which reads its
    // bGainStone.
    FindPeriodPackage();

    if (const int left = user.DanceMaxReward() - user.DanceReward()->Count(); left > 0)
        RollDiamonds(left);
    else
        RollStones();
}

void Helper::FindPeriodPackage() {
    for (const auto& [idx, bought] : Global::Data::User().IAPHistory()) {
        const TBL::Data::CBilling* package = Data::RunningPackage(*bought);
        if (!package) continue;
        bPeriodIap = true;
        autoClick = maxCount;
        bGainStone = package->GoodsOption(1) >= 1;
        // The search goes on past a package without stones, since a later one may add them.
        if (bGainStone) return;
    }
}

void Helper::RollDiamonds(int left) {
    bJacpotGain = RollDiamondBag() > Table::ConstInt("STAGE_BOX_CASH_RATIO");
    gainType = ASSET::DIAMOND;
    addedRewards = RollBetween("STAGE_BOX_CASH_VALUE_MIN", "STAGE_BOX_CASH_VALUE_MAX");
    if (bJacpotGain) addedRewards *= Table::ConstInt("STAGE_BOX_CASH_Lucky_Amount");
    // Cut after the jackpot is applied: 8 times 5 makes 40, but with 30 left only 30 are paid.
    addedRewards = std::min(addedRewards, left);
}

void Helper::RollStones() {
    const int fever = ToInt(Global::Data::User().GetGameStats()->account.Get(STATS::FEVER_STAT));
    // Leaving here or on the next line keeps addedRewards at 0, and the dance pays gold alone.
    if (fever == 0 && !bGainStone) return;
    if (Table::Const("STAGE_BOX_STONE_RATE") * 10000 < RollDiamondBag()) return;
    gainType = ASSET::STONE;
    addedRewards = fever + (bGainStone ? RollBetween("STAGE_BOX_STONE_VALUE_MIN", "STAGE_BOX_STONE_VALUE_MAX") : 0);
}

// The way to the dance, and back

void Helper::Dance() {
    MoveToBonus();
    if (danceState != DanceState::DANCING) return;
    GainRewards();
    TapByItself();
}

void Helper::MoveToBonus() {
    KeepBonusMusic();
    if (danceState == DanceState::TO_THE_BOX) {
        RunToBox();
    } else if (danceState == DanceState::OVER) {
        FadeBonusMusic();
        WalkBack();
    }
}

void Helper::RunToBox() {
    // Fixed on the first step, so that the goal stays put if the camera moves on.
    if (!danceX) danceX = manager->CameraTarget() + 12;
    Move(Stride(unit->Desc->MOVSPD + 0.5f) * 2);
    if (Position().x > *danceX || manager->State() == STAGE_STATE::DANCE) StartDance();
}

void Helper::StartDance() {
    BattleLog::Write("dance", *this, gainType, addedRewards);
    danceState = DanceState::DANCING;
    float seconds = SetAni(UNIT_ANI::DANCE);
    // Only a package dance lasts as long as its animation; the others take the table's time,
    // halved when there is no extra reward or it is stones: 10 seconds become 5.
    if (!bPeriodIap)
        seconds = Table::Const("STAGE_BOX_TOUCH_TIME") / (addedRewards == 0 || gainType == ASSET::STONE ? 2 : 1);
    box = ShowAtRoot(BOX_EFFECT);
    Guard("Helper.CreateGoblin", [this] { CreateGoblin(bPeriodIap); });
    manager->SetState(STAGE_STATE::DANCE);
    timers.AddTimer(seconds, On(this, &Helper::EndDance));
}

// The dance is over, also when its timer is cancelled.
void Helper::EndDance() {
    // Set first, so that taps and payments are refused from here on.
    danceState = DanceState::OVER;
    danceToIdle = 2;
    Release(box);
    CallForTaps(false);
    Guard("Helper.EndDance", [this] {
        if (!manager) return;
        if (manager->State() == STAGE_STATE::DANCE) manager->SetState(STAGE_STATE::BATTLE);
        target = FindNext();
        if (target) LookAt(target->Position());
    });
    SetAni(UNIT_ANI::RUN);
    // Outside the guarded step, so the report does not depend on the manager still being there.
    ApplyDanceReward();
}

// The flag bGainBonus stays set until the next stage, so after the dance this also stands in for
// StepBack whenever the helper has caught up.
void Helper::WalkBack() {
    target = FindNext();
    if (target) {
        danceToIdle -= Time::UnscaledDelta();
        Move(-Stride(unit->Desc->MOVSPD) * Dice::Game().Unit() * 1.5f);
    }
    // Without a target, IDLE starts the flight. The two seconds end the walk when the helper
    // cannot get behind a leader that itself falls back.
    if (!target || Position().x < target->Position().x - 1.5f || danceToIdle < 0) _state = UNIT_STATE::IDLE;
}

// The music

void Helper::KeepBonusMusic() {
    if (!GameOption::Bgm()) return StopBonusMusic();
    // Music that has faded out is over for this stage.
    if (bgPlay || danceState == DanceState::OVER) return;
    if (manager->Audio) manager->Audio->SetVolume(0);
    volume = 1;
    bgPlay = speaker;
    bgPlay->SetClip(Table::Clip(bPeriodIap ? PACKAGE_MUSIC : BONUS_MUSIC));
    bgPlay->loop = true;
    bgPlay->SetVolume(volume);
    bgPlay->Play();
}

void Helper::FadeBonusMusic() {
    if (!bgPlay) return;
    // One hundredth a call, so about 100 calls in all; the clamp makes the test for exactly 0
    // below come true.
    volume = std::max(0.0f, volume - 0.01f);
    if (manager->Audio) manager->Audio->SetVolume(1 - volume);
    bgPlay->SetVolume(volume);
    if (volume == 0) StopBonusMusic();
}

// However the bonus music ends, the scene's own is back.
void Helper::StopBonusMusic() {
    const Ref<Sound> playing = std::exchange(bgPlay, nullptr);
    if (!playing) return;
    playing->SetVolume(0);
    playing->SetClip(nullptr);
    if (manager && manager->Audio) manager->Audio->SetVolume(1);
}

// Taps and payments

void Helper::OnClickEvent(bool isAuto) {
    if (danceState != DanceState::DANCING) return;
    if (touchCount < maxCount) ++touchCount;
    GainGoldEffect(isAuto);
}

// The count autoClick is above 0 only with a package, so an ordinary dance waits for the player.
void Helper::TapByItself() {
    autoClickWait -= Time::UnscaledDelta();
    if (autoClickWait >= 0 || autoClick < 1) return;
    --autoClick;
    OnClickEvent(true);
    autoClickWait = 0.05f;
}

void Helper::GainRewards() {
    if (danceState != DanceState::DANCING) return;
    if (nowCount < maxCount) {
        // With 7 taps made and 4 paid this yields 3 and raises nowCount to 7.
        const int taps = touchCount - std::exchange(nowCount, touchCount);
        if (taps == 0) return;
        // The floor of 1 keeps the division valid when maxCount is 1 and an extra reward is due.
        const int shares = std::max(1, addedRewards > 0 ? maxCount - 1 : maxCount);
        const BigInteger gold = (goldRewards / shares * taps).Round();
        if (gold > 0) GainGold(Net::AssetApplyGold::Req::Action::HELPER_DANCE, gold);
    } else if (addedRewards > 0) {
        // Reached only once every allowed tap is paid; gainRewards then holds what
        // ApplyDanceReward reports, and stays 0 when the time runs out before.
        gainRewards = std::exchange(addedRewards, 0);
        Global::Data::User().Assets()[gainType]->Calculator(gainRewards);
        GainRewardEffect();
    } else if (addedRewards == 0 && !bPeriodIap) {
        // Nothing is left to pay, so the dance ends early: cancelling the timer runs EndDance.
        timers.CancelAllTimer(false);
    }
}

// The dance of a period package pays by its animation.
void Helper::AniKeyEvent(const std::string& name) {
    if (!bPeriodIap || name.find("dia") == std::string::npos) return;
    if (name == "dia_end") return timers.CancelAllTimer(false);
    if (touchCount < maxCount) {
        // All allowed taps count as made. The first call settles their gold and the one below the
        // extra reward, as GainRewards does only one of them per call.
        touchCount = maxCount;
        GainRewards();
    }
    GainRewards();
    if (gainRewards < 1)
        GainGoldEffect(false);
    else
        GainRewardEffect();
}

void Helper::GainGoldEffect(bool isAuto) {
    ShowAtRoot(TAP_EFFECT);
    if (isAuto) return;
    if (touchCount >= TAPS_TO_LEARN) CallForTaps(false);
    PlaySound(TAP_SOUND);
    if (const Ref<TrackEntry> touch = PlayGoblin("Touch")) touch->mixTime = 0.1f;
}

void Helper::GainRewardEffect() {
    ShowAtRoot(gainType == ASSET::STONE ? STONE_REWARD_EFFECT : bJacpotGain ? JACKPOT_EFFECT : REWARD_EFFECT);
}

Lease<Node> Helper::ShowAtRoot(int effectIdx) {
    const Lease<Node> effect = ApplyEffect(effectIdx);
    if (effect && tpRoot) effect->SetWorldPosition(effect->WorldPosition().WithX(tpRoot->WorldPosition().x));
    return effect;
}

void Helper::ApplyDanceReward() {
    bPeriodIap = false;
    App::Data::User& user = Global::Data::User();
    if (!user.IsLoaded()) return;
    Ref<Net::HelperDanceReward::Req> req = Make<Net::HelperDanceReward::Req>();
    if (user.IsPlayingMap()) req = Make<Net::MapHelperDanceReward::Req>();
    req->asset = static_cast<int>(gainType);
    req->count = gainRewards;
    // Counted before the server answers; TakeBack undoes it on a refusal other than EXPIRED, for
    // which the lambda holds on to req.
    if (gainType == ASSET::DIAMOND) user.DanceReward()->Inc(gainRewards);
    const auto take = [](const Net::HelperDanceReward::Ack& ack) { Data::Take(ack); };
    const auto refused = [req](const std::string& result) {
        if (result != Net::Result::EXPIRED) TakeBack(*req);
    };
    Ask<Net::HelperDanceReward>(req, take, refused, {.batched = true});
}

// The golden goblin

void Helper::CreateGoblin(bool isSpecial) {
    if (goblin) return;
    goblin = Global::Manager::Resource().LoadResource("Background/GoldenGoblin", true);
    goblin->SetWorldPosition(goblin->WorldPosition().WithX(tpRoot->WorldPosition().x));
    CallForTaps(!isSpecial);
    const Ref<TrackEntry> showUp = PlayGoblin("ShowUp");
    if (!isSpecial) return;
    // PlayGoblin has hooked up the change to Idle, which could cut into the Touch that comes at
    // 0.35 seconds.
    if (showUp) showUp->onComplete.Clear();
    Tweens::Later(goblin, 0.35f, Action(this, [this] { PlayGoblin("Touch"); }));
}

// The goblin plays that animation once, and then idles.
Ref<TrackEntry> Helper::PlayGoblin(std::string_view name) {
    if (!goblin) return nullptr;
    const Ref<TrackEntry> track = goblin->GetBelow<Figure>()->Play(0, name, false);
    if (track) track->onComplete.Add(On(this, &Helper::OnGBAniEnd));
    return track;
}

void Helper::OnGBAniEnd() {
    if (goblin) goblin->GetBelow<Figure>()->Play(0, "Idle", true);
}

void Helper::CallForTaps(bool calls) {
    if (const Ref<Node> call = goblin ? goblin->FindChild("Call") : nullptr) call->SetActive(calls);
}

void Helper::ReleaseGoblin() {
    Release(goblin);
}

}  // namespace App::Unit

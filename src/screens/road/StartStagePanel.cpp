/*
 * Flies the house over the road while the stage's number counts up, then tells the opener that it
 * has landed. Init makes the effects if there are none yet and starts the flight and the count
 * side by side. The end of the flight, not of the count, leads to Land, which runs the callback
 * and closes the panel.
 */
#include "screens/road/StartStagePanel.h"

#include "core/scene/Resource.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Typewriter.h"
#include "tables/Sounds.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(StartStagePanel) {
    FIELD(fxPivot, pivotPanel, labelJump, labelJumpStage);
}

namespace {

constexpr char FLY[] = "fly";
constexpr float FLIGHT_SCALE = 50;
constexpr float COUNT_DELAY = 1, COUNT_SECONDS = 1.5f;
constexpr int DROP_SOUND = 10023;
constexpr float DROP_VOLUME = 0.5f;

}  // namespace

void StartStagePanel::Init(UI_PANEL id, const Args& arguments) {
    BasePanel::Init(id, arguments);
    flight = data.Get<Opening>(0);
    // Made once and kept: on a later opening anim is already set, so its handlers are not added a
    // second time. If the making stops before anim is set, the check below lands at once.
    if (!anim) Guard("StartStagePanel.Init", [this] { MakeEffects(); });

    // Nothing but the flight's end would start the stage.
    if (!anim || !anim->Play(0, FLY, false)) return Land();
    Start(CountUp());
}

void StartStagePanel::MakeEffects() {
    fxWarp = Make<ZYUIPartclePlay>(fxPivot, "Effects/UI/eff_UI_rush");
    const Ref<Node> house = Global::Manager::Resource().LoadResource("Effects/Common/UI/eff_MapInTransition", false);
    Util::SetChild(pivotPanel->GetNode(), house);
    house->SetLocalPosition({});
    house->SetLocalScale(Vec3::One() * FLIGHT_SCALE);

    anim = house->Get<Figure>();
    anim->onComplete.Add(On(this, &StartStagePanel::OnAnimComplete));
    anim->onEvent.Add(On(this, &StartStagePanel::OnAnimEvent));
}

Routine StartStagePanel::CountUp() {
    labelJumpStage->SetText("");
    fxWarp->Play(false);
    labelJump->SetText(Util::UIText("UI_STAGE_JUMP"));
    labelJump->GetNode()->Get<Typewriter>()->ResetToBeginning();
    co_await Wait::Seconds(COUNT_DELAY);

    const Ref<ScaleTween> swell = labelJumpStage->GetNode()->Get<ScaleTween>();
    swell->Restart();
    // Stage 200 reads 100 at 0.75 seconds, halfway. The first turn, at time 0, would give 0 and is
    // lifted to 1.
    for (float time = 0; time < COUNT_SECONDS;) {
        labelJumpStage->SetText(
            std::to_string(std::max(1, ToInt(static_cast<float>(flight.stage) * time / COUNT_SECONDS))));
        time += Time::PHYSICS_STEP;
        co_await Wait::Physics();
    }
    // The loop ends before the fraction reaches 1, so the true number has to be written here.
    labelJumpStage->SetText(std::to_string(flight.stage));
    // The swelling may be stopped at any size, so the scale is put back by hand.
    swell->SetEnabled(false);
    labelJumpStage->GetNode()->SetLocalScale(Vec3::One());
}

void StartStagePanel::OnAnimComplete(const Ref<TrackEntry>& track) {
    if (track->Name() == FLY) Land();
}

void StartStagePanel::OnAnimEvent(const Ref<TrackEntry>& track, const std::string& event) {
    if (track == anim->Current() && event == "House_Fly_Drop") Table::PlaySound(DROP_SOUND, DROP_VOLUME);
}

void StartStagePanel::Land() {
    // The callback leaves the field before it runs, so a second landing cannot run it again.
    Guard("StartStagePanel.Land", std::exchange(flight.onLanded, nullptr));
    GetNode()->SetActive(false);
    EndPanel();
}

/*
 * Plays a scene in two skeletal layers with the party's figures between them, then fades out and
 * closes. OnCreate loads the layers and ties the seats to the front one; Init then seats the party
 * of the mission it was opened with and starts both layers. From there the front layer leads: its
 * events trigger sounds, effects and the hiding of the figures, and its end leads to Leave, whose
 * fade closes the panel when finished.
 */
#include "screens/missions/MissionPelloranPanel.h"

#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/tween/TweenKinds.h"
#include "model/user/User.h"
#include "ui/widgets/UISkeletonCharactersManager.h"

DESCRIBE(MissionPelloranPanel) {
    FIELD(animManager, panelBack, panelFront, buttonClose, background, initPosition, timeScale);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

constexpr float LAYER_SCALE = 100, FIGURE_SCALE = 57;

constexpr std::pair<std::string_view, const char*> SOUNDS[] = {{"sound0", "Sound/UI/Pelloran_Trumpet"},
                                                               {"sound1", "Sound/UI/Pelloran_Step"},
                                                               {"sound2", "Sound/UI/Pelloran_Wing"},
                                                               {"sound3", "Sound/UI/Pelloran_Fly"}};

}  // namespace

void MissionPelloranPanel::OnCreate() {
    pelloranBack = LoadLayer("Effects/Common/Skeletal/Pelloran_Back", panelBack);
    pelloranFront = LoadLayer("Effects/Common/Skeletal/Pelloran_Front", panelFront);
    pelloranFront->onEvent.Add(this, [this](const auto&, const std::string& name) { OnAnimEvent(name); });
    // The end is reached by the "end" event or by completion, whichever comes first; Leave ignores
    // the second.
    pelloranFront->onComplete.Add(On(this, &Self::Leave));
    background->Get<FadeTween>()->onFinished.Add(this, [this] { EndPanel(); });
    // Must come after the front layer is loaded, since the seats are taken out of it.
    MakeSeats();
}

Ref<Figure> MissionPelloranPanel::LoadLayer(const char* path, const Ref<Node>& parent) const {
    const Ref<Node> layer = Instantiate(path, parent);
    layer->SetLocalPosition(initPosition);
    layer->SetLocalScale(Vec3::One() * LAYER_SCALE);
    const Ref<Figure> figure = layer->GetBelow<Figure>();
    figure->timeScale = timeScale;
    return figure;
}

// The seats come with the front layer, whose bones of the same names move them.
void MissionPelloranPanel::MakeSeats() {
    seats = pelloranFront->GetNode()->Parent()->FindChild("root");
    // The seats move over to the node that holds the figures but keep their place in the world. As
    // they no longer hang below the front layer, each has to follow its bone by name.
    seats->SetParent(animManager->GetNode(), Node::KEEP_WORLD);
    for (const Ref<Node>& seat : seats->Children()) pelloranFront->Follow(seat->Name(), seat);
}

void MissionPelloranPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // The fade is held at its beginning, because its end closes the panel; only Leave sets it
    // going.
    background->Get<FadeTween>()->SetEnabled(false);
    background->Get<FadeTween>()->ResetToBeginning();
    panelBack->SetActive(true);
    // Both layers have to be active before playing starts: Leave returns early when the front one
    // is not, and the failed start below would then never close the panel.
    panelFront->SetActive(true);
    const auto mission = Global::Data::User().GetMission(data.Get<Opening>(0).mission);
    // A mission that is gone, or has no details, gives an empty party; the scene still plays, with
    // empty seats.
    SeatParty(mission && mission->missionInfo ? mission->missionInfo->characters : std::vector<int>());
    pelloranBack->Play(0, "idle", false);
    if (!pelloranFront->Play(0, "idle", false)) Leave();
}

void MissionPelloranPanel::SeatParty(const std::vector<int>& party) {
    animManager->Init();
    for (size_t i = 0; i < party.size(); ++i) {
        auto placing = UISkeletonCharactersManager::Placing::OfOwn(party[i]);
        placing.animName = "run";
        placing.scale = FIGURE_SCALE;
        placing.timeScale = timeScale;
        placing.isDirectionDefault = false;
        animManager->SetCharacter(placing);
        // Slots count from 1 in two digits, so the first hero sits on "char_slot_01". Without a
        // slot of that number the hero is not moved to a seat.
        if (const auto seat = seats->FindChild(Text::Format("char_slot_{0:00}", i + 1)))
            animManager->SetCharacterParent(party[i], seat);
    }
}

void MissionPelloranPanel::OnAnimEvent(const std::string& name) {
    if (name == "char_hide") animManager->RemoveCharacters();
    if (name == "end") Leave();
    // The event's name is the key for both the sound and the effects. A name that is missing in
    // either place is passed over, so an effect needs only a node of that name below "FxList".
    const auto sound = std::ranges::find(SOUNDS, name, &std::pair<std::string_view, const char*>::first);
    if (sound != std::end(SOUNDS)) GameOption::PlayEffect(Audio::Clip(sound->second));
    if (const auto effects = pelloranFront->GetNode()->Parent()->FindPath("FxList/" + name)) Effect::PlayAll(effects);
}

// The scene ends so, too, when it has no such event or cannot be played at all.
void MissionPelloranPanel::Leave() {
    // The front layer's active state marks whether the scene is still on. Without this check a
    // second call would start the fade over.
    if (!panelFront->IsActive()) return;
    panelBack->SetActive(false);
    panelFront->SetActive(false);
    animManager->RemoveCharacters();
    background->Get<FadeTween>()->Restart();
}

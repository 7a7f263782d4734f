/*
 * Places a speech bubble over its speaker and moves it along each late frame. ShowMessage fills
 * the widgets and calls Open, which finds the cameras of the battle and of the interface, makes
 * room above overlapping bubbles and enters this one in a list they share. Follow converts the
 * speaker's point from one camera to the other. While a camera is missing, OnLateFrame tries Open
 * again as long as the target is there.
 */
#include "battle/show/DialogueText.h"

#include "core/enums/HELPER.h"
#include "engine/base/Service.h"
#include "engine/draw/Aside.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Label.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Node.h"
#include "tables/texts/Portraits.h"

DESCRIBE(DialogueText) {
    FIELD(widgets, charIcon, monsterIcon, bubbleSpirte, labelContents, tail);
}

namespace {

constexpr float magicNum = 130;  // turns a bubble's width into its reach to either side, in world units
constexpr float RAISE = 0.9f;
constexpr float ABOVE_BARS = 3.6f;  // of the party, and above most of its numbers
constexpr float BUTTONS = 1.5f;     // at either edge of the screen, in world units
constexpr float CORNER = 34;        // of the bubble, which the tail keeps clear of
constexpr int BANDS = 6, BAND_DEPTH = 10;

struct OpenBubbles {
    std::vector<Lease<DialogueText>> pList;  // in the order they were placed
    int bubbleCount = 0;
};

void Unlist(const DialogueText* bubble) {
    std::erase_if(Service<OpenBubbles>().pList,
                  [&](const Lease<DialogueText>& listed) { return !listed || listed == bubble; });
}

}  // namespace

void DialogueText::ShowMessage(std::string text, const Ref<Node>& target, Vec3 pos, int idx) {
    Target = target;
    Pos1 = {0, pos.y};
    charIcon->OwnNode().SetActive(idx > 0);
    monsterIcon->OwnNode().SetActive(idx == 0);
    if (idx > 0)
        charIcon->SetSpriteName("S_" + (idx == App::Enum::HELPER::CHAR_INDEX ? Util::GetHelperIconOnly(idx)
                                                                             : Util::GetCharacterIconOnly(idx)));
    labelContents->SetText(text);
    Open();
}

void DialogueText::Open() {
    // Keeps the bubble from dodging itself, and drops expired entries, which the loop below would
    // use unchecked.
    Unlist(this);
    worldCam = Target ? Camera::Drawing(Target->GetLayer()) : nullptr;
    guiCam = worldCam ? Camera::Drawing(OwnNode().GetLayer()) : nullptr;
    bEnable = worldCam && guiCam;
    if (!bEnable) return;
    width = bubbleSpirte->Size().x / magicNum;
    lowest = ABOVE_BARS;
    // Sets position, which the loop compares, and shown, which later bubbles read. A raise found
    // below takes effect at the next Follow.
    Follow();

    OpenBubbles& open = Service<OpenBubbles>();
    bool isRaised = false;
    for (const Lease<DialogueText>& other : open.pList) {
        // Widths reach to one side: with 2 and 1.5, bubbles overlap when their middles are less
        // than 3.5 apart.
        if (std::abs(other->position.x - position.x) >= other->width + width) continue;
        // Over bubbles that are all raised themselves, Pos1 stays as it is and lowest alone lifts
        // this one: above one shown at 3.6 it becomes 4.5.
        isRaised |= !other->isAdjustHeight;
        lowest = std::max(lowest, other->shown.y + RAISE);
    }
    if (isRaised) {
        isAdjustHeight = true;
        Pos1.y += RAISE;
    }

    int depth = open.bubbleCount * BAND_DEPTH;
    // The third bubble opened gets depths 21, 22 and so on; the seventh starts at 1 again.
    for (const Ref<Node>& widget : widgets) widget->depth = ++depth;
    open.bubbleCount = (open.bubbleCount + 1) % BANDS;
    open.pList.push_back(this);
}

void DialogueText::Follow() {
    bEnable = Target && worldCam && guiCam;
    if (!bEnable) return;
    const Vec3 speaker = Target->WorldPosition() + Vec3(Aside::Of(*Target).x, 0);
    position = speaker + Pos1;
    const float centre = worldCam->ViewCentre().x, reach = worldCam->HalfWidth() - width;
    position.x = std::max(position.x, centre - reach);
    // With centre 0, half width 10 and width 2, reach is 8 and room 6.5, so a speaker at 9 keeps
    // position 9 while the bubble is shown at 6.5. The floor of 0 keeps the bounds of std::clamp
    // in order and centres a bubble too wide for the view.
    const float room = std::max(reach - BUTTONS, 0.0f);
    shown = {std::clamp(position.x, centre - room, centre + room), std::max(position.y, lowest)};
    const auto inInterface = [this](Vec3 point) { return guiCam->ViewportToWorld(worldCam->WorldToViewport(point)); };
    const float growth = Screen::Units().y / Screen::DESIGN_SIZE.y * worldCam->SetSize() / worldCam->OrthographicSize();
    OwnNode().SetLocalScale(Vec3::All(growth));  // as its speaker's in a tall window
    OwnNode().SetWorldPosition(inInterface(shown).WithZ(-1));

    // Needs the scale and position set just above, as it measures in the bubble's own units.
    const float speakerX = OwnNode().ToLocal(inInterface(speaker)).x;
    const float straight = bubbleSpirte->Size().x / 2 - CORNER;
    tail->SetLocalPosition(tail->LocalPosition().WithX(std::clamp(speakerX, -straight, straight)));
}

// After the battle has stepped, so that it does not trail its speaker by a frame.
void DialogueText::OnLateFrame() {
    if (bEnable)
        Follow();
    else if (Target)
        Open();
}

void DialogueText::OnDisable() {
    // A hidden bubble must not push later ones upwards.
    Unlist(this);
}

/*
 * Adds animated opening and closing to BasePanel. Init prepares ground, frames and sizes, then
 * starts the tweens that openType calls for. EndPanel plays them backwards, and their end leads to
 * EndPanelImmediately, which closes the id, hides the node and gives camera and main UI back;
 * OpenType::None goes there directly. While the tweens run, closing turns further calls of
 * EndPanel away, and closeAction waits for the end.
 */
#include "ui/panels/base/TSBasePanel.h"

#include "core/links/Application.h"
#include "engine/content/Scenes.h"
#include "engine/content/Template.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Layout.h"
#include "ui/helpers/IPhoneXAnchorWidget.h"
#include "ui/helpers/ScreenFit.h"
#include "ui/panels/Panel.h"

DESCRIBE(TSBasePanel) {
    FIELD(openType, isNeedBG, popupOpenTweenDuration);
    OPTIONAL_FIELD(frames, mainPanel, bg, barrier);
    METHOD(UpdateFrameAnchors);
}

namespace {

constexpr float GROUND_PAD = 15;
constexpr int LEADING_GROUP = 1;
// Closing takes this share of the opening's time.
constexpr float POPUP_CLOSING = 0.5f, GROUND_CLOSING = 0.25f;

// There is no battle and no main screen yet.
bool IsStartingUp() {
    return Scenes::ActiveName() == "Logo" || Scenes::ActiveName() == "AppMain";
}

// On a screen higher than 16:9 windows are larger. A page that would be nearly empty there stands before the battle, as
// high as it is useful; one with scenery of its own fills the screen.
void FitHighScreen(Node& root, const Node& content, bool isBeforeBattle) {
    const Vec2 written = content.placement.size.value_or(Vec2());
    // The offset counts on both sides, so content 600 wide that stands 20 off centre asks for 640.
    if (written.x > 0 && written.y > 0)
        ScreenFit::Grow(root, written.x + 2 * std::abs(content.LocalPosition().x));
    else if (isBeforeBattle)
        ScreenFit::LimitHeight(root);
}

}  // namespace

TSBasePanel::TSBasePanel() {
    panelType = App::Enum::PANEL_TYPE::SUB_PAGE;
}

TSBasePanel::~TSBasePanel() = default;

void TSBasePanel::Init(UI_PANEL id, const Args& arguments) {
    BasePanel::Init(id, arguments);
    // EndPanel sets this and only a new opening clears it; left true, the panel could not be
    // closed again.
    closing = false;
    // An action left from the last opening must not run at the end of this one. With
    // OpenType::None this class neither runs nor clears it.
    if (openType != OpenType::None) closeAction = nullptr;

    SetUIBackground();
    SetUpFrames();
    ConvertBackground();
    Screen::Resized().Add(On(this, &TSBasePanel::ConvertBackground));
    if (const auto widget = GetNode()->GetBelow<IPhoneXAnchorWidget>(Node::SHOWN_ONLY)) widget->SetWidget();
    PlayOpeningTweens();

    if (IsStartingUp() || openType == OpenType::PopupNormal) return;
    Global::UI::Panel().SetCameraBlur(true);
    Global::UI::Panel().ToggleMainUI(false, false);
}

void TSBasePanel::SetUIBackground() {
    // The ground is made at the first opening and reused by later ones. It goes beside mainPanel,
    // or below the panel's own node when there is no separate content.
    if (!bg && isNeedBG) {
        const bool hasContent = mainPanel && mainPanel != GetNode();
        barrier = Instantiate("UI/UIBackground", hasContent ? mainPanel->Parent() : GetNode());
        barrier->SetAsFirstSibling();
        bg = barrier->Get<Sprite>();
    }
    if (!bg || bgOpenTween) return;
    bgOpenTween = bg->GetNode()->Get<FadeTween>();
    if (!bgOpenTween) return;
    bgOpenTween->from = 0;
    // Kept because playing overwrites the tween's duration. Read again after a full-screen close,
    // a written 0.4 would come back as 0.1.
    bgOpenTweenDuration = bgOpenTween->duration;
}

void TSBasePanel::SetUpFrames() {
    if (!frames) frames = GetNode()->FindChild("Frames");
    if (!frames) return;
    ScreenFit::MakeOpaqueBesideNotch(frames);
    CallRepeating("UpdateFrameAnchors", 1, 1);
    if (framesOpenTween) return;
    framesOpenTween = frames->GetOrAdd<FadeTween>();
    framesOpenTween->from = 0;
    framesOpenTween->to = 1;
    framesOpenTween->duration = App::UI::Panel::OpenDuration;
}

void TSBasePanel::ConvertBackground() {
    if (openType != OpenType::None && isNeedBG && mainPanel) FitHighScreen(OwnNode(), *mainPanel, bg && bg->backdrop);
    if (!bg || !barrier) return;
    Vec2 size = ScreenFit::SizeFor(OwnNode(), GROUND_PAD);
    // Dividing by the scale turns screen units into the page's own: 1280 at a scale of 0.8 gives
    // 1600, and 1615 with the pad.
    size.y = std::max(size.y, Screen::Units().y / OwnNode().LocalScale().y + GROUND_PAD);  // the page may be less high
    if (!bg->tiled) bg->SetSize(size);
    barrier->touchSize = size;
}

void TSBasePanel::UpdateFrameAnchors() {
    if (!frames || !GetNode()->IsActiveInHierarchy()) return;
    UpdateMainWidgetAnchors();
    Layout::Settle(*frames);
}

void TSBasePanel::PlayOpeningTweens() {
    if (openType == OpenType::FullScreen) {
        OpenFullScreen();
    } else if (IsPopup()) {
        if (openingTweens.empty()) openingTweens = mainPanel->GetAll<Tween>();
        PlayPopupTweens(true, On(this, &TSBasePanel::OpenAniEndEvent));
    } else if (bgOpenTween && panel == UI_PANEL::SHOP_PANEL) {
        Global::UI::Panel().SetCameraBlurInterval(true);
    }
}

void TSBasePanel::OpenFullScreen() {
    // The content stays hidden while the ground fades in; OpenAniEndEvent shows it.
    mainPanel->SetActive(false);
    if (framesOpenTween) framesOpenTween->Restart();
    bgOpenTween->duration = bgOpenTweenDuration;
    bgOpenTween->onFinished.Set(On(this, &TSBasePanel::OpenAniEndEvent));
    bgOpenTween->Restart();
}

void TSBasePanel::PlayPopupTweens(bool forward, Action finished) {
    if (openingTweens.empty()) throw GameError("The popup " + EnumName(panel) + " has no tween on its mainPanel");
    const auto first = std::ranges::find_if(openingTweens, [](auto& tween) { return tween->group == LEADING_GROUP; });
    // One tween speaks for the whole popup: the first of LEADING_GROUP, or else the first in the
    // list. Its end alone reports that the animation is over.
    const Ref<Tween> leading = first == openingTweens.end() ? openingTweens.front() : *first;
    // Must come before the loop, which overwrites the durations. A length of 0.3 gives 0.3 for
    // opening and 0.15 for closing.
    if (popupOpenTweenDuration <= 0) popupOpenTweenDuration = leading->duration;

    for (const Ref<Tween>& tween : openingTweens) {
        // Drops the callback of the last play, so closing in the middle of an opening doesn't also
        // run OpenAniEndEvent.
        tween->onFinished.Clear();
        tween->duration = popupOpenTweenDuration * (forward ? 1 : POPUP_CLOSING);
        if (forward) tween->ResetToBeginning();
        tween->Play(forward);
    }
    // Added after the loop, since the loop clears the leading tween's callbacks too.
    leading->onFinished.Add(std::move(finished));

    if (!bgOpenTween) return;
    bgOpenTween->duration = leading->duration;
    if (forward) bgOpenTween->ResetToBeginning();
    bgOpenTween->Play(forward);
}

void TSBasePanel::OpenAniEndEvent() {
    if (mainPanel) {
        mainPanel->SetActive(true);
        mainPanel->SetLocalScale(Vec3::One());
    }
    if (bgOpenTween) Global::UI::Panel().SetCameraBlurInterval(true);
}

void TSBasePanel::EndPanel() {
    if (!IsShown() || closing) return;
    if (openType == OpenType::None) return EndPanelImmediately();
    closing = true;
    if (openType == OpenType::FullScreen) return CloseFullScreen();

    const Action finish(this, [this] {
        // Taken out before the panel ends, because a listener of onFinshed may open it again, and
        // Init would then clear the action.
        const Action action = std::exchange(closeAction, nullptr);
        EndPanelImmediately();
        action();
    });
    // Tweens of hidden content would never end.
    if (mainPanel->IsActiveInHierarchy())
        PlayPopupTweens(false, finish);
    else
        finish();
}

void TSBasePanel::CloseFullScreen() {
    mainPanel->SetActive(false);
    if (framesOpenTween) framesOpenTween->PlayReverse();
    bgOpenTween->duration = bgOpenTweenDuration * GROUND_CLOSING;
    bgOpenTween->onFinished.Set(On(this, &TSBasePanel::FinishFullScreen));
    bgOpenTween->PlayReverse();
}

void TSBasePanel::FinishFullScreen() {
    // Here the action runs before the panel is closed, unlike in a popup. It may itself end this
    // opening, and the lease then keeps a newer one from being closed in its place.
    const Lease opening(this);
    Guard("a screen's close action", std::exchange(closeAction, nullptr));
    if (opening) EndPanelImmediately();
}

void TSBasePanel::EndPanelImmediately() {
    if (!IsShown()) return;
    BasePanel::EndPanel();
    if (IsShown()) return;  // whoever heard of the end has opened it again
    GetNode()->SetActive(false);
    // Matches the early return in Init, which leaves blur and main UI alone during start-up.
    if (IsStartingUp()) return;

    App::UI::Panel& panels = Global::UI::Panel();
    panels.SetMainPanelUserAssetInfoPanel(0, 0);
    panels.SetCameraBlur(false);
    // A plain popup hid nothing, but may have outlived a screen that did.
    if (openType != OpenType::PopupNormal || panels.IsMainUIDue()) panels.ToggleMainUI(true, false);
    if (panel == UI_PANEL::BLACKOUT_PANEL) Core::Application::Inst().StartBGM();
}

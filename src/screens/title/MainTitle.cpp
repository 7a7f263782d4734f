#include "screens/title/MainTitle.h"

#include "core/Global.h"
#include "core/settings/Const.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Sound.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Progress.h"
#include "screens/title/EnterGame.h"
#include "tables/Tables.h"
#include "ui/helpers/TallPlace.h"
#include "ui/localisation/TitleLogo.h"
#include "ui/panels/Panel.h"

DESCRIBE(MainTitle) {
    FIELD(progressBar, progressBarFill, labelVersion, labelProgress, goStart, buttonStart, titleIcon, titleLogoWidget,
          versionWidget, bottomLogoWidget, GOBeastGrp, GOAnchor_Center, GOAncher_RightBottom, SPBG);
    METHOD(GoOnAlone);
    CLICK(buttonStart, OnClickedStart);
}

void MainTitle::OnCreate() {
    isBackAgain = Table::Loaded();
    titleIcon->GetNode()->SetActive(false);
    PlaceWidgets();

    GOBeastGrp->SetActive(false);
    GOAnchor_Center->SetActive(true);
    GOAncher_RightBottom->SetActive(true);
    SetTitleLog();
    SetTitleImageName();
    Screen::Resized().Add(On(this, &MainTitle::SetTitleImageName));

    progressBarFill->GetNode()->SetActive(true);
    progressBarFill->SetValue(0);
    goStart->SetActive(false);
    labelProgress->isNotChange = true;
    labelProgress->SetFont(Global::Info().Language == "TH" ? "Font/NotoSansThaiBold" : "Font/NanumBarunGothicBold");
}

// While it is made, nothing on the node can be heard yet.
void MainTitle::OnStart() {
    if (GameOption::Bgm()) GetNode()->Get<Sound>()->Play();
}

void MainTitle::PlaceWidgets() {
    const auto place = [](Node& widget, float usual, float besideNotch) {
        widget.placement.right = -(Global::IsIPhoneX ? besideNotch : usual);
        Layout::Refresh(widget);
    };
    place(*titleLogoWidget, 25, 200);
    place(*bottomLogoWidget, 242, 151);
    place(*versionWidget, 15, -180);
}

void MainTitle::SetTitleLog() {
    const std::string& branch = Global::Info().Branch;
    labelVersion->SetText(branch == "live" ? Const::FullVersion() : branch + "." + Const::FullVersion());
}

// The picture comes in two cuts, so that neither is visibly squeezed, and as a poster for tall windows.
void MainTitle::SetTitleImageName() {
    constexpr float NARROW_CUT_UP_TO = 1380;
    const bool isTall = TallPlace::IsWindowTall();
    SPBG->SetArt(isTall ? "places/title_tall" : "Atlas/Common/title_img04");
    SPBG->GetNode()->SetActive(true);
    SPBG->MakePixelPerfect();
    if (isTall) return;

    const float width = BackgroundWidth(Screen::Size(), SPBG->GetNode()->size.x);
    if (width < NARROW_CUT_UP_TO) SPBG->SetArt("places/title");
    Layout::SetWidth(*SPBG->GetNode(), width);
}

float MainTitle::BackgroundWidth(Vec2 screen, float pictureWidth) {
    constexpr float WIDE_SHAPE = 1480.f / 720, WIDTH_OF_FULL_HD = 1440;
    const float shape = screen.x / screen.y;
    if (shape >= WIDE_SHAPE) return pictureWidth * shape / WIDE_SHAPE;
    if (screen.x * 9 < screen.y * 16) return Screen::DESIGN_SIZE.x;

    const float screenWidth = screen.x * Screen::DESIGN_SIZE.y / screen.y;
    return screen.y == 1080 || screen.y == 1440 ? std::max(WIDTH_OF_FULL_HD, screenWidth) : screenWidth;
}

void MainTitle::OnFrame() {
    constexpr float SECONDS_A_DOT = 0.3f;
    constexpr int MOST_DOTS = 4;
    if (isEnd || (time += Time::Delta()) <= SECONDS_A_DOT) return;
    time = 0;
    dot = (dot + 1) % (MOST_DOTS + 1);
    if (!originText.empty()) labelProgress->SetText(originText + std::string(dot, '.'));
}

void MainTitle::SetProgressLabel(const std::string& message) {
    labelProgress->GetNode()->SetActive(true);
    dot = 0;
    labelProgress->SetText(originText = message);
}

void MainTitle::SetProcess(int now, int max) {
    progressBarFill->SetValue(static_cast<float>(now) / static_cast<float>(max));
    if (progressBarFill->Value() != 1) progressBar->SetActive(true);
}

void MainTitle::SetTitleLogo() {
    titleIcon->GetNode()->SetActive(true);
    titleIcon->SetArt(Util::GetTitleLoge());
    titleIcon->MakePixelPerfect();
    titleIcon->GetNode()->SetLocalScale({0.8f, 0.8f, 1});
}

void MainTitle::EndLoading() {
    isEnd = true;
    labelProgress->SetText("");
    labelProgress->GetNode()->SetActive(false);
}

// Nobody may be there to touch it in power-saving mode, or after a lost line.
void MainTitle::SetLabelTouch() {
    constexpr float SECONDS_TO_TOUCH = 60;
    goStart->SetActive(true);
    progressBar->SetActive(false);
    progressBarFill->GetNode()->SetActive(false);
    if (Global::UI::Panel().IsActivePowerSavingMode())
        EnterGame();
    else if (isBackAgain)
        CallRepeating("GoOnAlone", SECONDS_TO_TOUCH, SECONDS_TO_TOUCH);
}

void MainTitle::GoOnAlone() {
    if (Global::UI::Panel().IsNoneControl()) EnterGame();
}

void MainTitle::OnClickedStart() {
    EnterGame();
}

void MainTitle::ReleaseTitleTexture() {
    SPBG->SetPicture(nullptr);
}

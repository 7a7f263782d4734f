/*
 * Shows displays straight under the UI root: logos, title, still images and the intro comic, each
 * loaded through ShowDisplay rather than opened as a panel. A logo runs the caller's callback when
 * its tween ends. Title, still image and comic are held in fields, and the later calls work on
 * those.
 */
#include "core/log/AppLogger.h"
#include "core/scene/Resource.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Touch.h"
#include "tables/rows/CStillImage.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/panels/links/StageScreens.h"

namespace App::UI {

Ref<Node> Panel::ShowDisplay(std::string_view path) {
    const Ref<Node>& root = UIRoot();
    return Util::SetChild(root, Global::Manager::Resource().LoadUiResource(path, true));
}

// The templates give the pictures their sizes, and their grounds follow the screen.
void Panel::PlayLogo(std::string_view path, Action callback, bool hidesAfter) {
    const Ref<Node> logo = ShowDisplay(path);
    const Ref<Tween> tween = logo->GetBelow<Tween>();
    // Set before Restart so that the end is not missed. Without a callback the logo stays, even
    // with hidesAfter; with one, shown is tested afterwards because the callback may have
    // destroyed the logo.
    tween->onFinished.Set([shown = Lease(logo), callback, hidesAfter] {
        if (!callback) return;
        callback();
        if (shown && hidesAfter) shown->SetActive(false);
    });
    tween->Restart();
}

void Panel::ShowLogo(Action callback) {
    PlayLogo("UI/Logo", std::move(callback), true);
}

void Panel::ShowLogo2(Action callback) {
    PlayLogo("UI/Logo2", std::move(callback), true);
}

void Panel::ShowLogo3(Action callback) {
    PlayLogo("UI/Logo3", std::move(callback), false);
}

void Panel::ShowTitle() {
    titleScene = ShowDisplay("UI/MainTitle");
    Util::ChangeLayersRecursively(titleScene, "UI MainPanel");
}

void Panel::ShowTitleLogo() {
    // ShowTitle must have run, as titleScene is not tested; the same holds for ShowTitleLoadEnd
    // and ShowTitleTouchTheScreen.
    titleScene->Get<IMainTitle>()->SetTitleLogo();
}

void Panel::ShowTitleProcess(int now, int max) {
    // Before there is a title the progress goes to the log, as 3/10 for now 3 and max 10.
    if (titleScene)
        titleScene->Get<IMainTitle>()->SetProcess(now, max);
    else
        AppLogger::Info("{0}/{1}", now, max);
}

void Panel::ShowTitleProcessLabel(const std::string& message) {
    if (titleScene && SceneName() == "AppMain") titleScene->Get<IMainTitle>()->SetProgressLabel(message);
}

void Panel::ShowTitleLoadEnd() {
    titleScene->Get<IMainTitle>()->EndLoading();
}

void Panel::ShowTitleTouchTheScreen() {
    titleScene->Get<IMainTitle>()->SetLabelTouch();
}

void Panel::ReleaseTitleTexture() {
    if (titleScene) titleScene->Get<IMainTitle>()->ReleaseTitleTexture();
}

void Panel::ShowStillImg(const TBL::Data::CStillImage& item) {
    CloseStillImg();
    nowStillImg = ShowDisplay(item.PrefabPath());
}

void Panel::CloseStillImg() {
    if (!nowStillImg) return;
    nowStillImg->SetActive(false);
    Global::Manager::Resource().Release(nowStillImg, true);
}

bool Panel::IsStillImgAt(Vec2 point) const {
    // Only the node in front counts: one from another display lying over the image makes this
    // false.
    const Ref<Node> front = Touch::At(point);
    return nowStillImg && front && front->IsBelow(*nowStillImg) && Touch::IsMeant(front, point);
}

void Panel::ShowComic(bool isOption) {
    // While a comic is held, a second call changes nothing, and its isOption is ignored.
    if (comic) return;
    comic = ShowDisplay("UI/Still/IntroComic");
    comic->Get<IComicPanel>()->Init(isOption);
}

void Panel::CloseComic() {
    if (!comic) return;
    Global::Manager::Resource().Release(comic, true);
    Pictures::UnloadUnused();
}

}  // namespace App::UI

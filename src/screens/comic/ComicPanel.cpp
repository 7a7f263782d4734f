/*
 * Plays a five-page comic as a chain of routines. setPage puts a page into its starting state and
 * starts PlayPage, which waits for that page's own routine and then either shows the buttons or
 * closes the comic. The page routines are built from TextScroll, playObject and playSpriteList,
 * which run one after another. Skipping does not stop the chain: flags and shorter slides let it
 * run quickly to its normal end.
 */
#include "screens/comic/ComicPanel.h"

#include "battle/managers/Battle.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/system/Prefs.h"
#include "model/user/User.h"
#include "modes/Scenario.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/helpers/ShowOnly.h"
#include "ui/helpers/TallPlace.h"
#include "ui/panels/Panel.h"

// s4_Panels must hold exactly four textures, because pictures are matched to SCENES by position
// and page 4 gives a start to each of the four.
DESCRIBE(ComicPanel) {
    FIELD(s1_Unlit, s1_Panel1, s1_labelLine1, s1_labelLine2, s2_Panel1, s2_labelLine1, s2_labelLine2, s2_labelLine3,
          s2_Grp1, s3_Panel1, s3_Panel2, s3_labelLine1, s3_labelLine2, s3_labelLine3, s3_Grp1, s4_Panels, s4_Panel2,
          s4_labelLine1, s4_labelLine2, s4_Grp1, s5_Panel1, s5_labelLine1, s5_labelLine2, labelNext, buttonSkipAll,
          buttonSkipOne, buttonPrev, buttonNext, grpList, grpOff);
    CLICK(buttonSkipAll, OnClickedSkipAll);
    CLICK(buttonSkipOne, OnClickedSkipOne);
    CLICK(buttonPrev, OnClickedPrev);
}

namespace {

// In the order of ComicPanel::Pictures.
constexpr const char* SCENES[] = {"1_01", "2_01", "3_01", "3_02", "4_01", "4_02", "4_03", "4_04", "4_05", "5_01"};
constexpr const char* SEEN_KEY = "ComicView";
constexpr float SLIDE = 0.5f, HURRIED_SLIDE = 0.005f;

}  // namespace

void ComicPanel::Init(bool isOption) {
    isOpt = isOption;

    // A resize can switch between upright and wide windows, so the pictures are chosen again each
    // time.
    Screen::Resized().Add(On(this, &ComicPanel::ShowPictures));
    ShowPictures();

    isEnd = false;
    grpOff->SetActive(false);
    setPage(1);
}

void ComicPanel::End() {
    // Closing the comic may drop the last reference to this object, so one is held until the
    // method returns.
    const Ref<ComicPanel> keep(this);
    for (const Ref<Texture>& picture : Pictures()) picture->SetPicture(nullptr);
    // This texture is not among Pictures() and has to be cleared on its own.
    s1_Unlit->SetPicture(nullptr);
    Global::Data::User().IsViewComic = true;
    if (const auto story = Global::Manager::Battle().Scenario().As<App::Game::Scenario>(); story && OpensTheGame())
        Guard("ComicPanel.End", [&] { story->setInitStillImage(); });
    GetNode()->SetActive(false);
    Global::UI::Panel().CloseComic();
}

void ComicPanel::SetComicView(int seen) {
    Prefs::SetInt(SEEN_KEY, seen);
}

bool ComicPanel::IsComicView() {
    return Prefs::GetInt(SEEN_KEY) == 1;
}

// True for a player whose highest level is still 1, unless the comic was opened from the options.
// It decides the last button's text and whether End calls on the scenario.
bool ComicPanel::OpensTheGame() const {
    return !isOpt && Global::Data::User().MaxLv() == 1;
}

void ComicPanel::OnClickedNext() {
    if (currentPage < std::ssize(grpList)) setPage(currentPage + 1);
}

void ComicPanel::OnClickedPrev() {
    if (currentPage > 1) setPage(currentPage - 1);
}

void ComicPanel::OnClickedSkipOne() {
    cancelTyping = true;
    setTimePage(currentPage, HURRIED_SLIDE);
}

void ComicPanel::OnClickedSkipAll() {
    // Once the buttons are up the page's routine is over and nothing would read isEnd any more, so
    // the comic is closed at once. Before that, isEnd makes PlayPage close it after the current
    // page; the later pages are not played.
    if (isFinish) return End();
    grpOff->SetActive(true);
    isEnd = true;
    OnClickedSkipOne();
}

void ComicPanel::ShowPictures() {
    const std::vector<Ref<Texture>> pictures = Pictures();
    for (size_t i = 0; i < std::size(SCENES); ++i) {
        const std::string art = std::string("Atlas/IntroComic/scene") + SCENES[i];
        // Not every scene needs upright art; where none is found, the usual picture is shown.
        const Picture* upright = TallPlace::IsWindowTall() ? ::Pictures::Find(art + "_tall") : nullptr;
        pictures.at(i)->SetPicture(upright ? upright : ::Pictures::Find(art));
    }
    s1_Unlit->SetPicture(s1_Panel1->GetPicture());
}

// The order must match SCENES: the four textures of s4_Panels take 4_01 to 4_04, and s4_Panel2
// takes 4_05.
std::vector<Ref<Texture>> ComicPanel::Pictures() const {
    std::vector<Ref<Texture>> all{s1_Panel1, s2_Panel1, s3_Panel1, s3_Panel2};
    all.insert(all.end(), s4_Panels.begin(), s4_Panels.end());
    all.insert(all.end(), {s4_Panel2, s5_Panel1});
    return all;
}

// The starts are local positions from which the slides set out, such as 2000 units to the side.
// Any number other than 1 to 4 gives page 5.
ComicPanel::Page ComicPanel::PageOf(int page) const {
    using Start = std::pair<Ref<Node>, Vec3>;
    const auto at = [](const auto& widget, float x, float y) { return Start(widget->GetNode(), {x, y, 0}); };
    switch (page) {
        case 1:
            return {&ComicPanel::Page1,
                    {s1_labelLine1, s1_labelLine2},
                    {at(s1_labelLine1, 0, 0), at(s1_labelLine2, 0, -204), at(s1_Panel1, 0, -2000)}};
        case 2:
            return {&ComicPanel::Page2,
                    {s2_labelLine1, s2_labelLine2, s2_labelLine3},
                    {at(s2_labelLine1, 0, 0), at(s2_labelLine2, 0, -204), at(s2_Panel1, 0, -2000), Start(s2_Grp1, {})}};
        case 3:
            return {&ComicPanel::Page3,
                    {s3_labelLine1, s3_labelLine2, s3_labelLine3},
                    {at(s3_labelLine1, 0, 260), at(s3_labelLine2, 0, -260), at(s3_Panel1, 0, -2000)}};
        case 4:
            return {&ComicPanel::Page4,
                    {s4_labelLine1, s4_labelLine2},
                    {at(s4_Panels.at(0), -2000, 0), at(s4_Panels.at(1), 2000, 128), at(s4_Panels.at(2), 2000, 0),
                     at(s4_Panels.at(3), 2000, -128), at(s4_Panel2, 0, -1000), Start(s4_Grp1, {0, 20, 0})}};
        default:
            return {&ComicPanel::Page5,
                    {s5_labelLine1, s5_labelLine2},
                    {at(s5_labelLine1, 0, 0), at(s5_labelLine2, 0, -236), at(s5_Panel1, 0, -2000)}};
    }
}

void ComicPanel::setPage(int page) {
    // The old page's routine must stop before anything is reset, or it would go on typing and
    // moving things on a page that has been left.
    sequence.Stop();
    currentPage = page;
    cancelTyping = isFinish = false;
    buttonPrev->SetActive(false);
    buttonNext->SetActive(false);

    const Page parts = PageOf(page);
    // Texts and positions are reset before the page is shown, so a page visited again does not
    // flash its finished state.
    for (const Ref<Label>& line : parts.lines) line->SetText("");
    for (const auto& [node, start] : parts.starts) node->SetLocalPosition(start);
    s3_Grp1->SetActive(false);
    Util::ShowOnly(grpList, page - 1);

    // Undoes the hurried slides that an earlier skip may have left on this page.
    setTimePage(page, SLIDE);
    sequence = Start(PlayPage(std::invoke(parts.play, this)));
}

// Reaches every slide below the page's group, so a node that playObject moves must lie there to be
// hurried. Pages count from 1, the list from 0.
void ComicPanel::setTimePage(int page, float duration) {
    for (const Ref<MoveTween>& slide : grpList.at(page - 1)->GetAllBelow<MoveTween>()) slide->duration = duration;
}

void ComicPanel::setButton() {
    isFinish = true;
    const bool isLast = currentPage == std::ssize(grpList);
    buttonPrev->SetActive(currentPage > 1);
    buttonNext->SetActive(true);
    labelNext->SetKey(!isLast ? "UI_NEXT_TEXT" : OpensTheGame() ? "UI_COMIC_TEXT_14" : "UI_COMIC_TEXT_15");
    // The same button leads on or closes the comic, so its click is set anew for each page.
    Util::Clicks(buttonNext).Set(On(this, isLast ? &ComicPanel::OnClickedExit : &ComicPanel::OnClickedNext));
}

Routine ComicPanel::PlayPage(Routine pageSequence) {
    co_await pageSequence;
    // isEnd is read only after the page has played, so a press of skip-all halfway through still
    // counts.
    if (isEnd)
        End();
    else
        setButton();
}

Routine ComicPanel::Page1() {
    co_await TextScroll(s1_labelLine1, 1, {2, 1.25f, true});
    co_await playObject(s1_Panel1->GetNode());
    co_await TextScroll(s1_labelLine2, 2, {0.44444445f});
}

Routine ComicPanel::Page2() {
    co_await TextScroll(s2_labelLine1, 3, {1.5555553f, 1.25f, true});
    co_await playObject(s2_Panel1->GetNode());
    co_await TextScroll(s2_labelLine2, 4, {3.1111107f, 1.5f});
    co_await playObject(s2_Grp1);
    co_await TextScroll(s2_labelLine3, 5, {3.555555f});
}

Routine ComicPanel::Page3() {
    co_await playObject(s3_Panel1->GetNode());
    co_await TextScroll(s3_labelLine1, 6, {3.555555f, 2});
    co_await TextScroll(s3_labelLine2, 7, {3.555555f, 3});
    // setPage hides this group, so it appears only now, after the second line.
    s3_Grp1->SetActive(true);
    co_await TextScroll(s3_labelLine3, 8, {2.8888886f});
}

Routine ComicPanel::Page4() {
    co_await playSpriteList(0.2f);
    co_await TextScroll(s4_labelLine1, 9, {5.1111107f, 2});
    co_await playObject(s4_Grp1);
    co_await playObject(s4_Panel2->GetNode());
    co_await TextScroll(s4_labelLine2, 10, {2.4444442f});
}

Routine ComicPanel::Page5() {
    co_await TextScroll(s5_labelLine1, 11, {0.25f, 0.5f, true});
    co_await playObject(s5_Panel1->GetNode());
    co_await TextScroll(s5_labelLine2, 12, {0.75f});
}

// Each letter appears in its final place, so that a centred line stands still while it is read.
Routine ComicPanel::TextScroll(Ref<Label> label, int textNo, Pace pace) {
    label->SetText(Util::UIText(Text::Format("UI_COMIC_TEXT_{0:00}", textNo)));
    // The first letter shows at once and the others are spread over the typing time: of 21 letters
    // in 2 seconds, 11 are visible after 1 second. A text of one letter or none skips the loop, as
    // does a typing time of 0, which is thus never a divisor.
    const int later = label->LetterCount() - 1;
    for (float time = 0; time < pace.typing && later > 0 && !cancelTyping; time += Time::Delta()) {
        label->visibleLetters = 1 + static_cast<int>(later * time / pace.typing);
        co_await Wait::Frame();
    }
    // Without a limit the whole text shows, also when typing was cut short.
    label->visibleLetters.reset();

    float rest = pace.rest;
    // At least one frame passes even with no rest or after a skip, so the full line is drawn
    // before the next step.
    do {
        rest -= Time::Delta();
        co_await Wait::Frame();
    } while (rest >= 0 && !cancelTyping);
    if (pace.slides) co_await playObject(label->GetNode());
}

// Restarts the node's slide and waits until the tween is no longer enabled, which marks its end.
Routine ComicPanel::playObject(Ref<Node> node) {
    const Ref<MoveTween> slide = node->Get<MoveTween>();
    slide->Restart();
    while (slide->IsEnabled()) co_await Wait::Frame();
}

Routine ComicPanel::playSpriteList(float delay) {
    // The panels overlap: with four and a delay of 0.2 they start at 0, 0.2, 0.4 and 0.6 seconds.
    // Only the last is waited for, as all slides on the page have the same duration.
    for (size_t i = 0; i + 1 < s4_Panels.size(); ++i) {
        s4_Panels[i]->GetNode()->Get<MoveTween>()->Restart();
        co_await Wait::Seconds(cancelTyping ? 0 : delay);
    }
    co_await playObject(s4_Panels.back()->GetNode());
}

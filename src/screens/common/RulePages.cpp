/*
 * Loads a group of the rule table and leafs through it. ShowGroup has CheckGroup collect and sort
 * the rows and CreatePage lay out the dots, then NavigateTO fills the texts and sets the buttons
 * for one page. The rows stay ready under originGroupID, so showing the same group again just
 * returns to its first page. NavigateTO needs a page inside the list.
 */
#include "screens/common/RulePages.h"

#include "engine/draw/Label.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Arranger.h"
#include "engine/widgets/ScrollView.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/widgets/Rows.h"

DESCRIBE(RulePages) {
    FIELD(nextButton, prevButton, subText, contentText, pageCirclePref, grid, mPanel);
    // A layout may lack these two, so NavigateTO tests them before use.
    OPTIONAL_FIELD(mainText, gridText);
    CLICK(nextButton, OnClickedNext);
    CLICK(prevButton, OnClickedPrev);
}

namespace {

constexpr int MAX_PAGE_COUNT = 4;  // with more, the buttons give way to the dots
constexpr float GAP_DISTANCE = 30;

void PlayDot(const Ref<Node>& circle, bool isOpen) {
    // The tweens sit on the dot's first child. All are switched off and rewound, and only the open
    // page's dot plays, so the one left behind falls back to its start.
    for (const Ref<Tween>& tween : circle->ChildAt(0)->GetAll<Tween>()) {
        tween->SetEnabled(false);
        tween->ResetToBeginning();
        if (isOpen) tween->Restart();
    }
}

}  // namespace

void RulePages::OnCreate() {
    // Kept because CreatePage moves the buttons for a large group and must put them back for a
    // small one.
    startPosPrev = prevButton->LocalPosition();
    startPosNext = nextButton->LocalPosition();
}

bool RulePages::ShowGroup(int group) {
    if (group != originGroupID) CheckGroup(group);
    if (!ruleBookList.empty()) NavigateTO(0);
    return !ruleBookList.empty();
}

void RulePages::ShowIn(TSBasePanel& popup, int group) {
    if (ShowGroup(group)) return;
    popup.EndPanel();
    Global::UI::Panel().ShowError(Util::UIText("UI_HELP_NO_PAGES_TEXT"));
}

void RulePages::CheckGroup(int group) {
    ruleBookList.clear();
    for (const auto [index, row] : Table::Reader().RuleBook)
        if (row.GroupID() == group) ruleBookList.push_back(row);
    // The sort is stable, so rows with the same page number keep the table's order.
    std::ranges::stable_sort(ruleBookList, {}, &TBL::Data::CRuleBook::PageNo);
    // A group without pages is stored as 0, so asking for it again searches the table anew.
    originGroupID = ruleBookList.empty() ? 0 : group;
    if (!ruleBookList.empty()) CreatePage();
}

void RulePages::CreatePage() {
    pageCircleList = ShowRows(grid->GetNode(), pageCirclePref, ruleBookList.size());
    prevButton->SetLocalPosition(startPosPrev);
    nextButton->SetLocalPosition(startPosNext);
    if (ruleBookList.size() <= MAX_PAGE_COUNT) return;
    // Five pages put the buttons at 150 and -150; up to four leave them at their first places.
    const float x = GAP_DISTANCE * static_cast<float>(ruleBookList.size());
    nextButton->SetLocalPosition({x, startPosNext.y, 0});
    prevButton->SetLocalPosition({-x, startPosNext.y, 0});
}

void RulePages::NavigateTO(int page) {
    pageIndex = page;
    for (int i = 0; i < std::ssize(pageCircleList); ++i) PlayDot(pageCircleList[i], i == page);
    const TBL::Data::CRuleBook& row = ruleBookList[page];
    if (mainText) mainText->SetText(row.MainTopic());
    subText->SetText(row.SubTopic());
    contentText->SetText(row.Content());
    if (gridText) gridText->Reposition();
    mPanel->ResetPosition();
    prevButton->SetActive(page > 0);
    nextButton->SetActive(page + 1 < std::ssize(ruleBookList));
}

void RulePages::OnClickedNext() {
    // The signed size matters here: with an empty list the test is false, and no page is opened.
    if (pageIndex + 1 < std::ssize(ruleBookList)) NavigateTO(pageIndex + 1);
}

void RulePages::OnClickedPrev() {
    if (pageIndex > 0) NavigateTO(pageIndex - 1);
}

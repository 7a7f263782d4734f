#include "screens/common/RuleBookGroupPanel.h"

#include "engine/draw/Label.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Arranger.h"
#include "engine/widgets/ScrollView.h"
#include "tables/Tables.h"
#include "ui/widgets/Rows.h"

DESCRIBE(RuleBookGroupPanel) {
    FIELD(mainPanel, nextButton, prevButton, mainText, subText, contentText, pageCirclePref, grid, backgroundWidget);
    FIELD(mPanel);
    OPTIONAL_FIELD(gridText);
    CLICK(nextButton, OnClickedNext);
    CLICK(prevButton, OnClickedPrev);
    METHOD(OpenAniEndEvent);
}

namespace {

constexpr int MAX_PAGE_COUNT = 4;  // with more, the buttons give way to the dots
constexpr float GAP_DISTANCE = 30;

void PlayDot(const Ref<Node>& circle, bool isOpen) {
    for (const Ref<Tween>& tween : circle->ChildAt(0)->GetAll<Tween>()) {
        tween->SetEnabled(false);
        tween->ResetToBeginning();
        if (isOpen) tween->Restart();
    }
}

}  // namespace

void RuleBookGroupPanel::OnCreate() {
    startPosPrev = prevButton->LocalPosition();
    startPosNext = nextButton->LocalPosition();
}

void RuleBookGroupPanel::Init(int id, const Ref<Node>& room) {
    groupID = id;
    Placement& place = backgroundWidget->placement;
    const Placement& edges = room->placement;
    std::tie(place.left, place.right, place.top, place.bottom) =
        std::tie(edges.left, edges.right, edges.top, edges.bottom);
    Layout::Refresh(*backgroundWidget);
}

void RuleBookGroupPanel::ShowRuleBook() {
    if (groupID != originGroupID) CheckGroup();
    if (!ruleBookList.empty()) NavigateTO(0);
    for (const Ref<Tween>& tween : mainPanel->GetAll<Tween>()) tween->Restart();
}

void RuleBookGroupPanel::OpenAniEndEvent() {
    grid->Reposition();
}

void RuleBookGroupPanel::CheckGroup() {
    ruleBookList.clear();
    for (const auto [index, row] : Table::Reader().RuleBook)
        if (row.GroupID() == groupID) ruleBookList.push_back(row);
    std::ranges::stable_sort(ruleBookList, {}, &TBL::Data::CRuleBook::PageNo);
    originGroupID = ruleBookList.empty() ? 0 : groupID;
    if (!ruleBookList.empty()) CreatePage();
}

void RuleBookGroupPanel::CreatePage() {
    pageCircleList = ShowRows(grid->GetNode(), std::vector(ruleBookList.size(), pageCirclePref));
    prevButton->SetLocalPosition(startPosPrev);
    nextButton->SetLocalPosition(startPosNext);
    if (ruleBookList.size() <= MAX_PAGE_COUNT) return;
    const float x = GAP_DISTANCE * static_cast<float>(ruleBookList.size());
    nextButton->SetLocalPosition({x, startPosNext.y, startPosNext.z});
    prevButton->SetLocalPosition({-x, startPosNext.y, startPosNext.z});
}

void RuleBookGroupPanel::NavigateTO(int page) {
    pageIndex = page;
    for (int i = 0; i < std::ssize(pageCircleList); ++i) PlayDot(pageCircleList[i], i == page);
    const TBL::Data::CRuleBook& row = ruleBookList[page];
    mainText->SetText(row.MainTopic());
    subText->SetText(row.SubTopic());
    contentText->SetText(row.Content());
    if (gridText) gridText->Reposition();
    mPanel->ResetPosition();
    prevButton->SetActive(page > 0);
    nextButton->SetActive(page + 1 < std::ssize(ruleBookList));
}

void RuleBookGroupPanel::OnClickedNext() {
    if (pageIndex + 1 < std::ssize(ruleBookList)) NavigateTO(pageIndex + 1);
}

void RuleBookGroupPanel::OnClickedPrev() {
    if (pageIndex > 0) NavigateTO(pageIndex - 1);
}

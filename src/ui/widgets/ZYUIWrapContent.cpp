/*
 * Shows a long list on a few row nodes by moving them in whole loops along the scroll axis and
 * filling each moved one for its new entry. A row's local position is the only record of its
 * entry: GetIndex and GetRealindex read the index back from it. Collect gathers and sorts the
 * children, ResetChildPositions lays them out from the start, and WrapContent then carries them to
 * the view; later moves of the clip come in through OnMove. GetUIScrollView ties the list to its
 * scroll view at the first call that finds one.
 */
#include "ui/widgets/ZYUIWrapContent.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/draw/DrawPanel.h"
#include "engine/widgets/Spring.h"

DESCRIBE(ZYUIWrapContent) {
    FIELD(cellWidth, cellHeight, maxPerLine, mRiviPos, mSpaceIdex, mGridMaxIndex);
}

void ZYUIWrapContent::OnStart() {
    if (mChildren.empty()) SortBasedOnScrollMovement();
    WrapContent(true);
}

// In a view of another size other rows are due, and perhaps more of them.
void ZYUIWrapContent::OnFrame() {
    // Without a pattern no rows can be made, so a list whose rows are made otherwise is left
    // alone. A change of less than one unit does not count.
    if (!rowPattern || !GetUIScrollView() || std::abs(ViewLength() - viewLength) < 1) return;
    MakeRows(0);
    // Rows just made are not in mChildren yet, so the list is collected and laid out anew.
    if (OwnNode().ChildCount() > std::ssize(mChildren))
        SortBasedOnScrollMovement();
    else
        WrapContent(true);
}

// Rows for all lines in view, and for one that comes in at either end.
void ZYUIWrapContent::MakeRows(int fewest) {
    constexpr int AT_THE_ENDS = 2;
    if (GetUIScrollView() && maxPerLine > 0) {
        viewLength = ViewLength();
        // A view of 900 over cells of 200 gives 5 lines and 2 more; with maxPerLine 3 that is at
        // least 21 rows.
        const int lines = static_cast<int>(std::ceil(viewLength / CellLength())) + AT_THE_ENDS;
        fewest = std::max(fewest, lines * maxPerLine);
    }
    // The last line is filled up too: 7 rows at 3 a line become 9. WrapContent loops by whole
    // lines, so a short line would leave gaps among the entries.
    while (OwnNode().ChildCount() < fewest || (maxPerLine > 0 && OwnNode().ChildCount() % maxPerLine))
        rowPattern.Instantiate(GetNode());
}

// Measured in the space of the rows, to compare with CellLength. Callers go through
// GetUIScrollView first, since mScroll must be set.
float ZYUIWrapContent::ViewLength() const {
    return (ToPanel().Inverse() * mScroll->Panel()->VisibleBox()).Size()[Axis()];
}

void ZYUIWrapContent::OnDestroy() {
    onInitializeItem = nullptr;
    mChildren.clear();
}

Ref<ScrollView> ZYUIWrapContent::GetUIScrollView() {
    if (mScroll) return mScroll;
    const Ref<ScrollView> scroll = OwnNode().GetAbove<ScrollView>();
    if (!scroll) return nullptr;
    mScroll = scroll;
    mHorizontal = scroll->IsHorizontal();
    // Should the scroll view outlive the list, the Lease tests false and no extent is given.
    scroll->wholeContent = [self = Lease(this)] { return self ? std::optional(self->Extent()) : std::nullopt; };
    scroll->Panel()->onClipMove.Add(On(this, &ZYUIWrapContent::OnMove));
    return scroll;
}

Ref<DrawPanel> ZYUIWrapContent::GetPanel() {
    return GetUIScrollView() ? mScroll->Panel() : nullptr;
}

// True leaves the view free to drag, false stops it.
void ZYUIWrapContent::HoldDrag(bool draggable) {
    if (GetUIScrollView()) mScroll->draggable = draggable;
}

// 1 when the next line lies to the right or above, -1 when it lies below.
float ZYUIWrapContent::LineWay() const {
    const bool fromBelow =
        mScroll && (mScroll->flow == Flow::UP || (mScroll->contentPivot && mScroll->contentPivot->at.y < 0.5f));
    return mHorizontal || fromBelow ? 1 : -1;
}

// The way goes by the nodes between, and so is right also while a window opens from nothing.
Affine ZYUIWrapContent::ToPanel() const {
    Affine way;
    const Ref<Node> panel = mScroll->GetNode();
    for (Ref<Node> node = GetNode(); node && node != panel; node = node->Parent()) way = node->LocalTransform() * way;
    return way;
}

// All lines, in the space of the scroll view.
Rect ZYUIWrapContent::Extent() const {
    Rect lines = Rect::Around({}, {cellWidth, cellHeight});
    const int axis = Axis();
    // An empty list with maxPerLine 1 has its last line at -1 and so mMinIndex at 1; the bound of
    // 0 still leaves it one cell.
    lines.min[axis] += CellLength() * static_cast<float>(std::min(mMinIndex, 0));
    lines.max[axis] += CellLength() * static_cast<float>(std::max(mMaxIndex, 0));
    return ToPanel() * lines;
}

void ZYUIWrapContent::SetMinMaxIndex(int count) {
    if (!GetUIScrollView()) return;
    const int last = LineOf(count - 1);
    if (LineWay() > 0)
        mMaxIndex = last;
    else
        mMinIndex = -last;
}

void ZYUIWrapContent::ResetClipping(bool spring) {
    if (spring) SetSpringPanel();
    isSelect = false;
    // From here SetFocusToCenter counts from the end again.
    curIndex = 0;
    ResetChildPositions();
}

void ZYUIWrapContent::SortBasedOnScrollMovement() {
    if (!GetUIScrollView()) return;
    if (mHorizontal)
        Collect([](const Ref<Node>& a, const Ref<Node>& b) { return a->LocalPosition().x < b->LocalPosition().x; });
    else
        Collect([](const Ref<Node>& a, const Ref<Node>& b) { return a->LocalPosition().y > b->LocalPosition().y; });
}

void ZYUIWrapContent::SortAlphabetically() {
    if (GetUIScrollView()) Collect([](const Ref<Node>& a, const Ref<Node>& b) { return a->Name() < b->Name(); });
}

void ZYUIWrapContent::Collect(bool (*before)(const Ref<Node>&, const Ref<Node>&)) {
    mChildren = OwnNode().Children();
    // Stable, because the rows of one line share a coordinate and must keep their order.
    std::ranges::stable_sort(mChildren, before);
    ResetChildPositions();
}

void ZYUIWrapContent::ResetChildPositions() {
    if (!GetUIScrollView()) return;
    for (int i = 0; i < std::ssize(mChildren); ++i) {
        const float line = LineWay() * static_cast<float>(LineOf(i));
        const auto place = static_cast<float>(i - LineOf(i) * maxPerLine);
        const Vec2 cell = mHorizontal ? Vec2(line, -place) : Vec2(place, line);
        mChildren[i]->SetLocalPosition({cell * Vec2(cellWidth, cellHeight), mChildren[i]->LocalPosition().z});
    }
    WrapContent(true);
}

// Each row goes by whole loops to where it is nearest to the middle of the view, as far as there are entries.
void ZYUIWrapContent::WrapContent(bool fillAll) {
    if (!GetUIScrollView()) return;
    const int axis = Axis();
    // Rounded up to whole lines. With maxPerLine 0 the loop has no length and no row moves.
    const int lines = maxPerLine > 0 ? (static_cast<int>(mChildren.size()) + maxPerLine - 1) / maxPerLine : 0;
    const float loop = CellLength() * static_cast<float>(lines);
    const float middle = (ToPanel().Inverse() * mScroll->Panel()->VisibleBox().Centre())[axis];

    for (int i = 0; i < std::ssize(mChildren); ++i) {
        Vec2 at = mChildren[i]->LocalPosition().XY();
        const int line = RoundToInt(at[axis] / CellLength());
        // With 7 lines of 200 a loop is 1400. For a middle at -2000, the row at -400 is 1.14 loops
        // away and goes one loop down to -1800, which is line -9.
        int loops = loop > 0 ? RoundToInt((middle - at[axis]) / loop) : 0;
        // Loops are taken back one by one until the line exists. If the last line is -9, a row at
        // -800 would go to line -11, so it stays.
        const auto isPastTheEnd = [&] {
            return Clamp(line + loops * lines, mMinIndex, mMaxIndex) != line + loops * lines;
        };
        while (loops && isPastTheEnd()) loops += loops > 0 ? -1 : 1;
        at[axis] += loop * static_cast<float>(loops);
        if (loops) mChildren[i]->SetLocalPosition({at, mChildren[i]->LocalPosition().z});
        // A row that has not moved still shows its entry.
        if (loops || fillAll) UpdateItem(mChildren[i], i);
    }
}

void ZYUIWrapContent::UpdateChildren() {
    for (int i = 0; i < std::ssize(mChildren); ++i) UpdateItem(mChildren[i], i);
}

// One entry that cannot be shown leaves the others.
void ZYUIWrapContent::UpdateItem(const Ref<Node>& item, int place) {
    Guard("ZYUIWrapContent", [&] { onInitializeItem(item, place, GetRealindex(item)); });
}

int ZYUIWrapContent::GetIndex(const Ref<Node>& item) const {
    // The sign is dropped because lines count downwards below the start: at y -400 with cells of
    // 200 and 3 a line this is 6, and GetRealindex adds the place in the line.
    return std::abs(RoundToInt(item->LocalPosition().XY()[Axis()] / CellLength()) * maxPerLine);
}

int ZYUIWrapContent::GetRealindex(const Ref<Node>& item) const {
    const Vec2 at = item->LocalPosition().XY();
    return GetIndex(item) + std::abs(RoundToInt(mHorizontal ? at.y / cellHeight : at.x / cellWidth));
}

// The part of a way that does not lead past the first or last line.
float ZYUIWrapContent::WithinEnds(float way) const {
    const auto [low, high] = mScroll->Limits();
    return -Clamp(-way, low, high);
}

void ZYUIWrapContent::SpringBy(float way, float strength, Action finished) {
    if (!GetUIScrollView()) return;
    const Ref<Node> panel = mScroll->GetNode();
    // Counted from the rest position, not from where the panel is now, so repeated calls do not
    // add up and a way of 0 leads back to the start.
    Vec2 target = Layout::RestPosition(*panel);
    target[Axis()] += way * panel->LocalScale().XY()[Axis()];
    Spring::Begin(panel, target, strength)->onFinished = std::move(finished);
}

void ZYUIWrapContent::SetSpringPanel() {
    SpringBy(0, 8);
}

void ZYUIWrapContent::SetFocus(int index, float strength) {
    if (!GetUIScrollView()) return;
    const float toLine = ToPanel().Direction(Vec2(cellWidth, cellHeight) * static_cast<float>(LineOf(index)))[Axis()];
    SpringBy(WithinEnds(mHorizontal ? mRiviPos - toLine : -LineWay() * (mRiviPos + toLine)), strength);
}

void ZYUIWrapContent::SetSpace(const Ref<Node>& item) {
    // Must come before GetIndex, since laying out moves the row and with it the index it stands
    // for.
    if (std::exchange(isSelect, false)) SortBasedOnScrollMovement();
    SetFocus(GetIndex(item));
}

void ZYUIWrapContent::SetFocusToCenter(int index, float strength, Action finished) {
    if (!GetUIScrollView()) return;
    if (mHorizontal) {
        float place = static_cast<float>(index);
        if (place <= mSpaceIdex)
            place = mSpaceIdex;
        else if (place >= mGridMaxIndex)
            place = mGridMaxIndex - 1;
        const float way = cellWidth * (place - static_cast<float>(LineOf(index)) - 0.5f) + mRiviPos;
        return SpringBy(way, strength, std::move(finished));
    }
    // At 0, as after ResetClipping, the count starts from the last line: 9 when mMinIndex is -9.
    if (curIndex <= 0) curIndex = -mMinIndex;
    const float cells = mSpaceIdex * static_cast<float>(LineOf(curIndex - index));
    // From 9 to 5 at one a line with mSpaceIdex 1, cells of 200 and mRiviPos 10 the way is 810,
    // within the ends.
    SpringBy(index == curIndex ? 0 : WithinEnds(mRiviPos + cellHeight * cells), strength, std::move(finished));
    curIndex = index;
}

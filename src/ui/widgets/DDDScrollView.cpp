/*
 * Shows a long list with a few item nodes that are used again as it scrolls. Init measures the
 * item, lays out a grid slightly larger than the view and hands it to the wrapping content, which
 * calls back for each node that gets a new index. The callbacks for count and update must be set
 * before Init, as its handler takes them along. Afterwards Reset returns to the start of the list,
 * while Refresh keeps the place.
 */
#include "ui/widgets/DDDScrollView.h"

#include "engine/base/Numbers.h"
#include "engine/draw/DrawPanel.h"
#include "engine/widgets/Bounds.h"
#include "engine/widgets/ScrollBar.h"

DESCRIBE_RECORD(DDDScrollView) {
    FIELD(m_ItemList, m_Item, m_AddRowORColumn, m_ItemPadding);
    OPTIONAL_FIELD(m_Scrollbar);
}

void DDDScrollView::Init() {
    Clear();
    if (!m_ItemList || !m_Item) return;
    const bool isHorizontal = GetScrollView()->IsHorizontal();
    const Vec2 view = GetScrollView()->Panel()->ClipRegion().Size();
    // Measured with hidden parts included, as the item may itself be hidden; it serves only as a
    // pattern and is switched off next.
    const Vec2 cell = Bounds::Of(*m_Item, *m_Item, Node::HIDDEN_TOO).value_or(Rect()).Size() + m_ItemPadding;
    m_Item->SetActive(false);

    // A view of 400 by 600 with cells of 100 by 120 gives 4 columns and 5 rows.
    int columns = RoundToInt(view.x / cell.x), rows = RoundToInt(view.y / cell.y);
    // The centre of the first cell, counted from the middle of the view. Scrolling vertically,
    // those sizes give x = -100 * 3 / 2 = -150 and y = (600 - 120) / 2 = 240.
    const Vec2 first = isHorizontal ? Vec2((cell.x - view.x) / 2, cell.y * static_cast<float>(rows - 1) / 2)
                                    : Vec2(-cell.x * static_cast<float>(columns - 1) / 2, (view.y - cell.y) / 2);
    const Ref<Node> content = Node::Create("Items", m_ItemList);
    content->SetLocalPosition(first);
    wrap = content->Add<ZYUIWrapContent>();
    wrap->cellWidth = cell.x;
    wrap->cellHeight = cell.y;
    wrap->maxPerLine = isHorizontal ? rows : columns;
    wrap->mRiviPos = 0;
    wrap->onInitializeItem = [update = OnUpdateItem, count = OnGetItemCount](const Ref<Node>& item, int, int index) {
        // GetItem finds nodes by this name, so it must be the index and nothing else.
        item->SetName(std::to_string(index));
        // Nodes past the end of the list are hidden and not updated, so the update callback never
        // gets an index beyond the count.
        item->SetActive(index < count());
        if (item->IsActive()) update(index, item);
    };
    (isHorizontal ? columns : rows) += m_AddRowORColumn;
    // The spare lines were added along the scrolling direction only: 5 rows with 2 spare ones and
    // 4 columns make 28 nodes, however long the list is.
    for (int i = 0; i < rows * columns; ++i) Instantiate(m_Item, content);
    Reset();
}

void DDDScrollView::Clear() {
    if (wrap) wrap->GetNode()->Destroy();
    wrap = nullptr;
}

void DDDScrollView::Reset() {
    if (!wrap) return;
    if (m_Scrollbar) m_Scrollbar->SetView(GetScrollView());
    if (m_Scrollbar) m_Scrollbar->GetNode()->alpha = OnGetItemCount() > 0 ? 1 : 0;
    // The range has to be known before the sorting below gives the nodes their indices.
    wrap->SetMinMaxIndex(OnGetItemCount());
    GetScrollView()->ResetPosition();
    wrap->SortBasedOnScrollMovement();
}

void DDDScrollView::Refresh() {
    if (!wrap) return;
    wrap->SetMinMaxIndex(OnGetItemCount());
    Refresh2();
    // A list that became shorter may leave the view past its end; this brings it back.
    GetScrollView()->RestrictWithinBounds(false);
}

void DDDScrollView::Refresh2() {
    if (wrap) wrap->UpdateChildren();
}

void DDDScrollView::SetFocus(int index) {
    // An index past the end is ignored.
    if (wrap && index < OnGetItemCount()) wrap->SetFocus(index);
}

Ref<ScrollView> DDDScrollView::GetScrollView() const {
    return m_ItemList->Get<ScrollView>();
}

std::vector<Ref<Node>> DDDScrollView::GetList() const {
    return wrap ? wrap->GetNode()->Children() : std::vector<Ref<Node>>();
}

Ref<Node> DDDScrollView::GetItem(int index) const {
    // Only indices that a node holds at present can be found; one scrolled far away gives none, as
    // does a hidden node.
    const Ref<Node> item = wrap ? wrap->GetNode()->FindChild(std::to_string(index)) : nullptr;
    return item && item->IsActive() ? item : nullptr;
}

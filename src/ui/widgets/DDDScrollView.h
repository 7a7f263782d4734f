#pragma once

#include <functional>

#include "ui/widgets/ZYUIWrapContent.h"

class ScrollBar;

// Fills a scroll view with a grid of copies of one item, as many as the view and its cells ask for, and lets a
// ZYUIWrapContent reuse them. A record: a screen holds it, and its template sets the fields.
struct DDDScrollView {
    RECORD(DDDScrollView)

    void Init();
    void Clear();
    void Reset();     // from the first entry on
    void Refresh();   // fills all again, and stays within the entries
    void Refresh2();  // only the former
    void SetFocus(int index);

    Ref<ScrollView> GetScrollView() const;
    std::vector<Ref<Node>> GetList() const;
    Ref<Node> GetItem(int index) const;  // none for an entry out of view

    Ref<Node> m_ItemList;  // the scroll view
    Ref<Node> m_Item;      // what is copied
    int m_AddRowORColumn = 2;
    Vec2 m_ItemPadding;
    Ref<ScrollBar> m_Scrollbar;  // hidden while there is no entry

    Handler<int, const Ref<Node>&> OnUpdateItem;
    std::function<int()> OnGetItemCount;

private:
    Ref<ZYUIWrapContent> wrap;
};

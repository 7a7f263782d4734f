#pragma once

#include "engine/content/Template.h"
#include "engine/widgets/ScrollView.h"

// A list of any length on a few rows: a row that scrolls out of view comes back at the other side, filled for the entry
// whose place it takes. It stands in a scroll view, on a node as large as one cell and where the first row stands.
class ZYUIWrapContent : public Component {
    COMPONENT(ZYUIWrapContent, Component)

    // The row, its place among the rows, and the index of its entry, which may lie past the last one.
    using OnInitializeItem = Handler<const Ref<Node>&, int, int>;

    // Shows so many entries, from the first on, through at least so many rows made of a pattern, and more where the view
    // is taller.
    // Called again with other entries it keeps the rows.
    template <class Row>
    void Show(const Template& pattern, int rows, int count, Handler<Row&, int> fill) {
        onInitializeItem = [count, fill = std::move(fill)](const Ref<Node>& row, int, int index) {
            row->SetActive(index < count);
            if (index < count) fill(*row->Get<Row>(), index);
        };
        rowPattern = pattern;
        MakeRows(rows);
        SetMinMaxIndex(count);
        SortBasedOnScrollMovement();
        SetSpringPanel();
    }

    // The steps of that, for rows that are made otherwise. The rows are the children of the node, hidden ones too.
    void SetMinMaxIndex(int count);
    void ResetClipping(bool spring);
    void SortBasedOnScrollMovement();
    void SortAlphabetically();
    void ResetChildPositions();

    // Fills the rows again where they stand.
    void UpdateChildren();
    void UpdateItem(const Ref<Node>& item, int place);

    // Springs back to the start, or until the line of an entry, or of a row, is the first in view.
    void SetSpringPanel();
    void SetFocus(int index, float strength = 8);
    void SetSpace(const Ref<Node>& item);

    // Springs an entry to the middle. A list that runs down counts the way from the last entry brought there, at first
    // from its end.
    void SetFocusToCenter(int index, float strength, Action finished = {});

    // Of the entry that a row's place stands for, and of the first one in its line.
    int GetRealindex(const Ref<Node>& item) const;
    int GetIndex(const Ref<Node>& item) const;

    void HoldDrag(bool draggable);
    Ref<DrawPanel> GetPanel();
    Ref<ScrollView> GetUIScrollView();

    OnInitializeItem onInitializeItem;
    float cellWidth = 200;
    float cellHeight = 200;
    int maxPerLine = 0;       // 0: one line without end, and no row comes back
    float mRiviPos = 10;      // added to the way to an entry
    float mSpaceIdex = 0;     // of an entry brought to the middle: how many cells from the start it stands
    float mGridMaxIndex = 0;  // the last such place in a list that runs sideways
    bool isSelect = false;    // SetSpace lays the rows out first

private:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnMove() { WrapContent(false); }

    int Axis() const { return mHorizontal ? 0 : 1; }
    float CellLength() const { return mHorizontal ? cellWidth : cellHeight; }
    float LineWay() const;
    int LineOf(int index) const { return maxPerLine > 0 ? index / maxPerLine : 0; }
    Affine ToPanel() const;
    Rect Extent() const;
    void Collect(bool (*before)(const Ref<Node>&, const Ref<Node>&));
    void WrapContent(bool fillAll);
    void MakeRows(int fewest);
    float ViewLength() const;
    float WithinEnds(float way) const;
    void SpringBy(float way, float strength, Action finished = {});

    Template rowPattern;
    float viewLength = 0;  // for which there are rows
    std::vector<Ref<Node>> mChildren;
    Lease<ScrollView> mScroll;
    bool mHorizontal = false;
    int mMinIndex = 0, mMaxIndex = 0;  // of the lines that hold entries; those of a list that runs down count down
    int curIndex = 0;
};

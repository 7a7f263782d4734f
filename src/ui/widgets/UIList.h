#pragma once

#include <map>
#include <vector>

#include "engine/motion/tween/TweenHandle.h"
#include "engine/scene/Node.h"

class UIEventListenerExtend;

namespace TQUI {

// Entries from one index up to, not including, another that are drawn with the same sample.
struct UIListSampleData {
    int startRealIndex = 0, endRealIndex = 0;
    int sampleIndex = 0;
    int Range() const { return endRealIndex - startRealIndex; }
};

// A long list whose entries may be of several kinds and sizes. It makes copies of its samples for what is in view and
// scrolls by itself: it follows the finger, glides on, and springs back from its ends. Lists of equal rows are a
// ZYUIWrapContent.
class UIList : public Component {
    COMPONENT(UIList, Component)

    NESTED_NAMED_ENUM(Align, center, left, right, top, bottom);
    NESTED_NAMED_ENUM(Layout, vertical, horizontol);

    // Hides the samples and makes the sheet that takes the finger; without written samples the node's children are it.
    void Init();

    // `startIndex` is the first in view. Ranges that leave a gap or name no sample are refused.
    void Show(int count, int startIndex = 0);
    bool Show(const std::vector<UIListSampleData>& ranges, int startIndex = 0);

    // How far the view's near edge is from the list's start. False for a place from which nothing would be seen.
    bool Move(float offset);
    // The same, ever slower.
    void DecelerateMove(float from, float to, float time, Action done = {});
    // Puts an entry into the middle of the view.
    void SetCenterItem(int index, bool immediately);

    Ref<Node> GetItem(int index) const;  // none for one out of view
    std::map<int, Ref<Node>> GetItems() const;
    float GetItemPositionInScene(int index) const;   // along the list, from the middle of the view; 0 when out of view
    float GetItemRelativePosition(int index) const;  // from where it starts to the near edge of the view
    int GetTopItemRealIndex() const;
    int GetBottomItemRealIndex() const;
    int GetCenterItemRealIndex() const;
    float Offset() const { return offset; }

    void EnableDrag(bool on);
    bool IsEnableDrag() const;

    // These get an entry's index and its copy: when it comes into view, and when it was put into the middle.
    Handler<int, const Ref<Node>&> OnItemChanged, OnItemCenter;

    Align align = Align::center;
    Layout layout = Layout::vertical;
    std::vector<Ref<Node>> itemSamples;
    int space = 0;  // between two entries
    float moveSpeedRatio = 1;
    bool overMove = true;  // gives at its ends
    float overMoveBackTime = 0.3f;
    float overMoveDamping = 1;
    float overMoveMinOffset = 0, overMoveMaxOffset = 0;  // where it may rest beyond them
    float decelerationDuration = 0.3f;
    float decelerationSpeedRatio = 5;     // how far it glides: times the finger's last way
    bool childMoveCenter = false;         // after a drag the nearest entry goes to the middle
    bool childMoveCenterOnClick = false;  // and so does a touched one

protected:
    // Of the middle of an entry, from the middle of the view.
    virtual float GetX(int index) const;
    virtual float GetY(int index) const;
    float GetItemAbsolutePosition(int index) const;
    float GetPanelSize() const { return OwnNode().size[Axis()]; }
    float Across(int index) const;

    bool IsVertical() const { return layout == Layout::vertical; }
    int Axis() const { return IsVertical() ? 1 : 0; }

private:
    struct Item {
        int sampleIndex = 0;
        Ref<Node> node;
    };

    void OnFrame() override;
    void OnDestroy() override;

    const UIListSampleData* RangeOf(int index) const;
    float SizeOf(int sampleIndex) const;
    float GetItemSize(int index) const;
    float GetItemOffset(int index) const;
    int BottomFrom(int top) const;
    Item Take(int index);
    void Recycle(const Item& item);
    void ResetAllItems();

    float GetMoveOffset(float way, float ratio) const;
    float OverMoveMin() const { return overMoveMinOffset; }
    float OverMoveMax() const { return GetItemOffset(maxCount - 1) - GetPanelSize() + overMoveMaxOffset; }
    bool IsOverMove(float place) const { return place >= OverMoveMax() || place <= OverMoveMin(); }
    void MoveBack(float place);
    void Press(bool down);
    void Drag(Vec2 delta);
    void Tap();

    std::vector<UIListSampleData> sampleDatas;
    int maxCount = 0;
    std::map<int, Item> items;                         // in view, by index
    std::map<int, std::vector<Ref<Node>>> objectPool;  // by sample
    Ref<UIEventListenerExtend> catcher;
    float offset = 0;
    bool isMove = false;                 // the finger has dragged it
    float dragged = 0, lastDragged = 0;  // the finger's way in this frame and the one before
    TweenHandle motion;
};

// The same, bent along a circle.
class UIListCircle : public UIList {
    COMPONENT(UIListCircle, UIList)

    int radius = 500;
    Vec2 center;

private:
    float GetX(int index) const override;
    float GetY(int index) const override;
    float GetItemPositionCircle(int index) const;
};

}  // namespace TQUI

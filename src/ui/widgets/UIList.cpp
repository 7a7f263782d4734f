/*
 * Scrolls a long list with only as many nodes as the view needs, taken from a pool for each
 * sample. Ranges say which sample an entry is copied from, and `offset` says how far the view's
 * start lies past the list's start. Init comes first, as it finds the samples and lays a sheet
 * over the list to catch the finger. Drags, glides and centring all end in Move, which sets
 * `offset`, swaps entries and places them. UIListCircle changes only the coordinates.
 */
#include "ui/widgets/UIList.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/DrawPanel.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/widgets/Layout.h"
#include "ui/widgets/UIEventListenerExtend.h"

namespace TQUI {
namespace {

constexpr float CENTRING_TIME = 0.3f;
constexpr float SHORT_WAY = 10;  // takes its share of the time

}  // namespace

DESCRIBE(UIList) {
    FIELD(align, layout, itemSamples, space, moveSpeedRatio, overMove, overMoveBackTime, overMoveDamping);
    FIELD(overMoveMinOffset, overMoveMaxOffset, decelerationDuration, decelerationSpeedRatio);
    FIELD(childMoveCenter, childMoveCenterOnClick);
}

void UIList::Init() {
    // Without samples from the template, the children present now become them, so this has to
    // happen before the sheet and any copies are added. A later Init finds the catcher and adds no
    // second sheet.
    if (itemSamples.empty()) itemSamples = OwnNode().Children();
    for (const Ref<Node>& sample : itemSamples) sample->SetActive(false);
    if (itemSamples.empty() || catcher) return;

    const Ref<Node> sheet = Node::Create("MoveCollider", GetNode());
    sheet->placement = {.left = 0, .right = 0, .top = 0, .bottom = 0};
    sheet->depth = 1;
    sheet->Add<DrawPanel>();
    ::Layout::Apply(*sheet);
    catcher = sheet->Add<UIEventListenerExtend>();
    catcher->onPress = {this, [this](const Ref<Node>&, bool down) { Press(down); }};
    catcher->onDrag = {this, [this](const Ref<Node>&, Vec2 delta) { Drag(delta); }};
    catcher->onClick = {this, [this](const Ref<Node>&) { Tap(); }};
}

void UIList::OnDestroy() {
    OnItemChanged = OnItemCenter = nullptr;
    items.clear();
    objectPool.clear();
    catcher = nullptr;
}

void UIList::EnableDrag(bool on) {
    if (catcher) catcher->GetNode()->touchable = on;
}

bool UIList::IsEnableDrag() const {
    return catcher && catcher->GetNode()->touchable;
}

// What is shown, and where.

void UIList::Show(int count, int startIndex) {
    ResetAllItems();
    maxCount = 0;
    sampleDatas.clear();
    if (count > 0) Show({{0, count, 0}}, startIndex);
}

bool UIList::Show(const std::vector<UIListSampleData>& ranges, int startIndex) {
    int next = 0;
    for (const UIListSampleData& range : ranges) {
        const bool hasSample = range.sampleIndex >= 0 && range.sampleIndex < std::ssize(itemSamples);
        // Ranges have to begin at 0 and join without a gap: 0 to 5 and 5 to 8 make eight entries.
        // A bad one is refused before anything shown has changed.
        if (range.startRealIndex != next || range.Range() <= 0 || !hasSample) return false;
        next = range.endRealIndex;
    }
    motion.Kill();
    ResetAllItems();
    sampleDatas = ranges;
    maxCount = next;
    // The end of the entry before is the start of this one. A negative start index places nothing,
    // and the list stays empty until the next Move.
    if (startIndex >= 0) Move(GetItemOffset(startIndex - 1));
    return true;
}

const UIListSampleData* UIList::RangeOf(int index) const {
    // The first range that ends after the index holds it: with ends 5 and 8, index 5 falls in the
    // second. This relies on the ends rising, which Show has checked.
    const auto found = std::ranges::upper_bound(sampleDatas, index, {}, &UIListSampleData::endRealIndex);
    return index < 0 || found == sampleDatas.end() ? nullptr : &*found;
}

float UIList::SizeOf(int sampleIndex) const {
    return itemSamples[sampleIndex]->size[Axis()] + static_cast<float>(space);
}

float UIList::GetItemSize(int index) const {
    const UIListSampleData* range = RangeOf(index);
    return range ? SizeOf(range->sampleIndex) : 0;
}

// Where an entry ends.
float UIList::GetItemOffset(int index) const {
    float end = 0;
    // With five entries of 100 and then three of 50, entry 6 ends at 5 * 100 + 2 * 50 = 600. Index
    // -1 gives 0, the start of the list.
    for (const UIListSampleData& range : sampleDatas)
        end +=
            SizeOf(range.sampleIndex) * static_cast<float>(Clamp(index + 1 - range.startRealIndex, 0, range.Range()));
    return end;
}

int UIList::GetTopItemRealIndex() const {
    float start = 0;
    for (const UIListSampleData& range : sampleDatas) {
        const float size = SizeOf(range.sampleIndex), end = start + size * static_cast<float>(range.Range());
        // An offset exactly on a range's end yields the first entry of the next range. The clamp
        // covers a list pulled past either end.
        if (offset <= end) return Clamp(range.startRealIndex + FloorToInt((offset - start) / size), 0, maxCount - 1);
        start = end;
    }
    return maxCount - 1;
}

int UIList::BottomFrom(int top) const {
    int bottom = top;
    // The top entry is not counted, as it may be almost out of view. With a view of 300 and
    // entries of 100, four more follow it.
    for (float seen = 0; bottom + 1 < maxCount && seen <= GetPanelSize();) seen += GetItemSize(++bottom);
    return bottom;
}

int UIList::GetBottomItemRealIndex() const {
    return BottomFrom(GetTopItemRealIndex());
}

bool UIList::Move(float to) {
    // Written as a negation so that NaN is refused too. The list may be pushed out of view at
    // either end but no further; beyond that nothing changes.
    if (!(to >= -GetPanelSize() && to <= GetItemOffset(maxCount - 1))) return false;
    offset = to;
    const int top = GetTopItemRealIndex(), bottom = BottomFrom(top);
    // Goes before the filling, so that nodes just freed can serve the entries coming in.
    std::erase_if(items, [&](const auto& entry) {
        const bool isOut = entry.first < top || entry.first > bottom;
        if (isOut) Recycle(entry.second);
        return isOut;
    });
    // In an empty list top and bottom are both -1, and the loop does not run.
    for (int index = std::max(top, 0); index <= bottom; ++index) {
        if (items.contains(index)) continue;
        const Ref<Node> node = (items[index] = Take(index)).node;
        node->SetName(Text::Format("Item{0}", index));
        // Called only for entries coming into view; those that stay keep their content and are
        // just moved below.
        OnItemChanged(index, node);
    }
    for (const auto& [index, item] : items) item.node->SetLocalPosition({GetX(index), GetY(index)});
    return true;
}

UIList::Item UIList::Take(int index) {
    const int sample = RangeOf(index)->sampleIndex;
    // Nodes return to the pool of their own sample, since copies of different samples cannot stand
    // in for each other.
    std::vector<Ref<Node>>& pool = objectPool[sample];
    Ref<Node> node;
    if (pool.empty()) {
        node = Instantiate(itemSamples[sample], GetNode());
    } else {
        node = std::move(pool.back());
        pool.pop_back();
    }
    node->SetActive(true);
    return {sample, node};
}

void UIList::Recycle(const Item& item) {
    item.node->SetActive(false);
    objectPool[item.sampleIndex].push_back(item.node);
}

void UIList::ResetAllItems() {
    for (const auto& [index, item] : items) Recycle(item);
    items.clear();
}

Ref<Node> UIList::GetItem(int index) const {
    const auto found = items.find(index);
    return found == items.end() ? nullptr : found->second.node;
}

std::map<int, Ref<Node>> UIList::GetItems() const {
    std::map<int, Ref<Node>> nodes;
    for (const auto& [index, item] : items) nodes.emplace(index, item.node);
    return nodes;
}

float UIList::GetItemPositionInScene(int index) const {
    const Ref<Node> item = GetItem(index);
    return item ? item->LocalPosition().XY()[Axis()] : 0;
}

float UIList::GetItemRelativePosition(int index) const {
    return offset - GetItemOffset(index - 1);
}

float UIList::GetItemAbsolutePosition(int index) const {
    // Distance of the entry's middle from the view's middle. With a view of 300, entries of 100
    // and offset 0, entry 0 gives 100 and entry 1 gives -100 + 100 = 0.
    return GetItemRelativePosition(index) + (GetPanelSize() - GetItemSize(index)) / 2;
}

float UIList::Across(int index) const {
    const int axis = 1 - Axis();
    // Half of the room left over moves a centred entry flush with one side.
    const float room = OwnNode().size[axis] - itemSamples[RangeOf(index)->sampleIndex]->size[axis];
    switch (align) {
        case Align::right:
        case Align::top: return room / 2;
        case Align::left:
        case Align::bottom: return -room / 2;
        default: return 0;
    }
}

float UIList::GetX(int index) const {
    return IsVertical() ? Across(index) : -GetItemAbsolutePosition(index);
}

float UIList::GetY(int index) const {
    return IsVertical() ? GetItemAbsolutePosition(index) : Across(index);
}

// The finger.

void UIList::OnFrame() {
    // Keeps the way of the frame before, since the finger may be lifted in a frame without a drag.
    lastDragged = std::exchange(dragged, 0);
}

void UIList::Press(bool down) {
    if (down) {
        motion.Kill();
        isMove = false;
    } else if (std::exchange(isMove, false)) {
        if (childMoveCenter) return SetCenterItem(GetCenterItemRealIndex(), false);
        // The last way, enlarged, decides how far the list glides on. A target past the end goes
        // straight back to that end; otherwise the place is checked once more after the glide.
        const float target = GetMoveOffset(dragged != 0 ? dragged : lastDragged, decelerationSpeedRatio);
        if (IsOverMove(target)) return MoveBack(target);
        DecelerateMove(offset, target, decelerationDuration, {this, [this] { MoveBack(offset); }});
    }
}

void UIList::Drag(Vec2 delta) {
    // The signs make entries follow the finger: up or to the left raises the offset.
    const float way = IsVertical() ? delta.y : -delta.x;
    if (sampleDatas.empty() || way == 0) return;
    isMove = true;
    dragged += way;
    Move(GetMoveOffset(way, moveSpeedRatio));
}

void UIList::Tap() {
    if (!childMoveCenterOnClick) return;
    // The sheet itself gets the tap, so the entry is looked up beneath it; what was hit may be a
    // part inside the entry.
    const Ref<Node> touched = UIEventListenerExtend::NextWidget(catcher->GetNode());
    for (const auto& [index, item] : items)
        if (touched && touched->IsBelow(*item.node)) return SetCenterItem(index, false);
}

float UIList::GetMoveOffset(float way, float ratio) const {
    const float place = offset + way * ratio;
    // Beyond the ends only a part of the way counts: a pull of 40 with a damping of 4 moves the
    // list by 10.
    if (overMove) return IsOverMove(place) ? offset + (place - offset) / overMoveDamping : place;
    // A list shorter than the view has no way to go and stays at 0.
    return Clamp(place, 0, std::max(GetItemOffset(maxCount - 1) - GetPanelSize(), 0.0f));
}

// Glides back to the end of the list that the place lies beyond.
void UIList::MoveBack(float place) {
    if (place > OverMoveMax())
        DecelerateMove(offset, std::max(OverMoveMax(), 0.0f), overMoveBackTime);
    else if (place < OverMoveMin())
        DecelerateMove(offset, std::min(OverMoveMin(), 0.0f), overMoveBackTime);
}

void UIList::DecelerateMove(float from, float to, float time, Action done) {
    motion.Kill();
    // A way of 5 takes half the time, so that a tiny correction does not crawl.
    if (const float way = std::abs(to - from); way < SHORT_WAY) time *= way / SHORT_WAY;
    motion = Tweens::Value(this, from, to, time, [this](float at) { Move(at); }).OnComplete(std::move(done));
}

void UIList::SetCenterItem(int index, bool immediately) {
    // Brings the entry's middle to the view's middle: one of 100 that ends at 500, in a view of
    // 300, needs 500 - 200 = 300.
    const float target = GetItemOffset(index) - (GetPanelSize() + GetItemSize(index)) / 2;
    const auto tell = [this, index] {
        // The node is looked up only on arrival, as the entry may have been out of view when the
        // glide began.
        if (const Ref<Node> node = GetItem(index)) OnItemCenter(index, node);
    };
    if (!immediately) return DecelerateMove(offset, target, CENTRING_TIME, {this, tell});
    Move(target);
    tell();
}

int UIList::GetCenterItemRealIndex() const {
    // Goes by the places the last Move gave. When no entry covers the middle, it is the first or
    // the last, by the side the list was pulled to.
    for (const auto& [index, item] : items)
        if (std::abs(GetItemPositionInScene(index)) < GetItemSize(index) / 2) return index;
    return offset < 0 ? 0 : maxCount - 1;
}

// The circle.

DESCRIBE(UIListCircle) {
    FIELD(radius, center);
}

float UIListCircle::GetItemPositionCircle(int index) const {
    const auto r = static_cast<float>(radius);
    // Entries farther along than the radius are held at its end, which keeps the root's argument
    // from going below 0. With radius 100, an entry 60 along stands 80 across, before the shift by
    // the centre.
    const float along = Clamp(GetItemAbsolutePosition(index), -r, r);
    const int across = 1 - Axis();
    return std::sqrt(r * r - along * along) + center[across] - OwnNode().size[across] / 2;
}

float UIListCircle::GetX(int index) const {
    if (!IsVertical()) return UIList::GetX(index);
    return align == Align::left    ? GetItemPositionCircle(index)
           : align == Align::right ? -GetItemPositionCircle(index)
                                   : 0;
}

float UIListCircle::GetY(int index) const {
    if (IsVertical()) return UIList::GetY(index);
    return align == Align::bottom ? GetItemPositionCircle(index)
           : align == Align::top  ? -GetItemPositionCircle(index)
                                  : 0;
}

}  // namespace TQUI

#include "ui/tabs/TabSet.h"

#include "engine/draw/Widget.h"
#include "engine/motion/tween/TweenKinds.h"
#include "ui/tabs/TabItem.h"

DESCRIBE(TabSet) {
    FIELD(menuGroup, effectGroup);
}

void TabSet::Init(App::Enum::UI_TAB_TYPE tap_type, bool is_enabled, bool is_alarm) {
    type = tap_type;
    KeepOwnItem();
    if (tweens.empty()) BuildTweens();
    SetTap(is_enabled ? TabState::Enabled : TabState::Disabled,
           is_alarm ? AlarmState::Notified : AlarmState::Unnotified);
}

void TabSet::KeepOwnItem() {
    for (const Ref<TabItem>& item : GetNode()->GetAllBelow<TabItem>()) {
        if (item->type == type) {
            item->GetNode()->SetActive(true);
            curItem = item;
        } else {
            item->GetNode()->Destroy();
        }
    }
}

void TabSet::BuildTweens() {
    tweens.push_back(menuGroup->Get<MoveTween>());
    if (!curItem) return;
    const Ref<TintTween> pattern = menuGroup->Get<TintTween>();
    for (const Ref<Widget>& widget : curItem->GetNode()->GetAllBelow<Widget>()) {
        const Ref<TintTween> tint = widget->GetNode()->Add<TintTween>();
        tint->CopyFrom(*pattern);
        tint->ResetToBeginning();
        tweens.push_back(tint);
    }
}

void TabSet::SetTap(TabState state, AlarmState a_state) {
    if (curItem) {
        curItem->SetAlarm(a_state == AlarmState::Notified);
        curItem->GetNode()->SetActive(true);
    }
    effectGroup->SetActive(state == TabState::Enabled);
    if (state == TabState::None) return;
    for (const Ref<Tween>& tween : tweens) tween->Play(state == TabState::Enabled);
}

void TabSet::SetTap(std::string_view subLabelText) {
    if (curItem) curItem->SetSubLabel(subLabelText);
}

void TabSet::SetIcon(int idx) {
    if (curItem) curItem->SetIcon(idx);
}

/*
 * Runs the event window: a list of tabs, and beside it the group that belongs to the selected one.
 * Everything shown rests on join, the last reply of the server. Join fetches it, ListTabs turns it
 * and the running events into tabs, and SetEventType selects one, hides the other groups and shows
 * its own. Groups are created when first shown and then kept. While join is null, SetData,
 * SetOpenTab and clicks on tabs do nothing.
 */
#include "screens/events/EventPanel.h"

#include "core/time/CUtils.h"
#include "model/rules/EventGifts.h"
#include "model/rules/StartDashSteps.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/connection/RunningEvents.h"
#include "screens/events/EventGroup.h"
#include "screens/events/EventTabItem.h"
#include "screens/events/attendance/OneDayEventGrp.h"
#include "screens/events/fair/EventStoreGrp.h"
#include "screens/events/lanterns/DailyCountGrp.h"
#include "screens/events/payment/PaymentEventGrp.h"
#include "screens/events/welcome/UserAccountStateEventGrp.h"
#include "tables/Tables.h"
#include "tables/rows/CAccountPackageText.h"
#include "tables/rows/CAccountRewardText.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/helpers/OfferPopup.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/Rows.h"

DESCRIBE(EventPanel) {
    FIELD(buttonClose, tabScroll, tabGrid, groupPivot, tabPref);
    CLICK(buttonClose, ClickCloseBtn);
}

using App::Net::EventJoin;
using Util::UIText;

namespace {

// StartDash has no entry because it opens a panel of its own. It must not become the selected
// type, as ShowGroup looks the type up here with at().
const std::map<EventPanel::EVENT_TYPE, const char*> GROUPS{
    {EventPanel::OneDayEvent, "UI/Event/OneDayEventGrp"},
    {EventPanel::UserAccountStateEvent, "UI/Event/EventGroupUserAccountState"},
    {EventPanel::ShopEvent, "UI/Event/EventStoreGrp"},
    {EventPanel::DailyCountEvent, "UI/Event/DailyCountGrp"},
    {EventPanel::PaymentEvent, "UI/Event/PaymentEventGrp"},
};

bool IsFairOpen() {
    const auto& events = Global::Events();
    return events && !events->GetStoreEvent(App::Enum::SHOP_EVENT::EVENT_SHOP_OPEN).empty();
}

// The name of the welcome, by the account's state.
template <class Rows>
std::string NameIn(const Rows& table) {
    // The first row that fits the account's state wins, and without one the name is empty.
    for (const auto [id, row] : table)
        if (row.ConditionUserType() == static_cast<int>(Global::Data::User().AccountState())) return row.EventTap();
    return {};
}

}  // namespace

void EventPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    tabs.clear();
    ShowTabs();
    HideGroups();
    // From here until the reply arrives, taps are ignored, and a refusal closes the window.
    join = nullptr;
    Join([this] {
        SetOpenTab(true);
        SetData();
    });
}

void EventPanel::Reload() {
    // Unlike Init, this keeps the selected entry. If that has ended, SetEventType falls back to
    // the attendance.
    join = nullptr;
    Join([this] { SetData(); });
}

// Without the first reply there is nothing to show.
void EventPanel::Join(Action joined) {
    // The lease tells whether the panel still exists when the reply comes. The player's data and
    // the attendance mark are updated either way, but joined uses the panel and may run only after
    // the test.
    const auto take = [self = Lease(this), joined = std::move(joined)](const EventJoin::Ack& ack) {
        App::Data::Take(ack);
        OneDayEventGrp::SetAttendEventNotify(ack.attend->isReward == 1);
        if (!self) return;
        // Set before joined is called, since the callbacks build the tabs and groups from it.
        self->join = Ref(&ack);
        joined();
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        App::Net::ShowRefusal(result);
        // Only a window that has no reply closes. If a later refresh is refused, the earlier reply
        // stays in use.
        if (self && !self->join) self->EndPanel();
    };
    Ask<EventJoin>(Make<EventJoin::Req>(), take, refused, {.busySign = true, .mayGetLost = true});
}

// With false only the reply is replaced. With true the tabs are redrawn too, but the group beside
// them only if the welcome is selected, because taking the present changes that entry or removes
// it. If it is gone, the opening choice is made again.
void EventPanel::RefreshJoinGet(bool isRefreshTab) {
    Join([this, isRefreshTab] {
        if (!isRefreshTab) return;
        ShowTabs();
        if (selected != UserAccountStateEvent) return;
        if (!HasTab(selected)) SetOpenTab(true);
        SetData();
    });
}

bool EventPanel::HasTab(EVENT_TYPE type) const {
    return std::ranges::count(tabs, type, &Tab::type) > 0;
}

// Players who are new or back get a present, and then a basket to buy.
bool EventPanel::HasWelcome() const {
    using enum App::Enum::ACCOUNT_STATE;
    const App::Data::User& user = Global::Data::User();
    if (user.AccountState() == NORMAL) return false;
    // The level limit holds for new players alone; those in another state than NORMAL pass without
    // it.
    if (user.AccountState() == NEW_USER && user.PartyLv() < Table::ConstInt("NewUserRewardTap_ReqAccountLevel"))
        return false;
    // The entry stays while the present is waiting or there is a package to sell, and goes when
    // neither is left. This reads join, so it may be called only once a reply is here.
    return !join->accountStateRewarded || EventUtil::GetSpecialPackageItem();
}

std::vector<EventPanel::Tab> EventPanel::ListTabs() const {
    std::vector<Tab> list;
    // The attendance is listed unconditionally, which gives SetEventType an entry it can always
    // fall back on. Its dot shows while today's reward is not taken.
    list.push_back({OneDayEvent, UIText("UI_Event_11"), "event_btn_002", join->attend->isReward == 0});
    // There is at most one welcome entry: the present with a dot at first, and the package without
    // one after the present is taken.
    if (HasWelcome() && join->accountStateRewarded)
        list.push_back({UserAccountStateEvent, NameIn(Table::Reader().AccountPackageText), "event_btn_010", false});
    else if (HasWelcome())
        list.push_back({UserAccountStateEvent, NameIn(Table::Reader().AccountRewardText), "event_btn_009", true});

    const auto& events = Global::Events();
    if (events && IsFairOpen())
        list.push_back({ShopEvent, UIText("UI_EVENT_FAIR"), "event_btn_010", !Global::Notifier().NoEventShopNotify()});
    if (events && events->GetDailyCountEvent())
        list.push_back({DailyCountEvent, UIText("UI_EVENT_LANTERNS"), "event_btn_002", false});
    if (events && !events->GetIAPEvent(1).empty())
        list.push_back({PaymentEvent, UIText("UI_EVENT_WEEK"), "event_btn_009", false});
    if (App::Data::StartDashSteps::IsAnyLeft())
        list.push_back({StartDash, UIText("UI_START_DASH"), "event_btn_002", Global::Notifier().StartDashNotify()});
    return list;
}

void EventPanel::SetOpenTab(bool isInit) {
    if (!join) return;  // it chooses with the reply
    if (!isInit) {
        if (selected == ShopEvent) selected = OneDayEvent;
        return;
    }
    // What can be collected comes first: the attendance, then the welcome present. After those
    // comes the daily count event if it is running, and otherwise the attendance again.
    selected = OneDayEvent;
    if (join->attend->isReward == 0) return;
    if (HasWelcome() && !join->accountStateRewarded)
        selected = UserAccountStateEvent;
    else if (Global::Events() && Global::Events()->GetDailyCountEvent())
        selected = DailyCountEvent;
}

void EventPanel::SetData() {
    if (join) SetEventType(selected);
}

void EventPanel::ShowTabs() {
    tabs = join ? ListTabs() : std::vector<Tab>();
    // Row i stands for tabs[i]. OnClickTab and SetNoti find their entry by this position, so the
    // rows and the list must be rebuilt together.
    const auto rows = Rows<EventTabItem>(tabGrid, tabPref, tabs.size());
    for (size_t i = 0; i < tabs.size(); ++i) {
        rows[i]->SetData(tabs[i].name, tabs[i].ground, tabs[i].type == selected);
        rows[i]->SetNoti(tabs[i].hasDot);
        Util::Clicks(rows[i]->GetNode()).Set(On(this, &EventPanel::OnClickTab));
    }
}

void EventPanel::OnClickTab(const Ref<Node>& tab) {
    if (!join || IsClosing()) return;
    const EVENT_TYPE type = tabs.at(tab->SiblingIndex()).type;
    if (type != StartDash) return SetEventType(type);
    // The next panel is registered before EndPanel, so that it is already in place when the
    // closing animation finishes.
    AddAniTweenFinishEvent([] { Global::UI::Panel().ShowPanel(UI_PANEL::STARTDASH_PANEL); });
    EndPanel();
}

void EventPanel::SetEventType(EVENT_TYPE type) {
    selected = type;
    // The list is rebuilt before HasTab looks at it, so an event that ended since the last drawing
    // is noticed here. The fallback calls this method once more and stops there, as a list made
    // from a reply has the attendance in it.
    ShowTabs();
    if (!HasTab(type)) return SetEventType(OneDayEvent);  // it has ended meanwhile
    HideGroups(selected);
    ShowGroup();
}

void EventPanel::HideGroups(std::optional<EVENT_TYPE> allBut) {
    for (const auto& [type, group] : groups) {
        // An empty allBut equals no type, so a call without an argument hides every group.
        if (type == allBut) continue;
        group->SetActive(false);
        group->Get<EventGroup>()->SetPosition();
    }
}

void EventPanel::ShowGroup() {
    // The lookup adds an empty entry for a new type, and the next line fills it. HideGroups relies
    // on finding no empty ones.
    Ref<Node>& group = groups[selected];
    if (!group) group = Instantiate(GROUPS.at(selected), groupPivot);
    group->SetActive(true);
    // Init runs at each showing and not just at creation, so a kept group gets the data of the
    // latest reply.
    switch (selected) {
        case UserAccountStateEvent:
            return group->Get<UserAccountStateEventGrp>()->Init(
                EventUtil::GetSpecialPackageItem(), join->accountStateRewardKarma, !join->accountStateRewarded);
        case ShopEvent: return group->Get<EventStoreGrp>()->Init();
        case DailyCountEvent: return group->Get<DailyCountGrp>()->Init();
        case PaymentEvent: return group->Get<PaymentEventGrp>()->Init(join->items);
        default: group->Get<OneDayEventGrp>()->Init(join->attend);
    }
}

void EventPanel::SetNoti(EVENT_TYPE selectType, bool isReward) {
    // isReward works the other way round from the dot: true means there is nothing left to collect
    // and turns it off. For the third tab this reaches child 2 of the grid.
    for (size_t i = 0; i < tabs.size(); ++i)
        if (tabs[i].type == selectType) tabGrid->ChildAt(static_cast<int>(i))->Get<EventTabItem>()->SetNoti(!isReward);
}

void EventPanel::UpdateAsset(App::Enum::ASSET type) {
    // The contains test keeps the lookup from adding an empty group for a type that was not shown
    // yet.
    if (join && groups.contains(selected)) groups[selected]->Get<EventGroup>()->UpdateAsset(type);
}

void EventPanel::RefreshEventStore(bool isPackage) {
    if (!join || selected != ShopEvent) return;
    groups.at(ShopEvent)->Get<EventStoreGrp>()->Refresh(isPackage);
    SetNoti(ShopEvent, Global::Notifier().NoEventShopNotify());
    // Only the reply is renewed here. The payment group reads its items from it when its tab is
    // next opened.
    if (isPackage && HasTab(PaymentEvent)) RefreshJoinGet(false);  // a purchase fills the bar
}

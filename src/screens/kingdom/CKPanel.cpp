/*
 * Runs the lobby of the capsule tower, where a player rolls the capsules of a floor, looks at what
 * they hold and goes on to choose a party. ShowPlace uses the tower state the account holds or
 * asks the server for it, and SetData then shows the floor or the all-clear view. A roll passes
 * from a button through ConfirmRoll to ReqKingdomRewardReset, whose answer starts the machine.
 * Refresh, repeated while the panel lives, keeps timer, keys and buttons in step with the account.
 */
#include "screens/kingdom/CKPanel.h"

#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Arranger.h"
#include "engine/widgets/Typewriter.h"
#include "model/rules/AdRolls.h"
#include "model/rules/CapsulePool.h"
#include "model/rules/Tower.h"
#include "net/records/Kingdom.h"
#include "screens/common/WatchVideo.h"
#include "screens/help/HelpInfoPanel.h"
#include "screens/kingdom/CKPanelTeamEditGroup.h"
#include "screens/kingdom/CKWeaponPoolPanel.h"
#include "screens/kingdom/CapsuleMachine.h"
#include "screens/kingdom/PrizeTicker.h"
#include "screens/main/OldFights.h"
#include "screens/weapons/upgrade/WeaponUpPanel.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE(CKPanel) {
    FIELD(labelFloor, labelBossName, labelTimer, labelBubble, labelKeys, labelNotice, labelAllClear, labelAdsCount,
          lobbyGroup, allClearGroup, noticeGroup, timerGroup, assetKeyGroup, assetGrid, teamEditGroup, goTopBarDepth1,
          goTopBarDepth2, buttonSetNormal, buttonSetClose, buttonClose, buttonBuyGems, buttonBuyKeys, buttonNext,
          buttonDetail, buttonFloorDetail, buttonRuleBook, buttonReset, buttonAds);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonBuyGems, OnClickButtonBuyGems);
    CLICK(buttonBuyKeys, OnClickButtonBuyKeys);
    CLICK(buttonNext, OnClickButtonNext);
    CLICK(buttonReset, OnClickButtonReset);
    CLICK(buttonAds, OnClickeButtonAds);
    CLICK(buttonDetail, OnClickButtonRewardDetail);
    CLICK(buttonFloorDetail, OnClickButtonFloorDetail);
    CLICK(buttonRuleBook, OnClickButtonRuleBook);
    METHOD(Refresh);
}

using App::Enum::ASSET;
using App::Net::KingdomGet, App::Net::KingdomReset;
using Global::Data::User;
using Util::UIText;
using enum UIButtonSet::ButtonState;

namespace {

constexpr int TOWER_RULES = 4;  // a group of the rule book

// A date constant has two digits for each of its parts, the first zero left out.
std::vector<std::string> GetDateStrings(const char* key, size_t count) {
    std::string digits = Text::Of(RoundToInt(Table::Const(key)));
    // A number loses its leading zero: with count 3, 50107 becomes "050107" and then "05", "01",
    // "07".
    if (digits.size() < count * 2) digits.insert(0, count * 2 - digits.size(), '0');
    std::vector<std::string> parts;
    for (size_t i = 0; i < count; ++i) parts.push_back(digits.substr(i * 2, 2));
    return parts;
}

int64_t SecondsUntilClosed() {
    const auto& kingdom = User().KingdomInfo;
    // The tower closes CLOSED_SECONDS before the season's end. An unknown end gives 0 here, just
    // as a closed tower does, so SetTime tells the two apart by itself.
    const int64_t closes = kingdom && kingdom->endTime != 0 ? kingdom->endTime - App::Data::CLOSED_SECONDS : 0;
    return std::max<int64_t>(closes - Global::Utils().Secs(), 0);
}

// As long as the season that the account knows goes on.
bool IsPlaceKnown() {
    const auto& kingdom = User().KingdomInfo;
    // A win not yet told also counts as unknown, which lets ShowPlace tell it before the floor is
    // shown.
    return kingdom && kingdom->endTime > Global::Utils().Secs() && !App::Data::HasUntoldWin();
}

// " (04:59)", " (MAX)" with all keys in hand, and no words where keys come but once a day.
std::string WhenNextKeyComes(int keys) {
    const auto row = Table::Reader().ContentPrice[static_cast<int>(App::Enum::CONTENT_PRICE_TYPE::DUNGEON)];
    const int64_t next = User().DungeonTicket()->Remain();
    // The full stock is checked first, so that no countdown shows beside it.
    if (keys >= row.Max()) return Text::Format(" ({0})", UIText("UI_ETC_067"));
    return next < 1 ? "" : Text::Format(" ({0})", Util::ConvertSecToTimeString(next, Util::MINUTES_SECONDS));
}

bool HasCapsules() {
    // False as well while the account has no tower state.
    return User().KingdomInfo && !User().KingdomInfo->rewards.empty();
}

void CloseWeaponScreen() {
    Global::UI::Panel().End(App::Enum::UI_PANEL::WEAPON_UPGRADE_PANEL);
}

}  // namespace

void CKPanel::OnCreate() {
    machine = GetNode()->Get<CapsuleMachine>();
    // Each time the machine has shown its capsules, the bubble takes up the comment that fits
    // them.
    machine->onShown.Add(this, [this] { SetBubble(); });
    machine->onClickWeapon = On(this, &CKPanel::ShowWeapon);
}

void CKPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // Emptied so that a row from an earlier opening neither starts the ticker nor keeps the panel
    // open after a refusal.
    ckTableInfo = {};
    SetNotice();
    // Moves the countdowns on and switches the buttons at closing time without any input.
    CallRepeating("Refresh", 1, 1);
    ShowPlace();
}

void CKPanel::ShowPlace() {
    SetView(View::LOBBY);
    // Shows what is known at once; SetData shows the machine again when newer state has arrived.
    machine->Show();
    Refresh();
    if (IsPlaceKnown())
        SetData();
    else if (App::Data::HasUntoldWin())
        TellOldFights();  // which shows the place then
    else
        ReqKingdomGet();
}

void CKPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    // The row is missing here if the answer is still on its way; SetData then starts the ticker
    // itself.
    if (ckTableInfo) GetNode()->Get<PrizeTicker>()->Show(ckTableInfo);
}

// The one place that decides which groups belong to a view, so that the lobby, the all-clear view
// and the party view exclude each other.
void CKPanel::SetView(View view) {
    lobbyGroup->SetActive(view == View::LOBBY);
    allClearGroup->SetActive(view == View::ALL_CLEAR);
    teamEditGroup->GetNode()->SetActive(view == View::PARTY);
    goTopBarDepth1->SetActive(view != View::PARTY);
    goTopBarDepth2->SetActive(view == View::PARTY);
    buttonClose->SetActive(view != View::PARTY);
    assetKeyGroup->SetActive(view != View::ALL_CLEAR);
    // Hiding or showing the key group leaves the row of assets to be laid out again.
    assetGrid->Reposition();
}

// A lobby that has nothing to show yet closes after a refusal.
void CKPanel::ReqKingdomGet() {
    // The answer may come after the panel is gone. The account takes it in any case, and the lease
    // keeps a vanished panel from being touched.
    const auto take = [self = Lease(this)](const KingdomGet::Ack& ack) {
        App::Data::Take(ack);
        if (self) self->SetData();
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        App::Net::ShowRefusal(result);
        // WAITING does not close the lobby, and neither does a refusal when a floor is already
        // shown.
        if (self && !self->ckTableInfo && result != App::Net::Result::WAITING) self->EndPanel();
    };
    Ask<KingdomGet>(Make<KingdomGet::Req>(), take, refused, {.covered = true, .mayGetLost = true});
}

void CKPanel::SetData() {
    const int floor = User().KingdomInfo->idx;
    // Find is used because the account may stand on a floor without a row, which the check below
    // treats as the end of the tower.
    ckTableInfo = Table::Reader().CapsuleKingdom.Find(floor);
    machine->Show();
    Refresh();
    // No row, a hidden row or a floor above the maximum all mean that there is nothing more to
    // climb. With a maximum of 50, floor 51 ends here.
    if (!ckTableInfo || ckTableInfo.Visible() == 0 || floor > Table::ConstInt("Kingdom_FloorMax")) return SetEndStage();

    SetView(View::LOBBY);
    labelFloor->SetText(Text::Format(UIText("UI_CK_TEXT_05"), Text::Of(floor, "n0")));
    labelBossName->SetText(UIText(ckTableInfo.Name()));
    GetNode()->Get<PrizeTicker>()->Show(ckTableInfo);
    RemoveNotUseChar();
}

void CKPanel::SetEndStage() {
    SetView(View::ALL_CLEAR);
    // The constant may still name an earlier season's day.
    const LocalTime after = Global::Utils().ToLocalTime(User().KingdomInfo->endTime - 1).Date().AddDays(1);
    const std::vector day{after.ToString("yy"), after.ToString("MM"), after.ToString("dd")};
    // Takes the later date. Comparing texts works because the parts run from year to day with two
    // digits each: 25, 01, 05 comes after 24, 12, 31.
    const auto opens = std::max(GetDateStrings("Kingdom_ResetDate", 3), day);
    labelAllClear->SetText(Text::Format(UIText("UI_Capsule_NPCScript_99"), opens[0], opens[1], opens[2]));
}

void CKPanel::RemoveNotUseChar() {
    // Changes the account's own list of joined heroes, so a banned hero is gone from it before the
    // party is edited. A 0 is an empty place in the ban list.
    for (const int banned : ckTableInfo.BanChar())
        if (banned != 0) std::erase(User().KingdomInfo->joins, banned);
}

void CKPanel::Refresh() {
    SetTime();
    SetSlotBtn();
    UpdateAssetValue();
}

void CKPanel::SetTime() {
    remainTime = SecondsUntilClosed();
    // With an unknown end neither button set is shown, as the tower is then neither open nor
    // closed.
    const bool isKnown = User().KingdomInfo && User().KingdomInfo->endTime != 0;
    timerGroup->SetActive(remainTime > 0);
    labelTimer->SetText(remainTime < 1 ? "" : Util::ConvertSecToCKSeasonTimeTypeString(remainTime));
    buttonSetNormal->SetActive(isKnown && remainTime > 0);
    buttonSetClose->SetActive(isKnown && remainTime < 1);
}

void CKPanel::UpdateAssetValue() {
    const int keys = User().DungeonTicket()->Count();
    labelKeys->SetText(Text::Format("{0}{1}", keys, WhenNextKeyComes(keys)));
}

void CKPanel::SetNotice() {
    // 0 hides the notice, 2 announces a closing time in four parts, and 1 tells the start, floor
    // and end of a period.
    const int message = Table::ConstInt("Kingdom_Period_Msg");
    noticeGroup->SetActive(message > 0);
    if (message == 2) {
        const auto end = GetDateStrings("Kingdom_ClosingDate", 4);
        labelNotice->SetText(Text::Format(UIText("UI_Capsule_Period_2"), end[0], end[1], end[2], end[3]));
    } else if (message == 1) {
        const auto begin = GetDateStrings("Kingdom_Period_2_Begin", 3),
                   end = GetDateStrings("Kingdom_Period_2_Close", 3);
        labelNotice->SetText(Text::Format(UIText("UI_Capsule_Period_1"), begin[0], begin[1], begin[2],
                                          Table::ConstInt("Kingdom_Period_2_Floor"), end[0], end[1], end[2]));
    }
}

// A video takes the place of the key that is missing.
void CKPanel::SetSlotBtn() {
    const int most = Table::ConstInt("Kingdom_ADRoll_Count");
    const auto videos = App::Data::AdRolls(App::Data::CAPSULE_AD_ROLLS, most);
    const bool hasKey = User().DungeonTicket()->Count() >= 1;
    // With 0 keys and 2 videos left, the video button replaces the reset button. With 0 keys and
    // no videos, the reset button stays but is disabled.
    const bool byVideo = !hasKey && videos && videos->count > 0;
    buttonNext->SetData(HasCapsules() ? Enabled : Disabled);
    // A missing key outweighs the rest. With a key, capsules in hand leave the button normal, and
    // none make it stand out as the step to take.
    buttonReset->SetData(!hasKey         ? Disabled
                         : HasCapsules() ? Enabled
                                         : Special,
                         "1");  // the next step is the golden one
    buttonReset->GetNode()->SetActive(!byVideo);
    buttonAds->SetActive(byVideo);
    if (videos) labelAdsCount->SetText(Text::Format("{0}/{1}", videos->count, most));
}

void CKPanel::SetBubble() {
    // Returns to the machine's own comment, also when the floor panel closes and takes its hint
    // away.
    SetBubble(machine->Comment());
}

void CKPanel::SetBubble(const std::string& key) {
    labelBubble->SetKey(key);
    // The typewriter starts over after the key is set, so that the new text is written out from
    // its first letter.
    labelBubble->GetNode()->Get<Typewriter>()->ResetToBeginning();
}

void CKPanel::UpdateAsset(ASSET type) {
    TSBasePanel::UpdateAsset(type);
    // Keys and gems are the assets that refresh the lobby at once; other changes wait for the
    // repeated Refresh.
    if (type == ASSET::DUNGEON_KEY || type == ASSET::DIAMOND) Refresh();
}

void CKPanel::OnChangeAsset() {
    // Handed to the ticket sale as its callback, so that bought keys show without waiting for the
    // next repeat.
    UpdateAsset(ASSET::DUNGEON_KEY);
}

void CKPanel::OnClickButtonReset() {
    // A running roll blocks another one, and the button's state is checked too, so that a roll
    // without a key is not asked for.
    if (!IsEndStage() && !machine->IsRolling() && buttonReset->GetState() != Disabled)
        ConfirmRoll([self = Lease(this)] {
            if (self) self->ReqKingdomRewardReset(false);
        });
}

void CKPanel::OnClickeButtonAds() {
    if (!IsEndStage() && !machine->IsRolling()) ConfirmRoll(On(this, &CKPanel::ShowVideo));
}

// Asks first when the best capsules would be thrown away.
void CKPanel::ConfirmRoll(Action roll) {
    // Without a jackpot nothing precious is lost, so the roll starts at once and no question
    // appears.
    if (!machine->IsJackPot()) return roll();
    Global::UI::Panel().ShowQuestion(UIText("UI_Capsule_RollAlert"), std::move(roll));
}

void CKPanel::ShowVideo() {
    // The request goes out from the callback of the video and not from the click.
    WatchVideo(App::Enum::ADS_ZONE::NIGHTMARE_REWARD, {this, [this] { ReqKingdomRewardReset(true); }});
}

void CKPanel::ReqKingdomRewardReset(bool isAds) {
    const auto request = Make<KingdomReset::Req>();
    request->useAds = isAds;
    const auto take = [self = Lease(this)](const KingdomReset::Ack& ack) {
        App::Data::Take(ack);
        // The account has its new capsules by now, even if there is no panel left to show them.
        if (!self) return;
        self->Refresh();
        // The weapons of the floor's whole pool, which the machine gets for its roll beside the
        // capsules won.
        std::vector<int> others;
        for (const auto& prize : App::Data::CapsulePool(User().KingdomStage())) others.push_back(prize.weapon);
        self->machine->Roll(others);
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        App::Net::ShowRefusal(result);
        // Puts the machine back to the capsules the account still has, since BeginRoll has already
        // set it going.
        if (self) self->machine->Show();
    };
    // Begun before the request is sent, so that the machine is already busy while the answer is
    // awaited.
    machine->BeginRoll();
    Ask<KingdomReset>(request, take, refused, {.covered = true});
}

void CKPanel::OnClickButtonNext() {
    // The button is Enabled only with capsules in hand, so the party view is not reached before a
    // first roll.
    if (machine->IsRolling() || buttonNext->GetState() != Enabled) return;
    SetView(View::PARTY);
    teamEditGroup->Init(ckTableInfo, On(this, &CKPanel::BackToDungeonLobby));
}

void CKPanel::BackToDungeonLobby() {
    // Only the view changes back; the floor and its capsules have stayed as they were.
    SetView(View::LOBBY);
}

void CKPanel::OnClickButtonBuyGems() {
    Global::UI::Panel().GoToShop(App::Enum::SHOP_PANEL_TYPE::CASH);
}

void CKPanel::OnClickButtonBuyKeys() {
    CloseWeaponScreen();
    Global::UI::Panel().SellTickets(App::Enum::REWARD_TYPE::DUNGEON_TICKET, On(this, &CKPanel::OnChangeAsset));
}

void CKPanel::OnClickButtonRewardDetail() {
    CloseWeaponScreen();
    Global::UI::Panel().ShowPanel(CKWeaponPoolPanel::Opening{User().KingdomStage()});
}

void CKPanel::OnClickButtonFloorDetail() {
    CloseWeaponScreen();
    // The panel opened here finds this lobby again and puts a hint in its bubble while it is open.
    Global::UI::Panel().ShowPanel(UI_PANEL::CK_INFO_PANEL);
}

void CKPanel::OnClickButtonRuleBook() {
    CloseWeaponScreen();
    Global::UI::Panel().ShowPanel(HelpInfoPanel::Opening{.rules = TOWER_RULES});
}

void CKPanel::ShowWeapon(int weapon) {
    Global::UI::Panel().ShowPanel(
        WeaponUpPanel::Opening{.weapon = weapon, .type = WeaponUpPanel::PanelType::WeaponInfo});
}

// In the middle of a roll the first touch shows what it brought.
void CKPanel::ClickCloseBtn(const Ref<Node>& go) {
    // Comes before the base class handles the click, so that a roll is cut short before the panel
    // can go.
    machine->Skip();
    TSBasePanel::ClickCloseBtn(go);
}

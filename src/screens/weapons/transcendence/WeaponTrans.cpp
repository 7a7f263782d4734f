/*
 * Runs the draw as a small state machine over the cards. Init lays the table from the account and
 * goes either to the ready view, with its free and paid buttons, or straight to the choice among
 * weapons already dealt. A press on a draw button asks the server through User; a good answer
 * comes back by OnAnswer to TurnOver, which turns the cards, and the last card to finish opens the
 * choice. The list `offer` is filled by LayCards and indexed alongside the cards and their
 * buttons, so LayCards has to run before anything that reads it.
 */
#include "screens/weapons/transcendence/WeaponTrans.h"

#include "core/settings/GameOption.h"
#include "core/time/CUtils.h"
#include "engine/audio/Audio.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/Weapons.h"
#include "model/user/ErrorPopup.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "screens/weapons/transcendence/WeaponTransCard.h"
#include "screens/weapons/transcendence/WeaponTransItem.h"
#include "screens/weapons/transcendence/WeaponTransPanel.h"
#include "screens/weapons/upgrade/WeaponUpPanel.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsTranscendence.h"
#include "tables/rows/CContentPrice.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/panels/Panel.h"
#include "ui/views/Prices.h"
#include "ui/widgets/UIButtonSet.h"

// The lists weaponCards, transButtons, transButtonIcons, transButtonLabels and lights run in
// parallel: one index names the parts of one card. LayCards goes through them by the count of
// weaponCards, so transButtons and lights need at least as many entries.
DESCRIBE(WeaponTrans) {
    FIELD(transReadyGrp, transChooseGrp, transButtonGroup, transDescObj, iconEvent, weaponCards, labelReadyButtonDesc);
    FIELD(buttonReadyFree, buttonReadyByTicket, buttonReadyByDiamond, transRefreshButton);
    FIELD(transButtons, transButtonIcons, transButtonLabels, lights);
    CLICK(buttonReadyFree, OnClickTransGetBtn);
    CLICK(buttonReadyByTicket, OnClickTransGetBtn);
    CLICK(buttonReadyByDiamond, OnClickTransGetBtn);
    CLICK(transRefreshButton, ClickRefreshItemList);
    CLICK(transButtons, OnClickTransItemBtn);
}

namespace {

using App::Enum::ASSET;
using App::Enum::CONTENT_PRICE_TYPE;
using App::Enum::SHOP_EVENT;
using Global::Data::User;
using Card = WeaponTransCard::STATE;
using Look = UIButtonSet::ButtonState;
namespace Prices = App::UI::Prices;

// The same number picks the price row of the draw and its sale among the ticket events.
constexpr int DRAWS = static_cast<int>(CONTENT_PRICE_TYPE::TRANS_COUNT);

// What the server last told of the draw.
App::Net::Transcendence Held() {
    // With nothing held yet, an empty draw stands in, so callers can read its counts and items
    // without a check.
    const Ref<App::Net::Transcendence>& held = User().Transcendence();
    return held ? *held : App::Net::Transcendence();
}

// The counts of a draw hold for its own day. After midnight `reset` still carries the old number,
// which is why ShowCounter shows 0 then.
bool IsOfToday(const App::Net::Transcendence& draw) {
    return Global::Utils().IsToday(draw.date);
}

// 0 stands for no sale, also while the events have not arrived.
int64_t SaleEnd() {
    const auto& events = Global::Events();
    return events ? events->GetEventEndTime(SHOP_EVENT::TICKET, DRAWS) : 0;
}

// Steps belong to the grade of a weapon, not to the weapon itself. An unknown weapon gives an
// empty row, which tests as false and makes LayCards drop it.
TBL::Data::CArmsTranscendence StepsOf(int weapon) {
    const auto row = Table::Reader().Arms.Find(weapon);
    return row ? Table::Reader().ArmsTranscendence.Find(row.Grade()) : TBL::Data::CArmsTranscendence();
}

// Shows a price on a button, which can be pressed while the player has that much.
void ShowPrice(const Ref<UIButtonSet>& button, ASSET asset, int price, const std::string& usualPrice = {}) {
    const bool isCovered = User().Assets()[asset]->CheckCost(price);
    button->GetNode()->SetActive(true);
    button->SetData(isCovered ? Look::Enabled : Look::Disabled, Text::Of(price), usualPrice);
}

}  // namespace

void WeaponTrans::Init() {
    eventEndTime = 0;
    // The cards are put down first, since ShowOffer may send them up again at once.
    for (const Ref<WeaponTransCard>& card : weaponCards) card->Init(On(this, &WeaponTrans::OnCompleteCardAnimation));
    LayCards();
    if (offer.empty())
        SetTransReady();
    else
        ShowOffer();
}

void WeaponTrans::SetTransReady() {
    const App::Net::Transcendence draw = Held();
    const auto prices = Table::Reader().ContentPrice[DRAWS];
    // Free and bought draws share one count. With Max 1 and BuyMax 4, a `reset` of 4 still leaves
    // a paid draw and 5 leaves none.
    const bool isLeft = draw.reset < prices.Max() + prices.BuyMax();
    // The day is asked before the count: a draw of an earlier day gives the free one back, however
    // many were used then.
    state = !IsOfToday(draw) ? State::FREE_DRAW : isLeft ? State::PAID_DRAW : State::NO_DRAW;

    transReadyGrp->SetActive(true);
    transDescObj->SetActive(true);
    transChooseGrp->SetActive(false);
    transButtonGroup->SetActive(false);
    // With no draw left the free button stays in view, disabled, to carry the closing words.
    buttonReadyFree->GetNode()->SetActive(state != State::PAID_DRAW);
    if (state == State::FREE_DRAW)
        buttonReadyFree->SetData(Look::Enabled, Util::UIText("UI_ONE_FREE_WEAPON_CHANGE_TEXT"));
    else
        buttonReadyFree->SetData(Look::Disabled, Util::UIText("UI_TRANS_06"));
    // Both paid buttons go out first; ShowPrice lights them again in the paid state.
    for (const auto& paid : {buttonReadyByTicket, buttonReadyByDiamond}) paid->GetNode()->SetActive(false);
    iconEvent->SetActive(false);
    if (state == State::PAID_DRAW) {
        SetTicketCost();
        SetTransEventIcon();
    }
    ShowCounter();
}

void WeaponTrans::ShowCounter() {
    const App::Net::Transcendence draw = Held();
    const auto prices = Table::Reader().ContentPrice[DRAWS];
    labelReadyButtonDesc->SetText(Util::UIText("UI_TRANS_04") + Text::Format(" ({0}/{1})",
                                                                             IsOfToday(draw) ? draw.reset : 0,
                                                                             prices.Max() + prices.BuyMax()));
}

void WeaponTrans::SetTicketCost() {
    // The ticket price has two steps: one constant while a single draw is counted, the other for
    // any other count.
    const bool isFirst = Held().reset == 1;
    ShowPrice(buttonReadyByTicket, ASSET::WEAPON_TRANS_TICKET,
              Table::ConstInt(isFirst ? "Transcendence_Usage_2" : "Transcendence_Usage_3"));
}

void WeaponTrans::SetTransWeaponDiaCostBtn() {
    // Counts the draws beyond the first Max: with Max 1 and a `reset` of 3, two were bought, and
    // the price is looked up for 2.
    const int bought = Held().reset - Table::Reader().ContentPrice[DRAWS].Max();
    const int usual = Prices::OfTicket(CONTENT_PRICE_TYPE::TRANS_COUNT, bought);
    ShowPrice(buttonReadyByDiamond, ASSET::DIAMOND, Prices::UnderEvent(SHOP_EVENT::TICKET, DRAWS, usual),
              iconEvent->IsActive() ? Text::Of(usual) : "");
}

void WeaponTrans::SetTransEventIcon() {
    eventEndTime = SaleEnd();
    // The icon must be set before the diamond button, which reads its visibility to decide whether
    // the usual price is shown beside the sale price.
    iconEvent->SetActive(eventEndTime != 0);
    SetTransWeaponDiaCostBtn();
}

void WeaponTrans::OnFrame() {
    // Catches a sale that starts, ends or changes while the screen is open. SetTransEventIcon
    // stores the new end, so the button is redone once for each change and not on each frame.
    if (state == State::PAID_DRAW && SaleEnd() != eventEndTime) SetTransEventIcon();
}

// One card for each weapon on offer; all of them while there is none.
void WeaponTrans::LayCards() {
    const App::Net::Transcendence draw = Held();
    offer = draw.items;
    // Weapons without a row of steps have no price to show, so they leave the list before places
    // are given out.
    std::erase_if(offer, [](int weapon) { return !StepsOf(weapon); });
    // Can only shorten the list. It keeps each index in `offer` valid for the cards too, as
    // CardsInUse needs.
    offer.resize(std::min(offer.size(), weaponCards.size()));

    for (size_t i = 0; i < weaponCards.size(); ++i) {
        const bool isInUse = i < offer.size();
        // With three cards and two weapons, the third card is hidden. With no weapons all three
        // lie there, but without buttons or lights.
        weaponCards[i]->GetNode()->SetActive(isInUse || offer.empty());
        transButtons.at(i)->SetActive(isInUse);
        lights.at(i)->SetActive(isInUse);
        if (!isInUse) continue;
        weaponCards[i]->Weapon()->Init(offer[i]);
        SetTransItemBtn(i);
    }
}

std::vector<Ref<WeaponTransCard>> WeaponTrans::CardsInUse() const {
    return {weaponCards.begin(), weaponCards.begin() + std::ssize(offer)};
}

void WeaponTrans::SetTransItemBtn(size_t place) {
    const auto steps = StepsOf(offer[place]);
    // The price follows the grade the player's own copy has reached; a weapon not owned counts as
    // 0.
    const Ref<App::Net::WeaponItem> owned = User().WeaponInven().GetOr(offer[place]);
    transButtonIcons.at(place)->SetSpriteName(Util::GetAssetTypeCommonIconName(static_cast<ASSET>(steps.PriceType())));
    transButtonLabels.at(place)->SetText(Text::Of(steps.Price(owned ? owned->Grade() : 0)));
}

void WeaponTrans::OnClickTransGetBtn(const Ref<Node>& button) {
    // Three buttons share this handler. The state is checked besides the look of the button, so a
    // press during the turn or the choice does nothing.
    const bool mayDraw = state == State::FREE_DRAW || state == State::PAID_DRAW;
    if (!mayDraw || button->Get<UIButtonSet>()->GetState() != Look::Enabled) return;
    User().WeaponTransGet(Held().reset != 0, button == buttonReadyByTicket->GetNode(),
                          On(this, &WeaponTrans::OnAnswer));
}

void WeaponTrans::ClickRefreshItemList() {
    // A card is COMPLETE once it has risen fully. Until all in use are, a press is dropped.
    const auto lies = [](const auto& card) { return card->State() == Card::COMPLETE; };
    const bool mayChange = state == State::CHOOSING && std::ranges::all_of(CardsInUse(), lies);
    if (!mayChange || transRefreshButton->GetState() != Look::Enabled) return;
    // Cards of today are exchanged by a refresh; those of an earlier day make way for a new draw,
    // paid without a ticket.
    if (IsOfToday(Held()))
        User().WeaponTransRefresh(On(this, &WeaponTrans::OnAnswer));
    else
        User().WeaponTransGet(Held().reset != 0, false, On(this, &WeaponTrans::OnAnswer));
}

void WeaponTrans::OnAnswer(const std::exception* error) {
    // A null error means success, and the account is then read again by TurnOver.
    if (!error) {
        Global::UI::Panel().RefreshWeaponTransAlarm();
        return TurnOver();
    }
    const std::string result = error->what();
    if (result == "__trans_weapon_empty")
        Global::UI::Panel().ShowError(Util::UIText("UI_TRANS_17"));
    else
        App::Data::ShowErrorPopup(result);
}

// The screen may have been opened anew meanwhile, and its cards still be rising: then the new ones just lie there.
void WeaponTrans::TurnOver() {
    const auto moves = [](const auto& card) { return card->State() == Card::MOVING; };
    // A card that is still moving ignores PLAYING, so it would miss the turn; Init lays all of
    // them anew instead.
    const bool isAtRest = std::ranges::none_of(weaponCards, moves);
    LayCards();
    if (offer.empty() || !isAtRest) return Init();
    // Set before the cards start, because OnCompleteCardAnimation ignores reports in other states.
    state = State::TURNING;
    GameOption::PlayEffect(Audio::Clip("Sound/whoosh_page"), 0.5f);
    ShowCounter();
    transDescObj->SetActive(false);
    transButtonGroup->SetActive(false);
    for (const Ref<WeaponTransCard>& card : CardsInUse()) card->SetState(Card::PLAYING);
}

void WeaponTrans::OnCompleteCardAnimation() {
    // Each card reports here by itself. With three cards the first two reports find another still
    // turning and return; the last goes on, and the state that ShowOffer sets shuts out later
    // ones.
    if (state != State::TURNING || std::ranges::any_of(CardsInUse(), &WeaponTransCard::IsTurning)) return;
    for (const Ref<WeaponTransCard>& card : CardsInUse()) card->Weapon()->PlayEff();
    GameOption::PlayEffect(Audio::Clip("Sound/star"));
    ShowOffer();
    if (const auto screen = Screen()) screen->DisplaySpeechBubble(true, false);
}

void WeaponTrans::ShowOffer() {
    state = State::CHOOSING;
    // The cards rise on their own time. The choice is open at once, but a refresh waits until they
    // are up.
    for (const Ref<WeaponTransCard>& card : CardsInUse()) card->SetState(Card::MOVING);
    transReadyGrp->SetActive(false);
    transChooseGrp->SetActive(true);
    transButtonGroup->SetActive(true);
    SetRefreshBtn();
}

// Cards of an earlier day lie there until one is taken, or until the free draw of today deals others.
void WeaponTrans::SetRefreshBtn() {
    if (!IsOfToday(Held())) return transRefreshButton->SetData(Look::Enabled, Util::UIText("UI_NICK_NAME_TEXT_02"));
    const int price = Prices::OfTicket(CONTENT_PRICE_TYPE::TRANS_REFRESH, Held().refresh);
    ShowPrice(transRefreshButton, ASSET::DIAMOND, price);
    // A refresh needs something else to deal: an owned weapon that is not on the table and can
    // still transcend.
    const auto isOther = [this](const auto& held) {
        return std::ranges::count(offer, held.second->_i) == 0 && App::Data::CanTranscend(*held.second);
    };
    // Comes after ShowPrice, which would otherwise enable the button again for a player who can
    // pay.
    if (std::ranges::none_of(User().WeaponInven(), isOther))
        transRefreshButton->SetData(Look::Disabled, Text::Of(price));
}

void WeaponTrans::OnClickTransItemBtn(const Ref<Node>& button) {
    // A button that is not found gives the length of transButtons, which the test against `offer`
    // turns away, as it does a place without a weapon.
    const size_t place = std::ranges::find(transButtons, button) - transButtons.begin();
    if (state != State::CHOOSING || place >= offer.size()) return;
    Global::UI::Panel().ShowPanel(
        WeaponUpPanel::Opening{.weapon = offer[place], .type = WeaponUpPanel::PanelType::WeaponTranscendence});
}

Ref<WeaponTransPanel> WeaponTrans::Screen() const {
    return GetNode()->GetAbove<WeaponTransPanel>();
}

void WeaponTrans::SetWeaponTransItemRefresh() {
    // Redoes weapons, prices and the refresh button in place; the state and the height of the
    // cards stay as they are.
    LayCards();
    SetRefreshBtn();
}

void WeaponTrans::ResetTransPanel() {
    // Goes through the panel and not straight to Init, so that the speech bubble is reset along
    // with the table.
    if (const auto screen = Screen()) screen->RepositWeaponTrans();
}

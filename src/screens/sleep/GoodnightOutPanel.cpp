/*
 * Lets the player wake the party and choose how many bonus steps to pay for. ShowNight takes over
 * a snapshot of the night and draws it. The plus and minus buttons and the slider all end in
 * SetBonusValue, which redraws the gains and has SetBill work out the tickets and diamonds.
 * ClickReturnBtn sends the chosen steps and the tickets of the last bill, and the answer leads
 * back into the game.
 */
#include "screens/sleep/GoodnightOutPanel.h"

#include "core/enums/SHOP_PANEL_TYPE.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/TableLayout.h"
#include "model/rules/Runs.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/mail/MailEntry.h"
#include "screens/rewards/Finds.h"
#include "screens/sleep/GoodnightPanel.h"
#include "screens/title/EnterGame.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/panels/Panel.h"

DESCRIBE(GoodnightOutPanel) {
    FIELD(labelMapStage, labelKarma, labelReturn, labelUseTime, labelKarmaNormal, labelKarmDouble, labelKarmaTicket,
          labelDiaCost, labelEventOriginCost, labelEventCost, labelUseCntMax, labelUseTicket, labelUseDia,
          labelCurUseCnt, labelBoxCountList, labelOreCountList, buttonNormal, buttonShop, buttonMail, buttonClose,
          buttonPlus, buttonMinus, signPlus, signMinus, sliderBonus, goEventIcon, goEventLabel, goNormalLabel,
          objButtonNormalDisable, gridEvent);
    CLICK(buttonNormal, ClickReturnBtn);
    CLICK(buttonShop, OnClickShopBtn);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

using App::Enum::ASSET;
using App::Net::SleepEnd;
using Global::Data::User;

const Color LACKING = Color::Bytes(192, 51, 51), RISEN = Color::Bytes(100, 221, 62),
            PLAIN = Color::Bytes(255, 255, 255);

std::string Short(const BigInteger& amount) {
    return amount.ToDisplay(false, true);
}

}  // namespace

void GoodnightOutPanel::OnCreate() {
    Util::Clicks(buttonPlus).Add(this, [this] { SetBonusValue(currentBonusValue + 1); });
    Util::Clicks(buttonMinus).Add(this, [this] { SetBonusValue(currentBonusValue - 1); });
    Util::Clicks(buttonMail).Add(this, [] { OpenMailBox(); });  // where a purchase lies
    sliderBonus->onChange.Add(On(this, &Self::OnChangeBonusProgress));
}

void GoodnightOutPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // Only a new opening resets the choice; a later ShowNight with fresher numbers keeps it.
    currentBonusValue = 0;
    ShowNight(data.Get<Opening>(0));
}

void GoodnightOutPanel::ShowNight(const Opening& now) {
    night = now;
    SetNight();
    SetCost();
    // SetBonusValue ignores a count out of range, so an older choice is cut down first, or the
    // previous figures would stay. With 5 steps chosen and a new maximum of 3, 3 are shown.
    SetBonusValue(std::min(currentBonusValue, night.bonus.MostSteps()));
}

bool GoodnightOutPanel::ActionAndroidBackButton() {
    EndPanel();
    return true;
}

// A sale may begin or end meanwhile.
void GoodnightOutPanel::OnFrame() {
    // SetCost stores the new price, so the redraw happens once for each change and not on each
    // frame.
    if (!IsShown() || price == night.bonus.Price()) return;
    SetCost();
    SetBill();
}

void GoodnightOutPanel::SetNight() {
    const App::Game::SleepBonus& bonus = night.bonus;
    labelMapStage->SetText(Text::Of(night.stage));
    labelReturn->SetText(Text::Of(bonus.returns));
    labelUseTime->SetText(Util::ConvertSecToTimeString(night.secondsAsleep, Util::HOURS_MINUTES_SECONDS));
    labelUseCntMax->SetText(Text::Of(bonus.MostSteps()));
    labelKarmaNormal->SetText(Short(bonus.karma));
    // Both labels show the karma with all steps taken, whatever the current choice is; labelKarma
    // follows the choice.
    for (const Ref<Label>& label : {labelKarmDouble, labelKarmaTicket})
        label->SetText(Short(bonus.KarmaWith(bonus.MostSteps())));
    Finds::ShowOres(labelOreCountList, night.ores);
}

void GoodnightOutPanel::SetBonusValue(int steps) {
    const App::Game::SleepBonus& bonus = night.bonus;
    // The buttons pass the current value plus or minus 1 unchecked, so a press at either end is
    // dropped here. The signs turn grey at the same two ends.
    if (steps < 0 || steps > bonus.MostSteps()) return;
    currentBonusValue = steps;
    labelKarma->SetText(Short(bonus.KarmaWith(steps)));
    Finds::ShowBoxes(labelBoxCountList, bonus.BoxesWith(steps), "x{0}");
    labelKarma->tint = steps > 0 ? RISEN : PLAIN;
    for (const Ref<Label>& label : labelBoxCountList) label->tint = labelKarma->tint;
    signMinus->grey = steps == 0;
    signPlus->grey = steps == bonus.MostSteps();
    SetBill();
    // The thumb is put exactly on the step: 2 of 4 steps give 0.5. At 0 steps the division is
    // skipped, which also covers a night whose MostSteps is 0.
    sliderBonus->SetValue(steps > 0 ? static_cast<float>(steps) / static_cast<float>(bonus.MostSteps()) : 0);
}

void GoodnightOutPanel::SetBill() {
    auto& wallet = User().Assets();
    // The bill depends on the wallet as well as on the steps, so it has to be worked out again
    // when either changes.
    bill = night.bonus.BillFor(currentBonusValue, wallet[ASSET::GOODNIGHT_TICKET]->Value(),
                               wallet[ASSET::DIAMOND]->Value());
    labelCurUseCnt->SetText(Text::Of(currentBonusValue));
    labelUseTicket->SetText(Text::Of(bill.tickets));
    labelUseDia->SetText(Text::Of(bill.diamonds));
    labelUseTicket->tint = labelUseDia->tint = bill.isCovered ? PLAIN : LACKING;
    // The two buttons take turns, so waking can be pressed only while the wallet covers the bill.
    // ClickReturnBtn relies on that and does not check again.
    buttonNormal->SetActive(bill.isCovered);
    objButtonNormalDisable->SetActive(!bill.isCovered);
}

// What one step costs.
void GoodnightOutPanel::SetCost() {
    price = night.bonus.Price();
    const bool isOnSale = price.Now() != price.usual;
    // The icon goes by onSale, while the labels go by whether the price to pay differs from the
    // usual one.
    goEventIcon->SetActive(price.onSale != 0);
    goEventLabel->SetActive(isOnSale);
    goNormalLabel->SetActive(!isOnSale);
    labelDiaCost->SetText(Text::Of(price.usual, "N0"));
    labelEventOriginCost->SetText(Text::Of(price.usual, "N0"));
    labelEventCost->SetText(Text::Of(price.Now(), "N0"));
    gridEvent->Reposition();
}

// The thumb snaps to whole steps.
void GoodnightOutPanel::OnChangeBonusProgress() {
    SetBonusValue(night.bonus.StepsAt(sliderBonus->Value()));
}

void GoodnightOutPanel::OnClickShopBtn() {
    App::UI::Panel& panels = Global::UI::Panel();
    // The panel is looked up anew on each call instead of being kept, as it may be gone by the
    // time the shop closes.
    const auto bed = [] { return Global::UI::Panel().As<GoodnightPanel>(UI_PANEL::GOODNIGHT_PANEL); };
    const Action back = [bed] {
        if (GoodnightPanel* sleepers = bed()) sleepers->SetRefreshGoodNightOutPanel();
    };
    EndPanel();
    panels.ShowPanel(App::UI::ShopOpening{.tab = App::Enum::SHOP_PANEL_TYPE::CASH, .onClose = back});
    // The sleeping panel is hidden only if the shop really opened. Otherwise onClose would not
    // come to show it again.
    if (GoodnightPanel* sleepers = bed(); sleepers && panels.IsOpen(UI_PANEL::SHOP_PANEL)) sleepers->SetActive(false);
}

void GoodnightOutPanel::ClickReturnBtn() {
    const auto request = Make<SleepEnd::Req>();
    request->useBonusCount = currentBonusValue;
    request->bTicket = bill.tickets;
    const auto take = [](const SleepEnd::Ack& ack) {
        // The answer is taken in before EnterGame, so that the game is entered with the results of
        // the night.
        App::Data::Take(ack);
        EnterGame();
    };
    Ask<SleepEnd>(request, take, {.covered = true});
}

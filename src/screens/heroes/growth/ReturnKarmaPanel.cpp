/*
 * Shows what a hero would give back on a reset, what the reset costs in diamonds, and sends the
 * request for it. Init takes the unit from the opening arguments and calls Reload, which fills in
 * the returned amounts and then the price or the reason for a refusal. A click asks the server;
 * its answer changes the user's data first and then closes the panel.
 */
#include "screens/heroes/growth/ReturnKarmaPanel.h"

#include "core/links/Application.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/TableLayout.h"
#include "model/units/Growth.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Characters.h"
#include "screens/party/HeroFaces.h"
#include "tables/Tables.h"
#include "tables/rows/CReborn.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE_RECORD(ReturnKarmaPanel::ConditionGuideGroup) {
    FIELD(go, label);
}

DESCRIBE(ReturnKarmaPanel) {
    FIELD(conditionGuideGroup, buttonClose, buttonReset, labelExp, labelSealExp, characterImage, sprSealIcon);
    FIELD(grpReturnSeal, grid);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonReset, OnClickReturnKarmaBtn);
}

using App::Enum::ASSET;
using App::Net::KarmaInit;
using Global::Data::User;

// Returns true when the reset is refused, and the caller hides the button by that. Too low a party
// level refuses both kinds of unit; being in User().PC() refuses a hero but not the helper. If the
// table asks for 30, a party level of 29 is refused and 30 passes this test.
bool ReturnKarmaPanel::ConditionGuideGroup::Show(int nowIdx) const {
    const int level = Table::ConstInt("Karma_Init_Party_Level");
    const bool isHelper = Util::IsHelperCharacter(nowIdx);
    const bool isShown = User().PartyLv() < level || (!isHelper && User().PC().Contains(nowIdx));
    go->SetActive(isShown);
    label->SetText(Text::Format(Util::UIText(isHelper ? "UI_KARMA_INIT_Desc_2" : "UI_KARMA_INIT_Desc_1"), level));
    return isShown;
}

void ReturnKarmaPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    charIdx = data.Get<Opening>(0).unit;
    HeroFaces::ShowLarge(*characterImage, HeroFaces::IconOf(charIdx));
    Reload();
}

void ReturnKarmaPanel::Reload() {
    SetReturnKarmaValue();
    SetDiaCost();
}

void ReturnKarmaPanel::SetReturnKarmaValue() {
    const App::Data::GrowthPrice spent = App::Data::SpentOn(*Global::UI::Data().Unit()[charIdx]->Base()->character);
    labelExp->SetText(spent.karma.ToDisplay(false, true));
    // The seals have a group of their own that goes away at 0, and so the grid is laid out again
    // at the end.
    grpReturnSeal->SetActive(spent.seals > 0);
    labelSealExp->SetText(BigInteger(spent.seals).ToDisplay(false, true));
    sprSealIcon->SetSpriteName(Util::GetAssetTypeIconName(App::Data::SealOf(charIdx)));
    grid->Reposition();
}

void ReturnKarmaPanel::SetDiaCost() {
    // Show both draws the guide and decides, so the button and the guide are not seen together.
    const bool isRefused = conditionGuideGroup.Show(charIdx);
    buttonReset->GetNode()->SetActive(!isRefused);
    const auto row = Table::Reader().Reborn.Find(Global::UI::Data().Unit()[charIdx]->Grade());
    // A grade without a row in the table gives a price of 0. The price is kept in the field
    // because the click checks it again.
    returnDiaCost = row ? row.KarmaInitPrice() : 0;
    using enum UIButtonSet::ButtonState;
    buttonReset->SetData(User().Assets()[ASSET::DIAMOND]->CheckCost(returnDiaCost) ? Enabled : Disabled,
                         Text::Of(returnDiaCost));
}

void ReturnKarmaPanel::OnClickReturnKarmaBtn() {
    // The button keeps the state of the last Reload, so the diamonds are counted again at the
    // click. A panel that is already closing sends nothing.
    if (!User().Assets()[ASSET::DIAMOND]->CheckCost(returnDiaCost) || IsClosing()) return;
    Core::Application::Inst().TellAll();  // first, so that the server pays them back too
    // The answer may come after the panel is gone: idx is a copy, so the user's data is updated
    // all the same, and only EndPanel needs the panel itself.
    Ask<KarmaInit>(Make<KarmaInit::Req>(charIdx),
                   [self = Lease(this), idx = charIdx](const KarmaInit::Ack& ack) {
                       User().InitKarma(idx, Make<KarmaInit::Ack>(ack));
                       GameOption::PlayEffect(Audio::Clip("Sound/coins_many"));
                       if (self) self->EndPanel();
                   },
                   {.covered = true});
}

/*
 * Draws the inventory's rows for plain boxes, sealed boxes and wallet amounts. SetData fills a row
 * and keeps what its buttons need, while the tap handlers are added once in OnCreate. Opening and
 * unsealing are left to the OpenMenuPanelInventoryGroup above, so the two box rows have to sit
 * below one.
 */
#include "screens/menu/OpenMenuInventoryRows.h"

#include "core/links/Refusal.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "screens/menu/Boxes.h"
#include "screens/menu/OpenMenuPanelInventoryGroup.h"
#include "screens/returns/ReturnTerms.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CChangeableBox.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/helpers/Icons.h"
#include "ui/widgets/UIButtonSet.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(OpenMenuInventoryItem) {
    FIELD(icon, labelName, labelCount, buttonOpen, buttonOpenAll);
}

DESCRIBE(OpenMenuInventoryLockedItem) {
    FIELD(icon, iconChanged, labelName, labelCount, labelChangedCount, buttonChange, buttonChangeAll, labelChangeAll);
}

DESCRIBE(OpenMenuWalletItem) {
    FIELD(icon, labelName, labelCount);
}

namespace {

using Global::Data::User;
using State = UIButtonSet::ButtonState;

constexpr int SHORT_FROM = 10'000'000;

int Held(int box) {
    return User().BoxInven().GetOr(box);
}

void ShowBox(int box, Sprite& icon, Label& count) {
    icon.SetSprite("Atlas/Common/Shop Icon", Table::GenData().ArmsBoxDesc[box].IconSprite());
    count.SetText(Text::Format("x{0:N0}", Held(box)));
}

Ref<OpenMenuPanelInventoryGroup> WindowOf(const Component& row) {
    return row.GetNode()->GetAbove<OpenMenuPanelInventoryGroup>();
}

}  // namespace

void OpenMenuInventoryItem::OnCreate() {
    // The handlers read boxId and the count at the tap, so a row that was filled again acts on its
    // present box.
    Util::Clicks(buttonOpen).Add(this, [this] { WindowOf(*this)->OpenBoxes(boxId, 1); });
    Util::Clicks(buttonOpenAll).Add(this, [this] { WindowOf(*this)->OpenBoxes(boxId, Held(boxId)); });
}

void OpenMenuInventoryItem::SetData(int box) {
    boxId = box;
    ShowBox(box, *icon, *labelCount);
    labelName->SetText(Table::GenData().ArmsBoxDesc[box].Name());
    // With a single box both buttons would do the same, so the second is hidden.
    buttonOpenAll->SetActive(Held(box) > 1);
}

OpenMenuInventoryLockedItem::OpenMenuInventoryLockedItem() = default;
OpenMenuInventoryLockedItem::~OpenMenuInventoryLockedItem() = default;

void OpenMenuInventoryLockedItem::OnCreate() {
    Util::Clicks(buttonChange->GetNode()).Add(this, [this] {
        // When nothing can be unsealed, the tap explains why instead of asking for a change.
        possible > 0 ? WindowOf(*this)->ChangeBox(index, 1) : TellWhatIsMissing();
    });
    // Asks for the number that the last SetData worked out, the same one that the button's label
    // shows.
    Util::Clicks(buttonChangeAll).Add(this, [this] { WindowOf(*this)->ChangeBox(index, possible); });
}

void OpenMenuInventoryLockedItem::SetData(const TBL::Data::CChangeableBox& row) {
    index = row.Index();
    ShowBox(row.BoxDefault(), *icon, *labelCount);
    ShowBox(row.BoxChanged(), *iconChanged, *labelChangedCount);
    labelName->SetText(Table::GenData().ArmsBoxDesc[row.BoxDefault()].Name());

    const auto asset = static_cast<App::Enum::ASSET>(row.AssetForOpen());
    // Limited by both the tickets and the sealed boxes held, so 0 may mean that either is missing;
    // TellWhatIsMissing tells the two apart.
    possible = Boxes::Unsealable(row);
    buttonChangeAll->SetActive(possible > 1);
    labelChangeAll->SetText(Text::Format("x{0:N0}", possible));
    buttonChange->SetData(possible > 0 ? State::Enabled : State::Disabled, std::to_string(row.AssetAmount()), {},
                          Util::GetAssetTypeIconName(asset));
}

void OpenMenuInventoryLockedItem::TellWhatIsMissing() const {
    const auto row = Table::Reader().ChangeableBox[index];
    // Without a sealed box the tickets are not what is missing, so the message about them is left
    // out.
    if (Held(row.BoxDefault()) == 0) return;
    const BigInteger tickets = User().Assets()[static_cast<App::Enum::ASSET>(row.AssetForOpen())]->Value();
    Core::Refuse(Text::Format(Util::UIText("UI_BOXES_TICKETS"), ReturnTerms::Grouped(tickets), row.AssetAmount()));
}

void OpenMenuInventoryLockedItem::PlayChanged() {
    const std::string name = Table::Reader().ChangeableBox[index].ChangedBoxEffect();
    // An empty name and "0" both mean that the row has no effect.
    if (name.empty() || name == "0") return;
    // Made at the first use and kept, so later calls only play it again.
    if (!effect) effect = Make<ZYUIPartclePlay>(iconChanged->GetNode(), "Effects/UI/" + name);
    effect->Play();
}

void OpenMenuWalletItem::SetData(const std::string& iconName, const std::string& name, const BigInteger& amount) {
    icon->SetSprite("Atlas/Common/Common Icon", iconName);
    labelName->SetText(name);
    // 9,999,999 is still written out in groups; from 10,000,000 on the short form is used.
    labelCount->SetText(amount < SHORT_FROM ? ReturnTerms::Grouped(amount) : ReturnTerms::Short(amount));
}

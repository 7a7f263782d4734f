/*
 * Spreads the rows of a package's box over the main slots, the character's page and the small item
 * slots. Init first resets the view, then lets TakeCharacter and TakeChest remove the rows they
 * place from a local list, so that ShowRest gets what is left. Visibility doubles as state:
 * HasCharacter reads the large picture, ShowRest skips slots that are already lit, and Arrange
 * looks at what is shown. The order of these calls therefore matters.
 */
#include "screens/shop/packages/PackageInfoPanelNormalItemGroup.h"

#include "core/enums/WEAPON_GRADE.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/TableLayout.h"
#include "screens/party/HeroFaces.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CCostume.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/RewardNames.h"

using Group = PackageInfoPanelNormalItemGroup;

DESCRIBE_RECORD(Group::MainItemGroup) {
    FIELD(go, image, weaponIcon, labelTitle, labelAmount);
}

DESCRIBE_RECORD(Group::ItemGroup) {
    FIELD(go, image, labelTitle, labelAmount);
    // A slot may lack these two, so the code tests them before use.
    OPTIONAL_FIELD(lineObj, iconHoly);
}

DESCRIBE_RECORD(Group::CharacterItem) {
    FIELD(go, descTable, image, shadowImage, labelName, labelDesc);
}

DESCRIBE(PackageInfoPanelNormalItemGroup) {
    FIELD(mainTable, table1, table2, lineGroup, mainItem, characterItem, items, characterImage);
}

namespace {

using TBL::Data::CArmsBox;
using enum App::Enum::REWARD_TYPE;
using enum App::Enum::ShopItemType;

constexpr size_t PLACES_OF_HOLY_WEAPONS = 2;  // the first slots
constexpr size_t A_ROW_OF_THINGS = 4;
constexpr float BELOW_THE_CHARACTER = -72;  // units from the middle
constexpr const char* SHOP_ICONS = "Atlas/Common/Shop Icon";

// What is in the box, for the player's box level.
std::vector<CArmsBox> RowsOf(int box) {
    // The rows are copied because Init's helpers erase from the list, and the table must stay
    // whole. An unknown box gives an empty list.
    const auto* rows = Table::GenData().ArmBox.GetBox(box);
    return rows ? *rows : std::vector<CArmsBox>();
}

bool IsChest(const CArmsBox& row) {
    return row.EventType() == static_cast<int>(ARMS_BOX);
}

// A chest that holds one thing for certain is only its wrapping. The empty row for any other.
CArmsBox WrappedIn(const CArmsBox& row) {
    // In a chest's row, Rarity holds the number of the box that the chest opens.
    const std::vector<CArmsBox> inside = IsChest(row) ? RowsOf(row.Rarity()) : std::vector<CArmsBox>();
    return inside.size() == 1 ? inside.front() : CArmsBox();
}

// A row that is no chest gives the description of the box it lies in.
TBL::Data::CArmsBoxDesc ChestOf(const CArmsBox& row) {
    return Table::GenData().ArmsBoxDesc[IsChest(row) ? row.Rarity() : row.BoxID()];
}

bool IsHolyWeapon(const CArmsBox& row) {
    const auto weapon = Table::Reader().Arms.Find(row.ClassType(0));
    // The lookup above may hit a weapon with the same number as some other thing's id, so the
    // row's own type must agree.
    return row.EventType() == static_cast<int>(WEAPON) && weapon && weapon.Grade() == App::Enum::WEAPON_GRADE::Holy;
}

std::string NameOf(const CArmsBox& row) {
    return Text::Replace(Util::GetNameByArmsBoxData(row), "\n", " ");
}

std::string Times(int count) {
    return "x" + Text::Of(count, "n0");
}

std::string AmountOf(const CArmsBox& row) {
    // Equal bounds give one number, as in x5; bounds of 1 and 3 give x1~x3.
    const int least = row.RewardCountMin(), most = row.RewardCountMax();
    return least == most ? Times(most) : Times(least) + "~" + Times(most);
}

}  // namespace

// The chest, or a weapon, or the stones beside it.

void Group::MainItemGroup::SetData(const CArmsBox& row, ShopItemType kind) const {
    SetActive(true);
    // Any kind but SingleWeaponPack is drawn as a chest, which TakeChest relies on when it passes
    // PackageItem.
    if (kind != SingleWeaponPack) return ShowChest(row);
    labelTitle->SetText(Util::GetNameByArmsBoxData(row));
    labelAmount->SetText(Times(row.RewardCountMax()));
    const auto type = Util::GetRewardTypeByArmsBoxData(row);
    if (type == WEAPON) return DisplayWeaponImages(row.ClassType(0));
    if (type == STONE) return DisplayShopImages(type);
    // Neither a weapon nor stones: the slot that was lit above is hidden again.
    SetActive(false);
}

void Group::MainItemGroup::SetData(const TBL::Data::CBilling& billing) const {
    SetActive(true);
    const std::vector<CArmsBox> rows = RowsOf(billing.ArmsBoxID());
    // The box may hold no weapon. The title is then blank and the amount x0, and the end iterator
    // is not read.
    const auto weapon = std::ranges::find(rows, static_cast<int>(WEAPON), &CArmsBox::EventType);
    const bool isFound = weapon != rows.end();
    labelTitle->SetText(isFound ? Util::GetNameByArmsBoxData(*weapon) : "");
    labelAmount->SetText(Times(isFound ? weapon->RewardCountMax() : 0));
    DisplayWeaponImages(isFound ? weapon->ClassType(0) : 0);
}

void Group::MainItemGroup::DisplayWeaponImages(int weapon) const {
    const auto row = Table::Reader().Arms.Find(weapon);
    // The two pictures share the slot, so one goes off whenever the other is used. An unknown
    // weapon leaves both off.
    image->GetNode()->SetActive(false);
    weaponIcon->GetNode()->SetActive(static_cast<bool>(row));
    if (row) weaponIcon->SetSprite("Atlas/Common/" + row.AtlasName(), row.ArmIcon());
}

void Group::MainItemGroup::DisplayShopImages(App::Enum::REWARD_TYPE type) const {
    image->GetNode()->SetActive(true);
    weaponIcon->GetNode()->SetActive(false);
    image->SetSprite(SHOP_ICONS, Util::GetRewardTypeShopIconName(type));
}

void Group::MainItemGroup::ShowChest(const CArmsBox& row) const {
    image->GetNode()->SetActive(true);
    weaponIcon->GetNode()->SetActive(false);
    image->SetSpriteName(ChestOf(row).IconSprite());
    labelTitle->SetText(NameOf(row));
    labelAmount->SetText(AmountOf(row));
}

// One of the other things.

void Group::ItemGroup::SetLineObj(bool shown) const {
    if (lineObj) lineObj->SetActive(shown);
}

void Group::ItemGroup::SetData(const CArmsBox& row, bool isTotal) const {
    SetActive(true);
    // ShowWeapon may have swapped these two pictures at an earlier opening, so both go back to the
    // plain state first.
    image->GetNode()->SetActive(true);
    if (iconHoly) iconHoly->GetNode()->SetActive(false);
    constexpr int UNWRAPPED = 2;  // of the column IsMain
    // A chest marked 2 with a single thing inside gives way to that thing, shown with its total.
    // The call repeats, so a wrapping inside a wrapping is opened too.
    if (const CArmsBox thing = WrappedIn(row); thing && row.IsMain() == UNWRAPPED) return SetData(thing, true);

    const auto type = Util::GetRewardTypeByArmsBoxData(row);
    if (type == WEAPON)
        ShowWeapon(row.ClassType(0));
    else
        image->SetSprite(SHOP_ICONS, type == ARMS_BOX ? ChestOf(row).IconSprite()
                                                      : Util::GetRewardTypeShopIconName(type, row, row.Rarity()));
    labelTitle->SetText(NameOf(row));
    // A costume has no amount to show.
    labelAmount->GetNode()->SetActive(type != COSTUME);
    // A total of zero counts as not given, and the range is shown instead.
    labelAmount->SetText(isTotal && row.RewardCountTotal() > 0 ? Times(row.RewardCountTotal()) : AmountOf(row));
}

void Group::ItemGroup::ShowWeapon(int weapon) const {
    const auto row = Table::Reader().Arms[weapon];
    // Without iconHoly in this slot, a holy weapon falls back to the ordinary picture.
    const bool isHoly = row.Grade() == App::Enum::WEAPON_GRADE::Holy && iconHoly;
    image->GetNode()->SetActive(!isHoly);
    if (iconHoly) iconHoly->GetNode()->SetActive(isHoly);
    (isHoly ? iconHoly : image)->SetSprite("Atlas/Common/" + row.AtlasName(), row.ArmIcon());
}

// A hero or a costume.

void Group::CharacterItem::SetActive(bool shown) const {
    go->SetActive(shown);
    image->GetNode()->SetActive(shown);
    shadowImage->GetNode()->SetActive(shown);
}

void Group::CharacterItem::SetData(ShopItemType kind, int id) const {
    SetActive(true);
    std::string icon;
    // The id belongs to the costume table for CostumePack and to the hero table for any other
    // kind.
    if (kind == CostumePack) {
        const auto costume = Table::Reader().Costume[id];
        icon = costume.CharacterIcon();
        labelName->SetText(costume.Name());
        labelDesc->SetText(costume.Desc());
    } else {
        const auto hero = Table::Reader().Character[id];
        icon = Util::GetCharacterIconOnly(id);
        labelName->SetText(hero.Name());
        labelDesc->SetText(hero.CharStory());
    }
    HeroFaces::ShowCommon(*image, icon);
    HeroFaces::ShowCommon(*shadowImage, icon);
    descTable->Reposition();
}

// The group.

void Group::Reset() {
    for (const MainItemGroup& item : mainItem) item.SetActive(false);
    for (const ItemGroup& item : items) {
        item.SetActive(false);
        // Arrange hides the line of the first visible slot. Without this, that line would still be
        // missing when another slot comes first.
        item.SetLineObj(true);
    }
    characterItem.SetActive(false);
    characterImage->GetNode()->SetActive(false);
    lineGroup->SetActive(false);
}

// TakeCharacter lights this picture and Reset puts it out, so the answer holds only after those
// have run.
bool Group::HasCharacter() const {
    return characterImage->GetNode()->IsActive();
}

// Kinds not handled here leave the slots hidden and return -1. Arrange runs last because it
// depends on what the other steps have shown.
int Group::Init(const TBL::Data::CBilling& billing, ShopItemType kind) {
    Reset();
    int chest = -1;
    if (kind == SingleWeaponPack) {
        ShowWeapons(billing);
    } else if (kind == PackageItem || kind == CashShopItem) {
        std::vector<CArmsBox> rows = RowsOf(billing.ArmsBoxID());
        TakeCharacter(rows);
        // Beside a character the chest is not singled out; it stays in the list and gets an
        // ordinary slot.
        if (!HasCharacter()) chest = TakeChest(rows);
        ShowRest(rows);
    }
    Arrange();
    return chest;
}

void Group::ShowWeapons(const TBL::Data::CBilling& billing) {
    const std::vector<CArmsBox> rows = RowsOf(billing.ArmsBoxID());
    // An empty box takes this path too and shows a blank title.
    if (rows.size() < 2) return mainItem.front().SetData(billing);
    // Rows beyond the number of main slots are not shown.
    for (size_t i = 0; i < std::min(rows.size(), mainItem.size()); ++i) mainItem[i].SetData(rows[i], SingleWeaponPack);
}

void Group::TakeCharacter(std::vector<CArmsBox>& rows) {
    // The first hero or costume is taken. A second one stays in the list for ShowRest.
    const auto found = std::ranges::find_if(rows, [](const CArmsBox& row) {
        return row.EventType() == static_cast<int>(CHARACTER) || row.EventType() == static_cast<int>(COSTUME);
    });
    if (found == rows.end()) return;
    const int id = found->ClassType(0);
    const bool isCostume = found->EventType() == static_cast<int>(COSTUME);
    const int hero = isCostume ? Table::Reader().Costume[id].Character() : id;
    characterImage->GetNode()->SetActive(true);
    HeroFaces::ShowLarge(*characterImage,
                         isCostume ? Table::Reader().Costume[id].CharacterIcon() : Util::GetCharacterIconOnly(hero));
    characterItem.SetData(isCostume ? CostumePack : CharacterPack, id);
    // This comes last, since erasing makes found invalid.
    rows.erase(found);
}

// Takes the holy weapons before it, too, into the first slots.
int Group::TakeChest(std::vector<CArmsBox>& rows) {
    size_t slot = 0;
    // The walk ends at the first main chest, so holy weapons behind it stay for ShowRest. For a
    // weapon, a chest and gold, the weapon goes to slot 0, the chest to the main slot, and the
    // gold is left over. Without a main chest the weapons are still placed.
    for (auto row = rows.begin(); row != rows.end();) {
        if (IsChest(*row) && row->IsMain() > 0) {
            // The id must be read before erase makes the iterator invalid.
            const int chest = row->EventID();
            mainItem.front().SetData(*row, PackageItem);
            rows.erase(row);
            return chest;
        }
        // Once the slots are full, further weapons stay in the list.
        if (row->IsMain() == 1 && IsHolyWeapon(*row) && slot < items.size()) {
            items[slot++].SetData(*row, false);
            // Erase returns the following row, so the iterator must not be advanced as well.
            row = rows.erase(row);
        } else {
            ++row;
        }
    }
    return -1;
}

void Group::ShowRest(const std::vector<CArmsBox>& rows) {
    // Three leftover rows start at slot 2 and keep clear of the first two places. Five rows
    // without a character start at slot 0 and flow around any weapon already there.
    size_t slot = HasCharacter() || rows.size() < A_ROW_OF_THINGS ? PLACES_OF_HOLY_WEAPONS : 0;
    for (const CArmsBox& row : rows) {
        while (slot < items.size() && items[slot].IsActive()) ++slot;
        // Rows that find no free slot are dropped.
        if (slot == items.size()) return;
        // Without a character, a chest with a single thing is opened whatever its mark. With one,
        // ItemGroup::SetData decides by the mark 2.
        const CArmsBox thing = HasCharacter() ? CArmsBox() : WrappedIn(row);
        items[slot].SetData(thing ? thing : row, static_cast<bool>(thing));
    }
}

size_t Group::ShownItems() const {
    return static_cast<size_t>(std::ranges::count_if(items, &ItemGroup::IsActive));
}

void Group::Arrange() {
    const bool hasMain = std::ranges::any_of(mainItem, &MainItemGroup::IsActive);
    // The line group parts the main things from the small ones, so it needs both sides.
    lineGroup->SetActive(hasMain && ShownItems() > 0);
    table1->GetNode()->SetActive(hasMain);
    // A line stands between two things, not before the first.
    const auto first = std::ranges::find_if(items, &ItemGroup::IsActive);
    if (first != items.end()) first->SetLineObj(false);
    const Vec3 place = mainTable->GetNode()->LocalPosition();
    // The height is set in both cases, so a package without a character undoes the shift of an
    // earlier one.
    mainTable->GetNode()->SetLocalPosition({place.x, HasCharacter() ? BELOW_THE_CHARACTER : 0, place.z});
    for (const auto& table : {table1, table2, mainTable}) table->Reposition();
}

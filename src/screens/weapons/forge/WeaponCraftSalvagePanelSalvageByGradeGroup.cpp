/*
 * Lets the player tick whole grades and shows the dust that they would bring. The ticks live in
 * the buttons alone, and a Heap walks the inventory anew for each grade asked. Init has to come
 * first, as Refresh and the clicks use its hero and callback; both of them update the sum before
 * they call back.
 */
#include "screens/weapons/forge/WeaponCraftSalvagePanelSalvageByGradeGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/Weapons.h"
#include "model/user/User.h"
#include "screens/party/HeroFaces.h"
#include "screens/weapons/forge/GradeTick.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/MythicWeaponUtil.h"

DESCRIBE(WeaponCraftSalvagePanelSalvageByGradeGroup) {
    FIELD(iconCharacter, iconResult, labelGuide, labelValue, weaponButtons);
    CLICK(weaponButtons, OnClickWeaponButton);
}

namespace {

// All copies that a hero's weapons of one grade have, worn ones too.
struct Heap {
    Heap(int hero, int realGrade) {
        for (const auto& [idx, weapon] : Global::Data::User().WeaponInven()) {
            const auto arms = Table::Reader().Arms.Find(weapon->Idx());
            if (!arms || arms.RealGrade() != realGrade || App::Data::OwnerOf(arms) != hero) continue;
            copies += weapon->Count();
            // The count is widened before the product, so that it is made in 64 bits: 3 copies
            // worth 50 each add 150.
            dust += int64_t{weapon->Count()} * MythicWeaponUtil::GetArmsGainDustData(weapon->Idx()).GetValue();
        }
    }

    int64_t copies = 0, dust = 0;
};

}  // namespace

void WeaponCraftSalvagePanelSalvageByGradeGroup::Init(int hero, Action hearsOfTicks) {
    // The exchange stores the new hero and returns the one before, which tells whether the ticks
    // have to go.
    if (std::exchange(characterIndex, hero) != hero)
        for (const auto& button : weaponButtons) button->SetSelected(false);
    onSelected = std::move(hearsOfTicks);

    HeroFaces::ShowSmall(*iconCharacter, HeroFaces::IconOf(hero));
    iconResult->SetSpriteName(MythicWeaponUtil::DustIcon(hero));
    labelGuide->SetText(Text::Format(Util::UIText("UI_WEAPON_GRIND_DESC_ALL"), Table::Reader().Character[hero].Name()));
    Refresh();
}

void WeaponCraftSalvagePanelSalvageByGradeGroup::Refresh() {
    // This goes before the sum: a grade whose last copy has gone loses its tick here, and so no
    // longer counts below.
    for (const auto& button : weaponButtons) button->SetOffered(Heap(characterIndex, button->realGrade).copies > 0);
    ShowDusts();
    onSelected();
}

std::vector<int> WeaponCraftSalvagePanelSalvageByGradeGroup::SelectedGrades() const {
    std::vector<int> grades;
    for (const auto& button : weaponButtons)
        if (button->Selected()) grades.push_back(button->realGrade);
    return grades;
}

void WeaponCraftSalvagePanelSalvageByGradeGroup::OnClickWeaponButton(const Ref<Node>& clicked) {
    const auto button = clicked->Get<GradeTick>();
    if (!button->IsOffered()) return;
    button->SetSelected(!button->Selected());
    ShowDusts();
    onSelected();
}

void WeaponCraftSalvagePanelSalvageByGradeGroup::ShowDusts() {
    int64_t dust = 0;
    for (const int grade : SelectedGrades()) dust += Heap(characterIndex, grade).dust;
    labelValue->SetText(Text::Of(dust, "n0"));
}

/*
 * Shows in one line whose weapons and which weapon grades a tower floor can give. Initialized
 * takes the first capsule row of the floor's stage, passes its heroes to ShowFaces and its grades
 * through GradesOf to the icons, then lays out the parts from the inside out. ShowFaces is static,
 * so that other views can draw the same faces in a grid of their own.
 */
#include "screens/kingdom/CKDisplayItem.h"

#include "core/enums/BATTLE_PET.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Grid.h"
#include "model/rules/CapsulePool.h"
#include "screens/party/HeroFaces.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCapsuleKingdomReward.h"
#include "tables/rows/CCharacter.h"
#include "ui/widgets/Rows.h"

DESCRIBE(CKDisplayFace) {
    FIELD(face);
}

DESCRIBE(CKDisplayItem) {
    FIELD(facePref, weaponGradePref, faceTrans, weaponGradeTrans, tableGrid);
}

namespace {

constexpr int GRADES_OF_TYPE = 2;

// The grades that the first capsule's row names, each once.
std::vector<int> GradesOf(const TBL::Data::CCapsuleKingdomReward& row) {
    std::vector<int> grades;
    for (int i = 0; i < row.RewardDataValueLength(); ++i) {
        // A value means a grade when its type is GRADES_OF_TYPE, and otherwise a weapon whose real
        // grade counts. Type 2 with value 5, followed by a weapon of grade 5, gives a single 5. A
        // value that is neither gives 0 and is dropped.
        const auto arms = Table::Reader().Arms.Find(row.RewardDataValue(i));
        const int grade = row.RewardDataType(i) == GRADES_OF_TYPE ? row.RewardDataValue(i)
                          : arms                                  ? arms.RealGrade()
                                                                  : 0;
        if (grade > 0 && !std::ranges::count(grades, grade)) grades.push_back(grade);
    }
    return grades;
}

}  // namespace

void CKDisplayItem::ShowFaces(const Ref<Node>& grid, const Template& face, std::vector<int> heroes) {
    // A 0 names no hero. It goes before the empty check, so that a list of nothing but zeros also
    // stands for all heroes.
    std::erase(heroes, 0);
    if (heroes.empty())
        for (const auto [id, row] : Table::Reader().Character)
            if (row.UnitType() != App::Enum::BATTLE_PET::UNIT_TYPE) heroes.push_back(id);
    const auto faces = Rows<CKDisplayFace>(grid, face, heroes.size());
    for (size_t i = 0; i < faces.size(); ++i) HeroFaces::ShowSmall(*faces[i]->face, HeroFaces::IconOf(heroes[i]));
}

void CKDisplayItem::Initialized(const TBL::Data::CCapsuleKingdom& row) {
    const auto capsules = App::Data::CapsuleRows(row.Stage());
    // Without capsule rows there is no front() to read, and the line stays as it was.
    if (capsules.empty()) return;
    ShowFaces(faceTrans->GetNode(), facePref, capsules.front().WhoseWeapon());
    const std::vector<int> grades = GradesOf(capsules.front());
    const auto icons = Rows<Sprite>(weaponGradeTrans->GetNode(), weaponGradePref, grades.size());
    for (size_t i = 0; i < icons.size(); ++i) icons[i]->SetSpriteName(Text::Format("weapon_grade_{0:00}", grades[i]));
    // The two inner grids come first, since the outer one arranges them by the size they have
    // then.
    faceTrans->Reposition();
    weaponGradeTrans->Reposition();
    tableGrid->Reposition();
}

float CKDisplayItem::Width() const {
    // Depends on the filled grids, so it is to be asked after Initialized.
    return tableGrid->BlockSize().x;
}

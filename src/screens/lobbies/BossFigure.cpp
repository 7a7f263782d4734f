/*
 * Builds a boss's body under a pivot from the monster and animation tables. The Of overloads turn
 * a floor or raid row into a Look; Show makes the body from it, places and scales it, arms a hero
 * and starts "idle". The body is kept between calls, and Play acts on the figure found in it.
 */
#include "screens/lobbies/BossFigure.h"

#include "battle/kinds/WeaponSlots.h"
#include "core/enums/UNIT_TYPE_SIZE.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/motion/figure/Figure.h"
#include "tables/Tables.h"
#include "tables/rows/CAni.h"
#include "tables/rows/CCapsuleKingdom.h"
#include "tables/rows/CGuild_Raid.h"
#include "tables/rows/CMonster.h"

namespace {

using App::Enum::UNIT_TYPE_SIZE;

constexpr int DEFENCES[] = {0, 1, 2, 11, 12};

// The row's scale is capped before it is multiplied: a size of 100, a scale of 1.5 and a cap of
// 1.2 give 120.
float SizeOf(const TBL::Data::CMonster& row, const BossFigure::Sizes& sizes) {
    const auto kind = static_cast<UNIT_TYPE_SIZE>(row.Type2());
    const float size = kind == UNIT_TYPE_SIZE::BIG    ? sizes.big
                       : kind == UNIT_TYPE_SIZE::BOSS ? sizes.boss
                                                      : sizes.other;
    return size * std::min(Table::Reader().Ani[row.Ani()].Scale(), sizes.most);
}

}  // namespace

BossFigure::Look BossFigure::Of(const TBL::Data::CCapsuleKingdom& floor) {
    return {floor.BossID(), floor.BossIsPC() == 1, floor.Weapon(), floor.Sprite()};
}

BossFigure::Look BossFigure::Of(const TBL::Data::CGuild_Raid& boss, std::string placement) {
    // Tower floors carry a flag for a hero's body. Here "PC" in the prefab's name decides, so
    // renaming a prefab can change how the boss is built.
    const std::string body = Table::Reader().Ani[Table::Reader().Monster[boss.BossID()].Ani()].Prefab();
    return {boss.BossID(), body.find("PC") != body.npos, boss.Weapon(), boss.Sprite(), std::move(placement)};
}

void BossFigure::ShowDefence(Label& label, int tag) {
    if (std::ranges::count(DEFENCES, tag)) label.SetKey(Text::Format("UI_Capsule_DefType_{0}", tag));
}

void BossFigure::Show(const Ref<Node>& pivot, const Look& look, const Sizes& sizes) {
    // exchange stores the new monster while comparing it with the old. The same monster with
    // another weapon or placement therefore keeps the present body.
    if (body && std::exchange(monster, look.monster) == look.monster) return;
    if (body) body->Destroy();
    monster = look.monster;

    const auto row = Table::Reader().Monster[monster];
    body = Instantiate(Table::Reader().Ani[row.Ani()].Prefab(), pivot);
    const std::vector<std::string> written = Text::Split(look.placement, ',');
    // "10,-20,0,80" sets the position and a size of 80, whatever the cap. With fewer than four
    // parts the boss stands at the pivot with the size of his kind.
    const bool isPlaced = written.size() >= 4;
    const auto number = [&](size_t part) { return ParseFloat(written[part]); };
    const float size = isPlaced ? number(3) : SizeOf(row, sizes);
    body->SetLocalPosition(isPlaced ? Vec3(number(0), number(1), number(2)) : Vec3());
    // A negative x scale mirrors the hero.
    body->SetLocalScale({look.isHero ? -size : size, size, size});
    figure = body->GetBelow<Figure>();
    if (look.isHero) App::Unit::WeaponSlots::Arm(*figure, look.sheet, look.weapon);
    Play("idle");
}

void BossFigure::Play(std::string_view animation) {
    if (figure && figure->HasAnimation(animation)) figure->SetAnimation(animation, true);
}

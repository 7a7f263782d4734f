/*
 * Drives the health bar over a unit and its row of icons. Init binds it to a unit, then MoveBar
 * stretches the front while ApplyBuffIcon and ApplyPoisonIcon lay out the icons. AddIcon makes one
 * node for a name, which is shown or hidden afterwards and stays in the list.
 */
#include "battle/show/HpBar.h"

#include "battle/units/GameUnit.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Sprite.h"

DESCRIBE(HpBar) {
    FIELD(hpFront);
}

namespace {

constexpr Color ENEMY_FRONT = Color::Bytes(255, 0, 0, 225), FRIEND_FRONT = Color::Bytes(0, 255, 12, 225);
constexpr const char* POISON_ICON = "icon_buff11";
constexpr float ICON_STEP = 0.25f, ICON_HEIGHT = 0.2f;
constexpr Vec2 ICON_SIZE{0.32f, 0.32f}, ICON_PIVOT{0.5f, 0.3f};

void ShowIcon(Node& icon, float& x) {
    icon.SetActive(true);
    icon.SetLocalPosition({x, ICON_HEIGHT});
    x += ICON_STEP;
}

}  // namespace

const Picture* HpBar::GetIcon(std::string_view name) {
    return name.empty() ? nullptr : Pictures::FindInAtlas("Atlas/Common/InGameIcon", name);
}

// Hiding comes first because ApplyBuffIcon, run last, shows the bar again for a unit that already
// has icons. That call also needs the new unit and mist flag in place.
void HpBar::Init(Lease<App::Unit::GameUnit> shown, bool inPoisonMist) {
    DisableHpBar();
    percent = 1;
    OwnNode().alpha = 1;
    hpFront->tint = shown->Data()->Group == App::Enum::UNIT_GROUP::ENEMY ? ENEMY_FRONT : FRIEND_FRONT;
    hpFront->OwnNode().SetLocalScale(Vec3::One());
    unit = shown;
    hasPoisonMist = inPoisonMist;
    ApplyBuffIcon();
}

void HpBar::MoveBar(double share) {
    OwnNode().SetActive(true);
    // A share of 1.3 becomes 1 and -0.2 becomes 0; NaN fails the comparison and becomes 0 too.
    percent = share > 0 ? std::min(share, 1.0) : 0;
    OwnNode().alpha = percent > 0 ? 1 : 0;  // an empty bar would hang over nothing once the body has gone
    hpFront->OwnNode().SetLocalScale({static_cast<float>(percent), 1, 1});
}

void HpBar::ApplyBuffIcon() {
    if (!unit) return;
    const App::BuffList& buffs = unit->Buffs();
    int count = 0;
    for (const Ref<App::Buff>& buff : buffs) count += AddIcon(buff->Icon);

    // Centres the row on the bar: with a count of 3 the icons stand at -0.25, 0 and 0.25.
    float x = -ICON_STEP / 2 * static_cast<float>(count - 1);
    for (const Ref<Node>& icon : icons) {
        if ((hasPoisonMist && icon->Name() == POISON_ICON) || buffs.FindByIcon(icon->Name()))
            ShowIcon(*icon, x);
        else
            icon->SetActive(false);
    }
    if (count > 0) OwnNode().SetActive(true);
}

void HpBar::ApplyPoisonIcon() {
    if (!AddIcon(POISON_ICON)) return;
    float x = 0;
    for (const Ref<Node>& icon : icons) ShowIcon(*icon, x);
    OwnNode().SetActive(true);
}

void HpBar::DisableHpBar() {
    OwnNode().SetActive(false);
}

bool HpBar::AddIcon(const std::string& name) {
    if (std::ranges::any_of(icons, [&](const Ref<Node>& icon) { return icon->Name() == name; })) return true;
    const Picture* picture = GetIcon(name);
    if (!picture) return false;

    const Ref<Node> icon = Node::Create(name, GetNode());
    const Ref<Sprite> sprite = icon->Add<Sprite>();
    sprite->SetPicture(picture);
    sprite->order = hpFront->SortingOrder();
    icon->size = ICON_SIZE;
    icon->pivot = ICON_PIVOT;
    const Vec3 bar = OwnNode().LocalScale();
    // The bar's scale stretches its children, so y makes up for an uneven one: under a bar scaled
    // 2 by 1 the icon gets 1 by 2 and stays square.
    icon->SetLocalScale({1, bar.y != 0 ? bar.x / bar.y : 1, 1});
    icons.push_back(icon);
    return true;
}

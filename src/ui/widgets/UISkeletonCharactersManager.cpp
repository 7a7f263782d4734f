/*
 * Keeps a list of spawned figures, found again by their index in the table Ani and their place
 * among those with the same index. SetCharacter either reuses the figure at place 0 or spawns a
 * body from the pool, dresses it and appends it to the list. The later calls look a figure up in
 * that list and do nothing if it is missing. RemoveCharacters empties the list and returns the
 * bodies to the pool.
 */
#include "ui/widgets/UISkeletonCharactersManager.h"

#include "battle/kinds/WeaponSlots.h"
#include "core/pools/SimplePool.h"
#include "engine/content/Template.h"
#include "engine/motion/figure/Figure.h"
#include "engine/widgets/Grid.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CAni.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CCostume.h"

DESCRIBE(UISkeletonCharactersManager) {
    OPTIONAL_FIELD(characterGrid);
}

auto UISkeletonCharactersManager::Placing::OfOwn(int hero) -> Placing {
    // A hero the player doesn't own gets 0 for both costume and weapon.
    const auto own = Global::Data::User().FindPC(hero);
    return {.idx = hero, .costumeIdx = own ? own->Costume() : 0, .weaponIdx = own ? own->Weapon() : 0};
}

void UISkeletonCharactersManager::SetCharacter(const Placing& placing) {
    const SkeletonCharacter* shown = GetCharacter(placing.idx);
    // Reuse changes only the position and the animation. Scale, direction, time scale, costume and
    // weapon stay as they were at the spawn, so a change of these needs RemoveCharacters first.
    if (shown && !placing.isMultiSpawn) {
        shown->anim->GetNode()->SetLocalPosition(placing.pos);
        shown->anim->SetAnimation(placing.animName, placing.isLoop);
        return;
    }

    const Ref<Node> parent = characterGrid ? characterGrid->GetNode() : GetNode();
    const Ref<Node> body = Core::SimplePool::Spawn(Template::Find(Table::Reader().Ani[placing.idx].Prefab()), parent);
    body->SetLocalPosition(placing.pos);
    // Only x takes the sign, which mirrors the figure: scale 2 without the default direction gives
    // (-2, 2, 2).
    body->SetLocalScale({placing.isDirectionDefault ? placing.scale : -placing.scale, placing.scale, placing.scale});

    const Ref<Figure> figure = body->GetBelow<Figure>();
    figure->timeScale = placing.timeScale;
    figure->SetAnimation(placing.animName, placing.isLoop);
    Dress(*figure, placing);
    // The count is taken before the new entry goes in, so the first figure of an index gets place
    // 0 and the second gets 1.
    characters.push_back({placing.idx, GetNumOfCharacters(placing.idx), placing.type, figure});
}

// A figure from the pool still wears what it wore.
void UISkeletonCharactersManager::Dress(Figure& figure, const Placing& placing) {
    const bool isHero = placing.type == CharacterType::Player;
    const auto costume = Table::Reader().Costume.Find(placing.costumeIdx);
    const auto weapon = Table::Reader().Arms.Find(placing.weaponIdx);
    const auto hero = Table::Reader().Character.Find(placing.idx);
    figure.SetSkin(isHero && costume ? costume.SkinName() : "");
    // Arming needs a player's hero and a row in both tables; in every other case the weapon is
    // taken off, so that none stays on from the body's last use.
    if (isHero && weapon && hero)
        App::Unit::WeaponSlots::Arm(figure, hero.Weapon(), weapon.Sprite());
    else
        App::Unit::WeaponSlots::Disarm(figure);
}

void UISkeletonCharactersManager::RemoveCharacters() {
    // The list is already empty while the figures are being cleared. Listeners go before the body
    // does, or its next user would still set them off.
    for (const SkeletonCharacter& character : std::exchange(characters, {})) {
        if (!character.anim) continue;
        character.anim->ClearAnimation();
        character.anim->onEvent.Clear();
        character.anim->onComplete.Clear();
        Core::SimplePool::Despawn(character.anim->GetNode());
    }
}

const UISkeletonCharactersManager::SkeletonCharacter* UISkeletonCharactersManager::GetCharacter(int idx,
                                                                                                int idxInGroup) const {
    const auto found = std::ranges::find_if(characters, [&](const SkeletonCharacter& character) {
        return character.dataIdx == idx && character.idxInGroup == idxInGroup;
    });
    // Points into the vector, so it is good only until a figure is added or the list is emptied.
    return found == characters.end() ? nullptr : &*found;
}

int UISkeletonCharactersManager::GetNumOfCharacters(int idx) const {
    return static_cast<int>(std::ranges::count(characters, idx, &SkeletonCharacter::dataIdx));
}

void UISkeletonCharactersManager::SetCharacterParent(int idx, const Ref<Node>& parent) {
    const SkeletonCharacter* character = GetCharacter(idx);
    if (!character) return;
    // KEEP_WORLD is there for the scale; the position it also keeps is overwritten at once with
    // the new parent's origin.
    character->anim->GetNode()->SetParent(parent, Node::KEEP_WORLD);
    character->anim->GetNode()->SetLocalPosition({});
}

void UISkeletonCharactersManager::SetCharacterAnimation(int idx, const std::string& animName, bool isLoop,
                                                        int idxInGroup) {
    if (const SkeletonCharacter* character = GetCharacter(idx, idxInGroup))
        character->anim->SetAnimation(animName, isLoop);
}

void UISkeletonCharactersManager::RepositionCharacters() {
    if (characterGrid) characterGrid->Reposition();
}

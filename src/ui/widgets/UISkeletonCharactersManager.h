#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Figure;
class Grid;

// Heroes and monsters on a screen, dressed and armed.
class UISkeletonCharactersManager : public Component {
    COMPONENT(UISkeletonCharactersManager, Component)

    enum class CharacterType { None, Player, Monster };

    // One figure on show.
    struct SkeletonCharacter {
        int dataIdx = 0;
        int idxInGroup = 0;  // how many of the same were there before
        CharacterType type = CharacterType::None;
        Ref<Figure> anim;
    };

    struct Placing {
        int idx = 0;  // of the table Ani
        CharacterType type = CharacterType::Player;
        Vec3 pos;
        std::string animName = "idle";
        bool isLoop = true;
        int costumeIdx = 0, weaponIdx = 0;  // of a player's hero
        float scale = 1;                    // from world units
        float timeScale = 1;
        bool isDirectionDefault = true;
        bool isMultiSpawn = false;  // one more, also when there is one

        // The player's own hero, in the costume and with the weapon of the moment.
        static Placing OfOwn(int hero);
    };

    // Takes all figures away.
    void Init() { RemoveCharacters(); }
    void RemoveCharacters();

    // A new figure; or, unless several are wanted, the one that is there moves to the place and takes the animation.
    void SetCharacter(const Placing& placing);

    // Without effect for a figure that is not there. It keeps its size.
    void SetCharacterParent(int idx, const Ref<Node>& parent);
    void SetCharacterAnimation(int idx, const std::string& animName, bool isLoop, int idxInGroup = 0);
    void RepositionCharacters();

    const SkeletonCharacter* GetCharacter(int idx, int idxInGroup = 0) const;
    int GetNumOfCharacters(int idx) const;

private:
    void OnDestroy() override { characters.clear(); }
    static void Dress(Figure& figure, const Placing& placing);

    Ref<Grid> characterGrid;  // places them, if there is one
    std::vector<SkeletonCharacter> characters;
};

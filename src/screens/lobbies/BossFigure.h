#pragma once

#include <string>
#include <string_view>

#include "engine/base/Ref.h"

class Figure;
class Label;
class Node;
namespace TBL::Data {
class CCapsuleKingdom;
class CGuild_Raid;
}  // namespace TBL::Data

// The boss on the stage of a lobby or of a result. Shown again he stays as he stands.
class BossFigure {
public:
    struct Look {
        int monster = 0;
        bool isHero = false;  // he has a hero's body and looks the other way
        std::string sheet, weapon;
        // "x,y,z,size", for one who does not fit the sizes of the screen.
        std::string placement;
    };
    struct Sizes {
        float big, boss, other;  // by the size of his kind
        float most;              // of his own scale
    };

    static Look Of(const TBL::Data::CCapsuleKingdom& floor);
    static Look Of(const TBL::Data::CGuild_Raid& boss, std::string placement);
    // What bounces off him, by the number that the rows of floors and raids name. Another number changes nothing.
    static void ShowDefence(Label& label, int tag);

    void Show(const Ref<Node>& pivot, const Look& look, const Sizes& sizes);
    void Play(std::string_view animation);

private:
    int monster = 0;
    Lease<Node> body;
    Lease<Figure> figure;
};

#pragma once

#include <string>

#include "core/enums/REWARD_TYPE.h"
#include "tables/rows/CArmsBox.h"

class Label;
class Sprite;

// How the events show a present that is not the player's yet: its picture, its name and how many.
struct PresentFace {
    static PresentFace Of(App::Enum::REWARD_TYPE type, int id, int count);
    static PresentFace Of(const TBL::Data::CArmsBox& row);  // a part of a box

    void Show(Sprite& picture, Label& nameLabel, Label& amountLabel) const;

    std::string icon, name, amount;
    bool isFace = false;  // of a hero, which has an atlas of its own
};

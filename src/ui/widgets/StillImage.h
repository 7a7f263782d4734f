#pragma once

#include <string>

#include "engine/base/Geometry.h"
#include "engine/scene/Component.h"
#include "tables/rows/CStillImage.h"

class Picture;

// Holds one picture of the StillImage table; it draws nothing itself.
class StillImage : public Component {
    COMPONENT(StillImage, Component)

    // A caption.
    struct Item {
        Vec3 pos;
        std::string text;
    };

    // For captions.
    struct TextStyle {
        std::string font = "Font/NanumBarunGothicBold";
        int size = 30;
        bool bold = true;
    };

    void ShowImage(TBL::Data::CStillImage row);

    const Picture* bg = nullptr;  // none when the row names no picture
    TBL::Data::CStillImage item;
    TextStyle pStyle;
};

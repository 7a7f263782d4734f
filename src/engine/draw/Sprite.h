#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Widget.h"

class Picture;

// A picture on the box of its node: simple, sliced (where look.xml cuts the picture), tiled or partly filled. A name
// that no atlas holds draws nothing and is no error.
class Sprite : public Widget {
    COMPONENT(Sprite, Widget)

    NESTED_NAMED_ENUM(Flip, NONE, X, Y, XY);
    NESTED_NAMED_ENUM(FillFrom, LEFT, RIGHT, TOP, BOTTOM, ROUND);

    // What templates write as "icons/icon_lock".
    struct Art {
        std::string atlas, name;
        const Picture* picture = nullptr;
    };

    // Atlas and name are set apart, in either order.
    const std::string& AtlasPath() const { return art.atlas; }
    const std::string& SpriteName() const { return art.name; }
    void SetAtlas(std::string_view path);
    void SetSpriteName(std::string_view name);
    void SetSprite(std::string_view atlas, std::string_view name);

    bool AtlasHolds(std::string_view name) const;

    // By resource path ("icons/icon_lock"), or a picture at hand; none draws nothing.
    void SetArt(std::string_view path);
    void SetPicture(const Picture* picture);
    const Picture* GetPicture() const { return art.picture; }

    // Shows the picture whose name goes on with "_down" or "_off" where there is one; "" for its own again.
    void SetVariant(std::string_view suffix);
    const Picture* ShownPicture() const { return variant ? variant : art.picture; }

    float Fill() const { return fill; }
    void SetFill(float share);

    // Its size becomes the picture's own, times `scale` for sprites of the battle world.
    void MakePixelPerfect(float scale = 1);

    // Stretchable and tiled sprites take their parent's box when no size is written.
    bool IsSliced() const;
    bool FillsParent() const override { return tiled || IsSliced(); }

    std::optional<Vec2> NaturalSize(Vec2 settled) const override;
    void Draw(Canvas& canvas) override;

    FillFrom from = FillFrom::LEFT;
    Flip flip = Flip::NONE;
    bool grey = false;
    bool tiled = false;
    float corners = 0;      // scale of a stretchable picture's corners; 0: by the rule of its slices
    bool backdrop = false;  // while a Blur is on, what lies below it is seen blurred

private:
    void Show(Art next);

    Art art;
    float fill = 1;
    std::string variantSuffix;
    const Picture* variant = nullptr;
};

void ParseValue(std::string_view text, Sprite::Art& art);

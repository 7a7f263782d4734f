#pragma once

#include "engine/scene/Node.h"

class Sprite;

// A screen that hears of every tap on a thumbnail below it, also of one whose unit the player lacks.
class ThumbnailHost {
public:
    virtual ~ThumbnailHost() = default;
    virtual void OnClickCharListItem(int idx) = 0;
};

// A small face to choose a unit by. One that the player lacks is grey, and its callback stays silent.
class CharacterThumbnailItem : public Component {
    COMPONENT(CharacterThumbnailItem, Component)

    // The units that a strip shows: the helper and all heroes, also those who have not come yet.
    static std::vector<int> Everybody();

    // A character, or the helper.
    void Init(int unit, Handler<int> callback = {});
    void SetSelected(bool selected);
    int Idx() const { return idx; }

private:
    void OnClick();

    Ref<Node> selectedObj;
    Ref<Sprite> characterIcon;
    int idx = 0;
    Handler<int> callback;
};

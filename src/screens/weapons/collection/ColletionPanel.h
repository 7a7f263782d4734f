#pragma once

#include "engine/content/Template.h"
#include "screens/party/CharacterThumbnailItem.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;

// What all weapons and costumes of a hero or the helper give for good, because they are owned. A thumbnail shows
// another one, also one that the player lacks.
class ColletionPanel : public TSBasePanel, public ThumbnailHost {
    COMPONENT(ColletionPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::COLLECTION_PANEL;
        int hero = 0;
    };
    static constexpr size_t MIN_STAT_ITEM_NUM = 30;  // lines, also when there is less to say

    void Init(UI_PANEL id, const Args& arguments) override;
    void OnClickCharListItem(int idx) override { Refresh(idx); }
    void Refresh(int idx);

private:
    void SetCharacterThumbnails();
    void SetCollection(int idx);

    Ref<Node> characterThumbnailGrid, itemGrid, buttonClose;
    Ref<Label> labelTitle;
    Template characterThumbnailPref;
    std::vector<Ref<CharacterThumbnailItem>> characterThumbnailItems;
};

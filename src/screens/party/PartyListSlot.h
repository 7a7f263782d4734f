#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;

// A party editor whose places count: a touch on an empty slot below it marks that slot for the next member.
class PartyFocusOwner {
public:
    virtual ~PartyFocusOwner() = default;
    virtual void SetFocus(int slotIndex) = 0;
};

// One place of a PartyList: a member's face and grade, or the empty look. A touch asks the owner to remove the member.
class PartyListSlot : public Component {
    COMPONENT(PartyListSlot, Component)
    using IsSelectItem = std::function<bool(int idx)>;
    using EditPartyList = Handler<int>;

    void SetSlot(int idx);  // 0 empties it
    void SetEmpty();
    void SetHelper();
    void SetFocus(bool focused);
    void OnClickSlot();

    bool IsEmpty() const { return characterIndex < 0; }
    bool IsHelperFixed() const { return isHelperFixed; }
    int SlotIndex() const { return slotIndex; }
    int CharacterIndex() const { return characterIndex; }

    bool isHelperFixed = false;  // it shows the helper, whatever it is given
    IsSelectItem isSelectItem;
    bool isNoTouch = false;
    EditPartyList RemovePartyList;

private:
    void ShowMember(int idx);
    void ShowOccupied(bool occupied);

    int slotIndex = 0;  // from 1, where places count
    Ref<Node> emptyObj, levelObj, focusedObj, emptyInfoObj;
    Ref<Sprite> characterImage, characterBackground;
    Ref<Label> labelLevel;
    int characterIndex = -1;
};

#pragma once

#include "core/numbers/BigInteger.h"
#include "engine/scene/Node.h"
#include "tables/Tables.h"

class Label;
class Sprite;
class UIButtonSet;
class ZYUIPartclePlay;

// The boxes of one kind, to be opened one at a time or all at once.
class OpenMenuInventoryItem : public Component {
    COMPONENT(OpenMenuInventoryItem, Component)

    void OnCreate() override;
    void SetData(int box);

private:
    Ref<Sprite> icon;
    Ref<Label> labelName, labelCount;
    Ref<Node> buttonOpen, buttonOpenAll;
    int boxId = 0;
};

// Sealed boxes, what they turn into, and the price of that.
class OpenMenuInventoryLockedItem : public Component {
    COMPONENT(OpenMenuInventoryLockedItem, Component)

    OpenMenuInventoryLockedItem();
    ~OpenMenuInventoryLockedItem() override;

    void OnCreate() override;
    void SetData(const TBL::Data::CChangeableBox& row);
    void PlayChanged();
    int Index() const { return index; }

private:
    void TellWhatIsMissing() const;

    Ref<Sprite> icon, iconChanged;
    Ref<Label> labelName, labelCount, labelChangedCount;
    Ref<UIButtonSet> buttonChange;
    Ref<Node> buttonChangeAll;
    Ref<Label> labelChangeAll;
    Ref<ZYUIPartclePlay> effect;
    int index = 0;     // of its ChangeableBox row
    int possible = 0;  // how many can be changed
};

// One balance of the wallet.
class OpenMenuWalletItem : public Component {
    COMPONENT(OpenMenuWalletItem, Component)

    void SetData(const std::string& iconName, const std::string& name, const BigInteger& amount);

private:
    Ref<Sprite> icon;
    Ref<Label> labelName, labelCount;
};

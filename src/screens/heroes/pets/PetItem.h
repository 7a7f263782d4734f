#pragma once

#include "engine/scene/Node.h"

class Label;
class PetList;
class Progress;
class Sprite;
class UIButtonSet;

// A place beside a hero: with a pet in it, free, to be opened, or not there yet.
class PetItem : public Component {
    COMPONENT(PetItem, Component)

    void InitForPet(PetList& owner, int64_t pet);
    void InitForEmpty(PetList& owner);
    void InitForLock(PetList& owner, int cost);
    void InitForReserve(PetList& owner);

    int64_t PetId() const { return petId; }  // 0 without one
    bool IsEquipped() const { return unequipGroup->IsActive(); }
    void SetEquipped(bool on);
    void SetSelected(bool on);

private:
    void Enter(PetList& owner, const char* state);
    void ClickSelect();
    void ClickEquip();
    void ClickUnlock();

    Ref<Node> existState, equipGroup, unequipGroup, buttonEquip, buttonUnlock, selectedMark;
    Ref<Sprite> background, gradeIcon, icon;
    Ref<Label> labelLevel, labelFood, labelCost;
    Ref<Progress> levelBar;
    Lease<PetList> list;
    int64_t petId = 0;
    int unlockCost = 0;
};

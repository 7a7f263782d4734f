#pragma once

#include "ui/widgets/StateBehaviour.h"

class Label;
class PetList;
class Progress;
class Sprite;

// A place beside a hero: with a pet in it, free, to be opened, or not there yet.
class PetItem : public StateBehaviour<PetItem> {
    COMPONENT(PetItem, StateBehaviour<PetItem>)

    struct PlainState : StateBase {
        RECORD(PlainState)
    };
    struct LockState : StateBase {
        RECORD(LockState)
        void OnEnter() override;

        Ref<Node> buttonUnlock;
        Ref<Label> labelCost;
    };
    struct ExistState : StateBase {
        RECORD(ExistState)
        void OnEnter() override;

        Ref<Node> equipGroup, unequipGroup, buttonEquip, selectedMark;
        Ref<Sprite> background, gradeIcon, icon;
        Ref<Label> labelLevel, labelFood;
        Ref<Progress> levelBar;
    };

    void InitForPet(PetList& owner, int64_t pet);
    void InitForEmpty(PetList& owner);
    void InitForLock(PetList& owner, int cost);
    void InitForReserve(PetList& owner);

    int64_t PetId() const { return petId; }  // 0 without one
    void SetEquipped(bool on);
    void SetSelected(bool on);

private:
    void OnCreate() override {}  // the first state registers them; until then all looks as in the template
    void RegisterStates() override;
    void Enter(PetList& owner, StateBase& state, int64_t pet = 0, int cost = 0);
    void ClickSelect();
    void ClickEquip();
    void ClickUnlock();

    PlainState reserve, empty;
    LockState lock;
    ExistState exist;
    Lease<PetList> list;
    int64_t petId = 0;
    int unlockCost = 0;
};

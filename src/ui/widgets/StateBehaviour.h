#pragma once

#include <vector>

#include "engine/scene/Node.h"

// The base of a card with several looks, of which one is shown. Each look is a state: a record of the card, so that the
// template can give it its node.
//
//     class PetItem : public StateBehaviour<PetItem> {
//         COMPONENT(PetItem, StateBehaviour<PetItem>)
//         struct LockState : StateBase {
//             RECORD(LockState)
//             void OnEnter() override;
//         };
//         LockState lock;
//         void RegisterStates() override { RegisterState(lock); }
//     };
template <class T>
class StateBehaviour : public Component {
public:
    class StateBase {
    public:
        virtual ~StateBase() = default;
        virtual void OnCreate() {}
        virtual void OnEnter() {}
        virtual void OnExit() {}

        // The card that it belongs to.
        T& Owner() const { return *owner; }

        Ref<Node> go;

    private:
        friend class StateBehaviour;
        T* owner = nullptr;  // which holds this state
    };

    // The states belong to the card and live as long.
    virtual void RegisterStates() = 0;
    void RegisterState(StateBase& state) {
        state.go->SetActive(false);
        state.owner = static_cast<T*>(this);
        state.OnCreate();
        states.push_back(&state);
    }

    void SetState(StateBase& state) {
        if (currentState) {
            currentState->OnExit();
            currentState->go->SetActive(false);
        }
        currentState = &state;
        state.go->SetActive(true);
        state.OnEnter();
    }
    StateBase* CurrentState() const { return currentState; }

    void OnCreate() override { RegisterStates(); }

protected:
    std::vector<StateBase*> states;

private:
    StateBase* currentState = nullptr;
};

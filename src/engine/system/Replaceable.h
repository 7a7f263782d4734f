#pragma once
#include <memory>
#include <utility>

#include "engine/base/Service.h"

// The base of an interface of which one form is in use: `Files::Inst()` is that form, `Files::Use<DiskFiles>(path)`
// puts another in its place until the engine stops. The interface's `MakeDefault()` makes the one to start with.
template <class Interface>
class Replaceable {
public:
    virtual ~Replaceable() = default;

    static Interface& Inst() { return *Shared(); }

    static const std::shared_ptr<Interface>& Shared() {
        std::shared_ptr<Interface>& form = Service<Slot>().form;
        if (!form) form = Interface::MakeDefault();
        return form;
    }

    static void Use(std::shared_ptr<Interface> form) { Service<Slot>().form = std::move(form); }

    template <class Form, class... A>
    static Form& Use(A&&... arguments) {
        auto form = std::make_shared<Form>(std::forward<A>(arguments)...);
        Use(form);
        return *form;
    }

private:
    struct Slot {
        std::shared_ptr<Interface> form;
    };
};

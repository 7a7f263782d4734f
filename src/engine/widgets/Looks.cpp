/*
 * At creation and on each Show, leaves active the children with that name; an unknown name hides
 * them all.
 */
#include "engine/widgets/Looks.h"

DESCRIBE(Looks) {
    FIELD(show);
    METHOD(Show);
}

void Looks::OnCreate() {
    Show(show);
}

void Looks::Show(const std::string& name) {
    show = name;
    for (const Ref<Node>& child : OwnNode().Children())
        if (child) child->SetActive(child->Name() == show);
}

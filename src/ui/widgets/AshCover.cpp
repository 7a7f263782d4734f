/*
 * Switches neighbouring labels to the style "button-off" when enabled and back to "button" when
 * disabled, remembering in between which ones it touched.
 */
#include "ui/widgets/AshCover.h"

#include "engine/content/Look.h"
#include "engine/draw/Label.h"
#include "ui/helpers/WordStyle.h"

DESCRIBE(AshCover) {}

void AshCover::OnEnable() {
    const TextStyle* usual = Look::FindStyle("button");
    if (!usual || !OwnNode().Parent()) return;
    for (const Ref<Node>& neighbour : OwnNode().Parent()->ChildrenView()) {
        const Ref<Label> word = neighbour->Get<Label>();
        // Labels of another colour are left alone, so OnDisable can give back "button" without
        // having noted each former style.
        if (!word || word->tint != usual->colour) continue;
        Util::ChangeStyle(word, "button-off");
        words.push_back(word);
    }
}

void AshCover::OnDisable() {
    // Emptying the list lets the next OnEnable start afresh; a label destroyed meanwhile is
    // skipped.
    for (const Lease<Label>& word : std::exchange(words, {}))
        if (word) Util::ChangeStyle(word, "button");
}

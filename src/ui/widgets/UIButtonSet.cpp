/*
 * Switches a button between its prepared looks and writes the same two texts into the look shown
 * and into the parts shared by all looks. SetData does everything in one call; parts the template
 * leaves out are skipped.
 */
#include "ui/widgets/UIButtonSet.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/TableLayout.h"
#include "ui/localisation/ZYUILocalization.h"

DESCRIBE_RECORD(UIButtonSet::ItemSet) {
    OPTIONAL_FIELD(go, labelCost, labelExtra, grids, tables);
}

DESCRIBE(UIButtonSet) {
    OPTIONAL_FIELD(disabledSet, enabledSet, specialSet, iconCurreny, labelCost, labelExtra, grids, tables);
}

namespace {

// A label that takes its text from a key keeps it.
void Show(const Ref<Label>& label, const std::string& text) {
    // Shows or hides the label by whether there is a text, even when its wording comes from a key.
    if (!label) return;
    const Ref<Node>& node = label->GetNode();
    node->SetActive(!text.empty());
    if (!text.empty() && label->Key().empty() && !node->Get<ZYUILocalization>()) label->SetText(text);
}

// Fills the texts of one look, or those that all looks share.
template <class Parts>
void Fill(const Parts& parts, const std::string& cost, const std::string& extra) {
    Show(parts.labelCost, cost);
    Show(parts.labelExtra, extra);
    // Comes after the labels, as showing or hiding one changes what has to be arranged.
    for (const Ref<Grid>& grid : parts.grids) grid->Reposition();
    for (const Ref<TableLayout>& table : parts.tables) table->Reposition();
}

}  // namespace

bool UIButtonSet::ItemSet::IsActive() const {
    return go && go->IsActive();
}

void UIButtonSet::SetData(ButtonState target_state, const std::string& cost_str, const std::string& extra_str,
                          const std::string& icon_name) {
    state = target_state;
    using enum ButtonState;
    for (const auto& [its, look] :
         {std::pair{Enabled, &enabledSet}, {Disabled, &disabledSet}, {Special, &specialSet}}) {
        // Invalid matches none of the three, so every look is hidden and only the shared parts are
        // filled.
        if (look->go) look->go->SetActive(its == state);
        if (its == state) Fill(*look, cost_str, extra_str);
    }
    if (iconCurreny && !icon_name.empty()) iconCurreny->SetSpriteName(icon_name);
    // Works on the button itself because it has members of the same names as ItemSet.
    Fill(*this, cost_str, extra_str);
}

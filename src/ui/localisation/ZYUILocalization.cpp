/*
 * Writes a key's text into the node's label once, on creation; without a label it only logs an
 * error.
 */
#include "ui/localisation/ZYUILocalization.h"

#include "core/log/AppLogger.h"
#include "engine/draw/Label.h"
#include "engine/scene/Node.h"
#include "tables/texts/UIText.h"

DESCRIBE(ZYUILocalization) {
    FIELD(code, defaultCode);
}

void ZYUILocalization::OnCreate() {
    if (const Ref<Label> label = GetNode()->Get<Label>())
        label->SetText(Util::UIText(code, defaultCode));
    else
        AppLogger::Error("ZYUILocalization.{0}", "not Find Label");
}

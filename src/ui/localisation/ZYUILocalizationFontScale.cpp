/*
 * Applies the entries of `infoList` that match the current language to the node's label, once, on
 * creation.
 */
#include "ui/localisation/ZYUILocalizationFontScale.h"

#include "core/settings/CInfo.h"
#include "engine/scene/Node.h"

DESCRIBE_RECORD(ZYUILocalizationFontScale::LocalizationInfo) {
    FIELD(countryCodeName, isDefaultFontScaleScale, maxLineCount, overflowWidth, fontSize, fontStyle);
}

DESCRIBE(ZYUILocalizationFontScale) {
    FIELD(infoList);
}

void ZYUILocalizationFontScale::OnCreate() {
    const Ref<Label> label = GetNode()->Get<Label>();
    // The loop goes on after a match, so of two entries for one language the later wins where both
    // set a value. A match needs a label on the node.
    for (const LocalizationInfo& info : infoList) {
        if (EnumName(info.countryCodeName) != Global::Info().Language) continue;
        if (!info.isDefaultFontScaleScale) label->SetFontSize(info.fontSize);
        if (info.maxLineCount > 0) label->SetMaxLines(info.maxLineCount);
        if (info.overflowWidth > 0) label->SetWrapWidth(static_cast<float>(info.overflowWidth));
        if (info.fontStyle != Label::FontStyle::NORMAL) label->fontStyle = info.fontStyle;
    }
}

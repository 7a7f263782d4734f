#pragma once

#include "engine/draw/Label.h"

// Sets the label of its node differently in some languages.
class ZYUILocalizationFontScale : public Component {
    COMPONENT(ZYUILocalizationFontScale, Component)
    NESTED_NAMED_ENUM(CountryCodeName, KO, JP, CS, CT, TH, EN);

    // What is 0 or NORMAL here stays as the label has it.
    struct LocalizationInfo {
        RECORD(LocalizationInfo)
        CountryCodeName countryCodeName = CountryCodeName::KO;
        bool isDefaultFontScaleScale = false;  // the font size stays
        int maxLineCount = 0;
        int overflowWidth = 0;
        int fontSize = 0;
        Label::FontStyle fontStyle = Label::FontStyle::NORMAL;
    };

    void OnCreate() override;

    std::vector<LocalizationInfo> infoList;
};

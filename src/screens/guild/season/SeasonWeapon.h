#pragma once

#include <string>

#include "engine/base/Text.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"

// The best weapons that a row of Candy_Sum_Reward or Goldenbell gives; none of them for an empty row.
struct SeasonWeapon {
    enum Grade { HERO = 4, GUILD = 5, HOLY = 6 };

    template <class Row>
    static SeasonWeapon In(const Row& row) {
        for (int i = row.ArmRewardLength() - 1; i >= 0; --i)
            if (row.ArmReward(i) > 0) return {row.ArmID(i), row.ArmReward(i)};
        return {};
    }

    std::string GradeName() const {
        return Util::UIText(grade == GUILD ? "UI_ArmGradeName_015_02" : "UI_ArmGradeName_004_02");
    }
    std::string Icon() const { return Text::Format("weapon_grade_{0:00}", grade); }
    Color Ground() const {
        const auto* colours = Global::UI::Data().GradeInfo().Find(grade);
        return colours ? colours->icon : Color::White();
    }
    // Empty for a kind without words.
    std::string Words() const {
        if (grade == HOLY) return Util::UIText("UI_GUILD_137");
        return grade == HERO || grade == GUILD ? Text::Format(Util::UIText("UI_GUILD_108"), GradeName()) : "";
    }

    int grade = 0, count = 0;
};

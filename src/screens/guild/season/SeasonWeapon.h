#pragma once

#include <ranges>
#include <string>
#include <vector>

#include "engine/base/Text.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"

// Weapons of one kind that a row of Candy_Sum_Reward or Goldenbell gives.
struct SeasonWeapon {
    enum Grade { HERO = 4, GUILD = 5, HOLY = 6 };

    // The best first.
    template <class Row>
    static std::vector<SeasonWeapon> AllIn(const Row& row) {
        std::vector<SeasonWeapon> all;
        for (int i = row.ArmRewardLength() - 1; i >= 0; --i)
            if (row.ArmReward(i) > 0) all.push_back({row.ArmID(i), row.ArmReward(i)});
        return all;
    }
    // The best; none of them for an empty row.
    template <class Row>
    static SeasonWeapon In(const Row& row) {
        const auto all = AllIn(row);
        return all.empty() ? SeasonWeapon() : all.front();
    }
    // The words for the others, each kind on a line of its own after those for the best.
    template <class Row>
    static std::string Besides(const Row& row) {
        std::string lines;
        for (const SeasonWeapon& other : AllIn(row) | std::views::drop(1))
            lines += Text::Format("\n+ {0} x{1}", other.GradeName(), other.count);
        return lines;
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

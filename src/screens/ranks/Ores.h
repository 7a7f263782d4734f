#pragma once

#include "core/enums/ASSET.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "net/protocol/StringMap.h"
#include "tables/Tables.h"
#include "tables/rows/CGuildCandy.h"

// A kind of ore in each label, in the order of their table.
inline void ShowOresByKind(const std::vector<Ref<Label>>& labels, const App::Net::StringMap<int>& candy) {
    const auto kinds = Table::Reader().GuildCandy.Values();
    for (size_t i = 0; i < std::min(kinds.size(), labels.size()); ++i)
        labels[i]->SetText(Text::Of(candy.GetOr(kinds[i].CandyID()), "n0"));
}

// The guild's ore in a row of labels, the dearest kind first.
inline void ShowOres(const std::vector<Ref<Label>>& labels, const App::Net::StringMap<int>& candy) {
    using enum App::Enum::ASSET;
    constexpr App::Enum::ASSET KINDS[] = {GUILD_CANDY3, GUILD_CANDY2, GUILD_CANDY1};
    for (size_t i = 0; i < labels.size() && i < std::size(KINDS); ++i)
        labels[i]->SetText(Text::Of(candy.GetOr(static_cast<int>(KINDS[i]))));
}

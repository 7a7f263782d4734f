#pragma once

#include "core/enums/ASSET.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "net/protocol/StringMap.h"

// The guild's ore in a row of labels, the dearest kind first.
inline void ShowOres(const std::vector<Ref<Label>>& labels, const App::Net::StringMap<int>& candy) {
    using enum App::Enum::ASSET;
    constexpr App::Enum::ASSET KINDS[] = {GUILD_CANDY3, GUILD_CANDY2, GUILD_CANDY1};
    for (size_t i = 0; i < labels.size() && i < std::size(KINDS); ++i)
        labels[i]->SetText(Text::Of(candy.GetOr(static_cast<int>(KINDS[i]))));
}

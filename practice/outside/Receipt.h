#pragma once

#include <optional>
#include <string>

#include "core/settings/Settings.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "practice/server/Accounts.h"

namespace Practice {

// The proof of a payment that the store gives and the game server checks: what was bought and by which player of
// the publisher's, and a keyed digest of it.
struct Receipt {
    std::string Signed(const std::string& key = Global::Settings().secretKey) const {
        const std::string facts = Text::Format("{0}|{1}|{2}", marketPid, purchaseId, playerId);
        return facts + "|" + Accounts::Digest(key + Accounts::Digest(key + facts));
    }

    // None for a text that was altered or signed with another key.
    static std::optional<Receipt> Check(const std::string& text, const std::string& key) {
        const std::vector<std::string> parts = Text::Split(text, '|');
        if (parts.size() < 4) return std::nullopt;
        const Receipt receipt{parts[0], parts[1], TryParseInt64(parts[2]).value_or(0)};
        return receipt.Signed(key) == text ? std::optional(receipt) : std::nullopt;
    }

    std::string marketPid;
    std::string purchaseId;
    int64_t playerId = 0;
};

}  // namespace Practice

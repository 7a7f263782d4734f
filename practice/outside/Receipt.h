#pragma once

#include <optional>
#include <string>

#include "core/settings/Settings.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "practice/server/Accounts.h"

namespace Practice {

// The proof of a payment that the store gives and the game server checks: what was bought, by which player of the
// publisher's and when, and a keyed digest of it.
struct Receipt {
    std::string Signed(const std::string& key = Global::Settings().secretKey) const {
        std::string facts = Text::Format("{0}|{1}|{2}", marketPid, purchaseId, playerId);
        if (paid > 0) facts += Text::Format("|{0}", paid);
        return facts + "|" + Accounts::Digest(key + Accounts::Digest(key + facts));
    }

    // None for a text that was altered or signed with another key.
    static std::optional<Receipt> Check(const std::string& text, const std::string& key) {
        const std::vector<std::string> parts = Text::Split(text, '|');
        if (parts.size() < 4) return std::nullopt;
        const auto number = [&](size_t part) { return TryParseInt64(parts[part]).value_or(0); };
        const Receipt receipt{parts[0], parts[1], number(2), parts.size() > 4 ? number(3) : 0};
        return receipt.Signed(key) == text ? std::optional(receipt) : std::nullopt;
    }

    std::string marketPid;
    std::string purchaseId;
    int64_t playerId = 0;
    int64_t paid = 0;  // by the server's clock; older receipts don't say it
};

}  // namespace Practice

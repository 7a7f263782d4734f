/*
 * Reads a box point from words, each setting one axis of an anchor that begins at the centre.
 */
#include "engine/scene/Anchor.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"

const Anchor Anchor::CENTRE{}, Anchor::TOP{{0.5f, 1}}, Anchor::BOTTOM{{0.5f, 0}}, Anchor::LEFT{{0, 0.5f}},
    Anchor::RIGHT{{1, 0.5f}}, Anchor::TOP_LEFT{{0, 1}}, Anchor::TOP_RIGHT{{1, 1}}, Anchor::BOTTOM_LEFT{{0, 0}},
    Anchor::BOTTOM_RIGHT{{1, 0}};

void ParseValue(std::string_view text, Anchor& anchor) {
    anchor = {};
    // "top" alone gives 0.5 1. Of two words for the same axis the last wins, and an empty text
    // means the centre.
    for (const std::string& word : Text::Words(text)) {
        if (word == "left" || word == "right")
            anchor.at.x = word == "right";
        else if (word == "bottom" || word == "top")
            anchor.at.y = word == "top";
        else if (word != "centre" && word != "center" && word != "middle")
            throw GameError("\"" + word + "\" is no side of a box");
    }
}

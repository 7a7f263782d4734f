/*
 * Reads an effect's timing text into lines and works out from them what each copy of a line does
 * at any moment. Find parses a file once and shares the result; ReadHead, ReadLine and ReadWord
 * fill it in. Afterwards the queries are pure functions of a Moment: Age decides whether a copy is
 * alive and how far through its life, and Line::At turns that share into values. A line without
 * pictures moves the figure, so PiecesAt skips it and InfluenceAt uses it.
 */
#include "engine/motion/effect/EffectData.h"

#include <numbers>
#include <sstream>

#include "engine/base/Error.h"
#include "engine/base/Service.h"
#include "engine/content/Resources.h"
#include "engine/motion/Words.h"

namespace {

struct ReadEffects {
    std::map<const ResourceFile*, Ref<EffectData>> byFile;
};

float First(const std::vector<float>& values, float fallback = 0) {
    return values.empty() ? fallback : values[0];
}

// A list with fewer than two numbers counts as not given.
Vec2 Pair(const std::vector<float>& values, Vec2 fallback) {
    return values.size() < 2 ? fallback : Vec2{values[0], values[1]};
}

float InTurn(const std::vector<float>& values, int copy) {
    return values.empty() ? 1 : values[copy % values.size()];
}

}  // namespace

Ref<EffectData> EffectData::Find(std::string_view name) {
    const ResourceFile* file = Resources::Find(ResourceKind::EFFECT, name);
    if (!file) return nullptr;
    // A reference into the map, filled only at the end. A text that throws leaves it null and is
    // read again at the next call.
    Ref<EffectData>& known = Service<ReadEffects>().byFile[file];
    if (known) return known;

    Ref<EffectData> effect = Make<EffectData>();
    std::istringstream text(file->Read());
    int number = 1;
    try {
        for (std::string line; std::getline(text, line); number++) {
            auto words = Words::Of(std::string_view(line).substr(0, line.find('#')));
            // A length of 0 means that the head is still to come. ReadHead throws unless it sets a
            // positive one, so just the first line with words goes there.
            if (!words.empty()) effect->length == 0 ? effect->ReadHead(words) : effect->ReadLine(words, *file);
        }
        if (effect->length == 0) throw GameError("the text is empty");
    } catch (const GameError& error) {
        throw GameError(file->file + ":" + std::to_string(number) + ": " + error.what());
    }
    return known = effect;
}

void EffectData::ReadHead(const std::vector<std::string_view>& words) {
    if (words.size() >= 2 && words[0] == "ms") length = Words::Number(words[1]);
    if (length <= 0) throw GameError("an effect begins with \"ms LENGTH\"");
    loop = std::ranges::count(words, "loop") > 0;
    flight = std::ranges::count(words, "flight") > 0;
    backdrop = std::ranges::count(words, "backdrop") > 0;
}

void EffectData::ReadLine(const std::vector<std::string_view>& words, const ResourceFile& file) {
    if (words.size() < 3) throw GameError("a line is \"PIECE START LENGTH ...\"");
    Line& line = lines.emplace_back();
    line.start = Words::Number(words[1]);
    line.life = Words::Number(words[2]);
    for (size_t i = 3; i < words.size(); i++) ReadWord(words[i], line);
    longestLife = std::max(longestLife, line.life);
    // Besides plain under pieces, a flat ring sends copies behind the figure, and "over" puts the
    // figure before all of them.
    hasUnder |= line.under || line.over || !line.flat.empty();
    if (words[0] == "figure") return;

    for (std::string_view name : Words::Of(words[0], "|")) {
        const ResourceFile* picture = Resources::FindBeside(ResourceKind::PICTURE, file, std::string(name) + ".svg");
        if (!picture) throw GameError("no picture \"" + std::string(name) + "\"");
        auto found = std::ranges::find(pictures, picture);
        // The index is taken before push_back, which may invalidate found; for a new picture it is
        // the place about to be filled.
        line.pictures.push_back(int(found - pictures.begin()));
        if (found == pictures.end()) pictures.push_back(picture);
    }
}

void EffectData::ReadWord(std::string_view word, Line& line) {
    static const std::map<std::string_view, Way> WAYS = {
        {"lin", Way::LIN}, {"in", Way::IN}, {"out", Way::OUT}, {"both", Way::BOTH}, {"back", Way::BACK}};
    static const std::map<std::string_view, bool Line::*> FLAGS = {
        {"aim", &Line::aim}, {"under", &Line::under}, {"flip", &Line::flip}, {"over", &Line::over}};
    static const std::map<std::string_view, Values Line::*> NUMBERS = {
        {"x", &Line::x},       {"y", &Line::y},         {"s", &Line::s},       {"w", &Line::w},
        {"h", &Line::h},       {"r", &Line::r},         {"a", &Line::a},       {"o", &Line::o},
        {"size", &Line::size}, {"reach", &Line::reach}, {"n", &Line::n},       {"every", &Line::every},
        {"step", &Line::step}, {"c", &Line::c},         {"turn", &Line::turn}, {"flat", &Line::flat},
        {"fall", &Line::fall}, {"pin", &Line::pin}};

    size_t equals = word.find('=');
    std::string_view name = word.substr(0, equals), value = equals == word.npos ? "" : word.substr(equals + 1);
    if (WAYS.contains(word)) {
        line.way = WAYS.at(word);
    } else if (FLAGS.contains(word)) {
        line.*FLAGS.at(word) = true;
    } else if (NUMBERS.contains(name) && !value.empty()) {
        // Both separators give the same list: "x=0>200" reads as a run and "c=100,50" as a pair
        // only through the way the field is used later.
        line.*NUMBERS.at(name) = Words::Numbers(value, ">,");
    } else if (auto tint = Color::FromHex(value); name == "tint" && tint) {
        line.tint = *tint;
    } else {
        throw GameError("\"" + std::string(word) + "\" means nothing here");
    }
}

float EffectData::Line::At(const Values& values, float age, float fallback) const {
    if (values.size() < 2) return First(values, fallback);
    float place = age * float(values.size() - 1);
    // Capped so that an age rounded up to 1 ends the last stretch instead of reading past the
    // list.
    size_t i = std::min(size_t(place), values.size() - 2);
    float t = place - float(i), left = t - 1;
    // The way bends each stretch separately. For "x=0>100>200" at age 0.75, place is 1.5 and t
    // 0.5; OUT makes that 0.75 and the answer 175. Alpha is recognised by its address and stays
    // linear, so callers must pass the member a itself, not a copy.
    switch (&values == &a ? Way::LIN : way) {
        case Way::LIN: break;
        case Way::IN: t = t * t; break;
        case Way::OUT: t = 1 - left * left; break;
        case Way::BOTH: t = t * t * (3 - 2 * t); break;
        case Way::BACK: t = 1 + left * left * (2.7f * left + 1.7f); break;
    }
    return values[i] + (values[i + 1] - values[i]) * t;
}

EffectPiece EffectData::Line::Piece(int copy, float age, const Moment& moment) const {
    EffectPiece piece;
    piece.picture = pictures[copy % pictures.size()];
    piece.pin = Pair(pin, {0.5f, 0.5f});
    piece.scale =
        Vec2{At(w, age, 1) * (flip && copy % 2 ? -1 : 1), At(h, age, 1)} * (At(s, age, 1) * InTurn(size, copy));
    piece.degrees = At(r, age, 0);
    piece.alpha = std::min(At(a, age, 1), 1.f);
    piece.under = under;

    Vec2 centre = Pair(c, MIDDLE);
    // Written x and y are positions, not offsets. Only their distance from the centre is stretched
    // by reach, so a point on the centre stays put.
    Vec2 out = (Vec2{At(x, age, MIDDLE.x), At(y, age, MIDDLE.y)} - centre) * (InTurn(reach, copy) * moment.reach);
    // The orbit angle plus a fixed turn for each copy: with "turn=90", copy 1 goes from (50, 0) to
    // (0, 50), which is below the centre as y points down.
    if (float round = At(o, age, 0) + float(copy) * First(turn); round != 0) {
        // In double: at exactly half a turn, rounding decides on which side of the figure a piece passes.
        double radians = round * (std::numbers::pi / 180), cos = std::cos(radians), sin = std::sin(radians);
        out = {float(out.x * cos - out.y * sin), float(out.x * sin + out.y * cos)};
        if (aim) piece.degrees += round;
    }
    if (!flat.empty()) {
        // Decided before flattening, since a factor of 0 would wipe out the sign. The upper half
        // of the ring is the far side and passes behind.
        piece.under = out.y < 0;
        out.y *= flat[0];
    }
    piece.place = centre + out + Pair(step, {}) * float(copy);
    // Added after turning and flattening, so that the fall is straight down. It grows with the
    // square of age: "fall=80" gives 20 at half the life under a gravity of 1.
    piece.place.y += First(fall) * moment.gravity * age * age;
    return piece;
}

std::optional<float> EffectData::Age(const Line& line, int copy, const Moment& moment) const {
    double lived = moment.ms - line.start - float(copy) * First(line.every);
    // Wraps the time into one pass. With length 1000, start 800 and life 400, at 100 ms lived is
    // -700. A text made to loop wraps that to 300, as if a pass had gone before; otherwise the
    // copy waits for its first birth. Wrapping also cuts a life off at length.
    if (moment.loop && (loop || lived > 0)) lived -= std::floor(lived / length) * length;
    // The last test compares the copy's moment of birth in the present pass with the moment of the
    // stop. A life of 0 is caught by the second, which keeps the division below from being by
    // zero.
    if (lived < 0 || lived >= line.life || moment.ms - lived > moment.lastBirth) return std::nullopt;
    return float(lived / line.life);
}

void EffectData::PiecesAt(const Moment& moment, std::vector<EffectPiece>& pieces) const {
    pieces.clear();
    for (const Line& line : lines) {
        for (int copy = 0; !line.pictures.empty() && copy < int(First(line.n, 1)); copy++) {
            std::optional<float> age = Age(line, copy, moment);
            if (!age) continue;
            EffectPiece piece = line.Piece(copy, *age, moment);
            // A negative scale is a mirrored picture and stays; only what would be invisible is
            // left out.
            if (piece.scale.x != 0 && piece.scale.y != 0 && piece.alpha > 0) pieces.push_back(piece);
        }
    }
}

FigureInfluence EffectData::InfluenceAt(const Moment& moment) const {
    FigureInfluence influence;
    for (const Line& line : lines) {
        for (int copy = 0; line.pictures.empty() && copy < int(First(line.n, 1)); copy++) {
            std::optional<float> age = Age(line, copy, moment);
            if (!age) continue;
            auto at = [&](const Values& values, float fallback) { return line.At(values, *age, fallback); };
            // Replaces rather than adds: where several lines or copies are alive at once, the last
            // one decides everything. Unlike those of a piece, x and y default to 0, as they are
            // shifts.
            influence = {{at(line.x, 0), at(line.y, 0)},
                         Vec2{at(line.w, 1), at(line.h, 1)} * at(line.s, 1),
                         at(line.r, 0),
                         line.tint,
                         line.over};
            influence.colour.a = std::clamp(at(line.a, 1), 0.f, 1.f);
        }
    }
    return influence;
}

// The flying thing is the picture of the first line that starts at the hand; it may go on in later lines.
float EffectData::HeadAt(const Moment& moment) const {
    // The fallback of -1 keeps a line without x from passing for one that starts at 0.
    auto lead = std::ranges::find_if(lines, [](const Line& line) { return First(line.x, -1) == 0; });
    if (lead == lines.end()) return 0;
    for (const Line& line : lines) {
        std::optional<float> age = line.pictures == lead->pictures ? Age(line, 0, moment) : std::nullopt;
        if (age) return line.At(line.x, *age, 0);
    }
    // With no such line alive, the way counts as done.
    return WAY;
}

/*
 * Reads a figure's XML file into a FigureData. Gathering comes first: a file's base is read before
 * the file itself, so that later attributes lie over earlier ones, while skins and animations pile
 * up as layers. Building then goes in an order that lets each step find what it names: bones,
 * slots, skins, animations, poses. An animation's layers are stacked into one set of lines, whose
 * entries become key tracks; bones and slots without lines of their own follow the poses. A
 * GameError gains the animation's name and the file's on its way out.
 */
#include "engine/motion/figure/FigureReader.h"

#include <deque>
#include <pugixml.hpp>

#include "engine/base/Error.h"
#include "engine/content/Resources.h"
#include "engine/motion/Words.h"

namespace {

using Words::Number;
using Attributes = std::map<std::string_view, std::string_view>;

// Base files, stacked animations and poses refer to others by name; a chain deeper than this is
// taken for a circle.
constexpr int DEEPEST_LIKENESS = 16;
// In the order of FigureAnimation::Channel, as BuildMove picks the suffix by the channel's number.
constexpr const char* CHANNEL_SUFFIXES[] = {"", ".x", ".y", ".sx", ".sy"};

const std::map<std::string_view, std::string_view> NAMED_CURVES = {
    {"line", "0,0,1,1"},     {"soft", ".4,0,.6,1"},   {"in", ".45,0,.85,.5"},
    {"out", ".15,.5,.55,1"}, {"over", ".2,1.5,.5,1"},
};

[[noreturn]] void Missing(std::string_view kind, std::string_view name) {
    throw GameError("no " + std::string(kind) + " \"" + std::string(name) + "\"");
}

void CheckDepth(int depth) {
    if (depth > DEEPEST_LIKENESS) throw GameError("something is like itself");
}

// Answers a view, so the fallback must outlive the use of the answer; a temporary string would
// not.
std::string_view Get(const Attributes& attributes, std::string_view name, std::string_view fallback = "") {
    auto found = attributes.find(name);
    return found == attributes.end() ? fallback : found->second;
}

// Attributes that the element lacks keep their earlier values. What is stored are views into the
// element's document.
void Overlay(Attributes& attributes, pugi::xml_node element) {
    for (pugi::xml_attribute attribute : element.attributes()) attributes[attribute.name()] = attribute.value();
}

Vec2 Point(std::string_view text) {
    std::vector<float> pair = Words::Numbers(text);
    if (pair.size() != 2) throw GameError("\"" + std::string(text) + "\" is not a point");
    return {pair[0], pair[1]};
}

Color Colour(std::string_view hex) {
    std::optional<Color> colour = Color::FromHex(hex);
    if (!colour) Missing("colour", hex);
    return *colour;
}

const ResourceFile& Beside(ResourceKind kind, const ResourceFile& from, const std::string& relative) {
    const ResourceFile* file = Resources::FindBeside(kind, from, relative);
    if (!file) Missing("file", relative);
    return *file;
}

// Gathers the lines of a file and of those it is like, then turns names into indices and poses into plain keys.
class Reader {
public:
    explicit Reader(FigureData& figure) : figure(figure) {}

    void Read(const ResourceFile& file) {
        Gather(file, 0);
        figure.name = file.name;
        figure.size = Point(Get(head, "size"));
        figure.feet = Point(Get(head, "feet"));
        for (std::string_view skin : Words::Of(Get(head, "wear"))) figure.wear.emplace_back(skin);
        BuildBones();
        BuildSlots();
        for (pugi::xml_node skin : skins) BuildSkin(skin, file);
        for (auto& [name, layers] : animations) {
            Lines lines;
            Stack(name, lines, 0);
            figure.animations.push_back(Build(name, lines));
        }
        for (auto& [name, values] : poses) {
            // A pose becomes an animation of length 0 with one key, such as "0 ready". The string
            // must live until Build returns, since the lines hold only a view of it.
            std::string held = "0 " + std::string(name);
            Lines lines;
            lines.head = {{"length", "0"}, {"poses", held}};
            figure.poses.push_back(Build(name, lines));
        }
    }

private:
    struct WrittenKeys {
        std::string_view keys, beat;
    };

    // All that the layers of one animation say, the later over the earlier.
    struct Lines {
        Attributes head;
        std::map<std::string, WrittenKeys> moves;                                    // "armF", "root.x"
        std::map<std::pair<std::string_view, std::string_view>, WrittenKeys> shows;  // slot, what of it
        Attributes late;
        std::vector<FigureAnimation::Cue> events;

        bool Loops() const { return Get(head, "loop") == "1"; }
        // The period of a looping track: its own beat, else the animation's, else the length. With
        // length 2 and beat 1, a track without a beat goes round in 1 second and one with beat .5
        // in half a second. Without a loop it is 0.
        float Round(std::string_view ownBeat = "") const {
            return !Loops() ? 0 : Number(ownBeat.empty() ? Get(head, "beat", Get(head, "length")) : ownBeat);
        }
    };

    struct PoseKey {
        float time;
        std::string_view pose;
        const KeyCurve* curve;
    };

    // The base is gathered first, so what this file says wins. pugixml's load_string copies the
    // text, and a deque leaves its documents in place while deeper calls add more, so views and
    // nodes stay valid.
    void Gather(const ResourceFile& file, int depth) {
        CheckDepth(depth);
        std::string text = file.Read();
        pugi::xml_document& document = documents.emplace_back();
        if (pugi::xml_parse_result parsed = document.load_string(text.c_str()); !parsed) {
            auto line = std::count(text.begin(), text.begin() + std::min<size_t>(parsed.offset, text.size()), '\n') + 1;
            throw GameError(file.file + ":" + std::to_string(line) + ": " + parsed.description());
        }
        pugi::xml_node root = document.document_element();
        if (std::string like = root.attribute("like").value(); !like.empty()) {
            figure.isHero |= like.ends_with("hero.xml");
            figure.isBoss |= like.ends_with("boss.xml");
            Gather(Beside(ResourceKind::FIGURE, file, like), depth + 1);
        }
        Overlay(head, root);
        for (pugi::xml_node element : root.children()) GatherElement(element);
    }

    void GatherElement(pugi::xml_node element) {
        std::string_view tag = element.name(), name = element.attribute("name").value();
        if (tag == "bone") {
            // The first mention fixes a bone's place in the list; a later one only changes its
            // attributes. Sheets are assembled in this order.
            if (!bones.contains(name)) figure.bones.emplace_back().name = name;
            Overlay(bones[name], element);
        } else if (tag == "slot") {
            Overlay(slots[name], element);
        } else if (tag == "skin") {
            skins.push_back(element);
        } else if (tag == "pose") {
            // With `like` a pose starts anew; without it the attributes are laid over those of an
            // earlier pose of that name.
            if (element.attribute("like")) poses[name].clear();
            Overlay(poses[name], element);
        } else if (tag == "animation") {
            animations[name].push_back(element);
        } else {
            Missing("such element as", tag);
        }
    }

    int Bone(std::string_view name) const {
        int bone = figure.FindBone(name);
        if (bone < 0) Missing("bone", name);
        return bone;
    }

    int PictureName(std::string_view name) {
        auto found = std::ranges::find(figure.pictureNames, name);
        // Added at the end, so indices given out earlier stay right. A name that no skin has is
        // allowed: such a slot shows its usual picture.
        if (found == figure.pictureNames.end()) found = figure.pictureNames.emplace(found, name);
        return int(found - figure.pictureNames.begin());
    }

    void BuildBones() {
        for (int i = 0; FigureData::Bone & bone : figure.bones) {
            const Attributes& written = bones[bone.name];
            if (written.contains("on")) bone.parent = Bone(Get(written, "on"));
            // Here i is the bone's own index, so a bone on itself is refused as well.
            // FigurePose::Assemble needs the parent's sheet before the child's.
            if (bone.parent >= i++) throw GameError("the bone \"" + bone.name + "\" stands before its parent");
            bone.at = Point(Get(written, "at", "0 0"));
            bone.pin = written.contains("pin") ? Point(Get(written, "pin")) : bone.at;
            bone.level = written.contains("level");
        }
    }

    void BuildSlots() {
        // The map sorts by name, and that sequence decides between slots of equal `order`. A slot
        // that names no bone hangs on the bone of its own name.
        for (auto& [name, written] : slots)
            figure.slots.push_back({std::string(name), Bone(Get(written, "bone", name)),
                                    Number(Get(written, "order", "0")), Colour(Get(written, "colour", "FFFFFF")),
                                    PictureName(Get(written, "picture", "usual"))});
    }

    void BuildSkin(pugi::xml_node element, const ResourceFile& file) {
        std::string name = element.attribute("name").value();
        // A skin written again adds to the one of that name; its entries come later, so they win
        // in FigureDress::Wear.
        auto skin = std::ranges::find(figure.skins, name, &FigureData::Skin::name);
        if (skin == figure.skins.end()) skin = figure.skins.insert(skin, {name, {}});
        for (pugi::xml_node picture : element.children("picture")) {
            int slot = figure.FindSlot(picture.attribute("slot").value());
            if (slot < 0) continue;  // a base figure dresses slots that not all of its kind have
            std::string path = picture.attribute("file").value();
            std::string folder(Get(head, "art", "."));
            // `file` is the one that Read was given, even for lines from a base, and the folder
            // comes from the merged head. So one base can list "head.png" and each figure finds
            // its own. Without a path the slot is left empty.
            const ResourceFile* art =
                path.empty() ? nullptr : &Beside(ResourceKind::PICTURE, file, folder + "/" + path);
            skin->entries.push_back({slot, PictureName(picture.attribute("name").as_string("usual")), art,
                                     element.attribute("dye").value()});
        }
    }

    // Layers go in the order in which they were gathered, a base's before its own file's. One with
    // `same` first takes in the layers of that animation, then lays its own attributes and lines
    // over them.
    void Stack(std::string_view name, Lines& lines, int depth) const {
        CheckDepth(depth);
        if (!animations.contains(name)) Missing("animation", name);
        for (pugi::xml_node layer : animations.at(name)) {
            if (layer.attribute("same")) Stack(layer.attribute("same").value(), lines, depth + 1);
            Overlay(lines.head, layer);
            // Events have no key by which one could replace another, so a layer with events drops
            // the earlier ones.
            if (layer.child("event")) lines.events.clear();
            for (pugi::xml_node line : layer.children()) StackLine(line, lines);
        }
    }

    static void StackLine(pugi::xml_node line, Lines& lines) {
        std::string_view tag = line.name();
        if (tag == "event")
            return lines.events.push_back({Number(line.attribute("at").value()), line.attribute("name").value()});
        std::string_view bone = line.attribute("bone").value(), slot = line.attribute("slot").value();
        for (pugi::xml_attribute attribute : line.attributes()) {
            std::string_view what = attribute.name();
            WrittenKeys written{attribute.value(), line.attribute("beat").value()};
            if (what == "bone" || what == "slot" || what == "beat") continue;
            if (tag == "show") {
                lines.shows[{slot, what}] = written;
            } else if (what == "late") {
                lines.late[bone] = written.keys;
            } else {
                // Makes the keys that BuildMove looks for: the turn of "armF" is "armF", the x of
                // "root" is "root.x".
                lines.moves[std::string(bone) + (what == "turn" ? "" : "." + std::string(what))] = written;
            }
        }
    }

    // A name outside the list is read as four numbers. Keys keep the pointers that this answers,
    // which works because a map's elements stay put when more are added.
    const KeyCurve* CurveNamed(std::string_view name) {
        if (name == "hold") return nullptr;
        auto found = figure.curves.find(name);
        if (found != figure.curves.end()) return &found->second;
        std::vector<float> handles = Words::Numbers(Get(NAMED_CURVES, name, name), ",");
        if (handles.size() != 4) Missing("curve", name);
        KeyCurve curve({handles[0], handles[1]}, {handles[2], handles[3]});
        return &figure.curves.emplace(name, curve).first->second;
    }

    // "0 idle; .1 ready-8 out; .2 190 in"
    template <class Key, class ReadValue>
    std::vector<Key> Keys(std::string_view text, ReadValue readValue) {
        std::vector<Key> keys;
        for (std::string_view key : Words::Of(text, ";")) {
            std::vector<std::string_view> words = Words::Of(key);
            if (words.empty()) continue;
            if (words.size() < 2) Missing("value in the key", key);
            keys.push_back({Number(words[0]), readValue(words[1]), CurveNamed(words.size() > 2 ? words[2] : "soft")});
        }
        return keys;
    }

    template <class Value, class ReadValue>
    KeyTrack<Value> Track(int target, const WrittenKeys& written, const Lines& lines, ReadValue readValue) {
        KeyTrack<Value> track{target, Keys<typename KeyTrack<Value>::Key>(written.keys, readValue), 0,
                              lines.Round(written.beat)};
        if (track.keys.empty()) throw GameError("a track without keys");
        return track;
    }

    // What a pose, or one that it is like, says about a value; empty if nothing.
    std::string_view Said(std::string_view pose, std::string_view key, int depth = 0) const {
        CheckDepth(depth);
        auto values = poses.find(pose);
        if (values == poses.end()) Missing("pose", pose);
        if (std::string_view own = Get(values->second, key); !own.empty()) return own;
        std::string_view like = Get(values->second, "like");
        return like.empty() ? like : Said(like, key, depth + 1);
    }

    // "12.5", "ready", "ready-8"
    float Amount(std::string_view value, std::string_view key, int depth = 0) const {
        CheckDepth(depth);
        if (value.empty()) return 0;
        if (!std::isalpha(static_cast<unsigned char>(value[0]))) return Number(value);
        // Take "ready-8" where the pose "ready" has 20: the name ends at the sign, and 20 + -8 =
        // 12. A pose whose name has a + or - in it therefore cannot be used here.
        size_t sign = std::min(value.find_first_of("+-"), value.size());
        return Amount(Said(value.substr(0, sign), key), key, depth + 1) + Amount(value.substr(sign), key);
    }

    FigureAnimation Build(std::string_view name, const Lines& lines) try {
        FigureAnimation animation;
        animation.name = name;
        animation.length = Number(Get(lines.head, "length"));
        animation.loop = lines.Loops();
        animation.events = lines.events;
        // Stable, so events at the same time keep the order in which they are written.
        std::ranges::stable_sort(animation.events, {}, &FigureAnimation::Cue::time);
        auto poseKeys = Keys<PoseKey>(Get(lines.head, "poses"), std::identity());
        for (int target = 0; target < int(figure.bones.size()) * FigureAnimation::CHANNELS; target++)
            BuildMove(target, lines, poseKeys, animation);
        BuildShows(lines, animation);
        // Comes after BuildShows, so that picture tracks for every slot stand before those for
        // single slots, as FigurePose::Sample needs.
        for (int slot = 0; slot < int(figure.slots.size()); slot++) BuildPosedShows(slot, lines, poseKeys, animation);
        return animation;
    } catch (const GameError& error) {
        throw GameError("\"" + std::string(name) + "\": " + error.what());
    }

    // A value without keys of its own follows the poses, in which a scale is written as its distance from 1.
    void BuildMove(int target, const Lines& lines, const std::vector<PoseKey>& poseKeys, FigureAnimation& animation) {
        const std::string& bone = figure.bones[target / FigureAnimation::CHANNELS].name;
        int channel = target % FigureAnimation::CHANNELS;
        std::string key = bone + CHANNEL_SUFFIXES[channel];
        // Keys written for the value itself take the place of the poses entirely, and `late` then
        // has no part in it.
        if (auto own = lines.moves.find(key); own != lines.moves.end()) {
            auto amount = [&](std::string_view value) { return Amount(value, key); };
            return animation.moves.push_back(Track<float>(target, own->second, lines, amount));
        }
        // So .1 in a pose makes a scale of 1.1, and nothing said makes 1.
        float rest = channel >= FigureAnimation::SCALE_X ? 1 : 0;
        KeyTrack<float> track{target, {}, Number(Get(lines.late, bone, "0")), lines.Round()};
        for (const PoseKey& at : poseKeys)
            track.keys.push_back({at.time, rest + Amount(Said(at.pose, key), key), at.curve});
        // Sample starts from these resting values anyway, so a track that stays at them is left
        // out.
        if (std::ranges::any_of(track.keys, [&](auto& at) { return at.value != rest; }))
            animation.moves.push_back(std::move(track));
    }

    void BuildShows(const Lines& lines, FigureAnimation& animation) {
        // "*" sorts before letters and digits, so the track for every slot comes first.
        for (auto& [subject, written] : lines.shows) {
            auto [slotName, what] = subject;
            int slot = slotName == "*" ? FigureAnimation::EVERY_SLOT : figure.FindSlot(slotName);
            // -1 means both every slot and not found, so the name is asked too. Lines for a slot
            // that this figure lacks are skipped.
            if (slot < 0 && slotName != "*") continue;
            if (what == "picture") {
                animation.pictures.push_back(
                    Track<int>(slot, written, lines, [&](auto name) { return PictureName(name); }));
            } else if (what == "colour") {
                animation.colours.push_back(Track<Color>(slot, written, lines, Colour));
            } else if (what == "order" && slot >= 0) {
                animation.orders.push_back(Track<float>(slot, written, lines, Number));
                // No curve is what "hold" gives: the order is to jump at its key instead of
                // passing other slots on the way.
                for (auto& key : animation.orders.back().keys) key.curve = nullptr;
            }
        }
    }

    void BuildPosedShows(int slot, const Lines& lines, const std::vector<PoseKey>& poseKeys,
                         FigureAnimation& animation) {
        const FigureData::Slot& usual = figure.slots[slot];
        auto add = [&](std::string_view what, auto& tracks, auto usualValue, auto readValue) {
            if (lines.shows.contains({usual.name, what})) return;
            KeyTrack<decltype(usualValue)> track{slot, {}, 0, lines.Round()};
            for (size_t i = 0; i < poseKeys.size(); i++) {
                std::string_view said = Said(poseKeys[i].pose, usual.name + "." + std::string(what));
                track.keys.push_back(
                    {HalfWayTo(poseKeys, i, track.round), said.empty() ? usualValue : readValue(said), nullptr});
            }
            // A picture track of the usual value alone would undo what a track for every slot
            // shows, being applied after it.
            if (std::ranges::all_of(track.keys, [&](auto& key) { return key.value == usualValue; })) return;
            // The first key's half-way time may lie late in the round, which puts it out of order.
            std::ranges::stable_sort(track.keys, {}, [](auto& key) { return key.time; });
            tracks.push_back(std::move(track));
        };
        add("picture", animation.pictures, usual.usual, [&](std::string_view name) { return PictureName(name); });
        add("order", animation.orders, usual.order, Number);
    }

    // What a pose shows is there half-way to it.
    static float HalfWayTo(const std::vector<PoseKey>& keys, size_t i, float round) {
        if (i > 0) return (keys[i - 1].time + keys[i].time) / 2;
        // In a loop the first pose is reached from the last: with keys at 0 and .4 and a round of
        // 1, the second shows from .2 and the first from (.4 + 0 + 1) / 2 = .7.
        return round > 0 && keys.size() > 1 ? std::fmod((keys.back().time + keys[0].time + round) / 2, round) : 0;
    }

    FigureData& figure;
    std::deque<pugi::xml_document> documents;  // own the texts that all views below point into
    Attributes head;
    std::map<std::string_view, Attributes> bones, slots, poses;
    std::vector<pugi::xml_node> skins;
    std::map<std::string_view, std::vector<pugi::xml_node>> animations;
};

}  // namespace

Ref<FigureData> ReadFigure(const ResourceFile& file) try {
    Ref<FigureData> figure = Make<FigureData>();
    // The Reader and its documents are gone after this line, so nothing in the figure may be a
    // view into them.
    Reader(*figure).Read(file);
    return figure;
} catch (const GameError& error) {
    throw GameError(file.file + ": " + error.what());
}

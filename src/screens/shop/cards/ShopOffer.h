#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/enums/ASSET.h"
#include "core/enums/ShopItemType.h"
#include "engine/base/Event.h"
#include "engine/base/Geometry.h"

// What a card or a popup of the shop says of an offer at this moment.
struct ShopFace {
    NESTED_NAMED_ENUM(Picture, Thing, Weapon, Hero, Parcel, Days);
    struct Arrow {
        Color colour;
        bool isUp;
    };
    struct Content {
        std::string icon, count;
    };

    Picture picture = Picture::Thing;
    std::string atlas = "Atlas/Common/Shop Icon", icon;
    std::string title, note;
    std::string amount;       // beside the picture
    std::string twice;        // the amount of a first purchase that counts double
    std::string limit, time;  // empty: as often as one likes, and always here
    std::string sale;         // on a burst
    std::string badge;        // on a ribbon
    bool isPraised = false;   // the ribbon of a tip
    bool hasBonus = false;    // a period that is gone on with brings diamonds
    int grade = 0;            // of a weapon
    std::optional<Arrow> arrow;
    std::vector<Content> contents;  // in place of the note
};

// What the one button of an offer says. Only the first line's can be pressed.
struct ShopButton {
    enum State { BUY, CASH, TAKE, FILM, VISIT, SLEEP, LACK, WAIT, DONE, LOCKED, NONE };

    // For the game's own money: the price, or what is missing. `word` is a text.
    static ShopButton At(int price, App::Enum::ASSET money, std::string word = {});

    State state = NONE;
    std::string word;   // a text
    std::string price;  // or the time left
    App::Enum::ASSET money = App::Enum::ASSET::DIAMOND;
};

// One thing that the shop offers. It keeps the id of its row, never its place in a list, and reads all else anew.
class ShopOffer : public Object {
public:
    enum class Width { CARD, PARCEL, PAIR };

    ShopOffer(App::Enum::ShopItemType kind, int id) : kind(kind), id(id) {}

    virtual ShopFace Face() const = 0;
    virtual ShopButton Button() const = 0;
    // The button was pressed. `changed` draws what shows the offer anew.
    virtual void Press(const Action& changed) = 0;
    // What the question mark on the card does; an empty one hides it.
    virtual Action Question(const Action& /*changed*/) { return {}; }

    virtual Width CardWidth() const { return Width::CARD; }
    // Two offers that are sold side by side.
    virtual std::vector<Ref<ShopOffer>> Halves() const { return {}; }
    // It was on sale for a time, which has passed.
    virtual bool IsOver() const { return false; }

    bool IsSameAs(const ShopOffer& other) const { return kind == other.kind && id == other.id; }

    const App::Enum::ShopItemType kind;
    const int id;
};

namespace ShopText {

// Hours, minutes and seconds; from a day on the largest unit alone.
std::string TimeLeft(double seconds);
// The largest unit.
std::string Length(int64_t seconds);
std::string Filled(std::string_view key, const std::string& value);

}  // namespace ShopText

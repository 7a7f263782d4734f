/*
 * Keeps the log of a battle in one Book, held as a service. Start replaces the book, Write asks
 * IsOn and hands its words to Append, and Lines and Count read what was gathered. Stop only ends
 * the writing: the lines stay until the next Start.
 */
#include "battle/tools/BattleLog.h"

#include <iostream>

#include "battle/units/GameUnit.h"
#include "engine/base/Service.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "model/units/Unit.h"

namespace BattleLog {

namespace {

struct Book {
    bool on = false;
    bool echo = false;
    int64_t firstFrame = 0;
    std::vector<std::string> lines;
    std::unordered_map<int64_t, std::string> names;  // by the UUID of a unit's data
    std::unordered_map<std::string, int> namesakes;
};

}  // namespace

void Start(bool echo) {
    // The names go with the old lines, so the numbering of units begins anew too.
    Book& book = Service<Book>() = {};
    book.on = true;
    book.echo = echo;
    book.firstFrame = Time::FrameCount();
}

void Stop() {
    Service<Book>().on = false;
}

bool IsOn() {
    // Asking must not make a book when no log was ever started.
    const Book* book = ServiceIfMade<Book>();
    return book && book->on;
}

const std::vector<std::string>& Lines() {
    return Service<Book>().lines;
}

int Count(std::string_view kind, std::initializer_list<std::string_view> words) {
    return static_cast<int>(std::ranges::count_if(Lines(), [&](const std::string& line) {
        const std::vector<std::string> told = Text::Words(line);
        const auto isTold = [&](std::string_view word) {
            return std::find(told.begin() + 2, told.end(), word) != told.end();
        };
        // The size is tested first, since `isTold` begins its search at the third word, after
        // frame and kind. Words must match whole: "E10003" does not find "E10003.2".
        return told.size() >= 2 && told[1] == kind && std::ranges::all_of(words, isTold);
    }));
}

std::string Word(const App::Unit::GameUnit& unit) {
    const auto& data = unit.Data();
    if (!data) return "-";
    Book& book = Service<Book>();
    std::string& name = book.names[data->UUID];
    // A unit is named when it is first mentioned and keeps that name. The count goes by the bare
    // name, so the first with id 10003 is "E10003" and the second "E10003.2".
    if (name.empty()) {
        name = std::string(EnumName(data->Group)).substr(0, 1) + std::to_string(data->Idx());
        if (const int number = ++book.namesakes[name]; number > 1) name += "." + std::to_string(number);
    }
    return name;
}

std::string Word(const BigInteger& number) {
    return number.ToNet();
}

std::string Word(double number) {
    return Text::Format("{0:0.###}", number);
}

void Append(std::string_view kind, std::initializer_list<std::string> words) {
    Book& book = Service<Book>();
    std::string line = std::to_string(Time::FrameCount() - book.firstFrame) + " " + std::string(kind);
    for (const std::string& word : words)
        if (!word.empty()) line += " " + word;
    if (book.echo) std::cout << line << '\n';
    book.lines.push_back(std::move(line));
}

}  // namespace BattleLog

#pragma once

#include <array>
#include <stdexcept>
#include <string>
#include <string_view>

// Every failure of the game: a message text, and the stack of the place that threw it.
class GameError : public std::runtime_error {
public:
    explicit GameError(const std::string& message);

    // The throwing stack, a function on each line.
    std::string Stack() const;

private:
    std::array<void*, 24> frames;
    int frameCount;
};

// Something was read through a reference that is empty or whose object is gone.
class NullError : public GameError {
public:
    using GameError::GameError;
};

// The stack text of a GameError; empty for other exceptions.
std::string StackOf(const std::exception& error);

// Sends the exception to the log bus, as type Exception.
void ReportException(std::string_view where, const std::exception& error);

// Runs the work; an exception is logged and goes no further. False when there was one.
template <class Work>
bool Guard(std::string_view where, Work&& work) {
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        ReportException(where, error);
        return false;
    }
}

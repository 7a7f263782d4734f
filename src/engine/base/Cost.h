#pragma once

#include <map>
#include <string_view>

// What the work of a frame went into, for whoever measures it. Not measured, a Cost is a test.
//     const Cost cost("pictures");
class Cost {
public:
    using Sheet = std::map<std::string_view, double>;  // milliseconds of this thread; an inner cost counts in the outer

    explicit Cost(std::string_view what) : what(what), start(sheet ? Now() : 0) {}
    Cost(const Cost&) = delete;
    ~Cost() {
        if (sheet) (*sheet)[what] += Now() - start;
    }

    static double Now();
    static thread_local Sheet* sheet;

private:
    const std::string_view what;
    const double start;
};

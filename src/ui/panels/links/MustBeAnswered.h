#pragma once

namespace App::UI {

// A popup whose action may be the only way on, as after a lost connection: while that is so, no screen that clears the
// others away closes it.
class IMustBeAnswered {
public:
    virtual ~IMustBeAnswered() = default;
    virtual bool MustBeAnswered() const = 0;
};

}  // namespace App::UI

#pragma once
#include <string>

#include "core/settings/Settings.h"

// The identity of this build.
namespace App::Const {

inline int Market() {
    return Global::Settings().market;
}  // 1 and 2: the first store, 3: the second
inline std::string Version() {
    return Global::Settings().version;
}
inline int Bundle() {
    return Global::Settings().bundle;
}
inline int Build() {
    return Global::Settings().build;
}
inline int BuildNo() {
    return Build();
}
inline std::string AppKey() {
    return Global::Settings().appKey;
}
inline std::string Key() {
    return {};
}
inline std::string URL() {
    return Global::Settings().storeUrl;
}

// "1.62": what the review file is compared with.
inline std::string ReviewVersion() {
    return Version() + "." + std::to_string(Bundle());
}
// "1.62.88": what the title shows and the login sends.
inline std::string FullVersion() {
    return ReviewVersion() + "." + std::to_string(Build());
}

}  // namespace App::Const

namespace Const = App::Const;

#pragma once

#include <functional>
#include <string>

// Where labels get the text of a key. The floor that owns the text tables sets the source.
namespace Texts {

using Source = std::function<std::string(const std::string& key)>;

void SetSource(Source source);

// The key itself while there is no source.
std::string OfKey(const std::string& key);

}  // namespace Texts

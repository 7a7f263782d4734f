#pragma once

#include <string_view>

#include "engine/base/Ref.h"

class Label;

namespace Util {

// Another style of look.xml, in the size that the label has. Until its colour changes again, asking twice costs
// nothing.
void ChangeStyle(const Ref<Label>& label, std::string_view style);

}  // namespace Util

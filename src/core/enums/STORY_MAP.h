#pragma once

namespace App::Enum {

// The MapData row of the story map; the planets follow it.
constexpr int STORY_MAP = 1;

}  // namespace App::Enum

#pragma once

namespace App::Enum {

// Rows of MapData: the story map, and the planets that follow it. What is asked for on ANY_MAP counts on all together.
constexpr int ANY_MAP = 0, STORY_MAP = 1, LAST_MAP = 4;

}  // namespace App::Enum

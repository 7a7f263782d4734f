#pragma once

#include <string_view>

#include "engine/content/loader/Source.h"

// Makes the nodes of every <sample> and the samples of labels real, and fills in the JSON data of a preview
// (docs/templates.md) unless that is empty. Throws when the data does not fit the template.
void PutInSamples(SourceNode& root, std::string_view json);

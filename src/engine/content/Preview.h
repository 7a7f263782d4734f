#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Node.h"

// Templates as a designer looks at them: with their samples, and without the game's own classes.
namespace Preview {

enum class Data { NONE, FROM_SAMPLES };

// From now on labels take texts by key from the game's table, and those that only samples need from samples/texts.tsv.
void UseSampleTexts(bool korean = false);

// A copy read anew from the files. "UI/ShopPanel.cash" is UI/ShopPanel with the data of samples/UI_ShopPanel.cash.json.
Ref<Node> Instantiate(std::string_view path, const Ref<Node>& parent = nullptr, Data data = Data::FROM_SAMPLES);

// Puts the template on the screen under a UI root of its own, and makes it anew whenever one of its files is saved.
// Throws when there is no such template; mistakes in it are logged.
void Show(std::string_view path);

}  // namespace Preview

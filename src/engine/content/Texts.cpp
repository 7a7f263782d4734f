/*
 * Keeps the one function that turns keys into texts; a new one is stored before the labels are
 * told to ask again.
 */
#include "engine/content/Texts.h"

#include "engine/base/Service.h"
#include "engine/draw/Label.h"

namespace {
struct TextSource {
    Texts::Source source;
};
}  // namespace

void Texts::SetSource(Source source) {
    Service<TextSource>().source = std::move(source);
    Label::TakeTextsAnew();
}

std::string Texts::OfKey(const std::string& key) {
    const Source& source = Service<TextSource>().source;
    return source ? source(key) : key;
}

#include "engine/content/Texts.h"

#include "engine/base/Service.h"

namespace {
struct TextSource {
    Texts::Source source;
};
}  // namespace

void Texts::SetSource(Source source) {
    Service<TextSource>().source = std::move(source);
}

std::string Texts::OfKey(const std::string& key) {
    const Source& source = Service<TextSource>().source;
    return source ? source(key) : key;
}

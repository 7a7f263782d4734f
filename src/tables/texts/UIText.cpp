/*
 * Finds the words for a key, falling back from the text table to the start-up texts, and builds
 * the error messages on that lookup.
 */
#include "tables/texts/UIText.h"

#include "core/json/NJson.h"
#include "core/settings/CInfo.h"
#include "engine/base/Service.h"
#include "engine/content/Resources.h"
#include "engine/system/Files.h"
#include "tables/Tables.h"
#include "tables/rows/CUIText.h"

namespace Util {
namespace {

// A text stands there once for each language, as KEY_KO, or else once for all, as KEY.
struct StartUpTexts {
    using Map = OrderedMap<std::string, std::string>;

    StartUpTexts() {
        // A file that is absent or cannot be decoded leaves the map empty, and UIText then answers
        // with the keys themselves.
        if (const ResourceFile* file = Resources::Find(ResourceKind::TEXT, "InitData/InitUICode"))
            earlyUICode = NJson::Decode<Map>(file->Read()).value_or(Map());
    }

    Map earlyUICode;
};

}  // namespace

std::string UIText(std::string_view code, std::string_view defalutText) {
    if (Table::Loaded()) {
        if (const auto row = Table::Reader().UIText.Find(code)) return row.Text();
        if (!defalutText.empty()) return std::string(defalutText);
    }
    const StartUpTexts::Map& early = Service<StartUpTexts>().earlyUICode;
    const std::string key(code);
    // The key with the language wins over the bare key, which in turn serves as its own last
    // default.
    const std::string* own = early.Find(key + "_" + Global::Info().Language);
    return own ? *own : early.GetOr(key, key);
}

std::string ErrorText(std::string_view code) {
    const std::string text = UIText(code);
    // UIText returns the key when it finds nothing, so an unchanged code means that no text exists
    // for it.
    return text == code ? UIText("UI_UNKNOWN_ERROR") : text;
}

std::string ErrorText(const std::exception& error) {
    return dynamic_cast<const FileError*>(&error) ? UIText("UI_NOT_SAVED") : ErrorText(error.what());
}

}  // namespace Util

/*
 * Looks up the title picture for the current language in a JSON map from language code to picture,
 * which is read when the holder is built.
 */
#include "ui/localisation/TitleLogo.h"

#include "core/json/NJson.h"
#include "core/log/AppLogger.h"
#include "core/settings/CInfo.h"
#include "engine/base/Service.h"
#include "engine/content/Resources.h"

namespace {

struct TitleLogos {
    using Map = OrderedMap<std::string, std::string>;

    TitleLogos() {
        // A missing file or text that cannot be decoded leaves the map empty.
        if (const ResourceFile* file = Resources::Find(ResourceKind::TEXT, "InitData/LogoTitle"))
            logoTitle = NJson::Decode<Map>(file->Read()).value_or(Map());
    }

    Map logoTitle;
};

}  // namespace

std::string Util::GetTitleLoge() {
    const TitleLogos::Map& logos = Service<TitleLogos>().logoTitle;
    const std::string& language = Global::Info().Language;
    if (const std::string* own = logos.Find(language)) return *own;
    // English stands in for a language without an entry; only when that is missing too is a
    // warning logged and KO tried.
    if (const std::string* english = logos.Find("EN")) return *english;
    AppLogger::Warn("UIText Error : {0}, local : {1}", "no title logo", language);
    return logos.GetOr("KO");
}

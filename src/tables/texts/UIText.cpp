#include "tables/texts/UIText.h"

#include "core/json/NJson.h"
#include "core/settings/CInfo.h"
#include "engine/base/Service.h"
#include "engine/content/Resources.h"
#include "tables/Tables.h"
#include "tables/rows/CUIText.h"

namespace Util {
namespace {

// These stand among the start-up texts once for each language, as KEY_EN.
constexpr std::string_view START_UP_KEYS[] = {"UI_ETC_011",
                                              "UI_ETC_140",
                                              "UI_ETC_153",
                                              "UI_ETC_205",
                                              "UI_AppStart_VRELSetup",
                                              "UI_AppStart_CheckMaintenance",
                                              "UI_AppStart_TBLDownload",
                                              "UI_AppStart_VRELSigining",
                                              "UI_AppStart_AccountLoad",
                                              "UI_AppStart_StoreLoad"};

struct StartUpTexts {
    using Map = OrderedMap<std::string, std::string>;

    StartUpTexts() {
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
    std::string key(code);
    if (std::ranges::count(START_UP_KEYS, code)) key += "_" + Global::Info().Language;
    return Service<StartUpTexts>().earlyUICode.GetOr(key, std::string(code));
}

}  // namespace Util

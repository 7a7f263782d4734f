/*
 * Loads the design tables and gives access to them. Init fetches the version file, gets each
 * listed table from the cache or by download, and then lets Use build the reader and the lookups.
 * It is a coroutine that waits frame by frame and tells its progress through `state`, ending in
 * END or FAIL. Until a load has succeeded, Reader and GenData throw.
 */
#include "tables/Manager.h"

#include <filesystem>
#include <set>

#include "core/codec/Md5.h"
#include "core/log/AppLogger.h"
#include "core/settings/CInfo.h"
#include "engine/base/Service.h"
#include "engine/system/Files.h"
#include "engine/system/Http.h"
#include "tables/store/TableCache.h"
#include "tables/store/TableFile.h"
#include "tables/store/TableSet.h"

namespace Table {
namespace {

using App::Enum::TABLE_LOAD;

// To be called once the request is done; a failed request becomes a GameError that names the URL.
const std::string& BodyOf(const HttpRequest& request, const std::string& url) {
    if (!request.Error().empty()) throw GameError(Text::Format("TBL.Init. URL:{0}, Error:{1}", url, request.Error()));
    return request.Text();
}

void StoreDownload(const TableCache& cache, const std::string& table, TBL::Version::Item& item, const std::string& url,
                   const std::string& text) {
    try {
        cache.Store(table, item, text);
    } catch (const std::exception& error) {
        AppLogger::Error("TBL.Get.URL:{0}, Targer:{1}, Ex:{2}", url, item.local, error.what());
        // Throws the same exception on with its type intact, which Init needs to recognise a
        // FileError.
        throw;
    }
}

}  // namespace

Manager& Manager::Inst() {
    return Service<Manager>();
}

Manager::Manager() = default;
Manager::~Manager() = default;

Routine Manager::Init() {
    try {
        state = TABLE_LOAD::VERSION;
        // A copy, so that the folder and the cache keep to one language even if the setting
        // changes during the waits.
        const std::string language = Global::Info().Language;
        const std::string folder = TableFolder(Global::Info().CDN, Global::Info().Branch, language) + "/";
        std::string url = folder + VersionFileName(Global::Info().TableVersion);
        std::shared_ptr<HttpRequest> request = Http::Get(url);
        while (!request->IsDone()) co_await Wait::Frame();
        TBL::Version version = DecodeVersionFile(BodyOf(*request, url), TableKey());
        co_await Wait::Frame();

        state = TABLE_LOAD::READY;
        const TableCache cache(language);
        for (auto& [table, item] : version) {
            // Only a table that the cache cannot supply is downloaded, and each download ends
            // before the next begins.
            if (cache.Read(table, item)) {
                co_await Wait::Frame();
                continue;
            }
            url = folder + TableFileName(table, item.version);
            request = Http::Get(url);
            while (!request->IsDone()) co_await Wait::Frame();
            StoreDownload(cache, table, item, url, BodyOf(*request, url));
            co_await Wait::Frame();
        }

        state = TABLE_LOAD::TBL;
        // Use does its work without a pause, so a frame passes first in which the new state can be
        // seen.
        co_await Wait::Frame();
        Use(version);
        // Comes after Use, so a load that fails deletes no files.
        removeUnusedTbl(cache.folder, version);
    } catch (const std::exception& error) {
        AppLogger::Error(error.what());
        // Becomes false only for a FileError; after a failed request, for example, it is true.
        couldSave = !dynamic_cast<const FileError*>(&error);
        state = TABLE_LOAD::FAIL;
    }
}

// Both objects are complete before a member changes, so an exception while building leaves the
// former pair in place. The old lookups go before the old reader they were built from.
void Manager::Use(const TBL::Version& version) {
    auto maps = std::make_unique<const TBL::Reader>(version);
    genData = std::make_unique<const GenerateData>(*maps);
    reader = std::move(maps);
    questRef.clear();
    state = TABLE_LOAD::END;
}

const TBL::Reader& Manager::Reader() const {
    if (!reader) throw NullError("the design tables are not loaded");
    return *reader;
}

const GenerateData& Manager::GenData() const {
    if (!genData) throw NullError("the design tables are not loaded");
    return *genData;
}

std::string Manager::ReadTBL(const std::string& path) {
    const std::optional<std::string> text = Files::Inst().Read(path);
    if (!text) throw GameError("there is no file " + path);
    return DecodeTableFile(*text, TableKey());
}

std::string Manager::MD5Hash(std::string_view text) {
    return Md5::Hex(text);
}

void Manager::removeUnusedTbl(const std::string& folder, const TBL::Version& version) {
    using Path = std::filesystem::path;
    try {
        std::set<Path> used;
        // Files are matched by name without folder and last extension, so a file that differs only
        // in its extension is kept.
        for (const auto& [table, item] : version) used.insert(Path(item.local).stem());
        for (const std::string& file : Files::Inst().List(folder))
            if (!used.contains(Path(file).stem())) Files::Inst().Delete(file);
    } catch (const std::exception&) {
        // A stale file does no harm, and the next start tries again.
    }
}

}  // namespace Table

/*
 * Puts named JSON texts on the disk in two steps: first all in one log, then each in its own file
 * and copy, after which the log goes. Write gathers texts in `waiting`, Save moves them to the log
 * and reports progress, and Finish spreads the log over the files. A log left from an earlier run
 * is finished before the thread starts. Finish must be entered without the mutex, since HasMore
 * takes it.
 */
#include "practice/server/Archive.h"

#include "core/json/Record.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/system/Files.h"

namespace Practice {
namespace {

constexpr char LOG[] = "unfinished.json";  // the latest texts, all in one file
constexpr char COPY[] = ".copy";
constexpr int DEEPEST_LINE = 4;

// Compact JSON with the members of its upper levels on lines of their own.
std::string Readable(std::string_view json) {
    std::string out;
    out.reserve(json.size() * 5 / 4);
    int depth = 0;
    bool inText = false;
    for (size_t at = 0; at < json.size(); ++at) {
        const char c = json[at];
        out += c;
        if (inText) {
            // Takes the escaped character along, so that \" does not end the text.
            if (c == '\\') out += json[++at];
            inText = c != '"';
            continue;
        }
        inText = c == '"';
        depth += (c == '{' || c == '[') - (c == '}' || c == ']');
        // The depth is the indent: {"a":{"b":1}} breaks before "a" with one space and before "b"
        // with two. The look at the next character needs complete JSON, where something follows
        // each brace and comma.
        if ((c == '{' || c == ',') && depth <= DEEPEST_LINE && json[at + 1] == '"') out.append("\n").append(depth, ' ');
    }
    return out + '\n';
}

// The same without the white space, so that an unchanged file is not written again.
std::string Compact(std::string_view json) {
    std::string out;
    out.reserve(json.size());
    bool inText = false, escaped = false;
    for (const char c : json) {
        if (!inText && (c == ' ' || c == '\t' || c == '\r' || c == '\n')) continue;
        out += c;
        if (c == '"' && !escaped) inText = !inText;
        // In \\" the second backslash is itself escaped and clears the flag, so the quote ends the
        // text.
        escaped = inText && c == '\\' && !escaped;
    }
    return out;
}

void Warn(const std::string& what, const std::string& why) {
    Log::Warning(Text::Format("practice server: {0}: {1}", what, why));
}

}  // namespace

Archive::Archive(std::shared_ptr<Files> where, Pace pace) : folder(std::move(where)), pace(pace) {
    try {
        if (const auto log = folder->Read(folder->PathOf(LOG))) Json::DecodeInto(*log, unfinished);
    } catch (const std::exception& error) {
        Warn(Text::Format("{0} is damaged, and what was done last may be lost", LOG), error.what());
    }
    Finish();
    if (pace == Pace::BESIDE) thread = std::thread([this] { Work(); });
}

Archive::~Archive() {
    if (thread.joinable()) {
        std::unique_lock lock(mutex);
        // Set under the mutex, or the thread could miss it between its test and its sleep and
        // never wake.
        closing = true;
        lock.unlock();
        changed.notify_one();
        thread.join();
    }
    if (!progress.failure.empty()) Warn("the latest changes are not saved", progress.failure);
}

std::vector<std::string> Archive::List(const std::string& subfolder) const {
    std::set<std::string> names;
    for (const std::string& path : folder->List(folder->PathOf(subfolder)))
        names.insert(path.substr(folder->PersistentPath().size() + 1));
    for (const auto& [name, json] : unfinished)
        if (name.starts_with(subfolder + "/")) names.insert(name);
    // Also drops the copies, which end in .json.copy.
    std::erase_if(names, [](const std::string& name) { return !name.ends_with(".json"); });
    return {names.begin(), names.end()};
}

Archive::Found Archive::Read(const std::string& name, const std::function<void(const std::string& json)>& use) {
    const std::string path = folder->PathOf(name);
    const auto logged = unfinished.find(name);
    if (logged == unfinished.end() && !folder->Exists(path)) return Found::NOTHING;
    for (const std::string& file : {path, path + COPY}) {
        try {
            const auto text = logged != unfinished.end() ? logged->second : folder->Read(file);
            if (!text) continue;
            const std::string json = Compact(*text);
            use(json);
            if (file != path) Warn(path, "its copy takes its place");
            const std::lock_guard lock(mutex);
            onDisk[name] = json;
            return file == path ? Found::GOOD : Found::COPY;
        } catch (const std::exception& error) {
            Warn(file + " cannot be read", error.what());
        }
    }
    return Found::DAMAGED;
}

int64_t Archive::Write(Texts texts) {
    std::unique_lock lock(mutex);
    ++latest;
    if (!progress.failure.empty()) return latest;  // it builds on what is void
    // merge skips names that `texts` has already, so the newest text wins: {a:2} with {a:1, b:1}
    // waiting gives {a:2, b:1}.
    texts.merge(waiting);
    waiting = std::move(texts);
    handedOver = latest;
    if (pace == Pace::AT_ONCE)
        Save(lock);
    else
        changed.notify_one();
    return latest;
}

Archive::Progress Archive::Look() {
    const std::lock_guard lock(mutex);
    const Progress now = progress;
    // Takes the failure away and counts the void writes as settled: with 4 saved and 7 numbered,
    // this look gives 4 and the failure, the next one 7, and write 8 is accepted again.
    if (!now.failure.empty()) progress = {latest};
    return now;
}

std::string Archive::OnDisk(const std::string& name) {
    const std::lock_guard lock(mutex);
    const auto found = onDisk.find(name);
    return found == onDisk.end() ? "" : found->second;
}

void Archive::Work() {
    for (std::unique_lock lock(mutex);;) {
        changed.wait(lock, [this] { return closing || !waiting.empty(); });
        // Empty only when closing; texts that still wait are saved first.
        if (waiting.empty()) return;
        Save(lock);
    }
}

// Once the log is on the disk, so is all that it holds: it is read before the files themselves.
void Archive::Save(std::unique_lock<std::mutex>& lock) {
    Texts texts = std::exchange(waiting, {});
    const int64_t number = handedOver;
    lock.unlock();
    std::string failure;
    Texts all = texts;
    all.merge(Texts(unfinished));
    try {
        folder->Write(folder->PathOf(LOG), Json::Encode(all));
        folder->SyncFolder(folder->PersistentPath());
        unfinished = std::move(all);
    } catch (const std::exception& error) {
        failure = error.what();
    }

    lock.lock();
    if (!failure.empty()) {
        // Texts that came in during the write go too, as they build on the failed ones.
        waiting.clear();
        progress.failure = failure;
        return;
    }
    for (auto& [name, json] : texts) {
        // Its own file now holds an older text, so Finish has to write it once more.
        inPlace.erase(name);
        onDisk[name] = std::move(json);
    }
    progress.saved = number;
    lock.unlock();
    Finish();
    lock.lock();
}

// Where this fails, the log stays for the next time. What is new goes first, since replies wait for it.
void Archive::Finish() {
    if (unfinished.empty()) return;
    try {
        std::set<std::string> folders{folder->PersistentPath()};
        for (const auto& [name, json] : unfinished) {
            const std::string path = folder->PathOf(name);
            // Noted before the skip, so that folders of files placed in an earlier round are
            // synced too.
            folders.insert(path.substr(0, path.rfind('/')));
            if (inPlace.contains(name)) continue;
            // Leaves the log and `inPlace` as they are; the next Save logs the newer texts, and
            // the Finish after it goes on from here.
            if (HasMore()) return;
            for (const char* ending : {"", COPY}) folder->Write(path + ending, Readable(json));
            inPlace.insert(name);
        }
        for (const std::string& changedFolder : folders) folder->SyncFolder(changedFolder);
        // Comes last, since a crash before this point still finds all the texts in the log.
        folder->Delete(folder->PathOf(LOG));
        unfinished.clear();
        inPlace.clear();
    } catch (const std::exception& error) {
        Warn("a file cannot be written", error.what());
    }
}

bool Archive::HasMore() {
    const std::lock_guard lock(mutex);
    return !waiting.empty();
}

}  // namespace Practice

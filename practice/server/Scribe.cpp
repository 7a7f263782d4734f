/*
 * Takes JSON texts from callers, lays them out in lines and writes them on a worker thread. Write
 * puts a text in waiting under its path and wakes Work, which takes the whole map at once and
 * writes it file by file. The mutex guards waiting, failed, error and closing. A failed text rests
 * in failed until the next Write or the destructor puts it back.
 */
#include "practice/server/Scribe.h"

#include "engine/base/Log.h"
#include "engine/system/Files.h"

namespace Practice {
namespace {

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
            // The escaped character is copied here as well, so that a \" within a text does not
            // end it.
            if (c == '\\') out += json[++at];
            inText = c != '"';
            continue;
        }
        inText = c == '"';
        depth += (c == '{' || c == '[') - (c == '}' || c == ']');
        if ((c == '{' || c == ',') && depth <= DEEPEST_LINE && json[at + 1] == '"') out.append("\n").append(depth, ' ');
    }
    return out + '\n';
}

}  // namespace

Scribe::Scribe(std::shared_ptr<Files> folder) : folder(std::move(folder)), thread([this] { Work(); }) {}

Scribe::~Scribe() {
    std::unique_lock lock(mutex);
    RetryFailed();
    closing = true;
    lock.unlock();
    changed.notify_one();
    thread.join();
    RetryFailed();  // for its warning
}

void Scribe::Write(const std::string& path, std::string json) {
    const std::lock_guard lock(mutex);
    RetryFailed();
    waiting[path] = std::move(json);
    changed.notify_one();
}

void Scribe::RetryFailed() {
    if (failed.empty()) return;
    Log::Warning("practice server: a file cannot be written: " + error);
    // merge leaves out the paths that waiting already has.
    waiting.merge(std::exchange(failed, {}));  // a newer text stays
}

void Scribe::Work() {
    for (std::unique_lock lock(mutex);;) {
        changed.wait(lock, [this] { return closing || !waiting.empty(); });
        // Closing alone does not end the thread: texts that still wait are written first.
        if (waiting.empty()) return;
        for (auto& [path, json] : std::exchange(waiting, {})) {
            // Without the lock during the disk work, Write can go on adding texts.
            lock.unlock();
            try {
                folder->Write(path, Readable(json));
                lock.lock();
            } catch (const std::exception& failure) {
                lock.lock();
                error = failure.what();
                // If a newer text for the path came in meanwhile, the failed one is dropped.
                if (!waiting.contains(path)) failed[path] = std::move(json);
            }
        }
    }
}

}  // namespace Practice

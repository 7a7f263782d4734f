#pragma once

#include <condition_variable>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <thread>
#include <vector>

class Files;

namespace Practice {

// The server's JSON files. What is written together is on the disk together, even after a crash, and each file has a
// copy that stands in when it is damaged. While it lives, nobody else may use the folder's files.
class Archive {
public:
    using Texts = std::map<std::string, std::string>;  // JSON, by the file's name in the folder

    enum class Pace {
        BESIDE,   // on a thread of its own, so that no frame waits for the disk
        AT_ONCE,  // where frames follow each other faster than the disk works
    };

    Archive(std::shared_ptr<Files> folder, Pace pace);
    ~Archive();  // writes what still waits

    // The names of a subfolder's files.
    std::vector<std::string> List(const std::string& subfolder) const;

    enum class Found { NOTHING, GOOD, COPY, DAMAGED };

    // Hands the file's text to `use`, which throws when it makes no sense of it. Then the copy gets its turn,
    // and the file wants to be written again.
    Found Read(const std::string& name, const std::function<void(const std::string& json)>& use);

    // Numbers the writes. Several may reach the disk as one, each file with its newest text.
    int64_t Write(Texts texts);
    int64_t Latest() const { return latest; }

    struct Progress {
        int64_t saved = 0;    // the writes up to this one are on the disk
        std::string failure;  // all later ones are void, and the files stand as OnDisk says
    };
    Progress Look();

    // Empty for a file that does not exist.
    std::string OnDisk(const std::string& name);

private:
    void Work();
    void Save(std::unique_lock<std::mutex>& lock);
    void Finish();
    bool HasMore();

    const std::shared_ptr<Files> folder;
    const Pace pace;
    int64_t latest = 0;
    Texts unfinished;               // stands in the log, but perhaps not yet in its own files
    std::set<std::string> inPlace;  // those of them that do

    std::mutex mutex;
    std::condition_variable changed;
    Texts waiting, onDisk;
    int64_t handedOver = 0;  // the number of the newest text in `waiting`
    Progress progress;
    bool closing = false;
    std::thread thread;
};

}  // namespace Practice

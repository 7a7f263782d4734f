#pragma once

#include <condition_variable>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

class Files;

namespace Practice {

// Writes JSON files in readable form on a thread of its own, so that no frame waits for the disk. Of the texts that
// wait for one path only the newest is written. While it lives, nobody else may use the folder's files.
class Scribe {
public:
    explicit Scribe(std::shared_ptr<Files> folder);
    ~Scribe();  // writes what still waits

    // A file that could not be written is logged and tried again at the next call.
    void Write(const std::string& path, std::string json);

private:
    using Texts = std::map<std::string, std::string>;  // by path

    void Work();
    void RetryFailed();

    const std::shared_ptr<Files> folder;
    std::mutex mutex;
    std::condition_variable changed;
    Texts waiting, failed;
    std::string error;
    bool closing = false;
    std::thread thread;
};

}  // namespace Practice

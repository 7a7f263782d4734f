#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Args.h"
#include "engine/base/Event.h"

class HttpRequest;

namespace App::Net {

struct JobItem;

// Hears how a job ended: (the job, the error or none, the body or none).
using OnRecv = Handler<const JobItem&, const std::optional<std::string>&, const std::optional<std::string>&>;

// One file to fetch.
struct JobItem {
    int64_t tid = 0;
    std::string url;
    std::optional<std::string> body;  // with a body it is a POST
    OnRecv onRecv;
    float ttl = 0;  // seconds; 0 for no limit
    int retry = 0;  // failed jobs are not repeated
    Arg tag;

    int64_t Tid() const { return tid; }
    float TTL() const { return ttl; }
    int Retry() const { return retry; }
};

// Fetches files from the content server, one at a time and in order. Every job ends with one call of its handler.
class TransQueue {
public:
    static TransQueue& Inst();

    void AddJob(std::string address, OnRecv onRecv, float ttl = 0);
    void AddJob(std::string address, std::optional<std::string> body, OnRecv onRecv, Arg tag, float ttl);

    // One step; the scene loader calls it.
    void Next();

    // The address of the job last started.
    const std::string& URL() const { return url; }

private:
    void Start(const JobItem& job);
    void Complete(const std::optional<std::string>& error, const std::optional<std::string>& body);

    std::deque<JobItem> jobs;
    int64_t tid = 1;
    std::shared_ptr<HttpRequest> working;
    float elapsed = 0;
    std::string url;
};

}  // namespace App::Net

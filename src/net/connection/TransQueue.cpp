/*
 * Runs queued HTTP jobs one after another, polled by Next. The job being fetched stays at the
 * front of `jobs` until Complete removes it, and `working` is set only in between. A call that
 * finishes a job does not start the following one; that waits for the next call.
 */
#include "net/connection/TransQueue.h"

#include "core/settings/CInfo.h"
#include "engine/base/Service.h"
#include "engine/base/Time.h"
#include "engine/system/Http.h"

namespace App::Net {

TransQueue& TransQueue::Inst() {
    return Service<TransQueue>();
}

void TransQueue::AddJob(std::string address, OnRecv onRecv, float ttl) {
    AddJob(std::move(address), std::nullopt, std::move(onRecv), {}, ttl);
}

void TransQueue::AddJob(std::string address, std::optional<std::string> body, OnRecv onRecv, Arg tag, float ttl) {
    jobs.push_back({.tid = tid++,
                    .url = std::move(address),
                    .body = std::move(body),
                    .onRecv = std::move(onRecv),
                    .ttl = ttl,
                    .tag = std::move(tag)});
}

void TransQueue::Next() {
    if (jobs.empty()) return;
    if (!working) return Start(jobs.front());

    // The copy keeps the request alive while Complete resets `working`.
    if (const auto request = working; request->IsDone()) {
        const std::string error = request->Error();
        return error.empty() ? Complete(std::nullopt, request->Text()) : Complete(error, std::nullopt);
    }
    elapsed += Time::Delta();
    // Checked after IsDone, so an answer that has arrived wins over the limit.
    if (jobs.front().ttl > 0 && elapsed > jobs.front().ttl) Complete("__expired_time", std::nullopt);
}

void TransQueue::Start(const JobItem& job) {
    const auto& headers = Global::Info().HttpHeader;
    // Only a POST takes the headers from Info.
    working = job.body ? Http::Post(job.url, *job.body, {headers.begin(), headers.end()}) : Http::Get(job.url);
    url = job.url;
    elapsed = 0;
}

void TransQueue::Complete(const std::optional<std::string>& error, const std::optional<std::string>& body) {
    working.reset();
    // Off the queue before the handler runs, so the handler can add jobs without disturbing this
    // one.
    const JobItem job = std::move(jobs.front());
    jobs.pop_front();
    Guard("TransQueue", [&] { job.onRecv(job, error, body); });
}

}  // namespace App::Net

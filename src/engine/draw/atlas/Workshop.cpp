#include "engine/draw/atlas/Workshop.h"

#include <malloc.h>

#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <thread>

namespace {

struct Task : Workshop::Order {
    explicit Task(Workshop::Job job) : run([job = std::move(job)] { return job.Do(); }) {}

    bool IsDone() const override { return result.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
    Workshop::Work Take() override { return result.get(); }

    std::packaged_task<Workshop::Work()> run;
    std::future<Workshop::Work> result = run.get_future();
};

}  // namespace

class Workshop::Worker {
public:
    void Add(std::weak_ptr<Task> task) {
        const std::lock_guard lock(mutex);
        waiting.push_back(std::move(task));
        added.notify_one();
    }

private:
    void Run(std::stop_token stop) {
        std::unique_lock lock(mutex);
        while (added.wait(lock, stop, [this] { return !waiting.empty(); }) && !stop.stop_requested()) {
            const std::shared_ptr<Task> task = waiting.front().lock();
            waiting.pop_front();
            lock.unlock();
            if (task) task->run();
            lock.lock();
        }
    }

    std::mutex mutex;
    std::condition_variable_any added;
    std::deque<std::weak_ptr<Task>> waiting;
    std::jthread thread{[this](std::stop_token stop) { Run(stop); }};
};

Workshop::Work Workshop::Job::Do() const {
    Bitmap bitmap = Bitmap::FromSvg(svg, width, height + 1);
    if (bitmap.IsEmpty()) return {};
    if (bitmap.width != width || bitmap.height != height) bitmap = bitmap.Part({0, 0, width, height});
    if (white) {
        for (Pixel& pixel : bitmap.pixels) pixel = {255, 255, 255, pixel.a};
    }
    const PixelArea inked = bitmap.Inked();
    return {std::move(bitmap), inked};
}

// Left to itself, the allocator learns to serve blocks of a backdrop's size from its heaps, and then keeps them for
// good.
Workshop::Workshop() {
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
}

Workshop::~Workshop() = default;

std::shared_ptr<Workshop::Order> Workshop::Add(Job job) {
    if (!worker) worker = std::make_unique<Worker>();
    const auto task = std::make_shared<Task>(std::move(job));
    worker->Add(task);
    return task;
}

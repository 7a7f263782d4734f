/*
 * Runs jobs that turn SVG texts into bordered bitmaps on three threads, and keeps count of the
 * time a frame spends on drawing of its own. An added job becomes a task in one of three queues;
 * the caller holds the only lasting reference to it and takes the result from there. The queues
 * hold weak references, so dropping an order cancels it as long as no thread has picked it up. The
 * queues and their mutex are shared with the threads, which may outlive the workshop.
 */
#include "engine/draw/atlas/Workshop.h"

#include <malloc.h>

#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <thread>

#include "engine/base/Service.h"
#include "engine/base/Time.h"

namespace {

struct Task : Workshop::Order {
    explicit Task(std::function<Workshop::Work()> work) : run(std::move(work)) {}

    bool IsDone() const override { return result.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
    // An exception thrown by the job comes out here, on the thread that takes the work.
    Workshop::Work Take() override { return result.get(); }

    std::packaged_task<Workshop::Work()> run;
    // Must stand after `run`: members are initialised in the order of their declaration, and this
    // one asks `run` for its future.
    std::future<Workshop::Work> result = run.get_future();
};

}  // namespace

class Workshop::Worker {
public:
    // The order is the priority. The values also serve as indices into the queues and as the last
    // queue that a thread serves.
    enum Turn { SMALL, LARGE, AHEAD };

    Worker() {
        // Two threads never touch the queue for work ahead, so at most one of the three is busy
        // with it when a picture is needed.
        for (const Turn last : {LARGE, LARGE, AHEAD}) std::thread(Run, bench, last).detach();
    }

    ~Worker() {
        const std::lock_guard lock(bench->mutex);
        bench->isClosed = true;
        bench->changed.notify_all();
    }

    void Add(std::weak_ptr<Task> task, Turn turn) {
        const std::lock_guard lock(bench->mutex);
        bench->waiting[turn].push_back(std::move(task));
        // Wakes all of them, since a single one might be a thread that doesn't serve this queue.
        bench->changed.notify_all();
    }

private:
    // Nobody waits for the threads: one that still draws when the game ends has all it needs here and in its task.
    struct Bench {
        std::mutex mutex;
        std::condition_variable changed;
        std::array<std::deque<std::weak_ptr<Task>>, 3> waiting;
        bool isClosed = false;
    };

    static void Run(const std::shared_ptr<Bench>& bench, Turn last) {
        // Searches the queues before `last` and, when they are all empty, ends at `last` itself.
        // So the result is always a queue, and only if that one is empty too is there nothing to
        // do.
        const auto next = [&] {
            return std::find_if(bench->waiting.begin(), bench->waiting.begin() + last,
                                [](const auto& tasks) { return !tasks.empty(); });
        };
        std::unique_lock lock(bench->mutex);
        while (true) {
            bench->changed.wait(lock, [&] { return bench->isClosed || !next()->empty(); });
            if (bench->isClosed) return;
            auto& tasks = *next();
            std::shared_ptr<Task> task = tasks.front().lock();
            tasks.pop_front();
            lock.unlock();
            if (task) task->run();
            // The task may end here, with all its job holds, and that should not happen under the
            // lock.
            task = nullptr;
            lock.lock();
        }
    }

    std::shared_ptr<Bench> bench = std::make_shared<Bench>();
};

Workshop::Work Workshop::Job::Do() const {
    Bitmap bitmap = Bitmap::FromSvg(readSvg(), width, height + 1);
    if (bitmap.IsEmpty()) return {};
    // The drawing keeps its shape and may miss the wanted size by some pixels; cutting, or
    // repeating its border, makes it exact.
    if (bitmap.width != width || bitmap.height != height) bitmap = bitmap.Part({0, 0, width, height});
    if (white) {
        for (Pixel& pixel : bitmap.pixels) pixel = {255, 255, 255, pixel.a};
    }
    const PixelArea inked = bitmap.Inked();
    // A blank picture still tells its size, which sets it apart from one that couldn't be drawn.
    if (inked.width <= 0 || inked.height <= 0) return {{}, inked, width, height};
    // An inked area at 3, 4 of 10 by 8 is copied from 2, 3 with 12 by 10. At the picture's edge
    // Part() repeats the border for the extra pixel.
    return {bitmap.Part({inked.x - 1, inked.y - 1, inked.width + 2, inked.height + 2}), inked, width, height};
}

// Left to itself, the allocator learns to serve blocks of a backdrop's size from its heaps, and then keeps them for
// good. What is free at a heap's end stays, since the next frame would have to ask the system for it again.
Workshop::Workshop() {
    // Setting the threshold also stops glibc from adjusting it: blocks from 1 MiB on get a mapping
    // of their own and go back to the system when freed.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    mallopt(M_TRIM_THRESHOLD, 8 << 20);
}

// Stands here because Worker is complete only in this place, and the pointer to it needs that to
// delete it.
Workshop::~Workshop() = default;

void Workshop::BeginFrame(bool isHurried) {
    hurried = isHurried;
    spent = 0;
}

bool Workshop::HasTime() const {
    constexpr double SECONDS_A_FRAME = 0.003;
    return spent < SECONDS_A_FRAME;
}

Workshop::Stint::Stint() : start(Time::Machine()) {}

Workshop::Stint::~Stint() {
    // Stints within one another would count the same time twice.
    Service<Workshop>().spent += Time::Machine() - start;
}

std::shared_ptr<Workshop::Order> Workshop::Add(Job job) {
    if (!worker) worker = std::make_unique<Worker>();
    constexpr int SMALL = 400 * 400;
    // The area decides, not the sides: 800 by 200 is still small, 401 by 400 is not.
    const bool isSmall = job.width * job.height <= SMALL;
    const auto task = std::make_shared<Task>([job = std::move(job)] { return job.Do(); });
    worker->Add(task, isSmall ? Worker::SMALL : Worker::LARGE);
    return task;
}

std::shared_ptr<Workshop::Order> Workshop::AddAhead(Job job) {
    if (!worker) worker = std::make_unique<Worker>();
    const auto task = std::make_shared<Task>([job = std::move(job)] {
        Work work = job.Do();
        // Packing happens on the thread too, so the frame that takes the work doesn't pay for it.
        work.bordered.Pack();
        return work;
    });
    worker->Add(task, Worker::AHEAD);
    return task;
}

/*
 * Runs work on a few shared threads and brings its end back to the frame loop. Callers put
 * functions into one queue, from which the workers take them in order, under a mutex that is
 * released while the work runs. OnWorker shares a Job with the worker, through which the waiting
 * coroutine learns that the work is done and how it failed.
 */
#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <thread>

#include "engine/core/faults.h"
#include "engine/core/frame_loop.h"

namespace engine {
namespace {

// A few threads for work that would hold up a frame: reading files, decoding images, rendering sounds.
class WorkerPool {
public:
    WorkerPool() {
        // Half the hardware threads, from 1 to 4: 6 give 3, 16 give 4, and an unknown number,
        // reported as 0, gives 1.
        const unsigned count = std::min(4u, std::max(1u, std::thread::hardware_concurrency() / 2));
        for (unsigned i = 0; i < count; ++i) threads_.emplace_back([this] { Work(); });
    }
    // Work that has begun is finished, as join waits for it; what is still queued is dropped.
    ~WorkerPool() {
        {
            const std::lock_guard lock(mutex_);
            stopping_ = true;
        }
        wake_.notify_all();
        for (auto& thread : threads_) thread.join();
    }

    void Add(std::function<void()> work) {
        {
            const std::lock_guard lock(mutex_);
            queue_.push_back(std::move(work));
        }
        wake_.notify_one();
    }

    bool WaitUntilIdle(std::chrono::milliseconds limit) {
        std::unique_lock lock(mutex_);
        return idle_.wait_for(lock, limit, [this] { return queue_.empty() && working_ == 0; });
    }

private:
    void Work() {
        std::unique_lock lock(mutex_);
        while (true) {
            wake_.wait(lock, [this] { return stopping_ || !queue_.empty(); });
            if (stopping_) return;
            auto work = Guarded("a worker", std::move(queue_.front()));
            queue_.pop_front();
            // Counted before the lock is released; otherwise WaitUntilIdle could see an empty
            // queue and take the pool for idle while this work runs.
            ++working_;
            lock.unlock();
            work();
            lock.lock();
            if (--working_ == 0 && queue_.empty()) idle_.notify_all();
        }
    }

    std::mutex mutex_;
    std::condition_variable wake_, idle_;
    std::deque<std::function<void()>> queue_;
    int working_ = 0;
    bool stopping_ = false;
    std::vector<std::thread> threads_;
};

WorkerPool& Pool() {
    static WorkerPool pool;
    return pool;
}

struct Job {
    std::atomic<bool> done = false;
    std::exception_ptr fault;
};

}  // namespace

bool WaitForWorkers(double seconds) {
    return Pool().WaitUntilIdle(std::chrono::milliseconds(static_cast<std::int64_t>(seconds * 1000)));
}

void StartOnWorker(std::function<void()> work) {
    Pool().Add(std::move(work));
}

Task<> OnWorker(std::function<void()> work) {
    const auto job = std::make_shared<Job>();
    Pool().Add([job, work = std::move(work)]() mutable {
        try {
            work();
        } catch (...) {
            job->fault = std::current_exception();
        }
        // Frees what the work holds before the waiting coroutine can go on. done comes last, since
        // fault is read once it is true.
        work = nullptr;
        job->done = true;
    });
    // Never within this frame: whether a quick worker makes it in time would differ from run to run.
    const FrameLoop& loop = FrameLoop::Current();
    Task<> finished = Until([job, &loop, frame = loop.Frame()] { return loop.Frame() != frame && job->done; });
    co_await finished;
    if (job->fault) std::rethrow_exception(job->fault);
}

}  // namespace engine

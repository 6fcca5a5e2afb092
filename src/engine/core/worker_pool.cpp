#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <thread>

#include "engine/core/frame_loop.h"

namespace engine {
namespace {

// A few threads for work that would hold up a frame: reading files, decoding images, rendering sounds.
class WorkerPool {
public:
    WorkerPool() {
        const unsigned count = std::min(4u, std::max(1u, std::thread::hardware_concurrency() / 2));
        for (unsigned i = 0; i < count; ++i) threads_.emplace_back([this] { Work(); });
    }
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

private:
    void Work() {
        std::unique_lock lock(mutex_);
        while (true) {
            wake_.wait(lock, [this] { return stopping_ || !queue_.empty(); });
            if (stopping_) return;
            const auto work = std::move(queue_.front());
            queue_.pop_front();
            lock.unlock();
            work();
            lock.lock();
        }
    }

    std::mutex mutex_;
    std::condition_variable wake_;
    std::deque<std::function<void()>> queue_;
    bool stopping_ = false;
    std::vector<std::thread> threads_;
};

struct Job {
    std::atomic<bool> done = false;
    std::exception_ptr fault;
};

}  // namespace

Task<> OnWorker(std::function<void()> work) {
    static WorkerPool pool;
    const auto job = std::make_shared<Job>();
    pool.Add([job, work = std::move(work)]() mutable {
        try {
            work();
        } catch (...) {
            job->fault = std::current_exception();
        }
        work = nullptr;
        job->done = true;
    });
    Task<> finished = Until([job] { return job->done.load(); });
    co_await finished;
    if (job->fault) std::rethrow_exception(job->fault);
}

}  // namespace engine

/*
 * Runs slow jobs on a few background threads and hands each back to the main thread to be
 * finished. A job waits in one queue until a thread takes it and does its work with the mutex
 * released; it then lies in a second queue until the update step of a frame runs its finish. One
 * mutex guards both queues and the count of running jobs.
 */
#include "engine/assets/Workers.h"

#include <SDL.h>

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/object/Frame.h"

namespace {
struct Task {
    std::function<void()> work, finish;
};
using TaskPtr = std::unique_ptr<Task>;

class Pool {
public:
    Pool() {
        // Half the hardware threads, held between 2 and 4: 6 give 3, and 0, the library's answer
        // when it can't tell, gives 2.
        const int count = std::clamp(int(std::thread::hardware_concurrency()) / 2, 2, 4);  // a quest opens four large bundles at once
        for (int i = 0; i < count; ++i)
            threads_.emplace_back([this](std::stop_token stop) {
                loop(stop);
                SDL_TLSCleanup();  // decoders leave their last error with the thread
            });
    }

    void add(TaskPtr task) {
        std::lock_guard lock(mutex_);
        waiting_.push_back(std::move(task));
        changed_.notify_one();
    }
    void finish() {
        std::deque<TaskPtr> done;
        {
            std::lock_guard lock(mutex_);
            // Taken out under the lock but run without it, so that a finish may itself add a task;
            // the mutex is not recursive.
            done.swap(done_);
        }
        for (TaskPtr& task : done) task->finish();
    }
    bool isBusy() {
        std::lock_guard lock(mutex_);
        return busy_ || !waiting_.empty() || !done_.empty();
    }

private:
    void loop(std::stop_token stop) {
        std::unique_lock lock(mutex_);
        // After a stop request the wait still returns true if tasks are left, so the second check
        // is what keeps them from being started.
        while (changed_.wait(lock, stop, [this] { return !waiting_.empty(); }) && !stop.stop_requested()) {
            TaskPtr task = std::move(waiting_.front());
            waiting_.pop_front();
            ++busy_;
            lock.unlock();
            task->work();
            lock.lock();
            // The move and the count change under the same lock, so isBusy can't see a moment in
            // which the task is nowhere. The thread gives the task back whole, which leaves
            // freeing it to finish.
            done_.push_back(std::move(task));
            --busy_;
        }
    }

    std::mutex mutex_;
    std::condition_variable_any changed_;
    std::deque<TaskPtr> waiting_, done_;
    int busy_ = 0;
    std::vector<std::jthread> threads_;  // the last member: its threads use the others
};

std::unique_ptr<Pool> pool;  // made when it is first needed

void finish() {
    if (pool) pool->finish();
}

[[maybe_unused]] const bool workersHooked = (Frame::on(Frame::Phase::update, finish), Frame::onWork([] { return pool && pool->isBusy(); }), true);
}  // namespace

namespace Workers {
void run(std::function<void()> work, std::function<void()> finish) {
    if (!pool) pool = std::make_unique<Pool>();
    pool->add(TaskPtr(new Task{std::move(work), std::move(finish)}));
}
}  // namespace Workers

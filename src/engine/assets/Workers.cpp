#include "engine/assets/Workers.h"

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
        for (int i = 0; i < 2; ++i)
            threads_.emplace_back([this](std::stop_token stop) { loop(stop); });
    }
    ~Pool() {
        for (auto& thread : threads_) thread.request_stop();
        threads_.clear();
        // What still waits refers to things that may be gone by now.
        for (auto* list : {&waiting_, &done_})
            for (TaskPtr& task : *list) task.release();
    }

    void add(TaskPtr task) {
        std::lock_guard lock(mutex_);
        waiting_.push_back(std::move(task));
        changed_.notify_all();
    }
    void finish() {
        std::deque<TaskPtr> done;
        {
            std::lock_guard lock(mutex_);
            done.swap(done_);
        }
        for (TaskPtr& task : done) task->finish();
    }
    bool await() {
        std::unique_lock lock(mutex_);
        changed_.wait(lock, [this] { return waiting_.empty() && !busy_; });
        return !done_.empty();
    }

private:
    void loop(std::stop_token stop) {
        std::unique_lock lock(mutex_);
        while (changed_.wait(lock, stop, [this] { return !waiting_.empty(); }) && !stop.stop_requested()) {
            TaskPtr task = std::move(waiting_.front());
            waiting_.pop_front();
            ++busy_;
            lock.unlock();
            task->work();
            lock.lock();
            done_.push_back(std::move(task));
            --busy_;
            changed_.notify_all();
        }
    }

    std::mutex mutex_;
    std::condition_variable_any changed_;
    std::deque<TaskPtr> waiting_, done_;
    int busy_ = 0;
    std::vector<std::jthread> threads_;  // the last member: its threads use the others
};

std::unique_ptr<Pool> pool;  // made when it is first needed

[[maybe_unused]] const bool hooked = (Frame::on(Frame::Phase::update, [] { if (pool) pool->finish(); }), true);
}  // namespace

namespace Workers {
void run(std::function<void()> work, std::function<void()> finish) {
    if (!pool) pool = std::make_unique<Pool>();
    pool->add(TaskPtr(new Task{std::move(work), std::move(finish)}));
}

void finishAll() {
    while (pool && pool->await()) pool->finish();  // finishing may begin more
}
}  // namespace Workers

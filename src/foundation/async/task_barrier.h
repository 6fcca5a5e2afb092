#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace foundation {

// Runs a list of callbacks once every named task has reported done. Each later report while all of them are done runs
// the callbacks again, unless the barrier was told to drop them after their run.
class TaskBarrier {
public:
    using Completion = std::function<void()>;

    TaskBarrier() = default;
    explicit TaskBarrier(const std::vector<std::string>& tasks, std::vector<Completion> completions = {});

    // Also sets a finished task back to unfinished.
    void AddTask(std::string_view task);
    void AddCompletion(Completion completion) { completions_.push_back(std::move(completion)); }
    void ClearCompletionCallbacks() { completions_.clear(); }
    // Ignores a name that was never added.
    void TaskDone(std::string_view task);
    void DestroyCompletionAfterExecution() { destroyCompletion_ = true; }
    // True also when there is no task at all.
    bool CompletedTasks() const;

private:
    std::vector<Completion> completions_;
    std::map<std::string, bool, std::less<>> finished_;
    bool destroyCompletion_ = false;
};

}  // namespace foundation

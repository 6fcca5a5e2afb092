/*
 * Keeps a done flag per task name; a report sets its flag and, if no flag is left unset, runs the
 * completions within the same call.
 */
#include "foundation/async/task_barrier.h"

#include <algorithm>

namespace foundation {

TaskBarrier::TaskBarrier(const std::vector<std::string>& tasks, std::vector<Completion> completions)
    : completions_(std::move(completions)) {
    for (const std::string& task : tasks) AddTask(task);
}

void TaskBarrier::AddTask(std::string_view task) {
    finished_.insert_or_assign(std::string(task), false);
}

void TaskBarrier::TaskDone(std::string_view task) {
    const auto found = finished_.find(task);
    // Returning here also keeps an unknown name from running the completions again.
    if (found == finished_.end()) return;
    found->second = true;
    if (!CompletedTasks()) return;
    // A completion that throws ends the run and leaves the list as it was.
    const std::vector<Completion> run = completions_;
    for (const Completion& completion : run) completion();
    if (destroyCompletion_) completions_.clear();
}

bool TaskBarrier::CompletedTasks() const {
    return std::ranges::all_of(finished_, [](const auto& task) { return task.second; });
}

}  // namespace foundation

/*
 * Holds the outcome of a task and the continuations that wait for it, and joins several tasks into
 * one. Finish runs what Then has stored; whoever asks for the result gets the failure thrown
 * again.
 */
#include "engine/core/task.h"

#include "engine/core/faults.h"

namespace engine {

TaskStateBase::~TaskStateBase() {
    // A failure that nobody asked about would vanish with the state, so it is reported here.
    if (outcome == Outcome::Fault && !observed) ReportFault(fault, "task");
}

void TaskStateBase::SetCurrentException() {
    fault = std::current_exception();
    try {
        // Rethrows the exception in flight to tell its type, so this has to be called from within
        // a catch block.
        throw;
    } catch (const TaskCancelled&) {
        outcome = Outcome::Cancelled;
        fault = nullptr;
    } catch (...) {
        outcome = Outcome::Fault;
    }
}

void TaskStateBase::Finish() {
    // Moved out first, so a continuation that changes the list can't disturb the loop.
    const auto waiting = std::move(waiting_);
    waiting_.clear();
    for (const auto& continuation : waiting) {
        try {
            continuation();
        } catch (...) {
            ReportCurrentFault("task continuation");
        }
    }
}

void TaskStateBase::ThrowUnlessValue() {
    observed = true;
    switch (outcome) {
        case Outcome::Value:
            return;
        case Outcome::Fault:
            std::rethrow_exception(fault);
        case Outcome::Cancelled:
            throw TaskCancelled();
        case Outcome::Pending:
            throw std::logic_error("The task has no result yet.");
    }
}

void TaskStateBase::Then(std::function<void()> continuation) {
    if (Done())
        continuation();
    else
        waiting_.push_back(std::move(continuation));
}

namespace {

// The join of several tasks: shared by their continuations, so that it lives as long as the slowest.
struct Join {
    // Counts down on success only: after a failure it stays above 0 and no value follows.
    std::size_t left;
    CompletionSource<> all;
};

}  // namespace

Task<> WhenAll(std::vector<Task<>> tasks) {
    // Without tasks no continuation would ever complete the join.
    if (tasks.empty()) return DoneTask();
    const auto join = std::make_shared<Join>(Join{tasks.size(), {}});
    for (const auto& task : tasks) {
        task.Then([join, task] {
            if (task.IsCancelled()) {
                join->all.SetCancelled();
                return;
            }
            try {
                task.Result();
                if (--join->left == 0) join->all.SetValue();
            } catch (...) {
                join->all.SetFault(std::current_exception());
            }
        });
    }
    return join->all.Task();
}

}  // namespace engine

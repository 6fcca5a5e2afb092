/*
 * Remembers one thread's id, at first that of the thread initialising this variable, and compares
 * callers with it.
 */
#include "engine/core/main_thread.h"

#include <atomic>
#include <thread>

namespace engine {
namespace {
std::atomic<std::thread::id> mainThread{std::this_thread::get_id()};
}

bool IsMainThread() {
    return std::this_thread::get_id() == mainThread.load();
}
void ClaimMainThread() {
    mainThread = std::this_thread::get_id();
}

}  // namespace engine

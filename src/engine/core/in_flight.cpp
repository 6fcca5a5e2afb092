#include "engine/core/in_flight.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <mutex>

namespace engine {
namespace {

struct Flights {
    std::mutex mutex;
    std::condition_variable landed;
    int count = 0;
    std::atomic<bool> expectsNews = false;
};

// Shared with the flights, which may end while the program does.
const std::shared_ptr<Flights>& AllFlights() {
    static const auto flights = std::make_shared<Flights>();
    return flights;
}

}  // namespace

Flight BeginFlight() {
    const std::shared_ptr<Flights>& flights = AllFlights();
    const std::lock_guard lock(flights->mutex);
    ++flights->count;
    return {nullptr, [flights](void*) {
                const std::lock_guard ending(flights->mutex);
                if (--flights->count == 0) flights->landed.notify_all();
            }};
}

void ExpectNews() {
    AllFlights()->expectsNews = true;
}

Event<>& NewsAwaited() {
    static Event<> event;
    return event;
}

bool WaitForFlights(double seconds) {
    Flights& flights = *AllFlights();
    const auto wait = [&] {
        std::unique_lock lock(flights.mutex);
        return flights.landed.wait_for(lock, std::chrono::duration<double>(seconds),
                                       [&] { return flights.count == 0; });
    };
    if (!wait()) return false;
    if (!flights.expectsNews.exchange(false)) return true;
    // The first round brings the answers, the second what a request on one connection has pushed to another.
    for (int round = 0; round < 2; ++round) {
        NewsAwaited().Raise();
        if (!wait()) return false;
    }
    return true;
}

}  // namespace engine

#include "analytics/services/service_calls.h"

#include <fmt/format.h>

#include <mutex>

namespace analytics {
namespace {

constexpr std::size_t MostCalls = 200;

std::unique_ptr<ServiceCalls>& Services() {
    static std::unique_ptr<ServiceCalls> services = std::make_unique<ServiceCalls>();
    return services;
}

}  // namespace

void ServiceCalls::Call(std::string_view name, const std::vector<std::string>& arguments) {
    // The own server leaves traces from its thread, through the rules that it shares with the game.
    static std::mutex mutex;
    const std::lock_guard lock(mutex);
    if (made_.size() == MostCalls) made_.erase(made_.begin(), made_.begin() + MostCalls / 2);
    made_.push_back(fmt::format("{}({})", name, fmt::join(arguments, ", ")));
}

ServiceCalls& ServiceCalls::Current() {
    return *Services();
}

void ServiceCalls::Use(std::unique_ptr<ServiceCalls> services) {
    Services() = services ? std::move(services) : std::make_unique<ServiceCalls>();
}

}  // namespace analytics

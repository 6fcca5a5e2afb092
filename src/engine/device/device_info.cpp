#include "engine/device/device_info.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string_view>
#include <thread>

namespace engine {
namespace {

std::string FirstLine(const char* path) {
    std::ifstream file(path);
    std::string line;
    std::getline(file, line);
    return line;
}

// The value of "name<separators>value" in a text file of the system.
std::string Field(const char* path, std::string_view name) {
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
        if (!line.starts_with(name)) continue;
        const size_t start = line.find_first_not_of("=: \t\"", name.size());
        if (start == std::string::npos) return {};
        return line.substr(start, line.find_last_not_of(" \t\"") + 1 - start);
    }
    return {};
}

// Fills language and region from the likes of "pt_BR.UTF-8".
void ReadLocale(DeviceInfo& info) {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* const value = std::getenv(name);
        if (!value || !*value) continue;
        const std::string_view locale(value);
        const std::string_view language = locale.substr(0, locale.find_first_of("_.@"));
        if (language.size() == 2) info.language = language;
        if (locale.size() >= 5 && locale[2] == '_') info.region = locale.substr(3, 2);
        return;
    }
}

void ReadTimeZone(DeviceInfo& info) {
    if (const char* zone = std::getenv("TZ"); zone && *zone) {
        info.timeZone = *zone == ':' ? zone + 1 : zone;
    } else if (const std::string name = FirstLine("/etc/timezone"); !name.empty()) {
        info.timeZone = name;
    }
}

}  // namespace

DeviceInfo DetectDeviceInfo() {
    DeviceInfo info;
    utsname system{};
    ::uname(&system);
    const std::string name = Field("/etc/os-release", "PRETTY_NAME");
    info.systemVersion = Field("/etc/os-release", "VERSION_ID");
    info.operatingSystem = name.empty() ? std::string(system.sysname) + " " + system.release : name;
    info.model = FirstLine("/sys/devices/virtual/dmi/id/product_name");
    if (info.model.empty()) info.model = system.machine;
    info.processor = Field("/proc/cpuinfo", "model name");
    info.processorCount = static_cast<int>(std::max(1u, std::thread::hardware_concurrency()));
    const long pages = ::sysconf(_SC_PHYS_PAGES);
    const long pageSize = ::sysconf(_SC_PAGESIZE);
    if (pages > 0 && pageSize > 0) info.systemMemoryMb = static_cast<int>(pages / 1024 * pageSize / 1024);
    info.batteryLevel = DetectBattery().level;
    ReadLocale(info);
    ReadTimeZone(info);
    return info;
}

Battery DetectBattery(const std::string& folder) {
    Battery battery;
    std::error_code error;
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        const auto read = [&](const char* name) { return FirstLine((entry->path() / name).c_str()); };
        const std::string capacity = read("capacity");
        // Wireless mice have batteries too.
        if (read("type") != "Battery" || read("scope") == "Device" || capacity.empty()) continue;
        battery.level = static_cast<float>(std::atoi(capacity.c_str())) / 100;
        const std::string status = read("status");
        battery.state = status == "Charging"       ? PowerState::Charging
                        : status == "Discharging"  ? PowerState::Discharging
                        : status == "Not charging" ? PowerState::NotCharging
                        : status == "Full"         ? PowerState::Full
                                                   : PowerState::Unknown;
        break;
    }
    return battery;
}

Reachability DetectReachability() {
    ifaddrs* first = nullptr;
    if (::getifaddrs(&first) != 0) return Reachability::None;
    Reachability result = Reachability::None;
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next) {
        const bool up = (entry->ifa_flags & IFF_RUNNING) && !(entry->ifa_flags & IFF_LOOPBACK);
        const int family = entry->ifa_addr ? entry->ifa_addr->sa_family : AF_UNSPEC;
        if (!up || (family != AF_INET && family != AF_INET6)) continue;
        const bool mobile = std::string_view(entry->ifa_name).starts_with("rmnet");
        result = std::max(result, mobile ? Reachability::Mobile : Reachability::LocalNetwork);
    }
    ::freeifaddrs(first);
    return result;
}

std::int64_t ProcessMemoryKb() {
    std::ifstream file("/proc/self/status");
    if (!file) return -1;
    std::int64_t sum = 0;
    int found = 0;
    for (std::string line; found < 2 && std::getline(file, line);) {
        if (!line.starts_with("VmRSS") && !line.starts_with("VmSwap")) continue;
        const size_t digit = line.find_first_of("0123456789");
        if (digit != std::string::npos) sum += std::atoll(line.c_str() + digit);
        ++found;
    }
    return sum;
}

}  // namespace engine

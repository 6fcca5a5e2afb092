/*
 * Gathers facts about the machine from system files, environment variables and system calls.
 * DetectDeviceInfo fills a DeviceInfo through the helpers above it, and a fact that can't be found
 * gets a substitute or stays as it was. Battery, network and memory have functions of their own,
 * which read the state anew at each call.
 */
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
#include <system_error>
#include <thread>

#include "engine/device/system_file.h"

namespace engine {
namespace {

// The value of "name<separators>value" in a text file of the system.
std::string Field(const char* path, std::string_view name) {
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
        if (!line.starts_with(name)) continue;
        const size_t start = line.find_first_not_of("=: \t\"", name.size());
        if (start == std::string::npos) return {};
        // For VERSION_ID="12" the value starts at index 12 and its last character is at 13, so 13
        // + 1 - 12 = 2 characters remain.
        return line.substr(start, line.find_last_not_of(" \t\"") + 1 - start);
    }
    return {};
}

// Fills language and region from the likes of "pt_BR.UTF-8".
void ReadLocale(DeviceInfo& info) {
    // The first variable that isn't empty decides alone, even if it tells nothing: "C" leaves both
    // fields as they were.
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
        // A colon may precede the zone's name: ":Europe/Lisbon" gives "Europe/Lisbon".
        info.timeZone = *zone == ':' ? zone + 1 : zone;
    } else if (const std::string name = std::string(SystemFile("/etc/timezone").FirstLine()); !name.empty()) {
        info.timeZone = name;
    }
}

// A source of power, by its folder. Its level is negative unless it is this machine's battery.
Battery ReadBattery(const std::filesystem::path& source) {
    const auto read = [&](const char* name) { return SystemFile((source / name).c_str()); };
    const auto capacity = read("capacity").Number();
    // Wireless mice have batteries too.
    if (!capacity || read("type").FirstLine() != "Battery" || read("scope").FirstLine() == "Device") return {};
    const SystemFile file = read("status");
    const std::string_view status = file.FirstLine();
    const PowerState state = status == "Charging"       ? PowerState::Charging
                             : status == "Discharging"  ? PowerState::Discharging
                             : status == "Not charging" ? PowerState::NotCharging
                             : status == "Full"         ? PowerState::Full
                                                        : PowerState::Unknown;
    // The capacity is in percent: 87 becomes 0.87.
    return {static_cast<float>(*capacity) / 100, state};
}

}  // namespace

DeviceInfo DetectDeviceInfo() {
    DeviceInfo info;
    // Zeroed, so that its texts are empty should uname fail.
    utsname system{};
    ::uname(&system);
    const std::string name = Field("/etc/os-release", "PRETTY_NAME");
    info.systemVersion = Field("/etc/os-release", "VERSION_ID");
    info.operatingSystem = name.empty() ? std::string(system.sysname) + " " + system.release : name;
    info.model = SystemFile("/sys/devices/virtual/dmi/id/product_name").FirstLine();
    // Where no product name can be read, the architecture takes its place, such as x86_64.
    if (info.model.empty()) info.model = system.machine;
    info.processor = Field("/proc/cpuinfo", "model name");
    info.processorCount = static_cast<int>(std::max(1u, std::thread::hardware_concurrency()));
    const long pages = ::sysconf(_SC_PHYS_PAGES);
    const long pageSize = ::sysconf(_SC_PAGESIZE);
    // Divided before multiplying, to keep the product small: 4194304 pages of 4096 bytes are 4096
    // * 4096 / 1024 = 16384 MB.
    if (pages > 0 && pageSize > 0) info.systemMemoryMb = static_cast<int>(pages / 1024 * pageSize / 1024);
    info.batteryLevel = DetectBattery().level;
    ReadLocale(info);
    ReadTimeZone(info);
    return info;
}

Battery DetectBattery(const char* folder) {
    std::error_code error;
    // A folder that can't be opened doesn't throw here but gives the end iterator, so the loop is
    // skipped and the default Battery returned.
    std::filesystem::directory_iterator source(folder, error);
    for (; source != std::filesystem::directory_iterator(); source.increment(error)) {
        const Battery battery = ReadBattery(source->path());
        if (battery.level >= 0) return battery;
    }
    return {};
}

Reachability DetectReachability() {
    ifaddrs* first = nullptr;
    if (::getifaddrs(&first) != 0) return Reachability::None;
    Reachability result = Reachability::None;
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next) {
        const bool up = (entry->ifa_flags & IFF_RUNNING) && !(entry->ifa_flags & IFF_LOOPBACK);
        // An interface is listed once for each of its addresses, and may come without one, with a
        // null ifa_addr.
        const int family = entry->ifa_addr ? entry->ifa_addr->sa_family : AF_UNSPEC;
        if (!up || (family != AF_INET && family != AF_INET6)) continue;
        const bool mobile = std::string_view(entry->ifa_name).starts_with("rmnet");
        // The greatest value among the interfaces wins, so the order in which they are listed
        // doesn't matter.
        result = std::max(result, mobile ? Reachability::Mobile : Reachability::LocalNetwork);
    }
    ::freeifaddrs(first);
    return result;
}

std::int64_t ProcessMemoryKb() {
    const SystemFile status("/proc/self/status");
    const auto resident = status.Number("VmRSS:");
    // Without VmRSS the answer is -1; without VmSwap, swap counts as 0. A resident 120000 and a
    // swapped 5000 make 125000.
    return resident ? *resident + status.Number("VmSwap:").value_or(0) : -1;
}

}  // namespace engine

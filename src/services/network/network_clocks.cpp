#include "services/network/network_clocks.h"

#include <sstream>
#include <stdexcept>

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/udp.h"

namespace services {
namespace {

constexpr std::size_t NtpPacketSize = 48, NtpTransmitTime = 40;
constexpr char NtpClientRequest = 0x23;  // version 4, mode 3
constexpr double ClockTimeoutSeconds = 10;

std::int64_t BigEndianWord(std::string_view bytes, std::size_t at) {
    std::int64_t word = 0;
    for (const char byte : bytes.substr(at, 4)) word = word << 8 | static_cast<unsigned char>(byte);
    return word;
}

}  // namespace

engine::Task<NetworkTime> NtpClock::Sync(engine::CancellationToken token) {
    if (servers_.empty()) co_return std::nullopt;
    lastServer_ = (lastServer_ + 1) % servers_.size();
    std::string request(NtpPacketSize, '\0');
    request[0] = NtpClientRequest;
    auto asking = engine::AskByUdp(servers_[lastServer_], port_, request, ClockTimeoutSeconds, token);
    const engine::UdpAnswer answer = co_await asking;
    if (!answer.resolved) engine::LogWarning("Exception occurred acquiring NTP server: {}", answer.error);
    co_return ReadReply(answer.bytes);
}

NetworkTime NtpClock::ReadReply(std::string_view reply) {
    if (reply.size() < NtpPacketSize) return std::nullopt;
    const auto flags = static_cast<unsigned char>(reply[0]), stratum = static_cast<unsigned char>(reply[1]);
    const bool fromServer = (flags & 7) == 4, synchronised = flags >> 6 != 3 && stratum >= 1 && stratum <= 15;
    std::int64_t seconds = BigEndianWord(reply, NtpTransmitTime);
    if (!fromServer || !synchronised || seconds == 0) return std::nullopt;
    // The count begins anew in 2036.
    if (seconds < std::int64_t{1} << 31) seconds += std::int64_t{1} << 32;
    const std::int64_t milliseconds = BigEndianWord(reply, NtpTransmitTime + 4) * 1000 >> 32;
    return foundation::DateTime(1900, 1, 1, 0, 0, 0, foundation::DateTimeKind::Utc) + std::chrono::seconds(seconds) +
           std::chrono::milliseconds(milliseconds);
}

engine::Task<NetworkTime> HTTPClock::Sync(engine::CancellationToken token) const {
    if (serverUrl_.empty()) co_return std::nullopt;
    auto asking = engine::Device::Current().Http().Get(serverUrl_, ClockTimeoutSeconds, token);
    const engine::HttpResponse answer = co_await asking;
    const NetworkTime time = answer.Succeeded() ? ReadReply(answer.body) : std::nullopt;
    if (!time) {
        engine::LogWarning("Core: error while getting remote clock: {}",
                           answer.Succeeded() ? "failed to parse text to date " + answer.body : answer.error);
    }
    co_return time;
}

NetworkTime HTTPClock::ReadReply(std::string_view body) {
    std::istringstream text{std::string(body)};
    std::int64_t seconds = 0;
    if (std::string rest; !(text >> seconds) || text >> rest) return std::nullopt;
    try {
        return foundation::FromEpoch(seconds);
    } catch (const std::out_of_range&) {
        return std::nullopt;
    }
}

}  // namespace services

/*
 * Sends requests on at once and holds the answers back. Send fixes the moment of departure before
 * it forwards, so the wait counts from the request, and hangs both callbacks on that moment.
 * NextDelay remembers the last departure it gave out, which keeps the answers in line.
 */
#include "session/testing/metagame_client_throttle.h"

#include <google/protobuf/message.h>

#include <algorithm>
#include <cmath>

#include "engine/core/frame_loop.h"

namespace session {

double MetagameClientThrottle::NextDelay() {
    const double now = engine::FrameLoop::Current().RealTime();
    const double remaining = std::max(0.0, lastDeparture_ - now);
    const double jittered = latency_ + variance_ * std::uniform_real_distribution(0.0, 1.0)(random_);
    // With a latency of 0.1, no variance and the last departure still 0.3 s ahead, the largest of
    // 0.1, 0.32 and 0 is 0.32.
    const double delay = std::max({jittered, remaining + 0.02, 0.0});
    lastDeparture_ = now + delay;
    return std::floor(delay * 1000) / 1000;
}

void MetagameClientThrottle::Send(const std::string& route, const google::protobuf::Message& argument,
                                  const google::protobuf::Message& answerType, MessageHandler success,
                                  ErrorHandler failure, std::uint64_t ticket) {
    const engine::Task<> departure = engine::RealDelay(NextDelay());
    Inner().Send(
        route, argument, answerType,
        [departure, success = std::move(success)](const google::protobuf::Message& answer) {
            // The reference may not outlive this call, so a copy of the same type waits for the
            // departure.
            const std::shared_ptr<google::protobuf::Message> held(answer.New());
            held->CopyFrom(answer);
            departure.Then([success, held] { success(*held); });
        },
        [departure, failure = std::move(failure)](const MetagameError& error) {
            departure.Then([failure, error] {
                if (failure) failure(error);
            });
        },
        ticket);
}

}  // namespace session

#pragma once

#include <random>

#include "session/testing/forwarding_client.h"

namespace session {

// Imitates a slow network: requests go out at once, but each answer is held back for the latency and a random part of
// the variance, in seconds. Answers leave in the order of their requests, at least 0.02 s apart.
class MetagameClientThrottle final : public ForwardingClient {
public:
    MetagameClientThrottle(std::shared_ptr<IMetagameClient> client, float latency, float variance)
        : ForwardingClient(std::move(client)), latency_(latency), variance_(variance) {}

    void Send(const std::string& route, const google::protobuf::Message& argument,
              const google::protobuf::Message& answerType, MessageHandler success, ErrorHandler failure,
              std::uint64_t ticket) override;

private:
    double NextDelay();

    const float latency_;
    const float variance_;
    std::minstd_rand random_;
    double lastDeparture_ = 0;
};

}  // namespace session

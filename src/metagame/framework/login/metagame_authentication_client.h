#pragma once

#include <cstdint>

#include "engine/core/task.h"
#include "foundation/storage/account_store.h"
#include "protocol/authenticate_payload.pb.h"
#include "session/client/imetagame_client.h"

namespace metagame {

// A successful log-in.
struct Authentication {
    foundation::AccountRecord Account;
    protos::AuthenticatePayload Payload;
    std::int64_t ServerTimestamp = 0;  // seconds
};

// The device, as each log-in describes it to the server.
protos::AuthenticateExtraArgs GetAuthenticateExtraArgs();

// Logs the device's account in. It speaks to the session directly: the line of requests waits for the log-in.
class MetagameAuthenticationClient {
public:
    using Outcome = session::Answer<Authentication>;

    MetagameAuthenticationClient(session::IMetagameClient& client, const foundation::AccountStore& accounts)
        : client_(client), accounts_(accounts) {}

    // Creates an account when the device has none. A record that can't be read ends the task with its error.
    engine::Task<Outcome> AuthenticateOrCreate();

private:
    engine::Task<Outcome> Authenticate(foundation::AccountRecord account);
    engine::Task<Outcome> Create();

    session::IMetagameClient& client_;
    const foundation::AccountStore& accounts_;
};

}  // namespace metagame

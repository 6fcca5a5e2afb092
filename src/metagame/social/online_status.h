#pragma once

namespace metagame {

// Whether another player plays right now. Numbered as in the server's messages.
enum class OnlineStatus { Offline, Online };

}  // namespace metagame

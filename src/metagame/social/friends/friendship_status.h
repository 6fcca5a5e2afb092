#pragma once

namespace metagame {

// How another player stands to this one. Numbered as in the server's messages.
enum class FriendshipStatus {
    None,
    Requested,  // asked by this player
    Pending,    // asked by the other one, who waits for an answer
    Approved,
    Blocked,    // by this player
    BlockedBy,  // by the other one
};

}  // namespace metagame

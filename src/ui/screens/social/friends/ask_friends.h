#pragma once

#include <string>

#include "engine/core/task.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/result.h"
#include "metagame/social/friends/metagame_friends_client.h"

namespace ui {

// Calls the friends client, and gives its answer to wait for. A failure's message is the text to show.
//
//     const auto asked = AskFriends(Provider(), &FriendsClient::BlockFriend, playerId);
using FriendsClient = metagame::MetagameFriendsClient;

template <class T = void, class Method, class... Args>
engine::Task<metagame::Result<T>> AskFriends(metagame::MetagameProvider& provider, Method method, const Args&... args) {
    const engine::CompletionSource<metagame::Result<T>> source;
    (provider.FriendsClient().*method)(
        args..., metagame::Unguarded([source](const auto&... data) { source.SetValue(metagame::Result<T>(data...)); }),
        metagame::Unguarded([source](const std::string& code, const std::string& message) {
            source.SetValue(
                metagame::Error(code, code == metagame::Error::Explained ? message : "error_friend_operation_failed"));
        }));
    return source.Task();
}

}  // namespace ui

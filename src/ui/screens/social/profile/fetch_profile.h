#pragma once

#include <optional>
#include <string>

#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_client.h"
#include "ui/framework/reply.h"

namespace ui {

// A player's profile with one of their decks. It has a value when it has succeeded.
inline Task<metagame::Result<std::optional<metagame::PublicPlayerProfile>>> FetchProfile(
    metagame::MetagameProvider& provider, const std::string& playerId, const std::string& deckKey) {
    const Reply<std::optional<metagame::PublicPlayerProfile>> reply;
    provider.PlayerClient().GetPublicPlayerProfile(playerId, {deckKey}, reply.Success(), reply.Failure());
    return reply.Task();
}

}  // namespace ui

#pragma once

#include <functional>
#include <string>

#include "metagame/social/guild/metagame_guild_client.h"

namespace ui {

// What the social screens ask of the guild's. A controller derives from its role: nothing here names its class.

// A guild's card. It has closed itself when it tells that the player has joined.
class IGuildCard {
public:
    virtual ~IGuildCard() = default;
    virtual void Setup(const metagame::MetagameGuildClient::GuildDetails& guild, std::function<void()> onJoined) = 0;
};

class IGuildBossScreen {
public:
    virtual ~IGuildBossScreen() = default;
    virtual void SetBossKey(const std::string& bossKey) = 0;
};

}  // namespace ui

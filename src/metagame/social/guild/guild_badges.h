#pragma once

namespace metagame {

class MetagameProvider;

// When guilds call for attention.
class GuildBadges {
public:
    explicit GuildBadges(const MetagameProvider& provider) : provider_(provider) {}

    // The player may look for a guild now, and hasn't looked yet.
    bool HasUnlockedGuild() const;
    bool HasGuildNewApplications() const;
    // A boss can be fought or unlocked.
    bool HasGuildBossTrial() const;

private:
    const MetagameProvider& provider_;
};

}  // namespace metagame

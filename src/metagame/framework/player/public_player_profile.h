#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "metagame/heroes/deck/deck.h"
#include "metagame/social/friends/friendship_status.h"

namespace protos {
class GetPublicPlayerProfileResponse;
}

namespace metagame {

struct MetagameGearConfig;
struct MetagameHeroConfig;

// Another player, as everybody may see them.
struct PublicPlayerProfile {
    // Throws std::out_of_range for gear or tiers that the configurations lack.
    PublicPlayerProfile(const protos::GetPublicPlayerProfileResponse& message, const MetagameHeroConfig& heroes,
                        const MetagameGearConfig& gears);

    // Of the heroes in a deck; 0 for one that isn't there.
    std::int32_t GetPower(std::string_view deckKey) const;

    std::string PublicId;
    std::string Username;
    std::int32_t CampaignStageId = 0;
    std::uint64_t ClubBadgeMask = 0;
    std::int32_t ServerNumber = 0;
    std::map<std::string, Deck, std::less<>> Decks;
    metagame::FriendshipStatus FriendshipStatus = metagame::FriendshipStatus::None;
    bool HasGuild = false;
    std::string GuildId;
    std::string GuildName;
    std::string GuildLanguage;
    std::uint64_t GuildBadgeMask = 0;
};

}  // namespace metagame

#pragma once

#include <cstdint>
#include <string>

namespace metagame {

class MetagameProvider;

// How analytics names the player's progress. Nothing and 0 past the last stage of the campaign.
struct CampaignPlace {
    std::string StageCode;
    std::int32_t Chapter = 0;
};
CampaignPlace GetCampaignPlace(const MetagameProvider& provider);

}  // namespace metagame

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/ui/picture.h"

namespace metagame {
enum class TeamBonusType : std::int32_t;
}

namespace ui {

struct TeamBonusFaction {
    std::string Faction;  // empty for a free place
    bool TurnOn = false;
};

// Which of a team's heroes count for its faction bonus.
std::vector<TeamBonusFaction> GetTeamBonusFactions(const std::vector<std::string>& teamFactions,
                                                   metagame::TeamBonusType teamBonusType);

// Five lamps round a pentagon, lit in the colours of the heroes that give the bonus.
class TeamBonusView final : public engine::Widget {
public:
    engine::Ref<engine::Node> content;
    engine::Ref<engine::Picture> centerPentagonImage;
    std::vector<engine::Ref<engine::Picture>> units;
    engine::Color backgroundColor;
    float unitOffAlpha = 0.5f;

    // Inverted, it points down: the opponent's.
    void Setup(bool inverted, const std::vector<std::string>& teamFactions, metagame::TeamBonusType teamBonusType);
    void Setup(const std::vector<TeamBonusFaction>& factions);
};

}  // namespace ui

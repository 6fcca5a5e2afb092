#pragma once

#include <string>
#include <vector>

#include "metagame/heroes/gear/wardrobe.h"
#include "metagame/heroes/hero/hero.h"

namespace server {

class RouteContext;

// The player's heroes and gear as the game's own models, while a request changes them:
//     Roster roster(context);
//     roster.GetHero(args.heroid()).SetBaseLevel(1);
//     roster.Save();
class Roster {
public:
    explicit Roster(RouteContext& context);
    Roster(const Roster&) = delete;
    Roster& operator=(const Roster&) = delete;

    // Heroes know what the configuration says of them, and what they wear.
    const metagame::HeroList& Heroes() const { return heroes_; }
    // Refuses the request when the player has none of that id.
    metagame::Hero& GetHero(const std::string& heroId) const;
    metagame::Wardrobe& Wardrobe() { return wardrobe_; }

    // To be called after each change of levels and tiers, and when heroes have left, as the game does.
    void UpdateResonatedLevel();
    // The same without a word to the quests. True when anything changed.
    bool FollowLeaders();
    void RemoveHeroes(const std::vector<std::string>& heroIds);
    void Save() const;

private:
    RouteContext& context_;
    metagame::HeroList heroes_;
    metagame::Wardrobe wardrobe_;
};

}  // namespace server

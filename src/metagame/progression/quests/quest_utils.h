#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

// The steps by which quests count heroes. The game and its server count alike.
namespace metagame {

class Hero;
class MetagameProvider;

namespace QuestUtils {

using Steps = std::vector<std::pair<std::string, std::int64_t>>;

// Heroes on trial don't count. Of the others those of tier E, or of all tiers from E on.
Steps GetAcquireEliteHeroSteps(const std::vector<std::shared_ptr<Hero>>& heroes, bool isEliteOrHigher);
// For each class of which there are at least two.
Steps GetUseClassHeroesSteps(const std::vector<std::string>& classes);

void NotifyAcquireEliteHero(const MetagameProvider& provider, const std::vector<std::shared_ptr<Hero>>& heroes,
                            bool isEliteOrHigher);
void NotifyUseClassHeroesToWinMatches(const MetagameProvider& provider,
                                      const std::vector<std::shared_ptr<Hero>>& heroes);

}  // namespace QuestUtils

}  // namespace metagame

#pragma once

#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "metagame/framework/metagame_cache.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/heroes/portrait/portrait.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}

namespace metagame {

// The kinds of heroes that the player has ever owned.
class MetagamePortraitCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return portraits_.Size(); }
    void UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataPortrait>& portraits);

    // Null when there is none.
    const Portrait* FindPortrait(const std::string& heroKey) const { return portraits_.Find(heroKey); }
    // Throws std::out_of_range instead.
    const Portrait& GetPortrait(const std::string& heroKey) const;
    const base::OrderedMap<std::string, Portrait>& GetAllPortraits() const { return portraits_; }
    bool HasHeroPortrait(const std::string& heroKey) const { return portraits_.Contains(heroKey); }
    bool HasSeenHero(const std::string& heroKey) const;
    // A hero without a story counts as read.
    bool HasSeenStory(const std::string& heroKey) const;

    // Portraits of rare and elite heroes bring prizes as their heroes rise, once the feature is open.
    bool HasPortraitProgressionPrizeToCollect(const std::string& heroKey) const;
    bool HasAnyPortraitProgressionPrizeToCollect() const;
    // What all collected prizes add to the player's side of battles, by the name of the figure.
    base::OrderedMap<std::string, std::int32_t> GetProgressionStatMap() const;

    // Heroes came to the player; those on trial leave nothing behind.
    void AddPortraits(const HeroList& heroes);
    // Heroes have risen.
    void TryUpdateMaxTier(const HeroList& heroes);

    // As the server will do it.
    void OptMarkHeroSeen(const std::string& heroKey);
    std::vector<Reward> OptMarkStorySeen(const std::string& heroKey);
    std::vector<Reward> OptCollectProgression(const std::string& heroKey);

private:
    std::int32_t GetRarity(const std::string& heroKey) const;
    Portrait& GetOrAdd(const std::string& heroKey);
    void RaiseTier(const Hero& hero);

    base::OrderedMap<std::string, Portrait> portraits_;
};

}  // namespace metagame

#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "base/ordered_map.h"
#include "foundation/time/alarm.h"
#include "metagame/economy/currencies/currency.h"
#include "metagame/framework/metagame_cache.h"
#include "metagame/heroes/hero/hero.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}

namespace metagame {

// The player's heroes, those on trial too, complete with gear, skills and power. After every change they are all worked
// out anew, since a hero's gear, level and copies bear on others.
class MetagameHeroCache final : public MetagameCache {
public:
    explicit MetagameHeroCache(MetagameProvider& provider);

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return heroes_.size(); }
    void TakeSettledIds() override;
    void Dispose() override;
    void UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataInventoryHero>& heroes);

    // The strongest first.
    const HeroList& GetAllHeroes() const { return heroes_; }
    HeroList GetAllNotTrialHeroes() const;
    // Null when there is none.
    HeroPtr GetHero(std::string_view heroId) const;
    // This one or another of its kind. A hero on trial doesn't stand for one that stays.
    bool HasHeroLike(const Hero& hero) const;

    // The five that lead the resonation.
    const HeroList& GetTop5LevelHeroes() const { return top5LevelHeroes_; }
    bool IsOnTop5LevelHeroes(std::string_view heroId) const;
    HeroList GetTop5NonTrialHeroesByBaseLevel() const;

    // What a reset of the hero gives back, and what the heroes leave behind when they retire.
    std::vector<Currency> GetHeroSpentPerCurrency(const Hero& hero) const;
    std::vector<Currency> GetCashBackFromHeroSpentPerCurrency(const Hero& hero) const;
    std::vector<Currency> GetRetireCashBack(const std::vector<std::string>& heroIds) const;

    // New kinds of heroes wait here until the player has met them.
    bool HasPendingIntroHero() const { return !pendingIntroHeroes_.Empty(); }
    bool ConsumePendingIntroHero(const Hero& hero) { return pendingIntroHeroes_.Erase(hero.HeroKey()); }
    HeroPtr ConsumeNextPendingIntroHero();

    void AddHeroes(const HeroList& heroes);
    // The server hasn't given them after all.
    void DeleteHeroes(const HeroList& heroes);

    // As the server will do it. Heroes that aren't there are left out.
    HeroPtr OptLevelUp(const std::string& heroId, std::int32_t targetLevel);
    std::vector<Currency> OptReset(const std::string& heroId);
    std::vector<Currency> OptRetire(const std::vector<std::string>& heroIds);
    // Puts heroes back to level 1 that an ascension is about to consume. Tells nobody, since OptAscend() follows.
    std::vector<Currency> OptConsume(const std::vector<std::string>& heroIds);
    // Raised for each hero that is about to rise, with the ids of those it consumes: whoever keeps teams hands over their
    // places.
    engine::Event<const Hero&, const std::vector<std::string>&> Ascending;
    // The first hero of each group rises a tier and consumes the others.
    void OptAscend(const std::vector<std::vector<std::string>>& groups);
    void OptSetHeroToResonated(const std::string& heroId) { SetResonated({heroId}, true); }
    void OptSetHeroToNotResonated(const std::string& heroId) { SetResonated({heroId}, false); }
    void OptUpdateResonatedLevel() { RefreshAndNotify(); }
    // The server has answered the call that removed the heroes: the next log-in tells whether they are gone.
    void SettleRemovedHeroes(const std::vector<std::string>& heroIds);

    // The player has seen the hero: its copies aren't new any more either.
    void MarkAsSeen(const Hero& hero);

private:
    void SetResonated(const std::vector<std::string>& heroIds, bool isResonated);
    void MarkUnlockedSkills(const Hero& hero, std::int32_t targetLevel) const;
    void RefreshAndNotify();
    void RefreshHeroesCache();
    void ForgetIntrosOfMissingHeroes();
    void IndexById();
    void WaitForNextExpiry();
    void LetHeroesGo();

    HeroList heroes_;
    std::unordered_map<std::string_view, Hero*> byId_;
    HeroList top5LevelHeroes_;
    std::unordered_set<std::string> removedHeroIds_;
    base::OrderedMap<std::string, HeroPtr> pendingIntroHeroes_;
    engine::Subscription gearChanges_;
    std::vector<std::string> expiredHeroIds_;
    foundation::Alarm expiry_;
};

}  // namespace metagame

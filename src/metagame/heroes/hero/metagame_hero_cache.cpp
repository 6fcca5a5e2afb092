/*
 * Keeps the player's heroes, sorted by power, and derives from them an index by id, the five best
 * by level and the timer for trials. Changes to level, tier or membership are made on the heroes
 * or on removedHeroIds_ and then go through RefreshHeroesCache, which drops, enriches, sorts and
 * indexes anew before observers are told. The Opt methods apply a player's action at once; ids of
 * heroes they remove stay in removedHeroIds_ until SettleRemovedHeroes, so that a refresh keeps
 * them out. Since ids can change, lookups fall back on CurrentId.
 */
#include "metagame/heroes/hero/metagame_hero_cache.h"

#include <algorithm>
#include <iterator>
#include <limits>
#include <span>
#include <utility>

#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/heroes/hero/hero_rules.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

MetagameHeroCache::MetagameHeroCache(MetagameProvider& provider)
    : MetagameCache(provider), expiry_(provider.SafeClock()) {}

void MetagameHeroCache::OnLogin(const LoginData& login) {
    // Has to come first: the check for forgotten heroes below asks byId_, which this fills.
    UpdateCache(login.Payload.heroes());
    Provider().LocalPersistence().ForgetHeroes([this](std::string_view id) { return byId_.contains(id); });
    // Whoever wears a piece changes with it.
    if (!gearChanges_) {
        gearChanges_ = Provider().GearCache().AddCacheObserverCallback([this] { RefreshAndNotify(); });
    }
}

void MetagameHeroCache::Dispose() {
    expiry_.Stop();
    removedHeroIds_.clear();
}

// Replaces the Hero objects, so pointers taken before no longer belong to the cache. Heroes whose
// ids are in removedHeroIds_ are dropped again by the refresh even if the list still has them.
void MetagameHeroCache::UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataInventoryHero>& heroes) {
    heroes_.clear();
    for (const protos::DataInventoryHero& hero : heroes) heroes_.push_back(std::make_shared<Hero>(hero));
    RefreshAndNotify();
}

HeroList MetagameHeroCache::GetAllNotTrialHeroes() const {
    HeroList heroes;
    std::ranges::copy_if(heroes_, std::back_inserter(heroes), [](const HeroPtr& hero) { return !hero->IsTrial(); });
    return heroes;
}

// Tries the id as given, then what CurrentId makes of it; null if neither is known. The index
// holds raw pointers, so the shared one comes from the hero itself.
HeroPtr MetagameHeroCache::GetHero(std::string_view heroId) const {
    auto found = byId_.find(heroId);
    if (found == byId_.end()) found = byId_.find(CurrentId(heroId));
    return found == byId_.end() ? nullptr : found->second->shared_from_this();
}

bool MetagameHeroCache::HasHeroLike(const Hero& hero) const {
    return std::ranges::any_of(heroes_, [&](const HeroPtr& other) {
        return other->HeroKey() == hero.HeroKey() && other->IsTrial() == hero.IsTrial();
    });
}

bool MetagameHeroCache::IsOnTop5LevelHeroes(std::string_view heroId) const {
    return std::ranges::any_of(top5LevelHeroes_, [&](const HeroPtr& hero) { return hero->Id() == heroId; });
}

HeroList MetagameHeroCache::GetTop5NonTrialHeroesByBaseLevel() const {
    return metagame::GetTop5NonTrialHeroesByBaseLevel(heroes_);
}

std::vector<Currency> MetagameHeroCache::GetHeroSpentPerCurrency(const Hero& hero) const {
    return metagame::GetHeroSpentPerCurrency(Provider().ConfigCache().HeroConfig(), hero.BaseLevel());
}

std::vector<Currency> MetagameHeroCache::GetCashBackFromHeroSpentPerCurrency(const Hero& hero) const {
    return metagame::GetCashBackFromHeroSpentPerCurrency(Provider().ConfigCache().HeroConfig(), hero.BaseLevel());
}

std::vector<Currency> MetagameHeroCache::GetRetireCashBack(const std::vector<std::string>& heroIds) const {
    HeroList heroes;
    for (const std::string& heroId : heroIds) {
        if (HeroPtr hero = GetHero(heroId)) heroes.push_back(std::move(hero));
    }
    return metagame::GetRetireCashBack(Provider().ConfigCache().HeroConfig(), heroes);
}

HeroPtr MetagameHeroCache::ConsumeNextPendingIntroHero() {
    if (pendingIntroHeroes_.Empty()) return nullptr;
    // Copied before the entry is erased, which would otherwise take the pointer with it.
    HeroPtr hero = pendingIntroHeroes_.begin()->second;
    pendingIntroHeroes_.Erase(hero->HeroKey());
    return hero;
}

void MetagameHeroCache::AddHeroes(const HeroList& heroes) {
    heroes_.insert(heroes_.end(), heroes.begin(), heroes.end());
    // Must precede the loop: Rarity() comes from the metadata, which new heroes get in the
    // refresh.
    RefreshHeroesCache();
    for (const HeroPtr& hero : heroes) {
        if (Rarities::IsCommon(hero->Rarity()) || pendingIntroHeroes_.Contains(hero->HeroKey())) continue;
        if (!Provider().PortraitCache().HasHeroPortrait(hero->HeroKey())) pendingIntroHeroes_[hero->HeroKey()] = hero;
    }
    NotifyObservers();
}

void MetagameHeroCache::DeleteHeroes(const HeroList& heroes) {
    // Compares pointers, not ids, so a clone of a hero doesn't remove it.
    std::erase_if(heroes_, [&](const HeroPtr& hero) { return std::ranges::find(heroes, hero) != heroes.end(); });
    RefreshAndNotify();
}

// The server may have refused whatever had brought them.
void MetagameHeroCache::ForgetIntrosOfMissingHeroes() {
    const auto pending = std::exchange(pendingIntroHeroes_, {});
    for (const auto& [key, hero] : pending) {
        // Any hero of the same key and trial state keeps the intro, not just the one that is
        // waiting.
        if (HasHeroLike(*hero)) pendingIntroHeroes_[key] = hero;
    }
}

void MetagameHeroCache::TakeSettledIds() {
    for (const HeroPtr& hero : heroes_) hero->SetId(CurrentId(hero->Id()));
    // The index still goes by the former ids, so it is rebuilt right away. Observers aren't told.
    IndexById();
}

HeroPtr MetagameHeroCache::OptLevelUp(const std::string& heroId, std::int32_t targetLevel) {
    const HeroPtr hero = GetHero(heroId);
    if (!hero) return nullptr;
    // Must run before the level changes, because it compares with the skills that the hero has
    // now.
    MarkUnlockedSkills(*hero, targetLevel);
    hero->SetBaseLevel(targetLevel);
    RefreshAndNotify();
    return hero;
}

void MetagameHeroCache::MarkUnlockedSkills(const Hero& hero, std::int32_t targetLevel) const {
    const HeroPtr risen = hero.CloneHero();
    risen->SetBaseLevel(targetLevel);
    const PlayerHeroEnricher enricher(Provider());
    // A resonated copy is given the hero's present level, so raising its base level unlocks
    // nothing; for others this argument has no effect and the target level counts.
    enricher.EnrichHero(*risen, hero.Level());
    const std::vector<MetagameSkill>& before = hero.Attributes().Skills;
    for (std::size_t slot = 0; slot < before.size(); ++slot) {
        const MetagameSkill& skill = before[slot];
        if (skill.Level == risen->Attributes().Skills[slot].Level) continue;
        // Counts skills that were locked until now, not those that merely rise: going from level
        // 10 to 12 marks one unlocked at 11, but not one unlocked at 1.
        if (skill.UnlockLevel > hero.Level() && skill.UnlockLevel <= targetLevel) {
            Provider().LocalPersistence().MarkSkillUnlocked(hero.Id(), skill.Id, false);
        }
    }
}

std::vector<Currency> MetagameHeroCache::OptReset(const std::string& heroId) {
    const HeroPtr hero = GetHero(heroId);
    if (!hero) return {};
    // Taken before the level is set to 1, since the sum is worked out from the base level.
    std::vector<Currency> cashBack = GetCashBackFromHeroSpentPerCurrency(*hero);
    hero->SetBaseLevel(1);
    RefreshAndNotify();
    return cashBack;
}

std::vector<Currency> MetagameHeroCache::OptRetire(const std::vector<std::string>& heroIds) {
    // Comes before the refresh, after which GetHero no longer finds these heroes.
    std::vector<Currency> cashBack = GetRetireCashBack(heroIds);
    for (const std::string& heroId : heroIds) removedHeroIds_.insert(CurrentId(heroId));
    RefreshAndNotify();
    return cashBack;
}

std::vector<Currency> MetagameHeroCache::OptConsume(const std::vector<std::string>& heroIds) {
    std::vector<Currency> cashBack;
    for (const std::string& heroId : heroIds) {
        const HeroPtr hero = GetHero(heroId);
        if (!hero) continue;
        std::ranges::copy(GetCashBackFromHeroSpentPerCurrency(*hero), std::back_inserter(cashBack));
        // An id that is listed twice is then paid from level 1 the second time. Neither a removal
        // nor a refresh happens here.
        hero->SetBaseLevel(1);
    }
    return MergeCurrencies(cashBack);
}

// The first id of each group is the hero that rises, the others are consumed by it. One refresh
// after the last group serves them all.
void MetagameHeroCache::OptAscend(const std::vector<std::vector<std::string>>& groups) {
    for (const std::vector<std::string>& group : groups) {
        const HeroPtr hero = group.empty() ? nullptr : GetHero(group.front());
        if (!hero) continue;
        std::vector<std::string> consumed;
        for (const std::string& heroId : std::span(group).subspan(1)) consumed.push_back(CurrentId(heroId));
        // Raised while the hero still has its old tier and the consumed ones are still in the
        // cache.
        Ascending.Raise(*hero, consumed);
        removedHeroIds_.insert(consumed.begin(), consumed.end());
        // Relies on TierType listing the tiers in ascending order without gaps; A5 is the end.
        if (hero->Tier() < TierType::A5) hero->SetTier(static_cast<TierType>(hero->TierNum() + 1));
    }
    RefreshAndNotify();
}

void MetagameHeroCache::SetResonated(const std::vector<std::string>& heroIds, bool isResonated) {
    bool changed = false;
    for (const std::string& heroId : heroIds) {
        const HeroPtr hero = GetHero(heroId);
        if (!hero || hero->IsResonated() == isResonated) continue;
        hero->SetIsResonated(isResonated);
        changed = true;
    }
    if (changed) RefreshAndNotify();
}

void MetagameHeroCache::SettleRemovedHeroes(const std::vector<std::string>& heroIds) {
    // From here on a refresh no longer filters these ids, so a later list from the server decides
    // about them.
    for (const std::string& heroId : heroIds) removedHeroIds_.erase(CurrentId(heroId));
}

// Clears the flag on all copies of the hero. The next refresh sets it again from the portrait
// cache for heroes not on trial, so the change lasts only if that cache has the hero as seen.
void MetagameHeroCache::MarkAsSeen(const Hero& hero) {
    bool hasChanged = false;
    for (const HeroPtr& copy : heroes_) {
        if (copy->HeroKey() != hero.HeroKey() || copy->Rarity() != hero.Rarity() || !copy->IsNew()) continue;
        copy->SetIsNew(false);
        hasChanged = true;
    }
    if (hasChanged) NotifyObservers();
}

void MetagameHeroCache::RefreshAndNotify() {
    RefreshHeroesCache();
    NotifyObservers();
}

// The order matters: heroes that are gone leave first, so they count neither as candidates for
// ascension nor among the best; enrichment then gives the power to sort by, and index, top five
// and timer follow from the final list.
void MetagameHeroCache::RefreshHeroesCache() {
    const std::int64_t now = Provider().SafeClock().Now();
    std::erase_if(heroes_, [&](const HeroPtr& hero) {
        // A trial is over at the very second of its expiry. The ids are kept for LetHeroesGo,
        // which still has to free their gear and places in decks.
        const bool hasExpired = hero->IsTrial() && hero->UnixExpiresAt() <= now;
        if (hasExpired) expiredHeroIds_.push_back(hero->Id());
        return hasExpired || removedHeroIds_.contains(hero->Id());
    });
    ForgetIntrosOfMissingHeroes();

    const PlayerHeroEnricher enricher(Provider());
    // Built once for all heroes. Its raw pointers survive the loop below, which moves the shared
    // pointers but not the heroes.
    const AscensionPool pool(heroes_, Provider().ConfigCache().HeroConfig());
    std::vector<std::pair<std::int32_t, HeroPtr>> byPower;
    byPower.reserve(heroes_.size());
    for (HeroPtr& hero : heroes_) {
        enricher.Enrich(*hero, pool, true);
        // Copies are completed with the same pieces, but don't wear them.
        for (const GearPtr& gear : hero->Gears().GearsList()) {
            if (gear) gear->SetHero(hero);
        }
        // Leaves a null in heroes_ until the list is filled again further down, so nothing in
        // between may walk it. That rules out the Enrich overload that builds its own pool from
        // GetAllHeroes.
        byPower.emplace_back(hero->Power(), std::move(hero));
    }
    // Highest power first; being stable, it keeps heroes of equal power in their previous order.
    std::ranges::stable_sort(byPower, std::greater(), &std::pair<std::int32_t, HeroPtr>::first);

    top5LevelHeroes_.clear();
    for (std::size_t index = 0; index < heroes_.size(); ++index) {
        heroes_[index] = std::move(byPower[index].second);
        if (!heroes_[index]->IsTrial()) top5LevelHeroes_.push_back(heroes_[index]);
    }
    IndexById();
    // With fewer than five heroes the whole list is sorted.
    const auto count = std::min<std::ptrdiff_t>(5, std::ssize(top5LevelHeroes_));
    std::ranges::partial_sort(top5LevelHeroes_, top5LevelHeroes_.begin() + count,
                              [](const HeroPtr& a, const HeroPtr& b) { return IsAboveByTopBaseLevel(*a, *b); });
    top5LevelHeroes_.resize(static_cast<std::size_t>(count));
    WaitForNextExpiry();
}

void MetagameHeroCache::IndexById() {
    byId_.clear();
    // The index doesn't own the heroes and is valid only as long as heroes_ holds them. Of two
    // heroes with the same id the first stays, which after a refresh is the stronger one.
    for (const HeroPtr& hero : heroes_) byId_.try_emplace(hero->Id(), hero.get());
}

void MetagameHeroCache::WaitForNextExpiry() {
    expiry_.Stop();
    // The maximum stands for no trial at all; with trials ending at 500 and 900, the timer is set
    // to 500.
    std::int64_t next = std::numeric_limits<std::int64_t>::max();
    for (const HeroPtr& hero : heroes_) {
        if (hero->IsTrial()) next = std::min(next, hero->UnixExpiresAt());
    }
    // A refresh from elsewhere may have dropped expired heroes already; time 0 lies in the past,
    // so that their gear and decks don't wait for the next trial to end.
    if (!expiredHeroIds_.empty()) next = 0;
    if (next == std::numeric_limits<std::int64_t>::max()) return;
    expiry_.Set(next, [this] { LetHeroesGo(); });
}

// The time of heroes on trial is over: they leave the gear they wore and their places in decks.
void MetagameHeroCache::LetHeroesGo() {
    RefreshAndNotify();
    // The list is emptied before the call, so a refresh that a gear change sets off finds nothing
    // left to let go.
    Provider().GearCache().OptHeroRetire(std::exchange(expiredHeroIds_, {}));
    Provider().DeckCache().ForceRefreshDecks();
    Provider().GearCache().ForceRefreshGearsCache();
}

}  // namespace metagame

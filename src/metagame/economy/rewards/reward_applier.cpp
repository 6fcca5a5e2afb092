/*
 * Turns rewards into changes of the player's caches and later squares those changes with the
 * server's answer. ApplyRewards() passes each reward to an Application, whose Take() tallies them
 * and whose Finish() writes the tallies. Optimistic heroes and gear get provisional ids.
 * SyncRewards() then compares what was delivered with what was granted: Settle() links a
 * provisional id to the real one, TakeBack() removes what was refused, and granted items still
 * unknown go through ApplyRewards() again. SyncMailedRewards() puts into the mailbox what was
 * promised but neither delivered nor mailed.
 */
#include "metagame/economy/rewards/reward_applier.h"

#include <algorithm>
#include <optional>
#include <string>
#include <utility>

#include "analytics/catalogue/analytics_wrapper.h"
#include "base/ordered_map.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_client.h"
#include "metagame/economy/premium/metagame_premium_cache.h"
#include "metagame/economy/premium/premium_kinds.h"
#include "metagame/economy/rewards/reward_availability_checker.h"
#include "metagame/economy/rewards/reward_helper.h"
#include "metagame/economy/rewards/reward_rules.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/gear/gears.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/quest_utils.h"
#include "metagame/progression/stages/campaign_place.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
#include "session/requests/imetagame_request_handler.h"

namespace metagame {

using analytics::AnalyticsWrapper;

namespace {

constexpr std::string_view ProvisionalHeroId = "99999999-9999-9999-9999-";
constexpr std::string_view ProvisionalGearId = "99999999-9999-9999-9998-";

// Whether a hero can rise shows when the cache has it.
void Enrich(const MetagameProvider& provider, Hero& hero, bool shouldUpdateIsNew) {
    const AscensionPool none({}, provider.ConfigCache().HeroConfig());
    PlayerHeroEnricher(provider).Enrich(hero, none, shouldUpdateIsNew);
}

// Tells the game that a pack offer was taken; nothing to show.
bool IsHidden(const Reward& reward) {
    return reward.Category == Categories::Season && SeasonKinds::IsPackOfferKind(reward.Type);
}

// The gear that came beyond what was delivered was in the chests.
MetagameGearCache::OpenedChests FindOpenedChests(const std::vector<Reward>& delivered, std::vector<Reward> granted) {
    MetagameGearCache::OpenedChests opened;
    for (const Reward& reward : delivered) {
        // Each delivered reward is taken out of the copy, not just chests, so that gear which was
        // delivered as such isn't mistaken for a chest's. A chest of amount 3 with 1 taken out
        // counts as opened.
        const bool isComplete = RewardHelper::TakeOut(granted, reward) == reward.Amount;
        if (reward.Category == Categories::Chest && !isComplete) opened.Chests.push_back(reward);
    }
    if (opened.Chests.empty()) return opened;
    for (const Reward& reward : granted) {
        if (reward.Category == Categories::Gear) RewardHelper::MergeRewards(opened.Gears, reward);
    }
    return opened;
}

using Totals = base::OrderedMap<std::string, std::int64_t>;

// One call of ApplyRewards(): sorts the rewards by what they change, then changes each cache once.
class Application {
public:
    Application(MetagameProvider& provider, std::string_view origin, bool isOptimistic)
        : provider_(provider), origin_(origin), isOptimistic_(isOptimistic) {}

    // Currencies, gear, heroes and season scores are only gathered here. Branches that return skip
    // the entry in Delivered at the end: heroes get theirs in AddHeroes(), gear adds one for each
    // piece, and season maxima and cards have none. An unknown category or profile type is
    // dropped.
    void Take(const Reward& reward, const RewardAvailabilityChecker* checker) {
        if (reward.Category == Categories::Currency) {
            // Just currencies are checked. One that isn't available vanishes here, neither
            // delivered nor mailed.
            if (checker && !checker->IsAvailable(reward)) return;
            currencies_[reward.Type] += reward.Amount;
            for (const SeasonRef& season : provider_.SeasonsCache().GetSeasonsWithLinkedCurrencies()) {
                // The same amount also counts as score: 50 of a linked currency adds 50 to each
                // season linked to it.
                if (season->Config.LinkedCurrencyType == reward.Type) scores_[season->Kind] += reward.Amount;
            }
        } else if (reward.Category == Categories::Profile) {
            if (reward.Type == "exp") {
                // Experience goes to the cache at once, because ApplyRewards() reads the new level
                // before it calls Finish().
                provider_.PlayerCache().AddExp(reward.Amount);
            } else if (reward.Type == "vip_exp") {
                provider_.PlayerCache().AddVIPExp(reward.Amount);
            } else {
                return;
            }
        } else if (reward.Category == Categories::Hero || reward.Category == Categories::TrialHero) {
            heroes_.emplace_back(reward, MakeHero(reward));
            return;
        } else if (reward.Category == Categories::Gear) {
            for (std::int64_t piece = 0; piece < reward.Amount; ++piece) {
                gears_.push_back(MakeGear(reward, piece == 0));
                Output.Delivered.push_back(reward);
                Output.Delivered.back().Id = gears_.back()->Id();
            }
            return;
        } else if (reward.Category == Categories::Premium) {
            premiums_[reward.Type] += reward.Amount;
        } else if (reward.Category == Categories::Season) {
            scores_[reward.Type] += reward.Amount;
        } else if (reward.Category == Categories::SeasonMax) {
            // A maximum isn't summed: 3 and then 5 for one season leave 5.
            maxScores_[reward.Type] = std::max(maxScores_[reward.Type], reward.Amount);
            return;
        } else if (reward.Category == Categories::MonthlyCard) {
            provider_.MonthlyCardCache().OptExtend(reward.Type);
            hasCard_ = true;
            return;
        } else if (reward.Category != Categories::Chest) {
            return;
        }
        Output.Delivered.push_back(reward);
    }

    void Finish() {
        // TotalHeroSlots() comes from the currencies cache, so currencies are earned before
        // AddHeroes() counts the room. Gear is also added first, as EquipTrialHero() goes by the
        // gear in the cache.
        EarnCurrencies();
        if (!gears_.empty()) provider_.GearCache().AddGears(gears_);
        if (!heroes_.empty()) AddHeroes();
        for (const auto& [kind, amount] : premiums_) {
            if (PremiumKinds::IsSeason(kind)) {
                provider_.SeasonsCache().EarnPremium(kind);
            } else {
                provider_.PremiumCache().EarnPremium(kind, amount);
            }
        }
        // A card runs at once; on which day it began is the server's to say.
        if (hasCard_) provider_.MonthlyCardClient().RefreshMonthlyCards({}, {}).Forget();
        if (!scores_.Empty()) provider_.SeasonsCache().EarnScore(scores_);
        if (!maxScores_.Empty()) provider_.SeasonsCache().EarnMaxScore(maxScores_);
    }

    RewardsOutput Output;
    std::vector<Reward> GrowthRewards;  // of the bundles that belong to the new heroes

private:
    HeroPtr MakeHero(const Reward& reward) const {
        auto hero = std::make_shared<Hero>();
        // A server hero may have an empty id here; AddHeroes() takes that as having no place and
        // mails the reward.
        hero->SetId(isOptimistic_ ? provider_.Queue().ProvisionalIds.Next(ProvisionalHeroId) : reward.Id);
        hero->SetItemInfoId(reward.Type);
        hero->SetTier(reward.Tier);
        hero->SetBaseLevel(1);
        if (reward.Category == Categories::TrialHero) {
            hero->SetIsResonated(true);
            hero->SetUnixExpiresAt(reward.UnixExpiresAt);
        }
        Enrich(provider_, *hero, true);
        return hero;
    }

    GearPtr MakeGear(const Reward& reward, bool isFirst) const {
        auto gear = std::make_shared<Gear>(reward.Type, 0, reward.Faction);
        // A reward carries a single id. Of a server reward with amount 3, the first piece takes it
        // and the other two get provisional ids; optimistic pieces never take it.
        const bool isNamed = isFirst && !isOptimistic_;
        gear->SetId(isNamed ? reward.Id : provider_.Queue().ProvisionalIds.Next(ProvisionalGearId));
        GearEnricher(provider_.ConfigCache().GearConfig()).Enrich(*gear);
        return gear;
    }

    void EarnCurrencies() {
        if (currencies_.Empty()) return;
        std::vector<Currency> earned;
        for (const auto& [type, amount] : currencies_) earned.emplace_back(type, amount);
        // What comes back is the excess. With 100 earned and 30 in excess, Delivered keeps 70 and
        // Mailed gets 30.
        for (Reward& excess : provider_.CurrenciesCache().EarnCurrencies(earned, origin_)) {
            RewardHelper::TakeOut(Output.Delivered, excess);
            Output.Mailed.push_back(std::move(excess));
        }
    }

    // As many as there is room for; the others wait in the mailbox.
    void AddHeroes() {
        // Counted before the loop, as the cache gets the new heroes in one go after it. With 2
        // places left and 3 optimistic heroes, the third finds 2 already added and is mailed.
        const auto owned = static_cast<std::int64_t>(provider_.HeroCache().GetAllHeroes().size());
        const std::int64_t room = provider_.CurrenciesCache().TotalHeroSlots() - owned;
        HeroList added;
        for (const auto& [reward, hero] : heroes_) {
            // The server gives an id to those that have found a place.
            if (isOptimistic_ ? std::ssize(added) < room : !reward.Id.empty()) {
                added.push_back(hero);
                Output.Delivered.push_back(reward);
                Output.Delivered.back().Id = hero->Id();
                if (hero->IsTrial()) {
                    EquipTrialHero(reward, *hero);
                    continue;
                }
                // Only noted here; ApplyRewards() grants it in a call of its own after Finish().
                // The amount is the hero's tier, as a season maximum.
                GrowthRewards.emplace_back(Categories::SeasonMax,
                                           SeasonKinds::GetSeasonHeroGrowthBundleRewardKeyForHero(hero->HeroKey()),
                                           hero->TierNum());
            } else {
                const std::int64_t now = provider_.SafeClock().Now();
                provider_.MailboxCache().OptCreateEntry(MailboxEntry::ExcessHero(reward, now));
                Output.Mailed.push_back(reward);
            }
        }
        if (!added.empty()) {
            provider_.HeroCache().AddHeroes(added);
            provider_.PortraitCache().AddPortraits(added);
        }
        QuestUtils::NotifyAcquireEliteHero(provider_, added, true);
    }

    // They come with gear as good as that of the player's best.
    void EquipTrialHero(const Reward& reward, const Hero& hero) {
        const MetagameConfigCache& configs = provider_.ConfigCache();
        const std::int32_t tier = RewardRules::GetAverageGearTier(
            provider_.HeroCache().GetTop5NonTrialHeroesByBaseLevel(), provider_.GearCache().GetGears());
        provider_.GearCache().AddGears(
            RewardRules::MakeTrialGears(reward, hero.Id(), tier, configs.HeroConfig(), configs.GearConfig()));
    }

    MetagameProvider& provider_;
    std::string_view origin_;
    bool isOptimistic_;
    Totals currencies_;
    Totals premiums_;
    SeasonScores scores_;
    SeasonScores maxScores_;
    GearList gears_;
    std::vector<std::pair<Reward, HeroPtr>> heroes_;
    bool hasCard_ = false;
};

}  // namespace

RewardsOutput RewardApplier::ApplyRewards(std::vector<Reward> rewards, std::string_view origin, bool isOptimistic,
                                          bool applyAvailabilityChecker) {
    // Only optimistic rewards are split; the server's are applied as they come. A split that
    // yields nothing also ends the call below.
    if (isOptimistic) {
        rewards = RewardRules::SplitRewards(rewards, provider_.ConfigCache().HeroConfig(),
                                            provider_.HeroCache().GetTop5NonTrialHeroesByBaseLevel(),
                                            provider_.SafeClock().Now(), origin);
    }
    if (rewards.empty()) return {};

    MetagamePlayerCache& player = provider_.PlayerCache();
    const auto& levels = provider_.ConfigCache().PlayerLevelConfig();
    // The old levels must be read before Take() adds experience, or the comparison below would
    // find no gain.
    const std::int64_t previousExp = player.Exp();
    const std::int32_t previousLevel = levels.GetLevel(previousExp);
    const std::int32_t previousVipLevel = player.VipLevel();
    std::optional<RewardAvailabilityChecker> checker;
    if (applyAvailabilityChecker) checker.emplace(provider_);
    Application application(provider_, origin, isOptimistic);
    for (const Reward& reward : rewards) application.Take(reward, checker ? &*checker : nullptr);

    const std::int32_t level = levels.GetLevel(player.Exp());
    const std::int32_t gained = level - previousLevel;
    // Two levels gained with 50 for each make 100. With no gain the amount would still be at least
    // 1, as the constructor sees to that, so levelUp is used only where gained is above 0.
    const Reward levelUp = levels.LevelUpReward.Multiply(gained);
    std::int64_t levelUpReceived = 0;
    if (gained > 0) {
        provider_.QuestCache().OptNotifyStep("reach_player_level", 1);
        AnalyticsWrapper::PlayerLevelUp(previousLevel, level, previousExp, player.Exp());
        if (isOptimistic) {
            // The client grants the level-up reward itself, as no answer has listed it yet. Only
            // what was delivered counts as received; a part that went to the mailbox is left out,
            // and the inner output isn't added to this call's.
            RewardsOutput brought = ApplyRewards({levelUp}, "LevelUpRewards", true);
            levelUpReceived = RewardHelper::TakeOut(brought.Delivered, levelUp);
        }
    }
    if (player.VipLevel() > previousVipLevel) {
        provider_.QuestCache().OptNotifyStep("reach_vip_level", 1);
        player.TriggerVIPLevelUp(previousVipLevel);
    }
    application.Finish();

    // SyncRewards() passes an empty origin, so what it applies afterwards isn't reported to
    // analytics as a collection.
    if (!origin.empty()) {
        AnalyticsWrapper::CollectRewards(std::string(origin), player.VipLevel(), GetCampaignPlace(provider_).StageCode,
                                         ToAnalytics(rewards));
    }
    std::vector<Reward>& delivered = application.Output.Delivered;
    if (gained > 0) {
        // The server's answer holds what the new levels brought; that is celebrated apart.
        if (!isOptimistic) levelUpReceived = RewardHelper::TakeOut(delivered, levelUp);
        // Follows Finish(), since the server case can only tell the received amount once excess
        // currency has left the delivered list.
        player.TriggerLevelUp(previousLevel, levelUpReceived);
    }
    // Optimistic even after a server answer, as the client works these out itself. Season maxima
    // never enter Delivered, so the returned output can be dropped.
    if (!application.GrowthRewards.empty()) ApplyRewards(application.GrowthRewards, origin, true);
    std::erase_if(delivered, IsHidden);
    return std::move(application.Output);
}

void RewardApplier::SyncRewards(const std::vector<Reward>& delivered, std::vector<Reward> granted) {
    // Works on a copy of granted and has to run before the steps below take currencies and items
    // out of it.
    MetagameGearCache::OpenedChests opened = FindOpenedChests(delivered, granted);
    std::vector<Currency> missing;
    for (const Reward& reward : delivered) {
        if (reward.Category != Categories::Currency) continue;
        const std::int64_t amount = reward.Amount - RewardHelper::TakeOut(granted, reward);
        if (amount > 0) missing.emplace_back(reward.Type, amount);
    }
    // Merged by type before the limit is set: 20 and 10 missing with 25 held give 25, while two
    // entries limited apart would add up to 30.
    missing = MergeCurrencies(missing);
    // Some of it may be spent already. The server will refuse what was bought with it.
    for (Currency& currency : missing) {
        const std::int64_t held = provider_.CurrenciesCache().GetCurrencyAmount(currency.Type());
        currency.SetAmount(std::clamp<std::int64_t>(held, 0, currency.Amount()));
    }
    // Keeps just the gear and heroes that the caches don't have yet. Currency and the other
    // categories are dropped, so they aren't applied a second time.
    std::erase_if(granted, [this](const Reward& reward) {
        // A log-in may have brought it already.
        if (reward.Category == Categories::Gear) return provider_.GearCache().GetGear(reward.Id) != nullptr;
        const bool isHero = reward.Category == Categories::Hero || reward.Category == Categories::TrialHero;
        // Without an id it waits in the mailbox.
        return !isHero || reward.Id.empty() || provider_.HeroCache().GetHero(reward.Id) != nullptr;
    });
    std::vector<std::string> refused;
    bool hasSettled = false;
    for (const Reward& reward : delivered) {
        if (!session::ProvisionalIds::IsProvisional(reward.Id)) continue;
        // Category and type decide the match, as the ids differ by nature. A granted item is
        // erased once used, so of two delivered alike with one granted, the first is settled and
        // the second refused.
        const auto same =
            std::ranges::find_if(granted, [&](const Reward& other) { return other.IsSameReward(reward); });
        if (same == granted.end()) {
            refused.push_back(reward.Id);
        } else {
            Settle(reward, *same);
            granted.erase(same);
            hasSettled = true;
        }
    }
    // Once, after the loop, because Settle() still looks up heroes and gear by their provisional
    // ids.
    if (hasSettled) provider_.TakeSettledIds();
    if (!missing.empty()) provider_.CurrenciesCache().SpendCurrencies(missing, {});
    if (!refused.empty()) TakeBack(refused);
    // What is left was granted without having been delivered, so no availability check may turn it
    // down. It is applied before TellOfChests() speaks of the gear from chests.
    if (!granted.empty()) ApplyRewards(std::move(granted), {}, false, false);
    if (!opened.Gears.empty()) provider_.GearCache().TellOfChests(std::move(opened));
    // The new log-in also tells the player. A battle can't go on after one.
    const bool isShort = !missing.empty() || !refused.empty();
    if (isShort && !foundation::LocalPersistenceVolatile::InGameplay()) provider_.FlowControl().Resync();
}

// Undoes refused deliveries. An id may belong to gear or to a hero, so both caches are asked, and
// one found in neither adds nothing to the lists.
void RewardApplier::TakeBack(const std::vector<std::string>& ids) {
    GearList gears;
    HeroList heroes;
    for (const std::string& id : ids) {
        if (const GearPtr gear = provider_.GearCache().GetGear(id)) gears.push_back(gear);
        const HeroPtr hero = provider_.HeroCache().GetHero(id);
        if (!hero) continue;
        heroes.push_back(hero);
        for (const GearPtr& worn : provider_.GearCache().GetHeroGears(id)) {
            // Trial gear leaves with its hero; other gear that the hero wears isn't deleted.
            if (worn->IsTrial()) gears.push_back(worn);
        }
    }
    // The lists are complete by now, so no lookup runs into a half-emptied cache. The decks come
    // last, when the heroes have been deleted.
    provider_.GearCache().OptHeroRetire(ids);
    provider_.GearCache().DeleteGears(gears);
    provider_.HeroCache().DeleteHeroes(heroes);
    provider_.DeckCache().ForceRefreshDecks();
}

void RewardApplier::Settle(const Reward& delivered, const Reward& granted) {
    session::ProvisionalIds& ids = provider_.Queue().ProvisionalIds;
    ids.Settle(delivered.Id, granted.Id);
    if (granted.Category == Categories::Gear) {
        // Only the server can draw a faction.
        const GearPtr gear = provider_.GearCache().GetGear(delivered.Id);
        if (!gear) return;
        gear->SetFaction(granted.Faction);
        // Worn gear is put on again after the faction has changed, so that PutOn() works with the
        // new one.
        if (const HeroPtr wearer = provider_.HeroCache().GetHero(gear->HeroId())) {
            gear->PutOn(wearer->Id(), wearer->Faction());
        }
    } else if (granted.Category == Categories::TrialHero) {
        for (const std::string_view slot : Gears::Slots) {
            // The ids of trial gear derive from the hero's id and the slot, so a new hero id calls
            // for settling each of them.
            ids.Settle(RewardRules::GetTrialGearId(delivered.Id, slot), RewardRules::GetTrialGearId(granted.Id, slot));
        }
        const HeroPtr hero = provider_.HeroCache().GetHero(delivered.Id);
        if (hero) hero->SetUnixExpiresAt(granted.UnixExpiresAt);
    }
}

RewardsOutput RewardApplier::SyncMailedRewards(const RewardsOutput& output, const std::vector<Reward>& promised) {
    RewardsOutput result = output;
    const auto total = [](const std::vector<Reward>& rewards, const Reward& kind) {
        std::int64_t sum = 0;
        for (const Reward& reward : rewards) sum += reward.IsSameReward(kind) ? reward.Amount : 0;
        return sum;
    };
    const std::int64_t now = provider_.SafeClock().Now();
    for (const Reward& reward : promised) {
        // Nobody gets these as such: a chest is opened, a card begins to run.
        if (reward.Category == Categories::Chest || RewardRules::TakesEffectAtOnce(reward)) continue;
        // Promised 100, delivered 60 and mailed 10 leave 30 for a new mailbox entry.
        const std::int64_t missing = reward.Amount - total(output.Delivered, reward) - total(output.Mailed, reward);
        if (missing <= 0) continue;
        provider_.MailboxCache().OptCreateEntry(MailboxEntry::ExcessCurrency(reward, missing, now));
        result.Mailed.push_back(reward);
    }
    return result;
}

}  // namespace metagame

/*
 * Turns what a provider's caches hold into text, one map from field name to value per cache, so
 * that two states can be compared without knowing their types. The constructor goes through the
 * table Rows, whose functions write the fields of one cache each through a Writer. FindDifference
 * holds two views against each other in both directions, while FindSilentChange looks for values
 * that changed between an earlier and a later view in caches not named as having told of it. Both
 * return the first finding as a sentence, or nothing.
 */
#include "bot/club_view.h"

#include <fmt/format.h>

#include <algorithm>
#include <type_traits>

#include "battle/simulation/data/match_type.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"
#include "metagame/economy/premium/metagame_premium_cache.h"
#include "metagame/economy/premium/metagame_purchase_gift_cache.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_cache.h"
#include "metagame/heroes/summon/metagame_player_summon_cache.h"
#include "metagame/progression/bounties/metagame_accomplishment_cache.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "metagame/progression/timer/metagame_timer_cache.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"

namespace bot {

namespace {

using metagame::MetagameProvider;

// Writes the fields of one thing: write.Of(hero->Id())("level", hero->Level())("tier", hero->Tier());
class Writer {
public:
    // The writer keeps only a reference to the map, which therefore has to outlive it. The thing
    // is the prefix put before the field names and is empty for fields that belong to the cache as
    // a whole.
    explicit Writer(ClubView::Fields& fields, std::string thing = {}) : fields_(fields), thing_(std::move(thing)) {}

    // Makes a new writer for the same map whose prefix replaces the current one instead of
    // extending it. Of("a", "b")("level", 3) puts "3" under "a b level", as a space follows each
    // name.
    template <class... Names>
    Writer Of(const Names&... names) const {
        std::string thing;
        ((thing += fmt::format("{} ", names)), ...);
        return Writer(fields_, std::move(thing));
    }
    // Returns the writer itself so that calls can be chained. Writing the same name again replaces
    // the earlier value, so things need names that are unique within their cache.
    template <class T>
    const Writer& operator()(std::string_view field, const T& value) const {
        // A scoped enum has no formatter in fmt by default, so enums are written as their numbers.
        if constexpr (std::is_enum_v<T>) {
            fields_[thing_ + std::string(field)] = std::to_string(static_cast<int>(value));
        } else {
            fields_[thing_ + std::string(field)] = fmt::format("{}", value);
        }
        return *this;
    }

private:
    ClubView::Fields& fields_;
    std::string thing_;
};

// Serves both the defeats in DescribePlayer and the decks in DescribeDecks. A match type that
// isn't listed here is left out of both and so is never compared.
constexpr battle::MatchType Modes[] = {
    battle::MatchType::Campaign,          battle::MatchType::WorldTower,       battle::MatchType::Gauntlet,
    battle::MatchType::PvpArena,          battle::MatchType::PvpLegends,       battle::MatchType::FactionTowerNature,
    battle::MatchType::FactionTowerFire,  battle::MatchType::FactionTowerIce,  battle::MatchType::FactionTowerElectro,
    battle::MatchType::FactionTowerLight, battle::MatchType::FactionTowerDark,
};

void DescribePlayer(MetagameProvider& provider, const Writer& write) {
    const auto& player = provider.PlayerCache();
    write("name", player.Name())("badge", player.ClubBadgeMask())("tutorial", player.OnboardingStep());
    write("exp", player.Exp())("VIP exp", player.VIPExp());
    write("campaign", player.CampaignStageId())("tower", player.WorldTowerStageId())("forest", player.ShooterStageId());
    write("chapter waits", player.PendingChapter());
    write("retires", player.AutoRetire())("tavern tokens", player.TavernTokens());
    for (const auto mode : Modes) {
        write.Of(base::ToText(mode))("defeats", player.GetNumberOfTriesPerMatchType(mode));
    }
    // The summon types come from the config, so a type added there is described without a change
    // here.
    for (const auto& [type, summon] : provider.ConfigCache().HeroConfig().Summons) {
        write.Of(type)("summons", player.GetSummonCountForType(type))("tens", player.GetTenSummonCountForType(type));
    }
}

void DescribeCurrencies(MetagameProvider& provider, const Writer& write) {
    for (const auto& currency : provider.CurrenciesCache().GetAllCurrencies()) {
        // Zero is left out so that a currency with an amount of 0 and one the cache doesn't hold
        // at all look the same to FindDifference.
        if (currency.Amount() != 0) write(currency.Type(), currency.Amount());
    }
}

void DescribeHeroes(MetagameProvider& provider, const Writer& write) {
    for (const auto& hero : provider.HeroCache().GetAllHeroes()) {
        std::string gears;
        // An empty place is written as a dash, which keeps the others in position: "a - b "
        // differs from "a b - ", though the same gear is worn.
        for (const auto& gear : hero->Gears().GearsList()) gears += gear ? gear->Id() + " " : "- ";
        // The id is part of the name because several heroes may share a key, and their fields
        // would otherwise overwrite each other.
        write.Of(hero->HeroKey(), hero->Id())("tier", hero->Tier())("own level", hero->BaseLevel())(
            "level", hero->Level())("power", hero->Power())("new", hero->IsNew())("resonated", hero->IsResonated())(
            "ascends", hero->CanAscend())("ends", hero->UnixExpiresAt())("wears", gears);
    }
}

void DescribeGears(MetagameProvider& provider, const Writer& write) {
    for (const auto& gear : provider.GearCache().GetGears()) {
        // Gear is named by key and id for the same reason as heroes are.
        write.Of(gear->GearKey(), gear->Id())("amount", gear->Amount())("exp", gear->Exp())("level", gear->Level())(
            "faction", gear->Faction())("hero", gear->HeroId());
    }
}

void DescribeDecks(MetagameProvider& provider, const Writer& write) {
    for (const auto mode : Modes) {
        for (std::int32_t i = 0; i < 3; ++i) {
            const metagame::Deck deck = provider.DeckCache().GetDeck(mode, i);
            // The ids are joined in the deck's order, so the same heroes in other places count as
            // a difference. An empty deck still gets its field, with an empty value.
            write(metagame::MetagameDeckCache::GetDeckCode(deck.DeckKey, i),
                  fmt::format("{}", fmt::join(deck.HeroIds, " ")));
        }
    }
}

void DescribePortraits(MetagameProvider& provider, const Writer& write) {
    for (const auto& [key, portrait] : provider.PortraitCache().GetAllPortraits()) {
        write.Of(key)("seen", portrait.SeenHero)("story", portrait.SeenStory)("tier", portrait.MaxTier)(
            "collected", portrait.CollectedTier);
    }
}

void DescribeResonation(MetagameProvider& provider, const Writer& write) {
    write("level", provider.ResonationCache().Level())("capacity", provider.ResonationCache().Capacity());
}

void DescribeFactionSummon(MetagameProvider& provider, const Writer& write) {
    const auto& summon = provider.FactionSummonCache();
    write("selected", summon.SelectedFaction())("next", summon.NextFaction())("until", summon.UnixRefreshAt());
    // Each unlocked faction is a field of its own, so one that is missing on one side shows up by
    // name instead of as a changed list.
    for (const std::string& faction : summon.UnlockedFactions()) write(faction, "unlocked");
}

void DescribePlayerSummon(MetagameProvider& provider, const Writer& write) {
    write("wish", provider.PlayerSummonCache().GetSelectedHeroType("stargazing"));
}

void DescribeQuests(MetagameProvider& provider, const Writer& write) {
    for (const auto& quest : provider.QuestCache().GetQuests()) {
        // As in the move that collects missions, the refresh comes first so that the progress and
        // states written below are up to date.
        provider.QuestCache().RefreshQuest(*quest);
        // Of the collected prizes and groups only the number is written: prizes 0 and 1 look the
        // same as prizes 0 and 2.
        write.Of(quest->QuestId)("points", quest->PrizeProgress)("until", quest->UnixEndDate)(
            "prizes", quest->CollectedPrizeIndices.size())("groups", quest->CollectedGroupMissionIds.size());
        for (const metagame::Quest::Mission& mission : quest->Missions()) {
            write.Of(quest->QuestId, mission.MissionId)("steps", mission.Progress)("state", mission.State)(
                "collected", mission.CollectedMilestones);
        }
    }
}

void DescribeEvents(MetagameProvider& provider, const Writer& write) {
    for (const auto& event : provider.PlayerEventsCache().GetEvents()) {
        write.Of(event.Key)("start", event.EventStart)("end", event.EventEnd)("collected", event.CollectedRewards);
    }
}

void DescribeIdleRewards(MetagameProvider& provider, const Writer& write) {
    const auto& timer = provider.TimerCache();
    write("last collected", timer.LastCollect())("fast rewards", timer.FastRewardUses());
}

void DescribeBounties(MetagameProvider& provider, const Writer& write) {
    const auto& board = provider.BountyCache();
    write("level", board.CachedLevel());
    // The braces build a temporary list of both kinds of slots that lasts as long as the loop.
    // They are written in the same form, so a solo and a team slot must not share a SlotID.
    for (const auto& slots : {board.GetSoloSlots(), board.GetTeamSlots()}) {
        for (const auto& slot : slots) {
            write.Of(slot.SlotID)("mission", slot.MissionName)("away", slot.HeroIDs.size())("back", slot.FinishTime)(
                "collected", slot.Collected);
        }
    }
}

void DescribeAccomplishments(MetagameProvider& provider, const Writer& write) {
    for (const auto& [name, amount] : provider.AccomplishmentCache().CachedAccomplishments()) write(name, amount);
}

void DescribeGauntlet(MetagameProvider& provider, const Writer& write) {
    const auto& gauntlet = provider.GauntletCache();
    // Without a gauntlet the fields stay empty, but the cache keeps its entry in the view, which
    // the comparisons rely on.
    if (!gauntlet.HasGauntlet()) return;
    write("phase", gauntlet.CurrentPhase())("wave", gauntlet.CurrentWave())("best", gauntlet.MaxWave())(
        "state", gauntlet.CurrentState())("until", gauntlet.UnixFinishAt());
}

void DescribeForest(MetagameProvider& provider, const Writer& write) {
    const auto& forest = provider.ShooterCache();
    write("stars", forest.TotalStars())("collected", forest.CollectedStars());
}

void DescribeFactionTowers(MetagameProvider& provider, const Writer& write) {
    for (const auto& tower : provider.FactionTowerCache().GetAllFactionTowers()) {
        write.Of(tower.FactionName)("floor", tower.StageId)("challenges", tower.RemainingChallenges);
    }
}

void DescribeStore(MetagameProvider& provider, const Writer& write) {
    for (const auto& product : provider.StoreCache().GetAllProducts()) {
        // Nobody sees what is no longer offered.
        if (!metagame::HasAvailability(*product, provider.SafeClock().Now())) continue;
        std::string price, content;
        // The prices are strung together without a separator, which is enough to tell two of them
        // apart by comparison.
        for (const auto& currency : product->Price.Currencies) price += currency.ToString();
        // The rewards read like "10 gems 2 keys ", in the order in which GetRewards lists them.
        for (const auto& reward : metagame::GetRewards(*product))
            content += fmt::format("{} {} ", reward.Amount, reward.Type);
        write.Of(product->SectionId, product->Id)("supply", product->Supply)("until", product->AvailabilityEnd)(
            "price", price)("holds", content);
        // The offer belongs to the section, so it is written again with the same names for each
        // further product of it. A section without an available product gets no offer fields.
        const auto offer = provider.StoreCache().GetStoreOffer(product->SectionId);
        write.Of(product->SectionId)("renewed", offer.ResetCount)("next", offer.UnixRefreshAt);
    }
}

void DescribeSeasons(MetagameProvider& provider, const Writer& write) {
    for (const auto& season : provider.SeasonsCache().GetAllSeasons()) {
        write.Of(season->Kind)("score", season->Score)("collected", season->CollectedRewardsIndex)(
            "premium collected", season->CollectedPremiumRewardsIndex)("premium", season->Premium)("end",
                                                                                                   season->EndsAt);
    }
}

void DescribePremium(MetagameProvider& provider, const Writer& write) {
    // A list of one, so that another kind needs only its name added here.
    for (const char* kind : {"advancement_rewards"}) {
        write.Of(kind)("amount", provider.PremiumCache().GetPremiumAmount(kind))(
            "collected", provider.PremiumCache().GetPremiumPrizeProgress(kind));
    }
}

void DescribeGifts(MetagameProvider& provider, const Writer& write) {
    for (const auto& gift : provider.PurchaseGiftCache().PurchaseGifts()) {
        write.Of(gift.Key)("there", gift.CanClaim)("claimed", gift.HasClaimed());
    }
}

void DescribeMonthlyCards(MetagameProvider& provider, const Writer& write) {
    // Pointers let both cards go through the same loop without being copied.
    for (const auto* card : {&provider.MonthlyCardCache().Standard(), &provider.MonthlyCardCache().Deluxe()}) {
        write.Of(card->MonthlyCardKey)("days", card->RemainingDays)("collected", card->UnixLastCollectedDay);
    }
}

void DescribeMail(MetagameProvider& provider, const Writer& write) {
    // In seconds, like the Unix times it is added to. Mail claimed exactly 30 days ago is still
    // written, and a second later it no longer is. Unclaimed mail isn't subject to this limit.
    constexpr std::int64_t ClaimedMailKept = 30 * foundation::SecondsPerDay;
    for (const auto& entry : provider.MailboxCache().GetValidEntries()) {
        // The next log-in clears it away.
        if (entry->IsClaimed() && entry->UnixClaimedAt + ClaimedMailKept < provider.SafeClock().Now()) continue;
        write.Of("mail", entry->Id)("rewards", entry->Rewards.size())("claimed", entry->IsClaimed());
    }
}

void DescribeGuild(MetagameProvider& provider, const Writer& write) {
    const auto& cache = provider.GuildCache();
    // This has to come before Guild() is dereferenced below. A player without a guild has an empty
    // set of fields.
    if (!cache.HasGuild()) return;
    write("name", cache.Guild()->Name)("leads", cache.CanManageGuild());
    for (const auto& [bossKey, match] : cache.BossMatches()) {
        write.Of(bossKey)("damage", cache.GetBossLastDamage(bossKey))("tries", match.Trials);
    }
}

// Ties the name of a cache to the function that describes it. The name is the key in caches_,
// appears in the messages of both comparisons, and is what the names in told are matched against,
// so it has to be spelled the same there.
struct Row {
    const char* Cache;
    void (*Describe)(MetagameProvider&, const Writer&);
};

// A cache takes part in the comparisons only if it has a row here. The order also decides which
// difference FindDifference reports when there are several. Two rows must not share a name, as
// they would write into the same map.
constexpr Row Rows[] = {
    {"PlayerCache", DescribePlayer},
    {"CurrenciesCache", DescribeCurrencies},
    {"HeroCache", DescribeHeroes},
    {"GearCache", DescribeGears},
    {"DeckCache", DescribeDecks},
    {"PortraitCache", DescribePortraits},
    {"ResonationCache", DescribeResonation},
    {"FactionSummonCache", DescribeFactionSummon},
    {"PlayerSummonCache", DescribePlayerSummon},
    {"QuestCache", DescribeQuests},
    {"PlayerEventsCache", DescribeEvents},
    {"TimerCache", DescribeIdleRewards},
    {"BountyCache", DescribeBounties},
    {"AccomplishmentCache", DescribeAccomplishments},
    {"GauntletCache", DescribeGauntlet},
    {"ShooterCache", DescribeForest},
    {"FactionTowerCache", DescribeFactionTowers},
    {"StoreCache", DescribeStore},
    {"SeasonsCache", DescribeSeasons},
    {"PremiumCache", DescribePremium},
    {"PurchaseGiftCache", DescribeGifts},
    {"MonthlyCardCache", DescribeMonthlyCards},
    {"MailboxCache", DescribeMail},
    {"GuildCache", DescribeGuild},
};

}  // namespace

// The square brackets create the map for a cache even if its function then writes nothing. That is
// why the comparisons can use at() on views built here.
ClubView::ClubView(MetagameProvider& provider) {
    for (const Row& row : Rows) row.Describe(provider, Writer(caches_[row.Cache]));
}

// Reports the first field whose text differs, or that only one of the views has. If shown has 5 of
// a currency that known lacks, the message ends in "shown 5, known nothing".
std::optional<std::string> ClubView::FindDifference(const ClubView& shown, const ClubView& known) {
    // A missing field is given a word of its own, so that absence can be compared and printed like
    // a value.
    const auto find = [](const Fields& fields, const std::string& name) {
        const auto found = fields.find(name);
        return found == fields.end() ? std::string("nothing") : found->second;
    };
    for (const Row& row : Rows) {
        const Fields& left = shown.caches_.at(row.Cache);
        const Fields& right = known.caches_.at(row.Cache);
        // One pass over each side is needed: the first can't see fields that only the right one
        // has. Fields present in both are simply compared twice.
        for (const Fields* fields : {&left, &right}) {
            for (const auto& [name, value] : *fields) {
                if (find(left, name) == find(right, name)) continue;
                return fmt::format("{}, {}: shown {}, known {}", row.Cache, name, find(left, name), find(right, name));
            }
        }
    }
    return std::nullopt;
}

// Finds a field whose value changed although its cache isn't among those in told. If a level was 3
// before and is 4 now, the message says that the cache told nobody that it is 4, no longer 3. Only
// the fields of the earlier view are gone through, so one that is new in the later view is not
// reported.
std::optional<std::string> ClubView::FindSilentChange(const ClubView& before, const ClubView& now,
                                                      const std::set<std::string_view>& told) {
    for (const auto& [cache, fields] : before.caches_) {
        // A cache that has told of a change is skipped as a whole, whichever of its fields
        // changed.
        if (told.contains(cache)) continue;
        for (const auto& [name, value] : fields) {
            // What isn't there any more may have gone with its time.
            const auto found = now.caches_.at(cache).find(name);
            if (found == now.caches_.at(cache).end() || found->second == value) continue;
            return fmt::format("{} told nobody that {} is {}, no longer {}", cache, name, found->second, value);
        }
    }
    return std::nullopt;
}

}  // namespace bot

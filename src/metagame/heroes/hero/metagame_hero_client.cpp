/*
 * Changes the player's heroes in the local caches at once and sends the request to the server
 * along with that; only a summon waits, since its answer says which heroes came. Level-ups in
 * quick succession gather in nextLevelUp_ and go out as one request, after a second or sooner if
 * another request is due. When heroes are reset, retired or consumed, gear and cash back are
 * collected first, then the cash back is earned, and the resonated level is brought up to date
 * after the heroes have changed. The lists handed to callers leave out what went to the mailbox. A
 * failed request undoes none of these changes here.
 */
#include "metagame/heroes/hero/metagame_hero_client.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/core/frame_loop.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/answered_balances.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/rewards/reward_helper.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/heroes/hero/hero_rules.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"
#include "metagame/heroes/summon/summon_result.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/quest_utils.h"
#include "metagame/progression/quests/quests.h"
#include "metagame/progression/stages/stage_fighters.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
#include "protocol/ascend.pb.h"
#include "protocol/ascend_multiple.pb.h"
#include "protocol/base.pb.h"
#include "protocol/level_up.pb.h"
#include "protocol/reset.pb.h"
#include "protocol/retire.pb.h"
#include "protocol/routes/hero.h"
#include "protocol/set_auto_retire.pb.h"
#include "protocol/simple_summon.pb.h"

namespace metagame {

using analytics::AnalyticsWrapper;

namespace {

// What analytics is told of heroes that leave.
struct HeroNotes {
    // Looks the heroes up in the cache, so it has to be built while they are still there: Retire()
    // does so before OptRetire() removes them. An id that isn't found is passed over.
    explicit HeroNotes(const MetagameHeroCache& cache, const std::vector<std::string>& heroIds) : Ids(heroIds) {
        for (const std::string& heroId : heroIds) {
            const HeroPtr hero = cache.GetHero(heroId);
            if (!hero) continue;
            Keys.push_back(hero->HeroKey());
            Levels.push_back(hero->BaseLevel());
        }
    }

    std::vector<std::string> Ids;
    // Keys and Levels match each other entry by entry, but not Ids once a hero was missing: with
    // the ids a, b and c and no hero b, Keys[1] belongs to c.
    std::vector<std::string> Keys;
    std::vector<std::int32_t> Levels;
};

// Zero when the type isn't listed. Only the first entry of a type counts, so a list that may hold
// a type twice has to be merged beforehand.
std::int64_t AmountOf(const std::vector<Currency>& currencies, std::string_view type) {
    const auto found = std::ranges::find(currencies, type, &Currency::Type);
    return found == currencies.end() ? 0 : found->Amount();
}

// The amount is the hero's tier number, so for a hero that ascends this must be called after the
// rise.
Reward MakeGrowthReward(const Hero& hero) {
    return {Categories::SeasonMax, SeasonKinds::GetSeasonHeroGrowthBundleRewardKeyForHero(hero.HeroKey()),
            hero.TierNum()};
}

void AddCurrencies(ListedItems& items, const std::vector<Currency>& currencies) {
    for (const Currency& currency : currencies) items.push_back(currency.Clone());
}

// The parameters are taken by value because they then live in the coroutine itself. The caller's
// temporaries are gone when the wait ends, and a reference to one of them would dangle.
engine::Task<> CallAfter(double seconds, std::function<void()> action, engine::CancellationToken token) {
    auto wait = engine::Delay(seconds, std::move(token));
    co_await wait;
    action();
}

}  // namespace

// FinishAscension() has to run before this, since it cuts CashBack down to the part that wasn't
// mailed.
ListedItems MetagameHeroClient::Leftovers::ToItems() const {
    ListedItems items;
    AddCurrencies(items, CashBack);
    items.insert(items.end(), Gears.begin(), Gears.end());
    return items;
}

MetagameHeroClient::MetagameHeroClient(MetagameProvider& provider) : MetagameClient(provider), rewards_(provider) {
    // Whatever comes next may depend on the new level.
    beforeRequests_ = provider.BeforeRequest.Subscribe([this] { ForceRequestLevelUpIfNeeded(); });
}

// Price and quest progress follow from the two levels passed in, not from the hero's own: 10 to 13
// costs GetLevelUpCost(10, 13) and counts as 3 levels. When there is no such hero, nothing is
// spent or sent.
void MetagameHeroClient::LevelUp(const std::string& heroId, std::int32_t currentLevel, std::int32_t targetLevel) {
    const HeroPtr hero = Provider().HeroCache().GetHero(heroId);
    if (!hero) return;
    MetagameCurrenciesCache& currencies = Provider().CurrenciesCache();
    // Taken before the spending, so that it stands for the balances the request starts from.
    const std::int64_t hash = currencies.GetHash();
    currencies.SpendCurrencies(Provider().ConfigCache().HeroConfig().GetLevelUpCost(currentLevel, targetLevel),
                               "LevelUpHero");
    Provider().HeroCache().OptLevelUp(heroId, targetLevel);
    Provider().QuestCache().OptNotifySteps(
        {{"level_up_hero", targetLevel - currentLevel}, {"reach_hero_level", hero->BaseLevel()}});
    UpdateResonatedLevel();
    AnalyticsWrapper::LevelUp(heroId, hero->HeroKey(), hero->TierNum(), currentLevel, targetLevel);

    // A request is for one hero alone.
    if (nextLevelUp_ && nextLevelUp_->HeroId != heroId) ForceRequestLevelUpIfNeeded();
    // Only the first level-up of a batch stores its hash, later ones just move the target. Going
    // 10 to 11, 11 to 12 and 12 to 13 within the second makes one request with target 13 and the
    // hash from before the first payment.
    if (!nextLevelUp_) nextLevelUp_ = {heroId, targetLevel, hash};
    nextLevelUp_->TargetLevel = targetLevel;
    // The flag is set while a timer or a request is under way. The timer sends whatever is waiting
    // when it ends, and so does a request that succeeds, so a second timer isn't needed.
    if (isLevelingUp_) return;
    isLevelingUp_ = true;
    CallAfter(
        1, [this] { ForceRequestLevelUpIfNeeded(); }, CancellationToken())
        .Forget();
}

// When no level-up is waiting, neither callback is called, so a caller can't count on hearing
// back.
void MetagameHeroClient::ForceRequestLevelUpIfNeeded(SuccessCallback success, FailureCallback failure) {
    if (!nextLevelUp_) return;
    // The slot is emptied before anything is sent. Should sending raise BeforeRequest, the handler
    // from the constructor then finds nothing waiting, and the same level-up doesn't go out twice.
    const LevelUpRequest request = *std::exchange(nextLevelUp_, std::nullopt);
    RequestLevelUp(request, std::move(success), std::move(failure));
}

void MetagameHeroClient::RequestLevelUp(const LevelUpRequest& request, SuccessCallback success,
                                        FailureCallback failure) {
    isLevelingUp_ = true;
    protos::LevelUpArgs args;
    args.set_heroid(request.HeroId);
    args.set_targetlevel(request.TargetLevel);
    args.set_currencyhash(request.CurrencyHash);
    Request<routes::HeroLevelUp>(
        args,
        [this, success, failure] {
            // Level-ups made while the request was under way go out now with the same callbacks,
            // so success can run once for each request. The flag has to be cleared first, because
            // RequestLevelUp() sets it again when there is more to send. The other way round, a
            // running request would look finished.
            isLevelingUp_ = false;
            ForceRequestLevelUpIfNeeded(success, failure);
            if (success) success();
        },
        [this, failure](const std::string& code) {
            // The server's state will replace what is shown.
            nextLevelUp_.reset();
            // With the slot emptied and the flag cleared, the next LevelUp() starts afresh with a
            // new hash and a new timer. Level-ups that were still waiting are dropped, even those
            // of another hero.
            isLevelingUp_ = false;
            Fail(failure, code);
        });
}

// Belongs after a change to the heroes' levels or number. The resonation cache goes first, so that
// the refresh of the heroes and the quest step come after its new level. When it returns false,
// neither of them happens.
void MetagameHeroClient::UpdateResonatedLevel() {
    if (!Provider().ResonationCache().UpdateResonatedLevel()) return;
    Provider().HeroCache().OptUpdateResonatedLevel();
    Provider().QuestCache().OptNotifyStep("resonating_level", Provider().ResonationCache().Level());
}

ListedItems MetagameHeroClient::Reset(const std::string& heroId, SuccessCallback success, FailureCallback failure) {
    const HeroPtr hero = Provider().HeroCache().GetHero(heroId);
    // Refused before anything is spent or changed, so the empty list means that nothing was given
    // back.
    if (!hero || !hero->CanReset()) {
        Fail(failure, "Cant Reset Hero");
        return {};
    }

    MetagameCurrenciesCache& currencies = Provider().CurrenciesCache();
    const Currency cost =
        Provider().ConfigCache().HeroConfig().Reset.GetCostForStageId(Provider().PlayerCache().CampaignStageId());
    if (cost.Amount() > 0) currencies.SpendCurrency(cost, "ResetHero");
    const GearList gears = Provider().GearCache().OptHeroReset(heroId);
    const std::vector<Currency> cashBack = Provider().HeroCache().OptReset(heroId);
    ListedItems returned(gears.begin(), gears.end());
    // EarnCashBack() works on a copy, so cashBack keeps the full sums for analytics, the mailed
    // part included, while the returned list shows only what was credited.
    AddCurrencies(returned, EarnCashBack(cashBack, "ResetHeroCashback"));
    Provider().DeckCache().ForceRefreshDecks();
    UpdateResonatedLevel();
    AnalyticsWrapper::ResetHero(heroId, hero->HeroKey(), hero->BaseLevel(), AmountOf(cashBack, Currencies::Soft),
                                AmountOf(cashBack, Currencies::HeroExp), AmountOf(cashBack, Currencies::Dust));

    protos::ResetArgs args;
    args.set_heroid(heroId);
    Request<routes::HeroReset>(args, std::move(success), std::move(failure));
    return returned;
}

// Pays the currencies out and returns what reached the balances. What EarnCurrencies() hands back
// was mailed instead and is subtracted: of 500 with 200 mailed, 300 stay in the list, and of 500
// with all 500 mailed, 0 is left and the entry goes.
std::vector<Currency> MetagameHeroClient::EarnCashBack(std::vector<Currency> cashBack, std::string_view origin) {
    for (const Reward& mailed : Provider().CurrenciesCache().EarnCurrencies(cashBack, origin)) {
        // The entry is used without a check, so a mailed type must be among those in cashBack, and
        // each type should have a single entry there.
        const auto earned = std::ranges::find(cashBack, mailed.Type, &Currency::Type);
        earned->SetAmount(earned->Amount() - mailed.Amount);
    }
    std::erase_if(cashBack, [](const Currency& earned) { return earned.Amount() <= 0; });
    return cashBack;
}

ListedItems MetagameHeroClient::Retire(const std::vector<std::string>& heroIds, SuccessCallback success,
                                       FailureCallback failure) {
    MetagameHeroCache& heroes = Provider().HeroCache();
    const HeroNotes notes(heroes, heroIds);
    const GearList gears = Provider().GearCache().OptHeroRetire(heroIds);
    const std::vector<Currency> cashBack = heroes.OptRetire(heroIds);
    ListedItems returned(gears.begin(), gears.end());
    AddCurrencies(returned, EarnCashBack(cashBack, "RetireHeroCashback"));
    UpdateResonatedLevel();
    Provider().QuestCache().OptNotifyStep("retire_hero", std::ssize(heroIds));
    Provider().DeckCache().ForceRefreshDecks();

    protos::RetireArgs args;
    args.mutable_heroids()->Add(heroIds.begin(), heroIds.end());
    Request<routes::HeroRetire>(args, Settling(heroIds, std::move(success)), Settling(heroIds, std::move(failure)));
    AnalyticsWrapper::RetireHero(notes.Ids, notes.Keys, notes.Levels, AmountOf(cashBack, Currencies::Soft),
                                 AmountOf(cashBack, Currencies::HeroExp), AmountOf(cashBack, Currencies::Dust));
    return returned;
}

// Wraps the callback so that the heroes are settled before the caller hears of the answer. The ids
// are copied into it, because the caller's vector may be gone by then.
SuccessCallback MetagameHeroClient::Settling(const std::vector<std::string>& removed, SuccessCallback success) {
    return Unguarded([this, removed, success = std::move(success)] {
        Provider().HeroCache().SettleRemovedHeroes(removed);
        if (success) success();
    });
}

// A refusal settles the heroes as well, since the call is over either way. It doesn't put them
// back.
FailureCallback MetagameHeroClient::Settling(const std::vector<std::string>& removed, FailureCallback failure) {
    return Unguarded([this, removed, failure = std::move(failure)](const std::string& code) {
        Provider().HeroCache().SettleRemovedHeroes(removed);
        Fail(failure, code);
    });
}

// The first id is the hero that will rise and is left alone; the others lose their gear and levels
// but stay in the cache until OptAscend(), so the notes can still find them. The list must not be
// empty, or begin() + 1 would go past its end: Ascend() and AscendMultiple() check that. Analytics
// gets the full cash back here, before the mailed part is taken off.
MetagameHeroClient::Leftovers MetagameHeroClient::Consume(const std::vector<std::string>& heroIds) {
    const std::vector<std::string> consumed(heroIds.begin() + 1, heroIds.end());
    Leftovers leftovers;
    leftovers.Gears = Provider().GearCache().OptHeroRetire(consumed);
    leftovers.CashBack = Provider().HeroCache().OptConsume(consumed);
    const HeroNotes notes(Provider().HeroCache(), heroIds);
    AnalyticsWrapper::AscendHero(notes.Ids, notes.Keys, notes.Levels, AmountOf(leftovers.CashBack, Currencies::Soft),
                                 AmountOf(leftovers.CashBack, Currencies::HeroExp),
                                 AmountOf(leftovers.CashBack, Currencies::Dust));
    return leftovers;
}

// Each group must have been through Consume() before. It runs once for all groups, so the cash
// back is earned in one go and the heroes rise together. Afterwards leftovers holds only the cash
// back that was credited.
void MetagameHeroClient::FinishAscension(const std::vector<std::vector<std::string>>& groups, Leftovers& leftovers,
                                         std::string_view origin) {
    leftovers.CashBack = EarnCashBack(leftovers.CashBack, "AscendHeroCashback");
    Provider().HeroCache().OptAscend(groups);
    UpdateResonatedLevel();
    Provider().QuestCache().OptNotifyStep("ascend_hero", std::ssize(groups));

    HeroList risen;
    std::vector<Reward> growth;
    for (const std::vector<std::string>& group : groups) {
        // Looked up after OptAscend(), so that the growth reward goes by the new tier: a hero that
        // rises from tier number 3 to 4 brings an amount of 4, not 3.
        const HeroPtr hero = Provider().HeroCache().GetHero(group.front());
        if (!hero) continue;
        risen.push_back(hero);
        growth.push_back(MakeGrowthReward(*hero));
    }
    rewards_.ApplyRewards(growth, origin, true);
    QuestUtils::NotifyAcquireEliteHero(Provider(), risen, false);
    Provider().DeckCache().ForceRefreshDecks();
    Provider().PortraitCache().TryUpdateMaxTier(risen);
}

ListedItems MetagameHeroClient::Ascend(const std::vector<std::string>& heroIds, SuccessCallback success,
                                       FailureCallback failure) {
    // Consume() can't deal with an empty list, so the call ends here with nothing changed.
    if (heroIds.empty()) {
        Fail(failure);
        return {};
    }
    Leftovers leftovers = Consume(heroIds);
    FinishAscension({heroIds}, leftovers, "AscendHero");

    protos::AscendArgs args;
    args.mutable_heroids()->Add(heroIds.begin(), heroIds.end());
    Request<routes::HeroAscend>(args, Settling(heroIds, std::move(success)), Settling(heroIds, std::move(failure)));
    return leftovers.ToItems();
}

ListedItems MetagameHeroClient::AscendMultiple(const std::vector<std::vector<std::string>>& groups,
                                               SuccessCallback success, FailureCallback failure) {
    // One empty group refuses the whole call. Checking them all beforehand matters, because
    // Consume() would otherwise reach the empty one after earlier groups had already lost their
    // gear.
    if (groups.empty() || std::ranges::any_of(groups, &std::vector<std::string>::empty)) {
        Fail(failure);
        return {};
    }
    protos::AscendMultipleArgs args;
    Leftovers total;
    std::vector<std::string> all;
    for (const std::vector<std::string>& group : groups) {
        args.add_heroidslist()->mutable_heroids()->Add(group.begin(), group.end());
        const Leftovers leftovers = Consume(group);
        std::ranges::copy(leftovers.CashBack, std::back_inserter(total.CashBack));
        std::ranges::copy(leftovers.Gears, std::back_inserter(total.Gears));
        std::ranges::copy(group, std::back_inserter(all));
    }
    // Two groups can give back the same currency, and EarnCashBack() corrects only the first entry
    // of a type. With 100 and 50 unmerged and 120 mailed, the first would fall to -20 and be
    // erased and 50 would stay; merged, 150 less 120 leaves the right 30.
    total.CashBack = MergeCurrencies(total.CashBack);
    FinishAscension(groups, total, "AscendMultiple");
    Request<routes::HeroAscendMultiple>(args, Settling(all, std::move(success)), Settling(all, std::move(failure)));
    return total.ToItems();
}

void MetagameHeroClient::SetAutoRetire(bool autoRetire, SuccessCallback success, FailureCallback failure) {
    protos::SetAutoRetireArgs args;
    args.set_autoretire(autoRetire);
    // The cache and the server are given the same message, so the two can't be told different
    // values.
    Provider().PlayerCache().OptSetAutoRetire(args);
    AnalyticsWrapper::SetAutoRetire(autoRetire);
    Request<routes::HeroSetAutoRetire>(args, std::move(success), std::move(failure));
}

void MetagameHeroClient::PurchaseHeroSlots(SuccessCallback success, FailureCallback failure) {
    const auto& slots = Provider().ConfigCache().HeroConfig().HeroSlots;
    MetagameCurrenciesCache& currencies = Provider().CurrenciesCache();
    // The price depends on how many upgrades the player has, so it is asked for before the new
    // slots are earned.
    currencies.SpendCurrency(slots.GetCost(currencies.TotalExtraSlotsUpgrades()), "PurchaseHeroSlots");
    currencies.EarnCurrency({Currencies::ExtraHeroSlots, slots.SlotsIncrement}, "PurchaseHeroSlots");
    Request<routes::PurchaseHeroSlots>(protos::DefaultArgs(), std::move(success), std::move(failure));
}

void MetagameHeroClient::SimpleSummon(const std::string& summonType, std::int32_t amount, SummonCallback success,
                                      FailureCallback failure) {
    protos::SimpleSummonArgs args;
    args.set_summontype(summonType);
    args.set_summonamount(amount);
    // The hash is read with the price still unpaid, since a summon is paid for when the answer
    // comes.
    args.set_currencyhash(Provider().CurrenciesCache().GetHash());
    Provider().PlayerCache().OptSimpleSummon(args);
    // Only these three types count as summoning, while acquire_heroes counts whatever the type.
    // Both steps use the amount asked for and don't wait for the answer.
    if (summonType == "basic" || summonType == "faction" || summonType == "friend") {
        Provider().QuestCache().OptNotifyStep("summon_hero", amount);
    }
    Provider().QuestCache().OptNotifyStep("acquire_heroes", amount);
    AnalyticsWrapper::SummonBackendCall(summonType, amount);

    // Time, price and balances are fixed as the callback is made, not when it runs. Until the
    // answer comes the player may spend or earn more, and that must not change what this summon
    // costs.
    Request<routes::HeroSimpleSummon>(
        args,
        [this, summonType, now = Provider().SafeClock().Now(), price = GetSummonPrice(summonType, amount),
         balances = AnsweredBalances(Provider()),
         success = std::move(success)](const protos::SimpleSummonResponse& answer) {
            // Paid only now that the server has agreed, so a failed summon leaves no price to give
            // back. It comes before the result, whose currencies are taken in on top.
            balances.Pay(price, "SimpleSummon");
            TakeSummonResult(summonType, now, balances, answer.datasummonresult(), success);
        },
        std::move(failure));
}

// The price can depend on how much of the currency the player holds, hence the balance passed to
// GetCost(). An unknown summon type gives a default Currency.
Currency MetagameHeroClient::GetSummonPrice(const std::string& summonType, std::int32_t amount) const {
    const auto* summon = Provider().ConfigCache().HeroConfig().Summons.Find(summonType);
    if (!summon) return {};
    return summon->GetCost(amount, Provider().CurrenciesCache().GetCurrencyAmount(summon->Cost.Currency));
}

void MetagameHeroClient::TakeSummonResult(const std::string& summonType, std::int64_t now,
                                          const AnsweredBalances& balances, const protos::DataSummonResult& answer,
                                          const SummonCallback& success) {
    if (summonType == "basic") Provider().LocalPersistence().SetHeroSummoned(true);
    SummonResult result(answer);
    const PlayerHeroEnricher enricher(Provider());
    // Built before TakeInSummonedHeroes() adds anyone, so the pool comes from the heroes the
    // player had before this summon. One pool serves the whole result.
    const AscensionPool pool(Provider().HeroCache().GetAllHeroes(), Provider().ConfigCache().HeroConfig());
    std::vector<std::string> notes;
    std::vector<Currency> cashBack;
    for (const SummonedHeroInfo& info : result.SummonedHeroInfos) {
        enricher.Enrich(*info.Hero, pool, true);
        notes.push_back(info.ToAnalyticsModel().ToParameter());
        // Gathered now at their full amounts, because the loop at the end takes the mailed parts
        // out of RetiredRewards.
        for (const Reward& reward : info.RetiredRewards) cashBack.emplace_back(reward.Type, reward.Amount);
    }
    AnalyticsWrapper::SummonBackendResult(summonType, notes);

    // This also sets IsMailed on the heroes in result, so it has to run before the caller is shown
    // the result.
    const HeroList added = TakeInSummonedHeroes(summonType, now, result);
    Provider().PlayerCache().SetTavernTokens(result.ProfileTavernTokens);
    Provider().PlayerCache().NotifyObservers();
    CountSummonedHeroes(summonType, result, added);
    result.TavernTokenRewards = rewards_.ApplyRewards(result.TavernTokenRewards, "SimpleSummon", false).Delivered;
    // What was mailed is taken off the retired heroes' rewards one hero after another, until it is
    // used up. With 50 mailed and heroes that gave 30 and 40 of that currency, the first loses 30
    // and the second the remaining 20, which leaves 0 and 20 to show.
    for (Reward& mailed : balances.Take(result.PocketCurrencies, MergeCurrencies(cashBack), "SimpleSummon")) {
        for (SummonedHeroInfo& info : result.SummonedHeroInfos)
            mailed.Amount -= RewardHelper::TakeOut(info.RetiredRewards, mailed);
    }
    if (success) success(result);
}

HeroList MetagameHeroClient::TakeInSummonedHeroes(const std::string& summonType, std::int64_t now,
                                                  SummonResult& result) {
    // Read before the new heroes are added. Heroes on trial take up room too, as GetAllHeroes()
    // includes them. The number is signed because it drops below zero when there are more heroes
    // than slots.
    std::int64_t room =
        Provider().CurrenciesCache().TotalHeroSlots() - std::ssize(Provider().HeroCache().GetAllHeroes());
    HeroList added;
    std::vector<Reward> growth;
    for (SummonedHeroInfo& info : result.SummonedHeroInfos) {
        if (info.IsRetired) continue;
        // The room is compared first and lowered afterwards. With room for 2 and three heroes, the
        // values 2 and 1 let two in, and 0 sends the third to the mailbox. Retired heroes were
        // skipped above and use up no room.
        info.IsMailed = room-- <= 0;
        if (info.IsMailed) {
            const Reward hero(Categories::Hero, info.Hero->HeroKey(), 1, info.Hero->Tier());
            Provider().MailboxCache().OptCreateEntry(MailboxEntry::ExcessHero(hero, now));
        } else {
            added.push_back(info.Hero);
        }
        // Mailed heroes bring their growth reward now as well, not only when they are collected.
        growth.push_back(MakeGrowthReward(*info.Hero));
    }
    if (!growth.empty()) rewards_.ApplyRewards(growth, "SimpleSummon::" + summonType, true);
    Provider().HeroCache().AddHeroes(added);
    Provider().PortraitCache().AddPortraits(added);
    return added;
}

// Mailed and retired heroes aren't in added, so they bring no progress for elite heroes here.
void MetagameHeroClient::CountSummonedHeroes(const std::string& summonType, const SummonResult& result,
                                             const HeroList& added) {
    MetagameQuestCache& quests = Provider().QuestCache();
    if (!added.empty()) {
        QuestUtils::NotifyAcquireEliteHero(Provider(), added, true);
        // These two summons don't count towards summon_elite_hero, though the call above has been
        // told of their heroes.
        if (summonType != "shard_rare" && summonType != "shard_elite") {
            std::int64_t elite = 0;
            for (const HeroPtr& hero : added) elite += Quests::Helper::GetAcquireEliteHeroForTier(hero->Tier());
            quests.OptNotifyStep("summon_elite_hero", elite);
        }
    }
    // Heroes retired on arrival never went through Retire(), so their quest step and the refresh
    // of the decks are made up for here.
    const auto retired = std::ranges::count_if(result.SummonedHeroInfos, &SummonedHeroInfo::IsRetired);
    if (retired > 0) {
        quests.OptNotifyStep("retire_hero", retired);
        Provider().DeckCache().ForceRefreshDecks();
    }
}

std::vector<Enemy> MetagameHeroClient::GetStageEnemies(const MetagameStagesConfig::StageConfig& stage,
                                                       std::int32_t attempts) const {
    const MetagameConfigCache& configs = Provider().ConfigCache();
    return StageFighters(configs.HeroConfig(), configs.GearConfig()).GetStageEnemies(stage, attempts);
}

HeroList MetagameHeroClient::GetOpponentHeroes(const MetagameStagesConfig::StageConfig& stage) const {
    const MetagameConfigCache& configs = Provider().ConfigCache();
    return StageFighters(configs.HeroConfig(), configs.GearConfig()).GetOpponentHeroes(stage);
}

// Finds the leading enemy for each spawn point over all waves. The result has spawnPoints entries,
// and a slot that no wave uses stays null, so callers have to check.
std::vector<std::shared_ptr<Enemy>> MetagameHeroClient::GetTopEnemiesPerSlot(
    const MetagameStagesConfig::StageConfig& stage, std::size_t spawnPoints) const {
    const auto& enemies = Provider().ConfigCache().HeroConfig().Enemies;
    std::vector<std::shared_ptr<Enemy>> top(spawnPoints);
    for (const WaveConfig& wave : stage.Waves) {
        const auto& info = Provider().ConfigCache().HeroConfig().GetEnemyInfo(wave.EnemyId);
        // Slots count from 0. One outside the range throws, and so does a negative one, since the
        // cast turns it into a huge number.
        std::shared_ptr<Enemy>& current = top.at(static_cast<std::size_t>(wave.Slot));
        const auto tier = static_cast<TierType>(wave.HomeTier);
        // A boss displaces an ordinary enemy whatever their tiers, and is never displaced by one.
        // Between two of the same sort, the newcomer needs both a higher tier and a higher level,
        // so on a tie the earlier wave stays.
        const bool isStronger =
            !current || (info.Metadata.IsBoss && !current->IsBoss()) ||
            (info.Metadata.IsBoss == current->IsBoss() && tier > current->Tier() && wave.HomeLevel > current->Level());
        if (!isStronger) continue;
        current = std::make_shared<Enemy>(info.Id, wave.HomeLevel, tier);
        // The pointer leads to the metadata but shares ownership of the whole entry, so the
        // metadata lives for as long as the enemy holds it.
        current->SetMetadata({enemies.Share(info), &info.Metadata});
    }
    return top;
}

}  // namespace metagame

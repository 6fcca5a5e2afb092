/*
 * Sells summons and hero slots, and stores whether common heroes retire on arrival. Summon checks
 * the offer, takes the price, counts the purchase and then draws, either heroes from a Pool or
 * entries from a list of reward odds. Drawn heroes go straight into the state, the mailbox or
 * retirement, while other rewards are gathered. Finish then reports to the quests, grants what was
 * gathered and completes the answer. Since counters and pity live in the player's state, the order
 * of these steps decides what a summon promises.
 */
#include <algorithm>
#include <numeric>

#include "engine/device/guid.h"
#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/hero/hero_rules.h"
#include "metagame/progression/quests/quests.h"
#include "protocol/reset.pb.h"
#include "protocol/routes/hero.h"
#include "protocol/set_auto_retire.pb.h"
#include "protocol/simple_summon.pb.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/excess_mail.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/economy/pockets.h"
#include "server/handlers/hero/roster.h"
#include "server/handlers/mailbox/mail.h"
#include "server/handlers/player_summon/pity.h"
#include "server/handlers/player_summon/wishes.h"
#include "server/handlers/portrait/portraits.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace Categories = metagame::Categories;
using metagame::Hero;
using metagame::HeroList;
using metagame::MetagameHeroConfig;
using HeroInfo = MetagameHeroConfig::HeroItemInfo;

namespace {

// A place in a list of odds; 0 when there are none.
std::size_t Draw(RouteContext& context, const std::vector<std::int32_t>& odds) {
    // With odds of 50, 30 and 20 the sum is 100. A draw of 65 passes the first place, leaving 15,
    // which is below 30, so place 1 wins. A place with odds of 0 is always passed over. The sum
    // has 64 bits so that large odds don't overflow it.
    const std::int64_t sum = std::accumulate(odds.begin(), odds.end(), std::int64_t{0});
    if (sum <= 0) return 0;
    auto drawn = static_cast<std::int64_t>(context.Random()() % static_cast<std::uint64_t>(sum));
    std::size_t place = 0;
    while (drawn >= odds[place]) drawn -= odds[place++];
    return place;
}

// Draws the heroes of one summon.
class Pool {
public:
    Pool(RouteContext& context, const MetagameHeroConfig::PoolConfig& pool)
        : context_(context), config_(Config<MetagameHeroConfig>(context)), pool_(pool) {
        const metagame::CollectableContext player{context.Now(), context.Player().campaignstageid(),
                                                  context.State().createdat()};
        for (const HeroInfo* hero : config_.GetCollectableHeroes(player)) {
            const bool isWanted = pool.Specific.empty() || std::ranges::count(pool.Specific, hero->Id) > 0;
            const auto& owned = context.State().dataportrait();
            // Known means having a portrait, not being in the club now. DrawNewcomer asks the
            // other question and looks at the club's heroes.
            const bool isKnown = std::ranges::find(owned, hero->Id, &protos::DataPortrait::iteminfoid) != owned.end();
            if (isWanted && !(pool.NewHeroesOnly && isKnown)) heroes_.push_back(hero);
        }
        // The draws below take a remainder by the number of heroes, so an empty pool must be
        // refused here.
        Require(!heroes_.empty(), "There is nobody to summon");
    }

    // A rarity of -1 and an empty faction both mean any. An elite hero that is due replaces the
    // drawn rarity, but the faction is still drawn. The search tries rarity and faction together,
    // then the rarity alone.
    const HeroInfo& DrawHero(bool mustBeElite) {
        std::int32_t rarity =
            pool_.ValidRarities.empty() ? -1 : pool_.ValidRarities.at(Draw(context_, pool_.OddsPerRarity));
        if (mustBeElite) rarity = metagame::Rarities::Elite;
        const std::string faction =
            pool_.ValidFactions.empty() ? std::string() : pool_.ValidFactions.at(Draw(context_, pool_.OddsPerFaction));
        // Not every faction has heroes of every rarity: the rarity counts more.
        for (const bool anyFaction : {false, true}) {
            std::vector<const HeroInfo*> fitting;
            for (const HeroInfo* hero : heroes_) {
                const bool fitsFaction = anyFaction || faction.empty() || hero->Metadata.Faction == faction;
                if (fitsFaction && (rarity < 0 || hero->Metadata.Rarity == rarity)) fitting.push_back(hero);
            }
            if (!fitting.empty()) return *fitting[context_.Random()() % fitting.size()];
        }
        // Reached only when nobody in the pool has the wanted rarity. Even a draw that must be
        // elite then gives anybody, so callers look at the rarity of what they got.
        return *heroes_[context_.Random()() % heroes_.size()];
    }

    // Somebody whom the club doesn't have, unless it has nearly all.
    const HeroInfo& DrawNewcomer(bool mustBeElite) {
        const auto& club = context_.State().heroes();
        // Up to 51 draws, each with a fresh rarity and faction. The last is accepted even if the
        // club has that hero, which ends the loop for a club that has everybody.
        for (int triesLeft = 50;; --triesLeft) {
            const HeroInfo& hero = DrawHero(mustBeElite);
            const bool isNew = std::ranges::find(club, hero.Id, &protos::DataInventoryHero::iteminfoid) == club.end();
            if (isNew || triesLeft == 0) return hero;
        }
    }

private:
    RouteContext& context_;
    const MetagameHeroConfig& config_;
    // Refers to the caller's configuration, which must outlive the pool. Run keeps its own copy
    // for that long.
    const MetagameHeroConfig::PoolConfig& pool_;
    std::vector<const HeroInfo*> heroes_;
};

// One summon, from the price to what it brings.
class Summon {
public:
    Summon(RouteContext& context, std::string type, std::int32_t amount)
        : context_(context), config_(Config<MetagameHeroConfig>(context)), type_(std::move(type)), amount_(amount) {}

    protos::DataSummonResult Run() {
        const MetagameHeroConfig::SummonConfig summon = GetSummonConfig();
        // The number passed is how many heroes would be over the limit: 95 in the club, 10 to come
        // and 100 slots give 5. It is negative when there is room to spare.
        CheckRoomForRewards(context_, context_.State().heroes_size() + amount_ - GetHeroSlots(context_));
        // The price is taken from the type's own entry, because a faction summon draws by the
        // configuration of the selected faction. GetSummonConfig has already made sure that the
        // entry exists.
        const MetagameHeroConfig::SummonConfig& offer = config_.Summons.At(type_);
        Spend(context_, offer.GetCost(amount_, GetBalance(context_, offer.Cost.Currency)));
        // The first ten basic summons at once promise an elite hero.
        bool owesElite = IsBasicTen() && !context_.Player().tensummoncountbytype().contains(type_);
        // The one that the tutorial leads to must not be a double.
        const bool isFirst = type_ == "basic" && amount_ == 1 && !context_.Player().summoncountbytype().contains(type_);
        // Must come after the two promises above, which ask whether this type was counted before.
        // Counted earlier, the first summon would no longer look like the first.
        CountSummons();
        EarnTavernTokens();
        if (summon.RewardOdds.empty()) {
            Pool pool(context_, summon.Pool);
            for (std::int32_t i = 0; i < amount_; ++i) {
                // Pity is asked again for each hero, as every draw is counted for it. The promised
                // elite is forced only on the tenth draw: if the third brings one, the promise is
                // kept and the tenth is drawn like the others.
                const bool mustBeElite = IsEliteDue(context_, type_) || (owesElite && i == amount_ - 1);
                const HeroInfo& hero = isFirst ? pool.DrawNewcomer(mustBeElite) : pool.DrawHero(mustBeElite);
                const bool isElite = metagame::Rarities::IsElite(hero.Metadata.Rarity);
                if (isElite) owesElite = false;
                CountForPity(context_, type_, isElite);
                AddHero(hero, summon.Pool.OutputTier);
            }
        } else {
            for (std::int32_t i = 0; i < amount_; ++i) {
                const metagame::Reward& reward = DrawReward(summon.RewardOdds);
                // Here pity is about getting a hero at all, of whatever rarity, and not about
                // elites as in the branch above.
                CountForPity(context_, type_, reward.Category == Categories::Hero);
                AddReward(reward);
            }
        }
        Finish();
        // The result is moved out, so a Summon runs once.
        return std::move(result_);
    }

private:
    MetagameHeroConfig::SummonConfig GetSummonConfig() const {
        const auto* summon = config_.Summons.Find(type_);
        // The type comes from the request, so an unknown one is refused before anything is spent.
        // The amount must be from 1 to 100, which also bounds the loops.
        Require(summon && amount_ > 0 && amount_ <= 100, "There is no such summon");
        const auto& counts = context_.Player().summoncountbytype();
        std::int64_t earlier = 0;
        // Only basic and faction summons unlock others: 20 of one and 10 of the other pass a
        // SummonsToUnlock of 30. The limit is that of the requested type, even when the selected
        // faction's configuration is returned.
        for (const char* type : {"basic", "faction"}) earlier += counts.contains(type) ? counts.at(type) : 0;
        Require(earlier >= summon->SummonsToUnlock, "Too few summons before this one");
        return type_ == "faction" ? config_.GetFactionSummon(context_.State().datafactionsummon().selectedfaction())
                                  : *summon;
    }

    bool IsBasicTen() const { return type_ == "basic" && amount_ == 10; }

    void CountSummons() {
        protos::DataPlayer& player = context_.Player();
        (*player.mutable_summoncountbytype())[type_] += amount_;
        if (IsBasicTen()) (*player.mutable_tensummoncountbytype())[type_] = 1;
        metagame::QuestUtils::Steps steps;
        if (type_ == "basic" || type_ == "faction" || type_ == "friend") steps.emplace_back("summon_hero", amount_);
        steps.emplace_back("acquire_heroes", amount_);
        NotifyQuestSteps(context_, steps);
    }

    void EarnTavernTokens() {
        protos::DataPlayer& player = context_.Player();
        const auto& prizes = config_.TavernToken.TavernTokenPrizes;
        if (config_.TavernToken.IsValidSummonType(type_) && !prizes.empty()) {
            // After the last prize the count begins again.
            const std::int32_t cycle = std::max(prizes.back().TokenAmount, 1);
            for (std::int32_t i = 0; i < amount_; ++i) {
                // Summons are counted one by one so that buying ten at once can't jump over a
                // prize. With the last prize at 10, a count of 9 becomes 10, brings that prize and
                // is stored as 0, and the next summon makes it 1.
                const std::int32_t tokens = player.taverntokens() % cycle + 1;
                for (const auto& prize : prizes) {
                    if (prize.TokenAmount != tokens) continue;
                    extras_.insert(extras_.end(), prize.Rewards.begin(), prize.Rewards.end());
                }
                player.set_taverntokens(tokens % cycle);
            }
        }
        // Set for summons that earn no tokens too, so the answer carries the present count either
        // way.
        result_.set_profiletaverntokens(player.taverntokens());
    }

    const metagame::Reward& DrawReward(const std::vector<MetagameHeroConfig::RewardOddConfig>& rewards) {
        std::vector<std::int32_t> odds;
        // When a hero is due, other rewards get odds of 0 instead of being left out, so places
        // still match the list: odds of 70 for currency and 20 and 10 for heroes become 0, 20 and
        // 10. Without a hero in the list all are 0, and Draw gives the first entry.
        const bool mustBeHero = IsEliteDue(context_, type_);
        for (const auto& each : rewards)
            odds.push_back(mustBeHero && each.Reward.Category != Categories::Hero ? 0 : each.Odd);
        return rewards[Draw(context_, odds)].Reward;
    }

    void AddReward(const metagame::Reward& reward) {
        if (reward.Category != Categories::Hero) return extras_.push_back(reward);
        // A wish replaces which hero comes, but the tier is still that of the drawn reward.
        const std::string wished = GetWishedHero(context_, type_);
        AddHero(config_.GetHeroInfo(wished.empty() ? reward.Type : wished, "Summon"), reward.Tier);
    }

    void AddHero(const HeroInfo& info, metagame::TierType outputTier) {
        // The hero is written into the answer first, so it shows there whether it is then retired,
        // mailed or kept.
        protos::DataSummonedHeroInfo& summoned = *result_.add_datasummonedheroinfos();
        protos::DataInventoryHero& message = *summoned.mutable_hero();
        message.set_id(engine::RandomGuid());
        message.set_iteminfoid(info.Id);
        // A hero starts at the higher of the summon's tier and the lowest one for its rarity.
        message.set_tier(
            static_cast<protos::TierType>(std::max(outputTier, config_.GetInitialTierByRarity(info.Metadata.Rarity))));
        message.set_baselevel(1);
        message.set_isnew(true);
        message.set_createdat(context_.Now());
        // A common hero who retires at once takes no slot and brings no growth reward. The payment
        // is made here and also listed in the answer.
        if (context_.Player().autoretire() && metagame::Rarities::IsCommon(info.Metadata.Rarity)) {
            summoned.set_isretired(true);
            for (const auto& currency : metagame::GetRetireCashBack(config_, {std::make_shared<Hero>(message)})) {
                Earn(context_, currency);
                *summoned.add_retiredrewards() =
                    metagame::Reward(Categories::Currency, currency.Type(), currency.Amount()).ToProto();
            }
            ++retired_;
            return;
        }
        growth_.emplace_back(Categories::SeasonMax,
                             metagame::SeasonKinds::GetSeasonHeroGrowthBundleRewardKeyForHero(info.Id),
                             static_cast<std::int64_t>(message.tier()));
        // Checked for each hero, as the club grows during the summon: with 99 of 100 slots taken,
        // the first of two stays and the second is mailed. A mailed hero travels as a reward with
        // a tier, without the id made above, and isn't among the added ones.
        if (context_.State().heroes_size() >= GetHeroSlots(context_)) {
            const auto tier = static_cast<metagame::TierType>(message.tier());
            return MailExcess(context_, {Categories::Hero, info.Id, 1, tier});
        }
        *context_.State().add_heroes() = message;
        added_.push_back(message.id());
    }

    void Finish() {
        HeroList added;
        std::int64_t elite = 0;
        // Built after the draws, so that it loads the new heroes as full models. It is only read
        // and not saved, because they are in the state already.
        const Roster roster(context_);
        for (const auto& hero : roster.Heroes()) {
            if (std::ranges::find(added_, hero->Id()) == added_.end()) continue;
            added.push_back(hero);
            elite += metagame::Quests::Helper::GetAcquireEliteHeroForTier(hero->Tier());
            RaisePortrait(context_, *hero);
        }
        metagame::QuestUtils::Steps steps = metagame::QuestUtils::GetAcquireEliteHeroSteps(added, true);
        // Shard summons are left out of this step, though their heroes still count in the steps
        // above.
        if (!added.empty() && type_ != "shard_rare" && type_ != "shard_elite")
            steps.emplace_back("summon_elite_hero", elite);
        if (retired_ > 0) steps.emplace_back("retire_hero", retired_);
        NotifyQuestSteps(context_, steps);
        // Granted apart from the extras, since only the extras are shown as token rewards in the
        // answer.
        GrantRewards(context_, growth_);
        *result_.mutable_taverntokenrewards() = GrantRewards(context_, extras_);
        *result_.mutable_pockets() = GetPockets(context_);
    }

    RouteContext& context_;
    const MetagameHeroConfig& config_;
    std::string type_;
    std::int32_t amount_;
    protos::DataSummonResult result_;
    // Rewards other than drawn heroes: token prizes and what the reward odds gave. They wait for
    // Finish.
    std::vector<metagame::Reward> extras_;
    std::vector<metagame::Reward> growth_;
    // Ids of the heroes who got a place in the club. Finish uses them to tell newcomers from the
    // rest, so retired and mailed heroes must stay out.
    std::vector<std::string> added_;
    std::int64_t retired_ = 0;
};

}  // namespace

const Serve<routes::HeroSimpleSummon> simpleSummon([](RouteContext& context, const protos::SimpleSummonArgs& args) {
    protos::SimpleSummonResponse answer;
    *answer.mutable_datasummonresult() = Summon(context, args.summontype(), args.summonamount()).Run();
    return answer;
});

const Serve<routes::HeroSetAutoRetire> setAutoRetire([](RouteContext& context, const protos::SetAutoRetireArgs& args) {
    // Takes effect on later summons, where AddHero reads it. Heroes already in the club stay.
    context.Player().set_autoretire(args.autoretire());
    return protos::ResetResponse();
});

const Serve<routes::PurchaseHeroSlots> purchaseHeroSlots([](RouteContext& context, const protos::DefaultArgs&) {
    const auto& slots = Config<MetagameHeroConfig>(context).HeroSlots;
    const std::string type(metagame::Currencies::ExtraHeroSlots);
    // The balance counts slots, not purchases. With an increment of 5 and 15 slots bought, the
    // price is GetCost(3). It is worked out before Earn raises the balance.
    const std::int64_t bought = GetBalance(context, type);
    Require(slots.IsMoreForSale(bought), "There are no more hero slots to buy");
    Spend(context, slots.GetCost(bought / slots.SlotsIncrement));
    Earn(context, {type, slots.SlotsIncrement});
});

}  // namespace server

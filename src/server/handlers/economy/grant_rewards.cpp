/*
 * Brings rewards into the player's state and builds the answer that tells of them. The public
 * functions differ in the time of collection they pass to GiveAll, which runs one Grant, compares
 * the player's levels before and after it, and grants what new levels bring. Within a Grant, gear,
 * premium and experience are booked at once, while currencies and season scores are summed and
 * booked after the loop. A Grant serves for one call of Give, since that call moves the answer out
 * of it.
 */
#include "server/handlers/economy/grant_rewards.h"

#include <algorithm>
#include <optional>
#include <string>
#include <utility>

#include "engine/core/log.h"
#include "engine/device/guid.h"
#include "metagame/economy/currencies/metagame_currencies_config.h"
#include "metagame/economy/premium/premium_kinds.h"
#include "metagame/economy/rewards/reward_rules.h"
#include "metagame/economy/rewards/rewards_output.h"
#include "metagame/economy/seasons/player_seasons.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/heroes/hero/hero_rules.h"
#include "metagame/progression/events/event_facts.h"
#include "metagame/progression/events/metagame_events_config.h"
#include "protocol/data_season.pb.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/chests.h"
#include "server/handlers/economy/excess_mail.h"
#include "server/handlers/monthly_card/cards.h"
#include "server/handlers/player/progress.h"
#include "server/handlers/player_events/player_events.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace Categories = metagame::Categories;
using metagame::GearList;
using metagame::Hero;
using metagame::HeroList;
using metagame::Reward;

namespace {

// One grant, while it reaches the player's state.
class Grant {
public:
    Grant(RouteContext& context, std::optional<std::int64_t> collectedAt)
        : context_(context),
          collectedAt_(collectedAt),
          heroes_(Config<metagame::MetagameHeroConfig>(context)),
          gears_(Config<metagame::MetagameGearConfig>(context)),
          seasons_(context.Own<protos::DataSeasons>()) {}

    ProtoRewards Give(const std::vector<Reward>& rewards) {
        // Taken before anything is given: the equipment of trial heroes is measured by the heroes
        // the player had until now, not by those who arrive in this grant.
        const HeroList best = BestHeroes();
        std::vector<Reward> heroes;
        for (const Reward& reward :
             metagame::RewardRules::SplitRewards(rewards, heroes_, best, context_.Now(), "server")) {
            const bool isHero = reward.Category == Categories::Hero || reward.Category == Categories::TrialHero;
            isHero ? heroes.push_back(reward) : GiveOne(reward);
        }
        // Each currency reaches Earn as one sum, so a grant sends at most one letter of excess for
        // it. With a limit of 100 and a balance of 90, two rewards of 20 fill the balance and mail
        // 30 together, not 10 and then 20.
        for (const auto& [type, amount] : currencies_) Earn(context_, {type, amount});
        // They come last: VIP points and places in the squad make room for them.
        for (const Reward& hero : heroes) GiveHero(hero, best);
        // Heroes must have been given by now, because GiveHero adds to maxScores_ as well.
        seasons_.EarnScore(scores_);
        seasons_.EarnMaxScore(maxScores_);
        // seasons_ was built from this record when the Grant began. Scores and season premiums
        // earned since then reach the player's data with this call.
        seasons_.SaveTo(context_.Own<protos::DataSeasons>());
        if (!acquired_.empty()) {
            NotifyQuestSteps(context_, metagame::QuestUtils::GetAcquireEliteHeroSteps(acquired_, true));
        }
        return std::move(given_);
    }

private:
    // Branches that return here either add their own entries to the answer or tell nothing. The
    // others go on to AddMessages at the end, so a new category must do one or the other, not
    // both.
    void GiveOne(const Reward& reward) {
        if (reward.Category == Categories::Currency) {
            // Letters and orders can outlast what is in them; the rest of it still comes.
            if (!Config<metagame::MetagameCurrenciesConfig>(context_).FindCurrencyConfig(reward.Type)) {
                return engine::LogError("There is no currency '{}' to give any more", reward.Type);
            }
            // Currency of an event that had ended by then is dropped whole: it reaches neither the
            // balance, nor a season's score, nor the answer.
            if (collectedAt_ && IsOfEventThatIsOver(reward.Type, *collectedAt_)) return;
            currencies_[reward.Type] += reward.Amount;
            // A season may be tied to a currency, and then 30 of the currency are also 30 points
            // of score.
            for (const auto& season : seasons_.WithLinkedCurrency()) {
                if (season->Config.LinkedCurrencyType == reward.Type) scores_[season->Kind] += reward.Amount;
            }
        } else if (reward.Category == Categories::Profile) {
            protos::DataPlayer& player = context_.Player();
            // Only the experience is raised here. GiveAll finds out afterwards whether it was
            // enough for a new level.
            if (reward.Type == "exp") player.set_exp(player.exp() + reward.Amount);
            if (reward.Type == "vip_exp") player.set_vipexp(player.vipexp() + reward.Amount);
        } else if (reward.Category == Categories::Gear) {
            return GiveGear(reward);
        } else if (reward.Category == Categories::Chest) {
            return GiveChest(reward);
        } else if (reward.Category == Categories::Premium) {
            GivePremium(reward);
        } else if (reward.Category == Categories::MonthlyCard) {
            AddMonthlyCard(context_, reward.Type);
        } else if (reward.Category == Categories::Season) {
            scores_[reward.Type] += reward.Amount;
        } else if (reward.Category == Categories::SeasonMax) {
            // The highest value counts, not the sum: 3 and 5 make 5, whatever their order.
            maxScores_[reward.Type] = std::max(maxScores_[reward.Type], reward.Amount);
        }
        metagame::AddMessages(given_, reward);
    }

    bool IsOfEventThatIsOver(const std::string& currencyType, std::int64_t at) {
        const auto& ofEvents = Config<metagame::MetagameCurrenciesConfig>(context_).EventsCurrencies;
        // Currencies that aren't listed for events can't be over, and need no look at the
        // calendar.
        if (std::ranges::count(ofEvents, currencyType, &metagame::MetagameCurrenciesConfig::CurrencyConfig::Type) ==
            0) {
            return false;
        }
        const metagame::EventFacts facts{Config<metagame::MetagameEventsConfig>(context_),
                                         Config<metagame::MetagameFeatureFlagConfig>(context_),
                                         GetReachedStageId(context_)};
        // The player's events and what they drop are both asked for the same moment, so a reward
        // collected just before the end still counts when the request arrives after it.
        const auto dropping = facts.GetDroppingCurrencies(GetPlayerEvents(context_, at), at);
        return std::ranges::find(dropping, currencyType) == dropping.end();
    }

    void GiveHero(const Reward& reward, const HeroList& best) {
        // One that waits in the mailbox has no id yet.
        *given_.Add() = reward.ToProto();
        // The room is counted anew for each hero, as the list grows with every one added. With two
        // places left and three heroes, the third goes to the mailbox, though the answer has
        // already told of it.
        if (context_.State().heroes_size() >= GetHeroSlots(context_)) return MailExcess(context_, reward);

        protos::DataInventoryHero& hero = *context_.State().add_heroes();
        hero.set_id(engine::RandomGuid());
        hero.set_iteminfoid(reward.Type);
        hero.set_tier(static_cast<protos::TierType>(reward.Tier));
        hero.set_baselevel(1);
        hero.set_createdat(context_.Now());
        // The entry added at the top of this method is still the last one, so the id lands on the
        // right hero.
        given_.rbegin()->set_id(hero.id());
        if (reward.Category == Categories::TrialHero) {
            // A trial hero leaves the method here, with borrowed equipment but without a portrait,
            // a quest step or a season score.
            hero.set_isresonated(true);
            hero.set_expiresat(reward.UnixExpiresAt);
            return EquipTrialHero(reward, hero.id(), best);
        }
        hero.set_isnew(AddPortrait(reward));
        // Collected for the quest steps that Give reports once all heroes are in. The hero's
        // fields have to be set before this, because the Hero is built from them.
        acquired_.push_back(std::make_shared<Hero>(hero));
        metagame::HeroEnricher(heroes_, gears_).EnrichHero(*acquired_.back(), 1);
        const std::string key = metagame::SeasonKinds::GetSeasonHeroGrowthBundleRewardKeyForHero(reward.Type);
        // The score for this hero is the highest tier received, so a lower copy in the same grant
        // doesn't reduce it.
        maxScores_[key] = std::max(maxScores_[key], static_cast<std::int64_t>(reward.Tier));
    }

    // Whether the player never had such a hero.
    bool AddPortrait(const Reward& reward) {
        auto& portraits = *context_.State().mutable_dataportrait();
        const auto tier = static_cast<protos::TierType>(reward.Tier);
        const auto known = std::ranges::find(portraits, reward.Type, &protos::DataPortrait::iteminfoid);
        if (known != portraits.end()) {
            // The tier only rises: a later copy of a lower tier leaves the record as it is.
            if (known->maxtier() < tier) known->set_maxtier(tier);
            // A hero who has a portrait but hasn't been looked at yet still counts as new.
            return !known->seenhero();
        }
        protos::DataPortrait& portrait = *portraits.Add();
        portrait.set_iteminfoid(reward.Type);
        portrait.set_maxtier(tier);
        return true;
    }

    void EquipTrialHero(const Reward& reward, const std::string& heroId, const HeroList& best) {
        // The player's gear is gathered before the new pieces are added, so the trial hero's own
        // equipment has no part in the average.
        GearList worn;
        for (const protos::DataGear& data : context_.State().datagears()) {
            worn.push_back(std::make_shared<metagame::Gear>(data));
            metagame::GearEnricher(gears_).Enrich(*worn.back());
        }
        const std::int32_t tier = metagame::RewardRules::GetAverageGearTier(best, worn);
        for (const auto& gear : metagame::RewardRules::MakeTrialGears(reward, heroId, tier, heroes_, gears_)) {
            protos::DataGear& data = *context_.State().add_datagears();
            data.set_id(gear->Id());
            data.set_iteminfoid(gear->GearKey());
            data.set_heroid(gear->HeroId());
            data.set_hasfactionbonus(gear->HasFactionBonus());
            data.set_exp(gear->Exp());
            // Each borrowed piece carries an end of its own, taken from what MakeTrialGears set.
            data.set_expiresat(gear->UnixExpiresAt());
            data.set_createdat(context_.Now());
        }
    }

    // The answer tells the gear instead of the chest, and the game shows it in the chest's place.
    void GiveChest(const Reward& chest) {
        const std::vector<Reward> content = OpenChest(context_, chest);
        // Without this entry, a chest that yields no gear would be missing from the answer
        // altogether.
        if (content.empty()) *given_.Add() = chest.ToProto();
        for (const Reward& gear : content) GiveGear(gear);
    }

    // Makes exactly one piece and doesn't look at the reward's amount. Whoever wants to give three
    // pieces has to pass three rewards, as OpenChest does for sets.
    void GiveGear(const Reward& reward) {
        protos::DataGear& gear = *context_.State().add_datagears();
        gear.set_id(engine::RandomGuid());
        gear.set_iteminfoid(reward.Type);
        gear.set_faction(reward.Faction);
        // The word "random" asks for a faction to be drawn. It must not stay on the piece, so the
        // one drawn replaces it.
        if (reward.Faction == "random") {
            const auto& factions = metagame::Factions::FactionList;
            gear.set_faction(std::string(factions[context_.Random()() % std::size(factions)]));
        }
        gear.set_isnew(true);
        gear.set_createdat(context_.Now());
        *given_.Add() = reward.ToProto();
        given_.rbegin()->set_id(gear.id());
        // The reward itself may still say "random", so the answer takes the faction from the piece
        // that was made.
        given_.rbegin()->set_faction(gear.faction());
    }

    void GivePremium(const Reward& reward) {
        // Season premiums are kept with the seasons and get no entry among the statuses below.
        if (metagame::PremiumKinds::IsSeason(reward.Type)) return seasons_.EarnPremium(reward.Type, context_.Now());
        auto& statuses = *context_.State().mutable_datapremium()->mutable_status();
        const auto held = std::ranges::find(statuses, reward.Type, &protos::PremiumStatus::kind);
        protos::PremiumStatus& status = held == statuses.end() ? *statuses.Add() : *held;
        status.set_kind(reward.Type);
        // Amounts add up: a player who holds 2 and receives 1 has 3. A new entry begins at zero.
        status.set_amount(status.amount() + reward.Amount);
    }

    HeroList BestHeroes() const {
        HeroList heroes;
        for (const protos::DataInventoryHero& hero : context_.State().heroes())
            heroes.push_back(std::make_shared<Hero>(hero));
        return metagame::GetTop5NonTrialHeroesByBaseLevel(heroes);
    }

    RouteContext& context_;
    const std::optional<std::int64_t> collectedAt_;  // nothing for what is owed
    const metagame::MetagameHeroConfig& heroes_;
    const metagame::MetagameGearConfig& gears_;
    metagame::PlayerSeasons seasons_;
    base::OrderedMap<std::string, std::int64_t> currencies_;
    metagame::SeasonScores scores_;
    metagame::SeasonScores maxScores_;
    HeroList acquired_;
    ProtoRewards given_;
};

// Clients that didn't know the rewards beforehand find those of the new levels among them.
void AddLevelUpReward(ProtoRewards& given, const Reward& reward) {
    // Looks for a reward of the same category and type. If the answer already tells of 50 of a
    // currency and the level brings 20 more, that entry becomes 70; otherwise the reward gets an
    // entry of its own.
    const auto same = std::ranges::find_if(given, [&](const protos::Reward& other) {
        return other.category() == reward.Category && other.type() == reward.Type;
    });
    if (same == given.end()) {
        *given.Add() = reward.ToProto();
    } else {
        same->set_amount(Reward(reward.Category, reward.Type, reward.Amount + same->amount()).ToProto().amount());
    }
}

ProtoRewards GiveAll(RouteContext& context, const std::vector<Reward>& rewards,
                     std::optional<std::int64_t> collectedAt) {
    const auto& levels = Config<metagame::MetagamePlayerLevelConfig>(context);
    const auto& vipLevels = Config<metagame::MetagameVIPConfig>(context);
    // Both levels have to be read before the grant, which raises the experience they are worked
    // out from.
    const std::int32_t previousLevel = levels.GetLevel(context.Player().exp());
    const std::int32_t previousVipLevel = vipLevels.GetVIPLevel(context.Player().vipexp());
    ProtoRewards given = Grant(context, collectedAt).Give(rewards);
    const std::int32_t gained = levels.GetLevel(context.Player().exp()) - previousLevel;
    if (gained > 0) NotifyQuestStep(context, "reach_player_level");
    if (vipLevels.GetVIPLevel(context.Player().vipexp()) > previousVipLevel)
        NotifyQuestStep(context, "reach_vip_level");
    if (gained > 0 && !levels.LevelUpReward.Type.empty()) {
        // The reward is due for each level gained: from level 4 to 6 it is given twice over, in
        // one piece.
        const Reward reward = levels.LevelUpReward.Multiply(gained);
        // This runs through GiveAll again, so a reward that itself brought a new level would be
        // followed by the next one. The nested answer isn't used, which is why the reward is added
        // to given below.
        GrantRewards(context, {reward});
        AddLevelUpReward(given, reward);
    }
    return given;
}

}  // namespace

ProtoRewards GrantRewards(RouteContext& context, const std::vector<Reward>& rewards) {
    // Counts as collected now, so currency of an event that is already over isn't given.
    return GrantRewards(context, rewards, context.Now());
}

ProtoRewards GrantRewards(RouteContext& context, const std::vector<Reward>& rewards, std::int64_t collectedAt) {
    return GiveAll(context, rewards, collectedAt);
}

ProtoRewards GrantOwedRewards(RouteContext& context, const std::vector<Reward>& rewards) {
    // Without a time of collection, GiveOne skips the question whether an event is over.
    return GiveAll(context, rewards, std::nullopt);
}

}  // namespace server

/*
 * Keeps the player's seasons in two lists, those running and those that ended with prizes in them.
 * UpdateSeasons moves seasons from the first to the second, has the prizes of non-passes mailed,
 * and opens what the configuration and CanOpen allow; a refresh and the requests about expired
 * rewards run it first. Rewards are taken through Collect, which marks them in the saved season
 * before GrantRewards pays them. SeasonMemory is shared too: it remembers pack offers that are
 * over and whether the client was already told to refresh.
 */
#include "server/handlers/seasons/seasons.h"

#include <algorithm>
#include <string>

#include "foundation/time/date_time.h"
#include "metagame/economy/seasons/metagame_seasons_config.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/economy/store/metagame_pack_offer_config.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/progression/events/metagame_events_config.h"
#include "protocol/data_season.pb.h"
#include "protocol/routes/custom_store.h"
#include "protocol/routes/seasons.h"
#include "protocol/simple_bool.pb.h"
#include "protocol/store/store_content.pb.h"
#include "server/handlers/economy/client_time.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/player_events/player_events.h"
#include "server/handlers/seasons/left_prizes.h"
#include "server/handlers/store/catalogue.h"
#include "server/handlers/store/play_money.h"
#include "server/handlers/store/player_store.h"
#include "server/moments.h"
#include "server/records/store.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using metagame::MetagameSeasonsConfig;
using metagame::PlayerSeason;

namespace {

// A hundred years of 365 days stand for a season without a duration, so comparisons with the end
// need no special case. That is 3,153,600,000 seconds, more than a signed 32-bit number holds,
// hence the 64-bit factor in front.
constexpr std::int64_t ForGood = std::int64_t{100} * 365 * foundation::SecondsPerDay;

void AddLane(google::protobuf::RepeatedPtrField<protos::LaneReward>& lane,
             const std::vector<MetagameSeasonsConfig::LaneEntryConfig>& entries) {
    for (const auto& entry : entries) {
        protos::LaneReward& step = *lane.Add();
        step.set_progress(entry.Progress);
        for (const auto& reward : entry.Rewards) *step.add_rewards() = reward.ToProto();
        // The list serves as an optional value: when it is empty, newproduct stays unset, and that
        // is how tryCreateSeasonStoreProduct recognises an entry that isn't sold.
        for (const auto& sold : entry.NewProduct) {
            protos::DataStoreProductCreation& product = *step.mutable_newproduct();
            product.set_type("dynamic");
            product.set_sectionid(sold.SectionId);
            product.mutable_price()->set_sku(sold.Price.Sku);
            for (const auto& [type, amount] : sold.Price.Currencies) {
                auto& currency = *product.mutable_price()->add_currencies();
                currency.set_key(type);
                currency.set_value(amount);
            }
            for (const auto& reward : sold.Rewards) *product.add_rewards() = reward.ToProto();
            // An initial supply of 0 means that the product isn't limited.
            product.set_issupplylimited(sold.InitialSupply > 0);
            product.set_initialsupply(sold.InitialSupply);
            product.set_discountratio(sold.DiscountRatio);
        }
    }
}

void AddLanes(protos::RewardsLane& lanes, const MetagameSeasonsConfig::LanesConfig& config) {
    AddLane(*lanes.mutable_freelane(), config.FreeLane);
    AddLane(*lanes.mutable_premiumlane(), config.PremiumLane);
}

// The key of the live event that a season belongs to and is named after; empty for other seasons.
std::string GetEventKey(const RouteContext& context, const std::string& kind) {
    for (const auto& event : Config<metagame::MetagameEventsConfig>(context).GetAllEvents()) {
        // An event may have two seasons: one with the event's own key and one with "_tier" after
        // it. Both lead back to the same event.
        if (kind == event.EventKey || kind == event.EventKey + "_tier") return event.EventKey;
    }
    return {};
}

// The bundles of a hero's growth count from the tier that the player's best such hero has.
std::uint32_t GetFirstScore(RouteContext& context, const std::string& eventKey) {
    std::uint32_t score = 0;
    for (const protos::DataInventoryHero& hero : context.State().heroes()) {
        const std::string key = metagame::SeasonKinds::GetSeasonHeroGrowthBundleRewardKeyForHero(hero.iteminfoid());
        // Heroes that expire don't count. With lasting heroes of tiers 3 and 5 and an expiring one
        // of tier 7, the score is 5; without a matching hero it is 0.
        if (key == eventKey && hero.expiresat() == 0) score = std::max(score, static_cast<std::uint32_t>(hero.tier()));
    }
    return score;
}

// Builds a new season without storing it. The lanes are copied from the configuration into the
// season, so later steps, such as selling an entry, work on the season's own copy and can write to
// it.
protos::PlayerSeason Open(RouteContext& context, const MetagameSeasonsConfig::SeasonConfig& config) {
    const std::int64_t now = context.Now();
    protos::PlayerSeason season;
    season.set_kind(config.Kind);
    season.set_startsat(now);
    season.set_endsat(now + (config.Duration > 0 ? config.Duration : ForGood));
    // The event's own times replace those counted from now, so a season opened late in its event
    // still ends with it.
    if (const auto* event = FindPlayerEvent(context, GetEventKey(context, config.Kind))) {
        season.set_startsat(event->eventstart());
        season.set_endsat(event->eventend());
        season.set_score(GetFirstScore(context, event->eventkind()));
    }
    protos::PlayerSeasonConfig& track = *season.mutable_config();
    track.set_rewardsamount(config.RewardsAmount);
    track.set_rewardsfirstscore(config.RewardsFirstScore);
    track.set_rewardsscorestep(config.RewardsScoreStep);
    track.set_improvedrewardsfrequency(config.ImprovedRewardsFrequency);
    track.set_linkedcurrencytype(config.LinkedCurrencyType);
    AddLanes(*track.mutable_rewards()->mutable_basicrewards(), config.StaticRewards.BasicRewards);
    AddLanes(*track.mutable_rewards()->mutable_improvedrewards(), config.StaticRewards.ImprovedRewards);
    return season;
}

// The season of an event runs while the event does. Pack offers come once, when the player is far enough; all other
// seasons follow each other.
bool CanOpen(RouteContext& context, const std::string& kind) {
    // For a season of an event this decides alone; the conditions for pack offers below are not
    // looked at.
    if (const std::string event = GetEventKey(context, kind); !event.empty()) return FindPlayerEvent(context, event);
    if (!metagame::SeasonKinds::IsPackOfferKind(kind)) return true;
    const auto& past = context.Own<records::SeasonMemory>().past_offers();
    // UpdateSeasons adds a pack offer to this list when it closes, which keeps the offer from
    // opening a second time.
    if (std::ranges::find(past, kind) != past.end()) return false;
    const auto& config = Config<metagame::MetagamePackOfferConfig>(context);
    const std::string category = config.GetCategory(kind);
    const std::int64_t value = config.GetPackItemFromSeasonKind(kind).RequirementValue;
    // The requirement's unit depends on the category: a campaign stage, a tower stage or, for the
    // remaining categories, money spent. Reaching the value exactly is enough.
    if (category == "campaign") return context.Player().campaignstageid() >= value;
    if (category == "tower") return context.Player().worldtowerstageid() >= value;
    return GetMoneySpent(context) >= static_cast<double>(value);
}

std::int32_t VipLevel(RouteContext& context) {
    return Config<metagame::MetagameVIPConfig>(context).GetVIPLevel(context.Player().vipexp());
}

// Gives a pointer into the list itself, so changes through it are kept. It is null when the kind
// isn't there, and no longer valid once that entry is deleted.
protos::PlayerSeason* Find(protos::DataSeasons& seasons, const std::string& kind) {
    auto& all = *seasons.mutable_seasons();
    const auto season = std::ranges::find(all, kind, &protos::PlayerSeason::kind);
    return season == all.end() ? nullptr : &*season;
}

// What is reached and not collected in a saved season.
std::vector<metagame::Reward> Collect(RouteContext& context, protos::PlayerSeason& saved) {
    // Collecting advances the indices of this working object. They must be copied back into the
    // saved season, or the same rewards could be collected again with the next request.
    PlayerSeason season(saved);
    std::vector<metagame::Reward> rewards = season.CollectRewards(VipLevel(context));
    saved.set_collectedrewardsindex(season.CollectedRewardsIndex);
    saved.set_collectedpremiumrewardsindex(season.CollectedPremiumRewardsIndex);
    return rewards;
}

// What was bought for a season ends with it.
void OfferPassAgain(RouteContext& context, const std::string& kind) {
    // Renews the store sections tied to this kind, so that the next season of the kind can be
    // bought anew, and has the client reload its store.
    for (const StoreCatalogue::Section& section : GetCatalogue(context).Sections) {
        if (section.Season != kind) continue;
        RenewSection(context, section.Id);
        context.Push<routes::RefreshStorePush>(context.PlayerId(), {});
    }
}

}  // namespace

protos::DataSeasons& GetSeasons(RouteContext& context) {
    return context.Own<protos::DataSeasons>();
}

protos::DataSeasons& GetEndedSeasons(RouteContext& context) {
    // The running seasons already occupy the player's DataSeasons record, so the ended ones live
    // inside a record of another type.
    return *context.Own<protos::RefreshSeasonsResponse>().mutable_dataseasons();
}

bool UpdateSeasons(RouteContext& context) {
    auto& memory = context.Own<records::SeasonMemory>();
    // From here on tellOfNews may speak again, since this update deals with whatever it announced.
    memory.set_told_of_news(false);
    bool hasChanged = false;
    // One that ended by a clock that ran ahead has ended all the same.
    for (protos::PlayerSeason& ended : *GetEndedSeasons(context).mutable_seasons()) {
        ended.set_endsat(NoLaterThan(context.Now() - 1, ended.endsat()));
    }
    auto& seasons = *GetSeasons(context).mutable_seasons();
    // Goes backwards, so that deleting an entry doesn't shift those still to be visited.
    for (int i = seasons.size(); --i >= 0;) {
        const auto [start, end] = BegunBy(context.Now(), seasons[i].startsat(), seasons[i].endsat());
        seasons[i].set_startsat(start);
        seasons[i].set_endsat(end);
        // One whose event was opened by a clock that ran ahead goes with it.
        const std::string event = GetEventKey(context, seasons[i].kind());
        const bool isThere = event.empty() || FindPlayerEvent(context, event);
        // The end is inclusive: a season that ends at 200 still runs at 200 and closes at 201. A
        // season of an event also closes when the player no longer has that event.
        if (context.Now() <= end && isThere) continue;
        hasChanged = true;
        // Comes before the check for prizes and the copy into the ended list, so that both see
        // whatever it changes in the season.
        DeliverToSeason(context, seasons[i].kind());
        // A season with nothing left to collect isn't kept among the ended ones.
        if (PlayerSeason(seasons[i]).HasPrizeToCollect(VipLevel(context))) {
            *GetEndedSeasons(context).add_seasons() = seasons[i];
        }
        if (metagame::SeasonKinds::IsPackOfferKind(seasons[i].kind())) memory.add_past_offers(seasons[i].kind());
        OfferPassAgain(context, seasons[i].kind());
        // Deleted last, because the steps above still read the kind and the contents from this
        // entry.
        seasons.DeleteSubrange(i, 1);
    }
    // Runs after the closing loop, so prizes of seasons that ended just now are mailed in this
    // same update.
    MailLeftPrizes(context);
    for (const auto& config : Config<MetagameSeasonsConfig>(context).Seasons) {
        // As closing came first, a kind that has just ended is no longer found here and can start
        // its next season at once, provided CanOpen agrees.
        const bool isNew = !Find(GetSeasons(context), config.Kind) && CanOpen(context, config.Kind);
        if (!isNew) continue;
        hasChanged = true;
        *seasons.Add() = Open(context, config);
    }
    return hasChanged;
}

// While the player is online, asks the client to refresh when a season is over or a pack offer has
// come within reach. It changes no season itself. The flag limits this to one push until
// UpdateSeasons runs again; without it the push would be repeated for as long as the news stands.
const WhilePlaying tellOfNews([](RouteContext& context) {
    auto& memory = context.Own<records::SeasonMemory>();
    if (memory.told_of_news()) return;
    protos::DataSeasons& seasons = GetSeasons(context);
    // Matches the rule in UpdateSeasons, where a season still runs in its last second; a looser
    // test would announce an end that the refresh then doesn't find.
    const auto isOver = [&](const protos::PlayerSeason& season) { return season.endsat() < context.Now(); };
    const auto isNewOffer = [&](const MetagameSeasonsConfig::SeasonConfig& season) {
        // Mere progress or spending can make a pack offer available in the middle of play, which
        // no season's end would reveal.
        return metagame::SeasonKinds::IsPackOfferKind(season.Kind) && !Find(seasons, season.Kind) &&
               CanOpen(context, season.Kind);
    };
    if (std::ranges::none_of(seasons.seasons(), isOver) &&
        std::ranges::none_of(Config<MetagameSeasonsConfig>(context).Seasons, isNewOffer)) {
        return;
    }
    memory.set_told_of_news(true);
    context.Push<routes::RefreshSeasonPush>(context.PlayerId(), {});
});

// Updating first keeps seasons that are over out of the answer and puts the newly opened ones in.
const Serve<routes::SeasonsRefresh> refreshSeasons([](RouteContext& context, const protos::DefaultArgs&) {
    UpdateSeasons(context);
    protos::RefreshSeasonsResponse answer;
    *answer.mutable_dataseasons() = GetSeasons(context);
    return answer;
});

// Collects from the season that the player was looking at, which may have ended before the request
// arrived. Unlike the requests for expired rewards it doesn't update the seasons first.
const Serve<routes::SeasonsCollectRewards> collectSeasonRewards([](RouteContext& context,
                                                                   const protos::CollectSeasonRewards& args) {
    protos::PlayerSeason* season = Find(GetSeasons(context), args.kind());
    const std::int64_t collectedAt = GetCollectTime(context, args.unixclientnow());
    // One that has ended on the way here still counts.
    auto& ended = *GetEndedSeasons(context).mutable_seasons();
    const auto meant = std::ranges::find_if(ended, [&](const protos::PlayerSeason& each) {
        // The kind alone isn't enough, as a following season can have the same one. If one ran
        // from 100 to 200 and the next began at 201, a collection at 190 goes to the ended season
        // and one at 205 to the running one.
        return each.kind() == args.kind() && each.startsat() <= collectedAt && collectedAt <= each.endsat();
    });
    if (meant != ended.end()) season = &*meant;
    Require(season, "No season " + args.kind());
    const std::vector<metagame::Reward> rewards = Collect(context, *season);
    // An ended season stays in the list while it still holds a prize. After the erase, season
    // points to nothing usable, which is why the rewards were taken out beforehand.
    if (meant != ended.end() && !PlayerSeason(*season).HasPrizeToCollect(VipLevel(context))) ended.erase(meant);
    protos::RewardsResponse answer;
    *answer.mutable_rewards() = GrantRewards(context, rewards);
    return answer;
});

// Tells whether an ended season of this kind still holds prizes that can't be collected the
// ordinary way any more.
const Serve<routes::SeasonsHasExpiredRewards> hasExpiredRewards([](RouteContext& context,
                                                                   const protos::CollectSeasonRewards& args) {
    UpdateSeasons(context);
    protos::BoolResponse answer;
    // Whoever asked before the end may still have collected.
    const std::int64_t askedAt = GetCollectTime(context, args.unixclientnow());
    answer.set_result(std::ranges::any_of(GetEndedSeasons(context).seasons(), [&](const protos::PlayerSeason& season) {
        // For a season that ended at 200, asking at 200 gives false, since collectSeasonRewards
        // still accepts that moment; asking at 201 gives true.
        return season.kind() == args.kind() && season.endsat() < askedAt;
    }));
    return answer;
});

const Serve<routes::SeasonsCollectExpiredRewards> collectExpiredRewards([](RouteContext& context,
                                                                           const protos::CollectSeasonRewards& args) {
    // This also mails the prizes of seasons that aren't passes and removes them from the ended
    // list, so passes are what remains to be collected below.
    UpdateSeasons(context);
    std::vector<metagame::Reward> rewards;
    auto& ended = *GetEndedSeasons(context).mutable_seasons();
    for (int i = 0; i < ended.size();) {
        if (ended[i].kind() != args.kind()) {
            ++i;
            continue;
        }
        // Several ended seasons of the same kind are emptied into one answer, and each is deleted
        // once its rewards are out.
        for (auto& reward : Collect(context, ended[i])) rewards.push_back(std::move(reward));
        ended.DeleteSubrange(i, 1);
    }
    protos::RewardsResponse answer;
    *answer.mutable_rewards() = GrantRewards(context, rewards);
    return answer;
});

// Puts the product that sells an entry into the player's store, once.
const Serve<routes::TryCreateSeasonStoreProduct> tryCreateSeasonStoreProduct(
    [](RouteContext& context, const protos::TryCreateSeasonStoreProductArgs& args) {
        // Looks among the running seasons alone; an ended one sells nothing more.
        protos::PlayerSeason* season = Find(GetSeasons(context), args.kind());
        Require(season, "No season " + args.kind());
        protos::RewardsLane& lanes = *season->mutable_config()->mutable_rewards()->mutable_basicrewards();
        auto& lane = args.ispremiumlane() ? *lanes.mutable_premiumlane() : *lanes.mutable_freelane();
        const bool exists = args.productindex() >= 0 && args.productindex() < lane.size();
        // The range is tested before the lane is indexed, and the && keeps that order.
        Require(exists && lane[args.productindex()].has_newproduct(), "An entry that isn't sold");
        protos::LaneReward& entry = lane[args.productindex()];
        // The id saved in the entry is what makes a repeated request return the same product
        // instead of adding another. The product is given the season's end as its own.
        if (entry.productid().empty()) {
            const std::string id = AddProduct(context, entry.newproduct(), season->endsat());
            entry.set_productid(id);
        }
        protos::TryCreateSeasonStoreProductResponse answer;
        answer.set_productid(entry.productid());
        return answer;
    });

}  // namespace server

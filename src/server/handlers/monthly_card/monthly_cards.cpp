/*
 * Keeps the player's monthly cards and pays out their daily rewards. Log-in gives both kinds an
 * entry in the state, and the rest builds on that: GetMonthlyCard turns an entry into a model, the
 * model is extended or collected from, and SaveMonthlyCard writes it back. The model is a working
 * copy, so a change that isn't saved is lost.
 */
#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "protocol/collect_monthly_card_daily_rewards.pb.h"
#include "protocol/get_monthly_cards.pb.h"
#include "protocol/routes/monthly_card.h"
#include "server/handlers/economy/client_time.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/monthly_card/cards.h"
#include "server/moments.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using metagame::MonthlyCard;

namespace {

// The reference leads into the player's state, so SaveMonthlyCard can write through it.
protos::DataMonthlyCard& FindCard(RouteContext& context, const std::string& cardKey) {
    auto& cards = *context.State().mutable_datamonthlycards();
    const auto card = std::ranges::find(cards, cardKey, &protos::DataMonthlyCard::monthlycardkey);
    Require(card != cards.end(), "No monthly card " + cardKey);
    return *card;
}

const AtLogin addCards([](RouteContext& context) {
    auto& cards = *context.State().mutable_datamonthlycards();
    for (const std::string_view key : {MonthlyCard::Standard, MonthlyCard::Deluxe}) {
        // An entry that exists keeps its data, and repeated log-ins add no second one under the
        // same key.
        if (std::ranges::count(cards, key, &protos::DataMonthlyCard::monthlycardkey) > 0) continue;
        cards.Add()->set_monthlycardkey(std::string(key));
    }
    const std::int64_t today = foundation::SafeClock::Midnight(context.Now());
    // Goes over the older entries as well as those just added, with today's midnight as the limit
    // for the last day of collection.
    for (protos::DataMonthlyCard& card : cards) {
        card.set_unixlastcollectedday(NoLaterThan(today, card.unixlastcollectedday()));
    }
});

}  // namespace

const metagame::MetagameStoreConfig::MonthlyCardConfig* FindMonthlyCardConfig(RouteContext& context,
                                                                              const std::string& cardKey) {
    const auto& config = Config<metagame::MetagameStoreConfig>(context);
    // Newer servers have their own cards from the start, under the same names.
    const auto* newer = context.Player().servernumber() < 7 ? nullptr : config.GetMonthlyCardConfig(cardKey + "_v2");
    // Falls back to the plain key where there is no "_v2" card, so a player on server 7 still gets
    // a card that is configured only once. A key unknown in both forms gives null.
    return newer ? newer : config.GetMonthlyCardConfig(cardKey);
}

MonthlyCard GetMonthlyCard(RouteContext& context, const std::string& cardKey) {
    MonthlyCard card(FindCard(context, cardKey), Config<metagame::MetagameStoreConfig>(context));
    // Puts the card for this player's server in place of the one the constructor chose. Without
    // one, the model stays as it was built.
    if (const auto* config = FindMonthlyCardConfig(context, cardKey)) card.Config = *config;
    return card;
}

void SaveMonthlyCard(RouteContext& context, const MonthlyCard& card) {
    card.SaveTo(FindCard(context, card.MonthlyCardKey));
}

void AddMonthlyCard(RouteContext& context, const std::string& cardKey) {
    MonthlyCard card = GetMonthlyCard(context, cardKey);
    card.Extend(context.Now());
    SaveMonthlyCard(context, card);
}

const Serve<routes::GetMonthlyCards> getMonthlyCards([](RouteContext& context, const protos::DefaultArgs&) {
    protos::GetMonthlyCardsResponse answer;
    *answer.mutable_datamonthlycards() = context.State().datamonthlycards();
    return answer;
});

const Serve<routes::CollectMonthlyCardDailyRewards> collectMonthlyCardDailyRewards(
    [](RouteContext& context, const protos::CollectMonthlyCardDailyRewardsArgs& args) {
        MonthlyCard card = GetMonthlyCard(context, args.monthlycardkey());
        const std::vector<metagame::Reward> rewards =
            card.CollectDailyRewards(CheckClientTime(context, args.unixclientnow()));
        // An empty list refuses the request before the card is saved or anything is granted.
        Require(!rewards.empty(), "Nothing to collect today");
        SaveMonthlyCard(context, card);
        protos::CollectMonthlyCardDailyRewardsResponse answer;
        *answer.mutable_rewards() = GrantRewards(context, rewards);
        return answer;
    });

}  // namespace server

/*
 * Holds the player's monthly cards as the server last gave them and applies purchases and
 * collections to them locally. Login and refresh both replace the whole list through UpdateCache.
 * The rules about days lie in MonthlyCard; this class finds the card, supplies the time and tells
 * the observers after a change.
 */
#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "protocol/authenticate_payload.pb.h"
#include "protocol/collect_monthly_card_daily_rewards.pb.h"

namespace metagame {

namespace {

// Null when there is none.
template <class Cards>
auto* Find(Cards& cards, std::string_view cardKey) {
    // Compares by key through the projection. A const list yields a const pointer, so the const
    // methods can't alter a card.
    const auto card = std::ranges::find(cards, cardKey, &MonthlyCard::MonthlyCardKey);
    return card == cards.end() ? nullptr : &*card;
}

}  // namespace

void MetagameMonthlyCardCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.datamonthlycards());
}

void MetagameMonthlyCardCache::UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataMonthlyCard>& cards) {
    cards_.clear();
    for (const protos::DataMonthlyCard& card : cards) {
        // Lookups stop at the first match, so a second card with the same key could never be
        // reached.
        if (Find(cards_, card.monthlycardkey()))
            throw std::invalid_argument("Two monthly cards " + card.monthlycardkey());
        cards_.emplace_back(card, Provider().ConfigCache().StoreConfig());
    }
    NotifyObservers();
}

const MonthlyCard& MetagameMonthlyCardCache::GetMonthlyCard(std::string_view cardKey) const {
    if (const MonthlyCard* card = Find(cards_, cardKey)) return *card;
    throw std::out_of_range("There is no monthly card " + std::string(cardKey));
}

bool MetagameMonthlyCardCache::HasDailyRewardToCollect(std::string_view cardKey) const {
    const MonthlyCard* card = Find(cards_, cardKey);
    return card && card->HasDailyRewardToCollect(Provider().SafeClock().Now());
}

void MetagameMonthlyCardCache::OptExtend(std::string_view cardKey) {
    MonthlyCard* card = Find(cards_, cardKey);
    if (!card) return;
    card->Extend(Provider().SafeClock().Now());
    NotifyObservers();
}

std::vector<Reward> MetagameMonthlyCardCache::OptCollectDailyRewards(
    const protos::CollectMonthlyCardDailyRewardsArgs& args) {
    MonthlyCard* card = Find(cards_, args.monthlycardkey());
    if (!card) return {};
    // Counts by the time in the message and not by a new reading of the clock, so the rewards
    // given here belong to the very moment named in the request.
    std::vector<Reward> rewards = card->CollectDailyRewards(args.unixclientnow());
    // An empty list can also come from a card without daily rewards.
    if (!rewards.empty()) NotifyObservers();
    return rewards;
}

}  // namespace metagame

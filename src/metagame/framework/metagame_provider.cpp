/*
 * Owns the configurations, caches and clients of one player's metagame and drives them through
 * set-up, log-in, a change of day and disposal. The list in metagame_provider.inc is included
 * several times with different HC_ macros, so that one entry yields the construction and the steps
 * of its class. The numbers in an entry are places in those sequences, and RunInOrder() sorts by
 * them. The caches live as long as the provider, while Setup() replaces the clients. At a log-in
 * UpdateCaches() has to come before OnLoggedIn(), because the clients are greeted on filled
 * caches.
 */
#include "metagame/framework/metagame_provider.h"

#include <algorithm>
#include <functional>
#include <type_traits>
#include <utility>

#include "foundation/storage/local_persistence_player.h"
#include "foundation/storage/player_run.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_client.h"
#include "metagame/economy/premium/metagame_premium_cache.h"
#include "metagame/economy/premium/metagame_premium_client.h"
#include "metagame/economy/premium/metagame_purchase_gift_cache.h"
#include "metagame/economy/premium/metagame_purchase_gift_client.h"
#include "metagame/economy/redemption_codes/metagame_redemption_code_client.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/metagame_seasons_client.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_cache.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_client.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/day_watch.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/framework/player/metagame_player_client.h"
#include "metagame/framework/player/metagame_server_cache.h"
#include "metagame/framework/player/metagame_server_client.h"
#include "metagame/framework/player/metagame_vesko_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/deck/metagame_deck_client.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/gear/metagame_gear_client.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_client.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_client.h"
#include "metagame/heroes/summon/metagame_faction_summon_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_client.h"
#include "metagame/heroes/summon/metagame_player_summon_cache.h"
#include "metagame/heroes/summon/metagame_player_summon_client.h"
#include "metagame/progression/bounties/metagame_accomplishment_cache.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "metagame/progression/bounties/metagame_bounty_client.h"
#include "metagame/progression/events/metagame_player_event_client.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_client.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/metagame_quest_client.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "metagame/progression/shooter/metagame_shooter_client.h"
#include "metagame/progression/timer/metagame_timer_cache.h"
#include "metagame/progression/timer/metagame_timer_client.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"
#include "metagame/progression/towers/metagame_tower_faction_client.h"
#include "metagame/social/chat/metagame_chat_cache.h"
#include "metagame/social/chat/metagame_chat_client.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/friends/metagame_friends_client.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "metagame/social/leaderboard/metagame_leaderboard_client.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
#include "metagame/social/mailbox/metagame_mailbox_client.h"
#include "metagame/social/pvp/metagame_pvp_arena_cache.h"
#include "metagame/social/pvp/metagame_pvp_arena_client.h"
#include "metagame/social/pvp/metagame_pvp_legends_cache.h"
#include "metagame/social/pvp/metagame_pvp_legends_client.h"
#include "protocol/authenticate_payload.pb.h"
#include "session/requests/imetagame_request_handler.h"

namespace metagame {

namespace {

// What happens in a place of its own, given by number.
struct Step {
    int Place;
    // The lambdas capture by reference, so a step must not outlive the call that built it.
    std::function<void()> Run;
};

// Steps that share a place run in the order of the list, which is why the sort has to be stable:
// places 20, 10, 10 run as both tens in list order, then the 20. An exception from one step ends
// the loop, and the steps behind it don't run.
void RunInOrder(std::vector<Step> steps) {
    std::ranges::stable_sort(steps, {}, &Step::Place);
    for (const Step& step : steps) step.Run();
}

}  // namespace

// The accessors are set one by one in list order: a cache whose constructor reaches for another
// finds only those listed before it, as the later ones are still null.
MetagameProvider::MetagameProvider(const Services& services)
    : services_(services),
      localPersistence_(std::make_unique<foundation::LocalPersistencePlayer>()),
      thisRun_(std::make_unique<foundation::PlayerRun>()),
      configCache_(std::make_unique<MetagameConfigCache>(services.Configurations)),
      dayWatch_(std::make_unique<DayWatch>(*this, [this] {
          // Clients hear of the day before the observers do. Until Setup() there are no clients,
          // and only the announcement is made.
          for (const auto& client : clients_) client->OnNewDay();
          AnnounceNewDay();
      })) {
    // Subscribed once for the provider's whole life; Setup() and Dispose() leave it alone.
    beforeRefreshCounts_ = Queue().BeforeRefreshCounts.Subscribe([this] { BeforeRequest.Raise(); });
#define HC_CACHE(accessor, Class, filled, disposed)    \
    caches_.push_back(std::make_unique<Class>(*this)); \
    accessor##_ = static_cast<Class*>(caches_.back().get());
#include "metagame/framework/metagame_provider.inc"
}

MetagameProvider::~MetagameProvider() {
    Dispose();
    // Clients are destroyed while all caches still exist. The caches then go one at a time from
    // the back, since clearing a vector promises no order.
    clients_.clear();
    // The last ones made follow those before them.
    while (!caches_.empty()) caches_.pop_back();
}

std::vector<std::pair<std::string_view, MetagameCache*>> MetagameProvider::Caches() const {
    return {
#define HC_CACHE(accessor, Class, filled, disposed) {#accessor, accessor##_},
#include "metagame/framework/metagame_provider.inc"
    };
}

// The first call finds no clients to dispose of; a later one ends the old clients before they are
// destroyed. The caches stay, but those with a disposed place are disposed here as well.
void MetagameProvider::Setup() {
    Dispose();
    clients_.clear();
#define HC_CLIENT(accessor, Class, greeted, disposed)   \
    clients_.push_back(std::make_unique<Class>(*this)); \
    accessor##_ = static_cast<Class*>(clients_.back().get());
#include "metagame/framework/metagame_provider.inc"
    // Only after the last client is made, so that a push handled from here on finds every client
    // accessor set.
    for (const auto& client : clients_) client->SubscribeToRoutes();
}

void MetagameProvider::UpdateCaches(const LoginData& login) {
    // The configurations come first, because caches read them while they are filled, as the player
    // cache does for its levels.
    configCache_->UpdateCache(login.Payload.dataplayer().servernumber());
    std::vector<Step> steps;
// A place of 0 means that the cache takes nothing from a log-in. The assertion compares the types
// of the member pointers: they differ as soon as Class overrides OnLogin(), so an override without
// a place doesn't compile.
#define HC_CACHE(accessor, Class, filled, disposed)                                                           \
    static_assert(filled > 0 || std::is_same_v<decltype(&Class::OnLogin), decltype(&MetagameCache::OnLogin)>, \
                  "It waits for log-ins that never reach it");                                                \
    if (filled > 0) steps.push_back({filled, [&] { accessor##_->OnLogin(login); }});
// Gives a cache a second OnLogin() with the same data at a later place, so its OnLogin() has to
// bear being repeated.
#define HC_FILL_AGAIN(accessor, filled) steps.push_back({filled, [&] { accessor##_->OnLogin(login); }});
#include "metagame/framework/metagame_provider.inc"
    RunInOrder(std::move(steps));
    // Whoever has drawn one of them before the last was filled has to draw again.
    for (const auto& cache : caches_) cache->NotifyObservers();
}

// The gear refresh waits until each cache has taken the settled ids, so that it doesn't work on a
// mixture of old and new ones.
void MetagameProvider::TakeSettledIds() {
    for (const auto& cache : caches_) cache->TakeSettledIds();
    // Heroes follow their gear.
    GearCache().ForceRefreshGearsCache();
}

void MetagameProvider::OnLoggedIn() {
    NotificationBadgeCache().Custom().RefreshAll();
    std::vector<Step> steps;
// Clients with a greeted place of 0 are passed over, and so are all of them before Setup(), when
// the pointers are null.
#define HC_CLIENT(accessor, Class, greeted, disposed) \
    if (greeted > 0 && accessor##_) steps.push_back({greeted, [&] { accessor##_->OnLoggedIn(); }});
#include "metagame/framework/metagame_provider.inc"
    RunInOrder(std::move(steps));
    // Here the clients get no OnNewDay(), unlike in the constructor's callback; they have just
    // been through OnLoggedIn().
    if (dayWatch_->LookAgain()) AnnounceNewDay();
}

void MetagameProvider::AnnounceNewDay() {
    for (const auto& cache : caches_) cache->NotifyObservers();
    NewDay.RaiseGuarded("NewDay");
}

// Runs at the start of Setup() and in the destructor as well as on its own, so the Dispose() of a
// cache or client has to bear repeated calls. The day watch and the pushes are stopped first, so
// that neither starts new work in something already disposed.
void MetagameProvider::Dispose() {
    dayWatch_->Stop();
    for (const auto& client : clients_) client->UnsubscribeFromRoutes();
    std::vector<Step> steps;
// A cache with a disposed place of 0 is left as it is.
#define HC_CACHE(accessor, Class, filled, disposed) \
    if (disposed > 0) steps.push_back({disposed, [&] { accessor##_->Dispose(); }});
// Every client is disposed, those without a place of their own at 100: a cache at 20 goes before
// them, one at 120 after them.
#define HC_CLIENT(accessor, Class, greeted, disposed) \
    if (accessor##_) steps.push_back({disposed > 0 ? disposed : 100, [&] { accessor##_->Dispose(); }});
#include "metagame/framework/metagame_provider.inc"
    RunInOrder(std::move(steps));
}

}  // namespace metagame

/*
 * Plays one chance-driven game against a local server and checks after each step whether the
 * running client and the server agree. The constructor prepares server and club; Play then lets
 * time pass, starts listening, perhaps causes trouble, acts and waits for calm before it compares.
 * What caches show is compared with what they showed before the action, and with what a second
 * log-in gets. BeginAnew replaces the client and must also renew what hangs on it: subscriptions,
 * the player's provider and open waits. Chance comes from player_, so adding or reordering a draw
 * changes what a seed plays.
 */
#include "game_run.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "action.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "protocol/authenticate_payload.pb.h"
#include "server/handlers/hero/roster.h"
#include "server/route_context.h"

namespace bot {

namespace {

constexpr int Minute = 60;
constexpr int Hour = 60 * Minute;
constexpr int Day = 24 * Hour;

// The game's own stages, but every third of the campaign is a row of two battles.
std::string StagesWithRows() {
    auto stages = nlohmann::json::parse(engine::ReadFile(HC_SOURCE_DIR "/content/stages.json").value());
    auto& campaign = stages["CampaignStages"];
    // Indexes 2, 5, 8 and so on, which are the third, sixth and ninth stage.
    for (std::size_t i = 2; i < campaign.size(); i += 3) campaign[i]["NumberOfMatches"] = 2;
    return stages.dump();
}

}  // namespace

GameRun::GameRun(const RunOptions& options)
    : options_(options),
      content_({{"stages", StagesWithRows()}}),
      local_(server::ServerOptions{.ContentFolder = content_.Folder(), .SeveralDevices = true}),
      player_(options.Seed) {
    engine::SetLogThreshold(engine::LogLevel::Error);
    // Comes before the first log-in, which is then already made at the program.
    if (!options.Program.empty()) StartProgram();
    BeginAnew();
    // Seeds 3, 6 and 9 keep the new club, 4 and 5 get a filled one. FillClub needs a log-in first,
    // for the public id and the configs, and the second BeginAnew lets the client load what was
    // written on the server.
    if (options.Seed % 3 != 0 && !program_) {
        FillClub();
        BeginAnew();
    }
}

void GameRun::FillClub() {
    const auto& configs = player_->ConfigCache();
    local_.Server().As(player_->PlayerCache().PublicId(), [&](server::RouteContext& context) {
        protos::AuthenticatePayload& state = context.State();
        state.mutable_dataplayer()->set_campaignstageid(player_.Between(8, 90));
        state.mutable_dataplayer()->set_worldtowerstageid(player_.Between(1, 30));
        // The countdown also numbers the ids: three heroes become hero3, hero2 and hero1, so none
        // occurs twice.
        for (int i = player_.Between(10, 60); i > 0; --i) {
            // Pick gives an empty optional for an empty list, so the config must name at least one
            // hero.
            const auto info = player_.Pick(configs.HeroConfig().Heroes);
            protos::DataInventoryHero& hero = *state.add_heroes();
            hero.set_id(fmt::format("hero{}", i));
            hero.set_iteminfoid(info->Id);
            const auto tier = configs.HeroConfig().GetInitialTierByRarity(info->Metadata.Rarity);
            hero.set_tier(static_cast<protos::TierType>(tier));
            hero.set_baselevel(player_.Between(1, 60));
        }
        // The training pitch follows the best of them, as after a level-up.
        server::Roster(context).FollowLeaders();
        for (int i = player_.Between(0, 40); i > 0; --i) {
            protos::DataGear& gear = *state.add_datagears();
            gear.set_id(fmt::format("gear{}", i));
            gear.set_iteminfoid(player_.Pick(configs.GearConfig().Gears)->Id);
        }
        // Emptied first, so that a currency skipped below is missing altogether instead of keeping
        // its starting amount.
        state.clear_datacurrencies();
        for (const auto& config : configs.CurrenciesConfig().Currencies) {
            if (config.Type == "extra_hero_slots" || player_.Chance(20)) continue;
            protos::DataCurrency& currency = *state.add_datacurrencies();
            currency.set_type(config.Type);
            const std::int64_t most = config.Type == "soft" || config.Type == "hero-exp" ? 1'000'000 : 3000;
            // A limit of 0 or less counts as none. A draw of 2500 becomes 999 under a limit of
            // 999, and stays 2500 without one.
            currency.set_amount(
                std::min(player_.Between<std::int64_t>(1, most), config.Limit > 0 ? config.Limit : most));
        }
        for (auto& status : *state.mutable_datapremium()->mutable_status()) status.set_amount(1);
        for (auto& card : *state.mutable_datamonthlycards()) card.set_remainingdays(20);
        for (auto& gift : *state.mutable_datapurchasegifts()) gift.set_canclaim(true);
    });
}

void GameRun::StartProgram() {
    // To a time that its console takes.
    local_.Advance(100'000'000);
    program_.emplace(options_.Program, content_.Folder(), local_.Device().Folders().persistent + "/program",
                     std::vector<std::string>{"--several-devices"});
    local_.MoveTo({program_->Port(), program_->CertificateFile(),
                   [this](std::int64_t now) { program_->Type(fmt::format("clock {}", now)); }});
}

void GameRun::BeginAnew() {
    // What refers to the old client goes before the client itself, and the player stops waiting
    // for tasks that were begun with it.
    loggedIn_ = {};
    shown_.reset();
    listening_.clear();
    game_.reset();
    player_.StopWaiting();
    game_ = local_.NewPlayer();
    // The game counts on from the whole second of its log-in. When that has just begun, client and server change their
    // second together, and both write down the same times.
    local_.Advance(1 - static_cast<double>(engine::FrameLoop::Current().Clock().UtcMicroseconds() % 1'000'000) / 1e6);
    game_->Start();
    if (!local_.Until([&] { return game_->IsLoggedIn(); }))
        throw std::runtime_error("No log-in: " + game_->LastError());
    // Actions and screens reach the game through this pointer, so it has to be renewed before
    // anything else uses the player.
    player_.SetProvider(game_->Provider());
    // Subscribed after the first log-in, so that one doesn't count as a resync, but a later one of
    // the same client does.
    loggedIn_ = game_->LoggedIn.Subscribe([this] { hasResynced_ = true; });
    Settle(game_);
}

int GameRun::Play() {
    int differences = 0;
    // The checks run from the most direct to the slowest, and the first that finds something ends
    // the step. Time passes and screens open before BeginToListen, so their changes aren't blamed
    // on the action. FindSilentChange comes before the next OpenScreens, whose refresh could cover
    // up what it looks for.
    for (int step = 1; step <= options_.Steps; ++step) {
        hasResynced_ = false;
        PassTime();
        fmt::print("{:>4} ", step);
        BeginToListen();
        if (options_.Faults) MakeTrouble();
        Act();
        std::optional<std::string> difference;
        if (!Settle(game_)) difference = "The game still waits for the server";
        fmt::print("{}\n", player_.TakeNotes());
        if (!difference) difference = FindSilentChange();
        if (!difference) OpenScreens();
        // After trouble a new log-in is a fair way out; without trouble it means that the two
        // sides had drifted apart.
        if (!difference && hasResynced_ && !hadTrouble_)
            difference = "Client and server disagreed, and the client logged in again";
        if (!difference) difference = FindLastingDifference();
        if (!difference) continue;
        fmt::print("     DIFFERENCE {}\n", *difference);
        ++differences;
        if (!options_.GoesOn) break;
        // The new client starts from the server's state, so that the next steps don't report the
        // same difference again.
        BeginAnew();
    }
    return differences;
}

void GameRun::PassTime() {
    const auto& clock = player_->SafeClock();
    int seconds = 0;
    // One draw decides among bands that don't overlap: 1 in 100 for weeks or days up to 30, 2 for
    // up to three days, 7 for hours, 15 for minutes, and 75 for no leap. A 95 followed by a 3
    // gives 10800 seconds, printed as 180 minutes.
    const int chance = player_.Between(1, 100);
    if (chance > 99) seconds = player_.Between(5, 30) * Day;
    if (chance > 97 && chance <= 99) seconds = player_.Between(1, 3) * Day;
    if (chance > 90 && chance <= 97) seconds = player_.Between(1, 12) * Hour;
    if (chance > 75 && chance <= 90) seconds = player_.Between(1, 50) * Minute;
    if (seconds > 0) {
        fmt::print("     {} minutes pass\n", seconds / Minute);
        local_.Advance(seconds);
    }
    // Goes to the last second of the ten at once, then creeps over the edge in small steps to stop
    // right behind it. From 37 that is 2 seconds to 39 and on to 40; from 40 it is 9 seconds and
    // on to 50.
    local_.Advance(static_cast<double>(9 - clock.Now() % 10));
    while (clock.Now() % 10 != 0) local_.Advance(0.05);
    Settle(game_);
    OpenScreens();
}

void GameRun::OpenScreens() {
    player_.OpenScreens();
    Settle(game_);
}

void GameRun::Act() {
    static const std::vector<Action> actions = Actions::All();
    // Draws until an action finds something to do. The notes of those that didn't are thrown away,
    // but their draws have still moved chance on.
    while (true) {
        const Action action = *player_.Pick(actions);
        if (!action.Do(player_)) {
            player_.TakeNotes();
            continue;
        }
        fmt::print("{}", action.Name);
        return;
    }
}

void GameRun::BeginToAct() {
    Act();
    for (int frames = player_.Between(0, 20); frames > 0; --frames) {
        // The condition is false at its first call and true at the second, so Until goes on for
        // one round only.
        local_.Until([pause = true]() mutable { return !std::exchange(pause, false); });
    }
    fmt::print("{}, then ", player_.TakeNotes());
}

void GameRun::MakeTrouble() {
    trouble_.reset();
    hadTrouble_ = player_.Chance(60);
    if (!hadTrouble_) return;
    using server::FaultKind;
    const server::Fault faults[] = {
        {.Kind = FaultKind::Delay, .Times = 3, .Milliseconds = 20},
        {.Kind = FaultKind::Fail, .Times = 1, .Code = "OXI-600"},
        {.Kind = FaultKind::DropRequest, .Times = 1},
        {.Kind = FaultKind::DropAnswer, .Times = 1},
    };
    constexpr const char* names[] = {"answers are late", "a request fails", "a request is lost", "an answer is lost"};
    // Both ends are included, so the four faults have the indexes 0 to 3, and a 4 stands for the
    // kill. That makes five cases with equal odds.
    const auto kind = player_.Between<std::size_t>(0, std::size(faults));
    if (kind < std::size(faults)) {
        fmt::print("({}) ", names[kind]);
        trouble_ = faults[kind].Kind;
        local_.Server().Inject("*", faults[kind]);
        // Players don't wait until a connection is there again.
        if (player_.Chance(40)) BeginToAct();
        return;
    }
    fmt::print("(killed) ");
    // The old client goes while its action is under way. BeginAnew empties shown_, so this step
    // has no check for silent changes, and Act then goes on with the new client.
    BeginToAct();
    BeginAnew();
}

bool GameRun::Settle(Game& game) {
    // The callback says whether something is still to be waited for. The player's open tasks
    // belong to game_, so they don't hold up a second log-in that settles here.
    const bool isCalm = local_.Settle(*game, [&] {
        if (game->IsLoggedIn()) game->Provider().HeroClient().ForceRequestLevelUpIfNeeded();
        return game == game_ && player_.IsWaiting();
    });
    // A fault that no request has met by now would otherwise strike in a later step.
    if (options_.Faults) local_.Server().ClearFaults();
    return isCalm;
}

std::optional<std::string> GameRun::FindLastingDifference() {
    std::optional<std::string> difference = FindDifference();
    if (!difference) return std::nullopt;
    // A difference counts only if it is still there at a second look. How the client gets its
    // chance to catch up depends on the trouble of this step.
    if (trouble_ == server::FaultKind::Fail) {
        // What was refused stays on show until the next log-in.
        BeginAnew();
    } else {
        // The game asks for what a new day brings within half a minute.
        for (int i = 0; i < 30; ++i) local_.Advance(1);
        Settle(game_);
        OpenScreens();
    }
    return FindDifference();
}

void GameRun::BeginToListen() {
    listening_.clear();
    told_.clear();
    // told_ stores views, not strings, so the names have to live for as long as the set is used.
    for (const auto& [name, cache] : game_->Provider().Caches())
        listening_.push_back(cache->AddCacheObserverCallback([this, name] { told_.insert(name); }));
    shown_.emplace(game_->Provider());
}

std::optional<std::string> GameRun::FindSilentChange() const {
    // There is nothing to compare with after a BeginAnew in the middle of the step.
    return shown_ ? ClubView::FindSilentChange(*shown_, ClubView(game_->Provider()), told_) : std::nullopt;
}

std::optional<std::string> GameRun::FindDifference() {
    // The second client's view is taken once and stays fixed, while that of the played game is
    // taken anew in each round until both match. After 500 rounds the last difference stands.
    Game second = local_.LogIn();
    Settle(second);
    const ClubView known(second->Provider());
    // The last word of the server on what it was told may still be on its way.
    std::optional<std::string> difference;
    for (int frames = 0; frames < 500; ++frames) {
        difference = ClubView::FindDifference(ClubView(game_->Provider()), known);
        if (!difference) break;
        local_.Until([pause = true]() mutable { return !std::exchange(pause, false); });
    }
    return difference;
}

}  // namespace bot

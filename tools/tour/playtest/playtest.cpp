/*
 * Runs a headless game against a server in the same process and lets a script drive both. The
 * constructor prepares the server, the account and the stored log-in, while the game itself starts
 * when something first asks for it through Game(). Changes to accounts go through OnServer and so
 * through Server(), which lets requests in flight arrive first. Second games have their own
 * account but visit this server, and turn_ tells which game the commands are for. ExpectInSync
 * checks the result by comparing the game with a fresh log-in of the same player.
 */
#include "tour/playtest/playtest.h"

#include <fmt/format.h>

#include <iostream>

#include "app/game.h"
#include "bot/club_view.h"
#include "bot/refresh.h"
#include "engine/core/in_flight.h"
#include "engine/core/log.h"
#include "engine/core/main_thread.h"
#include "engine/driver/host.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/storage/account_store.h"
#include "foundation/storage/local_persistence_device.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/login/headless_player.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "server/accounts.h"
#include "server/game_server.h"
#include "tour/playtest/accounts.h"
#include "tour/playtest/second_game.h"
#include "tour/playtest/tree.h"

namespace tour {

namespace {

// Seconds of the game.
constexpr double LongestStart = 60;
// Real seconds.
constexpr double LongestFlight = 60;

std::unique_ptr<engine::Host> MakeHost(const PlaytestOptions& options) {
    engine::SetLogThreshold(engine::LogLevel::Assert);
    // The texts are global to the process, so what an earlier playtest loaded is dropped here.
    foundation::LocalizationManager::Reset();
    auto host = std::make_unique<engine::Host>(engine::HostOptions{
        .screen = options.Screen, .headless = true, .graphics = options.Pictures, .picturesOnly = true});
    // Screens at least twice as high as wide get a notch: 1000 by 2000 does, 1000 by 1999 does
    // not.
    if (options.Screen.y >= 2 * options.Screen.x) host->ShowNotch();
    return host;
}

// As on a device that the player has played on before.
void StoreAccount(const std::string& playerId, const std::string& token, const metagame::MetagameFiles& files) {
    foundation::AccountStore(files.Account, files.Key).Write({playerId, token});
}

}  // namespace

// Ends in one of four states: visiting another server with a given id and token; "none", without a
// server; "new", with a server but no id yet; or a made account whose log-in is stored for the
// game. The driver and the script work on *host_, so the host has to be initialised before them.
Playtest::Playtest(const PlaytestOptions& options)
    : repeatable_(options.Visits ? options.Visits->Number : 0),
      options_(options),
      host_(MakeHost(options)),
      driver_(*host_, engine::Leisurely),
      script_(std::make_unique<engine::Script>(*host_, driver_, std::cout)) {
    AddCommands();
    quit_ = host_->Device().Platform().QuitAsked.Subscribe([this] { hasQuit_ = true; });
    if (!options.Language.empty()) foundation::LocalPersistenceDevice::SetLanguage(options.Language);
    if (options.Visits) {
        playerId_ = options.Visits->PlayerId;
        StoreAccount(playerId_, TokenOf(playerId_), metagame::MetagameFiles::OfDevice());
        return;
    }
    if (options.Account == "none") return;
    StartServer();
    if (options.Account == "new") return;
    // The empty id stands for no player, since the account is only being made here.
    server_->As("", [&](server::RouteContext& context) {
        MadeAccount made = MakeAccount(context, options.Account);
        playerId_ = made.Id;
        others_ = std::move(made.Others);
    });
    StoreAccount(playerId_, TokenOf(playerId_), metagame::MetagameFiles::OfDevice());
}

Playtest::~Playtest() = default;

void Playtest::StartServer(bool withChat) {
    // The games go before the server they talk to, and so does late_, whose subscription calls
    // Server(). Clearing the second games also requires turn_ to be "me", or Second() would look
    // for one that is gone. The ids in playerId_ and others_ are kept.
    seconds_.clear();
    turn_ = "me";
    game_.reset();
    late_.Reset();
    server_.reset();
    // Microseconds become milliseconds: 1,500,000 becomes 1,500. It runs once by hand, so that the
    // server's clock is right before the first frame, and then at the beginning of each frame.
    const auto tick = [this] { serverClock_.Set(host_->Loop().Clock().UtcMicroseconds() / 1000); };
    tick();
    tick_ = host_->Loop().On(engine::Phase::Begin).Subscribe(tick);
    server::ServerOptions server;
    server.ContentFolder = options_.ContentFolder.empty() ? TreeFolder("content").string() : options_.ContentFolder;
    server.DataFolder =
        !options_.ServerFolder.empty() ? options_.ServerFolder : host_->Device().Folders().persistent + "/server";
    server.Tls = false;
    server.UtcMilliseconds = [this] { return serverClock_.UtcMilliseconds(); };
    server.Seed = 1;
    // Its rounds would come by the real clock; `skip` makes them instead.
    server.RoundMilliseconds = 24 * 3600 * 1000;
    server.SeveralDevices = true;
    server.PlayMoney = options_.PlayMoney;
    server.Chat = withChat;
    server_ = std::make_unique<server::GameServer>(std::move(server));
}

server::GameServer& Playtest::Server() {
    if (!server_) throw engine::DriverError("the account 'none' has no server");
    // The requests of the last frame come first: otherwise the threads would decide whether a change or a fault meets
    // them.
    if (engine::IsMainThread() && !engine::WaitForFlights(LongestFlight))
        throw engine::DriverError("what is in flight does not arrive");
    // Whatever it is told may reach the game.
    engine::ExpectNews();
    return *server_;
}

// The id of a new player is learnt here from the game, which is started if need be. While the
// cache still gives an empty id nothing is remembered, and the next call asks again.
const std::string& Playtest::PlayerId() {
    if (playerId_.empty()) playerId_ = Provider().PlayerCache().PublicId();
    return playerId_;
}

// With two others the names are "other0", "other1" and "me"; "other2" throws. The result refers to
// a member, so callers that keep it make a copy.
const std::string& Playtest::IdOf(const std::string& who) {
    for (std::size_t i = 0; i < others_.size(); ++i) {
        if (who == fmt::format("other{}", i)) return others_[i];
    }
    if (who != "me") throw engine::DriverError(fmt::format("there is no player '{}'", who));
    return PlayerId();
}

int Playtest::Port() {
    return options_.Visits ? options_.Visits->Port : Server().Port();
}

std::string Playtest::TokenOf(const std::string& playerId) {
    // A visitor can't issue tokens, as it has no server of its own. It has the one token it was
    // given, whichever id is asked for.
    if (options_.Visits) return options_.Visits->Token;
    std::string token;
    Server().As("", [&](server::RouteContext& context) { token = server::IssueToken(context, playerId); });
    return token;
}

void Playtest::OnServer(const std::function<void(server::RouteContext&)>& action) {
    // Taken before the server is entered, because finding the id may start a game and run frames.
    const std::string id = PlayerId();
    try {
        Server().As(id, action);
    } catch (const server::Refusal& refusal) {
        // A refusal by the server's rules becomes a DriverError with its code and message, so that
        // scripts meet one kind of failure.
        throw engine::DriverError(fmt::format("the server refuses: {} {}", refusal.Code, refusal.Message));
    }
}

void Playtest::Launch() {
    // The old game is destroyed before the new one is made on the same host.
    game_.reset();
    hasQuit_ = false;
    const int webPort = options_.Visits ? options_.Visits->WebPort : Server().WebPort();
    game_ =
        std::make_unique<app::Game>(*host_, app::GameOptions{.Host = options_.Host,
                                                             .Port = Port(),
                                                             .WebAddress = fmt::format("http://127.0.0.1:{}", webPort),
                                                             .CloseOnError = false});
}

void Playtest::Start() {
    Launch();
    const bool isNew = options_.Account == "new";
    // A new player counts as started once logged in and is left there, without the clean-up of
    // offers and popups below. The limit is in seconds of the game, not real ones.
    if (!driver_.Until([&] { return isNew ? game_->IsLoggedIn() : game_->HasStarted(); }, LongestStart)) {
        driver_.Fail("the game does not start");
    }
    driver_.Advance(1);
    if (isNew) return;
    MarkOffersSeen();
    CloseEveryPopup();
}

app::Game& Playtest::Game() {
    // Launch sets game_ before Start begins to wait, so a call from within Start finds the game
    // and doesn't start another.
    if (!game_) Start();
    return *game_;
}

engine::Driver& Playtest::Player() {
    // Without a server or a visit there is nothing to log in to, and the driver is returned
    // without a game. The views, the gallery and the single battle rely on this.
    if (server_ || options_.Visits) Game();
    return driver_;
}

metagame::MetagameProvider& Playtest::Provider() {
    return Game().Provider();
}

std::vector<std::string> Playtest::Problems() {
    std::vector<std::string> lines;
    for (const engine::Problem& problem : driver_.Problems()) lines.push_back(problem.Text());
    for (const auto& [who, second] : seconds_) {
        for (const std::string& line : second->Problems()) lines.push_back(fmt::format("{} ({})", line, who));
    }
    return lines;
}

void Playtest::Shot(const std::filesystem::path& file) {
    Second() ? Second()->Shot(file) : driver_.Shot(file);
}

SecondGame* Playtest::Second() {
    // turn_ is either "me" or a key of seconds_: "as" sets it after the game is in the map, and
    // StartServer resets it when it clears the map.
    return turn_ == "me" ? nullptr : seconds_.at(turn_).get();
}

void Playtest::AddSecondGameCommands() {
    AddSetUp({"as", "me|otherN", [this](const engine::Script::Words& words) {
                  const std::string& who = words[0];
                  // A second game is made at its first turn and kept for later ones. An unknown
                  // name throws in IdOf before turn_ is changed.
                  if (who != "me" && !seconds_.contains(who)) {
                      PlaytestOptions options = options_;
                      // The number feeds repeatable_ in the constructor. This game has 0, the
                      // first second game 1 and the next 2, so no two begin with the same number.
                      options.Visits = {Port(), Server().WebPort(), IdOf(who), TokenOf(IdOf(who)),
                                        static_cast<std::uint32_t>(seconds_.size() + 1)};
                      seconds_.emplace(who, std::make_unique<SecondGame>(options, *host_));
                  }
                  turn_ = who;
              }});
}

std::unique_ptr<metagame::HeadlessPlayer> Playtest::LogIn(const std::string& playerId) {
    // The files carry the player's id in their names, so this log-in doesn't overwrite the account
    // stored for the game, even when both are the same player.
    const std::string place = host_->Device().Folders().persistent + "/" + playerId;
    const metagame::MetagameFiles files{place + ".account", place + ".key", place + ".configurations"};
    StoreAccount(playerId, TokenOf(playerId), files);
    auto player =
        std::make_unique<metagame::HeadlessPlayer>(metagame::HeadlessPlayer::Options{.Port = Port(), .Files = files});
    player->Start();
    // Being logged in is not enough: the comparison in ExpectInSync also needs up-to-date data and
    // an empty queue.
    if (!driver_.Until([&] { return player->IsLoggedIn() && player->IsUpToDate() && player->Queue().IsIdle(); })) {
        throw engine::DriverError("the second player can't log in: " + player->LastError());
    }
    driver_.Advance(0.2);
    return player;
}

void Playtest::ExpectInSync() {
    const auto isCalm = [&] { return Game().IsLoggedIn() && Game().Queue().IsIdle(); };
    if (!driver_.Until(isCalm, LongestStart)) driver_.Fail("the game does not come to rest with the server");
    // Some changes are held back for a moment, and the game asks for what a new day brings within half a minute.
    const auto today = [&] { return foundation::SafeClock::Midnight(Provider().SafeClock().Now()); };
    // Remembered so that a midnight passing during the check can be noticed; the check then begins
    // again instead of comparing two different days.
    const auto begun = today();
    driver_.Advance(35);
    const engine::Task<> refresh = bot::RefreshAsScreensDo(Provider());
    driver_.Until([&] { return refresh.IsDone() && isCalm(); });
    // Counted after the refresh has settled. The log-in below runs frames in which the game may
    // send more, and a higher count afterwards means that the second player may have seen an older
    // state.
    const int requestsMade = Game().Queue().RequestsMade();
    const auto second = LogIn(PlayerId());
    // The two have not seen the same moment: a day has begun meanwhile, a battle has ended, or the game still waits for
    // an answer, as for the days of a monthly card.
    if (today() != begun || !isCalm() || Game().Queue().RequestsMade() != requestsMade) return ExpectInSync();
    // Reached when the day, the queue and the number of requests are unchanged, so a difference
    // found here can't be put down to one of these.
    const auto difference = bot::ClubView::FindDifference(bot::ClubView(Provider()), bot::ClubView(second->Provider()));
    if (difference) throw engine::DriverError("the game and the server differ: " + *difference);
}

}  // namespace tour

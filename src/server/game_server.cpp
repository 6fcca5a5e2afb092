/*
 * Runs the game on one thread that works off the queue of io_; other threads put their work there
 * with Run() and wait for it. A client's socket goes from Accept() to Welcome(), and has to greet
 * and log in within a time limit. A request waits for its turn, meets any injected fault and is
 * answered by the reception; then its pushes go to whoever is connected. Act() commits the
 * documents after an action or reverts them. The set connections_ says who is still served, so
 * work that has waited for a turn looks there first.
 */
#include "server/game_server.h"

#include <algorithm>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/post.hpp>
#include <asio/ssl/context.hpp>
#include <asio/steady_timer.hpp>
#include <chrono>
#include <deque>
#include <future>
#include <limits>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <random>
#include <set>
#include <stdexcept>
#include <system_error>
#include <thread>
#include <utility>

#include "engine/core/log.h"
#include "engine/device/files.h"
#include "server/bounds.h"
#include "server/chat/chat_service.h"
#include "server/configurations.h"
#include "server/failure.h"
#include "server/reception.h"
#include "server/route.h"
#include "server/server_key.h"
#include "server/turns.h"
#include "server/web_server.h"
#include "server/world_clock.h"
#include "session/transport/frame_channel.h"
#include "session/transport/tavrin_types.h"

namespace server {
namespace {

using asio::ip::tcp;
using session::Frame;
using session::FrameKind;

// One client, from the accepted socket on. PlayerId is empty until the log-in, which is how the
// code below tells strangers from players. Callbacks share the ownership, so an object may outlive
// its place in connections_.
struct Connection : Visitor {
    std::shared_ptr<session::FrameChannel> Channel;
    std::string OwnAddress;  // the server's, on the way that this client came
    bool Greeted = false;
    std::uint64_t Heard = 0;  // in the order in which they last said something
    std::optional<asio::steady_timer> Patience;
};
using ConnectionPointer = std::shared_ptr<Connection>;

// Serves both as the due time of stalled frames and, in ClearFaults(), as a time that reaches it:
// Never <= Never holds, so that call sends even those.
constexpr std::int64_t Never = std::numeric_limits<std::int64_t>::max();

// What is still to be sent on a bad line.
struct Held {
    struct Late {
        std::int64_t Due;
        session::Frame Frame;
    };
    std::deque<Late> Frames = {};
    bool IsStalled = false;
};

// A part of the content that only the server reads; an empty object when it is missing.
std::string ReadOwn(const std::string& contentFolder, const char* name) {
    return engine::ReadFile(contentFolder + "/server/" + name).value_or("{}");
}

// Opens, binds and listens in one step, so a port that is taken shows here. The error is thrown
// anew because the system's message doesn't say which port and address were meant.
tcp::acceptor ListenAt(asio::io_context& io, const tcp::endpoint& place) {
    try {
        return {io, place};
    } catch (const std::system_error& error) {
        throw std::runtime_error("The game's port " + std::to_string(place.port()) + " at " +
                                 place.address().to_string() + " can't be used: " + error.code().message());
    }
}

std::int64_t SystemMilliseconds() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

}  // namespace

class GameServer::Implementation {
public:
    // The order of the members counts: world_ is built from the documents, configurations and
    // settings, so they are declared before it. IsOnline looks at connections_, which doesn't
    // exist yet while world_ is being built, so it may only be called later. Broken JSON in
    // settings.json throws, and the server doesn't start.
    explicit Implementation(ServerOptions options)
        : options_(std::move(options)),
          documents_(options_.DataFolder),
          clock_(options_.UtcMilliseconds ? options_.UtcMilliseconds : SystemMilliseconds, documents_),
          configurations_(options_.ContentFolder),
          ownConfigurations_(options_.ContentFolder + "/server", true),
          settings_(nlohmann::json::parse(ReadOwn(options_.ContentFolder, "settings.json"))),
          world_{
              .Documents = documents_,
              .Configs = configurations_,
              .OwnConfigs = ownConfigurations_,
              .Settings = settings_,
              .ContentFolder = options_.ContentFolder,
              .NewAccount = ReadOwn(options_.ContentFolder, "new_account.json"),
              .UtcMilliseconds = [this] { return clock_.Now(); },
              .Random = std::mt19937_64(options_.Seed ? options_.Seed : std::random_device()()),
              .IsOnline = [this](const std::string& playerId) { return !ConnectionsOf(playerId).empty(); },
              .AcceptsPlayMoney = options_.PlayMoney,
          },
          reception_(world_),
          certificateFile_(options_.DataFolder + "/server.crt") {
        if (options_.Tls) LoadKey();
        const tcp::endpoint place(asio::ip::make_address(options_.Address), static_cast<std::uint16_t>(options_.Port));
        if (!options_.Tls && !place.address().is_loopback()) {
            throw std::invalid_argument("Other machines are only served with TLS");
        }
        acceptor_.emplace(ListenAt(io_, place));
        // From here on work only gathers in the queue of io_; it is done once thread_ starts at
        // the end. A web request that comes sooner waits in Run() until then.
        Accept();
        MakeRounds();
        TellEachMinute();
        web_.emplace(options_.WebPort, [this](const WebRequest& request) {
            // Looked up on the web server's thread, so a path without a page gets its 404 without
            // taking up the server's own.
            const ServePage::Page* page = ServePage::Find(request.Method, request.Path);
            return page ? Answer(*page, request) : WebAnswer{404};
        });
        if (options_.Chat) StartChat();
        thread_ = std::thread([this] { Work(); });
    }

    // The order keeps others from waiting for a thread that is gone. The web server ends first;
    // then the handlers lose their pointer to the chat, and the chat ends while its callbacks can
    // still get through Run(). The log-outs that DropAll() puts in line run before the stop, which
    // is put behind them, and only then is the thread joined.
    ~Implementation() {
        web_.reset();
        Run([this] { world_.Chat = nullptr; });
        chat_.reset();
        Run([this] {
            acceptor_->close();
            KeepTime();
            DropAll();
            // After what closing the connections has put in line.
            asio::post(io_, [this] { io_.stop(); });
        });
        thread_.join();
    }

    // Asked of the socket and not of the options, where 0 leaves the choice to the system.
    int Port() const { return acceptor_->local_endpoint().port(); }
    int WebPort() const { return web_->Port(); }
    const std::string& CertificateFile() const { return certificateFile_; }

    // Has it done on the server's thread, and waits.
    void Run(std::function<void()> action) {
        // The future carries whatever the action throws back to the calling thread, so it doesn't
        // end up in Work(). On the server's own thread this would wait forever, as the task can't
        // start before the current one returns. Because the caller waits, the actions below may
        // capture its arguments by reference.
        const auto task = std::make_shared<std::packaged_task<void()>>(std::move(action));
        asio::post(io_, [task] { (*task)(); });
        task->get_future().get();
    }

    void As(const std::string& playerId, const std::function<void(RouteContext&)>& action) {
        Run([&] { Act(playerId, action); });
    }

    void Inject(const std::string& route, Fault fault) {
        Run([&] { faults_[route] = std::move(fault); });
    }
    void Lag(int least, int most) {
        // The distribution needs its bounds in order: Lag(300, 100) becomes 300 to 300 and delays
        // everything by 300.
        Run([&] { lag_ = std::uniform_int_distribution(least, std::max(least, most)); });
    }
    void SendWhatIsDue() {
        Run([this] { SendHeld(world_.UtcMilliseconds()); });
    }
    void TrustClock() {
        Run([this] { clock_.Trust(); });
    }
    void ClearFaults() {
        Run([this] {
            faults_.clear();
            lag_.reset();
            SendHeld(Never);
            // SendHeld() leaves stalled lines in the map even when they are empty. If one stayed,
            // Send() would go on holding back that client's frames.
            held_.clear();
        });
    }
    void Kick(const std::string& playerId, const std::string& reason) {
        Run([&] {
            // A copy, since Kick() takes connections out of the set while the loop runs.
            const auto kicked =
                playerId.empty() ? std::vector(connections_.begin(), connections_.end()) : ConnectionsOf(playerId);
            for (const ConnectionPointer& connection : kicked) Kick(connection, reason);
        });
    }
    void DropConnections() {
        Run([this] { DropAll(); });
    }

private:
    // Whatever goes wrong with one event, the next is served.
    void Work() {
        // An exception from a handler leaves run() without stopping io_, so it can simply be
        // called again. The timers that renew themselves keep the queue from running dry, so the
        // loop lasts until the destructor stops io_.
        while (!io_.stopped()) {
            try {
                io_.run();
            } catch (...) {
                ExplainFailure("The server");
            }
        }
    }

    void LoadKey() {
        const std::string keyFile = options_.DataFolder + "/server.key";
        // The key decides. Without it a certificate is of no use, so both paths go to
        // MakeServerKey(); where only the certificate is missing, the key stays. Both files have
        // to be there afterwards, as they are loaded below, and a failure to load them ends the
        // start with an exception.
        if (!engine::FileExists(keyFile)) {
            MakeServerKey(keyFile, certificateFile_);
        } else if (!engine::FileExists(certificateFile_)) {
            MakeCertificateAnew(keyFile, certificateFile_);
        }
        tls_.emplace(asio::ssl::context::tls_server);
        SSL_CTX_set_min_proto_version(tls_->native_handle(), TLS1_2_VERSION);
        tls_->use_certificate_file(certificateFile_, asio::ssl::context::pem);
        tls_->use_private_key_file(keyFile, asio::ssl::context::pem);
    }

    // The game can be played without it.
    void StartChat() {
        ChatService::Server server{
            .Act = [this](const std::function<void(RouteContext&)>& action) { As("", action); },
            .Answer = [this](const ServePage::Page& page, const WebRequest& request) { return Answer(page, request); },
            .AddressFor =
                [this](const std::string& playerId) {
                    return std::ranges::max(ConnectionsOf(playerId), {}, &Connection::Heard)->OwnAddress;
                },
        };
        // If the chat can't be made, chat_ stays empty and world_.Chat is left as it was, so the
        // start goes on.
        try {
            world_.Chat = &chat_.emplace(options_.DataFolder + "/chat", options_.Address, std::move(server));
        } catch (const std::exception& error) {
            engine::LogWarning("There is no chat: {}", error.what());
        }
    }

    // An exception reverts the documents and goes on to the caller. Pushes are taken only after
    // the commit: nobody hears of changes that were undone, and trouble in sending doesn't revert
    // what has been saved.
    void Act(const std::string& playerId, const std::function<void(RouteContext&)>& action) {
        RouteContext context(world_, playerId);
        try {
            action(context);
            documents_.Commit();
        } catch (...) {
            documents_.Revert();
            throw;
        }
        Send(context.TakePushes());
    }

    // Called on a thread of the web server.
    WebAnswer Answer(const ServePage::Page& page, const WebRequest& request) {
        WebAnswer answer;
        // What the page throws on the server's thread is thrown again here by As(). A Refusal
        // becomes 400, unless its code is "500"; any other exception comes back from
        // ExplainFailure() with that code and becomes 500.
        try {
            As("", [&](RouteContext& context) { answer = page(context, request); });
        } catch (...) {
            const Refusal refusal = ExplainFailure(request.Method + " " + request.Path);
            answer = {refusal.Code == "500" ? 500 : 400,
                      nlohmann::json{{"code", refusal.Code}, {"message", refusal.Message}}.dump()};
        }
        return answer;
    }

    void Accept() {
        acceptor_->async_accept([this](std::error_code error, tcp::socket socket) {
            // Closing the acceptor ends the pending accept as well; without this, the handler
            // would start another.
            if (!acceptor_->is_open()) return;
            // Out of sockets, as a rule: some will be free in a moment.
            After(error ? 100 : 0, [this] { Accept(); });
            // Comes after the next accept has been arranged, so an exception in Welcome() doesn't
            // end the listening.
            if (!error) Welcome(std::move(socket));
        });
    }

    // The handler itself holds the timer, which would cancel its wait if it were destroyed on
    // return. Even after 0 milliseconds the action runs from the queue, not within this call.
    void After(int milliseconds, std::function<void()> action) {
        const auto timer = std::make_shared<asio::steady_timer>(io_, std::chrono::milliseconds(milliseconds));
        timer->async_wait([timer, action = std::move(action)](std::error_code) { action(); });
    }

    void MakeRounds() {
        After(options_.RoundMilliseconds, [this] {
            for (const ConnectionPointer& connection : connections_) {
                turns_.Await(connection->Address, connection->PlayerId, [this, connection] {
                    // Looked at when the turn comes, not when the round begins: by then the client
                    // may have been dropped, or a stranger may have logged in.
                    if (connection->PlayerId.empty() || !connections_.contains(connection)) return;
                    ActUnasked(connection->PlayerId, WhilePlaying::RunAll, "Looking after a player");
                });
            }
            // keepsTimeAt_ starts at the zero of its clock, so the first round with somebody
            // connected keeps the time at once. With rounds of 10 seconds, about one in six does
            // so after that.
            if (!connections_.empty() && std::chrono::steady_clock::now() >= keepsTimeAt_) KeepTime();
            MakeRounds();
        });
    }

    void TellEachMinute() {
        After(60'000, [this] {
            TellOfCounted();
            TellEachMinute();
        });
    }

    // Once a minute will do: a disk may rest in between.
    void KeepTime() {
        // Set before the attempt, so after a failure the next one comes in a minute and not in the
        // next round.
        keepsTimeAt_ = std::chrono::steady_clock::now() + std::chrono::minutes(1);
        ActUnasked(
            "", [this](RouteContext&) { clock_.Keep(); }, "Keeping the time");
    }

    // Nobody waits for it, so a failure is only logged.
    void ActUnasked(const std::string& playerId, const std::function<void(RouteContext&)>& action,
                    std::string_view doing) {
        try {
            Act(playerId, action);
        } catch (...) {
            ExplainFailure(doing);
        }
    }

    // Of those whose address has the most of them, the one that has been silent longest.
    static ConnectionPointer FindMostDispensable(const std::vector<ConnectionPointer>& connections) {
        std::map<std::string_view, std::size_t> byAddress;
        for (const ConnectionPointer& each : connections) ++byAddress[each->Address];
        // Pairs compare by their first part, then by their second. With three connections at A,
        // heard at 5, 9 and 12, and one at B, heard at 2, they are (3, -5), (3, -9), (3, -12) and
        // (1, -2). The first is the greatest, so A's most silent one is chosen although B's has
        // been silent longer. The cast comes before the minus, as an unsigned number would wrap
        // around. The list must not be empty.
        return std::ranges::max(connections, {}, [&](const ConnectionPointer& each) {
            return std::pair(byAddress[each->Address], -static_cast<std::int64_t>(each->Heard));
        });
    }

    // Who has to go when there are too many; null when there is room. Nobody can keep others out by coming often.
    ConnectionPointer FindOneTooMany() const {
        const std::vector all(connections_.begin(), connections_.end());
        std::vector<ConnectionPointer> strangers;
        std::ranges::copy_if(all, std::back_inserter(strangers),
                             [](const ConnectionPointer& each) { return each->PlayerId.empty(); });
        // More than the limit, not equal to it, because the newcomer is already in the set.
        // Strangers are counted by themselves first, so a crowd of them costs one of their own and
        // not a player.
        if (strangers.size() > Bounds::MostStrangers) return FindMostDispensable(strangers);
        const ConnectionPointer first = FindMostDispensable(all);
        // Counting at this one address is enough: `first` comes from an address with the most
        // connections, so if that one keeps to the limit, the others do too.
        const auto neighbours = std::ranges::count(all, first->Address, &Connection::Address);
        const bool isFull = all.size() > Bounds::MostConnections ||
                            static_cast<std::size_t>(neighbours) > Bounds::MostConnectionsOfAddress;
        return isFull ? first : nullptr;
    }

    // Strangers don't stay.
    void DropUnlessLoggedIn(const ConnectionPointer& connection, int seconds) {
        // Replacing the timer cancels the wait before it, whose handler then gets an error and
        // does nothing: that is how the limit for logging in takes over from the one for greeting.
        // The weak pointer keeps a waiting timer from holding on to a client that has gone.
        connection->Patience.emplace(io_, std::chrono::seconds(seconds));
        connection->Patience->async_wait([this, weak = std::weak_ptr(connection)](std::error_code cancelled) {
            const ConnectionPointer waiting = weak.lock();
            if (!cancelled && waiting && waiting->PlayerId.empty()) Drop(waiting);
        });
    }

    void Welcome(tcp::socket socket) {
        if (connections_.empty()) clock_.Settle();
        const auto connection = std::make_shared<Connection>();
        // The client may have hung up already; with an error code to fill, asking for the
        // addresses doesn't throw.
        std::error_code gone;
        connection->Address = socket.remote_endpoint(gone).address().to_string();
        connection->OwnAddress = socket.local_endpoint(gone).address().to_string();
        connection->Heard = ++heard_;
        connection->Format = options_.Json ? protocol::Format::Json : protocol::Format::Protobuf;
        connection->Channel = std::make_shared<session::FrameChannel>(std::move(socket), tls_ ? &*tls_ : nullptr);
        // Holds until LogIn() sets the limits of a player.
        connection->Channel->Limit(Bounds::LongestFrameOfStranger, Bounds::LongestFrameOfStranger);
        connections_.insert(connection);
        // The newcomer is in the set by now and can itself be the one too many, hence the look
        // whether it is still there.
        if (const ConnectionPointer superfluous = FindOneTooMany()) Drop(superfluous);
        if (!connections_.contains(connection)) return;
        DropUnlessLoggedIn(connection, Bounds::SecondsToGreet);
        connection->Channel->Handshake(asio::ssl::stream_base::server, [this, connection](std::error_code error) {
            if (error) return Drop(connection);
            connection->Channel->Read([this, connection](Frame frame) { Receive(connection, frame); },
                                      [this, connection](const std::string&) { Drop(connection); });
        });
    }

    void Receive(const ConnectionPointer& connection, const Frame& frame) {
        connection->Heard = ++heard_;
        // A Hello counts once and requests only after it. Anything else, such as a second Hello or
        // one whose body isn't JSON, costs the connection.
        if (!connection->Greeted && frame.Kind == FrameKind::Hello && nlohmann::json::accept(frame.Body)) {
            connection->Greeted = true;
            DropUnlessLoggedIn(connection, Bounds::SecondsToLogIn);
            connection->Channel->Send({.Kind = FrameKind::Welcome, .Route = options_.Json ? "json" : "protobuf"});
        } else if (connection->Greeted && frame.Kind == FrameKind::Request) {
            // One at a time: what else the client has sent comes when this one has had its turn.
            connection->Channel->Pause();
            turns_.Await(connection->Address, connection->PlayerId, [this, connection, frame] {
                // Before Serve(), so the channel reads on even when serving throws.
                connection->Channel->GoOn();
                if (connections_.contains(connection)) Serve(connection, frame);
            });
        } else {
            Drop(connection);
        }
    }

    void Serve(const ConnectionPointer& connection, const Frame& request) {
        const Fault fault = TakeFault(request.Route);
        switch (fault.Kind) {
            case FaultKind::Ignore:
                return;
            case FaultKind::DropRequest:
                return Drop(connection);
            case FaultKind::Fail:
                return Send(connection, ErrorFrame(request, connection->Format, {fault.Code, fault.Message}));
            case FaultKind::Stall:
                // The request is still carried out. Send() finds the line stalled and keeps the
                // answer and what follows it until ClearFaults().
                held_[connection].IsStalled = true;
                break;
            case FaultKind::Delay:
            case FaultKind::DropAnswer:
                break;
        }
        Reception::Reply reply = reception_.Answer(*connection, request);
        // Before anything is sent, so that pushes to this player already find the connection under
        // their name.
        if (!reply.LoggedInAs.empty()) LogIn(connection, reply.LoggedInAs);
        // Gone from connections_ before the pushes are sent, so they don't reach this client
        // either, while other players still get theirs.
        if (fault.Kind == FaultKind::DropAnswer) Drop(connection);
        // A request with a ticket is sent again until its answer is there. So that comes last: whoever has it has
        // everything that the request brought.
        if (request.Ticket != 0) Send(std::exchange(reply.Pushes, {}));
        if (fault.Milliseconds > 0) {
            After(fault.Milliseconds, [=, this, frame = std::move(reply.Frame)] { Send(connection, frame); });
        } else if (fault.Kind != FaultKind::DropAnswer) {
            Send(connection, reply.Frame);
        }
        // With a ticket nothing is left to send here, since the exchange above has emptied the
        // list.
        Send(std::move(reply.Pushes));
    }

    // A player plays on one device at a time: whoever came before has to go.
    void LogIn(const ConnectionPointer& connection, const std::string& playerId) {
        // Puts a check for the former player in line, which runs after PlayerId has changed. After
        // a log-in as somebody else it logs the former player out; after one as the same player it
        // finds them still here.
        Leave(*connection);
        connection->PlayerId = playerId;
        connection->Channel->Limit(Bounds::LongestFrameOfPlayer, Bounds::MostUnread);
        for (const ConnectionPointer& earlier : ConnectionsOf(playerId)) {
            if (earlier != connection && !options_.SeveralDevices) Kick(earlier, session::PlayedElsewhere);
        }
    }

    void Send(const ConnectionPointer& connection, const Frame& frame) {
        const auto held = held_.find(connection);
        // Without a lag or a stalled line nothing is held, and frames go straight to the channel.
        if (held == held_.end() && !lag_) return Transmit(connection, frame);
        Held& line = held == held_.end() ? held_[connection] : held->second;
        // With a lag of 100 to 300, a frame sent at 1000 that draws 250 is due at 1250. The next,
        // sent at 1010, draws 120 and would be due at 1130, but is put off to 1250 as well.
        std::int64_t due = line.IsStalled ? Never : world_.UtcMilliseconds() + (lag_ ? (*lag_)(lagRandom_) : 0);
        // Nothing overtakes on one connection.
        if (!line.Frames.empty()) due = std::max(due, line.Frames.back().Due);
        line.Frames.push_back({due, frame});
    }

    void SendHeld(std::int64_t now) {
        for (auto& [connection, line] : held_) {
            // Due times don't fall along a line, so the first frame that isn't due yet ends the
            // search.
            for (; !line.Frames.empty() && line.Frames.front().Due <= now; line.Frames.pop_front()) {
                Transmit(connection, line.Frames.front().Frame);
            }
        }
        std::erase_if(held_, [](const auto& line) { return line.second.Frames.empty() && !line.second.IsStalled; });
    }

    // A frame that is too long costs this connection only; a loop over several receivers goes on
    // with the next.
    void Transmit(const ConnectionPointer& connection, const Frame& frame) {
        try {
            connection->Channel->Send(frame);
        } catch (const std::length_error& tooLong) {
            engine::LogError("An answer can't be sent: {}", tooLong.what());
            Drop(connection);
        }
    }

    void Send(std::vector<RouteContext::PendingPush> pushes) {
        for (const auto& push : pushes) {
            // A push isn't kept for later: whoever has no connection now doesn't get it.
            for (const ConnectionPointer& connection : ConnectionsOf(push.PlayerId)) {
                Send(connection, {.Kind = FrameKind::Push,
                                  .Route = push.Route,
                                  .Body = protocol::Encode(*push.Message, connection->Format)});
            }
        }
    }

    // Whoever is logged in on this connection will not be from now on: says goodbye unless they are still here on
    // another one.
    void Leave(const Connection& connection) {
        if (connection.PlayerId.empty()) return;
        // Put in line so that the check sees what the caller leaves behind, such as a new log-in
        // of the same player. The id is copied because LogIn() gives the connection another one
        // right after this.
        asio::post(io_, [this, playerId = connection.PlayerId] {
            if (ConnectionsOf(playerId).empty()) ActUnasked(playerId, AtLogout::RunAll, "A log-out");
        });
    }

    void Kick(const ConnectionPointer& connection, const std::string& reason) {
        // erase() tells whether it was still in the set, so a connection that is kicked and then
        // dropped logs out once.
        if (connections_.erase(connection)) Leave(*connection);
        // Goes past any held frames, straight to the channel, which closes only after sending so
        // that the reason gets out. Drop() closes at once.
        connection->Channel->Send({.Kind = FrameKind::Kick, .Route = reason});
        connection->Channel->CloseAfterSending();
    }

    void Drop(const ConnectionPointer& connection) {
        if (connections_.erase(connection)) Leave(*connection);
        connection->Channel->Close();
    }

    void DropAll() {
        // The set is emptied first, so if closing leads to a Drop(), that finds nothing to take
        // out and logs nobody out a second time.
        for (const ConnectionPointer& connection : std::exchange(connections_, {})) {
            Leave(*connection);
            connection->Channel->Close();
        }
    }

    std::vector<ConnectionPointer> ConnectionsOf(const std::string& playerId) const {
        // Holds pointers of its own, so callers may drop or kick while they go through it. An
        // empty id finds the strangers.
        std::vector<ConnectionPointer> found;
        for (const ConnectionPointer& connection : connections_) {
            if (connection->PlayerId == playerId) found.push_back(connection);
        }
        return found;
    }

    Fault TakeFault(const std::string& route) {
        auto found = faults_.find(route);
        if (found == faults_.end()) found = faults_.find("*");
        if (found == faults_.end()) return {};
        // Copied, as the original may be erased in the next step. With Times at 2, the first
        // request leaves 1 and the second 0, which removes the fault; the default of -1 isn't
        // counted down. A fault under "*" counts the requests of all routes without their own
        // together.
        const Fault fault = found->second;
        if (fault.Times > 0 && --found->second.Times == 0) faults_.erase(found);
        return fault;
    }

    const ServerOptions options_;
    DocumentStore documents_;
    WorldClock clock_;
    const Configurations configurations_;
    const Configurations ownConfigurations_;
    const nlohmann::json settings_;
    World world_;
    Reception reception_;
    const std::string certificateFile_;
    std::map<std::string, Fault> faults_;

    // The 1 tells asio that a single thread runs it. The handlers rely on that too: they share the
    // members here without locks.
    asio::io_context io_{1};
    Turns turns_{io_};
    std::optional<asio::ssl::context> tls_;
    std::optional<tcp::acceptor> acceptor_;
    std::set<ConnectionPointer> connections_;
    // The key shares the ownership, so a held line can keep a connection alive that has left
    // connections_.
    std::map<ConnectionPointer, Held> held_;
    std::optional<std::uniform_int_distribution<>> lag_;
    // Apart from world_.Random, so a lag doesn't change what a given Seed draws. It starts from
    // the default seed and so gives the same sequence in each run.
    std::minstd_rand lagRandom_;
    std::uint64_t heard_ = 0;
    std::chrono::steady_clock::time_point keepsTimeAt_;
    std::thread thread_;
    std::optional<WebServer> web_;
    std::optional<ChatService> chat_;
};

GameServer::GameServer(ServerOptions options) : implementation_(std::make_unique<Implementation>(std::move(options))) {}
// Defined here and not in the header, since the unique_ptr can only delete the implementation
// where its type is complete.
GameServer::~GameServer() = default;
int GameServer::Port() const {
    return implementation_->Port();
}
int GameServer::WebPort() const {
    return implementation_->WebPort();
}
const std::string& GameServer::CertificateFile() const {
    return implementation_->CertificateFile();
}
void GameServer::As(const std::string& playerId, const std::function<void(RouteContext&)>& action) {
    implementation_->As(playerId, action);
}
void GameServer::Inject(const std::string& route, Fault fault) {
    implementation_->Inject(route, std::move(fault));
}
void GameServer::Lag(int leastMilliseconds, int mostMilliseconds) {
    implementation_->Lag(leastMilliseconds, mostMilliseconds);
}
void GameServer::SendWhatIsDue() {
    implementation_->SendWhatIsDue();
}
void GameServer::TrustClock() {
    implementation_->TrustClock();
}
void GameServer::ClearFaults() {
    implementation_->ClearFaults();
}
void GameServer::Kick(const std::string& playerId, const std::string& reason) {
    implementation_->Kick(playerId, reason);
}
void GameServer::DropConnections() {
    implementation_->DropConnections();
}

}  // namespace server

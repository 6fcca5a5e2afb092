/*
 * Runs a mosquitto client on a thread of its own and carries everything across between that thread
 * and the main one. Calls such as Publish become commands in a queue under a mutex, and an eventfd
 * wakes the thread to run them. What the broker says goes the other way, posted to the frame loop
 * as calls of the listener. Run holds one connection after another through Attend, with a delay in
 * between, until the destructor sets stopping_, wakes the thread and joins it.
 */
#include "chat/mqtt/broker_connection.h"

#include <mosquitto.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <map>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "engine/core/cancellation.h"
#include "engine/core/faults.h"
#include "engine/core/frame_loop.h"
#include "engine/core/in_flight.h"

namespace chat {

class BrokerConnection::Worker {
public:
    using Command = std::function<void(mosquitto*)>;

    // The thread starts in the body, when all members have been made, because Run uses them at
    // once.
    Worker(Options options, Listener listener) : options_(std::move(options)), listener_(std::move(listener)) {
        [[maybe_unused]] static const int once = mosquitto_lib_init();
        thread_ = std::thread(engine::Guarded("the chat", [this] { Run(); }));
    }
    // stopping_ has to be set before the wake, or the thread could wake, see nothing and wait
    // again. The descriptor is closed only after the join, since the thread polls it until then.
    ~Worker() {
        stopping_ = true;
        eventfd_write(wake_, 1);
        thread_.join();
        close(wake_);
    }

    void Send(Command command) {
        const std::lock_guard lock(mutex_);
        // Without a connection the command is dropped, not kept. The check shares the lock with
        // Run's clearing, so no command slips from a lost connection into the next.
        if (!connected_) return;
        commands_.push_back(std::move(command));
        eventfd_write(wake_, 1);
    }

private:
    static constexpr int KeepAliveSeconds = 30;
    static constexpr std::chrono::seconds LongestConnecting{10};

    void Run() {
        while (true) {
            const std::string reason = Attend();
            if (stopping_) return;
            bool wasConnected;
            {
                const std::lock_guard lock(mutex_);
                wasConnected = std::exchange(connected_, false);
                commands_.clear();
            }
            Post([reason](const Listener& listener) { listener.Disconnected(reason); });
            // Only for an attempt that never got as far as connected_; the end of a working
            // connection is told by Disconnected alone.
            if (!wasConnected) Post([reason](const Listener& listener) { listener.ConnectingFailed(reason); });
            connecting_.reset();
            // No answer comes any more for what was asked on the old connection, so its flights
            // end here.
            roundTrips_.clear();
            eventfd_t old;
            // Empties the counter, as a wake left over from Send would cut the delay short. If
            // this swallows the destructor's wake, stopping_ is already set and the next line
            // doesn't wait.
            eventfd_read(wake_, &old);
            pollfd wake{wake_, POLLIN, 0};
            if (!stopping_) poll(&wake, 1, options_.ReconnectDelayMilliseconds);
            if (stopping_) return;
        }
    }

    // One connection from its beginning to its end. Returns why it ended.
    std::string Attend() {
        // The owner destroys the client on every way out. The true asks for a clean session, and
        // this comes back to the callbacks as self.
        const std::unique_ptr<mosquitto, decltype(&mosquitto_destroy)> owner(
            mosquitto_new(options_.ClientId.c_str(), true, this), mosquitto_destroy);
        mosquitto* const client = owner.get();
        if (!client) return "no client";
        const auto deadline = std::chrono::steady_clock::now() + LongestConnecting;
        int result = Connect(client);
        while (result == MOSQ_ERR_SUCCESS) {
            if (mosquitto_socket(client) < 0) return "closed";
            // Asks for POLLOUT only when something waits to be written; a socket is writable most
            // of the time, and poll would return at once over and over.
            const short events = mosquitto_want_write(client) ? POLLIN | POLLOUT : POLLIN;
            pollfd sources[] = {{mosquitto_socket(client), events, 0}, {wake_, POLLIN, 0}};
            // Waits a second at most, so that the keep-alive in mosquitto_loop_misc and the
            // deadline below get their turn on a quiet connection.
            poll(sources, 2, 1000);
            for (const Command& command : TakeCommands()) command(client);
            // Comes after the commands, so those just taken reach the library before the goodbye.
            // Run drops this reason, as it returns when stopping.
            if (stopping_) return mosquitto_strerror(mosquitto_disconnect(client));
            if (sources[0].revents) result = mosquitto_loop_read(client, 1);
            if (result == MOSQ_ERR_SUCCESS && mosquitto_want_write(client)) result = mosquitto_loop_write(client, 1);
            if (result == MOSQ_ERR_SUCCESS) result = mosquitto_loop_misc(client);
            if (result != MOSQ_ERR_SUCCESS) break;
            // The library takes a refused connection for a handshake that is slow.
            if (sources[0].revents & (POLLERR | POLLHUP)) return "The broker can't be reached.";
            // Counts only until the broker has accepted the connection; after that the keep-alive
            // notices a silent one.
            if (!connected_ && std::chrono::steady_clock::now() > deadline) return "The broker doesn't answer.";
        }
        return mosquitto_strerror(result);
    }

    // Sets up the client and begins to connect; the broker's answer arrives later in OnConnected.
    // The callbacks run on this thread, from within the library's loop functions.
    int Connect(mosquitto* client) {
        mosquitto_connect_callback_set(client, [](mosquitto*, void* self, int code) {
            if (code == 0) static_cast<Worker*>(self)->OnConnected();
        });
        mosquitto_message_callback_set(client, [](mosquitto*, void* self, const mosquitto_message* message) {
            const auto* bytes = static_cast<const char*>(message->payload);
            // Copies topic and payload, because the library frees the message after the callback.
            // The length decides where the payload ends, so it may contain zero bytes.
            static_cast<Worker*>(self)->Post(
                [topic = std::string(message->topic), payload = std::string(bytes, bytes + message->payloadlen)](
                    const Listener& listener) { listener.MessageReceived(topic, payload); });
        });
        mosquitto_unsubscribe_callback_set(
            client, [](mosquitto*, void* self, int id) { static_cast<Worker*>(self)->roundTrips_.erase(id); });
        mosquitto_int_option(client, MOSQ_OPT_TCP_NODELAY, 1);
        mosquitto_username_pw_set(client, options_.Username.c_str(), options_.Password.c_str());
        // Either way the library asks for TLS 1.2 or newer, and checks the chain. A broker that is known by its own
        // certificate may have any name and address.
        const int trust = options_.CertificateFile.empty() ? mosquitto_int_option(client, MOSQ_OPT_TLS_USE_OS_CERTS, 1)
                                                           : mosquitto_tls_set(client, options_.CertificateFile.c_str(),
                                                                               nullptr, nullptr, nullptr, nullptr);
        // Ends the attempt before anything is sent; Run reports it as a failed one and tries again
        // after the delay.
        if (trust != MOSQ_ERR_SUCCESS) return trust;
        if (!options_.CertificateFile.empty()) mosquitto_tls_insecure_set(client, true);
        return mosquitto_connect_async(client, options_.Host.c_str(), options_.Port, KeepAliveSeconds);
    }

    void OnConnected() {
        {
            const std::lock_guard lock(mutex_);
            // Set before the listener is told, or Send would drop what the listener subscribes to
            // in answer.
            connected_ = true;
        }
        Post([](const Listener& listener) { listener.Connected(); });
        connecting_.reset();
    }

    std::vector<Command> TakeCommands() {
        eventfd_t count;
        // Reads the counter before it takes the commands. The other way round, a command that came
        // in between would lose its wake and could lie until poll times out.
        eventfd_read(wake_, &count);
        const std::lock_guard lock(mutex_);
        return std::exchange(commands_, {});
    }

    // Leaving a topic that was never joined is answered after all that the broker had to say before.
    void AwaitNews() {
        // The flight is held by the command, then by roundTrips_ until the answer comes. If the
        // command is dropped or the call fails, it ends with the command.
        Send([this, flight = engine::BeginFlight()](mosquitto* client) {
            int id = 0;
            if (mosquitto_unsubscribe(client, &id, "nothing") == MOSQ_ERR_SUCCESS) roundTrips_[id] = flight;
        });
    }

    // With a copy of the listener, which may end the connection while it is called.
    void Post(std::function<void(const Listener&)> call) {
        loop_.Post([call = std::move(call), listener = listener_, life = lifeToken_] {
            if (!life.IsCancelled()) call(listener);
        });
    }

    const Options options_;
    const Listener listener_;
    // Taken by the thread that makes the worker, as the listener is to be called there.
    engine::FrameLoop& loop_ = engine::FrameLoop::Current();
    engine::CancellationSource life_;
    const engine::CancellationToken lifeToken_ = life_.Token();
    const engine::Subscription newsAwaited_ = engine::NewsAwaited().Subscribe([this] { AwaitNews(); });
    // Non-blocking, so that reading it without a wake returns at once.
    const int wake_ = eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK);
    std::atomic<bool> stopping_ = false;

    // Guards connected_ and commands_. The worker's thread may read connected_ without it, being
    // the only one that writes it.
    std::mutex mutex_;
    bool connected_ = false;  // written by the thread alone
    std::vector<Command> commands_;

    // The thread's own.
    engine::Flight connecting_ = engine::BeginFlight();
    // By the message id that the library gave to the request.
    std::map<int, engine::Flight> roundTrips_;
    std::thread thread_;
};

BrokerConnection::BrokerConnection(Options options, Listener listener)
    : worker_(std::make_unique<Worker>(std::move(options), std::move(listener))) {}
BrokerConnection::~BrokerConnection() = default;

void BrokerConnection::Subscribe(std::string topic) {
    worker_->Send(
        [topic = std::move(topic)](mosquitto* client) { mosquitto_subscribe(client, nullptr, topic.c_str(), 0); });
    engine::ExpectNews();
}

void BrokerConnection::Unsubscribe(std::string topic) {
    worker_->Send(
        [topic = std::move(topic)](mosquitto* client) { mosquitto_unsubscribe(client, nullptr, topic.c_str()); });
}

void BrokerConnection::Publish(std::string topic, std::string payload) {
    worker_->Send([topic = std::move(topic), payload = std::move(payload)](mosquitto* client) {
        mosquitto_publish(client, nullptr, topic.c_str(), static_cast<int>(payload.size()), payload.data(), 0, false);
    });
    engine::ExpectNews();
}

}  // namespace chat

/*
 * Gives each web connection a thread of its own and limits what it may send. The listening thread
 * clears out finished guests, makes room if needed, adds the new one to guests_ and starts Attend.
 * Attend does the TLS handshake if there is one, lets the library handle one request through a
 * BoundedStream, and closes the socket. The guest stays in the list with its socket below 0 until
 * the next connection comes or the listener is destroyed. The mutex sockets_ keeps one thread from
 * shutting down a socket that another is closing.
 */
#include "server/web_listener.h"

#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <map>
#include <stdexcept>
#include <string_view>
#include <system_error>
#include <utility>

#include "server/bounds.h"
#include "server/failure.h"

namespace server {
namespace {

// Runs each task on the thread that listens. So connections are taken in one after another, and
// only that thread changes the list of guests while listening goes on.
struct AtOnce : httplib::TaskQueue {
    void enqueue(std::function<void()> task) override { task(); }
    void shutdown() override {}
};

// Empty when they are gone.
std::string AddressOfPeer(int socket) {
    sockaddr_storage place;
    socklen_t size = sizeof place;
    auto* general = reinterpret_cast<sockaddr*>(&place);
    char text[NI_MAXHOST];
    // NI_NUMERICHOST avoids a name lookup, which could hold up the listening thread.
    const bool isKnown = getpeername(socket, general, &size) == 0 &&
                         getnameinfo(general, size, text, sizeof text, nullptr, 0, NI_NUMERICHOST) == 0;
    return isKnown ? text : "";
}

// Fails when too much has come. It waits no longer than the socket's own time-outs, which the library sets.
class BoundedStream : public httplib::Stream {
public:
    BoundedStream(int socket, SSL* tls, std::string address)
        : socket_(socket), tls_(tls), address_(std::move(address)) {}

    // Sets the allowance anew instead of adding to it. The head's length on top lets a body that
    // is slightly too long still arrive, to be refused for its size and not as a broken
    // connection.
    void ExpectBody() { allowed_ = Bounds::LongestWebBody + Bounds::LongestWebHead; }

    // Closing a socket into which somebody still writes resets the connection, and the refusal is lost with it. So
    // whoever was cut off may go on for a while, unheard.
    void LetSenderFinish() {
        // Something left of the allowance means that nobody was cut off.
        if (allowed_ > 0) return;
        shutdown(socket_, SHUT_WR);
        // The end of sending is announced above, so the other side can read the refusal while its
        // own bytes are thrown away here. The count bounds how much is skipped, and a time-out or
        // a hang-up ends it sooner.
        for (std::size_t skipped = 0; skipped < 8 * Bounds::LongestWebBody;) {
            const ssize_t size = TEMP_FAILURE_RETRY(recv(socket_, buffer_, sizeof buffer_, 0));
            if (size <= 0) return;
            skipped += static_cast<std::size_t>(size);
        }
    }

    // Refills the buffer only when it is empty, then hands out no more than is asked for, buffered
    // and allowed. With 100 bytes allowed and 300 buffered, a call for 200 gets 100 and the next
    // one fails.
    ssize_t read(char* bytes, std::size_t most) override {
        if (unread_.empty()) {
            const ssize_t size = tls_ ? SSL_read(tls_, buffer_, sizeof buffer_)
                                      : TEMP_FAILURE_RETRY(recv(socket_, buffer_, sizeof buffer_, 0));
            if (size <= 0) return size;
            unread_ = {buffer_, static_cast<std::size_t>(size)};
        }
        const std::size_t size = unread_.copy(bytes, std::min(most, allowed_));
        // A failure, since 0 would look like an orderly end of the stream.
        if (size == 0) return -1;
        unread_.remove_prefix(size);
        allowed_ -= size;
        return static_cast<ssize_t>(size);
    }
    ssize_t write(const char* bytes, std::size_t size) override {
        // Without MSG_NOSIGNAL, writing to somebody who has gone could end the whole program with
        // SIGPIPE.
        if (!tls_) return TEMP_FAILURE_RETRY(send(socket_, bytes, size, MSG_NOSIGNAL));
        const int written = SSL_write(tls_, bytes, static_cast<int>(size));
        return written > 0 ? written : -1;
    }
    bool is_readable() const override { return true; }
    bool is_writable() const override { return true; }
    void get_remote_ip_and_port(std::string& address, int&) const override { address = address_; }
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return socket_; }

private:
    const int socket_;
    SSL* const tls_;
    const std::string address_;
    std::size_t allowed_ = Bounds::LongestWebHead;
    char buffer_[4096];
    std::string_view unread_;
};

}  // namespace

WebListener::WebListener(const std::optional<WebServer::Tls>& tls) {
    new_task_queue = [] { return new AtOnce; };
    if (!tls) return;
    tls_.reset(SSL_CTX_new(TLS_server_method()));
    // The certificate is loaded before the key, so that OpenSSL compares the two and a pair that
    // doesn't match fails here, not at the first handshake.
    const bool isReady = tls_ && SSL_CTX_set_min_proto_version(tls_.get(), TLS1_2_VERSION) == 1 &&
                         SSL_CTX_use_certificate_chain_file(tls_.get(), tls->CertificateFile.c_str()) == 1 &&
                         SSL_CTX_use_PrivateKey_file(tls_.get(), tls->KeyFile.c_str(), SSL_FILETYPE_PEM) == 1;
    if (!isReady) throw std::runtime_error("The key " + tls->KeyFile + " can't be used");
}

WebListener::~WebListener() {
    {
        const std::lock_guard lock(sockets_);
        for (const Guest& guest : guests_) {
            // Only reading ends: a thread that waits for a request wakes up, while an answer can
            // still be written.
            if (guest.Socket >= 0) shutdown(guest.Socket, SHUT_RD);
        }
    }
    // This joins the threads. It has to happen without the lock, which each of them takes at the
    // end of Attend.
    guests_.clear();
}

bool WebListener::process_and_close_socket(socket_t socket) {
    // The guests are destroyed here, and their threads joined, after the lock in TakeLeavingGuests
    // is released.
    TakeLeavingGuests().clear();
    Guest& guest = guests_.emplace_back(Guest{AddressOfPeer(socket), socket});
    try {
        // The reference stays good because a list doesn't move its elements, not even when they
        // are spliced into another list.
        guest.Thread = std::jthread([this, &guest] { Attend(guest); });
    } catch (const std::system_error&) {
        // No thread will run Attend for this guest, so the socket is closed here.
        guests_.pop_back();
        close(socket);
    }
    return true;
}

// As with the game's strangers: the first from the address that has the most goes, so nobody keeps another out.
std::list<WebListener::Guest> WebListener::TakeLeavingGuests() {
    const std::lock_guard lock(sockets_);
    std::list<Guest> leaving;
    std::map<std::string_view, int> byAddress;
    for (auto next = guests_.begin(); next != guests_.end();) {
        // The iterator moves on first, since the splice takes this element along into the other
        // list.
        const auto guest = next++;
        if (guest->Socket < 0) {
            leaving.splice(leaving.end(), guests_, guest);
        } else {
            ++byAddress[guest->Address];
        }
    }
    if (guests_.size() >= Bounds::MostWebConnections) {
        // With five guests from one address and two from another, the oldest of the five goes.
        // Those still in the list have open sockets, as the loop has removed the others under the
        // same lock.
        const auto first = std::ranges::max_element(guests_, {}, [&](const Guest& g) { return byAddress[g.Address]; });
        // Wakes its thread from reading or writing. The thread closes the socket itself, and
        // whoever destroys the returned list waits for that.
        shutdown(first->Socket, SHUT_RDWR);
        leaving.splice(leaving.end(), guests_, first);
    }
    return leaving;
}

void WebListener::Attend(Guest& guest) {
    try {
        const std::unique_ptr<SSL, void (*)(SSL*)> tls(tls_ ? SSL_new(tls_.get()) : nullptr, SSL_free);
        if (!tls_ || (tls && SSL_set_fd(tls.get(), guest.Socket) == 1 && SSL_accept(tls.get()) == 1)) {
            BoundedStream stream(guest.Socket, tls.get(), guest.Address);
            bool hasHungUp = false;
            // The callback runs when the head has been read and before the body is, which is the
            // moment to raise the allowance. The argument true makes the library close after this
            // request.
            process_request(stream, true, hasHungUp, [&stream](httplib::Request& request) {
                stream.ExpectBody();
                // Ranges may overlap, and so ask for an answer a thousand times over.
                request.ranges.clear();
            });
            // Comes before LetSenderFinish, which may end sending, after which the TLS farewell
            // couldn't go out.
            if (tls) SSL_shutdown(tls.get());
            stream.LetSenderFinish();
        }
    } catch (...) {
        // An exception that left the thread would end the program.
        ExplainFailure("A web request");
    }
    const std::lock_guard lock(sockets_);
    shutdown(guest.Socket, SHUT_RDWR);
    // The system may give the same number to a new connection right after close. Setting -1 under
    // the same lock keeps others from shutting down that one.
    close(std::exchange(guest.Socket, -1));
}

}  // namespace server

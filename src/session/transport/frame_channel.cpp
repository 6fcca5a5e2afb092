/*
 * Moves frames through an asio socket. Arriving bytes go from ReadMore into reader_, and HandOver
 * passes whole frames to Receive, which answers pings and matches pongs itself. Outgoing frames
 * queue in unsent_, and WriteMore works through the queue. Lose and Close end both directions:
 * closed_ is set once, and a read, write or handshake that finishes afterwards is ignored. Pending
 * handlers hold the channel through shared_from_this, so a shared_ptr must own it before it is
 * used.
 */
#include "session/transport/frame_channel.h"

#include <netinet/tcp.h>
#include <sys/socket.h>

#include <asio/post.hpp>
#include <asio/steady_timer.hpp>
#include <asio/write.hpp>
#include <chrono>
#include <utility>

namespace session {
namespace {

// Finds out within some twenty seconds that the other side has gone without a word, as phones do in tunnels.
void NoticeSilentLoss(FrameChannel::Socket& socket) {
    // A quiet line gets 10 s and then three probes 3 s apart, 19 s in all; sent data without
    // acknowledgement gets 20,000 ms. TCP_NODELAY keeps small frames from waiting for more.
    const auto set = [handle = socket.native_handle()](int level, int name, int value) {
        ::setsockopt(handle, level, name, &value, sizeof value);
    };
    set(SOL_SOCKET, SO_KEEPALIVE, 1);
    set(IPPROTO_TCP, TCP_KEEPIDLE, 10);
    set(IPPROTO_TCP, TCP_KEEPINTVL, 3);
    set(IPPROTO_TCP, TCP_KEEPCNT, 3);
    set(IPPROTO_TCP, TCP_USER_TIMEOUT, 20'000);
    set(IPPROTO_TCP, TCP_NODELAY, 1);
}

}  // namespace

FrameChannel::FrameChannel(Socket socket, asio::ssl::context* tls) : stream_(std::move(socket)) {
    NoticeSilentLoss(Lowest());
    if (tls) {
        // Taken out first, because emplace destroys the old socket before it builds the TLS
        // stream.
        Socket plain = std::move(std::get<Socket>(stream_));
        stream_.emplace<TlsStream>(std::move(plain), *tls);
    }
}

FrameChannel::Socket& FrameChannel::Lowest() {
    if (auto* tls = std::get_if<TlsStream>(&stream_)) return tls->next_layer();
    return std::get<Socket>(stream_);
}

SSL* FrameChannel::Tls() {
    auto* tls = std::get_if<TlsStream>(&stream_);
    return tls ? tls->native_handle() : nullptr;
}

void FrameChannel::Handshake(asio::ssl::stream_base::handshake_type side, std::function<void(std::error_code)> done) {
    if (auto* tls = std::get_if<TlsStream>(&stream_)) {
        tls->async_handshake(side, [self = shared_from_this(), done = std::move(done)](std::error_code error) {
            if (!self->closed_) done(error);
        });
    } else {
        done({});
    }
}

void FrameChannel::Read(std::function<void(Frame)> received, std::function<void(const std::string&)> lost) {
    received_ = std::move(received);
    lost_ = std::move(lost);
    ReadMore();
}

void FrameChannel::ReadMore() {
    std::visit(
        [this](auto& stream) {
            stream.async_read_some(asio::buffer(arrived_),
                                   [self = shared_from_this()](std::error_code error, std::size_t size) {
                                       if (self->closed_) return;
                                       if (error) return self->Lose(error.message());
                                       self->reader_.Add({self->arrived_.data(), size});
                                       self->HandOver();
                                   });
        },
        stream_);
}

// All that has arrived; then it reads on.
void FrameChannel::HandOver() {
    try {
        while (!closed_ && !isPaused_) {
            std::optional<Frame> frame = reader_.Next(longestFrame_);
            if (!frame) return ReadMore();
            // After CloseAfterSending frames are still read but dropped; reading on is how the
            // other side's close is noticed.
            if (!closing_) Receive(std::move(*frame));
        }
    } catch (const MalformedFrame& malformed) {
        Lose(malformed.what());
    }
}

void FrameChannel::GoOn() {
    if (!std::exchange(isPaused_, false)) return;
    asio::post(Lowest().get_executor(), [self = shared_from_this()] { self->HandOver(); });
}

void FrameChannel::Receive(Frame frame) {
    if (frame.Kind == FrameKind::Ping) {
        Send({.Kind = FrameKind::Pong});
    } else if (frame.Kind == FrameKind::Pong && !pings_.empty()) {
        // Pongs come in the order of their pings, so the oldest is the one answered.
        pings_.pop_front();
    } else {
        received_(std::move(frame));
    }
}

void FrameChannel::Ping(std::shared_ptr<void> held) {
    // A loss that was noticed a moment ago is still to be told.
    if (closed_) return asio::post(Lowest().get_executor(), [held = std::move(held)] {});
    // In the queue before it is sent: should Send lose the connection, the clean-up in Close()
    // releases it after the loss has been told.
    pings_.push_back(std::move(held));
    Send({.Kind = FrameKind::Ping});
}

void FrameChannel::Limit(std::size_t longestFrame, std::size_t mostWaiting) {
    longestFrame_ = longestFrame;
    mostWaiting_ = mostWaiting;
}

void FrameChannel::Send(const Frame& frame) {
    if (closed_ || closing_) return;
    unsent_.push_back(WriteFrame(frame));
    unsentSize_ += unsent_.back().size();
    // The frame being written does not count. With a limit of 100, a frame of 80 in front and 60 +
    // 50 behind it, 110 is too much.
    if (unsentSize_ - unsent_.front().size() > mostWaiting_) return Lose("the other side does not read");
    // With more than one in the queue a write is under way, and its handler takes the next; two at
    // once could mix their bytes.
    if (unsent_.size() == 1) WriteMore();
}

void FrameChannel::WriteMore() {
    std::visit(
        [this](auto& stream) {
            // The buffer only points at the front string, which stays put while others are pushed
            // behind it and is popped after the write.
            asio::async_write(stream, asio::buffer(unsent_.front()),
                              [self = shared_from_this()](std::error_code error, std::size_t) {
                                  if (self->closed_) return;
                                  if (error) return self->Lose(error.message());
                                  self->unsentSize_ -= self->unsent_.front().size();
                                  self->unsent_.pop_front();
                                  if (!self->unsent_.empty()) return self->WriteMore();
                                  if (self->closing_) self->Farewell();
                              });
        },
        stream_);
}

void FrameChannel::CloseAfterSending() {
    // Set first: from here on Send takes nothing more and Lose tells nobody.
    closing_ = true;
    if (unsent_.empty()) Farewell();
}

// Closing at once would throw away what the other side has not read yet. So it is asked to close, and waited for.
void FrameChannel::Farewell() {
    if (closed_) return;
    std::error_code ignored;
    Lowest().shutdown(Socket::shutdown_send, ignored);
    // Two seconds at most. If a read ends earlier because the other side closed, Lose gets there
    // first and the late Close() does nothing.
    const auto patience = std::make_shared<asio::steady_timer>(Lowest().get_executor(), std::chrono::seconds(2));
    patience->async_wait([patience, self = shared_from_this()](std::error_code) { self->Close(); });
}

void FrameChannel::Close() {
    if (std::exchange(closed_, true)) return;
    std::error_code ignored;
    Lowest().shutdown(Socket::shutdown_both, ignored);
    Lowest().close(ignored);
    // The handlers hold whoever made them. One of them may be running, so they go a moment later.
    asio::post(Lowest().get_executor(), [self = shared_from_this()] {
        self->received_ = nullptr;
        self->lost_ = nullptr;
        self->pings_.clear();
    });
}

void FrameChannel::Lose(const std::string& reason) {
    if (closed_) return;
    // Posted with its own copy of lost_, so that nobody is called back from inside Send, and ahead
    // of the clean-up that Close() posts.
    if (lost_ && !closing_) asio::post(Lowest().get_executor(), [lost = lost_, reason] { lost(reason); });
    Close();
}

}  // namespace session

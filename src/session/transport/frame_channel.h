#pragma once

#include <array>
#include <asio/ip/tcp.hpp>
#include <asio/ssl.hpp>
#include <cstddef>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <system_error>
#include <variant>

#include "session/transport/frame.h"

namespace session {

// Carries frames over one socket, with TLS or without; both ends of a connection use it. Everything happens on the one
// thread that runs the socket's io_context.
class FrameChannel : public std::enable_shared_from_this<FrameChannel> {
public:
    using Socket = asio::ip::tcp::socket;
    using TlsStream = asio::ssl::stream<Socket>;

    // Without TLS settings the frames travel plain.
    FrameChannel(Socket socket, asio::ssl::context* tls);

    // Agrees on the keys of the connection; nothing to do on a plain one.
    void Handshake(asio::ssl::stream_base::handshake_type side, std::function<void(std::error_code)> done);

    // Hands over the frames as they arrive, and at the end, once, why there won't be more: the other side went, the
    // network failed, or what came were no frames. Closing it from this side ends it silently.
    void Read(std::function<void(Frame)> received, std::function<void(const std::string& reason)> lost);
    // Between the two no frame is handed over, and nothing more is read.
    void Pause() { isPaused_ = true; }
    void GoOn();

    // From now on the connection is lost when a longer frame comes, or when the other side reads so little that more
    // bytes wait behind the frame that is being sent.
    void Limit(std::size_t longestFrame, std::size_t mostWaiting);

    void Send(const Frame& frame);
    // Holds something until all that the other side has to say so far has been handed over, or its loss has been told.
    void Ping(std::shared_ptr<void> held);
    void Close();
    // Closes as soon as what was sent so far is on its way.
    void CloseAfterSending();

    // The TLS side of the connection; null on a plain one.
    SSL* Tls();

private:
    void ReadMore();
    void HandOver();
    void Receive(Frame frame);
    void WriteMore();
    void Farewell();
    void Lose(const std::string& reason);
    Socket& Lowest();

    std::variant<Socket, TlsStream> stream_;
    std::function<void(Frame)> received_;
    std::function<void(const std::string&)> lost_;
    FrameReader reader_;
    std::array<char, 16384> arrived_;
    std::deque<std::string> unsent_;
    std::deque<std::shared_ptr<void>> pings_;
    std::size_t unsentSize_ = 0;
    std::size_t longestFrame_ = LongestFrame;
    std::size_t mostWaiting_ = 3 * LongestFrame;
    bool isPaused_ = false;
    bool closing_ = false;
    bool closed_ = false;
};

}  // namespace session

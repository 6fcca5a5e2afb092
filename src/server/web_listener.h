#pragma once

#include <httplib.h>
#include <openssl/ssl.h>

#include <list>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

#include "server/web_server.h"

namespace server {

// The library's server, with connections that keep to the bounds. By itself it holds any number of them in line behind
// a few silent ones, and reads headers without end. Each connection has a thread, and makes one request.
class WebListener : public httplib::Server {
public:
    explicit WebListener(const std::optional<WebServer::Tls>& tls);
    // After listening has ended. Waits for the answers that are under way.
    ~WebListener() override;

private:
    struct Guest {
        std::string Address;
        int Socket;  // below 0 once it is closed
        std::jthread Thread = {};
    };

    // On the thread that listens, for each new connection.
    bool process_and_close_socket(socket_t socket) override;
    // Takes those out who are done, and one more when there is no room.
    std::list<Guest> TakeLeavingGuests();
    void Attend(Guest& guest);

    std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> tls_{nullptr, SSL_CTX_free};
    std::mutex sockets_;
    std::list<Guest> guests_;  // in the order of their coming
};

}  // namespace server

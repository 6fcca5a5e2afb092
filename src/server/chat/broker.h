#pragma once

#include <sys/types.h>

#include <atomic>
#include <functional>
#include <string>
#include <thread>

#include "server/chat/plugin/questions.h"

namespace server {

// The chat's broker, as a child of this process. It ends with this object, or with the process however that ends.
class Broker {
public:
    struct Options {
        std::string Folder;  // for its configuration and its log
        std::string Address;
        std::string KeyFile;
        std::string CertificateFile;
    };
    // Called on a thread of its own, while the broker waits.
    using Decide = std::function<bool(broker_link::Question, const std::string& user, const std::string& subject,
                                      const std::string& payload)>;

    // Doesn't wait for it, so that the game starts meanwhile. Throws when there is no such program.
    Broker(const Options& options, Decide decide);
    ~Broker();

    // False when it has ended instead.
    bool WaitUntilListening();
    int Port() const { return port_; }
    pid_t ProcessId() const { return process_; }
    bool HasEnded() const { return hasEnded_; }
    void Publish(const std::string& topic, const std::string& payload);

private:
    class Socket {
    public:
        Socket() = default;
        Socket(const Socket&) = delete;
        ~Socket();
        int Number = -1;
    };

    void ReservePort();
    void Spawn(const std::string& configuration, const std::string& log);
    void Attend(const Decide& decide);

    std::string address_;
    int port_ = 0;
    bool listens_ = false;
    pid_t process_ = 0;
    Socket reservation_, questions_, news_;
    std::atomic<bool> hasEnded_ = false;
    std::thread attendant_;
};

}  // namespace server

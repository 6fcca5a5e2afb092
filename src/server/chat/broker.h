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

    // Listens when this returns. Throws when it can't.
    Broker(const Options& options, Decide decide);
    ~Broker();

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

    void Spawn(const std::string& configuration, const std::string& log);
    bool WaitUntilListening(const std::string& address) const;
    void Attend(const Decide& decide);
    void Kill();

    int port_;
    pid_t process_ = 0;
    Socket questions_, news_;
    std::atomic<bool> hasEnded_ = false;
    std::thread attendant_;
};

}  // namespace server

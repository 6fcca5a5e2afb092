#pragma once

#include <functional>
#include <memory>
#include <string>

namespace chat {

// A connection to a broker over TLS, on a thread of its own. It connects when it is made and again whenever it is lost,
// and says goodbye when it is destroyed. Everything travels at most once, and nothing is retained.
class BrokerConnection {
public:
    struct Options {
        std::string Host;
        int Port = 0;
        std::string CertificateFile;  // the broker's own; without one, it needs one of the device's authorities
        std::string ClientId;
        std::string Username;
        std::string Password;
        int ReconnectDelayMilliseconds = 0;
    };
    // Called on the main thread, never within a call and never after the connection's end.
    struct Listener {
        std::function<void()> Connected;
        std::function<void(const std::string& reason)> ConnectingFailed;
        std::function<void(const std::string& reason)> Disconnected;  // also before each ConnectingFailed
        std::function<void(const std::string& topic, const std::string& payload)> MessageReceived;
    };

    BrokerConnection(Options options, Listener listener);
    ~BrokerConnection();

    // These are lost with the connection that they were meant for.
    void Subscribe(std::string topic);
    void Unsubscribe(std::string topic);
    void Publish(std::string topic, std::string payload);

private:
    class Worker;
    std::unique_ptr<Worker> worker_;
};

}  // namespace chat

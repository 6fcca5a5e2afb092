#pragma once

#include <string>

namespace session {

// The facts about app and device that a session's handshake tells the server.
class IDeviceInfoRetriever {
public:
    virtual ~IDeviceInfoRetriever() = default;
    virtual std::string FIU() const = 0;  // names this installation
    virtual std::string BundleId() const = 0;
    virtual std::string DeviceType() const = 0;
    virtual std::string OSVersion() const = 0;
    virtual std::string Region() const = 0;
    virtual std::string Language() const = 0;
    virtual std::string AdId() const = 0;  // not part of the handshake
    virtual std::string GameLanguage() const = 0;
};

}  // namespace session

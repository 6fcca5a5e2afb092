#include "app/program/local_server.h"

#include <string>

#include "engine/device/device.h"

namespace app {

LocalServer::LocalServer(GameOptions& options)
    : server_({.ContentFolder = HC_CONTENT, .DataFolder = engine::Device::Current().Folders().persistent + "/server"}) {
    options.Host = "127.0.0.1";
    options.Port = server_.Port();
    options.CertificateFile = server_.CertificateFile();
    options.WebAddress = "http://127.0.0.1:" + std::to_string(server_.WebPort());
}

}  // namespace app

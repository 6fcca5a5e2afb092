#include "app/program/local_server.h"

#include <string>

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"

namespace app {

LocalServer::LocalServer(bool isScripted) : server_(Options(isScripted)) {}

server::ServerOptions LocalServer::Options(bool isScripted) {
    server::ServerOptions options;
    options.ContentFolder = HC_CONTENT;
    options.DataFolder = engine::Device::Current().Folders().persistent + "/server";
    options.PlayMoney = true;
    options.Chat = true;
    if (isScripted) {
        engine::FrameLoop& loop = engine::FrameLoop::Current();
        const auto readClock = [this, &loop] { scriptedMilliseconds_ = loop.Clock().UtcMicroseconds() / 1000; };
        readClock();
        frames_ = loop.On(engine::Phase::Begin).Subscribe(readClock);
        options.UtcMilliseconds = [this] { return scriptedMilliseconds_.load(); };
        options.Seed = 1;
    }
    return options;
}

GameOptions LocalServer::Serve(GameOptions options) const {
    options.Host = "127.0.0.1";
    options.Port = server_.Port();
    options.CertificateFile = server_.CertificateFile();
    options.WebAddress = "http://127.0.0.1:" + std::to_string(server_.WebPort());
    return options;
}

}  // namespace app

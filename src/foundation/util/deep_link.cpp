#include "foundation/util/deep_link.h"

#include <utility>

#include "engine/device/device.h"

namespace foundation {
namespace {

struct State {
    std::string launchUrl;
    DeepLink::Handler activated;
    engine::Subscription subscription;
};

State& Current() {
    static State state;
    return state;
}

}  // namespace

void DeepLink::Initialize() {
    engine::Platform& platform = engine::Device::Current().Platform();
    Current().subscription = platform.DeepLinkOpened.Subscribe([](const std::string& url) {
        if (const Handler handler = Current().activated) handler(url);
    });
    Current().launchUrl = platform.launchLink;
}

std::string DeepLink::ConsumeLaunchUrl() {
    return std::exchange(Current().launchUrl, {});
}

void DeepLink::SetDeepLinkActivated(Handler handler) {
    Current().activated = std::move(handler);
}

}  // namespace foundation

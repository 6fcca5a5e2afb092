#include "services/accounts/dummy_provider.h"

#include <nlohmann/json.hpp>
#include <utility>

namespace services {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(PlayerInfoFromProvider, Id, Token)

DummyProvider::DummyProvider(foundation::FilePersistency persistency) : persistency_(std::move(persistency)) {
    Bind(persistency_.ReadObject<PlayerInfoFromProvider>());
}

void DummyProvider::Login(Success success, Failure failure) {
    if (isBound_) return;
    const auto confirm = [this, success](const std::string& id, const std::string& token) {
        popup_.Dismiss();
        Bind(PlayerInfoFromProvider{id, token});
        persistency_.WriteObject(playerInfo_);
        if (success) success(playerInfo_);
    };
    const auto cancel = [this, failure] {
        popup_.Dismiss();
        if (failure) failure("Canceled");
    };
    popup_.Present();
    popup_.Setup(GetProviderName(), confirm, cancel);
}

bool DummyProvider::Logout() {
    persistency_.Delete();
    Bind({});
    return true;
}

void DummyProvider::Bind(const std::optional<PlayerInfoFromProvider>& account) {
    isBound_ = account.has_value();
    playerInfo_ = account.value_or(PlayerInfoFromProvider{});
}

}  // namespace services

#pragma once

#include <optional>
#include <string>

#include "foundation/storage/file_persistency.h"
#include "services/accounts/dummy_provider_login_popup.h"
#include "services/accounts/login_provider.h"

namespace services {

// For developers: takes what is typed as it is, and remembers it. Servers accept it only with "AllowTestAccounts".
class DummyProvider final : public ILoginProvider {
public:
    explicit DummyProvider(foundation::FilePersistency persistency);

    // Calls neither back while an account is bound.
    void Login(Success success, Failure failure) override;
    bool Logout() override;
    bool IsLogged() const override { return isBound_; }
    bool IsWaitingLoginResponse() const override { return popup_.IsPresented(); }
    std::string GetProviderName() const override { return "dummy"; }

private:
    void Bind(const std::optional<PlayerInfoFromProvider>& account);

    foundation::FilePersistency persistency_;
    DummyProviderLoginViewController popup_;
    bool isBound_ = false;
};

}  // namespace services

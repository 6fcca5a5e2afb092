#pragma once

#include <memory>
#include <utility>

#include "session/hooks/hook_pool.h"

namespace services {

// Collects what is called with the payload that the server sends along. A hook that is added after Build runs too.
class AccountRecoveryHooksBuilder {
public:
    using Pool = std::shared_ptr<session::HookPool>;

    explicit AccountRecoveryHooksBuilder(const std::shared_ptr<const session::IHookSerializer>& hookSerializer)
        : recoverAccountHooks_(std::make_shared<session::HookPool>(hookSerializer)),
          associatedAccountHooks_(std::make_shared<session::HookPool>(hookSerializer)) {}

    void AddRecoverAccountHook(auto hook) { recoverAccountHooks_->AddHook(std::move(hook)); }
    void AddAssociatedAccountHook(auto hook) { associatedAccountHooks_->AddHook(std::move(hook)); }
    std::pair<Pool, Pool> Build() const { return {recoverAccountHooks_, associatedAccountHooks_}; }

private:
    Pool recoverAccountHooks_, associatedAccountHooks_;
};

}  // namespace services

#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "services/accounts/i_login_controller.h"
#include "services/accounts/phrase_sign_in.h"
#include "ui/framework/view_controller.h"

namespace foundation {
class SmartText;
}
namespace protos {
class PlayerInfoResponse;
}

namespace ui {

class ToggleButton;

class AccountProviderRow final : public Widget {
public:
    Ref<foundation::SmartText> state;
    Ref<ToggleButton> toggle;
};

class AccountSettingsView final : public CanvasView {
public:
    // In the order of LoginProviders::AvailableProviders.
    std::vector<Ref<AccountProviderRow>> providers;
    Ref<foundation::SmartText> verdict;
    Ref<Node> safeMark, unsafeMark;
};

// Saves the club under an identity of the player's, or brings back the club that is saved there.
class AccountSettingsViewController final : public ViewControllerOf<AccountSettingsView> {
public:
    AccountSettingsViewController(AccountSettingsView& view, UIContext& context);

private:
    using ProviderType = services::ProviderType;

    void PresentImplementation() override;
    void UpdateView();
    void RememberLinks();
    Task<> FetchProviders();
    Task<> OnToggle(ProviderType provider, bool on);
    // Whether the provider leads to the club that is played from now on.
    Task<bool> Login(ProviderType provider);
    services::ILoginController::Outcome<services::PlayerInfoFromProvider> SignIn(ProviderType provider);
    Task<std::optional<services::SignInWindow::Typed>> AskForIdentity(ProviderType provider);
    Task<bool> Link(ProviderType provider);
    // Under that name, which no club is saved under yet. It replaces the name that this club is saved under.
    Task<bool> AskToSave(ProviderType provider, std::string name);
    Task<bool> AskToRecover(std::string additionalPayload);
    // Whether to recover the other club although this one isn't saved. If not, it is to be saved first.
    Task<bool> AskToLeaveUnsaved();
    void Recover(ProviderType provider, const protos::PlayerInfoResponse& account);
    void ReportQuestStep();

    // Those that lead to this club. To switch one off only signs this device out, for another name or another club; the
    // server goes on knowing the way.
    std::set<ProviderType> saved_;
    bool areAllKnown_ = false;
    std::set<ProviderType> switchedOff_;  // before all were known
};

}  // namespace ui

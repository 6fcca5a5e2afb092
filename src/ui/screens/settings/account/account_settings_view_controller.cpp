/*
 * Shows which sign-in providers lead to the club being played and lets the player switch them on
 * or off. Switching one on runs Login, which signs in, looks for a club under that identity and
 * then keeps, links or recovers, asking the player where there is a choice. Three fields carry the
 * state: saved_ holds the providers known to lead here, areAllKnown_ tells whether the server has
 * confirmed that list, and switchedOff_ holds what was switched off before it did. UpdateView
 * draws from these and from the login controller, so it has to run after they change.
 */
#include "ui/screens/settings/account/account_settings_view_controller.h"

#include <utility>

#include "engine/core/log.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/storage/account_store.h"
#include "foundation/util/text_utils.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/quests/metagame_quest_client.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "protocol/account-recovery/player_info_response.pb.h"
#include "protocol/account_recovery.pb.h"
#include "session/hooks/hook_serializer.h"
#include "ui/components/buttons/toggle_button.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/screen.h"
#include "ui/screens/settings/account/change_account.h"
#include "ui/screens/settings/account/sign_in_popup_view_controller.h"
#include "ui/screens/settings/screens.h"

namespace ui {

using analytics::AnalyticsWrapper;
using services::LoginProviders::AvailableProviders;

ELEMENT(AccountProviderRow, Widget, state, toggle)
ELEMENT(AccountSettingsView, CanvasView, providers, verdict, safeMark, unsafeMark)
SCREEN(AccountSettingsViewController, "AccountSettingsView")

namespace {

services::ILoginController& Logins() {
    return services::ILoginController::Current();
}

// Whatever isn't Facebook gets the Google text, so a further provider needs a branch of its own
// here.
const char* NameOf(services::ProviderType provider) {
    return provider == services::ProviderType::Facebook ? "settings_account_facebook" : "settings_account_google";
}

// Empty where the server has sent nothing that can be read.
protos::RecoveredAccountAdditionalPayload SummaryIn(const std::string& payload) {
    protos::RecoveredAccountAdditionalPayload summary;
    try {
        // A payload that can't be read is logged and goes no further, so the player can still be
        // asked about the found club.
        if (const auto found = session::HookProtobufSerializer().Unmarshal(payload, summary)) summary.CopyFrom(*found);
    } catch (const std::exception& error) {
        LogWarning("The found account has no summary: {}", error.what());
    }
    return summary;
}

}  // namespace

AccountSettingsViewController::AccountSettingsViewController(AccountSettingsView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    // The index walks the rows in step with AvailableProviders, so the view needs a row for each
    // provider, in the same order. The handler copies the provider because the loop variable is
    // gone by the time a toggle is pressed.
    for (std::size_t i = 0; const ProviderType provider : AvailableProviders)
        Listen(view.providers[i++]->toggle->OnToggle(), [this, provider](bool on) { OnToggle(provider, on).Forget(); });
}

void AccountSettingsViewController::PresentImplementation() {
    // Links that this device knows of are drawn at once, without waiting for the server's answer.
    RememberLinks();
    UpdateView();
    FetchProviders().Forget();
}

void AccountSettingsViewController::UpdateView() {
    const bool isSafe = !saved_.empty();
    for (std::size_t i = 0; const ProviderType provider : AvailableProviders) {
        AccountProviderRow& row = *view_->providers[i++];
        const bool isLinked = Logins().IsLinked(provider);
        row.SetVisible(Logins().IsEnabled(provider));
        row.toggle->SetState(isLinked);
        const bool isSaved = saved_.contains(provider);
        // A provider in saved_ that isn't linked reads as signed out. One that is in neither reads
        // as not linked, but only once the server has answered; until then its text stays as it
        // was.
        if (isSaved || areAllKnown_)
            row.state->SetKey(isLinked  ? "settings_account_linked"
                              : isSaved ? "settings_account_signed_out"
                                        : "settings_account_not_linked");
    }
    // Nobody is told that their club isn't safe before that is known.
    if (isSafe || areAllKnown_) view_->verdict->SetKey(isSafe ? "settings_account_safe" : "settings_account_unsafe");
    // With nothing saved and no answer yet both marks are off: isSafe is false and so is
    // areAllKnown_.
    view_->safeMark->SetActive(isSafe);
    view_->unsafeMark->SetActive(!isSafe && areAllKnown_);
}

// Only adds. A provider that is switched off later keeps its place in saved_, which is how
// UpdateView can tell signed out from not linked.
void AccountSettingsViewController::RememberLinks() {
    for (const ProviderType provider : AvailableProviders)
        if (Logins().IsLinked(provider)) saved_.insert(provider);
}

Task<> AccountSettingsViewController::FetchProviders() {
    const auto fetching = Logins().GetPlayerProviders();
    const auto providers = co_await fetching;
    if (!providers) {
        LogError("LoginController.GetPlayerProviders Error [code: {}] [msg: {}]", providers.Error.Code,
                 providers.Error.Message);
        // This stays on screen only while saved_ is empty, as UpdateView then leaves the verdict
        // alone. With a link known on this device the verdict becomes safe again below.
        view_->verdict->SetKey("state_failed");
    }
    areAllKnown_ = providers.Success;
    // A name may lead to another club by now.
    if (areAllKnown_) saved_.clear();
    // Has to come before the loop that follows. Once the switched-off providers are disassociated
    // they no longer count as linked, and saved_ would miss them although they still lead to this
    // club.
    RememberLinks();
    // The answer has linked them again.
    for (const ProviderType provider : switchedOff_) Logins().DisassociateProvider(provider);
    UpdateView();
}

Task<> AccountSettingsViewController::OnToggle(ProviderType provider, bool on) {
    // A switch shows what is true, not what is hoped for.
    UpdateView();
    const auto busy = BeBusy();
    // UpdateView has put the switch back already, so a press that is turned away here changes
    // nothing.
    if (!busy) co_return;
    bool isLinked = false;
    if (on) isLinked = co_await Login(provider);
    if (isLinked) {
        switchedOff_.erase(provider);
        RememberLinks();
    } else {
        // Reached by switching off, but also when Login fails, is cancelled or ends in a no, so a
        // half-finished sign-in leaves the provider signed out.
        Logins().DisassociateProvider(provider);
        Logins().Logout(provider);
        // A fetch that is still to be answered would link the provider again. FetchProviders
        // undoes that with this set. Once all are known, Login starts no more fetches and there is
        // nothing to remember.
        if (!areAllKnown_) switchedOff_.insert(provider);
    }
    UpdateView();
}

// Signs in, asks the server for the club under that identity and goes one of three ways. The same
// player id means the provider leads here already. An empty id means that no club is there, so
// this one may be linked. Another id means another club, which may be recovered in place of this
// one. It calls itself once more when the player wants to save this club first.
Task<bool> AccountSettingsViewController::Login(ProviderType provider) {
    AnalyticsWrapper::ProviderLoginStart(provider);
    const auto signingIn = SignIn(provider);
    const auto signedIn = co_await signingIn;
    if (!signedIn) {
        AnalyticsWrapper::ProviderLoginFailure(provider);
        // Who has closed the popup knows why nothing happens.
        if (!signedIn.Error.Message.ends_with("Cancelled"))
            Popups().ShowErrorPopup("settings_account_login_failed").Forget();
        co_return false;
    }

    AnalyticsWrapper::AccountRecoveryStart(provider);
    const auto searching = WithLoadingFeedback(Logins().RecoverAccount(provider), Popups());
    const auto found = co_await searching;
    if (!found) {
        AnalyticsWrapper::AccountRecoveryFailure(provider);
        const char* const message = found.Error.Code == "401"   ? "settings_account_wrong_phrase"
                                    : found.Error.Code == "429" ? "settings_account_too_many_tries"
                                                                : "settings_account_recover_failed";
        Popups().ShowErrorPopup(message).Forget();
        co_return false;
    }
    // Returns before DisassociateProvider, so a link is left as it is for RememberLinks in
    // OnToggle to find.
    if (found.Data.player_id() == Provider().PlayerCache().PublicId()) {
        ReportQuestStep();
        co_return true;
    }
    // Not before the player and the server have said so. A new start of the game may take the question away.
    Logins().DisassociateProvider(provider);
    // The questions depend on whether the club is saved already.
    if (!areAllKnown_) {
        // The fetch begun on opening may have failed or may still be under way. This one can fail
        // too, so areAllKnown_ is checked again before the warning about an unsaved club.
        const auto fetching = WithLoadingFeedback(FetchProviders(), Popups());
        co_await fetching;
    }
    if (found.Data.player_id().empty()) {
        // A mistyped name looks the same as a new one.
        const auto asking = AskToSave(provider, signedIn.Data.Id);
        const bool saves = co_await asking;
        if (!saves) co_return false;
        co_return co_await Link(provider);
    }

    const auto asking = AskToRecover(found.Data.additional_payload());
    const bool recovers = co_await asking;
    // Nobody misses a club that has yet to win its first battle.
    if (recovers && areAllKnown_ && saved_.empty() && Provider().PlayerCache().CampaignStageId() > 1) {
        const auto warning = AskToLeaveUnsaved();
        const bool leaves = co_await warning;
        if (!leaves) {
            Logins().Logout(provider);
            // Signs in afresh with the same provider, so that this club can be saved under another
            // identity. If that fills saved_, the new identity is signed out and the recovery goes
            // on with the club in found, which this coroutine has kept all along.
            const auto saving = Login(provider);
            const bool isDone = co_await saving;
            // The player has thought better of it, or has recovered a club already.
            if (saved_.empty()) co_return isDone;
            Logins().Logout(provider);
        }
    }
    AnalyticsWrapper::AccountRecoverySuccess(provider, true, recovers);
    if (recovers) Recover(provider, found.Data);
    // A no makes OnToggle sign the provider out again.
    co_return recovers;
}

services::ILoginController::Outcome<services::PlayerInfoFromProvider> AccountSettingsViewController::SignIn(
    ProviderType provider) {
    // The window lives until this function returns. It spans the call to Login, but not the
    // caller's wait for the outcome.
    const services::SignInWindow window([this, provider] { return AskForIdentity(provider); });
    return Logins().Login(provider);
}

Task<std::optional<services::SignInWindow::Typed>> AccountSettingsViewController::AskForIdentity(
    ProviderType provider) {
    const auto popup = co_await CreateSignInPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(NameOf(provider));
    const bool hasTyped = co_await Ask(popup);
    // No value stands for a popup that was closed without an answer of yes.
    if (!hasTyped) co_return std::nullopt;
    co_return popup->Typed();
}

Task<bool> AccountSettingsViewController::Link(ProviderType provider) {
    // Sent before the linking is tried, so it tells of the search and not of the link. Both flags
    // are false because no other club was found; Login passes true and the player's choice when
    // there was one.
    AnalyticsWrapper::AccountRecoverySuccess(provider, false, false);
    const auto linking = TryCall(Logins().AssociateAccountToPlayer(provider), "settings_account_link_failed");
    const metagame::Result<> linked = co_await linking;
    if (linked) {
        // Only a link that succeeded counts. After a failure saved_ keeps what it had and OnToggle
        // signs the provider out.
        saved_.insert(provider);
        ReportQuestStep();
    }
    co_return linked.Success;
}

Task<bool> AccountSettingsViewController::AskToSave(ProviderType provider, std::string name) {
    using foundation::TextUtils::PlayerText;
    // Depends on saved_, which is why Login fetches the list before asking. Only this provider
    // matters: a club saved under Google alone still gets the none-saved text when Facebook is
    // being linked.
    const char* const key =
        saved_.contains(provider) ? "settings_account_replaces_name" : "settings_account_none_saved";
    const std::string question = foundation::Localize(
        key, PlayerText(name), PlayerText(Provider().PlayerCache().Name()), foundation::Localize(NameOf(provider)));
    return Popups().ShowConfirmationPopup("settings_account", question, "btn_cancel", "settings_account_save",
                                          DismissCancellationToken());
}

// The payload comes by value because the coroutine suspends for the popup before it reads it.
Task<bool> AccountSettingsViewController::AskToRecover(std::string additionalPayload) {
    using foundation::TextUtils::PlayerText;
    const auto popup = co_await CreateGenericPopupViewController(Factory(), DismissCancellationToken());
    // A stage that the config doesn't know gives two question marks instead of a chapter and a
    // stage, so the question can still be put. The return type is spelled out because braced
    // values can't be deduced.
    const auto placeOf = [this](std::int32_t stageId) -> std::pair<std::string, std::string> {
        const auto* stage =
            Provider().ConfigCache().StagesConfig().GetStageConfig(battle::MatchType::Campaign, stageId);
        if (!stage) return {"?", "?"};
        return {std::to_string(stage->Chapter), std::to_string(stage->Stage)};
    };
    const protos::RecoveredAccountAdditionalPayload other = SummaryIn(additionalPayload);
    const std::string otherName = other.username().empty() ? foundation::Localize("default_name") : other.username();
    const auto there = placeOf(other.campaignstageid()), here = placeOf(Provider().PlayerCache().CampaignStageId());
    // The buttons keep a plain pointer. It stays good while the question is open, as popup is held
    // in this coroutine until Ask is done.
    ViewController* const question = popup.Get();
    popup->Setup("settings_account",
                 foundation::Localize("settings_account_conflict", PlayerText(otherName), there.first, there.second,
                                      PlayerText(Provider().PlayerCache().Name()), here.first, here.second),
                 BackBehaviour::PreventDismiss,
                 ButtonData::TertiaryButton("btn_cancel", [question] { question->Answer(false); }),
                 ButtonData::SecondaryButton("btn_recover", [question] { question->Answer(true); }));
    popup->ShowEmblem("settingsVault");
    popup->SetupFinePrint("settings_account_conflict_note");
    co_return co_await Ask(popup);
}

Task<bool> AccountSettingsViewController::AskToLeaveUnsaved() {
    const auto popup = co_await CreateGenericPopupViewController(Factory(), DismissCancellationToken());
    const std::string name = foundation::TextUtils::PlayerText(Provider().PlayerCache().Name());
    ViewController* const question = popup.Get();
    // The answer is to whether to leave, so the button that saves first answers false and the one
    // that doesn't save answers true. Login relies on that sense.
    popup->Setup("settings_account", foundation::Localize("settings_account_leaves_unsaved", name),
                 BackBehaviour::PreventDismiss,
                 ButtonData::TertiaryButton("settings_account_dont_save", [question] { question->Answer(true); }),
                 ButtonData::PrimaryButton("settings_account_save_first", [question] { question->Answer(false); }));
    popup->ShowEmblem("settingsVault");
    co_return co_await Ask(popup);
}

// The quest step and the setting aside come before ChangeAccount, which replaces the player's
// token and restarts the game.
void AccountSettingsViewController::Recover(ProviderType provider, const protos::PlayerInfoResponse& account) {
    ReportQuestStep();
    // Nothing else leads back to this club.
    if (saved_.empty()) Provider().Accounts().SetAside();
    ChangeAccount(Context(), account.player_id(), account.player_access_token(), provider);
}

// It counts for every provider.
void AccountSettingsViewController::ReportQuestStep() {
    // Sent when the provider turns out to lead here, when a link succeeds and when a club is
    // recovered. Nobody waits for it, so it holds none of these up.
    Provider().QuestClient().NotifyQuestStepFromClient("login_facebook", 1).Forget();
}

}  // namespace ui

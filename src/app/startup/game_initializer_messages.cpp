/*
 * Shows the one popup that a start can have in front of the game and carries out what its buttons
 * choose. ShowMessage keeps the message and its small print in the Start object, so that
 * ShowMessageAgain can put the popup back after something else took it away. Trouble with the
 * connection is chosen by ShowConnectionTrouble and taken back by the next log-in; the other
 * messages make WaitsForPlayer true, which holds back reconnecting. Answers lead to a restart, a
 * store page or the end of the game.
 */
#include <cstdint>
#include <filesystem>
#include <utility>

#include "analytics/services/observability_wrapper.h"
#include "app/startup/game_initializer.h"
#include "app/startup/start.h"
#include "engine/device/device.h"
#include "metagame/framework/login/metagame_initializer.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "services/accounts/i_login_controller.h"
#include "session/client/imetagame_client.h"
#include "ui/framework/popups/generic_popup.h"

// The popups that stop the game. None can be closed: each stays until its button has restarted the game.

namespace app {
namespace {

// These are plain pointers, so a text put in place of a table entry must stay alive until
// ShowMessage has handed it to the popup.
struct MessageLook {
    const char* Heading;
    const char* Text;
    const char* Emblem;
    ui::ButtonType Button;
    const char* ButtonText;
    // The club is lost to this device, but may be saved under a name and a phrase.
    bool OffersRecovery = false;
};

// In the order of GameInitializer::Message.
constexpr MessageLook MessageLooks[] = {
    {"error_header", "error_connection_message", "emblemOffline", ui::ButtonType::Secondary, "btn_try_again"},
    {"error_header", "error_wrong_certificate", "emblemOffline", ui::ButtonType::Secondary, "btn_try_again"},
    {"error_header", "error_login_failed", "emblemOffline", ui::ButtonType::Secondary, "btn_try_again"},
    {"error_header", "error_login_refused", "emblemOffline", ui::ButtonType::Secondary, "btn_try_again"},
    {"error_header", "error_disk_full", "emblemOffline", ui::ButtonType::Secondary, "btn_try_again"},
    {"update_header", "update_desc_other", "emblemUpdate", ui::ButtonType::Primary, "btn_update"},
    {"maintenance_break", "maintenance_desc", "emblemMaintenance", ui::ButtonType::Secondary, "btn_retry"},
    {"error_header", "battle_not_counted", "emblemOffline", ui::ButtonType::Primary, "error_generic_button"},
    {"played_elsewhere_header", "played_elsewhere", "emblemElsewhere", ui::ButtonType::Primary, "btn_play_here"},
    {"error_header", "error_unknown_account", "settingsVault", ui::ButtonType::Secondary, "btn_new_club", true},
    {"error_header", "error_damaged_account", "settingsVault", ui::ButtonType::Secondary, "btn_new_club", true},
};

// Nothing can be saved any more.
constexpr std::uintmax_t LeastRoom = 1 << 20;

// A folder that can't be examined counts as having room, so a failed query never blames the disk.
// The limit is 1048576 bytes: one byte less is full, exactly that many is not.
bool IsDiskFull() {
    std::error_code unknown;
    const auto disk = std::filesystem::space(engine::Device::Current().Folders().persistent, unknown);
    return !unknown && disk.available < LeastRoom;
}

// The server isn't the one that the certificate names, or none was given.
bool IsAboutCertificate(const session::NetworkError& error) {
    return error.Error == "TVR-TLS" || error.Error == "TVR-PIN" || error.Error == "TVR-PLAIN";
}

// Where no store updates the game, the players do it by themselves.
MessageLook WithWayToUpdate(MessageLook look) {
    // The look comes by value because the table is constant. A store on a platform other than iOS
    // leaves the table's text and button as they are.
    engine::Device& device = engine::Device::Current();
    if (!device.Platform().HasStore()) {
        look.Text = "update_desc_desktop";
        look.ButtonText = "btn_close_game";
    } else if (device.Info().platform == "iOS") {
        look.Text = "update_desc_ios";
    }
    return look;
}

}  // namespace

// The order of the enumerators decides: those after DiskFull wait for the player. An empty
// ShownMessage compares as less than any message, so no popup means false.
bool GameInitializer::WaitsForPlayer() const {
    return start_ && start_->ShownMessage > Message::DiskFull;
}

// LogInFailed leaves its error in LoginError and then cuts the line, which leads here. Taking the
// error out makes it explain this one loss and not a later one. A full disk is named before the
// server's refusal, and the certificate is considered only when there was no refusal.
void GameInitializer::ShowConnectionTrouble(const session::NetworkError& error) {
    const std::optional<session::MetagameError> refusal = std::exchange(start_->LoginError, std::nullopt);
    if (refusal && IsDiskFull()) return ShowMessage(Message::DiskFull);
    // Why somebody else's server refuses stands in its own log.
    if (refusal && refusal->Code != metagame::UnusableLoginCode && !appDelegate_.ServerAddress().empty())
        return ShowMessage(Message::LoginRefused);
    if (refusal) return ShowMessage(Message::LoginFailed, logFile_);
    ShowMessage(IsAboutCertificate(error) ? Message::WrongCertificate : Message::ConnectionError, error.Error);
}

void GameInitializer::TakeBackConnectionTrouble() {
    if (!start_->ShownMessage || WaitsForPlayer()) return;
    // The subscription goes first. Otherwise removing the popup would count as its being taken
    // away, and ShowMessageAgain would run with no message left to show.
    start_->MessageTakenAway.Reset();
    start_->ShownMessage.reset();
    start_->Wireframe.RemoveMessagePopupOverlay();
}

void GameInitializer::ShowMessage(Message message, const std::string& smallPrint) {
    // Nothing but an update helps then, whatever else goes wrong.
    if (start_->ShownMessage == Message::ForcedUpdate) return;
    start_->ShownMessage = message;
    start_->SmallPrint = smallPrint;
    // A status set earlier, such as BlockingResync from SoftResync, would otherwise stay up
    // together with the popup.
    SetConnectionStatus(ui::ConnectionStatus::Ok);

    // The enumerator's value is the row: ForcedUpdate is 5 and finds "update_header". A new
    // message needs its row at the same place.
    const MessageLook& usual = MessageLooks[static_cast<int>(message)];
    MessageLook look = message == Message::ForcedUpdate ? WithWayToUpdate(usual) : usual;
    if (message == Message::ResyncInBattle) look.Text = metagameInitializer_->Provider().MatchClient().GetRefusalText();
    const auto popup = start_->Wireframe.GetMessagePopupOverlay();
    const ui::ButtonData answer{look.Button, look.ButtonText, [this, message] { AnswerMessage(message); }, {}, {}};
    std::optional<ui::ButtonData> recovery;
    if (look.OffersRecovery) recovery = ui::ButtonData::PrimaryButton("btn_recover", [this] { LeaveClub(true); });
    popup->Setup(look.Heading, look.Text, ui::BackBehaviour::PreventDismiss, answer, recovery);
    popup->ShowEmblem(look.Emblem);
    popup->MarkAsFailure();
    popup->ShowInfoFooter(true);
    if (!smallPrint.empty()) popup->SetupFinePrint(smallPrint);
    // A popup already on screen has only changed its content. Its subscription still serves, since
    // the callback reads the message from ShownMessage when it runs.
    if (popup->IsPresentedOffStack()) return;
    popup->PresentOffStack().Forget();
    // Whenever the hub is presented it clears the screen. What the message told still holds.
    start_->MessageTakenAway = popup->DismissCancellationToken().OnCancel([this] {
        if (!start_->Life.IsCancelled()) ShowMessageAgain();
    });
}

void GameInitializer::ShowMessageAgain() {
    // ShownMessage must be set here. Emptying it first lets a ForcedUpdate pass the check at the
    // top of ShowMessage, which would otherwise refuse to show it again.
    const Message shown = *std::exchange(start_->ShownMessage, std::nullopt);
    ShowMessage(shown, std::string(start_->SmallPrint));
}

// The old record stays on the device: the server may find its data again.
void GameInitializer::LeaveClub(bool toRecoverAnother) {
    metagameInitializer_->LeaveAccount();
    loginController_->ChangeAccount();
    // This outlives the Start object, so StartWithMainHub of the next start can read it. It has to
    // be set before the restart.
    wantsToRecover_ = toRecoverAnother;
    appDelegate_.RestartGame();
}

void GameInitializer::AnswerMessage(Message message) {
    if (message == Message::ForcedUpdate) {
        engine::Device& device = engine::Device::Current();
        if (!device.Platform().HasStore()) return appDelegate_.ExitGame();
        return device.Platform().OpenLink("market://details?id=" + device.Info().appId);
    }
    if (message == Message::UnknownAccount || message == Message::DamagedAccount) return LeaveClub(false);
    // A return from a pause can reconnect behind a connection message. While that attempt runs the
    // button does nothing, as a log-in may yet take the message back. After a battle's resync the
    // restart is due in any case.
    if (message != Message::ResyncInBattle && isConnecting_) return;
    if (message == Message::ConnectionError) {
        analytics::ObservabilityWrapper::Log("<GameInitializer.Tavrin> Disconnected popup RestartGame");
    } else if (message == Message::Maintenance) {
        analytics::ObservabilityWrapper::Log("<GameInitializer.Tavrin> Maintenance RestartGame");
    }
    appDelegate_.RestartGame();
}

}  // namespace app

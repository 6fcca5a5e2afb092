#include <utility>

#include "analytics/services/observability_wrapper.h"
#include "app/startup/game_initializer.h"
#include "app/startup/start.h"
#include "engine/device/device.h"
#include "ui/framework/popups/generic_popup.h"

// The popups that stop the game. None can be closed: each stays until its button has restarted the game.

namespace app {
namespace {

struct MessageLook {
    const char* Heading;
    const char* Text;
    const char* Emblem;
    ui::ButtonType Button;
    const char* ButtonText;
};

// In the order of GameInitializer::Message.
constexpr MessageLook MessageLooks[] = {
    {"error_header", "error_connection_message", "emblemOffline", ui::ButtonType::Secondary, "btn_try_again"},
    {"update_header", "update_desc_other", "emblemUpdate", ui::ButtonType::Primary, "btn_update"},
    {"maintenance_break", "maintenance_desc", "emblemMaintenance", ui::ButtonType::Secondary, "btn_retry"},
    {"error_header", "battle_not_counted", "emblemOffline", ui::ButtonType::Primary, "error_generic_button"},
};

bool IsOnIPhone() {
    return engine::Device::Current().Info().platform == "iOS";
}

}  // namespace

void GameInitializer::ShowMessage(Message message, const std::string& smallPrint) {
    // Nothing but an update helps then, whatever else goes wrong.
    if (start_->ShownMessage == Message::ForcedUpdate) return;
    start_->ShownMessage = message;

    const MessageLook& look = MessageLooks[static_cast<int>(message)];
    const char* text = message == Message::ForcedUpdate && IsOnIPhone() ? "update_desc_ios" : look.Text;
    const auto popup = start_->Wireframe.GetMessagePopupOverlay();
    popup->Setup(look.Heading, text, ui::BackBehaviour::PreventDismiss,
                 ui::ButtonData{look.Button, look.ButtonText, [this, message] { AnswerMessage(message); }, {}, {}});
    popup->ShowEmblem(look.Emblem);
    popup->MarkAsFailure();
    popup->ShowInfoFooter(true);
    if (!smallPrint.empty()) popup->SetupFinePrint(smallPrint);
    if (popup->IsPresentedOffStack()) return;
    popup->PresentOffStack().Forget();
    start_->MessageTakenAway = popup->DismissCancellationToken().OnCancel([this] {
        if (!start_->Life.IsCancelled()) OnMessageTakenAway();
    });
}

// Whenever the hub is presented it clears the screen. What the message told still holds, but from the hub on a lost
// connection is the game's own business.
void GameInitializer::OnMessageTakenAway() {
    const Message message = *std::exchange(start_->ShownMessage, std::nullopt);
    if (message != Message::ConnectionError) {
        ShowMessage(message);
    } else if (!client_->IsConnected() && !isConnecting_) {
        ScheduleReconnect();
    }
}

void GameInitializer::AnswerMessage(Message message) {
    if (message == Message::ForcedUpdate) {
        engine::Device& device = engine::Device::Current();
        return device.Platform().OpenLink("market://details?id=" + device.Info().appId);
    }
    if (message != Message::ResyncInBattle && isConnecting_) return;
    if (message == Message::ConnectionError) {
        analytics::ObservabilityWrapper::Log("<GameInitializer.Tavrin> Disconnected popup RestartGame");
    } else if (message == Message::Maintenance) {
        analytics::ObservabilityWrapper::Log("<GameInitializer.Tavrin> Maintenance RestartGame");
    }
    appDelegate_.RestartGame();
}

}  // namespace app

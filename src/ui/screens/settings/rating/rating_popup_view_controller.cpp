/*
 * Decides when to ask the player for a rating, and asks. IsRatingDue combines campaign progress
 * with what is stored for the player and the device, and shows nothing itself. The popup reports
 * that it was shown, and then which button was pressed, before it starts the store's flow or
 * simply closes.
 */
#include "analytics/catalogue/analytics_wrapper.h"
#include "analytics/services/observability_wrapper.h"
#include "engine/device/device.h"
#include "foundation/storage/local_persistence_device.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "services/review/in_app_review.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/screen.h"
#include "ui/screens/settings/rating/rating_due.h"

namespace ui {

// Asks whether the player would like to rate the game, and leads to its page in the store.
class RatingPopupViewController final : public GenericPopupViewController {
public:
    RatingPopupViewController(GenericPopupView& view, UIContext& context) : GenericPopupViewController(view, context) {
        analytics::AnalyticsWrapper::RatingPopUp();
        // Going back uses the first button, so it is reported as a "no".
        Setup("rating_popup_title", "rating_popup_message", BackBehaviour::UseButton1,
              ButtonData::TertiaryButton("btn_no", [this] { Choose(false); }),
              ButtonData::PrimaryButton("btn_yes", [this] { Choose(true); }));
        ShowEmblem("settingsStars");
    }

private:
    void Choose(bool rates) {
        analytics::AnalyticsWrapper::RatingPopUpButton(rates ? "yes" : "no");
        if (rates) HandleRateFlow();
        Close();
    }

    static void HandleRateFlow() {
        analytics::ObservabilityWrapper::Log("Rating Accepted");
        // The popup closes without waiting for the store's flow. That works because this method is
        // static and uses nothing of the popup.
        services::DisplayGoogleRating().Forget();
    }
};

SCREEN(RatingPopupViewController, "GenericPopupView")

bool IsRatingDue(const metagame::MetagameProvider& provider) {
    // The stage is the player's current one, and just the first of chapter 2 will do: at 2-1 the
    // question may come, at 1-10 or 2-2 it doesn't.
    const auto& stage =
        provider.ConfigCache().StagesConfig().GetCampaignStage(provider.PlayerCache().CampaignStageId());
    return stage.Chapter == 2 && stage.Stage == 1 && provider.LocalPersistence().HeroSummoned() &&
           !foundation::LocalPersistenceDevice::HasShownRatingPopup() &&
           engine::Device::Current().Platform().HasStore();
}

}  // namespace ui

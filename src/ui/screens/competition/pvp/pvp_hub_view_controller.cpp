/*
 * Shows one card for the arena and one for the legends, and opens the ladder of the tapped one.
 * IsOpen asks the feature flags both when a card is drawn and when it is tapped, so the two follow
 * the same rule. Onboarding steps point the player's hand to the card that was just unlocked.
 */
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/social/pvp/pvp_modes.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/screen.h"
#include "ui/screens/competition/pvp/pvp_mode.h"
#include "ui/screens/competition/screens.h"
#include "ui/screens/competition/shared/mode_card.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

class PvPHubView final : public CanvasView {
public:
    Ref<ModeCard> pvpArenaButton, pvpLegendsButton;
};
ELEMENT(PvPHubView, CanvasView, pvpArenaButton, pvpLegendsButton)

// The choice between the arena and the legends.
class PvPHubViewController final : public ViewControllerOf<PvPHubView>, public IOnboardingViewController {
public:
    PvPHubViewController(PvPHubView& view, UIContext& context) : ViewControllerOf(view, context) {
        OnClick(view.pvpArenaButton, [this] { return Open(ArenaMode); });
        OnClick(view.pvpLegendsButton, [this] { return Open(LegendsMode); });
        KeepDrawn(*this, [this] { DrawCards(); });
    }

    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override {
        // Steps other than these two leave the hub as it is.
        if (step == OnboardingStep::PvPArenaUnlocked)
            guide.Run(
                {{.At = view_->pvpArenaButton, .Hand = Hand::Tap, .Say = "tap_on_pvp_arena", .Report = "PvPArena"}});
        if (step == OnboardingStep::PvPLegendsUnlocked)
            guide.Run({{.At = view_->pvpLegendsButton,
                        .Hand = Hand::Tap,
                        .Say = "tap_on_pvp_legends",
                        .Report = "PvPLegends"}});
    }

private:
    void DrawCards() {
        Draw(*view_->pvpArenaButton, ArenaMode, foundation::Localize("pvp_one_battle"));
        // The number comes from the match type, so the text follows the number of teams in that
        // mode.
        Draw(*view_->pvpLegendsButton, LegendsMode,
             foundation::Localize("best_of_n", metagame::GetPvPTeamCount(LegendsMode.MatchType)));
    }

    // Callers read lockMessage only when the answer is false.
    bool IsOpen(const PvPMode& mode, std::string& lockMessage) const {
        const auto& flags = Provider().FeatureFlagCache();
        return mode.IsArena() ? flags.IsPvPArenaEnabled(lockMessage) : flags.IsPvPLegendsEnabled(lockMessage);
    }

    void Draw(ModeCard& card, const PvPMode& mode, const std::string& subtitle) const {
        std::string lockMessage;
        const bool isOpen = IsOpen(mode, lockMessage);
        // An open mode shows the player's place, or an empty text when there is none to tell; a
        // locked one shows the reason. Only a text that isn't empty adds a second line below the
        // subtitle.
        const std::string state = isOpen ? mode.Standing(Provider(), {}) : lockMessage;
        card.SetState(isOpen, state.empty() ? subtitle : subtitle + "\n" + state);
    }

    Task<> Open(const PvPMode& mode) {
        std::string lockMessage;
        // Asked again, because the flags may have changed since the card was drawn. Open is no
        // coroutine, so the refusal shows its tip and hands back an empty task.
        if (!IsOpen(mode, lockMessage)) return Tips().ShowAlertMessageTip(lockMessage), Task<>();
        if (mode.IsArena()) return PresentStackFullScreen(CreatePvPArenaViewController(Factory()));
        return PresentStackFullScreen(CreatePvPLegendsViewController(Factory()));
    }
};

SCREEN(PvPHubViewController, "PvPHubView")

}  // namespace ui

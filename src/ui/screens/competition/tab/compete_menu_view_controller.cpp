/*
 * Runs the hub tab whose cards lead into the game modes. One table ties a card to its feature
 * flag, its texts, the method that words its state and the method that opens it; the constructor,
 * Draw and OnCardClicked all work from that table. Draw reads the caches and can be repeated at
 * will, while AskForFreeBattles sends the request for the arena's records. A tap checks the flag
 * again and then either opens the mode or explains the lock. Onboarding steps point at one of
 * these cards or send the player to another tab.
 */
#include "ui/screens/competition/tab/compete_menu_view_controller.h"

#include "foundation/audio/audio_manager.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/screen.h"
#include "ui/screens/bounties/screens.h"
#include "ui/screens/campaign/flow/vc_present_flow.h"
#include "ui/screens/campaign/towers/tower_floor.h"
#include "ui/screens/competition/forest/forest_run_map.h"
#include "ui/screens/competition/pvp/pvp_mode.h"
#include "ui/screens/competition/screens.h"
#include "ui/screens/competition/shared/locked_popup.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/hub/point_at_tab.h"

namespace ui {

using foundation::Localize;

ELEMENT(CompeteMenuView, CanvasView, gauntletButton, pvpButton, bountyButton, challengesButton, forestRunButton,
        gauntletTimer, arenaTicketsText)
SCREEN(CompeteMenuViewController, "CompeteMenuView")

std::span<const CompeteMenuViewController::Mode> CompeteMenuViewController::Modes() {
    using Self = CompeteMenuViewController;
    using Cards = CompeteMenuView;
    using Flag = metagame::FeatureFlag;
    // A new mode needs a row here, a card in the view and its two methods; the loops pick it up
    // from there. Title and description are localization keys for the popup of a locked mode.
    static constexpr Mode modes[] = {
        {&Cards::gauntletButton, Flag::Gauntlet, "gauntlet", "gauntlet_desc", &Self::GauntletState,
         &Self::OpenGauntlet},
        {&Cards::pvpButton, Flag::PvPArena, "game_mode_pvp", "game_mode_pvp_desc", &Self::PvPState, &Self::OpenPvP},
        {&Cards::bountyButton, Flag::Bounties, "game_mode_bounty", "game_mode_bounty_desc", &Self::BountyState,
         &Self::OpenBounties},
        {&Cards::challengesButton, Flag::WorldTower, "tower", "tower_desc", &Self::TowerState, &Self::OpenTower},
        {&Cards::forestRunButton, Flag::ForestRun, "forest_run", "forest_run_description", &Self::ForestRunState,
         &Self::OpenForestRun},
    };
    return modes;
}

CompeteMenuViewController::CompeteMenuViewController(CompeteMenuView& view, UIContext& context)
    : TabViewController(view, context) {
    // The handler keeps its own copy of the row and hands it on to the coroutine.
    for (const Mode& mode : Modes()) OnClick(view.*mode.Card, [this, mode] { return OnCardClicked(mode); });
    KeepDrawn(*this, [this] { Draw(); });
    // A new day matters at once only while the tab is shown; otherwise the next presentation asks
    // anyway.
    Listen(Provider().NewDay, [this] {
        if (IsPresented()) AskForFreeBattles();
    });
}

std::string CompeteMenuViewController::Name() const {
    return Localize("tab_compete");
}

void CompeteMenuViewController::PresentImplementation() {
    if (auto* audio = foundation::AudioManager::Instance()) audio->PlayStadiumMusic();
    AskForFreeBattles();
}

// Only the server knows how many there are left today.
void CompeteMenuViewController::AskForFreeBattles() {
    // Nothing waits for the answer here, and with the arena disabled nothing is asked.
    if (Provider().FeatureFlagCache().IsPvPArenaEnabled()) ArenaMode.Client(Provider()).GetMatchRecords().Forget();
}

void CompeteMenuViewController::Draw() {
    for (const Mode& mode : Modes()) {
        std::string lockMessage;
        // For a closed mode, CheckStage leaves the reason in lockMessage, and the card shows that
        // in place of its state. The state method is called only for an open mode.
        const bool isOpen = Provider().FeatureFlagCache().CheckStage(mode.Flag, lockMessage, "compete_opens_after");
        (GetView().*mode.Card)->SetState(isOpen, isOpen ? (this->*mode.State)() : lockMessage);
    }
    // Free and owned tickets are shown as one number: 3 free ones and 12 owned make 15.
    view_->arenaTicketsText->SetText(foundation::ToShortNumber(
        ArenaMode.Cache(Provider()).FreeTickets() + Provider().CurrenciesCache().GetCurrencyAmount(ArenaMode.Ticket)));
    const auto& gauntlet = Provider().GauntletCache();
    // The cache may still hold a gauntlet whose time is up, so having one is not enough. At the
    // very second of its finish it no longer counts as running.
    const bool isRunning = gauntlet.HasGauntlet() && gauntlet.UnixFinishAt() > Provider().SafeClock().Now();
    view_->gauntletTimer->SetVisible(isRunning);
    // At the end everything is drawn again: the timer disappears, and an open gauntlet's card
    // changes to the text for a new one.
    if (isRunning)
        view_->gauntletTimer->Run(Provider().SafeClock(), gauntlet.UnixFinishAt(), Guard([this] { Draw(); }));
}

std::string CompeteMenuViewController::GauntletState() const {
    const auto& run = Provider().GauntletCache();
    // The same bound as in Draw, so that text and timer change together. It comes before
    // HasFinished: once the time is up, even a won gauntlet is announced as a new one.
    if (!run.HasGauntlet() || run.UnixFinishAt() <= Provider().SafeClock().Now())
        return Localize("compete_gauntlet_new");
    return run.HasFinished() ? Localize("compete_gauntlet_won")
                             : Localize("compete_gauntlet_state", run.CurrentPhase(), run.CurrentStage());
}

std::string CompeteMenuViewController::PvPState() const {
    return ArenaMode.Standing(Provider(), Localize("compete_pvp_state"));
}

std::string CompeteMenuViewController::BountyState() const {
    // A quest to collect takes precedence over the usual line.
    return Localize(Provider().BountyCache().HasQuestToCollect() ? "compete_bounty_waiting" : "compete_bounty_state");
}

std::string CompeteMenuViewController::TowerState() const {
    return GetFloorText(GetNextFloor(Provider(), battle::MatchType::WorldTower));
}

std::string CompeteMenuViewController::ForestRunState() const {
    const auto stages = GetForestRunStages(Provider().ConfigCache().StagesConfig());
    // Shows the stars won and the most there can be: the number of stages times the stars of one.
    // With 10 stages of 3 stars that would be 30.
    return Localize("compete_forest_state", Provider().ShooterCache().TotalStars(),
                    static_cast<int>(stages.size()) * StarsPerForestStage);
}

Task<> CompeteMenuViewController::OnCardClicked(Mode mode) {
    // Held until the coroutine ends, so a second tap, on this card or another, returns at once
    // while the first is still being handled.
    const auto busy = BeBusy();
    if (!busy) co_return;
    std::string lockMessage;
    // Asked again at the tap, as the flags may have changed since the card was drawn. The key
    // differs from the one in Draw, so the popup words the condition in its own way.
    const bool isOpen = Provider().FeatureFlagCache().CheckStage(mode.Flag, lockMessage, "complete_stage_to_unlock");
    const Task<> shown =
        isOpen ? (this->*mode.Open)() : ShowFeatureBlockedPopup(mode.Title, mode.Description, lockMessage);
    co_await shown;
}

Task<> CompeteMenuViewController::ShowFeatureBlockedPopup(std::string title, std::string description,
                                                          std::string message) {
    // The popup's body is the reason, an empty line and the description of the mode.
    return ShowLockedPopup(*this, std::move(title), Localize(message) + "\n\n" + Localize(description));
}

Task<> CompeteMenuViewController::OpenGauntlet() {
    return PresentStackFullScreen(CreateGauntletViewController(Factory(), DismissCancellationToken()));
}

Task<> CompeteMenuViewController::OpenPvP() {
    // The hub is made only once this is over; if the task is cancelled here, PvP does not open.
    co_await AskForClubNameAndBadge(Context(), DismissCancellationToken());
    co_await PresentStackFullScreen(CreatePvPHubViewController(Factory()));
}

Task<> CompeteMenuViewController::OpenBounties() {
    return PresentStackPopup(CreateBountiesViewController(Factory()));
}

Task<> CompeteMenuViewController::OpenTower() {
    // The tower can refuse even when its flag is open. The player then gets the same popup as for
    // a locked mode, with the message of the error.
    const metagame::Result<> opened = co_await Flow().VcPresent().PresentWorldTower();
    if (!opened) co_await ShowFeatureBlockedPopup("tower", "tower_desc", opened.Error.Message);
}

Task<> CompeteMenuViewController::OpenForestRun() {
    return PresentStackPopup(CreateForestRunEnterPopupViewController(Factory(), DismissCancellationToken()));
}

void CompeteMenuViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    // Puts a tapping hand on a card as the guide's single step. Speaker stays at -1 unless a step
    // names one.
    const auto pointAt = [&](const Ref<ModeCard>& card, std::string say, std::string report, int speaker = -1) {
        guide.Run({{.At = card, .Hand = Hand::Tap, .Say = say, .Speaker = speaker, .Report = report}});
    };
    using enum OnboardingStep;
    switch (step) {
        case FirstLevelUp:
            return PointAtTab(guide, "tab_heroes", "LevelUp");
        case CompeteScreenLocked:
            return PointAtTab(guide, "tab_campaign", "Locked");
        case WorldTowerUnlocked:
            return pointAt(view_->challengesButton, "onboarding_world_tower_unlocked_popup", "Play");
        case GauntletUnlocked:
            return pointAt(view_->gauntletButton, "", "OpenView");
        case BountiesUnlocked:
            return pointAt(view_->bountyButton, "onboarding_bounties_unlocked_view", "Bounties");
        case PvPArenaUnlocked:
        // Both PvP steps lead through the same card, as the hub behind it is the common way in.
        case PvPLegendsUnlocked:
            return pointAt(view_->pvpButton, "tap_on_pvp", "PvPHub");
        case ForestRunUnlocked:
            return pointAt(view_->forestRunButton, "onboarding_forest_run_unlocked_popup", "Play");
        case FactionTowerUnlocked:
            // The faction towers have no card of their own here, so this step uses the world
            // tower's.
            return pointAt(view_->challengesButton, "onboarding_tap_on_dark_tower", "OpenSelectTowerView", 0);
        // Steps that belong to other screens pass without effect.
        default:
            return;
    }
}

// The player has come too early, and is sent on.
void CompeteMenuViewController::PointAtTab(const Guide& guide, std::string_view tab, std::string report) {
    std::string lockMessage;
    // Called for the message it fills in, which tells what keeps the tab closed; the returned
    // answer is not needed.
    Provider().FeatureFlagCache().IsCompeteScreenEnabled(lockMessage);
    // The qualifier is needed: inside the class the plain name finds this method, not the free
    // function.
    ui::PointAtTab(*this, guide, tab, lockMessage, std::move(report));
}

}  // namespace ui

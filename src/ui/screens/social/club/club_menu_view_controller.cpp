/*
 * Runs the club map, where one table ties each building to its button, its texts, the test that
 * unlocks it and the screen it opens. The constructor wires the buttons to Visit, which either
 * opens the screen, walks through the guild's longer entry or explains the lock. ShowLocks reads
 * the same table to mark closed buildings. The remaining methods handle the club's sound and point
 * new players at the right building or tab.
 */
#include "ui/screens/social/club/club_menu_view_controller.h"

#include "foundation/audio/audio_manager.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_client.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "ui/components/buttons/map_icon_button.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/screen.h"
#include "ui/screens/competition/shared/locked_popup.h"
#include "ui/screens/facilities/screens.h"
#include "ui/screens/guild/screens.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/hub/point_at_tab.h"
#include "ui/screens/social/screens.h"
#include "ui/screens/store/screens.h"
#include "ui/screens/summon/screens.h"

namespace ui {

ELEMENT(ClubMenuView, CanvasView, ascendButton, medicalCenterButton, resonatingButton, libraryButton, guildButton,
        transferOfficeButton)
SCREEN(ClubMenuViewController, "ClubMenuView")

struct ClubMenuViewController::Building {
    // A pointer to a member, not to a button, so one static table can be applied to whichever view
    // the controller is given.
    Ref<MapIconButton> ClubMenuView::*Button;
    std::string_view Title, Picture;
    // Gives the answer as its result and takes a string for the reason, which Visit passes on to
    // the popup.
    bool (*IsOpen)(const metagame::MetagameFeatureFlagCache& flags, std::string& lockMessage);
    // None for the guild, to which the way is longer.
    ScreenTask<> (*Create)(ViewControllerFactory& factory, CancellationToken token);
};

namespace {

// Wraps a screen's creating function so that the entries share the one plain function pointer type
// that Create needs. The wrapped function is a template argument, so no state has to be stored.
template <auto Method>
ScreenTask<> CreateFacility(ViewControllerFactory& factory, CancellationToken token) {
    return Method(factory, std::move(token));
}

// Button names don't always match the screen behind them: libraryButton opens the store,
// resonatingButton the training pitch and transferOfficeButton the summon screen. The lambdas must
// not capture, or they would no longer convert to IsOpen's plain function pointer.
const ClubMenuViewController::Building Buildings[] = {
    {&ClubMenuView::medicalCenterButton, "btn_map_medical_center", "placeMedicalCenter",
     [](const auto& flags, auto& lock) { return flags.IsResetHeroEnabled(lock); },
     CreateFacility<&CreateMedicalCenterViewController>},
    {&ClubMenuView::transferOfficeButton, "btn_map_transfer_office", "placeTransferOffice",
     [](const auto& flags, auto& lock) { return flags.IsSummonUnlocked(lock); },
     CreateFacility<&CreateSummonViewController>},
    {&ClubMenuView::resonatingButton, "btn_map_resonating", "placeResonating",
     [](const auto& flags, auto& lock) { return flags.IsResonatingCrystalEnabled(lock, "complete_stage_to_unlock"); },
     CreateFacility<&CreateTrainingPitchViewController>},
    {&ClubMenuView::guildButton, "btn_map_guild", "placeGuild",
     [](const auto& flags, auto& lock) { return flags.IsGuildEnabled(lock); }, nullptr},
    {&ClubMenuView::libraryButton, "btn_map_store", "placeStore",
     [](const auto& flags, auto& lock) { return flags.IsStoreEnabled(lock); },
     CreateFacility<&CreateStoreViewController>},
    {&ClubMenuView::ascendButton, "btn_map_gym", "placeGym",
     [](const auto& flags, auto& lock) { return flags.IsGymEnabled(lock); }, CreateFacility<&CreateGymViewController>},
};

}  // namespace

ClubMenuViewController::ClubMenuViewController(ClubMenuView& view, UIContext& context)
    : TabViewController(view, context) {
    // The handlers keep references to table entries. That works because Buildings has static
    // storage and the entries don't move.
    for (const Building& building : Buildings)
        OnClick(view.*building.Button, [this, &building] { return Visit(&building); });
    KeepDrawn(*this, [this] { ShowLocks(); });
}

std::string ClubMenuViewController::Name() const {
    return foundation::Localize("tab_club");
}

std::optional<std::uint32_t> ClubMenuViewController::Audio() const {
    return foundation::EVENTS::PLAY_SFX_BTN_MENU_CLUB;
}

void ClubMenuViewController::PresentImplementation() {
    // Without an audio manager the screen is presented without starting the music.
    if (auto* audio = foundation::AudioManager::Instance()) audio->PlayClubMusic();
}

void ClubMenuViewController::FocusIn() {
    // Started here and stopped in FocusOut, so the two events must stay a pair, or the birds would
    // go on singing over other screens.
    if (auto* audio = foundation::AudioManager::Instance())
        audio->TriggerSoundEvent(foundation::EVENTS::PLAY_SFX_AMB_CLUB_BIRDS);
}

void ClubMenuViewController::FocusOut(bool) {
    if (auto* audio = foundation::AudioManager::Instance())
        audio->TriggerSoundEvent(foundation::EVENTS::STOP_SFX_AMB_CLUB_BIRDS);
}

void ClubMenuViewController::ShowLocks() {
    // IsOpen needs somewhere to write its reason, but drawing the locks uses just the yes or no.
    std::string unused;
    for (const Building& building : Buildings)
        (GetView().*building.Button)->SetLocked(!building.IsOpen(Provider().FeatureFlagCache(), unused));
}

Task<> ClubMenuViewController::Visit(const Building* building) {
    // Held until the coroutine ends, through the popup or the way into the next screen. A tap that
    // gets no hold is dropped.
    const auto busy = BeBusy();
    if (!busy) co_return;
    std::string lockMessage;
    // Asked again at the tap, since the lock drawn earlier may be out of date and its reason was
    // not kept.
    if (!building->IsOpen(Provider().FeatureFlagCache(), lockMessage))
        co_await ShowFeatureBlockedPopup(building, lockMessage);
    else if (building->Create)
        co_await PresentStackFullScreen(building->Create(Factory(), DismissCancellationToken()));
    else
        co_await EnterGuild();
}

Task<> ClubMenuViewController::EnterGuild() {
    const CancellationToken dismissed = DismissCancellationToken();
    co_await AskForClubNameAndBadge(Context(), dismissed);
    // Awaited before HasGuild is read below, as that answer chooses between the guild hall and the
    // search.
    co_await Call(Provider().GuildClient().RefreshGuildInTurn(dismissed));
    // Reached once the name prompt and the refresh have come through. If either throws, the visit
    // is not recorded and the onboarding step stays open.
    Provider().LocalPersistence().SetHasOpenedGuildView(true);
    Provider().PlayerClient().CompleteOnboardingStep(OnboardingStep::GuildUnlocked);
    if (Provider().GuildCache().HasGuild())
        co_await PresentStackFullScreen(CreateGuildHallViewController(Factory(), false, dismissed));
    else
        co_await PresentStackFullScreen(CreateSearchGuildViewController(Factory(), dismissed));
}

Task<> ClubMenuViewController::ShowFeatureBlockedPopup(const Building* building, std::string lockMessage) {
    // The title key also yields the key of the description: "btn_map_gym" becomes
    // "btn_map_gym_desc". The popup shows the reason for the lock first, then a blank line and
    // this description.
    const std::string title(building->Title);
    return ShowLockedPopup(*this, title,
                           foundation::Localize(lockMessage) + "\n\n" + foundation::Localize(title + "_desc"),
                           std::string(building->Picture));
}

void ClubMenuViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    // Covers the steps that ask for a tap on a building. The speaker stays at -1 unless a step
    // names one, as FirstSummon does.
    const auto pointAt = [&guide](Spot building, const char* say, const char* report, int speaker = -1) {
        guide.Run({{.At = building,
                    .Dark = Dark::Block,
                    .Hand = Hand::Tap,
                    .Say = say,
                    .Speaker = speaker,
                    .Report = report}});
    };
    switch (step) {
        // This step and the next send the player to another tab, with the reason why the club is
        // still closed.
        case OnboardingStep::FirstLevelUp:
            return PointAtTab(guide, "tab_heroes", "LevelUp");
        case OnboardingStep::ClubScreenLocked:
            return PointAtTab(guide, "tab_campaign", "Locked");
        case OnboardingStep::FirstSummon:
            return pointAt(view_->transferOfficeButton, "onboarding_first_summon_message_2", "TransferOffice", 1);
        case OnboardingStep::TrainingPitchUnlocked:
            return pointAt(view_->resonatingButton, "onboarding_training_pitch_2", "TrainingPitch");
        case OnboardingStep::GuildUnlocked:
            return pointAt(view_->guildButton, "onboarding_guild_2", "Guild");
        case OnboardingStep::AutoRetire:
        case OnboardingStep::AutoRetire2:
            return pointAt(view_->medicalCenterButton, "onboarding_auto_retire_1", "Medical Center");
        default:
            return;
    }
}

// Sends away a player who has come too early.
void ClubMenuViewController::PointAtTab(const Guide& guide, std::string_view tabName, std::string report) {
    std::string lockMessage;
    // Called for the message it writes; the yes or no is not needed here.
    Provider().FeatureFlagCache().IsClubScreenEnabled(lockMessage);
    // The qualifier is needed: inside the class the plain name finds the member, which hides the
    // free function of the same name.
    ui::PointAtTab(*this, guide, tabName, lockMessage, std::move(report));
}

}  // namespace ui

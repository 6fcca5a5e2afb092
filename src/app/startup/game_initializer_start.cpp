/*
 * Leads one start from the loading screen to the hub. Initialize creates the Start object, then
 * loads the texts and connects side by side. The first log-in completes the barrier's only task,
 * which runs StartGame; that waits for the texts, builds the screens from the caches the log-in
 * has filled, and goes on to the hub, with an intro before it for some players. The start's token
 * goes along the whole chain, so that a start which ends doesn't go on in the next one.
 */
#include <charconv>
#include <limits>

#include "analytics/app_info.h"
#include "analytics/catalogue/analytics_wrapper.h"
#include "analytics/services/attribution_wrapper.h"
#include "analytics/services/facebook_wrapper.h"
#include "analytics/services/firebase_wrapper.h"
#include "app/startup/game_initializer.h"
#include "app/startup/start.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/storage/local_persistence_device.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/framework/player/metagame_vesko_cache.h"
#include "metagame/progression/events/metagame_events_config.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "services/accounts/i_login_controller.h"
#include "services/notifications/notifications_wrapper.h"
#include "services/telemetry/vesko.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/screens/settings/screens.h"
#include "ui/screens/store/purchase/play_money.h"

// From the loading screen to the hub.

namespace app {
namespace {

constexpr const char* StringsProject = "oxivq";
// Holds only for a language without shipped texts; otherwise the start doesn't wait for the
// download.
constexpr double SecondsToWaitForTexts = 8;
// A start takes a dozen steps of one frame each. Whatever takes longer than this waits for something else.
constexpr int HurriedFrameRate = 60;
constexpr double SecondsToHurry = 1;

// A build without a number gets the newest texts that there are.
std::int64_t BuildNumberForStrings() {
    // The text must be a number to its last character: "412" gives 412, while "412b", an empty
    // text or a number too large for 64 bits gives the largest value.
    const std::string& text = analytics::AppInfo::Get().BuildNumber;
    std::int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : std::numeric_limits<std::int64_t>::max();
}

}  // namespace

using analytics::AnalyticsWrapper;
using foundation::LocalizationManager;

// The Start object comes first, because everything after it, including a message about a failed
// connection, writes to it.
void GameInitializer::Initialize() {
    start_ = std::make_unique<Start>();
    engine::FrameLoop::Current().SetTargetFrameRate(HurriedFrameRate);
    Schedule(SecondsToHurry, [this] { start_->Quality.UpdateFrameRate(); });
    // The task is kept because two wait for it: the callback below, which renews a message already
    // on screen, and StartGame. The callback asks for success first, so a cancelled load doesn't
    // touch start_, which may be gone by then.
    start_->Texts = LoadLanguage(start_->Life.Token());
    start_->Texts.Then([this, texts = start_->Texts] {
        // A message may have come before its own words.
        if (texts.Succeeded() && start_->ShownMessage) ShowMessageAgain();
    });
    start_->Wireframe.ShowLoading(start_->Progress);
    SafeInitialize();
}

void GameInitializer::SafeInitialize() {
    AnalyticsWrapper::InitialLoadingStarted();
    // Connected reports ConnectionTask done after each log-in, also after a reconnect. The
    // completion must be gone by then, or StartGame would run a second time in the same start.
    start_->Barrier.DestroyCompletionAfterExecution();
    start_->Barrier.AddCompletion([this] { StartGame(start_->Life.Token()).Forget(); });
    start_->Barrier.AddTask(Start::ConnectionTask);
    // Connected completes the first two steps, StartGame the third. They and the barrier's task
    // must be known before the connection begins, since Connected reports to both.
    for (const char* step : {Start::ConnectStep, Start::ConfigStep, Start::SceneStep}) start_->Expect(step);
    InitializeConnection();
}

engine::Task<> GameInitializer::LoadLanguage(engine::CancellationToken token) const {
    const std::string language = foundation::LocalPersistenceDevice::Language();
    const engine::Task<> chosen = engine::WithToken(LocalizationManager::SetPreferredLanguage(language), token);
    co_await chosen;
    // Without a web address the shipped texts are all there is, and the start goes on at once.
    if (options_.WebAddress.empty()) co_return;
    const foundation::RemoteAssetsClient server{options_.WebAddress, StringsProject, BuildNumberForStrings()};
    if (LocalizationManager::SelectedLocalizationLanguage())
        co_return LocalizationManager::DownloadStrings(server).Forget();
    // A language that the game doesn't ship has no other texts than these.
    const auto download = engine::WithToken(LocalizationManager::DownloadStrings(server, SecondsToWaitForTexts), token);
    co_await download;
}

engine::Task<> GameInitializer::StartGame(engine::CancellationToken token) {
    const engine::Task<> texts = start_->Texts;
    co_await texts;
    // The texts may take seconds, and the start can end meanwhile. Going on then would use a
    // start_ that is null or belongs to the next start.
    token.ThrowIfCancelled();
    const metagame::MetagamePlayerCache& player = Provider().PlayerCache();
    analytics::FirebaseWrapper::SetPlayerId(player.PublicId());
    analytics::FacebookWrapper::CollectAdvertiserId();
    AnalyticsWrapper::InjectDeps(player);
    AnalyticsWrapper::InitialCacheLoaded(player.MainPlayerId(), player.ServerNumber());
    analytics::AttributionWrapper::SetPlayerId(player.PublicId());

    // The wireframe is given the factory by reference, so the factory is made first and kept in
    // the Start object beside it.
    start_->Factory = std::make_unique<ui::ViewControllerFactory>(appDelegate_, start_->Wireframe, Provider());
    start_->Onboarding = std::make_unique<ui::OnboardingManager>(start_->Wireframe, Provider());
    start_->Wireframe.Initialize(*start_->Factory);
    ui::PayWithPlayMoney(start_->Factory->UIContext());
    services::Vesko::Configure(Provider().VeskoCache().VeskoConfig());
    services::NotificationsWrapper::InjectDeps(&Provider());
    services::NotificationsWrapper::ScheduleAndAskPermission();

    AnalyticsWrapper::AddTrackingConsentListener(analytics::FacebookWrapper::SetTrackingConsent);
    AnalyticsWrapper::InitialLoadingComplete();
    start_->Complete(Start::SceneStep);

    // Lets a frame pass after the last step, so that the loading screen can still draw it before
    // the intro or the hub takes over.
    const engine::Task<> frame = engine::NextFrame(token);
    co_await frame;
    if (WantsIntroMotion()) {
        engine::LogInfo("Start Into Motion");
        const engine::Task<> intro = engine::WithToken(start_->Wireframe.ShowIntroMotion(), token);
        co_await intro;
    }
    const engine::Task<> hub = StartWithMainHub(token);
    co_await hub;
}

// Group 0 of the test goes without the intro. A player in group 1 at stage 1 who hasn't seen it
// gets it; at stage 2, or on the way to recover a club, the same player goes straight to the hub.
bool GameInitializer::WantsIntroMotion() const {
    const metagame::MetagamePlayerCache& player = Provider().PlayerCache();
    const metagame::MetagameFeatureFlagConfig& flags = Provider().ConfigCache().FeatureFlagConfig();
    return flags.GetABTestGroup(player.PublicId(), metagame::AbTestFeature::IntroMotion) != 0 &&
           !Provider().LocalPersistence().IsIntroMotionViewed() && player.CampaignStageId() < 2 && !wantsToRecover_;
}

engine::Task<> GameInitializer::StartWithMainHub(engine::CancellationToken token) {
    engine::LogInfo("Start MainHub");
    const engine::Task<> hub = engine::WithToken(start_->Wireframe.PresentMainHub(ui::MainHubTab::None), token);
    co_await hub;
    start_->IsAtHub = true;
    // Set for whoever reaches the hub, whether the intro ran or not, so a player who is put into
    // another group later doesn't get it any more.
    Provider().LocalPersistence().SetIsIntroMotionViewed(true);
    SendPostLoadAnalytics();
    // Whoever closes the game meanwhile still wants to.
    if (std::exchange(wantsToRecover_, false)) Provider().LocalPersistence().SetWantsToRecover(true);
    // The stored wish counts even when this run didn't set it, so closing the app in the middle of
    // a recovery leads back to it at the next start. The hub doesn't wait for the outcome.
    if (Provider().LocalPersistence().WantsToRecover()) RecoverClub(token).Forget();
}

// The new club has no way back to this screen for some time: who closes it is asked.
engine::Task<> GameInitializer::RecoverClub(engine::CancellationToken token) {
    ui::VCPresenter& presenter = start_->Wireframe.Presenter();
    // Each round makes a new settings screen, waits until it is closed and asks. "btn_recover"
    // starts another round, "btn_new_club" ends the loop.
    for (bool goesOn = true; goesOn;) {
        const ui::ScreenPtr<> account = co_await ui::CreateAccountSettingsViewController(*start_->Factory, token);
        const engine::Task<> shown = presenter.PushPopup(account);
        co_await shown;
        const engine::Task<> closed = account->WaitDismiss(token);
        co_await closed;
        const auto question = co_await ui::CreateGenericPopupViewController(*start_->Factory, token);
        // Makes the action for one button. The buttons belong to the question, so they hold only a
        // plain pointer to it.
        const auto answer = [this, asked = question.Get()](bool yes) {
            return [this, asked, yes] {
                // Stored before the answer ends the wait: a no has to clear the wish, or the next
                // start would open the settings again.
                Provider().LocalPersistence().SetWantsToRecover(yes);
                asked->Answer(yes);
            };
        };
        question->Setup("settings_account", "recover_or_new_club", ui::BackBehaviour::PreventDismiss,
                        ui::ButtonData::TertiaryButton("btn_new_club", answer(false)),
                        ui::ButtonData::PrimaryButton("btn_recover", answer(true)));
        const engine::Task<bool> asking = presenter.Ask(question);
        goesOn = co_await asking;
    }
}

void GameInitializer::SendPostLoadAnalytics() const {
    AnalyticsWrapper::SyncedProviders(
        [this](analytics::ProviderType type) { return loginController_->IsLinked(type); });
    const metagame::MetagameEventsConfig& config = Provider().ConfigCache().EventsConfig();
    for (const auto& event : Provider().PlayerEventsCache().GetAvailableEvents(safeClock_.Now(), false)) {
        // The parameters are worked out from the config, so an event that the config doesn't hold
        // valid is left out before they are asked for.
        if (config.IsValid(event.Key)) AnalyticsWrapper::HasEvent(event.GetAnalyticsParameters(config));
    }
}

}  // namespace app

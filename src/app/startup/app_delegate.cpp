/*
 * Leads the app from the splash view through services and texts to a GameInitializer, which it
 * then restarts, tells of pauses and back keys, or drops after an error. Start is a coroutine that
 * can be suspended while frames go on, so the methods that pass something to initializer_ check it
 * for null first. Work that would destroy its own caller is put off through AfterPhase, and the
 * token of life_ keeps late continuations away from a delegate that is gone.
 */
#include "app/startup/app_delegate.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string_view>
#include <utility>

#include "analytics/app_info.h"
#include "analytics/catalogue/analytics_wrapper.h"
#include "analytics/services/attribution_wrapper.h"
#include "analytics/services/facebook_wrapper.h"
#include "analytics/services/firebase_wrapper.h"
#include "analytics/services/observability_wrapper.h"
#include "app/startup/game_initializer.h"
#include "engine/core/faults.h"
#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "engine/device/guid.h"
#include "engine/ui/ui.h"
#include "engine/views/views.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/storage/local_persistence_device.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "foundation/util/deep_link.h"
#include "services/network/site.h"
#include "services/notifications/notifications_wrapper.h"
#include "services/support/customer_support.h"
#include "ui/screens/startup/fatal_error_view.h"

namespace app {
namespace {

// The languages in which a new player begins, where the device speaks one of them.
constexpr std::array<std::string_view, 6> StartLanguages = {"en", "pt-BR", "zh-Hans", "zh-Hant", "zh-CN", "zh-TW"};

engine::Platform& DevicePlatform() {
    return engine::Device::Current().Platform();
}

}  // namespace

using analytics::AnalyticsWrapper;
using foundation::LocalPersistenceDevice;
using foundation::LocalPersistenceVolatile;

AppDelegate::AppDelegate(GameOptions options, std::string logFile)
    : options_(std::move(options)),
      logFile_(std::move(logFile)),
      exceptions_([this] { CloseAfterError(); }),
      texts_(foundation::LocalizationManager::Initialize("en")) {
    exceptions_.ForceCloseOnException(options_.CloseOnError);
    engine::Ui& ui = engine::Ui::Current();
    splash_ = &engine::Views::Current().Create("SplashView", ui.Root());
    subscriptions_.push_back(DevicePlatform().Paused.Subscribe([this](bool pause) { OnPause(pause); }));
    subscriptions_.push_back(ui.Keys().BackPressed().Subscribe([this] { isBackPressed_ = true; }));
    subscriptions_.push_back(
        engine::FrameLoop::Current().On(engine::Phase::Update).Subscribe([this] { ReadBackKey(); }));
    Start(life_.Token()).Forget();
}

AppDelegate::~AppDelegate() {
    // Comes first, so that actions still waiting in AfterPhase do nothing once the teardown has
    // begun.
    life_.Cancel();
    services::DefaultCustomerSupport::Instance()->Dispose();
    initializer_.reset();
    if (splash_) splash_->Destroy();
    if (errorNotice_) errorNotice_->Destroy();
}

engine::Task<> AppDelegate::Start(engine::CancellationToken token) {
    StartServices();
    const engine::Task<> texts = engine::WithToken(texts_, token);
    co_await texts;
    ChooseLanguage();
    // The loading screen speaks it from its first picture on.
    const engine::Task<> chosen = engine::WithToken(
        foundation::LocalizationManager::SetPreferredLanguage(LocalPersistenceDevice::Language()), token);
    co_await chosen;
    AnalyticsWrapper::LocalizationInitialized();
    // An error during the waits above sets hasFailed_. The game must not come up then, as the
    // error notice takes its place.
    if (hasFailed_) co_return;
    initializer_ = std::make_unique<GameInitializer>(*this, options_, logFile_);
    initializer_->Initialize();
    splash_->Destroy();
}

void AppDelegate::StartServices() {
    // Reports name the player from the first one on. The first account takes this id over.
    if (LocalPersistenceDevice::CachedPlayerId().empty())
        LocalPersistenceDevice::SetCachedPlayerId(engine::RandomGuid());
    analytics::FirebaseWrapper::Initialize();
    AnalyticsWrapper::Init();
    // Starts its download on construction, so it follows the analytics that its query reads from.
    webServices_.emplace(options_.WebAddress);
    analytics::AttributionWrapper::StartSDK();
    analytics::ObservabilityWrapper::CreateAnalyticsLogger();
    AnalyticsWrapper::AnalyticsInitialized();
    analytics::FacebookWrapper::Init();
    AnalyticsWrapper::FacebookInitialized();
    services::Site::PolicySiteBaseUrl = options_.WebAddress;
    services::DefaultCustomerSupport::Initialize();
    foundation::DeepLink::Initialize();
    DevicePlatform().KeepAwake(true);
    engine::Ui::Current().Input().SetMultiTouch(false);
}

void AppDelegate::ChooseLanguage() {
    if (!LocalPersistenceDevice::Language().empty()) return;
    const analytics::AppInfo& device = analytics::AppInfo::Get();
    const auto* spoken = foundation::LocalizationManager::GetSystemLanguage(device.DeviceLanguage, device.DeviceRegion);
    // GetSystemLanguage can return null. That case and a language outside the list, such as one
    // with the id "fr", both end in "en".
    const bool isOffered = spoken && std::ranges::count(StartLanguages, spoken->Id) > 0;
    LocalPersistenceDevice::SetLanguage(isOffered ? spoken->Id : "en");
}

void AppDelegate::RestartGame() {
    // The flag stays set until the deferred action runs, so two requests in the same phase make
    // one restart.
    if (std::exchange(isRestarting_, true)) return;
    AfterPhase([this] {
        // Cleared before the work and before the null check: a request made during Initialize
        // counts as a new one, and a game that has been dropped meanwhile doesn't leave the flag
        // set.
        isRestarting_ = false;
        if (!initializer_) return;
        services::NotificationsWrapper::RescheduleNotifications();
        initializer_->Dispose();
        initializer_->Initialize();
    });
}

void AppDelegate::ExitGame() {
    DevicePlatform().Quit();
}

// Gives an empty string for a server on this machine, which callers have to expect. The port is
// added only when it differs from the default: if 9000 does, host "game" becomes "game:9000".
std::string AppDelegate::ServerAddress() const {
    const std::string& host = options_.Host;
    if (host == "localhost" || host == "::1" || host.starts_with("127.")) return {};
    return options_.Port == GameOptions().Port ? host : host + ":" + std::to_string(options_.Port);
}

// A return counts only after a pause that was seen here; without one, pausedAt_ is empty and no
// event is raised. The initializer hears of either change before anything else happens.
void AppDelegate::OnPause(bool pause) {
    if (initializer_) initializer_->HandleAppPause(pause);
    const double now = engine::FrameLoop::Current().Clock().Monotonic();
    if (pause) {
        pausedAt_ = now;
    } else if (pausedAt_) {
        analytics::FacebookWrapper::Resume();
        // Rounds to milliseconds, then cuts to whole seconds: 2.9996 becomes 3000 ms and 3
        // seconds, 2.9994 becomes 2999 ms and 2 seconds. The exchange empties pausedAt_, so the
        // same pause is not counted twice.
        const std::int64_t seconds = std::llround((now - *std::exchange(pausedAt_, std::nullopt)) * 1000) / 1000;
        ApplicationReturnedFromPause.RaiseGuarded("ApplicationReturnedFromPause", static_cast<float>(seconds));
    }
}

// Buttons on the screen ask for the same as the key does.
void AppDelegate::ReadBackKey() {
    // The exchange stands first so that the key's flag is cleared in either case. A key press and
    // a button in the same frame make a single step back.
    if (!std::exchange(isBackPressed_, false) && !LocalPersistenceVolatile::BackRequested()) return;
    LocalPersistenceVolatile::SetBackRequested(false);
    // Both requests are already cleared, so one that arrives while input is blocked is lost rather
    // than carried out later.
    if (initializer_ && !engine::Ui::Current().Input().IsBlocked()) initializer_->OnBackPressed();
}

// The game stops at once; the app ends when the player has read why.
void AppDelegate::CloseAfterError() {
    // Only the first error gets through. Others that follow while the game is being closed don't
    // open a second notice.
    if (std::exchange(hasFailed_, true)) return;
    // The texts may still be loading when the first error comes, so the notice waits for them. The
    // token is captured by value, because the continuation can outlive the delegate and must ask
    // it before using this.
    texts_.Then([this, life = life_.Token()] {
        if (!life.IsCancelled()) AfterPhase([this] { ShowErrorNotice(); });
    });
}

void AppDelegate::ShowErrorNotice() {
    // If the teardown or the notice itself throws, the player can't be told anything, so the app
    // quits instead.
    try {
        initializer_.reset();
        engine::Ui& ui = engine::Ui::Current();
        auto& notice = engine::Views::Current().Create<ui::FatalErrorView>(ui.Root());
        notice.Show(logFile_);
        errorNotice_ = &notice.Owner();
        // Whoever has failed may not have let go.
        while (ui.Input().IsBlocked()) ui.Input().Unblock();
    } catch (...) {
        engine::ReportCurrentFault("the notice of an error");
        DevicePlatform().Quit();
    }
}

// Hands the action to the frame loop to run later. The token is copied along and tested first,
// because the actions capture this and the delegate may be destroyed before their turn.
void AppDelegate::AfterPhase(std::function<void()> action) const {
    engine::FrameLoop::Current().Continue([token = life_.Token(), action = std::move(action)] {
        if (!token.IsCancelled()) action();
    });
}

}  // namespace app

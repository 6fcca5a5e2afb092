/*
 * Runs the interface from loading to disposal: the screen stack, the overlays beside it and the
 * switch between menu and battle. ShowLoading needs only the view loader, while Initialize stores
 * the factory from which PresentMainHub later makes the hub. A focus change on the stack leads to
 * FollowTopMost, which keeps topMost_ on the screen that is really seen. Links leave a match id
 * behind and may lead home. Dispose cancels the life token before it takes anything down, and a
 * cancelled token turns further calls of it into nothing.
 */
#include "ui/framework/root/scene_wireframe.h"

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "foundation/util/deep_link.h"
#include "foundation/util/url.h"
#include "metagame/framework/metagame_provider.h"
#include "ui/components/badges/notification_badge.h"
#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/factory/view_controller_factory.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/popups/popup_shower.h"
#include "ui/framework/root/i_reward_animator.h"
#include "ui/framework/tips/i_tip_shower.h"
#include "ui/screens/hub/screens.h"

namespace ui {

namespace {

// The battle step is three times the menu step, so fixed updates come about a third as often in a
// match. EnterGamePlay and EndGameplay switch between the two.
constexpr float MenuFixedStep = 0.033333335f, BattleFixedStep = 0.1f;

// These would take half a frame to make at a press. The offers need all their pages at once.
constexpr const char* DearViews[] = {
    "OffersView",        "EventKingsRoadDealsView", "LimitedOffersView",  "SpecialDealsView", "DailyDealsView",
    "BiweeklyDealsView", "AdvancementRewardView",   "MonthlyCardTabView", "GauntletPassView", "SeasonHeroExpPassView",
    "VIPView",           "DiamondDealsView",        "GauntletView"};

// An overlay may have been made without being shown.
void RemoveOverlay(ScreenPtr<>& field) {
    // The field is emptied first, so a repeated call finds nothing to remove. The local copy, and
    // then the one in the continuation below, keep the controller alive beyond this call.
    const ScreenPtr<> overlay = std::exchange(field, nullptr);
    if (!overlay) return;
    if (overlay->IsPresentedOffStack()) overlay->DismissOffStack().Forget();
    // One of its own buttons may have asked for this.
    FrameLoop::Current().Continue([overlay] {});
}

// Without an audio manager the task is already done, so callers may wait for it or forget it
// either way.
Task<> SwitchToMenuAudio() {
    auto* audio = foundation::AudioManager::Instance();
    return audio ? audio->SetMetagameContext() : DoneTask();
}

}  // namespace

SceneWireframe::SceneWireframe(Node& root) : root_(&root), viewLoader_(root) {
    viewLoader_.EndWith(LifeToken());
    stackEvents_.push_back(presenter_.OnFocusIn.Subscribe([this](ViewController& top) { FollowTopMost(top); }));
}

SceneWireframe::~SceneWireframe() {
    Dispose();
}

void SceneWireframe::ShowLoading(std::shared_ptr<ILoadProgress> progress) {
    loading_ = CreateLoadingOverlay(viewLoader_, std::move(progress));
    loading_->PresentOffStack().Forget();
}

// The controller is held twice: overlays_ keeps it for dismissal in Dispose, and the returned
// pointer shares it under its role. As throws when the controller lacks that role.
template <class Role>
std::shared_ptr<Role> SceneWireframe::ShowOverlay(ScreenPtr<> overlay) {
    overlays_.push_back(overlay);
    overlay->PresentOffStack().Forget();
    return overlay.As<Role>();
}

void SceneWireframe::Initialize(ViewControllerFactory& factory) {
    factory_ = &factory;
    UIContext& context = factory.UIContext();
    BadgeSource::Set(*root_, &context.Provider().NotificationBadgeCache());
    popupShower_ = std::make_unique<ui::PopupShower>(context);

    connectionIndicator_ = ShowOverlay<IConnectionIndicator>(CreateConnectionOverlay(viewLoader_));
    tipShower_ = ShowOverlay<ITipShower>(CreateTipOverlay(context));
    rewardAnimator_ = ShowOverlay<IRewardAnimator>(CreateRewardAnimationOverlay(context));
    tapFeedback_ = ShowOverlay<ITapFeedback>(CreateTapFeedbackOverlay(viewLoader_));
    matchLoadingShower_ = ShowOverlay<IMatchLoadingShower>(CreateMatchLoadingOverlay(viewLoader_));

    // Kept among the stack events, which Dispose clears, so that the handler can't outlive the tip
    // shower it uses.
    stackEvents_.push_back(Device::Current().Platform().LinkCopied.Subscribe(
        [this] { tipShower_->ShowAlertMessageTip("link_copied_no_browser"); }));

    viewLoader_.CacheView("ItemPopupView", 1);
    foundation::DeepLink::SetDeepLinkActivated(Guard([this](const std::string& url) { OnDeepLinkActivated(url); }));
    // The link that launched the game is only noted here, since the start itself goes on to the
    // hub.
    AddToPendingReplay(foundation::DeepLink::ConsumeLaunchUrl());
}

Task<> SceneWireframe::ShowIntroMotion() {
    LifeToken().ThrowIfCancelled();
    introMotion_ = CreateIntroMotionOverlay(viewLoader_);
    // A copy of its own: PresentMainHub may empty introMotion_ during the waits below.
    const auto motion = introMotion_.As<IIntroMotion>();
    co_await introMotion_->PresentOffStack();
    // Only now does the intro cover the screen, so the loading overlay can go without leaving a
    // gap.
    RemoveOverlay(loading_);
    co_await motion->WaitFinish();
}

Task<> SceneWireframe::PresentMainHub(MainHubTab tab, ScreenPtr<> next, ScreenPtr<> last) {
    // Held until the hub stands, so two calls can't both find mainHub_ null and make two hubs.
    Locker::Unlocker onItsWay = loadingRootView_.LockIfAvailable();
    if (!onItsWay) co_return;
    EndGameplay();
    co_await SwitchToMenuAudio();
    if (mainHub_) {
        presenter_.ShowRoot();
    } else {
        mainHub_ = co_await CreateMainHubViewController(*factory_, LifeToken());
        const Task<> pushed = presenter_.PushFullScreen(mainHub_);
        co_await pushed;
        for (const char* key : DearViews) viewLoader_.CacheLater(key);
    }
    // These go after the hub has been pushed, so something covers the screen until then.
    RemoveOverlay(messagePopup_);
    RemoveOverlay(loading_);
    RemoveOverlay(introMotion_);
    // Released before the further pushes: another call for the hub may come while those are still
    // waited for.
    onItsWay.Dispose();
    mainHub_.As<IMainHub>()->ShowTab(tab);
    if (next) co_await presenter_.PushFullScreen(next);
    if (last) co_await presenter_.PushFullScreen(last);
}

void SceneWireframe::Dispose() {
    if (LifeToken().IsCancelled()) return;
    EndLife();
    // The subscriptions end before the presenter does, so that taking down the stack doesn't call
    // FollowTopMost.
    stackEvents_.clear();
    containerEvents_.clear();
    presenter_.Dispose();
    if (root_) BadgeSource::Set(*root_, nullptr);
    viewLoader_.ClearCache();
    mainHub_ = nullptr;
    pendingReplayMatchId_.clear();
    for (ScreenPtr<>* overlay : {&messagePopup_, &loading_, &introMotion_}) RemoveOverlay(*overlay);
    for (ScreenPtr<>& overlay : overlays_) RemoveOverlay(overlay);
    // The other overlay accessors return references, so their pointers stay set.
    connectionIndicator_.reset();
    EndGameplay();
}

// The gameplay flag and step are set before the audio switch is waited for. If that fails or is
// cancelled, all of it is undone and the error goes on to the caller; the screen is pushed only
// after success.
Task<> SceneWireframe::PresentGameplay(ScreenPtr<> gameplay, CancellationToken token) {
    EnterGamePlay();
    try {
        if (auto* audio = foundation::AudioManager::Instance()) {
            const Task<> switched = audio->SetGameplayContext(token);
            co_await switched;
        }
        token.ThrowIfCancelled();
    } catch (...) {
        // The screen hasn't reached the stack yet, so it is released here. These tasks are
        // forgotten because a catch block can't contain co_await.
        gameplay.As<IGameplayScreen>()->Release().Forget();
        EndGameplay();
        SwitchToMenuAudio().Forget();
        throw;
    }
    const Task<> pushed = presenter_.PushFullScreen(gameplay);
    co_await pushed;
}

void SceneWireframe::EnterGamePlay() {
    foundation::LocalPersistenceVolatile::SetInGameplay(true);
    FrameLoop::Current().SetFixedStep(BattleFixedStep);
}

void SceneWireframe::EndGameplay() {
    foundation::LocalPersistenceVolatile::SetInGameplay(false);
    FrameLoop::Current().SetFixedStep(MenuFixedStep);
}

// Made on first use; later calls return the same popup until RemoveOverlay empties the field.
// Throws after Dispose.
ScreenPtr<GenericPopupViewController> SceneWireframe::GetMessagePopupOverlay() {
    LifeToken().ThrowIfCancelled();
    if (!messagePopup_) {
        messagePopup_ = viewLoader_.Load<GenericPopupViewController>("GenericPopupView");
        messagePopup_->GetView().OverrideSortingOrder(ViewSortingOrder::InitialLoading +
                                                      ViewSortingOrder::ViewSortingOffset);
        if (introMotion_ && introMotion_->IsFocused()) introMotion_->FocusOutController(false);
    }
    return ScreenPtr<GenericPopupViewController>(messagePopup_.Shared());
}

void SceneWireframe::RemoveMessagePopupOverlay() {
    RemoveOverlay(messagePopup_);
}

void SceneWireframe::OnBackButton() {
    if (const VCInfo* top = presenter_.Peek()) top->ViewController->OnBackButton();
}

// Goes down through the containers to the screen that is seen, and listens to each of them, once.
void SceneWireframe::FollowTopMost(ViewController& top) {
    // The chain is built anew from the top at each change. With a hub that shows a tab, the loop
    // subscribes to the hub, steps to the tab and, if that is no container, ends with the tab as
    // topMost_.
    containerEvents_.clear();
    ViewController* seen = &top;
    while (auto* container = dynamic_cast<IViewControllerContainer*>(seen)) {
        containerEvents_.push_back(container->OnActiveViewControllerChanged.Subscribe([this](ViewController&) {
            if (const VCInfo* entry = presenter_.Peek()) FollowTopMost(*entry->ViewController);
        }));
        // A container without an active screen counts as the one seen; the subscription just made
        // reports its first.
        if (!container->ActiveViewController()) break;
        seen = container->ActiveViewController();
    }
    topMost_ = std::static_pointer_cast<ViewController>(seen->weak_from_this().lock());
    TopMostViewControllerChanged.Raise(*seen);
}

// A link with replay=42 stores "42". One without a value leaves an earlier id as it was.
void SceneWireframe::AddToPendingReplay(const std::string& url) {
    if (std::string matchId = foundation::Url(url).Param("replay"); !matchId.empty())
        pendingReplayMatchId_ = std::move(matchId);
}

// The server hands out no past matches, so the link only leads home.
void SceneWireframe::OnDeepLinkActivated(const std::string& url) {
    if (url.find("replay=") == std::string::npos) return;
    AddToPendingReplay(url);
    // With one entry the hub already stands alone, and before there is a hub the start leads there
    // anyway.
    if (!IsStarting() && presenter_.Entries().size() > 1) PresentMainHub().Forget();
}

}  // namespace ui
